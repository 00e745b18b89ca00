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
    return BubbleGameLogic::instance->ColorDefinitions().GetColorDataForIndex(colorIndex).nameID;
}

bool CanDrawGoalColor()
{
    return !GoalLookAhead::GetCurrentValidBubbleColorRequirements().empty();
}

BubbleColorNameID DrawGoalColor()
{
    return ArrayExtensions::GetRandomElement(GoalLookAhead::GetCurrentValidBubbleColorRequirements());
}

} // namespace

void BubbleShotGoalStat::Describe(FieldVisitor& fields)
{
    BubbleGoalStat::Describe(fields);
    VORPEX_FIELDS(fields, bulletTypeRequirementMode, requireRoofBounce, requireWallBounce);
}

// The shot.

bool BubbleShotGoalStat::RequirementsForAllowingGoalMet() const
{
    switch (bulletTypeRequirementMode) {
    case BulletTypeRequirementMode::Any:
        break;
    case BulletTypeRequirementMode::RandomBasicColor:
        return CanDrawGoalColor();
    case BulletTypeRequirementMode::AnyPowerUp:
    case BulletTypeRequirementMode::RandomPowerUp:
        return !GoalLookAhead::GetCurrentValidPowerUpRequirements().empty();
    }
    return true;
}

void BubbleShotGoalStat::DrawRequirements()
{
    if (bulletTypeRequirementMode == BulletTypeRequirementMode::RandomBasicColor)
        requiredBulletColor = DrawGoalColor();
}

bool BubbleShotGoalStat::IsShotOfColor(const BubbleShotMadeTrigger& argShot, BubbleColorNameID argColor)
{
    const auto* basic = dynamic_cast<const BulletBubbleBasic*>(argShot.launchAction.bubbleLaunched.get());
    return basic && ColorNameOf(basic->colorIndex) == argColor;
}

bool BubbleShotGoalStat::HasRequiredColorAndBounces(const BubbleShotMadeTrigger& argShot) const
{
    if (bulletTypeRequirementMode == BulletTypeRequirementMode::RandomBasicColor &&
        !IsShotOfColor(argShot, requiredBulletColor))
        return false;
    if (!requireRoofBounce && !requireWallBounce)
        return true;
    const auto path = argShot.resultActions.FindFirstOfType<BoardActionBulletBubblePath>();
    if (!path)
        return false;
    const BoardActionBulletBubblePath::Bounces bounces = path->GetNumberOfBounces();
    return (!requireRoofBounce || bounces.numRoofBounces > 0) &&
           (!requireWallBounce || bounces.numWallBounces > 0);
}

void BubbleShotGoalStat::AddBulletParameters(std::vector<Parameter>& argParameters) const
{
    if (bulletTypeRequirementMode == BulletTypeRequirementMode::RandomBasicColor)
        argParameters.push_back({"Bullet Color", GetFontSpriteTagForBubbleColor(requiredBulletColor)});
    if (bulletTypeRequirementMode == BulletTypeRequirementMode::AnyPowerUp) {
        argParameters.push_back({"Bomb PowerUp", GetFontSpriteTagForBulletType(BulletBubbleType::Radius)});
        argParameters.push_back({"Laser PowerUp", GetFontSpriteTagForBulletType(BulletBubbleType::Laser)});
    }
}

// The bubbles.

bool BubbleShotGoalStat::IsOfType(const Bubble& argBubble, BubbleType argType)
{
    return argBubble.GetBubbleType() == argType || argBubble.HasEffectorOfBubbleType(argType) ||
           (argType == BubbleType::ObstacleArmor && IsOfType(argBubble, BubbleType::ObstacleHeavyArmor));
}

BubbleType BubbleShotGoalStat::DrawSpecialType(std::span<const BubbleType> argCandidates,
                                               std::string_view argError)
{
    const std::vector<BubbleType> valid =
        GoalLookAhead::GetCurrentValidSpecialBubbleTypesRequirements(argCandidates);
    if (!valid.empty())
        return ArrayExtensions::GetRandomElement(valid);
    KESLogger::LogError(argError);
    return argCandidates.front();
}

bool BubbleShotGoalStat::RequiredBubbles::Includes(const Bubble& argBubble) const
{
    if (mode == BubbleTypeRequirementMode::BasicColor)
        return argBubble.IsBasicBubble() && ColorNameOf(argBubble.AsBasic()->colorIndex) == color;
    return mode == BubbleTypeRequirementMode::Any || IsOfType(argBubble, specialType);
}

bool BubbleShotGoalStat::RequiredBubbles::CanBeDrawn(std::span<const BubbleType> argCandidates) const
{
    if (mode == BubbleTypeRequirementMode::Special)
        return !GoalLookAhead::GetCurrentValidSpecialBubbleTypesRequirements(argCandidates).empty();
    return mode == BubbleTypeRequirementMode::Any || CanDrawGoalColor();
}

void BubbleShotGoalStat::RequiredBubbles::Draw(std::span<const BubbleType> argCandidates,
                                               std::string_view argErrorWithoutType)
{
    if (mode == BubbleTypeRequirementMode::Special)
        specialType = DrawSpecialType(argCandidates, argErrorWithoutType);
    if (mode == BubbleTypeRequirementMode::BasicColor)
        color = DrawGoalColor();
}

std::string BubbleShotGoalStat::RequiredBubbles::Icon() const
{
    return mode == BubbleTypeRequirementMode::Special ? GetFontSpriteTagForBubbleType(specialType)
                                                      : GetFontSpriteTagForBubbleColor(color);
}

// Saves.

void BubbleShotGoalStat::SaveMyData(KESIStorageWriter& argWriter)
{
    BubbleGoalStat::SaveMyData(argWriter);
    if (bulletTypeRequirementMode == BulletTypeRequirementMode::RandomBasicColor)
        SaveEnum(argWriter, BULLET_COLOR_KEY, requiredBulletColor);
}

void BubbleShotGoalStat::LoadMyData(KESIStorageReader& argReader)
{
    BubbleGoalStat::LoadMyData(argReader);
    if (bulletTypeRequirementMode == BulletTypeRequirementMode::RandomBasicColor)
        LoadEnum(argReader, BULLET_COLOR_KEY, requiredBulletColor);
}

void BubbleShotGoalStat::Save(KESIStorageWriter& argWriter, RequiredBubblesKeys argKeys,
                              const RequiredBubbles& argBubbles)
{
    if (argBubbles.mode == BubbleTypeRequirementMode::Special)
        SaveEnum(argWriter, argKeys.specialType, argBubbles.specialType);
    if (argBubbles.mode == BubbleTypeRequirementMode::BasicColor)
        SaveEnum(argWriter, argKeys.color, argBubbles.color);
}

void BubbleShotGoalStat::Load(KESIStorageReader& argReader, RequiredBubblesKeys argKeys,
                              RequiredBubbles& argBubbles)
{
    if (argBubbles.mode == BubbleTypeRequirementMode::Special)
        LoadEnum(argReader, argKeys.specialType, argBubbles.specialType);
    if (argBubbles.mode == BubbleTypeRequirementMode::BasicColor)
        LoadEnum(argReader, argKeys.color, argBubbles.color);
}

} // namespace vorpex
