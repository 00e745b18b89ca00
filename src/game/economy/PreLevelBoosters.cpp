/*
 * Keeps two copies of each booster number: the designers' value, which is loaded from the asset,
 * and the live one, which the game reads. One table pairs them, and loading, describing and remote
 * refreshing all walk through it.
 */
#include "game/economy/PreLevelBoosters.h"

#include "core/remote/FirebaseRemoteConfig.h"
#include "platform/base/Format.h"

namespace vorpex
{

VORPEX_DATA_ASSET(BubblePreLevelBoosterDefinitions);

/// One tunable number: its remote key's ending, its designers' field, its live field and its range.
struct BubblePreLevelBoosterDefinition::Value {
    std::string_view keySuffix;
    std::string_view fieldName;
    int BubblePreLevelBoosterDefinition::* designed;
    int BubblePreLevelBoosterDefinition::* live;
    int maximum;
};

// A new tunable number needs a row here to be loaded and refreshed. The first two texts may
// differ, as the remote keys and the asset fields are named independently.
const BubblePreLevelBoosterDefinition::Value BubblePreLevelBoosterDefinition::values[] = {
    {"cost", "cost", &BubblePreLevelBoosterDefinition::defaultBoosterCost,
     &BubblePreLevelBoosterDefinition::boosterCost, 999},
    {"amountToGive", "amountToGive", &BubblePreLevelBoosterDefinition::defaultBoosterAmountToGive,
     &BubblePreLevelBoosterDefinition::boosterAmountToGive, 99},
    {"enableAtLevel", "levelToEnable", &BubblePreLevelBoosterDefinition::defaultLevelToEnable,
     &BubblePreLevelBoosterDefinition::levelToEnable, 10000},
    {"unlockAmount", "unlockedAmount", &BubblePreLevelBoosterDefinition::defaultUnlockedAmount,
     &BubblePreLevelBoosterDefinition::unlockedAmount, 99},
    {"extraShots", "extraShots", &BubblePreLevelBoosterDefinition::defaultBoosterExtraShots,
     &BubblePreLevelBoosterDefinition::boosterExtraShots, 100},
    {"distributionPercent", "distributionPercent",
     &BubblePreLevelBoosterDefinition::defaultDistributionPercent,
     &BubblePreLevelBoosterDefinition::distributionPercent, 50},
};

// The designers' value is passed as the default, not the live one, so an earlier remote value
// doesn't linger as the fallback. Results lie between 1 and the row's maximum: a cost of 5000
// becomes 999.
void BubblePreLevelBoosterDefinition::LoadRemoteConfigDataForLevelSelectShown()
{
    for (const Value& value : values)
        this->*value.live = FirebaseRemoteConfig::Shared().GetRemoteConfigValueIntClamped(
            Format("boosterdata_{0}_{1}", boosterName, value.keySuffix), this->*value.designed, 1,
            value.maximum);
}

void BubblePreLevelBoosterDefinition::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, boosterName, boosterType);
    for (const Value& value : values)
        fields(value.fieldName, this->*value.designed);
}

// Describe fills only the designers' fields, so without this copy the live ones would keep their
// initializers until the first refresh.
void BubblePreLevelBoosterDefinition::OnLoaded()
{
    for (const Value& value : values)
        this->*value.live = this->*value.designed;
}

void BubblePreLevelBoosterDefinitions::LoadRemoteConfigDataForLevelSelectShown()
{
    for (auto& [type, definition] : boosterDefinitions.dictionary())
        definition.LoadRemoteConfigDataForLevelSelectShown();
}

} // namespace vorpex
