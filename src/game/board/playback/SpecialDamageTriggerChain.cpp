/*
 * Works out when the damage of a special bubble or power-up shot reaches each group in
 * chainActionGroups, and writes that moment into the group's actionTime. ProcessChainTimings is
 * the entry: a landing is timed from zero, while a trigger first has its parent chain processed
 * and then starts at the actionTime of its own origin group. From there each time is the start
 * plus a travel rate times a number of cells or path steps.
 */
#include "game/board/playback/SpecialDamageTriggerChain.h"

#include "core/containers/KESLogger.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/Bubble.h"
#include "engine/bubbles/BubbleChainPath.h"
#include "engine/bubbles/BulletBubble.h"
#include "game/board/BubbleAnimationParameters.h"

#include <algorithm>
#include <cstdlib>

namespace vorpex
{

bool SpecialDamageTriggerChain::Contains(const BoardAction& action) const
{
    return std::any_of(chainActionGroups.begin(), chainActionGroups.end(),
                       [&](const TimingGroupPtr& group) { return group->actionList.Contains(action); });
}

void SpecialDamageTriggerChain::ProcessChainTimings(const BubbleAnimationParameters& parameters)
{
    if (timingProcessed)
        return;
    // Set before the recursion below, so that in a ring of parents the call that comes back
    // returns at the check above instead of recursing without end.
    timingProcessed = true;
    // A landing has no origin group, so it must leave before damageOriginActionGroup is read.
    if (damageOriginAction->kind == BoardActionKind::Land) {
        CalculatePowerUpSpecialDamageTimings(parameters);
        return;
    }
    // The parent goes first because its pass may set the actionTime that is read here. Without a
    // parent the start stays 0.
    if (parentChain) {
        parentChain->ProcessChainTimings(parameters);
        chainStartTime = damageOriginActionGroup->actionTime;
    }
    CalculateTriggerSpecialDamageTimings(parameters);
}

/// Cells that the damage travels to reach a bubble: along its line, or outward in rings.
static int DistanceFrom(const Bubble& special, RowCol position)
{
    // A sideways special in column 3 reaches column 7 after 4 cells, so 4 times the travel rate
    // later.
    switch (special.GetBubbleType()) {
    case BubbleType::SpecialSideways:
        return std::abs(position.col - special.position.col);
    case BubbleType::SpecialUpward:
    case BubbleType::SpecialDownward:
        return std::abs(position.row - special.position.row);
    default:
        return RowCol::PathDistance(special.position, position);
    }
}

void SpecialDamageTriggerChain::CalculateTriggerSpecialDamageTimings(
    const BubbleAnimationParameters& parameters)
{
    const Bubble& special =
        *static_cast<const BoardActionBubbleTrigger&>(*damageOriginAction).bubbleTriggered;
    if (special.GetBubbleType() != BubbleType::SpecialLightning) {
        for (const TimingGroupPtr& group : chainActionGroups)
            group->actionTime =
                chainStartTime + parameters.standardSpecialDamageEffectTravelRate *
                                     static_cast<float>(DistanceFrom(special, group->position));
        return;
    }
    const auto strikes = damageOriginActionGroup->actionList.GetAllOfType<BoardActionBubbleChainPath>();
    if (strikes.empty())
        KESLogger::LogError("Missing Bubble Path Action for Lightning.");
    // A group that lies on no path keeps the actionTime it had. At index 3 of a path it gets the
    // start plus 3 times lightningTravelRate; if several paths hold the position, the last one
    // counts.
    for (const TimingGroupPtr& group : chainActionGroups)
        for (const auto& strike : strikes)
            for (const auto& path : strike->chainPaths)
                if (const int index = path->GetChainIndexOfPoint(group->position); index >= 0)
                    group->actionTime =
                        chainStartTime + parameters.lightningTravelRate * static_cast<float>(index);
}

void SpecialDamageTriggerChain::CalculatePowerUpSpecialDamageTimings(
    const BubbleAnimationParameters& parameters)
{
    const auto& landing = static_cast<const BoardActionBubbleLand&>(*damageOriginAction);
    // Shots of other types leave the times as they are.
    for (const TimingGroupPtr& group : chainActionGroups) {
        if (landing.bulletBubble->GetBulletType() == BulletBubbleType::Laser) // the whole line at once
            group->actionTime = 0;
        if (landing.bulletBubble->GetBulletType() == BulletBubbleType::Radius)
            group->actionTime = parameters.standardSpecialDamageEffectTravelRate *
                                static_cast<float>(RowCol::PathDistance(landing.position, group->position));
    }
}

} // namespace vorpex
