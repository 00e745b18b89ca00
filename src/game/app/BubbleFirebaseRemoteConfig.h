#pragma once

#include "core/remote/KESFirebaseRemoteConfig.h"

namespace vorpex
{

/// The game's remote values, with the two switches by which the ad params can turn them off. The switches are
/// saved, since the ad params usually arrive after the service has started.
class BubbleFirebaseRemoteConfig : public KESFirebaseRemoteConfig
{
public:
    /// Follows the switches in the ad params, and starts the service as soon as the back end is ready.
    void Start();

    void ListSaved(Saved& save) override;
    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;

protected:
    void OnFirebaseRemoteConfigInitFailed(const std::string& reason) override;

private:
    void ReadSwitches();
    void InitializeWithSwitches();
    bool MustUseLocalDefaults() const
    {
        return firebaseRemoteConfigUseLocalDefaults || !firebaseRemoteConfigEnabled;
    }

    bool firebaseRemoteConfigEnabled = true;
    bool firebaseRemoteConfigUseLocalDefaults = false;
};

} // namespace vorpex
