#include "core/scene/extensions/ParticleSystemExtensions.h"

#include "platform/draw/ParticleSystem.h"

#include <algorithm>

namespace vorpex
{
namespace
{

Color Faded(Color color, float alpha)
{
    return color.WithAlpha(color.a * alpha);
}

/// The default's keys at the places of the present ones; times stay.
void TakeFaded(Gradient& gradient, const Gradient& defaults, float alpha)
{
    for (std::size_t i = 0; i < std::min(gradient.alphas.size(), defaults.alphas.size()); ++i)
        gradient.alphas[i].alpha = defaults.alphas[i].alpha * alpha;
    for (std::size_t i = 0; i < std::min(gradient.colors.size(), defaults.colors.size()); ++i)
        gradient.colors[i].color = Faded(defaults.colors[i].color, alpha);
}

} // namespace

namespace ParticleSystemExtensions
{

void SetColor(ParticleSystem& argParticleSystem, Color argColor)
{
    argParticleSystem.startColor.color = argColor;
    for (Particle& particle : argParticleSystem.Particles())
        particle.startColor = ToColor32(argColor);
}

float GetAlpha(const ParticleSystem& argParticleSystem)
{
    return argParticleSystem.startColor.color.a;
}

void SetAlpha(ParticleSystem& argParticleSystem, float argAlpha)
{
    SetColor(argParticleSystem, argParticleSystem.startColor.color.WithAlpha(argAlpha));
}

void SetColorOverLifeTime(ParticleSystem& argParticleSystem, Color argColor)
{
    auto& keys = argParticleSystem.colorOverLifetime.colors;
    if (keys.empty())
        keys.emplace_back();
    for (Gradient::ColorKey& key : keys)
        key.color = argColor;
}

void SetAlpha(ParticleSystem& argParticleSystem, const ParticleStartColor& argDefaultGradient, float argAlpha)
{
    ParticleStartColor& startColor = argParticleSystem.startColor;
    startColor.color = Faded(argDefaultGradient.color, argAlpha);
    startColor.minColor = Faded(argDefaultGradient.minColor, argAlpha);
    startColor.maxColor = Faded(argDefaultGradient.maxColor, argAlpha);
    TakeFaded(startColor.minGradient, argDefaultGradient.minGradient, argAlpha);
    TakeFaded(startColor.maxGradient, argDefaultGradient.maxGradient, argAlpha);
    for (Particle& particle : argParticleSystem.Particles())
        particle.startColor.a = ToByteChannel(static_cast<float>(particle.startColor.a) / 255.0f * argAlpha);
}

} // namespace ParticleSystemExtensions
} // namespace vorpex
