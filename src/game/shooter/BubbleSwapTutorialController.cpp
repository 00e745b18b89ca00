/*
 * Fades an arrow and a text in and out and makes them sway on a sine wave while they are active.
 * Init records the resting position and scale, and both Show and the pulse work from these, so it
 * must run before either. Show activates the whole object; Hide deactivates it, after the fade if
 * there is one. One tweener serves both directions, and each call ends the earlier fade before it
 * begins its own.
 */
#include "game/shooter/BubbleSwapTutorialController.h"

#include "core/tween/ValueTweeners.h"
#include "game/shooter/SineWave.h"
#include "game/shooter/WorldSpaceButton2D.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/text/WorldText.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleSwapTutorialController);

void BubbleSwapTutorialController::Init()
{
    // A second recording could catch the arrow in mid-bounce and take that for its resting place.
    if (std::exchange(isInitialized, true))
        return;
    swapTutorialArrowStartPosition = arrowSpriteRenderer->GetTransform().LocalPosition();
    swapTutorialTextStartScale = instructionText->GetTransform().LocalScale();
}

void BubbleSwapTutorialController::EndFade()
{
    RemoveAndForget(swapTutorialFadeTweener);
}

void BubbleSwapTutorialController::SetAlpha(float alpha)
{
    arrowSpriteRenderer->color.a = alpha;
    instructionText->color.a = alpha;
}

void BubbleSwapTutorialController::Show(bool animate)
{
    if (std::exchange(isShowing, true))
        return;
    // This has to come before the object is activated for good: a fade-out still running would
    // deactivate it again on completion.
    EndFade();
    Object().SetActive(true);
    arrowSpriteRenderer->GetTransform().SetLocalPosition(swapTutorialArrowStartPosition);
    instructionText->GetTransform().SetLocalScale(swapTutorialTextStartScale);
    // The alpha is set at once because the fade-in waits for `fadeInDelay`; until then the words
    // and arrow must be invisible rather than keep their last alpha.
    SetAlpha(animate ? 0.0f : 1.0f);
    if (!animate)
        return;
    swapTutorialFadeTweener =
        KESGenericTweener::Create(Listener<float>(*this, [this](float factor) { SetAlpha(factor); }),
                                  {.duration = fadeInDuration,
                                   .delay = fadeInDelay,
                                   .onComplete = {*this, [this] { swapTutorialFadeTweener = nullptr; }}});
    swapTutorialFadeTweener->Start();
}

void BubbleSwapTutorialController::Hide(bool animate)
{
    if (!std::exchange(isShowing, false))
        return;
    EndFade();
    if (!animate) {
        Object().SetActive(false);
        return;
    }
    // The object stays active during the fade, so the pulse goes on until the completion callback
    // switches it off.
    swapTutorialFadeTweener =
        KESGenericTweener::Create(Listener<float>(*this, [this](float factor) { SetAlpha(1 - factor); }),
                                  {.duration = fadeOutDuration, .onComplete = {*this, [this] {
                                                                                   swapTutorialFadeTweener =
                                                                                       nullptr;
                                                                                   Object().SetActive(false);
                                                                               }}});
    swapTutorialFadeTweener->Start();
}

void BubbleSwapTutorialController::UpdateSwapTutorialPulseAnimation()
{
    // Before Init the resting values aren't recorded, and the pulse would place and scale things
    // by them.
    if (!isInitialized || !IsActive())
        return;
    const float wave = SineWaveNow(pulseCycleDuration);
    // The offset is added to the recorded position, not the present one, so it can't pile up over
    // the frames. With the default settings a wave value of 1 lifts the arrow by 0.15 and adds
    // 0.007 to the text's scale.
    arrowSpriteRenderer->GetTransform().SetLocalPosition(swapTutorialArrowStartPosition +
                                                         Vector3(0, arrowBouncePositionDelta * wave));
    instructionText->GetTransform().SetLocalScale(swapTutorialTextStartScale +
                                                  Vector3(1, 1, 1) * (textPulseScaleDelta * wave));
}

void BubbleSwapTutorialController::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    // These three are used throughout without a null test.
    VORPEX_REQUIRED_FIELDS(fields, arrowSpriteRenderer, instructionText, wordsButton);
    VORPEX_FIELDS(fields, fadeInDuration, fadeInDelay, fadeOutDuration, pulseCycleDuration,
                  arrowBouncePositionDelta, textPulseScaleDelta);
}

} // namespace vorpex
