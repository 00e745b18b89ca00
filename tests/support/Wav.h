// Sounds made by tests.
#pragma once

#include <cmath>
#include <cstdint>
#include <functional>
#include <string>

namespace vorpex
{

// Gives the lowest bytes of the value, lowest first, as WAV stores its numbers: Bytes(36, 4) is
// 0x24 and three zero bytes.
inline std::string Bytes(std::uint32_t value, int count)
{
    std::string bytes;
    for (; count > 0; --count, value >>= 8)
        bytes += static_cast<char>(value);
    return bytes;
}

/// A mono 16-bit WAV of a curve from -1 to 1.
inline std::string Wav(int numSamples, const std::function<float(int)>& curve, int rate = 48'000)
{
    std::string data;
    // A curve value of -1 becomes -32767, stored as 01 80. Values well beyond the range wrap
    // around, as just two bytes are kept.
    for (int i = 0; i < numSamples; ++i)
        data += Bytes(static_cast<std::uint32_t>(static_cast<int>(std::lround(curve(i) * 32767))), 2);
    const auto size = static_cast<std::uint32_t>(data.size());
    const auto bytesPerSecond = static_cast<std::uint32_t>(rate * 2);
    // 36 counts what follows the size field before the samples: 4 for "WAVE", 24 for the format
    // chunk and 8 for the head of "data".
    return "RIFF" + Bytes(36 + size, 4) + "WAVEfmt " + Bytes(16, 4) + Bytes(1, 2) + Bytes(1, 2) +
           Bytes(static_cast<std::uint32_t>(rate), 4) + Bytes(bytesPerSecond, 4) + Bytes(2, 2) +
           Bytes(16, 2) + "data" + Bytes(size, 4) + data;
}

} // namespace vorpex
