#include "game/economy/BubbleInventoryManager.h"

#include "core/time/KESDateTime.h"
#include "game/app/BubbleAppManager.h"
#include "game/data/BubbleDefinitions.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/stage/SessionFooter.h"
#include "game/session/stage/SessionShop.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(BubbleInventoryManager);

static const DateTime NO_END_DATE(DateTimeExtensions::EPOCH_TIME.Ticks());

void BubbleInventoryManager::OnCreated()
{
    KESSingletonManagerBehaviour::OnCreated();
    BubbleInventoryItemDefinitions::SetCachedInstance(_inventoryItemDefinitions.get());
}

void BubbleInventoryManager::DoFirstUpdate()
{
    AwardPowerUpsForMigratedUsers();
    AwardBoostersForMigratedUsers();
}

void BubbleInventoryManager::DoUpdate(const KESTimeVals&)
{
    ClearOutExpiredInfiniteItems();
}

void BubbleInventoryManager::Describe(FieldVisitor& fields)
{
    fields.Required("inventoryItemDefinitions", _inventoryItemDefinitions);
    fields.Required("economyParameters", _economyParameters);
    VORPEX_REQUIRED_FIELDS(fields, preLevelBoosterDefinitions);
}

// Items.

BubbleInventoryManager::ItemRecord BubbleInventoryManager::CreateInventoryItemDataForID(int argItemID)
{
    const BubbleInventoryItemInfoBase* info = _inventoryItemDefinitions->GetItemInfoForID(argItemID);
    ItemRecord record;
    if (const auto* powerUp = dynamic_cast<const BubblePowerUpItemInfo*>(info)) {
        record = std::make_unique<BubblePowerUpItemData>(powerUp->powerUpType());
        if (!powerUpItemIDLookUpTable.contains(powerUp->powerUpType()))
            powerUpItemIDLookUpTable[powerUp->powerUpType()] = argItemID;
    } else if (const auto* booster = dynamic_cast<const BubblePreLevelBoosterItemInfo*>(info)) {
        record = std::make_unique<BubblePreLevelBoosterItemData>(booster->boosterType());
        if (!preLevelBoosterItemIDLookUpTable.contains(booster->boosterType()))
            preLevelBoosterItemIDLookUpTable[booster->boosterType()] = argItemID;
    } else {
        record = std::make_unique<BubbleInventoryItemDataBase>();
    }
    record->itemID = argItemID;
    return record;
}

BubbleInventoryItemDataBase& BubbleInventoryManager::RecordOf(int argItemID)
{
    ItemRecord& record = inventoryItemDataDict[argItemID];
    if (!record)
        record = CreateInventoryItemDataForID(argItemID);
    return *record;
}

BubbleInventoryItemDataBase* BubbleInventoryManager::FindRecord(int argItemID) const
{
    const auto record = inventoryItemDataDict.find(argItemID);
    return record == inventoryItemDataDict.end() ? nullptr : record->second.get();
}

int BubbleInventoryManager::GetCountForItemID(int argItemID)
{
    return RecordOf(argItemID).itemCount;
}

void BubbleInventoryManager::SetCountForItemID(int argItemID, int argValue)
{
    RecordOf(argItemID).itemCount =
        std::clamp(argValue, GetMinCountForItemID(argItemID), GetMaxCountForItemID(argItemID));
}

void BubbleInventoryManager::AddCountForItemID(int argItemID, int argValue, bool argCountIsTime)
{
    if (argCountIsTime)
        SetLimitedTimeForInfiniteItem(argItemID, argValue);
    else if (argValue > 0 || !IsItemInfinite(argItemID))
        RecordOf(argItemID).AddCount(argValue, GetMaxCountForItemID(argItemID));
}

int BubbleInventoryManager::GetMinCountForItemID(int argItemID) const
{
    const auto* info = _inventoryItemDefinitions->GetItemInfoForID(argItemID);
    return info ? info->GetMinimumCount() : 0;
}

int BubbleInventoryManager::GetMaxCountForItemID(int argItemID) const
{
    const auto* info = _inventoryItemDefinitions->GetItemInfoForID(argItemID);
    return info ? info->GetMaximumCount() : INT32_MAX;
}

int BubbleInventoryManager::GetDefaultCountForItemID(int argItemID)
{
    const Ref<BubbleInventoryItemDefinitions> catalogue = BubbleInventoryItemDefinitions::instance();
    return catalogue && catalogue->coinItemID() == argItemID ? DEFAULT_STARTING_COIN_COUNT : 0;
}

std::vector<int> BubbleInventoryManager::GetAllItemIDs() const
{
    return _inventoryItemDefinitions->GetAllItemIDs();
}

std::vector<int> BubbleInventoryManager::GetAllPossibleItemIDsForPrizeBox() const
{
    std::vector<int> ids;
    for (const auto& [itemID, info] : _inventoryItemDefinitions->itemInfoTable())
        if (info->canAppearInPrizeBox())
            ids.push_back(itemID);
    return ids;
}

void BubbleInventoryManager::AddItemsFromPrizeBox(const BubblePrizeBoxData& argBox)
{
    for (const BubblePrizeBoxItemData& item : argBox.GetItemDataList()) {
        AddCountForItemID(item.itemID, item.count, item.countIsTimeMinutes);
        const auto* info = _inventoryItemDefinitions->GetItemInfoForID(item.itemID);
        if (!info)
            continue;
        if (info->category() == BubbleItemCategory::POWER_UP)
            lifetimePowerupsClaimed += item.count;
        if (info->category() == BubbleItemCategory::PRE_LEVEL_BOOSTER && !item.countIsTimeMinutes)
            lifetimePreLevelBoostersClaimed += item.count;
    }
}

// Unlimited use.

/// Doesn't change within a frame, so that everyone in it sees the same items as unlimited.
static DateTime TimeOfFrame()
{
    const Ref<BubbleAppManager> app = BubbleAppManager::gameInstance();
    return app ? app->cachedDateTimeForFrame() : KESDateTime::Now();
}

bool BubbleInventoryManager::IsItemInfinite(int argItemID)
{
    if (const BubblePowerUpItemData* powerUp = GetPowerUpDataForItemID(argItemID))
        return powerUp->isInfiniteForCurrentLevel();
    return TimeOfFrame() < GetEndDateForLimitedTimeItem(argItemID);
}

DateTime BubbleInventoryManager::GetEndDateForLimitedTimeItem(int argItemID)
{
    const DateTime end = inventoryItemLimitedTimeDateDict.try_emplace(argItemID, NO_END_DATE).first->second;
    const int totalMinutes = currentUnlimitedItemTotalDurationDict.try_emplace(argItemID, -1).first->second;
    return KESDateTime::EndAtLatest(end, TimeSpan::FromSeconds(60.0 * std::max(totalMinutes, 0)));
}

void BubbleInventoryManager::SetLimitedTimeForInfiniteItem(int argItemID, int argNumMinutes)
{
    DateTime end = GetEndDateForLimitedTimeItem(argItemID);
    int totalMinutes = std::max(currentUnlimitedItemTotalDurationDict[argItemID], 0);
    const DateTime now = KESDateTime::Now();
    if (end < now) {
        end = now;
        totalMinutes = 0;
    }
    inventoryItemLimitedTimeDateDict[argItemID] = end + TimeSpan::FromSeconds(60.0 * argNumMinutes);
    currentUnlimitedItemTotalDurationDict[argItemID] = totalMinutes + argNumMinutes;
}

void BubbleInventoryManager::ClearOutExpiredInfiniteItems()
{
    const DateTime now = TimeOfFrame();
    for (auto& [itemID, savedEnd] : inventoryItemLimitedTimeDateDict) {
        const DateTime end = GetEndDateForLimitedTimeItem(itemID);
        const bool hasJustEnded = end < now && end.AddDays(1) > now; // else the clock may be wrong
        if (hasJustEnded)
            savedEnd = NO_END_DATE;
    }
}

// Coins.

int BubbleInventoryManager::CoinItemID() const
{
    return _inventoryItemDefinitions->coinItemID();
}

bool BubbleInventoryManager::TrySpendCoins(int argAmount)
{
    if (argAmount <= 0 || !CanSpendCoins(argAmount))
        return false;
    SetCoinCount(GetCurrentCoinCount() - argAmount);
    return true;
}

bool BubbleInventoryManager::RestoreCoins(int argAmount)
{
    if (argAmount <= 0)
        return false;
    AddCoins(argAmount);
    if (BubbleGameLogic::instance)
        BubbleGameLogic::instance->Shop().SyncInventoryHeaderCoinCount();
    return true;
}

// The remote configuration.

void BubbleInventoryManager::LoadRemoteConfigDataForContinueLevelPopupOrShopShown()
{
    _economyParameters->LoadRemoteConfigDataForContinueLevelPopupOrShopShown();
}

void BubbleInventoryManager::LoadRemoteConfigDataForGameWon()
{
    _economyParameters->LoadRemoteConfigDataForGameWon();
}

void BubbleInventoryManager::LoadRemoteConfigDataForNewDealOrSession()
{
    if (!BubbleGameLogic::instance)
        return;
    BubbleGameLogic::instance->GetBubbleDefinitions().LoadRemoteConfigDataForNewDealOrSession();
    ForEachPowerUpType(
        [this](BulletBubbleType type) { GetPowerUpDataForType(type)->ForceUpdateChargeProgress(); });
    BubbleGameLogic::instance->Footer().RefreshPowerUpButtonsChargeState();
}

void BubbleInventoryManager::LoadRemoteConfigDataForLevelSelectShown()
{
    preLevelBoosterDefinitions->LoadRemoteConfigDataForLevelSelectShown();
}

} // namespace vorpex
