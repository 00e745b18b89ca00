/*
 * Plays hooks on pooled audio sources, with one request object for each sound. A new request waits
 * in requestsToAdd, though it may already be heard, and the next DoUpdate moves it to
 * activeRequests. From then on each update counts down its delay and repeats, until its source
 * falls silent or someone stops it. Both ways end in OnRequestCompleted, which calls the callback
 * if asked to, gives the source back and may start the countdown after which the clip is unloaded.
 */
#include "core/audio/KESAudioManager.h"

#include "core/containers/KESLogger.h"
#include "platform/audio/AudioMixer.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(KESAudioManager);

namespace
{

using Request = KESAudioManager::Request;

int CountRequests(const std::vector<Request>& requests, const KESAudioHook& hook)
{
    return static_cast<int>(std::count_if(requests.begin(), requests.end(), [&](const Request& request) {
        return request->requestedHook == &hook;
    }));
}

// Only hooks are compared, so a sound started through its hook counts for the set too. Two
// requests for one hook and one for another make 3.
int CountRequests(const std::vector<Request>& requests, const KESAudioHookSet& set)
{
    int count = 0;
    for (const KESAudioHook& hook : set.audioHooks)
        count += CountRequests(requests, hook);
    return count;
}

// A source serves one request after another, so nothing of the last one may stay on it.
void CleanSource(const Ref<AudioSource>& source)
{
    source->Stop();
    source->SetClip(nullptr);
    source->SetVolume(1);
    source->SetPitch(1);
    source->SetLoop(false);
}

} // namespace

void KESAudioManager::OnCreated()
{
    KESSingletonManagerBehaviour::OnCreated();
    audioSourcePool.Init(
        [this] {
            auto& source = Object().AddComponent<AudioSource>();
            source.SetPlaysWhenStarted(false);
            return Ref<AudioSource>(source);
        },
        [this](const Ref<AudioSource>& source) { Object().RemoveComponent(*source); }, &CleanSource,
        &CleanSource);
}

Request KESAudioManager::PlayAudioHook(KESAudioHook* hook, Listener<> onPlayed, float delay, int timesToPlay)
{
    if (!isAudioEnabled() || !CanPlayAudioHook(hook)) {
        onPlayed();
        return nullptr;
    }
    // The hook is about to play again; a countdown left running could unload its clip in the
    // middle.
    std::erase_if(pendingTimeouts, [&](const IdleHook& idle) { return idle.hookIdentity == hook->Life(); });

    const auto request = std::make_shared<KESAudioRequest>();
    request->isActive = true;
    request->requestedHook = Ref<KESAudioHook>(hook);
    // Can outlast the hook. While this pointer is held its address can't be reused, so a newer
    // hook isn't mistaken for this one.
    request->hookIdentity = hook->Life();
    request->clip = hook->clip();
    request->usedAudioSource = audioSourcePool.Fetch();
    request->timesToPlay = timesToPlay;
    request->onAudioHookPlayed = std::move(onPlayed);
    request->remainingDelay = delay;
    requestsToAdd.push_back(request);
    if (delay <= 0)
        DoPlayRequest(*request);
    return request;
}

Request KESAudioManager::PlayAudioHookSet(KESAudioHookSet* set, Listener<> onPlayed, float delay,
                                          int timesToPlay)
{
    // Asked before choosing, so a refusal here doesn't use up a turn in the set's order.
    if (!isAudioEnabled() || !CanPlayFromAudioHookSet(set)) {
        onPlayed();
        return nullptr;
    }
    // The larger of the two, not their sum: a delay of 1 with a gap of 0.3 stays 1.
    const float soonest = std::max(delay, GetCurrentMinimumDelayForAudioHookSet(set));
    return PlayAudioHook(set->SelectNextElement(), std::move(onPlayed), soonest, timesToPlay);
}

Request KESAudioManager::PlayNextRandomAudioHook(KESAudioHookArray& hooks, bool reshuffleOnRestart,
                                                 Listener<> onPlayed, float delay, int timesToPlay)
{
    // The hook is drawn first, so even a refused play uses up a turn. The null from an empty array
    // is refused like any other.
    return PlayAudioHook(hooks.SelectNextRandom(reshuffleOnRestart), std::move(onPlayed), delay, timesToPlay);
}

bool KESAudioManager::CanPlayAudioHook(const KESAudioHook* hook) const
{
    if (!hook || !hook->clip())
        return false;
    // Both lists count, because requests made since the last update aren't active yet. With a
    // limit of 2, one in each list is enough to refuse.
    return !hook->limitInstances() ||
           CountRequests(activeRequests, *hook) + CountRequests(requestsToAdd, *hook) < hook->maxInstances();
}

bool KESAudioManager::CanPlayFromAudioHookSet(const KESAudioHookSet* set) const
{
    if (!set || set->audioHooks.empty())
        return false;
    return !set->limitInstances() ||
           CountRequests(activeRequests, *set) + CountRequests(requestsToAdd, *set) < set->maxInstances;
}

float KESAudioManager::GetCurrentMinimumDelayForAudioHookSet(const KESAudioHookSet* set) const
{
    if (!set || set->minDelayBetweenInstances <= 0)
        return 0;
    // Each waiting request takes a gap of its own. With a gap of 0.1, three plays in one frame on
    // a silent set start after 0, 0.1 and 0.2 seconds.
    if (const int count = CountRequests(requestsToAdd, *set); count > 0)
        return set->minDelayBetweenInstances * float(count);

    // Begins at the full gap, so that the result is 0 when nothing plays. With a gap of 0.5 and
    // the latest sound at 0.2, 0.3 seconds are left.
    float latestPosition = set->minDelayBetweenInstances; // of the sound that began last
    for (const Request& request : activeRequests)
        for (const KESAudioHook& hook : set->audioHooks)
            if (request->requestedHook == &hook && request->usedAudioSource)
                latestPosition = std::min(latestPosition, request->usedAudioSource->Time());
    return std::max(set->minDelayBetweenInstances - latestPosition, 0.0f);
}

void KESAudioManager::PreloadAudioHook(KESAudioHook* hook, bool loadIfSoundDisabled)
{
    if (hook && (isAudioEnabled() || loadIfSoundDisabled))
        hook->LoadClip();
}

void KESAudioManager::UnloadAudioHook(KESAudioHook* hook)
{
    if (hook)
        hook->UnloadClip();
}

void KESAudioManager::DoPlayRequest(KESAudioRequest& request)
{
    AudioSource& source = *request.usedAudioSource;
    const KESAudioHook& hook = *request.requestedHook;
    const float delay = std::max(request.remainingDelay, 0.0f);
    source.SetClip(request.clip);
    // The source knows no count, so several passes are a loop that UpdateRequest switches off in
    // time.
    source.SetLoop(request.timesToPlay == KESAudioRequest::INFINITE_LOOP || request.timesToPlay > 1);
    source.SetVolume(hook.volume());
    source.SetPitch(hook.pitch());
    if (request.timesToPlay > 1) {
        // In the middle of the last pass, so that a late frame can't add another.
        const float passSeconds = request.clip->Length() / hook.pitch();
        // A clip of 2 seconds, played 3 times at pitch 1 without delay, gives 2 * 2.5 = 5, inside
        // the last pass from 4 to 6.
        request.timeRemainingUntilLoopClear = delay + passSeconds * (float(request.timesToPlay) - 0.5f);
    }
    if (delay > 0)
        source.PlayAt(AudioMixer::Time() + double(delay));
    else
        source.Play();
    // Marks the request as started; otherwise UpdateRequest would start it again.
    request.remainingDelay = 0;
}

void KESAudioManager::DoUpdate(const KESTimeVals& timeVals)
{
    UnloadIdleHooks(timeVals.deltaRealTime);

    // Ending a request only marks it inactive. It leaves the list here, before the loop below.
    std::erase_if(activeRequests, [](const Request& request) { return !request->isActive; });
    for (Request& request : requestsToAdd)
        if (request->isActive)
            activeRequests.push_back(std::move(request));
    requestsToAdd.clear();

    for (const Request& request : std::vector(activeRequests)) {
        try {
            UpdateRequest(request, timeVals.deltaRealTime);
        } catch (const std::exception& error) {
            KESLogger::LogError(error.what());
            // A request that fails ends without its callback, and the others go on.
            OnRequestCompleted(request, false);
        }
    }
}

void KESAudioManager::UpdateRequest(const Request& request, float seconds)
{
    KESAudioRequest& sound = *request;
    // The callback of an earlier request may have stopped this one during the same update.
    if (!sound.isActive)
        return;
    if (sound.remainingDelay > 0) {
        sound.remainingDelay -= seconds;
        // A delay of 2 seconds is counted down in frames to 0.5 or less. The rest is left to the
        // mixer's clock, so a slow frame in that time doesn't shift the start.
        if (sound.remainingDelay > DELAYED_AUDIO_SCHEDULE_TIME)
            return;
        DoPlayRequest(sound);
    }
    if (sound.timesToPlay == KESAudioRequest::INFINITE_LOOP)
        return;
    if (sound.timesToPlay > 1) {
        sound.timeRemainingUntilLoopClear -= seconds;
        if (sound.timeRemainingUntilLoopClear <= 0) {
            sound.usedAudioSource->SetLoop(false);
            // Keeps later updates out of this branch, so that they wait for the source to finish
            // its pass.
            sound.timesToPlay = 0;
        }
    } else if (!sound.usedAudioSource->IsPlaying()) {
        OnRequestCompleted(request, true);
    }
}

void KESAudioManager::OnRequestCompleted(Request request, bool callComplete)
{
    if (!request || !request->isActive)
        return;
    request->isActive = false; // the callback may try to stop it
    if (callComplete) {
        try {
            request->onAudioHookPlayed();
        } catch (const std::exception& error) {
            KESLogger::LogError(error.what());
        }
    }
    // Copied before Dispose, since the source, clip and identity are still needed below.
    const KESAudioRequest ended = *request;
    request->Dispose();
    audioSourcePool.Return(ended.usedAudioSource);
    const bool staysInMemory = ended.requestedHook && ended.requestedHook->keepInMemory;
    // Another request for the hook, perhaps one that the callback has just made, keeps the clip
    // loaded.
    if (!staysInMemory && !HasRequests(ended.hookIdentity))
        pendingTimeouts.push_back({ended.hookIdentity, ended.clip, 0});
}

bool KESAudioManager::HasRequests(const HookIdentity& hook) const
{
    const auto isOfHook = [&](const Request& request) { return request->hookIdentity == hook; };
    return std::any_of(activeRequests.begin(), activeRequests.end(), isOfHook) ||
           std::any_of(requestsToAdd.begin(), requestsToAdd.end(), isOfHook);
}

void KESAudioManager::UnloadIdleHooks(float seconds)
{
    std::erase_if(pendingTimeouts, [&](IdleHook& idle) {
        idle.seconds += seconds;
        if (idle.seconds <= audioUnloadTimeoutDuration)
            return false;
        // The entry holds the clip itself, so this works even when the hook is gone.
        idle.clip->UnloadData();
        return true;
    });
}

void KESAudioManager::StopRequest(const Request& request, bool callComplete)
{
    OnRequestCompleted(request, callComplete); // its source falls silent as it returns to the pool
}

void KESAudioManager::StopRequests(bool callComplete,
                                   const std::function<bool(const KESAudioRequest&)>& matches)
{
    std::vector<Request> stopped; // callbacks may play others
    for (const auto* requests : {&requestsToAdd, &activeRequests})
        std::copy_if(requests->begin(), requests->end(), std::back_inserter(stopped),
                     [&](const Request& request) { return matches(*request); });
    // What a callback starts during this loop isn't in the copy and plays on.
    for (const Request& request : stopped)
        StopRequest(request, callComplete);
}

void KESAudioManager::StopRequestsForAudioHook(const KESAudioHook* hook, bool callComplete)
{
    // The test for null keeps a null hook from matching requests whose own hook is gone.
    StopRequests(callComplete,
                 [&](const KESAudioRequest& request) { return hook && request.requestedHook == hook; });
}

void KESAudioManager::StopAllAudio(bool callComplete)
{
    // Delayed requests that haven't started yet end as well.
    StopRequests(callComplete, [](const KESAudioRequest&) { return true; });
}

void KESAudioManager::Describe(FieldVisitor& fields)
{
    KESSingletonManagerBehaviour::Describe(fields);
    VORPEX_FIELDS(fields, audioUnloadTimeoutDuration);
}

} // namespace vorpex
