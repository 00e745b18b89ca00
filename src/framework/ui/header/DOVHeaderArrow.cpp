#include "framework/ui/header/DOVHeaderArrow.h"

#include "core/tween/TransformTweeners.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVHeaderArrow);

void DOVHeaderArrow::Toggle(float argDuration)
{
    if (expanded)
        Collapse(argDuration);
    else
        Expand(argDuration);
}

void DOVHeaderArrow::Expand(float argDuration)
{
    expanded = true;
    Turn(ARROW_COLLAPSED, ARROW_EXPANDED, argDuration);
}

void DOVHeaderArrow::Collapse(float argDuration)
{
    expanded = false;
    Turn(ARROW_EXPANDED, ARROW_COLLAPSED, argDuration);
}

void DOVHeaderArrow::Turn(Vector3 argFrom, Vector3 argTo, float argDuration)
{
    KESRotationTweener::GetPooledTween(argFrom, argTo, GetTransform(), TweenIn::LocalSpace,
                                       {.duration = argDuration, .easing = TweenEasing::IOSEaseInOut})
        ->Start();
}

} // namespace vorpex
