// The keys of all texts that players read.
#pragma once

#include "platform/base/EnumNames.h"

#include <span>

namespace vorpex
{

/// One value for each name in LocKeys.txt, made from it by the build. A number follows from its key's name
/// and never changes, so designers' data and texts of all languages agree on it.
enum class LocKey : int {
    INVALID_KEY = 0,
#define LOC_KEY(name, number) name = number,
#include "LocKeyRows.inc"
#undef LOC_KEY
};

template <> struct EnumNames<LocKey> {
    static const std::span<const EnumName> rows;
};

} // namespace vorpex
