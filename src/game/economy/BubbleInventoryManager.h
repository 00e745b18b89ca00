#pragma once

#include "core/managers/KESSingletonBehaviour.h"
#include "game/data/BubbleEconomyParameters.h"
#include "game/economy/BubbleInventoryItemData.h"
#include "game/economy/BubbleInventoryItemDefinitions.h"
#include "game/economy/BubblePrizeBox.h"

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string_view>

namespace vorpex
{

/// Everything the player owns: coins, power-up charges, boosters, and times of unlimited use. Items are known
/// by the ids of the catalogue, power-ups and boosters also by their types. A type that the catalogue doesn't
/// list answers null, 0, -1 or false.
class BubbleInventoryManager : public KESSingletonManagerBehaviour<BubbleInventoryManager>
{
public:
    static constexpr int DEFAULT_STARTING_COIN_COUNT = 200;

    int lifetimePowerupsUsed = 0;
    int lifetimePowerupsClaimed = 0;
    int lifetimePreLevelBoostersUsed = 0;
    int lifetimePreLevelBoostersClaimed = 0;

    BubbleEconomyParameters& EconomyParameters() const { return *_economyParameters; }

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals&) override {}
    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;
    void Describe(FieldVisitor& fields) override;

    // Items.

    int GetCountForItemID(int itemID);
    void SetCountForItemID(int itemID, int value); // within the item's limits
    /// `countIsTime`: minutes of unlimited use. Adding never takes anything away.
    void AddCountForItemID(int itemID, int value, bool countIsTime);
    int GetMinCountForItemID(int itemID) const;
    int GetMaxCountForItemID(int itemID) const;
    static int GetDefaultCountForItemID(int itemID);
    std::vector<int> GetAllItemIDs() const;
    std::vector<int> GetAllPossibleItemIDsForPrizeBox() const;
    void AddItemsFromPrizeBox(const BubblePrizeBoxData& box);

    // Unlimited use, until a date in UTC.

    bool IsItemInfinite(int itemID);
    DateTime GetEndDateForLimitedTimeItem(int itemID);
    /// A grant while one runs makes it longer; after its end a new one starts.
    void SetLimitedTimeForInfiniteItem(int itemID, int numMinutes);

    // Coins.

    int CoinItemId() const;
    int GetCurrentCoinCount() { return GetCountForItemID(CoinItemId()); }
    void AddCoins(int amount) { AddCountForItemID(CoinItemId(), amount, false); }
    void SetCoinCount(int count) { SetCountForItemID(CoinItemId(), count); }
    bool CanSpendCoins(int amount) { return GetCurrentCoinCount() >= amount; }
    bool TrySpendCoins(int amount);
    bool RestoreCoins(int amount);

    // Power-ups.

    BubblePowerUpItemData* GetPowerUpDataForType(BulletBubbleType type) const;
    BulletBubbleType GetPowerUpTypeForItemID(int itemID) const;
    BubblePowerUpItemData* GetPowerUpDataForItemID(int itemID) const;
    int GetItemIDForPowerUpType(BulletBubbleType type) const;
    void ForEachPowerUpType(const std::function<void(BulletBubbleType)>& action) const;
    bool IsPowerUpTypeUnlocked(BulletBubbleType type) const;
    int GetCurrentPowerUpChargeCount(BulletBubbleType type) const;
    bool HasAnyPowerUpsAvailable() const;
    /// The loaded shot is a power-up.
    bool IsAnyPowerUpActive() const;
    BubblePowerUpItemData* GetActiveBulletPowerUp() const;
    void OnPowerUpUsed(BubblePowerUpItemData& powerUp);
    void AddPowerUpOfType(BulletBubbleType type, int amount);
    void CheckForPowerUpsUnlocked();
    void HandlePowerUpUnlocked(BulletBubbleType type);
    void AddPowerUpChargeForPopsAndDrops(float numPops, float numDrops);
    bool AreAnyPopChargedPowerUpsUnlocked() const;
    bool AreAnyDropChargedPowerUpsUnlocked() const;
    int GetPowerUpPriceForType(BulletBubbleType type) const;
    int GetPowerUpPurchaseQuantityForType(BulletBubbleType type) const;
    bool TryPurchasePowerUps(BulletBubbleType type, int quantity, int totalCost);
    bool RestorePowerUp(BulletBubbleType type, int amount);
    // For testers.
    void ForceSetPowerUpChargeCountForType(BulletBubbleType type, int count);
    void ForcePowerUpChargeAmountForAll(int count);
    void ForceSetPowerUpChargeProgressForType(BulletBubbleType type, float progress);

    int GetPowerUpUsageCountForCurrentLevel(BulletBubbleType type) const;
    int GetTotalPowerUpsUsedCountForCurrentLevel() const;
    void ResetPowerUpUsageCountsForCurrentLevel();
    void ResetPowerUpUsageCounts() { powerUpUsageCountDict.clear(); }
    void OnPowerUpClaimed(BulletBubbleType type, int amount);
    int GetAmountOfPowerUpClaimedForCurrentLevel(BulletBubbleType type) const;
    void ResetNumberOfPowerUpsClaimedThisLevel() { powerUpsClaimedThisLevel.clear(); }

    // Boosters before a level.

    BubblePreLevelBoosterItemData* GetPreLevelBoosterItemDataForType(BubblePreLevelBoosterType type) const;
    int GetItemIDForPreLevelBoosterType(BubblePreLevelBoosterType type) const;
    BubblePreLevelBoosterType GetPreLevelBoosterTypeForItemID(int itemID) const;
    int GetCountForPreLevelBoosterType(BubblePreLevelBoosterType type) const;
    const BubblePreLevelBoosterDefinition*
    GetPreLevelBoosterDefinitionDataForType(BubblePreLevelBoosterType type) const;
    void ForEachPreLevelBoosterType(const std::function<void(BubblePreLevelBoosterType)>& action) const;
    void ForEachPreLevelBooster(const std::function<void(BubblePreLevelBoosterItemData&)>& action) const;

    bool IsBoosterInfinite(BubblePreLevelBoosterType type);
    DateTime GetEndDateForLimitedTimeBooster(BubblePreLevelBoosterType type);
    std::set<BubblePreLevelBoosterType> GetCurrentInfinitePreLevelBoosters();
    /// The game takes what is unlimited now, without being asked, and keeps it to its end. An ad or a prize
    /// box may come between the player's tap and the deal, so both call this.
    void UpdateCurrentInfinitePreLevelBoostersForNewGame();
    void UpdateCurrentInfinitePreLevelBoostersForGameEnd();
    /// -1 unless it is unlimited now or was when the game began.
    int GetTotalMinutesDurationForUnlimitedBooster(BubblePreLevelBoosterType type);
    int GetTotalSecondsRemainingForUnlimitedBooster(BubblePreLevelBoosterType type);

    bool IsPreLevelBoosterUnlocked(BubblePreLevelBoosterType type);
    /// Chosen, or unlimited in the game in progress.
    bool IsPreLevelBoosterActive(BubblePreLevelBoosterType type) const;
    bool IsAnyPreLevelBoosterActive() const;
    void ClearActivePreLevelBoosters();
    void SetPreLevelBoosterAmount(BubblePreLevelBoosterType type, int amount);
    void SetAllPreLevelBoosterAmounts(int amount);
    void UpdatePreLevelBoosterInventoryDependingOnActiveBoosters();
    void AddPreLevelBoosterOfType(BubblePreLevelBoosterType type, int amount);
    /// Pays nothing when the purchase wouldn't add anything.
    bool TryPurchasePreLevelBooster(BubblePreLevelBoosterType type,
                                    const BubblePreLevelBoosterDefinition& definition, int totalCost,
                                    int purchaseLevelIndex);
    void SetLastPurchaseLevelIndexForPreLevelBoosterType(BubblePreLevelBoosterType type, int levelIndex);
    int GetAmountOfPreLevelBoosterClaimedForLevelIndex(BubblePreLevelBoosterType type, int levelIndex) const;
    void ResetLastPurchaseLevelIndexForPreLevelBoosters();
    bool ShouldShowPreLevelBoosterFTUEForType(BubblePreLevelBoosterType type) const;
    void OnPreLevelBoosterFTUEShown(BubblePreLevelBoosterType type);
    void AwardPreLevelBoosterFTUEItemsForType(BubblePreLevelBoosterType type);
    bool RestorePreLevelBooster(BubblePreLevelBoosterType type, int amount);

    // The remote configuration, at the moments when its values count.

    void LoadRemoteConfigDataForContinueLevelPopupOrShopShown();
    void LoadRemoteConfigDataForGameWon();
    void LoadRemoteConfigDataForNewDealOrSession();
    void LoadRemoteConfigDataForLevelSelectShown();

protected:
    void OnCreated() override;

private:
    using ItemRecord = std::unique_ptr<BubbleInventoryItemDataBase>;

    BubbleInventoryItemDataBase& RecordOf(int itemID);
    /// Null for an item that has none yet.
    BubbleInventoryItemDataBase* FindRecord(int itemID) const;
    ItemRecord CreateInventoryItemDataForID(int itemID);

    void MigrateLimitedTime(int itemID, KESIStorageReader& reader);
    void MigrateCurrencyData(KESIStorageReader& reader);
    void MigrateLegacyRecords(KESIStorageReader& reader);
    bool WasUpdatedFromBefore(std::string_view version) const;
    void AwardPowerUpsForMigratedUsers();
    void AwardBoostersForMigratedUsers();

    std::shared_ptr<BubbleInventoryItemDefinitions> _inventoryItemDefinitions;
    std::shared_ptr<BubbleEconomyParameters> _economyParameters;
    std::shared_ptr<BubblePreLevelBoosterDefinitions> preLevelBoosterDefinitions;

    std::map<int, ItemRecord> inventoryItemDataDict;
    std::map<int, DateTime> inventoryItemLimitedTimeDateDict; // in UTC; 1970: none
    std::map<int, int> currentUnlimitedItemTotalDurationDict; // minutes; -1: none
    OrderedMap<BulletBubbleType, int> powerUpItemIDLookUpTable;
    OrderedMap<BubblePreLevelBoosterType, int> preLevelBoosterItemIDLookUpTable;
    OrderedMap<BulletBubbleType, int> powerUpUsageCountDict;
    OrderedMap<BulletBubbleType, int> powerUpsClaimedThisLevel;
    std::set<BubblePreLevelBoosterType> currentUnlimitedBoostersForGameInProgress;
    std::map<BubblePreLevelBoosterType, int> boosterLastPurchaseLevelIndex; // -1: none
};

} // namespace vorpex
