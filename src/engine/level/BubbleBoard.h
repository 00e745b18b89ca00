// The model of one level, and of one game in progress: settings, bubbles, and the rules of a move.
//
// A board belongs to one thread at a time. Whoever needs the board as it was before a shot clones it first.
#pragma once

#include "engine/actions/BoardAction.h"
#include "engine/bubbles/Bubble.h"
#include "engine/bubbles/BulletColors.h"
#include "engine/grid/BubbleSpace.h"
#include "engine/grid/HexGrid.h"
#include "engine/level/InstructionPopupType.h"

#include <functional>
#include <map>
#include <set>
#include <string>

namespace vorpex
{

/// How much of a move to play.
enum class MoveMode {
    Aim,  // only the first action, and what it asks for comes back unperformed; a launch changes nothing
    Fire, // everything up to the end of the turn
};

class BubbleBoard : public IVorpexSerializable
{
public:
    static constexpr int DEFAULT_NUM_COLS = 11;
    static constexpr int NUM_COLORS = BulletColors::NUM_COLORS;
    static constexpr int END_ZONE_LIMIT_ROW_COUNT = 11; // rows in the visible window
    /// The window scrolls once the lowest row lies below this one.
    static constexpr int END_ZONE_LIMIT_ROW_INDEX = 10;

    // The level's settings.
    int numCols = DEFAULT_NUM_COLS; // of the even rows; odd rows have one cell fewer
    float shooterToBottomRowDist = 0;
    bool isChallengeLevel = false;
    bool shouldUseOriginalColors = false; // keep the level's colours instead of reassigning them by frequency
    InstructionPopupType instructionPopupType = InstructionPopupType::None;
    int totalBulletsAllowed = -1;                 // -1: not given
    std::vector<BulletBubblePtr> startingBullets; // handed out first, in this order
    int starScore1Override = -1;                  // -1: the scoring rules decide
    int starScore2Override = -1;
    int starScore3Override = -1;

    HexGrid<BubblePtr> bubbleGrid;
    BulletColors bulletColors;

    // What the level design tools keep with a level.
    std::shared_ptr<BubbleBoardAnalysis> cachedAnalysis;
    std::set<std::string> generatorSegmentsUsed;
    int forcedLevelNumber = -1; // -1: none

    BubbleBoard() = default;
    BubbleBoard(int argNumCols, float argShooterToBottomRowDist);
    BubbleBoard(BubbleBoard&&) noexcept = default;
    BubbleBoard& operator=(BubbleBoard&&) noexcept = default;

    /// Back to an empty board with default settings. The draw mode and a pending colour stay.
    void Reset();
    /// A copy with bubbles of its own. It has no analysis, no generator segments and no pending colour.
    BubbleBoard Clone() const;
    /// Like Clone, but reuses an existing board's memory.
    void CloneInto(BubbleBoard& board) const;

    // Cells.

    bool IsValid(RowCol cell) const { return cell.IsValid(numCols); }
    /// Empty for free cells and everything outside. The reference holds until the board changes.
    const BubblePtr& GetBubbleAt(RowCol cell) const { return bubbleGrid.GetEntryAt(cell); }
    const BubblePtr& GetBubbleAt(int row, int col) const { return bubbleGrid.GetEntryAt(row, col); }
    bool HasBubbleAt(RowCol cell) const { return bubbleGrid.HasEntryAt(cell); }
    /// Whether this bubble, or one with the same record, sits at its position.
    bool Contains(const BubblePtr& bubble) const { return bubble && bubbleGrid.Contains(bubble); }
    /// Stores the bubble at its position. One that is invalid for this board is logged; false when there is
    /// no room for it at all.
    bool SetBubble(const BubblePtr& bubble);
    void ClearBubbleAt(RowCol cell) { bubbleGrid.ClearEntryAt(cell); }
    void ClearEntireBoard() { bubbleGrid.ClearAllEntries(); }
    int GetNumBubbles() const { return bubbleGrid.Count(); }
    /// A level is won when none is left.
    int GetNumBubblesWithColor() const;

    // Walks, in the grid's entry order; the action gets a `const BubblePtr&`.

    template <class Action> void ForEachBubble(Action&& action) const { bubbleGrid.ForEachEntry(action); }
    template <class Action> void ForEachVisibleBubble(Action&& action) const
    {
        bubbleGrid.ForEachEntry([&](const BubblePtr& bubble) {
            if (IsPositionVisible(bubble->position))
                action(bubble);
        });
    }
    template <class Action> void ForEachBubbleBasic(Action&& action) const
    {
        bubbleGrid.ForEachEntry([&](const BubblePtr& bubble) {
            if (bubble->IsBasicBubble())
                action(bubble);
        });
    }

    // Queries, in the grid's entry order.

    BubbleList GetAllBubbles() const;
    BubbleList GetAllBasicBubbles() const;
    std::set<BubbleType> GetContainingBubbleTypes() const;
    /// Each colour of a basic bubble once, in the order first met.
    std::vector<int> GetAllUniqueColorsOnBoard(bool visibleOnly) const;
    BubbleList GetAllVisibleBasicBubblesOfColor(int colorIndex) const;

    // Colour groups: connected bubbles that match one colour.

    using BubbleCheck = std::function<bool(const BubblePtr&)>;
    /// The group around a bubble, depth first from there.
    BubbleList GetLargestMatchingColorGroup(RowCol startRowCol, int color,
                                            int maxGroupSize = HexGridBase::NO_SIZE_LIMIT,
                                            const BubbleCheck& additionalConstraintsCheck = {}) const;
    BubbleList GetLargestMatchingVisibleColorGroup(RowCol startRowCol, int color,
                                                   int maxGroupSize = HexGridBase::NO_SIZE_LIMIT) const;
    /// The first bubble stands in its group twice, and counts twice: two touching bubbles make a group of 3.
    std::vector<BubbleList> GetAllColorGroups(int minGroupSize,
                                              const BubbleCheck& additionalConstraintsCheck = {}) const;
    std::vector<BubbleList> GetAllVisibleColorGroups(int minGroupSize) const;
    /// The lowest of equally common colours; 0 without basic bubbles.
    static int GetMostCommonColor(const BubbleList& bubbles);
    int GetMostCommonNeighborColor(RowCol cell) const;
    /// Each colour's rank by frequency, 0 for the most frequent.
    std::map<int, int> GetBubbleColorPriorityMap() const;

    // Dealing, for boosters chosen before the level. Percentages lie between 0 and 100.

    void ConvertBasicBubblesToBombsWithPercentage(int percentToConvert);
    void AddFireFliesToBasicBubblesWithPercentage(int percentToConvert);

    // The window and the shooter, in bubble space.

    Vector2 GetBubbleSpaceBoardTopRowCenter() const;
    Vector2 GetBubbleSpaceShooterOrigin() const;
    Vector2 GetBubbleSpaceShooterOriginForRow(int targetLowestRow) const;
    /// The top edge of the visible window, which is the ceiling for shots once the roof has scrolled away.
    float GetBubbleSpaceBumperHeight() const;
    static float GetBubbleSpaceBumperHeightForRow(int lowestRow);
    bool IsPositionVisible(RowCol position) const;

    // Moves.

    /// Performs an action, usually a launch, and returns what happened, in order. The list belongs to the
    /// board: the next move or aiming preview overwrites it. Copy it to keep it; copies are cheap.
    const BoardActionList& ExecuteBoardAction(BoardActionPtr stateChange, MoveMode mode);
    const BoardActionList& ExecuteBoardActions(const BoardActionList& stateChangeRequests, MoveMode mode);
    /// The next shot's colour, -1 when the board has none. Moves the colour generator on.
    int GetNextBulletColor();

    // Comparing, and the level's text.

    /// Whether both give the same level text.
    bool Equals(const BubbleBoard& other) const;
    /// Compares the bubbles and ignores the settings.
    bool EqualsBoardDataOnly(const BubbleBoard& board) const;
    /// Where A has a bubble that B hasn't.
    static std::vector<RowCol> GetDifferencePositionsBetweenBoards(const BubbleBoard& modelA,
                                                                   const BubbleBoard& modelB);
    /// A picture of the board in letters, for logs.
    std::string ToDetailedString() const;
    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject& dictionary) override;

private:
    BubbleList ChooseBasicBubbles(int percent) const;
    /// Returns an index into `currRequests`.
    int GetNextPrioritizedActionToExecute() const;
    /// False when the request no longer applies; it is dropped then.
    bool PerformAction(int requestIndex);
    /// Requests a drop for each bubble that is no longer connected to the roof.
    void PerformTick();
    void LoadGrid(const JsonArray& rows, const JsonObject& descriptions);
    void LoadBubbleList(const JsonArray& records);

    BoardActionList changesPerformed;
    BoardActionList currRequests;
};

} // namespace vorpex
