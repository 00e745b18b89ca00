/*
 * Hands sounds over to the audio manager and picks which hook of a group comes next. Where there
 * is no manager, the Play methods call the callback at once, whatever the delay, and return null,
 * so that a waiting caller can carry on. The choice is made among the hooks' addresses, and each
 * set or array keeps its own place in the order between plays.
 */
#include "core/audio/KESAudioHook.h"

#include "core/audio/KESAudioManager.h"
#include "platform/scene/Describe.h"

namespace vorpex
{
namespace
{

/// Bags and cyclers hand out copies, but a hook is known by its address.
std::vector<KESAudioHook*> PlacesOf(std::vector<KESAudioHook>& hooks)
{
    // Taken afresh for each choice, as adding or removing hooks can move the others in memory.
    std::vector<KESAudioHook*> places;
    for (KESAudioHook& hook : hooks)
        places.push_back(&hook);
    return places;
}

KESAudioHook* SelectRandom(std::vector<KESAudioHook>& hooks, ShuffleBag& order, bool reshuffleOnRestart)
{
    return order.GetNextRandomElement(PlacesOf(hooks), reshuffleOnRestart ? ShuffleBag::OnRestart::Reshuffle
                                                                          : ShuffleBag::OnRestart::KeepOrder);
}

} // namespace

std::shared_ptr<KESAudioRequest> KESAudioHook::Play(Listener<> onPlayed, float delay, int timesToPlay)
{
    if (KESAudioManager::instance)
        return KESAudioManager::instance->PlayAudioHook(this, onPlayed, delay, timesToPlay);
    onPlayed();
    return nullptr;
}

void KESAudioHook::Preload(bool loadIfSoundDisabled)
{
    if (KESAudioManager::instance)
        KESAudioManager::instance->PreloadAudioHook(this, loadIfSoundDisabled);
}

// Goes through the virtual clip(), so a subclass can supply another clip than _clip.
void KESAudioHook::LoadClip() const
{
    if (clip())
        clip()->LoadData();
}

bool KESAudioHook::IsClipLoaded() const
{
    return clip() && clip()->GetLoadState() == AudioClip::LoadState::Loaded;
}

void KESAudioHook::UnloadClip() const
{
    if (clip())
        clip()->UnloadData();
}

void KESAudioHook::Describe(FieldVisitor& fields)
{
    // Spelled out, because the keys in the data lack the members' underscore.
    fields("clip", _clip);
    fields("volume", _volume);
    fields("pitchShift", _pitchShift);
    fields("maxInstances", _maxInstances);
    VORPEX_FIELDS(fields, keepInMemory);
}

void KESAudioHook::OnLoaded()
{
    // So a hook can't be silenced with a volume of 0, while 0.01 stays as it is.
    if (_volume == 0) // not set
        _volume = 1;
}

KESAudioHook* KESAudioHookSet::SelectNextElement()
{
    // With a single hook there is nothing to choose, and neither the bag nor the cycler moves on.
    if (audioHooks.size() == 1)
        return &audioHooks.front();
    switch (playMode) {
    // Both random modes draw from the same bag and differ only in what they ask of it on a
    // restart.
    case KESAudioHookSetPlayMode::Random:
        return SelectRandom(audioHooks, randomOrder, false);
    case KESAudioHookSetPlayMode::RandomNoRepeat:
        return SelectRandom(audioHooks, randomOrder, true);
    case KESAudioHookSetPlayMode::Sequence:
        break;
    }
    return sequence.GetNextElement(PlacesOf(audioHooks));
}

void KESAudioHookSet::ResetPlaySequence()
{
    // Resets both, because playMode is public and can change between plays.
    randomOrder.ResetGetNextRandomElement();
    sequence.ResetGetNextElement();
}

std::shared_ptr<KESAudioRequest> KESAudioHookSet::Play(Listener<> onPlayed, float delay, int timesToPlay)
{
    if (KESAudioManager::instance)
        return KESAudioManager::instance->PlayAudioHookSet(this, onPlayed, delay, timesToPlay);
    onPlayed();
    return nullptr;
}

void KESAudioHookSet::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, playMode, maxInstances, minDelayBetweenInstances, audioHooks);
}

KESAudioHook* KESAudioHookArray::SelectNextRandom(bool reshuffleOnRestart)
{
    return SelectRandom(hooks, randomOrder, reshuffleOnRestart);
}

std::shared_ptr<KESAudioRequest>
KESAudioHookArray::PlayNextRandom(bool reshuffleOnRestart, Listener<> onPlayed, float delay, int timesToPlay)
{
    if (KESAudioManager::instance)
        return KESAudioManager::instance->PlayNextRandomAudioHook(*this, reshuffleOnRestart, onPlayed, delay,
                                                                  timesToPlay);
    onPlayed();
    return nullptr;
}

void KESAudioHookArray::PreloadAll(bool loadIfSoundDisabled)
{
    // Each hook asks the manager itself, so without one nothing is loaded.
    for (KESAudioHook& hook : hooks)
        hook.Preload(loadIfSoundDisabled);
}

} // namespace vorpex
