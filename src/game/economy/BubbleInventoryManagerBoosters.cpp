// Boosters before a level, in the inventory.
#include "game/economy/BubbleInventoryManager.h"

#include "core/containers/KESLogger.h"
#include "core/time/KESDateTime.h"
#include "game/analytics/events/EconomyEvents.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/base/Numbers.h"

#include <algorithm>

namespace vorpex
{

// Finds the inventory record of a pre-level booster through the type-to-ID table and builds
// counts, unlimited use, activation, purchases and introduction gifts on that lookup. When a level
// starts, the types that are unlimited right now are copied into a set, and that set, not the
// clock, decides for the rest of the level. Stock for the chosen boosters has to be taken while
// the set is still filled, since clearing it at game end makes unlimited boosters look like
// ordinary ones. A type without a record gives nullptr here.
BubblePreLevelBoosterItemData*
BubbleInventoryManager::GetPreLevelBoosterItemDataForType(BubblePreLevelBoosterType type) const
{
    const int* itemID = preLevelBoosterItemIDLookUpTable.Find(type);
    return itemID ? dynamic_cast<BubblePreLevelBoosterItemData*>(FindRecord(*itemID)) : nullptr;
}

// Goes through the record instead of returning the ID from the table, so a type whose ID has no
// booster record also gives -1.
int BubbleInventoryManager::GetItemIDForPreLevelBoosterType(BubblePreLevelBoosterType type) const
{
    const BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(type);
    return booster ? booster->itemID : -1;
}

// Searches the table by value, so the first matching entry wins. It does not check that a record
// exists for the ID.
BubblePreLevelBoosterType BubbleInventoryManager::GetPreLevelBoosterTypeForItemID(int itemID) const
{
    for (const auto& [type, id] : preLevelBoosterItemIDLookUpTable)
        if (id == itemID)
            return type;
    return BubblePreLevelBoosterType::Invalid;
}

// The -1 for a missing record differs from 0, which means the record exists but the stock is
// empty.
int BubbleInventoryManager::GetCountForPreLevelBoosterType(BubblePreLevelBoosterType type) const
{
    const BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(type);
    return booster ? booster->itemCount : -1;
}

const BubblePreLevelBoosterDefinition*
BubbleInventoryManager::GetPreLevelBoosterDefinitionDataForType(BubblePreLevelBoosterType type) const
{
    return preLevelBoosterDefinitions->GetPreLevelBoosterDefinitionGetBoosterDataForType(type);
}

void BubbleInventoryManager::ForEachPreLevelBoosterType(
    const std::function<void(BubblePreLevelBoosterType)>& action) const
{
    // Skips types without a record, so a callback may dereference what
    // GetPreLevelBoosterItemDataForType returns for the type it is given.
    for (const auto& [type, itemID] : preLevelBoosterItemIDLookUpTable)
        if (GetPreLevelBoosterItemDataForType(type))
            action(type);
}

void BubbleInventoryManager::ForEachPreLevelBooster(
    const std::function<void(BubblePreLevelBoosterItemData&)>& action) const
{
    ForEachPreLevelBoosterType(
        [&](BubblePreLevelBoosterType type) { action(*GetPreLevelBoosterItemDataForType(type)); });
}

// Unlimited use.

bool BubbleInventoryManager::IsBoosterInfinite(BubblePreLevelBoosterType type)
{
    // A type without a record gives -1, and the range check keeps that value out of
    // IsItemInfinite.
    const int itemID = GetItemIDForPreLevelBoosterType(type);
    return itemID >= 0 && IsItemInfinite(itemID);
}

DateTime BubbleInventoryManager::GetEndDateForLimitedTimeBooster(BubblePreLevelBoosterType type)
{
    return GetEndDateForLimitedTimeItem(GetItemIDForPreLevelBoosterType(type));
}

std::set<BubblePreLevelBoosterType> BubbleInventoryManager::GetCurrentInfinitePreLevelBoosters()
{
    // While the set for the running level has entries, it is the answer: a booster whose time ran
    // out mid-level is still listed, and one that became unlimited mid-level is not. An empty set
    // falls through to the live state.
    if (!currentUnlimitedBoostersForGameInProgress.empty())
        return currentUnlimitedBoostersForGameInProgress;
    std::set<BubblePreLevelBoosterType> unlimited;
    ForEachPreLevelBoosterType([&](BubblePreLevelBoosterType type) {
        if (IsBoosterInfinite(type))
            unlimited.insert(type);
    });
    return unlimited;
}

void BubbleInventoryManager::UpdateCurrentInfinitePreLevelBoostersForNewGame()
{
    // Only inserts, so entries already in the set, such as those restored by LoadMyData, stay
    // until the game end clears them.
    ForEachPreLevelBoosterType([this](BubblePreLevelBoosterType type) {
        if (IsBoosterInfinite(type))
            currentUnlimitedBoostersForGameInProgress.insert(type);
    });
}

void BubbleInventoryManager::UpdateCurrentInfinitePreLevelBoostersForGameEnd()
{
    currentUnlimitedBoostersForGameInProgress.clear();
}

int BubbleInventoryManager::GetTotalMinutesDurationForUnlimitedBooster(BubblePreLevelBoosterType type)
{
    // The set is asked as well as the clock, so a booster that expired during the level still
    // reports its duration.
    if (!IsBoosterInfinite(type) && !currentUnlimitedBoostersForGameInProgress.contains(type))
        return -1;
    const int itemID = GetItemIDForPreLevelBoosterType(type);
    // LoadMyData stores -1 for items without a saved duration. Such an entry is found here and
    // returned without the error below, which is logged only when there is no entry at all.
    const auto total = currentUnlimitedItemTotalDurationDict.find(itemID);
    if (total != currentUnlimitedItemTotalDurationDict.end())
        return total->second;
    const auto* info = _inventoryItemDefinitions->GetItemInfoForID(itemID);
    KESLogger::LogErrorFormat("There is not recorded total duration for an infinite {0} booster",
                              info ? info->itemNameForIapAnalytics() : std::string());
    return -1;
}

int BubbleInventoryManager::GetTotalSecondsRemainingForUnlimitedBooster(BubblePreLevelBoosterType type)
{
    if (!IsBoosterInfinite(type) && !currentUnlimitedBoostersForGameInProgress.contains(type))
        return -1;
    const TimeSpan remaining = GetEndDateForLimitedTimeBooster(type) - KESDateTime::UtcNow();
    // A booster that is still unlimited for this level may have expired already: 30 seconds past
    // the end gives -30, which becomes 0. The -1 above stays reserved for boosters that are not
    // unlimited.
    return std::max(ToInt(remaining.TotalSeconds()), 0);
}

// Before and after a level.

bool BubbleInventoryManager::IsPreLevelBoosterUnlocked(BubblePreLevelBoosterType type)
{
    // Unlimited use unlocks a booster whatever level the player has reached.
    if (IsBoosterInfinite(type))
        return true;
    const auto* definition = GetPreLevelBoosterDefinitionDataForType(type);
    // levelToEnable is one higher than the level index it stands for: a value of 10 is met from
    // index 9 on. Without a session the answer is false.
    return definition && BubbleGameLogic::instance &&
           BubbleGameLogic::instance->HighestUnlockedLevelIndex() >= definition->levelToEnable - 1;
}

bool BubbleInventoryManager::IsPreLevelBoosterActive(BubblePreLevelBoosterType type) const
{
    const BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(type);
    // Either the player's choice on the record or the set for this level is enough. The clock is
    // not asked, so a booster that is unlimited now but not chosen becomes active only once the
    // set is filled.
    return booster &&
           (booster->isCurrentlyActive || currentUnlimitedBoostersForGameInProgress.contains(type));
}

bool BubbleInventoryManager::IsAnyPreLevelBoosterActive() const
{
    bool isAny = false;
    ForEachPreLevelBoosterType(
        [&](BubblePreLevelBoosterType type) { isAny |= IsPreLevelBoosterActive(type); });
    return isAny;
}

// Resets only the choice on the records. Boosters in the set for the current level still count as
// active afterwards.
void BubbleInventoryManager::ClearActivePreLevelBoosters()
{
    ForEachPreLevelBooster([](auto& booster) { booster.isCurrentlyActive = false; });
}

// Replaces the count and leaves the lifetime counters alone, unlike AddPreLevelBoosterOfType.
void BubbleInventoryManager::SetPreLevelBoosterAmount(BubblePreLevelBoosterType type, int amount)
{
    if (BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(type))
        booster->SetBoosterCount(amount);
}

void BubbleInventoryManager::SetAllPreLevelBoosterAmounts(int amount)
{
    ForEachPreLevelBooster([amount](auto& booster) { booster.SetBoosterCount(amount); });
}

// Takes one from the stock of each chosen booster: a count of 3 becomes 2, while one that is
// unlimited for this level keeps its 3 and is not counted as used. The choice stays set, so a
// second call takes another one. Run it once per level, before the choices or the set are cleared.
void BubbleInventoryManager::UpdatePreLevelBoosterInventoryDependingOnActiveBoosters()
{
    ForEachPreLevelBooster([this](auto& booster) {
        if (!booster.isCurrentlyActive ||
            currentUnlimitedBoostersForGameInProgress.contains(booster.boosterType))
            return;
        booster.AddBoosterCount(-1);
        ++lifetimePreLevelBoostersUsed;
    });
}

void BubbleInventoryManager::AddPreLevelBoosterOfType(BubblePreLevelBoosterType type, int amount)
{
    BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(type);
    // Leaves before the lifetime counter, so a claim for a type without a record is not counted.
    if (!booster)
        return;
    booster->AddBoosterCount(amount);
    lifetimePreLevelBoostersClaimed += amount;
}

// Gives boosters back without raising the lifetime claimed counter. Zero and negative amounts are
// refused, so this cannot take stock away.
bool BubbleInventoryManager::RestorePreLevelBooster(BubblePreLevelBoosterType type, int amount)
{
    BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(type);
    if (amount <= 0 || !booster)
        return false;
    booster->AddBoosterCount(amount);
    return true;
}

// Purchases and introductions.

bool BubbleInventoryManager::TryPurchasePreLevelBooster(BubblePreLevelBoosterType type,
                                                        const BubblePreLevelBoosterDefinition& definition,
                                                        int totalCost, int purchaseLevelIndex)
{
    const BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(type);
    // Spending comes last in the condition, so a missing record or a full stock costs no coins.
    // Only a stock already at the maximum blocks the purchase; one below it still goes through.
    if (!booster || booster->itemCount >= BubblePreLevelBoosterItemData::MAX_BOOSTER_COUNT ||
        !TrySpendCoins(totalCost))
        return false;
    const int quantity = definition.boosterAmountToGive;
    AddPreLevelBoosterOfType(type, quantity);
    // Remembered so that GetAmountOfPreLevelBoosterClaimedForLevelIndex can tell later that this
    // level had a purchase.
    SetLastPurchaseLevelIndexForPreLevelBoosterType(type, purchaseLevelIndex);
    LogAnalyticsEvent(BubbleAnalyticEvents::CurrencySpent(totalCost, "PreGameBooster", type, quantity));
    LogAnalyticsEvent(BubbleAnalyticEvents::BoosterClaimed(type, "CurrencySpent", quantity));
    return true;
}

void BubbleInventoryManager::SetLastPurchaseLevelIndexForPreLevelBoosterType(BubblePreLevelBoosterType type,
                                                                             int levelIndex)
{
    // Keeps one level per type, so a purchase at another level replaces the earlier one.
    boosterLastPurchaseLevelIndex[type] = levelIndex;
}

int BubbleInventoryManager::GetAmountOfPreLevelBoosterClaimedForLevelIndex(BubblePreLevelBoosterType type,
                                                                           int levelIndex) const
{
    const auto purchase = boosterLastPurchaseLevelIndex.find(type);
    const auto* definition = GetPreLevelBoosterDefinitionDataForType(type);
    const bool wasBought = purchase != boosterLastPurchaseLevelIndex.end() && purchase->second == levelIndex;
    // Reports the amount of one purchase from the definition, not a running sum, so two purchases
    // at the same level give the same answer as one.
    return wasBought && definition ? definition->boosterAmountToGive : 0;
}

void BubbleInventoryManager::ResetLastPurchaseLevelIndexForPreLevelBoosters()
{
    boosterLastPurchaseLevelIndex.clear();
}

bool BubbleInventoryManager::ShouldShowPreLevelBoosterFTUEForType(BubblePreLevelBoosterType type) const
{
    const BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(type);
    const auto* definition = GetPreLevelBoosterDefinitionDataForType(type);
    // Needs an exact match, not a minimum: with levelToEnable 10 the introduction is due only
    // while the highest unlocked index is 9. At index 10 it no longer appears.
    return booster && definition && !booster->hasSeenFTUE && BubbleGameLogic::instance &&
           definition->levelToEnable == BubbleGameLogic::instance->HighestUnlockedLevelIndex() + 1;
}

void BubbleInventoryManager::OnPreLevelBoosterFTUEShown(BubblePreLevelBoosterType type)
{
    if (BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(type))
        booster->hasSeenFTUE = true;
}

// Does not look at hasSeenFTUE, so each call gives the gift again. The caller has to check the
// flag and set it through OnPreLevelBoosterFTUEShown.
void BubbleInventoryManager::AwardPreLevelBoosterFTUEItemsForType(BubblePreLevelBoosterType type)
{
    if (const auto* definition = GetPreLevelBoosterDefinitionDataForType(type))
        AddPreLevelBoosterOfType(type, definition->unlockedAmount);
}

} // namespace vorpex
