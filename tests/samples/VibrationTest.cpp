/*
 * Taps a control in the running sample and compares the text that the service log gains with the
 * vibration expected for the SDK level and the game's callbacks.
 */
#include "core/device/KESVibrationManager.h"
#include "platform/services/ServiceLog.h"
#include "samples/SampleStage.h"
#include "support/ExpectedErrors.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

TEST(SampleVibration, FollowsThePhoneAndWhatTheGameAnswers)
{
    SampleStage game("vibration");
    KESVibrationManager& vibration = *KESVibrationManager::instance;
    // Cuts the log at its length before the tap, so earlier vibrations can't satisfy a check.
    const auto feltForAMove = [&] {
        const std::size_t before = ReadServiceLog().size();
        game.TapOn("Score");
        return ReadServiceLog().substr(before);
    };
    EXPECT_THAT(feltForAMove(), testing::HasSubstr("vibrator: 15 ms, amplitude 64"));
    // Android controls the amplitude only from API level 26.
    DeviceFacts::Current().sdkLevel = 25;
    EXPECT_THAT(feltForAMove(), testing::HasSubstr("vibrator: 15 ms, amplitude -1"));

    vibration.getiOSVibrationIntensity = nullptr;
    vibration.getVibrationEnabled = [] { return false; };
    EXPECT_EQ(feltForAMove(), "");
    // Announced before vibration is enabled, because the next tap then needs the null callback.
    ExpectError("getiOSVibrationIntensity must be set");
    vibration.getVibrationEnabled = [] { return true; };
    EXPECT_EQ(feltForAMove(), "");
}

} // namespace
} // namespace vorpex
