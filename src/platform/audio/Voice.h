// One playback of a clip, as the mixer sees it.
#pragma once

#include "platform/audio/SampleReader.h"

#include <array>
#include <cstdint>
#include <memory>
#include <mutex>

namespace vorpex
{

/// Belongs to its source and to the mixer at once, and is guarded by the mixer's lock.
class Voice
{
public:
    /// Starts at a sample of the audio clock, or at once if that has passed. Playback from the clip's
    /// beginning has no fade-in, so that songs can follow each other without a gap; from any other position
    /// it has.
    Voice(std::unique_ptr<SampleReader> argReader, int argFrequency, std::int64_t firstSample,
          std::int64_t argStartTime);

    void SetVolume(float argVolume);
    void SetPitch(float argPitch);
    void SetLoop(bool isLooping) { loop = isLooping; }
    void Pause();
    void Resume();
    /// Fades within these seconds, but at least a few milliseconds, and then ends.
    void Stop(float seconds);

    bool IsPlaying() const { return state == State::Playing; } // also while it waits for its start
    bool HasEnded() const { return state == State::Ended; }
    std::int64_t StartTime() const { return startTime; }
    /// The sample of the clip that is heard now.
    std::int64_t Position() const { return blockStart + static_cast<std::int64_t>(next); }

    /// Adds the samples from `time` on to the output.
    void MixInto(std::span<StereoSample> output, std::int64_t time);

private:
    enum class State { Playing, Paused, Stopping, Ended };

    void Fade(float target, float seconds);
    StereoSample Step();
    StereoSample NextSample();

    State state = State::Playing;
    std::unique_ptr<SampleReader> reader;
    std::int64_t startTime;
    bool hasBegun = false;
    int frequency;
    float volume = 1;
    bool loop = false;

    // The gain moves to its target in small steps, so that nothing clicks.
    float gain = 0;
    float targetGain = 0;
    float gainStep = 0;

    // Four samples for interpolation; the playback position lies between the second and the third.
    std::array<StereoSample, 4> around{};
    double between = 1;
    double step = 1;
    int silenceAtEnd = 0;

    std::array<StereoSample, 256> block{};
    std::size_t blockSize = 0;
    std::size_t next = 0;
    std::int64_t blockStart = 0;
};

/// Hold this lock while accessing any voice.
std::unique_lock<std::mutex> LockMixer();
/// The caller must hold the mixer's lock.
void AddVoice(std::shared_ptr<Voice> voice);
std::int64_t MixerTime();

} // namespace vorpex
