#include "platform/audio/AudioClip.h"

#include "platform/audio/SampleReader.h"
#include "platform/base/AssetFiles.h"
#include "platform/base/Log.h"

#include <SDL.h>
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <bit>
#include <cstring>
#include <stdexcept>
#include <utility>

namespace vorpex
{

/// Never changed once it is read, so the audio thread may use it while the clip forgets it.
struct AudioClip::Data {
    std::string decoded; // a StoredSample after the other
    std::string vorbis;  // a whole file, for clips that are decoded while they play
    std::int64_t samples = 0;
    int frequency = 0;
};

namespace
{

constexpr float FULL_SCALE = 32768;

struct StoredSample {
    std::int16_t left;
    std::int16_t right;
};

class DecodedReader : public SampleReader
{
public:
    DecodedReader(std::shared_ptr<const void> argOwner, std::string_view argBytes)
        : owner(std::move(argOwner)), bytes(argBytes), length(argBytes.size() / sizeof(StoredSample))
    {
    }
    std::size_t Read(std::span<StereoSample> samples) override
    {
        const std::size_t count = std::min(samples.size(), length - position);
        for (std::size_t i = 0; i < count; ++i, ++position) {
            StoredSample stored;
            std::memcpy(&stored, &bytes[position * sizeof stored], sizeof stored);
            samples[i] = {stored.left / FULL_SCALE, stored.right / FULL_SCALE};
        }
        return count;
    }
    void Seek(std::int64_t sample) override
    {
        position = std::min(static_cast<std::size_t>(std::max<std::int64_t>(sample, 0)), length);
    }

private:
    std::shared_ptr<const void> owner;
    std::string_view bytes;
    std::size_t length; // in samples
    std::size_t position = 0;
};

class VorbisReader : public SampleReader
{
public:
    /// Throws std::runtime_error when the bytes aren't Ogg Vorbis.
    VorbisReader(std::shared_ptr<const void> argOwner, std::string_view argBytes)
        : owner(std::move(argOwner)), bytes(argBytes)
    {
        const ov_callbacks callbacks{&ReadBytes, &SeekBytes, nullptr, &TellBytes};
        if (ov_open_callbacks(this, &stream, nullptr, 0, callbacks) != 0)
            throw std::runtime_error("it is no Ogg Vorbis file");
    }
    ~VorbisReader() override { ov_clear(&stream); }
    VorbisReader(const VorbisReader&) = delete;

    std::int64_t Samples() { return ov_pcm_total(&stream, -1); }
    int Frequency() { return static_cast<int>(ov_info(&stream, -1)->rate); }

    std::size_t Read(std::span<StereoSample> samples) override
    {
        std::size_t count = 0;
        while (count < samples.size()) {
            float** channels = nullptr;
            int section = 0;
            const long got =
                ov_read_float(&stream, &channels, static_cast<int>(samples.size() - count), &section);
            if (got == OV_HOLE) // a damaged part; what follows may be sound
                continue;
            if (got <= 0)
                break;
            const int right = ov_info(&stream, -1)->channels > 1 ? 1 : 0;
            for (long i = 0; i < got; ++i)
                samples[count++] = {channels[0][i], channels[right][i]};
        }
        return count;
    }
    void Seek(std::int64_t sample) override
    {
        ov_pcm_seek(&stream, std::clamp<std::int64_t>(sample, 0, std::max<std::int64_t>(Samples() - 1, 0)));
    }

private:
    static std::size_t ReadBytes(void* target, std::size_t size, std::size_t count, void* source)
    {
        auto& reader = *static_cast<VorbisReader*>(source);
        const std::size_t length = std::min(size * count, reader.bytes.size() - reader.place);
        std::memcpy(target, reader.bytes.data() + reader.place, length);
        reader.place += length;
        return length / std::max<std::size_t>(size, 1);
    }
    static int SeekBytes(void* source, ogg_int64_t offset, int origin)
    {
        auto& reader = *static_cast<VorbisReader*>(source);
        const auto size = static_cast<ogg_int64_t>(reader.bytes.size());
        if (origin == SEEK_CUR)
            offset += static_cast<ogg_int64_t>(reader.place);
        else if (origin == SEEK_END)
            offset += size;
        if (offset < 0 || offset > size)
            return -1;
        reader.place = static_cast<std::size_t>(offset);
        return 0;
    }
    static long TellBytes(void* source)
    {
        return static_cast<long>(static_cast<VorbisReader*>(source)->place);
    }

    std::shared_ptr<const void> owner;
    std::string_view bytes;
    std::size_t place = 0;
    OggVorbis_File stream{};
};

struct SdlFree {
    void operator()(Uint8* bytes) const { SDL_FreeWAV(bytes); }
};

constexpr std::size_t PLAIN_HEADER_SIZE = 44;

/// The frequency of a whole WAV that has nothing but the shortest header and 16-bit stereo; else 0.
int FrequencyOfPlainWav(std::string_view file)
{
    using namespace std::string_view_literals;
    if (std::endian::native != std::endian::little || file.size() <= PLAIN_HEADER_SIZE)
        return 0;
    const auto numberAt = [file](std::size_t place) {
        std::int32_t number = 0;
        std::memcpy(&number, &file[place], sizeof number);
        return number;
    };
    constexpr auto TWO_CHANNELS_OF_INTEGERS = "WAVEfmt \x10\0\0\0\x01\0\x02\0"sv;
    constexpr auto SIXTEEN_BITS_THEN_DATA = "\x04\0\x10\0data"sv;
    const bool isPlain = file.starts_with("RIFF") && file.substr(8).starts_with(TWO_CHANNELS_OF_INTEGERS) &&
                         file.substr(32).starts_with(SIXTEEN_BITS_THEN_DATA) &&
                         std::cmp_equal(numberAt(40), file.size() - PLAIN_HEADER_SIZE);
    return isPlain ? std::max(numberAt(24), 0) : 0;
}

/// 16-bit stereo from any WAV that there is.
std::string DecodeWav(std::string file, int& frequency)
{
    // Our own sounds stay in the file's buffer. They are read in the frame that plays them, and the two
    // copies below can take 8 ms of page faults.
    frequency = FrequencyOfPlainWav(file);
    if (frequency > 0) {
        file.erase(0, PLAIN_HEADER_SIZE);
        return file;
    }

    SDL_AudioSpec format{};
    Uint8* bytes = nullptr;
    Uint32 size = 0;
    if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1, &format, &bytes,
                        &size))
        throw std::runtime_error(SDL_GetError());
    const std::unique_ptr<Uint8, SdlFree> owner(bytes);
    frequency = format.freq;

    SDL_AudioCVT conversion;
    if (SDL_BuildAudioCVT(&conversion, format.format, format.channels, format.freq, AUDIO_S16SYS, 2,
                          format.freq) < 0)
        throw std::runtime_error(SDL_GetError());
    std::string values(std::size_t(size) * static_cast<std::size_t>(conversion.len_mult), '\0');
    std::memcpy(values.data(), bytes, size);
    conversion.buf = reinterpret_cast<Uint8*>(values.data());
    conversion.len = static_cast<int>(size);
    conversion.len_cvt = conversion.len;
    if (conversion.needed && SDL_ConvertAudio(&conversion) != 0)
        throw std::runtime_error(SDL_GetError());
    values.resize(static_cast<std::size_t>(conversion.len_cvt));
    return values;
}

} // namespace

std::shared_ptr<const AudioClip::Data> AudioClip::ReadData(const Path& argFile)
{
    std::string bytes = ReadFileOrThrow(argFile);
    auto data = std::make_shared<Data>();
    if (argFile.extension() == ".wav") {
        data->decoded = DecodeWav(std::move(bytes), data->frequency);
        data->samples = static_cast<std::int64_t>(data->decoded.size() / sizeof(StoredSample));
    } else {
        data->vorbis = std::move(bytes);
        VorbisReader reader(nullptr, data->vorbis);
        data->samples = reader.Samples();
        data->frequency = reader.Frequency();
    }
    return data;
}

AudioClip::AudioClip(const std::string& pathInSounds)
{
    for (const char* extension : {".wav", ".ogg"})
        if (const auto found = FindAssetFile("sounds/" + pathInSounds + extension); found && file.empty())
            file = *found;
    if (file.empty())
        throw std::runtime_error("there is no sounds/" + pathInSounds + ".wav or .ogg");
}

AudioClip::~AudioClip() = default;

std::int64_t AudioClip::Samples()
{
    if (samples < 0)
        LoadData();
    return std::max<std::int64_t>(samples, 0);
}

int AudioClip::Frequency()
{
    if (samples < 0)
        LoadData();
    return frequency;
}

bool AudioClip::LoadData()
{
    if (data)
        return true;
    try {
        data = ReadData(file);
        samples = data->samples;
        frequency = data->frequency;
        loadState = LoadState::Loaded;
        return true;
    } catch (const std::runtime_error& error) {
        if (loadState != LoadState::Failed)
            LogError("Can't load " + file.string() + ": " + error.what());
        loadState = LoadState::Failed;
        return false;
    }
}

void AudioClip::UnloadData()
{
    data.reset();
    loadState = LoadState::Unloaded;
}

std::unique_ptr<SampleReader> AudioClip::MakeReader()
{
    if (!LoadData())
        return nullptr;
    if (!data->vorbis.empty())
        return std::make_unique<VorbisReader>(data, data->vorbis);
    return std::make_unique<DecodedReader>(data, data->decoded);
}

static const RegisterAssetLoader<AudioClip> registration("sound", [](const std::string& path) {
    return std::make_shared<AudioClip>(path);
});

} // namespace vorpex
