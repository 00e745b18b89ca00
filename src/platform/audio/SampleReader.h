// Walks through the samples of a clip, however they are stored.
#pragma once

#include <cstdint>
#include <span>

namespace vorpex
{

struct StereoSample {
    float left = 0;
    float right = 0;
    StereoSample operator+(StereoSample o) const { return {left + o.left, right + o.right}; }
    StereoSample operator-(StereoSample o) const { return {left - o.left, right - o.right}; }
    StereoSample operator*(float f) const { return {left * f, right * f}; }
};

class SampleReader
{
public:
    virtual ~SampleReader() = default;
    /// How many samples were filled in; 0 at the end.
    virtual std::size_t Read(std::span<StereoSample> samples) = 0;
    virtual void Seek(std::int64_t sample) = 0;
};

} // namespace vorpex
