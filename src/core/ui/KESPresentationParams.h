// How a view comes and goes.
#pragma once

#include "core/tween/TweenEasing.h"
#include "platform/scene/Clip.h"
#include "platform/scene/DataAsset.h"

#include <memory>

namespace vorpex
{

/// Positions around the canvas, as flags. A side means just outside that edge of the canvas.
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
    Curve tweenCurve; // used only with EasingStyle::EngineCurve
    TweenEasing tweenEasing = TweenEasing::Linear;
    AnimationType animationType = AnimationType::Position;
    float tweenDuration = DEFAULT_DURATION; // seconds; a clip uses its own length
    KESAnchor fromDirection = DEFAULT_FROM_DIRECTION;
    KESAnchor toDirection = DEFAULT_TO_DIRECTION;
    std::shared_ptr<Clip> animClip;

    float GetDuration() const;
    void Describe(FieldVisitor& fields);
};
VORPEX_ENUM_NAMES(KESPresentationParameter::EasingStyle, KES, EngineCurve);
VORPEX_ENUM_NAMES(KESPresentationParameter::AnimationType, Position, AnimationClip);

/// A view's show and dismiss animations. By default it slides up from below the screen and back down.
class KESPresentationParams : public DataAsset
{
public:
    KESPresentationParameter presentParameters;
    KESPresentationParameter dismissParameters{.fromDirection = KESAnchor::Center,
                                               .toDirection = KESAnchor::Bottom};

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
