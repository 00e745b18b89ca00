/*
 * Holds what statistics about shots share: conditions on the bullet, on its bounces and on the
 * bubbles it meets. A template sets the modes. Before a goal is given, the checks ask
 * GoalLookAhead whether something suitable lies ahead, and the draw then picks from the same
 * lists. Drawn values are saved, compared with later shots and shown as icons in the goal's text.
 */
#include "game/goals/stats/BubbleShotGoalStat.h"

#include "core/containers/ArrayExtensions.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/Bubble.h"
#include "engine/bubbles/BulletBubble.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/goals/GoalIcons.h"
#include "game/goals/GoalLookAhead.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/GoalTriggers.h"

namespace vorpex
{
namespace
{

constexpr std::string_view BULLET_COLOR_KEY = "requiredBulletColor";

/// In the level that is being played.
BubbleColorNameID ColorNameOf(int colorIndex)
{
    // An index has a meaning only through the definitions of the level in play, so goals compare
    // and save the colour's name instead.
    return BubbleGameLogic::instance->ColorDefinitions().GetColorDataForIndex(colorIndex).nameID;
}

bool CanDrawGoalColor()
{
    return !GoalLookAhead::GetCurrentValidBubbleColorRequirements().empty();
}

BubbleColorNameID DrawGoalColor()
{
    // Needs a list that is not empty, which CanDrawGoalColor establishes beforehand.
    return ArrayExtensions::GetRandomElement(GoalLookAhead::GetCurrentValidBubbleColorRequirements());
}

} // namespace

// The shot.

bool BubbleShotGoalStat::RequirementsForAllowingGoalMet() const
{
    switch (bulletTypeRequirementMode) {
    case BulletTypeRequirementMode::Any:
        break;
    case BulletTypeRequirementMode::RandomBasicColor:
        return CanDrawGoalColor();
    // Both modes need at least one power-up on offer, so neither is allowed while the highest
    // unlocked level is 8 or lower.
    case BulletTypeRequirementMode::AnyPowerUp:
    case BulletTypeRequirementMode::RandomPowerUp:
        return !GoalLookAhead::GetCurrentValidPowerUpRequirements().empty();
    }
    return true;
}

void BubbleShotGoalStat::DrawRequirements()
{
    // RandomPowerUp draws nothing here, as this class has no field for a required power-up.
    if (bulletTypeRequirementMode == BulletTypeRequirementMode::RandomBasicColor)
        requiredBulletColor = DrawGoalColor();
}

bool BubbleShotGoalStat::IsShotOfColor(const BubbleShotMadeTrigger& shot, BubbleColorNameID color)
{
    const auto* basic = dynamic_cast<const BulletBubbleBasic*>(shot.launchAction.bubbleLaunched.get());
    return basic && ColorNameOf(basic->colorIndex) == color;
}

bool BubbleShotGoalStat::HasRequiredColorAndBounces(const BubbleShotMadeTrigger& shot) const
{
    // Only the colour mode is tested. In the power-up modes any bullet passes this point, so the
    // caller has to check its type.
    if (bulletTypeRequirementMode == BulletTypeRequirementMode::RandomBasicColor &&
        !IsShotOfColor(shot, requiredBulletColor))
        return false;
    // Leaves before the path is looked up, so a shot without a path action still passes when no
    // bounce is asked for.
    if (!requireRoofBounce && !requireWallBounce)
        return true;
    const auto path = shot.resultActions.FindFirstOfType<BoardActionBulletBubblePath>();
    if (!path)
        return false;
    const BoardActionBulletBubblePath::Bounces bounces = path->GetNumberOfBounces();
    // With both flags set, the shot needs one bounce of each kind: two wall bounces and no roof
    // bounce fail.
    return (!requireRoofBounce || bounces.numRoofBounces > 0) &&
           (!requireWallBounce || bounces.numWallBounces > 0);
}

void BubbleShotGoalStat::AddBulletParameters(std::vector<Parameter>& parameters) const
{
    if (bulletTypeRequirementMode == BulletTypeRequirementMode::RandomBasicColor)
        parameters.push_back({"Bullet Color", GetFontSpriteTagForBubbleColor(requiredBulletColor)});
    // The text names both power-ups, so this mode fills two placeholders, bomb first. Swapping the
    // lines would swap the icons in the text.
    if (bulletTypeRequirementMode == BulletTypeRequirementMode::AnyPowerUp) {
        parameters.push_back({"Bomb PowerUp", GetFontSpriteTagForBulletType(BulletBubbleType::Radius)});
        parameters.push_back({"Laser PowerUp", GetFontSpriteTagForBulletType(BulletBubbleType::Laser)});
    }
}

// The bubbles.

bool BubbleShotGoalStat::IsOfType(const Bubble& bubble, BubbleType type)
{
    // Heavy armour meets a goal for armour, but plain armour does not meet one for heavy armour.
    // The recursion ends after one step, because the heavy type does not ask again.
    return bubble.GetBubbleType() == type || bubble.HasEffectorOfBubbleType(type) ||
           (type == BubbleType::ObstacleArmor && IsOfType(bubble, BubbleType::ObstacleHeavyArmor));
}

BubbleType BubbleShotGoalStat::DrawSpecialType(std::span<const BubbleType> candidates, std::string_view error)
{
    const std::vector<BubbleType> valid =
        GoalLookAhead::GetCurrentValidSpecialBubbleTypesRequirements(candidates);
    if (!valid.empty())
        return ArrayExtensions::GetRandomElement(valid);
    KESLogger::LogError(error);
    // The list of candidates must not be empty, since front() of an empty span is undefined. The
    // goal still gets a real type for its text and its save.
    return candidates.front();
}

bool BubbleShotGoalStat::RequiredBubbles::Includes(const Bubble& bubble) const
{
    // IsBasicBubble has to come first, because the colour index is read through AsBasic. The names
    // are compared, as the same index may be another colour in another level.
    if (mode == BubbleTypeRequirementMode::BasicColor)
        return bubble.IsBasicBubble() && ColorNameOf(bubble.AsBasic()->colorIndex) == color;
    return mode == BubbleTypeRequirementMode::Any || IsOfType(bubble, specialType);
}

bool BubbleShotGoalStat::RequiredBubbles::CanBeDrawn(std::span<const BubbleType> candidates) const
{
    if (mode == BubbleTypeRequirementMode::Special)
        return !GoalLookAhead::GetCurrentValidSpecialBubbleTypesRequirements(candidates).empty();
    // Any draws nothing and is always possible, which leaves BasicColor to depend on the colours
    // ahead.
    return mode == BubbleTypeRequirementMode::Any || CanDrawGoalColor();
}

void BubbleShotGoalStat::RequiredBubbles::Draw(std::span<const BubbleType> candidates,
                                               std::string_view errorWithoutType)
{
    // Call CanBeDrawn with the same candidates first: it tests the very lists that are drawn from
    // here.
    if (mode == BubbleTypeRequirementMode::Special)
        specialType = DrawSpecialType(candidates, errorWithoutType);
    if (mode == BubbleTypeRequirementMode::BasicColor)
        color = DrawGoalColor();
}

std::string BubbleShotGoalStat::RequiredBubbles::Icon() const
{
    return mode == BubbleTypeRequirementMode::Special ? GetFontSpriteTagForBubbleType(specialType)
                                                      : GetFontSpriteTagForBubbleColor(color);
}

// Saves.

void BubbleShotGoalStat::ListSaved(Saved& save)
{
    BubbleGoalStat::ListSaved(save);
    // The mode decides whether the key is used at all, so it must be set before this runs.
    if (bulletTypeRequirementMode == BulletTypeRequirementMode::RandomBasicColor)
        save(BULLET_COLOR_KEY, requiredBulletColor, BubbleColorNameID{-1});
}

void BubbleShotGoalStat::List(Saved& save, RequiredBubblesKeys keys, RequiredBubbles& bubbles)
{
    // The caller supplies the keys, so a statistic with more than one set of bubbles can keep them
    // apart under different names.
    if (bubbles.mode == BubbleTypeRequirementMode::Special)
        save(keys.specialType, bubbles.specialType, BubbleType::Invalid);
    if (bubbles.mode == BubbleTypeRequirementMode::BasicColor)
        save(keys.color, bubbles.color, BubbleColorNameID{-1});
}

void BubbleShotGoalStat::Describe(FieldVisitor& fields)
{
    BubbleGoalStat::Describe(fields);
    // Only the template's settings are described. The drawn colour belongs to the single goal and
    // goes through ListSaved.
    VORPEX_FIELDS(fields, bulletTypeRequirementMode, requireRoofBounce, requireWallBounce);
}

} // namespace vorpex
