/*
 * Sorts the actions of a chain reaction into cells and timing groups and works out when each group
 * starts. Parsing decides what shares a group, and thus a start time: a trigger or special damage
 * can open a group, and the pops and changes that follow at that cell join it. The timing passes
 * then set starts outward from the landing cell or the firefly's target, along chains of special
 * damage, for paint splashes and for neighbours of pops. The text over the pops reads the finished
 * times, so it has to be requested after the timing.
 */
#include "game/board/playback/PhaseGridTriggerPropagation.h"

#include "core/containers/KESLogger.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/Bubble.h"
#include "engine/bubbles/BubbleEffector.h"
#include "engine/bubbles/BulletBubble.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubbleBoardView.h"
#include "game/board/BubblePopupTextEffect.h"
#include "game/board/playback/ChainDepthGrid.h"
#include "game/board/playback/SpecialDamageTriggerChain.h"

#include <algorithm>

namespace vorpex
{

bool PhaseGridTriggerPropagation::CheckForPhaseDelimiter(const BoardAction& action) const
{
    return action.kind == BoardActionKind::Drop || action.kind == BoardActionKind::ExecuteAfterDrops;
}

float PhaseGridTriggerPropagation::GetTotalDuration() const
{
    return GetLastActionStartTime() + animParams.popDuration;
}

bool PhaseGridTriggerPropagation::IsBegunByFirefly() const
{
    return instigatingAction && instigatingAction->kind == BoardActionKind::ExecuteAfterDrops;
}

std::string PhaseGridTriggerPropagation::ToString() const
{
    return Format("PhaseGridTriggerPropagation\t=======================\nInstigatingAction: {0}\n",
                  instigatingAction ? instigatingAction->ToString() : "") +
           CellsToString();
}

// Sorting.

void PhaseGridTriggerPropagation::ParseNextBoardAction(const BoardActionPtr& action)
{
    BoardActionPhaseGrid::ParseNextBoardAction(action);
    // What follows from an action at the same cell joins the group of that action.
    const auto join = [&](const BubblePtr& bubble) {
        // The cell is found by the bubble's position, so the action starts with whatever group was
        // opened last there.
        GetCellAt(bubble->position).AddActionToLastActionGroup(action);
    };
    const BoardAction& played = *action;
    switch (played.kind) {
    case BoardActionKind::Land:
        instigatingAction = action;
        // The landing opens no group here; its cell serves as the origin of the chain.
        propagationOrigin = static_cast<const BoardActionBubbleLand&>(played).position;
        break;
    case BoardActionKind::ExecuteAfterDrops:
        instigatingAction = action;
        break;
    case BoardActionKind::Trigger:
        ParseTriggerAction(action);
        break;
    case BoardActionKind::Add:
        GetCellAt(static_cast<const BoardActionBubbleAdd&>(played).bubble->position)
            .AddActionToNewActionGroup(action);
        break;
    // The damage is filed under the bubble that takes it. The trigger it causes there joins this
    // group in ParseTriggerAction, so a time set for the damage also moves the trigger and the
    // pop.
    case BoardActionKind::SpecialDamage:
        GetCellAt(static_cast<const BoardActionBubbleSpecialDamage&>(played).takerOfSpecialDamage->position)
            .AddActionToNewActionGroup(action);
        break;
    case BoardActionKind::ChainPath:
        join(static_cast<const BoardActionBubbleChainPath&>(played).originBubble);
        break;
    case BoardActionKind::Pop:
        join(static_cast<const BoardActionBubblePop&>(played).bubble);
        break;
    case BoardActionKind::EffectorRemove:
        join(static_cast<const BoardActionBubbleEffectorRemove&>(played).bubble);
        break;
    case BoardActionKind::EffectorSpread:
        // Filed under the bubble that receives the effector, because playback looks up the view by
        // the cell of the group.
        join(static_cast<const BoardActionBubbleEffectorSpread&>(played).destBubble);
        break;
    case BoardActionKind::ColorChange:
        join(static_cast<const BoardActionBubbleColorChange&>(played).bubbleColorChanged);
        break;
    case BoardActionKind::Morph:
        join(static_cast<const BoardActionBubbleMorph&>(played).bubbleBefore);
        break;
    // These kinds get no group in this phase. There is no default, so a compiler can warn about a
    // kind that is not listed.
    case BoardActionKind::Launch:
    case BoardActionKind::BulletPath:
    case BoardActionKind::Eaten:
    case BoardActionKind::Drop:
    case BoardActionKind::InternalStateChange:
        break;
    }
}

void PhaseGridTriggerPropagation::ParseTriggerAction(const BoardActionPtr& action)
{
    const auto& trigger = static_cast<const BoardActionBubbleTrigger&>(*action);
    BoardActionPhaseCell& cell = GetCellAt(trigger.bubbleTriggered->position);
    const BoardActionTimingGroup* last = cell.GetLastActionGroup();
    // Null when the cell has no group yet or its last group holds no trigger.
    const auto lastTrigger = last ? last->actionList.FindFirstOfType<BoardActionBubbleTrigger>() : nullptr;
    // A power-up shot that turns into a bubble hits its neighbours a second time.
    const bool isRepeated =
        (trigger.triggeredBy == TriggeredBy::NeighborPop || trigger.triggeredBy == TriggeredBy::DirectHit) &&
        lastTrigger && lastTrigger->triggeredBy == trigger.triggeredBy;
    // A trigger by special damage belongs to the damage already filed at this cell. A repeated one
    // must not get a start time of its own either: two direct hits in a row at a cell end up in
    // one group.
    if (trigger.triggeredBy == TriggeredBy::SpecialDamage || isRepeated)
        cell.AddActionToLastActionGroup(action);
    else
        cell.AddActionToNewActionGroup(action);
}

void PhaseGridTriggerPropagation::ProcessMultiPhaseActions(const std::vector<PhaseGridPtr>& allPhaseGrids)
{
    if (!IsBegunByFirefly())
        return;
    // The firefly takes off with the pop of its bubble, in an earlier phase.
    const RowCol position =
        static_cast<const BoardActionBubbleExecuteAfterDrops&>(*instigatingAction).bubbleAffected->position;
    // The search stops at this phase, so a later one is not considered. If no earlier phase
    // triggers a firefly bubble at that cell, the action remains only as this phase's instigator.
    for (const PhaseGridPtr& phase : allPhaseGrids) {
        if (phase.get() == this)
            return;
        // The entry can be null, as not every phase touches the firefly's cell.
        const PhaseCellPtr& cell = phase->GetEntryAt(position);
        if (phase->kind != Kind::TriggerPropagation || !cell ||
            !cell->FindFirstActionGroupWithBoardActionType<BoardActionBubbleTrigger>(
                [](const BoardActionBubbleTrigger& trigger) {
                    return trigger.bubbleTriggered->HasEffectorOfType<BubbleEffectorFirefly>();
                }))
            continue;
        cell->AddActionToLastActionGroup(instigatingAction);
        return;
    }
}

// Timing.

void PhaseGridTriggerPropagation::ProcessPhaseActionTimings()
{
    CalculateColorMatchChainTimings();
    CalculateSpecialDamageTimings();
    CalculateMutationTimings();
    CalculateNeighborPopTimings();
}

/// Of the cells that a firefly may have flown to, the lowest that pops by colour.
static RowCol FindFireflyTarget(const ChainDepthGrid<TimingGroupPtr>& chain)
{
    // The trigger is used without a null check, because each group in the chain was picked for
    // holding one.
    const auto target = chain.GetLowestEntry([](const auto& cell) {
        return cell->content->actionList.template FindFirstOfType<BoardActionBubbleTrigger>()->triggeredBy ==
               TriggeredBy::ColorMatch;
    });
    if (target)
        return target->position;
    KESLogger::LogError("Could not find valid target cell for firefly bubble.");
    // Falls back to the lowest cell, whatever set it off. The chain must not be empty here, which
    // the caller checks with Count().
    return chain.GetLowestEntry()->position;
}

void PhaseGridTriggerPropagation::CalculateColorMatchChainTimings()
{
    ChainDepthGrid<TimingGroupPtr> chain;
    // Triggers by special damage are left out, since CalculateSpecialDamageTimings deals with
    // them. A cell takes part with its first matching group only.
    for (const PhaseCellPtr& cell : GetEntriesList())
        if (const auto found = cell->FindFirstActionGroupWithBoardActionType<BoardActionBubbleTrigger>(
                [](const BoardActionBubbleTrigger& trigger) {
                    return trigger.triggeredBy == TriggeredBy::ColorMatch ||
                           trigger.triggeredBy == TriggeredBy::DirectHit ||
                           trigger.triggeredBy == TriggeredBy::NeighborPop;
                }))
            chain.AddCellAt(cell->position, found.group);

    propagationOrigin = RowCol::INVALID;
    int rootDepth = 0;
    if (instigatingAction && instigatingAction->kind == BoardActionKind::Land) {
        propagationOrigin = static_cast<const BoardActionBubbleLand&>(*instigatingAction).position;
        rootDepth = -1; // the shot's neighbours pop together with it
    } else if (IsBegunByFirefly() && chain.Count() > 0) {
        propagationOrigin = FindFireflyTarget(chain);
    }
    // Without an origin the groups keep the times they have.
    if (propagationOrigin == RowCol::INVALID)
        return;
    // With a chain delay of 0.1, a cell at depth 3 starts at 0.3. The count begins one lower for a
    // landing, so the cells beside the shot start at 0, while the neighbours of a firefly's target
    // wait for one delay.
    chain.CalculateChainDepthFromPosition(propagationOrigin, rootDepth);
    for (const auto& cell : chain.GetEntriesList())
        cell->content->actionTime = animParams.actionChainDelay * static_cast<float>(cell->chainDepth);
}

SpecialDamageTriggerChain* PhaseGridTriggerPropagation::GetChainOf(const Bubble& giver,
                                                                   DamageChains& chains) const
{
    // The giver is identified by its cell: the trigger that set it off there, by a direct hit or
    // by other special damage, stands for its chain.
    const PhaseCellPtr& cell = GetEntryAt(giver.position);
    FoundActionGroup<BoardActionBubbleTrigger> origin;
    if (cell)
        origin = cell->FindFirstActionGroupWithBoardActionType<BoardActionBubbleTrigger>(
            [](const BoardActionBubbleTrigger& trigger) {
                return trigger.triggeredBy == TriggeredBy::DirectHit ||
                       trigger.triggeredBy == TriggeredBy::SpecialDamage;
            });
    // On null the caller leaves the damage out of the chains, so its group is not timed with them.
    if (!origin) {
        KESLogger::LogError(
            "[PhaseGridTriggerPropagation]: Missing action group during SpecialDamage chain processing.");
        return nullptr;
    }
    // Compared by action, so further damage from the same bubble joins the chain already made.
    for (const auto& chain : chains)
        if (chain->damageOriginAction == origin.action)
            return chain.get();
    // Each chain is allocated on its own, so its address stays valid while the vector grows. The
    // caller's powerUpChain and the parentChain links are plain pointers that rely on this.
    SpecialDamageTriggerChain& chain = *chains.emplace_back(std::make_unique<SpecialDamageTriggerChain>());
    chain.damageOriginAction = origin.action;
    chain.damageOriginActionGroup = origin.group;
    return &chain;
}

/// A chain's parent is the one whose damage set off its special bubble.
static void FindParents(const std::vector<std::unique_ptr<SpecialDamageTriggerChain>>& chains)
{
    for (const auto& chain : chains) {
        const BoardAction& origin = *chain->damageOriginAction;
        // Chains begun by a landing or a direct hit are roots and get no parent.
        if (origin.kind != BoardActionKind::Trigger ||
            static_cast<const BoardActionBubbleTrigger&>(origin).triggeredBy != TriggeredBy::SpecialDamage)
            continue;
        // If bomb A damages bomb B, B's trigger joins the damage group in A's chain. B's own chain
        // originates from that same trigger, so the search finds A.
        const auto parent = std::ranges::find_if(
            chains, [&](const auto& other) { return other != chain && other->Contains(origin); });
        if (parent != chains.end())
            chain->parentChain = parent->get();
    }
}

void PhaseGridTriggerPropagation::CalculateSpecialDamageTimings()
{
    DamageChains chains;
    SpecialDamageTriggerChain* powerUpChain = nullptr;
    if (instigatingAction && instigatingAction->kind == BoardActionKind::Land) {
        const BulletBubblePtr& bullet =
            static_cast<const BoardActionBubbleLand&>(*instigatingAction).bulletBubble;
        // Damage from a landed power-up has no giver bubble, so its chain is made in advance, with
        // the landing as its origin.
        if (bullet && bullet->IsPowerUp()) {
            powerUpChain = chains.emplace_back(std::make_unique<SpecialDamageTriggerChain>()).get();
            powerUpChain->damageOriginAction = instigatingAction;
        }
    }
    ForEachActionGroup([&](const TimingGroupPtr& group) {
        const auto damage = group->actionList.FindFirstOfType<BoardActionBubbleSpecialDamage>();
        if (!damage)
            return;
        // Damage without a giver finds a null chain when no power-up has landed, and is skipped.
        if (SpecialDamageTriggerChain* chain = damage->giverOfSpecialDamage
                                                   ? GetChainOf(*damage->giverOfSpecialDamage, chains)
                                                   : powerUpChain)
            chain->chainActionGroups.push_back(group);
    });
    // Parents are looked up by the actions that the chains hold, so all groups must have been
    // collected. They are set before the first chain is timed.
    FindParents(chains);
    for (const auto& chain : chains)
        chain->ProcessChainTimings(animParams);
}

void PhaseGridTriggerPropagation::CalculateMutationTimings()
{
    for (const PhaseCellPtr& cell : GetEntriesList()) {
        const auto paintBomb = cell->FindFirstActionGroupWithBoardActionType<BoardActionBubbleTrigger>(
            [](const BoardActionBubbleTrigger& trigger) {
                return trigger.bubbleTriggered->GetBubbleType() == BubbleType::SpecialPaintBomb;
            });
        if (!paintBomb)
            continue;
        // The colour changes once the bomb has swollen and the paint has travelled: a bomb at 0.4
        // with 0.1 and 0.2 for these gives 0.7. A cell beside two bombs takes its time from the
        // one visited last.
        for (const TimingGroupPtr& splash :
             FindActionGroupsAround<BoardActionBubbleColorChange>(cell->position))
            splash->actionTime = paintBomb.group->actionTime + animParams.popSwellDuration +
                                 animParams.standardSpecialDamageEffectTravelRate;
    }
}

void PhaseGridTriggerPropagation::CalculateNeighborPopTimings()
{
    for (const PhaseCellPtr& cell : GetEntriesList()) {
        const auto found = cell->FindFirstActionGroupWithBoardActionType<BoardActionBubbleTrigger>(
            [](const BoardActionBubbleTrigger& trigger) {
                return trigger.triggeredBy == TriggeredBy::NeighborPop;
            });
        if (!found)
            continue;
        // This can only make a start earlier. With a chain delay of 0.1, a pop at 0.2 pulls a
        // group from 0.5 to 0.3, while a pop at 0.6 leaves it alone.
        for (const TimingGroupPtr& pop : FindActionGroupsAround<BoardActionBubblePop>(cell->position))
            found.group->actionTime =
                std::min(found.group->actionTime, pop->actionTime + animParams.actionChainDelay);
    }
}

// The cheer.

/// Over the middle of the pops, when half of those around it are over.
static BubblePopupTextEffectEventData
GetAveragePositionPopupTextEventData(const std::vector<TimingGroupPtr>& pops)
{
    HexGrid<TimingGroupPtr> popGrid;
    Vector3 sum;
    for (const TimingGroupPtr& pop : pops) {
        popGrid.SetEntry(pop);
        sum += BubbleBoardView::GetWorldPositionForGridCoordinates(pop->position);
    }
    // The caller has made sure that there is a pop to divide by.
    const Vector3 middle = sum / static_cast<float>(pops.size());
    const RowCol middleCell = BubbleBoardView::ConvertWorldPointToGridPos(middle);
    // The middle may fall on a cell without a pop, as in a ring of pops. Its neighbours then
    // decide, and if there are none, the pops found at distance two.
    std::vector<TimingGroupPtr> near = popGrid.GetNeighborsOf(middleCell, 1);
    if (popGrid.HasEntryAt(middleCell))
        near.push_back(popGrid.GetEntryAt(middleCell));
    if (near.empty())
        near = popGrid.GetSurroundingHullOf(middleCell, 2);

    // Starts between 0.2 and 0.6 near the middle give 0.4. With no pop near, the text comes at the
    // start of the phase.
    float delay = 0;
    if (!near.empty()) {
        const auto [first, last] =
            std::ranges::minmax(near, {}, [](const TimingGroupPtr& pop) { return pop->actionTime; });
        delay = (first->actionTime + last->actionTime) / 2;
    }
    // The count covers all the pops, not just those near the middle.
    return {middle, static_cast<int>(pops.size()), delay};
}

std::optional<BubblePopupTextEffectEventData>
PhaseGridTriggerPropagation::GetPopupTextEffectEventParams() const
{
    const std::vector<TimingGroupPtr> pops = FindAllActionGroupsWithBoardActionType<BoardActionBubblePop>();
    // A phase at the end of a turn has no instigating action and so gets no text.
    if (pops.empty() || !instigatingAction)
        return std::nullopt;
    return GetAveragePositionPopupTextEventData(pops);
}

} // namespace vorpex
