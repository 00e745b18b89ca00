// Recolouring and fading particles, those in flight included.
#pragma once

#include "platform/base/Geometry.h"

namespace vorpex
{

class ParticleSystem;
struct ParticleStartColor;

namespace ParticleSystemExtensions
{

/// Sets the start colour and the colour of all living particles. The start colour's mode stays.
void SetColor(ParticleSystem& argParticleSystem, Color argColor);
float GetAlpha(const ParticleSystem& argParticleSystem);
void SetAlpha(ParticleSystem& argParticleSystem, float argAlpha);
/// Keeps the alphas and times of the gradient.
void SetColorOverLifeTime(ParticleSystem& argParticleSystem, Color argColor);
/// Sets the start colours to the given defaults with their alpha scaled, and scales the current alpha of
/// living particles.
void SetAlpha(ParticleSystem& argParticleSystem, const ParticleStartColor& argDefaultGradient,
              float argAlpha);

} // namespace ParticleSystemExtensions
} // namespace vorpex
