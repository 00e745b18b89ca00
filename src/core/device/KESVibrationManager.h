#pragma once

#include "core/managers/KESSingletonBehaviour.h"

#include <functional>

namespace vorpex
{

/// Lets the phone answer a touch with a short vibration. The game must set all five callbacks. Each vibration
/// calls them anew.
class KESVibrationManager : public KESSingletonManagerBehaviour<KESVibrationManager>
{
public:
    enum class iOSVibrationStyle { Heavy, Medium, Light, Rigid, Soft };
    enum class iOSVibrationIntensity { _20, _40, _60, _80, _100 };      // per cent
    enum class AndroidVibrationDuration { _5, _10, _15, _25, _50 };     // milliseconds
    enum class AndroidVibrationAmplitude { _16, _32, _64, _128, _255 }; // of 255

    std::function<bool()> getVibrationEnabled;
    std::function<iOSVibrationStyle()> getiOSVibrationStyle;
    std::function<iOSVibrationIntensity()> getiOSVibrationIntensity;
    std::function<AndroidVibrationDuration()> getAndroidVibrationDuration;
    std::function<AndroidVibrationAmplitude()> getAndroidVibrationAmplitude;

    bool HasVibrationFeature() const;
    /// Does nothing without a vibrator or the player's leave. Old phones choose the strength themselves.
    void Vibrate() const;

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals&) override {}

private:
    /// Null when all are set.
    const char* FindMissingQuestion() const;
};

} // namespace vorpex
