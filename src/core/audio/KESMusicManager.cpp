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

namespace
{

constexpr float changeAheadSeconds = 0.25f; // the next song is scheduled so long before it is due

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
    currentSongVolume = currentSong ? musicProvider->GetNextVolume() : 1;
    activeMusicSource->SetClip(currentSong);
}

bool KESMusicManager::isPlaying() const
{
    return _currentState == MusicState::Playing || _currentState == MusicState::FadingIn ||
           _currentState == MusicState::Previewing;
}

void KESMusicManager::SetMusicVolume(float argVolume)
{
    _musicVolume = argVolume;
    activeMusicSource->SetVolume(PlayedVolume());
}

void KESMusicManager::StartFade(Fade& argFade, AudioSource& argSource, float argFrom, float argTo,
                                float argSeconds, float argDelay, std::function<void()> argOnComplete)
{
    // The field is cleared first: the callback may start the next fade in it.
    const Listener<> onComplete(*this, [&argFade, argOnComplete = std::move(argOnComplete)] {
        argFade = nullptr;
        if (argOnComplete)
            argOnComplete();
    });
    argFade = KESAudioSourceVolumeTweener::GetPooledTween(
        argFrom, argTo, Ref<AudioSource>(argSource),
        {.duration = argSeconds, .delay = argDelay, .onComplete = onComplete});
    argFade->Start();
}

float KESMusicManager::TakeOver(Fade& argFade, float argOtherwise)
{
    if (!argFade)
        return argOtherwise;
    const AudioSource* source = argFade->Target();
    const float reached = source ? source->Volume() : argOtherwise;
    argFade->Remove(false, false);
    argFade = nullptr;
    return reached;
}

void KESMusicManager::EndNow(Fade& argFade)
{
    if (const Fade ending = argFade)
        ending->Remove(true, true);
}

void KESMusicManager::StopPreviewTimer()
{
    if (previewFadeoutTimer)
        previewFadeoutTimer->Stop();
    previewFadeoutTimer = nullptr;
}

void KESMusicManager::PlayMusic(bool argFadeIn, bool argStartFromBeginning)
{
    if (!activeMusicSource || !activeMusicSource->Clip() || _currentState == MusicState::Playing)
        return;
    AudioSource& source = *activeMusicSource;
    source.Clip()->LoadData();
    if (argStartFromBeginning)
        source.SetTime(0);

    StopPreviewTimer();
    const float startVolume = TakeOver(fadeTweener, 0);
    source.SetVolume(argFadeIn ? startVolume : PlayedVolume());
    if (!source.IsPlaying())
        source.Play(); // goes on where it was paused
    if (!argFadeIn) {
        _currentState = MusicState::Playing;
        return;
    }
    _currentState = MusicState::FadingIn;
    StartFade(fadeTweener, source, startVolume, PlayedVolume(), fadeTime, 0,
              [this] { _currentState = MusicState::Playing; });
}

float KESMusicManager::EndSongChange(bool argFadeOut)
{
    if (!crossFadeInTweener)
        return PlayedVolume();
    if (crossFadeOutTweener) {
        AudioSource* const oldSource = crossFadeOutTweener->Target();
        if (argFadeOut && oldSource) {
            const float reached = TakeOver(crossFadeOutTweener, 0);
            StartFade(crossFadeOutTweener, *oldSource, reached, 0, fadeTime);
        } else {
            EndNow(crossFadeOutTweener);
        }
    }
    return TakeOver(crossFadeInTweener, 0);
}

void KESMusicManager::PauseMusic(bool argFadeOut)
{
    if (_currentState == MusicState::Stopped || _currentState == MusicState::Paused)
        return;
    StopPreviewTimer();
    const float songVolume = EndSongChange(argFadeOut);
    if (_currentState == MusicState::FadingOut) {
        if (!argFadeOut)
            EndNow(fadeTweener);
        return;
    }

    const float startVolume = TakeOver(fadeTweener, songVolume);
    const auto pause = [this] {
        _currentState = MusicState::Paused;
        activeMusicSource->Pause();
    };
    if (!argFadeOut)
        return pause();
    _currentState = MusicState::FadingOut;
    StartFade(fadeTweener, *activeMusicSource, startVolume, 0, fadeTime, 0, pause);
}

void KESMusicManager::HandleStopped()
{
    _currentState = MusicState::Stopped;
    activeMusicSource->Stop();
    if (musicProvider)
        musicProvider->UnloadAllMusicClips();
}

void KESMusicManager::StopMusic(bool argFadeOut)
{
    if (_currentState == MusicState::Stopped)
        return;
    if (_currentState == MusicState::Paused || (_currentState == MusicState::FadingOut && !argFadeOut)) {
        EndNow(fadeTweener);
        return HandleStopped();
    }
    StopPreviewTimer();
    const float songVolume = EndSongChange(argFadeOut);
    if (_currentState == MusicState::FadingOut)
        return;

    const float startVolume = TakeOver(fadeTweener, songVolume);
    if (argFadeOut) {
        _currentState = MusicState::FadingOut;
        StartFade(fadeTweener, *activeMusicSource, startVolume, 0, fadeTime, 0, [this] { HandleStopped(); });
        return;
    }
    musicSourceA->Stop();
    musicSourceB->Stop();
    HandleStopped();
}

void KESMusicManager::PreviewMusic(int argSecondsToPreview)
{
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
    previewFadeoutTimer = std::make_shared<KESCountdownTimer>(
        previewFadeTime + float(argSecondsToPreview),
        Listener<>(*this, [this, wasStopped] { HandlePreviewEnded(wasStopped); }));
    previewFadeoutTimer->Start();
}

void KESMusicManager::HandlePreviewEnded(bool argWasStopped)
{
    AudioSource& source = *activeMusicSource;
    TakeOver(fadeTweener, 0);
    StartFade(fadeTweener, source, source.Volume(), 0, previewFadeTime, 0, [this, argWasStopped] {
        if (argWasStopped)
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
    if (secondsLeft < crossFadeTime + changeAheadSeconds)
        ChangeSong(secondsLeft);
}

void KESMusicManager::ChangeSong(float argSecondsLeft)
{
    musicSourceTransitionScheduled = true;
    const bool wasLast = !loop && musicProvider && musicProvider->NoSongsLeftBeforeLooping();
    AudioSource& oldSource = *activeMusicSource;
    activeMusicSource = activeMusicSource == musicSourceA ? musicSourceB : musicSourceA;
    AudioSource& newSource = *activeMusicSource;
    newSource.Stop();
    TakeNextSong();
    const bool isEnd = wasLast || !currentSong;

    const Listener<> onChanged(*this, [this, isEnd] {
        musicSourceTransitionScheduled = false;
        if (isEnd && _currentState == MusicState::Playing && !activeMusicSource->IsPlaying())
            _currentState = MusicState::Stopped;
    });
    std::make_shared<KESCountdownTimer>(argSecondsLeft + 0.05f, onChanged)->Start();
    if (isEnd) // the new song waits for the next PlayMusic
        return;

    const float delay = std::max(argSecondsLeft - crossFadeTime, 0.0f);
    if (crossFadeTime > 0) {
        EndNow(crossFadeOutTweener);
        StartFade(crossFadeOutTweener, oldSource, oldSource.Volume(), 0, crossFadeTime, delay);
        EndNow(crossFadeInTweener);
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

VORPEX_COMPONENT(KESMusicManager);

} // namespace vorpex
