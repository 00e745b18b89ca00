/*
 * Walks a described record and notes the place of each required field that is empty. EnterField
 * and EnterItem push levels that spell out this place.
 */
#include "platform/scene/RequiredFieldCheck.h"

namespace vorpex
{

bool RequiredFieldCheck::EnterField(std::string_view name)
{
    // A level starts with the flag of the one above, so an empty item of a required list counts
    // too.
    levels.push_back({name, 0, IsRequired()});
    return true;
}

void RequiredFieldCheck::EnterItem(std::size_t index)
{
    levels.push_back({{}, index, IsRequired()});
}

std::size_t RequiredFieldCheck::List(std::size_t size)
{
    // An empty list counts as not set.
    Check(size > 0);
    return size;
}

void RequiredFieldCheck::Reference(ReferenceSlot& slot)
{
    Check(slot.TargetComponent() || slot.TargetObject());
}

void RequiredFieldCheck::AssetValue(AssetSlot& slot)
{
    Check(slot.Get() != nullptr);
}

void RequiredFieldCheck::Value(std::string& value)
{
    Check(!value.empty());
}

void RequiredFieldCheck::Check(bool isSet)
{
    if (isSet || !IsRequired())
        return;
    std::string& place = emptyFields.emplace_back();
    for (const Level& level : levels)
        place += level.name.empty() ? "[" + std::to_string(level.index) + "]" : "." + std::string(level.name);
}

} // namespace vorpex
