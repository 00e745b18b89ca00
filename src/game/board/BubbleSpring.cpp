/*
 * Moves an offset by a damped spring in fixed steps. Start switches the spring on, Push adds to
 * the velocity, and Step advances both until they are small enough to reset everything.
 */
#include "game/board/BubbleSpring.h"

#include "game/board/BubbleAnimationParameters.h"

#include <algorithm>

namespace vorpex
{

void BubbleSpring::Start()
{
    // A spring that already moves keeps its offset, so a second hit doesn't make it jump.
    if (isMoving)
        return;
    isMoving = true;
    offset = {};
    restingSteps = 0;
}

void BubbleSpring::Push(Vector2 impulse, const BubbleAnimationParameters& parameters, float fastest)
{
    fastestPush = std::max(fastestPush, fastest);
    velocity += impulse;
    LimitVelocity(parameters);
}

void BubbleSpring::LimitVelocity(const BubbleAnimationParameters& parameters)
{
    const float limit = std::max(parameters.maxSpringVelocity, fastestPush);
    if (velocity.SquaredLength() > limit * limit)
        velocity = velocity.Normalized() * limit;
}

void BubbleSpring::Step(float seconds, const BubbleAnimationParameters& parameters)
{
    constexpr float REST_THRESHOLD = 0.0001f; // squared speed and offset
    constexpr int STEPS_TO_SLEEP = 2;
    if (!isMoving)
        return;
    if (velocity.SquaredLength() <= REST_THRESHOLD && offset.SquaredLength() <= REST_THRESHOLD &&
        ++restingSteps >= STEPS_TO_SLEEP) {
        *this = {};
        return;
    }
    // The new velocity is used for the offset at once, which keeps the wobble from gaining energy
    // as easily as with the old one.
    velocity += (offset * -parameters.springConstant - velocity * parameters.springDamping) * seconds;
    LimitVelocity(parameters);
    offset += velocity * seconds;
}

} // namespace vorpex
