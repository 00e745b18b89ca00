// Prize boxes on the level map: what is inside, and on which levels they stand.
#pragma once

#include "core/containers/KESWeightedList.h"
#include "game/economy/PreLevelBoosters.h"
#include "platform/base/OrderedMap.h"
#include "platform/base/Random.h"
#include "platform/scene/DataAsset.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace vorpex
{

struct BubblePrizeBoxItemData {
    int itemID = -1;
    int count = 0;                   // items, or minutes
    bool countIsTimeMinutes = false; // of unlimited use

    std::string ToString() const;
    /// "INVALID" for an id without item.
    std::string GetEnglishItemName() const;
    /// Boxes are shown by ascending item id.
    friend bool operator<(const BubblePrizeBoxItemData& a, const BubblePrizeBoxItemData& b)
    {
        return a.itemID < b.itemID;
    }
    void Describe(FieldVisitor& fields);
};

/// At most one entry for each item, in the order in which they were added.
class BubblePrizeBoxData
{
public:
    static constexpr int NUMBER_OF_ITEMS_TO_GENERATE_FOR_PRIZE_BOX = 1;

    const BubblePrizeBoxItemData* operator[](int itemID) const; // null without such an item
    const std::vector<BubblePrizeBoxItemData>& GetItemDataList() const { return items; }

    /// Adds to an entry that is there already. Negative ids are ignored.
    void AddPrizeBoxItem(int itemID, int count, bool countIsTimeMinutes);
    void AddPrizeBoxItem(BubblePreLevelBoosterType type, int count, bool countIsTimeMinutes);
    void AddPrizeBoxItem(const BubblePrizeBoxItemData& item); // an entry that is there stays
    void RemovePrizeBoxItem(int itemID, int count);
    void Clear() { items.clear(); }
    void DoubleAllItems();
    int GetTotalItemCount() const;
    int GetCountForBoosterType(BubblePreLevelBoosterType type, bool onlyCheckForTimeInMinutes) const;

    /// One random item and some coins, by the economy's present values.
    static BubblePrizeBoxData GeneratePrizeBoxDataForMapBox();
    static BubblePrizeBoxData GeneratePrizeBoxData(int minCoins, int maxCoins);

    struct WeightedItemData {
        int itemID = -1;
        bool timeBased = false;
        int _weight = 0;
        int weight() const { return _weight; }
        bool operator==(const WeightedItemData&) const = default;
    };
    /// Draws until the item doesn't repeat what is in use: the same item, or a second one by time.
    static WeightedItemData AddRandomItemToPrizeBox(BubblePrizeBoxData& box,
                                                    const KESWeightedList<WeightedItemData>& argItems,
                                                    const std::vector<WeightedItemData>& usedItems);

    void Describe(FieldVisitor& fields);
    void OnLoaded();

private:
    std::vector<BubblePrizeBoxItemData> items;
};

/// A box that the designers put on a level.
struct BubblePrizeBoxDataEvent {
    int levelNumber = 1;
    bool visible = true; // on the map
    BubblePrizeBoxData prizeBoxData;
    int levelIndex() const { return levelNumber - 1; }
    void Describe(FieldVisitor& fields);
};

/// The designers' boxes, followed by boxes at random distances that are the same for every player.
class BubblePrizeBoxSchedule : public DataAsset
{
public:
    bool IsPrizeBoxAtLevelIndex(int levelIndex);
    bool IsPrizeBoxVisibleAtLevelIndex(int levelIndex) const;
    /// The designers' contents, or a fresh draw at each call; nothing where no box stands.
    std::optional<BubblePrizeBoxData> GetPrizeBoxAtLevelIndex(int levelIndex);
    /// -1 when there is none.
    int GetNextLevelIndexWithPrizeBox();

    void LoadRemoteConfigDataForSagaMapShown() { LoadRemoteConfigDataForPrizeBoxValidation(); }
    void LoadRemoteConfigDataForPrizeBoxValidation();

    void Describe(FieldVisitor& fields) override;
    std::vector<std::string> FindMistakes() const override;

private:
    static constexpr int DEFAULT_SCHEDULE_START_LEVEL_INDEX = 73;
    static constexpr int DEFAULT_LEVEL_RANGE_MIN = 10;
    static constexpr int DEFAULT_LEVEL_RANGE_MAX = 15;

    /// What the remote configuration decides.
    struct Rules {
        int startLevelIndex = DEFAULT_SCHEDULE_START_LEVEL_INDEX;
        int minimumStep = DEFAULT_LEVEL_RANGE_MIN;
        int maximumStep = DEFAULT_LEVEL_RANGE_MAX;
        bool areEnabled = false;
        bool operator==(const Rules&) const = default;
    };
    using Table = OrderedMap<int, const BubblePrizeBoxData*>; // null contents: drawn when asked

    void ValidateScheduleForLevelIndex(int levelIndex);
    void InitializePrizeBoxScheduleTable();
    void GenerateScheduleUpToLevelIndex(int maxLevelIndex);
    int GetHighestScheduledLevelIndex() const;

    Rules rules;
    int _generationSeed = 1;
    std::vector<BubblePrizeBoxDataEvent> _explicitPrizeBoxSchedule;
    std::optional<Table> prizeBoxScheduleTable;
};

} // namespace vorpex
