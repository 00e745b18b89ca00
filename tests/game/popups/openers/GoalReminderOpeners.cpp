/*
 * Registers two message boxes about goal reminders with the popup walk. The first unlocks the
 * goals system before it asks for the prompt; the second goes to the goals manager without that
 * step.
 */
#include "framework/goals/DOVDailyGoalsNotificationPrompt.h"
#include "game/goals/BubbleGoalsManager.h"
#include "support/PopupWalk.h"

namespace vorpex
{
namespace
{

void OpenGoalReminderPrompt(WatchableScene&)
{
    BubbleGoalsManager::gameInstance()->UnlockGoalsSystem();
    DOVGoalsManager::instance->notificationPrompt().Show({});
}

const PopupOpener goalReminderPrompt({
    .name = "GoalReminderPrompt",
    .listedAs = "lightMessageBoxPath",
    .open = &OpenGoalReminderPrompt,
});

const PopupOpener allowReminders({
    .name = "AllowReminders",
    .listedAs = "lightMessageBoxPath",
    .open = [](WatchableScene&) { DOVGoalsManager::instance->ShowOpenOSNotificationPagePrompt(); },
});

} // namespace
} // namespace vorpex
