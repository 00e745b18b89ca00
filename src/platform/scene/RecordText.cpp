/*
 * Builds JSON while a record describes itself. Entering a field or item pushes an empty value, the
 * visit fills it, and leaving moves it into the object or list beneath.
 */
#include "platform/scene/RecordText.h"

namespace vorpex
{

bool FieldWriter::EnterField(std::string_view name)
{
    if (!levels.back().AsObject())
        levels.back() = JsonObject(); // a record within the record
    names.emplace_back(name);
    levels.emplace_back();
    return true;
}

void FieldWriter::EnterItem(std::size_t)
{
    names.emplace_back();
    levels.emplace_back();
}

void FieldWriter::LeaveField()
{
    const Json value = std::move(levels.back());
    levels.pop_back();
    const std::string name = std::move(names.back());
    names.pop_back();
    // Null items stay, to keep the positions of the others; null members, such as references, are
    // dropped.
    if (JsonArray* list = levels.back().AsArray())
        list->push_back(value);
    else if (!value.IsNull())
        (*levels.back().AsObject())[name] = value;
}

std::size_t FieldWriter::List(std::size_t size)
{
    Set(JsonArray());
    return size;
}

void FieldWriter::AssetValue(AssetSlot& slot)
{
    const auto asset = slot.Get();
    Set(asset ? asset->AssetPath() : "");
}

} // namespace vorpex
