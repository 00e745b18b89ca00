#pragma once

#include "framework/daily/archive/DOVDailyChallengeDayRecord.h"
#include "framework/daily/views/victory/DOVDailyChallengeVictoryAnimationSequence.h"

namespace vorpex
{

class DOVDailyChallengesEndGameCalendarElements;

/// The won crown appears, drops on its day in a small calendar, and flies on into the trophy meter, whose bar
/// then grows. The day must be marked as completed before it starts.
class DOVCrownVictoryAnimationSequence : public DOVDailyChallengeVictoryAnimationSequence
{
public:
    using DOVDailyChallengeVictoryAnimationSequence::DOVDailyChallengeVictoryAnimationSequence;

    void StartSequence(Listener<> onComplete) override;
    /// A bar that has begun to grow still gets to its end; no further step follows.
    void CancelSequence(bool performCallback, bool immediate) override;
    float GetDuration() const override;

protected:
    virtual void SetVictoryCrownIcon(const DOVDailyChallengeDayRecord& record);
    void OnAnimationComplete() override { ShowCalendar(); }

private:
    void PrepareCalendar();
    void PrepareCrown();
    // The steps, in their order.
    void ShowCalendar();
    void DropOnDay();
    void PulseOnDay();
    void FlyToMeter();
    void FlyAlongBar();
    void GrowBar();
    void DismissCalendar();
    void Finish();

    void ShowGhostCrown();
    void FadeGhostCrown();
    void HideCalendar();
    /// A callback for that step, unless the sequence is cancelled first.
    Listener<> Then(void (DOVCrownVictoryAnimationSequence::*step)());
    KESTweenerBase& LongestTween() const;
    DOVDailyChallengesEndGameCalendarElements& Calendar() const;

    bool isCancelled = false;
};

} // namespace vorpex
