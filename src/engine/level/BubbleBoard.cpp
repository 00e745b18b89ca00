/*
 * Copies whole boards, answers questions about their colours and groups, and works out which rows
 * are in view. The lowest occupied row sets the bumper height, the bumper height decides
 * IsPositionVisible(), and that in turn filters the visible variants of the colour queries.
 * Removing the lowest bubbles can therefore change which others count as visible. Returned lists
 * share their bubbles with the board, so changing a listed bubble changes the board. CloneInto()
 * copies field by field and Clone() goes through it, so a new field that copies should carry must
 * be added there.
 */
#include "engine/level/BubbleBoard.h"

#include "core/containers/KESLogger.h"
#include "engine/RandomPicks.h"
#include "engine/bubbles/BubbleEffector.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/bubbles/SpecialBubbles.h"
#include "platform/base/Ranges.h"

#include <algorithm>
#include <array>

namespace vorpex
{

BubbleBoard::BubbleBoard(int argNumCols, float argShooterToBottomRowDist)
    : numCols(argNumCols), shooterToBottomRowDist(argShooterToBottomRowDist)
{
}

void BubbleBoard::Reset()
{
    // Starts from a default board, so even the number of columns goes back to its default. Only
    // the two bullet colour settings below survive.
    BubbleBoard fresh;
    fresh.bulletColors.bulletRandomizationMode = bulletColors.bulletRandomizationMode;
    fresh.bulletColors.nextBulletColorOverride = bulletColors.nextBulletColorOverride;
    *this = std::move(fresh);
}

BubbleBoard BubbleBoard::Clone() const
{
    BubbleBoard copy;
    // CloneInto() leaves the target's pending bullet colour alone, so the copy has that of a new
    // board, not this one's.
    CloneInto(copy);
    return copy;
}

void BubbleBoard::CloneInto(BubbleBoard& board) const
{
    board.numCols = numCols;
    board.shooterToBottomRowDist = shooterToBottomRowDist;
    board.isChallengeLevel = isChallengeLevel;
    board.shouldUseOriginalColors = shouldUseOriginalColors;
    board.instructionPopupType = instructionPopupType;
    board.totalBulletsAllowed = totalBulletsAllowed;
    board.forcedLevelNumber = forcedLevelNumber;
    board.starScore1Override = starScore1Override;
    board.starScore2Override = starScore2Override;
    board.starScore3Override = starScore3Override;

    // Solvers clone into the same board over and over. Its bubbles serve again unless something still holds
    // them.
    board.changesPerformed.Clear();
    BubbleList spares = board.bubbleGrid.TakeAllEntries();
    for (const BubblePtr& bubble : bubbleGrid.GetEntriesList()) {
        BubblePtr copy;
        if (!spares.empty()) {
            copy = std::move(spares.back());
            spares.pop_back();
        }
        // A count of 1 means that nobody but this pointer holds the spare, so overwriting it can't
        // change a bubble seen elsewhere. With no spare left the pointer is null, its count is 0,
        // and the test ends before the dereference. A spare that can't take on the other bubble's
        // form is dropped for a fresh clone.
        if (copy.use_count() != 1 || !copy->TryBecomeCopyOf(*bubble))
            copy = bubble->Clone();
        board.bubbleGrid.SetEntry(std::move(copy));
    }

    board.startingBullets.clear();
    for (const BulletBubblePtr& bullet : startingBullets)
        board.startingBullets.push_back(bullet->Clone());

    // The assignment below would overwrite the target's pending colour, so it is saved first and
    // put back after.
    const int pendingColor = board.bulletColors.nextBulletColorOverride;
    board.bulletColors = bulletColors;
    board.bulletColors.nextBulletColorOverride = pendingColor;
}

bool BubbleBoard::SetBubble(const BubblePtr& bubble)
{
    // The check only writes to the log. The call goes on to the grid, whose answer is returned.
    if (!IsValid(bubble->position))
        KESLogger::LogErrorFormat("Attempting to set bubble at invalid position for this board: {0}",
                                  bubble->position);
    return bubbleGrid.SetEntry(bubble);
}

int BubbleBoard::GetNumBubblesWithColor() const
{
    return static_cast<int>(std::ranges::count_if(
        bubbleGrid.GetEntriesList(), [](const BubblePtr& bubble) { return bubble->HasColor(); }));
}

BubbleList BubbleBoard::GetAllBubbles() const
{
    const auto bubbles = bubbleGrid.GetEntriesList();
    return {bubbles.begin(), bubbles.end()};
}

BubbleList BubbleBoard::GetAllBasicBubbles() const
{
    BubbleList basics;
    ForEachBubbleBasic([&](const BubblePtr& bubble) { basics.push_back(bubble); });
    return basics;
}

std::set<BubbleType> BubbleBoard::GetContainingBubbleTypes() const
{
    std::set<BubbleType> types;
    ForEachBubble([&](const BubblePtr& bubble) {
        types.insert(bubble->GetBubbleType());
        // Effectors count as types of their own: an armoured bubble adds both its own type and
        // that of the armour.
        for (const BubbleEffectorPtr& effector : bubble->effectors)
            types.insert(effector->GetEffectorType());
    });
    return types;
}

std::vector<int> BubbleBoard::GetAllUniqueColorsOnBoard(bool visibleOnly) const
{
    std::vector<int> colors;
    for (const BubblePtr& bubble : bubbleGrid.GetEntriesList())
        if (const BubbleBasic* basic = bubble->AsBasic();
            basic && !vorpex::Contains(colors, basic->colorIndex) &&
            (!visibleOnly || IsPositionVisible(basic->position)))
            colors.push_back(basic->colorIndex);
    return colors;
}

BubbleList BubbleBoard::GetAllVisibleBasicBubblesOfColor(int colorIndex) const
{
    BubbleList found;
    ForEachVisibleBubble([&](const BubblePtr& bubble) {
        if (const BubbleBasic* basic = bubble->AsBasic(); basic && basic->colorIndex == colorIndex)
            found.push_back(bubble);
    });
    return found;
}

BubbleList BubbleBoard::GetLargestMatchingColorGroup(RowCol startRowCol, int color, int maxGroupSize,
                                                     const BubbleCheck& additionalConstraintsCheck) const
{
    BubbleList group;
    bubbleGrid.GetAllConnectedNeighborsOf(
        group, startRowCol,
        [&](const BubblePtr& bubble) {
            // An empty additionalConstraintsCheck means no further condition, and calling it would
            // throw.
            return bubble->MatchesWithColors({color}) &&
                   (!additionalConstraintsCheck || additionalConstraintsCheck(bubble));
        },
        maxGroupSize);
    return group;
}

BubbleList BubbleBoard::GetLargestMatchingVisibleColorGroup(RowCol startRowCol, int color,
                                                            int maxGroupSize) const
{
    // Visibility is part of the search condition, not a filter on the finished group, so
    // maxGroupSize isn't used up by hidden bubbles.
    return GetLargestMatchingColorGroup(startRowCol, color, maxGroupSize, [this](const BubblePtr& bubble) {
        return IsPositionVisible(bubble->position);
    });
}

std::vector<BubbleList> BubbleBoard::GetAllColorGroups(int minGroupSize,
                                                       const BubbleCheck& additionalConstraintsCheck) const
{
    std::vector<BubbleList> groups;
    // One mark for each cell down to the lowest row, in a flat list: row 2, column 3 is at 2 *
    // NUM_COLUMNS + 3. The lambda returns the proxy of vector<bool>, so assigning to markOf()
    // writes into the list.
    std::vector<bool> isGrouped((bubbleGrid.GetLowestRow() + 1) * HexGridBase::NUM_COLUMNS);
    const auto markOf = [&](const BubblePtr& bubble) {
        return isGrouped[bubble->position.row * HexGridBase::NUM_COLUMNS + bubble->position.col];
    };
    for (const BubblePtr& first : bubbleGrid.GetEntriesList()) {
        const BubbleBasic* basic = first->AsBasic();
        if (!basic || markOf(first))
            continue;
        BubbleList group = GetLargestMatchingColorGroup(
            first->position, basic->colorIndex, HexGridBase::NO_SIZE_LIMIT, additionalConstraintsCheck);
        // The start bubble joins by hand, so it counts towards minGroupSize.
        group.push_back(first);
        // Marking comes before the size check, so that members of a group that is too small don't
        // start the same search again.
        for (const BubblePtr& member : group)
            markOf(member) = true;
        if (static_cast<int>(group.size()) >= minGroupSize)
            groups.push_back(std::move(group));
    }
    return groups;
}

std::vector<BubbleList> BubbleBoard::GetAllVisibleColorGroups(int minGroupSize) const
{
    return GetAllColorGroups(minGroupSize,
                             [this](const BubblePtr& bubble) { return IsPositionVisible(bubble->position); });
}

int BubbleBoard::GetMostCommonColor(const BubbleList& bubbles)
{
    std::array<int, NUM_COLORS> counts{};
    for (const BubblePtr& bubble : bubbles)
        if (const BubbleBasic* basic = bubble->AsBasic();
            basic && basic->colorIndex >= 0 && basic->colorIndex < NUM_COLORS)
            ++counts[basic->colorIndex];
    // The first of equal maxima wins: counts of 2, 5, 5 give colour 1. With no basic bubbles all
    // counts are 0 and the result is colour 0, so callers can't tell that case from a real answer.
    return static_cast<int>(std::ranges::max_element(counts) - counts.begin());
}

int BubbleBoard::GetMostCommonNeighborColor(RowCol cell) const
{
    return GetMostCommonColor(bubbleGrid.GetNeighborsOf(cell, 1));
}

std::map<int, int> BubbleBoard::GetBubbleColorPriorityMap() const
{
    std::array<int, NUM_COLORS> counts{};
    ForEachBubbleBasic([&](const BubblePtr& bubble) {
        // The bool adds 1 or 0, so a basic bubble that doesn't have its colour at the moment isn't
        // counted.
        if (const int color = bubble->AsBasic()->colorIndex; color >= 0 && color < NUM_COLORS)
            counts[color] += bubble->HasColor();
    });
    std::vector<int> colors;
    for (int color = 0; color < NUM_COLORS; ++color)
        if (counts[color] > 0)
            colors.push_back(color);
    // Equally frequent colours stay in this order, so that a reloaded board ranks them alike.
    std::ranges::stable_sort(colors, std::greater(), [&](int color) { return counts[color]; });
    std::map<int, int> ranks;
    for (const int color : colors)
        ranks.emplace(color, static_cast<int>(ranks.size()));
    return ranks;
}

BubbleList BubbleBoard::ChooseBasicBubbles(int percent) const
{
    BubbleList basics = GetAllBasicBubbles();
    const float share = static_cast<float>(std::clamp(percent, 0, 100)) / 100.0f;
    // The fraction is cut off: 25 percent of 10 bubbles gives 2. The clamp keeps the count within
    // the list, so resize() below never adds null pointers.
    const int count = static_cast<int>(share * static_cast<float>(basics.size()));
    // Shuffling before the cut is what makes the choice random.
    Shuffle(basics);
    basics.resize(count);
    return basics;
}

void BubbleBoard::ConvertBasicBubblesToBombsWithPercentage(int percentToConvert)
{
    for (const BubblePtr& bubble : ChooseBasicBubbles(percentToConvert)) {
        // The chosen list still holds the bubble after it leaves the board, so its position can be
        // read for the bomb.
        ClearBubbleAt(bubble->position);
        SetBubble(std::make_shared<BubbleSpecialRadius>(bubble->position));
    }
}

void BubbleBoard::AddFireFliesToBasicBubblesWithPercentage(int percentToConvert)
{
    // No SetBubble() is needed, because the list points at the board's own bubbles.
    for (const BubblePtr& bubble : ChooseBasicBubbles(percentToConvert))
        bubble->AddEffector(std::make_shared<BubbleEffectorFirefly>());
}

Vector2 BubbleBoard::GetBubbleSpaceBoardTopRowCenter() const
{
    return ConvertGridPositionToBubbleSpace({0, numCols / 2});
}

Vector2 BubbleBoard::GetBubbleSpaceShooterOrigin() const
{
    return GetBubbleSpaceShooterOriginForRow(bubbleGrid.GetLowestRow());
}

Vector2 BubbleBoard::GetBubbleSpaceShooterOriginForRow(int targetLowestRow) const
{
    const float x = GetBubbleSpaceBoardTopRowCenter().x;
    // Both branches come to the bumper height plus (shooterToBottomRowDist +
    // END_ZONE_LIMIT_ROW_INDEX) rows. Shooter and bumper thus move together, and a change here
    // needs the same change in GetBubbleSpaceBumperHeightForRow().
    if (targetLowestRow > END_ZONE_LIMIT_ROW_INDEX)
        return {x, (shooterToBottomRowDist + targetLowestRow) * VERT_ROW_OFFSET_BUBBLE_SPACE};
    return {x, (shooterToBottomRowDist + END_ZONE_LIMIT_ROW_INDEX) * VERT_ROW_OFFSET_BUBBLE_SPACE -
                   VERT_ROW_OFFSET_BUBBLE_SPACE};
}

float BubbleBoard::GetBubbleSpaceBumperHeight() const
{
    return GetBubbleSpaceBumperHeightForRow(bubbleGrid.GetLowestRow());
}

float BubbleBoard::GetBubbleSpaceBumperHeightForRow(int lowestRow)
{
    const int rowsHidden = lowestRow - END_ZONE_LIMIT_ROW_INDEX;
    // With the lowest row 3 below the limit the height is 3 rows. At the limit or above it is
    // fixed at -1 row, which leaves row 0 in view.
    return (rowsHidden > 0 ? rowsHidden : -1) * VERT_ROW_OFFSET_BUBBLE_SPACE;
}

bool BubbleBoard::IsPositionVisible(RowCol position) const
{
    constexpr float TOLERANCE = 0.05f;
    // The tolerance lets the row exactly at the bumper's height count as visible despite rounding.
    // At a height of 3 rows, row 3 is visible and row 2 is not.
    return GetBubbleSpaceBumperHeight() < position.row * VERT_ROW_OFFSET_BUBBLE_SPACE + TOLERANCE;
}

int BubbleBoard::GetNextBulletColor()
{
    // Passing false includes the colours of bubbles that are out of view.
    return bulletColors.GetNext(GetAllUniqueColorsOnBoard(false), startingBullets);
}

bool BubbleBoard::EqualsBoardDataOnly(const BubbleBoard& board) const
{
    // Takes the deeper of the two boards, so that extra rows on either side are noticed.
    const int lowestRow = std::max(bubbleGrid.GetLowestRow(), board.bubbleGrid.GetLowestRow());
    for (int row = 0; row <= lowestRow; ++row) {
        for (int col = 0; col < board.numCols; ++col) {
            const BubblePtr& own = GetBubbleAt(row, col);
            const BubblePtr& other = board.GetBubbleAt(row, col);
            // Two empty cells are equal, and one empty cell is a difference. Equals() runs only
            // when both bubbles exist.
            if (own ? !other || !own->Equals(*other) : other != nullptr)
                return false;
        }
    }
    return true;
}

std::vector<RowCol> BubbleBoard::GetDifferencePositionsBetweenBoards(const BubbleBoard& modelA,
                                                                     const BubbleBoard& modelB)
{
    std::vector<RowCol> differences;
    // Only modelA's bubbles are looked at. A cell that is empty there isn't reported even if
    // modelB has a bubble in it; swapping the arguments finds those.
    for (const BubblePtr& bubble : modelA.bubbleGrid.GetEntriesList())
        if (!modelB.Contains(bubble))
            differences.push_back(bubble->position);
    return differences;
}

std::string BubbleBoard::ToDetailedString() const
{
    if (GetNumBubbles() == 0)
        return "<empty board>";
    // The letter follows the enum's numeric value: type 2 prints as 'C'. Reordering BubbleType
    // changes the output.
    const auto letterOf = [](BubbleType type) { return static_cast<char>('A' + static_cast<int>(type)); };
    std::string picture;
    for (int row = 0; row <= bubbleGrid.GetLowestRow(); ++row) {
        picture += Format("\n{0,2}: ", row);
        if (RowCol(row, 0).IsRowShort())
            picture += ' ';
        for (RowCol cell(row, 0); IsValid(cell); ++cell.col) {
            const BubblePtr& bubble = GetBubbleAt(cell);
            if (!bubble)
                picture += ' ';
            else if (!bubble->effectors.empty())
                picture += letterOf(bubble->effectors.back()->GetEffectorType());
            else if (const BubbleBasic* basic = bubble->AsBasic())
                picture += std::to_string(basic->colorIndex).front();
            else
                picture += letterOf(bubble->GetBubbleType());
            picture += ' ';
        }
    }
    return picture;
}

} // namespace vorpex
