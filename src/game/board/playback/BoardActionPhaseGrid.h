// When which part of a shot's action list plays: groups of actions in cells, cells in grids, one grid for
// each phase of a move.
#pragma once

#include "engine/actions/BoardAction.h"
#include "engine/grid/HexGrid.h"
#include "game/Forward.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace vorpex
{

struct BubblePopupTextEffectEventData;

/// Actions that play together.
class BoardActionTimingGroup
{
public:
    RowCol position;
    BoardActionList actionList;
    float actionTime = 0; // seconds from the start of the group's grid

    explicit BoardActionTimingGroup(RowCol argPosition) : position(argPosition) {}
    std::string ToIndentedString(int indentLevel) const;
};
using TimingGroupPtr = std::shared_ptr<BoardActionTimingGroup>;

/// A group together with the action for which it was found. Empty when there is none.
template <class Action> struct FoundActionGroup {
    TimingGroupPtr group;
    std::shared_ptr<Action> action;
    explicit operator bool() const { return group != nullptr; }
};

/// All groups of one cell, in the order in which they were opened.
class BoardActionPhaseCell
{
public:
    RowCol position;
    std::vector<TimingGroupPtr> actionGroups;

    explicit BoardActionPhaseCell(RowCol argPosition) : position(argPosition) {}
    BoardActionTimingGroup& CreateNextActionGroup();
    BoardActionTimingGroup* GetLastActionGroup() const
    {
        return actionGroups.empty() ? nullptr : actionGroups.back().get();
    }
    void AddActionToNewActionGroup(const BoardActionPtr& action);
    void AddActionToLastActionGroup(const BoardActionPtr& action); // opens one when there is none

    template <class Action>
    FoundActionGroup<Action>
    FindFirstActionGroupWithBoardActionType(const std::function<bool(const Action&)>& filter = {}) const
    {
        for (const TimingGroupPtr& group : actionGroups)
            if (auto action = group->actionList.FindFirstOfType<Action>(
                    [&](const Action& candidate) { return !filter || filter(candidate); }))
                return {group, action};
        return {};
    }
    std::string ToIndentedString(int indentLevel) const;
};
using PhaseCellPtr = std::shared_ptr<BoardActionPhaseCell>;

/// One phase of a move. Kinds of phases derive from it.
class BoardActionPhaseGrid : public HexGrid<PhaseCellPtr>
{
public:
    enum class Kind { TriggerPropagation, Drop, CameraScroll };

    const Kind kind;
    float phaseStartTimeOffset = 0;       // seconds after the shot has landed
    BoardActionList allPhaseBoardActions; // also those that went into no cell

    virtual ~BoardActionPhaseGrid() = default;

    // Sorting. Each action is first asked whether it ends the phase; one that does belongs to the next.

    virtual bool CheckForPhaseDelimiter(const BoardAction& action) const = 0;
    virtual void ParseNextBoardAction(const BoardActionPtr& action);
    /// Invalid phases are dropped and never play.
    virtual bool IsPhaseGridValid() const { return true; }

    // Timing, once all phases are sorted.

    virtual void ProcessMultiPhaseActions(const std::vector<std::shared_ptr<BoardActionPhaseGrid>>&) {}
    virtual void ProcessPhaseActionTimings() = 0;
    /// Seconds until the phase's last animation is over.
    virtual float GetTotalDuration() const = 0;
    virtual std::optional<BubblePopupTextEffectEventData> GetPopupTextEffectEventParams() const;

    /// Makes the cell when it isn't there yet.
    BoardActionPhaseCell& GetCellAt(RowCol position);
    void ForEachActionGroup(const std::function<void(const TimingGroupPtr&)>& action) const;
    float GetLastActionStartTime() const;

    template <class Action>
    FoundActionGroup<Action>
    FindFirstActionGroupWithBoardActionType(const std::function<bool(const Action&)>& filter = {}) const
    {
        for (const PhaseCellPtr& cell : GetEntriesList())
            if (auto found = cell->template FindFirstActionGroupWithBoardActionType<Action>(filter))
                return found;
        return {};
    }
    /// Finds at most one group in each cell.
    template <class Action> std::vector<TimingGroupPtr> FindAllActionGroupsWithBoardActionType() const
    {
        std::vector<TimingGroupPtr> groups;
        for (const PhaseCellPtr& cell : GetEntriesList())
            if (const auto found = cell->template FindFirstActionGroupWithBoardActionType<Action>())
                groups.push_back(found.group);
        return groups;
    }
    /// The first such group of each cell around a position.
    template <class Action> std::vector<TimingGroupPtr> FindActionGroupsAround(RowCol position) const
    {
        std::vector<TimingGroupPtr> groups;
        for (const PhaseCellPtr& cell : GetNeighborsOf(position, 1))
            if (const auto found = cell->template FindFirstActionGroupWithBoardActionType<Action>())
                groups.push_back(found.group);
        return groups;
    }

    virtual std::string ToString() const;

protected:
    BoardActionPhaseGrid(Kind argKind, const BubbleAnimationParameters& parameters)
        : kind(argKind), animParams(parameters)
    {
    }
    std::string CellsToString() const;

    const BubbleAnimationParameters& animParams;
};
using PhaseGridPtr = std::shared_ptr<BoardActionPhaseGrid>;

} // namespace vorpex
