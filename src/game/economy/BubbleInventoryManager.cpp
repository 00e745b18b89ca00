/*
 * Keeps what the player owns as one record per item id, made on first use, and changes counts
 * within the limits that the catalogue sets. Unlimited time is kept apart from the counts, in two
 * maps that have to change together: the end date and the total of minutes granted. Coins are an
 * ordinary item whose id the catalogue names, so spending and restoring them run through the same
 * count methods. The last methods pass on requests to refresh remote values and, for a new deal,
 * bring power-up charges and buttons up to date.
 */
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

// This lies before any present time, so comparing it with now finds the item not unlimited.
static constexpr DateTime NO_END_DATE = DateTimeExtensions::EPOCH_TIME;

void BubbleInventoryManager::OnCreated()
{
    KESSingletonManagerBehaviour::OnCreated();
    // Groups of items and GetDefaultCountForItemID reach the catalogue only through this shared
    // instance, and find null before it is set.
    BubbleInventoryItemDefinitions::SetCachedInstance(_inventoryItemDefinitions.get());
}

void BubbleInventoryManager::DoFirstUpdate()
{
    AwardPowerUpsForMigratedUsers();
    AwardBoostersForMigratedUsers();
}

// Items.

BubbleInventoryManager::ItemRecord BubbleInventoryManager::CreateInventoryItemDataForID(int itemID)
{
    const BubbleInventoryItemInfoBase* info = _inventoryItemDefinitions->GetItemInfoForID(itemID);
    ItemRecord record;
    if (const auto* powerUp = dynamic_cast<const BubblePowerUpItemInfo*>(info)) {
        record = std::make_unique<BubblePowerUpItemData>(powerUp->powerUpType());
        // The first id recorded for a type stays its id; a later record of the same type doesn't
        // replace it.
        if (!powerUpItemIDLookUpTable.contains(powerUp->powerUpType()))
            powerUpItemIDLookUpTable[powerUp->powerUpType()] = itemID;
    } else if (const auto* booster = dynamic_cast<const BubblePreLevelBoosterItemInfo*>(info)) {
        record = std::make_unique<BubblePreLevelBoosterItemData>(booster->boosterType());
        if (!preLevelBoosterItemIDLookUpTable.contains(booster->boosterType()))
            preLevelBoosterItemIDLookUpTable[booster->boosterType()] = itemID;
    } else {
        // Coins, groups and ids that the catalogue doesn't know get a plain record, so even an
        // unknown item can keep a count.
        record = std::make_unique<BubbleInventoryItemDataBase>();
    }
    // This is the id that was asked for, which may differ from the info's own: the catalogue also
    // finds a booster by its timed id.
    record->itemID = itemID;
    return record;
}

BubbleInventoryItemDataBase& BubbleInventoryManager::RecordOf(int itemID)
{
    // Indexing leaves an empty slot for a new id, which is filled at once. References into a
    // std::map survive later insertions.
    ItemRecord& record = inventoryItemDataDict[itemID];
    if (!record)
        record = CreateInventoryItemDataForID(itemID);
    return *record;
}

BubbleInventoryItemDataBase* BubbleInventoryManager::FindRecord(int itemID) const
{
    const auto record = inventoryItemDataDict.find(itemID);
    return record == inventoryItemDataDict.end() ? nullptr : record->second.get();
}

// Even reading a count creates the record, which starts at 0.
int BubbleInventoryManager::GetCountForItemID(int itemID)
{
    return RecordOf(itemID).itemCount;
}

void BubbleInventoryManager::SetCountForItemID(int itemID, int value)
{
    // Unlike AddCount, this also cuts down what lies above the limit: 1500 set for a power-up
    // becomes 999.
    RecordOf(itemID).itemCount =
        std::clamp(value, GetMinCountForItemID(itemID), GetMaxCountForItemID(itemID));
}

void BubbleInventoryManager::AddCountForItemID(int itemID, int value, bool countIsTime)
{
    // Minutes never touch the count. A negative amount is ignored while the item is unlimited, so
    // using it then costs nothing, but additions still count.
    if (countIsTime)
        SetLimitedTimeForInfiniteItem(itemID, value);
    else if (value > 0 || !IsItemInfinite(itemID))
        RecordOf(itemID).AddCount(value, GetMaxCountForItemID(itemID));
}

int BubbleInventoryManager::GetMinCountForItemID(int itemID) const
{
    const auto* info = _inventoryItemDefinitions->GetItemInfoForID(itemID);
    return info ? info->GetMinimumCount() : 0;
}

int BubbleInventoryManager::GetMaxCountForItemID(int itemID) const
{
    const auto* info = _inventoryItemDefinitions->GetItemInfoForID(itemID);
    // An unknown id may hold from 0 to the largest int, which keeps the lower limit below the
    // upper one, as std::clamp requires.
    return info ? info->GetMaximumCount() : INT32_MAX;
}

int BubbleInventoryManager::GetDefaultCountForItemID(int itemID)
{
    // A static method has no manager to ask, so it uses the shared catalogue; without one, even
    // coins answer 0.
    const Ref<BubbleInventoryItemDefinitions> catalogue = BubbleInventoryItemDefinitions::instance();
    return catalogue && catalogue->coinItemID() == itemID ? DEFAULT_STARTING_COIN_COUNT : 0;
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

void BubbleInventoryManager::AddItemsFromPrizeBox(const BubblePrizeBoxData& box)
{
    for (const BubblePrizeBoxItemData& item : box.GetItemDataList()) {
        // The grant comes before the lookup, so an id that the catalogue doesn't know is still
        // credited and only the lifetime totals leave it out.
        AddCountForItemID(item.itemID, item.count, item.countIsTimeMinutes);
        const auto* info = _inventoryItemDefinitions->GetItemInfoForID(item.itemID);
        if (!info)
            continue;
        if (info->category() == BubbleItemCategory::POWER_UP)
            lifetimePowerupsClaimed += item.count;
        // Minutes are not pieces: a grant of 30 minutes would otherwise raise the total by 30
        // boosters.
        if (info->category() == BubbleItemCategory::PRE_LEVEL_BOOSTER && !item.countIsTimeMinutes)
            lifetimePreLevelBoostersClaimed += item.count;
    }
}

// Unlimited use.

/// Doesn't change within a frame, so that everyone in it sees the same items as unlimited.
static DateTime TimeOfFrame()
{
    const Ref<BubbleAppManager> app = BubbleAppManager::gameInstance();
    return app ? app->cachedDateTimeForFrame() : KESDateTime::UtcNow();
}

bool BubbleInventoryManager::IsItemInfinite(int itemID)
{
    // For a power-up with a record the current level decides, and its end date is not looked at.
    if (const BubblePowerUpItemData* powerUp = GetPowerUpDataForItemID(itemID))
        return powerUp->isInfiniteForCurrentLevel();
    return TimeOfFrame() < GetEndDateForLimitedTimeItem(itemID);
}

DateTime BubbleInventoryManager::GetEndDateForLimitedTimeItem(int itemID)
{
    // Both maps gain an entry for an item seen for the first time: no end date, and -1 for no
    // minutes.
    const DateTime end = inventoryItemLimitedTimeDateDict.try_emplace(itemID, NO_END_DATE).first->second;
    const int totalMinutes = currentUnlimitedItemTotalDurationDict.try_emplace(itemID, -1).first->second;
    // No more time can be left than was granted in total, so the total limits the end date. The -1
    // of an item without a grant counts as 0 minutes.
    const TimeSpan longest = TimeSpan::FromSeconds(60.0 * std::max(totalMinutes, 0));
    const DateTime judged = KESDateTime::EndAtLatest(end, longest);
    // Only the answer is adjusted; the stored date stays as it is.
    return judged != end && KESDateTime::WasOver(end - longest, end) ? NO_END_DATE : judged;
}

// With 10 of 30 minutes left, a grant of 30 moves the end to 40 minutes from now and the total to
// 60. After the end, the same grant gives 30 and 30. The total has to grow with the date, because
// GetEndDateForLimitedTimeItem limits the date by it.
void BubbleInventoryManager::SetLimitedTimeForInfiniteItem(int itemID, int numMinutes)
{
    DateTime end = GetEndDateForLimitedTimeItem(itemID);
    // Without the lower bound of 0, the -1 of an item never granted would cost the first grant a
    // minute.
    int totalMinutes = std::max(currentUnlimitedItemTotalDurationDict[itemID], 0);
    const DateTime now = KESDateTime::UtcNow();
    if (end < now) {
        end = now;
        totalMinutes = 0;
    }
    inventoryItemLimitedTimeDateDict[itemID] = end + TimeSpan::FromSeconds(60.0 * numMinutes);
    currentUnlimitedItemTotalDurationDict[itemID] = totalMinutes + numMinutes;
}

// Coins.

int BubbleInventoryManager::CoinItemId() const
{
    return _inventoryItemDefinitions->coinItemID();
}

bool BubbleInventoryManager::TrySpendCoins(int amount)
{
    // An amount of 0 or less is refused, since subtracting a negative one would add coins.
    if (amount <= 0 || !CanSpendCoins(amount))
        return false;
    SetCoinCount(GetCurrentCoinCount() - amount);
    return true;
}

bool BubbleInventoryManager::RestoreCoins(int amount)
{
    if (amount <= 0)
        return false;
    AddCoins(amount);
    // The shop header exists only during a game and shows its own count, so it is brought up to
    // date after the coins are added.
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
    // The order matters: the new definitions come first, then each power-up's progress is worked
    // out again, and the buttons are refreshed last so that they show the result.
    BubbleGameLogic::instance->GetBubbleDefinitions().LoadRemoteConfigDataForNewDealOrSession();
    ForEachPowerUpType(
        [this](BulletBubbleType type) { GetPowerUpDataForType(type)->ForceUpdateChargeProgress(); });
    BubbleGameLogic::instance->Footer().RefreshPowerUpButtonsChargeState();
}

void BubbleInventoryManager::LoadRemoteConfigDataForLevelSelectShown()
{
    preLevelBoosterDefinitions->LoadRemoteConfigDataForLevelSelectShown();
}

void BubbleInventoryManager::Describe(FieldVisitor& fields)
{
    // The methods above use these three assets without a null check, so each must be set before
    // the manager is used.
    fields.Required("inventoryItemDefinitions", _inventoryItemDefinitions);
    fields.Required("economyParameters", _economyParameters);
    VORPEX_REQUIRED_FIELDS(fields, preLevelBoosterDefinitions);
}

} // namespace vorpex
