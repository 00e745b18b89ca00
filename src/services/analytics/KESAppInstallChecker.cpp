/*
 * Turns the listed apps found on the device into a bit mask. Both the list and the flags are built
 * anew from the settings at each call.
 */
#include "services/analytics/KESAppInstallChecker.h"

#include "core/device/KESUtilDevice.h"
#include "platform/device/Settings.h"

namespace vorpex
{

std::vector<KESAppInstallChecker::App> KESAppInstallChecker::ListedApps()
{
    // One app for each of bits 1 to 31. The first gets 1 << 1 = 2, the second 4, the last 1 << 31.
    // A flag depends on the app's place in the list, so inserting an app shifts the flags after
    // it.
    constexpr std::size_t MAXIMUM_COUNT = 31;
    std::vector<App> apps;
    if (const JsonObject* packageIds = Settings::Shared()["analytics.otherApps"].AsObject())
        for (const auto& [shortName, packageId] : *packageIds)
            if (apps.size() < MAXIMUM_COUNT)
                apps.push_back({shortName, packageId.TextOr(""), NONE << (apps.size() + 1)});
    return apps;
}

KESAppInstallChecker::AppInstallFlags KESAppInstallChecker::GetAppInstallFlags()
{
    AppInstallFlags flags = NONE;
    for (const App& app : ListedApps())
        if (KESUtil::ApplicationInstalled(app.packageId))
            flags |= app.flag;
    return flags;
}

} // namespace vorpex
