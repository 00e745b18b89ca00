#pragma once

#include "platform/base/EnumNames.h"
#include "platform/base/Json.h"
#include "platform/base/Numbers.h"
#include "platform/base/OrderedMap.h"

#include <string>
#include <string_view>

namespace vorpex
{

/// What the inventory keeps as one text of its save: `{"Radius":3,"Laser":1}`.
class BubbleUtility
{
public:
    template <NamedEnum Type, class Value>
    static std::string SerializeObject(const OrderedMap<Type, Value>& object)
    {
        JsonObject members;
        for (const auto& [type, value] : object)
            members[NameOf(type)] = value;
        return Json(std::move(members)).Write();
    }

    /// Types stand there by name or, in older saves, by number; unknown ones are left out. An empty text has
    /// nothing to say; a broken one is logged and gives nothing.
    template <NamedEnum Type>
    static std::optional<OrderedMap<Type, Json>> DeserializeObject(std::string_view text)
    {
        const std::optional<JsonObject> members = ParseMembers(text);
        if (!members)
            return std::nullopt;
        OrderedMap<Type, Json> object;
        for (const auto& [name, value] : *members) {
            std::optional<Type> type = EnumFromName<Type>(name);
            if (const std::optional<int> number = type ? std::nullopt : ParseInt(name))
                type = static_cast<Type>(*number);
            if (type && IsDefined(*type))
                object[*type] = value;
        }
        return object;
    }

private:
    static std::optional<JsonObject> ParseMembers(std::string_view text);
};

} // namespace vorpex
