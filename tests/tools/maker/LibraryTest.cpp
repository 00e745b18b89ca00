// The checked-in levels, and the making of them.
#include "platform/base/Format.h"
#include "platform/base/Text.h"
#include "support/TemporaryDesignRoot.h"
#include "tools/files/DesignFiles.h"
#include "tools/maker/LibraryFiles.h"
#include "tools/maker/Outline.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

std::vector<LevelOrder> ShippedPlan()
{
    std::string problem;
    auto plan = LoadLibraryPlan(problem);
    return plan ? std::move(*plan) : throw std::runtime_error(problem);
}

/// What the plan orders for a drawn level once that is no longer listed.
LevelOrder OrderWithoutDrawing(int number)
{
    const Path assets = DesignFolders::Root();
    const std::string plan = ReadFile(assets / "design/library/plan.json").value();
    const TemporaryDesignRoot root;
    std::filesystem::create_directories(root / "design/library");
    for (const char* folder : {"data", "templates", "design/placements", "design/segments"})
        std::filesystem::create_directory_symlink(assets / folder, root / folder);
    WriteFileAtomically(root / "design/library/plan.json",
                        ReplaceAll(plan, Format("\"{0}\":", number), "\"0\":"));
    return ShippedPlan().at(number - 1);
}

BubbleBoard ShippedLevel(int number)
{
    std::string problem;
    auto file = DesignFiles::LoadLevel(LibraryFiles::LevelPath(number), problem);
    return file ? std::move(file->board) : throw std::runtime_error(problem);
}

TEST(Library, HasNoTwinsAndNoRelativesWithinThreeLevels)
{
    std::vector<Outline> earlier;
    std::map<std::string, int> lastLevels;
    for (const LevelOrder& order : ShippedPlan()) {
        SCOPED_TRACE(order.number);
        const Outline outline(ShippedLevel(order.number));
        EXPECT_TRUE(
            std::ranges::none_of(earlier, [&](const Outline& other) { return outline.IsLike(other); }));
        earlier.push_back(outline);
        if (!order.job)
            continue;
        const std::string family = Split(order.job->sourceName, '-').at(1);
        if (const auto last = lastLevels.find(family); last != lastLevels.end()) {
            EXPECT_GT(order.number - last->second, 3) << family;
        }
        lastLevels[family] = order.number;
    }
}

TEST(Library, EveryLevelIsWonWithinItsShotsAndWithThreeStars)
{
    std::string problem;
    const ScoringValues scoring = DesignFiles::LoadScoringValues(problem).value();
    const std::vector<std::string> solutions = Split(ReadFile(LibraryFiles::SolutionsPath()).value(), '\n');
    for (int number = 1; exists(LibraryFiles::LevelPath(number)); ++number) {
        SCOPED_TRACE(Format("level {0}; after a change of it or of the rules, run levelmaker", number));
        const BubbleBoard level = ShippedLevel(number);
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
        EXPECT_GE(ShippedLevel(order.number).totalBulletsAllowed - order.largestHandicap, 6);
    }
}

TEST(Library, GivesTheCasualPlayersUsualWinTwoStarsAndTheCarefulOnesThree)
{
    std::string problem;
    const ScoringValues scoring = DesignFiles::LoadScoringValues(problem).value();
    for (const int number : {5, 250}) {
        SCOPED_TRACE(number);
        const BubbleBoard level = ShippedLevel(number);
        ScoreCounts counts;
        counts.SetupForNewGame(level);
        const auto usualStars = [&](const SimulatedPlayer& player, int numGames) {
            std::vector<int> stars;
            for (const PlayedGame& game : player.PlayGames(level, scoring, numGames, 1)) {
                if (game.shots > level.totalBulletsAllowed)
                    continue;
                stars.push_back(
                    counts.GetStarCountForScore(game.Score(level.totalBulletsAllowed, scoring), scoring));
                EXPECT_GE(counts.GetStarCountForScore(game.pointsBeforeLastShot, scoring), 1);
            }
            std::ranges::sort(stars);
            return stars.at(stars.size() / 2);
        };
        EXPECT_EQ(usualStars(CASUAL_PLAYER, 25), 2);
        EXPECT_EQ(usualStars(CAREFUL_PLAYER, 3), 3);
    }
}

TEST(Library, GetsNewStarsWithoutAnyOtherChange)
{
    LevelOrder order = ShippedPlan().at(3);
    order.keepsShots = true;
    const std::string shipped = ReadFile(LibraryFiles::LevelPath(order.number)).value();
    std::string problem;
    LibraryWork work{.orders = {order}, .scoring = DesignFiles::LoadScoringValues(problem).value()};
    work.standingLevels.emplace(order.number, ShippedLevel(order.number));

    const TemporaryDesignRoot root;
    const Path file = TemporaryDesignRoot::Put(
        DesignFolder::Levels, "level-004", ReplaceAll(shipped, "star3Override\": ", "star3Override\": 9"));
    ASSERT_TRUE(LibraryFiles::SaveLevels(MakeLevels(work), 4, problem)) << problem;
    EXPECT_EQ(ReadFile(file), shipped);
}

TEST(Library, IsTheSameOnAnyNumberOfThreadsAndRefusesTwins)
{
    LevelOrder order = OrderWithoutDrawing(19);
    order.winRate = {};
    order.numGames = 1;
    const std::vector<MadeLevel> alone = MakeLevels({.orders = {order, order}, .numThreads = 1});
    const std::vector<MadeLevel> together = MakeLevels({.orders = {order, order}, .numThreads = 2});
    for (const std::size_t place : {0, 1}) {
        EXPECT_EQ(together[place].problem, "");
        EXPECT_TRUE(together[place].board.EqualsBoardDataOnly(alone[place].board));
        EXPECT_EQ(together[place].balance.solution.ToText(), alone[place].balance.solution.ToText());
    }
    EXPECT_FALSE(Outline(together[1].board).IsLike(Outline(together[0].board)));
}

} // namespace
} // namespace vorpex
