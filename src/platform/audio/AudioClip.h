// Sounds and music from files.
#pragma once

#include "platform/scene/Asset.h"

#include <cstdint>
#include <memory>
#include <string>

namespace vorpex
{

class SampleReader;

/// `assets/sounds/PATH.wav`, kept decoded, or `assets/sounds/PATH.ogg`, decoded while it plays.
/// Its length is known from the start; the data itself comes and goes.
class AudioClip : public Asset
{
public:
    enum class LoadState { Unloaded, Loaded, Failed };

    /// Reads the file's head. Throws std::runtime_error for a missing or damaged one.
    explicit AudioClip(const std::string& pathInSounds);
    ~AudioClip() override;

    float Length() const { return static_cast<float>(double(samples) / frequency); } // seconds
    std::int64_t Samples() const { return samples; }                                 // of one channel
    int Frequency() const { return frequency; }

    LoadState GetLoadState() const { return loadState; }
    /// False, and a message the first time, when the file can't be read any more.
    bool LoadData();
    /// Sources that play it go on with what they have.
    void UnloadData();

    /// A position of its own in the data, which is loaded when needed; null when that fails.
    std::unique_ptr<SampleReader> MakeReader();

private:
    struct Data;
    static std::shared_ptr<const Data> ReadData(const std::string& pathInSounds);

    std::string path;
    std::shared_ptr<const Data> data;
    std::int64_t samples = 0;
    int frequency = 48'000;
    LoadState loadState = LoadState::Unloaded;
};

} // namespace vorpex
