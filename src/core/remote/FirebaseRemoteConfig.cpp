// Starting the service, fetching and activating. The getters are in FirebaseRemoteConfigValues.cpp.
#include "core/remote/FirebaseRemoteConfig.h"

#include "core/device/KESUtilDevice.h"
#include "core/remote/KESFirebaseHandler.h"
#include "platform/services/Services.h"

namespace vorpex
{
namespace
{

using RemoteAnswer = RemoteConfigurationService::Answer;

Ref<FirebaseRemoteConfig> sharedRemoteConfig;

RemoteConfigurationService& RemoteService()
{
    return *Services::Current().remoteConfiguration;
}

// Copies only the keys that the server itself has set. A value from another source is left out, so
// listeners can't take it for an override.
JsonObject AllRemoteValues()
{
    JsonObject texts;
    for (const auto& [key, value] : RemoteService().Values())
        if (value.source == RemoteConfigurationService::Source::Remote)
            texts[key] = value.text;
    return texts;
}

} // namespace

const FirebaseRemoteConfig& FirebaseRemoteConfig::Shared()
{
    // Never initialized and with an empty fallbackCache, so TextOf finds no text and the getters
    // fall back on the caller's default.
    static const FirebaseRemoteConfig withoutValues;
    return sharedRemoteConfig ? *sharedRemoteConfig : withoutValues;
}

void FirebaseRemoteConfig::Share()
{
    if (!sharedRemoteConfig)
        sharedRemoteConfig = *this;
}

FirebaseRemoteConfig::FirebaseRemoteConfig(std::uint64_t argFetchTimeoutInMs,
                                           std::uint64_t argMinimumFetchIntervalInMs)
    : fetchTimeoutInMs(argFetchTimeoutInMs), minimumFetchIntervalInMs(argMinimumFetchIntervalInMs)
{
}

void FirebaseRemoteConfig::Initialize(bool isEnabled, bool argUseLocalDefaults)
{
    useLocalDefaults = argUseLocalDefaults;
    // On a first call, both early exits leave remoteConfigInstanceAvailable false, so the getters
    // go on reading fallbackCache.
    if (!KESFirebaseHandler::isFirebaseInitialized())
        return OnFirebaseRemoteConfigInitFailed("[Firebase] Firebase app is not yet initialized.");
    // isEnabled matters only until the instance has been available once; a later call with false
    // still goes on to Configure.
    if (!isEnabled && !remoteConfigInstanceAvailable)
        return OnFirebaseRemoteConfigInitFailed(
            "[Firebase] Failed to obtain Firebase Remote Config instance.");
    // Set before the service answers, because GetFirebaseInstallationId, the next step after
    // Configure, fails without it. From here on the getters ask the service instead of
    // fallbackCache.
    remoteConfigInstanceAvailable = true;
    RemoteService().Configure(fetchTimeoutInMs, minimumFetchIntervalInMs,
                              Bind<&FirebaseRemoteConfig::HandleConfigured>(*this));
}

void FirebaseRemoteConfig::HandleConfigured(const std::string& error)
{
    if (!error.empty())
        return OnFirebaseRemoteConfigInitFailed(
            "[Firebase] Could not configure remote configuration settings: " + error);
    // No failure listener is needed, as GetFirebaseInstallationId also reports the error through
    // OnFirebaseRemoteConfigInitFailed.
    GetFirebaseInstallationId(Bind<&FirebaseRemoteConfig::HandleInstallationId>(*this), {});
}

void FirebaseRemoteConfig::HandleInstallationId(const std::string& id)
{
    if (isInitialized()) // Initialize was called twice before the first answer
        return;
    // Makes isInitialized() true. This must come before the fetch below, since CanFetch and
    // ActivateValues refuse to work without the id.
    firebaseInstallationId = id;
    const Listener<> report(*this, [this] { onInitialized(AllRemoteValues()); });
    // The second chance when fetching or activating fails: it activates what an earlier fetch may
    // have left. Without a network, for example, CanFetch is false, this runs at once, and report
    // follows whether the activation succeeds or not, so listeners don't wait for a connection.
    const Listener<> useEarlierValues(*this, [this, report] { ActivateValues(report, report); });
    FetchAndActivateValues(report, useEarlierValues);
    GetAuthToken({*this, [this](const std::string& token) { firebaseAuthToken = token; }}, {});
}

// Initialized means that the id is known, not that the first fetch is over. A listener added while
// that fetch runs is called now with the values at hand, and again when the fetch has ended.
void FirebaseRemoteConfig::SetOnRemoteConfigManagerInitialized(const OnValues& listener)
{
    onInitialized += listener;
    if (isInitialized())
        listener(AllRemoteValues());
}

void FirebaseRemoteConfig::SetOnRemoteConfigManagerValuesActivated(const OnValues& listener)
{
    onValuesActivated += listener;
    if (isInitialized())
        listener(AllRemoteValues());
}

bool FirebaseRemoteConfig::CanFetch() const
{
    return isInitialized() && KESUtil::IsInternetAvailable();
}

// Turns the answer to a fetch into the next step. An empty error text means success and leads to
// activation, whose outcome then picks onComplete or onFail; any other text goes straight to
// onFail.
Listener<const std::string&> FirebaseRemoteConfig::ActivateAfterFetch(const Listener<>& onComplete,
                                                                      const Listener<>& onFail)
{
    return {*this, [this, onComplete, onFail](const std::string& error) {
                error.empty() ? ActivateValues(onComplete, onFail) : onFail();
            }};
}

void FirebaseRemoteConfig::FetchAndActivateValues(const Listener<>& onComplete, const Listener<>& onFail)
{
    if (!CanFetch())
        return onFail();
    // Keeps to the minimum interval given to Configure, by default 12 * 3'600'000 = 43'200'000 ms,
    // or twelve hours.
    RemoteService().Fetch(RemoteConfigurationService::Interval::Respect,
                          ActivateAfterFetch(onComplete, onFail));
}

void FirebaseRemoteConfig::FetchAndActivateValuesImmediately(const Listener<>& onComplete,
                                                             const Listener<>& onFail)
{
    if (!CanFetch())
        return onFail();
    RemoteService().Fetch(RemoteConfigurationService::Interval::Ignore,
                          ActivateAfterFetch(onComplete, onFail));
}

void FirebaseRemoteConfig::ActivateValues(const Listener<>& onComplete, const Listener<>& onFail)
{
    if (!isInitialized())
        return onFail();
    const auto finish = [this, onComplete, onFail](const std::string& error) {
        if (!error.empty())
            return onFail();
        // Comes before onComplete, so by default the onValuesActivated listeners hear of the new
        // values first, and at the first start even before those of onInitialized.
        OnFirebaseRemoteConfigValuesActivated(AllRemoteValues());
        onComplete();
    };
    RemoteService().Activate({*this, finish});
}

void FirebaseRemoteConfig::GetFirebaseInstallationId(const OnText& onComplete, const Listener<>& onFail)
{
    if (firebaseInstallationId)
        return;
    if (!remoteConfigInstanceAvailable)
        return onFail();
    const auto finish = [this, onComplete, onFail](const RemoteAnswer& answer) {
        if (answer.error.empty())
            return onComplete(answer.text);
        onFail();
        OnFirebaseRemoteConfigInitFailed("[Firebase] Could not obtain firebase installation id: " +
                                         answer.error);
    };
    RemoteService().RequestInstallationId({*this, finish});
}

void FirebaseRemoteConfig::GetAuthToken(const OnText& onComplete, const Listener<>& onFail)
{
    if (firebaseAuthToken)
        return;
    if (!remoteConfigInstanceAvailable)
        return onFail();
    // Unlike the other requests, this callback names no owner, as it touches nothing of this
    // object. The listener from HandleInstallationId, which stores the token, is tied to the
    // object itself.
    RemoteService().RequestToken([onComplete, onFail](const RemoteAnswer& answer) {
        answer.error.empty() ? onComplete(answer.text) : onFail();
    });
}

} // namespace vorpex
