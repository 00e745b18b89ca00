#include "framework/map/ScrollMotion.h"

#include <algorithm>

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

void ScrollMotion::LimitUpwards(float room)
{
    if (speed > 0 && speed >= room)
        speed = dragOffset = std::max(room, 0.0f);
}

void ScrollMotion::LimitDownwards(float room)
{
    if (speed < 0 && -speed >= room)
        speed = dragOffset = -std::max(room, 0.0f);
}

} // namespace vorpex
