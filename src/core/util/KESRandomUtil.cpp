/*
 * Lays the ranges end to end, draws a point on their total length and walks along to the range
 * that holds it.
 */
#include "core/util/KESRandomUtil.h"

#include "platform/base/Random.h"

namespace vorpex
{

float KESRandomUtil::RandomFromFloatRanges(const std::vector<FloatRange>& ranges)
{
    if (ranges.empty())
        return 0;
    float total = 0;
    for (const FloatRange& range : ranges)
        total += range.range();
    float drawn = Random::Shared().Range(0.0f, total);
    for (const FloatRange& range : ranges) {
        // For 0 to 1 and 5 to 8, a draw of 2.5 passes the first, leaves 1.5 and gives 6.5.
        if (drawn <= range.range())
            return range.min + drawn;
        drawn -= range.range();
    }
    return 0; // only when rounding has left a rest
}

} // namespace vorpex
