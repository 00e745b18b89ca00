// Everything the game asks about the device it runs on.
#pragma once

#include "platform/device/Screen.h"

#include <string>
#include <vector>

namespace vorpex
{

class Settings;

/// Read from the settings under "device", each member by its name, so that the program can simulate any phone
/// or tablet. Members that aren't set describe the real machine.
struct DeviceFacts {
    std::string platform = "Android";
    std::string appVersion;
    int versionCode = 0;
    std::string packageId;
    std::string brand = "Vorpex";
    std::string manufacturer = "Vorpex";
    std::string device = "desktop";
    std::string model = "Desktop";
    std::string deviceId; // 16 hexadecimal digits, the same in every run on this machine
    std::string advertisingId = "00000000-0000-0000-0000-000000000000";
    bool isAdTrackingLimited = false;
    std::string systemVersion = "13";
    int sdkLevel = 33;
    std::string processorType;
    int memoryMegabytes = 0;
    std::string graphicsApi = "OpenGL ES 3.0";
    std::string country;  // two letters; empty when unknown
    std::string language; // its code: "de"; Chinese with its script: "zh-Hans", "zh-Hant"
    std::string userAgent;
    std::string launchUrl;  // the address that started the program
    std::string launchData; // what a tapped notification brought along
    std::vector<std::string> installedPackages;
    std::vector<std::string> grantedPermissions;
    bool isOnline = true; // false: as if there were no network
    bool dontKeepActivities = false;
    bool isLowMemoryDevice = false;
    bool isChromeOs = false;
    bool hasSoftNavigationBar = false;
    Screen::Facts screen; // below "device.screen"

    /// An unknown member under "device" is reported as a likely typo.
    static DeviceFacts FromSettings(const Settings& settings);

    /// The facts from the shared settings. Tests may change them.
    static DeviceFacts& Current();
};

/// True when `isOnline` is set and this machine has a network.
bool IsNetworkReachable();

} // namespace vorpex
