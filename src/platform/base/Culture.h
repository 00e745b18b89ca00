#pragma once

#include "platform/base/DateTime.h"

#include <string>
#include <string_view>

namespace vorpex
{

/// How a language and country write numbers, dates and letters.
class Culture
{
public:
    /// "en-GB", "de", "pt-BR". An unknown name behaves like the invariant culture.
    explicit Culture(std::string_view argName);
    static const Culture& Invariant();
    /// Whether the system knows this language in this country: "de-AT" yes, "de-JP" no.
    static bool Exists(std::string_view argName);
    /// The language in its main country: "de" gives "de-DE".
    static Culture ForLanguage(std::string_view language);

    const std::string& Name() const { return name; }
    const std::string& GroupSeparator() const { return groupSeparator; }
    const std::string& DecimalSeparator() const { return decimalSeparator; }
    /// With "n" in the number's place: "n %", "n%".
    const std::string& PercentPattern() const { return percentPattern; }

    std::string ToUpper(std::string_view text) const;
    std::string ToLower(std::string_view text) const;
    std::string ToTitleCase(std::string_view text) const;
    /// Pattern of d dd M MM MMM MMMM yy yyyy H HH h hh m mm s ss tt; other characters and text in single
    /// quotes stand as they are. "T" alone is the time of day in the culture's own form.
    std::string FormatDate(DateTime date, std::string_view pattern) const;
    std::string ShortDate(DateTime date) const { return FormatDate(date, shortDatePattern); }

private:
    std::string name;
    std::string groupSeparator;
    std::string decimalSeparator;
    std::string shortDatePattern; // "M/d/yyyy", "dd.MM.yy"
    std::string percentPattern;
};

} // namespace vorpex
