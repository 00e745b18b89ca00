#include "game/shooter/BubbleFingerSwipeHintEffect.h"

#include "core/tween/ValueTweeners.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/draw/LineRenderer.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleFingerSwipeHintEffect);

bool BubbleFingerSwipeHintEffect::IsAnimating() const
{
    return IsActive() && animationComponent->IsPlaying();
}

void BubbleFingerSwipeHintEffect::Show()
{
    if (fadeInTween || IsAnimating())
        return;
    const bool isFirstLevel = BubbleGameLogic::instance->LevelIndex() == 0;
    fadeInTween = KESGenericTweener::Create(
        Listener<float>(*this,
                        [this](float factor) {
                            SetAlpha(fadeInCurve.keys.empty() ? factor : fadeInCurve.Evaluate(factor));
                        }),
        {.duration = fadeInDuration,
         .delay = isFirstLevel ? LEVEL_ONE_SHOW_DELAY : DELAY,
         .onComplete = {*this, [this] { fadeInTween = nullptr; }}});
    fadeInTween->onTweenBegan += Listener<>(*this, [this] {
        Object().SetActive(true);
        animationComponent->Play();
    });
    fadeInTween->Start();
}

void BubbleFingerSwipeHintEffect::SetAlpha(float alpha)
{
    const Color color = Color::White().WithAlpha(Clamp01(alpha));
    fingerSpriteRenderer->color = color;
    trailRenderer->color = color;
}

void BubbleFingerSwipeHintEffect::Hide()
{
    RemoveAndForget(fadeInTween);
    animationComponent->Stop();
    Object().SetActive(false);
}

void BubbleFingerSwipeHintEffect::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, fingerSpriteRenderer, trailRenderer, animationComponent);
    VORPEX_FIELDS(fields, fadeInDuration, fadeInCurve, guideLineOffsetDistance);
}

} // namespace vorpex
