// What a new goal may ask for: things that the player will meet in most of the next levels.
#pragma once

#include <span>
#include <vector>

namespace vorpex
{

enum class BubbleColorNameID;
enum class BubbleType;
enum class BulletBubbleType;

/// The levels begin with the highest unlocked one. The session loads each once and remembers what it holds.
namespace GoalLookAhead
{

inline constexpr int NUM_LEVELS_TO_CHECK = 10;
inline constexpr int MIN_OCCURRENCE_COUNT = 5; // it takes more than these

/// Those of the candidates that the player knows already, in their order. Heavy armour counts as armour too.
std::vector<BubbleType> GetCurrentValidSpecialBubbleTypesRequirements(std::span<const BubbleType> candidates);
/// When no colour is frequent enough, those of the highest unlocked level.
std::vector<BubbleColorNameID> GetCurrentValidBubbleColorRequirements();
/// The bomb and the laser, each once the player is past the level that introduces it.
std::vector<BulletBubbleType> GetCurrentValidPowerUpRequirements();

} // namespace GoalLookAhead
} // namespace vorpex
