/*
 * Plays weekly deals against a small set of data and checks which objective each deal gets, after
 * wins, failures, restarts and replacements through ad parameters. StartAt and RestartAt set the
 * date, RestartAt goes on from the saved progress, and `calls` records what the events asked the
 * game to do. Expected errors are announced before the step that logs them. The later tests need
 * no running events and check the data classes directly.
 */
#include "framework/weekly/TestWeeklyEvents.h"
#include "platform/draw/Texture.h"
#include "platform/scene/TextAsset.h"
#include "support/AdParams.h"

namespace vorpex
{
namespace
{

using testing::ElementsAre;
using DealObjectives = WeeklyEventsFixture;
const DateTime inWeekTen(2022, 3, 15); // its block is deals 30 to 59

TEST_F(DealObjectives, TheTutorialLastsToTheEndOfTheWeekOfTheFirstDeal)
{
    // Three weeks pass without a deal, so the tutorial still lies ahead in week ten. Its deals 500
    // and 501 take the first two places of the block, and the third win is therefore 30 + 2 = 32.
    // A week later the next block starts at 60.
    StartAt(inWeekTen.AddDays(-21));
    RestartAt(inWeekTen);
    std::vector<int> deals;
    for (int i = 0; i < 3; ++i) {
        events->WinDeals(1);
        deals.push_back(events->GetCurrentDealNumber());
    }
    EXPECT_THAT(deals, ElementsAre(500, 501, 32));
    EXPECT_EQ(events->GetCurrDealObjectiveIndex(), 2);
    RestartAt(inWeekTen.AddDays(7));
    EXPECT_EQ(events->GetCurrentDealNumber(), 60);
}

TEST_F(DealObjectives, APoolThatEndsInsideABlockLeavesDealsWithoutObjective)
{
    // The pool now has the indices 0 to 30, so just the first deal of this block has an objective.
    // Objectives are prepared one deal ahead: winning deal 30 already asks for 31, and dealing the
    // next one asks for 32.
    data->allEventObjectives[0]->allDealObjectives.resize(31);
    EndTutorial();
    ExpectError("invalid deal objective index: 31");
    StartAt({2022, 1, 9}); // the block begins at 30
    events->WinDeals(1);
    ExpectError("invalid deal objective index: 32");
    events->Deal();
    EXPECT_FALSE(events->CurrentGoal());
    events->ReplayOrEaseDealObjective();
    EXPECT_THAT(events->calls, ElementsAre("replay without objective"));
}

TEST_F(DealObjectives, TheSecondFailureBringsAnEasyOneThatCanBeWon)
{
    EndTutorial();
    StartAt(inWeekTen);
    events->Deal();
    // One point short of the 100 that the goal asks for. The first failure offers the same deal
    // again.
    events->Score(99);
    EXPECT_THAT(events->GetDealObjectiveSoftFailPopupBodyText(), testing::EndsWith("start again?"));
    events->ReplayOrEaseDealObjective();
    EXPECT_THAT(events->calls, ElementsAre("replay 30"));

    // Both the progress of 99 and the count of failures must survive a restart, or the popup would
    // offer a plain replay once more.
    RestartAt(inWeekTen);
    EXPECT_EQ(events->CurrentGoal()->GetProgressCurValue(), 99);
    EXPECT_THAT(events->GetDealObjectiveSoftFailPopupBodyText(), testing::EndsWith("Try another one?"));
    events->isInDeal = true;
    events->ReplayOrEaseDealObjective();
    EXPECT_THAT(events->calls, ElementsAre("deal 900"));
    EXPECT_FALSE(events->WillNextDealEase());
    // The easy deal 900 asks for 10 points. Winning it settles the place of deal 30, so the next
    // deal is 31 and not 30 again.
    events->Score(10);
    EXPECT_TRUE(events->HasCompletedDealObjective());
    events->OnDealComplete();
    events->Deal();
    EXPECT_EQ(events->GetCurrentDealNumber(), 31);
}

TEST_F(DealObjectives, AnEasyOneShouldNotRepeatADealOfTheEvent)
{
    // The one easy deal, 39, lies in this week's block of 30 to 59. With nothing else to choose,
    // it is returned all the same after the error.
    data->allEventObjectives[0]->easyDealObjectives = {{39, 1, 10}};
    EndTutorial();
    StartAt(inWeekTen);
    ExpectError("No unique easy deals found!");
    EXPECT_EQ(events->GetEasyDealObjective()->dealNumber, 39);
}

TEST_F(DealObjectives, AdParamsReplaceThem)
{
    // A whole record beats the bare number: the first row gives deal 7 and not 8. A record equal
    // to the original also hides the number, so nothing is replaced. Deal 0 is a valid number,
    // while -1 stands for no replacement. A null result means that the original objective stays
    // and is replayed.
    const struct {
        const char *why, *json;
        int dealNumber;
        const char* result;
    } examples[] = {
        {"a whole record", R"({"dealNumber": 7, "goalId": 1, "statValue": 5})", 8,
         "Goal ID: 1, Deal #7, X: 5, Y: 0"},
        {"only the deal", "", 0, "Goal ID: 1, Deal #0, X: 100"},
        {"an equal record hides the number",
         R"({"dealNumber": 30, "goalId": 1, "statValue": 100, "statSecondaryValue": -1})", 8, nullptr},
        {"damaged", "{", -1, nullptr},
        {"no such goal", R"({"dealNumber": 7, "goalId": 2})", -1, nullptr},
    };
    ExpectError("invalid deal objective from adparams");
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        // Every row starts without saved progress; otherwise the objective completed by the row
        // before would carry over.
        save.DeleteAll();
        EndTutorial();
        StartAt(inWeekTen);
        events->Deal();
        // The parameters arrive after deal 30 has been dealt, so the replay has to notice them and
        // start the new deal instead.
        const GivenAdParams adParams({{"replaceObjectiveDealJSON_30_1", example.json},
                                      {"replaceObjectiveDealNumber_30_1", example.dealNumber}});
        events->ReplayOrEaseDealObjective();
        EXPECT_THAT(events->calls, ElementsAre(testing::StartsWith(example.result ? "deal" : "replay")));
        EXPECT_EQ(events->currentDealObjective->ToString(),
                  example.result ? example.result : "Goal ID: 1, Deal #30, X: 100");
        events->Score(100);
        EXPECT_TRUE(events->HasCompletedDealObjective());
    }
}

TEST_F(DealObjectives, AReplacementThatComesLateStillReachesThePreparedOne)
{
    EndTutorial();
    StartAt(inWeekTen);
    events->WinDeals(1);
    // Winning deal 30 has already prepared 31 by now. The replacement must still reach it before
    // it is dealt.
    const GivenAdParams adParams({{"replaceObjectiveDealNumber_31_1", 777}});
    events->WinDeals(1);
    EXPECT_EQ(events->GetCurrentDealNumber(), 777);
}

TEST_F(DealObjectives, EachStatisticTakesTheValueThatItAsksFor)
{
    const auto second = std::make_shared<ScoreStat>();
    second->useStatProgress = true;
    second->statValueToUse = DOVGoalStatBase::StatValueSelection::Secondary;
    auto& stats = data->objectiveGoalsLibrary[0]->stats;
    // The goal now has three statistics: the original, one that asks for the secondary value, and
    // one left at its defaults.
    stats.insert(stats.end(), {second, std::make_shared<ScoreStat>()});
    StartAt(inWeekTen);
    // Takes the objective by value, so filling in its goal changes a copy.
    const auto targetsOf = [](DOVDealObjective objective) {
        objective.RetrieveBackingGoal(true);
        std::vector<int> targets;
        for (const auto& stat : objective.backingGoal->stats)
            targets.push_back(stat->progressMaxVal());
        return targets;
    };
    // The values are deal, goal, primary and secondary. The default statistic takes neither number
    // and keeps a target of 1. Without a primary value, the secondary 30 is not used either, and
    // all three stay at 1.
    EXPECT_THAT(targetsOf({1, 1, 20, 30}), ElementsAre(20, 30, 1));
    EXPECT_THAT(targetsOf({1, 1, DOVDealObjective::NO_VALUE, 30}), ElementsAre(1, 1, 1));
}

TEST(WeeklyEventsData, AGoalNamesTheFirstFaultOfItsValues)
{
    DOVObjectiveGoal goal;
    goal.requiresMetadata = true;
    goal.statConstraints.allowSameValues = false;
    const auto fault = [&goal](int first, int second, const char* metadata) {
        return goal.ValidateStatValues(first, second, "", 0, false, metadata);
    };
    // The first case breaks several rules at once, and the missing metadata is named before the
    // range and the equality. The limits show in the rest: 999 passes and 1000 does not, and a
    // secondary value of -1 is accepted while -2 is not.
    EXPECT_EQ(fault(1000, 1000, ""), "Runtime metadata is required but is not available");
    EXPECT_EQ(fault(1000, 1000, "m"), "Stat value 1000 is outside the acceptable range");
    EXPECT_EQ(fault(5, -2, "m"), "Secondary stat value -2 is outside the acceptable range");
    EXPECT_EQ(fault(5, 5, "m"), "Stat value and secondary stat value are identical");
    EXPECT_EQ(fault(999, -1, "m"), "");
}

TEST(WeeklyEventsData, ReadsOneTableOfTextsForEachType)
{
    DOVWeeklyEventsData data;
    // The place in this vector is the type, and a null entry is a type without a table. In a line,
    // spaces around the number are ignored and the second column is the text; "more" is left out.
    // A line without a text or without a number adds nothing and does not stop the reading.
    data.dealMetadataFilePaths = {nullptr, std::make_shared<TextAsset>("7\n 12 \tabc\tmore\nx\ty\n")};
    data.LoadDealMetadata();
    EXPECT_EQ(data.GetMetadata(12, 1), "abc");
    EXPECT_FALSE(data.HasMetadata(7, 1) || data.HasMetadata(12, 0) || data.HasMetadata(12, 2) ||
                 data.HasMetadata(12, -1));
}

TEST(WeeklyEventsData, ABadgeWithoutALookBorrowsOne)
{
    const auto first = std::make_shared<Sprite>();
    const auto fifth = std::make_shared<Sprite>();
    const Color red{1, 0, 0, 1};
    DOVWeeklyEventsData data;
    data.sagaMapBadgeNodeConfig.sagaMapBadgeConfigs = {
        {BadgeStatus::FirstBadge, first, first, first, first, red, BadgeRecolorMode::RecolorLocked},
        {BadgeStatus::FifthBadge, fifth, fifth, fifth, fifth}};
    // NONE has no look of its own. Its border comes from the first badge, but its path outline
    // from the fifth.
    EXPECT_EQ(data.GetBadgeBorderSpriteForStatus(BadgeStatus::NONE), first);
    EXPECT_EQ(data.GetBadgePathFillOutlineForStatus(BadgeStatus::NONE), fifth);
    // The flag says whether the badge is locked. This mode tints locked badges alone, so the
    // unlocked one gets white.
    EXPECT_EQ(data.GetBadgeColorForStatus(BadgeStatus::FirstBadge, true), red);
    EXPECT_EQ(data.GetBadgeColorForStatus(BadgeStatus::FirstBadge, false), Color::White());
    // A badge that is missing from the list logs an error and still gets the first badge's
    // picture.
    ExpectError("could not be found for badge status: SecondBadge");
    EXPECT_EQ(data.GetBadgeLockedImageForStatus(BadgeStatus::SecondBadge), first);
}

TEST(WeeklyEventsData, MissingWeeksAndGoalsAreMistakes)
{
    const auto data = ScoreEventsData();
    // Each change makes one mistake: a week too few, and an easy deal whose goal does not exist.
    // Since exactly two messages are expected, the untouched data must yield none.
    data->eventDefinitions.pop_back();
    data->allEventObjectives[0]->easyDealObjectives[0].goalId = 2;
    EXPECT_THAT(data->FindMistakes(),
                ElementsAre(testing::HasSubstr("52 weeks"), testing::HasSubstr("Deal #900")));
}

} // namespace
} // namespace vorpex
