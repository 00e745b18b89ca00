/*
 * Checks the figures of a board analysis, the reasons for which levels are turned down, and the
 * worker that analyses in the background. GameOf and AnalysisOf put results together by hand, so
 * that averages and scores can be worked out on paper; other tests analyse boards drawn as text.
 * Both analyzers leave their reason in the quick analyzer's lastRejectionReason, so VerdictOf has
 * to be called right after the check it reports on.
 */
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BoardPicture.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "support/BecomesTrue.h"
#include "tools/analysis/AnalysisWorker.h"
#include "tools/analysis/BubbleBoardAnalyzer.h"
#include "tools/analysis/BubbleBoardQuickAnalyzer.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::HasSubstr;

/// A game whose shots popped and dropped so many bubbles.
BubbleBoardSolverData GameOf(std::vector<int> popped, std::vector<int> dropped = {}, int score = 0,
                             int stars = 0)
{
    BubbleBoardSolverData game;
    // The number of entries in popped is the length of the game. What is launched doesn't matter
    // here: GameOf(std::vector<int>(10)) is a game of ten shots that popped nothing.
    for (std::size_t i = 0; i < popped.size(); ++i)
        game.moveList.Request<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleBasic>(), -90.0f);
    game.bubblesPoppedPerMove = popped;
    game.bubblesDroppedPerMove = dropped;
    game.totalScore = score;
    game.starsEarned = stars;
    return game;
}

BubbleBoardAnalysis AnalysisOf(std::vector<BubbleBoardSolverData> good,
                               std::vector<BubbleBoardSolverData> okay)
{
    BubbleBoardAnalysis analysis;
    analysis.solverDataGood = good;
    analysis.solverDataOkay = okay;
    // A game that reaches 50 shots counts as unsolved, which the examples with a length of 50 rely
    // on.
    analysis.maxShotsForGoodSolution = analysis.maxShotsForOkaySolution = 50;
    return analysis;
}

TEST(Analysis, AveragesTheSolvedGamesAndLeavesTheShotCountWithoutAny)
{
    // Lengths of 50 are left out of the average. Halves go to the even number: 10 and 11 average
    // 10.5 and give 10, while 10 and 13 average 11.5 and give 12. With no solved game, the level
    // keeps its 77.
    const std::pair<std::vector<int>, int> examples[] = {
        {{10, 11, 50, 50, 50}, 10}, {{10, 13}, 12}, {{50, 50}, 77}, {{}, 77}};
    for (const auto& [lengths, shots] : examples) {
        BubbleBoardAnalysis analysis = AnalysisOf({}, {});
        for (const int length : lengths)
            analysis.solverDataGood.push_back(GameOf(std::vector<int>(length)));
        BubbleBoard level;
        level.totalBulletsAllowed = 77;
        analysis.SetShotCountOf(level);
        EXPECT_EQ(level.totalBulletsAllowed, shots);
        // No game of the okay bot is given, so this average is NEVER_SOLVED even where good games
        // were solved.
        EXPECT_EQ(analysis.GetAverageMoveCount(), BubbleBoardAnalysis::NEVER_SOLVED);
    }
}

TEST(Analysis, TellsItsFigures)
{
    // The good games clear 3, 10, 5 and 9, 3, 6 bubbles a shot, the okay ones 3, 3, 4, 0 and 3, 8,
    // 3, 0. Their averages of 6, 6, 2.5 and 3.5 make the 4.5 below, and their maxima of 10, 9, 4
    // and 8 average 7.75, shown as 8. The score's average of 152.5 is shown as 152. Lengths of 3
    // against 4 give a skill score of (4 - 3) / 4 = 0.25.
    BubbleBoardAnalysis analysis =
        AnalysisOf({GameOf({3, 3, 3}, {0, 7, 2}, 100, 1), GameOf({3, 3, 3}, {6, 0, 3}, 205, 2)},
                   {GameOf({3, 3, 3, 0}, {0, 0, 1, 0}), GameOf({3, 3, 3, 0}, {0, 5, 0, 0})});
    analysis.numConnectedBubbles = 40;
    analysis.numEmptySpaces = 13;
    analysis.height = 4;
    analysis.numColors = 3;
    analysis.avgColorGroupSize = 2.5f;
    EXPECT_EQ(analysis.ToString(), R"(Board Analysis:

 Num Bubbles: 40
 Num Empty Spaces: 13
 Height: 4
 Num Colors: 3
 Avg Color Group Size: 2.5

 Min,Max,Avg Total Score: 100, 205, 152
 Min,Max,Avg Stars Earned: 1, 2, 1.5
 Avg Solution Moves Good Bot: 3
 Avg Solution Moves Okay Bot: 4
 Avg Cleared per Shot: 4.5
 Max Cleared per Shot: 8
 Num Big Moments: 0
 Popped/Dropped Skill Score: 0.500
 Solution Length Skill Score: 0.250
)");
    // Shots that clear 10 and 9 bubbles make one big moment, so 10 is enough and 9 is not.
    EXPECT_EQ(BubbleBoardAnalysis::BubblesClearedInfo(GameOf({3, 3}, {7, 6})).bigMoments, 1);
    // These are the first good game's 3, 10 and 5, each divided by its best shot of 10.
    EXPECT_THAT(analysis.GetBubblesClearedGraph(), testing::ElementsAre(0.3f, 1.0f, 0.5f));
}

TEST(Analysis, CopesWithMissingAndUnevenLists)
{
    BubbleBoardAnalysis read;
    // Lists that the JSON doesn't name stay empty, and the figures over them have to come out as 0
    // or unsolved.
    ASSERT_TRUE(LoadDataFromJson(read, R"({"height": 3})"));
    EXPECT_THAT(read.ToString(), HasSubstr("Total Score: 0, 0, 0\n"));
    EXPECT_THAT(read.ToString(), HasSubstr("Good Bot: unsolved\n"));
    EXPECT_THAT(read.ToString(), HasSubstr("Max Cleared per Shot: 0\n"));
    EXPECT_TRUE(read.GetBubblesClearedGraph().empty());

    BubbleBoardSolverData givenUp = GameOf({0}, {1, 2, 3});
    givenUp.wasGivenUp = true;
    const auto uneven = AnalysisOf({GameOf({0, 0, 0, 0, 0}), GameOf({}), GameOf({9})}, {givenUp, GameOf({})});
    ASSERT_TRUE(LoadDataFromJson(read, SaveDataToJson(uneven)));
    // Games are compared in pairs. The first good game took 5 shots against one given up, which
    // counts as 50, so it scores 45 / 50; the second pair has no shots and scores 0. The third
    // good game has no partner and is left out.
    EXPECT_FLOAT_EQ(read.GetSolutionLengthSkillScore(), (45.0f / 50 + 0) / 2);
    EXPECT_EQ(AnalysisOf({}, {givenUp}).GetAverageOkayMoveCount(), BubbleBoardAnalysis::NEVER_SOLVED);
    // Again just the two pairs count: averages of 0, 0, 1 and 0 make 0.25. The drops of 2 and 3 in
    // the given-up game belong to no shot and are ignored.
    EXPECT_EQ(read.GetAveragedBubblesClearedInfo().clearedPerShotAvg, 0.25f);
    // The first game cleared nothing, so its best shot is 0 and dividing by it must not give NaN.
    EXPECT_THAT(read.GetBubblesClearedGraph(), testing::Each(0.0f));
}

TEST(Analyzer, MeasuresAndPlaysWhatHangsFromTheRoof)
{
    constexpr const char* PICTURE = "R R R R G G G G G B B\n R I . . . . . . . .\n.\n . . Y";
    BubbleBoard board = BoardFrom(PICTURE);
    const auto analysis = BubbleBoardAnalyzer::PerformAnalysis(board, 20);
    EXPECT_EQ(board.cachedAnalysis, analysis);
    EXPECT_EQ(PictureOf(board), Tidy(PICTURE));
    EXPECT_THAT(analysis->ToString(),
                HasSubstr("Bubbles: 13\n Num Empty Spaces: 8\n Height: 1\n Num Colors: 3\n"
                          " Avg Color Group Size: 4\n"));
    // The 20 passed in limits just the good bot's games.
    EXPECT_EQ(analysis->maxShotsForOkaySolution, 50);
    EXPECT_EQ(analysis->maxShotsForGoodSolution, 20);
    EXPECT_THAT(analysis->GetAverageGoodMoveCount(), testing::AllOf(testing::Ge(3), testing::Le(6)));
    EXPECT_FLOAT_EQ(BubbleBoardAnalyzer::GetVertSymmetryScore(board), 17.0f / 20);

    BubbleBoard empty;
    EXPECT_TRUE(BubbleBoardAnalyzer::PerformAnalysis(empty, 20));
    EXPECT_TRUE(LoadDataFromJson(board, SaveDataToJson(empty)));
}

TEST(Analyzer, StopsBetweenMovesAndLeavesTheBoardAlone)
{
    BubbleBoard board = BoardFrom("R B G Y R B G Y R B G");
    std::stop_source stop;
    std::vector<SolverTimes> games;
    // Asks for the stop while the first game is being reported. The second game is still reported,
    // but it ends before it has chosen a move, and the analysis as a whole returns nothing.
    const auto stopAfterGame = [&](const SolverTimes& times) {
        games.push_back(times);
        stop.request_stop();
    };
    EXPECT_FALSE(BubbleBoardAnalyzer::PerformAnalysis(board, 50, {{}, stop.get_token(), stopAfterGame}));
    EXPECT_FALSE(board.cachedAnalysis);
    ASSERT_EQ(games.size(), 2u);
    EXPECT_EQ(games[1].stage2Time.count(), 0) << "the second game chose no move";
}

std::string VerdictOf(bool hasPassed)
{
    return hasPassed ? ""
                     : ReplaceAll(BubbleBoardQuickAnalyzer::lastRejectionReason(), "Throwing out level", "");
}

TEST(QuickAnalyzer, GivesTheFirstReasonAgainstABoard)
{
    const GeneratorExportParams ranges{.minNumBubbles = 0,
                                       .minLevelHeight = 1,
                                       .minNumColors = 0,
                                       .maxNumBubbles = 8,
                                       .maxLevelHeight = 2,
                                       .maxNumColors = 2};
    // Lopsidedness divides the bubbles in columns 0 to 4 by those further right: five against one
    // gives 5 and is refused, four against one passes, and a lone R gives 1 / 0. The last row has
    // six bubbles in five groups, so 1.2. Boards without colours pass, as they have no group size
    // to judge.
    const std::pair<const char*, const char*> examples[] = {
        {"R R R R . G", ""},
        {"", ""},
        {"I . . . . I", ""},
        {"R\n. . G", " because it has disconnected bubbles"},
        {"R R R R R R R R R", ", num bubbles of 9 is outside valid range of [0,8]"},
        {"R R R R R G", " because lopsidedness is too high: 5"},
        {"R", " because lopsidedness is too high: Infinity"},
        {"R . . . . R\nR\nR", ", height of 3 is outside valid range of [1,2]"},
        {"R B . . . G", ", num colors of 3 is outside valid range of [0,2]"},
        {"R R G R . G . R", ", avg. color group size of 1.2 is outside valid range of [1.5,15]"},
    };
    for (const auto& [picture, reason] : examples)
        EXPECT_EQ(VerdictOf(BubbleBoardQuickAnalyzer::DoesLevelPass(BoardFrom(picture), ranges)), reason)
            << picture;
}

TEST(Analyzer, GivesTheFirstReasonAgainstAnAnalysis)
{
    const GeneratorExportParams ranges{.minSolutionLength = 2, .maxSolutionLength = 3};
    const auto okay = GameOf({3, 3, 3, 3}, {1});
    // Each example passes the checks that come before the one it is meant for. In the last,
    // lengths of 2 against 4 score 0.5 and are accepted, so that the equal drops of 1 and 1 come
    // to be judged.
    const std::pair<BubbleBoardAnalysis, const char*> examples[] = {
        {AnalysisOf({GameOf({3, 3, 3}, {9})}, {okay}), ""},
        {AnalysisOf({GameOf({3, 3})}, {GameOf({3, 3, 3, 3})}), ""}, // no drops, nothing to judge
        {AnalysisOf({GameOf({3})}, {okay}), ", avg solution length of 1 is outside valid range of [2,3]"},
        {AnalysisOf({GameOf(std::vector<int>(50))}, {okay}),
         " because the good bot never solved it in fewer than 50 shots"},
        {AnalysisOf({GameOf({3, 3})}, {GameOf({3, 3})}),
         ", solution length skill ratio of 0 is outside valid range of [0.25,1]"},
        {AnalysisOf({GameOf({6, 6}, {1})}, {okay}),
         ", pop vs. drop skill ratio of 0 is outside valid range of [0.15,1]"},
    };
    for (const auto& [analysis, reason] : examples)
        EXPECT_EQ(VerdictOf(BubbleBoardAnalyzer::DoesLevelPass({}, ranges, analysis)), reason);
}

AnalysisWorker::Result WaitForResult(AnalysisWorker& worker)
{
    std::optional<AnalysisWorker::Result> result;
    // The condition stores what it takes, because a result that has been taken can't be fetched
    // again.
    EXPECT_TRUE(BecomesTrue([&] { return (result = worker.TakeResult()).has_value(); }));
    return result.value();
}

TEST(AnalysisWorker, HandsOverOnlyTheResultOfItsLatestBoard)
{
    const LogCapture log;
    AnalysisWorker worker;
    worker.Start(BoardFrom("R R R R R R"), {});
    // Waits until the analysis is complete, so that Abandon has a finished result to throw away.
    ASSERT_TRUE(BecomesTrue([&] { return worker.Progress() >= 1; }));
    worker.Abandon();
    EXPECT_FALSE(worker.TakeResult());

    worker.Start(BoardFrom("R B G Y R B G Y R B G"), {});
    worker.Start(BoardFrom("G G G G G G G G G"), {.basicBubblePoppedValue = 1});
    EXPECT_TRUE(worker.IsWaiting());
    // Tells the two boards apart: the nine G and the shot that hits them are ten pops at 1 point
    // each, the value given only with the last Start.
    EXPECT_EQ(WaitForResult(worker).analysis->GetMinMaxAvgTotalScore().max, 10);
    EXPECT_FALSE(worker.IsWaiting());
}

TEST(AnalysisWorker, TimesTenAnalyses)
{
    // Made before the worker and so destroyed after it, which keeps the log captured until the
    // worker is gone.
    const LogCapture log;
    AnalysisWorker worker;
    worker.Start(BoardFrom("G G G G G G G G G"), {}, AnalysisWorker::Purpose::TimeMeasurement);
    EXPECT_THAT(WaitForResult(worker).timeMeasurement, testing::MatchesRegex("10 analysis's took [0-9]+"));
    const auto isStageLine = [](const std::string& line) { return line.starts_with("info: stage2 = "); };
    EXPECT_EQ(std::ranges::count_if(Split(log.Text(), '\n'), isStageLine), 10);
}

} // namespace
} // namespace vorpex
