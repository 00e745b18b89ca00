#pragma once

#include "core/tween/KESBlendedTweenEasingCurve.h"
#include "platform/scene/DataAsset.h"
#include "platform/scene/Forward.h"

#include <memory>

namespace vorpex
{

/// Timings, easings and effects of the ways from one full screen to the other. Durations and delays are
/// seconds.
class BubbleScreenTransitionAnimationParameters : public DataAsset
{
public:
    float toGameScreenCrossFadeDuration = 1;
    TweenEasing toGameScreenCrossFadeTweenType = TweenEasing::QuadInOut;

    // A new level is shown from its top down to the shooter.
    float levelPreviewScrollStartDelay = 0;
    float levelPreviewScrollSpeed = 12; // board rows per second
    float levelPreviewMaxDuration = 6;
    KESBlendedTweenEasingCurve levelPreviewScrollBlendedCurve;
    float levelPreviewSkipInputLockDuration = 0.5f; // no shots for so long after it was skipped

    // Meanwhile boosters change bubbles, from the top down.
    float populatePreLevelBoostersStartDelay = 1.5f;
    float populatePreLevelBoostersDelayPerRow = 0.1f;
    float populatePreLevelBoostersAppearDuration = 0.2f;
    TweenEasing populatePreLevelBoostersAppearTweenEasing = TweenEasing::BackOut;
    std::shared_ptr<Template> populateBombPreLevelBoosterEffect;
    std::shared_ptr<Template> populateFireflyPreLevelBoosterEffect;

    float toSagaMapCrossFadeDuration = 1;
    TweenEasing toSagaMapCrossFadeTweenType = TweenEasing::QuadInOut;

    // After a win the stars fly to their node. Then the header leaves, the path fills and the next node
    // swells.
    float starMoveDuration = 1; // for each star
    float headerSlideOutDelay = 0.1f;
    float headerSlideOutDuration = 0.5f;
    float sagaMapPathFillDuration = 1.25f;
    TweenEasing sagaMapPathFillTweenType = TweenEasing::CubeIn;
    float sagaMapNodePulsePathFillOverlapDuration = 0;
    float sagaMapNodePulseDuration = 0.75f;
    TweenEasing sagaMapNodePulseTweenType = TweenEasing::ElasticOut;

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
