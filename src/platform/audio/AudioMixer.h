// Mixes everything that sounds, and tells the time of the audio clock.
#pragma once

#include "platform/audio/SampleReader.h"

#include <span>

namespace vorpex
{

/// With a loudspeaker the clock runs with what was played; without one, every frame moves it on. Everything
/// else is the same in both cases.
class AudioMixer
{
public:
    static constexpr int frequency = 48'000;

    /// Starts the loudspeaker. False, and a message, when there is none: the game goes on in silence.
    static bool Open();
    static void Close();

    /// Seconds on the audio clock.
    static double Time();
    /// Once a frame. Does nothing while a loudspeaker plays.
    static void Update(float seconds);
    /// Everything stands still, the clock too: for a game in the background.
    static void SetPaused(bool isPaused);

    /// The next samples, in place of playing them: for tests and pictures of sounds.
    static void Render(std::span<StereoSample> output);
};

} // namespace vorpex
