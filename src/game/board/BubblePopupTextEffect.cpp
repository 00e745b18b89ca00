/*
 * Picks a cheer for the number of cleared bubbles and plays it as a pooled text. GetPopupTextTween
 * takes an effect from the pool, sets its text, and only then has it placed, because the place
 * depends on the text's size. The effect waits inactive below the camera rig, moves to the board
 * when its tween begins, and goes back to the pool when the tween completes. OnReturnedToPool
 * undoes what the clip did to the text.
 */
#include "game/board/BubblePopupTextEffect.h"

#include "core/localization/LocKeys.h"
#include "core/tween/ValueTweeners.h"
#include "game/board/BoardSurroundings.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubbleBoardView.h"
#include "platform/scene/Describe.h"

namespace vorpex
{

VORPEX_COMPONENT(BubblePopupTextEffect);
VORPEX_DATA_ASSET(BubblePopupTextEffectDefinitions);

namespace
{

BubblePopupTextEffectDefinitions* EffectDefinitions()
{
    return BubbleAnimationParameters::Current().popupTextEffectDefinitions.get();
}

/// How far to move a span so that it lies inside another, or in its middle when it is too long for that.
float WayInside(float min, float max, float outerMin, float outerMax)
{
    // Too long to fit: the way from the span's middle to the outer middle.
    if (outerMax - outerMin <= max - min)
        return (outerMin + outerMax - min - max) / 2;
    // A span from 1 to 3 inside 2 to 10 moves by 1, and one from 9 to 11 by -1. A span that fits
    // can't stick out on both sides, so at least one term is 0.
    return std::max(outerMin - min, 0.0f) + std::min(outerMax - max, 0.0f);
}

} // namespace

std::string BubblePopupTextEffectDefinitions::GetCelebrationTextForBubblesCleared(int numBubbles)
{
    // From big to small, so that the highest threshold reached wins. With 4, 10 and 16, 12 bubbles
    // get a middle cheer.
    for (Celebration* celebration : {&bigCelebration, &midCelebration, &smallCelebration})
        if (numBubbles >= celebration->threshold && !celebration->strings.empty())
            return LocStringExtentions::Get(celebration->order.GetNextRandomElement(celebration->strings));
    // Reached below the smallest threshold, or when the sizes that were reached have no texts.
    return LocStringExtentions::Get(LocKey::POPUP_TEXT_SMALL_0);
}

void BubblePopupTextEffectDefinitions::Celebration::Describe(FieldVisitor& fields)
{
    // The shuffle order is left out, as it is the state of the draw and not part of the data.
    VORPEX_FIELDS(fields, threshold, strings);
}

void BubblePopupTextEffectDefinitions::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, smallCelebration, midCelebration, bigCelebration);
}

const Template* BubblePopupTextEffect::GetEffectPrefab()
{
    return BubbleAnimationParameters::Current().popupTextEffectPrefab.get();
}

bool BubblePopupTextEffect::ShouldShowPopupText(const BubblePopupTextEffectEventData& eventData)
{
    // Without definitions there are no cheers, and the threshold isn't asked for.
    return EffectDefinitions() &&
           eventData.numBubblesCleared >= EffectDefinitions()->minimumCelebrationThreshold();
}

TweenerPtr BubblePopupTextEffect::GetPopupTextTween(const BubblePopupTextEffectEventData& eventData,
                                                    float delay)
{
    // The check comes first, so that no effect leaves the pool for a shot that gets no cheer.
    BubblePopupTextEffect* effect = ShouldShowPopupText(eventData) ? FetchEffectInstance() : nullptr;
    if (!effect)
        return nullptr;
    effect->textElement->SetText(
        EffectDefinitions()->GetCelebrationTextForBubblesCleared(eventData.numBubblesCleared));
    return effect->GetPopupTextTweener(eventData.position, eventData.delayOffset + delay);
}

TweenerPtr BubblePopupTextEffect::GetPopupTextTweener(Vector3 position, float delay)
{
    // The text follows the camera until it appears, because the camera may scroll during the delay.
    Object().SetParent(&BoardSurroundings::CameraRig().Object());
    // Must follow the change of parent, since it sets the place in the world.
    ClampToScreen(position);
    // The listener is empty because the clip does the moving. The tweener gives the delay and the
    // end, and lasts as long as the clip.
    const TweenerPtr tweener = KESGenericTweener::Create(
        Listener<float>(), {.duration = animationComponent->Length(),
                            .delay = delay,
                            .onComplete = Bind<&BubblePopupTextEffect::ReturnToPool>(*this)});
    // From here on the text scrolls with the board. If the board is gone by now, it stays with the
    // camera.
    tweener->onTweenBegan += Listener<>(*this, [this] {
        if (BubbleBoardView::instance)
            Object().SetParent(&BubbleBoardView::instance->Object());
        Object().SetActive(true);
        animationComponent->Play();
    });
    return tweener;
}

void BubblePopupTextEffect::ClampToScreen(Vector3 position)
{
    constexpr float POPUP_TEXT_OFFSET_Z = -5;
    // Put at the wanted place first, because the text is measured where it stands.
    GetTransform().SetPosition({position.x, position.y, POPUP_TEXT_OFFSET_Z});
    const Rect text = GetMaxTextRect();

    const Vector2 middle = BoardSurroundings::CameraRig().Position().XY();
    // The board limits the width, but the camera limits the height.
    const Vector2 size{BoardSurroundings::GameBoardRect().width, BoardSurroundings::CameraRect().height};
    const Vector2 min = middle - size / 2 + screenEdgePadding;
    const Vector2 max = middle + size / 2 - screenEdgePadding -
                        Vector2{0, BoardSurroundings::HeaderHeight() + extraTopPadding};
    const Vector2 inside{WayInside(text.x, text.Max().x, min.x, max.x),
                         WayInside(text.y, text.Max().y, min.y, max.y)};
    GetTransform().SetPosition({position.x + inside.x, position.y + inside.y, POPUP_TEXT_OFFSET_Z});
}

Rect BubblePopupTextEffect::GetMaxTextRect() const
{
    // Measured at its largest, so that it doesn't grow over the edge later: a text 2 wide counts
    // as 2.4 with a factor of 1.2.
    const Vector2 size = textElement->WorldBounds().Size() * maxTextScaleFactor;
    return Rect::FromMinMax(textElement->GetTransform().Position().XY() - size / 2,
                            textElement->GetTransform().Position().XY() + size / 2);
}

void BubblePopupTextEffect::OnReturnedToPool()
{
    // Stopped before the reset, so that the clip doesn't move the text again.
    animationComponent->Stop();
    // The next text must be measured in its normal place and size.
    textElement->GetTransform().SetLocalPosition({});
    textElement->GetTransform().SetLocalScale(1);
    textElement->SetText({});
}

void BubblePopupTextEffect::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, animationComponent, textElement);
    VORPEX_FIELDS(fields, screenEdgePadding, extraTopPadding, maxTextScaleFactor);
}

} // namespace vorpex
