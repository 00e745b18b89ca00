/*
 * Slides a warning text in from the left, lets it rest above the shooter and slides it out to the
 * right while its alpha rises and falls. StartSequence first fits the text to the game area, then
 * finds its resting height and builds one tween sequence from two slides. Cancelling and skipping
 * both end in StopMovesLeftWarningSequence, which acts only on a sequence that is playing.
 */
#include "game/hud/BubbleMovesLeftAnimationSequence.h"

#include "core/device/KESAppScreenManager.h"
#include "core/tween/KESTweenSequencer.h"
#include "core/tween/TransformTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/board/BubbleBoardView.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/draw/Camera.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

BubbleMovesLeftAnimationSequence::BubbleMovesLeftAnimationSequence(Ref<TextLabel> warningInstance,
                                                                   const Timing& argTiming, float argYOffset)
    : movesLeftWarningInstance(warningInstance), timing(argTiming), yOffset(argYOffset)
{
    // Keeps the text invisible from now until the first slide fades it in.
    UpdateWarningTextAlpha(0);
}

void BubbleMovesLeftAnimationSequence::StartSequence(Listener<> onComplete)
{
    const Vector2 canvas = BubbleUIManager::gameInstance()->BackgroundCanvas()->Size();
    RectTransform& text = movesLeftWarningInstance->GetRectTransform();
    // Half the canvas plus half the text puts the text wholly outside: a canvas 1000 wide and a
    // text 400 wide give 700 from the centre.
    const float beyondEdge = canvas.x / 2 + text.Size().x / 2;
    FitTextToGameArea(canvas);
    // Comes after the fitting, because the resting height includes half of the text's fitted
    // height.
    const float height = RestingHeight(canvas);

    movesLeftWarningSequence = std::make_shared<KESTweenSequencer>();
    // Each slide is a pair of tweens, alpha and position, with the same duration and delay so that
    // they run together.
    const auto slide = [&](float fromX, float toX, float fromAlpha, float toAlpha, float duration,
                           float delay) {
        movesLeftWarningSequence->AddTweener(KESFloatValueTweener::GetPooledTween(
            fromAlpha, toAlpha,
            Listener<float>(*this, [this](float alpha) { UpdateWarningTextAlpha(alpha); }),
            {.duration = duration, .delay = delay}));
        movesLeftWarningSequence->AddTweener(KESAnchoredPositionTweener::GetPooledTween(
            Vector2{fromX, height}, Vector2{toX, height}, Ref(text), {.duration = duration, .delay = delay}));
    };
    slide(-beyondEdge, 0, 0, 1, timing.transitionInDuration, timing.transitionInDelay);
    // Delays count from the start of the sequence, so this one adds up all that comes before: a
    // delay of 0.5 s, 0.3 s to slide in and 1 s of rest make it start at 1.8 s.
    slide(0, beyondEdge, 1, 0, timing.transitionOutDuration,
          timing.transitionInDelay + timing.transitionInDuration + timing.transitionOutDelay);
    movesLeftWarningSequence->onSequenceStarted +=
        [] { BubbleAudioHooks::instance().movesLeftWarningSound.Play(); };
    movesLeftWarningSequence->onSequenceCompleted +=
        Listener<bool, bool>([onComplete](bool, bool) { onComplete(); });
    movesLeftWarningSequence->StartSequence();
}

/// The text is made for a game area as wide as the canvas.
void BubbleMovesLeftAnimationSequence::FitTextToGameArea(Vector2 canvasSize)
{
    RectTransform& text = movesLeftWarningInstance->GetRectTransform();
    const Vector2 area = BubbleUIManager::gameInstance()->GameAreaContainer()->Size();
    const Vector2 size = text.Size();
    const bool isPortrait = KESAppScreenManager::instance->isPortrait();
    // In landscape the canvas sides are swapped, so that the text is measured against an upright
    // shape. For a canvas of 2000 by 1000 the reference width is 1000, and a game area 800 wide
    // turns a text width of 400 into 320.
    const Vector2 reference = isPortrait ? canvasSize : Vector2{canvasSize.y, canvasSize.x};
    text.SetSizeAlong(RectTransform::Axis::Horizontal, size.x / reference.x * area.x);
    text.SetSizeAlong(RectTransform::Axis::Vertical, size.y / reference.y * area.y);
}

float BubbleMovesLeftAnimationSequence::RestingHeight(Vector2 canvasSize) const
{
    const BubbleGameplayScreen& screen = *BubbleGameplayScreen::instance();
    // The viewport runs from 0 to 1, so subtracting a half measures from the middle of the canvas.
    // A shooter at 0.2 on a canvas 1000 high lies at -300; the offset and half the text's height
    // are then added to that.
    const float shooter = screen.ScreenCamera().WorldToViewport(screen.GameBoardView()->GetVorpexOrigin()).y;
    return yOffset + (shooter - 0.5f) * canvasSize.y +
           movesLeftWarningInstance->GetRectTransform().Size().y / 2;
}

void BubbleMovesLeftAnimationSequence::CancelSequence(bool performCallback, bool)
{
    // The second parameter is ignored: a cancel takes effect in the same way whether or not it is
    // asked to be immediate.
    StopMovesLeftWarningSequence(performCallback ? OnComplete::IsCalled : OnComplete::IsSkipped, true);
}

void BubbleMovesLeftAnimationSequence::SkipSequence()
{
    // Unlike a cancel, a skip asks for the completion callbacks in every case.
    StopMovesLeftWarningSequence(OnComplete::IsCalled, true);
}

void BubbleMovesLeftAnimationSequence::StopMovesLeftWarningSequence(OnComplete callbacks, bool isUndo)
{
    // Also covers the time before the first start, when there is no sequence yet.
    if (IsPlaying())
        movesLeftWarningSequence->CancelSequence(callbacks, isUndo);
}

float BubbleMovesLeftAnimationSequence::GetDuration() const
{
    return timing.transitionInDuration + timing.transitionOutDelay + timing.transitionOutDuration;
}

bool BubbleMovesLeftAnimationSequence::IsPlaying() const
{
    return movesLeftWarningSequence && movesLeftWarningSequence->IsPlaying();
}

void BubbleMovesLeftAnimationSequence::UpdateWarningTextAlpha(float alpha)
{
    // The text belongs to someone else and may be gone while a tween still reports values.
    if (movesLeftWarningInstance) // with its banner
        for (Graphic* graphic : movesLeftWarningInstance->Object().GetComponentsInChildren<Graphic>())
            graphic->color.a = alpha;
}

} // namespace vorpex
