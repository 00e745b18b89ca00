/*
 * Compares easing curves with known values at the start, at one point between and at the end, then
 * checks a curve that blends two easings over a range. The easings are picked by enum value from a
 * table; elasticity is tested by calling its function directly.
 */
#include "core/tween/TweenEasing.h"
#include "core/tween/KESBlendedTweenEasingCurve.h"

#include <gtest/gtest.h>

#include <cmath>

namespace vorpex
{
namespace
{

TEST(Easings, StartEndAndPassTheirKnownPoints)
{
    // The exponential curves miss their ends slightly: 2 to the power of -10 is 1/1024, not 0. The
    // in-out form halves that gap and has it at both ends.
    const float expoGap = 1 / 1024.0f;
    const struct {
        // The rows cast from 28 and -1 expect 0.3 at 0.3, so an unknown value acts like Linear.
        TweenEasing easing;
        float at, expected;
        float start = 0, end = 1;
    } examples[] = {
        {TweenEasing::Linear, 0.3f, 0.3f},
        {TweenEasing::BackIn, 0.4f, -0.0994f},
        {TweenEasing::BackOut, 0.6f, 1.0994f},
        {TweenEasing::BackInOut, 0.2f, -0.0497f},
        {TweenEasing::CubeIn, 0.5f, 0.125f},
        {TweenEasing::CubeOut, 0.5f, 0.875f},
        {TweenEasing::CubeInOut, 0.75f, 0.9375f},
        {TweenEasing::ElasticIn, 0.85f, -0.35355f},
        {TweenEasing::ElasticOut, 0.15f, 1.35355f},
        {TweenEasing::ElasticInOut, 0.5f, 0.5f},
        {TweenEasing::ExpoIn, 0.5f, 0.03125f, expoGap, 1},
        {TweenEasing::ExpoOut, 0.5f, 0.96875f, 0, 1 - expoGap},
        {TweenEasing::ExpoInOut, 0.5f, 0.5f, expoGap / 2, 1 - expoGap / 2},
        {TweenEasing::QuadIn, 0.5f, 0.25f},
        {TweenEasing::QuadOut, 0.5f, 0.75f},
        {TweenEasing::QuadInOut, 0.25f, 0.125f},
        {TweenEasing::SineIn, 0.5f, 1 - std::sqrt(0.5f)},
        {TweenEasing::SineOut, 0.5f, std::sqrt(0.5f)},
        {TweenEasing::SineInOut, 0.25f, 0.14645f},
        {TweenEasing::IOSEaseIn, 0.5f, 1 - std::sqrt(0.5f)},
        {TweenEasing::IOSEaseOut, 0.5f, std::sqrt(0.5f)},
        {TweenEasing::IOSEaseInOut, 0.25f, 0.14645f},
        {TweenEasing::QuarticIn, 0.5f, 0.0625f},
        {TweenEasing::QuarticOut, 0.5f, 0.9375f},
        {TweenEasing::QuarticInOut, 0.25f, 0.03125f},
        {TweenEasing::BounceIn, 0.5f, 0.234375f},
        {TweenEasing::BounceOut, 0.5f, 0.765625f},
        {TweenEasing::BounceInOut, 0.75f, 0.8828125f},
        {static_cast<TweenEasing>(28), 0.3f, 0.3f},
        {static_cast<TweenEasing>(-1), 0.3f, 0.3f},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(static_cast<int>(example.easing));
        EXPECT_NEAR(TweenEasings::EaseValue(example.easing, 0), example.start, 1e-6);
        // The tolerance is wider here because several expected values are rounded to four or five
        // decimals.
        EXPECT_NEAR(TweenEasings::EaseValue(example.easing, example.at), example.expected, 1e-4);
        EXPECT_NEAR(TweenEasings::EaseValue(example.easing, 1), example.end, 1e-6);
    }
    EXPECT_EQ(TweenEasings::ElasticOut(2, 2), 1) << "a larger elasticity takes longer";
    // With elasticity 2 the curve is still swinging at time 1 and settles only at 2.
    EXPECT_NE(TweenEasings::ElasticOut(1, 2), 1);
}

TEST(Easings, BlendWithinTheirRange)
{
    const KESBlendedTweenEasingCurve blend{TweenEasing::QuadIn, TweenEasing::Linear, {0.4f, 0.6f}};
    EXPECT_FLOAT_EQ(blend.Evaluate(0.4f), 0.16f);
    // Halfway through the range both curves count equally: (0.25 + 0.5) / 2 is 0.375.
    EXPECT_FLOAT_EQ(blend.Evaluate(0.5f), 0.375f);
    EXPECT_FLOAT_EQ(blend.Evaluate(0.7f), 0.7f);

    // A range without width leaves nothing to blend: the first easing holds up to and including
    // 0.5, the second follows.
    const KESBlendedTweenEasingCurve step{TweenEasing::QuadIn, TweenEasing::Linear, {0.5f, 0.5f}};
    EXPECT_FLOAT_EQ(step.Evaluate(0.5f), 0.25f);
    EXPECT_FLOAT_EQ(step.Evaluate(0.6f), 0.6f);
}

} // namespace
} // namespace vorpex
