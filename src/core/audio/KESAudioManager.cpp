#include "core/audio/KESAudioManager.h"

#include "core/containers/KESLogger.h"
#include "platform/audio/AudioMixer.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>

namespace vorpex
{

namespace
{

using Request = KESAudioManager::Request;

int CountRequests(const std::vector<Request>& requests, const KESAudioHook& hook)
{
    return static_cast<int>(std::count_if(requests.begin(), requests.end(), [&](const Request& request) {
        return request->requestedHook == &hook;
    }));
}

int CountRequests(const std::vector<Request>& requests, const KESAudioHookSet& set)
{
    int count = 0;
    for (const KESAudioHook& hook : set.audioHooks)
        count += CountRequests(requests, hook);
    return count;
}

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

Request KESAudioManager::PlayAudioHook(KESAudioHook* argHook, Listener<> argOnPlayed, float argDelay,
                                       int argTimesToPlay)
{
    if (!isAudioEnabled() || !CanPlayAudioHook(argHook)) {
        argOnPlayed();
        return nullptr;
    }
    std::erase_if(pendingTimeouts,
                  [&](const IdleHook& idle) { return idle.hookIdentity == argHook->Life(); });

    const auto request = std::make_shared<KESAudioRequest>();
    request->isActive = true;
    request->requestedHook = Ref<KESAudioHook>(argHook);
    request->hookIdentity = argHook->Life();
    request->clip = argHook->clip();
    request->usedAudioSource = audioSourcePool.Fetch();
    request->timesToPlay = argTimesToPlay;
    request->onAudioHookPlayed = std::move(argOnPlayed);
    request->remainingDelay = argDelay;
    requestsToAdd.push_back(request);
    if (argDelay <= 0)
        DoPlayRequest(*request);
    return request;
}

Request KESAudioManager::PlayAudioHookSet(KESAudioHookSet* argSet, Listener<> argOnPlayed, float argDelay,
                                          int argTimesToPlay)
{
    if (!isAudioEnabled() || !CanPlayFromAudioHookSet(argSet)) {
        argOnPlayed();
        return nullptr;
    }
    const float delay = std::max(argDelay, GetCurrentMinimumDelayForAudioHookSet(argSet));
    return PlayAudioHook(argSet->SelectNextElement(), std::move(argOnPlayed), delay, argTimesToPlay);
}

Request KESAudioManager::PlayNextRandomAudioHook(KESAudioHookArray& argHooks, bool argReshuffleOnRestart,
                                                 Listener<> argOnPlayed, float argDelay, int argTimesToPlay)
{
    return PlayAudioHook(argHooks.SelectNextRandom(argReshuffleOnRestart), std::move(argOnPlayed), argDelay,
                         argTimesToPlay);
}

bool KESAudioManager::CanPlayAudioHook(const KESAudioHook* argHook) const
{
    if (!argHook || !argHook->clip())
        return false;
    return !argHook->limitInstances() ||
           CountRequests(activeRequests, *argHook) + CountRequests(requestsToAdd, *argHook) <
               argHook->maxInstances();
}

bool KESAudioManager::CanPlayFromAudioHookSet(const KESAudioHookSet* argSet) const
{
    if (!argSet || argSet->audioHooks.empty())
        return false;
    return !argSet->limitInstances() ||
           CountRequests(activeRequests, *argSet) + CountRequests(requestsToAdd, *argSet) <
               argSet->maxInstances;
}

float KESAudioManager::GetCurrentMinimumDelayForAudioHookSet(const KESAudioHookSet* argSet) const
{
    if (!argSet || argSet->minDelayBetweenInstances <= 0)
        return 0;
    if (const int count = CountRequests(requestsToAdd, *argSet); count > 0)
        return argSet->minDelayBetweenInstances * float(count);

    float latestPosition = argSet->minDelayBetweenInstances; // of the sound that began last
    for (const Request& request : activeRequests)
        for (const KESAudioHook& hook : argSet->audioHooks)
            if (request->requestedHook == &hook && request->usedAudioSource)
                latestPosition = std::min(latestPosition, request->usedAudioSource->Time());
    return std::max(argSet->minDelayBetweenInstances - latestPosition, 0.0f);
}

void KESAudioManager::PreloadAudioHook(KESAudioHook* argHook, bool argLoadIfSoundDisabled)
{
    if (argHook && (isAudioEnabled() || argLoadIfSoundDisabled))
        argHook->LoadClip();
}

void KESAudioManager::UnloadAudioHook(KESAudioHook* argHook)
{
    if (argHook)
        argHook->UnloadClip();
}

void KESAudioManager::DoPlayRequest(KESAudioRequest& argRequest)
{
    AudioSource& source = *argRequest.usedAudioSource;
    const KESAudioHook& hook = *argRequest.requestedHook;
    const float delay = std::max(argRequest.remainingDelay, 0.0f);
    source.SetClip(argRequest.clip);
    source.SetLoop(argRequest.timesToPlay == KESAudioRequest::INFINITE_LOOP || argRequest.timesToPlay > 1);
    source.SetVolume(hook.volume());
    source.SetPitch(hook.pitch());
    if (argRequest.timesToPlay > 1) {
        // In the middle of the last pass, so that a late frame can't add another.
        const float passSeconds = argRequest.clip->Length() / hook.pitch();
        argRequest.timeRemainingUntilLoopClear = delay + passSeconds * (float(argRequest.timesToPlay) - 0.5f);
    }
    if (delay > 0)
        source.PlayAt(AudioMixer::Time() + double(delay));
    else
        source.Play();
    argRequest.remainingDelay = 0;
}

void KESAudioManager::DoUpdate(const KESTimeVals& timeVals)
{
    UnloadIdleHooks(timeVals.deltaRealTime);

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
            OnRequestCompleted(request, false);
        }
    }
}

void KESAudioManager::UpdateRequest(const Request& argRequest, float argSeconds)
{
    KESAudioRequest& request = *argRequest;
    if (!request.isActive)
        return;
    if (request.remainingDelay > 0) {
        request.remainingDelay -= argSeconds;
        if (request.remainingDelay > DELAYED_AUDIO_SCHEDULE_TIME)
            return;
        DoPlayRequest(request);
    }
    if (request.timesToPlay == KESAudioRequest::INFINITE_LOOP)
        return;
    if (request.timesToPlay > 1) {
        request.timeRemainingUntilLoopClear -= argSeconds;
        if (request.timeRemainingUntilLoopClear <= 0) {
            request.usedAudioSource->SetLoop(false);
            request.timesToPlay = 0;
        }
    } else if (!request.usedAudioSource->IsPlaying()) {
        OnRequestCompleted(argRequest, true);
    }
}

void KESAudioManager::OnRequestCompleted(Request argRequest, bool argCallComplete)
{
    if (!argRequest || !argRequest->isActive)
        return;
    argRequest->isActive = false; // the callback may try to stop it
    if (argCallComplete) {
        try {
            argRequest->onAudioHookPlayed();
        } catch (const std::exception& error) {
            KESLogger::LogError(error.what());
        }
    }
    const KESAudioRequest ended = *argRequest;
    argRequest->Dispose();
    audioSourcePool.Return(ended.usedAudioSource);
    const bool staysInMemory = ended.requestedHook && ended.requestedHook->keepInMemory;
    if (!staysInMemory && !HasRequests(ended.hookIdentity))
        pendingTimeouts.push_back({ended.hookIdentity, ended.clip, 0});
}

bool KESAudioManager::HasRequests(const HookIdentity& argHook) const
{
    const auto isOfHook = [&](const Request& request) { return request->hookIdentity == argHook; };
    return std::any_of(activeRequests.begin(), activeRequests.end(), isOfHook) ||
           std::any_of(requestsToAdd.begin(), requestsToAdd.end(), isOfHook);
}

void KESAudioManager::UnloadIdleHooks(float argSeconds)
{
    std::erase_if(pendingTimeouts, [&](IdleHook& idle) {
        idle.seconds += argSeconds;
        if (idle.seconds <= audioUnloadTimeoutDuration)
            return false;
        idle.clip->UnloadData();
        return true;
    });
}

void KESAudioManager::StopRequest(const Request& argRequest, bool argCallComplete)
{
    OnRequestCompleted(argRequest, argCallComplete); // its source falls silent as it returns to the pool
}

void KESAudioManager::StopRequests(bool argCallComplete,
                                   const std::function<bool(const KESAudioRequest&)>& argMatches)
{
    std::vector<Request> stopped; // callbacks may play others
    for (const auto* requests : {&requestsToAdd, &activeRequests})
        std::copy_if(requests->begin(), requests->end(), std::back_inserter(stopped),
                     [&](const Request& request) { return argMatches(*request); });
    for (const Request& request : stopped)
        StopRequest(request, argCallComplete);
}

void KESAudioManager::StopRequestsForAudioHook(const KESAudioHook* argHook, bool argCallComplete)
{
    StopRequests(argCallComplete,
                 [&](const KESAudioRequest& request) { return argHook && request.requestedHook == argHook; });
}

void KESAudioManager::StopAllAudio(bool argCallComplete)
{
    StopRequests(argCallComplete, [](const KESAudioRequest&) { return true; });
}

void KESAudioManager::Describe(FieldVisitor& fields)
{
    KESSingletonManagerBehaviour::Describe(fields);
    VORPEX_FIELDS(fields, audioUnloadTimeoutDuration);
}

VORPEX_COMPONENT(KESAudioManager);

} // namespace vorpex
