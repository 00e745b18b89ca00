#include "core/containers/KESLogger.h"
#include "game/data/BubbleEconomyParameters.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/economy/BubblePrizeBox.h"
#include "platform/base/Format.h"

#include <algorithm>

namespace vorpex
{

std::string BubblePrizeBoxItemData::ToString() const
{
    return Format("({0}, {1}, {2})", itemID, count, countIsTimeMinutes);
}

static BubbleInventoryItemInfoBase* InfoOf(int itemID)
{
    const Ref<BubbleInventoryItemDefinitions> catalogue = BubbleInventoryItemDefinitions::instance();
    return catalogue ? catalogue->GetItemInfoForID(itemID) : nullptr;
}

std::string BubblePrizeBoxItemData::GetEnglishItemName() const
{
    const BubbleInventoryItemInfoBase* info = InfoOf(itemID);
    return info ? info->GetInternalDisplayName() : "INVALID";
}

void BubblePrizeBoxItemData::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, itemID, count, countIsTimeMinutes);
}

std::vector<BubblePrizeBoxItemData> BubblePrizeBoxData::GetItemDataList() const
{
    std::vector<BubblePrizeBoxItemData> list;
    for (const auto& [itemID, item] : itemDataDict)
        list.push_back(item);
    return list;
}

void BubblePrizeBoxData::AddPrizeBoxItem(int argItemID, int argCount, bool argCountIsTimeMinutes)
{
    if (argItemID < 0)
        return;
    if (BubblePrizeBoxItemData* item = itemDataDict.Find(argItemID))
        item->count += argCount;
    else
        itemDataDict[argItemID] = {argItemID, argCount, argCountIsTimeMinutes};
}

void BubblePrizeBoxData::AddPrizeBoxItem(BubblePreLevelBoosterType argType, int argCount,
                                         bool argCountIsTimeMinutes)
{
    const auto inventory = BubbleInventoryManager::instance;
    AddPrizeBoxItem(inventory ? inventory->GetItemIDForPreLevelBoosterType(argType) : -1, argCount,
                    argCountIsTimeMinutes);
}

void BubblePrizeBoxData::AddPrizeBoxItem(const BubblePrizeBoxItemData& argItem)
{
    if (argItem.itemID >= 0 && !itemDataDict.contains(argItem.itemID))
        itemDataDict[argItem.itemID] = argItem;
}

void BubblePrizeBoxData::RemovePrizeBoxItem(int argItemID, int argCount)
{
    BubblePrizeBoxItemData* item = itemDataDict.Find(argItemID);
    if (item && (item->count -= argCount) <= 0)
        itemDataDict.erase(argItemID);
}

void BubblePrizeBoxData::DoubleAllItems()
{
    for (auto& [itemID, item] : itemDataDict)
        item.count *= 2;
}

int BubblePrizeBoxData::GetTotalItemCount() const
{
    int total = 0;
    for (const auto& [itemID, item] : itemDataDict)
        total += item.count;
    return total;
}

int BubblePrizeBoxData::GetCountForBoosterType(BubblePreLevelBoosterType argType,
                                               bool argOnlyCheckForTimeInMinutes) const
{
    const auto inventory = BubbleInventoryManager::instance;
    const auto* item =
        inventory ? itemDataDict.Find(inventory->GetItemIDForPreLevelBoosterType(argType)) : nullptr;
    return item && (item->countIsTimeMinutes || !argOnlyCheckForTimeInMinutes) ? item->count : 0;
}

BubblePrizeBoxData BubblePrizeBoxData::GeneratePrizeBoxDataForMapBox()
{
    BubbleEconomyParameters& economy = BubbleInventoryManager::instance->EconomyParameters();
    economy.LoadRemoteConfigDataForPrizeBoxGeneration();
    return GeneratePrizeBoxData(economy.minCoinsEarnedPerMapPrizeBox, economy.maxCoinsEarnedPerMapPrizeBox);
}

BubblePrizeBoxData BubblePrizeBoxData::GeneratePrizeBoxData(int argMinCoins, int argMaxCoins)
{
    const BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    const int coinItemID = inventory.CoinItemID();
    KESWeightedList<WeightedItemData> candidates;
    for (const int itemID : inventory.GetAllPossibleItemIDsForPrizeBox()) {
        if (itemID == coinItemID)
            continue;
        BubbleInventoryItemInfoBase& info = *InfoOf(itemID);
        info.LoadRemoteConfigDataForPrizeBoxGeneration();
        if (info.canBeTimeBased())
            candidates.Add({itemID, true, info.prizeBoxWeightTimed});
        candidates.Add({itemID, false, info.prizeBoxWeight});
    }

    BubblePrizeBoxData box;
    std::vector<WeightedItemData> usedItems;
    for (int i = 0; i < NUMBER_OF_ITEMS_TO_GENERATE_FOR_PRIZE_BOX; ++i)
        usedItems.push_back(AddRandomItemToPrizeBox(box, candidates, usedItems));
    const int maxCoins =
        std::max(argMinCoins, argMaxCoins); // a range that ends before it starts is one value
    box.AddPrizeBoxItem(coinItemID, Random::Shared().Range(argMinCoins, maxCoins + 1), false);
    return box;
}

static int CountToGive(const BubblePrizeBoxData::WeightedItemData& drawn)
{
    const BubbleInventoryItemInfoBase* info = InfoOf(drawn.itemID);
    if (!info)
        return 1;
    if (drawn.timeBased)
        return info->timeBasedDuration();
    const float chanceOfTwo =
        BubbleInventoryManager::instance->EconomyParameters().prizeBoxDuplicateSlotPercent;
    return info->category() == BubbleItemCategory::POWER_UP &&
                   Random::Shared().Range(0.0f, 1.0f) < chanceOfTwo
               ? 2
               : 1;
}

BubblePrizeBoxData::WeightedItemData
BubblePrizeBoxData::AddRandomItemToPrizeBox(BubblePrizeBoxData& argBox,
                                            const KESWeightedList<WeightedItemData>& argItems,
                                            const std::vector<WeightedItemData>& argUsedItems)
{
    constexpr int MAXIMUM_DRAWS = 99;
    WeightedItemData drawn;
    for (int draw = 0; draw < MAXIMUM_DRAWS && argItems.Count() > 0; ++draw) {
        drawn = argItems.GetRandomItem();
        const int count = CountToGive(drawn);
        const bool repeats =
            std::any_of(argUsedItems.begin(), argUsedItems.end(), [&drawn](const WeightedItemData& used) {
                return used.itemID == drawn.itemID || (used.timeBased && drawn.timeBased);
            });
        if (repeats)
            continue;
        argBox.AddPrizeBoxItem(drawn.itemID, count, drawn.timeBased);
        break;
    }
    return drawn;
}

void BubblePrizeBoxData::Describe(FieldVisitor& fields)
{
    std::vector<BubblePrizeBoxItemData> items = GetItemDataList();
    VORPEX_FIELDS(fields, items);
    itemDataDict.clear();
    for (const BubblePrizeBoxItemData& item : items)
        AddPrizeBoxItem(item);
}

} // namespace vorpex
