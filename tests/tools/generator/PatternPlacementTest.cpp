/*
 * Checks how special bubbles and obstacles are placed on a board by patterns of conditions. A
 * pattern is shifted over the board, and where all of its cells hold, its target cells receive the
 * new type. Since the choice among several fits is random, PlacedRows repeats a placement over
 * many seeds and gathers the distinct results, which the pattern tests compare as a set. The other
 * tests cover the placement of a single bubble, the limits of the windows, and a definition that
 * is saved to a file and run as a phase.
 */
#include "tools/generator/PatternPlacement.h"
#include "engine/level/BoardPicture.h"
#include "support/TemporaryDesignRoot.h"
#include "tools/files/DesignFiles.h"
#include "tools/generator/Recipes.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using enum PlacementInfoType;
// Marks a pattern cell that receives the new type. Cells without it are only conditions, and a
// pattern with no such cell places nothing.
constexpr bool TARGET = true;

/// The middle rows that placements give a board of three rows, over many seeds; "" when nothing fits.
std::set<std::string> PlacedRows(const BubblePlacementDefinition& definition, const std::string& row,
                                 BubbleType type = BubbleType::ObstacleDiamond)
{
    std::set<std::string> outcomes;
    // No phases and no effective height limit, so the recipe itself does not alter the board.
    const GeneratorParams recipe = RecipeOf("", 1, std::numeric_limits<int>::max());
    for (int seed = 0; seed < 40; ++seed) {
        const SeededGeneration seeded(recipe, seed);
        // The window leaves out the first and last rows, so the two C rows are out of reach and
        // only the middle row can change.
        BubbleBoard board = BoardFrom("C\n" + row + "\nC");
        const bool isPlaced = GeneratorPhases::AttemptSpecialsObstaclesPlacement(
            board, type, definition, PlacementWindow::EntireBoard);
        outcomes.insert(isPlaced ? Split(PictureOf(board), '\n')[1] : "");
    }
    return outcomes;
}

TEST(PatternPlacement, PutsTheTypeWhereAllConditionsHold)
{
    // Builds a pattern of a target and the cell to its left. Only their relation counts, not the
    // row and column numbers.
    const auto rightOf = [](PlacementInfoType left, PlacementInfoType own = BasicOnly) {
        return std::vector<PatternCell>{{{2, 4}, left}, {{2, 5}, own, TARGET}};
    };
    // In "R Ra I G" only R and G are plain basic bubbles, hence two outcomes. For the odd shift,
    // the pattern wants a bubble below left of the target and an empty cell below right. Moved to
    // {1, 0}, those cells are {2, 0}, which holds a C, and {2, 1}, which is empty, so R fits.
    // Shifting the columns without regard to the row's parity would look at {2, -1} instead.
    const struct {
        const char* why;
        std::vector<PatternCell> pattern;
        const char* row;
        std::set<std::string> outcomes;
    } examples[] = {
        {"a target has its condition too",
         {{{2, 5}, BasicOnly, TARGET}},
         "R Ra I G",
         {"D Ra I G", "R Ra I D"}},
        {"a wall is not free", rightOf(EmptyOnly), "R . G", {"R . D"}},
        {"the left wall", rightOf(SideWall), "R G", {"D G"}},
        {"the right wall",
         {{{2, 4}, BasicOnly, TARGET}, {{2, 5}, SideWall}},
         "R . . . . . . . G G",
         {"R . . . . . . . G D"}},
        {"the type itself", rightOf(SelfOnly), "I R D G", {"I R D D"}},
        {"specials and obstacles", rightOf(AnyBubble), "* R . G I B", {"* D . G I B", "* R . G I D"}},
        {"the same colour", rightOf(ColorA, ColorA), "R G G I", {"R G D I"}},
        {"another colour", rightOf(ColorA, NotColorA), "G G R I", {"G G D I"}},
        {"the shape survives an odd shift",
         {{{2, 5}, BasicOnly, TARGET}, {{3, 5}, EmptyOnly}, {{3, 4}, AnyBubble}},
         "R G",
         {"D G"}},
        {"no target in a wall", {{{2, 5}, SideWall, TARGET}}, "R", {""}},
        {"no target at all", {{{2, 5}, BasicOnly}}, "R", {""}},
    };
    for (const auto& example : examples)
        EXPECT_EQ(PlacedRows(DefinitionOf(example.pattern), example.row), example.outcomes) << example.why;
}

TEST(PatternPlacement, TurnsAndMirrorsPatternsWhenAllowed)
{
    // On a single row a half turn and a mirroring come to the same: the D may then stand to the
    // right of the target as well, so R fits besides G.
    for (const auto option :
         {&BubblePlacementPattern::rotation180Enabled, &BubblePlacementPattern::mirrorHorizEnabled}) {
        auto definition = DefinitionOf({{{2, 4}, SelfOnly}, {{2, 5}, BasicOnly, TARGET}});
        EXPECT_THAT(PlacedRows(definition, "R D G"), testing::ElementsAre("R D D"));
        definition.patterns.front().*option = true;
        EXPECT_THAT(PlacedRows(definition, "R D G"), testing::ElementsAre("D D G", "R D D"));
    }
}

TEST(PatternPlacement, AddsATwinInTheMirrorCell)
{
    using testing::ElementsAre;
    // Both parities of the pattern's row, since the anchor's row is odd for one of them.
    for (const RowCol cell : {RowCol(2, 5), RowCol(3, 2)}) {
        const auto forced = DefinitionOf({{cell, BasicOnly, TARGET}}, PlacementSymmetryType::ForcedVertical);
        EXPECT_THAT(PlacedRows(forced, ". R"), ElementsAre(". D . . . . . . D"));
        const auto tried = DefinitionOf({{cell, BasicOnly, TARGET}}, PlacementSymmetryType::AttemptVertical);
        EXPECT_THAT(PlacedRows(tried, ". R . . . . . . I"), ElementsAre(". D . . . . . . I"));
        EXPECT_THAT(PlacedRows(tried, ". R . . . . . . G"), ElementsAre(". D . . . . . . D"));
    }
}

TEST(PatternPlacement, PutsAnEffectorOnABasicBubble)
{
    BubbleBoard board = BoardFrom("Gf3 I Y . Y");
    // Column 0 swaps its f3 for the armor, while the obstacle in column 1 and the gap in column 3
    // become basic bubbles that carry it. Column 11 lies beyond the last column, 10, and changes
    // nothing.
    for (const int col : {0, 1, 3, 11})
        GeneratorPhases::PlaceBubbleType(board, BubbleType::ObstacleArmor, {0, col});
    EXPECT_EQ(PictureOf(board), "Ga Ga Y Ya Y");
}

TEST(PatternPlacement, WindowsExcludeTheirEnds)
{
    using enum PlacementWindow;
    // The board has rows 0 to 20, so the halves meet at row 10, which belongs to neither. The
    // thirds meet at 6.67 and 13.33, between rows, so 6 and 7 fall into neighbouring windows and
    // none is lost.
    const std::tuple<PlacementWindow, int, int> examples[] = {
        {EntireBoard, 1, 19}, {TopHalf, 1, 9},      {BottomHalf, 11, 19},
        {TopThird, 1, 6},     {MiddleThird, 7, 13}, {BottomThird, 14, 19},
    };
    const BubbleBoard board = FullRows(21);
    for (const auto& [window, firstRow, lastRow] : examples)
        for (int row = 0; row <= 20; ++row)
            EXPECT_EQ(GeneratorPhases::IsPositionInsidePlacementWindow(board, {row, 0}, window),
                      row >= firstRow && row <= lastRow)
                << NameOf(window) << " " << row;
}

TEST(PatternPlacement, RunsAsAPhaseFromItsFileAndCagesTakeTurns)
{
    const TemporaryDesignRoot root;
    std::string problem;
    ASSERT_TRUE(
        DesignFiles::SavePlacementDefinition(root.FileIn(DesignFolder::PlacementDefinitions, "one_cell"),
                                             DefinitionOf({{{2, 5}, BasicOnly, TARGET}}), problem));
    // Of five rows, the bottom half leaves only row 3 and the top half only row 1. The bottom
    // phase runs first and gets the o, the second gets the c.
    const auto recipe = RecipeOf("SpecialObstaclesPlacement_ObstacleBoolean_BottomHalf_one_cell "
                                 "SpecialObstaclesPlacement_ObstacleBoolean_TopHalf_one_cell");
    EXPECT_EQ(PictureOf(After(recipe, BoardFrom("R\nB\nG\nY\nR"))), "R\nBc\nG\nYo\nR");
}

} // namespace
} // namespace vorpex
