/*
 * Passes what the remote configuration reports on to the log and the save. Activated values are
 * copied to fallbackCache before the base class handles them. The copy reaches the storage with
 * the next SaveMyData, as JSON text under one key, and LoadMyData brings it back in a later run.
 */
#include "core/remote/KESFirebaseRemoteConfig.h"

#include "core/containers/KESLogger.h"
#include "core/managers/KESIStorage.h"

namespace vorpex
{

static constexpr const char* FIREBASE_REMOTE_CONFIG_FALLBACK_CACHE_KEY = "FirebaseRemoteConfigFallbackCache";

void KESFirebaseRemoteConfig::RegisterUserIdentifier(JsonObject& identifiers) const
{
    if (firebaseInstallationId)
        identifiers["GFBInstallationID"] = *firebaseInstallationId;
}

void KESFirebaseRemoteConfig::SaveMyData(KESIStorageWriter& writer)
{
    writer.SetString(FIREBASE_REMOTE_CONFIG_FALLBACK_CACHE_KEY, Json(fallbackCache).Write());
}

void KESFirebaseRemoteConfig::LoadMyData(KESIStorageReader& reader)
{
    // Text that is no JSON, or is JSON other than an object, such as [1, 2], leaves fallbackCache
    // as it was.
    const auto stored = Json::TryParse(reader.GetString(FIREBASE_REMOTE_CONFIG_FALLBACK_CACHE_KEY));
    if (stored && stored->AsObject())
        fallbackCache = *stored->AsObject();
}

void KESFirebaseRemoteConfig::OnGetValueExceptionsCaught(std::string_view key,
                                                         const std::exception& error) const
{
    KESLogger::LogErrorFormat("[Firebase] Remote Config Exception Caught when trying to get key: {0} {1}",
                              key, error.what());
}

void KESFirebaseRemoteConfig::OnGetValueClampedExceptionsCaught(const std::exception& error) const
{
    KESLogger::LogException(error);
}

void KESFirebaseRemoteConfig::OnFirebaseRemoteConfigInitFailed(const std::string& reason)
{
    KESLogger::LogError(reason);
}

void KESFirebaseRemoteConfig::OnFirebaseRemoteConfigValuesActivated(const JsonObject& values)
{
    fallbackCache = values;
    FirebaseRemoteConfig::OnFirebaseRemoteConfigValuesActivated(values);
}

} // namespace vorpex
