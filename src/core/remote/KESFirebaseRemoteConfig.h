#pragma once

#include "core/managers/KESISaveable.h"
#include "core/remote/FirebaseRemoteConfig.h"

namespace vorpex
{

/// Logs every failure, and keeps the last activated values in the save, for a run in which the service starts
/// late or not at all.
class KESFirebaseRemoteConfig : public FirebaseRemoteConfig, public KESISaveable
{
public:
    using FirebaseRemoteConfig::FirebaseRemoteConfig;

    /// Adds the installation's id, once it is known, to a request about the player's data.
    void RegisterUserIdentifier(JsonObject& identifiers) const;

    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;

protected:
    void OnGetValueExceptionsCaught(std::string_view key, const std::exception& error) const override;
    void OnGetValueClampedExceptionsCaught(const std::exception& error) const override;
    void OnFirebaseRemoteConfigInitFailed(const std::string& reason) override;
    void OnFirebaseRemoteConfigValuesActivated(const JsonObject& values) override;
};

} // namespace vorpex
