/*
 * Gives the catalogue of ownable items its lookups, its check for mistakes and the names under
 * which its fields are read. The infos lie by value in the catalogue's own members. A table of
 * pointers to them, built at the first lookup, finds them by id, and loading empties it. A group
 * of items stores only ids and resolves them through the catalogue in use, which must therefore be
 * set first. Prize box weights stay 0 until the remote configuration is read, with the described
 * weights as its defaults.
 */
#include "game/economy/BubbleInventoryItemDefinitions.h"

#include "core/containers/KESLogger.h"
#include "core/remote/FirebaseRemoteConfig.h"
#include "platform/base/Format.h"

#include <algorithm>
#include <set>

namespace vorpex
{

VORPEX_DATA_ASSET(BubbleInventoryItemDefinitions);

void BubbleInventoryItemInfoBase::LoadRemoteConfigDataForPrizeBoxGeneration()
{
    const FirebaseRemoteConfig& config = FirebaseRemoteConfig::Shared();
    // Clamped to 0 to 100, so a remote value of 150 counts as 100.
    prizeBoxWeight = config.GetRemoteConfigValueIntClamped(
        Format("{0}_prize_box_weight", _itemNameForRemoteConfig), defaultPrizeBoxWeight, 0, 100);
    // An item that can't be given for a time keeps the timed weight it has, 0 from the start.
    if (_canBeTimeBased)
        prizeBoxWeightTimed = config.GetRemoteConfigValueIntClamped(
            Format("{0}_prize_box_weight_timed", _itemNameForRemoteConfig), defaultPrizeBoxWeightTimed, 0,
            100);
}

void BubbleInventoryItemInfoBase::Describe(FieldVisitor& fields)
{
    fields("itemID", _itemID);
    fields("itemNameForRemoteConfig", _itemNameForRemoteConfig);
    fields("itemNameForIapAnalytics", _itemNameForIapAnalytics);
    fields("inventoryItemSprite", _inventoryItemSprite);
    fields("canAppearInPrizeBox", _canAppearInPrizeBox);
    // This and the next line fill the private defaults, not the public weights of the same name,
    // which LoadRemoteConfigDataForPrizeBoxGeneration sets.
    fields("prizeBoxWeight", defaultPrizeBoxWeight);
    fields("prizeBoxWeightTimed", defaultPrizeBoxWeightTimed);
    fields("canBeTimeBased", _canBeTimeBased);
    fields("timeBasedDuration", _timeBasedDuration);
}

std::string BubblePowerUpItemInfo::GetInternalDisplayName() const
{
    return std::string(NameOf(_powerUpType));
}

void BubblePowerUpItemInfo::Describe(FieldVisitor& fields)
{
    BubbleInventoryItemInfoBase::Describe(fields);
    fields("powerUpType", _powerUpType);
}

std::string BubblePreLevelBoosterItemInfo::GetInternalDisplayName() const
{
    return std::string(NameOf(_boosterType));
}

void BubblePreLevelBoosterItemInfo::Describe(FieldVisitor& fields)
{
    BubbleInventoryItemInfoBase::Describe(fields);
    fields("boosterType", _boosterType);
    VORPEX_FIELDS(fields, timedID);
}

std::vector<const BubbleInventoryItemInfoBase*> BubbleMultipleItemsItemInfo::GetItemInfos() const
{
    std::vector<const BubbleInventoryItemInfoBase*> infos;
    const Ref<BubbleInventoryItemDefinitions> catalogue = BubbleInventoryItemDefinitions::instance();
    for (const int memberId : _itemIDs) {
        // Without a catalogue in use, each member takes the error branch and the result is empty.
        if (const auto* info = catalogue ? catalogue->GetItemInfoForID(memberId) : nullptr)
            infos.push_back(info);
        else
            KESLogger::LogErrorFormat("For virtual multiple-item item {0}, There is no such item ID as {1}.",
                                      itemID(), memberId);
    }
    return infos;
}

// A group holds no more than its tightest member: coins with the largest int and a power-up with
// 999 give 999. If no member is left to ask, the largest int stands.
int BubbleMultipleItemsItemInfo::GetMaximumCount() const
{
    int smallest = std::numeric_limits<int>::max();
    // Groups inside the group are passed over, because one that named itself, directly or through
    // another, would call this method without end.
    for (const BubbleInventoryItemInfoBase* info : GetItemInfos())
        if (info->category() != BubbleItemCategory::MULTIPLE_ITEMS)
            smallest = std::min(smallest, info->GetMaximumCount());
    return smallest;
}

void BubbleMultipleItemsItemInfo::Describe(FieldVisitor& fields)
{
    BubbleInventoryItemInfoBase::Describe(fields);
    fields("itemIDs", _itemIDs);
}

BubbleInventoryItemDefinitions::BubbleInventoryItemDefinitions(const BubbleInventoryItemDefinitions& other)
    : DataAsset(other), coinItemInfo(other.coinItemInfo), powerUpInfos(other.powerUpInfos),
      preLevelBoosterInfos(other.preLevelBoosterInfos), multipleItemsItemInfos(other.multipleItemsItemInfos)
{
    // The table points into its own catalogue, so the copy builds another.
}

void BubbleInventoryItemDefinitions::ForEachInfo(
    const std::function<void(BubbleInventoryItemInfoBase&)>& visit) const
{
    // The lookups are const but hand out infos that may be changed, such as their prize box
    // weights, so const is lifted here.
    auto& self = const_cast<BubbleInventoryItemDefinitions&>(*this);
    visit(self.coinItemInfo);
    for (auto& [type, info] : self.powerUpInfos.dictionary())
        visit(info);
    for (auto& [type, info] : self.preLevelBoosterInfos.dictionary())
        visit(info);
    for (BubbleMultipleItemsItemInfo& info : self.multipleItemsItemInfos)
        visit(info);
}

const BubbleInventoryItemDefinitions::ItemInfoTable& BubbleInventoryItemDefinitions::itemInfoTable() const
{
    // Empty means not built yet. The coins are always visited, so a built table has at least one
    // entry.
    if (_itemInfoTable.empty())
        ForEachInfo([this](BubbleInventoryItemInfoBase& info) {
            // The first item visited keeps a doubled id: if coins and a booster both had 5, then 5
            // would mean coins. FindMistakes reports such a pair.
            if (!_itemInfoTable.contains(info.itemID()))
                _itemInfoTable[info.itemID()] = &info;
        });
    return _itemInfoTable;
}

// The ids of timed forms are not among these, since the table is keyed by itemID() alone.
std::vector<int> BubbleInventoryItemDefinitions::GetAllItemIDs() const
{
    std::vector<int> ids;
    for (const auto& [itemID, info] : itemInfoTable())
        ids.push_back(itemID);
    return ids;
}

BubbleInventoryItemInfoBase* BubbleInventoryItemDefinitions::GetItemInfoForID(int itemID) const
{
    if (BubbleInventoryItemInfoBase* const* info = itemInfoTable().Find(itemID))
        return *info;
    // Timed ids are not in the table, so the boosters are searched for them. A booster without a
    // timed form has -1 there, and without the test for 0 or more it would answer to that id.
    for (auto& [type, info] :
         const_cast<BubbleInventoryItemDefinitions*>(this)->preLevelBoosterInfos.dictionary())
        if (itemID >= 0 && info.timedItemID() == itemID)
            return &info;
    return nullptr;
}

std::vector<std::string> BubbleInventoryItemDefinitions::FindMistakes() const
{
    std::vector<std::string> mistakes;
    std::set<int> seen; // with two items under one id, a save would give a player's coins to his boosters
    // A negative id never enters the set, so two items left at -1 give two messages about negative
    // ids and none about a doubled one.
    const auto check = [&](int id, const BubbleInventoryItemInfoBase& info) {
        if (id < 0)
            mistakes.push_back(
                Format("\"{0}\" has the negative item id {1}", info.GetInternalDisplayName(), id));
        else if (!seen.insert(id).second)
            mistakes.push_back(Format("\"{0}\" has the item id {1}, which another item has",
                                      info.GetInternalDisplayName(), id));
    };
    ForEachInfo([&](BubbleInventoryItemInfoBase& info) {
        check(info.itemID(), info);
        // Unlimited time means nothing to a power-up: it would be granted and never be felt.
        if (info.category() == BubbleItemCategory::POWER_UP && info.canBeTimeBased())
            mistakes.push_back(
                Format("The power-up \"{0}\" can't be given for a time", info.GetInternalDisplayName()));
    });
    // Timed ids share one number range with item ids, so they go through the same set, after the
    // item ids. Boosters that can't be given for a time are left out, as their timed id may stay
    // -1.
    for (const auto& [type, info] : preLevelBoosterInfos)
        if (info.canBeTimeBased())
            check(info.timedItemID(), info);
    return mistakes;
}

void BubbleInventoryItemDefinitions::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, coinItemInfo, powerUpInfos, preLevelBoosterInfos, multipleItemsItemInfos);
}

void BubbleInventoryItemDefinitions::OnLoaded()
{
    // The table points into the members that loading fills, so old pointers could lead to infos
    // that have moved or gone. The next lookup builds it again.
    _itemInfoTable.clear();
}

} // namespace vorpex
