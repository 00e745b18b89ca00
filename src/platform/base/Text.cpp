/*
 * Converts between UTF-8, UTF-16 and UTF-32 and offers small string helpers. Everything that reads
 * UTF-8 goes through TakeCodePoint, which shortens the view it is given by at least one byte, so
 * the loops end on damaged input too. AppendUtf8 is the way back. Split, Trim and the rest work on
 * bytes.
 */
#include "platform/base/Text.h"

#include <algorithm>

namespace vorpex
{
namespace
{

constexpr char32_t REPLACEMENT = 0xFFFD;

/// Takes the next code point off the text. Damaged bytes give one replacement character for each byte.
char32_t TakeCodePoint(std::string_view& text)
{
    const auto byte = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned char first = byte(0);
    // The number of bytes that follow the first. Continuation bytes, and 0xC0 and 0xC1, which
    // could only start overlong forms, give -1.
    int more = first < 0x80 ? 0 : first >= 0xC2 && first < 0xE0 ? 1 : first >= 0xE0 && first < 0xF0 ? 2 : -1;
    if (first >= 0xF0 && first < 0xF5)
        more = 3;
    if (more < 0 || text.size() <= static_cast<std::size_t>(more)) {
        // Only one byte is dropped, so reading resumes right behind it: E2 41 gives a replacement
        // and then "A".
        text.remove_prefix(1);
        return REPLACEMENT;
    }
    // The mask keeps the payload of the first byte: 0x1F, 0x0F or 0x07 for one, two or three more.
    // E2 82 AC starts with 2, grows to 0x82 and ends as 0x20AC.
    char32_t point = more == 0 ? first : first & (0x3F >> more);
    for (int i = 1; i <= more; ++i) {
        if ((byte(i) & 0xC0) != 0x80) {
            text.remove_prefix(1);
            return REPLACEMENT;
        }
        point = point << 6 | (byte(i) & 0x3F);
    }
    // A longer form than needed is refused, as are surrogates and points beyond Unicode. Two-byte
    // forms need no check, since first bytes below 0xC2 are already out.
    const bool overlong = (more == 2 && point < 0x800) || (more == 3 && point < 0x10000);
    if (overlong || point > 0x10FFFF || (point >= 0xD800 && point < 0xE000)) {
        text.remove_prefix(1);
        return REPLACEMENT;
    }
    text.remove_prefix(more + 1);
    return point;
}

void AppendUtf8(std::string& out, char32_t point)
{
    if (point < 0x80) {
        out += static_cast<char>(point);
        return;
    }
    const int more = point < 0x800 ? 1 : point < 0x10000 ? 2 : 3;
    constexpr unsigned char LEAD[] = {0, 0xC0, 0xE0, 0xF0};
    // The top bits go behind the length mark, then six bits per byte: 0x20AC becomes E2 82 AC.
    out += static_cast<char>(LEAD[more] | point >> (6 * more));
    for (int i = more - 1; i >= 0; --i)
        out += static_cast<char>(0x80 | (point >> (6 * i) & 0x3F));
}

// Leaves bytes from 0x80 up alone, so UTF-8 text stays intact.
char LowerAscii(char c)
{
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c;
}

} // namespace

std::u16string ToUtf16(std::string_view text)
{
    std::u16string out;
    // Enough for any input: no code point takes more UTF-16 units than UTF-8 bytes.
    out.reserve(text.size());
    while (!text.empty()) {
        const char32_t point = TakeCodePoint(text);
        if (point < 0x10000) {
            out += static_cast<char16_t>(point);
        } else {
            // U+1F600 becomes D83D DE00. The low half needs no subtraction, as 0x10000 has no bits
            // among the lowest ten.
            out += static_cast<char16_t>(0xD800 + ((point - 0x10000) >> 10));
            out += static_cast<char16_t>(0xDC00 + (point & 0x3FF));
        }
    }
    return out;
}

std::string ToUtf8(std::u16string_view text)
{
    std::string out;
    out.reserve(text.size());
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char16_t unit = text[i];
        const bool isHigh = unit >= 0xD800 && unit < 0xDC00;
        if (isHigh && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000) {
            // The increment consumes the low half of the pair; `unit` still holds the high one.
            AppendUtf8(out, 0x10000 + ((unit - 0xD800) << 10) + (text[++i] - 0xDC00));
        } else {
            // Half a surrogate pair on its own has no UTF-8 form.
            AppendUtf8(out, unit >= 0xD800 && unit < 0xE000 ? REPLACEMENT : unit);
        }
    }
    return out;
}

std::string ToUtf8(std::u32string_view text)
{
    std::string out;
    for (const char32_t point : text)
        AppendUtf8(out, point);
    return out;
}

std::u32string ToUtf32(std::string_view text)
{
    std::u32string out;
    out.reserve(text.size());
    while (!text.empty())
        out += TakeCodePoint(text);
    return out;
}

std::size_t LengthInUnits(std::string_view text)
{
    std::size_t length = 0;
    while (!text.empty())
        length += TakeCodePoint(text) < 0x10000 ? 1 : 2;
    return length;
}

// Gives one part more than there are separators: "a,,b" gives "a", "" and "b", and an empty text
// gives one empty part.
std::vector<std::string> Split(std::string_view text, char separator)
{
    std::vector<std::string> parts;
    for (;;) {
        const std::size_t end = text.find(separator);
        parts.emplace_back(text.substr(0, end));
        if (end == std::string_view::npos)
            return parts;
        text.remove_prefix(end + 1);
    }
}

std::string Join(const std::vector<std::string>& parts, std::string_view separator)
{
    std::string text;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        if (i > 0)
            text += separator;
        text += parts[i];
    }
    return text;
}

// The result is a view into the argument and must not outlive its characters.
std::string_view Trim(std::string_view text)
{
    constexpr std::string_view WHITE = " \t\r\n\v\f";
    const std::size_t first = text.find_first_not_of(WHITE);
    if (first == std::string_view::npos)
        return {};
    return text.substr(first, text.find_last_not_of(WHITE) - first + 1);
}

std::string ToLowerAscii(std::string text)
{
    std::ranges::transform(text, text.begin(), LowerAscii);
    return text;
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b)
{
    return std::ranges::equal(a, b, {}, LowerAscii, LowerAscii);
}

std::string ReplaceAll(std::string text, std::string_view what, std::string_view with)
{
    if (what.empty())
        return text;
    // Into a new text: replacing in place would move all the rest each time.
    std::string result;
    std::size_t start = 0;
    // The search goes on behind each match and never looks into inserted text: "aa" replaced by
    // "b" turns "aaa" into "ba".
    for (std::size_t at; (at = text.find(what, start)) != std::string::npos; start = at + what.size())
        result.append(text, start, at - start).append(with);
    // Still 0 only if nothing matched, since a match moves it by at least one.
    if (start == 0)
        return text;
    result.append(text, start);
    return result;
}

} // namespace vorpex
