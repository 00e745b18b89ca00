#pragma once

#include "platform/audio/AudioSource.h"
#include "platform/base/Listener.h"
#include "platform/base/Referable.h"

#include <memory>

namespace vorpex
{

class KESAudioHook;

/// One sound that plays or waits for its time. Callers may keep it, to stop it or to change its volume while
/// it plays; once it has ended, everything in it is empty.
class KESAudioRequest
{
public:
    static constexpr int INFINITE_LOOP = -1;

    Ref<KESAudioHook> requestedHook;
    Ref<AudioSource> usedAudioSource;
    int timesToPlay = 1;                   // or INFINITE_LOOP, until stopped
    float timeRemainingUntilLoopClear = 0; // seconds until looping is switched off
    Listener<> onAudioHookPlayed;
    float remainingDelay = 0; // seconds until it starts

    /// False once the sound has ended.
    bool IsActive() const { return isActive; }

private:
    friend class KESAudioManager;
    void Dispose() { *this = {}; }

    bool isActive = false;
    std::shared_ptr<const bool> hookIdentity; // tells hooks apart, also when one is gone
    std::shared_ptr<AudioClip> clip;          // what the hook held when it was played
};

} // namespace vorpex
