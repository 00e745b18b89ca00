/*
 * Plays the provider's songs one after another on two audio sources that swap roles, so one song
 * can end while the next begins. TakeNextSong loads the active source, and PlayMusic, PauseMusic,
 * StopMusic and PreviewMusic then move the state and fade the volume; where a pause or stop fades
 * out, the fade's callback completes the change. While the state is Playing, DoUpdate watches the
 * time left and calls ChangeSong shortly before the end. A fade lives in one of three fields, and
 * a running one is taken over or ended before its field is used again.
 */
#include "core/audio/KESMusicManager.h"

#include "core/containers/KESLogger.h"
#include "core/time/KESTimers.h"
#include "core/tween/ValueTweeners.h"
#include "platform/audio/AudioMixer.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(KESMusicManager);

namespace
{

constexpr float CHANGE_AHEAD_SECONDS = 0.25f; // the next song is scheduled so long before it is due

// Counts in samples: at 44100 Hz, a clip of 441000 samples at position 396900 has 1 second left. A
// source that isn't playing gives 0, which makes DoUpdate change the song at once.
float SecondsLeft(const AudioSource& source)
{
    const auto& clip = source.Clip();
    return clip && source.IsPlaying()
               ? float(clip->Samples() - source.SamplePosition()) / float(clip->Frequency())
               : 0;
}

} // namespace

void KESMusicManager::OnCreated()
{
    KESSingletonManagerBehaviour::OnCreated();
    for (Ref<AudioSource>* source : {&musicSourceA, &musicSourceB}) {
        if (!*source)
            *source = Ref<AudioSource>(Object().AddComponent<AudioSource>());
        (*source)->SetPlaysWhenStarted(false);
        (*source)->SetFadeAfterStop(fadeTime); // or the next song would cut this one off
    }
    // DoFirstUpdate and the public methods go through this reference, so it must be set before
    // them. A missing provider is only logged; the source then has no clip and PlayMusic returns
    // early.
    activeMusicSource = musicSourceA;
    if (!musicProvider)
        KESLogger::LogError("KESMusicManager: No music provider set. You must set a music provider!");
}

void KESMusicManager::DoFirstUpdate()
{
    TakeNextSong();
    activeMusicSource->SetVolume(PlayedVolume());
}

void KESMusicManager::TakeNextSong()
{
    currentSong = musicProvider ? musicProvider->GetNextSong() : nullptr;
    // Must follow GetNextSong, because the provider answers for the song it returned last.
    currentSongVolume = currentSong ? musicProvider->GetNextVolume() : 1;
    activeMusicSource->SetClip(currentSong);
}

bool KESMusicManager::isPlaying() const
{
    return _currentState == MusicState::Playing || _currentState == MusicState::FadingIn ||
           _currentState == MusicState::Previewing;
}

void KESMusicManager::SetMusicVolume(float volume)
{
    _musicVolume = volume;
    // A song volume of 0.5 with a setting of 0.8 gives 0.4.
    activeMusicSource->SetVolume(PlayedVolume());
}

// The callback keeps a reference to `fade`, not a copy, so callers must pass a member of this
// object and never a local variable.
void KESMusicManager::StartFade(Fade& fade, AudioSource& source, float from, float to, float seconds,
                                float delay, std::function<void()> onComplete)
{
    // The field is cleared first: the callback may start the next fade in it.
    const Listener<> finish(*this, [&fade, onComplete = std::move(onComplete)] {
        fade = nullptr;
        if (onComplete)
            onComplete();
    });
    fade = KESAudioSourceVolumeTweener::GetPooledTween(
        from, to, Ref<AudioSource>(source), {.duration = seconds, .delay = delay, .onComplete = finish});
    fade->Start();
}

float KESMusicManager::TakeOver(Fade& fade, float otherwise)
{
    if (!fade)
        return otherwise;
    const AudioSource* source = fade->Target();
    const float reached = source ? source->Volume() : otherwise;
    fade->Remove();
    fade = nullptr;
    return reached;
}

void KESMusicManager::EndNow(Fade& fade)
{
    // The copy keeps the tween alive while its completion callback clears the field.
    if (const Fade ending = fade)
        ending->Remove(TweenedValue::JumpsToItsEnd, OnComplete::IsCalled);
}

void KESMusicManager::StopPreviewTimer()
{
    if (previewFadeoutTimer)
        previewFadeoutTimer->Stop();
    previewFadeoutTimer = nullptr;
}

void KESMusicManager::PlayMusic(bool fadeIn, bool startFromBeginning)
{
    if (!activeMusicSource || !activeMusicSource->Clip() || _currentState == MusicState::Playing)
        return;
    AudioSource& source = *activeMusicSource;
    source.Clip()->LoadData();
    if (startFromBeginning)
        source.SetTime(0);

    StopPreviewTimer();
    // A song caught while fading out rises again from the volume it had reached, without a jump;
    // with no fade running it starts at 0.
    const float startVolume = TakeOver(fadeTweener, 0);
    source.SetVolume(fadeIn ? startVolume : PlayedVolume());
    if (!source.IsPlaying())
        source.Play(); // goes on where it was paused
    if (!fadeIn) {
        _currentState = MusicState::Playing;
        return;
    }
    _currentState = MusicState::FadingIn;
    StartFade(fadeTweener, source, startVolume, PlayedVolume(), fadeTime, 0,
              [this] { _currentState = MusicState::Playing; });
}

// Settles a running cross-fade before a pause or stop and returns the volume the incoming song has
// reached, or its full volume if there is no cross-fade. The outgoing song either fades to silence
// from where it is or jumps to its end.
float KESMusicManager::EndSongChange(bool fadeOut)
{
    if (!crossFadeInTweener)
        return PlayedVolume();
    if (crossFadeOutTweener) {
        AudioSource* const oldSource = crossFadeOutTweener->Target();
        if (fadeOut && oldSource) {
            const float reached = TakeOver(crossFadeOutTweener, 0);
            StartFade(crossFadeOutTweener, *oldSource, reached, 0, fadeTime);
        } else {
            EndNow(crossFadeOutTweener);
        }
    }
    return TakeOver(crossFadeInTweener, 0);
}

void KESMusicManager::PauseMusic(bool fadeOut)
{
    if (_currentState == MusicState::Stopped || _currentState == MusicState::Paused)
        return;
    StopPreviewTimer();
    const float songVolume = EndSongChange(fadeOut);
    // The fade already under way has its own callback, so it is left to finish, or jumped to its
    // end if the pause must be immediate.
    if (_currentState == MusicState::FadingOut) {
        if (!fadeOut)
            EndNow(fadeTweener);
        return;
    }

    // A running fade-in knows the real volume; songVolume counts only when there is none.
    const float startVolume = TakeOver(fadeTweener, songVolume);
    const auto pause = [this] {
        _currentState = MusicState::Paused;
        activeMusicSource->Pause();
    };
    if (!fadeOut)
        return pause();
    _currentState = MusicState::FadingOut;
    StartFade(fadeTweener, *activeMusicSource, startVolume, 0, fadeTime, 0, pause);
}

void KESMusicManager::HandleStopped()
{
    // Also runs as a fade's callback. Clip data is unloaded here, which is why PlayMusic calls
    // LoadData before it plays.
    _currentState = MusicState::Stopped;
    activeMusicSource->Stop();
    if (musicProvider)
        musicProvider->UnloadAllMusicClips();
}

void KESMusicManager::StopMusic(bool fadeOut)
{
    if (_currentState == MusicState::Stopped)
        return;
    // A paused song is silent and needs no fade. For a fade-out cut short, EndNow runs that fade's
    // callback first, and HandleStopped then sets the final state.
    if (_currentState == MusicState::Paused || (_currentState == MusicState::FadingOut && !fadeOut)) {
        EndNow(fadeTweener);
        return HandleStopped();
    }
    StopPreviewTimer();
    const float songVolume = EndSongChange(fadeOut);
    if (_currentState == MusicState::FadingOut)
        return;

    const float startVolume = TakeOver(fadeTweener, songVolume);
    if (fadeOut) {
        _currentState = MusicState::FadingOut;
        StartFade(fadeTweener, *activeMusicSource, startVolume, 0, fadeTime, 0, [this] { HandleStopped(); });
        return;
    }
    // Both sources are stopped, since the outgoing song may still be playing on the inactive one.
    musicSourceA->Stop();
    musicSourceB->Stop();
    HandleStopped();
}

void KESMusicManager::PreviewMusic(int secondsToPreview)
{
    // Read before the state becomes Previewing, because the end of the preview depends on it: a
    // stopped song is stopped again, while a paused or fading one ends up paused.
    const bool wasStopped = _currentState == MusicState::Stopped;
    if (!wasStopped && _currentState != MusicState::FadingOut && _currentState != MusicState::Paused) {
        KESLogger::LogError("Cannot preview music unless music has been stopped or paused");
        return;
    }
    if (!currentSong)
        return;
    AudioSource& source = *activeMusicSource;
    const float startVolume = TakeOver(fadeTweener, 0);
    source.SetVolume(startVolume);
    if (wasStopped)
        source.SetClip(currentSong);
    if (!source.IsPlaying())
        source.Play();
    _currentState = MusicState::Previewing;
    StartFade(fadeTweener, source, startVolume, PlayedVolume(), previewFadeTime);

    StopPreviewTimer();
    // The fade-in is added to the time: 4 seconds with a fade of 0.25 make 4.25, after which the
    // fade-out begins.
    previewFadeoutTimer = std::make_shared<KESCountdownTimer>(
        previewFadeTime + float(secondsToPreview),
        Listener<>(*this, [this, wasStopped] { HandlePreviewEnded(wasStopped); }));
    previewFadeoutTimer->Start();
}

void KESMusicManager::HandlePreviewEnded(bool wasStopped)
{
    AudioSource& source = *activeMusicSource;
    // The returned volume isn't needed, as the next line reads it from the source; the call
    // removes a fade that might still be running.
    TakeOver(fadeTweener, 0);
    StartFade(fadeTweener, source, source.Volume(), 0, previewFadeTime, 0, [this, wasStopped] {
        if (wasStopped)
            return HandleStopped();
        _currentState = MusicState::Paused;
        activeMusicSource->Pause();
    });
}

void KESMusicManager::DoUpdate(const KESTimeVals&)
{
    if (_currentState != MusicState::Playing || musicSourceTransitionScheduled)
        return;
    const float secondsLeft = SecondsLeft(*activeMusicSource);
    if (secondsLeft < crossFadeTime + CHANGE_AHEAD_SECONDS)
        ChangeSong(secondsLeft);
}

void KESMusicManager::ChangeSong(float secondsLeft)
{
    musicSourceTransitionScheduled = true;
    // Must be asked before TakeNextSong, which advances the provider. With three songs in
    // sequence, the count is 3 during the last one and falls to 1 once the first is taken again.
    const bool wasLast = !loop && musicProvider && musicProvider->NoSongsLeftBeforeLooping();
    AudioSource& oldSource = *activeMusicSource;
    activeMusicSource = activeMusicSource == musicSourceA ? musicSourceB : musicSourceA;
    AudioSource& newSource = *activeMusicSource;
    newSource.Stop();
    TakeNextSong();
    const bool isEnd = wasLast || !currentSong;

    // The state is checked again when the timer fires, as a pause or stop may have come in
    // between. Until then the flag keeps DoUpdate from starting a second change.
    const Listener<> onChanged(*this, [this, isEnd] {
        musicSourceTransitionScheduled = false;
        if (isEnd && _currentState == MusicState::Playing && !activeMusicSource->IsPlaying())
            _currentState = MusicState::Stopped;
    });
    std::make_shared<KESCountdownTimer>(secondsLeft + 0.05f, onChanged)->Start();
    if (isEnd) // the new song waits for the next PlayMusic
        return;

    // With 2.2 seconds left and a cross-fade of 2, both fades wait 0.2 seconds and finish as the
    // old song ends. Without a cross-fade, 0.2 seconds left simply delays the new song by 0.2.
    const float delay = std::max(secondsLeft - crossFadeTime, 0.0f);
    if (crossFadeTime > 0) {
        // An earlier fade must end first, or its callback would later clear the field that holds
        // the new one.
        EndNow(crossFadeOutTweener);
        StartFade(crossFadeOutTweener, oldSource, oldSource.Volume(), 0, crossFadeTime, delay);
        EndNow(crossFadeInTweener);
        // The fade starts only after the delay, so the source is silenced beforehand.
        newSource.SetVolume(0);
        StartFade(crossFadeInTweener, newSource, 0, PlayedVolume(), crossFadeTime, delay);
    } else {
        newSource.SetVolume(PlayedVolume());
    }
    newSource.PlayAt(AudioMixer::Time() + double(delay));
}

void KESMusicManager::Describe(FieldVisitor& fields)
{
    KESSingletonManagerBehaviour::Describe(fields);
    VORPEX_FIELDS(fields, musicProvider, fadeTime, previewFadeTime, crossFadeTime, loop, musicSourceA,
                  musicSourceB);
}

} // namespace vorpex
