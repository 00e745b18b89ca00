// Sounds and music from files.
#pragma once

#include "platform/base/Files.h"
#include "platform/scene/Asset.h"

#include <cstdint>
#include <memory>
#include <string>

namespace vorpex
{

class SampleReader;

/// `assets/sounds/PATH.wav`, kept decoded, or `assets/sounds/PATH.ogg`, decoded while it plays.
/// The samples are loaded on first use and can be unloaded again.
class AudioClip : public Asset
{
public:
    enum class LoadState { Unloaded, Loaded, Failed };

    /// Throws std::runtime_error when there is no such file.
    explicit AudioClip(const std::string& pathInSounds);
    ~AudioClip() override;

    float Length() { return static_cast<float>(double(Samples()) / Frequency()); } // seconds
    std::int64_t Samples();                                                        // of one channel
    int Frequency();

    LoadState GetLoadState() const { return loadState; }
    /// False when the file can't be read; the first failure is logged.
    bool LoadData();
    /// Sources that are playing the clip keep their samples and play on.
    void UnloadData();

    /// A reader with its own position. Loads the samples if needed; null when that fails.
    std::unique_ptr<SampleReader> MakeReader();

private:
    struct Data;
    static std::shared_ptr<const Data> ReadData(const Path& argFile);

    Path file;
    std::shared_ptr<const Data> data;
    std::int64_t samples = -1; // not known yet
    int frequency = 48'000;
    LoadState loadState = LoadState::Unloaded;
};

} // namespace vorpex
