/*
 * Drives a goals manager together with its interface and clock to test the evening reminders and
 * the popup that offers them. Restart saves the manager and loads a successor, so a test can play
 * through many days. Device answers and popups arrive over frames, which is why tests run some
 * between an action and its check. The diary records the callbacks in their order.
 */
#include "framework/goals/DOVDailyGoalsNotificationPrompt.h"
#include "framework/goals/TestGoals.h"
#include "platform/device/MainThread.h"
#include "platform/services/Services.h"
#include "platform/ui/controls/Button.h"
#include "services/notifications/KESNotificationManager.h"
#include "support/CentralEuropeanTime.h"
#include "support/KeepsDiary.h"
#include "support/Restored.h"
#include "support/ShownParts.h"
#include "support/StandardUIStage.h"
#include "support/TemporaryDataFolder.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

struct GoalReminders : testing::Test,
                       KeepsDiary,
                       ChangeableDevice,
                       TemporaryDataFolder,
                       StandardUIStage<Stage> {
    CentralEuropeanTime zone;
    Ref<TestGoalsManager> goals;

    GoalReminders()
    {
        world.BeforeFrames(Bind<&MainThread::RunPosted>());
        Clock::Set(DateTime(2024, 3, 29, 21).ToUniversalTime());
        SceneObject::Create("Notifications").AddComponent<KESNotificationManager>();
        Restart();
    }
    void Restart()
    {
        // Empty on the first call, when there is no manager to save. Later the save must come
        // before Load, which destroys the old manager, and the new manager's prompt needs its
        // callbacks hooked up again.
        KESDictionaryStorage save;
        if (goals)
            goals->SaveMyData(save);
        goals = TestGoalsManager::Load(ScoreLibrary(2, 2, 2), save);
        goals->DoFirstUpdate();
        goals->notificationPrompt().onPromptAccepted += Write("accepted");
        goals->notificationPrompt().onPromptDeclined += Write("declined");
    }
    static void AllowNotifications(bool areAllowed)
    {
        Settings::Shared().Set("services.notifications.areAllowed", areAllowed);
    }
    static std::vector<DateTime> FireTimes()
    {
        // Compared in local time, so that 20:00 holds on both sides of the change to summer time
        // on 31 March.
        std::vector<DateTime> times;
        for (const LocalNotification& reminder : Services::Current().notifications->Scheduled())
            times.push_back(DateTime::FromUnixSeconds(reminder.fireTimeMs / 1000).ToLocalTime());
        return times;
    }
    bool Prompt()
    {
        const bool isShown = goals->notificationPrompt().AttemptToShow(Write("closed"));
        Frames(40);
        return isShown;
    }
    /// Without a button's name, the back key.
    void Answer(const char* button = nullptr)
    {
        const auto* box = ui.GetShowingUI<DOVMessageBoxController>();
        ASSERT_TRUE(box);
        Frames(30); // until it takes taps
        if (button)
            Tap(ShownPart(box->Object(), button));
        else
            ui.OnAndroidBackButtonPressed();
        Frames(60);
    }
};

TEST_F(GoalReminders, ComeInTheEveningsAfterTheLastStart)
{
    goals->SetGoalNotificationsEnabled(true);
    Frames(3);
    EXPECT_THAT(FireTimes(), testing::ElementsAre(DateTime(2024, 3, 30, 20), DateTime(2024, 3, 31, 20),
                                                  DateTime(2024, 4, 1, 20), DateTime(2024, 4, 5, 20),
                                                  DateTime(2024, 4, 28, 20)));
    EXPECT_EQ(Services::Current().notifications->Scheduled().at(0).userData,
              R"({"isNewGoalsReminder":true})");
    // It is now 30 March, 9:00. The first reminder moves to the 31st although 20:00 today is still
    // ahead, and the restart replaces the old five instead of adding to them.
    Clock::Advance(TimeSpan::FromDays(0.5));
    Restart();
    EXPECT_THAT(FireTimes(), testing::SizeIs(5));
    EXPECT_EQ(FireTimes().at(0), DateTime(2024, 3, 31, 20));
    goals->SetGoalNotificationsEnabled(false);
    EXPECT_THAT(FireTimes(), testing::IsEmpty());
}

TEST_F(GoalReminders, NeedTheDevicesPermission)
{
    // Without permission, switching on opens a popup. Button1 leaves reminders off; Button2 leaves
    // them on until OnAppResume finds the permission still missing.
    AllowNotifications(false);
    goals->SetGoalNotificationsEnabled(true);
    Frames(40);
    Answer("Button1");
    EXPECT_FALSE(goals->goalNotificationsEnabled);

    goals->SetGoalNotificationsEnabled(true);
    Frames(40);
    Answer("Button2"); // to the device's settings
    EXPECT_TRUE(goals->goalNotificationsEnabled);
    goals->OnAppResume();
    EXPECT_FALSE(goals->goalNotificationsEnabled) << "the player allowed nothing there";
    Restart();
    EXPECT_THAT(FireTimes(), testing::IsEmpty());
}

TEST_F(GoalReminders, AskForThePermissionOnceAndOnlyWhereTheyWereSwitchedOn)
{
    AllowNotifications(false);
    Settings::Shared().Set("services.answersTwice", true);
    int numAnswers = 0;
    goals->SetGoalNotificationsEnabled(true, [&] { ++numAnswers; });
    Frames(40);
    EXPECT_EQ(numAnswers, 1);
    EXPECT_EQ(DOVStandardUIManager::dovInstance()->DisplayedViews().size(), 1u);

    DOVStandardUIManager::dovInstance()->DismissAllViewsImmediately();
    // Here a popup is already open when the device's refusal arrives, and no second one may join
    // it.
    goals->SetGoalNotificationsEnabled(true);
    goals->ShowOpenOSNotificationPagePrompt(); // any popup, before the device has answered
    Frames(40);
    EXPECT_EQ(DOVStandardUIManager::dovInstance()->DisplayedViews().size(), 1u);
}

TEST_F(GoalReminders, StayOffWhenThePlayerWasFasterThanTheDevice)
{
    int numAnswers = 0;
    goals->SetGoalNotificationsEnabled(true, [&] { ++numAnswers; });
    // The device's answer to the first call arrives after this and must not turn reminders on
    // again. Of the two callbacks, one runs.
    goals->SetGoalNotificationsEnabled(false, [&] { ++numAnswers; });
    Frames(3);
    EXPECT_FALSE(goals->goalNotificationsEnabled);
    EXPECT_EQ(numAnswers, 1);
}

TEST_F(GoalReminders, AreOfferedThreeTimesAWeekApart)
{
    // The earlier date, given second, must not shorten the ban. Day 0 is 29 March, so 8 April is
    // day 10.
    goals->notificationPrompt().ForbidPromptUntilDate({2024, 4, 8});
    goals->notificationPrompt().ForbidPromptUntilDate({2024, 3, 1});
    std::vector<int> days;
    for (int day = 0; day < 30; ++day) {
        if (goals->notificationPrompt().ShouldShow() && Prompt()) {
            days.push_back(day);
            // Button1 and the back key both count as declining. The next offers follow after 7
            // days, on days 17 and 24, so the wait must survive the daily restarts.
            Answer(day == 10 ? "Button1" : nullptr);
        }
        Clock::Advance(TimeSpan::FromDays(1));
        Restart();
    }
    EXPECT_THAT(days, testing::ElementsAre(10, 17, 24));
    EXPECT_EQ(diary, "declined closed declined closed declined closed ");
}

TEST_F(GoalReminders, AreNotOfferedToWhoHasThemOrHasNoGoals)
{
    goals->isUnlocked = false;
    EXPECT_FALSE(Prompt());
    goals->isUnlocked = true;
    ASSERT_TRUE(Prompt());
    Answer("Button2");
    EXPECT_EQ(diary, "accepted closed ");
    EXPECT_THAT(FireTimes(), testing::SizeIs(5));
    // Longer than the week between offers, so it is the reminders already switched on that hold
    // the prompt back.
    Clock::Advance(TimeSpan::FromDays(8));
    EXPECT_FALSE(Prompt());
}

} // namespace
} // namespace vorpex
