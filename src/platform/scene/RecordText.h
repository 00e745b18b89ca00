#pragma once

#include "platform/base/Json.h"
#include "platform/scene/FieldReader.h"

#include <string>
#include <vector>

namespace vorpex
{

/// Described records as compact JSON texts, and back. Fields in the order of Describe, enumerations as
/// numbers, assets by their path. References to scene objects have no text and are left out.
class FieldWriter : public FieldVisitor
{
public:
    template <class T> static Json Write(T& record)
    {
        FieldWriter writer;
        record.Describe(writer);
        return writer.levels.front();
    }

protected:
    bool EnterField(std::string_view name) override;
    void LeaveField() override;
    void EnterItem(std::size_t index) override;
    std::size_t List(std::size_t size) override;
    void Value(bool& value) override { Set(value); }
    void Value(std::int64_t& value) override { Set(value); }
    void Value(float& value) override { Set(value); }
    void Value(double& value) override { Set(value); }
    void Value(std::string& value) override { Set(value); }
    void Value(Vector2& value) override { Set(JsonArray{value.x, value.y}); }
    void Value(Vector3& value) override { Set(JsonArray{value.x, value.y, value.z}); }
    void Value(Color& value) override { Set(JsonArray{value.r, value.g, value.b, value.a}); }
    void Value(Rect& value) override { Set(JsonArray{value.x, value.y, value.width, value.height}); }
    void EnumValue(std::int64_t& value, std::span<const EnumName>) override { Set(value); }
    void Reference(ReferenceSlot&) override {}
    void AssetValue(AssetSlot& slot) override;

private:
    FieldWriter() : levels{JsonObject()} {}
    void Set(Json value) { levels.back() = std::move(value); }

    std::vector<Json> levels;
    std::vector<std::string> names; // of the fields being written; empty for items
};

/// Members that are missing or of another kind leave their fields as they are; unknown ones are ignored.
/// False for a text that is no JSON object.
template <class T> bool ReadRecord(std::string_view text, T& record)
{
    const auto json = Json::TryParse(text);
    if (!json || !json->AsObject())
        return false;
    FieldReader(
        *json, {}, [](const std::string&, const std::string&) {}, FieldReader::UnknownFields::Ignore)
        .Read(record);
    return true;
}

} // namespace vorpex
