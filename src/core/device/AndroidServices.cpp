/*
 * Answers the game's questions to the phone's operating system on a computer. Simple questions
 * read the current device facts anew at each call, and nothing is cached here. Preferences are
 * kept as one JSON text for each name in the shared key-value store, and reading, changing and
 * clearing them all build the same store key. Requests that would leave the game open a panel or
 * write a log line instead. Current hands out the single instance, which has no state of its own.
 */
#include "core/device/AndroidServices.h"

#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/Ranges.h"
#include "platform/device/Crypto.h"
#include "platform/device/DataFolder.h"
#include "platform/device/DeviceFacts.h"
#include "platform/device/KeyValueStore.h"
#include "platform/device/MainThread.h"
#include "platform/device/Screen.h"
#include "platform/draw/RenderDevice.h"
#include "platform/services/ServiceLog.h"
#include "platform/services/StandInPanel.h"

#include <SDL.h>

#include <cstdlib>
#include <stdexcept>

namespace vorpex
{
namespace
{

// SetDefaultSharedPreferencesString and ClearDefaultSharedPreferences work on this name. Asking
// GetSharedPreferences for "default" reads the same values.
constexpr std::string_view DEFAULT_PREFERENCES = "default";

/// Stands for a phone on a computer: facts come from DeviceFacts, and a panel shows where the phone would
/// open another program.
class LocalAndroidServices : public AndroidServices
{
public:
    void MoveTaskToBack() override
    {
        // A window that vanishes from a desk would seem to have crashed.
        SDL_Window* const window = RenderDevice::Window();
        // There may be no window yet. SDL's borderless desktop fullscreen mode includes this
        // flag's bit, so both kinds of fullscreen are minimized, while an ordinary window stays
        // where it is.
        if (window && (SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN))
            SDL_MinimizeWindow(window);
        else
            LogInfo("A phone would now show its home screen");
    }
    int VersionCode() override { return Facts().versionCode; }
    int SdkLevel() override { return Facts().sdkLevel; }
    std::string OsVersion() override { return Facts().systemVersion; }
    std::string DeviceModel() override { return Facts().model; }
    std::string Brand() override { return Facts().brand; }
    std::string Device() override { return Facts().device; }
    std::string FilesFolder() override { return DataFolder().string(); }
    bool HasLaunchIntent(std::string_view packageId) override
    {
        return Contains(Facts().installedPackages, packageId);
    }
    void StartPackage(std::string_view packageId) override
    {
        // Uses the same test as HasLaunchIntent, so a caller that asks first doesn't meet this
        // exception.
        if (!HasLaunchIntent(packageId))
            throw std::runtime_error(Format("{0} is not installed", packageId));
        ShowInstead("Another app", Format("A phone would now start {0}", packageId));
    }

    bool HasPermission(std::string_view permission) override
    {
        return Contains(Facts().grantedPermissions, permission);
    }
    // Exactly the opposite of HasPermission: a permission that isn't granted may be asked for
    // again and again, and a final refusal is not simulated.
    bool ShouldAskForPermission(std::string_view permission) override { return !HasPermission(permission); }
    std::string WindowInsets() override
    {
        const Screen::Facts& screen = Screen::Get();
        return Format("{0},{1},{2},{3}", screen.insetLeft, screen.insetTop, screen.insetRight,
                      screen.insetBottom);
    }
    void OpenAppSettingsPage() override
    {
        ShowInstead("Settings", "A phone would now show this game's settings page");
    }
    void OpenAppNotificationsPage() override
    {
        ShowInstead("Notifications", "A phone would now show whether this game may send any");
    }
    void OpenDeveloperOptionsScreen() override
    {
        ShowInstead("Settings", "A phone would now show its developer options");
    }
    bool IsSoftNavigationBar() override { return Facts().hasSoftNavigationBar; }
    std::string LaunchUrl() override { return Facts().launchUrl; }
    // Empties the launch data in the device facts themselves, so a second call returns an empty
    // text. Facts() wouldn't do here, as it gives read-only access.
    std::string TakeLaunchData() override { return std::exchange(DeviceFacts::Current().launchData, {}); }
    // The flag makes no difference, as the country comes from the device facts either way and no
    // network is involved.
    std::string CountryCode(bool) override { return Facts().country; }
    std::string LocaleLanguage() override
    {
        // "zh-Hant" becomes "zh". Without a dash, find returns npos and substr keeps the whole
        // text, so "en" stays "en".
        return Facts().language.substr(0, Facts().language.find('-')); // Chinese without its script
    }
    std::string UserAgent() override { return Facts().userAgent; }
    bool IsDontKeepActivitiesOn() override { return Facts().dontKeepActivities; }
    bool IsGoDevice() override { return Facts().isLowMemoryDevice; }
    bool IsRunningOnChromeOs() override { return Facts().isChromeOs; }

    JsonObject GetSharedPreferences(std::string_view preferencesName) override
    {
        const std::optional<Json> stored =
            Json::TryParse(KeyValueStore::Shared().GetText(StoreKey(preferencesName)));
        // Text that doesn't parse and JSON that is no object both count as no preferences, so
        // callers get an empty object instead of an error.
        return stored && stored->AsObject() ? *stored->AsObject() : JsonObject();
    }
    std::optional<std::string> GetSharedPreferencesStringSanitized(std::string_view preferencesName,
                                                                   std::string_view keyName) override
    {
        const JsonObject values = GetSharedPreferences(preferencesName);
        const Json* const value = values.Find(keyName);
        // A value of another type, such as a number, is treated like a missing key.
        return value && value->AsText() ? std::optional(ToBase64(*value->AsText())) : std::nullopt;
    }
    void SetDefaultSharedPreferencesString(std::string_view keyName, std::string_view keyValue) override
    {
        // The whole object is read, changed and written back, because the store holds it as a
        // single text. This keeps the other keys, and an existing value under the same key is
        // replaced.
        JsonObject values = GetSharedPreferences(DEFAULT_PREFERENCES);
        values[keyName] = keyValue;
        KeyValueStore::Shared().SetText(StoreKey(DEFAULT_PREFERENCES), Json(std::move(values)).Write());
    }
    void ClearSharedPreferences(std::string_view preferencesName) override
    {
        // Removes every value under this name at once; preferences with other names have their own
        // keys and stay.
        KeyValueStore::Shared().DeleteKey(StoreKey(preferencesName));
    }
    void ClearDefaultSharedPreferences() override { ClearSharedPreferences(DEFAULT_PREFERENCES); }

    /// The game's own databases exist on phones only.
    std::string QueryDatabase(ConstantText, ConstantText) override { return {}; }
    void DeleteDatabase(ConstantText) override {}

    // Tablets are taken to have no vibrator. Vibrate doesn't check this itself and logs the
    // request in any case.
    bool HasVibrator() override { return !Screen::IsTablet(); }
    void Vibrate(std::int64_t milliseconds, int amplitude) override
    {
        LogServiceCall("vibrator", Format("{0} ms, amplitude {1}", milliseconds, amplitude));
    }

    /// Phones keep games in memory long after their player has left; a computer ends them with their window.
    void CreateProcessKiller(int, bool) override {}
    void CrashApp() override
    {
        // Must come before the abort, which runs no destructors or exit handlers that could still
        // write out the log.
        FlushServiceLog(); // with the last breadcrumb
        std::abort();
    }

    void RequestAdvertisingId(std::function<void(const std::string&)> answer) override
    {
        // Posting keeps the promise that the answer never arrives inside this call. The task owns
        // the callback, so the caller needn't keep it, and the identifier is read when the task
        // runs, not when it was requested.
        MainThread::Post([answer = std::move(answer)] { answer(Facts().advertisingId); });
    }
    bool IsLimitAdTrackingEnabled() override { return Facts().isAdTrackingLimited; }
    std::string AndroidId() override { return Facts().deviceId; }

private:
    static void ShowInstead(const char* title, const std::string& explanation)
    {
        StandInPanel::Show({"THE PHONE", title, explanation});
    }
    static const DeviceFacts& Facts() { return DeviceFacts::Current(); }
    static std::string StoreKey(std::string_view preferencesName)
    {
        // The prefix keeps these entries apart from others in the shared store: "default" is
        // stored under "AndroidPreferences.default".
        return "AndroidPreferences." + std::string(preferencesName);
    }
};

} // namespace

AndroidServices& AndroidServices::Current()
{
    // Created by the first call, which C++ guarantees to happen once even with several threads,
    // and kept until the program exits. Callers borrow it and must not delete it.
    static LocalAndroidServices services;
    return services;
}

} // namespace vorpex
