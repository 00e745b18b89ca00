#pragma once

#include "platform/base/Geometry.h"

namespace vorpex
{

class BubbleAnimationParameters;

/// The spring on which a bubble hangs in its cell: a hit lets it wobble. Lengths are bubble diameters. At
/// rest it costs nothing.
class BubbleSpring
{
public:
    /// Push changes it even when the spring is off, since a bubble that can't wobble still pushes its
    /// neighbours.
    Vector2 velocity;

    Vector2 Offset() const { return offset; }
    bool IsMoving() const { return isMoving; }

    void Start();
    /// `fastest` may exceed the parameters' limit, as a blast does. It applies until the spring rests.
    void Push(Vector2 impulse, const BubbleAnimationParameters& parameters, float fastest = 0);
    /// Comes to rest by itself.
    void Step(float seconds, const BubbleAnimationParameters& parameters);

private:
    void LimitVelocity(const BubbleAnimationParameters& parameters);

    Vector2 offset;
    float fastestPush = 0;
    bool isMoving = false;
    int restingSteps = 0; // since the start
};

} // namespace vorpex
