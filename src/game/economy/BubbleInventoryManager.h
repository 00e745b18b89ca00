// Everything the player owns: coins, power-up charges, boosters, and times of unlimited use.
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

/// Items are known by the ids of the catalogue, power-ups and boosters also by their types. A type that the
/// catalogue doesn't list answers null, 0, -1 or false.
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
    void DoUpdate(const KESTimeVals& timeVals) override;
    void SaveMyData(KESIStorageWriter& argWriter) override;
    void LoadMyData(KESIStorageReader& argReader) override;
    void Describe(FieldVisitor& fields) override;

    // Items.

    int GetCountForItemID(int argItemID);
    void SetCountForItemID(int argItemID, int argValue); // within the item's limits
    /// `argCountIsTime`: minutes of unlimited use. Adding never takes anything away.
    void AddCountForItemID(int argItemID, int argValue, bool argCountIsTime);
    int GetMinCountForItemID(int argItemID) const;
    int GetMaxCountForItemID(int argItemID) const;
    static int GetDefaultCountForItemID(int argItemID);
    std::vector<int> GetAllItemIDs() const;
    std::vector<int> GetAllPossibleItemIDsForPrizeBox() const;
    void AddItemsFromPrizeBox(const BubblePrizeBoxData& argBox);

    // Unlimited use, until a date.

    bool IsItemInfinite(int argItemID);
    DateTime GetEndDateForLimitedTimeItem(int argItemID);
    /// A grant while one runs makes it longer; after its end a new one starts.
    void SetLimitedTimeForInfiniteItem(int argItemID, int argNumMinutes);

    // Coins.

    int CoinItemID() const;
    int GetCurrentCoinCount() { return GetCountForItemID(CoinItemID()); }
    void AddCoins(int argAmount) { AddCountForItemID(CoinItemID(), argAmount, false); }
    void SetCoinCount(int argCount) { SetCountForItemID(CoinItemID(), argCount); }
    bool CanSpendCoins(int argAmount) { return GetCurrentCoinCount() >= argAmount; }
    bool TrySpendCoins(int argAmount);
    bool RestoreCoins(int argAmount);

    // Power-ups.

    BubblePowerUpItemData* GetPowerUpDataForType(BulletBubbleType argType) const;
    BulletBubbleType GetPowerUpTypeForItemID(int argItemID) const;
    BubblePowerUpItemData* GetPowerUpDataForItemID(int argItemID) const;
    int GetItemIDForPowerUpType(BulletBubbleType argType) const;
    void ForEachPowerUpType(const std::function<void(BulletBubbleType)>& argAction) const;
    bool IsPowerUpTypeUnlocked(BulletBubbleType argType) const;
    int GetCurrentPowerUpChargeCount(BulletBubbleType argType) const;
    bool HasAnyPowerUpsAvailable() const;
    /// The loaded shot is a power-up.
    bool IsAnyPowerUpActive() const;
    BubblePowerUpItemData* GetActiveBulletPowerUp() const;
    void OnPowerUpUsed(BubblePowerUpItemData& argPowerUp);
    void AddPowerUpOfType(BulletBubbleType argType, int argAmount);
    void CheckForPowerUpsUnlocked();
    void HandlePowerUpUnlocked(BulletBubbleType argType);
    void AddPowerUpChargeForPopsAndDrops(float argNumPops, float argNumDrops);
    bool AreAnyPopChargedPowerUpsUnlocked() const;
    bool AreAnyDropChargedPowerUpsUnlocked() const;
    int GetPowerUpPriceForType(BulletBubbleType argType) const;
    int GetPowerUpPurchaseQuantityForType(BulletBubbleType argType) const;
    bool RestorePowerUp(BulletBubbleType argType, int argAmount);
    // For testers.
    void ForceSetPowerUpChargeCountForType(BulletBubbleType argType, int argCount);
    void ForcePowerUpChargeAmountForAll(int argCount);
    void ForceSetPowerUpChargeProgressForType(BulletBubbleType argType, float argProgress);

    int GetPowerUpUsageCountForCurrentLevel(BulletBubbleType argType) const;
    int GetTotalPowerUpsUsedCountForCurrentLevel() const;
    void ResetPowerUpUsageCountsForCurrentLevel();
    void ResetPowerUpUsageCounts() { powerUpUsageCountDict.clear(); }
    void OnPowerUpClaimed(BulletBubbleType argType, int argAmount);
    int GetAmountOfPowerUpClaimedForCurrentLevel(BulletBubbleType argType) const;
    void ResetNumberOfPowerUpsClaimedThisLevel() { powerUpsClaimedThisLevel.clear(); }

    // Boosters before a level.

    BubblePreLevelBoosterItemData* GetPreLevelBoosterItemDataForType(BubblePreLevelBoosterType argType) const;
    int GetItemIDForPreLevelBoosterType(BubblePreLevelBoosterType argType) const;
    BubblePreLevelBoosterType GetPreLevelBoosterTypeForItemID(int argItemID) const;
    int GetCountForPreLevelBoosterType(BubblePreLevelBoosterType argType) const;
    const BubblePreLevelBoosterDefinition*
    GetPreLevelBoosterDefinitionDataForType(BubblePreLevelBoosterType argType) const;
    void ForEachPreLevelBoosterType(const std::function<void(BubblePreLevelBoosterType)>& argAction) const;
    void ForEachPreLevelBooster(const std::function<void(BubblePreLevelBoosterItemData&)>& argAction) const;

    bool IsBoosterInfinite(BubblePreLevelBoosterType argType);
    DateTime GetEndDateForLimitedTimeBooster(BubblePreLevelBoosterType argType);
    std::set<BubblePreLevelBoosterType> GetCurrentInfinitePreLevelBoosters();
    void UpdateCurrentInfinitePreLevelBoostersForNewGame();
    void UpdateCurrentInfinitePreLevelBoostersForGameEnd();
    /// -1 unless it is unlimited now or was when the game began.
    int GetTotalMinutesDurationForUnlimitedBooster(BubblePreLevelBoosterType argType);
    int GetTotalSecondsRemainingForUnlimitedBooster(BubblePreLevelBoosterType argType);

    bool IsPreLevelBoosterUnlocked(BubblePreLevelBoosterType argType);
    bool IsPreLevelBoosterActive(BubblePreLevelBoosterType argType) const;
    bool IsAnyPreLevelBoosterActive() const;
    void ClearActivePreLevelBoosters();
    void SetPreLevelBoosterAmount(BubblePreLevelBoosterType argType, int argAmount);
    void SetAllPreLevelBoosterAmounts(int argAmount);
    void UpdatePreLevelBoosterInventoryDependingOnActiveBoosters();
    void AddPreLevelBoosterOfType(BubblePreLevelBoosterType argType, int argAmount);
    /// Pays nothing when the purchase wouldn't add anything.
    bool TryPurchasePreLevelBooster(BubblePreLevelBoosterType argType,
                                    const BubblePreLevelBoosterDefinition& argDefinition, int argTotalCost,
                                    int argPurchaseLevelIndex);
    void SetLastPurchaseLevelIndexForPreLevelBoosterType(BubblePreLevelBoosterType argType,
                                                         int argLevelIndex);
    int GetAmountOfPreLevelBoosterClaimedForLevelIndex(BubblePreLevelBoosterType argType,
                                                       int argLevelIndex) const;
    void ResetLastPurchaseLevelIndexForPreLevelBoosters();
    bool ShouldShowPreLevelBoosterFTUEForType(BubblePreLevelBoosterType argType) const;
    void OnPreLevelBoosterFTUEShown(BubblePreLevelBoosterType argType);
    void AwardPreLevelBoosterFTUEItemsForType(BubblePreLevelBoosterType argType);
    bool RestorePreLevelBooster(BubblePreLevelBoosterType argType, int argAmount);

    // The remote configuration, at the moments when its values count.

    void LoadRemoteConfigDataForContinueLevelPopupOrShopShown();
    void LoadRemoteConfigDataForGameWon();
    void LoadRemoteConfigDataForNewDealOrSession();
    void LoadRemoteConfigDataForLevelSelectShown();

protected:
    void OnCreated() override;

private:
    using ItemRecord = std::unique_ptr<BubbleInventoryItemDataBase>;

    BubbleInventoryItemDataBase& RecordOf(int argItemID);
    /// Null for an item that has none yet.
    BubbleInventoryItemDataBase* FindRecord(int argItemID) const;
    ItemRecord CreateInventoryItemDataForID(int argItemID);
    void ClearOutExpiredInfiniteItems();

    void MigrateCurrencyData(KESIStorageReader& argReader);
    void MigrateLegacyRecords(KESIStorageReader& argReader);
    bool WasUpdatedFromBefore(std::string_view argVersion) const;
    void AwardPowerUpsForMigratedUsers();
    void AwardBoostersForMigratedUsers();

    std::shared_ptr<BubbleInventoryItemDefinitions> _inventoryItemDefinitions;
    std::shared_ptr<BubbleEconomyParameters> _economyParameters;
    std::shared_ptr<BubblePreLevelBoosterDefinitions> preLevelBoosterDefinitions;

    std::map<int, ItemRecord> inventoryItemDataDict;
    std::map<int, DateTime> inventoryItemLimitedTimeDateDict; // 1970: none
    std::map<int, int> currentUnlimitedItemTotalDurationDict; // minutes; -1: none
    OrderedMap<BulletBubbleType, int> powerUpItemIDLookUpTable;
    OrderedMap<BubblePreLevelBoosterType, int> preLevelBoosterItemIDLookUpTable;
    OrderedMap<BulletBubbleType, int> powerUpUsageCountDict;
    OrderedMap<BulletBubbleType, int> powerUpsClaimedThisLevel;
    std::set<BubblePreLevelBoosterType> currentUnlimitedBoostersForGameInProgress;
    std::map<BubblePreLevelBoosterType, int> boosterLastPurchaseLevelIndex; // -1: none
};

} // namespace vorpex
