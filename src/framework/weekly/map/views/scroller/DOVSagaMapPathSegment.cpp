/*
 * Colours the locked and unlocked sprites of a road between two map nodes, and extends the base
 * class's fill tween with a callback for its end.
 */
#include "framework/weekly/map/views/scroller/DOVSagaMapPathSegment.h"

#include "core/tween/KESTweenerBase.h"
#include "platform/draw/SpriteRenderer.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVSagaMapPathSegment);
VORPEX_COMPONENT(DOVSplinePath);

void DOVSagaMapPathSegment::SetPathColors(Color baseColor, Color filledColor)
{
    lockedPathSprite->color = baseColor;
    unlockedPathSprite->color = filledColor;
}

std::shared_ptr<KESTweenerBase> DOVSagaMapPathSegment::GetPathFillTween(float duration, float delay,
                                                                        TweenEasing easing,
                                                                        const Listener<>& onComplete)
{
    const std::shared_ptr<KESTweenerBase> fill = PathSegment::GetPathFillTween(duration, delay, easing);
    // Added to the tween's completion handlers, so any that the base class has set stay in place.
    fill->onTweenCompleted += onComplete;
    return fill;
}

} // namespace vorpex
