// Stereo samples while they are being made.
#pragma once

#include <cmath>
#include <cstddef>
#include <string>
#include <vector>

namespace vorpex
{

struct Sample {
    float left = 0;
    float right = 0;
};

inline float FromDecibels(float decibels)
{
    return std::pow(10.0f, decibels / 20);
}
inline float ToDecibels(float amplitude)
{
    return 20 * std::log10(std::max(amplitude, 1e-9f));
}

/// Grows as notes are added.
class Track
{
public:
    static constexpr int FREQUENCY = 48'000;

    std::vector<Sample> samples;

    void Add(std::size_t index, Sample sample)
    {
        if (index >= samples.size())
            samples.resize(std::max(index + 1, samples.size() + samples.size() / 2));
        samples[index].left += sample.left;
        samples[index].right += sample.right;
    }
    float Seconds() const { return float(samples.size()) / FREQUENCY; }

    /// Presses the loud moments against a soft ceiling. That makes a sound fuller, and gives low ones
    /// overtones that a phone's speaker can play.
    void Drive(float decibels);
    /// Repeats `volume` times as loud after each delay, dying away.
    void AddEcho(float seconds, float volume);
    /// The reflections of a room; `size` from 0 to 1 makes them last, `volume` says how much of it is heard.
    void AddRoom(float size, float volume);
    /// Folds what sounds beyond the length back to the beginning, so that the track repeats without a seam.
    void Wrap(float seconds);
    /// Drops the silence at the end.
    void Trim();

    float Peak() const;
    /// Of the loudest eighth of a second, in decibels, weighted as ears hear it.
    float Loudness() const;
    void Amplify(float decibels);

    /// 16-bit WAV.
    std::string ToWav() const;
};

} // namespace vorpex
