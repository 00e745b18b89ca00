// Parses ISO 8601 times, as servers send them.
#pragma once

#include "platform/base/DateTime.h"

#include <optional>
#include <string_view>

namespace vorpex
{

/// "2024-03-10T19:00:00Z", "2024-03-10 20:00:00.25+01:00" or "2024-03-10", as UTC, in whole seconds. Without
/// a zone it is the device's wall time. Nothing for any other text.
std::optional<DateTime> ParseIsoTime(std::string_view text);

} // namespace vorpex
