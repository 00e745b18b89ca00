/*
 * Gives the rest of the game plain functions for facts about the device and for requests to its
 * system. Many pass straight through to AndroidServices; the others read DeviceFacts or Screen and
 * add fallbacks, so that callers needn't handle missing values. The measurements build on each
 * other: GetScreenDPI feeds the lengths in inches, and these feed the tablet decision. The one
 * state kept here is the breadcrumb writer.
 */
#include "core/device/KESUtilDevice.h"

#include "core/util/KESUtilData.h"
#include "platform/base/Culture.h"
#include "platform/base/Format.h"
#include "platform/device/DataFolder.h"
#include "platform/device/DeviceFacts.h"
#include "platform/program/FrameLoop.h"
#include "platform/services/OpenAddress.h"

#include <cmath>

namespace vorpex
{
namespace
{

/// Models whose screen reports a wrong density.
struct ModelDensity {
    std::string_view model;
    float dotsPerInch;
};
// Compared with the whole model name, so each variant of a model needs its own entry.
constexpr ModelDensity KNOWN_DENSITIES[] = {{"iPhone12,1", 326}, {"iPhone12,3", 458}, {"iPhone12,5", 458}};

/// Members of the European Union with their territories, and countries with the same privacy rules.
constexpr std::string_view EU_COUNTRIES =
    "AT,BE,BG,HR,CY,CZ,DK,EE,FI,FR,DE,GR,HU,IE,IT,LV,LT,LU,MT,NL,PL,PT,RO,SK,SI,ES,SE,GB,IC,GF,PF,GP,MF,MQ,"
    "RE,"
    "YT,NC,WF,PM,BL,FO,GL,AX,BQ,AW,SX,CW,IM,JE,GG,AI,BM,IO,VG,KY,FK,GI,MS,PN,SH,GS,TC,IS,LI,NO,AC,TA,SJ,BV";

std::function<void(const std::string&)>& BreadcrumbWriter()
{
    // Built on first use, so a writer can be set even while other files' static variables are
    // being initialised.
    static std::function<void(const std::string&)> writer;
    return writer;
}

void LeaveBreadcrumb(const std::string& note)
{
    // Calling an empty std::function would throw, so without a writer the note is dropped.
    if (BreadcrumbWriter())
        BreadcrumbWriter()(note);
}

AndroidServices& Android()
{
    return AndroidServices::Current();
}

} // namespace

namespace KESUtil
{

std::string versionFull()
{
    const std::string& version = DeviceFacts::Current().appVersion;
    return version == "0" ? "0.0.0" : version;
}

BuildPlatform GetCompiledPlatform()
{
    // An unknown platform name becomes Other, for which IsDeviceTablet is false.
    return EnumFromName<BuildPlatform>(DeviceFacts::Current().platform).value_or(BuildPlatform::Other);
}

float GetScreenDPI()
{
    // The table goes first because the screen's own figure is wrong for those models. The -1 for
    // other models fails the test and leads on to the screen's figure.
    if (const float known = GetOverrideScreenDPI(); known > 0)
        return known;
    return Screen::DotsPerInch() > 0 ? Screen::DotsPerInch() : 240.0f;
}

float GetOverrideScreenDPI()
{
    for (const ModelDensity& known : KNOWN_DENSITIES)
        if (known.model == DeviceFacts::Current().model)
            return known.dotsPerInch;
    return -1;
}

float GetScreenVectorLengthInches(float screenX, float screenY)
{
    return Vector2{screenX, screenY}.Length() / GetScreenDPI();
}

float GetScreenDiagonal()
{
    return GetScreenVectorLengthInches(static_cast<float>(Screen::Width()),
                                       static_cast<float>(Screen::Height()));
}

float GetScreenAspectRatio()
{
    // The braces matter: this form of std::minmax returns copies, while the form with two
    // arguments would return references to temporaries that are already gone. A 1080 x 1920 screen
    // gives about 1.78 either way up.
    const auto [shorter, longer] = std::minmax({Screen::Width(), Screen::Height()});
    return static_cast<float>(longer) / static_cast<float>(shorter);
}

bool IsDeviceTablet()
{
    if (GetCompiledPlatform() != BuildPlatform::Android)
        return false;
    // Squarish screens count as tablets from 5 inches of diagonal, longer ones from 7. At 480 dots
    // per inch, 1080 x 1920 is about 4.6 inches with a ratio of 1.78, so its size doesn't make it
    // a tablet.
    return Screen::IsTablet() || GetScreenDiagonal() >= (GetScreenAspectRatio() < 1.4f ? 5.0f : 7.0f);
}

std::string GetEngineDeviceModel()
{
    return DeviceFacts::Current().model;
}

std::string GetCPUArchitecture()
{
    return DeviceFacts::Current().processorType;
}

std::string GetGraphicsDeviceType()
{
    return DeviceFacts::Current().graphicsApi;
}

int GetDeviceRAMSize()
{
    return DeviceFacts::Current().memoryMegabytes;
}

bool IsInternetAvailable()
{
    return IsNetworkReachable();
}

std::string GetLaunchSource()
{
    return {};
}

std::string GetPersistentDataPath()
{
    // The general data folder is used only when Android names no folder for files. Changing this
    // order would make the game look for existing saves in another place.
    const std::string files = GetAndroidFilesDir();
    return files.empty() ? DataFolder().string() : files;
}

void OpenStoreProductPage(std::int64_t, std::string_view) {}

bool IsStoreProductPageOpen()
{
    return false;
}

std::string GetAppStoreLaunchUrlFormatString()
{
    return "market://details?id={0}";
}

void LaunchAppStorePage(std::string_view appStoreID)
{
    // The id takes the place of {0} in the format string.
    OpenAddress(Format(GetAppStoreLaunchUrlFormatString(), appStoreID));
}

void AndroidMoveTaskToBack()
{
    Android().MoveTaskToBack();
}

int AndroidGetVersionCode()
{
    return Android().VersionCode();
}

std::string GetAndroidSDKVersion()
{
    // Returned as text, so callers that compare levels have to parse it first, as
    // KESAppScreenManager does.
    return std::to_string(Android().SdkLevel());
}

std::string GetAndroidOSVersionString()
{
    return Android().OsVersion();
}

std::string GetAndroidDeviceModel()
{
    return Android().DeviceModel();
}

std::string GetAndroidDeviceType()
{
    return Android().Brand() + " " + Android().Device();
}

std::string GetAndroidFilesDir()
{
    return Android().FilesFolder();
}

bool ApplicationInstalled(std::string_view gameIdentifier)
{
    // A failed query counts as not installed. Only exceptions derived from std::exception are
    // caught.
    try {
        return Android().HasLaunchIntent(gameIdentifier);
    } catch (const std::exception&) {
        return false;
    }
}

bool LaunchAndroidAppFromBundleId(std::string_view bundleId)
{
    try {
        // Success means that the start request didn't throw.
        Android().StartPackage(bundleId);
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

bool HasAndroidPermission(std::string_view permission)
{
    return Android().HasPermission(permission);
}

bool ShouldAskForAndroidPermission(std::string_view permission)
{
    return Android().ShouldAskForPermission(permission);
}

std::string GetAndroidWindowInsets()
{
    return Android().WindowInsets();
}

void OpenAppSettingsPage()
{
    Android().OpenAppSettingsPage();
}

void OpenAppNotificationsPage()
{
    Android().OpenAppNotificationsPage();
}

bool IsAndroidSoftNavigationBar()
{
    return Android().IsSoftNavigationBar();
}

std::string GetLaunchUrl()
{
    return Android().LaunchUrl();
}

std::string GetCountryCode(bool useLocaleOnly)
{
    return Android().CountryCode(useLocaleOnly);
}

bool IsCountryInEU(bool useLocaleOnly, bool defaultReturn)
{
    std::string country = GetCountryCode(useLocaleOnly);
    if (country.empty())
        return defaultReturn;
    // Keeps the part before the first hyphen, or the whole text if there is none: "de-AT" becomes
    // "DE". The invariant culture keeps the player's language out of it; Turkish rules, for one,
    // would change the i in "it".
    country = Culture::Invariant().ToUpper(country.substr(0, country.find('-')));
    // The list is searched as plain text, so the length check is needed: "A" alone would be found
    // inside "AT". Two letters can't match across entries, since a comma stands between them.
    return country.size() == 2 && EU_COUNTRIES.find(country) != std::string_view::npos;
}

std::string GetUserAgentString()
{
    return Android().UserAgent();
}

bool IsDontKeepActivitiesEnabled()
{
    return Android().IsDontKeepActivitiesOn();
}

void OpenAndroidDeveloperOptionsScreen()
{
    Android().OpenDeveloperOptionsScreen();
}

bool IsAndroidGoDevice()
{
    return Android().IsGoDevice();
}

bool IsRunningOnChromeOS()
{
    return Android().IsRunningOnChromeOs();
}

JsonObject GetAndroidSharedPreferences(std::string_view preferencesName)
{
    return Android().GetSharedPreferences(preferencesName);
}

std::optional<std::string> GetAndroidSharedPreferencesStringSanitized(std::string_view preferencesName,
                                                                      std::string_view keyName,
                                                                      std::string_view defaultValue)
{
    const std::optional<std::string> value =
        Android().GetSharedPreferencesStringSanitized(preferencesName, keyName);
    // Only a stored value is decoded; the default is returned as it was passed in. A caller
    // therefore has to tell an empty optional, a value that couldn't be decoded, from the default.
    return value ? DecodeStringFromAndroidJava(*value) : std::string(defaultValue);
}

void ClearAndroidSharedPreferences(std::string_view preferencesName)
{
    Android().ClearSharedPreferences(preferencesName);
}

void ClearAndroidDefaultSharedPreferences()
{
    Android().ClearDefaultSharedPreferences();
}

void SetAndroidDefaultSharedPreferencesString(std::string_view keyName, std::string_view keyValue)
{
    Android().SetDefaultSharedPreferencesString(keyName, keyValue);
}

std::vector<std::vector<int>> GetAndroidDatabaseQueryData(ConstantText databaseName, ConstantText queryString,
                                                          int expectedColumnCount)
{
    // The query's result comes back as one text, which is split into rows of numbers with a space
    // as the separator. expectedColumnCount has to agree with the columns that the query selects.
    return ParseListOfIntArraysFromString(Android().QueryDatabase(databaseName, queryString),
                                          expectedColumnCount, ' ');
}

void DeleteAndroidDatabase(ConstantText databaseName)
{
    Android().DeleteDatabase(databaseName);
}

void AndroidCreateProcessKiller(int timeInSeconds, bool enableLogging)
{
    Android().CreateProcessKiller(timeInSeconds, enableLogging);
}

void DebugCrashApp()
{
    // Has to come before the crash, since nothing after it can be relied on to run.
    LeaveBreadcrumb("[Debug]: KESUtil DebugCrashApp() called.");
    Android().CrashApp();
}

void DebugKillApplication()
{
    LeaveBreadcrumb("[Debug]: KESUtil DebugKillApplication() called.");
    // Asks the frame loop to quit, unlike DebugCrashApp, which goes through Android.
    FrameLoop::RequestQuit();
}

void SetBreadcrumbWriter(std::function<void(const std::string& note)> writer)
{
    // Replaces the earlier writer; an empty function switches the notes off.
    BreadcrumbWriter() = std::move(writer);
}

} // namespace KESUtil
} // namespace vorpex
