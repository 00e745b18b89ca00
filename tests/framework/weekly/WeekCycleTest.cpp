/*
 * Takes the events manager through weeks of play by moving the clock, and checks what comes of it:
 * the week's start, deals won, badges, archives, prompts and the length of the next event. StartAt
 * builds a manager from the save, RestartAt saves first, and ContinueAt lets the running one
 * notice the new time. Weeks run from Sunday to Sunday in local time. The order of visits matters,
 * as each starts from what the last one left in the save or the manager.
 */
#include "core/util/KESUtilData.h"
#include "framework/weekly/TestWeeklyEvents.h"
#include "services/ads/rewarded/KESRewardedAdEventHandler.h"

namespace vorpex
{
namespace
{

using testing::ElementsAre;
using WeekCycle = WeeklyEventsFixture;

TEST_F(WeekCycle, EachBadgeOfTwoYearsIsEarnedOnceAndArchived)
{
    // Badges come at deals 1, 3 and 5, so a week of n deals earns (n + 1) / 2 of them: 2 deals
    // give 1, 5 give 3.
    configure = [](TestWeeklyEventsManager& manager) { manager.dealsToBadgeStatus = {1, 3, 5}; };
    struct Expected {
        DateTime start;
        int index, deals, badges;
    };
    std::vector<Expected> expected;
    DateTime sunday(2022, 12, 4);
    int index = 48;
    StartAt(sunday);
    for (int week = 0; week < 110; ++week, sunday = sunday.AddDays(7), ++index) {
        SCOPED_TRACE(Format("{0:yyyy-MM-dd}", sunday));
        if (sunday.Month() == 1 && sunday.Day() <= 7)
            index = 0;
        // The index is already up to date at this point, since the calendar also moves on without
        // visits. Two weeks in a row are missed, so the manager must jump over whole events.
        if (week % 11 == 9 || week % 11 == 10)
            continue; // away
        const int deals = week % 6;
        int badges = 0;
        // A deal a day and the last on Saturday night; every other visit is a new start.
        for (int visit = 0; visit <= deals; ++visit) {
            // The first visit wins nothing, so n deals take n + 1 visits. They touch both edges of
            // the week, one second after it begins and one second before it ends. With no deals
            // the only visit is the late one.
            const DateTime time = visit < deals ? sunday.AddDays(visit) + TimeSpan::FromSeconds(1)
                                                : sunday.AddDays(7) - TimeSpan::FromSeconds(1);
            (week + visit) % 2 ? RestartAt(time) : ContinueAt(time);
            ASSERT_EQ(events->currentEventStartDate(), sunday);
            ASSERT_EQ(IndexOf(events->GetCurrentEventDefinition()), index);
            ASSERT_EQ(events->dealsCompleted, std::max(visit - 1, 0));
            if (visit == 0)
                continue;
            const BadgeStatus before = events->GetCurrentBadgeStatus();
            events->WinDeals(1);
            badges += events->GetCurrentBadgeStatus() != before;
            if (week > 1) { // after the tutorial
                // Weeks take turns with three blocks of 30 deals. Index 0 in 2023 is 53 weeks on:
                // 30 * 53 = 1590, and 1590 % 90 = 60, so that week deals 60, 61 and so on. The
                // year is that of the Sunday, even if the week runs into January.
                const int block = 30 * (index + 53 * (sunday.Year() - 2022)) % 90;
                ASSERT_EQ(events->GetCurrentDealNumber(), block + visit - 1);
            }
        }
        ASSERT_EQ(badges, (deals + 1) / 2);
        if (deals > 0)
            expected.push_back({sunday, index, deals, badges});
    }

    // The loop ends with two weeks away, and this start must still file the last week played.
    RestartAt(sunday);
    const auto& weeks = events->archives.GetWeekArchives();
    ASSERT_EQ(weeks.size(), expected.size());
    for (std::size_t i = 0; i < weeks.size(); ++i) {
        SCOPED_TRACE(Format("{0:yyyy-MM-dd}", expected[i].start));
        EXPECT_EQ(weeks[i].startDate, expected[i].start);
        EXPECT_EQ(weeks[i].endDate, expected[i].start.AddDays(7) - TimeSpan::FromSeconds(1));
        EXPECT_EQ(weeks[i].definitionId, expected[i].index);
        EXPECT_EQ(weeks[i].dealsCompleted, expected[i].deals);
        EXPECT_EQ(weeks[i].badgeEarnedStatus, BadgeStatus(expected[i].badges));
    }
}

TEST_F(WeekCycle, TheWeekOverNewYearStaysOneEvent)
{
    // Otherwise the tutorial's deals could come first on both sides, and equal numbers would prove
    // nothing about the change of year.
    EndTutorial();
    StartAt({2023, 12, 31, 12});
    const int firstDeal = events->GetDealObjective(0)->dealNumber;
    RestartAt({2024, 1, 3});
    EXPECT_EQ(events->GetDealObjective(0)->dealNumber, firstDeal);
    // The old year has 53 Sundays, so its last week has index 52 and is followed by 0.
    EXPECT_EQ(IndexOf(events->GetEventDefinitionByDate({2024, 1, 3})), 52);
    EXPECT_EQ(IndexOf(events->GetPreviousEventDefinition()), 51);
    EXPECT_EQ(IndexOf(events->GetNextEventDefinition()), 0);
}

TEST_F(WeekCycle, ARefreshWaitsForTheCelebrationAndClearsTheDeal)
{
    StartAt({2024, 3, 30, 23});
    int refreshes = 0;
    events->OnEventRefreshed += [&refreshes] { ++refreshes; };
    events->Deal();
    events->isCelebrating = true;
    // Sunday has begun, but the celebration is still running, so the refresh stays pending. The
    // same time is set again below to show that the end of the celebration is enough.
    ContinueAt({2024, 3, 31, 1});
    EXPECT_EQ(refreshes, 0);
    events->isCelebrating = false;
    ContinueAt({2024, 3, 31, 1});
    EXPECT_EQ(refreshes, 1);
    EXPECT_THAT(events->calls, ElementsAre("clear"));

    RestartAt({2024, 3, 20});
    EXPECT_EQ(events->currentEventStartDate(), DateTime(2024, 3, 31))
        << "a clock that is set back brings no week back";
}

TEST_F(WeekCycle, OnlyAnEventLeftUnfinishedIsSaidToHaveEnded)
{
    // The event has 10 deals: with none played or all won there is nothing to report, with one won
    // it was left unfinished.
    for (const auto& [deals, hasEnded] : {std::pair(0, false), {1, true}, {10, false}}) {
        SCOPED_TRACE(deals);
        save.DeleteAll();
        StartAt({2024, 5, 6});
        events->WinDeals(deals);
        RestartAt({2024, 5, 13});
        RestartAt({2024, 5, 13}); // the prompt stays due
        EXPECT_EQ(events->AttemptToShowStartupPrompt(), !hasEnded);
        EXPECT_EQ(events->AttemptToShowEndEventPrompt(), hasEnded);
        EXPECT_FALSE(events->AttemptToShowStartupPrompt() || events->AttemptToShowEndEventPrompt() ||
                     events->AttemptToShowWeeklyEventsEndingSoonPopup());
        RestartAt({2024, 5, 18, 1});
        EXPECT_TRUE(events->AttemptToShowWeeklyEventsEndingSoonPopup());
        RestartAt({2024, 5, 18, 2});
        EXPECT_FALSE(events->AttemptToShowWeeklyEventsEndingSoonPopup());
    }
}

TEST_F(WeekCycle, TheLastDaysAreAnnouncedWhileABadgeCanBeEarned)
{
    const struct {
        const char* why;
        // With 10 deals in the event, 9 won leave one, which earns the badge at 10. After 5 won,
        // the next badge at 25 is out of reach, so nothing is announced.
        std::vector<int> badgeLevels;
        int deals;
        bool isAnnounced;
    } examples[] = {
        {"the last deal has the last badge", {3, 6, 10}, 9, true},
        {"all are earned", {3, 6, 10}, 10, false},
        {"all are earned, with deals to spare", {3, 6}, 6, false},
        {"the next is beyond this event", {5, 25, 50}, 5, false},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        save.DeleteAll();
        configure = [&](TestWeeklyEventsManager& manager) {
            manager.dealsToBadgeStatus = example.badgeLevels;
        };
        StartAt({2024, 5, 11, 12});
        events->WinDeals(example.deals);
        EXPECT_EQ(events->AttemptToShowWeeklyEventsEndingSoonPopup(), example.isAnnounced);
    }
}

TEST_F(WeekCycle, TheNextEventIsAsLongAsThePlayerIsFast)
{
    StartAt({2024, 5, 7, 12}); // four whole days left
    events->WinDeals(10);
    RestartAt({2024, 5, 13, 12}); // five
    ASSERT_EQ(events->dealsInCurrentEvent, 14);
    events->WinDeals(14);
    ContinueAt({2024, 5, 19});
    EXPECT_EQ(events->dealsInCurrentEvent, 17);
    ContinueAt({2024, 5, 26});
    EXPECT_EQ(events->dealsInCurrentEvent, 17) << "a week without a win doesn't count";
    events->WinDeals(2);
    ContinueAt({2024, 6, 2});
    EXPECT_EQ(events->dealsInCurrentEvent, 11);

    for (const auto& [pace, deals] : {std::pair(2.0f, 5), {40.0f, 30}, {12.5f, 12}}) {
        // Equal paces show the limits by themselves: 2 is raised to 5, 40 is cut to 30, and 12.5
        // gives 12, not 13.
        events->paceOfPrevEvent = events->paceOfTwicePrevEvent = pace;
        EXPECT_EQ(events->GetNumDealsForNextEvent(), deals);
    }
}

TEST_F(WeekCycle, NewPlayersWait)
{
    const struct {
        bool isOldRule;
        // Without the old rule the wait is 48 hours. The old rule waits for a Sunday: the next one
        // after a Friday, but the one after that for a Saturday, when only nine hours would be
        // left.
        DateTime installed, start;
    } examples[] = {
        {false, {2024, 5, 10, 15}, {2024, 5, 12, 15}},
        {true, {2024, 5, 10, 15}, {2024, 5, 12}}, // Friday
        {true, {2024, 5, 11, 15}, {2024, 5, 19}},
        {true, {2024, 5, 12, 15}, {2024, 5, 19}},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(Format("{0} {1}", example.isOldRule, example.installed.Day()));
        save.DeleteAll();
        configure = [&](TestWeeklyEventsManager& manager) { manager.useOldEventLockout = example.isOldRule; };
        KESAppSessionInfo::isFreshInstall = true;
        KESAppSessionInfo::freshInstallDateTime = example.installed;
        StartAt(example.installed);
        events->DoFirstUpdate(); // as after a failure of another manager's
        EXPECT_EQ(events->approxSecondsToRefreshTime, (example.start - example.installed).TotalSeconds());
        EXPECT_FALSE(events->AttemptToShowStartupPrompt());

        KESAppSessionInfo::isFreshInstall = false;
        RestartAt(example.start - TimeSpan::FromSeconds(1));
        EXPECT_TRUE(events->ShouldWeeklyEventsBeDelayed());
        RestartAt(example.start);
        EXPECT_TRUE(events->AttemptToShowStartupPrompt());
        // Once the events have begun, a clock set back to the installation doesn't bring the wait
        // back.
        RestartAt(example.installed);
        EXPECT_FALSE(events->ShouldWeeklyEventsBeDelayed());
    }

    // The clock was a month ahead at the installation.
    save.DeleteAll();
    KESAppSessionInfo::isFreshInstall = true;
    KESAppSessionInfo::freshInstallDateTime = {2024, 6, 10};
    StartAt({2024, 6, 10});
    KESAppSessionInfo::isFreshInstall = false;
    // Counted from the wrong clock, the wait would last another month. Visits on the right clock
    // must end it within eight days. The old rule is still configured from the last example.
    for (const int day : {10, 13, 16})
        RestartAt({2024, 5, day});
    RestartAt({2024, 5, 18});
    EXPECT_FALSE(events->ShouldWeeklyEventsBeDelayed());
}

TEST_F(WeekCycle, TellsTheTimeThatIsLeft)
{
    StartAt({2024, 5, 11, 23, 59, 59});
    EXPECT_EQ(events->GetTimeLeftString(false, true), "1 s") << "already before the first frame";
    const struct {
        // 90,061 is 86,400 + 3,600 + 60 + 1. The button shows at most two units, beginning with
        // the largest that isn't zero; the full text keeps all four. Fractions are dropped, so
        // 60.9 is 1 min 0 s.
        float seconds;
        const char *onButton, *inFull;
    } examples[] = {
        {90'061, "1 d 1 h", "Time left 1 d 1 h 1 min 1 s"},
        {3600, "1 h 0 min", "Time left 0 d 1 h 0 min 0 s"},
        {60.9f, "1 min 0 s", "Time left 0 d 0 h 1 min 0 s"},
        {-1, "Time's up!", "Time's up!"},
    };
    for (const auto& example : examples) {
        events->approxSecondsToRefreshTime = example.seconds;
        EXPECT_EQ(events->GetTimeLeftString(false, true), example.onButton);
        EXPECT_EQ(events->GetTimeLeftString(true, false), example.inFull);
    }
}

TEST_F(WeekCycle, MendsOldAndDamagedSaves)
{
    StartAt({2024, 5, 7});
    events->WinDeals(5);
    Save();
    save.SetLong("WeeklyEventRefresh", DateTime(2024, 5, 13, 5, 30).Ticks());
    save.SetInt("WeeklyEventDealsCompleted", 99);
    // The library has no goal with this id, so the stored objective is dropped on loading.
    save.SetInt("DOVWeeklyEventsManager.NextDealObjective.GoalId", 77);
    save.SetString("EventBadgeLevels", "1,x,3,4,5,6");
    save.SetInt("0BadgeEarned", 3);
    save.DeleteKey("0EventCompleted");
    StartAt({2024, 5, 8});
    EXPECT_EQ(events->nextEventRefreshTime, DateTime(2024, 5, 12));
    EXPECT_EQ(events->dealsCompleted, 10);
    EXPECT_FALSE(events->nextDealObjective);
    EXPECT_EQ(events->archives.GetTotalNumCompletedEvents(), 1) << "the third badge used to be the last";
    ExpectError("does not support 6 badges");
    EXPECT_EQ(events->GetBadgeStatusForLevel(6), BadgeStatus::FifthBadge);

    save.SetLong("WeeklyEventRefresh", std::numeric_limits<std::int64_t>::max());
    StartAt({2024, 5, 8});
    EXPECT_EQ(events->nextEventRefreshTime, DateTime(2024, 5, 12));
}

TEST_F(WeekCycle, AWrongClockCostsNoDealsAndHoldsNoEventForLong)
{
    StartAt({2024, 5, 7});
    events->WinDeals(1);
    for (const int year : {2023, 2010}) {
        RestartAt({year, 1, 1});
        RestartAt({2024, 5, 8});
        EXPECT_EQ(events->dealsCompleted, 1) << year;
        EXPECT_EQ(events->nextEventRefreshTime, DateTime(2024, 5, 12)) << year;
    }

    RestartAt({2025, 6, 3});
    events->WinDeals(1);
    RestartAt({2024, 5, 7});
    // The clock that ran a year ahead left a refresh far in the future. The wait is held to 14
    // days from this visit: the deal won is still counted on day 13 and gone on day 14.
    EXPECT_LE(events->approxSecondsToRefreshTime, 14 * 86'400);
    RestartAt({2024, 5, 20});
    EXPECT_EQ(events->dealsCompleted, 1);
    RestartAt({2024, 5, 21});
    EXPECT_EQ(events->dealsCompleted, 0);
    EXPECT_EQ(events->nextEventRefreshTime, DateTime(2024, 5, 26));
}

TEST_F(WeekCycle, ASignedLinkRestoresPastWeeksButLowersNoBadge)
{
    StartAt({2022, 1, 18});
    // Signs the count with the given salt and returns the badges earned in total, so 0 means that
    // nothing was restored.
    const auto restore = [&](const std::string& count, const std::string& salt) {
        events->AttemptBadgeCollectionRestoreFromUrl(count, KESUtil::CalcMD5(count + salt));
        return events->archives.GetNumBadgesEarned();
    };
    ExpectError("hash code does not match");
    ExpectError("out of range. Restore badges = -1");
    EXPECT_EQ(restore("3", ""), 0) << "without a salt no link is good";
    settings->Set("restore.badgeSalt", "0123456789abcd");
    EXPECT_EQ(restore("3", "other"), 0);
    // Signed correctly, but "x" is no number and is taken as -1, which is out of range.
    EXPECT_EQ(restore("x", "0123456789abcd"), 0);

    events->archives.SetDataForWeek({2022, 1, 9}, {2022, 1, 15, 23, 59, 59}, 1, BadgeStatus::FifthBadge, true,
                                    1, false, DOVWeeklyEventType::TRAVEL);
    // Cut to the past weeks there are, two before the current one. The week filed above keeps its
    // fifth badge; the other is added behind it with a third.
    EXPECT_EQ(restore("2000000000", "0123456789abcd"), 2) << "the feature is no older";
    const auto& weeks = events->archives.GetWeekArchives();
    EXPECT_EQ(weeks[0].badgeEarnedStatus, BadgeStatus::FifthBadge);
    EXPECT_TRUE(weeks[0].viewed && weeks[0].hasBeenCompleted);
    EXPECT_EQ(weeks[1].startDate, DateTime(2022, 1, 2));
    EXPECT_EQ(weeks[1].badgeEarnedStatus, BadgeStatus::ThirdBadge);
}

TEST_F(WeekCycle, DescribesTheEventToAnalytics)
{
    StartAt({2024, 5, 7});
    events->WinDeals(5);
    RestartAt({2024, 5, 14});
    events->WinDeals(2);
    EXPECT_TRUE(KESRewardedAdEventHandler::getDealParams().empty());
    events->Deal();
    EXPECT_EQ(KESRewardedAdEventHandler::getDealParams()["parameter_objective_event_deal_number"], Json(3));

    // The two entries set beforehand fare differently: the event type keeps the game's value,
    // while stat_badges is overwritten with the real count, 1.
    JsonObject params{{"parameter_current_event_type", "the game's"}, {"stat_badges", 99}};
    events->PopulatePlayerData(params);
    EXPECT_EQ(Json(params).Write(), Json::Parse(R"({
        "parameter_current_event_type": "the game's", "stat_badges": 1, "parameter_current_event": "Camping-2024",
        "parameter_objective_event_deal_number": 3, "parameter_is_objective_event_tutorial_deal": false,
        "parameter_deal_objective_type": "", "parameter_current_event_week": "Week 19",
        "parameter_deal_objective_details": "Level 100", "parameter_objective_event_deals_available": 3,
        "stat_totalobjectiveeventscompleted": 0, "stat_totalobjectivedealscompleted": 7,
        "parameter_objective_event_status": "MIDWAY", "parameter_num_objectives_in_event": 5,
        "parameter_last_one_event_objs_completed": "5", "parameter_last_two_event_objs_completed": "0"})")
                                        .Write());
}

} // namespace
} // namespace vorpex
