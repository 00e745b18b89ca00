#pragma once

#include "platform/audio/SampleReader.h"

#include <span>

namespace vorpex
{

/// Mixes everything that sounds, and tells the time of the audio clock. With an audio device, the clock
/// follows the samples played; without one, Update advances it. Everything else is the same in both cases.
class AudioMixer
{
public:
    static constexpr int FREQUENCY = 48'000;

    /// Opens the audio device. Logs and returns false when there is none; the game then runs silently.
    static bool Open();
    static void Close();

    /// Seconds on the audio clock.
    static double Time();
    /// Call once a frame. Does nothing while an audio device is open.
    static void Update(float seconds);
    /// Pauses all sound and the clock, for a game in the background.
    static void SetPaused(bool isPaused);

    /// Mixes the next samples into a buffer instead of playing them, for tests and waveform pictures.
    static void Render(std::span<StereoSample> output);
};

} // namespace vorpex
