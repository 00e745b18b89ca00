/*
 * Builds, changes and draws the contents of prize boxes. A map box is made in a chain: the coin
 * limits are refreshed, a weighted list of candidates is gathered, a draw puts an item into the
 * box, and coins are added last. The adding methods keep one entry for each item id, which the
 * lookups rely on because they stop at the first match. Catalogue and inventory are shared
 * singletons; the lookups cope without them, while generating a box needs the inventory to exist.
 */
#include "game/economy/BubblePrizeBox.h"

#include "core/containers/KESLogger.h"
#include "game/data/BubbleEconomyParameters.h"
#include "game/economy/BubbleInventoryManager.h"
#include "platform/base/Format.h"

#include <algorithm>
#include <utility>

namespace vorpex
{

std::string BubblePrizeBoxItemData::ToString() const
{
    return Format("({0}, {1}, {2})", itemID, count, countIsTimeMinutes);
}

// Null without a catalogue or for an id it doesn't know, so callers that may meet such ids test
// the result.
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

// The pointer leads into the vector, so adding or removing items can leave it dangling.
const BubblePrizeBoxItemData* BubblePrizeBoxData::operator[](int itemID) const
{
    const auto found = std::ranges::find(items, itemID, &BubblePrizeBoxItemData::itemID);
    return found == items.end() ? nullptr : &*found;
}

void BubblePrizeBoxData::AddPrizeBoxItem(int itemID, int count, bool countIsTimeMinutes)
{
    if (itemID < 0)
        return;
    const auto present = std::ranges::find(items, itemID, &BubblePrizeBoxItemData::itemID);
    if (present == items.end())
        items.push_back({itemID, count, countIsTimeMinutes});
    else
        present->count += count;
}

// Without an inventory the id becomes -1, which the overload by id ignores.
void BubblePrizeBoxData::AddPrizeBoxItem(BubblePreLevelBoosterType type, int count, bool countIsTimeMinutes)
{
    const auto inventory = BubbleInventoryManager::instance;
    AddPrizeBoxItem(inventory ? inventory->GetItemIDForPreLevelBoosterType(type) : -1, count,
                    countIsTimeMinutes);
}

void BubblePrizeBoxData::AddPrizeBoxItem(const BubblePrizeBoxItemData& item)
{
    if (item.itemID >= 0 && !(*this)[item.itemID])
        items.push_back(item);
}

// Only the matching entry is reduced. Taking 2 of 5 leaves 3; taking 5 or more drops the entry, so
// no count of zero or below remains from a removal.
void BubblePrizeBoxData::RemovePrizeBoxItem(int itemID, int count)
{
    std::erase_if(items, [&](BubblePrizeBoxItemData& item) {
        return item.itemID == itemID && (item.count -= count) <= 0;
    });
}

void BubblePrizeBoxData::DoubleAllItems()
{
    for (BubblePrizeBoxItemData& item : items)
        item.count *= 2;
}

// Items and minutes are summed as plain numbers: 2 items and 30 minutes give 32.
int BubblePrizeBoxData::GetTotalItemCount() const
{
    int total = 0;
    for (const BubblePrizeBoxItemData& item : items)
        total += item.count;
    return total;
}

// An entry of 3 pieces gives 3, or 0 when only time is asked for. An entry of 30 minutes gives 30
// either way.
int BubblePrizeBoxData::GetCountForBoosterType(BubblePreLevelBoosterType type,
                                               bool onlyCheckForTimeInMinutes) const
{
    const auto inventory = BubbleInventoryManager::instance;
    const auto* item = inventory ? (*this)[inventory->GetItemIDForPreLevelBoosterType(type)] : nullptr;
    return item && (item->countIsTimeMinutes || !onlyCheckForTimeInMinutes) ? item->count : 0;
}

BubblePrizeBoxData BubblePrizeBoxData::GeneratePrizeBoxDataForMapBox()
{
    BubbleEconomyParameters& economy = BubbleInventoryManager::instance->EconomyParameters();
    economy.LoadRemoteConfigDataForPrizeBoxGeneration();
    return GeneratePrizeBoxData(economy.minCoinsEarnedPerMapPrizeBox, economy.maxCoinsEarnedPerMapPrizeBox);
}

BubblePrizeBoxData BubblePrizeBoxData::GeneratePrizeBoxData(int minCoins, int maxCoins)
{
    const BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    const int coinItemID = inventory.CoinItemId();
    KESWeightedList<WeightedItemData> candidates;
    for (const int itemID : inventory.GetAllPossibleItemIDsForPrizeBox()) {
        // Coins are added separately below, so they must not compete in the draw as well.
        if (itemID == coinItemID)
            continue;
        BubbleInventoryItemInfoBase& info = *InfoOf(itemID);
        // Has to come before the weights are read, as they go into the list by value.
        info.LoadRemoteConfigDataForPrizeBoxGeneration();
        // Such an item stands in the list twice, by time and by piece, each with its own weight.
        if (info.canBeTimeBased())
            candidates.Add({itemID, true, info.prizeBoxWeightTimed});
        candidates.Add({itemID, false, info.prizeBoxWeight});
    }

    BubblePrizeBoxData box;
    std::vector<WeightedItemData> usedItems;
    for (int i = 0; i < NUMBER_OF_ITEMS_TO_GENERATE_FOR_PRIZE_BOX; ++i)
        usedItems.push_back(AddRandomItemToPrizeBox(box, candidates, usedItems));
    const int most = std::max(minCoins, maxCoins); // a range that ends before it starts is one value
    // The upper end is exclusive, hence the + 1: limits of 10 and 20 can give 20, and limits of 10
    // and 5 give 10.
    box.AddPrizeBoxItem(coinItemID, Random::Shared().Range(minCoins, most + 1), false);
    return box;
}

static int CountToGive(const BubblePrizeBoxData::WeightedItemData& drawn)
{
    const BubbleInventoryItemInfoBase* info = InfoOf(drawn.itemID);
    if (!info)
        return 1;
    if (drawn.timeBased)
        return info->timeBasedDuration();
    // Despite its name this is a fraction, compared with a number from 0 to 1: 0.25 gives two in
    // about a quarter of the draws. Only power-ups use it.
    const float chanceOfTwo =
        BubbleInventoryManager::instance->EconomyParameters().prizeBoxDuplicateSlotPercent;
    return info->category() == BubbleItemCategory::POWER_UP &&
                   Random::Shared().Range(0.0f, 1.0f) < chanceOfTwo
               ? 2
               : 1;
}

// Tries again after a repeat, up to 99 times, so a list holding nothing but repeats can't loop
// forever. In that case the box stays as it was and the last repeat is returned. An empty list
// returns the default with id -1.
BubblePrizeBoxData::WeightedItemData
BubblePrizeBoxData::AddRandomItemToPrizeBox(BubblePrizeBoxData& box,
                                            const KESWeightedList<WeightedItemData>& argItems,
                                            const std::vector<WeightedItemData>& usedItems)
{
    constexpr int MAXIMUM_DRAWS = 99;
    WeightedItemData drawn;
    for (int draw = 0; draw < MAXIMUM_DRAWS && argItems.Count() > 0; ++draw) {
        drawn = argItems.GetRandomItem();
        const int count = CountToGive(drawn);
        const bool repeats =
            std::any_of(usedItems.begin(), usedItems.end(), [&drawn](const WeightedItemData& used) {
                return used.itemID == drawn.itemID || (used.timeBased && drawn.timeBased);
            });
        if (repeats)
            continue;
        box.AddPrizeBoxItem(drawn.itemID, count, drawn.timeBased);
        break;
    }
    return drawn;
}

void BubblePrizeBoxData::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, items);
}

// Refills the emptied list through the checked overload, so loaded data keeps the class's rule:
// entries 7, 7 and -1 shrink to the first 7.
void BubblePrizeBoxData::OnLoaded()
{
    for (const BubblePrizeBoxItemData& item : std::exchange(items, {}))
        AddPrizeBoxItem(item);
}

} // namespace vorpex
