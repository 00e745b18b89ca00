/*
 * Shows or hides a dot and lets it swell and shrink without end, from whatever point of the cycle
 * the caller picks, so that a row of dots can be set out of step.
 */
#include "game/shooter/GuideDotView.h"

#include "core/tween/TransformTweeners.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

VORPEX_COMPONENT(GuideDotView);

void GuideDotView::SetRootActive(bool active)
{
    root->SetActive(active);
}

void GuideDotView::SetPulseAnimationTime(float time)
{
    // The tweener is made on first use and then kept; later calls only move it.
    if (!animTweener) {
        animTweener = KESScaleTweener::Create(
            {ANIM_MIN_SCALE, ANIM_MIN_SCALE, 1}, {ANIM_MAX_SCALE, ANIM_MAX_SCALE, 1}, root->GetTransform(),
            {.duration = ANIM_DURATION, .easing = TweenEasing::IOSEaseInOut, .style = PlayStyle::PingPong});
        animTweener->blockFrameRateLimiter = false;
        animTweener->Start();
    }
    const bool isGrowing = time <= 0.5f;
    // Folds the cycle into a tween position and a direction: 0.25 is halfway and growing, 0.75 is
    // halfway and shrinking.
    animTweener->SetCurrentTweenTime(isGrowing ? 2 * time : 2 - 2 * time, false);
    animTweener->Play(isGrowing);
}

void GuideDotView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, spriteRenderer, root);
}

} // namespace vorpex
