// The parts of the calendar of the daily bonus.
#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "game/economy/BubbleDailyBonusDefinition.h"
#include "game/popups/daily/BubbleDailyBonusMenuItem.h"

namespace vorpex
{

class BubbleDailyBonusMenuElements : public KESMultiLayoutElementBase
{
public:
    void Init();
    void SetCloseButtonCallback(const Listener<>& argCallback);
    void SetNumConsecutivePlayedDays(int argDayIndex);
    /// Without a cell for the current day the callback comes at once.
    void PerformRewardAnimationForDay(int argDayIndex, const Listener<>& argOnComplete);
    void CancelCurrentRewardAnimation();

    void Describe(FieldVisitor& fields) override;

private:
    std::array<Ref<BubbleDailyBonusMenuItem>, BubbleDailyBonusDefinition::DAYS_IN_CYCLE> dailyRewardObjects;
    Ref<Button> claimButton;
    Ref<BubbleDailyBonusMenuItem> currentDailyBonusMenuItem;
};

} // namespace vorpex
