/*
 * Keeps the scheduled notifications as a JSON array in a file in the data folder. No list is held
 * in memory: a change reads the whole file, alters the list and writes it back, so what was
 * scheduled is still known in the next run. The request code identifies a notification. The
 * behaviour from the settings decides whether scheduling works and how questions about permission
 * are answered.
 */
#include "platform/services/LocalNotifications.h"

#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/device/DataFolder.h"
#include "platform/device/Settings.h"
#include "platform/services/ServiceLog.h"
#include "platform/services/StandInBehaviour.h"

#include <algorithm>
#include <stdexcept>

namespace vorpex
{
namespace
{

void Log(const std::string& call)
{
    LogServiceCall("notifications", call);
}

StandInBehaviour NotificationsBehaviour()
{
    return ReadStandInBehaviour("services.notifications.behaviour");
}

bool DoNotificationsFail()
{
    return NotificationsBehaviour() == StandInBehaviour::Fails;
}

Path ListFile()
{
    return DataFolder() / "vorpex-notifications.json";
}

// The keys must be the same as in FromJson, or the values come back as defaults.
Json ToJson(const LocalNotification& notification)
{
    return JsonObject{{"fireTimeMs", notification.fireTimeMs},
                      {"repeatIntervalMs", notification.repeatIntervalMs},
                      {"requestCode", notification.requestCode},
                      {"notificationId", notification.notificationId},
                      {"channelId", notification.channelId},
                      {"title", notification.title},
                      {"body", notification.body},
                      {"icon", notification.icon},
                      {"largeIcon", notification.largeIcon},
                      {"userData", notification.userData}};
}

// Values are given by position, so their order must follow LocalNotification's. What can't be read
// becomes 0 for times, -1 for codes and an empty text elsewhere.
LocalNotification FromJson(const Json& json)
{
    return {json["fireTimeMs"].LongOr(0),  json["repeatIntervalMs"].LongOr(0),
            json["requestCode"].IntOr(-1), json["notificationId"].IntOr(-1),
            json["channelId"].TextOr(""),  json["title"].TextOr(""),
            json["body"].TextOr(""),       json["icon"].TextOr(""),
            json["largeIcon"].TextOr(""),  json["userData"].TextOr("")};
}

// Replaces the whole file with this list. A failed write is only logged; the callers don't learn
// of it.
void Keep(const std::vector<LocalNotification>& scheduled)
{
    RemoveUnfinishedWrites(ListFile());
    JsonArray items;
    std::transform(scheduled.begin(), scheduled.end(), std::back_inserter(items), &ToJson);
    if (const FileResult result = WriteFileAtomically(ListFile(), Json(std::move(items)).WriteIndented());
        !result)
        LogError(result.message);
}

/// False when none was scheduled for this code.
bool Remove(std::vector<LocalNotification>& scheduled, int requestCode)
{
    return std::erase_if(scheduled, [requestCode](const LocalNotification& notification) {
               return notification.requestCode == requestCode;
           }) > 0;
}

} // namespace

// Channels are logged but not kept, and Schedule() doesn't check that a notification's channel
// exists.
void LocalNotifications::CreateChannel(const std::string& id, const std::string& name, const std::string&,
                                       int)
{
    Log("channel " + id + ", " + name);
}

void LocalNotifications::Schedule(const LocalNotification& notification)
{
    // Returns before the file is touched, so an earlier notification with this code stays
    // scheduled.
    if (DoNotificationsFail())
        return Log("can't schedule " + std::to_string(notification.requestCode));
    Log("schedule " + std::to_string(notification.requestCode) + ", " + notification.title);
    auto scheduled = Scheduled();
    Remove(scheduled, notification.requestCode); // a new one takes the place of the old
    // Goes to the end: with codes 1, 2 and 3, scheduling 2 again leaves 1, 3, 2.
    scheduled.push_back(notification);
    Keep(scheduled);
}

void LocalNotifications::Cancel(int requestCode)
{
    auto scheduled = Scheduled();
    // An unknown code causes neither a log line nor a write.
    if (!Remove(scheduled, requestCode))
        return;
    Log("cancel " + std::to_string(requestCode));
    Keep(scheduled);
}

void LocalNotifications::ClearAll()
{
    Log("clear all");
    Keep({});
}

std::vector<LocalNotification> LocalNotifications::Scheduled() const
{
    std::vector<LocalNotification> scheduled;
    Json file;
    // A file that can't be read counts as an empty array. One that isn't valid JSON is logged, and
    // the list stays empty.
    try {
        file = Json::Parse(ReadFile(ListFile()).value_or("[]"));
    } catch (const JsonError& error) {
        LogError(ListFile().string() + ": " + error.what());
    }
    if (const JsonArray* items = file.AsArray())
        std::transform(items->begin(), items->end(), std::back_inserter(scheduled), &FromJson);
    return scheduled;
}

// A failing service throws here instead of returning false, so callers must be ready for that.
bool LocalNotifications::AreEnabled() const
{
    if (DoNotificationsFail())
        throw std::runtime_error("The notification service can't be reached.");
    return Settings::Shared().Bool("services.notifications.areAllowed", true);
}

void LocalNotifications::RequestPermission(Listener<bool> onAnswer)
{
    // The failure is checked first because AreEnabled() would throw; the listener hears false
    // instead. A behaviour that doesn't answer leaves it waiting.
    if (DoesAnswer(NotificationsBehaviour()))
        AnswerInTime(onAnswer, !DoNotificationsFail() && AreEnabled());
}

} // namespace vorpex
