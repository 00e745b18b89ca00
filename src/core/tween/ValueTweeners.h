// Tweens of single numbers: opacity, volume, sizes, counters, or whatever a callback makes of them.
#pragma once

#include "core/tween/TweenerKind.h"
#include "platform/ui/Forward.h"

#include <functional>
#include <string>

namespace vorpex
{

class AudioSource;

/// Base of the numbers that are written into a target.
class FloatTweenerBase : public KESTweenerBase, public KESIValueTweener<float>
{
};
template <class Kind, class T, class... Own>
using TargetFloatTweener = TargetValueTweener<Kind, FloatTweenerBase, float, T, Own...>;

class KESCanvasGroupAlphaTweener : public TargetFloatTweener<KESCanvasGroupAlphaTweener, CanvasGroup>
{
protected:
    void Apply(CanvasGroup& target) override;
};

/// Doesn't block the frame rate limiter.
class KESAudioSourceVolumeTweener : public TargetFloatTweener<KESAudioSourceVolumeTweener, AudioSource>
{
public:
    void Init(float from, float to, Ref<AudioSource> target, const TweenSettings& settings = {});

protected:
    void Apply(AudioSource& target) override;
};

class KESSliderValueTweener : public TargetFloatTweener<KESSliderValueTweener, Slider>
{
protected:
    void Apply(Slider& target) override;
};

enum class LayoutElementProperty { MinWidth, MinHeight, PreferredWidth, PreferredHeight };

/// One of the sizes that an element asks its layout for.
class KESLayoutElementTweener
    : public TargetFloatTweener<KESLayoutElementTweener, LayoutElement, LayoutElementProperty>
{
public:
    void Init(float from, float to, Ref<LayoutElement> target, LayoutElementProperty property,
              const TweenSettings& settings = {});

protected:
    void Apply(LayoutElement& target) override;

private:
    LayoutElementProperty propertyToTween{};
};
/// A counter in a text, such as a score that climbs. The formatter makes the whole text.
class KESNumericLabelTweener
    : public TargetFloatTweener<KESNumericLabelTweener, TextLabel, std::function<std::string(float)>>
{
public:
    using ValueFormatter = std::function<std::string(float)>;
    void Init(float from, float to, Ref<TextLabel> target, ValueFormatter argValueFormatter,
              const TweenSettings& settings = {});

protected:
    void Apply(TextLabel& target) override;

private:
    ValueFormatter valueFormatter;
};

/// Hands every value to a callback. Easings that overshoot carry it beyond its ends.
class KESFloatValueTweener
    : public TweenerKind<KESFloatValueTweener, FloatTweenerBase, float, float, Listener<float>>
{
public:
    Listener<float> onValueChanged;

    void Init(float argFrom, float argTo, Listener<float> argOnValueChanged,
              const TweenSettings& settings = {});

protected:
    void PerformTween(float tweenFactor, bool isFinished) override;
};

/// Reports each whole number once as it passes it.
class KESStepTweener : public TweenerKind<KESStepTweener, KESTweenerBase, int, int, Listener<int>>,
                       public KESIValueTweener<int>
{
public:
    Listener<int> onValueChanged;

    void Init(int argFrom, int argTo, Listener<int> argOnValueChanged, const TweenSettings& settings = {});

protected:
    void PerformTween(float tweenFactor, bool isFinished) override;

private:
    int previousValue = 0;
};

/// Calls a function with the eased factor; without one it is a pure delay.
class KESGenericTweener : public KESTweenerBase
{
public:
    using PerformTweenFunction = Listener<float, bool>; // eased factor, whether it is the last
    PerformTweenFunction tweenUpdateFunction;

    static std::shared_ptr<KESGenericTweener> Create(PerformTweenFunction argTweenUpdateFunction,
                                                     const TweenSettings& settings = {},
                                                     float argRuntime = ENDLESS);
    static std::shared_ptr<KESGenericTweener> Create(Listener<float> argTweenUpdateFunction,
                                                     const TweenSettings& settings = {});
    /// Completes after this time and does nothing else.
    static std::shared_ptr<KESGenericTweener> CreateDelay(float argDelay, Listener<> onCompleted = {});

    void Init(PerformTweenFunction argTweenUpdateFunction, const TweenSettings& settings = {},
              float argRuntime = ENDLESS);

protected:
    void PerformTween(float argTweenFactor, bool isFinished) override;
};

} // namespace vorpex
