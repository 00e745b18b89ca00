/*
 * Switches a segment between two sprites and builds the tween that fills it. The tween moves a
 * trail along the curve; BeginFill runs when it begins, HandleCleanupPathFillTween when it
 * completes, and SetLockedState picks the sprite that stays on.
 */
#include "framework/map/PathSegment.h"

#include "core/tween/ValueTweeners.h"
#include "framework/map/SplinePath.h"
#include "platform/draw/LineRenderer.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

void PathSegment::SetLockedState(bool isLocked)
{
    lockedPathSprite->Object().SetActive(isLocked);
    unlockedPathSprite->Object().SetActive(!isLocked);
}

bool PathSegment::IsLocked() const
{
    // Still true while a fill runs, because BeginFill switches both sprites on.
    return lockedPathSprite->Object().IsSwitchedOn();
}

std::optional<KESBezierPath> PathSegment::GetBezierPath() const
{
    return splinePath->GetBezierSplinePath();
}

std::shared_ptr<KESTweenerBase> PathSegment::GetPathFillTween(float duration, float delay, TweenEasing easing)
{
    const KESBezierPath path = GetBezierPath().value_or(KESBezierPath());
    // The curve is captured by value, so the fill keeps the shape it had when the tween was made.
    const Listener<float> moveTrail(*this, [this, path](float factor) {
        trailRenderer->GetTransform().SetPosition(path.GetPointOnPath(factor));
    });
    const auto fill = KESGenericTweener::Create(
        moveTrail, {.duration = duration,
                    .delay = delay,
                    .easing = easing,
                    .onComplete = Bind<&PathSegment::HandleCleanupPathFillTween>(*this)});
    fill->onTweenBegan +=
        Listener<>(*this, [this, start = path.GetPointOnPath(0), duration] { BeginFill(start, duration); });
    return fill;
}

void PathSegment::BeginFill(Vector3 start, float seconds)
{
    // The trail jumps to the start before Clear, so that the jump leaves no streak.
    trailRenderer->GetTransform().SetPosition(start);
    trailRenderer->Clear();
    trailRenderer->time = seconds;
    trailRenderer->emitting = true;
    trailRenderer->Object().SetActive(true);
    // Opposite masks: the trail hides the locked sprite just where it shows the unlocked one.
    lockedPathSprite->masking = Masking::VisibleOutside;
    unlockedPathSprite->masking = Masking::VisibleInside;
    lockedPathSprite->Object().SetActive(true);
    unlockedPathSprite->Object().SetActive(true);
}

void PathSegment::HandleCleanupPathFillTween()
{
    trailRenderer->Clear();
    trailRenderer->time = 0;
    trailRenderer->emitting = false;
    trailRenderer->Object().SetActive(false);
    SetLockedState(false);
    // A mask left on would hide the unlocked sprite, as the trail is off by now.
    lockedPathSprite->masking = unlockedPathSprite->masking = Masking::None;
}

void PathSegment::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, trailRenderer, unlockedPathSprite, lockedPathSprite, splinePath);
}

} // namespace vorpex
