#include "platform/services/OpenAddress.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/device/StartProgram.h"
#include "platform/services/StandInPanel.h"

#include <algorithm>

namespace vorpex
{
namespace
{

// While this is set, it replaces the whole system step, panel included, but the scheme is still
// checked first.
std::function<bool(const std::string&)> handler;

/// For the log, since a query may contain personal data.
std::string WithoutQuery(const std::string& address)
{
    // Without a '?', find gives npos, and substr then returns the whole address.
    return address.substr(0, address.find('?'));
}

struct Destination {
    std::string_view scheme;
    const char* standsFor;
    const char* title;
};
constexpr Destination DESTINATIONS[] = {{"https", "A WEB PAGE", "Web page"},
                                        {"http", "A WEB PAGE", "Web page"},
                                        {"mailto", "A MAIL PROGRAM", "New mail"},
                                        {"market", "THE STORE", "App store"}};

/// Null for an address that isn't allowed.
const Destination* FindDestination(std::string_view address)
{
    // Taking the character as unsigned lets the bytes of UTF-8 letters pass; as negative numbers
    // they would count as below the space.
    const auto isStrange = [](unsigned char c) { return c <= ' ' || c == 127; };
    const std::size_t colon = address.find(':');
    if (colon == address.npos || std::ranges::any_of(address, isStrange))
        return nullptr;
    const auto found = std::ranges::find_if(DESTINATIONS, [&](const Destination& destination) {
        return EqualsIgnoringCase(destination.scheme, address.substr(0, colon));
    });
    // The result points into the constant table, so it stays valid for the whole run.
    return found == std::end(DESTINATIONS) ? nullptr : found;
}

/// True for the app store, which a computer doesn't have, and for example addresses.
bool LeadsNowhere(const std::string& address, const Destination& destination)
{
    constexpr std::string_view EXAMPLE_DOMAIN = ".example";
    const std::string page = WithoutQuery(address);
    const std::size_t host = page.find_first_not_of('/', page.find(':') + 1);
    return destination.scheme == "market" ||
           (host != page.npos && page.substr(host, page.find('/', host) - host).ends_with(EXAMPLE_DOMAIN));
}

bool OpenWithSystem(const std::string& address, const Destination& destination)
{
    if (LeadsNowhere(address, destination))
        return ShowStandInFor(address);
    std::string problem;
    if (StartProgram({"xdg-open", address}, problem))
        return true;
    LogError("Can't open " + WithoutQuery(address) + ": " + problem);
    // The player still sees the address in a panel, but the caller gets false because no program
    // took it.
    ShowStandInFor(address);
    return false;
}

} // namespace

bool ShowStandInFor(const std::string& address)
{
    const Destination* const destination = FindDestination(address);
    if (!destination)
        return false;
    const bool isMail = destination->scheme == "mailto"; // its text stands in the query
    StandInPanel::Show({destination->standsFor, destination->title,
                        "A phone would now open\n" + (isMail ? WithoutQuery(address) : address)});
    // True means that the address is allowed; it doesn't tell whether a panel appeared.
    return true;
}

bool OpenAddress(std::string_view address)
{
    const std::string text(address);
    const Destination* const destination = FindDestination(address);
    if (!destination) {
        LogError("Only web, mail and store addresses can be opened, not \"" + WithoutQuery(text) + "\".");
        return false;
    }
    return handler ? handler(text) : OpenWithSystem(text, *destination);
}

void SetAddressHandler(std::function<bool(const std::string&)> argHandler)
{
    handler = std::move(argHandler);
}

} // namespace vorpex
