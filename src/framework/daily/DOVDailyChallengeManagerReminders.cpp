// Five local notifications that count from the player's last look at the calendar. Without a notification
// manager there are none.
#include "framework/daily/DOVDailyChallengeManager.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "platform/base/Ranges.h"
#include "services/notifications/KESNotificationManager.h"

#include <algorithm>

namespace vorpex
{
namespace
{

// Registering and scheduling both use this ID, so the reminders go to the channel that was
// registered.
constexpr const char* NOTIFICATION_CHANNEL_ID = "DailyNotificationChannelID";
}

void DOVDailyChallengeManager::RegisterNotificationChannel()
{
    if (const Ref<KESNotificationManager> notifications = KESNotificationManager::instance)
        notifications->RegisterNotificationChannel({
            .channelID = NOTIFICATION_CHANNEL_ID,
            .channelName = LocStringExtentions::Get(LocKey::DOV_DAILY_CHALLENGE_NOTIFICATION_TITLE),
            .channelDescription = LocStringExtentions::Get(LocKey::DOV_DAILY_CHALLENGE_NOTIFICATION_BODY),
            .channelRequestCodes = GetNotificationRequestCodes(),
        });
}

// The player's setting.

void DOVDailyChallengeManager::EnableNotifications(Listener<bool> notificationOsCallback,
                                                   std::string analyticEnableSource,
                                                   bool askOsForNotificationPermission)
{
    // The player may switch them off again before the device answers.
    const Ref<const Referable> choice = latestReminderChoice.Renew();
    // The answer may come after this method has returned, so the arguments are captured by copy.
    // The setting changes just when this choice still stands, the answer is yes and the reminders
    // were off, so the event isn't triggered for a player who already had them on.
    const auto onAnswer = [=, this](bool isAllowed) {
        if (choice && isAllowed && !notificationsEnabled) {
            // This must be set before the refresh, because scheduling stops early while the flag
            // is off.
            notificationsEnabled = true;
            if (!analyticEnableSource.empty())
                onEnabledLocalNotifications.Trigger(analyticEnableSource);
            RefreshNotifications();
        }
        // The caller hears the device's answer even when the setting wasn't changed.
        notificationOsCallback(isAllowed);
    };
    // Without a question to the device the answer counts as yes and is handled at once. If there
    // is a question but no manager to put it, the answer is no.
    if (!askOsForNotificationPermission)
        onAnswer(true);
    else if (const Ref<KESNotificationManager> notifications = KESNotificationManager::instance)
        notifications->RegisterForLocalNotifications({*this, onAnswer});
    else
        onAnswer(false);
}

void DOVDailyChallengeManager::DisableNotifications()
{
    // Renewed even when the reminders are off already, since a request that is still waiting for
    // its answer hasn't set the flag yet.
    latestReminderChoice.Renew();
    // Refreshes just on a change from on to off. With the flag off, the refresh cancels the
    // reminders and schedules no new ones.
    if (std::exchange(notificationsEnabled, false))
        RefreshNotifications();
}

void DOVDailyChallengeManager::VerifyNotificationsEligibility()
{
    const Ref<KESNotificationManager> notifications = KESNotificationManager::instance;
    if (!notificationsEnabled || !notifications || notifications->localNotificationsEnabled())
        return;
    // The setting is switched off before the event, so listeners find it already changed.
    DisableNotifications();
    onNotificationsDisabledExternally.Trigger();
}

// The schedule.

void DOVDailyChallengeManager::RefreshNotifications()
{
    // The old reminders go first, found by the same request codes that the new ones are given.
    if (const Ref<KESNotificationManager> notifications = KESNotificationManager::instance)
        notifications->CancelLocalNotifications(GetNotificationRequestCodes());
    ScheduleLocalNotificationsIfNeeded(KESDateTime::Today());
}

void DOVDailyChallengeManager::ScheduleLocalNotificationsIfNeeded(DateTime firstDay)
{
    const Ref<KESNotificationManager> notifications = KESNotificationManager::instance;
    const std::vector<int> requestCodes = GetNotificationRequestCodes();
    // Days and request codes are paired by index, so lists of different lengths schedule nothing.
    // The stored date then keeps its old value.
    if (!notificationsEnabled || !notifications || requestCodes.size() != NOTIFICATION_DAYS.size())
        return;
    // IsNotificationScheduledForDate passes the stored day through the same call. Both must count
    // from the same start, or their day offsets would disagree.
    const DateTime start = KESDateTime::DayAtLatest(firstDay);
    for (std::size_t i = 0; i < NOTIFICATION_DAYS.size(); ++i) {
        const DateTime fireDate = GetNotificationTimeForDate(start.AddDays(NOTIFICATION_DAYS[i]));
        // A time that has already passed is left out. With reminders set for 9:00, an offset of 0
        // is skipped at 10:00, and the later days are still scheduled.
        if (fireDate <= KESDateTime::Now())
            continue;
        notifications->ScheduleLocalNotification({
            .requestCode = requestCodes[i],
            .notificationChannelID = NOTIFICATION_CHANNEL_ID,
            .title = LocStringExtentions::Get(LocKey::DOV_DAILY_CHALLENGE_NOTIFICATION_TITLE),
            .body = LocStringExtentions::Get(LocKey::DOV_DAILY_CHALLENGE_NOTIFICATION_BODY),
            .actionTitle = LocStringExtentions::Get(LocKey::DOV_DAILY_CHALLENGE_NOTIFICATION_ACTION),
            .largeIconName = GetLargeNotificationIcon(),
            .fireDate = fireDate,
            .userInfo = {{"isDailyChallengeReminder", true}},
        });
    }
    notificationsScheduledDate = firstDay;
}

bool DOVDailyChallengeManager::IsNotificationScheduledForDate(DateTime date) const
{
    // Worked out from the stored start, without asking the device. If the count began on 1 May, 4
    // May gives 3, and the answer is yes when 3 is one of the offsets. A reminder that was skipped
    // because its time had passed still counts.
    const int daysLater = (date.Date() - KESDateTime::DayAtLatest(notificationsScheduledDate)).Days();
    return notificationsEnabled && Contains(NOTIFICATION_DAYS, daysLater);
}

DateTime DOVDailyChallengeManager::GetNotificationTimeForDate(DateTime date) const
{
    // Seconds since midnight: 18:30 is 18 * 3600 + 30 * 60 = 66600.
    return date.Date() + TimeSpan::FromSeconds(notificationHour * 3600 + notificationMinute * 60);
}

} // namespace vorpex
