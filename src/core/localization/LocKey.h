// The key of a text that players read.
#pragma once

#include "platform/base/EnumNames.h"

#include <span>

namespace vorpex
{

/// LocKeys.h has its values. They change with every new text, so only sources include them. `LocKey{}` is
/// INVALID_KEY.
enum class LocKey : int;

template <> struct EnumNames<LocKey> {
    static const std::span<const EnumName> ROWS;
};

} // namespace vorpex
