// A device's clock may be years ahead or behind for an hour, as after an empty battery.
#include "StartingGame.h"
#include "core/app/KESAppRater.h"
#include "framework/goals/DOVDailyGoalsNotificationPrompt.h"
#include "game/economy/BubbleDailyBonusManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/goals/BubbleGoalsManager.h"
#include "game/screens/BubbleScreenController.h"
#include "services/surveys/KESSurveyPrompter.h"
#include "support/CentralEuropeanTime.h"
#include "support/MapStage.h"

namespace vorpex
{
namespace
{

// Restarts the game under different device clocks and checks that a wrong time neither withholds
// nor repeats what depends on days or minutes. Tests move from one clock time to the next through
// StartAt, which ends the running game before setting the clock, so the new game meets the jump at
// its start. What a test did under an earlier clock, such as claiming a bonus or giving a booster,
// has to count correctly in the later games. The daily bonus is judged by the day it reaches, the
// booster by its minutes left, rounded up.
struct WrongClock : StartingGame {
    static BubbleDailyBonusManager& bonus() { return *BubbleDailyBonusManager::instance; }
    static BubbleAppManager& app() { return *BubbleAppManager::gameInstance(); }

    /// With the device's clock at this time.
    void StartAt(DateTime time)
    {
        game.reset();
        Clock::Set(time);
        Start();
    }
    void Deal(int levelIndex)
    {
        session().DealGame(levelIndex, true); // without an ad
        // Both conditions are needed: a level dealt before this one may still accept shots, and
        // the new index alone does not mean that its board is ready.
        game->PlayUntil([=] { return session().LevelIndex() == levelIndex && session().CanShoot(); });
    }
    static constexpr auto BOOSTER = BubblePreLevelBoosterType::ExtraShots;
    static void GiveUnlimitedBooster()
    {
        BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
        // The 15 counts minutes here, as MinutesLeft reads 15 right afterwards.
        inventory.AddCountForItemID(inventory.GetItemIDForPreLevelBoosterType(BOOSTER), 15, true);
    }
    static int MinutesLeft()
    {
        const int seconds =
            BubbleInventoryManager::instance->GetTotalSecondsRemainingForUnlimitedBooster(BOOSTER);
        // Rounds up, so that a started minute counts: 270 seconds give 329 / 60 = 5, while 0
        // seconds stay 0.
        return (seconds + 59) / 60;
    }
    /// Answers its day, from 1.
    int ClaimDailyBonus()
    {
        // Waits for the popup first. Without that, the second wait would end at once while the
        // popup is still to come, and the day would be read before the claim.
        game->PlayUntil([] { return ui().IsDailyBonusUIShowing(); }, 30);
        game->PlayUntil([] { return !ui().IsDailyBonusUIShowing(); }, 30);
        return bonus().ConsecutivePlayedDays() + 1;
    }
};

// One history of the clock: the time of the first start, then further starts before the clock is
// right. Without visits, the right time follows directly.
struct ClockCase {
    const char* name;
    DateTime begin;
    std::vector<DateTime> visits; // starts with the clock wrong
};
struct WrongClocks : WrongClock, testing::WithParamInterface<ClockCase> {
};

INSTANTIATE_TEST_SUITE_P(
    , WrongClocks,
    testing::Values(ClockCase{"Never", {2024, 5, 17, 12}}, ClockCase{"AheadAtFirst", {2025, 5, 17, 12}},
                    ClockCase{"AheadForOneStart", {2024, 5, 17, 12}, {{2031, 1, 1, 12}}},
                    ClockCase{"BehindForOneStart", {2024, 5, 17, 12}, {{2019, 1, 1, 12}}},
                    ClockCase{
                        "AheadAtFirstThenBehind", {2025, 5, 17, 12}, {{2024, 5, 17, 13}, {2019, 1, 1, 12}}}),
    [](const auto& info) { return info.param.name; });

TEST_P(WrongClocks, KeepNothingAwayAndBringNothingBackEarly)
{
    const struct {
        const char* name;
        std::vector<int> daysAfterwards;
        // Asking can itself use up the chance: the rating and the survey are asked by trying to
        // show them. A success on day 3 is why day 4 is missing from their lists.
        bool (*isDue)();
    } all[] = {
        {"the daily bonus", {1, 3, 4, 7}, [] { return bonus().ShouldShowDailyBonusReward(); }},
        {"an update", {1, 3, 4, 7}, [] { return app().updateAppPrompt.ShouldShow(); }},
        {"the rating", {3, 7}, [] { return app().appRater().Show(); }},
        {"a survey", {3, 7}, [] { return app().surveyPrompter().AttemptToShowSurveyPrompt({}); }},
        {"the offer of reminders",
         {7},
         [] { return BubbleGoalsManager::instance->notificationPrompt().ShouldShow(); }},
    };
    settings->Set("services.adParameters",
                  JsonObject{{"UpdatePromptVersionNumber", 999}, {"surveyUrl", "https://survey.example"}});
    StartAt(GetParam().begin);
    GoToMapAt(20);
    // Uses the bonus, the offer of reminders and then the update prompt once under the first
    // clock, so that each has a last time which may lie a year ahead.
    bonus().ClaimDailyBonusForDaysPlayed(3);
    BubbleGoalsManager::instance->notificationPrompt().Show({});
    ui().DismissAllViewsImmediately();
    EXPECT_TRUE(app().updateAppPrompt.AttemptToShow());
    Frames(30);
    EXPECT_TRUE(ui().OnAndroidBackButtonPressed()); // which declines it
    Frames(30);
    for (const DateTime visit : GetParam().visits) {
        StartAt(visit);
        Frames(30);
    }
    // Day 0 is 18:00 on 17 May 2024, whatever the case began with. In AheadAtFirst the bonus was
    // claimed in May 2025, yet it has to be due on 18 May 2024.
    for (const int day : {0, 1, 3, 4, 7}) {
        StartAt(DateTime(2024, 5, 17, 18).AddDays(day));
        // The count is 1 or 0, so a prompt fails both when it stays away on a listed day and when
        // it comes on another.
        for (const auto& [name, daysAfterwards, isDue] : all)
            EXPECT_EQ(isDue(), std::ranges::count(daysAfterwards, day) == 1)
                << name << " after days: " << day;
    }
}

TEST_F(WrongClock, LeavesTheDailyBonusesStreakAndTheDaysGoals)
{
    StartAt({2024, 5, 16, 12});
    GoToMapAt(20);
    bonus().ClaimDailyBonusForDaysPlayed(3);
    StartAt({2024, 5, 17, 12});
    // Three days played make the first claim the fourth day, so the next day's is the fifth.
    EXPECT_EQ(ClaimDailyBonus(), 5);
    const auto goal = [] { return BubbleGoalsManager::instance->GetActiveGoalAtIndex(0)->name(); };
    const std::string todaysGoal = goal();
    for (const DateTime behind : {DateTime(2019, 1, 1, 12), DateTime(2024, 5, 16, 20)}) {
        StartAt(behind);
        Frames(60);
        EXPECT_EQ(goal(), todaysGoal);
        StartAt({2024, 5, 17, 18});
        Frames(60);
        EXPECT_EQ(goal(), todaysGoal);
        EXPECT_FALSE(ui().IsDailyBonusUIShowing()) << "it was claimed at noon";
    }
    StartAt({2024, 5, 19, 12}); // a day ahead, until the menu is open
    game->PlayUntil([] { return ui().IsDailyBonusUIShowing(); }, 30);
    // Changes the clock without a restart. The popup opened on the 19th, two days after the last
    // claim, but the claim falls on the 18th and so continues the streak with day 6.
    Clock::Set({2024, 5, 18, 12});
    EXPECT_EQ(ClaimDailyBonus(), 6);
}

TEST_F(WrongClock, NorDoesAFlightOverTheDateLineEndTheStreak)
{
    std::optional<TimeZone> zone(std::in_place, "PST8");
    StartAt({2024, 1, 6, 3, 0, 0, DateTime::Kind::Utc}); // the evening of the 5th
    GoToMapAt(20);
    bonus().ClaimDailyBonusForDaysPlayed(3);
    // POSIX zone strings count westward, so PST8 is UTC-8 and NZDT-13 is UTC+13. The local date
    // goes from the 5th to the 7th although only 17 hours pass, and the streak must go on.
    zone.emplace("NZDT-13");
    StartAt({2024, 1, 6, 20, 0, 0, DateTime::Kind::Utc}); // the morning of the 7th
    EXPECT_EQ(ClaimDailyBonus(), 5);
    StartAt({2024, 1, 8, 20, 0, 0, DateTime::Kind::Utc});
    EXPECT_EQ(ClaimDailyBonus(), 1) << "a whole day without a visit";
}

TEST_F(WrongClock, KeepsNoDailyBonusFromWhoeverLeavesWithinALevel)
{
    StartAt({2029, 5, 17, 12});
    GoToMapAt(20);
    bonus().ClaimDailyBonusForDaysPlayed(3);
    Deal(20);
    StartAt({2024, 5, 17, 12}); // goes on in the level, as does the next
    Frames(60);
    StartAt({2024, 5, 18, 12});
    game->WaitUntil([] { return session().CanShoot(); });
    MapStage<Stage>::ClearBoard();
    // Winning leads either to the popup or to the next level. Stopping at both leaves the rest of
    // the wait to ClaimDailyBonus.
    game->PlayUntil([] { return ui().IsDailyBonusUIShowing() || session().LevelIndex() > 20; });
    EXPECT_EQ(ClaimDailyBonus(), 5);
}

TEST_F(WrongClock, LeavesAnUnlimitedBoosterItsMinutes)
{
    StartAt({2025, 5, 17, 12});
    GiveUnlimitedBooster();
    StartAt({2024, 5, 17, 12});
    EXPECT_EQ(MinutesLeft(), 15);
    // After 10 minutes 30 seconds, 270 seconds are left, which round up to 5 minutes.
    StartAt({2024, 5, 17, 12, 10, 30});
    EXPECT_EQ(MinutesLeft(), 5);
    StartAt({2024, 5, 17, 12, 16});
    EXPECT_EQ(MinutesLeft(), 0);

    GiveUnlimitedBooster();
    for (const DateTime wrong : {DateTime(2031, 1, 1), DateTime(2019, 1, 1), DateTime(2024, 5, 17, 13)}) {
        StartAt(wrong);
        Frames(3);
    }
    // The second booster was given at 12:16, so 5:30 of it is gone and 9:30 is left, which rounds
    // up to 10. The wrong starts in between cost nothing.
    StartAt({2024, 5, 17, 12, 21, 30});
    EXPECT_EQ(MinutesLeft(), 10);

    StartAt({2024, 5, 20, 12}); // it has ended, and the player sets the clock back
    StartAt({2024, 5, 16, 12});
    EXPECT_EQ(MinutesLeft(), 0);
    GiveUnlimitedBooster();
    // Setting the clock back an hour must not stretch the 15 minutes to 75.
    StartAt({2024, 5, 16, 11});
    EXPECT_EQ(MinutesLeft(), 15);
}

TEST_F(WrongClock, NorDoesAnotherTimeZoneOrSummerTimeTakeThem)
{
    StartAt({2024, 3, 31, 0, 50});
    GiveUnlimitedBooster();
    std::optional<CentralEuropeanTime> zone(std::in_place);
    Frames(1);
    EXPECT_EQ(MinutesLeft(), 15);
    // Local time goes from 1:50 to 3:01, which would look like 71 minutes. Only 11 have passed
    // since 0:50, so 4 are left.
    StartAt({2024, 3, 31, 1, 1}); // summer time has just begun
    EXPECT_EQ(MinutesLeft(), 4);
    zone.reset();
    Frames(1);
    EXPECT_EQ(MinutesLeft(), 4);

    StartAt({2024, 5, 17, 13}); // an hour ahead
    GiveUnlimitedBooster();
    StartAt({2024, 5, 17, 12});
    zone.emplace();
    // The zone changes around this start, yet only the five minutes from 12:00 to 12:05 may count.
    StartAt({2024, 5, 17, 12, 2});
    zone.reset();
    StartAt({2024, 5, 17, 12, 5});
    EXPECT_EQ(MinutesLeft(), 10);
}

} // namespace
} // namespace vorpex
