// What the game asks of the phone's operating system, one operation for each question.
#pragma once

#include "platform/base/Json.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{

/// A string literal. Operations that execute their argument accept only this, never outside input.
class ConstantText
{
public:
    template <std::size_t Size> consteval ConstantText(const char (&literal)[Size]) : text(literal, Size - 1)
    {
    }
    std::string_view Get() const { return text; }

private:
    std::string_view text;
};

/// The program simulates a phone: its implementation answers from DeviceFacts. A failed operation
/// throws.
class AndroidServices
{
public:
    virtual ~AndroidServices() = default;
    static AndroidServices& Current();

    virtual void MoveTaskToBack() = 0;
    virtual int VersionCode() = 0;
    virtual int SdkLevel() = 0;
    virtual std::string OsVersion() = 0;
    virtual std::string DeviceModel() = 0;
    virtual std::string Brand() = 0;
    virtual std::string Device() = 0;
    virtual std::string FilesFolder() = 0;
    virtual bool HasLaunchIntent(std::string_view packageId) = 0;
    virtual void StartPackage(std::string_view packageId) = 0;

    virtual bool HasPermission(std::string_view permission) = 0;
    virtual bool ShouldAskForPermission(std::string_view permission) = 0;
    /// "left,top,right,bottom" in pixels.
    virtual std::string WindowInsets() = 0;
    virtual void OpenAppSettingsPage() = 0;
    virtual void OpenAppNotificationsPage() = 0;
    virtual void OpenDeveloperOptionsScreen() = 0;
    virtual bool IsSoftNavigationBar() = 0;
    /// Empty when the player started the game by its icon.
    virtual std::string LaunchUrl() = 0;
    /// What the notification that started the game carried. Empty without one, and once it is taken.
    virtual std::string TakeLaunchData() = 0;
    /// Two letters, sometimes with more behind a dash; may be empty. With `useLocaleOnly` the network isn't
    /// asked.
    virtual std::string CountryCode(bool useLocaleOnly) = 0;
    /// "en"; for Chinese of either script "zh".
    virtual std::string LocaleLanguage() = 0;
    virtual std::string UserAgent() = 0;
    virtual bool IsDontKeepActivitiesOn() = 0;
    virtual bool IsGoDevice() = 0;
    virtual bool IsRunningOnChromeOs() = 0;

    /// Values that the phone keeps for this game, apart from its own save. The name is never used in a file
    /// path.
    virtual JsonObject GetSharedPreferences(std::string_view preferencesName) = 0;
    /// One of them in Base64, so that any characters get across; nothing when it isn't there.
    virtual std::optional<std::string> GetSharedPreferencesStringSanitized(std::string_view preferencesName,
                                                                           std::string_view keyName) = 0;
    virtual void SetDefaultSharedPreferencesString(std::string_view keyName, std::string_view keyValue) = 0;
    virtual void ClearSharedPreferences(std::string_view preferencesName) = 0;
    virtual void ClearDefaultSharedPreferences() = 0;

    /// Whole numbers parted by blanks, row after row; empty when there is no such database.
    virtual std::string QueryDatabase(ConstantText databaseName, ConstantText query) = 0;
    virtual void DeleteDatabase(ConstantText databaseName) = 0;

    virtual bool HasVibrator() = 0;
    /// Strength from 1 to 255; -1 for the phone's own.
    virtual void Vibrate(std::int64_t milliseconds, int amplitude) = 0;

    /// Ends the process once it has been in the background for so long.
    virtual void CreateProcessKiller(int timeInSeconds, bool enableLogging) = 0;
    virtual void CrashApp() = 0;

    /// The answer always comes, and never inside this call. The identifier is empty when there is none.
    virtual void RequestAdvertisingId(std::function<void(const std::string& id)> answer) = 0;
    virtual bool IsLimitAdTrackingEnabled() = 0;
    virtual std::string AndroidId() = 0;
};

} // namespace vorpex
