// Chooses which song comes next.
#pragma once

#include "core/containers/ArrayExtensions.h"
#include "platform/audio/AudioClip.h"
#include "platform/base/EnumNames.h"
#include "platform/scene/DataAsset.h"

#include <memory>
#include <vector>

namespace vorpex
{

class KESMusicProviderBaseSO : public DataAsset
{
public:
    /// Null when there is none.
    virtual std::shared_ptr<AudioClip> GetNextSong() = 0;
    /// The volume of the song that GetNextSong returned last.
    virtual float GetNextVolume() { return 1; }
    virtual bool NoSongsLeftBeforeLooping() = 0;
    virtual void UnloadAllMusicClips() = 0;
};

/// A list of songs, in order or shuffled.
class KESStandardMusicProviderSO : public KESMusicProviderBaseSO
{
public:
    enum class SongShuffleOrder { Sequential, Shuffled };
    SongShuffleOrder songOrder = SongShuffleOrder::Sequential;
    std::vector<std::shared_ptr<AudioClip>> songs;

    std::shared_ptr<AudioClip> GetNextSong() override;
    bool NoSongsLeftBeforeLooping() override;
    void UnloadAllMusicClips() override;
    void Describe(FieldVisitor& fields) override;

private:
    int songsPlayedInCurrentLoop = 0;
    ShuffleBag shuffledSongs;
};
VORPEX_ENUM_NAMES(KESStandardMusicProviderSO::SongShuffleOrder, Sequential, Shuffled);

} // namespace vorpex
