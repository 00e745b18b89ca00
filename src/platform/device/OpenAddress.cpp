/*
 * Checks an address and passes it to the handler, if one is set, or else to xdg-open. The check
 * comes first, so a handler gets no address that IsAllowed refuses.
 */
#include "platform/device/OpenAddress.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/device/StartProgram.h"

#include <algorithm>

namespace vorpex
{

namespace
{

std::function<bool(const std::string&)> handler;

/// For the log: a query may hold facts about the player.
std::string WithoutQuery(const std::string& address)
{
    return address.substr(0, address.find('?'));
}

bool IsAllowed(std::string_view address)
{
    // Refuses spaces and control characters. As unsigned char, the bytes of UTF-8 letters stay
    // above 127 instead of turning negative and counting as control characters.
    const bool isPlain =
        std::none_of(address.begin(), address.end(), [](unsigned char c) { return c <= ' ' || c == 127; });
    // Without a colon the scheme is the whole address, and the size comparison below refuses it;
    // "mailto:x" gives 6 of 8 characters and passes.
    const std::string_view scheme = address.substr(0, std::min(address.find(':'), address.size()));
    return isPlain && scheme.size() < address.size() &&
           (EqualsIgnoringCase(scheme, "https") || EqualsIgnoringCase(scheme, "http") ||
            EqualsIgnoringCase(scheme, "mailto") || EqualsIgnoringCase(scheme, "market"));
}

bool OpenWithSystem(const std::string& address)
{
    std::string problem;
    if (StartProgram({"xdg-open", address}, problem))
        return true;
    LogError("Can't open " + WithoutQuery(address) + ": " + problem);
    return false;
}

} // namespace

bool OpenAddress(std::string_view address)
{
    const std::string text(address);
    if (!IsAllowed(address)) {
        LogError("Only web, mail and store addresses can be opened, not \"" + WithoutQuery(text) + "\".");
        return false;
    }
    return handler ? handler(text) : OpenWithSystem(text);
}

void SetAddressHandler(std::function<bool(const std::string&)> newHandler)
{
    handler = std::move(newHandler);
}

} // namespace vorpex
