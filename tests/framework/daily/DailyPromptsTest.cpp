/*
 * Puts the daily challenge on a staged UI with a clock set by hand and checks on which day and at
 * which minute its reminders and message boxes are due. A test moves the date with InMarch, begins
 * a new run with Restart and taps a box with Answer. Results are read from three places: `diary`,
 * which the events write to, `dealtDay` for a day that was dealt, and FireTimes for the scheduled
 * notifications. Restart replaces the challenge, so listeners and plain fields set before it are
 * lost while saved state stays.
 */
#include "core/app/KESAppSessionInfo.h"
#include "framework/daily/TestDailyChallenge.h"
#include "platform/device/MainThread.h"
#include "platform/services/Services.h"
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

using testing::ElementsAre;
using testing::IsEmpty;

/// On the morning of 10 March 2024, not in the first run.
struct DailyPrompts : testing::Test,
                      KeepsDiary,
                      ChangeableDevice,
                      TemporaryDataFolder,
                      StandardUIStage<Stage> {
    CentralEuropeanTime zone;
    Restored<bool> freshInstall{KESAppSessionInfo::isFreshInstall};
    KESNotificationManager& notifications =
        SceneObject::Create("Notifications").AddComponent<KESNotificationManager>();
    Ref<TestDailyChallenge> daily;

    DailyPrompts()
    {
        // Posted callbacks run with the frames, so a test must let some frames pass before it
        // expects the reply of EnableNotifications.
        world.BeforeFrames(Bind<&MainThread::RunPosted>());
        KESAppSessionInfo::isFreshInstall = false;
        // The clock is set first, so that the challenge starts on this date.
        InMarch(10, 9);
        Restart();
    }
    // Starts a new run for the challenge alone: it is rebuilt from its own save, whereas the stage
    // and the notification manager object stay as they are.
    void Restart()
    {
        notifications.DoFirstUpdate();
        daily = TestDailyChallenge::Start();
    }
    static void InMarch(int day, int hour, int minute = 0)
    {
        TestDailyChallenge::SetClock({2024, 3, day, hour, minute});
    }
    // Fire times are kept in UTC milliseconds but shown in local time, so 20:00 reads the same
    // before and after the change to summer time on 31 March.
    static std::vector<std::string> FireTimes()
    {
        std::vector<std::string> times;
        for (const LocalNotification& reminder : Services::Current().notifications->Scheduled())
            times.push_back(
                Format("{0:M/d H:mm}", DateTime::FromUnixSeconds(reminder.fireTimeMs / 1000).ToLocalTime()));
        return times;
    }
    // The frames before let the box appear and those after let the answer take effect. A failed
    // ASSERT_TRUE leaves this helper but not the calling test, which goes on.
    void Answer(const char* button)
    {
        Frames(60);
        const auto* box = ui.GetShowingUI<DOVMessageBoxController>();
        ASSERT_TRUE(box);
        Tap(ShownPart(box->Object(), button));
        Frames(60);
    }
};

TEST_F(DailyPrompts, RemindersCountFromTheLastLookAtTheCalendar)
{
    daily->EnableNotifications({});
    Frames(3);
    // Reminders fall 1, 2, 3, 7 and 30 days after the last look: from 10 March these are the 11th,
    // 12th, 13th, 17th and 9 April.
    EXPECT_THAT(FireTimes(),
                ElementsAre("3/11 20:00", "3/12 20:00", "3/13 20:00", "3/17 20:00", "4/9 20:00"));
    EXPECT_EQ(Services::Current().notifications->Scheduled().at(0).userData,
              R"({"isDailyChallengeReminder":true})");

    // By now the first two have passed. The restart keeps the other three where they were, because
    // a start is no look at the calendar.
    InMarch(12, 21);
    Restart();
    EXPECT_THAT(FireTimes(), ElementsAre("3/13 20:00", "3/17 20:00", "4/9 20:00")) << "a start loses none";

    daily->notificationHour = 8;
    // This is a look, so the days count anew from the 12th, at the new hour: 30 days on is 11
    // April.
    daily->OnUIShown();
    EXPECT_THAT(FireTimes(), ElementsAre("3/13 8:00", "3/14 8:00", "3/15 8:00", "3/19 8:00", "4/11 8:00"));
    // Six request codes don't fit the five reminders, and then none is scheduled at all.
    daily->requestCodes.push_back(6);
    daily->RefreshNotifications();
    EXPECT_THAT(FireTimes(), IsEmpty());
}

TEST_F(DailyPrompts, RemindersEndWithTheDevicesPermission)
{
    daily->onNotificationsDisabledExternally += Write("disabled");
    daily->EnableNotifications({}, "", false);
    Settings::Shared().Set("services.notifications.areAllowed", false);
    // The first resume notices that the permission is gone and reports it. The second finds the
    // reminders already off, so "disabled" is written once.
    daily->OnAppResume();
    daily->OnAppResume();
    daily->EnableNotifications([this](bool isAllowed) { diary += isAllowed ? "allowed" : "refused"; });
    Frames(3);
    EXPECT_EQ(diary, "disabled refused");
    EXPECT_FALSE(daily->notificationsEnabled);
    EXPECT_THAT(FireTimes(), IsEmpty());
}

TEST_F(DailyPrompts, TheIntroComesWeeklyUntilAChallengeIsAttempted)
{
    const auto invite = [this](int wins) {
        return daily->introPrompt.AttemptToShowDailyChallengeIntroPrompt(wins);
    };
    EXPECT_FALSE(invite(2));
    EXPECT_TRUE(invite(3));
    Answer("Button1");
    // The week counts from the minute the prompt was shown, 10 March 9:00: at 8:59 on the 17th it
    // is too early, at 9:00 it is due.
    InMarch(17, 8, 59);
    Restart();
    EXPECT_FALSE(invite(3));
    InMarch(17, 9);
    // Added after the restart, since the new challenge has none of the old one's listeners.
    daily->onIntroPromptShown += Write("shown");
    daily->onIntroPromptDismiss += Write("dismissed");
    daily->onIntroPromptPlay += Write("played");
    EXPECT_TRUE(invite(3));
    Answer("Button2");
    EXPECT_EQ(diary, "shown played ");
    EXPECT_EQ(daily->dealtDay, DateTime(2024, 3, 17));
    daily->MarkChallengeAsAttempted(daily->dealtDay);
    // Thirteen days have passed, more than the week, so what stops the prompt is the attempt.
    InMarch(30, 9);
    EXPECT_FALSE(invite(3));
}

TEST_F(DailyPrompts, RemindersAreOfferedWeeklyButNotOnTheDayOfAnotherPrompt)
{
    daily->onNotificationPrompt1 += Write("first");
    daily->onNotificationPrompt2 += Write("second");
    daily->onNotificationPromptYes2 += Write("yes");
    daily->onEnabledLocalNotifications += [this](const std::string& source) { diary += source; };
    // Won on its own day, so no prompt is due. The win for the 9th comes a day late and brings it,
    // once.
    daily->Win({2024, 3, 10});
    EXPECT_FALSE(daily->DisplayNonJeweledPromptIfNeeded());
    daily->Win({2024, 3, 9});
    EXPECT_TRUE(daily->DisplayNonJeweledPromptIfNeeded());
    Answer("Button1");
    EXPECT_FALSE(daily->DisplayNonJeweledPromptIfNeeded());
    EXPECT_FALSE(daily->notificationPrompt.AttemptToShow());

    // The other prompt belonged to the 10th, so this one may come on the 11th. Declined at 10:00,
    // it returns a week later to the minute.
    InMarch(11, 10);
    EXPECT_TRUE(daily->notificationPrompt.AttemptToShow());
    Answer("Button1");
    InMarch(18, 9, 59);
    EXPECT_FALSE(daily->notificationPrompt.AttemptToShow());
    InMarch(18, 10);
    EXPECT_TRUE(daily->notificationPrompt.AttemptToShow());
    Answer("Button2");
    // The test leaves open which comes first, the yes or the source, but both must come exactly
    // once.
    EXPECT_THAT(diary, testing::AnyOf("first second yes Intro", "first second Introyes "));
    InMarch(30, 10);
    EXPECT_FALSE(daily->notificationPrompt.ShouldShow()) << "they are on";
}

TEST_F(DailyPrompts, ThePlayerIsRemindedInTheGameAheadOfTheNotification)
{
    daily->EnableNotifications({}, "", false);
    daily->Crown({2024, 3, 12}, 1);
    // Enabled on 10 March, the notifications fall on the 11th, 12th, 13th and 17th at 20:00, so
    // the 14th has none to precede. The player is reminded on a notification day until its hour
    // has come, unless that day is solved.
    const struct {
        const char* why;
        int day, hour, minute;
        bool isDue;
    } examples[] = {
        {"just before", 11, 19, 59, true},
        {"the notification has come", 11, 20, 1, false},
        {"solved", 12, 9, 0, false},
        {"no notification on that day", 14, 9, 0, false},
    };
    for (const auto& example : examples) {
        InMarch(example.day, example.hour, example.minute);
        EXPECT_EQ(daily->inGameReminder.ShouldShow(), example.isDue) << example.why;
    }

    InMarch(13, 9);
    // Having looked at the calendar makes the reminder needless for this run; after a restart it
    // is due again.
    daily->uiLastShown = KESDateTime::Now();
    EXPECT_FALSE(daily->inGameReminder.ShouldShow());
    Restart();
    EXPECT_TRUE(daily->inGameReminder.AttemptToShow());
    Answer("Button2");
    EXPECT_EQ(daily->dealtDay, DateTime(2024, 3, 13));
    Restart();
    EXPECT_FALSE(daily->inGameReminder.AttemptToShow());
}

TEST_F(DailyPrompts, ARegularPlayerIsWarnedBeforeLastMonthCloses)
{
    const auto isDue = [this](DateTime day) { return daily->monthExpirationNotification.ShouldShow(day); };
    InMarch(24, 9);
    // Six days from 28 February are the 28th and 29th and 1 to 4 March, so March has four crowns.
    // The one added for the 5th makes the five that are needed.
    daily->Crown({2024, 2, 28}, 6);
    EXPECT_FALSE(isDue({2024, 3, 24})) << "four crowns";
    daily->Crown({2024, 3, 5}, 1);
    EXPECT_FALSE(isDue({2024, 3, 23})) << "eight days left";
    KESAppSessionInfo::isFreshInstall = true;
    EXPECT_FALSE(isDue({2024, 3, 24}));
    KESAppSessionInfo::isFreshInstall = false;
    // A box that is already open holds the warning back until it is answered.
    ui.ShowInternetConnectionRequired();
    EXPECT_FALSE(isDue({2024, 3, 24}));
    Answer("Button1");

    EXPECT_TRUE(daily->AttemptDisplayDailyChallengeMonthExpirationPopup());
    Answer("Button2");
    // The button deals the latest unsolved day of February, whose 28th and 29th have crowns.
    EXPECT_EQ(daily->dealtDay, DateTime(2024, 2, 27));
    EXPECT_FALSE(daily->notificationPrompt.ShouldShow());
    daily->Crown({2024, 4, 1}, 5);
    EXPECT_FALSE(isDue({2024, 4, 25})) << "once in a run";
    Restart();
    // The warning has been given for this month's end, so even a new run doesn't repeat it in
    // March, but April's is due.
    EXPECT_FALSE(isDue({2024, 3, 31}));
    EXPECT_TRUE(isDue({2024, 4, 25}));
    daily->Crown({2024, 3, 1}, 31);
    EXPECT_FALSE(isDue({2024, 4, 25})) << "March is golden";
}

} // namespace
} // namespace vorpex
