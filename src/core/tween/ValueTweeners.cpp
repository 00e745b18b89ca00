/*
 * Writes tweened numbers into UI elements and audio sources, or hands them to callbacks. In the
 * tweeners with a target, Init passes both ends and the target to the shared base and then sets
 * the tweener's own extras; Apply puts the current value where it belongs. The callback tweeners
 * implement PerformTween themselves: the float and step ones blend their two ends by the eased
 * factor, while the generic one passes the factor straight on.
 */
#include "core/tween/ValueTweeners.h"

#include "platform/audio/AudioSource.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Slider.h"
#include "platform/ui/layout/LayoutElement.h"

#include <cmath>

namespace vorpex
{

void KESCanvasGroupAlphaTweener::Apply(CanvasGroup& target)
{
    target.alpha = value;
}

void KESAudioSourceVolumeTweener::Init(float from, float to, Ref<AudioSource> target,
                                       const TweenSettings& settings)
{
    TargetValueTweener::Init(from, to, std::move(target), settings);
    // Set after the base Init, so this value stands whatever the base puts there.
    blockFrameRateLimiter = false;
}

void KESAudioSourceVolumeTweener::Apply(AudioSource& target)
{
    target.SetVolume(value);
}

void KESSliderValueTweener::Apply(Slider& target)
{
    target.SetValue(value);
}

void KESLayoutElementTweener::Init(float from, float to, Ref<LayoutElement> target,
                                   LayoutElementProperty property, const TweenSettings& settings)
{
    TargetValueTweener::Init(from, to, std::move(target), settings);
    propertyToTween = property;
}

void KESLayoutElementTweener::Apply(LayoutElement& target)
{
    // Each property needs its own case: one without a case would leave the element unchanged.
    switch (propertyToTween) {
    case LayoutElementProperty::MinWidth:
        return target.SetMinWidth(value);
    case LayoutElementProperty::MinHeight:
        return target.SetMinHeight(value);
    case LayoutElementProperty::PreferredWidth:
        return target.SetPreferredWidth(value);
    case LayoutElementProperty::PreferredHeight:
        return target.SetPreferredHeight(value);
    }
}

void KESNumericLabelTweener::Init(float from, float to, Ref<TextLabel> target,
                                  ValueFormatter argValueFormatter, const TweenSettings& settings)
{
    TargetValueTweener::Init(from, to, std::move(target), settings);
    valueFormatter = std::move(argValueFormatter);
}

void KESNumericLabelTweener::Apply(TextLabel& target)
{
    // The formatter gets the unrounded value and must not be empty, since calling an empty
    // std::function throws std::bad_function_call.
    target.SetText(valueFormatter(value));
}

void KESFloatValueTweener::Init(float argFrom, float argTo, Listener<float> argOnValueChanged,
                                const TweenSettings& settings)
{
    KESTweenerBase::Init(settings);
    from = argFrom;
    to = argTo;
    onValueChanged = std::move(argOnValueChanged);
}

void KESFloatValueTweener::PerformTween(float tweenFactor, bool /*isFinished*/)
{
    if (!onValueChanged)
        return;
    // At factor 1 this gives exactly the end value. From 10 to 20, factor 0.25 gives 7.5 + 5 =
    // 12.5, and an overshooting 1.1 gives 21.
    value = (1 - tweenFactor) * from + tweenFactor * to;
    onValueChanged(value);
}

void KESStepTweener::Init(int argFrom, int argTo, Listener<int> argOnValueChanged,
                          const TweenSettings& settings)
{
    KESTweenerBase::Init(settings);
    previousValue = from - 1;
    from = argFrom;
    to = argTo;
    onValueChanged = std::move(argOnValueChanged);
}

void KESStepTweener::PerformTween(float tweenFactor, bool /*isFinished*/)
{
    if (!onValueChanged)
        return;
    const float exact = (1 - tweenFactor) * static_cast<float>(from) + tweenFactor * static_cast<float>(to);
    // Rounds towards the start, so a number counts only once it is reached: halfway between 0 and
    // 3, at 1.5, this gives 1 going up and 2 going down.
    value = static_cast<int>(from < to ? std::floor(exact) : std::ceil(exact));
    // Compares with the last reported number only, so a long frame can skip some: going up, exact
    // values of 1.9 and then 4.2 report 1 and then 4.
    if (value == previousValue)
        return;
    previousValue = value;
    onValueChanged(value);
}

std::shared_ptr<KESGenericTweener> KESGenericTweener::Create(PerformTweenFunction argTweenUpdateFunction,
                                                             const TweenSettings& settings, float argRuntime)
{
    auto tweener = std::make_shared<KESGenericTweener>();
    tweener->Init(std::move(argTweenUpdateFunction), settings, argRuntime);
    return tweener;
}

std::shared_ptr<KESGenericTweener> KESGenericTweener::Create(Listener<float> argTweenUpdateFunction,
                                                             const TweenSettings& settings)
{
    return Create([update = std::move(argTweenUpdateFunction)](float factor, bool) { update(factor); },
                  settings);
}

std::shared_ptr<KESGenericTweener> KESGenericTweener::CreateDelay(float argDelay, Listener<> onCompleted)
{
    return Create(PerformTweenFunction(),
                  {.duration = 0, .delay = argDelay, .onComplete = std::move(onCompleted)});
}

void KESGenericTweener::Init(PerformTweenFunction argTweenUpdateFunction, const TweenSettings& settings,
                             float argRuntime)
{
    KESTweenerBase::Init(settings, argRuntime);
    tweenUpdateFunction = std::move(argTweenUpdateFunction);
}

void KESGenericTweener::PerformTween(float argTweenFactor, bool isFinished)
{
    // A delay from CreateDelay has an empty function, so an empty Listener must stay callable.
    tweenUpdateFunction(argTweenFactor, isFinished);
}

} // namespace vorpex
