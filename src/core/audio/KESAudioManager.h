// Plays sound effects, with delays, repeats and limits on simultaneous instances.
#pragma once

#include "core/audio/KESAudioHook.h"
#include "core/containers/KESPool.h"
#include "core/managers/KESSingletonBehaviour.h"

#include <functional>
#include <memory>
#include <vector>

namespace vorpex
{

class KESAudioManager : public KESSingletonManagerBehaviour<KESAudioManager>
{
public:
    using Request = std::shared_ptr<KESAudioRequest>;
    /// Seconds ahead that a delayed sound is scheduled.
    static constexpr float DELAYED_AUDIO_SCHEDULE_TIME = 0.5f;

    /// Subclasses answer from the player's settings.
    virtual bool isAudioEnabled() const { return true; }

    /// Returns null when sound is off, the hook has no clip or it has reached its instance limit. The
    /// callback is then called at once, so that nobody waits for it.
    Request PlayAudioHook(KESAudioHook* argHook, Listener<> argOnPlayed = {}, float argDelay = 0,
                          int argTimesToPlay = 1);
    /// The same for the set's next hook. Starts are kept apart by the set's minimum delay.
    Request PlayAudioHookSet(KESAudioHookSet* argSet, Listener<> argOnPlayed = {}, float argDelay = 0,
                             int argTimesToPlay = 1);
    Request PlayNextRandomAudioHook(KESAudioHookArray& argHooks, bool argReshuffleOnRestart = true,
                                    Listener<> argOnPlayed = {}, float argDelay = 0, int argTimesToPlay = 1);

    bool CanPlayAudioHook(const KESAudioHook* argHook) const;
    bool CanPlayFromAudioHookSet(const KESAudioHookSet* argSet) const;
    float GetCurrentMinimumDelayForAudioHookSet(const KESAudioHookSet* argSet) const;

    void PreloadAudioHook(KESAudioHook* argHook, bool argLoadIfSoundDisabled = false);
    void UnloadAudioHook(KESAudioHook* argHook);

    /// Does nothing for a request that has ended.
    void StopRequest(const Request& argRequest, bool argCallComplete = true);
    void StopRequestsForAudioHook(const KESAudioHook* argHook, bool argCallComplete = true);
    void StopAllAudio(bool argCallComplete = true);

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals& timeVals) override;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    using HookIdentity = std::shared_ptr<const bool>;
    /// A hook that has stopped playing and waits for its samples to be unloaded.
    struct IdleHook {
        HookIdentity hookIdentity;
        std::shared_ptr<AudioClip> clip;
        float seconds;
    };

    void DoPlayRequest(KESAudioRequest& argRequest);
    void UpdateRequest(const Request& argRequest, float argSeconds);
    /// Takes the request by value, since its holder may drop it in the callback.
    void OnRequestCompleted(Request argRequest, bool argCallComplete);
    void StopRequests(bool argCallComplete, const std::function<bool(const KESAudioRequest&)>& argMatches);
    void UnloadIdleHooks(float argSeconds);
    bool HasRequests(const HookIdentity& argHook) const;

    float audioUnloadTimeoutDuration = 5; // seconds
    KESPool<Ref<AudioSource>> audioSourcePool;
    std::vector<Request> requestsToAdd; // since the last update
    std::vector<Request> activeRequests;
    std::vector<IdleHook> pendingTimeouts;
};

} // namespace vorpex
