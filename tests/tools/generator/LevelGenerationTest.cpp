/*
 * Checks level generation from whole batches down to the choice of the first two shots. A batch
 * begins work on construction, given a job, the number of levels wanted, a seed and a number of
 * threads; the tests then wait, poll or cancel before they judge its levels. Levels come back as
 * JSON text and are loaded into a board for inspection. The later tests call the steps beneath a
 * batch directly: one seeded attempt, the repeated run of a phase list, and the scoring of colours
 * for the starting bullets.
 */
#include "engine/EngineHost.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BoardPicture.h"
#include "engine/solver/BubbleBoardAnalysis.h"
#include "support/BecomesTrue.h"
#include "tools/generator/BatchGeneration.h"
#include "tools/generator/Recipes.h"
#include "tools/generator/StartingBubbles.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

/// Small levels, of which some pass.
GenerationJob SmallJob()
{
    // The limits are minimums. One bubble and one row are enough, but a level still needs two
    // colours and a solution of length two, which is what makes some attempts fail.
    return {.parameters = RecipeOf("CreateVerticalLinePhase ExpandPhase CheckerboardColoring", 2),
            .exportParams = {.minNumBubbles = 1,
                             .minLevelHeight = 1,
                             .minNumColors = 2,
                             .minSolutionLength = 2,
                             .minSolutionLengthRatio = -9,
                             .minPopDropRatio = -1},
            .sourceName = "small"};
}

// The run with seed 1 on one thread is the reference. Four threads may finish their attempts in
// another order, so equal lists show that neither the choice nor the order of levels follows the
// timing. The run with seed 2 shows that the seed does matter.
TEST(BatchGeneration, GivesTheSameLevelsOnAnyNumberOfThreads)
{
    const auto generate = [](std::uint64_t seed, int numThreads) {
        BatchGeneration batch(SmallJob(), 3, seed, numThreads);
        batch.WaitUntilDone();
        EXPECT_FALSE(batch.IsExecuting());
        // More than 3 attempts for 3 levels means that at least one was rejected. Without a loss,
        // the comparison would not cover how gaps between accepted attempts are handled.
        EXPECT_TRUE(numThreads > 1 || batch.GetProgress().numAttempts > 3) << "the job is meant to lose some";
        return batch.GetLevels();
    };
    const std::vector<std::string> levels = generate(1, 1);
    // Stops here on a short list, since two empty lists would compare equal and the loop below
    // would check nothing.
    ASSERT_EQ(levels.size(), 3u);
    EXPECT_EQ(generate(1, 4), levels);
    EXPECT_NE(generate(2, 2), levels);
    for (const std::string& text : levels) {
        BubbleBoard level;
        ASSERT_TRUE(LoadDataFromJson(level, text));
        EXPECT_EQ(level.totalBulletsAllowed, level.cachedAnalysis->GetAverageGoodMoveCount());
        EXPECT_EQ(level.cachedAnalysis->maxShotsForGoodSolution, 35);
        EXPECT_EQ(level.startingBullets.size(), 2u);
        EXPECT_THAT(level.generatorSegmentsUsed, testing::ElementsAre("small"));
    }
}

TEST(BatchGeneration, BeginsLevelsWithDifferentColors)
{
    GenerationJob job = SmallJob();
    job.parameters = RecipeOf("InvertPhase ExpandAltColorPhase");
    // Only indices 1, 3 and 5 are active, so the bubble at the origin can have no other colour,
    // and over twenty levels each of the three has to turn up there.
    job.parameters.basicColorsActive = {false, true, false, true, false, true};
    job.exportParams.minAvgGroupSize = 1;
    job.exportParams.minSolutionLength = 0;
    BatchGeneration batch(std::move(job), 20, 1, 2);
    ASSERT_TRUE(BecomesTrue([&] { return !batch.IsExecuting(); }));
    std::set<int> colors;
    for (const std::string& text : batch.GetLevels()) {
        BubbleBoard level;
        ASSERT_TRUE(LoadDataFromJson(level, text));
        colors.insert(level.GetBubbleAt({0, 0})->AsBasic()->colorIndex);
    }
    EXPECT_THAT(colors, testing::ElementsAre(1, 3, 5));
}

TEST(BatchGeneration, GoesOnUntilItIsCancelledAndKeepsWhatItFound)
{
    // With no levels wanted, a batch is finished as soon as it is built.
    EXPECT_FALSE(BatchGeneration(SmallJob(), 0, 1, 2).IsExecuting());

    // A million levels keep the batch busy long enough for the test to look at it while it runs.
    BatchGeneration batch(SmallJob(), 1'000'000, 1, 2);
    ASSERT_TRUE(BecomesTrue([&] {
        return batch.GetProgress().numLevels > 0 && !batch.GetProgress().lastRejectionReason.empty();
    }));
    EXPECT_TRUE(batch.IsExecuting());
    // No wait follows, so the batch must have stopped by the time Cancel returns.
    batch.Cancel();
    EXPECT_FALSE(batch.IsExecuting());
    EXPECT_FALSE(batch.GetLevels().empty());
}

TEST(BatchGeneration, KeepsNoLevelThatLacksAStepAndTellsWhich)
{
    GenerationJob job = SmallJob();
    // The key yields a phase although no such segment exists; the lack shows only when an attempt
    // runs the phase.
    job.parameters.phasesList.push_back(GeneratorPhases::GetPhaseFromKey("ApplySegmentOnly_mislaid"));
    BatchGeneration batch(std::move(job), 1, 1, 1);
    // The one level wanted can never be found, so ten attempts end the wait. A batch that stopped
    // by itself ends it too, and the checks below then judge the result.
    ASSERT_TRUE(BecomesTrue([&] { return !batch.IsExecuting() || batch.GetProgress().numAttempts >= 10; }));
    batch.Cancel();
    EXPECT_TRUE(batch.GetLevels().empty());
    EXPECT_THAT(batch.GetProgress().lastRejectionReason, testing::HasSubstr("mislaid"));
}

TEST(LevelGeneration, NeitherDependsOnTheThreadsStateNorChangesIt)
{
    GenerationJob job = SmallJob();
    // The recipe ends with a push, so a stack that was not put back would still hold a board at
    // the end.
    job.parameters = RecipeOf("InvertPhase ExpandAltColorPhase StackPushPhase");
    job.exportParams.minAvgGroupSize = 1;
    job.exportParams.minSolutionLength = 0;
    const auto first = LevelGeneration::TryGenerateLevel(job, 7);
    ASSERT_TRUE(first);

    GeneratorPhases::ChangeColor();
    const int color = GeneratorState::Current().colorCounter;
    // This copy must be taken before the second attempt. If that attempt drew from the thread's
    // own generator, the next numbers of the two would differ.
    Random expected = EngineHost::Current().random;
    EXPECT_TRUE(LevelGeneration::TryGenerateLevel(job, 7).value().Equals(*first));
    EXPECT_EQ(GeneratorState::Current().colorCounter, color);
    EXPECT_TRUE(GeneratorPhases::levelStack().empty());
    EXPECT_EQ(EngineHost::Current().random.Next(), expected.Next());
}

TEST(LevelGeneration, TriesAgainWhenABoardEndsEmptyByChance)
{
    // DoNothingPhase leaves the board empty by chance, which allows ten more passes after the
    // first, 11 in all. A last phase that clears the board means it to be empty, so one pass is
    // enough, as it is when InvertPhase fills the board.
    const std::pair<const char*, int> examples[] = {
        {"InvertPhase", 1}, {"DoNothingPhase", 11}, {"ClearBoardPhase", 1}, {"StackPushAndClearPhase", 1}};
    for (const auto& [lastKey, expectedPasses] : examples) {
        int numPasses = 0;
        // Placed first in the list, this phase runs once in each pass and so counts them.
        const auto counter = std::make_shared<Phase>(Phase{.action = [&](BubbleBoard&) { ++numPasses; }});
        BubbleBoard board = BoardFrom("R");
        LevelGeneration::RegenerateBoard(board, {counter, GeneratorPhases::GetPhaseFromKey(lastKey)});
        EXPECT_EQ(numPasses, expectedPasses) << lastKey;
    }
    GeneratorPhases::Clear();
}

TEST(StartingBubbles, SetUpTheFirstTwoShots)
{
    using enum StartBubblesSequence;
    // Green covers blue. Red is smaller than green; yellow holds up the iron.
    constexpr const char* COVERED = R"(
R R I B B B B B B I I
 I . G G G G G G G I)";
    constexpr const char* HANGING = R"(
G G G G G G . . . Y Y
 G G G G G . . . C .
. . . . . . . . C C .
 . . . . . . . C C C)";
    const struct {
        StartBubblesSequence sequence;
        const char* board;
        // One letter for each bullet, in firing order. In COVERED, seven greens beat two reds,
        // hence GR; in HANGING, yellow is the smaller group but comes first when a lynchpin is
        // asked for. On "G B" no group has the two bubbles that a match needs, and both bullets
        // come out red.
        const char* colors;
    } examples[] = {
        {Match_Match, COVERED, "GR"},
        {Match_Buried, COVERED, "GB"},
        {Buried_Match, COVERED, "BG"},
        {Match_Buried, HANGING, "GY"},
        {Match_LynchpinOrRandom, HANGING, "GY"},
        {LynchpinOrRandom_Match, HANGING, "YG"},
        {LynchpinOrRandom_Match, "G G G G G G B", "BG"},
        {Match_Match, "G B", "RR"},
    };
    for (const auto& example : examples) {
        BubbleBoard board = BoardFrom(example.board);
        StartingBubbles::SetStartingBubbles(board, example.sequence);
        std::string colors;
        // The cast relies on each starting bullet being a basic one with a colour index from 0 to
        // 3.
        for (const BulletBubblePtr& bullet : board.startingBullets)
            colors += "RBGY"[static_cast<const BulletBubbleBasic&>(*bullet).colorIndex];
        EXPECT_EQ(colors, example.colors) << example.board;
        EXPECT_EQ(PictureOf(board), Tidy(example.board));
    }
}

TEST(StartingBubbles, ScoreEachTouchOfAGroup)
{
    // A touch counts the size of the group plus the bullet. The landing at {1, 0} touches both
    // blues, 2 times 3 is 6; those at {1, 2} and {1, 5} touch one yellow each, 2 times 4 is 8. The
    // lone green scores nothing.
    const BubbleBoard board = BoardFrom("B B G Y Y Y");
    const LandingPositions landings{{{1, 0}, -120}, {{1, 2}, -100}, {{1, 5}, -80}};
    EXPECT_EQ(StartingBubbles::GetColorScoreForBoard(board, landings),
              (StartingBubbles::ColorScores{0, 6, 0, 8}));
    // Both yellow landings touch one yellow bubble, and the first of them wins the tie.
    EXPECT_EQ(StartingBubbles::FindBestShotAngleForColor(board, landings, 3), -100);
}

} // namespace
} // namespace vorpex
