#pragma once

#include "platform/services/OpenAddress.h"

#include <utility>
#include <vector>

namespace vorpex
{

/// The web pages and mails that the game opens while it lives, in place of opening them.
class OpenedAddresses
{
public:
    OpenedAddresses()
    {
        SetAddressHandler([this](const std::string& address) {
            addresses.push_back(address);
            return true;
        });
    }
    ~OpenedAddresses() { SetAddressHandler({}); }
    OpenedAddresses(const OpenedAddresses&) = delete;

    /// Those since the last call.
    std::vector<std::string> Take() { return std::exchange(addresses, {}); }

private:
    std::vector<std::string> addresses;
};

} // namespace vorpex
