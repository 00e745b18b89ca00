// Records that live as JSON: levels, games in progress, test cases.
#pragma once

#include "platform/base/Json.h"

#include <string>
#include <string_view>

namespace vorpex
{

class IVorpexSerializable
{
public:
    virtual ~IVorpexSerializable() = default;
    /// Writes the record's keys, always in the same order.
    virtual void SaveData(JsonObject& dictionary) const = 0;
    /// Reads them back; absent keys give defaults. Throws JsonError where a record makes no sense at all.
    virtual void LoadData(const JsonObject& dictionary) = 0;

protected:
    IVorpexSerializable() = default;
    IVorpexSerializable(const IVorpexSerializable&) = default;
    IVorpexSerializable& operator=(const IVorpexSerializable&) = default;
};

JsonObject SaveData(const IVorpexSerializable& object);
/// Empty, with a log line, when the record can't be written.
std::string SaveDataToJson(const IVorpexSerializable& object);
/// False, with a log line, when the text is no JSON object or its record makes no sense. What was read before
/// the failure stays in the object.
bool LoadDataFromJson(IVorpexSerializable& object, std::string_view jsonData);

} // namespace vorpex
