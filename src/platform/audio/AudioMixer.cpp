#include "platform/audio/AudioMixer.h"

#include "platform/audio/Voice.h"
#include "platform/base/Log.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

namespace vorpex
{
namespace
{

/// Turns everything down while the sum is too loud, quickly down and slowly up, and rounds off what is still
/// over.
class Limiter
{
public:
    void Apply(StereoSample& sample)
    {
        const float peak = std::max(std::abs(sample.left), std::abs(sample.right));
        loudness = std::max({peak, loudness * RELEASE, 1e-6f}); // even smaller numbers would be slow
        const float wanted = loudness > KNEE ? KNEE / loudness : 1.0f;
        gain += (wanted - gain) * (wanted < gain ? ATTACK : 1.0f);
        sample = {RoundOff(sample.left * gain), RoundOff(sample.right * gain)};
    }

private:
    static float RoundOff(float value)
    {
        const float over = std::abs(value) - KNEE;
        return over <= 0 ? value : std::copysign(KNEE + (1 - KNEE) * std::tanh(over / (1 - KNEE)), value);
    }

    static constexpr float KNEE = 0.8f;
    static constexpr float RELEASE = 0.99993f; // a tenth within 0.7 s
    static constexpr float ATTACK = 0.02f;     // most of the way within 2 ms
    float loudness = 0;
    float gain = 1;
};

struct Mixer {
    std::mutex mutex;
    std::vector<std::shared_ptr<Voice>> voices;
    std::int64_t time = 0; // samples mixed so far
    Limiter limiter;

    // Of the main thread alone.
    SDL_AudioDeviceID device = 0;
    bool isPaused = false;
    double owed = 0; // part of a sample that a frame left over
};

Mixer& TheMixer()
{
    static Mixer& mixer = *new Mixer; // the loudspeaker may ask for more while the program ends
    return mixer;
}

void Mix(std::span<StereoSample> output)
{
    std::fill(output.begin(), output.end(), StereoSample{});
    Mixer& mixer = TheMixer();
    const auto lock = LockMixer();
    for (const auto& voice : mixer.voices)
        voice->MixInto(output, mixer.time);
    std::erase_if(mixer.voices, [](const auto& voice) { return voice->HasEnded(); });
    mixer.time += static_cast<std::int64_t>(output.size());
    for (StereoSample& sample : output)
        mixer.limiter.Apply(sample);
}

void OnDeviceNeedsSamples(void*, Uint8* bytes, int size)
{
    Mix({reinterpret_cast<StereoSample*>(bytes), static_cast<std::size_t>(size) / sizeof(StereoSample)});
}

} // namespace

std::unique_lock<std::mutex> LockMixer()
{
    return std::unique_lock(TheMixer().mutex);
}

void AddVoice(std::shared_ptr<Voice> voice)
{
    TheMixer().voices.push_back(std::move(voice));
}

std::int64_t MixerTime()
{
    return TheMixer().time;
}

bool AudioMixer::Open()
{
    Mixer& mixer = TheMixer();
    if (mixer.device)
        return true;
    SDL_AudioSpec wanted{};
    wanted.freq = FREQUENCY;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 512;
    wanted.callback = &OnDeviceNeedsSamples;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
        mixer.device = SDL_OpenAudioDevice(nullptr, false, &wanted, nullptr, 0);
    if (!mixer.device) {
        LogWarning(std::string("No sound: ") + SDL_GetError());
        return false;
    }
    SDL_PauseAudioDevice(mixer.device, mixer.isPaused);
    return true;
}

void AudioMixer::Close()
{
    Mixer& mixer = TheMixer();
    if (!mixer.device)
        return;
    SDL_CloseAudioDevice(mixer.device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    mixer.device = 0;
}

double AudioMixer::Time()
{
    const auto lock = LockMixer();
    return double(MixerTime()) / FREQUENCY;
}

void AudioMixer::Update(float seconds)
{
    Mixer& mixer = TheMixer();
    if (mixer.device || mixer.isPaused)
        return;
    mixer.owed += double(seconds) * FREQUENCY;
    std::array<StereoSample, 512> unheard;
    while (mixer.owed >= 1) {
        const std::size_t count = std::min(static_cast<std::size_t>(mixer.owed), unheard.size());
        Mix(std::span(unheard).first(count));
        mixer.owed -= double(count);
    }
}

void AudioMixer::SetPaused(bool isPaused)
{
    Mixer& mixer = TheMixer();
    mixer.isPaused = isPaused;
    if (mixer.device)
        SDL_PauseAudioDevice(mixer.device, isPaused);
}

void AudioMixer::Render(std::span<StereoSample> output)
{
    Mix(output);
}

} // namespace vorpex
