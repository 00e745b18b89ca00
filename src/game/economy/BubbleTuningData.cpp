/*
 * Converts tuning data to and from JSON in three layers: the data holds rows, and the rows hold
 * items. Both directions share the list helpers and the key constants, so a renamed key makes data
 * saved earlier load as if the value were absent. Loading is lenient and reports no errors.
 */
#include "game/economy/BubbleTuningData.h"

#include "platform/base/Numbers.h"

namespace vorpex
{

constexpr std::string_view KEY_TUNINGDATA = "tuningData";
constexpr std::string_view KEY_ID = "id";
constexpr std::string_view KEY_NAME = "name";
constexpr std::string_view KEY_ITEMS = "items";
constexpr std::string_view KEY_ROWITEMTYPE = "rowItemType";
constexpr std::string_view KEY_AMOUNT = "amount";

// A list that isn't set writes no key, while an empty one writes an empty array, so the two stay
// distinct after loading.
template <class Row>
static void SaveList(JsonObject& dictionary, std::string_view key,
                     const std::optional<std::vector<Row>>& rows)
{
    if (!rows)
        return;
    JsonArray list;
    for (const Row& row : *rows)
        list.push_back(SaveData(row));
    dictionary[key] = std::move(list);
}

// Without an array under the key, rows stays as it was.
template <class Row>
static void LoadList(const JsonObject& dictionary, std::string_view key,
                     std::optional<std::vector<Row>>& rows)
{
    const Json* list = dictionary.Find(key);
    if (!list || !list->AsArray())
        return;
    rows.emplace();
    for (const Json& element : *list->AsArray()) {
        // The row is added before the element is checked, so an element that is no object still
        // takes its place with default values.
        rows->emplace_back();
        if (element.AsObject())
            rows->back().LoadData(*element.AsObject());
    }
}

// A missing or non-numeric value gives 0.
static int LoadInt(const JsonObject& dictionary, std::string_view key)
{
    const Json* number = dictionary.Find(key);
    return number ? RoundToInt(number->AsReal().value_or(0)) : 0;
}

static std::string LoadText(const JsonObject& dictionary, std::string_view key)
{
    const Json* text = dictionary.Find(key);
    return text ? text->TextOr("") : "";
}

void BubbleTuningRowItemData::SaveData(JsonObject& dictionary) const
{
    dictionary[KEY_ROWITEMTYPE] = rowItemType;
    dictionary[KEY_AMOUNT] = amount;
}

void BubbleTuningRowItemData::LoadData(const JsonObject& dictionary)
{
    rowItemType = LoadInt(dictionary, KEY_ROWITEMTYPE);
    amount = LoadInt(dictionary, KEY_AMOUNT);
}

void BubbleTuningRowData::SaveData(JsonObject& dictionary) const
{
    dictionary[KEY_ID] = id;
    dictionary[KEY_NAME] = name;
    SaveList(dictionary, KEY_ITEMS, items);
}

void BubbleTuningRowData::LoadData(const JsonObject& dictionary)
{
    id = LoadText(dictionary, KEY_ID);
    name = LoadText(dictionary, KEY_NAME);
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
