#include "framework/goals/views/GoalTweens.h"

#include "core/tween/ValueTweeners.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/CanvasGroup.h"

#include <cmath>

namespace vorpex
{

static void Blend(CanvasGroup& checked, const Ref<SceneObject>& unchecked, float share)
{
    checked.alpha = share;
    // The unchecked look fades three times as fast, so that the two texts hardly overlap.
    if (auto* leaving = unchecked ? unchecked->GetComponent<CanvasGroup>() : nullptr)
        leaving->alpha = Clamp01(1 - 3 * share);
}

void GoalTweens::Play(Listener<float, bool> argStep, const TweenSettings& argSettings)
{
    const auto tween = KESGenericTweener::Create(std::move(argStep), argSettings);
    tween->blockFrameRateLimiter = holdTopFrameRate;
    running.TrackTweener(tween);
    tween->Start();
}

void GoalTweens::After(float argSeconds, Listener<> argAction)
{
    if (argAction)
        Play({}, {.duration = argSeconds, .onComplete = std::move(argAction)});
}

void GoalTweens::Check(CanvasGroup& argChecked, Ref<SceneObject> argUnchecked, bool argIsChecked,
                       const TweenSettings& argSettings)
{
    argChecked.Object().SetActive(true);
    if (argUnchecked)
        argUnchecked->SetActive(true);
    const auto fade = [&argChecked, argUnchecked, argIsChecked](float factor, bool isLast) {
        Blend(argChecked, argUnchecked, argIsChecked ? factor : 1 - factor);
        if (isLast)
            SetChecked(argChecked, argUnchecked, argIsChecked);
    };
    Play({argChecked, fade}, argSettings);
}

void GoalTweens::SetChecked(CanvasGroup& argChecked, const Ref<SceneObject>& argUnchecked, bool argIsChecked)
{
    Blend(argChecked, argUnchecked, argIsChecked ? 1.0f : 0.0f);
    argChecked.Object().SetActive(argIsChecked);
    if (argUnchecked)
        argUnchecked->SetActive(!argIsChecked);
}

void GoalTweens::Pop(Transform& argTarget, float argDelay, Listener<> argOnPeak, Listener<> argOnComplete)
{
    const auto swell = [&argTarget](float factor, bool) {
        argTarget.SetLocalScale(1.5f - std::fabs(factor - 0.5f));
    };
    After(argDelay + POP_HALF_SECONDS, std::move(argOnPeak));
    Play({argTarget, swell},
         {.duration = 2 * POP_HALF_SECONDS, .delay = argDelay, .onComplete = std::move(argOnComplete)});
}

} // namespace vorpex
