/*
 * Turns the arrow by half a circle about z and keeps the state it was last told to take. That
 * state changes as the turn starts, so a Toggle in mid-turn already sends the arrow back.
 */
#include "framework/ui/header/DOVHeaderArrow.h"

#include "core/tween/TransformTweeners.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVHeaderArrow);

void DOVHeaderArrow::Toggle(float duration)
{
    if (expanded)
        Collapse(duration);
    else
        Expand(duration);
}

void DOVHeaderArrow::Expand(float duration)
{
    expanded = true;
    Turn(ARROW_COLLAPSED, ARROW_EXPANDED, duration);
}

void DOVHeaderArrow::Collapse(float duration)
{
    expanded = false;
    Turn(ARROW_EXPANDED, ARROW_COLLAPSED, duration);
}

// The turn starts at the given angle, wherever the arrow stands.
void DOVHeaderArrow::Turn(Vector3 from, Vector3 to, float duration)
{
    KESRotationTweener::GetPooledTween(from, to, GetTransform(), TweenIn::LocalSpace,
                                       {.duration = duration, .easing = TweenEasing::IOSEaseInOut})
        ->Start();
}

} // namespace vorpex
