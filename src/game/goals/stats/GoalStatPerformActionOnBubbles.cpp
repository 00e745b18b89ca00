/*
 * Turns a shot into a number of popped bubbles, dropped bubbles or broken chains. The shared base
 * draws what the goal asks for, filters the shots and passes those that qualify to
 * GetNumberOfQualifyingActions, which each subclass answers from the shot's actions or score. The
 * list of possible special types serves both the check before the draw and the draw itself, so a
 * change to it affects both.
 */
#include "game/goals/stats/GoalStatPerformActionOnBubbles.h"

#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BubbleEffector.h"
#include "engine/bubbles/BulletBubble.h"
#include "game/goals/GoalIcons.h"
#include "game/goals/GoalLookAhead.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/GoalTriggers.h"

namespace vorpex
{

VORPEX_DATA_ASSET(GoalStatPopBubbles);
VORPEX_DATA_ASSET(GoalStatDropBubbles);
VORPEX_DATA_ASSET(GoalStatBreakChains);

namespace
{

constexpr std::string_view SHOT_TRIGGER_TYPE_KEY = "requiredShotTriggerBubbleType";

constexpr BubbleType POSSIBLE_SHOT_TRIGGER_BUBBLE_TYPES[] = {
    BubbleType::SpecialRadius, BubbleType::SpecialSideways, BubbleType::SpecialLightning,
    BubbleType::SpecialUpward, BubbleType::SpecialFirefly};

// The predicate sees only actions of the wanted kind, because the kind is compared first. The
// static cast depends on that order: no other action class may share the KIND.
template <class Action> int CountActions(const BubbleShotMadeTrigger& shot, const auto& counts)
{
    return static_cast<int>(std::ranges::count_if(shot.resultActions, [&](const BoardActionPtr& action) {
        return action->kind == Action::KIND && counts(static_cast<const Action&>(*action));
    }));
}

} // namespace

bool GoalStatPerformActionOnBubbles::RequirementsForAllowingGoalMet() const
{
    // Asks beforehand for what DrawRequirements will need, so a new drawn value needs its check
    // here too. The trigger types matter only to goals that require a trigger shot.
    return BubbleShotGoalStat::RequirementsForAllowingGoalMet() &&
           bubbles.CanBeDrawn(possibleRequiredSpecialBubbleTypes()) &&
           (!requireSpecialTriggerShot ||
            !GoalLookAhead::GetCurrentValidSpecialBubbleTypesRequirements(POSSIBLE_SHOT_TRIGGER_BUBBLE_TYPES)
                 .empty());
}

void GoalStatPerformActionOnBubbles::DrawRequirements()
{
    BubbleShotGoalStat::DrawRequirements();
    bubbles.Draw(possibleRequiredSpecialBubbleTypes(),
                 "[GoalStatPerformActionOnBubbles]: No valid special bubble types for goal!");
    // ListSaved tests the same flag, so the type is saved for just those goals that draw one.
    if (requireSpecialTriggerShot)
        requiredShotTriggerBubbleType =
            DrawSpecialType(POSSIBLE_SHOT_TRIGGER_BUBBLE_TYPES,
                            "[GoalStatPerformActionOnBubbles]: No valid shot trigger bubble types for goal!");
}

int GoalStatPerformActionOnBubbles::AmountFor(const DOVGoalTrigger& trigger)
{
    const auto* shot = TriggerAs<BubbleShotMadeTrigger>(&trigger);
    // Leaves before the reset below, so triggers other than shots don't disturb a single-shot
    // goal's progress.
    if (!shot)
        return 0;
    // Each shot starts from nothing, even one that IsRequiredShot then turns down. With a target
    // of 5, shots that pop 3 and then 4 don't add up to 7. Once the goal is achieved the reset
    // stops, so a later, weaker shot can't undo it.
    if (requireSingleShot && !IsAchieved())
        ResetProgress();
    return IsRequiredShot(*shot) ? GetNumberOfQualifyingActions(*shot) : 0;
}

bool GoalStatPerformActionOnBubbles::IsRequiredShot(const BubbleShotMadeTrigger& shot) const
{
    // A negative limit turns the test off. With a limit of 2, totals of 1 and 2 pass and 3 fails.
    if (maxShotCount >= 0 && BubbleGameLogic::instance->TotalNumShotsUsed() > maxShotCount)
        return false;
    // Names the two types instead of asking usedPowerup(), as GoalStatShootBullets does for the
    // same mode.
    if (bulletTypeRequirementMode == BulletTypeRequirementMode::AnyPowerUp &&
        shot.bulletType() != BulletBubbleType::Radius && shot.bulletType() != BulletBubbleType::Laser)
        return false;
    // What set the bubble off isn't asked, so one reached by a chain reaction counts as well as
    // one hit directly. A single such bubble is enough.
    const auto setsOffRequiredType = [this](const BoardActionBubbleTrigger& trigger) {
        return IsOfType(*trigger.bubbleTriggered, requiredShotTriggerBubbleType);
    };
    if (requireSpecialTriggerShot && CountActions<BoardActionBubbleTrigger>(shot, setsOffRequiredType) == 0)
        return false;
    return HasRequiredColorAndBounces(shot);
}

std::vector<BubbleGoalStat::Parameter> GoalStatPerformActionOnBubbles::Parameters() const
{
    std::vector<Parameter> parameters = BubbleShotGoalStat::Parameters();
    // The mode Any adds neither picture, as there is no drawn bubble to show.
    if (bubbles.mode == BubbleTypeRequirementMode::Special)
        parameters.push_back({"Special BubbleType", bubbles.Icon()});
    if (bubbles.mode == BubbleTypeRequirementMode::BasicColor)
        parameters.push_back({"Bubble Color", bubbles.Icon()});
    AddBulletParameters(parameters);
    if (requireSpecialTriggerShot)
        parameters.push_back(
            {"Trigger BubbleType", GetFontSpriteTagForBubbleType(requiredShotTriggerBubbleType)});
    // A limit of 1 adds no number to the text, and neither does the unlimited -1.
    if (maxShotCount >= 2)
        parameters.push_back({"Number of Shots", ToText(maxShotCount)});
    return parameters;
}

void GoalStatPerformActionOnBubbles::ListSaved(Saved& save)
{
    BubbleShotGoalStat::ListSaved(save);
    List(save, BUBBLE_KEYS, bubbles);
    if (requireSpecialTriggerShot)
        save(SHOT_TRIGGER_TYPE_KEY, requiredShotTriggerBubbleType, BubbleType::Invalid);
}

void GoalStatPerformActionOnBubbles::Describe(FieldVisitor& fields)
{
    BubbleShotGoalStat::Describe(fields);
    // Named by hand because the name in files differs from the member's. The drawn bubble isn't
    // described here; it belongs to the progress and goes through ListSaved.
    fields("bubbleTypeRequirementMode", bubbles.mode);
    VORPEX_FIELDS(fields, maxShotCount, requireSingleShot, requireSpecialTriggerShot);
}

// Popping.

std::span<const BubbleType> GoalStatPopBubbles::possibleRequiredSpecialBubbleTypes() const
{
    using enum BubbleType;
    static constexpr BubbleType TYPES[] = {SpecialRadius,    SpecialSideways, SpecialLightning, SpecialUpward,
                                           SpecialPaintBomb, SpecialFirefly,  ObstacleClear};
    // The returned span only points at the array, which therefore has to be static: a plain local
    // would be gone when the caller reads it.
    return TYPES;
}

int GoalStatPopBubbles::GetNumberOfQualifyingActions(const BubbleShotMadeTrigger& shot) const
{
    // With no kind to compare, the shot's score already holds the total. The other modes have to
    // look at each popped bubble.
    if (bubbles.mode == BubbleTypeRequirementMode::Any)
        return shot.scoreDataDelta.totalNumPoppedBubbles();
    return CountActions<BoardActionBubblePop>(
        shot, [this](const auto& pop) { return bubbles.Includes(*pop.bubble); });
}

// Dropping.

std::span<const BubbleType> GoalStatDropBubbles::possibleRequiredSpecialBubbleTypes() const
{
    using enum BubbleType;
    static constexpr BubbleType TYPES[] = {ObstacleIron,   ObstacleDiamond, ObstacleBoolean,
                                           ObstacleSponge, ObstacleArmor,   ObstacleClear};
    return TYPES;
}

int GoalStatDropBubbles::GetNumberOfQualifyingActions(const BubbleShotMadeTrigger& shot) const
{
    if (bubbles.mode == BubbleTypeRequirementMode::Any)
        return shot.scoreDataDelta.totalNumDroppedBubbles();
    return CountActions<BoardActionBubbleDrop>(
        shot, [this](const auto& drop) { return bubbles.Includes(*drop.bubbleDropped); });
}

// Breaking chains.

std::span<const BubbleType> GoalStatBreakChains::possibleRequiredSpecialBubbleTypes() const
{
    static constexpr BubbleType TYPES[] = {BubbleType::ObstacleArmor, BubbleType::ObstacleHeavyArmor};
    return TYPES;
}

int GoalStatBreakChains::GetNumberOfQualifyingActions(const BubbleShotMadeTrigger& shot) const
{
    // Armour is an effector on a bubble, so its type is read from the removed effector and the
    // drawn kind is not consulted. A shot that takes off two light layers and a heavy one gives 3.
    return CountActions<BoardActionBubbleEffectorRemove>(shot, [](const auto& removal) {
        const BubbleType type = removal.effector->GetEffectorType();
        return type == BubbleType::ObstacleArmor || type == BubbleType::ObstacleHeavyArmor;
    });
}

} // namespace vorpex
