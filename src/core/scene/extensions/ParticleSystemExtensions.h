// Recolouring and fading particles, those in flight included.
#pragma once

#include "platform/base/Geometry.h"

namespace vorpex
{

class ParticleSystem;
struct ParticleStartColor;

namespace ParticleSystemExtensions
{

/// The colour at birth, now and of all that live. How the system picks colours stays.
void SetColor(ParticleSystem& argParticleSystem, Color argColor);
float GetAlpha(const ParticleSystem& argParticleSystem);
void SetAlpha(ParticleSystem& argParticleSystem, float argAlpha);
/// Keeps the alphas and times of the gradient.
void SetColorOverLifeTime(ParticleSystem& argParticleSystem, Color argColor);
/// Birth colours become the default's, that much fainter. What lives becomes fainter than it is.
void SetAlpha(ParticleSystem& argParticleSystem, const ParticleStartColor& argDefaultGradient,
              float argAlpha);

} // namespace ParticleSystemExtensions
} // namespace vorpex
