// Hands web pages, mails and store pages to the programs that show them.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace vorpex
{

/// Opens http, https, mailto and store ("market:") addresses outside the game. Anything else is refused with
/// a message; false then, and when no program could be started. What can't be opened here, such as the store,
/// shows a panel that says so.
bool OpenAddress(std::string_view address);

/// The panel that OpenAddress shows for what can't be opened here.
bool ShowStandInFor(const std::string& address);

/// Sends allowed addresses to the handler instead of the system, for tests. An empty handler undoes that.
void SetAddressHandler(std::function<bool(const std::string& address)> handler);

} // namespace vorpex
