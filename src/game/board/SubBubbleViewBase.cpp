/*
 * Keeps the sprites and particles of a worn overlay in step with its owner. Initialize records the
 * alphas and start colours as they are set at that time, and SetAlpha later scales from these
 * records, not from the current values, so repeated fades don't add up. The shot's variant adds an
 * aura, whose state outlives the hiding of its object.
 */
#include "game/board/SubBubbleViewBase.h"

#include "core/scene/extensions/ParticleSystemExtensions.h"
#include "game/board/BubbleView.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

VORPEX_COMPONENT(SubBulletBubbleView);

namespace
{

const RegisterComponent<SubBubbleViewBase> plainRegistration("SubBubbleView");

} // namespace

void SubBubbleViewBase::Initialize(BubbleView* owner)
{
    ownerBubbleView = owner;
    // The records are emptied first so that a second Initialize keeps them the same length as the
    // lists they belong to. It has to run at full alpha: after SetAlpha(0.5) it would record the
    // halved values as defaults.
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

void SubBubbleViewBase::SetAlpha(float alpha)
{
    // A default of 0.8 at alpha 0.5 gives 0.4, and alpha 1 brings back 0.8. The loop counts the
    // records, so before Initialize nothing is changed.
    for (std::size_t i = 0; i < fadeRendererDefaultAlphas.size(); ++i)
        fadeRenderers[i]->color.a = Clamp01(alpha) * fadeRendererDefaultAlphas[i];
    for (std::size_t i = 0; i < particleSystemDefaultGradients.size(); ++i)
        ParticleSystemExtensions::SetAlpha(*particleSystems[i], particleSystemDefaultGradients[i], alpha);
}

void SubBubbleViewBase::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, fadeRenderers, particleSystems);
}

void SubBulletBubbleView::Initialize(BubbleView* owner)
{
    SubBubbleViewBase::Initialize(owner);
    // Puts the aura into a known state, whatever the objects were set to before.
    ToggleAura(false);
}

void SubBulletBubbleView::OnEnabled()
{
    if (isAuraOn) // hiding the shot has stopped the particles
        ToggleAura(true);
}

void SubBulletBubbleView::ToggleAura(bool isOn)
{
    isAuraOn = isOn;
    for (const Ref<SceneObject>& aura : chargeAuraGameObjects)
        aura->SetActive(isOn);
    // Particles that already play are left alone, so switching on twice doesn't restart them.
    for (const Ref<ParticleSystem>& particles : chargeAuraParticles) {
        if (!isOn)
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
