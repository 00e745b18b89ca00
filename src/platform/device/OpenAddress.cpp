#include "platform/device/OpenAddress.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstring>
#include <thread>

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
    const bool isPlain =
        std::none_of(address.begin(), address.end(), [](unsigned char c) { return c <= ' ' || c == 127; });
    const std::string_view scheme = address.substr(0, std::min(address.find(':'), address.size()));
    return isPlain && scheme.size() < address.size() &&
           (EqualsIgnoringCase(scheme, "https") || EqualsIgnoringCase(scheme, "http") ||
            EqualsIgnoringCase(scheme, "mailto") || EqualsIgnoringCase(scheme, "market"));
}

/// The address is one argument of the program; no shell reads it.
bool OpenWithSystem(const std::string& address)
{
    std::string program = "xdg-open";
    std::string argument = address;
    char* const arguments[] = {program.data(), argument.data(), nullptr};
    pid_t process = 0;
    const int error = posix_spawnp(&process, program.c_str(), nullptr, nullptr, arguments, environ);
    if (error != 0) {
        LogError("Can't open " + WithoutQuery(address) + ": " + std::strerror(error));
        return false;
    }
    std::thread([process] { waitpid(process, nullptr, 0); }).detach(); // or it would stay as a zombie
    return true;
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
