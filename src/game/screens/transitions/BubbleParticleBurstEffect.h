#pragma once

#include "platform/base/Listener.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Component.h"

namespace vorpex
{

/// Particles that burst once.
class BubbleParticleBurstEffect : public Component
{
public:
    /// `onComplete` follows after the particle system's duration.
    void PlayParticleBurst(const Listener<>& onPlay, const Listener<>& onComplete);
    void Describe(FieldVisitor& fields) override;

private:
    Ref<ParticleSystem> burstParticles; // plays when its object is activated
};

} // namespace vorpex
