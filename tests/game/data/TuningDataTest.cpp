/*
 * Loads tuning rows from JSON and saves them again, expecting the same text, in which a row
 * without items has no "items" key.
 */
#include "game/data/BubbleTuningData.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(TuningData, KeepsItsRowsAndWhichOfThemHaveItems)
{
    const char* const text =
        R"({"tuningData":[{"id":"a","name":"First","items":[{"rowItemType":2,"amount":30}]},)"
        R"({"id":"b","name":"Second"}]})";
    BubbleTuningData data;
    EXPECT_TRUE(LoadDataFromJson(data, text));
    EXPECT_EQ(SaveDataToJson(data), text);
    // The load still reports success, though the value is a number.
    EXPECT_TRUE(LoadDataFromJson(data, R"({"tuningData":5})"));
    EXPECT_EQ(SaveDataToJson(data), text) << "what isn't a list changes nothing";
}

} // namespace
} // namespace vorpex
