/*
 * Checks when the come-back notifications are scheduled, with which text, and that they follow the
 * ad params. The provider schedules nothing until ad params are given; it then fills the
 * notification manager's list, which the tests read back as lines of text.
 */
#include "core/localization/LocKeys.h"
#include "framework/prompts/DOVAdParamAndroidComeBackNotificationProvider.h"

#include "core/localization/LocString.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "platform/services/Services.h"
#include "services/notifications/KESNotificationManager.h"
#include "support/AdParams.h"
#include "support/CentralEuropeanTime.h"
#include "support/Restored.h"
#include "support/TemporaryDataFolder.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;

struct ComeBackNotifications : testing::Test, ChangeableDevice {
    /// Code, time in UTC, launch data and text of each.
    static std::vector<std::string> Scheduled()
    {
        std::vector<std::string> lines;
        for (const LocalNotification& each : Services::Current().notifications->Scheduled())
            lines.push_back(Format("{0} {1:yyyy-MM-dd HH:mm} {2} {3}", each.requestCode,
                                   DateTime::FromUnixSeconds(each.fireTimeMs / 1000), each.userData,
                                   each.body));
        return lines;
    }

    TemporaryDataFolder data;
    CentralEuropeanTime zone;
    World world;
    KESNotificationManager& manager = SceneObject::Create("Manager").AddComponent<KESNotificationManager>();
    DOVAdParamAndroidComeBackNotificationProvider provider{"Game", {"one", "", "three"}};
};

TEST_F(ComeBackNotifications, WaitForTheAdParamsThenComeAtSevenByTheWallClock)
{
    // Half an hour past local midnight, when UTC is still on the day before. The dates below lie
    // 14, 28 and 60 days after the local day.
    Clock::Set(DateTime(2024, 3, 10, 0, 30, 0, DateTime::Kind::Local));
    provider.RefreshComeBackNotifications();
    EXPECT_THAT(Scheduled(), ElementsAre());

    const GivenAdParams adParams;
    // All three come at 19:00 local time. The first falls before summer time begins, an hour ahead
    // of UTC, so it shows 18:00; the others, two hours ahead, show 17:00.
    EXPECT_THAT(Scheduled(),
                ElementsAre(R"(7 2024-03-24 18:00 {"comeBackNotificationDay":1} one)",
                            R"(8 2024-04-07 17:00 {"comeBackNotificationDay":2} )" +
                                LocStringExtentions::Get(LocKey::DOV_COME_BACK_NOTIFICATION_MESSAGE_2),
                            R"(9 2024-05-09 17:00 {"comeBackNotificationDay":3} three)"));
}

TEST_F(ComeBackNotifications, FollowTheAdParamsAndLeaveOthersAlone)
{
    Clock::Set(DateTime(2024, 6, 1, 12));
    manager.ScheduleLocalNotification({.requestCode = 1});
    {
        const GivenAdParams adParams({{"ComeBackNotificationsDay2", 0}});
        // Zero days means the same evening, still ahead at noon. Index 2 because code 1, from
        // outside the provider, and code 7 stand before it.
        EXPECT_THAT(Scheduled().at(2), testing::StartsWith("8 2024-06-01 17:00"));
    }
    // The block above has taken back its ad params before these are given. Switching the feature
    // off removes codes 7 to 9 only.
    const GivenAdParams adParams({{"ComeBackNotificationsEnabled", false}});
    provider.RefreshComeBackNotifications();
    EXPECT_THAT(Scheduled(), ElementsAre(testing::StartsWith("1 ")));
}

} // namespace
} // namespace vorpex
