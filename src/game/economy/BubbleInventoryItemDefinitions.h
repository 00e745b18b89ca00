// The designers' catalogue of everything a player can own.
#pragma once

#include "core/containers/KESEnumDictionary.h"
#include "engine/bubbles/BulletBubble.h"
#include "game/economy/PreLevelBoosters.h"
#include "platform/draw/Texture.h"

#include <functional>
#include <limits>
#include <vector>

namespace vorpex
{

class BubbleInventoryItemDefinitions;

enum class BubbleItemCategory { NONE = 0, COIN = 1, POWER_UP = 2, PRE_LEVEL_BOOSTER = 3, MULTIPLE_ITEMS = 4 };

/// An item's id stands in every save: once chosen, it stays.
class BubbleInventoryItemInfoBase
{
public:
    virtual ~BubbleInventoryItemInfoBase() = default;

    int prizeBoxWeight = 0;      // of the counted item, refreshed before each draw
    int prizeBoxWeightTimed = 0; // of its minutes of unlimited use

    int itemID() const { return _itemID; }
    const std::string& itemNameForRemoteConfig() const { return _itemNameForRemoteConfig; }
    const std::string& itemNameForIapAnalytics() const { return _itemNameForIapAnalytics; }
    const std::shared_ptr<Sprite>& inventoryItemSprite() const { return _inventoryItemSprite; }
    bool canAppearInPrizeBox() const { return _canAppearInPrizeBox; }
    bool canBeTimeBased() const { return _canBeTimeBased; }
    int timeBasedDuration() const { return _timeBasedDuration; } // minutes

    virtual BubbleItemCategory category() const = 0;
    virtual std::string GetInternalDisplayName() const { return _itemNameForIapAnalytics; }
    virtual int GetMaximumCount() const { return 99; }
    virtual int GetMinimumCount() const { return 0; }

    void LoadRemoteConfigDataForPrizeBoxGeneration();
    virtual void Describe(FieldVisitor& fields);

private:
    int _itemID = -1;
    std::string _itemNameForRemoteConfig;
    std::string _itemNameForIapAnalytics;
    std::shared_ptr<Sprite> _inventoryItemSprite;
    bool _canAppearInPrizeBox = true;
    int defaultPrizeBoxWeight = 0;
    int defaultPrizeBoxWeightTimed = 0;
    bool _canBeTimeBased = false;
    int _timeBasedDuration = 0;
};

class BubbleCoinItemInfo : public BubbleInventoryItemInfoBase
{
public:
    BubbleItemCategory category() const override { return BubbleItemCategory::COIN; }
    std::string GetInternalDisplayName() const override { return "Coins"; }
    int GetMaximumCount() const override { return std::numeric_limits<int>::max(); }
};

class BubblePowerUpItemInfo : public BubbleInventoryItemInfoBase
{
public:
    BulletBubbleType powerUpType() const { return _powerUpType; }
    BubbleItemCategory category() const override { return BubbleItemCategory::POWER_UP; }
    std::string GetInternalDisplayName() const override;
    int GetMaximumCount() const override { return 999; }
    void Describe(FieldVisitor& fields) override;

private:
    BulletBubbleType _powerUpType = BulletBubbleType::Invalid;
};

class BubblePreLevelBoosterItemInfo : public BubbleInventoryItemInfoBase
{
public:
    BubblePreLevelBoosterType boosterType() const { return _boosterType; }
    int timedItemID() const { return timedID; } // names the booster's timed form
    BubbleItemCategory category() const override { return BubbleItemCategory::PRE_LEVEL_BOOSTER; }
    std::string GetInternalDisplayName() const override;
    int GetMaximumCount() const override { return 999; }
    void Describe(FieldVisitor& fields) override;

private:
    BubblePreLevelBoosterType _boosterType = BubblePreLevelBoosterType::Invalid;
    int timedID = -1;
};

/// Stands for several items at once.
class BubbleMultipleItemsItemInfo : public BubbleInventoryItemInfoBase
{
public:
    const std::vector<int>& itemIDs() const { return _itemIDs; }
    /// Members that the catalogue in use doesn't know are logged and left out.
    std::vector<const BubbleInventoryItemInfoBase*> GetItemInfos() const;
    BubbleItemCategory category() const override { return BubbleItemCategory::MULTIPLE_ITEMS; }
    int GetMaximumCount() const override;
    void Describe(FieldVisitor& fields) override;

private:
    std::vector<int> _itemIDs;
};

class BubbleInventoryItemDefinitions : public DataAsset
{
public:
    using ItemInfoTable = OrderedMap<int, BubbleInventoryItemInfoBase*>;

    BubbleCoinItemInfo coinItemInfo;
    KESEnumDictionary<BulletBubbleType, BubblePowerUpItemInfo> powerUpInfos;
    KESEnumDictionary<BubblePreLevelBoosterType, BubblePreLevelBoosterItemInfo> preLevelBoosterInfos;
    std::vector<BubbleMultipleItemsItemInfo> multipleItemsItemInfos;

    BubbleInventoryItemDefinitions() = default;
    BubbleInventoryItemDefinitions(const BubbleInventoryItemDefinitions& other);

    /// The catalogue in use; null before the inventory exists.
    static Ref<BubbleInventoryItemDefinitions> instance() { return _instance; }
    static void SetCachedInstance(Ref<BubbleInventoryItemDefinitions> instance) { _instance = instance; }

    /// Every item by its id: coins, power-ups, boosters, then groups of items. Built once.
    const ItemInfoTable& itemInfoTable() const;
    int coinItemID() const { return coinItemInfo.itemID(); }
    std::vector<int> GetAllItemIDs() const;
    /// Also finds a booster by the id of its timed form; null for an id that nobody carries.
    BubbleInventoryItemInfoBase* GetItemInfoForID(int itemID) const;

    /// What is wrong with the catalogue, one line each: ids that are doubled or negative, power-ups by time.
    std::vector<std::string> FindMistakes() const override;
    void Describe(FieldVisitor& fields) override;
    void OnLoaded() override;

private:
    void ForEachInfo(const std::function<void(BubbleInventoryItemInfoBase&)>& visit) const;

    mutable ItemInfoTable _itemInfoTable;
    static inline Ref<BubbleInventoryItemDefinitions> _instance;
};

} // namespace vorpex
