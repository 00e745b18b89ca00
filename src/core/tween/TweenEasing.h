// The curves that shape a tween's course.
#pragma once

#include "platform/base/EnumNames.h"

namespace vorpex
{

enum class TweenEasing {
    Linear,
    BackIn,
    BackOut,
    BackInOut,
    CubeIn,
    CubeOut,
    CubeInOut,
    ElasticIn,
    ElasticOut,
    ElasticInOut,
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
VORPEX_ENUM_NAMES(TweenEasing, Linear, BackIn, BackOut, BackInOut, CubeIn, CubeOut, CubeInOut, ElasticIn,
                  ElasticOut, ElasticInOut, ExpoIn, ExpoOut, ExpoInOut, QuadIn, QuadOut, QuadInOut, SineIn,
                  SineOut, SineInOut, IOSEaseIn, IOSEaseOut, IOSEaseInOut, QuarticIn, QuarticOut,
                  QuarticInOut, BounceIn, BounceOut, BounceInOut);

/// Each maps the linear factor (0 at the start, 1 at the end) to the eased one. The Back and Elastic curves
/// leave the range between; the Expo curves stop 1/1024 short of their ends.
struct TweenEasings {
    /// Unknown easings are linear.
    static float EaseValue(TweenEasing easeStyle, float tweenFactor);

    static float BackIn(float t);
    static float BackOut(float t);
    static float BackInOut(float t);
    static float CubeIn(float t);
    static float CubeOut(float t);
    static float CubeInOut(float t);
    /// Reaches its end at t = elasticity, like the other two.
    static float ElasticIn(float t, float elasticity = 1);
    static float ElasticOut(float t, float elasticity = 1);
    static float ElasticInOut(float t, float elasticity = 1);
    static float ExpoIn(float t);
    static float ExpoOut(float t);
    static float ExpoInOut(float t);
    static float QuadIn(float t);
    static float QuadOut(float t);
    static float QuadInOut(float t);
    static float SineIn(float t);
    static float SineOut(float t);
    static float SineInOut(float t);
    static float IOSEaseIn(float t) { return SineIn(t); }
    static float IOSEaseOut(float t) { return SineOut(t); }
    static float IOSEaseInOut(float t) { return SineInOut(t); }
    static float QuarticIn(float t);
    static float QuarticOut(float t);
    static float QuarticInOut(float t);
    static float BounceIn(float t);
    static float BounceOut(float t);
    static float BounceInOut(float t);
};

} // namespace vorpex
