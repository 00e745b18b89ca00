/*
 * Builds the shared movements out of one primitive: Play creates a tween, puts it in the tracker
 * and starts it. After is a Play without a step, Check and Pop use Plays with one, so Finish can
 * end them all together. SetChecked works without the tracker and also gives Check its final
 * state.
 */
#include "framework/goals/views/GoalTweens.h"

#include "core/tween/ValueTweeners.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/CanvasGroup.h"

#include <cmath>

namespace vorpex
{

static void Blend(CanvasGroup& checked, const Ref<SceneObject>& unchecked, float share)
{
    // At a share of 0.2 the unchecked look is down to 0.4, and from a third on it is gone.
    checked.alpha = share;
    // The unchecked look fades three times as fast, so that the two texts hardly overlap.
    if (auto* leaving = unchecked ? unchecked->GetComponent<CanvasGroup>() : nullptr)
        leaving->alpha = Clamp01(1 - 3 * share);
}

void GoalTweens::Play(Listener<float, bool> step, const TweenSettings& settings)
{
    const auto tween = KESGenericTweener::Create(std::move(step), settings);
    tween->blockFrameRateLimiter = holdTopFrameRate;
    running.TrackTweener(tween);
    tween->Start();
}

void GoalTweens::After(float seconds, Listener<> action)
{
    if (action)
        Play({}, {.duration = seconds, .onComplete = std::move(action)});
}

void GoalTweens::Check(CanvasGroup& checked, Ref<SceneObject> unchecked, bool isChecked,
                       const TweenSettings& settings)
{
    // Both looks must be on while they fade; the last step switches one of them off again.
    checked.Object().SetActive(true);
    if (unchecked)
        unchecked->SetActive(true);
    const auto fade = [&checked, unchecked, isChecked](float factor, bool isLast) {
        Blend(checked, unchecked, isChecked ? factor : 1 - factor);
        if (isLast)
            SetChecked(checked, unchecked, isChecked);
    };
    Play({checked, fade}, settings);
}

void GoalTweens::SetChecked(CanvasGroup& checked, const Ref<SceneObject>& unchecked, bool isChecked)
{
    Blend(checked, unchecked, isChecked ? 1.0f : 0.0f);
    checked.Object().SetActive(isChecked);
    if (unchecked)
        unchecked->SetActive(!isChecked);
}

void GoalTweens::Pop(Transform& target, float delay, Listener<> onPeak, Listener<> onComplete)
{
    const auto swell = [&target](float factor, bool) {
        // Factors 0, 0.5 and 1 give the scales 1, 1.5 and 1, whatever scale the target had before.
        target.SetLocalScale(1.5f - std::fabs(factor - 0.5f));
    };
    After(delay + POP_HALF_SECONDS, std::move(onPeak));
    Play({target, swell},
         {.duration = 2 * POP_HALF_SECONDS, .delay = delay, .onComplete = std::move(onComplete)});
}

} // namespace vorpex
