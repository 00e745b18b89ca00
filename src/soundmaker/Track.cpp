/*
 * Shapes and measures stereo audio, then encodes it as a WAV file. The effects, measurements and
 * encoder share `samples`: AddEcho and AddRoom lengthen it for their tails, Trim can shorten it
 * and Wrap sets its length. Order matters: a tail added after Wrap lies beyond the loop again, and
 * ToWav cuts off what exceeds 1, so the level must be settled before. The helper filters carry
 * state from sample to sample and have to be fed in time order.
 */
#include "soundmaker/Track.h"

#include <algorithm>
#include <array>
#include <cstdint>

namespace vorpex
{
namespace
{

/// Sounds again and again, each time duller and quieter.
class Comb
{
public:
    Comb(int length, float argFeedback) : line(static_cast<std::size_t>(length)), feedback(argFeedback) {}
    float Apply(float input)
    {
        // Written `line.size()` calls ago; it must be read before the new value takes its slot.
        const float output = line[place];
        // Averaging with the past takes away high tones. The weights add up to 1, so `feedback`
        // alone sets how slowly low tones die.
        dull = output * 0.7f + dull * 0.3f;
        line[place] = input + dull * feedback;
        place = (place + 1) % line.size();
        return output;
    }

private:
    std::vector<float> line;
    std::size_t place = 0;
    float feedback;
    float dull = 0;
};

/// Smears single reflections into a haze.
class Diffuser
{
public:
    explicit Diffuser(int length) : line(static_cast<std::size_t>(length)) {}
    float Apply(float input)
    {
        const float delayed = line[place];
        line[place] = input + delayed * 0.5f;
        place = (place + 1) % line.size();
        return delayed - input;
    }

private:
    std::vector<float> line;
    std::size_t place = 0;
};

/// One side of a room: lengths without common factors, so that nothing rings.
class Room
{
public:
    Room(float size, int offset)
    {
        // Feedback runs from 0.7 at size 0 to 0.98 at size 1. It has to stay below 1, or the combs
        // would not fade.
        for (const int length : {1214, 1293, 1390, 1476, 1548, 1623, 1695, 1760})
            combs.emplace_back(length + offset, 0.7f + 0.28f * size);
        for (const int length : {605, 480, 371, 245})
            diffusers.emplace_back(length + offset);
    }
    float Apply(float input)
    {
        // The combs hear the same input side by side; the diffusers then work in a chain on their
        // sum.
        float sum = 0;
        for (Comb& comb : combs)
            sum += comb.Apply(input);
        for (Diffuser& diffuser : diffusers)
            sum = diffuser.Apply(sum);
        return sum;
    }

private:
    std::vector<Comb> combs;
    std::vector<Diffuser> diffusers;
};

/// Two filters after each other weigh the frequencies as in broadcasting.
class Weighting
{
public:
    // The coefficients hold for 48,000 samples a second; another FREQUENCY would need others.
    float Apply(float input)
    {
        const float shelf =
            Run(input, {1.53512486f, -2.69169619f, 1.19839281f, -1.69065929f, 0.73248077f}, head);
        return Run(shelf, {1, -2, 1, -1.99004745f, 0.99007225f}, bass);
    }

private:
    // `c` has three factors for the input, then two for the output. `state` carries past samples
    // to the next call, so both filters of both sides need their own.
    static float Run(float input, const std::array<double, 5>& c, std::array<double, 2>& state)
    {
        const double output = c[0] * input + state[0];
        state[0] = c[1] * input - c[3] * output + state[1];
        state[1] = c[2] * input - c[4] * output;
        return static_cast<float>(output);
    }
    std::array<double, 2> head{};
    std::array<double, 2> bass{};
};

// Lowest byte first, as WAV wants it: 0x1234 in 2 bytes becomes 34 12.
void AppendNumber(std::string& bytes, std::uint32_t value, int size)
{
    for (; size > 0; --size, value >>= 8)
        bytes += static_cast<char>(value);
}

} // namespace

void Track::Drive(float decibels)
{
    // Lifts the peak to `decibels` above 1 before bending it. At 6 dB the peak goes in as about 2
    // and comes out as 0.96, while a tenth of it goes in as 0.2 and stays almost 0.2. The lower
    // bound keeps silence from dividing by zero.
    const float factor = FromDecibels(decibels) / std::max(Peak(), 1e-9f);
    for (Sample& sample : samples)
        sample = {std::tanh(sample.left * factor), std::tanh(sample.right * factor)};
}

void Track::AddEcho(float seconds, float volume)
{
    const auto delay = static_cast<std::size_t>(seconds * FREQUENCY);
    // Volume 0.5 is about -6 dB, which gives 10 passes after rounding up; a delay of 0.25 s then
    // appends 2.5 s.
    const float passes = std::min(-60 / ToDecibels(volume), 20.0f); // until a thousandth is left
    samples.resize(samples.size() + delay * static_cast<std::size_t>(std::ceil(passes)));
    // Runs forward because the earlier sample must already hold its own echoes; that is how one
    // loop yields the whole series.
    for (std::size_t i = delay; i < samples.size(); ++i) { // the sides change places
        samples[i].left += samples[i - delay].right * volume;
        samples[i].right += samples[i - delay].left * volume;
    }
}

void Track::AddRoom(float size, float volume)
{
    Room left(size, 0);
    Room right(size, 23);
    // Appends 1.5 s at size 0.5 and 4.5 s at size 1.
    samples.resize(samples.size() + static_cast<std::size_t>((0.5f + 4 * size * size) * FREQUENCY));
    for (Sample& sample : samples) {
        // Taken before either side changes, so that both rooms hear the same dry mix.
        const float input = (sample.left + sample.right) * 0.02f;
        sample.left += left.Apply(input) * volume;
        sample.right += right.Apply(input) * volume;
    }
}

void Track::Wrap(float seconds)
{
    const auto length = static_cast<std::size_t>(std::lround(seconds * FREQUENCY));
    samples.resize(std::max(samples.size(), length));
    // A long tail folds more than once: in a loop of 48,000 samples, number 100,000 lands on
    // 4,000.
    for (std::size_t i = length; i < samples.size(); ++i) {
        samples[i % length].left += samples[i].left;
        samples[i % length].right += samples[i].right;
    }
    samples.resize(length);
}

void Track::Trim()
{
    // About 57 dB below the peak. In a track of zeros nothing lies below the floor, so its length
    // stays.
    const float floor = Peak() / 700;
    while (!samples.empty() && std::abs(samples.back().left) < floor &&
           std::abs(samples.back().right) < floor)
        samples.pop_back();
    // The last 480 samples, or all of a shorter track, fade out over 10 ms. Step 0 is the very
    // last sample, which becomes exactly 0, so the end does not click.
    const std::size_t fade = std::min<std::size_t>(samples.size(), FREQUENCY / 100);
    for (std::size_t i = 0; i < fade; ++i) {
        const float level = float(i) / float(fade);
        Sample& sample = samples[samples.size() - 1 - i];
        sample = {sample.left * level, sample.right * level};
    }
}

float Track::Peak() const
{
    float peak = 0;
    for (const Sample& sample : samples)
        peak = std::max({peak, std::abs(sample.left), std::abs(sample.right)});
    return peak;
}

float Track::Loudness() const
{
    constexpr std::size_t WINDOW = FREQUENCY / 8;
    Weighting left;
    Weighting right;
    std::vector<double> power;
    double sum = 0;
    double loudest = 0;
    for (const Sample& sample : samples) {
        const float l = left.Apply(sample.left);
        const float r = right.Apply(sample.right);
        power.push_back(double(l) * l + double(r) * r);
        sum += power.back();
        // Keeps `sum` to the latest 6,000 powers: when number 6,001 arrives, the first goes out. A
        // shorter sound is still divided by 6,000 below and so counts as quieter.
        if (power.size() > WINDOW)
            sum -= power[power.size() - 1 - WINDOW];
        loudest = std::max(loudest, sum);
    }
    // The bound turns silence into about -120.7 instead of minus infinity.
    return static_cast<float>(-0.691 + 10 * std::log10(std::max(loudest / double(WINDOW), 1e-12)));
}

void Track::Amplify(float decibels)
{
    const float factor = FromDecibels(decibels);
    for (Sample& sample : samples)
        sample = {sample.left * factor, sample.right * factor};
}

std::string Track::ToWav() const
{
    const auto size = static_cast<std::uint32_t>(samples.size() * 4);
    std::string bytes = "RIFF";
    // The 36 bytes are the rest of the header: 4 for WAVE, 24 for the format chunk and 8 for the
    // head of the data chunk.
    AppendNumber(bytes, 36 + size, 4);
    bytes += "WAVEfmt ";
    AppendNumber(bytes, 16, 4);
    AppendNumber(bytes, 1, 2); // plain numbers
    AppendNumber(bytes, 2, 2); // channels
    AppendNumber(bytes, FREQUENCY, 4);
    AppendNumber(bytes, FREQUENCY * 4, 4);
    AppendNumber(bytes, 4, 2);
    AppendNumber(bytes, 16, 2);
    bytes += "data";
    AppendNumber(bytes, size, 4);
    // Without the clamp, 1.5 would scale to 49,151 and turn negative in 16 bits.
    for (const Sample& sample : samples)
        for (const float value : {sample.left, sample.right})
            AppendNumber(bytes,
                         static_cast<std::uint32_t>(std::lround(std::clamp(value, -1.0f, 1.0f) * 32767)), 2);
    return bytes;
}

} // namespace vorpex
