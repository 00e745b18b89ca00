// Phases that recolour basic bubbles. Those that need active colours do nothing without any.
#include "engine/RandomPicks.h"
#include "engine/level/BoardEdits.h"
#include "platform/base/Ranges.h"
#include "tools/analysis/ColorGroups.h"
#include "tools/generator/phases/PhaseFamilies.h"

namespace vorpex::GeneratorPhases
{
namespace
{

using ColorCounts = std::array<int, BubbleBoard::NUM_COLORS>;

// Returns a reference, so callers can assign through it. The bubble must be a basic one, since the
// result of AsBasic() is used unchecked.
int& ColorOf(const BubblePtr& basicBubble)
{
    return basicBubble->AsBasic()->colorIndex;
}

int PlaceOfColor(const std::vector<int>& colors, int color)
{
    // A colour that is not in the list yields the size of the list.
    return static_cast<int>(std::ranges::find(colors, color) - colors.begin());
}

ColorCounts CountColors(const BubbleList& bubbles)
{
    ColorCounts counts{};
    // Other kinds of bubble have to be skipped before ColorOf, and at() throws for a colour
    // outside the table.
    for (const BubblePtr& bubble : bubbles)
        if (bubble->IsBasicBubble())
            ++counts.at(ColorOf(bubble));
    return counts;
}

/// `numberOf` gives each cell a number, which counts round and round through the active colours.
void Recolor(BubbleBoard& board, const std::function<int(RowCol)>& numberOf)
{
    const std::vector<int> colors = GetActiveColorList();
    // Without this test the remainder below would divide by zero.
    if (!colors.empty())
        board.ForEachBubbleBasic([&](const BubblePtr& bubble) {
            // With four active colours the number 6 gives 6 % 4 = 2, the third colour. Numbers
            // must not be negative: the size is unsigned, so a negative one would wrap to a huge
            // value first.
            ColorOf(bubble) = colors[numberOf(bubble->position) % colors.size()];
        });
}

void RecolorRandom(BubbleBoard& board)
{
    // With no active colours this is 0, but Recolor then never calls the lambda, so no number is
    // drawn from an empty range.
    const int numColors = static_cast<int>(GetActiveColorList().size());
    Recolor(board, [&](RowCol) { return EngineHost::Current().random.Range(0, numColors); });
}

void RecolorByNeighbors(BubbleBoard& board)
{
    Recolor(board, [&](RowCol cell) { return CountNeighbors(board, cell); });
}

int BlockNumber(RowCol cell, int blockSize)
{
    // Stepping one block across or down raises the number by one, so blocks that share a side
    // differ. With a size of 2, cell (3, 4) gives 1 + 2 = 3 and cell (3, 6) gives 1 + 3 = 4.
    return cell.row / blockSize + cell.col / blockSize;
}

void RecolorByBlocks(BubbleBoard& board, int blockSize)
{
    Recolor(board, [&](RowCol cell) { return BlockNumber(cell, blockSize); });
}

void RecolorRadial(BubbleBoard& board)
{
    // Only a long row has a middle cell.
    const int middleRow = board.bubbleGrid.GetLowestRow() / 2;
    // An odd middle row is moved down by one to reach a long row: a lowest row of 10 gives 5, then
    // 6, while 8 gives 4, which stays.
    const RowCol center(middleRow + middleRow % 2, board.numCols / 2);
    Recolor(board, [&](RowCol cell) { return RowCol::PathDistance(cell, center); });
}

void RecolorAvailable(BubbleBoard& board)
{
    // The old colours are listed before the first bubble changes. Each is replaced by the active
    // colour at the same place, which keeps groups together. With three old and two active
    // colours, the third wraps round and shares with the first.
    const std::vector<int> oldColors = board.GetAllUniqueColorsOnBoard(false);
    Recolor(board, [&](RowCol cell) { return PlaceOfColor(oldColors, ColorOf(board.GetBubbleAt(cell))); });
}

void AlternateLeftColors(BubbleBoard& board)
{
    // The choice is among the colours already on the board, not the active ones.
    const std::vector<int> colors = board.GetAllUniqueColorsOnBoard(false);
    board.ForEachBubbleBasic([&](const BubblePtr& bubble) {
        const BubblePtr& twin = board.GetBubbleAt(MirrorCellOf(board, bubble->position));
        // Only the left half is written and the twin always lies in the right half, so the order
        // of the visits does not matter. The bubble takes the colour listed after its twin's; with
        // a single colour on the board that is the same one.
        if (bubble->position.col < board.numCols / 2 && twin && twin->IsBasicBubble())
            ColorOf(bubble) = colors[(PlaceOfColor(colors, ColorOf(twin)) + 1) % colors.size()];
    });
}

void ColorCheckerboard(BubbleBoard& board)
{
    std::vector<int> colors = GetActiveColorList();
    if (colors.empty())
        return;
    const int blockSize = SelectRandom(std::vector{2, 3, 4});
    const int first = SelectRandom(colors);
    // Taking the first colour out guarantees a different second one. With only one active colour
    // the list is now empty and both are the same.
    std::erase(colors, first);
    const int second = colors.empty() ? first : SelectRandom(colors);
    board.ForEachBubbleBasic([&](const BubblePtr& bubble) {
        ColorOf(bubble) = BlockNumber(bubble->position, blockSize) % 2 == 0 ? first : second;
    });
}

/// Grows ring by ring from a random member to half of the group, but never beyond `maxSize`.
BubbleList GrowPatch(const BubbleBoard& board, const BubbleList& group, std::size_t maxSize)
{
    const auto holds = [](const BubbleList& list, const BubblePtr& bubble) { return Contains(list, bubble); };
    BubbleList patch{SelectRandom(group)};
    // The group must be connected: if a ring added nothing, this loop would not end. Half the
    // group is tested only between rings, so the last ring may go past it, while `maxSize` is
    // checked for every bubble.
    while (patch.size() < std::min(group.size() / 2, maxSize))
        for (const BubblePtr& neighbor : board.bubbleGrid.GetNeighborsOfGroup(patch))
            if (patch.size() < maxSize && holds(group, neighbor) && !holds(patch, neighbor))
                patch.push_back(neighbor);
    return patch;
}

/// Repaints patches of the largest group in the colour that is rarest around them. A group of exactly
/// `maxGroupSize` stays.
void BreakUpLargeColorGroups(BubbleBoard& board, int maxGroupSize)
{
    // A repainted patch may join a neighbouring group into a new large one, and with a single
    // active colour nothing changes at all, so the number of rounds needs a bound.
    constexpr int MAX_PATCHES = 100;
    const std::vector<int> colors = GetActiveColorList();
    for (int i = 0; i < MAX_PATCHES && !colors.empty(); ++i) {
        // The groups are worked out afresh each round because the last repaint changed them. For a
        // maximum of 15 the search asks for groups of 16 or more.
        const ColorGroups groups(board, maxGroupSize + 1);
        if (groups.All().empty())
            return;
        const BubbleList& largest = *std::ranges::max_element(groups.All(), {}, std::ranges::size);
        const BubbleList patch = GrowPatch(board, largest, maxGroupSize);
        ColorCounts counts = CountColors(board.bubbleGrid.GetNeighborsOfGroup(patch));
        // The patch's present colour is charged with the patch's full size. Otherwise it could
        // come out as the rarest, and the repaint would change nothing.
        counts.at(ColorOf(patch.front())) = static_cast<int>(patch.size());
        const int rarest = *std::ranges::min_element(colors, {}, [&](int color) { return counts[color]; });
        for (const BubblePtr& bubble : patch)
            ColorOf(bubble) = rarest;
    }
}

void MergeColors(BubbleBoard& board)
{
    // All decisions rest on the colours before the phase, so one recoloured bubble cannot start a
    // chain through its neighbours.
    const BubbleBoard snapshot = board.Clone();
    board.ForEachBubbleBasic([&](const BubblePtr& bubble) {
        const ColorCounts counts = CountColors(snapshot.bubbleGrid.GetNeighborsOf(bubble->position, 1));
        const int dominant = snapshot.GetMostCommonNeighborColor(bubble->position);
        const int numOwn = counts.at(ColorOf(bubble));
        // Four dominant neighbours outvote one of the bubble's own colour, and two are enough when
        // it has none. Three against one leaves it alone. If the dominant colour is its own, both
        // counts are equal and neither case applies.
        if ((counts[dominant] >= 4 && numOwn <= 1) || (counts[dominant] >= 2 && numOwn == 0))
            ColorOf(bubble) = dominant;
    });
}

} // namespace

std::vector<Phase> ColoringPhases()
{
    // A pointer to a data member can be called through std::function, so &RowCol::row serves as a
    // function that returns a cell's row as its number.
    return {
        {"Recolor", "Random", "RecolorRandom", RecolorRandom,
         "Assigns a random new color to every basic bubble."},
        {"Recolor", "Not Random", "RecolorNotRandom", RecolorByNeighbors,
         "Assigns a new color to ever basic bubble, using the number of neighbors to pick the color."},
        {"Recolor", "Row", "RecolorByRow", With(Recolor, &RowCol::row),
         "Recolor entire board, row by row, using available colors."},
        {"Recolor", "Col", "RecolorByCol", With(Recolor, &RowCol::col),
         "Recolor entire board, column by column, using available colors."},
        {"Recolor", "2x2 Block", "RecolorByRowCol2", With(RecolorByBlocks, 2),
         "Recolor entire board, in blocks of 2x2, using available colors."},
        {"Recolor", "3x3 Block", "RecolorByRowCol3", With(RecolorByBlocks, 3),
         "Recolor entire board, in blocks of 3x3, using available colors."},
        {"Recolor", "Radial", "RecolorRadial", RecolorRadial,
         "Recolor entire board, using concentric circles radiating from the center of the board, using "
         "available colors."},
        {"Recolor", "Available", "RecolorAvailable", RecolorAvailable,
         "Attempts to recolor all basic bubbles, retaining the physical color groupings, but using only the "
         "colors currently toggled On."},
        {"", "Vert. Symmetry Color", "AlternateColorsVerticalSymmetry", AlternateLeftColors,
         "Attempts to recolor only the left half of the board with alternate colors, retaining color "
         "groupings."},
        {"", "Checkerboard", "CheckerboardColoring", ColorCheckerboard,
         "Colors the entire board in a checkerboard-style pattern, chosen randomly from several variations "
         "of patterns."},
        {"Breakup Colors", "Max 15", "BreakUpColors15", With(BreakUpLargeColorGroups, 15),
         "Attempts to break up any single color group of 15 or more bubbles into smaller groups. Depending "
         "on the board and colors available, multiple runs of this phase are sometimes required."},
        {"Breakup Colors", "Max 10", "BreakUpColors10", With(BreakUpLargeColorGroups, 10),
         "Attempts to break up any single color group of 10 or more bubbles into smaller groups. Depending "
         "on the board and colors available, multiple runs of this phase are sometimes required."},
        {"Breakup Colors", "Max 5", "BreakUpColors5", With(BreakUpLargeColorGroups, 5),
         "Attempts to break up any single color group of 5 or more bubbles into smaller groups. Depending on "
         "the board and colors available, multiple runs of this phase are sometimes required."},
        {"", "Merge Colors", "MergeColors", MergeColors,
         "Attempts to recolor any basic bubble into its most common neighbor color if it appears to be an "
         "outlier."},
    };
}

} // namespace vorpex::GeneratorPhases
