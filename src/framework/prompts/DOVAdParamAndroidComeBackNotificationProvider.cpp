/*
 * Schedules the come-back reminders on a notification channel of their own. The constructor fills
 * in texts, registers the channel and waits for the ad params; their arrival triggers the first
 * refresh. A refresh cancels the earlier reminders by request code and schedules them again from
 * today.
 */
#include "framework/prompts/DOVAdParamAndroidComeBackNotificationProvider.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/remote/KESAdParams.h"
#include "services/notifications/KESNotificationManager.h"

namespace vorpex
{
namespace
{

constexpr TimeSpan COME_BACK_TIME_OF_DAY = TimeSpan::FromSeconds(19 * 3600);

// A row's index also selects its message and gives the day id, so the order matters and there must
// be a row for each message. The codes must differ and stay the same between releases, or
// reminders scheduled earlier can't be cancelled.
constexpr struct ComeBackReminder {
    int requestCode;
    const char* dayKey; // of the ad params
    int defaultDay;
    LocKey defaultMessage;
} COME_BACK_REMINDERS[] = {
    {7, "ComeBackNotificationsDay1", 14, LocKey::DOV_COME_BACK_NOTIFICATION_MESSAGE_1},
    {8, "ComeBackNotificationsDay2", 28, LocKey::DOV_COME_BACK_NOTIFICATION_MESSAGE_2},
    {9, "ComeBackNotificationsDay3", 60, LocKey::DOV_COME_BACK_NOTIFICATION_MESSAGE_3},
};

} // namespace

// The channel's texts read the member appName, as the argument has been moved from. This relies on
// appName being declared before notificationChannel.
DOVAdParamAndroidComeBackNotificationProvider::DOVAdParamAndroidComeBackNotificationProvider(
    std::string argAppName, std::array<std::string, 3> argMessages)
    : appName(std::move(argAppName)), messages(std::move(argMessages)),
      notificationChannel{.channelID = "ComeBackNotificationChannelID",
                          .channelName = Format("{0} Notifications", appName),
                          .channelDescription = Format("Notifications for {0}", appName)}
{
    for (std::size_t i = 0; i < messages.size(); ++i) {
        notificationChannel.channelRequestCodes.push_back(COME_BACK_REMINDERS[i].requestCode);
        if (messages[i].empty())
            messages[i] = LocStringExtentions::Get(COME_BACK_REMINDERS[i].defaultMessage);
    }
    KESNotificationManager::instance->RegisterNotificationChannel(notificationChannel);
    // Registered last, so that messages and channel are complete when the callback comes.
    KESAdParams::RegisterOnAdParamsReadyCB(
        Bind<&DOVAdParamAndroidComeBackNotificationProvider::OnAdParamsReady>(*this));
}

void DOVAdParamAndroidComeBackNotificationProvider::OnAdParamsReady()
{
    adParamsReady = true;
    RefreshComeBackNotifications();
}

void DOVAdParamAndroidComeBackNotificationProvider::RefreshComeBackNotifications()
{
    if (!adParamsReady)
        return;
    // Cancelling comes before the check of the switch, so turning reminders off also removes those
    // already scheduled.
    KESNotificationManager::instance->CancelLocalNotifications(notificationChannel.channelRequestCodes);
    if (!KESAdParams::GetBool("ComeBackNotificationsEnabled", true))
        return;
    for (int i = 0; i < std::ssize(COME_BACK_REMINDERS); ++i) {
        const ComeBackReminder& reminder = COME_BACK_REMINDERS[i];
        // The id is the row's number, not the number of days: the second reminder sends 2 even if
        // the ad params move it from day 28 to 30.
        ScheduleComeBackNotification(reminder.requestCode, i + 1,
                                     KESAdParams::GetInt(reminder.dayKey, reminder.defaultDay), messages[i]);
    }
}

void DOVAdParamAndroidComeBackNotificationProvider::ScheduleComeBackNotification(int requestCode, int dayId,
                                                                                 int day,
                                                                                 const std::string& message)
{
    KESNotificationManager::instance->ScheduleLocalNotification({
        .requestCode = requestCode,
        .notificationChannelID = notificationChannel.channelID,
        .title = appName,
        .body = message,
        .badgeCount = 0,
        .fireDate = KESDateTime::Today().AddDays(day) + COME_BACK_TIME_OF_DAY,
        .userInfo = {{COMEBACK_NOTIFICATION_DAY_ID_FIELD, dayId}},
    });
}

} // namespace vorpex
