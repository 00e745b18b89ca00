/*
 * Alternates between two lists of pieces and draws each piece by weight, leaving out the one drawn
 * last from the same list. GetNextSong also stores the piece's volume, so GetNextVolume has to be
 * called after it.
 */
#include "framework/audio/DOVMusicProvider.h"

#include "core/containers/KESWeightedList.h"
#include "platform/scene/Describe.h"

namespace vorpex
{

void DOVWeightedAudioHook::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, audioHook);
    fields("weight", _weight);
}

std::shared_ptr<AudioClip> DOVMusicProvider::GetNextSong()
{
    if (bridgeList.empty() && phraseList.empty())
        return nullptr;
    // The flag starts as true, so with both lists filled the order is phrase, bridge, phrase. With
    // one list empty, the other serves every time.
    isCurrentTrackBridge = phraseList.empty() || (!bridgeList.empty() && !isCurrentTrackBridge);
    return isCurrentTrackBridge ? Take(bridgeList, lastBridge) : Take(phraseList, lastPhrase);
}

std::shared_ptr<AudioClip> DOVMusicProvider::Take(const DOVWeightedAudioHookList& list, int& last)
{
    KESWeightedList<const DOVWeightedAudioHook*> candidates;
    for (const DOVWeightedAudioHook& hook : list)
        if (&hook - list.data() != last)
            candidates.Add(&hook);
    const DOVWeightedAudioHook* const picked = candidates.GetRandomItem(Random::Shared());
    // A list of one remembers -1, or its only piece would be left out next time. With three pieces
    // and last at 1, the draw is between 0 and 2.
    last = picked && list.size() > 1 ? static_cast<int>(picked - list.data()) : -1;
    if (!picked)
        return nullptr;
    lastVolume = picked->audioHook.volume();
    return picked->audioHook.clip();
}

float DOVMusicProvider::GetNextVolume()
{
    return lastVolume;
}

void DOVMusicProvider::UnloadAllMusicClips()
{
    for (const auto* list : {&bridgeList, &phraseList})
        for (const DOVWeightedAudioHook& hook : *list)
            hook.audioHook.UnloadClip();
}

void DOVMusicProvider::Describe(FieldVisitor& fields)
{
    KESMusicProviderBaseSO::Describe(fields);
    VORPEX_FIELDS(fields, bridgeList, phraseList);
}

VORPEX_DATA_ASSET(DOVMusicProvider);

} // namespace vorpex
