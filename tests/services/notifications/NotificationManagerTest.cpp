/*
 * Checks what the notification manager hands to the device's notification service: times, repeats,
 * data, channels and the question for permission. The manager is a component in a test world, and
 * its effect is read back from the service through Scheduled or from the service log. Tests change
 * the device's SDK level to reach the branches for older and newer Android devices.
 */
#include "services/notifications/KESNotificationManager.h"

#include "platform/device/MainThread.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "platform/services/ServiceLog.h"
#include "platform/services/Services.h"
#include "support/CentralEuropeanTime.h"
#include "support/ExpectedErrors.h"
#include "support/Restored.h"
#include "support/TemporaryDataFolder.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

struct Notifications : testing::Test, ChangeableDevice {
    static std::vector<LocalNotification> Scheduled()
    {
        return Services::Current().notifications->Scheduled();
    }

    TemporaryDataFolder data;
    World world;
    // Declared after the world, so the world exists when the component is created.
    KESNotificationManager& manager = SceneObject::Create("Manager").AddComponent<KESNotificationManager>();
};

// Fire dates are local times. In winter the zone is one hour ahead of UTC, so 01:00 on the first
// day of 1970 is 0 ms, and in summer two, so 19:00 becomes 17:00. A week is 7 * 86,400,000 =
// 604,800,000 ms.
TEST_F(Notifications, ReachTheDeviceInUtcWithTheirDataAsJson)
{
    const CentralEuropeanTime zone;
    manager.ScheduleLocalNotification({.requestCode = 1, .fireDate = DateTime(1970, 1, 1, 1)});
    manager.ScheduleLocalNotification({.requestCode = 2,
                                       .fireDate = DateTime(2024, 7, 1, 19),
                                       .interval = KESNotification::RepeatInterval::Week,
                                       .userInfo = {{"day", 2}, {"isNew", true}}});
    const auto scheduled = Scheduled();
    ASSERT_EQ(scheduled.size(), 2u);
    EXPECT_EQ(scheduled[0].fireTimeMs, 0);
    EXPECT_EQ(scheduled[0].repeatIntervalMs, 0);
    // Without user info the text stays empty instead of becoming an empty JSON object.
    EXPECT_EQ(scheduled[0].userData, "");
    EXPECT_EQ(DateTime::FromUnixSeconds(scheduled[1].fireTimeMs / 1000), DateTime(2024, 7, 1, 17));
    EXPECT_EQ(scheduled[1].repeatIntervalMs, 604'800'000);
    EXPECT_EQ(scheduled[1].userData, R"({"day":2,"isNew":true})");
}

TEST_F(Notifications, GoByCodeByChannelAndAtEveryStart)
{
    manager.RegisterNotificationChannel({.channelID = "goals", .channelRequestCodes = {2, 3}});
    for (const int code : {1, 2, 3, 4})
        manager.ScheduleLocalNotification({.requestCode = code});
    manager.CancelLocalNotifications({1});
    EXPECT_EQ(Scheduled().size(), 3u);
    // Goes by the codes of the registered channels: 2 and 3 are removed, while 4, which belongs to
    // no channel, stays.
    manager.localNotificationService().CancelAllLocalNotifications();
    EXPECT_THAT(Scheduled(), testing::ElementsAre(testing::Field(&LocalNotification::requestCode, 4)));
    // The first update clears everything that is scheduled, codes without a channel included.
    manager.DoFirstUpdate();
    EXPECT_TRUE(Scheduled().empty());
}

// Android has notification channels from SDK level 26 on. At 25 the registration sends nothing to
// the service, and at 26 the second one with the same ID adds no further line to the log.
TEST_F(Notifications, AChannelIsCreatedOnceWhereThereAreChannels)
{
    device->sdkLevel = 25;
    manager.RegisterNotificationChannel({"old", "Old"});
    device->sdkLevel = 26;
    manager.RegisterNotificationChannel({"new", "New"});
    manager.RegisterNotificationChannel({"new", "New"});
    EXPECT_EQ(ReadServiceLog(), "notifications: channel new, New\n");
}

// From SDK level 33 on Android asks the player for permission at run time. Below that the manager
// answers true at once, within the call.
TEST_F(Notifications, OnlyNewerDevicesAskThePlayer)
{
    std::vector<bool> answers;
    const auto note = [&](bool isEnabled) { answers.push_back(isEnabled); };
    device->sdkLevel = 32;
    manager.RegisterForLocalNotifications(note);
    EXPECT_EQ(answers, std::vector{true});

    device->sdkLevel = 33;
    settings->Set("services.notifications.areAllowed", false);
    manager.RegisterForLocalNotifications(note);
    // The player's answer is posted, so it isn't there before the posted work has run.
    EXPECT_EQ(answers.size(), 1u);
    MainThread::RunPosted();
    EXPECT_EQ(answers, (std::vector{true, false}));
}

TEST_F(Notifications, ADeviceWithoutTheServiceIsReportedAndNothingElseHappens)
{
    ExpectError("Failed to get the Android Notification Manager!");
    // Taken out before the first update, which then finds no service and reports it. The later
    // calls must cope with the null pointer.
    auto native = std::move(Services::Current().notifications);
    manager.DoFirstUpdate();
    manager.RegisterNotificationChannel({"goals"});
    manager.ScheduleDebugNotification();
    manager.CancelLocalNotifications({1});
    EXPECT_FALSE(manager.localNotificationsEnabled());
    // The services are shared, so this one goes back. The check above doesn't leave the test when
    // it fails, so this line is reached then too.
    Services::Current().notifications = std::move(native);
}

} // namespace
} // namespace vorpex
