// How a view comes and goes.
#pragma once

#include "core/tween/TweenEasing.h"
#include "platform/scene/Clip.h"
#include "platform/scene/DataAsset.h"

#include <memory>

namespace vorpex
{

/// Places around the canvas, as flags: a side stands for just beyond the canvas's edge.
enum class KESAnchor {
    Center = 1,
    Top = 2,
    Right = 4,
    Bottom = 8,
    Left = 16,
    TopRight = Top | Right,
    BottomRight = Bottom | Right,
    TopLeft = Top | Left,
    BottomLeft = Bottom | Left,
};
VORPEX_ENUM_NAMES(KESAnchor, Center, Top, Right, Bottom, Left, TopRight, BottomRight, TopLeft, BottomLeft);
constexpr bool HasAnchor(KESAnchor anchors, KESAnchor one)
{
    return (static_cast<int>(anchors) & static_cast<int>(one)) != 0;
}

/// One animation: a slide between two anchors, or a clip.
struct KESPresentationParameter {
    enum class EasingStyle { KES, EngineCurve };
    enum class AnimationType { Position, AnimationClip };
    static constexpr float DEFAULT_DURATION = 0.2f;
    static constexpr KESAnchor DEFAULT_FROM_DIRECTION = KESAnchor::Bottom;
    static constexpr KESAnchor DEFAULT_TO_DIRECTION = KESAnchor::Center;

    EasingStyle easingStyle = EasingStyle::KES;
    Curve tweenCurve; // counts with EasingStyle::EngineCurve only
    TweenEasing tweenEasing = TweenEasing::Linear;
    AnimationType animationType = AnimationType::Position;
    float tweenDuration = DEFAULT_DURATION; // seconds; clips last as long as they are
    KESAnchor fromDirection = DEFAULT_FROM_DIRECTION;
    KESAnchor toDirection = DEFAULT_TO_DIRECTION;
    std::shared_ptr<Clip> animClip;

    float GetDuration() const;
    void Describe(FieldVisitor& fields);
};
VORPEX_ENUM_NAMES(KESPresentationParameter::EasingStyle, KES, EngineCurve);
VORPEX_ENUM_NAMES(KESPresentationParameter::AnimationType, Position, AnimationClip);

/// The pair that a view uses. A new one slides up from below the screen and back down.
class KESPresentationParams : public DataAsset
{
public:
    KESPresentationParameter presentParameters;
    KESPresentationParameter dismissParameters{.fromDirection = KESAnchor::Center,
                                               .toDirection = KESAnchor::Bottom};

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
