#pragma once

#include "game/Forward.h"
#include "platform/base/Geometry.h"
#include "platform/scene/Clip.h"
#include "platform/scene/Transform.h"

namespace vorpex
{

class SpriteRenderer;
class TrailRenderer;

/// A finger that moves over the board and shows a new player how to aim.
class BubbleFingerSwipeHintEffect : public Component
{
public:
    static constexpr float DELAY = 5;                // seconds until it comes
    static constexpr float LEVEL_ONE_SHOW_DELAY = 1; // the same on the first level

    float guideLineOffsetDistance = 2; // how far before the finger the guide line ends

    void Show();
    void Hide();
    bool IsAnimating() const;
    Vector3 AnimationPosition() const { return GetTransform().Position(); }

    void Describe(FieldVisitor& fields) override;

private:
    void SetAlpha(float alpha);

    float fadeInDuration = 3; // seconds
    Curve fadeInCurve;        // alpha; without keys it grows evenly
    Ref<SpriteRenderer> fingerSpriteRenderer;
    Ref<TrailRenderer> trailRenderer;
    Ref<ClipPlayer> animationComponent; // moves this object
    TweenerPtr fadeInTween;
};

} // namespace vorpex
