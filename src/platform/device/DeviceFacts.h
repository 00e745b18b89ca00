// Everything the game asks about the device it runs on.
#pragma once

#include "platform/device/Screen.h"

#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{

class Settings;

/// One record, read from the settings below "device" (each member by its name), so that this program can be
/// any phone or tablet.
struct DeviceFacts {
    std::string platform = "Android";
    std::string appVersion = "1.0.0";
    int versionCode = 1;
    std::string packageId = "game.vorpex";
    std::string brand = "Vorpex";
    std::string manufacturer = "Vorpex";
    std::string device = "desktop";
    std::string model = "Desktop";
    std::string deviceId;      // the same for all runs of this installation; made up when first read
    std::string advertisingId; // the same, for advertising
    bool isAdTrackingLimited = false;
    std::string systemVersion = "13";
    int sdkLevel = 33;
    std::string processorType; // read from this machine unless set
    int processorCount = 0;    // the same
    int memoryMegabytes = 0;   // the same
    std::string graphicsApi = "OpenGL ES 3.0";
    std::string country = "US";       // two letters; empty when unknown
    std::string language = "English"; // English name of the system's language
    std::string userAgent;
    std::string launchUrl;  // the address that started the program
    std::string launchData; // what a tapped notification brought along
    std::vector<std::string> installedPackages;
    std::vector<std::string> grantedPermissions;
    bool isOnline = true; // false: as if there were no network; true: as this machine has it
    bool dontKeepActivities = false;
    bool isLowMemoryDevice = false;
    bool isChromeOs = false;
    bool hasSoftNavigationBar = false;
    Screen::Facts screen; // below "device.screen"

    static DeviceFacts FromSettings(const Settings& settings);

    /// Those of the shared settings; tests write what they need.
    static DeviceFacts& Current();
};

/// Whether the device is allowed to use a network and this machine has one.
bool IsNetworkReachable();

} // namespace vorpex
