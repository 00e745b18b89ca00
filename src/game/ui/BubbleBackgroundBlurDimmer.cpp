/*
 * Fades a full-screen blur in and out by writing one float of the image's material. Dim and Clear
 * both go through BlurTo, which either sets the value at once or starts a tween towards it. The
 * image stays enabled during a fade out and is switched off only in the tween's cleanup.
 */
#include "game/ui/BubbleBackgroundBlurDimmer.h"

#include "core/tween/ValueTweeners.h"
#include "platform/scene/Describe.h"
#include "platform/ui/Image.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleBackgroundBlurDimmer);

void BubbleBackgroundBlurDimmer::OnCreated()
{
    // BlurTo reads its starting value from the material, so the first Dim needs the minimum to be
    // there already.
    SetBlur(minBlurValue);
    blurImage->SetEnabled(false);
}

void BubbleBackgroundBlurDimmer::Dim(bool isInstant)
{
    BlurTo(maxBlurValue, Afterwards::Show, isInstant);
}

void BubbleBackgroundBlurDimmer::Clear(bool isInstant)
{
    BlurTo(minBlurValue, Afterwards::Hide, isInstant);
}

void BubbleBackgroundBlurDimmer::BlurTo(float value, Afterwards argAfterwards, bool isInstant)
{
    // The running tween has to go first, or its next factor would overwrite the value set below.
    RemoveAndForget(blurTweener);
    afterwards = argAfterwards;
    if (isInstant) {
        SetBlur(value);
        blurImage->SetEnabled(argAfterwards == Afterwards::Show);
        return;
    }
    if (argAfterwards == Afterwards::Show)
        blurImage->SetEnabled(true);
    // Starting from the present value avoids a jump when the direction changes midway. With the
    // default range of 0 to 4, a Clear at 2 runs from 2 to 0, still over the full duration.
    const float start = blurImage->OwnMaterial().GetFloat(blurPropertyName);
    blurTweener = KESGenericTweener::Create(
        Listener<float>(*this, [this, start, value](float factor) { SetBlur(Lerp(start, value, factor)); }),
        {.duration = tweenDuration, .easing = tweenEasing});
    blurTweener->onTweenCleanup += Bind<&BubbleBackgroundBlurDimmer::HandleTweenCleanup>(*this);
    blurTweener->Start();
}

void BubbleBackgroundBlurDimmer::SetBlur(float value)
{
    blurImage->OwnMaterial().Set(blurPropertyName, value);
}

void BubbleBackgroundBlurDimmer::HandleTweenCleanup(KESTweenerBase& tweener)
{
    if (blurTweener.get() != &tweener) // an interrupted one, a frame late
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
