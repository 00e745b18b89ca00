/*
 * Checks which days can be played, how a day's status may change, which day is offered next, and
 * how the archive of months comes through saving, damage, a cloud merge and restore links. Tests
 * act on a TestDailyChallenge at a fixed date and read the outcome from a day's status or from the
 * archive's totals. A new run is simulated by starting again from the save. One rule runs through
 * loading, merging and winning: a day's status may rise but never fall. The last test plays four
 * years of days and compares the result with a simple map of its own.
 */
#include "core/util/KESUtilData.h"
#include "framework/daily/TestDailyChallenge.h"
#include "platform/base/Log.h"
#include "platform/scene/World.h"
#include "support/CentralEuropeanTime.h"
#include "support/ExpectedErrors.h"
#include "support/Restored.h"

#include <gmock/gmock.h>

#include <random>

namespace vorpex
{
namespace
{

using enum DOVDailyChallengeDayStatus;
using testing::ElementsAre;
using Trophy = DOVDailyChallengeTrophyType;

constexpr const char* ARCHIVE_KEY = "DOV_DAILY_CHALLENGE_ARCHIVE_DATA";

/// On the morning of 15 March 2024.
struct DailyRules : testing::Test, ChangeableDevice {
    CentralEuropeanTime zone;
    World world;
    Ref<TestDailyChallenge> daily;

    DailyRules()
    {
        TestDailyChallenge::SetClock({2024, 3, 15, 9, 30});
        // The same salt as Link uses by default, so that a link built without naming one carries a
        // matching hash.
        Settings::Shared().Set("restore.crownSalt", "salt");
        daily = TestDailyChallenge::Start();
    }
    // The hash is the MD5 of the code with the salt appended. Another salt gives a link that is
    // well formed but has to be refused.
    static std::string Link(const std::string& code, const std::string& salt = "salt")
    {
        return "game://launch?dccr=" + code + "&dccrh=" + KESUtil::CalcMD5(code + salt);
    }
    // Packs two dates into one number, each as year, month and day with 16, 8 and 8 bits, the
    // first date in the upper half. The dates aren't checked, so impossible ones can be built too.
    // For 10 March 2024 the lower half is 2024 * 65536 + 3 * 256 + 10 = 132645642.
    static std::string Code(std::array<std::int64_t, 6> days)
    {
        return std::to_string(days[0] << 48 | days[1] << 40 | days[2] << 32 | days[3] << 16 | days[4] << 8 |
                              days[5]);
    }
};

TEST_F(DailyRules, ACrownIsJewelledWhenItsDayWasDealtInTime)
{
    // Dealt on its own day and finished five minutes after the next midnight, in another run. It
    // still counts as on time, because the day of dealing decides and that was saved.
    daily->PlayDailyChallengeGame({2024, 3, 15});
    // The hour is ignored: a day has one record.
    EXPECT_EQ(daily->StatusOf({2024, 3, 15, 23}), Viewed);
    TestDailyChallenge::SetClock({2024, 3, 16, 0, 5});
    daily = TestDailyChallenge::Start();
    EXPECT_TRUE(daily->MarkChallengeAsCompleted({2024, 3, 15}));
    // Seen from the 16th, the 8th is dealt late, while the 18th is dealt ahead of its day, which
    // counts as on time.
    EXPECT_TRUE(daily->Win({2024, 3, 8}));
    EXPECT_TRUE(daily->Win({2024, 3, 18}));
    EXPECT_FALSE(daily->Win({2024, 3, 15})) << "a status never falls";
    EXPECT_EQ(daily->StatusOf({2024, 3, 15}), CompletedOnTime);
    EXPECT_EQ(daily->StatusOf({2024, 3, 8}), CompletedLate);
    EXPECT_EQ(daily->StatusOf({2024, 3, 18}), CompletedOnTime);
}

TEST_F(DailyRules, WithoutAClockNothingIsPlayedOrWon)
{
    daily->Object().Destroy();
    // Made without Init, so it has no time provider.
    daily = SceneObject::Create("Daily").AddComponent<TestDailyChallenge>();
    ExpectError("no valid time provider");
    ExpectError("no time provider exists");
    EXPECT_FALSE(daily->MarkChallengeAsCompleted({2024, 3, 15}));
    EXPECT_FALSE(daily->IsDateAvailableForPlay({2024, 3, 15}));
    EXPECT_FALSE(daily->archives().HasAnyArchives());
    // The question still gets an answer without a provider: today, without its time of day.
    EXPECT_EQ(daily->GetFurthestPlayableDateInTheFuture(), DateTime(2024, 3, 15));
}

TEST_F(DailyRules, ThisMonthAndTheLastCanBePlayed)
{
    // Play is open from the first of last month to today, or to seven days ahead where future days
    // are supported. From 28 March that reaches 4 April, so April can be viewed and even its 5th
    // is viewable, though not playable. From the 24th it ends on 31 March, so April stays hidden.
    const struct {
        const char* why;
        int today;
        bool hasFutureDays;
        DateTime day;
        bool isPlayable, isFuture, isViewable;
    } examples[] = {
        {"too old", 15, false, {2024, 1, 31}, false, false, false},
        {"oldest", 15, false, {2024, 2, 1}, true, false, true},
        {"today", 15, true, {2024, 3, 15}, true, false, true},
        {"tomorrow", 15, false, {2024, 3, 16}, false, false, true},
        {"a year ago", 15, false, {2023, 3, 15}, false, false, false},
        {"a week ahead", 28, true, {2024, 4, 4}, true, true, true},
        {"eight days ahead", 28, true, {2024, 4, 5}, false, false, true},
        {"next month is still far", 24, true, {2024, 4, 1}, false, false, false},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        TestDailyChallenge::SetClock({2024, 3, example.today, 18});
        daily->doesSupportFutureDays = example.hasFutureDays;
        EXPECT_EQ(daily->IsDateAvailableForPlay(example.day), example.isPlayable);
        // True just for days ahead that can be played: tomorrow without future days and a day
        // eight days ahead both give false. Half a day is added to show that the hour doesn't
        // matter.
        EXPECT_EQ(daily->IsDateFutureDay(example.day.AddDays(0.5)), example.isFuture);
        EXPECT_EQ(daily->CanViewMonth(example.day), example.isViewable);
    }
}

TEST_F(DailyRules, UnsolvedDaysAreOfferedForwardsAndThenBackwards)
{
    const auto march = [](int day) { return DateTime(2024, 3, day); };
    // Asks for the days from the 10th to the 15th, with the 11th excluded.
    const auto offered = [&](DateTime from) {
        return daily->GetOrderedUncompletedDailyChallengesInRange({2024, 3, 15, 9, 30}, from, march(10),
                                                                  march(15), 4, {march(11)});
    };
    daily->Crown(march(14), 1);
    // Attempted isn't solved, so the 12th is still offered.
    daily->MarkChallengeAsAttempted(march(12));
    // From the 13th forwards come the 13th and 15th, since the 14th is solved; then backwards the
    // 12th and 10th. A start outside the range, as in the two calls after this, is replaced by
    // today, the 15th.
    EXPECT_THAT(offered({2024, 3, 13, 17}), ElementsAre(march(13), march(15), march(12), march(10)));
    EXPECT_THAT(offered(march(20)), ElementsAre(march(15), march(13), march(12), march(10)));
    EXPECT_THAT(offered(march(1)), ElementsAre(march(15), march(13), march(12), march(10)))
        << "from today, without its time of day";

    // 28 days to the end of February and 15 in March, so 1 February is the one day left open.
    daily->Crown({2024, 2, 2}, 43);
    EXPECT_EQ(daily->GetNextBestAvailableDailyChallengeDate(march(15)), DateTime(2024, 2, 1));
    daily->Crown({2024, 2, 1}, 1);
    // With nothing left to solve, the day that was asked about comes back.
    EXPECT_EQ(daily->GetNextBestAvailableDailyChallengeDate(march(3)), march(3));
}

TEST_F(DailyRules, AMonthOpensOnItsLatestUnsolvedDay)
{
    daily->Crown({2024, 1, 1}, 31);
    daily->Crown({2024, 2, 28}, 2);
    daily->Crown({2024, 3, 15}, 1);
    // Today, the 15th, is solved, so March opens on the 14th, not on a later day. February opens
    // on the 27th. A fully solved month opens on its last day, a future one on its first. The day
    // given within the month has no influence.
    const std::pair<DateTime, DateTime> examples[] = {
        {{2024, 3, 30}, {2024, 3, 14}}, {{2024, 2, 3}, {2024, 2, 27}}, {{2024, 1, 3}, {2024, 1, 31}},
        {{2024, 4, 20}, {2024, 4, 1}},  {{2023, 3, 3}, {2023, 3, 31}},
    };
    for (const auto& [month, best] : examples)
        EXPECT_EQ(ToText(daily->GetBestAvailableDailyChallengeDateInMonth(month)), ToText(best));
}

TEST_F(DailyRules, TrophiesTakeTenCrownsTwentyAndAll)
{
    // Gold takes every day of the month: 28 crowns are gold in February 2023 but silver in the 29
    // days of February 2024. Each row has a month of its own, because crowns add up.
    const struct {
        DateTime month;
        int crowns;
        Trophy trophy;
    } examples[] = {
        {{2023, 1, 1}, 9, Trophy::None},    {{2023, 3, 1}, 10, Trophy::Bronze},
        {{2023, 4, 1}, 19, Trophy::Bronze}, {{2023, 5, 1}, 20, Trophy::Silver},
        {{2023, 2, 1}, 28, Trophy::Gold},   {{2024, 2, 1}, 28, Trophy::Silver},
    };
    for (const auto& example : examples) {
        daily->Crown(example.month, example.crowns);
        EXPECT_EQ(daily->GetTrophyTypeEarnedInMonth(example.month.AddDays(9)), example.trophy)
            << example.crowns;
    }
    // Two months have exactly silver, May 2023 and February 2024. With true, better trophies count
    // as well, which adds the gold one.
    EXPECT_EQ(daily->GetNumTrophiesOfTypeEarned(Trophy::Silver, false), 2);
    EXPECT_EQ(daily->GetNumTrophiesOfTypeEarned(Trophy::Silver, true), 3);
}

TEST_F(DailyRules, TheArchiveIsSavedInItsKnownForm)
{
    daily->Win({2023, 2, 2});
    KESDictionaryStorage save;
    daily->SaveMyData(save);
    // The date code is the year times 12 plus the month counted from zero: 2023 * 12 + 1 = 24277.
    // Each day of the month has one number, and 3 is a late crown. Saves hold these numbers, so
    // changing either scheme would misread them.
    EXPECT_EQ(save.GetString(ARCHIVE_KEY), R"({"monthArchives":[{"archiveDateCode":24277,"dayStatuses":)"
                                           R"([0,3,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0]}]})");
    EXPECT_TRUE(save.HasKey("DOV_DAILY_CHALLENGE_INGAME_POPUPLastDisplayedDate"));
}

TEST_F(DailyRules, ADamagedArchiveKeepsWhatIsSound)
{
    ExpectError("is left out");
    ExpectError("2024-03 is damaged");
    KESDictionaryStorage save;
    // Code 24290 is March 2024 and 24289 is February. The codes -5 and 120000, which would be the
    // year 10000, and the bare 7 are no months and are dropped. In the first list 9, -1 and "x"
    // are no statuses, yet the days around them stay. February has 31 entries for 29 days, and the
    // last two are ignored.
    save.SetString(ARCHIVE_KEY, R"({"monthArchives":[
        {"archiveDateCode":24290,"dayStatuses":[4,1,9,-1,"x",3]},
        {"archiveDateCode":-5,"dayStatuses":[4]}, {"archiveDateCode":120000,"dayStatuses":[4]}, 7,
        {"archiveDateCode":24289,"dayStatuses":[0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,3,4,4]},
        {"archiveDateCode":24290,"dayStatuses":[1,3]}]})");
    ExpectError("2024-02 is damaged");
    daily = TestDailyChallenge::Load(save);
    const DOVDailyChallengeArchives& archives = daily->archives();
    EXPECT_EQ(archives.GetOldestMonth(), DateTime(2024, 2, 1));
    EXPECT_EQ(archives.GetNewestMonth(), DateTime(2024, 3, 1));
    // Three in March, the 1st, 2nd and 6th, and 29 February. The two lists for March are joined by
    // the higher status: the 1st stays at 4 and the 2nd rises from 1 to 3.
    EXPECT_EQ(archives.GetTotalNumOfCompletedChallenges(), 4);
    EXPECT_EQ(daily->StatusOf({2024, 3, 1}), CompletedOnTime);
    EXPECT_EQ(daily->StatusOf({2024, 3, 2}), CompletedLate);
    // The damaged list had six entries, but the month has all its days after loading.
    EXPECT_TRUE(daily->Win({2024, 3, 31}));

    ExpectError("archive can't be read.");
    // Text that is no JSON costs the archive but not the other values of the save, such as the
    // hour.
    save.SetString(ARCHIVE_KEY, R"({"monthArch)");
    save.SetInt("DOV_DAILY_CHALLENGE_NOTIFICATION_HOUR", 8);
    daily = TestDailyChallenge::Load(save);
    EXPECT_FALSE(daily->archives().HasAnyArchives());
    EXPECT_EQ(daily->notificationHour, 8);
}

TEST_F(DailyRules, TheCloudOnlyRaisesDays)
{
    KESDictionaryStorage cloud, unused;
    DOVDailyChallengeArchives other;
    cloud.SetString(ARCHIVE_KEY, other.ToJson());
    cloud.SetBool("DOV_DAILY_CHALLENGE_VIEWED_MENU", true);
    daily->MergeNewDataFromCloud(cloud, unused);
    EXPECT_FALSE(daily->hasViewedDailyChallengeMenu) << "an archive without months stops the merge";

    daily->Win({2024, 3, 1});
    daily->MarkChallengeAsViewed({2024, 3, 2});
    // Lower than the crown held here, so it must change nothing. The 2nd rises from viewed to
    // completed, and 31 January is new: three crowns in all.
    other.SetStatusForDay({2024, 3, 1}, Viewed);
    other.SetStatusForDay({2024, 3, 2}, CompletedOnTime);
    other.SetStatusForDay({2024, 1, 31}, CompletedLate);
    cloud.SetString(ARCHIVE_KEY, other.ToJson());
    daily->MergeNewDataFromCloud(cloud, unused);
    EXPECT_EQ(daily->archives().GetTotalNumOfCompletedChallenges(), 3);
    // Neither side had February, but the months between the oldest and the newest are filled in.
    EXPECT_TRUE(daily->archives().GetArchiveForMonth({2024, 2, 1}));
    EXPECT_TRUE(daily->hasViewedDailyChallengeMenu);
    EXPECT_FALSE(daily->needsToSeeNonJeweledPrompt);
}

TEST_F(DailyRules, ALinkRestoresCrownsOnceTheSaveIsLoaded)
{
    daily->Win({2024, 3, 2});
    daily->Win({2024, 3, 12});
    KESDictionaryStorage save;
    daily->SaveMyData(save);
    daily->Object().Destroy();
    // No challenge exists at this moment, so the link has to be kept until one has loaded its save
    // and had its first update. Applied earlier, the crowns would be overwritten by the load.
    DOVDailyChallengeManager::AttemptRestoreFromUrl(Link(Code({2024, 2, 28, 2024, 3, 10})));
    daily = TestDailyChallenge::Load(save);
    daily->DoFirstUpdate();
    // From 28 February to 10 March are 12 days, all restored as on time, including the 2nd, which
    // was late before. The 12th lies outside and stays late, which makes 13.
    EXPECT_EQ(daily->archives().GetTotalNumOfCompletedOnTimeChallenges(), 12);
    EXPECT_EQ(daily->archives().GetTotalNumOfCompletedChallenges(), 13);

    // Of 20 June to 2 July 2014 just the two July days count, so 13 becomes 15.
    DOVDailyChallengeManager::AttemptRestoreFromUrl(Link(Code({2014, 6, 20, 2014, 7, 2})));
    EXPECT_EQ(daily->archives().GetTotalNumOfCompletedChallenges(), 15) << "nothing before July 2014";
}

TEST_F(DailyRules, ARefusedLinkChangesNothing)
{
    const std::string good = Code({2024, 3, 1, 2024, 3, 10});
    // The dates fail for different reasons: the end lies before the start, 2023 has no 29
    // February, there is no month 0, and 10,000 is beyond the years of a date. A link without a
    // hash is passed over without any message.
    const struct {
        std::string link;
        const char* error;
    } examples[] = {
        {Link(good, "pepper"), "hash code does not match"},
        {Link("March"), "could not be parsed"},
        {Link(Code({2024, 3, 2, 2024, 3, 1})), "invalid date range"},
        {Link(Code({2023, 1, 1, 2023, 2, 29})), "doesn't exist"},
        {Link(Code({2024, 0, 1, 2024, 3, 1})), "doesn't exist"},
        {Link(Code({2024, 3, 1, 10'000, 3, 1})), "doesn't exist"},
        {"game://launch?dccr=" + good, ""},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.link);
        // New for each link, so that an error from an earlier one can't satisfy the check.
        const LogCapture log;
        DOVDailyChallengeManager::AttemptRestoreFromUrl(example.link);
        EXPECT_TRUE(*example.error ? log.Contains(example.error) : log.Text().empty());
    }
    Settings::Shared().Set("restore.crownSalt", "");
    ExpectError("hash code does not match");
    DOVDailyChallengeManager::AttemptRestoreFromUrl(Link(good, ""));
    // One look at the end covers all the links, since they went to the same challenge.
    EXPECT_FALSE(daily->archives().HasAnyArchives());
}

/// A player whose zeal changes by the month plays what the game offers. The test keeps its own diary.
TEST_F(DailyRules, FourYearsAddUp)
{
    // The standard fixes this generator's output, so the seed gives the same four years on each
    // run. The numbers are cut to size with % because the library's distributions may differ
    // between platforms.
    std::mt19937 chance(21);
    // Holds the solved days, each with whether it was solved on the day itself.
    std::map<DateTime, bool> wasOnTime;
    const DateTime first(2023, 1, 1), end(2027, 1, 1);
    const auto oldestOpenDay = [](DateTime day) {
        return DateTime(day.Year(), day.Month(), 1).AddMonths(-1);
    };
    for (DateTime today = first; today < end; today = today.AddDays(1)) {
        // Between 4:00 and 23:59:59, so that the time never falls into the night hours in which
        // clocks change.
        TestDailyChallenge::SetClock(today + TimeSpan::FromSeconds(4 * 3600 + chance() % (20 * 3600)));
        // On about one day in sixteen the challenge is replaced through its save, so later results
        // also prove that nothing is lost there.
        if (chance() % 16 == 0)
            daily = TestDailyChallenge::Start();
        // The chance in eighths of playing another game, from 0 for never to 8 for certain.
        // January 2023 gives (1 + 10115) / 2 = 5058, whose remainder by 7 is 4, so the zeal is 3.
        // The division by 2 keeps it for two months at a time.
        const unsigned zeal = std::array{8, 2, 0, 1, 3, 7, 4}[(today.Month() + 5 * today.Year()) / 2 % 7];
        for (int game = 0; game < 2 && chance() % 8 < zeal; ++game) {
            DateTime expected = today;
            // The offer should be the latest unsolved day up to today. Once that lies before last
            // month, nothing is left to play.
            while (wasOnTime.contains(expected))
                expected = expected.AddDays(-1);
            if (expected < oldestOpenDay(today))
                break;
            daily->DealNextBestDailyChallengeGame();
            ASSERT_EQ(ToText(daily->dealtDay), ToText(expected));
            ASSERT_TRUE(daily->IsDateAvailableForPlay(expected));
            ASSERT_TRUE(daily->MarkChallengeAsCompleted(expected));
            wasOnTime[expected] = expected == today;
        }
    }

    // The statuses below are thus read from a loaded save, not from the object that was played on.
    daily = TestDailyChallenge::Start();
    std::map<Trophy, int> trophies;
    for (DateTime month = first; month < end; month = month.AddMonths(1)) {
        int days = 0, crowns = 0;
        for (DateTime day = month; day.Month() == month.Month(); day = day.AddDays(1), ++days) {
            const auto won = wasOnTime.find(day);
            crowns += won != wasOnTime.end();
            ASSERT_EQ(daily->StatusOf(day), won == wasOnTime.end() ? NeverAttempted
                                            : won->second          ? CompletedOnTime
                                                                   : CompletedLate);
        }
        // Counts how many of the three limits are met, so it relies on the trophies being numbered
        // from None to Gold. 28 crowns give 1 + 1 + 1 in a month of 28 days, but 1 + 1 + 0 in one
        // of 29.
        const auto trophy = static_cast<Trophy>((crowns >= 10) + (crowns >= 20) + (crowns == days));
        EXPECT_EQ(daily->GetTrophyTypeEarnedInMonth(month), trophy);
        ++trophies[trophy];
    }
    EXPECT_EQ(trophies.size(), 4u) << "the player must meet every outcome";
    EXPECT_TRUE(daily->HasChallengeBeenCompleted({2024, 2, 29}));
    EXPECT_EQ(daily->archives().GetTotalNumOfCompletedChallenges(), std::ssize(wasOnTime));
}

} // namespace
} // namespace vorpex
