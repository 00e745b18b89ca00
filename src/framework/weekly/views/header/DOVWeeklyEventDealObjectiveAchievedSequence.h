#pragma once

#include "framework/victory/DOVWinningSequenceBase.h"

namespace vorpex
{

/// The step of a win that celebrates the objective, and then hides it. A tap only speeds it up.
class DOVWeeklyEventDealObjectiveAchievedSequence : public DOVWinningSequenceBase
{
public:
    bool canBeSkipped() const override { return false; }
    bool canBeAutoSkipped() const override { return false; }
    void StartSequence(Listener<> onComplete) override;
    void CancelSequence(bool, bool) override {}
    float GetDuration() const override { return 0; }
};

} // namespace vorpex
