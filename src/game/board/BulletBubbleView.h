#pragma once

#include "game/Forward.h"
#include "platform/draw/LineRenderer.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Component.h"

namespace vorpex
{

class SubBulletBubbleView;

/// One shot: in the shooter, in flight, or over a power-up button.
class BulletBubbleView : public Component
{
public:
    const BulletBubblePtr& BulletBubbleModel() const { return bulletBubbleModel; }
    bool IsPowerUpBullet() const;

    /// May be called again to show another shot.
    void Initialize(const BulletBubblePtr& model);
    void UpdateBubbleView();
    void UpdateBubbleSymbolVisibility();
    /// A power-up shows its aura while it is charged.
    void SetChargedState(bool charged);
    void SetAlpha(float alpha);
    /// Unstarted; lights up and swells once.
    TweenerPtr GetPowerUpFlashTweener(float pulseScaleFactor, float duration, float delay);
    void OnBulletLaunched();
    void OnBulletBounced(Vector3 place);
    /// Hides the shot and lets its trail fade.
    void OnBulletLanded();
    /// Copies this view to the same place in the world, below another parent.
    BulletBubbleView* InstantiateClone(SceneObject& parent);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    void UpdateTrailRenderer();
    void UpdateSubBubble();

    Ref<SceneObject> spriteRoot;
    Ref<SpriteRenderer> spriteRenderer; // bears the sub view
    Ref<SpriteRenderer> symbolSpriteRenderer;
    Ref<SpriteRenderer> overlaySpriteRenderer; // the same picture in white, for flashes
    Ref<SpriteRenderer> shadowSpriteRenderer;
    Ref<TrailRenderer> trailRenderer;
    bool syncTrailColorWithBullet = true;
    float trailPostLandFadeTime = 0.14f;     // seconds that the trail reaches back after the landing
    float trailFadeTimeBlendDuration = 0.1f; // seconds until it is that short

    BulletBubblePtr bulletBubbleModel;
    Ref<SubBulletBubbleView> subBubble;
    // As in the template.
    float originalShadowAlpha = 1;
    Gradient originalTrailGradient;
    float originalTrailTime = 0;
};

} // namespace vorpex
