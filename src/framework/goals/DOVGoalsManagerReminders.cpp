// Local notifications that bring the player back for new goals. Without a notification manager there are
// none.
#include "framework/goals/DOVGoalsManager.h"

#include "core/app/KESAppManager.h"
#include "core/device/KESUtilDevice.h"
#include "core/localization/LocKeys.h"
#include "framework/goals/DOVDailyGoalsNotificationPrompt.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "services/notifications/KESNotificationManager.h"

namespace vorpex
{
namespace
{

// Keeps the player's reminder switch in step with the device's permission and turns it into a set
// of scheduled local notifications. Switching on goes through EnableDailyGoalNotifications, which
// may ask the device first, to DoSetGoalNotificationsEnabled, which stores the flag and rebuilds
// the schedule; switching off goes there directly. latestReminderChoice ties a pending answer to
// the choice that asked for it, so that a newer choice overrules it. The schedule is replaced as a
// whole, by the game's request codes.
constexpr const char* NOTIFICATION_CHANNEL_ID = "GoalsNotificationChannelID";
constexpr int NOTIFICATION_HOUR = 20;

// A reminder takes the request code at its own position, so the order here must match
// GetNotificationRequestCodes.
constexpr struct {
    int daysAfterToday;
    LocKey body;
} GOAL_REMINDERS[] = {
    {1, LocKey::DOV_GOAL_NOTIFICATION_D1_BODY},   {2, LocKey::DOV_GOAL_NOTIFICATION_D2_BODY},
    {3, LocKey::DOV_GOAL_NOTIFICATION_D3_BODY},   {7, LocKey::DOV_GOAL_NOTIFICATION_D7_BODY},
    {30, LocKey::DOV_GOAL_NOTIFICATION_D30_BODY},
};

// Also called when the flag has not changed, to put the switch back after a request that came to
// nothing.
void RefreshReminderSwitch()
{
    if (const Ref<DOVStandardUIManager> ui = DOVStandardUIManager::dovInstance())
        ui->RefreshSettingsMenu();
}

} // namespace

std::unique_ptr<DOVDailyGoalsNotificationPrompt>
DOVGoalsManager::CreateDailyGoalsNotificationPromptObject() const
{
    return std::make_unique<DOVDailyGoalsNotificationPrompt>();
}

void DOVGoalsManager::RegisterNotificationChannel()
{
    if (const Ref<KESNotificationManager> notifications = KESNotificationManager::instance)
        notifications->RegisterNotificationChannel({
            .channelID = NOTIFICATION_CHANNEL_ID,
            .channelName = LocStringExtentions::Get(LocKey::DOV_GOALS),
            .channelDescription = LocStringExtentions::Get(LocKey::DOV_DAILY_GOALS),
            .channelRequestCodes = GetNotificationRequestCodes(),
        });
}

// The player's setting.

void DOVGoalsManager::SetGoalNotificationsEnabled(bool isEnabled, const Listener<>& onSettled)
{
    // Renewed for switching off as well, so that a permission request still open can't switch the
    // reminders on again later.
    const Referable& choice = latestReminderChoice.Renew();
    if (isEnabled)
        return EnableDailyGoalNotifications({choice, [onSettled](bool) { onSettled(); }}, true);
    DoSetGoalNotificationsEnabled(false);
    onSettled();
}

void DOVGoalsManager::DoSetGoalNotificationsEnabled(bool isEnabled)
{
    // Set before the refresh, which reads the flag to decide whether to schedule anything after
    // cancelling.
    goalNotificationsEnabled = isEnabled;
    RefreshNotifications();
    RefreshReminderSwitch();
}

void DOVGoalsManager::EnableDailyGoalNotifications(Listener<bool> onRequestProcessed,
                                                   bool onlyEnableIfPermissionGranted)
{
    // The player may switch them off again before the device answers.
    const Ref<const Referable> choice = latestReminderChoice.Present();
    // Tells where the player is: the top view, or the UI manager itself when no view is displayed.
    const auto place = []() -> const Referable* {
        const Ref<DOVStandardUIManager> ui = DOVStandardUIManager::dovInstance();
        const auto* view = ui ? ui->GetTopDisplayedView() : nullptr;
        return view ? &AsReferable(*view) : ui.Get();
    };
    // The answer acts only if its choice is still the latest. Permission switches reminders on; a
    // refusal offers the device's settings page, but only in the view that asked. Otherwise just
    // the switch is redrawn.
    const auto onAnswer = [=, this, askedIn = Ref(place())](bool isAllowed) {
        if (choice && !goalNotificationsEnabled && isAllowed)
            DoSetGoalNotificationsEnabled(true);
        else if (choice && !goalNotificationsEnabled && place() == askedIn.Get())
            ShowOpenOSNotificationPagePrompt();
        else if (choice) // the player has left the view that asked
            RefreshReminderSwitch();
        // Runs for an overruled choice too, and passes on the device's answer, not whether
        // reminders are now on.
        onRequestProcessed(isAllowed);
    };
    if (onlyEnableIfPermissionGranted)
        KESNotificationManager::instance->RegisterForLocalNotifications({*this, onAnswer});
    else
        onAnswer(true);
}

void DOVGoalsManager::ShowOpenOSNotificationPagePrompt()
{
    using LocStringExtentions::Get;
    const Ref<DOVStandardUIManager> ui = DOVStandardUIManager::dovInstance();
    DOVMessageBoxController* box = ui ? ui->CreateMessageBox() : nullptr;
    if (!box)
        return;
    // If the player allows nothing on that page, the next resume switches the reminders off again.
    const auto openPage = [this] {
        DoSetGoalNotificationsEnabled(true);
        KESUtil::OpenAppNotificationsPage();
    };
    // Declining or cancelling leaves the flag as it was, so redrawing the switch is enough.
    box->SetTitle(Get(LocKey::DOV_ALLOW_NOTIFICATIONS_TITLE))
        .SetMainText(Get(LocKey::DOV_ALLOW_NOTIFICATIONS_MESSAGE))
        .SetImage("img_messagebox_warning")
        .SetButton1(Get(LocKey::DOV_NO_THANKS), Bind<&RefreshReminderSwitch>(), MessageBoxButtonColor::Red)
        .SetButton2(Get(LocKey::DOV_YES), {*this, openPage}, MessageBoxButtonColor::Green)
        .SetCancelAction(Bind<&RefreshReminderSwitch>());
    ui->ShowView(*box);
}

void DOVGoalsManager::VerifyNotificationsEligibility()
{
    const Ref<KESNotificationManager> notifications = KESNotificationManager::instance;
    // Without a notification manager the permission can't be known, and the player's choice is
    // left alone.
    if (!goalNotificationsEnabled || !notifications || notifications->localNotificationsEnabled())
        return;
    goalNotificationsEnabled = false;
    RefreshReminderSwitch();
}

// The schedule.

void DOVGoalsManager::RefreshNotifications()
{
    if (!KESNotificationManager::instance)
        return;
    // Cancelling comes first and doesn't depend on the flag: this is how switching off removes the
    // reminders, and how a refresh avoids leaving the earlier set in place.
    KESNotificationManager::instance->CancelLocalNotifications(GetNotificationRequestCodes());
    ScheduleLocalNotificationsIfNeeded();
}

void DOVGoalsManager::ScheduleLocalNotificationsIfNeeded()
{
    if (!goalNotificationsEnabled || !IsGoalsEnabled())
        return;
    // Midnight plus 20 * 3600 = 72000 seconds is 20:00 today. Days count from the latest refresh:
    // one on Monday puts the first reminder on Tuesday evening, and another on Tuesday afternoon
    // moves it to Wednesday.
    const DateTime thisEvening = KESDateTime::Today() + TimeSpan::FromSeconds(NOTIFICATION_HOUR * 3600);
    const std::string appTitle = KESAppManager::instance ? KESAppManager::instance->GetAppTitle() : "";
    const std::vector<int> requestCodes = GetNotificationRequestCodes();
    for (std::size_t i = 0; i < std::size(GOAL_REMINDERS); ++i)
        KESNotificationManager::instance->ScheduleLocalNotification({
            .requestCode = requestCodes.at(i),
            .notificationChannelID = NOTIFICATION_CHANNEL_ID,
            .title = LocStringExtentions::Get(LocKey::DOV_DAILY_CHALLENGE_NOTIFICATION_TITLE),
            .body = LocStringExtentions::Format(GOAL_REMINDERS[i].body, appTitle),
            .actionTitle = LocStringExtentions::Get(LocKey::DOV_DAILY_CHALLENGE_NOTIFICATION_ACTION),
            .fireDate = thisEvening.AddDays(GOAL_REMINDERS[i].daysAfterToday),
            .userInfo = {{std::string(NOTIFICATION_FLAG), true}},
        });
}

} // namespace vorpex
