/*
 * Stores the actions of one phase of a move and answers questions about them. A grid creates its
 * cells on demand, a cell holds timing groups in the order of their creation, and a group holds
 * actions that share one start time. The text methods nest in the same way and give a dump of the
 * whole schedule.
 */
#include "game/board/playback/BoardActionPhaseGrid.h"

#include "game/board/BubblePopupTextEffect.h"
#include "platform/base/Format.h"

#include <algorithm>

namespace vorpex
{

std::string BoardActionTimingGroup::ToIndentedString(int indentLevel) const
{
    const std::string indent(indentLevel, '\t');
    // This first line has no indent because the cell prints it right behind its "Group[i]:" label.
    std::string text = Format("Time:\t{0}\n", actionTime);
    for (const BoardActionPtr& action : actionList)
        text += Format("{0}\t<{1}>{2}\n", indent, action->timeProcessed, action->ToString());
    return text;
}

BoardActionTimingGroup& BoardActionPhaseCell::CreateNextActionGroup()
{
    // The group lives on the heap behind a shared pointer, so the returned reference stays valid
    // when the vector grows.
    return *actionGroups.emplace_back(std::make_shared<BoardActionTimingGroup>(position));
}

void BoardActionPhaseCell::AddActionToNewActionGroup(const BoardActionPtr& action)
{
    CreateNextActionGroup().actionList.Add(action);
}

void BoardActionPhaseCell::AddActionToLastActionGroup(const BoardActionPtr& action)
{
    if (actionGroups.empty())
        CreateNextActionGroup();
    actionGroups.back()->actionList.Add(action);
}

std::string BoardActionPhaseCell::ToIndentedString(int indentLevel) const
{
    const std::string indent(indentLevel, '\t');
    std::string text = Format("{0}Cell{1}:\n", indent, position);
    // Two levels more than the cell: a cell at level 1 puts its groups at 2 and their actions at
    // 3.
    for (std::size_t i = 0; i < actionGroups.size(); ++i)
        text += Format("{0}\tGroup[{1}]: {2}", indent, i, actionGroups[i]->ToIndentedString(indentLevel + 2));
    return text;
}

void BoardActionPhaseGrid::ParseNextBoardAction(const BoardActionPtr& action)
{
    // The sorter replays this list on its copy of the board when the phase ends, so an override
    // has to keep recording actions here.
    allPhaseBoardActions.Add(action);
}

std::optional<BubblePopupTextEffectEventData> BoardActionPhaseGrid::GetPopupTextEffectEventParams() const
{
    return std::nullopt;
}

BoardActionPhaseCell& BoardActionPhaseGrid::GetCellAt(RowCol position)
{
    if (!HasEntryAt(position))
        SetEntry(std::make_shared<BoardActionPhaseCell>(position));
    return *GetEntryAt(position);
}

void BoardActionPhaseGrid::ForEachActionGroup(const std::function<void(const TimingGroupPtr&)>& action) const
{
    for (const PhaseCellPtr& cell : GetEntriesList())
        for (const TimingGroupPtr& group : cell->actionGroups)
            action(group);
}

float BoardActionPhaseGrid::GetLastActionStartTime() const
{
    // Times count from the start of the grid, without phaseStartTimeOffset. Groups at 0.2, 0.5 and
    // 0.3 give 0.5; a grid without groups gives 0.
    float last = 0;
    ForEachActionGroup([&last](const TimingGroupPtr& group) { last = std::max(last, group->actionTime); });
    return last;
}

std::string BoardActionPhaseGrid::CellsToString() const
{
    std::string text;
    for (const PhaseCellPtr& cell : GetEntriesList())
        text += cell->ToIndentedString(1);
    return text;
}

std::string BoardActionPhaseGrid::ToString() const
{
    // Indexed by Kind, so the names must keep the order of that enum: Drop is 1 and picks the
    // second. A new kind needs a name here as well.
    constexpr std::string_view NAMES[] = {"PhaseGridTriggerPropagation", "PhaseGridDrop",
                                          "PhaseGridCameraScroll"};
    return Format("{0} (T: {1})\t=======================\n", NAMES[static_cast<int>(kind)],
                  phaseStartTimeOffset) +
           CellsToString();
}

} // namespace vorpex
