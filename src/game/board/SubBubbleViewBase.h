// Small objects that a bubble or a shot wears: sparkles of a special, chains, cages, auras.
#pragma once

#include "game/Forward.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Component.h"

#include <vector>

namespace vorpex
{

/// Fades with its owner. Its particles play as long as the bubble rests.
class SubBubbleViewBase : public Component
{
public:
    /// `owner` is null on a shot.
    virtual void Initialize(BubbleView* owner);
    virtual void OnBubbleReset();
    virtual void OnPopStarted() { StopParticles(); }
    virtual void OnDropStarted() { StopParticles(); }
    /// Multiplies the alphas that the designers set, by 0 to 1.
    void SetAlpha(float alpha);

    void Describe(FieldVisitor& fields) override;

protected:
    void StopParticles();

    Ref<BubbleView> ownerBubbleView;

private:
    std::vector<Ref<SpriteRenderer>> fadeRenderers;
    std::vector<Ref<ParticleSystem>> particleSystems;
    // Recorded by Initialize.
    std::vector<float> fadeRendererDefaultAlphas;
    std::vector<ParticleStartColor> particleSystemDefaultGradients;
};

/// What a power-up shot wears: an aura as long as it is charged and not yet fired.
class SubBulletBubbleView : public SubBubbleViewBase
{
public:
    void Initialize(BubbleView* owner) override;
    void ToggleAura(bool isOn);
    bool IsAuraOn() const { return isAuraOn; }
    void OnBulletLaunched() { ToggleAura(false); }

    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;

private:
    std::vector<Ref<SceneObject>> chargeAuraGameObjects;
    std::vector<Ref<ParticleSystem>> chargeAuraParticles;
    bool isAuraOn = false;
};

} // namespace vorpex
