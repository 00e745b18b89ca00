/*
 * Computes the easing curves and picks one by its enum value. Most families define only their
 * ease-in, from which the Out and InOut templates derive the other two; the Expo, Sine, Elastic
 * and Bounce families write some or all of theirs out. EaseValue looks the curve up in a table
 * whose order must match the enum. The functions keep no state and don't clamp their input.
 */
#include "core/tween/TweenEasing.h"

#include <cmath>
#include <iterator>
#include <numbers>

namespace vorpex
{
namespace
{

// Makes BackIn dip to about -0.1 near t = 0.42, and so BackOut peak at about 1.1.
constexpr float OVERSHOOT = 1.70158f;
constexpr float HALF_PI = std::numbers::pi_v<float> / 2;
constexpr float TWO_PI = std::numbers::pi_v<float> * 2;

/// The mirror image of an ease-in.
template <auto In> float Out(float t)
{
    return 1 - In(1 - t);
}

/// An ease-in at half size, then its mirror image.
template <auto In> float InOut(float t)
{
    // The halves meet at 0.5 only if In(1) is 1 and In(0) is 0. For QuadIn, t = 0.75 gives 0.5 +
    // Out(0.5) / 2 = 0.875.
    return t <= 0.5f ? In(2 * t) / 2 : 0.5f + Out<In>(2 * t - 1) / 2;
}

} // namespace

float TweenEasings::BackIn(float t)
{
    return t * t * ((OVERSHOOT + 1) * t - OVERSHOOT);
}
float TweenEasings::BackOut(float t)
{
    return Out<BackIn>(t);
}
float TweenEasings::BackInOut(float t)
{
    return InOut<BackIn>(t);
}

float TweenEasings::CubeIn(float t)
{
    return t * t * t;
}
float TweenEasings::CubeOut(float t)
{
    return Out<CubeIn>(t);
}
float TweenEasings::CubeInOut(float t)
{
    return InOut<CubeIn>(t);
}

float TweenEasings::QuadIn(float t)
{
    return t * t;
}
float TweenEasings::QuadOut(float t)
{
    return Out<QuadIn>(t);
}
float TweenEasings::QuadInOut(float t)
{
    return InOut<QuadIn>(t);
}

float TweenEasings::QuarticIn(float t)
{
    return t * t * t * t;
}
float TweenEasings::QuarticOut(float t)
{
    return Out<QuarticIn>(t);
}
float TweenEasings::QuarticInOut(float t)
{
    return InOut<QuarticIn>(t);
}

float TweenEasings::ExpoIn(float t)
{
    // Doubles with each tenth of t: 0.5 at t = 0.9, 1 at t = 1.
    return std::exp2(10 * (t - 1));
}
float TweenEasings::ExpoOut(float t)
{
    return 1 - std::exp2(-10 * t);
}
float TweenEasings::ExpoInOut(float t)
{
    return t < 0.5f ? ExpoIn(2 * t) / 2 : 0.5f + ExpoOut(2 * t - 1) / 2;
}

float TweenEasings::SineIn(float t)
{
    return 1 - std::cos(t * HALF_PI);
}
float TweenEasings::SineOut(float t)
{
    return std::sin(t * HALF_PI);
}
float TweenEasings::SineInOut(float t)
{
    return static_cast<float>(0.5 - std::cos(std::numbers::pi * t) / 2);
}

float TweenEasings::ElasticIn(float t, float elasticity)
{
    // The formula would leave a small remainder here instead of an exact 0.
    if (t == 0)
        return 0;
    if (t / elasticity == 1)
        return 1;
    const float period = 0.3f * elasticity;
    const float u = t / elasticity - 1;
    // A sine that swells by a factor of 1024 over the run. The shift by a quarter period puts it
    // at -1 when u is 0, so the curve arrives at exactly the value 1.
    return -std::exp2(10 * u) * std::sin((elasticity * u - period / 4) * TWO_PI / period);
}

float TweenEasings::ElasticOut(float t, float elasticity)
{
    if (t == 0)
        return 0;
    if (t / elasticity == 1)
        return 1;
    const float period = 0.3f * elasticity;
    // The swing around 1 dies away. With elasticity 1 the period is 0.3, so at t = 0.15 the sine
    // is 1 and the value about 1.35.
    return std::exp2(-10 * t / elasticity) * std::sin((t - period / 4) * TWO_PI / period) + 1;
}

float TweenEasings::ElasticInOut(float t, float elasticity)
{
    if (t == 0)
        return 0;
    const float u = t / (0.5f * elasticity);
    if (u == 2)
        return 1;
    const float a = u - 1;
    const float period = 0.45f * elasticity;
    const float swing = std::sin((elasticity * a - period / 4) * TWO_PI / period);
    // At u = 1 the swing is -1 and both branches give 0.5, so the growing half joins the fading
    // one without a jump.
    return u < 1 ? -0.5f * std::exp2(10 * a) * swing : 0.5f * std::exp2(-10 * a) * swing + 1;
}

float TweenEasings::BounceOut(float t)
{
    // This is 2.75 squared, so each parabola reaches 1 where the next begins: hop(0, 0) at t = 1 /
    // 2.75 is 1. The second argument is the low point of each rebound, 0.75, then 0.9375, then
    // 0.984375. Changing one number breaks the joins.
    constexpr float STEEPNESS = 7.5625f;
    const auto hop = [t](float middle, float height) {
        return STEEPNESS * (t - middle) * (t - middle) + height;
    };
    if (t < 1 / 2.75f)
        return hop(0, 0);
    if (t < 2 / 2.75f)
        return hop(1.5f / 2.75f, 0.75f);
    if (t < 2.5f / 2.75f)
        return hop(2.25f / 2.75f, 0.9375f);
    return hop(2.625f / 2.75f, 0.984375f);
}
float TweenEasings::BounceIn(float t)
{
    return Out<BounceOut>(t);
}
float TweenEasings::BounceInOut(float t)
{
    // BounceIn at half size, then BounceOut at half size, written out in terms of BounceOut.
    return t < 0.5f ? (1 - BounceOut(1 - 2 * t)) / 2 : 1 - (1 - BounceOut(1 - 2 * (1 - t))) / 2;
}

float TweenEasings::EaseValue(TweenEasing easeStyle, float tweenFactor)
{
    // In the order of TweenEasing.
    static constexpr float (*EASINGS[])(float) = {
        [](float t) { return t; },
        BackIn,
        BackOut,
        BackInOut,
        CubeIn,
        CubeOut,
        CubeInOut,
        [](float t) { return ElasticIn(t); },
        [](float t) { return ElasticOut(t); },
        [](float t) { return ElasticInOut(t); },
        ExpoIn,
        ExpoOut,
        ExpoInOut,
        QuadIn,
        QuadOut,
        QuadInOut,
        SineIn,
        SineOut,
        SineInOut,
        IOSEaseIn,
        IOSEaseOut,
        IOSEaseInOut,
        QuarticIn,
        QuarticOut,
        QuarticInOut,
        BounceIn,
        BounceOut,
        BounceInOut,
    };
    // A new enum value needs its entry at the same position in the table. A negative value becomes
    // a huge index here and so falls back to linear as well.
    const auto index = static_cast<std::size_t>(easeStyle);
    return index < std::size(EASINGS) ? EASINGS[index](tweenFactor) : tweenFactor;
}

} // namespace vorpex
