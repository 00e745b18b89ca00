/*
 * Asks the player in a message box whether daily goals may send notifications, and reports the
 * outcome through triggers. AttemptToShow checks whether the prompt is due and then calls Show,
 * which builds the box and counts the showing. The closing callback is separate from the answer.
 */
#include "framework/goals/DOVDailyGoalsNotificationPrompt.h"

#include "core/localization/LocKeys.h"
#include "framework/goals/DOVGoalsManager.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/ui/DOVStandardUIManager.h"

namespace vorpex
{

bool DOVDailyGoalsNotificationPrompt::AttemptToShow(Listener<> onCloseCallback)
{
    if (!ShouldShow())
        return false;
    onPromptShown.Trigger();
    Show(std::move(onCloseCallback));
    return true;
}

bool DOVDailyGoalsNotificationPrompt::ShouldShow() const
{
    // The enabled check comes first, so the manager's instance is not touched while goals are off.
    return DOVGoalsManager::IsGoalsEnabled() && IsDue(DOVGoalsManager::instance->goalNotificationsEnabled);
}

void DOVDailyGoalsNotificationPrompt::Show(Listener<> onDismissedCallback)
{
    if (!DOVGoalsManager::IsGoalsEnabled())
        return;
    // Passed as a copy, not moved, because the callback is still needed below if no box could be
    // made.
    DOVMessageBoxController* box = CreateMessageBox(onDismissedCallback);
    if (!box)
        return onDismissedCallback(); // the award animation waits for it
    KESUIManager::instance->ShowView(*box);
    // Reached only after a box was handed to the UI, so a failed attempt doesn't count.
    CountShowing();
}

DOVMessageBoxController* DOVDailyGoalsNotificationPrompt::CreateMessageBox(Listener<> onDismissedCallback)
{
    using LocStringExtentions::Get;
    DOVMessageBoxController* box = DOVStandardUIManager::dovInstance()->CreateMessageBox();
    if (!box)
        return nullptr;
    return &box->SetTitle(Get(LocKey::DOV_GOAL_NOTIFICATION_PROMPT_TITLE))
                .SetMainText(Get(LocKey::DOV_GOAL_NOTIFICATION_PROMPT_TEXT))
                .SetImage("img_messagebox_thumbs_up")
                .SetButton1(Get(LocKey::DOV_GOAL_NOTIFICATION_PROMPT_NO), Decline(),
                            MessageBoxButtonColor::Grey)
                .SetButton2(Get(LocKey::DOV_GOAL_NOTIFICATION_PROMPT_YES), Accept(),
                            MessageBoxButtonColor::Blue)
                .SetCancelAction(Decline())
                .SetOnDismissedCompleteAction(std::move(onDismissedCallback));
}

Listener<> DOVDailyGoalsNotificationPrompt::Accept()
{
    const Listener<bool> onAnswer(*this, [this](bool isAllowed) {
        // Pressing yes isn't enough: if permission is then refused, neither the accepted nor the
        // declined trigger fires.
        if (isAllowed)
            onPromptAccepted.Trigger();
    });
    // The inner listener is captured by copy, since it has to outlive this method until the button
    // is pressed.
    return {*this, [onAnswer] { DOVGoalsManager::instance->EnableDailyGoalNotifications(onAnswer, true); }};
}

Listener<> DOVDailyGoalsNotificationPrompt::Decline()
{
    return {*this, [this] { onPromptDeclined.Trigger(); }};
}

} // namespace vorpex
