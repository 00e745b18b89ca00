/*
 * Turns the samples of a clip into output at the mixer's rate. For each output sample MixInto
 * moves the gain one step towards its target and calls Step, which slides a window of four clip
 * samples along and interpolates; NextSample feeds the window from blocks of the reader. Pausing
 * and stopping only set a target of 0, and MixInto ends a stopping voice once the gain gets there.
 */
#include "platform/audio/Voice.h"

#include "platform/audio/AudioMixer.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace vorpex
{
namespace
{

constexpr float CHANGE_SECONDS = 0.015f;
constexpr float STOP_SECONDS = 0.008f;

/// A smooth curve through four samples, between the two in the middle.
StereoSample Interpolate(const std::array<StereoSample, 4>& s, float t)
{
    // The curve passes through s[1] at t = 0 and s[2] at t = 1. Each slope is half the difference
    // of the neighbours, so adjoining pieces meet without a kink.
    const StereoSample slope1 = (s[2] - s[0]) * 0.5f;
    const StereoSample slope2 = (s[3] - s[1]) * 0.5f;
    const StereoSample rise = s[2] - s[1];
    const StereoSample cubic = slope1 + slope2 - rise * 2;
    const StereoSample square = rise * 3 - slope1 * 2 - slope2;
    return ((cubic * t + square) * t + slope1) * t + s[1];
}

} // namespace

Voice::Voice(std::unique_ptr<SampleReader> argReader, int argFrequency, std::int64_t firstSample,
             std::int64_t argStartTime)
    : reader(std::move(argReader)), startTime(argStartTime), frequency(argFrequency), blockStart(firstSample)
{
    if (firstSample != 0) {
        reader->Seek(firstSample);
        Fade(volume, STOP_SECONDS);
        // Keeps MixInto from jumping to full volume, which would undo the fade-in.
        hasBegun = true;
    }
    SetPitch(1);
}

void Voice::Fade(float target, float seconds)
{
    targetGain = target;
    // From 0 to 1 in 0.008 s this is 1/384 for each sample.
    gainStep = (target - gain) / (seconds * AudioMixer::FREQUENCY);
}

void Voice::SetVolume(float argVolume)
{
    if (volume == argVolume)
        return;
    volume = argVolume;
    if (state == State::Playing && hasBegun)
        Fade(volume, CHANGE_SECONDS);
}

void Voice::SetPitch(float argPitch)
{
    // A 44100 Hz clip at pitch 1 moves on by 0.91875 clip samples for each output sample.
    step = double(std::clamp(argPitch, 0.01f, 100.0f)) * frequency / AudioMixer::FREQUENCY;
}

void Voice::Pause()
{
    if (state != State::Playing)
        return;
    state = State::Paused;
    Fade(0, STOP_SECONDS);
}

void Voice::Resume()
{
    if (state != State::Paused)
        return;
    state = State::Playing;
    Fade(volume, STOP_SECONDS);
}

void Voice::Stop(float seconds)
{
    if (state == State::Ended)
        return;
    state = State::Stopping;
    Fade(0, std::max(seconds, STOP_SECONDS));
}

void Voice::MixInto(std::span<StereoSample> output, std::int64_t time)
{
    if (startTime > time) {
        const auto wait = std::min<std::int64_t>(startTime - time, static_cast<std::int64_t>(output.size()));
        if (state == State::Stopping)
            state = State::Ended;
        // With a start at 1000 and a block from 900, the first 100 samples are left alone.
        output = output.subspan(static_cast<std::size_t>(wait));
    }
    if (output.empty() || state == State::Ended)
        return;
    if (!std::exchange(hasBegun, true) && state == State::Playing)
        gain = targetGain = volume;
    for (StereoSample& sample : output) {
        if (state == State::Ended)
            return;
        if (gain != targetGain) {
            gain += gainStep;
            // Steps rarely land on the target exactly, so passing it in the direction of travel
            // counts as arriving.
            if ((gainStep > 0) == (gain >= targetGain))
                gain = targetGain;
        }
        // A paused voice returns before Step and so keeps its place, while one playing at volume 0
        // moves on unheard.
        if (gain == 0 && state != State::Playing) {
            if (state == State::Stopping)
                state = State::Ended;
            return;
        }
        sample = sample + Step() * gain;
    }
}

StereoSample Voice::Step()
{
    for (; between >= 1; between -= 1) {
        std::move(around.begin() + 1, around.end(), around.begin());
        around[3] = NextSample();
    }
    const StereoSample heard = Interpolate(around, static_cast<float>(between));
    between += step;
    return heard;
}

StereoSample Voice::NextSample()
{
    if (next == blockSize) {
        blockStart += static_cast<std::int64_t>(blockSize);
        next = 0;
        blockSize = reader->Read(block);
        // Tried once only, so a looping clip without samples ends instead of spinning here.
        if (blockSize == 0 && loop) {
            reader->Seek(0);
            blockStart = 0;
            blockSize = reader->Read(block);
        }
    }
    if (blockSize == 0) { // the last samples still have to pass the place that is heard
        // After three silent samples the last real one has left the two middle places.
        if (++silenceAtEnd == 3)
            state = State::Ended;
        return {};
    }
    return block[next++];
}

} // namespace vorpex
