// The checked-in levels, and the making of them.
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BoardEdits.h"
#include "engine/level/BoardPicture.h"
#include "platform/base/Format.h"
#include "platform/base/Text.h"
#include "support/TemporaryDesignRoot.h"
#include "tools/files/DesignFiles.h"
#include "tools/maker/FirstShots.h"
#include "tools/maker/LibraryFiles.h"

#include <gtest/gtest.h>

#include <bitset>
#include <map>
#include <ranges>

namespace vorpex
{
namespace
{

std::vector<LevelOrder> ShippedPlan()
{
    // A plan that can't be read becomes an exception that carries the reason, so a test ends there
    // instead of checking an empty plan.
    std::string problem;
    auto plan = LoadLibraryPlan(problem);
    return plan ? std::move(*plan) : throw std::runtime_error(problem);
}

BubbleBoard ShippedLevel(int number)
{
    // Fails in the same way as ShippedPlan: the exception tells why the level couldn't be loaded.
    std::string problem;
    auto file = DesignFiles::LoadLevel(LibraryFiles::LevelPath(number), problem);
    return file ? std::move(file->board) : throw std::runtime_error(problem);
}

/// The cells that a level fills, whatever with.
class Outline
{
public:
    explicit Outline(const BubbleBoard& level)
    {
        // Both sets are filled in one pass, so IsLike needs no board any more. HasNoTwins relies
        // on this, for it builds each outline from a temporary board.
        level.ForEachBubble([&](const BubblePtr& bubble) {
            cells.set(IndexOf(bubble->position));
            mirrored.set(IndexOf(MirrorCellOf(level, bubble->position)));
        });
    }

    /// Whether they differ in less than a fifth of the cells that one of them fills, as they are or mirrored.
    bool IsLike(const Outline& other) const
    {
        const auto overlaps = [&](const Cells& own) {
            // The cells filled in just one outline are weighed against those filled in either.
            // With 100 cells in the union, 19 differing ones give 95 < 100 and a likeness, while
            // 20 give 100 < 100 and none. Two empty outlines give 0 < 0, so they don't count as
            // alike.
            return 5 * (own ^ other.cells).count() < (own | other.cells).count();
        };
        return overlaps(cells) || overlaps(mirrored);
    }

private:
    using Cells = std::bitset<512>;
    // Numbers the cells row by row. The index has to stay below 512, the size of the set; beyond
    // that, std::bitset::set throws std::out_of_range.
    static std::size_t IndexOf(RowCol cell) { return cell.row * HexGridBase::NUM_COLUMNS + cell.col; }

    Cells cells;
    Cells mirrored;
};

LibraryWork WorkFor(const std::vector<int>& numbers)
{
    std::string problem;
    LibraryWork work{.scoring = DesignFiles::LoadScoringValues(problem).value()};
    const std::vector<LevelOrder> plan = ShippedPlan();
    // Order n is taken from index n - 1, so the plan has to be sorted by number and begin with
    // level 1. A number outside the plan makes at() throw.
    for (const int number : numbers)
        work.levels.push_back({.order = plan.at(number - 1), .board = ShippedLevel(number)});
    return work;
}

TEST(Library, HasNoTwins)
{
    std::vector<Outline> earlier;
    for (const LevelOrder& order : ShippedPlan()) {
        SCOPED_TRACE(order.number);
        const Outline outline(ShippedLevel(order.number));
        // Each outline is compared only with those before it and is stored afterwards, so every
        // pair is compared once and no level with itself.
        EXPECT_TRUE(
            std::ranges::none_of(earlier, [&](const Outline& other) { return outline.IsLike(other); }));
        earlier.push_back(outline);
    }
}

TEST(Library, BeginsEveryLevelWithAShotThatHasATarget)
{
    constexpr int FIRST_AFTER_THE_TUTORIALS = 49;
    // The first number without a file ends the loop, so the levels have to be numbered without
    // gaps.
    for (int number = FIRST_AFTER_THE_TUTORIALS; exists(LibraryFiles::LevelPath(number)); ++number) {
        const BubbleBoard level = ShippedLevel(number);
        // Has to be an ASSERT, because the first two bullets are accessed by index below.
        ASSERT_GE(level.startingBullets.size(), 2u) << number;
        // Tries one shot on a copy of the level, so each angle meets the untouched board. Only a
        // shot that leaves fewer bubbles than there were counts; one that merely sticks doesn't.
        const auto clears = [&](const BulletBubblePtr& shot, int angle) {
            BubbleBoard board = level.Clone();
            board.ExecuteBoardAction(
                std::make_shared<BoardActionBubbleLaunch>(shot, static_cast<float>(angle)), MoveMode::Fire);
            return board.GetNumBubbles() < level.GetNumBubbles();
        };
        const auto hasTarget = [&](const BulletBubblePtr& shot) {
            // The end of iota is excluded, so whole degrees from -160 to -21 are tried, and the
            // search stops at the first angle that clears something.
            return std::ranges::any_of(std::views::iota(-160, -20),
                                       [&](int angle) { return clears(shot, angle); });
        };
        EXPECT_TRUE(hasTarget(level.startingBullets[0]) || hasTarget(level.startingBullets[1])) << number;
    }
}

TEST(Library, EveryLevelIsWonWithinItsShotsAndWithThreeStars)
{
    std::string problem;
    const ScoringValues scoring = DesignFiles::LoadScoringValues(problem).value();
    // The file holds one recorded game on each line, and level n is solved by line n - 1, counted
    // from zero.
    const std::vector<std::string> solutions = Split(ReadFile(LibraryFiles::SolutionsPath()).value(), '\n');
    for (int number = 1; exists(LibraryFiles::LevelPath(number)); ++number) {
        SCOPED_TRACE(Format("level {0}; after a change of it or of the rules, run levelmaker", number));
        const BubbleBoard level = ShippedLevel(number);
        // The recorded game is played anew under the present rules and scoring values. So a change
        // of either, or of the level, shows up here even if the solutions file is untouched.
        const PlayedGame game =
            Replay(level, scoring, GameRecord::FromText(solutions.at(number - 1)).value());
        EXPECT_LE(game.shots, level.totalBulletsAllowed);
        EXPECT_GE(game.Score(level.totalBulletsAllowed, scoring), level.starScore3Override);
    }
}

TEST(Library, LeavesGoodPlayersEnoughShots)
{
    for (const LevelOrder& order : ShippedPlan()) {
        SCOPED_TRACE(order.number);
        // With 20 shots, for example, a largest handicap of 15 still passes and one of 16 fails.
        EXPECT_GE(ShippedLevel(order.number).totalBulletsAllowed - order.largestHandicap, 5);
    }
}

TEST(Library, GivesTheCasualPlayersUsualWinTwoStarsAndTheCarefulOnesThree)
{
    std::string problem;
    const ScoringValues scoring = DesignFiles::LoadScoringValues(problem).value();
    std::map<int, int> levelsByCasualStars;
    // Steps of 47 from 5 give 13 levels, the last being 569, which keeps the simulated games to a
    // sample of the library.
    for (int number = 5; number <= 600; number += 47) { // all beats of the rhythm
        SCOPED_TRACE(number);
        const BubbleBoard level = ShippedLevel(number);
        ScoreCounts counts;
        counts.SetupForNewGame(level);
        int numWins = 0;
        int numWithStarDuringPlay = 0;
        // Plays a number of games and returns the median star count of those won. The counters
        // outside are raised by each call, so at the end of a round they cover the casual and the
        // careful games together.
        const auto usualStars = [&](const SimulatedPlayer& player, int numGames) {
            std::vector<int> stars;
            for (const PlayedGame& game : player.PlayGames(level, scoring, numGames, 1)) {
                // The simulated games may go on past the allowed shots; such a game counts as
                // lost.
                if (game.shots > level.totalBulletsAllowed)
                    continue;
                stars.push_back(
                    counts.GetStarCountForScore(game.Score(level.totalBulletsAllowed, scoring), scoring));
                ++numWins;
                numWithStarDuringPlay += counts.GetStarCountForScore(game.pointsBeforeLastShot, scoring) > 0;
            }
            std::ranges::sort(stars);
            // The upper median: of four sorted wins it is the third. Without a single win, at(0)
            // throws and the test fails.
            return stars.at(stars.size() / 2);
        };
        ++levelsByCasualStars[usualStars(CASUAL_PLAYER, 25)];
        EXPECT_EQ(usualStars(CAREFUL_PLAYER, 15), 3);
        // At most one of the won games may have been without a star until its last shot.
        EXPECT_GE(numWithStarDuringPlay, numWins - 1);
    }
    // Where a careful player wins no more points than a casual one, both earn three.
    EXPECT_GT(levelsByCasualStars[2], levelsByCasualStars[1] + levelsByCasualStars[3]);
}

TEST(Library, GetsNewStarsWithoutAnyOtherChange)
{
    // The work and the shipped text are read before the temporary root is set up, so both hold the
    // true stars.
    LibraryWork work = WorkFor({4});
    work.levels[0].order.getsOnlyStars = true;
    const std::string shipped = ReadFile(LibraryFiles::LevelPath(4)).value();

    const TemporaryDesignRoot root;
    // Puts a 9 before the digits of the third star's score, so 1234 would become 91234. Only the
    // file is altered, not the board in the work; saving has to bring the shipped text back,
    // character for character.
    const Path file = TemporaryDesignRoot::Put(
        DesignFolder::Levels, "level-004", ReplaceAll(shipped, "star3Override\": ", "star3Override\": 9"));
    std::string problem;
    ASSERT_TRUE(LibraryFiles::SaveLevels(MakeLevels(std::move(work)), 4, problem)) << problem;
    EXPECT_EQ(ReadFile(file), shipped);
}

TEST(Library, BeginsWithTwoShotsOfUseWhereADesignerHasChosenNone)
{
    // Yellow and green lie behind two full rows of red and blue, so only the latter two colours
    // are of use at first.
    const BubbleBoard level = BoardFrom("Y Y Y Y Y Y Y Y Y Y Y\n"
                                        " G G G G G G G G G G\n"
                                        "R R R R R B B B B B B\n"
                                        " R R R R R B B B B B");
    for (const std::uint64_t seed : {1, 2}) {
        std::vector<int> colors = ChooseFirstShots(level, seed);
        ASSERT_GE(colors.size(), 2u);
        // Only the first two shots matter here, and sorting them makes their order irrelevant.
        colors.resize(2);
        std::ranges::sort(colors);
        EXPECT_EQ(colors, std::vector({0, 1})); // red and blue
    }
}

TEST(Library, GetsTheSameFirstShotsOnAnyNumberOfThreadsWhereADesignerHasChosenNone)
{
    const auto make = [](std::vector<int> numbers, int numThreads) {
        LibraryWork work = WorkFor(numbers);
        work.numThreads = numThreads;
        // Without starting bullets, the levels get theirs from MakeLevels, which is the choice
        // under test.
        for (MadeLevel& level : work.levels)
            level.board.startingBullets.clear();
        return MakeLevels(std::move(work));
    };
    const std::vector<MadeLevel> alone = make({105, 126}, 1);
    const std::vector<MadeLevel> together = make({126, 105}, 2);
    // The second run has the levels in reverse order, so index 0 of one is compared with index 1
    // of the other. The shots may thus depend neither on a level's place in the work nor on the
    // thread that handles it.
    for (const int index : {0, 1}) {
        const MadeLevel& one = alone.at(index);
        const MadeLevel& other = together.at(1 - index);
        EXPECT_EQ(one.problem, "");
        EXPECT_GE(one.board.startingBullets.size(), 2u);
        EXPECT_EQ(SaveDataToJson(one.board), SaveDataToJson(other.board));
        EXPECT_EQ(one.balance.solution.ToText(), other.balance.solution.ToText());
    }
}

} // namespace
} // namespace vorpex
