#pragma once

#include "core/curves/KESBezierCurve.h"
#include "core/tween/Forward.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Component.h"

#include <memory>
#include <optional>

namespace vorpex
{

class SplinePath;
class TrailRenderer;

/// The way from one level of a map to the next. Looks locked or unlocked. While it fills, a trail that serves
/// as a mask uncovers the unlocked look.
class PathSegment : public Component
{
public:
    void Init() { SetLockedState(true); }
    void SetLockedState(bool isLocked);
    bool IsLocked() const;
    std::optional<KESBezierPath> GetBezierPath() const;

    /// Not started. It ends unlocked.
    std::shared_ptr<KESTweenerBase> GetPathFillTween(float duration, float delay, TweenEasing easing);
    /// Ends a fill, also one that never began.
    void HandleCleanupPathFillTween();

    void Describe(FieldVisitor& fields) override;

protected:
    Ref<SpriteRenderer> unlockedPathSprite;
    Ref<SpriteRenderer> lockedPathSprite;

private:
    void BeginFill(Vector3 start, float seconds);

    Ref<TrailRenderer> trailRenderer;
    Ref<SplinePath> splinePath;
};

} // namespace vorpex
