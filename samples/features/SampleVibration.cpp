// A short vibration with every move.
#include "core/device/KESVibrationManager.h"
#include "samples/game/SampleFeature.h"

namespace vorpex
{

// The manager is reached through its instance, and Managers lists it as the one this feature
// needs.
class SampleVibration : public SampleFeature
{
public:
    ManagerOrder Managers() const override { return {&SLOT_OF<KESVibrationManager>, 1}; }
    void OnScored() override { KESVibrationManager::instance->Vibrate(); }

    void DoFirstUpdate() override
    {
        using Manager = KESVibrationManager;
        Manager& vibration = *Manager::instance;
        // These are functions that the manager can ask, not values. They return constants, as the
        // sample has no settings for vibration. The two platforms differ in what they can be told:
        // iOS takes a style and an intensity, Android a duration and an amplitude.
        vibration.getVibrationEnabled = [] { return true; };
        vibration.getiOSVibrationStyle = [] { return Manager::iOSVibrationStyle::Light; };
        vibration.getiOSVibrationIntensity = [] { return Manager::iOSVibrationIntensity::_40; };
        vibration.getAndroidVibrationDuration = [] { return Manager::AndroidVibrationDuration::_15; };
        vibration.getAndroidVibrationAmplitude = [] { return Manager::AndroidVibrationAmplitude::_64; };
    }
};
VORPEX_COMPONENT(SampleVibration);

} // namespace vorpex
