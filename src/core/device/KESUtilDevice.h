// Facts about the device, and requests to its system.
#pragma once

#include "core/device/AndroidServices.h"
#include "platform/base/EnumNames.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{

enum class BuildPlatform { Other, iOS, Android };
VORPEX_ENUM_NAMES(BuildPlatform, Other, iOS, Android);

namespace KESUtil
{

/// The game's version; "0.0.0" when it has none.
std::string versionFull();
BuildPlatform GetCompiledPlatform();

/// Pixels an inch: of known models, else as the screen says, else 240.
float GetScreenDPI();
float GetOverrideScreenDPI(); // -1 for other models
/// Converts a distance in pixels to inches.
float GetScreenVectorLengthInches(float screenX, float screenY);
float GetScreenDiagonal();
/// Longer side by shorter side, whatever the orientation.
float GetScreenAspectRatio();
/// Chooses the tablet layouts. Android only.
bool IsDeviceTablet();

std::string GetEngineDeviceModel();
std::string GetCPUArchitecture();
std::string GetGraphicsDeviceType();
int GetDeviceRAMSize(); // megabytes
bool IsInternetAvailable();
std::string GetLaunchSource();
/// Where the save files are.
std::string GetPersistentDataPath();

/// Store pages inside the game exist on other platforms only.
void OpenStoreProductPage(std::int64_t iTunesProductIdentifier, std::string_view skAdNetworkParamsJson);
bool IsStoreProductPageOpen();
std::string GetAppStoreLaunchUrlFormatString();
void LaunchAppStorePage(std::string_view appStoreID);

void AndroidMoveTaskToBack();
int AndroidGetVersionCode();
std::string GetAndroidSDKVersion();
std::string GetAndroidOSVersionString();
std::string GetAndroidDeviceModel();
std::string GetAndroidDeviceType(); // brand and device
std::string GetAndroidFilesDir();
bool ApplicationInstalled(std::string_view gameIdentifier);
/// False when it isn't installed or can't be started.
bool LaunchAndroidAppFromBundleId(std::string_view bundleId);

bool HasAndroidPermission(std::string_view permission);
bool ShouldAskForAndroidPermission(std::string_view permission);
std::string GetAndroidWindowInsets();
void OpenAppSettingsPage();
/// Where the player can switch on this game's notifications.
void OpenAppNotificationsPage();
bool IsAndroidSoftNavigationBar();
std::string GetLaunchUrl();
std::string GetCountryCode(bool useLocaleOnly);
/// Whether the privacy rules of the European Union hold; the default answers for an unknown country.
bool IsCountryInEU(bool useLocaleOnly, bool defaultReturn);
std::string GetUserAgentString();
bool IsDontKeepActivitiesEnabled();
void OpenAndroidDeveloperOptionsScreen();
bool IsAndroidGoDevice();
bool IsRunningOnChromeOS();

JsonObject GetAndroidSharedPreferences(std::string_view preferencesName);
/// The default when there is no such value; nothing when the value isn't the Base64 text that it should be.
std::optional<std::string> GetAndroidSharedPreferencesStringSanitized(std::string_view preferencesName,
                                                                      std::string_view keyName,
                                                                      std::string_view defaultValue);
void ClearAndroidSharedPreferences(std::string_view preferencesName);
void ClearAndroidDefaultSharedPreferences();
void SetAndroidDefaultSharedPreferencesString(std::string_view keyName, std::string_view keyValue);
/// Rows of `expectedColumnCount` numbers.
std::vector<std::vector<int>> GetAndroidDatabaseQueryData(ConstantText databaseName, ConstantText queryString,
                                                          int expectedColumnCount);
void DeleteAndroidDatabase(ConstantText databaseName);

void AndroidCreateProcessKiller(int timeInSeconds, bool enableLogging);
/// For testers: both leave a note for the crash reports first.
void DebugCrashApp();
void DebugKillApplication();
/// Receives these notes; the crash reports set it.
void SetBreadcrumbWriter(std::function<void(const std::string& note)> writer);

} // namespace KESUtil
} // namespace vorpex
