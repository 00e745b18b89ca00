/*
 * Reads item catalogues from JSON and checks both the lookup by item id and the mistakes reported
 * while reading. A helper wraps the given entries into a complete asset and collects the reported
 * problems in a list. One test then uses a clean catalogue as the current one, and the other
 * expects complaints about ids that clash or are negative.
 */
#include "game/economy/BubbleInventoryItemDefinitions.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

std::shared_ptr<BubbleInventoryItemDefinitions> Catalogue(const char* items,
                                                          std::vector<std::string>& mistakes)
{
    const Json source =
        Json::Parse(std::string(R"({"type": "BubbleInventoryItemDefinitions",)") + items + "}");
    // Problems go into the caller's list instead of failing the read, so a test can look at
    // exactly what was reported.
    const auto note = [&](const std::string&, const std::string& problem) { mistakes.push_back(problem); };
    return std::dynamic_pointer_cast<BubbleInventoryItemDefinitions>(
        DataAssetTypes::Read(source, "test", note));
}

TEST(ItemCatalogue, KnowsBoostersByTheirTimedFormAndGroupsByTheirMembers)
{
    std::vector<std::string> mistakes;
    const auto catalogue = Catalogue(R"(
        "coinItemInfo": {"itemID": 0},
        "preLevelBoosterInfos": {"entries": [
            {"item1": "FireFlies", "item2": {"itemID": 20, "timedID": 21, "boosterType": "FireFlies"}}]},
        "multipleItemsItemInfos": [{"itemID": 30, "itemIDs": [0, 20]}, {"itemID": 31, "itemIDs": [30]}])",
                                     mistakes);
    EXPECT_THAT(mistakes, testing::IsEmpty());
    // The current catalogue is shared by the whole program, so it is kept here and put back at the
    // end.
    const Ref<BubbleInventoryItemDefinitions> inUse = BubbleInventoryItemDefinitions::instance();
    BubbleInventoryItemDefinitions::SetCachedInstance(catalogue.get());
    // The timed id 21 is missing from the list because it is a second way to find item 20, not an
    // item of its own.
    EXPECT_THAT(catalogue->GetAllItemIDs(), testing::ElementsAre(0, 20, 30, 31));
    EXPECT_EQ(catalogue->GetItemInfoForID(21), catalogue->GetItemInfoForID(20));
    EXPECT_EQ(catalogue->GetItemInfoForID(22), nullptr);
    EXPECT_EQ(catalogue->GetItemInfoForID(30)->GetMaximumCount(), 999);
    // Group 31 holds nothing but group 30, and the limit of 999 isn't passed on through the inner
    // group.
    EXPECT_EQ(catalogue->GetItemInfoForID(31)->GetMaximumCount(), INT32_MAX);
    BubbleInventoryItemDefinitions::SetCachedInstance(inUse);
}

TEST(ItemCatalogue, TellsWhatWouldMixUpAPlayersThings)
{
    std::vector<std::string> mistakes;
    Catalogue(R"(
        "coinItemInfo": {"itemID": 3},
        "powerUpInfos": {"entries": [
            {"item1": "Radius", "item2": {"itemID": 3, "powerUpType": "Radius"}},
            {"item1": "Laser", "item2": {"itemID": -4, "powerUpType": "Laser"}}]})",
              mistakes);
    // Exactly two reports are expected, in this order: id 3 is already taken by the coins, and -4
    // is negative.
    EXPECT_THAT(mistakes, testing::ElementsAre(testing::HasSubstr("\"Radius\" has the item id 3"),
                                               testing::HasSubstr("-4")));
}

} // namespace
} // namespace vorpex
