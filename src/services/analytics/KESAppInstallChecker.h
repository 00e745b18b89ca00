#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace vorpex
{

/// Which of the maker's other apps are on this device.
class KESAppInstallChecker
{
public:
    /// Bit 0 is always set; bits 1 to 31 stand for the listed apps.
    using AppInstallFlags = std::uint64_t;
    static constexpr AppInstallFlags NONE = 1;

    struct App {
        std::string shortName;
        std::string packageId;
        AppInstallFlags flag = 0;
    };
    /// From the setting `analytics.otherApps`.
    static std::vector<App> ListedApps();
    static AppInstallFlags GetAppInstallFlags();
};

} // namespace vorpex
