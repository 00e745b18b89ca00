/*
 * Starts a particle effect by activating two objects, the particle system's and then its own. The
 * timer for onComplete is started before onPlay is called, so time spent in onPlay doesn't
 * postpone that start.
 */
#include "game/screens/transitions/BubbleParticleBurstEffect.h"

#include "core/tween/ValueTweeners.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleParticleBurstEffect);

void BubbleParticleBurstEffect::PlayParticleBurst(const Listener<>& onPlay, const Listener<>& onComplete)
{
    burstParticles->Object().SetActive(true);
    Object().SetActive(true);
    KESGenericTweener::CreateDelay(burstParticles->duration, onComplete)->Start();
    onPlay();
}

void BubbleParticleBurstEffect::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, burstParticles);
}

} // namespace vorpex
