/*
 * Works out how far a map moves in a frame. Drag sets the speed, Coast or Damp reduces it, and the
 * two limits cut it at the map's ends.
 */
#include "framework/map/ScrollMotion.h"

#include <algorithm>
#include <cmath>

namespace vorpex
{

void ScrollMotion::Drag(float step, float maximumSpeed)
{
    speed = std::clamp(step, -maximumSpeed, maximumSpeed);
    dragOffset = step;
}

void ScrollMotion::Coast(float speedLoss)
{
    const float direction = dragOffset > 0 ? 1.0f : -1.0f;
    speed -= direction * speedLoss;
    if (direction * speed <= 0)
        *this = {};
}

void ScrollMotion::Damp(float& change, float smoothSeconds, float maximumChange, float seconds)
{
    const float stiffness = 2 / std::max(smoothSeconds, 0.0001f);
    const float reach = maximumChange * smoothSeconds;
    // Only the part within reach is damped: with speed 10 and reach 4, the other 6 stays for this
    // call.
    const float stretch = std::clamp(speed, -reach, reach);
    const float push = (change + stiffness * stretch) * seconds;
    const float decay = std::exp(-stiffness * seconds);
    const float damped = speed - stretch + (stretch + push) * decay;
    const bool hasPassedZero = damped * speed <= 0;
    change = hasPassedZero ? 0 : (change - stiffness * push) * decay;
    speed = hasPassedZero ? 0 : damped;
}

void ScrollMotion::LimitUpwards(float room)
{
    // Speed 5 with room 2 becomes 2; with room -1 it becomes 0, and the motion is at rest.
    if (speed > 0 && speed >= room)
        speed = dragOffset = std::max(room, 0.0f);
}

void ScrollMotion::LimitDownwards(float room)
{
    if (speed < 0 && -speed >= room)
        speed = dragOffset = -std::max(room, 0.0f);
}

} // namespace vorpex
