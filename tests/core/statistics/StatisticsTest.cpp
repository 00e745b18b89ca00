/*
 * Feeds a few scores into a set of statistics records and compares what they show, save, load,
 * copy and merge. The helper type registers six records of different kinds under short keys and
 * passes scores to them by key. Saves are plain dictionaries, so a test can edit one or hand it to
 * another object to play a reload or a second device. The expected strings hold the records in the
 * order last, total, most, least, mean, recent.
 */
#include "core/save/KESDictionaryStorage.h"
#include "core/statistics/KESRecentValuesRecord.h"
#include "core/statistics/TimeRecords.h"
#include "platform/base/Culture.h"
#include "support/ExpectedErrors.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;

struct PlayersStatistics : KESStatistics {
    PlayersStatistics()
        : KESStatistics(
              {std::make_shared<KESIntRecord>("last"), std::make_shared<KESCumulativeIntRecord>("total"),
               std::make_shared<KESMaximumIntRecord>("most"),
               std::make_shared<KESMinimumIntTimeRecord>("least"), std::make_shared<KESAverageRecord>("mean"),
               std::make_shared<KESRecentValuesRecord>("recent", 3)})
    {
    }
    explicit PlayersStatistics(std::initializer_list<int> scores) : PlayersStatistics()
    {
        // The scores go in one at a time because last and recent depend on their order.
        for (const int score : scores) {
            UpdateIntRecord(score, {"last"});
            UpdateCumulativeRecord(score, {"total"});
            UpdateMinMaxRecord(score, {"most", "least"});
            UpdateAverageRecord(score, {"mean"});
            UpdateRecentValuesRecord(score, {"recent"});
        }
    }

    KESDictionaryStorage Saved()
    {
        KESDictionaryStorage save;
        SaveMyData(save);
        return save;
    }
    std::string Shown() const
    {
        std::string text;
        for (const char* key : {"last", "total", "most", "least", "mean", "recent"})
            text += GetRecord(key)->ValueString(Culture::Invariant()) + "|";
        return text;
    }
};

TEST(StatisticsRecords, CountShowAndComeBackFromTheirSave)
{
    PlayersStatistics played{70, 2000, 65, 100};
    // The sum 70 + 2000 + 65 + 100 is 2235 and a quarter of it 558.75. The least, 65, is shown as
    // a time, and recent has dropped 70 because it keeps three values.
    const std::string shown = "100|2,235|2,000|1:05|558.75|2000, 65, 100, |";
    EXPECT_EQ(played.Shown(), shown);

    KESDictionaryStorage save = played.Saved();
    EXPECT_EQ(save.GetInt("KESStat.most", 0), 2000);
    // The mean is saved as sum and count, so averaging can go on exactly after a load.
    EXPECT_EQ(save.GetLong("KESStat.meanSum", 0), 2235);
    EXPECT_EQ(save.GetInt("KESStat.meanCount", 0), 4);
    EXPECT_EQ(save.GetInt("KESStat.recentNUM_VALUES_SAVED", 0), 3);
    EXPECT_EQ(save.GetInt("KESStat.recentVALUES0", 0), 2000);

    PlayersStatistics loaded;
    loaded.LoadMyData(save);
    loaded.LoadMyData(save); // as after a failed first update
    // At a limit of 3, values doubled by the second load would push each other out unnoticed; a
    // limit of 10 would show all six.
    loaded.GetRecord<KESRecentValuesRecord>("recent")->SetMaxValuesAllowed(10);
    EXPECT_EQ(loaded.Shown(), shown);
    loaded.ResetAllRecords();
    EXPECT_EQ(loaded.Shown(), "0|0|0|0:00|0.00||");
}

TEST(StatisticsRecords, AnUnsetBestStaysUnsetThroughCopyAndSaveAndTakesAnyFirstValue)
{
    PlayersStatistics fresh;
    // Unset must not turn into 0 on the way: -5 could then not become the maximum, nor 90 the
    // minimum.
    fresh.CopyRecord("most", "least");
    KESDictionaryStorage save = fresh.Saved();
    PlayersStatistics loaded;
    loaded.LoadMyData(save);
    // The answers follow the order of the keys; mean keeps no best value, so its answer is false.
    EXPECT_THAT(loaded.UpdateMinMaxRecord(-5, {"most", "mean"}), ElementsAre(true, false));
    EXPECT_THAT(loaded.UpdateMinMaxRecord(-5, {"most"}), ElementsAre(false)) << "equal is no record";
    EXPECT_THAT(loaded.UpdateMinMaxRecord(90, {"least", "most"}), ElementsAre(true, true));
}

TEST(StatisticsRecords, RecentValuesDropTheOldestAndCanBeCorrected)
{
    PlayersStatistics played{1, 2, 3, 4};
    const auto& recent = *played.GetRecord<KESRecentValuesRecord>("recent");
    // Of 1, 2, 3, 4 the last three remain, and the record's value is their sum.
    EXPECT_EQ(recent.value(), 9);
    EXPECT_EQ(recent.averageValue(), 3);
    // This takes away the newest value, 4; the increment then turns 2 and 3 into 12 and 13.
    played.RemoveLastRecentValuesRecord({"recent"});
    played.IncrementAllRecentValuesRecord(10, {"recent"});
    EXPECT_EQ(recent.ValueString(Culture::Invariant()), "12, 13, ");
    EXPECT_EQ(KESRecentValuesRecord("none", 0).Update(5), 0);
}

TEST(StatisticsRecords, CopyWithinTheirFamilyAndCombine)
{
    PlayersStatistics played{2, 3};
    played.CopyRecord("total", "last");
    // A mean does not fit into a maximum record, so most keeps its 3.
    played.CopyRecord("mean", "most");
    EXPECT_EQ(played.Shown(), "5|5|3|0:02|2.50|2, 3, |");
    auto& mean = *played.GetRecord<KESAverageRecord>("mean");
    // Halves go to the even neighbour: 2.5 gives 2 here, and 3.5 gives 4 after the combining
    // below.
    EXPECT_EQ(mean.intValue(), 2);

    const PlayersStatistics other{4, 5};
    // Sums and counts are added separately: (5 + 9) / (2 + 2) is 3.5.
    mean.Combine(*other.GetRecord<KESAverageRecord>("mean"));
    played.GetRecord<KESCumulativeIntRecord>("total")->Combine(
        *other.GetRecord<KESCumulativeIntRecord>("total"));
    played.GetRecord<KESMaximumIntRecord>("most")->Combine(*other.GetRecord<KESMaximumIntRecord>("most"));
    played.GetRecord<KESMinimumIntRecord>("least")->Combine(KESMinimumIntRecord("unset"));
    EXPECT_EQ(played.Shown(), "5|14|5|0:02|3.50|2, 3, |");
    EXPECT_EQ(mean.intValue(), 4);
}

TEST(StatisticsRecords, MergeWhatTheOtherDeviceGainedSinceTheLastMerge)
{
    // In the first row the total becomes 20 + (10 - 4) = 26 and the mean (20 + 6) / (1 + 1) = 13.
    // In the second, 2 + 6 is less than their 10, so 10 is taken. In the third, their total fell
    // from 9 to 3, so nothing is added. The last and recent values stay the device's own.
    struct {
        const char* why;
        PlayersStatistics own, previous, theirs;
        const char* merged;
    } examples[] = {
        {"gains are added", PlayersStatistics{20}, PlayersStatistics{4}, PlayersStatistics{4, 6},
         "20|26|20|0:04|13.00|20, |"},
        {"never less than theirs", PlayersStatistics{2}, PlayersStatistics{4}, PlayersStatistics{4, 6},
         "2|10|6|0:02|4.00|2, |"},
        {"they were reset", PlayersStatistics{20}, PlayersStatistics{9}, PlayersStatistics{3},
         "20|20|20|0:03|3.00|20, |"},
        {"they have nothing", PlayersStatistics{20}, {}, {}, "20|20|20|0:20|20.00|20, |"},
    };
    for (auto& example : examples) {
        KESDictionaryStorage theirs = example.theirs.Saved();
        KESDictionaryStorage previous = example.previous.Saved();
        example.own.MergeNewDataFromCloud(theirs, previous);
        EXPECT_EQ(example.own.Shown(), example.merged) << example.why;
    }
}

TEST(StatisticsRecords, ARequestedResetReplacesThemOnce)
{
    PlayersStatistics own{20, 30};
    KESDictionaryStorage theirs = PlayersStatistics{7}.Saved();
    // A reset counter ahead of the own one makes the merge take over their records instead of
    // adding gains.
    theirs.SetInt("latestResetRequestCounter", 1);
    own.MergeNewDataFromCloud(theirs);
    EXPECT_EQ(own.Shown(), "7|7|7|0:07|7.00|7, |");
    own.UpdateCumulativeRecord(1, {"total"});
    // The same request comes again but has been carried out already, so the 1 added since then
    // survives.
    own.MergeNewDataFromCloud(theirs, theirs);
    EXPECT_EQ(own.Shown(), "7|8|7|0:07|7.00|7, |");
}

TEST(StatisticsRecords, SurviveWrongKeysAndWrongSaves)
{
    ExpectError("no statistic with the key \"typo\"");
    ExpectError("Failed to copy stat from [typo] to [last]");
    ExpectError("NUM_VALUES_SAVED");
    PlayersStatistics played;
    KESDictionaryStorage save;
    // Adding 9 to this would overflow; the total stops at one below the largest int.
    save.SetInt("KESStat.total", std::numeric_limits<int>::max() - 3);
    // The save claims far more values than it holds, so the record has to stay empty rather than
    // trust the count.
    save.SetInt("KESStat.recentNUM_VALUES_SAVED", 2'000'000'000);
    played.LoadMyData(save);
    EXPECT_THAT(played.UpdateCumulativeRecord(9, {"typo", "total"}),
                ElementsAre(0, std::numeric_limits<int>::max() - 1));
    played.CopyRecord("typo", "last");
    EXPECT_FALSE(played.GetRecord("recent")->hasValidData());
    const auto twin = std::make_shared<KESIntRecord>("twin");
    EXPECT_THROW(KESStatistics({twin, twin}), std::invalid_argument);
}

} // namespace
} // namespace vorpex
