#include "services/analytics/KESAppInstallChecker.h"

#include "core/device/KESUtilDevice.h"
#include "platform/device/Settings.h"

namespace vorpex
{

std::vector<KESAppInstallChecker::App> KESAppInstallChecker::ListedApps()
{
    constexpr std::size_t maximumCount = 31;
    std::vector<App> apps;
    if (const JsonObject* packageIds = Settings::Shared()["analytics.otherApps"].AsObject())
        for (const auto& [shortName, packageId] : *packageIds)
            if (apps.size() < maximumCount)
                apps.push_back({shortName, packageId.TextOr(""), None << (apps.size() + 1)});
    return apps;
}

KESAppInstallChecker::AppInstallFlags KESAppInstallChecker::GetAppInstallFlags()
{
    AppInstallFlags flags = None;
    for (const App& app : ListedApps())
        if (KESUtil::ApplicationInstalled(app.packageId))
            flags |= app.flag;
    return flags;
}

} // namespace vorpex
