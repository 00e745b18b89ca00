#pragma once

#include "core/audio/KESAudioHook.h"
#include "core/containers/KESPool.h"
#include "core/managers/KESSingletonBehaviour.h"

#include <functional>
#include <memory>
#include <vector>

namespace vorpex
{

/// Plays sound effects, with delays, repeats and limits on simultaneous instances.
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
    Request PlayAudioHook(KESAudioHook* hook, Listener<> onPlayed = {}, float delay = 0, int timesToPlay = 1);
    /// The same for the set's next hook. Starts are kept apart by the set's minimum delay.
    Request PlayAudioHookSet(KESAudioHookSet* set, Listener<> onPlayed = {}, float delay = 0,
                             int timesToPlay = 1);
    Request PlayNextRandomAudioHook(KESAudioHookArray& hooks, bool reshuffleOnRestart = true,
                                    Listener<> onPlayed = {}, float delay = 0, int timesToPlay = 1);

    bool CanPlayAudioHook(const KESAudioHook* hook) const;
    bool CanPlayFromAudioHookSet(const KESAudioHookSet* set) const;
    float GetCurrentMinimumDelayForAudioHookSet(const KESAudioHookSet* set) const;

    void PreloadAudioHook(KESAudioHook* hook, bool loadIfSoundDisabled = false);
    void UnloadAudioHook(KESAudioHook* hook);

    /// Does nothing for a request that has ended.
    void StopRequest(const Request& request, bool callComplete = true);
    void StopRequestsForAudioHook(const KESAudioHook* hook, bool callComplete = true);
    void StopAllAudio(bool callComplete = true);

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

    void DoPlayRequest(KESAudioRequest& request);
    void UpdateRequest(const Request& request, float seconds);
    /// Takes the request by value, since its holder may drop it in the callback.
    void OnRequestCompleted(Request request, bool callComplete);
    void StopRequests(bool callComplete, const std::function<bool(const KESAudioRequest&)>& matches);
    void UnloadIdleHooks(float seconds);
    bool HasRequests(const HookIdentity& hook) const;

    float audioUnloadTimeoutDuration = 5; // seconds
    KESPool<Ref<AudioSource>> audioSourcePool;
    std::vector<Request> requestsToAdd; // since the last update
    std::vector<Request> activeRequests;
    std::vector<IdleHook> pendingTimeouts;
};

} // namespace vorpex
