#pragma once

#include "core/tween/KESTweenTracker.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class SceneObject;
class Transform;

/// The movements that the goal views share. Each puts its end state in place with its last value, so ending
/// it early, without callbacks, leaves the view as if it had played. Tweens that run side by side and can be
/// ended together.
class GoalTweens
{
public:
    static constexpr float CHECK_FADE_SECONDS = 0.33f;
    static constexpr float POP_HALF_SECONDS = 0.16f;
    static constexpr float TURN_OVER_SECONDS = 1.083f; // of a cell, or of the bonus display

    /// Switch it off for animations that repeat without end, to save power.
    bool holdTopFrameRate = true;

    /// Runs the function with the eased factor and whether it is the last.
    void Play(Listener<float, bool> step, const TweenSettings& settings);
    void After(float seconds, Listener<> action);
    /// Fades the checked look in or out over the unchecked one, which may be missing.
    void Check(CanvasGroup& checked, Ref<SceneObject> unchecked, bool isChecked,
               const TweenSettings& settings);
    /// The same without an animation.
    static void SetChecked(CanvasGroup& checked, const Ref<SceneObject>& unchecked, bool isChecked);
    /// Swells to 1.5 times its size and back.
    void Pop(Transform& target, float delay, Listener<> onPeak = {}, Listener<> onComplete = {});

    /// Jumps to the end of all; their callbacks don't run.
    void Finish() { running.StopAllTweens(OnComplete::IsSkipped, TweenedValue::JumpsToItsEnd); }

private:
    KESTweenTracker running;
};

} // namespace vorpex
