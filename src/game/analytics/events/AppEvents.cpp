/*
 * Fills the start event with the number of games and, for Treasure Data, a flag for each reported
 * app.
 */
#include "game/analytics/events/AppEvents.h"

#include "platform/base/Format.h"

namespace vorpex::BubbleAnalyticEvents
{

Start::Start(int numGamesEver, KESAppInstallChecker::AppInstallFlags appsInstalledFlags)
    : FixedFlurryTdEvent("Start", {{"parameter_games", ToText(numGamesEver)}}, {{"Games", numGamesEver}})
{
    constexpr std::size_t REPORTED_APP_COUNT = 16;
    std::vector<KESAppInstallChecker::App> apps = KESAppInstallChecker::ListedApps();
    // The minimum keeps a shorter list from being padded with default apps.
    apps.resize(std::min(apps.size(), REPORTED_APP_COUNT));

    bool noAppInstalled = true;
    for (const KESAppInstallChecker::App& app : apps) {
        const bool isInstalled = (appsInstalledFlags & app.flag) != 0;
        tdParams["parameter_" + app.shortName] = ToText(isInstalled);
        noAppInstalled &= !isInstalled;
    }
    // Speaks for the reported apps alone, and is true when the list is empty.
    tdParams["parameter_nogames"] = ToText(noAppInstalled);
}

} // namespace vorpex::BubbleAnalyticEvents
