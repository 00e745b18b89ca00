// Number conversions with one defined answer for every input.
#pragma once

#include <cmath>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>

namespace vorpex
{

/// Half to even: 0.5 → 0, 1.5 → 2, 2.5 → 2. Out-of-range and NaN as in ToInt.
int RoundToInt(double value);

/// Cuts towards zero; the smallest int for NaN and everything out of range.
inline int ToInt(double value)
{
    if (!(value > -2147483649.0 && value < 2147483648.0))
        return std::numeric_limits<int>::min();
    return static_cast<int>(value);
}

/// Whole-text parses in the invariant form; white space around is allowed, anything else gives nothing.
std::optional<int> ParseInt(std::string_view text);
std::optional<std::int64_t> ParseLong(std::string_view text);
std::optional<double> ParseReal(std::string_view text);

/// The shortest text that reads back as the same number: "0.1", "6". No exponent from 1e-5 up to 1e15.
std::string ShortestText(float value);
std::string ShortestText(double value);

} // namespace vorpex
