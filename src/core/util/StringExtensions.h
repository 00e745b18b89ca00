// Operations on texts: forgiving numbers, emojis, cutting, searching.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{
namespace StringExtensions
{

/// The number, or the default when the text isn't one. White space around is fine.
int ToInt32(std::string_view s, int defaultValue = 0);
std::int64_t ToLong(std::string_view s, std::int64_t defaultValue = 0);
/// Takes "1,000.5" too.
float ToFloat(std::string_view s, float defaultValue = 0);
double ToDouble(std::string_view s, double defaultValue = 0);

bool MatchesAny(std::string_view string, const std::vector<std::string>& stringsToCheck);
inline bool Contains(const std::vector<std::string>& strings, std::string_view stringToCheck)
{
    return MatchesAny(stringToCheck, strings);
}

std::string RemoveEmojis(std::string_view string);
std::string Reverse(std::string_view string);
/// Byte positions of the occurrences that don't overlap.
std::vector<std::size_t> AllIndicesOf(std::string_view inputString, std::string_view value);
/// A text longer than `maxLength` units is cut so that it has that length with the suffix behind it.
std::string Truncate(std::string_view string, int maxLength, std::string_view truncationAppendString = {});

} // namespace StringExtensions

namespace StringBuilderExtensions
{

std::string& Append(std::string& sb, const std::vector<std::string>& strings);
std::string& AppendLine(std::string& sb, const std::vector<std::string>& strings);
enum class LetterCase { Exact, Ignored };
/// The first byte position from `startIndex` on, or -1. Ignoring case compares ASCII letters.
int IndexOf(const std::string& sb, std::string_view toFind, int startIndex = 0,
            LetterCase letterCase = LetterCase::Exact);

} // namespace StringBuilderExtensions

namespace IntExtensions
{

/// "MCMXCIV"; nothing for 0, a minus before negative numbers.
std::string ToRomanNumeral(std::int64_t num);

} // namespace IntExtensions
} // namespace vorpex
