/*
 * Joins log statements into one mail text under a heading, with a blank line after each, and cuts
 * long analytics events on the way so that they take less of the limited body.
 */
#include "framework/ui/log/LogMail.h"

#include "core/util/StringExtensions.h"
#include "platform/base/Text.h"

namespace vorpex
{
namespace
{

// Lengths are UTF-16 units; no cut goes through a character.
constexpr int LONGEST_BODY = 32'760;
constexpr int LONGEST_EVENT = 100;
constexpr int LONGEST_EVENT_WITH_NAME = 95;

/// An event keeps its beginning, and the bracket that holds its name.
std::string ShortenedForMail(const std::string& statement)
{
    constexpr std::string_view NAME_KEY = "td_session_event";
    if (!statement.starts_with("Treasure Data event") || LengthInUnits(statement) <= LONGEST_EVENT)
        return statement;
    const std::string cut = StringExtensions::Truncate(statement, LONGEST_EVENT) + "...";
    // A key that the cut splits is not found here, so such an event goes on to the search by
    // brackets.
    if (cut.find(NAME_KEY) != std::string::npos)
        return cut;
    for (const std::string& piece : Split(statement, '(')) {
        if (piece.find(NAME_KEY) == std::string::npos)
            continue;
        // The 5 units between 95 and 100 pay for "... (". A piece of 40 leaves room for 55, and 55
        // + 5 + 40 + 3 gives 103, as long as a plain cut.
        const int room = LONGEST_EVENT_WITH_NAME - static_cast<int>(LengthInUnits(piece));
        return StringExtensions::Truncate(cut, room) + "... (" + piece + "...";
    }
    return cut;
}

} // namespace

std::string LogMailBody(const std::vector<std::string>& statements)
{
    std::string body = "(Sorted by newest first):\n\n";
    for (const std::string& statement : statements)
        body += ShortenedForMail(statement) + "\n\n";
    // The cut takes the end of the list.
    return StringExtensions::Truncate(body, LONGEST_BODY);
}

} // namespace vorpex
