#pragma once

#include "Chance.h"
#include "FickleAds.h"
#include "support/MadeUpApps.h"

namespace vorpex
{

/// The device and the outside world of a restless player. The case's number chooses the device, the country
/// and the kinds of ads. Every fifth case also has the maker's servers and promoted apps; these answer in
/// real time, so only the other cases repeat exactly.
class Surroundings
{
public:
    Surroundings(int caseNumber, int startNumber);
    ~Surroundings() { SetAddressHandler({}); }
    Surroundings(const Surroundings&) = delete;

    /// Lets one service, or the network, begin or cease to fail. Answers what has changed.
    std::string ChangeService(Chance& chance);
    /// The web pages that the game has opened since the last call.
    std::vector<std::string> TakeOpenedPages();
    /// Errors that the game must log: two when the back end fails, and that of a start that fails once.
    static bool IsExpectedError(std::string_view error);
    static constexpr const char* STUMBLE = "The first update stumbled.";

private:
    void StartServers();

    FickleAds& ads;
    std::vector<std::string> openedPages;
    std::optional<MadeUpApps> servers;
};

} // namespace vorpex
