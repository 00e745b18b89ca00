/*
 * Reads numbers out of texts, edits and searches UTF-8 texts, and writes Roman numerals. Work that
 * must not split a character runs on a decoded copy and is encoded back: code points for dropping
 * emojis and reversing, UTF-16 units for cutting. Searches stay on bytes, so their results index
 * the caller's string. The number readers turn a failed parse into the caller's default, and the
 * float reader goes through the double one to share its comma handling.
 */
#include "core/util/StringExtensions.h"

#include "platform/base/Numbers.h"
#include "platform/base/Ranges.h"
#include "platform/base/Text.h"

#include <algorithm>
#include <iterator>

namespace vorpex
{
namespace
{

struct CodePoints {
    char32_t first;
    char32_t last;
};
// Sorted upwards without overlaps, because IsEmoji searches by halving; a new range must go in its
// numeric place. ASCII digits lie below the first entry and so count as text.
constexpr CodePoints EMOJIS[] = {
    {0xA9, 0xA9},       {0xAE, 0xAE},       {0x203C, 0x203C},   {0x2049, 0x2049},   {0x2122, 0x2122},
    {0x2139, 0x2139},   {0x2194, 0x2199},   {0x21A9, 0x21AA},   {0x231A, 0x231B},   {0x2328, 0x2328},
    {0x23CF, 0x23CF},   {0x23E9, 0x23F3},   {0x23F8, 0x23FA},   {0x24C2, 0x24C2},   {0x25AA, 0x25AB},
    {0x25B6, 0x25B6},   {0x25C0, 0x25C0},   {0x25FB, 0x25FE},   {0x2600, 0x2604},   {0x260E, 0x260E},
    {0x2611, 0x2611},   {0x2614, 0x2615},   {0x2618, 0x2618},   {0x261D, 0x261D},   {0x2620, 0x2620},
    {0x2622, 0x2623},   {0x2626, 0x2626},   {0x262A, 0x262A},   {0x262E, 0x262F},   {0x2638, 0x263A},
    {0x2640, 0x2640},   {0x2642, 0x2642},   {0x2648, 0x2653},   {0x2660, 0x2660},   {0x2663, 0x2663},
    {0x2665, 0x2666},   {0x2668, 0x2668},   {0x267B, 0x267B},   {0x267F, 0x267F},   {0x2692, 0x2697},
    {0x2699, 0x2699},   {0x269B, 0x269C},   {0x26A0, 0x26A1},   {0x26AA, 0x26AB},   {0x26B0, 0x26B1},
    {0x26BD, 0x26BE},   {0x26C4, 0x26C5},   {0x26C8, 0x26C8},   {0x26CE, 0x26CF},   {0x26D1, 0x26D1},
    {0x26D3, 0x26D4},   {0x26E9, 0x26EA},   {0x26F0, 0x26F5},   {0x26F7, 0x26FA},   {0x26FD, 0x26FD},
    {0x2702, 0x2702},   {0x2705, 0x2705},   {0x2708, 0x270D},   {0x270F, 0x270F},   {0x2712, 0x2712},
    {0x2714, 0x2714},   {0x2716, 0x2716},   {0x271D, 0x271D},   {0x2721, 0x2721},   {0x2728, 0x2728},
    {0x2733, 0x2734},   {0x2744, 0x2744},   {0x2747, 0x2747},   {0x274C, 0x274C},   {0x274E, 0x274E},
    {0x2753, 0x2755},   {0x2757, 0x2757},   {0x2763, 0x2764},   {0x2795, 0x2797},   {0x27A1, 0x27A1},
    {0x27B0, 0x27B0},   {0x27BF, 0x27BF},   {0x2934, 0x2935},   {0x2B05, 0x2B07},   {0x2B1B, 0x2B1C},
    {0x2B50, 0x2B50},   {0x2B55, 0x2B55},   {0x3030, 0x3030},   {0x303D, 0x303D},   {0x3297, 0x3297},
    {0x3299, 0x3299},   {0x1F004, 0x1F004}, {0x1F0CF, 0x1F0CF}, {0x1F170, 0x1F171}, {0x1F17E, 0x1F17F},
    {0x1F18E, 0x1F18E}, {0x1F191, 0x1F19A}, {0x1F1E6, 0x1F1FF}, {0x1F201, 0x1F202}, {0x1F21A, 0x1F21A},
    {0x1F22F, 0x1F22F}, {0x1F232, 0x1F23A}, {0x1F250, 0x1F251}, {0x1F300, 0x1F321}, {0x1F324, 0x1F393},
    {0x1F396, 0x1F397}, {0x1F399, 0x1F39B}, {0x1F39E, 0x1F3F0}, {0x1F3F3, 0x1F3F5}, {0x1F3F7, 0x1F3FF},
    {0x1F400, 0x1F4FD}, {0x1F4FF, 0x1F53D}, {0x1F549, 0x1F54E}, {0x1F550, 0x1F567}, {0x1F56F, 0x1F570},
    {0x1F573, 0x1F57A}, {0x1F587, 0x1F587}, {0x1F58A, 0x1F58D}, {0x1F590, 0x1F590}, {0x1F595, 0x1F596},
    {0x1F5A4, 0x1F5A5}, {0x1F5A8, 0x1F5A8}, {0x1F5B1, 0x1F5B2}, {0x1F5BC, 0x1F5BC}, {0x1F5C2, 0x1F5C4},
    {0x1F5D1, 0x1F5D3}, {0x1F5DC, 0x1F5DE}, {0x1F5E1, 0x1F5E1}, {0x1F5E3, 0x1F5E3}, {0x1F5E8, 0x1F5E8},
    {0x1F5EF, 0x1F5EF}, {0x1F5F3, 0x1F5F3}, {0x1F5FA, 0x1F64F}, {0x1F680, 0x1F6C5}, {0x1F6CB, 0x1F6D2},
    {0x1F6E0, 0x1F6E5}, {0x1F6E9, 0x1F6E9}, {0x1F6EB, 0x1F6EC}, {0x1F6F0, 0x1F6F0}, {0x1F6F3, 0x1F6F6},
    {0x1F910, 0x1F91E}, {0x1F920, 0x1F927}, {0x1F930, 0x1F930}, {0x1F933, 0x1F93A}, {0x1F93C, 0x1F93E},
    {0x1F940, 0x1F945}, {0x1F947, 0x1F94B}, {0x1F950, 0x1F95E}, {0x1F980, 0x1F991}, {0x1F9C0, 0x1F9C0}};

bool IsEmoji(char32_t point)
{
    // Finds the first range that ends at or after the point, the only one that can hold it. For
    // 0x2603 that is 0x2600 to 0x2604, a hit; for 0x2605 it is 0x260E, which starts too late.
    const auto range = std::ranges::lower_bound(EMOJIS, point, {}, &CodePoints::last);
    return range != std::end(EMOJIS) && range->first <= point;
}

} // namespace

namespace StringExtensions
{

int ToInt32(std::string_view s, int defaultValue)
{
    return ParseInt(s).value_or(defaultValue);
}

std::int64_t ToLong(std::string_view s, std::int64_t defaultValue)
{
    return ParseLong(s).value_or(defaultValue);
}

double ToDouble(std::string_view s, double defaultValue)
{
    std::string digits(s);
    const std::size_t point = digits.find('.');
    // Drops commas before the decimal point, or everywhere when there is none: "1,000.5" becomes
    // "1000.5". Later commas are left for ParseReal to judge.
    digits.erase(std::remove(digits.begin(), digits.begin() + std::min(point, digits.size()), ','),
                 digits.begin() + std::min(point, digits.size()));
    return ParseReal(digits).value_or(defaultValue);
}

float ToFloat(std::string_view s, float defaultValue)
{
    const double number = ToDouble(s, defaultValue);
    // A double beyond float's range can't be cast, so 1e39 gives the default. NaN fails the
    // comparison and gives it too.
    return std::abs(number) <= std::numeric_limits<float>::max() ? static_cast<float>(number) : defaultValue;
}

bool MatchesAny(std::string_view string, const std::vector<std::string>& stringsToCheck)
{
    // The qualifier is needed: a plain Contains would find the one in StringExtensions, which
    // calls this function, and the two would call each other without end.
    return vorpex::Contains(stringsToCheck, string);
}

std::string RemoveEmojis(std::string_view string)
{
    std::u32string points = ToUtf32(string);
    std::erase_if(points, IsEmoji);
    return ToUtf8(points);
}

std::string Reverse(std::string_view string)
{
    std::u32string points = ToUtf32(string);
    std::ranges::reverse(points);
    return ToUtf8(points);
}

std::vector<std::size_t> AllIndicesOf(std::string_view inputString, std::string_view value)
{
    std::vector<std::size_t> places;
    // An empty value matches everywhere and wouldn't move the index on, so the loop below would
    // not end.
    if (value.empty())
        return places;
    // Each search starts behind the last match: "aa" in "aaaa" gives 0 and 2.
    for (std::size_t index = inputString.find(value); index != std::string_view::npos;
         index = inputString.find(value, index + value.size()))
        places.push_back(index);
    return places;
}

std::string Truncate(std::string_view string, int maxLength, std::string_view truncationAppendString)
{
    const std::u16string units = ToUtf16(string);
    if (static_cast<int>(units.size()) <= maxLength)
        return std::string(string);
    // The suffix counts towards the limit: ten units cut to 8 with "..." keep 5. A suffix longer
    // than the limit leaves 0, and the result is the suffix alone.
    int kept = std::max(maxLength - static_cast<int>(LengthInUnits(truncationAppendString)), 0);
    // A high surrogate at the end would lose its other half, so it goes too and the result is one
    // unit shorter.
    const bool cutsPair = kept > 0 && units[kept - 1] >= 0xD800 && units[kept - 1] < 0xDC00;
    kept -= cutsPair;
    return ToUtf8(std::u16string_view(units).substr(0, kept)) + std::string(truncationAppendString);
}

} // namespace StringExtensions

namespace StringBuilderExtensions
{

std::string& Append(std::string& sb, const std::vector<std::string>& strings)
{
    for (const std::string& text : strings)
        sb += text;
    return sb;
}

std::string& AppendLine(std::string& sb, const std::vector<std::string>& strings)
{
    return Append(sb, strings) += '\n';
}

int IndexOf(const std::string& sb, std::string_view toFind, int startIndex, LetterCase letterCase)
{
    if (toFind.empty() || startIndex < 0 || static_cast<std::size_t>(startIndex) >= sb.size())
        return -1;
    const auto find = [startIndex](const std::string& text, std::string_view part) {
        const std::size_t index = text.find(part, static_cast<std::size_t>(startIndex));
        return index == std::string::npos ? -1 : static_cast<int>(index);
    };
    if (letterCase == LetterCase::Exact)
        return find(sb, toFind);
    // Lowering ASCII letters keeps the byte count, so a position in the lowered copy also holds in
    // sb.
    return find(ToLowerAscii(sb), ToLowerAscii(std::string(toFind)));
}

} // namespace StringBuilderExtensions

std::string IntExtensions::ToRomanNumeral(std::int64_t num)
{
    // Falls in value and includes the subtractive pairs, so taking the largest sign that fits is
    // enough: 1994 gives M (994 left), CM (94), XC (4), IV (0).
    constexpr std::pair<int, std::string_view> SIGNS[] = {
        {1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"}, {90, "XC"}, {50, "L"},
        {40, "XL"},  {10, "X"},   {9, "IX"},  {5, "V"},    {4, "IV"},  {1, "I"}};
    std::string numeral = num < 0 ? "-" : "";
    // Unsigned subtraction gives the magnitude even of the smallest 64-bit number, whose negation
    // doesn't fit the signed type.
    std::uint64_t rest = num < 0 ? 0 - static_cast<std::uint64_t>(num) : num;
    for (const auto& [value, sign] : SIGNS)
        for (; rest >= static_cast<std::uint64_t>(value); rest -= value)
            numeral += sign;
    return numeral;
}

} // namespace vorpex
