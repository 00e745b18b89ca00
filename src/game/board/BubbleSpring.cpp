#include "game/board/BubbleSpring.h"

#include "game/board/BubbleAnimationParameters.h"

namespace vorpex
{

void BubbleSpring::Start()
{
    if (isMoving)
        return;
    isMoving = true;
    offset = {};
    restingSteps = 0;
}

void BubbleSpring::Push(Vector2 impulse, const BubbleAnimationParameters& parameters)
{
    velocity += impulse;
    LimitVelocity(parameters);
}

void BubbleSpring::LimitVelocity(const BubbleAnimationParameters& parameters)
{
    const float limit = parameters.maxSpringVelocity;
    if (velocity.SquaredLength() > limit * limit)
        velocity = velocity.Normalized() * limit;
}

void BubbleSpring::Step(float seconds, const BubbleAnimationParameters& parameters)
{
    constexpr float restThreshold = 0.0001f; // squared speed and offset
    constexpr int stepsToSleep = 2;
    if (!isMoving)
        return;
    if (velocity.SquaredLength() <= restThreshold && offset.SquaredLength() <= restThreshold &&
        ++restingSteps >= stepsToSleep) {
        *this = {};
        return;
    }
    velocity += (offset * -parameters.springConstant - velocity * parameters.springDamping) * seconds;
    LimitVelocity(parameters);
    offset += velocity * seconds;
}

} // namespace vorpex
