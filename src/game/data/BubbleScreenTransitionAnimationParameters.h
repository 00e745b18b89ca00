// Timings, easings and effects of the ways from one full screen to the other.
#pragma once

#include "core/tween/KESBlendedTweenEasingCurve.h"
#include "platform/scene/DataAsset.h"
#include "platform/scene/Forward.h"

#include <memory>

namespace vorpex
{

/// Durations and delays are seconds.
class BubbleScreenTransitionAnimationParameters : public DataAsset
{
public:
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

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
