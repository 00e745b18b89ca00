#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "game/economy/BubbleDailyBonusDefinition.h"
#include "game/popups/daily/BubbleDailyBonusMenuItem.h"

namespace vorpex
{

/// The parts of the calendar of the daily bonus.
class BubbleDailyBonusMenuElements : public KESMultiLayoutElementBase
{
public:
    void Init();
    void SetCloseButtonCallback(const Listener<>& callback);
    void SetNumConsecutivePlayedDays(int dayIndex);
    /// Without a cell for the current day the callback comes at once.
    void PerformRewardAnimationForDay(int dayIndex, const Listener<>& onComplete);
    void CancelCurrentRewardAnimation();

    void Describe(FieldVisitor& fields) override;

private:
    std::array<Ref<BubbleDailyBonusMenuItem>, BubbleDailyBonusDefinition::DAYS_IN_CYCLE> dailyRewardObjects;
    Ref<Button> claimButton;
    Ref<BubbleDailyBonusMenuItem> currentDailyBonusMenuItem;
};

} // namespace vorpex
