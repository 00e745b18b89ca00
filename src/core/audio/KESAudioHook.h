// Sounds as designers set them.
#pragma once

#include "core/audio/KESAudioRequest.h"
#include "core/containers/ArrayExtensions.h"
#include "platform/audio/AudioClip.h"
#include "platform/base/EnumNames.h"

#include <memory>
#include <vector>

namespace vorpex
{

class FieldVisitor;

/// A clip with the way it is played: `{ "clip": "bubbles/launch", "volume": 0.8 }`.
class KESAudioHook : public Referable
{
public:
    KESAudioHook() = default;
    explicit KESAudioHook(std::shared_ptr<AudioClip> clip, bool argKeepInMemory = false)
        : keepInMemory(argKeepInMemory), _clip(std::move(clip))
    {
    }

    virtual std::shared_ptr<AudioClip> clip() const { return _clip; }
    float volume() const { return _volume; }
    float pitch() const { return 1 + _pitchShift; }
    int maxInstances() const { return _maxInstances; }
    bool limitInstances() const { return _maxInstances > 0; }
    /// When false, the clip's samples are unloaded a few seconds after it last played.
    bool keepInMemory = false;

    /// Returns null when the sound is refused or there is no audio manager; the callback has then been called
    /// already.
    std::shared_ptr<KESAudioRequest> Play(Listener<> onPlayed = {}, float delay = 0, int timesToPlay = 1);
    void Preload(bool loadIfSoundDisabled = false);
    void LoadClip() const;
    bool IsClipLoaded() const;
    void UnloadClip() const;

    void Describe(FieldVisitor& fields);
    void OnLoaded();

private:
    std::shared_ptr<AudioClip> _clip;
    float _volume = 1;
    float _pitchShift = 0;
    int _maxInstances = 0; // at the same time; 0 for any number
};

enum class KESAudioHookSetPlayMode { Random, RandomNoRepeat, Sequence };
VORPEX_ENUM_NAMES(KESAudioHookSetPlayMode, Random, RandomNoRepeat, Sequence);

/// Several sounds for one occasion.
class KESAudioHookSet
{
public:
    KESAudioHookSetPlayMode playMode = KESAudioHookSetPlayMode::Random;
    int maxInstances = 0;               // of all its sounds together, at the same time; 0 for any number
    float minDelayBetweenInstances = 0; // seconds between the starts of any two
    std::vector<KESAudioHook> audioHooks;

    bool limitInstances() const { return maxInstances > 0; }
    KESAudioHook& operator[](std::size_t index) { return audioHooks.at(index); }

    /// Null for an empty set.
    KESAudioHook* SelectNextElement();
    void ResetPlaySequence();
    std::shared_ptr<KESAudioRequest> Play(Listener<> onPlayed = {}, float delay = 0, int timesToPlay = 1);

    void Describe(FieldVisitor& fields);

private:
    ShuffleBag randomOrder;
    ListCycler sequence;
};

/// Hooks that take turns in random order.
class KESAudioHookArray
{
public:
    std::vector<KESAudioHook> hooks;

    KESAudioHook& operator[](std::size_t index) { return hooks.at(index); }
    /// Null for an empty array.
    KESAudioHook* SelectNextRandom(bool reshuffleOnRestart = true);
    std::shared_ptr<KESAudioRequest> PlayNextRandom(bool reshuffleOnRestart = true, Listener<> onPlayed = {},
                                                    float delay = 0, int timesToPlay = 1);
    void PreloadAll(bool loadIfSoundDisabled = false);
    std::vector<KESAudioHook>& AsList() { return hooks; }

private:
    ShuffleBag randomOrder;
};

} // namespace vorpex
