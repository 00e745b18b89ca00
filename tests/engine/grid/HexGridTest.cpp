/*
 * Checks the arithmetic of hexagonal cells and the grid that stores entries in them. Grids are
 * written as rows of letters and results are read back as strings of names, so the order of a
 * result is tested along with its content. Many searches take a filter, which here tells small
 * letters from capitals. Other tests cover what happens at the edges: cells outside the grid,
 * entries that are destroyed, and changes made during a visit.
 */
#include "engine/grid/HexGrid.h"
#include "engine/grid/BubbleToolsUtil.h"
#include "platform/base/Log.h"
#include "platform/base/Referable.h"

#include <gmock/gmock.h>

#include <memory>

namespace vorpex
{
namespace
{

using testing::ElementsAre;
using testing::IsEmpty;

// GridFrom leaves the position at its default, and the tests tell pieces apart by name alone.
struct Piece {
    RowCol position;
    char name = ' ';
};
using PiecePtr = std::shared_ptr<Piece>;
using PieceGrid = HexGrid<PiecePtr>;

/// Rows of letters; anything but a letter is a free cell. The entry order is that of reading.
PieceGrid GridFrom(std::initializer_list<std::string_view> rows)
{
    PieceGrid grid;
    int row = 0;
    for (const std::string_view letters : rows) {
        for (int col = 0; col < static_cast<int>(letters.size()); ++col)
            if (std::isalpha(letters[col]))
                grid.SetEntryAt({row, col}, std::make_shared<Piece>(RowCol(), letters[col]));
        ++row;
    }
    return grid;
}

std::string Names(const auto& pieces)
{
    std::string names;
    for (const PiecePtr& piece : pieces)
        names += piece->name;
    return names;
}

// As a filter this lets small letters through, so a capital in a grid is an entry that the search
// should pass over.
bool IsLower(const PiecePtr& piece)
{
    return std::islower(piece->name);
}

} // namespace

// Neighbours are listed by row and then by column. Odd rows lie half a cell to the right, so (2,
// 3) touches columns 2 and 3 in the row above, but (1, 3) touches 3 and 4.
TEST(RowCol, KnowsItsSixNeighbours)
{
    EXPECT_THAT(RowCol(2, 3).GetAllNeighbors(), ElementsAre(RowCol(1, 2), RowCol(1, 3), RowCol(2, 2),
                                                            RowCol(2, 4), RowCol(3, 2), RowCol(3, 3)));
    EXPECT_THAT(RowCol(1, 3).GetAllNeighbors(), ElementsAre(RowCol(0, 3), RowCol(0, 4), RowCol(1, 2),
                                                            RowCol(1, 4), RowCol(2, 3), RowCol(2, 4)));
    // The negative row is there because -1 % 2 is -1 in C++, so a test for a remainder of 1 would
    // take it for an even row.
    for (const RowCol cell : {RowCol(4, 4), RowCol(5, 4), RowCol(-1, 0)}) {
        for (int row = cell.row - 3; row <= cell.row + 3; ++row) {
            for (int col = cell.col - 3; col <= cell.col + 3; ++col) {
                const RowCol other(row, col);
                const bool isListed = std::ranges::count(cell.GetAllNeighbors(), other) == 1;
                EXPECT_EQ(cell.IsNeighborOf(other), isListed) << cell.ToString() << other.ToString();
                EXPECT_EQ(RowCol::PathDistance(cell, other) == 1, isListed);
                EXPECT_EQ(BubbleToolsUtil::GetOffsetCoordsDist(cell, other),
                          RowCol::PathDistance(cell, other));
            }
        }
    }
    EXPECT_EQ(RowCol(4, 4).GetNeighbor(RowCol(1, -1)), RowCol(4, 4).GetBotLeftNeighbor());
    // Has to exist before the call whose message it catches.
    LogCapture log;
    EXPECT_EQ(RowCol(4, 4).GetNeighbor(0, 0), RowCol::INVALID);
    EXPECT_TRUE(log.Contains("GetNeighbor() called with invalid directions 0,0"));
}

TEST(RowCol, TurnsAboutACentreInStepsOfSixtyDegrees)
{
    const RowCol center(4, 5);
    RowCol cell(4, 6);
    // Six steps go once round the centre and end at the starting cell.
    for (const RowCol expected :
         {RowCol(5, 5), RowCol(5, 4), RowCol(4, 4), RowCol(3, 4), RowCol(3, 5), RowCol(4, 6)}) {
        cell = BubbleToolsUtil::RotateOffsetCoords(center, cell, 1);
        EXPECT_EQ(cell, expected);
    }
    // The cell is five steps from the centre and on none of its straight lines; four turns at once
    // must equal three and then one.
    EXPECT_EQ(BubbleToolsUtil::RotateOffsetCoords(center, {2, 9}, 4),
              BubbleToolsUtil::RotateOffsetCoords(center,
                                                  BubbleToolsUtil::RotateOffsetCoords(center, {2, 9}, 3), 1));
}

TEST(HexGrid, KeepsTheOrderInWhichCellsWereFilled)
{
    PieceGrid grid = GridFrom({"abc"});
    // Replacing an entry keeps its place in the order, while clearing the cell gives the place up,
    // so the Y further down goes to the end.
    grid.SetEntryAt({0, 1}, std::make_shared<Piece>(RowCol(), 'X'));
    EXPECT_EQ(Names(grid.GetEntriesList()), "aXc");
    grid.ClearEntryAt({0, 0});
    grid.SetEntryAt({0, 0}, std::make_shared<Piece>(RowCol(), 'Y'));
    EXPECT_EQ(Names(grid.GetEntriesList()), "XcY");

    std::string visited;
    grid.ForEachEntry([&](const PiecePtr& piece) {
        visited += piece->name;
        // An entry added during the visit is still visited. Row 200 lies far beyond the rows in
        // use, so the visit also has to survive growing storage.
        if (piece->name == 'c')
            grid.SetEntryAt({200, 0}, std::make_shared<Piece>(RowCol(), 'Z'));
    });
    EXPECT_EQ(visited, "XcYZ");
    EXPECT_EQ(grid.GetLowestRow(), 200);
}

TEST(HexGrid, RefusesCellsThatItCannotStore)
{
    PieceGrid grid = GridFrom({"a"});
    for (const RowCol cell :
         {RowCol(-1, 0), RowCol(0, -1), RowCol(0, 11), RowCol(HexGridBase::MAX_ROWS, 0)}) {
        LogCapture log;
        // A refused entry is reported in the log and by the return value; reading, clearing and
        // searching must put up with the same cell quietly.
        EXPECT_FALSE(grid.SetEntryAt(cell, std::make_shared<Piece>()));
        EXPECT_TRUE(log.Contains(cell.ToString()));
        EXPECT_FALSE(grid.GetEntryAt(cell));
        grid.ClearEntryAt(cell);
        std::vector<PiecePtr> group;
        grid.GetAllConnectedNeighborsOf(group, cell);
        EXPECT_THAT(group, IsEmpty());
    }
    // No cell of a short row, but there is room.
    EXPECT_TRUE(grid.SetEntryAt({1, 10}, std::make_shared<Piece>()));
    // The a and the piece just added; none of the refused ones has left a trace.
    EXPECT_EQ(grid.Count(), 2);
}

TEST(HexGrid, GivesACellFreeWhoseEntryWasDestroyed)
{
    struct View : Referable {
        RowCol position;
    };
    HexGrid<Ref<View>> grid;
    // The view dies at the end of each pass, so the second pass fills a cell whose entry no longer
    // exists.
    for (int times = 0; times < 2; ++times) {
        View view;
        grid.SetEntryAt({2, 3}, view);
        EXPECT_TRUE(grid.HasEntryAt({2, 3}));
    }
    EXPECT_FALSE(grid.HasEntryAt({2, 3}));
    // A destroyed entry no longer shows in its cell, but it is counted until the cell is cleared.
    EXPECT_EQ(grid.Count(), 1);
    grid.ClearEntryAt({2, 3});
    EXPECT_EQ(grid.Count(), 0);
}

TEST(HexGrid, FindsTheLowestEntryWhateverChanges)
{
    PieceGrid grid = GridFrom({"a", "bc"});
    // Both b and c are in the lowest row, and the first of them is taken.
    EXPECT_EQ(grid.GetLowestEntry()->name, 'b');
    EXPECT_EQ(grid.GetLowestEntry([](const PiecePtr& piece) { return piece->name != 'b'; })->name, 'c');
    grid.SetEntryAt({3, 0}, std::make_shared<Piece>(RowCol(), 'd'));
    EXPECT_EQ(grid.GetLowestRow(), 3);
    grid.ClearEntryAt({3, 0});
    // Clearing the only entry of the lowest row has to move the lowest row back up, past the empty
    // row 2.
    EXPECT_EQ(grid.GetLowestRow(), 1);
    EXPECT_EQ(grid.GetHighestEntry()->name, 'a');
    grid.ClearAllEntries();
    EXPECT_EQ(grid.GetLowestRow(), 0);
    EXPECT_FALSE(grid.GetLowestEntry());
}

TEST(HexGrid, ListsRingsOfNeighbours)
{
    // Four of the six neighbours of the corner lie outside the grid and are left out.
    EXPECT_THAT(HexGridBase::GetNeighborPositionsOf({0, 0}, 1), ElementsAre(RowCol(0, 1), RowCol(1, 0)));
    const std::vector<RowCol> twoRings = HexGridBase::GetNeighborPositionsOf({4, 5}, 2);
    // The first ring has 6 cells and the second 12.
    ASSERT_EQ(twoRings.size(), 18u);
    for (std::size_t i = 0; i < twoRings.size(); ++i)
        EXPECT_EQ(RowCol::PathDistance({4, 5}, twoRings[i]), i < 6 ? 1 : 2);
    EXPECT_EQ(twoRings[6], RowCol(2, 4)); // the first ring's first cell leads the second ring
    EXPECT_THAT(HexGridBase::GetNeighborPositionsOf(RowCol::INVALID, 2), IsEmpty());

    const PieceGrid grid = GridFrom({"aBc", "De"});
    EXPECT_EQ(Names(grid.GetNeighborsOf(RowCol(0, 1), 1)), "acDe");
    EXPECT_EQ(Names(grid.GetNeighborsOf(RowCol(0, 1), 1, IsLower)), "ace");
    // Members of the group are left out, but D touches both of them and is listed twice.
    EXPECT_EQ(Names(grid.GetNeighborsOfGroup({grid[{0, 1}], grid[{0, 0}]})), "cDeD");
}

TEST(HexGrid, FillsConnectedEntriesDepthFirst)
{
    const PieceGrid grid = GridFrom({"abcd", "eF.g", "h"});
    std::vector<PiecePtr> group;
    grid.GetAllConnectedNeighborsOf(group, {0, 1}, IsLower);
    // From b the search goes to its first neighbour a, on through e to h, and only then back to c,
    // d and g. The F is passed over.
    EXPECT_EQ(Names(group), "baehcdg");
    grid.GetAllConnectedNeighborsOf(group, {0, 1}, AnyEntry(), 9);
    // The grid holds only eight letters, so with nine in the group at least one stands in it
    // twice.
    EXPECT_EQ(group.size(), 9u);

    // The first of a group stands in it twice.
    const auto groups = GridFrom({"ab.C.d"}).GetAllConnectedNeighborGroups(2, IsLower);
    ASSERT_EQ(groups.size(), 2u);
    EXPECT_EQ(Names(groups[0]), "aba");
    // Mind this when counting: the d stands alone, and yet its group has a size of 2.
    EXPECT_EQ(Names(groups[1]), "dd");
}

TEST(HexGrid, FindsWhatHasNoHoldOnTheRoof)
{
    // The b hangs from the a in row 0. The c and d hold each other, but neither is linked to the
    // roof, so both are listed along with the e.
    EXPECT_EQ(Names(GridFrom({"a..", "b..c", "...d", "e"}).GetAllDisconnectedEntries()), "cde");
    // 'B' holds nothing, and nothing holds it.
    EXPECT_EQ(Names(GridFrom({"aC", "B", "d"}).GetAllDisconnectedEntries(IsLower)), "Bd");
}

TEST(HexGrid, FindsFreeRegionsAndTheirHull)
{
    // An empty grid still has the eleven cells of row 0 and the ten of row 1 as one region.
    EXPECT_THAT(PieceGrid().GetAllConnectedEmptySpaceGroups(), ElementsAre(testing::SizeIs(21)));

    // A free cell in the middle, and one more region that the row below joins together.
    const PieceGrid grid = GridFrom({"abcdefghijk", "lm.nopqrst", "uvwxyzabcde"});
    EXPECT_THAT(grid.GetAllConnectedEmptySpaces({1, 2}), ElementsAre(RowCol(1, 2)));
    // The six entries around the free cell, row by row.
    EXPECT_EQ(Names(grid.GetSurroundingHullOf({1, 2}, 2)), "cdmnwx");
    // Starting from an occupied cell, the hull is that entry alone and the free region is empty.
    EXPECT_EQ(Names(grid.GetSurroundingHullOf({0, 0}, 2)), "a");
    EXPECT_THAT(grid.GetAllConnectedEmptySpaces({0, 0}), IsEmpty());
    EXPECT_EQ(grid.GetAllConnectedEmptySpaceGroups().size(), 1u);
}

} // namespace vorpex
