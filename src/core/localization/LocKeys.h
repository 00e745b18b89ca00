#pragma once

#include "core/localization/LocKey.h"

namespace vorpex
{

/// The keys of all texts that players read. For sources only: headers take LocKey.h. One value for each text
/// of `assets/texts/en.json`, made from it by the build. A number follows from its key's name and never
/// changes, so designers' data and texts of all languages agree on it.
enum class LocKey : int {
    INVALID_KEY = 0,
#define LOC_KEY(name, number) name = number,
#include "LocKeyRows.inc"
#undef LOC_KEY
};

} // namespace vorpex
