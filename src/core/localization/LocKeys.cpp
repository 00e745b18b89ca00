/*
 * Builds the table of key numbers and names from LocKeyRows.inc, complete before any dynamic
 * initialization runs.
 */
#include "core/localization/LocKeys.h"

namespace vorpex
{
namespace
{

constexpr EnumName ALL_ROWS[] = {
    {0, "INVALID_KEY"},
#define LOC_KEY(name, number) {number, #name},
#include "LocKeyRows.inc"
#undef LOC_KEY
};

} // namespace

constinit const std::span<const EnumName> EnumNames<LocKey>::ROWS = ALL_ROWS;

} // namespace vorpex
