// Everything the game asks about the device it runs on.
#pragma once

#include "platform/device/Screen.h"

#include <string>
#include <vector>

namespace vorpex
{

class Settings;

/// One record, read from the settings below "device" (each member by its name), so that this program can be
/// any phone or tablet. What isn't set there is as this machine has it.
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
    std::string language; // in English: "German", "Chinese (Simplified)"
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

    /// An unknown member below "device" is reported, since it is most likely a slip of the pen.
    static DeviceFacts FromSettings(const Settings& settings);

    /// Those of the shared settings; tests write what they need.
    static DeviceFacts& Current();
};

/// Whether the device is meant to have a network and this machine has one.
bool IsNetworkReachable();

} // namespace vorpex
