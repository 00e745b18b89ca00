/*
 * Turns tuning tables into JSON objects and back. A table holds rows and a row holds items; both
 * lists go through SaveList and LoadList, which handle one element at a time. Saving and loading
 * share the key constants, so a renamed key changes both directions at once. A list that is unset
 * and a list that is empty stay distinct on the way out and back.
 */
#include "game/data/BubbleTuningData.h"

#include "engine/records/RecordValues.h"

namespace vorpex
{

constexpr std::string_view KEY_TUNINGDATA = "tuningData";
constexpr std::string_view KEY_ID = "id";
constexpr std::string_view KEY_NAME = "name";
constexpr std::string_view KEY_ITEMS = "items";
constexpr std::string_view KEY_ROWITEMTYPE = "rowItemType";
constexpr std::string_view KEY_AMOUNT = "amount";

template <class Row>
static void SaveList(JsonObject& dictionary, std::string_view key,
                     const std::optional<std::vector<Row>>& rows)
{
    // An unset list writes no key at all, while a set but empty one writes an empty array.
    if (!rows)
        return;
    JsonArray list;
    for (const Row& row : *rows)
        list.push_back(SaveData(row));
    dictionary[key] = std::move(list);
}

template <class Row>
static void LoadList(const JsonObject& dictionary, std::string_view key,
                     std::optional<std::vector<Row>>& rows)
{
    const JsonArray* list = GetValue(dictionary, key).AsArray();
    // Without an array under the key, the list keeps whatever it held before the call.
    if (!list)
        return;
    // Starts from a new empty vector, so loading replaces earlier rows instead of adding to them.
    rows.emplace();
    for (const Json& element : *list) {
        rows->emplace_back();
        // An element that is no object still takes its place, with default values: [{"amount": 5},
        // 7] gives two items, the second with amount 0.
        if (element.AsObject())
            rows->back().LoadData(*element.AsObject());
    }
}

void BubbleTuningRowItemData::SaveData(JsonObject& dictionary) const
{
    dictionary[KEY_ROWITEMTYPE] = rowItemType;
    dictionary[KEY_AMOUNT] = amount;
}

void BubbleTuningRowItemData::LoadData(const JsonObject& dictionary)
{
    rowItemType = GetIntValue(dictionary, KEY_ROWITEMTYPE, 0);
    amount = GetIntValue(dictionary, KEY_AMOUNT, 0);
}

void BubbleTuningRowData::SaveData(JsonObject& dictionary) const
{
    dictionary[KEY_ID] = id;
    dictionary[KEY_NAME] = name;
    SaveList(dictionary, KEY_ITEMS, items);
}

void BubbleTuningRowData::LoadData(const JsonObject& dictionary)
{
    id = GetValue(dictionary, KEY_ID).TextOr("");
    name = GetValue(dictionary, KEY_NAME).TextOr("");
    LoadList(dictionary, KEY_ITEMS, items);
}

void BubbleTuningData::SaveData(JsonObject& dictionary) const
{
    SaveList(dictionary, KEY_TUNINGDATA, tuningData);
}

void BubbleTuningData::LoadData(const JsonObject& dictionary)
{
    LoadList(dictionary, KEY_TUNINGDATA, tuningData);
}

} // namespace vorpex
