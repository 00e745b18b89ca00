#pragma once

#include "core/audio/KESMusicProvider.h"
#include "core/managers/KESSingletonBehaviour.h"
#include "platform/audio/AudioSource.h"
#include "platform/base/EnumNames.h"

#include <functional>
#include <memory>

namespace vorpex
{

class KESAudioSourceVolumeTweener;
class KESCountdownTimer;

/// Background music: plays songs in sequence, with fades and cross-fades.
class KESMusicManager : public KESSingletonManagerBehaviour<KESMusicManager>
{
public:
    enum class MusicState { Stopped, FadingIn, Playing, FadingOut, Paused, Previewing };

    MusicState currentState() const { return _currentState; }
    bool isPlaying() const;
    /// The player's volume setting; it multiplies each song's own volume.
    float musicVolume() const { return _musicVolume; }
    void SetMusicVolume(float volume);

    void PlayMusic(bool fadeIn = true, bool startFromBeginning = false);
    void PauseMusic(bool fadeOut = true);
    void StopMusic(bool fadeOut = true);
    /// Lets a stopped or paused song be heard for some seconds.
    void PreviewMusic(int secondsToPreview = 4);

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

    /// Takes the provider's next song; it goes to the source that is active then.
    void TakeNextSong();
    AudioSource& ActiveSource() const { return *activeMusicSource; }
    /// The effective volume of the current song.
    float PlayedVolume() const { return currentSongVolume * _musicVolume; }

    std::shared_ptr<KESMusicProviderBaseSO> musicProvider;
    std::shared_ptr<AudioClip> currentSong;
    float currentSongVolume = 1;

private:
    using Fade = std::shared_ptr<KESAudioSourceVolumeTweener>;

    void StartFade(Fade& fade, AudioSource& source, float from, float to, float seconds, float delay = 0,
                   std::function<void()> onComplete = {});
    /// Stops a running fade and returns the volume it reached; `otherwise` when none was running.
    static float TakeOver(Fade& fade, float otherwise);
    /// Jumps to the fade's end value and runs its completion callback.
    static void EndNow(Fade& fade);
    void StopPreviewTimer();
    float EndSongChange(bool fadeOut);
    void HandlePreviewEnded(bool wasStopped);
    void HandleStopped();
    void ChangeSong(float secondsLeft);

    MusicState _currentState = MusicState::Stopped;
    float fadeTime = 0.5f;         // seconds
    float previewFadeTime = 0.25f; // seconds
    float crossFadeTime = 0;       // seconds that two songs overlap
    bool loop = true;              // else the music stops after the provider's last song
    float _musicVolume = 1;

    Ref<AudioSource> musicSourceA;
    Ref<AudioSource> musicSourceB;
    Ref<AudioSource> activeMusicSource;
    bool musicSourceTransitionScheduled = false;
    Fade fadeTweener;
    Fade crossFadeInTweener;
    Fade crossFadeOutTweener;
    std::shared_ptr<KESCountdownTimer> previewFadeoutTimer;
};
VORPEX_ENUM_NAMES(KESMusicManager::MusicState, Stopped, FadingIn, Playing, FadingOut, Paused, Previewing);

} // namespace vorpex
