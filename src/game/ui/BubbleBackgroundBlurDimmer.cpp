#include "game/ui/BubbleBackgroundBlurDimmer.h"

#include "core/tween/ValueTweeners.h"
#include "platform/scene/Describe.h"
#include "platform/ui/Image.h"

namespace vorpex
{
VORPEX_COMPONENT(BubbleBackgroundBlurDimmer);

void BubbleBackgroundBlurDimmer::OnCreated()
{
    SetBlur(minBlurValue);
    blurImage->SetEnabled(false);
}

void BubbleBackgroundBlurDimmer::Dim(bool argIsInstant)
{
    BlurTo(maxBlurValue, Afterwards::Show, argIsInstant);
}

void BubbleBackgroundBlurDimmer::Clear(bool argIsInstant)
{
    BlurTo(minBlurValue, Afterwards::Hide, argIsInstant);
}

void BubbleBackgroundBlurDimmer::BlurTo(float argValue, Afterwards argAfterwards, bool argIsInstant)
{
    RemoveAndForget(blurTweener);
    afterwards = argAfterwards;
    if (argIsInstant) {
        SetBlur(argValue);
        blurImage->SetEnabled(argAfterwards == Afterwards::Show);
        return;
    }
    if (argAfterwards == Afterwards::Show)
        blurImage->SetEnabled(true);
    const float start = blurImage->OwnMaterial().GetFloat(blurPropertyName);
    blurTweener = KESGenericTweener::Create(
        Listener<float>(*this,
                        [this, start, argValue](float factor) { SetBlur(Lerp(start, argValue, factor)); }),
        {.duration = tweenDuration, .easing = tweenEasing});
    blurTweener->onTweenCleanup += Bind<&BubbleBackgroundBlurDimmer::HandleTweenCleanup>(*this);
    blurTweener->Start();
}

void BubbleBackgroundBlurDimmer::SetBlur(float argValue)
{
    blurImage->OwnMaterial().Set(blurPropertyName, argValue);
}

void BubbleBackgroundBlurDimmer::HandleTweenCleanup(KESTweenerBase& argTweener)
{
    if (blurTweener.get() != &argTweener) // an interrupted one, a frame late
        return;
    blurTweener = nullptr;
    if (afterwards == Afterwards::Hide)
        blurImage->SetEnabled(false);
}

void BubbleBackgroundBlurDimmer::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, blurImage);
    VORPEX_FIELDS(fields, blurPropertyName, minBlurValue, maxBlurValue, tweenDuration, tweenEasing);
}

} // namespace vorpex
