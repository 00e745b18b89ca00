/*
 * Recolours a particle system by writing both its start colour, which new particles take, and the
 * colour of particles already alive. There are two ways to fade: one replaces the alpha of the
 * single start colour, the other recomputes the whole start colour, gradients included, from
 * defaults that the caller keeps. Reading the alpha back looks at the single start colour only.
 */
#include "core/scene/extensions/ParticleSystemExtensions.h"

#include "platform/draw/ParticleSystem.h"

#include <algorithm>

namespace vorpex
{
namespace
{

// Scales the alpha instead of replacing it: 0.8 faded by 0.5 gives 0.4.
Color Faded(Color color, float alpha)
{
    return color.WithAlpha(color.a * alpha);
}

/// The default's keys at the places of the present ones; times stay.
void TakeFaded(Gradient& gradient, const Gradient& defaults, float alpha)
{
    // Stops at the shorter list, so surplus keys in the target keep their values and surplus
    // defaults are ignored.
    for (std::size_t i = 0; i < std::min(gradient.alphas.size(), defaults.alphas.size()); ++i)
        gradient.alphas[i].alpha = defaults.alphas[i].alpha * alpha;
    for (std::size_t i = 0; i < std::min(gradient.colors.size(), defaults.colors.size()); ++i)
        gradient.colors[i].color = Faded(defaults.colors[i].color, alpha);
}

} // namespace

namespace ParticleSystemExtensions
{

void SetColor(ParticleSystem& particleSystem, Color color)
{
    particleSystem.startColor.color = color;
    for (Particle& particle : particleSystem.Particles())
        particle.startColor = ToColor32(color);
}

float GetAlpha(const ParticleSystem& particleSystem)
{
    return particleSystem.startColor.color.a;
}

void SetAlpha(ParticleSystem& particleSystem, float alpha)
{
    // Goes through SetColor, so living particles also take on the start colour's red, green and
    // blue.
    SetColor(particleSystem, particleSystem.startColor.color.WithAlpha(alpha));
}

void SetColorOverLifeTime(ParticleSystem& particleSystem, Color color)
{
    auto& keys = particleSystem.colorOverLifetime.colors;
    // An empty gradient gets one key, as there would be nothing to hold the colour otherwise.
    if (keys.empty())
        keys.emplace_back();
    for (Gradient::ColorKey& key : keys)
        key.color = color;
}

void SetAlpha(ParticleSystem& particleSystem, const ParticleStartColor& defaultGradient, float alpha)
{
    ParticleStartColor& startColor = particleSystem.startColor;
    // Computed from the defaults, so repeated calls don't add up as long as the defaults are a
    // separate copy and not this start colour itself.
    startColor.color = Faded(defaultGradient.color, alpha);
    startColor.minColor = Faded(defaultGradient.minColor, alpha);
    startColor.maxColor = Faded(defaultGradient.maxColor, alpha);
    TakeFaded(startColor.minGradient, defaultGradient.minGradient, alpha);
    TakeFaded(startColor.maxGradient, defaultGradient.maxGradient, alpha);
    // Living particles have no stored default, so here calls do add up: 200 faded by 0.5 twice
    // goes to about 100, then about 50.
    for (Particle& particle : particleSystem.Particles())
        particle.startColor.a = ToByteChannel(static_cast<float>(particle.startColor.a) / 255.0f * alpha);
}

} // namespace ParticleSystemExtensions
} // namespace vorpex
