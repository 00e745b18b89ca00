#pragma once

#include "core/scene/KESAspectRatioLerpedValue.h"
#include "core/tween/TweenEasing.h"
#include "platform/scene/DataAsset.h"
#include "platform/scene/Forward.h"

#include <memory>

namespace vorpex
{

/// Timings, easings and effects of the game's small interface animations. Durations and delays are seconds.
class BubbleUIAnimationParameters : public DataAsset
{
public:
    using Effect = std::shared_ptr<Template>;

    /// The parameters of the UI manager; the default values while there is none.
    static const BubbleUIAnimationParameters& instance();
    /// Set by the interface manager while it exists.
    static inline std::shared_ptr<const BubbleUIAnimationParameters> inUse;

    // The warning that few shots are left.
    int movesLeftWarningCount = 5;
    Effect movesLeftWarningPrefab;
    float movesLeftWarningTransitionInDuration = 0.25f;
    float movesLeftWarningTransitionInDelay = 0;
    float movesLeftWarningTransitionOutDuration = 0.25f;
    float movesLeftWarningTransitionOutDelay = 1;
    KESAspectRatioLerpedValue movesLeftWarningYOffsetTab;   // canvas units above the shooter, upright tablets
    KESAspectRatioLerpedValue movesLeftWarningYOffsetTab_L; // tablets held sideways
    KESAspectRatioLerpedValue movesLeftWarningYOffsetPho;
    Color movesLeftWarningColor{1, 0, 0, 1};
    float movesLeftWarningPulseDuration = 0.5f;

    // Power-up buttons.
    float powerUpFillDuration = 0.15f;
    float powerUpFillRate = 1; // seconds for a whole charge
    TweenEasing powerUpFillTweenEasing = TweenEasing::Linear;
    float powerUpChargedFlashDuration = 0.4f;
    float powerUpChargedResumeDelay = 0;
    float powerUpChargedAnimBubbleScaleFactor = 1.2f;
    float powerUpChargedAnimCounterScaleFactor = 1.2f;
    Effect powerUpChargedAnimationPrefab;
    float powerUpChargedScreenTextDuration = 1;
    float powerUpChargedBulletToMeterDuration = 0.5f;
    TweenEasing powerUpChargedBulletToMeterTweenEasing = TweenEasing::QuadInOut;
    float powerUpChargedBulletFadeOutDuration = 0.2f;
    TweenEasing powerUpChargedBulletFadeOutTweenEasing = TweenEasing::Linear;

    // The level map's button that leads back to the current level.
    float currentLevelButtonFadeDuration = 0.15f;
    float currentLevelButtonFadeDelay = 0;
    float indexOffsetToShowCurrentLevelButton = 0;

    // What flies into the headers.
    Effect starEarnedAnimationPrefab;
    Effect collectCoinEffectPrefab;
    Effect collectItemEffectPrefab;
    float inventoryHeaderFadeInDuration = 0.2f;
    TweenEasing inventoryHeaderFadeInEasing = TweenEasing::QuadIn;
    float inventoryHeaderFadeOutDuration = 0.2f;
    TweenEasing inventoryHeaderFadeOutEasing = TweenEasing::QuadOut;
    float inventoryHeaderCoinCountChangeDuration = 0.6f;

    // Prize boxes.
    float prizeBoxScaleInTweenDuration = 1;
    TweenEasing prizeBoxScaleInTweenEasing = TweenEasing::BackOut;
    Effect prizeBoxPopupItemViewPrefab;
    float prizeBoxPopupItemCircleOutlineMaxScale = 600;
    Effect prizeBoxPopupItemTrailPrefab;
    float prizeBoxItemScaleFactor = 1.2f;
    float prizeBoxItemScaleDuration = 0.5f;
    TweenEasing prizeBoxItemScaleTweenEasing = TweenEasing::BounceOut;
    float prizeBoxItemMoveTweenCurvatureFactor = -0.25f;
    float prizeBoxItemMoveTweenEndScaleFactor = 0.5f;
    float prizeBoxItemMoveTweenDuration = 0.8f;
    TweenEasing prizeBoxItemMoveTweenEasing = TweenEasing::BackIn;
    float prizeBoxItemMoveTweenDelay = 0.2f;
    Effect particleBurstEffect;

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
