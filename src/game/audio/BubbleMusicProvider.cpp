/*
 * Supplies songs in two layers: one provider forwards each request to the provider of the current
 * mode, and another draws weighted songs with varied start times. The drawing provider remembers
 * the index of its last song, so volume, start time and unloading all refer to that song until
 * GetNextSong draws again.
 */
#include "game/audio/BubbleMusicProvider.h"

#include "platform/scene/Describe.h"

#include <algorithm>

namespace vorpex
{

void BubbleMusicProvider::Init()
{
    // Provider and mode are set together. SetMusicProvider compares modes alone, so without this
    // step a first request for GameplayNormal would return false with no provider selected.
    currentMusicProvider = gameplayMusicProvider;
    currentMusicMode = BubbleMusicMode::GameplayNormal;
}

bool BubbleMusicProvider::SetMusicProvider(BubbleMusicMode musicMode)
{
    if (musicMode == currentMusicMode)
        return false;
    currentMusicMode = musicMode;
    switch (musicMode) {
    case BubbleMusicMode::GameplayNormal:
        currentMusicProvider = gameplayMusicProvider;
        break;
    case BubbleMusicMode::GameplayChallenge:
        currentMusicProvider = challengeLevelMusicProvider;
        break;
    case BubbleMusicMode::SagaMap:
        currentMusicProvider = sagaMapMusicProvider;
        break;
    }
    // True means that the mode changed, even if the new mode's provider is null; the getters below
    // then give no song and a volume of 1.
    return true;
}

std::shared_ptr<AudioClip> BubbleMusicProvider::GetNextSong()
{
    return currentMusicProvider ? currentMusicProvider->GetNextSong() : nullptr;
}

float BubbleMusicProvider::GetNextVolume()
{
    return currentMusicProvider ? currentMusicProvider->GetNextVolume() : 1;
}

bool BubbleMusicProvider::NoSongsLeftBeforeLooping()
{
    return !currentMusicProvider || currentMusicProvider->NoSongsLeftBeforeLooping();
}

void BubbleMusicProvider::UnloadAllMusicClips()
{
    if (currentMusicProvider)
        currentMusicProvider->UnloadAllMusicClips();
}

void BubbleMusicProvider::Describe(FieldVisitor& fields)
{
    KESMusicProviderBaseSO::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, gameplayMusicProvider, challengeLevelMusicProvider, sagaMapMusicProvider);
}

float BubbleRandomStartAudioHook::GetNextStartTime()
{
    const auto clip = audioHook.clip();
    // Keeps the start inside the clip: in a clip of 60 seconds, 75 becomes 60 and -2 becomes 0.
    // Without a clip there is no length to clamp to, so the result is 0.
    return clip ? std::clamp(startOrder.GetNextRandomElement(startTimes), 0.0f, clip->Length()) : 0;
}

void BubbleRandomStartAudioHook::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, audioHook, startTimes);
    fields("weight", _weight);
}

BubbleRandomStartAudioHook* BubbleMusicProviderRandomStart::CurrentMusicHook()
{
    // Tests the index before the list is touched, as it is -1 until the first draw.
    return currentMusicHook >= 0 ? &musicHooks[currentMusicHook] : nullptr;
}

std::shared_ptr<AudioClip> BubbleMusicProviderRandomStart::GetNextSong()
{
    // The draw moves the index first, and the clip is then read through it.
    currentMusicHook = musicHooks.GetRandomIndex(Random::Shared());
    return CurrentMusicHook() ? CurrentMusicHook()->audioHook.clip() : nullptr;
}

float BubbleMusicProviderRandomStart::GetNextVolume()
{
    return CurrentMusicHook() ? CurrentMusicHook()->audioHook.volume() : 1;
}

float BubbleMusicProviderRandomStart::GetNextStartTime()
{
    return CurrentMusicHook() ? CurrentMusicHook()->GetNextStartTime() : 0;
}

void BubbleMusicProviderRandomStart::UnloadAllMusicClips()
{
    if (CurrentMusicHook())
        CurrentMusicHook()->audioHook.UnloadClip();
}

void BubbleMusicProviderRandomStart::Describe(FieldVisitor& fields)
{
    KESMusicProviderBaseSO::Describe(fields);
    fields("musicHooks", musicHooks.list);
}

VORPEX_DATA_ASSET(BubbleMusicProvider);
VORPEX_DATA_ASSET(BubbleMusicProviderRandomStart);

} // namespace vorpex
