// The rewards for each day of the daily bonus.
#pragma once

#include "engine/Forward.h"
#include "game/economy/PreLevelBoosters.h"
#include "platform/scene/DataAsset.h"

#include <vector>

namespace vorpex
{

enum class DailyBonusItemCategory { Coins = 0, PreLevelBooster = 1, Powerup = 2 };
VORPEX_ENUM_NAMES(DailyBonusItemCategory, Coins, PreLevelBooster, Powerup);

struct BubbleDailyBonusItemDefinition {
    DailyBonusItemCategory itemCategory = DailyBonusItemCategory::Coins;
    int itemType = 0; // the number of the booster or power-up; files give its name
    int itemCount = 0;
    bool isTimed = false; // a booster for `itemCount` minutes of unlimited use

    BubblePreLevelBoosterType BoosterType() const { return static_cast<BubblePreLevelBoosterType>(itemType); }
    BulletBubbleType PowerUpType() const { return static_cast<BulletBubbleType>(itemType); }

    /// Days are numbered from 1.
    void LoadFirebaseRemoteConfigDataForDailyBonusShown(int dayNumber);
    void Describe(FieldVisitor& fields);
};

class BubbleDailyBonusRowDefinition
{
public:
    /// The day's current rewards. After a refresh there is at most one of each category, in the categories'
    /// order.
    std::vector<BubbleDailyBonusItemDefinition> itemDefinitions;

    const BubbleDailyBonusItemDefinition* GetPrizeOfCategoryIfAny(DailyBonusItemCategory category) const;
    /// Remote values change, add and drop rewards; a day that they leave empty keeps the designers'.
    void LoadRemoteConfigDataForDailyBonusShown(int dayIndex);
    void Describe(FieldVisitor& fields);
    void OnLoaded();

private:
    std::vector<BubbleDailyBonusItemDefinition> defaultItemDefinitions;
};

class BubbleDailyBonusDefinition : public DataAsset
{
public:
    static constexpr int DAYS_IN_CYCLE = 7;

    std::vector<BubbleDailyBonusRowDefinition> rowDefinitions; // by day

    std::vector<std::string> FindMistakes() const override;
    void Describe(FieldVisitor& fields) override { VORPEX_FIELDS(fields, rowDefinitions); }
};

} // namespace vorpex
