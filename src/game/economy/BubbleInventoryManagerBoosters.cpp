// Boosters before a level, in the inventory.
#include "core/containers/KESLogger.h"
#include "core/time/KESDateTime.h"
#include "game/analytics/events/EconomyEvents.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/base/Numbers.h"

#include <algorithm>

namespace vorpex
{

BubblePreLevelBoosterItemData*
BubbleInventoryManager::GetPreLevelBoosterItemDataForType(BubblePreLevelBoosterType argType) const
{
    const int* itemID = preLevelBoosterItemIDLookUpTable.Find(argType);
    return itemID ? dynamic_cast<BubblePreLevelBoosterItemData*>(FindRecord(*itemID)) : nullptr;
}

int BubbleInventoryManager::GetItemIDForPreLevelBoosterType(BubblePreLevelBoosterType argType) const
{
    const BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(argType);
    return booster ? booster->itemID : -1;
}

BubblePreLevelBoosterType BubbleInventoryManager::GetPreLevelBoosterTypeForItemID(int argItemID) const
{
    for (const auto& [type, itemID] : preLevelBoosterItemIDLookUpTable)
        if (itemID == argItemID)
            return type;
    return BubblePreLevelBoosterType::Invalid;
}

int BubbleInventoryManager::GetCountForPreLevelBoosterType(BubblePreLevelBoosterType argType) const
{
    const BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(argType);
    return booster ? booster->itemCount : -1;
}

const BubblePreLevelBoosterDefinition*
BubbleInventoryManager::GetPreLevelBoosterDefinitionDataForType(BubblePreLevelBoosterType argType) const
{
    return preLevelBoosterDefinitions->GetPreLevelBoosterDefinitionGetBoosterDataForType(argType);
}

void BubbleInventoryManager::ForEachPreLevelBoosterType(
    const std::function<void(BubblePreLevelBoosterType)>& argAction) const
{
    for (const auto& [type, itemID] : preLevelBoosterItemIDLookUpTable)
        if (GetPreLevelBoosterItemDataForType(type))
            argAction(type);
}

void BubbleInventoryManager::ForEachPreLevelBooster(
    const std::function<void(BubblePreLevelBoosterItemData&)>& argAction) const
{
    ForEachPreLevelBoosterType(
        [&](BubblePreLevelBoosterType type) { argAction(*GetPreLevelBoosterItemDataForType(type)); });
}

// Unlimited use.

bool BubbleInventoryManager::IsBoosterInfinite(BubblePreLevelBoosterType argType)
{
    const int itemID = GetItemIDForPreLevelBoosterType(argType);
    return itemID >= 0 && IsItemInfinite(itemID);
}

DateTime BubbleInventoryManager::GetEndDateForLimitedTimeBooster(BubblePreLevelBoosterType argType)
{
    return GetEndDateForLimitedTimeItem(GetItemIDForPreLevelBoosterType(argType));
}

std::set<BubblePreLevelBoosterType> BubbleInventoryManager::GetCurrentInfinitePreLevelBoosters()
{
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
    currentUnlimitedBoostersForGameInProgress = GetCurrentInfinitePreLevelBoosters();
}

void BubbleInventoryManager::UpdateCurrentInfinitePreLevelBoostersForGameEnd()
{
    currentUnlimitedBoostersForGameInProgress.clear();
}

int BubbleInventoryManager::GetTotalMinutesDurationForUnlimitedBooster(BubblePreLevelBoosterType argType)
{
    if (!IsBoosterInfinite(argType) && !currentUnlimitedBoostersForGameInProgress.contains(argType))
        return -1;
    const int itemID = GetItemIDForPreLevelBoosterType(argType);
    const auto total = currentUnlimitedItemTotalDurationDict.find(itemID);
    if (total != currentUnlimitedItemTotalDurationDict.end())
        return total->second;
    const auto* info = _inventoryItemDefinitions->GetItemInfoForID(itemID);
    KESLogger::LogErrorFormat("There is not recorded total duration for an infinite {0} booster",
                              info ? info->itemNameForIapAnalytics() : std::string());
    return -1;
}

int BubbleInventoryManager::GetTotalSecondsRemainingForUnlimitedBooster(BubblePreLevelBoosterType argType)
{
    if (!IsBoosterInfinite(argType) && !currentUnlimitedBoostersForGameInProgress.contains(argType))
        return -1;
    const TimeSpan remaining = GetEndDateForLimitedTimeBooster(argType) - KESDateTime::Now();
    return std::max(ToInt(remaining.TotalSeconds()), 0);
}

// Before and after a level.

bool BubbleInventoryManager::IsPreLevelBoosterUnlocked(BubblePreLevelBoosterType argType)
{
    if (IsBoosterInfinite(argType))
        return true;
    const auto* definition = GetPreLevelBoosterDefinitionDataForType(argType);
    return definition && BubbleGameLogic::instance &&
           BubbleGameLogic::instance->HighestUnlockedLevelIndex() >= definition->levelToEnable - 1;
}

bool BubbleInventoryManager::IsPreLevelBoosterActive(BubblePreLevelBoosterType argType) const
{
    const BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(argType);
    return booster && booster->isCurrentlyActive;
}

bool BubbleInventoryManager::IsAnyPreLevelBoosterActive() const
{
    bool isAny = false;
    ForEachPreLevelBooster([&isAny](const auto& booster) { isAny |= booster.isCurrentlyActive; });
    return isAny;
}

void BubbleInventoryManager::ClearActivePreLevelBoosters()
{
    ForEachPreLevelBooster([](auto& booster) { booster.isCurrentlyActive = false; });
}

void BubbleInventoryManager::SetPreLevelBoosterAmount(BubblePreLevelBoosterType argType, int argAmount)
{
    if (BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(argType))
        booster->SetBoosterCount(argAmount);
}

void BubbleInventoryManager::SetAllPreLevelBoosterAmounts(int argAmount)
{
    ForEachPreLevelBooster([argAmount](auto& booster) { booster.SetBoosterCount(argAmount); });
}

void BubbleInventoryManager::UpdatePreLevelBoosterInventoryDependingOnActiveBoosters()
{
    ForEachPreLevelBooster([this](auto& booster) {
        if (!booster.isCurrentlyActive || IsBoosterInfinite(booster.boosterType))
            return;
        booster.AddBoosterCount(-1);
        ++lifetimePreLevelBoostersUsed;
    });
}

void BubbleInventoryManager::AddPreLevelBoosterOfType(BubblePreLevelBoosterType argType, int argAmount)
{
    BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(argType);
    if (!booster)
        return;
    booster->AddBoosterCount(argAmount);
    lifetimePreLevelBoostersClaimed += argAmount;
}

bool BubbleInventoryManager::RestorePreLevelBooster(BubblePreLevelBoosterType argType, int argAmount)
{
    BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(argType);
    if (argAmount <= 0 || !booster)
        return false;
    booster->AddBoosterCount(argAmount);
    return true;
}

// Purchases and introductions.

bool BubbleInventoryManager::TryPurchasePreLevelBooster(BubblePreLevelBoosterType argType,
                                                        const BubblePreLevelBoosterDefinition& argDefinition,
                                                        int argTotalCost, int argPurchaseLevelIndex)
{
    const BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(argType);
    if (!booster || booster->itemCount >= BubblePreLevelBoosterItemData::MAX_BOOSTER_COUNT ||
        !TrySpendCoins(argTotalCost))
        return false;
    const int quantity = argDefinition.boosterAmountToGive;
    AddPreLevelBoosterOfType(argType, quantity);
    SetLastPurchaseLevelIndexForPreLevelBoosterType(argType, argPurchaseLevelIndex);
    LogAnalyticsEvent(BubbleAnalyticEvents::CurrencySpent(argTotalCost, "PreGameBooster", argType, quantity));
    LogAnalyticsEvent(BubbleAnalyticEvents::BoosterClaimed(argType, "CurrencySpent", quantity));
    return true;
}

void BubbleInventoryManager::SetLastPurchaseLevelIndexForPreLevelBoosterType(
    BubblePreLevelBoosterType argType, int argLevelIndex)
{
    boosterLastPurchaseLevelIndex[argType] = argLevelIndex;
}

int BubbleInventoryManager::GetAmountOfPreLevelBoosterClaimedForLevelIndex(BubblePreLevelBoosterType argType,
                                                                           int argLevelIndex) const
{
    const auto purchase = boosterLastPurchaseLevelIndex.find(argType);
    const auto* definition = GetPreLevelBoosterDefinitionDataForType(argType);
    const bool wasBought =
        purchase != boosterLastPurchaseLevelIndex.end() && purchase->second == argLevelIndex;
    return wasBought && definition ? definition->boosterAmountToGive : 0;
}

void BubbleInventoryManager::ResetLastPurchaseLevelIndexForPreLevelBoosters()
{
    boosterLastPurchaseLevelIndex.clear();
}

bool BubbleInventoryManager::ShouldShowPreLevelBoosterFTUEForType(BubblePreLevelBoosterType argType) const
{
    const BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(argType);
    const auto* definition = GetPreLevelBoosterDefinitionDataForType(argType);
    return booster && definition && !booster->hasSeenFTUE && BubbleGameLogic::instance &&
           definition->levelToEnable == BubbleGameLogic::instance->HighestUnlockedLevelIndex() + 1;
}

void BubbleInventoryManager::OnPreLevelBoosterFTUEShown(BubblePreLevelBoosterType argType)
{
    if (BubblePreLevelBoosterItemData* booster = GetPreLevelBoosterItemDataForType(argType))
        booster->hasSeenFTUE = true;
}

void BubbleInventoryManager::AwardPreLevelBoosterFTUEItemsForType(BubblePreLevelBoosterType argType)
{
    if (const auto* definition = GetPreLevelBoosterDefinitionDataForType(argType))
        AddPreLevelBoosterOfType(argType, definition->unlockedAmount);
}

} // namespace vorpex
