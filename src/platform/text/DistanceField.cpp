#include "platform/text/DistanceField.h"

#include <algorithm>
#include <cmath>

namespace vorpex
{

namespace
{
constexpr float farAway = 1e10f;

/// Replaces each value by the least (value[j] + squared distance to j), in linear time: the lower envelope
/// of parabolas.
class RowTransform
{
public:
    explicit RowTransform(int longest) : values(longest), apexes(longest), borders(longest + 1) {}

    void Apply(float* row, int stride, int count)
    {
        for (int i = 0; i < count; ++i)
            values[i] = row[i * stride];
        int top = 0;
        apexes[0] = 0;
        borders[0] = -farAway;
        borders[1] = farAway;
        for (int i = 1; i < count; ++i) {
            float border = Crossing(apexes[top], i);
            while (top > 0 && border <= borders[top])
                border = Crossing(apexes[--top], i);
            apexes[++top] = i;
            borders[top] = border;
            borders[top + 1] = farAway;
        }
        for (int i = 0, k = 0; i < count; ++i) {
            while (borders[k + 1] < static_cast<float>(i))
                ++k;
            const float distance = static_cast<float>(i - apexes[k]);
            row[i * stride] = values[apexes[k]] + distance * distance;
        }
    }

private:
    /// Where the parabola of the later place becomes the lower one.
    float Crossing(int earlier, int later) const
    {
        const float a = static_cast<float>(earlier);
        const float b = static_cast<float>(later);
        return (values[later] - values[earlier] + b * b - a * a) / (2 * (b - a));
    }

    std::vector<float> values;
    std::vector<int> apexes;
    std::vector<float> borders;
};

void SpreadDistances(std::vector<float>& squares, int width, int height)
{
    RowTransform transform(std::max(width, height));
    for (int x = 0; x < width; ++x)
        transform.Apply(&squares[x], width, height);
    for (int y = 0; y < height; ++y)
        transform.Apply(&squares[static_cast<std::size_t>(y) * width], 1, width);
}
} // namespace

std::vector<float> DistancesToOutline(const CoverageMap& shape)
{
    // A partly covered pixel tells how far its centre is from the outline that runs through it.
    std::vector<float> outside(shape.pixels.size());
    std::vector<float> inside(shape.pixels.size());
    for (std::size_t i = 0; i < shape.pixels.size(); ++i) {
        const std::uint8_t coverage = shape.pixels[i];
        const float distance = 0.5f - static_cast<float>(coverage) / 255;
        outside[i] = coverage == 0 ? farAway : distance > 0 ? distance * distance : 0;
        inside[i] = coverage == 255 ? farAway : distance < 0 ? distance * distance : 0;
    }
    SpreadDistances(outside, shape.width, shape.height);
    SpreadDistances(inside, shape.width, shape.height);
    for (std::size_t i = 0; i < outside.size(); ++i)
        outside[i] = std::sqrt(outside[i]) - std::sqrt(inside[i]);
    return outside;
}

} // namespace vorpex
