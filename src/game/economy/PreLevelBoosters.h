// The boosters that a player may switch on before a level.
#pragma once

#include "core/containers/KESEnumDictionary.h"
#include "platform/base/EnumNames.h"
#include "platform/scene/DataAsset.h"

#include <string>

namespace vorpex
{

enum class BubblePreLevelBoosterType {
    Invalid = -1,
    ThirdBubbleSwap = 0, // a third shot to swap with
    ExtraShots = 1,
    PopulateBombs = 2, // some basic bubbles become bombs
    FireFlies = 3,     // some basic bubbles carry a firefly
};
VORPEX_ENUM_NAMES(BubblePreLevelBoosterType, Invalid, ThirdBubbleSwap, ExtraShots, PopulateBombs, FireFlies);

/// One booster's values. They follow the remote configuration from the first refresh on; the designers' own
/// count until then.
class BubblePreLevelBoosterDefinition
{
public:
    int boosterCost = 1;         // coins for one
    int boosterAmountToGive = 3; // in one purchase
    int levelToEnable = 1;       // number of the first level with this booster
    int unlockedAmount = 1;      // given free when it is introduced
    int boosterExtraShots = 1;
    int distributionPercent = 5; // of the basic bubbles

    BubblePreLevelBoosterType BoosterType() const { return boosterType; }
    int GetTotalCostForAmountToGive() const { return boosterCost * boosterAmountToGive; }
    void LoadRemoteConfigDataForLevelSelectShown();
    void Describe(FieldVisitor& fields);
    void OnLoaded();

private:
    struct Value;
    static const Value values[];

    std::string boosterName; // part of the remote keys
    BubblePreLevelBoosterType boosterType = BubblePreLevelBoosterType::Invalid;
    int defaultBoosterCost = 1;
    int defaultBoosterAmountToGive = 3;
    int defaultLevelToEnable = 1;
    int defaultUnlockedAmount = 1;
    int defaultBoosterExtraShots = 1;
    int defaultDistributionPercent = 5;
};

class BubblePreLevelBoosterDefinitions : public DataAsset
{
public:
    KESEnumDictionary<BubblePreLevelBoosterType, BubblePreLevelBoosterDefinition> boosterDefinitions;

    /// Null for a type without definition.
    const BubblePreLevelBoosterDefinition*
    GetPreLevelBoosterDefinitionGetBoosterDataForType(BubblePreLevelBoosterType type) const
    {
        return boosterDefinitions.Find(type);
    }
    void LoadRemoteConfigDataForLevelSelectShown();
    void Describe(FieldVisitor& fields) override { VORPEX_FIELDS(fields, boosterDefinitions); }
};

} // namespace vorpex
