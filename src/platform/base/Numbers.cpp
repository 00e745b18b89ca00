/*
 * Parses and prints numbers with from_chars and to_chars, which ignore the locale. The three
 * parsers share ParseWhole and both ShortestText overloads share Shortest.
 */
#include "platform/base/Numbers.h"

#include "platform/base/Text.h"

#include <charconv>

namespace vorpex
{
namespace
{

template <class Number> std::optional<Number> ParseWhole(std::string_view text)
{
    text = Trim(text);
    // from_chars takes a minus but no plus, so one plus is dropped: "+5" gives 5, while "+-5"
    // keeps its plus and is refused.
    if (text.starts_with('+') && text.size() > 1 && text[1] != '-')
        text.remove_prefix(1);
    Number number{};
    const char* const end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number);
    // Empty text and values too large for the type set the error; "12x" stops before its end.
    if (error != std::errc() || stop != end)
        return std::nullopt;
    return number;
}

template <class Real> std::string Shortest(Real value)
{
    if (std::isnan(value))
        return "NaN";
    if (std::isinf(value))
        return value < 0 ? "-Infinity" : "Infinity";
    // Zero lies below the plain range and would otherwise be printed with an exponent.
    if (value == 0)
        return std::signbit(value) ? "-0" : "0";
    const Real size = std::abs(value);
    const bool plain = size >= Real(1e-5) && size < Real(1e15);
    // Ample: within the plain range the shortest digits need fewer than thirty characters.
    char digits[64];
    const auto [end, error] = std::to_chars(digits, digits + sizeof digits, value,
                                            plain ? std::chars_format::fixed : std::chars_format::scientific);
    return std::string(digits, end);
}

} // namespace

int RoundToInt(double value)
{
    // The default rounding mode is half to even; nothing in the program changes it.
    return ToInt(std::nearbyint(value));
}

std::optional<int> ParseInt(std::string_view text)
{
    return ParseWhole<int>(text);
}

std::optional<std::int64_t> ParseLong(std::string_view text)
{
    return ParseWhole<std::int64_t>(text);
}

std::optional<double> ParseReal(std::string_view text)
{
    return ParseWhole<double>(text);
}

std::string ShortestText(float value)
{
    return Shortest(value);
}

std::string ShortestText(double value)
{
    return Shortest(value);
}

} // namespace vorpex
