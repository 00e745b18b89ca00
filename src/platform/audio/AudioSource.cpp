/*
 * Plays one clip at a time by handing the mixer a voice, which both then share. Volume, pitch and
 * loop live in the source, so they outlast a voice and are copied into the next one; Start drops
 * the old voice and makes a new one. Changes to a voice the mixer knows happen under LockMixer,
 * whose mutex cannot be taken twice by one thread, so Drop, Start and IsPlaying must be called
 * without it.
 */
#include "platform/audio/AudioSource.h"

#include "platform/audio/AudioMixer.h"
#include "platform/audio/Voice.h"
#include "platform/scene/Describe.h"

#include <algorithm>
#include <cmath>

namespace vorpex
{

AudioSource::~AudioSource()
{
    Drop();
}

void AudioSource::Drop()
{
    if (!voice)
        return;
    const auto lock = LockMixer();
    voice->Stop(fadeAfterStop); // the mixer fades it out and forgets it
    voice.reset();
}

void AudioSource::SetClip(std::shared_ptr<AudioClip> argClip)
{
    if (clip == argClip)
        return;
    Stop();
    clip = std::move(argClip);
}

void AudioSource::SetVolume(float argVolume)
{
    volume = argVolume;
    const auto lock = LockMixer();
    if (voice)
        voice->SetVolume(volume);
}

void AudioSource::SetPitch(float argPitch)
{
    pitch = argPitch;
    const auto lock = LockMixer();
    if (voice)
        voice->SetPitch(pitch);
}

void AudioSource::SetLoop(bool isLooping)
{
    loop = isLooping;
    const auto lock = LockMixer();
    if (voice)
        voice->SetLoop(loop);
}

void AudioSource::Start(std::int64_t mixerTime)
{
    Drop();
    isPaused = false;
    auto reader = clip ? clip->MakeReader() : nullptr;
    if (!reader)
        return;
    // The mixer does not know this voice until AddVoice, so it can be set up without the lock.
    voice = std::make_shared<Voice>(std::move(reader), clip->Frequency(), startPosition, mixerTime);
    startPosition = 0;
    voice->SetVolume(volume);
    voice->SetPitch(pitch);
    voice->SetLoop(loop);
    const auto lock = LockMixer();
    AddVoice(voice);
}

void AudioSource::Play()
{
    if (isPaused)
        Resume();
    else
        Start(0);
}

void AudioSource::PlayAt(double audioTime)
{
    Start(std::llround(audioTime * AudioMixer::FREQUENCY));
}

void AudioSource::Pause()
{
    const auto lock = LockMixer();
    if (!voice || !voice->IsPlaying())
        return;
    voice->Pause();
    isPaused = true;
}

void AudioSource::Resume()
{
    if (!isPaused)
        return;
    isPaused = false;
    const auto lock = LockMixer();
    // The voice cannot be null here: isPaused is set only with a voice present, and Start, Stop
    // and SetSamplePosition clear it when they drop the voice.
    voice->Resume();
}

void AudioSource::Stop()
{
    Drop();
    isPaused = false;
    startPosition = 0;
}

bool AudioSource::IsPlaying() const
{
    const auto lock = LockMixer();
    return voice && voice->IsPlaying();
}

std::int64_t AudioSource::SamplePosition() const
{
    const auto lock = LockMixer();
    // Once the clip has run out this gives 0, because Start reset startPosition.
    return voice && !voice->HasEnded() ? voice->Position() : startPosition;
}

float AudioSource::Time() const
{
    return clip ? static_cast<float>(double(SamplePosition()) / clip->Frequency()) : 0.0f;
}

void AudioSource::SetTime(float seconds)
{
    if (clip)
        SetSamplePosition(std::llround(double(seconds) * clip->Frequency()));
}

void AudioSource::SetSamplePosition(std::int64_t sample)
{
    const bool wasPlaying = IsPlaying();
    const bool wasPaused = isPaused;
    const std::int64_t startTime = voice ? voice->StartTime() : 0; // may still lie ahead
    Drop();
    isPaused = false;
    startPosition = std::max<std::int64_t>(sample, 0);
    // A start time that has passed means at once, so a sounding clip jumps there, while one
    // waiting for PlayAt still begins at its time.
    if (wasPlaying || wasPaused)
        Start(startTime);
    if (wasPaused)
        Pause();
}

void AudioSource::OnStarted()
{
    // Leaves alone a clip that was played before the object started.
    if (playWhenStarted && clip && !IsPlaying())
        Play();
}

void AudioSource::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, clip, volume, pitch, loop, playWhenStarted);
}

VORPEX_COMPONENT(AudioSource);

} // namespace vorpex
