/*
 * Plans a fall once and then answers where the bubble is at a given time. Plan draws the upward
 * speed first, because the duration follows from it, and the duration decides how far to the side
 * the bubble can get. PlaceAt needs just the planned end, duration and gravity.
 */
#include "game/board/BubbleFall.h"

#include "game/board/BubbleAnimationParameters.h"
#include "platform/base/Random.h"

#include <algorithm>
#include <cmath>

namespace vorpex
{

BubbleFall BubbleFall::Plan(Vector2 start, float floorHeight, float boardHalfWidth,
                            const BubbleAnimationParameters& parameters)
{
    constexpr float SHORTEST_FALL = 0.02f; // for a bubble that is below the floor already
    constexpr float SHOOTER_HALF_WIDTH = 1;
    BubbleFall fall;
    // At least 1 downwards, since the duration is divided by it.
    fall.gravity = std::min(parameters.dropGravity, -1.0f);

    const float height = floorHeight - start.y;
    const float longest = parameters.maxDropDuration;
    // The hop that takes exactly the longest time. With height -10, 2 seconds and gravity -10 it
    // is -5 + 10 = 5.
    const float fastest =
        std::min(parameters.dropInitialVelocityYRange.y, height / longest - fall.gravity * longest / 2);
    const float speed =
        Random::Shared().Range(std::min(parameters.dropInitialVelocityYRange.x, fastest), fastest);
    // Those numbers give 25 + 200 = 225, whose root is 15, and (5 + 15) / 10 = 2 seconds. A floor
    // above the bubble's highest point would make this negative, hence the 0.
    const float squaredSpeedAtFloor = std::max(speed * speed + 2 * fall.gravity * height, 0.0f);
    fall.duration = std::max((speed + std::sqrt(squaredSpeedAtFloor)) / -fall.gravity, SHORTEST_FALL);

    const float slowestSideways = std::max(parameters.dropInitialVelocityXRange.x, 0.0f);
    const float fastestSideways = std::max(std::abs(parameters.dropInitialVelocityXRange.y), slowestSideways);
    const float nearest = slowestSideways * fall.duration;
    const float farthest = fastestSideways * fall.duration;
    Ranges ranges{
        {std::max(start.x - farthest, -boardHalfWidth), std::min(start.x + farthest, boardHalfWidth)}};
    // Cutting out the places nearer than the slowest sideways speed leads makes the bubble leave
    // its column.
    ranges = SplitRangesForDeadZone(ranges, start.x - nearest, start.x + nearest);
    ranges = SplitRangesForDeadZone(ranges, -SHOOTER_HALF_WIDTH, SHOOTER_HALF_WIDTH);
    // With no range left it falls straight down. The end is never above the start.
    fall.end = {ranges.empty() ? start.x : KESRandomUtil::RandomFromFloatRanges(ranges),
                std::min(floorHeight, start.y)};
    return fall;
}

Vector2 BubbleFall::PlaceAt(float seconds, Vector2 start) const
{
    const Vector2 straight = Lerp(start, end, seconds / duration);
    // The added term is 0 at both ends, so the arc meets them from whatever start. Halfway through
    // those 2 seconds it lifts the bubble 5 above the straight line.
    return {straight.x, straight.y + gravity * seconds * (seconds - duration) / 2};
}

BubbleFall::Ranges BubbleFall::SplitRangesForDeadZone(const Ranges& ranges, float deadZoneMin,
                                                      float deadZoneMax)
{
    Ranges left;
    for (const auto& [min, max] : ranges) {
        if (deadZoneMax < min || deadZoneMin > max) {
            left.push_back({min, max});
            continue;
        }
        // A range from 0 to 3 with a dead zone from 1 to 2 leaves 0 to 1 and 2 to 3.
        if (min < deadZoneMin)
            left.push_back({min, deadZoneMin});
        if (max > deadZoneMax)
            left.push_back({deadZoneMax, max});
    }
    return left;
}

} // namespace vorpex
