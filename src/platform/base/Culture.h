// How a language and country write numbers, dates and letters.
#pragma once

#include "platform/base/DateTime.h"

#include <string>
#include <string_view>

namespace vorpex
{

class Culture
{
public:
    /// "en-GB", "de", "pt-BR". An unknown name behaves like the invariant culture.
    explicit Culture(std::string_view name);
    static const Culture& Invariant();

    const std::string& Name() const { return name; }
    const std::string& GroupSeparator() const { return groupSeparator; }
    const std::string& DecimalSeparator() const { return decimalSeparator; }
    /// Pattern of a short date: "M/d/yyyy", "dd.MM.yy".
    const std::string& ShortDatePattern() const { return shortDatePattern; }
    /// Between number and percent sign: "12 %", "12%".
    const std::string& PercentPattern() const { return percentPattern; }

    std::string ToUpper(std::string_view text) const;
    std::string ToLower(std::string_view text) const;
    std::string ToTitleCase(std::string_view text) const;
    /// Custom date pattern: d dd M MM MMM MMMM yy yyyy H HH h hh m mm s ss tt, other characters as they
    /// stand.
    std::string FormatDate(DateTime date, std::string_view pattern) const;
    std::string ShortDate(DateTime date) const { return FormatDate(date, shortDatePattern); }

private:
    std::string name;
    std::string groupSeparator;
    std::string decimalSeparator;
    std::string shortDatePattern;
    std::string percentPattern;
};

} // namespace vorpex
