#include "game/audio/BubbleMusicProvider.h"

#include "core/containers/KESWeightedList.h"
#include "platform/scene/Describe.h"

#include <algorithm>

namespace vorpex
{

void BubbleMusicProvider::Init()
{
    currentMusicProvider = gameplayMusicProvider;
    currentMusicMode = BubbleMusicMode::GameplayNormal;
}

bool BubbleMusicProvider::SetMusicProvider(BubbleMusicMode argMusicMode)
{
    if (argMusicMode == currentMusicMode)
        return false;
    currentMusicMode = argMusicMode;
    switch (argMusicMode) {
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
    fields("gameplayMusicProvider", gameplayMusicProvider);
    fields("challengeLevelMusicProvider", challengeLevelMusicProvider);
    fields("sagaMapMusicProvider", sagaMapMusicProvider);
}

float BubbleRandomStartAudioHook::GetNextStartTime()
{
    const auto clip = audioHook.clip();
    return clip ? std::clamp(startOrder.GetNextRandomElement(startTimes), 0.0f, clip->Length()) : 0;
}

void BubbleRandomStartAudioHook::Describe(FieldVisitor& fields)
{
    fields("audioHook", audioHook);
    fields("startTimes", startTimes);
    fields("weight", _weight);
}

BubbleRandomStartAudioHook* BubbleMusicProviderRandomStart::CurrentMusicHook()
{
    return currentMusicHook >= 0 ? &musicHooks[static_cast<std::size_t>(currentMusicHook)] : nullptr;
}

std::shared_ptr<AudioClip> BubbleMusicProviderRandomStart::GetNextSong()
{
    KESWeightedList<BubbleRandomStartAudioHook*> candidates;
    for (BubbleRandomStartAudioHook& hook : musicHooks)
        candidates.Add(&hook);
    BubbleRandomStartAudioHook* const picked = candidates.GetRandomItem(Random::Shared());
    currentMusicHook = picked ? static_cast<int>(picked - musicHooks.data()) : -1;
    return picked ? picked->audioHook.clip() : nullptr;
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
    fields("musicHooks", musicHooks);
}

static const RegisterDataAsset<BubbleMusicProvider> registration("BubbleMusicProvider");
static const RegisterDataAsset<BubbleMusicProviderRandomStart>
    randomStartRegistration("BubbleMusicProviderRandomStart");

} // namespace vorpex
