/*
 * Holds the tuning values for interface effects: the warning about remaining shots, power-up
 * charging, the inventory header and the prize box. Describe exposes them by name to a field
 * visitor, and instance() gives callers one set to read. That set belongs to the current
 * BubbleUIManager if there is one, and otherwise consists of the values the members are
 * initialised with.
 */
#include "game/ui/BubbleUIAnimationParameters.h"

#include "game/ui/BubbleUIManager.h"

namespace vorpex
{
namespace
{
const RegisterDataAsset<BubbleUIAnimationParameters> registration("BubbleUIAnimationParameters");
}

// The answer can change between calls as interface managers come and go, so fetch it when it is
// needed rather than keeping the reference.
const BubbleUIAnimationParameters& BubbleUIAnimationParameters::instance()
{
    // Built on the first call and kept until the program ends, so the fallback reference stays
    // valid.
    static const BubbleUIAnimationParameters defaults;
    const BubbleUIManager* ui = BubbleUIManager::gameInstance();
    return ui ? ui->UIAnimationParams() : defaults;
}

void BubbleUIAnimationParameters::Describe(FieldVisitor& fields)
{
    // This number is both the trigger and the text: the warning starts when the shots left equal
    // it, and the message is formatted with it.
    fields("movesLeftWarningCount", movesLeftWarningCount);
    // May be left empty; StartMovesLeftWarningSequence then returns without showing a warning.
    fields("movesLeftWarningPrefab", movesLeftWarningPrefab);
    fields("movesLeftWarningTransitionInDuration", movesLeftWarningTransitionInDuration);
    fields("movesLeftWarningTransitionInDelay", movesLeftWarningTransitionInDelay);
    fields("movesLeftWarningTransitionOutDuration", movesLeftWarningTransitionOutDuration);
    fields("movesLeftWarningTransitionOutDelay", movesLeftWarningTransitionOutDelay);
    // Only one of the three offsets is used per warning: Tab on a tablet in portrait, Tab_L on a
    // tablet in landscape, and Pho on everything that isn't a tablet. The chosen one is then
    // evaluated for the screen size factor.
    fields("movesLeftWarningYOffsetTab", movesLeftWarningYOffsetTab);
    fields("movesLeftWarningYOffsetTab_L", movesLeftWarningYOffsetTab_L);
    fields("movesLeftWarningYOffsetPho", movesLeftWarningYOffsetPho);
    fields("movesLeftWarningColor", movesLeftWarningColor);
    fields("movesLeftWarningPulseDuration", movesLeftWarningPulseDuration);
    fields("powerUpFillDuration", powerUpFillDuration);
    fields("powerUpFillRate", powerUpFillRate);
    fields("powerUpFillTweenEasing", powerUpFillTweenEasing);
    fields("powerUpChargedFlashDuration", powerUpChargedFlashDuration);
    fields("powerUpChargedResumeDelay", powerUpChargedResumeDelay);
    fields("powerUpChargedAnimBubbleScaleFactor", powerUpChargedAnimBubbleScaleFactor);
    fields("powerUpChargedAnimCounterScaleFactor", powerUpChargedAnimCounterScaleFactor);
    fields("powerUpChargedAnimationPrefab", powerUpChargedAnimationPrefab);
    fields("powerUpChargedScreenTextDuration", powerUpChargedScreenTextDuration);
    fields("powerUpChargedBulletToMeterDuration", powerUpChargedBulletToMeterDuration);
    fields("powerUpChargedBulletToMeterTweenEasing", powerUpChargedBulletToMeterTweenEasing);
    fields("powerUpChargedBulletFadeOutDuration", powerUpChargedBulletFadeOutDuration);
    fields("powerUpChargedBulletFadeOutTweenEasing", powerUpChargedBulletFadeOutTweenEasing);
    fields("currentLevelButtonFadeDuration", currentLevelButtonFadeDuration);
    fields("currentLevelButtonFadeDelay", currentLevelButtonFadeDelay);
    fields("indexOffsetToShowCurrentLevelButton", indexOffsetToShowCurrentLevelButton);
    fields("starEarnedAnimationPrefab", starEarnedAnimationPrefab);
    fields("collectCoinEffectPrefab", collectCoinEffectPrefab);
    fields("collectItemEffectPrefab", collectItemEffectPrefab);
    fields("inventoryHeaderFadeInDuration", inventoryHeaderFadeInDuration);
    fields("inventoryHeaderFadeInEasing", inventoryHeaderFadeInEasing);
    fields("inventoryHeaderFadeOutDuration", inventoryHeaderFadeOutDuration);
    fields("inventoryHeaderFadeOutEasing", inventoryHeaderFadeOutEasing);
    fields("inventoryHeaderCoinCountChangeDuration", inventoryHeaderCoinCountChangeDuration);
    fields("prizeBoxScaleInTweenDuration", prizeBoxScaleInTweenDuration);
    fields("prizeBoxScaleInTweenEasing", prizeBoxScaleInTweenEasing);
    fields("prizeBoxPopupItemViewPrefab", prizeBoxPopupItemViewPrefab);
    fields("prizeBoxPopupItemCircleOutlineMaxScale", prizeBoxPopupItemCircleOutlineMaxScale);
    fields("prizeBoxPopupItemTrailPrefab", prizeBoxPopupItemTrailPrefab);
    fields("prizeBoxItemScaleFactor", prizeBoxItemScaleFactor);
    fields("prizeBoxItemScaleDuration", prizeBoxItemScaleDuration);
    fields("prizeBoxItemScaleTweenEasing", prizeBoxItemScaleTweenEasing);
    fields("prizeBoxItemMoveTweenCurvatureFactor", prizeBoxItemMoveTweenCurvatureFactor);
    fields("prizeBoxItemMoveTweenEndScaleFactor", prizeBoxItemMoveTweenEndScaleFactor);
    fields("prizeBoxItemMoveTweenDuration", prizeBoxItemMoveTweenDuration);
    fields("prizeBoxItemMoveTweenEasing", prizeBoxItemMoveTweenEasing);
    fields("prizeBoxItemMoveTweenDelay", prizeBoxItemMoveTweenDelay);
    fields("particleBurstEffect", particleBurstEffect);
}

} // namespace vorpex
