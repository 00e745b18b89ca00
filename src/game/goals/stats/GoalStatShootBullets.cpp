/*
 * Counts shots of a required kind or, when the goal names bubbles, the bubbles those shots hit. A
 * shot first has to pass the tests on power-up, colour and bounces; then the goal's settings
 * choose between one per shot, one per bridging shot and one per hit. Hits and bridges are both
 * read from the shot's list of actions, with the landing action telling where the shot came to
 * rest. The power-up and the bubble asked for are drawn once per goal and saved with it.
 */
#include "game/goals/stats/GoalStatShootBullets.h"

#include "core/containers/ArrayExtensions.h"
#include "core/containers/KESLogger.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/Bubble.h"
#include "engine/grid/HexGrid.h"
#include "game/goals/GoalIcons.h"
#include "game/goals/GoalLookAhead.h"
#include "game/session/GoalTriggers.h"

namespace vorpex
{

VORPEX_DATA_ASSET(GoalStatShootBullets);

namespace
{

constexpr std::string_view POWER_UP_TYPE_KEY = "requiredPowerUpType";

/// Those that a direct hit sets off; fireflies and clear bubbles don't react to one.
constexpr BubbleType POSSIBLE_HIT_SPECIAL_BUBBLE_TYPES[] = {
    BubbleType::SpecialRadius, BubbleType::SpecialSideways, BubbleType::SpecialLightning,
    BubbleType::SpecialUpward, BubbleType::SpecialPaintBomb};

/// Whether the match, without the shot itself, falls into several groups of two or more.
bool BridgesGroups(const BoardActionList& actions)
{
    // The landing place is what tells the shot apart from the bubbles it matched, so without one
    // no bridge can be recognised.
    const auto landing = actions.FindFirstOfType<BoardActionBubbleLand>();
    if (!landing)
        return false;
    HexGrid<BubblePtr> matched;
    for (const BoardActionPtr& action : actions) {
        if (action->kind == BoardActionKind::ExecuteAfterDrops) // later matches are the fireflies'
            break;
        // The cast gives null for other actions, which the test below passes over. The shot's own
        // position is left out because it touches every group it joins and would merge them into
        // one.
        const auto* trigger = dynamic_cast<const BoardActionBubbleTrigger*>(action.get());
        if (trigger && trigger->triggeredBy == TriggeredBy::ColorMatch &&
            trigger->bubbleTriggered->IsBasicBubble() &&
            trigger->bubbleTriggered->position != landing->position)
            matched.SetEntry(trigger->bubbleTriggered);
    }
    // A shot that lands between two separate pairs finds two groups and is a bridge. Between a
    // pair and a lone bubble it finds only one group, and is not.
    constexpr int SIZE_OF_A_PAIR = 3; // the grid counts a group's first bubble twice
    return matched.GetAllConnectedNeighborGroups(SIZE_OF_A_PAIR).size() > 1;
}

} // namespace

// The draw.

bool GoalStatShootBullets::RequirementsForAllowingGoalMet() const
{
    return BubbleShotGoalStat::RequirementsForAllowingGoalMet() &&
           hitBubbles.CanBeDrawn(POSSIBLE_HIT_SPECIAL_BUBBLE_TYPES);
}

std::vector<BulletBubbleType> GoalStatShootBullets::PowerUpCandidates() const
{
    std::vector<BulletBubbleType> candidates = GoalLookAhead::GetCurrentValidPowerUpRequirements();
    // Every type but Radius is taken for the laser, so this relies on the look-ahead offering just
    // those two. The flags are compared for equality, not as bits, which is why Any has its own
    // test. With Bomb, Radius stays and Laser goes; with None, nothing stays.
    std::erase_if(candidates, [this](BulletBubbleType type) {
        const auto flag =
            type == BulletBubbleType::Radius ? PowerUpRequirementFlags::Bomb : PowerUpRequirementFlags::Laser;
        return possibleRequiredPowerUps != flag && possibleRequiredPowerUps != PowerUpRequirementFlags::Any;
    });
    return candidates;
}

void GoalStatShootBullets::DrawRequirements()
{
    BubbleShotGoalStat::DrawRequirements();
    hitBubbles.Draw(POSSIBLE_HIT_SPECIAL_BUBBLE_TYPES,
                    "[GoalStatShootBullets]: No valid special bubble types for goal!");
    // Other modes leave requiredPowerUpType as it was; IsRequiredShot, Parameters and ListSaved
    // read it in this mode only.
    if (bulletTypeRequirementMode != BulletTypeRequirementMode::RandomPowerUp)
        return;
    const std::vector<BulletBubbleType> candidates = PowerUpCandidates();
    if (candidates.empty())
        KESLogger::LogError("[GoalStatShootBullets]: Assigning power-up goal with no valid powerup type. "
                            "Defaulting to bomb.");
    // A real type is set even when there are no candidates, as the goal would otherwise go on
    // asking for Invalid. The test also keeps an empty list away from GetRandomElement.
    requiredPowerUpType =
        candidates.empty() ? BulletBubbleType::Radius : ArrayExtensions::GetRandomElement(candidates);
}

// Counting.

int GoalStatShootBullets::AmountFor(const DOVGoalTrigger& trigger)
{
    const auto* shot = TriggerAs<BubbleShotMadeTrigger>(&trigger);
    if (!shot || !IsRequiredShot(*shot))
        return 0;
    // A bridging shot adds at most 1, however many groups it joins. The drawn colour is compared
    // with the shot's own here, not with the bubbles it touches.
    if (requireBridgeGroupsShot) {
        const bool hasColor = hitBubbles.mode != BubbleTypeRequirementMode::BasicColor ||
                              IsShotOfColor(*shot, hitBubbles.color);
        return hasColor && BridgesGroups(shot->resultActions) ? 1 : 0;
    }
    // Without a wanted bubble the shot itself is counted; otherwise one shot that hits three of
    // them adds 3.
    return hitBubbles.mode == BubbleTypeRequirementMode::Any ? 1 : CountHits(*shot);
}

bool GoalStatShootBullets::IsRequiredShot(const BubbleShotMadeTrigger& shot) const
{
    // The drawn type must match exactly, while AnyPowerUp below accepts whatever the shot reports
    // as a power-up.
    if (bulletTypeRequirementMode == BulletTypeRequirementMode::RandomPowerUp &&
        shot.bulletType() != requiredPowerUpType)
        return false;
    if (bulletTypeRequirementMode == BulletTypeRequirementMode::AnyPowerUp && !shot.usedPowerup())
        return false;
    return HasRequiredColorAndBounces(shot);
}

/// A special bubble is hit when the shot sets it off, a coloured one when it matches right beside the shot.
int GoalStatShootBullets::CountHits(const BubbleShotMadeTrigger& shot) const
{
    // May be null. Direct hits count all the same, but a colour match has no place to be beside
    // and gives no hits.
    const auto landing = shot.resultActions.FindFirstOfType<BoardActionBubbleLand>();
    int hits = 0;
    for (const auto& trigger : shot.resultActions.GetAllOfType<BoardActionBubbleTrigger>()) {
        const Bubble& bubble = *trigger->bubbleTriggered;
        // AmountFor handles the mode Any itself, so the second branch stands for a basic colour.
        // If a shot matches five bubbles of the drawn colour and two of them touch its landing
        // place, it has 2 hits.
        const bool isHit = hitBubbles.mode == BubbleTypeRequirementMode::Special
                               ? trigger->triggeredBy == TriggeredBy::DirectHit
                               : trigger->triggeredBy == TriggeredBy::ColorMatch && landing &&
                                     bubble.position.IsNeighborOf(landing->position);
        hits += isHit && hitBubbles.Includes(bubble);
    }
    return hits;
}

// Texts.

std::string GoalStatShootBullets::GetBackingLogicalOpName() const
{
    return hitBubbles.mode == BubbleTypeRequirementMode::Any ? "Shoot X Bullets" : "Hit X Bubbles";
}

std::vector<BubbleGoalStat::Parameter> GoalStatShootBullets::Parameters() const
{
    std::vector<Parameter> parameters = BubbleShotGoalStat::Parameters();
    if (bulletTypeRequirementMode == BulletTypeRequirementMode::RandomPowerUp)
        parameters.push_back({"PowerUp Type", GetFontSpriteTagForBulletType(requiredPowerUpType)});
    AddBulletParameters(parameters);
    if (hitBubbles.mode == BubbleTypeRequirementMode::Special)
        parameters.push_back({"Hit Special BubbleType", hitBubbles.Icon()});
    if (hitBubbles.mode == BubbleTypeRequirementMode::BasicColor)
        parameters.push_back({"Hit Bubble Color", hitBubbles.Icon()});
    return parameters;
}

// Saves.

void GoalStatShootBullets::ListSaved(Saved& save)
{
    BubbleShotGoalStat::ListSaved(save);
    // The same condition as in DrawRequirements: the other modes draw no power-up that would have
    // to be kept.
    if (bulletTypeRequirementMode == BulletTypeRequirementMode::RandomPowerUp)
        save(POWER_UP_TYPE_KEY, requiredPowerUpType, BulletBubbleType{-1});
    List(save, HIT_KEYS, hitBubbles);
}

void GoalStatShootBullets::Describe(FieldVisitor& fields)
{
    BubbleShotGoalStat::Describe(fields);
    fields("hitBubbleTypeRequirementMode", hitBubbles.mode);
    VORPEX_FIELDS(fields, possibleRequiredPowerUps, requireBridgeGroupsShot);
}

} // namespace vorpex
