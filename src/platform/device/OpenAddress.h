// Hands web pages, mails and store pages to the programs that show them.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace vorpex
{

/// Opens http, https, mailto and store ("market:") addresses outside the game. Anything else is refused with
/// a message; false then, and when no program could be started.
bool OpenAddress(std::string_view address);

/// Receives the allowed addresses in place of the system; an empty one gives them back to the system.
void SetAddressHandler(std::function<bool(const std::string& address)> handler);

} // namespace vorpex
