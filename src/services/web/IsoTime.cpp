/*
 * Checks the form of a time with one regular expression, builds the wall time from its groups and
 * shifts it to UTC. A failure at either stage gives no value.
 */
#include "services/web/IsoTime.h"

#include "platform/base/Numbers.h"
#include "platform/base/Text.h"

#include <regex>

namespace vorpex
{

std::optional<DateTime> ParseIsoTime(std::string_view text)
{
    enum Group { Year = 1, Month, Day, Hour, Minute, Second, Zone, ZoneSign, ZoneHours, ZoneMinutes };
    static const std::regex form(R"((\d{4})-(\d\d)-(\d\d))"
                                 R"((?:[T ](\d\d):(\d\d)(?::(\d\d)(?:\.\d{1,9})?)?)?)"
                                 R"((Z|([+-])(\d\d):?(\d\d)?)?)");
    const std::string trimmed(Trim(text));
    std::smatch groups;
    if (!std::regex_match(trimmed, groups, form))
        return std::nullopt;

    // A part that the text leaves out counts as 0, so a bare date means midnight.
    const auto number = [&](Group group) { return ParseInt(groups.str(group)).value_or(0); };
    try {
        const DateTime wallTime(number(Year), number(Month), number(Day), number(Hour), number(Minute),
                                number(Second),
                                groups[Zone].matched ? DateTime::Kind::Utc : DateTime::Kind::Local);
        const TimeSpan offset = TimeSpan::FromSeconds(number(ZoneHours) * 3600 + number(ZoneMinutes) * 60);
        // A zone ahead of UTC is subtracted: 20:00 with +01:00 gives 19:00. With Z or without a
        // zone the offset is 0.
        return wallTime.ToUniversalTime() - (groups[ZoneSign] == "-" ? -offset : offset);
    } catch (const std::out_of_range&) {
        // The pattern checks digits but not ranges, so month 13 gets past it; an out_of_range from
        // the date arithmetic ends as no value.
        return std::nullopt;
    }
}

} // namespace vorpex
