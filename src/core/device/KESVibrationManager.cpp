/*
 * Turns the game's answers about length and strength into one call to the Android vibrator.
 * Vibrate first makes sure that the device can vibrate and that the player allows it, then that
 * the other callbacks are set, and then calls the Android ones. Tables turn their choices into
 * numbers.
 */
#include "core/device/KESVibrationManager.h"

#include "core/containers/KESLogger.h"
#include "core/device/AndroidServices.h"

namespace vorpex
{

VORPEX_COMPONENT(KESVibrationManager);

namespace
{

// In the order of their enumerations.
constexpr int VIBRATION_MILLISECONDS[] = {5, 10, 15, 25, 50};
constexpr int VIBRATION_AMPLITUDES[] = {16, 32, 64, 128, 255};

constexpr int LONGEST_VIBRATION_MILLISECONDS = 50;
constexpr int PHONES_OWN_AMPLITUDE = -1;
constexpr int FIRST_SDK_WITH_AMPLITUDES = 26;

// A choice beyond its table gets the fallback, and so does a negative one, which becomes a huge
// index. Choice 2 among the durations gives 15.
template <class Enum, std::size_t Size> int NumberFor(Enum choice, const int (&numbers)[Size], int fallback)
{
    const auto index = static_cast<std::size_t>(choice);
    return index < Size ? numbers[index] : fallback;
}

} // namespace

bool KESVibrationManager::HasVibrationFeature() const
{
    return AndroidServices::Current().HasVibrator();
}

void KESVibrationManager::Vibrate() const
{
    // An unset getVibrationEnabled counts as a no, without a message.
    if (!HasVibrationFeature() || !getVibrationEnabled || !getVibrationEnabled())
        return;
    // Calling an empty std::function would throw, so this check stands before the calls below.
    if (const char* missing = FindMissingQuestion())
        return KESLogger::LogError(std::string(missing) + " must be set");
    AndroidServices& phone = AndroidServices::Current();
    // Below level 26 the amplitude callback is not called.
    const int amplitude =
        phone.SdkLevel() >= FIRST_SDK_WITH_AMPLITUDES
            ? NumberFor(getAndroidVibrationAmplitude(), VIBRATION_AMPLITUDES, PHONES_OWN_AMPLITUDE)
            : PHONES_OWN_AMPLITUDE;
    phone.Vibrate(
        NumberFor(getAndroidVibrationDuration(), VIBRATION_MILLISECONDS, LONGEST_VIBRATION_MILLISECONDS),
        amplitude);
}

const char* KESVibrationManager::FindMissingQuestion() const
{
    if (!getiOSVibrationStyle)
        return "getiOSVibrationStyle";
    if (!getiOSVibrationIntensity)
        return "getiOSVibrationIntensity";
    if (!getAndroidVibrationDuration)
        return "getAndroidVibrationDuration()";
    if (!getAndroidVibrationAmplitude)
        return "getAndroidVibrationAmplitude()";
    return nullptr;
}

} // namespace vorpex
