#include "game/board/SubBubbleViewBase.h"

#include "core/scene/extensions/ParticleSystemExtensions.h"
#include "game/board/BubbleView.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

namespace
{
const RegisterComponent<SubBubbleViewBase> plainRegistration("SubBubbleView");
VORPEX_COMPONENT(SubBulletBubbleView);
} // namespace

void SubBubbleViewBase::Initialize(BubbleView* argOwner)
{
    ownerBubbleView = argOwner;
    fadeRendererDefaultAlphas.clear();
    for (const Ref<SpriteRenderer>& renderer : fadeRenderers)
        fadeRendererDefaultAlphas.push_back(renderer->color.a);
    particleSystemDefaultGradients.clear();
    for (const Ref<ParticleSystem>& particles : particleSystems)
        particleSystemDefaultGradients.push_back(particles->startColor);
}

void SubBubbleViewBase::OnBubbleReset()
{
    for (const Ref<ParticleSystem>& particles : particleSystems)
        particles->Play();
}

void SubBubbleViewBase::StopParticles()
{
    for (const Ref<ParticleSystem>& particles : particleSystems)
        particles->Stop();
}

void SubBubbleViewBase::SetAlpha(float argAlpha)
{
    for (std::size_t i = 0; i < fadeRendererDefaultAlphas.size(); ++i)
        fadeRenderers[i]->color.a = Clamp01(argAlpha) * fadeRendererDefaultAlphas[i];
    for (std::size_t i = 0; i < particleSystemDefaultGradients.size(); ++i)
        ParticleSystemExtensions::SetAlpha(*particleSystems[i], particleSystemDefaultGradients[i], argAlpha);
}

void SubBubbleViewBase::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, fadeRenderers, particleSystems);
}

void SubBulletBubbleView::Initialize(BubbleView* argOwner)
{
    SubBubbleViewBase::Initialize(argOwner);
    ToggleAura(false);
}

void SubBulletBubbleView::OnEnabled()
{
    if (isAuraOn) // hiding the shot has stopped the particles
        ToggleAura(true);
}

void SubBulletBubbleView::ToggleAura(bool argIsOn)
{
    isAuraOn = argIsOn;
    for (const Ref<SceneObject>& aura : chargeAuraGameObjects)
        aura->SetActive(argIsOn);
    for (const Ref<ParticleSystem>& particles : chargeAuraParticles) {
        if (!argIsOn)
            particles->Stop();
        else if (!particles->IsPlaying())
            particles->Play();
    }
}

void SubBulletBubbleView::Describe(FieldVisitor& fields)
{
    SubBubbleViewBase::Describe(fields);
    VORPEX_FIELDS(fields, chargeAuraGameObjects, chargeAuraParticles);
}

} // namespace vorpex
