/*
 * Hands out songs in list order or through a shuffle bag, counting them so that the caller can
 * tell when the list has been played through.
 */
#include "core/audio/KESMusicProvider.h"

#include "platform/scene/Describe.h"

namespace vorpex
{

std::shared_ptr<AudioClip> KESStandardMusicProviderSO::GetNextSong()
{
    if (songs.empty())
        return nullptr;
    switch (songOrder) {
    case SongShuffleOrder::Sequential: {
        // With three songs and a count of 3, the index wraps to 0 and the count restarts at 1. The
        // modulo also keeps the index valid if the list has shrunk.
        const std::size_t index = static_cast<std::size_t>(songsPlayedInCurrentLoop) % songs.size();
        songsPlayedInCurrentLoop = static_cast<int>(index) + 1;
        return songs[index];
    }
    case SongShuffleOrder::Shuffled:
        ++songsPlayedInCurrentLoop;
        return shuffledSongs.GetNextRandomElement(songs);
    }
    return songs.front();
}

bool KESStandardMusicProviderSO::NoSongsLeftBeforeLooping()
{
    return songsPlayedInCurrentLoop >= static_cast<int>(songs.size());
}

void KESStandardMusicProviderSO::UnloadAllMusicClips()
{
    for (const auto& song : songs)
        if (song)
            song->UnloadData();
}

void KESStandardMusicProviderSO::Describe(FieldVisitor& fields)
{
    KESMusicProviderBaseSO::Describe(fields);
    VORPEX_FIELDS(fields, songOrder, songs);
}

VORPEX_DATA_ASSET(KESStandardMusicProviderSO);

} // namespace vorpex
