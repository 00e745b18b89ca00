// The short form of bench/generator/FuzzPhases.cpp.
#include "platform/base/Log.h"
#include "tools/generator/RandomRecipes.h"

#include <gtest/gtest.h>

#include <limits>

namespace vorpex
{
namespace
{

// StartBoards is asked afresh for each key because After takes each board over by move. An empty
// answer from FaultOf means a sound result.
TEST(BadInput, EveryPhaseCopesWithEmptyFullOneRowAndRandomBoards)
{
    const LogCapture warningsOfEmptyStacks;
    const RandomRecipes recipes;
    Random random(1);
    for (const std::string& key : recipes.Keys()) {
        // StackPushPhase runs first, so a key that pops or peeks finds a board on the stack.
        const GeneratorParams recipe = RecipeOf("StackPushPhase " + key, 8, 14);
        for (BubbleBoard& board : RandomRecipes::StartBoards(random))
            EXPECT_EQ(RandomRecipes::FaultOf(After(recipe, std::move(board)), recipe), "") << key;
    }
}

TEST(BadInput, RandomPhaseListsLeaveSoundBoards)
{
    const LogCapture warningsOfEmptyStacks;
    const RandomRecipes recipes;
    for (int seed = 0; seed < 100; ++seed)
        EXPECT_EQ(recipes.RunCase(seed), "");
}

TEST(BadInput, HeightsWithoutLimitEndAtTheLastRowThatABoardCanHold)
{
    // Serving as both the smallest and the largest height, this leaves MAX_ROWS as the only bound.
    // Rows count from 0, so the lowest one ends at MAX_ROWS - 1.
    constexpr int MOST = std::numeric_limits<int>::max();
    const BubbleBoard board =
        After(RecipeOf("CreateVerticalLinePhase SnakeDownPhase CreateSymmetricDiagonals "
                       "HorizontalSymmetryExtend ExpandPhase ShiftDownPhase",
                       MOST, MOST),
              FullRows(0));
    EXPECT_EQ(board.bubbleGrid.GetLowestRow(), HexGridBase::MAX_ROWS - 1);
}

} // namespace
} // namespace vorpex
