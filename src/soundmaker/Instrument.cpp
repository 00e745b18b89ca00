/*
 * Turns a note into samples. Instrument::FromJson reads the layers through LayerReader, which
 * refuses mistakes, and Play hands each layer to PlayLayer. That runs the layer's voices one after
 * another, each a wave sent through up to three filters, shapes them with Envelope and adds them
 * to the track. The voices' random numbers come from the seed passed down, so the same note and
 * seed give the same samples.
 */
#include "soundmaker/Instrument.h"

#include "platform/base/Geometry.h"
#include "platform/base/Numbers.h"
#include "platform/base/Random.h"

#include <algorithm>
#include <numbers>
#include <stdexcept>

namespace vorpex
{
namespace
{

constexpr float TAU = 2 * std::numbers::pi_v<float>;
constexpr float FADE_TO_NOTHING = 6.9f; // e^-6.9 is a thousandth

/// Takes away what lies above, below or beside a frequency. The form keeps its sound while that moves.
class Filter
{
public:
    enum class Keep { Below, Around, Above };
    explicit Filter(Keep argKeep) : keep(argKeep) {}

    // Only Around uses the octaves: one octave gives k = 1.414 - 0.707 = 0.707, and a wider band a
    // larger k. The other two forms take the square root of 2, which passes the kept side without
    // a bump at the edge. The tangent grows without bound towards half of Track::FREQUENCY, hence
    // the cap on hertz.
    void Tune(float hertz, float octaves)
    {
        g = std::tan(std::numbers::pi_v<float> * std::min(hertz, 20'000.0f) / Track::FREQUENCY);
        k = keep == Keep::Around ? std::pow(2.0f, octaves / 2) - std::pow(2.0f, -octaves / 2) : 1.4142f;
    }
    // A state variable filter: low, band and high come from the same two integrators, whose memory
    // is first and second. The line for high solves the feedback loop within the sample instead of
    // using the previous output, which keeps it steady while Tune moves g.
    float Apply(float input)
    {
        const float high = (input - (k + g) * first - second) / (1 + g * (k + g));
        const float band = g * high + first;
        const float low = g * band + second;
        first = g * high + band;
        second = g * band + low;
        // The factor k brings the band to full level at its middle, whatever its width.
        return keep == Keep::Below ? low : keep == Keep::Above ? high : k * band;
    }

private:
    Keep keep;
    float g = 0;
    float k = 1;
    float first = 0;
    float second = 0;
};

/// Rounds off the saw's jump, which would otherwise squeak at high notes.
float SawCorrection(float phase, float step)
{
    if (phase < step) {
        const float t = phase / step;
        return t + t - t * t - 1;
    }
    if (phase > 1 - step) {
        const float t = (phase - 1) / step;
        return t * t + t + t + 1;
    }
    return 0;
}

/// One of a layer's voices.
class Voice
{
public:
    // Keeps a reference to the layer, which must outlive the voice.
    Voice(const Layer& argLayer, float argCents, std::uint64_t seed)
        : layer(argLayer), cents(argCents), random(seed)
    {
        if (argLayer.voices > 1) // voices that start together would beat
            phase = random.Range(0.0f, 1.0f);
    }

    /// The pitch is looked at anew now and then, which is cheaper and just as smooth.
    void Tune(float notePitch, float time)
    {
        // The vibrato swells over the first half second instead of starting at full width.
        const float wave = layer.vibrato * std::sin(TAU * 5 * time) * std::min(time * 2, 1.0f);
        const float pitch = notePitch + layer.pitch + layer.bend.At(time) + wave + cents / 100;
        // The part of a cycle that one sample covers. Pitch 69 gives 440 hertz, and 81, twelve
        // semitones higher, gives 880.
        step = 440 * std::exp2((pitch - 69) / 12) / Track::FREQUENCY;
        shine = layer.shine * std::exp(-FADE_TO_NOTHING * time / layer.shineDecay);
        // A slide's from decides whether the filter exists at all, here and in Next alike, so one
        // that starts at 0 stays off even if it leads elsewhere.
        if (layer.lowpass.from > 0)
            low.Tune(layer.lowpass.At(time), 0);
        if (layer.band.from > 0)
            band.Tune(layer.band.At(time), layer.bandWidth);
        if (layer.highpass > 0)
            high.Tune(layer.highpass, 0);
    }

    float Next()
    {
        phase += step;
        // Keeps the phase from 0 to below 1, as the triangle and the saw need. Taking the floor
        // also copes with steps of more than a whole cycle.
        phase -= std::floor(phase);
        shinePhase += step * layer.shineRatio;
        shinePhase -= std::floor(shinePhase);
        float value = Wave();
        if (layer.lowpass.from > 0)
            value = low.Apply(value);
        if (layer.band.from > 0)
            value = band.Apply(value);
        if (layer.highpass > 0)
            value = high.Apply(value);
        return value;
    }

private:
    float Wave()
    {
        switch (layer.wave) {
        case Layer::Wave::Sine:
            // The second wave shifts the phase of the first by up to shine radians; with a shine
            // of 0 a plain sine remains. The other waves ignore it.
            return std::sin(TAU * phase + shine * std::sin(TAU * shinePhase));
        case Layer::Wave::Triangle:
            return 1 - 4 * std::abs(phase - 0.5f);
        case Layer::Wave::Saw:
            return 2 * phase - 1 - SawCorrection(phase, step);
        case Layer::Wave::Noise:
            return random.Range(-1.0f, 1.0f);
        }
        return 0;
    }

    const Layer& layer;
    float cents;
    Random random;
    float phase = 0;
    float shinePhase = 0;
    float step = 0;
    float shine = 0;
    Filter low{Filter::Keep::Below};
    Filter band{Filter::Keep::Around};
    Filter high{Filter::Keep::Above};
};

// The attack rises along half a cosine, without a corner at either end. With a decay, the level
// then falls to a thousandth in that time and the note's length plays no part: after half of it,
// e^-3.45 or about 0.03 is left. Without one, the level holds until noteLength and falls over the
// release.
float Envelope(const Layer& layer, float time, float noteLength)
{
    float level = 1;
    if (time < layer.attack)
        level = 0.5f - 0.5f * std::cos(std::numbers::pi_v<float> * time / layer.attack);
    if (layer.decay > 0)
        return level * std::exp(-FADE_TO_NOTHING * std::max(time - layer.attack, 0.0f) / layer.decay);
    return level * std::exp(-FADE_TO_NOTHING * std::max(time - noteLength, 0.0f) / layer.release);
}

void PlayLayer(const Layer& layer, const Note& note, std::uint64_t seed, Track& track)
{
    // Long enough for Envelope to reach a thousandth, so that the cut at the end isn't heard.
    const float seconds = layer.attack + (layer.decay > 0 ? layer.decay : note.length + layer.release);
    const auto start = static_cast<std::size_t>((note.start + layer.delay) * Track::FREQUENCY);
    const auto count = static_cast<std::size_t>(seconds * Track::FREQUENCY);
    // Voices out of step add up by power, not by height: four at half the height sound about as
    // loud as one.
    const float volume = FromDecibels(note.volume + layer.volume) / std::sqrt(float(layer.voices));
    for (int i = 0; i < layer.voices; ++i) {
        // Runs evenly from -1 to 1. Three voices get -1, 0 and 1, which at a detune of 8 means -4,
        // 0 and 4 cents. A single voice stays in the middle, which also avoids dividing by zero.
        const float side = layer.voices > 1 ? 2 * float(i) / float(layer.voices - 1) - 1 : 0.0f;
        const float place = std::clamp(note.pan + layer.pan + 0.8f * side, -1.0f, 1.0f);
        // From 0 at the left to a quarter turn at the right, so the squares of both sides always
        // add up to the same power. In the middle, cosine and sine are 0.707, and the root of 2
        // makes both sides exactly the volume.
        const float angle = (place + 1) * std::numbers::pi_v<float> / 4;
        const float left = volume * std::cos(angle) * std::numbers::sqrt2_v<float>;
        const float right = volume * std::sin(angle) * std::numbers::sqrt2_v<float>;
        Voice voice(layer, side * layer.detune / 2, seed + static_cast<std::uint64_t>(i) * 7919);
        for (std::size_t k = 0; k < count; ++k) {
            const float time = float(k) / Track::FREQUENCY;
            // True for the first sample too, so the voice is tuned before it sounds.
            if (k % 16 == 0)
                voice.Tune(note.pitch, time);
            const float value = voice.Next() * Envelope(layer, time, note.length);
            track.Add(start + k, {value * left, value * right});
        }
    }
}

/// Reads one layer's members and refuses unknown ones.
class LayerReader
{
public:
    LayerReader(const Json& argJson, std::string argPlace) : json(argJson), place(std::move(argPlace)) {}

    Layer Read()
    {
        const JsonObject* members = json.AsObject();
        if (!members)
            throw std::runtime_error(place + " must be an object.");
        // Members that the file leaves out keep the defaults of Layer.
        Layer layer;
        for (const auto& [name, value] : *members)
            Take(name, value, layer);
        return layer;
    }

private:
    void Take(const std::string& name, const Json& value, Layer& layer)
    {
        const struct {
            const char* name;
            float Layer::* field;
        } numbers[] = {
            {"pitch", &Layer::pitch},         {"vibrato", &Layer::vibrato},
            {"volume", &Layer::volume},       {"delay", &Layer::delay},
            {"attack", &Layer::attack},       {"decay", &Layer::decay},
            {"release", &Layer::release},     {"shineRatio", &Layer::shineRatio},
            {"shine", &Layer::shine},         {"shineDecay", &Layer::shineDecay},
            {"bandWidth", &Layer::bandWidth}, {"highpass", &Layer::highpass},
            {"detune", &Layer::detune},       {"pan", &Layer::pan},
        };
        const struct {
            const char* name;
            Slide Layer::* field;
        } slides[] = {{"bend", &Layer::bend}, {"lowpass", &Layer::lowpass}, {"band", &Layer::band}};

        for (const auto& number : numbers)
            if (name == number.name)
                return static_cast<void>(layer.*number.field = Number(name, value));
        for (const auto& slide : slides)
            if (name == slide.name)
                return static_cast<void>(layer.*slide.field = ReadSlide(name, value));
        if (name == "voices")
            layer.voices = std::clamp(value.IntOr(1), 1, 16);
        else if (name == "wave")
            layer.wave = ReadWave(value.TextOr(""));
        else
            throw std::runtime_error(place + ": unknown member \"" + name + "\".");
    }
    float Number(const std::string& name, const Json& value) const
    {
        if (!value.IsNumber())
            throw std::runtime_error(place + "." + name + " must be a number.");
        return value.FloatOr(0);
    }
    /// One number, or [from, to, seconds].
    Slide ReadSlide(const std::string& name, const Json& value) const
    {
        const JsonArray* parts = value.AsArray();
        if (!parts) {
            const float steady = Number(name, value);
            // A steady value fills from as well, because Voice takes a filter whose from is 0 as
            // absent.
            return {steady, steady, 0};
        }
        if (parts->size() != 3)
            throw std::runtime_error(place + "." + name + " must be a number or [from, to, seconds].");
        return {Number(name, (*parts)[0]), Number(name, (*parts)[1]), Number(name, (*parts)[2])};
    }
    Layer::Wave ReadWave(const std::string& name) const
    {
        const std::pair<const char*, Layer::Wave> waves[] = {{"sine", Layer::Wave::Sine},
                                                             {"triangle", Layer::Wave::Triangle},
                                                             {"saw", Layer::Wave::Saw},
                                                             {"noise", Layer::Wave::Noise}};
        for (const auto& [known, wave] : waves)
            if (name == known)
                return wave;
        throw std::runtime_error(place + ": there is no wave \"" + name + "\".");
    }

    const Json& json;
    std::string place;
};

} // namespace

float Slide::At(float time) const
{
    if (seconds <= 0 || time >= seconds)
        return to;
    // Squared, so the value moves fast at first and settles gently: from 12 to 0 in one second, it
    // is at 3 after half of it.
    const float left = 1 - time / seconds;
    return to + (from - to) * left * left;
}

Instrument Instrument::FromJson(const Json& json, const std::string& place)
{
    const JsonArray* layers = json.AsArray();
    if (!layers || layers->empty())
        throw std::runtime_error(place + " must be a list of layers.");
    Instrument instrument;
    for (std::size_t i = 0; i < layers->size(); ++i)
        instrument.layers.push_back(LayerReader((*layers)[i], place + "[" + std::to_string(i) + "]").Read());
    return instrument;
}

void Instrument::Play(const Note& note, std::uint64_t seed, Track& track) const
{
    // Each layer gets a seed of its own, else two noise layers would draw the same noise.
    for (std::size_t i = 0; i < layers.size(); ++i)
        PlayLayer(layers[i], note, seed + i * 104'729, track);
}

float PitchOf(const std::string& name, const std::string& place)
{
    // A letter's place is its distance from C in semitones; the gaps are the black keys. A space
    // would be found too and is refused below.
    constexpr std::string_view LETTERS = "C D EF G A B";
    const std::size_t letter = name.empty() ? std::string_view::npos : LETTERS.find(name[0]);
    const std::size_t signs = name.find_first_of("#b", 1) == 1 ? 1 : 0;
    const auto octave = ParseInt(name.size() > 1 + signs ? std::string_view(name).substr(1 + signs) : "");
    if (letter == std::string_view::npos || name[0] == ' ' || !octave)
        throw std::runtime_error(place + ": \"" + name + "\" is no note.");
    const int sign = signs == 0 ? 0 : name[1] == '#' ? 1 : -1;
    // A4 gives 12 * 5 + 9 = 69, and Bb2 gives 12 * 3 + 11 - 1 = 46.
    return float(12 * (*octave + 1) + static_cast<int>(letter) + sign);
}

} // namespace vorpex
