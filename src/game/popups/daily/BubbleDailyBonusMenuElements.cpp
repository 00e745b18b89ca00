#include "game/popups/daily/BubbleDailyBonusMenuElements.h"

#include "platform/ui/controls/Button.h"

namespace vorpex
{
VORPEX_COMPONENT(BubbleDailyBonusMenuElements);

void BubbleDailyBonusMenuElements::Init()
{
    int dayIndex = 0;
    for (const Ref<BubbleDailyBonusMenuItem>& cell : dailyRewardObjects)
        cell->Init(dayIndex++);
}

void BubbleDailyBonusMenuElements::SetCloseButtonCallback(const Listener<>& argCallback)
{
    claimButton->onClick += argCallback;
}

void BubbleDailyBonusMenuElements::SetNumConsecutivePlayedDays(int argDayIndex)
{
    currentDailyBonusMenuItem = nullptr;
    for (const Ref<BubbleDailyBonusMenuItem>& cell : dailyRewardObjects) {
        cell->SetNumConsecutivePlayedDays(argDayIndex);
        if (cell->DayIndex() == argDayIndex)
            currentDailyBonusMenuItem = cell;
    }
}

void BubbleDailyBonusMenuElements::PerformRewardAnimationForDay(int argDayIndex,
                                                                const Listener<>& argOnComplete)
{
    if (currentDailyBonusMenuItem)
        currentDailyBonusMenuItem->PerformRewardAnimationForDay(argDayIndex, argOnComplete);
    else
        argOnComplete();
}

void BubbleDailyBonusMenuElements::CancelCurrentRewardAnimation()
{
    if (currentDailyBonusMenuItem)
        currentDailyBonusMenuItem->CancelCurrentRewardAnimation();
}

void BubbleDailyBonusMenuElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, dailyRewardObjects, claimButton);
}

} // namespace vorpex
