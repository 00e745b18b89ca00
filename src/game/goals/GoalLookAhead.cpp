/*
 * Works out which bubble types, colours and power-ups a new goal may ask for. Types and colours
 * share one test, which asks the session about a window of levels, while power-ups depend on the
 * level number alone. BubbleShotGoalStat uses the lists to decide whether a goal is allowed, and
 * draws its types and colours from them.
 */
#include "game/goals/GoalLookAhead.h"

#include "engine/bubbles/BulletBubble.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/session/BubbleGameLogic.h"

namespace vorpex::GoalLookAhead
{

static bool IsInMostLevelsAhead(const auto& isInLevel)
{
    // The window includes the highest unlocked level itself: with index 20 it covers the indexes
    // 20 to 29.
    const int first = BubbleGameLogic::instance->HighestUnlockedLevelIndex();
    int count = 0;
    for (int levelIndex = first; levelIndex < first + NUM_LEVELS_TO_CHECK; ++levelIndex)
        count += isInLevel(levelIndex);
    // Five levels of the ten are not enough, six are.
    return count > MIN_OCCURRENCE_COUNT;
}

std::vector<BubbleType> GetCurrentValidSpecialBubbleTypesRequirements(std::span<const BubbleType> candidates)
{
    BubbleGameLogic& session = *BubbleGameLogic::instance;
    std::vector<BubbleType> valid;
    for (const BubbleType type : candidates) {
        const auto isInLevel = [&](int levelIndex) {
            const std::set<BubbleType>& types = session.GetBubbleTypesForLevel(levelIndex);
            // Must agree with BubbleShotGoalStat::IsOfType, which lets heavy armour count for an
            // armour goal.
            return types.contains(type) ||
                   (type == BubbleType::ObstacleArmor && types.contains(BubbleType::ObstacleHeavyArmor));
        };
        // The unlock test comes first, so no levels are looked through for a type that the player
        // has not met.
        if (session.HasBubbleTypeBeenUnlocked(type) && IsInMostLevelsAhead(isInLevel))
            valid.push_back(type);
    }
    return valid;
}

std::vector<BubbleColorNameID> GetCurrentValidBubbleColorRequirements()
{
    BubbleGameLogic& session = *BubbleGameLogic::instance;
    std::vector<BubbleColorNameID> frequent;
    std::vector<BubbleColorNameID> next;
    for (const EnumName& color : EnumNames<BubbleColorNameID>::ROWS) {
        const auto isInLevel = [&](int levelIndex) {
            return session.GetAllBubbleColorNameIDsForLevel(levelIndex)
                .contains(static_cast<int>(color.value));
        };
        if (IsInMostLevelsAhead(isInLevel))
            frequent.push_back(static_cast<BubbleColorNameID>(color.value));
        if (isInLevel(session.HighestUnlockedLevelIndex()))
            next.push_back(static_cast<BubbleColorNameID>(color.value));
    }
    // Both lists can be empty, so callers have to check before they draw.
    return frequent.empty() ? next : frequent;
}

std::vector<BulletBubbleType> GetCurrentValidPowerUpRequirements()
{
    constexpr int BOMB_POWERUP_UNLOCK_LEVEL = 8;
    constexpr int LASER_POWERUP_UNLOCK_LEVEL = 13;
    const int levelNumber = BubbleGameLogic::instance->HighestUnlockedLevelIndex() + 1;
    std::vector<BulletBubbleType> valid;
    // Strictly greater: at level 8 the bomb is not offered yet, at level 9 it is. The laser
    // follows at level 14.
    if (levelNumber > BOMB_POWERUP_UNLOCK_LEVEL)
        valid.push_back(BulletBubbleType::Radius);
    if (levelNumber > LASER_POWERUP_UNLOCK_LEVEL)
        valid.push_back(BulletBubbleType::Laser);
    return valid;
}

} // namespace vorpex::GoalLookAhead
