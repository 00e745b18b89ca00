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
void SetColor(ParticleSystem& particleSystem, Color color);
float GetAlpha(const ParticleSystem& particleSystem);
void SetAlpha(ParticleSystem& particleSystem, float alpha);
/// Keeps the alphas and times of the gradient.
void SetColorOverLifeTime(ParticleSystem& particleSystem, Color color);
/// Sets the start colours to the given defaults with their alpha scaled, and scales the current alpha of
/// living particles.
void SetAlpha(ParticleSystem& particleSystem, const ParticleStartColor& defaultGradient, float alpha);

} // namespace ParticleSystemExtensions
} // namespace vorpex
