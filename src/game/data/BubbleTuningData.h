// Named rows of typed amounts, for tuning tables that travel as JSON.
#pragma once

#include "engine/records/IVorpexSerializable.h"

#include <optional>
#include <string>
#include <vector>

namespace vorpex
{

// One typed amount. The type is a bare number here, and neither loading nor saving checks its
// range.
class BubbleTuningRowItemData : public IVorpexSerializable
{
public:
    int rowItemType = 0;
    int amount = 0;
    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject& dictionary) override;
};

class BubbleTuningRowData : public IVorpexSerializable
{
public:
    std::string id;
    std::string name;
    // Unset when no array was loaded or assigned; an empty vector means that there was an array
    // without elements. Test it before use.
    std::optional<std::vector<BubbleTuningRowItemData>> items;
    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject& dictionary) override;
};

class BubbleTuningData : public IVorpexSerializable
{
public:
    // Unset and empty differ here as they do for a row's items.
    std::optional<std::vector<BubbleTuningRowData>> tuningData;
    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject& dictionary) override;
};

} // namespace vorpex
