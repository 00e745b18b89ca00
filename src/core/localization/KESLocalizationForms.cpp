// How the player's language writes times, numbers and dates.
#include "core/localization/KESLocalization.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/time/KESDateTime.h"
#include "platform/base/Text.h"

#include <charconv>
#include <stdexcept>

namespace vorpex
{
namespace
{

// The order matters: OfMonth reads entry month - 1, so January must stay first and December last.
// The abbreviations below follow the same order.
constexpr LocKey MONTHS[] = {LocKey::KES_JANUARY, LocKey::KES_FEBRUARY, LocKey::KES_MARCH,
                             LocKey::KES_APRIL,   LocKey::KES_MAY,      LocKey::KES_JUNE,
                             LocKey::KES_JULY,    LocKey::KES_AUGUST,   LocKey::KES_SEPTEMBER,
                             LocKey::KES_OCTOBER, LocKey::KES_NOVEMBER, LocKey::KES_DECEMBER};
constexpr LocKey MONTH_ABBREVIATIONS[] = {
    LocKey::KES_JANUARY_ABBREVIATION, LocKey::KES_FEBRUARY_ABBREVIATION, LocKey::KES_MARCH_ABBREVIATION,
    LocKey::KES_APRIL_ABBREVIATION,   LocKey::KES_MAY_ABBREVIATION,      LocKey::KES_JUNE_ABBREVIATION,
    LocKey::KES_JULY_ABBREVIATION,    LocKey::KES_AUGUST_ABBREVIATION,   LocKey::KES_SEPTEMBER_ABBREVIATION,
    LocKey::KES_OCTOBER_ABBREVIATION, LocKey::KES_NOVEMBER_ABBREVIATION, LocKey::KES_DECEMBER_ABBREVIATION};
// The index is the number itself, so NUMBER_WORDS[3] must be the key for three.
// GetWrittenOutFormForInt takes its upper limit from the length of this table.
constexpr LocKey NUMBER_WORDS[] = {LocKey::DOV_NUMBER_STRING_ZERO,     LocKey::DOV_NUMBER_STRING_ONE,
                                   LocKey::DOV_NUMBER_STRING_TWO,      LocKey::DOV_NUMBER_STRING_THREE,
                                   LocKey::DOV_NUMBER_STRING_FOUR,     LocKey::DOV_NUMBER_STRING_FIVE,
                                   LocKey::DOV_NUMBER_STRING_SIX,      LocKey::DOV_NUMBER_STRING_SEVEN,
                                   LocKey::DOV_NUMBER_STRING_EIGHT,    LocKey::DOV_NUMBER_STRING_NINE,
                                   LocKey::DOV_NUMBER_STRING_TEN,      LocKey::DOV_NUMBER_STRING_ELEVEN,
                                   LocKey::DOV_NUMBER_STRING_TWELVE,   LocKey::DOV_NUMBER_STRING_THIRTEEN,
                                   LocKey::DOV_NUMBER_STRING_FOURTEEN, LocKey::DOV_NUMBER_STRING_FIFTEEN,
                                   LocKey::DOV_NUMBER_STRING_SIXTEEN,  LocKey::DOV_NUMBER_STRING_SEVENTEEN,
                                   LocKey::DOV_NUMBER_STRING_EIGHTEEN, LocKey::DOV_NUMBER_STRING_NINETEEN,
                                   LocKey::DOV_NUMBER_STRING_TWENTY};

// Months count from 1: 3 reads keys[2], which is March, while 0 or 13 throws before the array is
// touched. The parameter is a reference to exactly twelve keys, so a table of another length
// doesn't compile.
LocKey OfMonth(int month, const LocKey (&keys)[12])
{
    if (month < 1 || month > 12)
        throw std::invalid_argument(Format("Tried to get the name of an invalid month: {0}.", month));
    return keys[month - 1];
}

// Casing goes through the current culture, fetched at each call. AsWritten leaves the switch and
// returns the text untouched.
std::string InCase(std::string text, KESLocalization::LetterCase letterCase)
{
    const Culture& culture = KESLocalization::currentCulture();
    switch (letterCase) {
    case KESLocalization::LetterCase::AsWritten:
        break;
    case KESLocalization::LetterCase::Title:
        return culture.ToTitleCase(text);
    case KESLocalization::LetterCase::Lower:
        return culture.ToLower(text);
    }
    return text;
}

// Pads to at least two digits: 7 gives "07", 12 gives "12" and 123 stays "123". A negative number
// gives "00", as NonAllocNumberString turns it into 0 after the padding.
void AppendTwoDigits(int number, std::string& text)
{
    if (number <= 9)
        text += '0';
    KESLocalization::NonAllocNumberString(number, text);
}

} // namespace

LocKey KESLocalization::GetMonthLocKey(int month)
{
    return OfMonth(month, MONTHS);
}

LocKey KESLocalization::GetMonthAbbrevLocKey(int month)
{
    return OfMonth(month, MONTH_ABBREVIATIONS);
}

std::string KESLocalization::GetMonthName(int month, LetterCase letterCase)
{
    return InCase(GetTranslatedValue(GetMonthLocKey(month)), letterCase);
}

std::string KESLocalization::GetMonthAbbreviation(int month)
{
    return GetTranslatedValue(GetMonthAbbrevLocKey(month));
}

// For 125 seconds the translated pattern receives the plain numbers 2 and 5, so the separator and
// any padding are up to that text.
std::string KESLocalization::ToTimeString(int seconds)
{
    return LocStringExtentions::Format(LocKey::DOV_TIME_VALUE_MINUTES, seconds / 60, seconds % 60);
}

// Replaces what the buffer held, so a caller can reuse one string. Minutes don't roll over into
// hours: 3725 gives "62:05".
void KESLocalization::ToTimeString(int seconds, std::string& sb)
{
    sb.clear();
    NonAllocNumberString(seconds / 60, sb);
    sb += ':';
    AppendTwoDigits(seconds % 60, sb);
}

// Appends without clearing, unlike ToTimeString. For 3725 the hours are 1, the remaining 125
// seconds hold 2 minutes, and 5 seconds are left: "01:02:05". Hours don't wrap at a day, so 90000
// gives "25:00:00".
void KESLocalization::AppendTimeStringHours(int seconds, std::string& sb)
{
    AppendTwoDigits(seconds / 3600, sb);
    sb += ':';
    AppendTwoDigits(seconds % 3600 / 60, sb);
    sb += ':';
    AppendTwoDigits(seconds % 60, sb);
}

// Appends to the buffer, with negative numbers written as 0. Twelve characters are enough for the
// ten digits of the largest 32-bit int. std::to_chars adds no terminating zero, so the returned
// end pointer marks where the digits stop.
void KESLocalization::NonAllocNumberString(int number, std::string& sb)
{
    char digits[12];
    sb.append(digits, std::to_chars(digits, digits + sizeof digits, std::max(number, 0)).ptr);
}

// A number outside 0 to 9 gives "0". The view points into a string literal, so it stays valid
// after the return.
std::string_view KESLocalization::GetStringForDigit(int number)
{
    constexpr std::string_view DIGITS = "0123456789";
    return DIGITS.substr(number >= 1 && number <= 9 ? static_cast<std::size_t>(number) : 0, 1);
}

// Numbers from 0 to 20 have a word; others, such as 21 or -1, are written in digits.
std::string KESLocalization::GetWrittenOutFormForInt(int number, LetterCase letterCase)
{
    const bool hasWord = number >= 0 && number < static_cast<int>(std::size(NUMBER_WORDS));
    return InCase(hasWord ? GetTranslatedValue(NUMBER_WORDS[number]) : std::to_string(number), letterCase);
}

std::string KESLocalization::FormatDateToMoreFriendlyDisplay(DateTime date)
{
    const Culture& culture = currentCulture();
    if (EqualsIgnoringCase(culture.Name(), "en-us"))
        return DateTimeExtensions::ToShortDateStringNoLeadingZero(date);
    return culture.ShortDate(date);
}

// Takes a fraction, not a percentage: 0.256 with a precision of 1 becomes 25.6, formatted with
// "N1". The culture shapes the number, but the percent sign is always put directly behind it.
std::string KESLocalization::ToPercent(double value, int decimalPointPrecision)
{
    const FormatArgument percent(value * 100);
    return percent.Text("N" + std::to_string(decimalPointPrecision), currentCulture()) + "%";
}

} // namespace vorpex
