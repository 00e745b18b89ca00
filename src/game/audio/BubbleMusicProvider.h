// Which music suits where the player is.
#pragma once

#include "core/audio/KESMusicProvider.h"
#include "core/containers/KESWeightedList.h"
#include "framework/audio/DOVAudioHooks.h"

#include <memory>
#include <vector>

namespace vorpex
{

enum class BubbleMusicMode { GameplayNormal, GameplayChallenge, SagaMap };
VORPEX_ENUM_NAMES(BubbleMusicMode, GameplayNormal, GameplayChallenge, SagaMap);

/// Has one provider for each mode, and asks that of the current mode.
class BubbleMusicProvider : public KESMusicProviderBaseSO
{
public:
    std::shared_ptr<KESMusicProviderBaseSO> gameplayMusicProvider;
    std::shared_ptr<KESMusicProviderBaseSO> challengeLevelMusicProvider;
    std::shared_ptr<KESMusicProviderBaseSO> sagaMapMusicProvider;

    void Init();
    /// False when the mode is the present one.
    bool SetMusicProvider(BubbleMusicMode musicMode);
    const std::shared_ptr<KESMusicProviderBaseSO>& CurrentMusicProvider() const
    {
        return currentMusicProvider;
    }

    std::shared_ptr<AudioClip> GetNextSong() override;
    float GetNextVolume() override;
    bool NoSongsLeftBeforeLooping() override;
    void UnloadAllMusicClips() override;
    void Describe(FieldVisitor& fields) override;

private:
    std::shared_ptr<KESMusicProviderBaseSO> currentMusicProvider;
    BubbleMusicMode currentMusicMode = BubbleMusicMode::GameplayNormal;
};

/// A song that may begin at several places.
struct BubbleRandomStartAudioHook {
    DOVAudioHook audioHook;
    std::vector<float> startTimes; // seconds into the clip; none: the beginning
    int _weight = 1;

    int weight() const { return _weight; }
    float GetNextStartTime();
    void Describe(FieldVisitor& fields);

private:
    ShuffleBag startOrder;
};

using BubbleRandomStartAudioHookWeightedList = KESWeightedList<BubbleRandomStartAudioHook>;

/// Draws songs by weight, so that a long one doesn't always start the same way.
class BubbleMusicProviderRandomStart : public KESMusicProviderBaseSO
{
public:
    BubbleRandomStartAudioHookWeightedList musicHooks;

    /// The second at which to start the song that GetNextSong returned last.
    float GetNextStartTime();

    std::shared_ptr<AudioClip> GetNextSong() override;
    float GetNextVolume() override;
    bool NoSongsLeftBeforeLooping() override { return false; }
    void UnloadAllMusicClips() override;
    void Describe(FieldVisitor& fields) override;

private:
    BubbleRandomStartAudioHook* CurrentMusicHook();
    int currentMusicHook = -1; // index in the list; -1: none
};

} // namespace vorpex
