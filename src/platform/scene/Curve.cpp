/*
 * Evaluates curves by cubic Hermite interpolation between the keys on either side of a time. The
 * search needs sorted keys, which OnLoaded provides.
 */
#include "platform/scene/Clip.h"
#include "platform/scene/Describe.h"

#include <algorithm>
#include <cmath>

namespace vorpex
{

void Curve::Key::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, time, value, inTangent, outTangent);
}

void Curve::OnLoaded()
{
    std::ranges::stable_sort(keys, {}, &Key::time);
}

float Curve::Evaluate(float time) const
{
    // Finds the first key later than `time`, so of several keys at one time the last counts, and
    // `length` below is above zero.
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin())
        return keys.empty() ? 0 : keys.front().value;
    const Key& from = *std::prev(next);
    if (next == keys.end())
        return from.value;
    const float length = next->time - from.time;
    if (std::isinf(from.outTangent) || std::isinf(next->inTangent))
        return from.value; // a step
    const float t = (time - from.time) / length;
    const float t2 = t * t;
    const float t3 = t2 * t;
    // Linear(0, 0, 2, 10) has slope 5; at time 1, t is 0.5 and the sum is 0 + 1.25 + 5 - 1.25 = 5.
    return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * length * from.outTangent +
           (3 * t2 - 2 * t3) * next->value + (t3 - t2) * length * next->inTangent;
}

Curve Curve::Linear(float startTime, float startValue, float endTime, float endValue)
{
    const float slope = endTime == startTime ? 0 : (endValue - startValue) / (endTime - startTime);
    return {{{startTime, startValue, slope, slope}, {endTime, endValue, slope, slope}}};
}

void Curve::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, keys);
}

} // namespace vorpex
