#pragma once

#include <string>

namespace vorpex
{

/// As the player's language writes it: "12,500" or "12.500".
std::string GroupedNumber(long long number);

} // namespace vorpex
