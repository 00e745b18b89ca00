// Tuning values that a server may override.
#pragma once

#include "platform/base/Json.h"
#include "platform/base/ListenerList.h"

#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>

namespace vorpex
{

/// Reads the remote-configuration service. Every getter takes the designer's default, which stands unless the
/// server has set the key. No getter throws: a value of the wrong kind is reported and reads as the default.
///
/// Until Initialize has reached the service, the getters read `fallbackCache`.
class FirebaseRemoteConfig : public Referable
{
public:
    using OnValues = Listener<const JsonObject&>; // all values as texts, by key
    using OnText = Listener<const std::string&>;

    /// The keys under which the server tells the player's bucket in each of the tests that it runs.
    static constexpr const char* ABTEST_BUCKET_KEYS[] = {"abtest_bucket", "abtest2_bucket", "abtest3_bucket",
                                                         "abtest4_bucket", "abtest5_bucket"};

    /// The one that the game reads. In a scene without one, every value is its default.
    static const FirebaseRemoteConfig& Shared();
    /// Makes this the shared one for its lifetime, unless there is one already.
    void Share();

    explicit FirebaseRemoteConfig(std::uint64_t argFetchTimeoutInMs = 30'000,
                                  std::uint64_t argMinimumFetchIntervalInMs = 12 * 3'600'000);

    /// Once the back end is ready: fetches and activates the values. After a success it fetches no more.
    void Initialize(bool isEnabled, bool argUseLocalDefaults);
    /// The installation's id is known.
    bool isInitialized() const { return firebaseInstallationId.has_value(); }
    /// True: every getter returns its default.
    void SetUseLocalDefaults(bool argUseLocalDefaults) { useLocalDefaults = argUseLocalDefaults; }
    // Both add a listener, and call it at once when this is initialized.
    void SetOnRemoteConfigManagerInitialized(const OnValues& listener);
    void SetOnRemoteConfigManagerValuesActivated(const OnValues& listener);

    // These fail inside the call before initialization, the fetches also without a network.
    void FetchAndActivateValues(const Listener<>& onComplete, const Listener<>& onFail);
    /// Ignores the minimum interval between fetches.
    void FetchAndActivateValuesImmediately(const Listener<>& onComplete, const Listener<>& onFail);
    void ActivateValues(const Listener<>& onComplete, const Listener<>& onFail);

    // Neither callback is called when the answer is known already.
    void GetFirebaseInstallationId(const OnText& onComplete, const Listener<>& onFail);
    void GetAuthToken(const OnText& onComplete, const Listener<>& onFail);

    std::string GetRemoteConfigValueString(std::string_view key, std::string_view defaultValue) const;
    bool GetRemoteConfigValueBool(std::string_view key, bool defaultValue) const;
    int GetRemoteConfigValueInt(std::string_view key, int defaultValue) const;
    std::int64_t GetRemoteConfigValueLong(std::string_view key, std::int64_t defaultValue) const;
    double GetRemoteConfigValueDouble(std::string_view key, double defaultValue) const;

    // A value outside its range is reported and clamped, the default too.
    int GetRemoteConfigValueIntClamped(std::string_view key, int defaultValue, int minimum,
                                       int maximum = std::numeric_limits<int>::max()) const;
    std::int64_t GetRemoteConfigValueLongClamped(std::string_view key, std::int64_t defaultValue,
                                                 std::int64_t minimum, std::int64_t maximum) const;
    double GetRemoteConfigValueDoubleClamped(std::string_view key, double defaultValue, double minimum,
                                             double maximum) const;
    /// A text of more UTF-16 units than the maximum is reported and reads as the default.
    std::string GetRemoteConfigValueStringWithMaxLength(std::string_view key, std::string_view defaultValue,
                                                        std::size_t maximumLength) const;

protected:
    virtual void OnGetValueExceptionsCaught(std::string_view /*key*/, const std::exception&) const {}
    virtual void OnGetValueClampedExceptionsCaught(const std::exception&) const {}
    virtual void OnFirebaseRemoteConfigInitFailed(const std::string& /*reason*/) {}
    virtual void OnFirebaseRemoteConfigValuesActivated(const JsonObject& values)
    {
        onValuesActivated(values);
    }

    JsonObject fallbackCache; // texts by key
    std::optional<std::string> firebaseInstallationId;

private:
    std::optional<std::string> TextOf(std::string_view key) const;
    template <class Value>
    Value GetValue(std::string_view key, Value defaultValue,
                   std::optional<Value> (*parse)(std::string_view)) const;
    template <class Number>
    Number Clamp(std::string_view key, Number value, Number minimum, Number maximum) const;
    void HandleConfigured(const std::string& error);
    void HandleInstallationId(const std::string& id);
    bool CanFetch() const;
    Listener<const std::string&> ActivateAfterFetch(const Listener<>& onComplete, const Listener<>& onFail);

    std::uint64_t fetchTimeoutInMs;
    std::uint64_t minimumFetchIntervalInMs;
    bool remoteConfigInstanceAvailable = false;
    bool useLocalDefaults = false;
    std::optional<std::string> firebaseAuthToken; // a secret: never logged or saved
    ListenerList<const JsonObject&> onInitialized;
    ListenerList<const JsonObject&> onValuesActivated;
};

} // namespace vorpex
