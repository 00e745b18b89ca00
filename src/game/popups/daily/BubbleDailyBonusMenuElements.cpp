/*
 * Passes the popup's calls on to the day cells and remembers which cell is the current day's.
 * SetNumConsecutivePlayedDays has to choose that cell before a reward can be animated or
 * cancelled.
 */
#include "game/popups/daily/BubbleDailyBonusMenuElements.h"

#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleDailyBonusMenuElements);

void BubbleDailyBonusMenuElements::Init()
{
    // A cell's position in the array is its day, so the order of dailyRewardObjects matters.
    int dayIndex = 0;
    for (const Ref<BubbleDailyBonusMenuItem>& cell : dailyRewardObjects)
        cell->Init(dayIndex++);
}

void BubbleDailyBonusMenuElements::SetCloseButtonCallback(const Listener<>& callback)
{
    claimButton->onClick += callback;
}

void BubbleDailyBonusMenuElements::SetNumConsecutivePlayedDays(int dayIndex)
{
    // Cleared first, so that a day without a cell, such as -1, doesn't keep the previous one. The
    // reward animation then completes at once.
    currentDailyBonusMenuItem = nullptr;
    for (const Ref<BubbleDailyBonusMenuItem>& cell : dailyRewardObjects) {
        cell->SetNumConsecutivePlayedDays(dayIndex);
        if (cell->DayIndex() == dayIndex)
            currentDailyBonusMenuItem = cell;
    }
}

void BubbleDailyBonusMenuElements::PerformRewardAnimationForDay(int dayIndex, const Listener<>& onComplete)
{
    if (currentDailyBonusMenuItem)
        currentDailyBonusMenuItem->PerformRewardAnimationForDay(dayIndex, onComplete);
    else
        onComplete();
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
