/*
 * Fills the places in a text pattern, such as "{0}" or "{1,8:N2}", with arguments written the way
 * a culture writes them. FormatWith walks the pattern and lets Place take each place apart; the
 * argument then goes through ArgumentText, which brings every kind of number into the form of
 * Number. NumberText chooses between the one-letter formats and patterns of 0 and #. Digits stay
 * plain, unsigned and with a '.' until Localized puts in the culture's separators, so rounding and
 * padding need not know the culture.
 */
#include "platform/base/Format.h"

#include "platform/base/Culture.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"

#include <charconv>
#include <cmath>

namespace vorpex
{
namespace
{

/// Digits of a number with a fixed count of decimals, rounded half away from zero as people expect of a
/// price.
std::string FixedDigits(double size, int decimals)
{
    // Rounding the shortest decimal text, not the binary value, makes 1.005 with two decimals 1.01.
    char buffer[400];
    // The buffer holds the longest results: 309 whole digits for the largest double, or about 325
    // decimals for the smallest. The size must be finite and not negative.
    const auto exact = std::to_chars(buffer, buffer + sizeof buffer, size, std::chars_format::fixed);
    std::string digits(buffer, exact.ptr);
    const std::size_t point = digits.find('.');
    std::string whole = digits.substr(0, point);
    std::string fraction = point == std::string::npos ? "" : digits.substr(point + 1);
    // Decided before the resize cuts the deciding digit off. For 1.005 with two decimals that
    // digit is the last 5, so "1" and "00" are joined to "100" and become "101", which is split
    // into 1.01.
    const bool roundsUp = fraction.size() > static_cast<std::size_t>(decimals) && fraction[decimals] >= '5';
    fraction.resize(decimals, '0');
    if (roundsUp) {
        std::string all = whole + fraction;
        std::size_t i = all.size();
        // Carries over nines. For 9.995 with two decimals, "999" turns into "000" and gets a 1 in
        // front; the last two digits are the decimals again, which gives 10.00.
        while (i > 0 && all[i - 1] == '9')
            all[--i] = '0';
        if (i > 0)
            ++all[i - 1];
        else
            all.insert(0, 1, '1');
        whole = all.substr(0, all.size() - decimals);
        fraction = all.substr(all.size() - decimals);
    }
    return decimals > 0 ? whole + "." + fraction : whole;
}

// Expects digits without a sign, as a minus would be counted as a digit when grouping.
std::string Localized(std::string_view digits, bool isGrouped, const Culture& culture)
{
    const std::size_t point = digits.find('.');
    const std::string_view whole = digits.substr(0, point);
    std::string text;
    for (std::size_t i = 0; i < whole.size(); ++i) {
        // Groups are counted from the right: the seven digits of 1234567 get separators before the
        // 2 and the 5.
        if (isGrouped && i > 0 && (whole.size() - i) % 3 == 0)
            text += culture.GroupSeparator();
        text += whole[i];
    }
    if (point != std::string_view::npos) {
        text += culture.DecimalSeparator();
        text += digits.substr(point + 1);
    }
    return text;
}

/// The digits of a whole number's size: exact for all 64 bits, where a double would not be.
struct Number {
    // The sign is kept apart, so wholeSize and size are never negative. Whole numbers use
    // wholeSize, others use size.
    bool isNegative = false;
    bool isWhole = false;
    std::uint64_t wholeSize = 0;
    double size = 0;
    // Carries its own minus, unlike the results of Digits.
    std::string plain; // in the invariant culture

    std::string Digits(int decimals) const
    {
        if (!isWhole)
            return FixedDigits(size, decimals);
        std::string digits = std::to_string(wholeSize);
        if (decimals > 0)
            digits.append(".").append(decimals, '0');
        return digits;
    }
};

// Asked after rounding, so that -0.001 with two decimals shows as 0.00 and not as -0.00.
bool HasDigitsOtherThanZero(std::string_view digits)
{
    return digits.find_first_of("123456789") != std::string_view::npos;
}

/// "0.##", "#,##0", "000": digits to show at least and at most, with the characters around them.
std::string CustomNumber(const Number& number, std::string_view format, const Culture& culture)
{
    // What stands before the first and after the last placeholder is copied as it is. A format
    // without placeholders is shown as plain text, whatever the number.
    const std::size_t first = format.find_first_of("0#");
    if (first == std::string_view::npos)
        return std::string(format);
    const std::size_t last = format.find_last_of("0#");
    const std::string_view pattern = format.substr(first, last - first + 1);
    const std::size_t point = pattern.find('.');
    const std::string_view wholePattern = pattern.substr(0, point);
    const std::string_view fractionPattern =
        point == std::string_view::npos ? std::string_view() : pattern.substr(point + 1);

    std::string digits = number.Digits(static_cast<int>(fractionPattern.size()));
    // Digits up to the last '0' of the pattern must be shown, those after it only if they aren't
    // trailing zeros. With "0.0#", 2.5 becomes "2.50" and then "2.5", while 2 stops at "2.0".
    const std::size_t fewestDecimals = fractionPattern.rfind('0') + 1; // 0 without a '0'
    // Without decimals there is no point in the digits, and the loop would strip zeros from the
    // whole part.
    if (!fractionPattern.empty()) {
        const std::size_t pointAt = digits.find('.');
        while (digits.size() - pointAt - 1 > fewestDecimals && digits.back() == '0')
            digits.pop_back();
        if (digits.back() == '.')
            digits.pop_back();
    }
    std::size_t fewestWhole = 0;
    // Counts the places from the first '0' on, leaving out commas: 1 for "#,##0", 3 for "000", and
    // none for "#", where find returns npos and the loop doesn't run.
    for (std::size_t i = wholePattern.find('0'); i < wholePattern.size(); ++i)
        fewestWhole += wholePattern[i] != ',';
    // Without a point, find returns npos, and the minimum is the full length.
    const std::size_t wholeLength = std::min(digits.find('.'), digits.size());
    if (wholeLength < fewestWhole)
        digits.insert(0, fewestWhole - wholeLength, '0');
    else if (fewestWhole == 0 && digits.starts_with('0'))
        digits.erase(0, 1);
    const bool isGrouped = wholePattern.find(',') != std::string_view::npos;
    const bool showsMinus = number.isNegative && HasDigitsOtherThanZero(digits);
    // The minus goes before the leading text: -5 in "$0.00" is "-$5.00".
    return (showsMinus ? "-" : "") + std::string(format.substr(0, first)) +
           Localized(digits, isGrouped, culture) + std::string(format.substr(last + 1));
}

std::string NumberText(const Number& number, std::string_view format, const Culture& culture)
{
    // Infinity and NaN have no digits to round or group, so their plain text is used for every
    // format.
    if (!number.isWhole && !std::isfinite(number.size))
        return number.plain;
    // Clearing this bit makes an ASCII letter upper case, so "n2" works like "N2". Neither '0' nor
    // '#' turns into one of the letters below.
    const char kind = format.empty() ? 'G' : static_cast<char>(format[0] & ~0x20);
    // -1 stands for a format with no digit count. If ParseInt finds no number, or one above 99,
    // the format is read as a custom pattern.
    const std::optional<int> numDigits = format.size() < 2 ? std::optional(-1) : ParseInt(format.substr(1));
    const bool isStandard =
        numDigits && *numDigits <= 99 && std::string_view("GDFNPX").find(kind) != std::string_view::npos;
    if (!isStandard)
        return CustomNumber(number, format, culture);
    const auto signedText = [&](const std::string& digits, bool isGrouped) {
        const bool showsMinus = number.isNegative && HasDigitsOtherThanZero(digits);
        return (showsMinus ? "-" : "") + Localized(digits, isGrouped, culture);
    };
    switch (kind) {
    case 'D': {
        std::string digits = number.isWhole ? std::to_string(number.wholeSize) : FixedDigits(number.size, 0);
        // The zeros go in before the sign, so -5 with "D3" is "-005".
        if (*numDigits > static_cast<int>(digits.size()))
            digits.insert(0, *numDigits - digits.size(), '0');
        return signedText(digits, false);
    }
    case 'F':
    case 'N':
        return signedText(number.Digits(*numDigits < 0 ? 2 : *numDigits), kind == 'N');
    case 'P': {
        // The copy is marked as not whole so that Digits takes the multiplied size: 0.125 with
        // "P1" becomes "12.5", and a whole 7 becomes 700. The culture's pattern then decides where
        // the percent sign stands.
        Number percent = number;
        percent.isWhole = false;
        percent.size = (number.isWhole ? static_cast<double>(number.wholeSize) : number.size) * 100;
        const std::string digits = signedText(percent.Digits(*numDigits < 0 ? 2 : *numDigits), true);
        return ReplaceAll(culture.PercentPattern(), "n", digits);
    }
    case 'X': {
        char buffer[16];
        // Restores the two's complement bits of a negative whole number: -1 has the size 1, and 0
        // - 1 gives sixteen digits f, which just fill the buffer.
        const std::uint64_t bits = number.isNegative ? 0 - number.wholeSize : number.wholeSize;
        std::string digits(buffer, std::to_chars(buffer, buffer + sizeof buffer, bits, 16).ptr);
        if (format[0] == 'X')
            for (char& c : digits)
                c = c >= 'a' ? static_cast<char>(c - 0x20) : c;
        if (*numDigits > static_cast<int>(digits.size()))
            digits.insert(0, *numDigits - digits.size(), '0');
        return digits;
    }
    default:
        return ReplaceAll(number.plain, ".", culture.DecimalSeparator());
    }
}

// Called by std::visit with the argument's actual type. The format matters only for numbers and
// dates; flags and strings ignore it.
struct ArgumentText {
    std::string_view format;
    const Culture& culture;

    std::string operator()(std::monostate) const { return {}; }
    std::string operator()(bool flag) const { return flag ? "True" : "False"; }
    std::string operator()(const std::string& text) const { return text; }
    std::string operator()(std::int64_t number) const
    {
        // Converted to unsigned before negating, because the lowest 64-bit value has no positive
        // counterpart and would overflow.
        const std::uint64_t size = number < 0 ? 0 - static_cast<std::uint64_t>(number) : number;
        return NumberText({number < 0, true, size, 0, std::to_string(number)}, format, culture);
    }
    std::string operator()(std::uint64_t number) const
    {
        return NumberText({false, true, number, 0, std::to_string(number)}, format, culture);
    }
    std::string operator()(float number) const
    {
        // By way of its shortest text, so that 0.1f shows as 0.10000 and not as 0.10000000149.
        const std::string plain = ShortestText(number);
        // Infinity and NaN are passed on as they are, for NumberText to recognise.
        const double size = std::isfinite(number) ? std::abs(ParseReal(plain).value_or(0)) : number;
        return NumberText({number < 0, false, 0, size, plain}, format, culture);
    }
    std::string operator()(double number) const
    {
        return NumberText({number < 0, false, 0, std::abs(number), ShortestText(number)}, format, culture);
    }
    std::string operator()(DateTime date) const
    {
        if (format.empty())
            return culture.ShortDate(date) + " " + culture.FormatDate(date, "T");
        if (format == "d")
            return culture.ShortDate(date);
        return culture.FormatDate(date, format);
    }
};

/// One "{index,width:format}"; nothing when it is broken.
struct Place {
    std::size_t index = 0;
    int width = 0; // negative: text to the left
    std::string_view format;

    static std::optional<Place> Parse(std::string_view inside)
    {
        Place place;
        // The format is cut off first, because it may hold a comma of its own: "{0:#,##0}" has no
        // width. "{1,-8:N0}" gives index 1, width -8 and format "N0", which is a view into the
        // pattern and must not outlive it.
        if (const std::size_t colon = inside.find(':'); colon != std::string_view::npos) {
            place.format = inside.substr(colon + 1);
            inside = inside.substr(0, colon);
        }
        if (const std::size_t comma = inside.find(','); comma != std::string_view::npos) {
            const std::optional<int> width = ParseInt(inside.substr(comma + 1));
            // The limit keeps a mistyped width from filling the text with spaces.
            if (!width || std::abs(*width) > 1000)
                return std::nullopt;
            place.width = *width;
            inside = inside.substr(0, comma);
        }
        const std::optional<int> index = ParseInt(inside);
        if (!index || *index < 0)
            return std::nullopt;
        place.index = static_cast<std::size_t>(*index);
        return place;
    }
};

void AppendPadded(std::string& out, const std::string& text, int width)
{
    // A text longer than the width gives a negative number and is appended uncut. Two units in a
    // width of 5 get three spaces, in front for 5 and behind for -5.
    const int missing = std::abs(width) - static_cast<int>(LengthInUnits(text));
    if (missing > 0 && width > 0)
        out.append(missing, ' ');
    out += text;
    if (missing > 0 && width < 0)
        out.append(missing, ' ');
}

} // namespace

std::string FormatArgument::Text(std::string_view format, const Culture& culture) const
{
    return std::visit(ArgumentText{format, culture}, value);
}

std::string FormatWith(const Culture& culture, std::string_view pattern,
                       std::span<const FormatArgument> arguments)
{
    std::string out;
    out.reserve(pattern.size() + 16 * arguments.size());
    // Each round removes at least one character from the pattern or leaves the loop, so broken
    // patterns come to an end too.
    while (!pattern.empty()) {
        const std::size_t brace = pattern.find_first_of("{}");
        out += pattern.substr(0, brace);
        if (brace == std::string_view::npos)
            break;
        pattern.remove_prefix(brace);
        // A doubled brace stands for a single one, so "{{0}}" gives "{0}" and no argument.
        if (pattern.starts_with("{{") || pattern.starts_with("}}")) {
            out += pattern[0];
            pattern.remove_prefix(2);
            continue;
        }
        // The first closing brace ends the place, so a format can't contain one.
        const std::size_t end = pattern.find('}');
        std::optional<Place> place;
        if (pattern[0] == '{' && end != std::string_view::npos)
            place = Place::Parse(pattern.substr(1, end - 1));
        if (!place || place->index >= arguments.size()) {
            // Only the brace is taken, and the rest is read as ordinary text: with two arguments,
            // "{9}" appears unchanged, which makes the mistake visible instead of failing.
            out += pattern[0]; // a stray brace, or a place without an argument
            pattern.remove_prefix(1);
            continue;
        }
        AppendPadded(out, arguments[place->index].Text(place->format, culture), place->width);
        pattern.remove_prefix(end + 1);
    }
    return out;
}

std::string FormatInvariant(std::string_view pattern, std::span<const FormatArgument> arguments)
{
    return FormatWith(Culture::Invariant(), pattern, arguments);
}

std::string ToText(const FormatArgument& value)
{
    return value.Text({}, Culture::Invariant());
}

} // namespace vorpex
