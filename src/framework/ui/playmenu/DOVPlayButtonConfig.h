#pragma once

#include "core/localization/LocKey.h"
#include "platform/base/Listener.h"
#include "platform/draw/Forward.h"

#include <type_traits>

namespace vorpex
{

/// A number, or a value of the game's own enumeration.
struct PlayButtonId {
    int value = 0;

    PlayButtonId(int argValue = 0) : value(argValue) {}
    template <class Enum>
        requires std::is_enum_v<Enum>
    PlayButtonId(Enum argValue) : value(static_cast<int>(argValue))
    {
    }
    bool operator==(const PlayButtonId&) const = default;
};

/// One button of the play menu.
struct DOVPlayButtonConfig {
    PlayButtonId id;
    LocKey labelLocKey{};
    std::shared_ptr<Sprite> icon;
    Listener<> clickAction;
};

} // namespace vorpex
