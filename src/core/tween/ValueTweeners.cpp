#include "core/tween/ValueTweeners.h"

#include "platform/audio/AudioSource.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Slider.h"
#include "platform/ui/layout/LayoutElement.h"

#include <cmath>

namespace vorpex
{

void KESCanvasGroupAlphaTweener::Apply(CanvasGroup& argTarget)
{
    argTarget.alpha = value;
}

void KESAudioSourceVolumeTweener::Init(float argFrom, float argTo, Ref<AudioSource> argTarget,
                                       const TweenSettings& argSettings)
{
    TargetValueTweener::Init(argFrom, argTo, std::move(argTarget), argSettings);
    blockFrameRateLimiter = false;
}

void KESAudioSourceVolumeTweener::Apply(AudioSource& argTarget)
{
    argTarget.SetVolume(value);
}

void KESSliderValueTweener::Apply(Slider& argTarget)
{
    argTarget.SetValue(value);
}

void KESLayoutElementTweener::Init(float argFrom, float argTo, Ref<LayoutElement> argTarget,
                                   LayoutElementProperty argProperty, const TweenSettings& argSettings)
{
    TargetValueTweener::Init(argFrom, argTo, std::move(argTarget), argSettings);
    propertyToTween = argProperty;
}

void KESLayoutElementTweener::Apply(LayoutElement& argTarget)
{
    switch (propertyToTween) {
    case LayoutElementProperty::MinWidth:
        return argTarget.SetMinWidth(value);
    case LayoutElementProperty::MinHeight:
        return argTarget.SetMinHeight(value);
    case LayoutElementProperty::PreferredWidth:
        return argTarget.SetPreferredWidth(value);
    case LayoutElementProperty::PreferredHeight:
        return argTarget.SetPreferredHeight(value);
    }
}

void KESNumericLabelTweener::Init(float argFrom, float argTo, Ref<TextLabel> argTarget,
                                  ValueFormatter argValueFormatter, const TweenSettings& argSettings)
{
    TargetValueTweener::Init(argFrom, argTo, std::move(argTarget), argSettings);
    valueFormatter = std::move(argValueFormatter);
}

void KESNumericLabelTweener::Apply(TextLabel& argTarget)
{
    argTarget.SetText(valueFormatter(value));
}

void KESFloatValueTweener::Init(float argFrom, float argTo, Listener<float> argOnValueChanged,
                                const TweenSettings& argSettings)
{
    KESTweenerBase::Init(argSettings);
    from = argFrom;
    to = argTo;
    onValueChanged = std::move(argOnValueChanged);
}

void KESFloatValueTweener::PerformTween(float argTweenFactor, bool /*isFinished*/)
{
    if (!onValueChanged)
        return;
    value = (1 - argTweenFactor) * from + argTweenFactor * to;
    onValueChanged(value);
}

void KESStepTweener::Init(int argFrom, int argTo, Listener<int> argOnValueChanged,
                          const TweenSettings& argSettings)
{
    KESTweenerBase::Init(argSettings);
    previousValue = from - 1;
    from = argFrom;
    to = argTo;
    onValueChanged = std::move(argOnValueChanged);
}

void KESStepTweener::PerformTween(float argTweenFactor, bool /*isFinished*/)
{
    if (!onValueChanged)
        return;
    const float exact =
        (1 - argTweenFactor) * static_cast<float>(from) + argTweenFactor * static_cast<float>(to);
    value = static_cast<int>(from < to ? std::floor(exact) : std::ceil(exact));
    if (value == previousValue)
        return;
    previousValue = value;
    onValueChanged(value);
}

std::shared_ptr<KESGenericTweener> KESGenericTweener::Create(PerformTweenFunction argTweenUpdateFunction,
                                                             const TweenSettings& argSettings,
                                                             float argRuntime)
{
    auto tweener = std::make_shared<KESGenericTweener>();
    tweener->Init(std::move(argTweenUpdateFunction), argSettings, argRuntime);
    return tweener;
}

std::shared_ptr<KESGenericTweener> KESGenericTweener::Create(Listener<float> argTweenUpdateFunction,
                                                             const TweenSettings& argSettings)
{
    return Create([update = std::move(argTweenUpdateFunction)](float factor, bool) { update(factor); },
                  argSettings);
}

std::shared_ptr<KESGenericTweener> KESGenericTweener::CreateDelay(float argDelay, Listener<> onCompleted)
{
    return Create(PerformTweenFunction(),
                  {.duration = 0, .delay = argDelay, .onComplete = std::move(onCompleted)});
}

void KESGenericTweener::Init(PerformTweenFunction argTweenUpdateFunction, const TweenSettings& argSettings,
                             float argRuntime)
{
    KESTweenerBase::Init(argSettings, argRuntime);
    tweenUpdateFunction = std::move(argTweenUpdateFunction);
}

void KESGenericTweener::PerformTween(float argTweenFactor, bool isFinished)
{
    tweenUpdateFunction(argTweenFactor, isFinished);
}

} // namespace vorpex
