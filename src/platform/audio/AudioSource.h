#pragma once

#include "platform/audio/AudioClip.h"
#include "platform/scene/Component.h"

#include <cstdint>
#include <memory>

namespace vorpex
{

class Voice;

/// Plays clips. An object may carry any number of sources. Stops when it is disabled or destroyed. Every
/// change is smoothed over a few milliseconds, so nothing clicks.
class AudioSource : public Component
{
public:
    ~AudioSource() override;

    const std::shared_ptr<AudioClip>& Clip() const { return clip; }
    /// Stops the present clip, unless it is the same one.
    void SetClip(std::shared_ptr<AudioClip> argClip);
    float Volume() const { return volume; }
    void SetVolume(float argVolume); // 0 to 1
    float Pitch() const { return pitch; }
    void SetPitch(float argPitch); // 2 plays twice as fast and an octave higher
    bool IsLooping() const { return loop; }
    /// Turning the loop off during playback lets the current pass finish.
    void SetLoop(bool isLooping);
    void SetPlaysWhenStarted(bool plays) { playWhenStarted = plays; }
    /// The length of the fade-out after Stop.
    void SetFadeAfterStop(float seconds) { fadeAfterStop = seconds; }

    /// Plays from the position that was set, or from the beginning. A paused clip goes on where it was.
    void Play();
    /// Plays at a time of the audio clock. IsPlaying is true from now on.
    void PlayAt(double audioTime);
    void Pause();
    void Resume(); // nothing unless paused
    /// The next Play starts at the beginning.
    void Stop();
    bool IsPlaying() const;

    float Time() const; // seconds into the clip
    void SetTime(float seconds);
    std::int64_t SamplePosition() const;
    void SetSamplePosition(std::int64_t sample);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnStarted() override;
    void OnDisabled() override { Stop(); }

private:
    void Start(std::int64_t mixerTime);
    void Drop();

    std::shared_ptr<AudioClip> clip;
    float volume = 1;
    float pitch = 1;
    bool loop = false;
    bool playWhenStarted = true;
    bool isPaused = false;
    float fadeAfterStop = 0;
    std::int64_t startPosition = 0; // of the next Play
    std::shared_ptr<Voice> voice;   // null while nothing was started
};

} // namespace vorpex
