/*
 * Evaluates colours along a time: AtTime finds the two keys around it and Evaluate blends them.
 * Colours and alphas are looked up apart, so their keys needn't match in number or time.
 */
#include "platform/draw/Gradient.h"

#include "platform/scene/Describe.h"

namespace vorpex
{

/// Calls `blend` with the two keys around a time and the part of the way between them.
template <class Keys, class Blend> static auto AtTime(const Keys& keys, float time, Blend blend)
{
    std::size_t next = 0;
    // Needs sorted keys, and at least one. Of two keys at the same time the later one wins, which
    // makes a hard step.
    while (next < keys.size() && keys[next].time <= time)
        ++next;
    if (next == 0 || next == keys.size())
        return blend(keys[next == 0 ? 0 : next - 1], keys[next == 0 ? 0 : next - 1], 0.0f);
    const auto& from = keys[next - 1];
    const auto& to = keys[next];
    // `from` isn't later than the time and `to` is, so the divisor is positive.
    return blend(from, to, (time - from.time) / (to.time - from.time));
}

Gradient::Gradient(std::initializer_list<Color> colorsAndAlphas)
{
    // Three colours stand at 0, 0.5 and 1. A single one stands at 0, where the lower bound
    // prevents a division by zero.
    const float steps = std::max(1.0f, static_cast<float>(colorsAndAlphas.size()) - 1);
    for (const Color& color : colorsAndAlphas) {
        const float time = static_cast<float>(colors.size()) / steps;
        colors.push_back({time, color});
        alphas.push_back({time, color.a});
    }
}

Color Gradient::Evaluate(float time) const
{
    Color color;
    if (!colors.empty())
        color = AtTime(colors, time, [](const ColorKey& from, const ColorKey& to, float t) {
            return LerpUnclamped(from.color, to.color, t);
        });
    color.a =
        alphas.empty() ? 1 : AtTime(alphas, time, [](const AlphaKey& from, const AlphaKey& to, float t) {
            return LerpUnclamped(from.alpha, to.alpha, t);
        });
    return color;
}

void Gradient::ColorKey::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, time, color);
}

void Gradient::AlphaKey::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, time, alpha);
}

void Gradient::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, colors, alphas);
}

} // namespace vorpex
