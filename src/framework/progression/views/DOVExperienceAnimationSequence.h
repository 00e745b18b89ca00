// The step after a won game in which its experience is shown, and flies into the bar.
#pragma once

#include "core/containers/KESTuple.h"
#include "core/time/KESSequenceQueue.h"
#include "core/tween/Forward.h"
#include "framework/progression/views/DOVExperienceAnimation.h"

#include <optional>

namespace vorpex
{

class DOVProgressionController;

struct ShownExperience {
    std::uint32_t xpEarned = 0;
    DOVExperienceAnimation::ClipType clipType = DOVExperienceAnimation::ClipType::Standard;
    bool shouldHideProgressionUIAtEnd = true; // a level-up that follows wants the bar
    std::optional<DOVGameWonExpResult> result;
};

/// Lasts as long as the header's clip. It removes the oldest award from the progression manager's queue
/// exactly once, even if it is cancelled or never starts.
class DOVExperienceAnimationSequence : public KESISequence, public Referable
{
public:
    DOVExperienceAnimationSequence(DOVExperienceAnimation& header, DOVProgressionController& bar,
                                   ShownExperience argShown, KESIntTuple fontSizes);
    ~DOVExperienceAnimationSequence() override;

    bool canBeSkipped() const override { return true; }
    bool canBeAutoSkipped() const override { return false; }
    void StartSequence(Listener<> onComplete) override;
    /// Never calls back, whatever `performCallback` says.
    void CancelSequence(bool performCallback, bool immediate) override;
    void SkipSequence() override {}
    float GetDuration() const override { return victoryUI->GetClipForType(shown.clipType)->Length(); }

private:
    void HandleProgresionUIShown();
    void OnAnimationComplete();
    void Stop();

    Ref<DOVExperienceAnimation> victoryUI;
    Ref<DOVProgressionController> progressionUI;
    ShownExperience shown;
    KESIntTuple standardFontSize; // largest, smallest
    Listener<> onSequenceComplete;
    std::shared_ptr<KESTweenerBase> sequenceTweener;
    bool isStopping = false;
};

} // namespace vorpex
