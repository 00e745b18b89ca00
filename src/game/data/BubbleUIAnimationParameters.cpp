/*
 * Gives interface code one place to get its animation settings from, and lists those settings for
 * a FieldVisitor. A caller of instance() gets the asset in inUse if one is set, and otherwise an
 * object with the class's initial values, so there is no null to check for.
 */
#include "game/data/BubbleUIAnimationParameters.h"

#include "platform/scene/Template.h"

namespace vorpex
{

VORPEX_DATA_ASSET(BubbleUIAnimationParameters);

const BubbleUIAnimationParameters& BubbleUIAnimationParameters::instance()
{
    // Built on the first call and kept until the program ends. Its numbers are usable, such as a
    // warning count of 5, but its effect pointers are null, so code that spawns an effect must
    // allow for that.
    static const BubbleUIAnimationParameters defaults;
    // The reference doesn't share ownership of the asset. It is good only while something keeps
    // that asset alive, so ask again rather than store it.
    return inUse ? *inUse : defaults;
}

void BubbleUIAnimationParameters::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(
        fields, movesLeftWarningCount, movesLeftWarningPrefab, movesLeftWarningTransitionInDuration,
        movesLeftWarningTransitionInDelay, movesLeftWarningTransitionOutDuration,
        movesLeftWarningTransitionOutDelay, movesLeftWarningYOffsetTab, movesLeftWarningYOffsetTab_L,
        movesLeftWarningYOffsetPho, movesLeftWarningColor, movesLeftWarningPulseDuration, powerUpFillDuration,
        powerUpFillRate, powerUpFillTweenEasing, powerUpChargedFlashDuration, powerUpChargedResumeDelay,
        powerUpChargedAnimBubbleScaleFactor, powerUpChargedAnimCounterScaleFactor,
        powerUpChargedAnimationPrefab, powerUpChargedScreenTextDuration, powerUpChargedBulletToMeterDuration,
        powerUpChargedBulletToMeterTweenEasing, powerUpChargedBulletFadeOutDuration,
        powerUpChargedBulletFadeOutTweenEasing, currentLevelButtonFadeDuration, currentLevelButtonFadeDelay,
        indexOffsetToShowCurrentLevelButton, starEarnedAnimationPrefab, collectCoinEffectPrefab,
        collectItemEffectPrefab, inventoryHeaderFadeInDuration, inventoryHeaderFadeInEasing,
        inventoryHeaderFadeOutDuration, inventoryHeaderFadeOutEasing, inventoryHeaderCoinCountChangeDuration,
        prizeBoxScaleInTweenDuration, prizeBoxScaleInTweenEasing, prizeBoxPopupItemViewPrefab,
        prizeBoxPopupItemCircleOutlineMaxScale, prizeBoxPopupItemTrailPrefab, prizeBoxItemScaleFactor,
        prizeBoxItemScaleDuration, prizeBoxItemScaleTweenEasing, prizeBoxItemMoveTweenCurvatureFactor,
        prizeBoxItemMoveTweenEndScaleFactor, prizeBoxItemMoveTweenDuration, prizeBoxItemMoveTweenEasing,
        prizeBoxItemMoveTweenDelay, particleBurstEffect);
}

} // namespace vorpex
