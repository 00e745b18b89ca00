/*
 * Formats dates and changes letter case as a language and country do, with ICU as the source of
 * names, symbols and patterns. The constructor translates ICU's short date and percent patterns
 * into this class's own notation once. FormatDate then walks a pattern run by run: quoted text is
 * copied, and each run of one letter goes to DatePart, which asks DateNames for words. An empty
 * name means the invariant culture, which keeps the constructor's initial values.
 */
#include "platform/base/Culture.h"

#include <unicode/datefmt.h>
#include <unicode/dcfmtsym.h>
#include <unicode/decimfmt.h>
#include <unicode/dtfmtsym.h>
#include <unicode/locid.h>
#include <unicode/smpdtfmt.h>
#include <unicode/unistr.h>

#include <algorithm>
#include <memory>

namespace vorpex
{
namespace
{

icu::Locale LocaleOf(std::string_view name)
{
    // An empty or malformed name gives the root locale, so callers get a usable locale in any
    // case.
    if (name.empty())
        return icu::Locale::getRoot();
    UErrorCode error = U_ZERO_ERROR;
    const auto size = static_cast<std::int32_t>(name.size());
    const icu::Locale locale = icu::Locale::forLanguageTag({name.data(), size}, error);
    return U_SUCCESS(error) ? locale : icu::Locale::getRoot();
}

std::string TagOf(const icu::Locale& locale)
{
    UErrorCode error = U_ZERO_ERROR;
    return locale.toLanguageTag<std::string>(error);
}

bool IsKnown(const icu::Locale& locale)
{
    std::int32_t count = 0;
    const icu::Locale* const known = icu::Locale::getAvailableLocales(count);
    return std::find(known, known + count, locale) != known + count;
}

std::string Utf8(const icu::UnicodeString& text)
{
    std::string out;
    return text.toUTF8String(out);
}

icu::UnicodeString Unicode(std::string_view text)
{
    return icu::UnicodeString::fromUTF8({text.data(), static_cast<std::int32_t>(text.size())});
}

std::string PatternOf(const std::unique_ptr<icu::DateFormat>& format)
{
    icu::UnicodeString pattern;
    // The factory returns the abstract type, which has no pattern; anything but a
    // SimpleDateFormat, null included, gives an empty one.
    if (const auto* const simple = dynamic_cast<const icu::SimpleDateFormat*>(format.get()))
        simple->toPattern(pattern);
    return Utf8(pattern);
}

std::string ShortDatePatternOf(const icu::Locale& locale)
{
    using icu::DateFormat;
    std::string pattern =
        PatternOf(std::unique_ptr<DateFormat>(DateFormat::createDateInstance(DateFormat::kShort, locale)));
    // A single y is the whole year there.
    const std::size_t year = pattern.find('y');
    // DatePart would write a lone y as the last two digits. "d/M/y" becomes "d/M/yyyy", while
    // "dd.MM.yy" stays.
    if (year != std::string::npos && pattern.find('y', year + 1) == std::string::npos)
        pattern.replace(year, 1, "yyyy");
    return pattern;
}

std::string TimePatternOf(const icu::Locale& locale)
{
    using icu::DateFormat;
    std::string pattern =
        PatternOf(std::unique_ptr<DateFormat>(DateFormat::createTimeInstance(DateFormat::kMedium, locale)));
    // ICU marks the half day with a, DatePart with t: "h:mm:ss a" becomes "h:mm:ss tt".
    if (const std::size_t halfDay = pattern.find('a'); halfDay != std::string::npos)
        pattern.replace(halfDay, 1, "tt");
    return pattern;
}

std::string PercentPatternOf(const icu::Locale& locale)
{
    UErrorCode error = U_ZERO_ERROR;
    const std::unique_ptr<icu::NumberFormat> format(icu::NumberFormat::createPercentInstance(locale, error));
    const auto* const decimal = dynamic_cast<const icu::DecimalFormat*>(format.get());
    if (U_FAILURE(error) || !decimal)
        return "n%";
    icu::UnicodeString unicodePattern;
    decimal->toPattern(unicodePattern);
    const std::string pattern = Utf8(unicodePattern);
    // Everything from the first to the last of these characters is the number: "#,##0 %" becomes
    // "n %".
    const std::size_t first = pattern.find_first_of("#0,.");
    const std::size_t last = pattern.find_last_of("#0,.");
    return pattern.substr(0, first) + "n" + pattern.substr(last + 1);
}

std::string Padded(int number, std::size_t digits)
{
    std::string text = std::to_string(number);
    // Only fills up and never cuts: 7 with two digits is "07", and 2024 stays whole.
    if (text.size() < digits)
        text.insert(0, digits - text.size(), '0');
    return text;
}

/// Names of months and days, made only when a pattern asks for them.
class DateNames
{
public:
    explicit DateNames(const std::string& argCulture) : culture(argCulture) {}

    std::string Month(int month, bool isShort)
    {
        std::int32_t count = 0;
        const icu::UnicodeString* const names =
            Symbols().getMonths(count, icu::DateFormatSymbols::FORMAT, Width(isShort));
        // ICU's month names begin at place 0, so January is names[0].
        return month <= count ? Utf8(names[month - 1]) : "";
    }
    std::string Weekday(DateTime::Weekday day, bool isShort)
    {
        std::int32_t count = 0;
        const icu::UnicodeString* const names =
            Symbols().getWeekdays(count, icu::DateFormatSymbols::FORMAT, Width(isShort));
        // ICU counts Sunday as 1, which fits a Weekday that begins with Sunday as 0.
        const int index = static_cast<int>(day) + 1; // place 0 is empty
        return index < count ? Utf8(names[index]) : "";
    }
    std::string HalfDay(bool isAfternoon)
    {
        std::int32_t count = 0;
        const icu::UnicodeString* const names = Symbols().getAmPmStrings(count);
        // false and true serve as the places 0 for AM and 1 for PM.
        return isAfternoon < count ? Utf8(names[isAfternoon]) : "";
    }

private:
    static icu::DateFormatSymbols::DtWidthType Width(bool isShort)
    {
        return isShort ? icu::DateFormatSymbols::ABBREVIATED : icu::DateFormatSymbols::WIDE;
    }
    const icu::DateFormatSymbols& Symbols()
    {
        if (!symbols) {
            // The root language has no names of its own ("M03"); the invariant culture writes English ones.
            const icu::Locale locale = culture.empty() ? icu::Locale::getEnglish() : LocaleOf(culture);
            UErrorCode error = U_ZERO_ERROR;
            symbols = std::make_unique<icu::DateFormatSymbols>(locale, error);
        }
        return *symbols;
    }

    // Only a reference, so the string must outlive this object.
    const std::string& culture;
    std::unique_ptr<icu::DateFormatSymbols> symbols;
};

std::string DatePart(DateTime date, char letter, std::size_t length, DateNames& names)
{
    // One letter gives "7", two or more give "07".
    const auto number = [&](int value) { return Padded(value, std::min<std::size_t>(length, 2)); };
    switch (letter) {
    case 'd':
        return length > 2 ? names.Weekday(date.DayOfWeek(), length == 3) : number(date.Day());
    case 'M':
        return length > 2 ? names.Month(date.Month(), length == 3) : number(date.Month());
    case 'y':
        // For 2005, y gives "5", yy "05" and yyyy "2005".
        return length > 2 ? Padded(date.Year(), length) : number(date.Year() % 100);
    case 'H':
        return number(date.Hour());
    case 'h':
        // Hours 0 and 12 both give 12, and 13 gives 1.
        return number((date.Hour() + 11) % 12 + 1);
    case 'm':
        return number(date.Minute());
    case 's':
        return number(date.Second());
    case 't':
        return names.HalfDay(date.Hour() >= 12);
    default:
        return std::string(length, letter);
    }
}

} // namespace

Culture::Culture(std::string_view argName)
    : groupSeparator(","), decimalSeparator("."), shortDatePattern("MM/dd/yyyy"), percentPattern("n %")
{
    const icu::Locale locale = LocaleOf(argName);
    // Only the language has to be known, so "de-JP" passes here though Exists denies it.
    if (argName.empty() || !IsKnown(icu::Locale(locale.getLanguage())))
        return;
    name = TagOf(locale);
    UErrorCode error = U_ZERO_ERROR;
    const icu::DecimalFormatSymbols symbols(locale, error);
    if (U_SUCCESS(error)) {
        groupSeparator = Utf8(symbols.getSymbol(icu::DecimalFormatSymbols::kGroupingSeparatorSymbol));
        decimalSeparator = Utf8(symbols.getSymbol(icu::DecimalFormatSymbols::kDecimalSeparatorSymbol));
    }
    shortDatePattern = ShortDatePatternOf(locale);
    percentPattern = PercentPatternOf(locale);
}

const Culture& Culture::Invariant()
{
    static const Culture invariant{""};
    return invariant;
}

bool Culture::Exists(std::string_view argName)
{
    return !argName.empty() && IsKnown(LocaleOf(argName));
}

Culture Culture::ForLanguage(std::string_view language)
{
    icu::Locale locale = LocaleOf(language);
    UErrorCode error = U_ZERO_ERROR;
    // "pt" is filled out to pt-Latn-BR, of which language and country are kept: "pt-BR". A country
    // that was given stays.
    locale.addLikelySubtags(error);
    const std::string country = locale.getCountry();
    return Culture(country.empty() ? std::string(language)
                                   : std::string(locale.getLanguage()) + "-" + country);
}

std::string Culture::ToUpper(std::string_view text) const
{
    // The language matters: Turkish turns i into a dotted capital I. The result may have more
    // letters, as German ß becomes SS.
    return Utf8(Unicode(text).toUpper(LocaleOf(name)));
}

std::string Culture::ToLower(std::string_view text) const
{
    return Utf8(Unicode(text).toLower(LocaleOf(name)));
}

std::string Culture::ToTitleCase(std::string_view text) const
{
    // Given no break iterator, ICU finds the words itself; letters after the first of a word
    // become lower case.
    return Utf8(Unicode(text).toTitle(nullptr, LocaleOf(name)));
}

std::string Culture::FormatDate(DateTime date, std::string_view pattern) const
{
    // The time pattern is a temporary string that lives until the inner call returns; a view of it
    // assigned to `pattern` would be left dangling.
    if (pattern == "T")
        return FormatDate(date, TimePatternOf(LocaleOf(name)));
    DateNames names(name);
    std::string out;
    while (!pattern.empty()) {
        const char letter = pattern[0];
        if (letter == '\'') {
            // Without a closing quote the rest of the pattern counts as quoted.
            const std::size_t end = std::min(pattern.find('\'', 1), pattern.size());
            out += pattern.substr(1, end - 1);
            pattern.remove_prefix(std::min(end + 1, pattern.size()));
            continue;
        }
        // This counts bytes, yet UTF-8 text comes through whole, since no byte of a longer
        // character equals an ASCII letter.
        const std::size_t length = std::min(pattern.find_first_not_of(letter), pattern.size());
        out += DatePart(date, letter, length, names);
        pattern.remove_prefix(length);
    }
    return out;
}

} // namespace vorpex
