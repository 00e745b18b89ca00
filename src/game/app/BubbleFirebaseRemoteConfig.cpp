/*
 * Puts the remote config under two switches from the ad params: one turns it off, the other makes
 * it use local defaults. The switches are saved, because Firebase may be ready before the ad
 * params are; until these arrive, the values of an earlier start apply. Loading therefore restores
 * the switches first and the cached config after them.
 */
#include "game/app/BubbleFirebaseRemoteConfig.h"

#include "core/managers/KESIStorage.h"
#include "core/managers/Saved.h"
#include "core/remote/KESAdParams.h"
#include "core/remote/KESFirebaseHandler.h"
#include "services/analytics/FixedEvents.h"

namespace vorpex
{
namespace
{

// In the ad params and in the save.
constexpr const char* FIREBASE_REMOTE_CONFIG_KILLSWITCH_KEY = "firebaseRemoteConfig";
constexpr const char* FIREBASE_REMOTE_CONFIG_USE_LOCAL_DEFAULTS_KEY = "firebaseRemoteConfigUseLocalDefaults";

struct FirebaseRemoteConfigInitFailEvent : FixedTdEvent {
    explicit FirebaseRemoteConfigInitFailEvent(const std::string& failReason)
        : FixedTdEvent("FirebaseRemoteConfigInitFail", {{"FirebaseRemoteConfigError", failReason}})
    {
    }
};

} // namespace

void BubbleFirebaseRemoteConfig::Start()
{
    KESAdParams::RegisterOnAdParamsReadyCB(Bind<&BubbleFirebaseRemoteConfig::ReadSwitches>(*this));
    // Firebase may be ready already or become so later; the listener covers the second case, and
    // both lead to InitializeWithSwitches.
    if (KESFirebaseHandler::isFirebaseInitialized())
        InitializeWithSwitches();
    else
        KESFirebaseHandler::AddOnFirebaseInitializedListener(
            Bind<&BubbleFirebaseRemoteConfig::InitializeWithSwitches>(*this));
}

// Only stores the values and doesn't initialize again. A switch that arrives after
// InitializeWithSwitches is therefore passed to Initialize at the next start, from the save.
void BubbleFirebaseRemoteConfig::ReadSwitches()
{
    // A switch that the ad params don't mention has its default, whatever an earlier start has saved.
    firebaseRemoteConfigEnabled = KESAdParams::GetBool(FIREBASE_REMOTE_CONFIG_KILLSWITCH_KEY, true);
    firebaseRemoteConfigUseLocalDefaults =
        KESAdParams::GetBool(FIREBASE_REMOTE_CONFIG_USE_LOCAL_DEFAULTS_KEY, false);
}

void BubbleFirebaseRemoteConfig::InitializeWithSwitches()
{
    Initialize(firebaseRemoteConfigEnabled, MustUseLocalDefaults());
}

void BubbleFirebaseRemoteConfig::OnFirebaseRemoteConfigInitFailed(const std::string& reason)
{
    KESFirebaseRemoteConfig::OnFirebaseRemoteConfigInitFailed(reason);
    LogAnalyticsEvent(FirebaseRemoteConfigInitFailEvent(reason));
}

void BubbleFirebaseRemoteConfig::SaveMyData(KESIStorageWriter& writer)
{
    KESISaveable::SaveMyData(writer);
    KESFirebaseRemoteConfig::SaveMyData(writer);
}

void BubbleFirebaseRemoteConfig::ListSaved(Saved& save)
{
    // Each field also serves as its own default, so a save without the key leaves the field's
    // present value.
    save(FIREBASE_REMOTE_CONFIG_KILLSWITCH_KEY, firebaseRemoteConfigEnabled, firebaseRemoteConfigEnabled);
    save(FIREBASE_REMOTE_CONFIG_USE_LOCAL_DEFAULTS_KEY, firebaseRemoteConfigUseLocalDefaults,
         firebaseRemoteConfigUseLocalDefaults);
}

void BubbleFirebaseRemoteConfig::LoadMyData(KESIStorageReader& reader)
{
    // Has to come first: MustUseLocalDefaults should see the saved switches, not the initial ones.
    KESISaveable::LoadMyData(reader);
    // The cache must obey the switches too, while the back end isn't ready.
    SetUseLocalDefaults(MustUseLocalDefaults());
    KESFirebaseRemoteConfig::LoadMyData(reader);
}

} // namespace vorpex
