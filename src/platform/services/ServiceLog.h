// What the local stand-ins share.
#pragma once

#include <string>
#include <string_view>

namespace vorpex
{

/// Adds "ads: show interstitial" to `vorpex-services.log` in the data folder, which starts anew with each
/// run. Any thread may call it, and none waits for the disk: the line is written a moment later.
void LogServiceCall(std::string_view service, const std::string& call);
/// A log of this size becomes `vorpex-services.old.log`, in place of the one before. When the disk is nearly
/// full, both are emptied.
inline constexpr std::size_t SERVICE_LOG_LIMIT_BYTES = 4 << 20;
/// Returns once all lines are in the file.
void FlushServiceLog();
/// Deletes the log. Part of deleting the player's data, since the lines hold identifiers.
void EraseServiceLog();
/// The file's text with all lines so far, for tests.
std::string ReadServiceLog();

} // namespace vorpex
