// The checked-in levels, and the making of them.
#include "tools/analysis/SimulatedPlayers.h"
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

BubbleBoard ShippedLevel(int number)
{
    std::string problem;
    auto file = DesignFiles::LoadLevel(LibraryFiles::LevelPath(number), problem);
    return file ? std::move(file->board) : throw std::runtime_error(problem);
}

TEST(Library, HasNoTwinsAndNeighboursOfDifferentRecipes)
{
    std::vector<Outline> earlier;
    std::string lastRecipe;
    for (const LevelOrder& order : ShippedPlan()) {
        SCOPED_TRACE(order.number);
        const Outline outline(ShippedLevel(order.number));
        if (order.job) {
            EXPECT_TRUE(
                std::ranges::none_of(earlier, [&](const Outline& other) { return outline.IsLike(other); }));
            EXPECT_NE(order.job->sourceName, lastRecipe);
        }
        earlier.push_back(outline);
        lastRecipe = order.job ? order.job->sourceName : "";
    }
}

TEST(Library, EveryLevelIsWonWithinItsShots)
{
    constexpr SimulatedPlayer quickPlayer{.numAngles = 12, .swaps = true};
    for (const LevelOrder& order : ShippedPlan()) {
        const BubbleBoard level = ShippedLevel(order.number);
        bool isWon = false;
        for (int seed = 0; seed < 20 && !isWon; ++seed)
            isWon = quickPlayer.PlayGames(level, {}, 1, seed)[0].shots <= level.totalBulletsAllowed;
        EXPECT_TRUE(isWon) << "level " << order.number;
    }
}

TEST(Library, ALevelIsMadeAgainAsItWasAndItsTwinIsRefused)
{
    const std::vector<LevelOrder> plan = ShippedPlan();
    const LevelOrder& order = plan.at(18);
    LibraryWork work{.orders = {order, order}, .numThreads = 2};
    for (const LevelOrder& other : plan)
        if (!other.job || other.number < order.number)
            work.standingLevels.emplace(other.number, ShippedLevel(other.number));
    const std::vector<MadeLevel> made = MakeLevels(work);
    const BubbleBoard shipped = ShippedLevel(order.number);
    EXPECT_TRUE(made[0].board.EqualsBoardDataOnly(shipped));
    EXPECT_EQ(made[0].balance.shotsDealt, shipped.totalBulletsAllowed);
    EXPECT_EQ(made[1].problem, "");
    EXPECT_FALSE(Outline(made[1].board).IsLike(Outline(shipped)));
}

} // namespace
} // namespace vorpex
