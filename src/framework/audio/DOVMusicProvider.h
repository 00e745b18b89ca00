// Music that is put together from two kinds of pieces.
#pragma once

#include "core/audio/KESMusicProvider.h"
#include "framework/audio/DOVAudioHooks.h"

#include <vector>

namespace vorpex
{

/// A sound that is drawn as often as its weight says.
struct DOVWeightedAudioHook {
    DOVAudioHook audioHook;
    int _weight = 1;

    int weight() const { return _weight; }
    void Describe(FieldVisitor& fields);
};
using DOVWeightedAudioHookList = std::vector<DOVWeightedAudioHook>;

/// Phrases and bridges in turns, each drawn by weight, never the same one twice in a row.
class DOVMusicProvider : public KESMusicProviderBaseSO
{
public:
    DOVWeightedAudioHookList bridgeList;
    DOVWeightedAudioHookList phraseList;

    std::shared_ptr<AudioClip> GetNextSong() override;
    float GetNextVolume() override;
    bool NoSongsLeftBeforeLooping() override { return false; }
    void UnloadAllMusicClips() override;
    void Describe(FieldVisitor& fields) override;

private:
    /// `last` is the place of the piece that came last, -1 for none.
    std::shared_ptr<AudioClip> Take(const DOVWeightedAudioHookList& list, int& last);

    bool isCurrentTrackBridge = true;
    int lastBridge = -1;
    int lastPhrase = -1;
    float lastVolume = 1;
};

} // namespace vorpex
