// How the loaded shots change their places.
#include "game/shooter/ShootingWidgetView.h"

#include "core/curves/KESBezierCurve.h"
#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "engine/bubbles/BulletBubble.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/board/BoardSurroundings.h"
#include "game/board/BulletBubbleView.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/stage/SessionFooter.h"
#include "game/session/stage/SessionScreens.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/SceneObject.h"
#include "platform/text/WorldText.h"

#include <algorithm>

namespace vorpex
{

/// How many shots the booster gives at the level's start.
static int ExtraShotsFromBooster()
{
    constexpr BubblePreLevelBoosterType TYPE = BubblePreLevelBoosterType::ExtraShots;
    const BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    const BubblePreLevelBoosterDefinition* booster = inventory.GetPreLevelBoosterDefinitionDataForType(TYPE);
    // A missing definition, an inactive booster and a negative amount all give 0, so callers can
    // test the result as a flag and divide by it once it is above 0.
    return booster && inventory.IsPreLevelBoosterActive(TYPE) ? std::max(booster->boosterExtraShots, 0) : 0;
}

// Tweens of one shot.

TweenerPtr ShootingWidgetView::GetBulletMoveTweener(BulletBubbleView& moving, Transform& target,
                                                    float duration, bool isLoading, float delay,
                                                    Listener<> onComplete)
{
    // All turn about the widget's centre the same way round: up on the right, down on the left, and along the
    // bottom from the left to the right.
    const float reach = 2 * currentBulletPoint->LocalPosition().y;
    // The three control points lie twice as far from the widget's centre as the firing place: with
    // that place at y = 1.5 they are (3, 0), (-3, 0) and (0, -3). The curve is only pulled towards
    // its control point, so the shots pass well inside that distance.
    const Vector3 right(reach, 0);
    const Vector3 left(-reach, 0);
    const Vector3 bottom(0, -reach);
    struct Way {
        float startScale;
        float endScale;
        Vector3 control;
    };
    constexpr float WAITING = SECONDARY_BULLET_SCALE;
    // The way depends on which member holds the shot at the time of this call. LoadNewBullet
    // therefore reassigns its members before it asks for tweeners, while SwapBullets reassigns
    // them only when the moves are over.
    const Way way = [&]() -> Way {
        if (currentBulletView == &moving)
            return isLoading ? Way{WAITING, 1, right} : Way{1, WAITING, left};
        if (!IsThirdBubbleActive())
            return isLoading ? Way{WAITING, 1, bottom} : Way{WAITING, 1, right};
        // Of three shots in a swap, the second goes up to the firing place and grows. What is left
        // below, the third in a swap or the second while loading, passes between two waiting
        // places and keeps its size.
        if (secondBulletView == &moving && !isLoading)
            return {WAITING, 1, right};
        return {WAITING, WAITING, bottom};
    }();

    const Vector3 end = target.LocalPosition();
    // The curve starts where the shot is now, not where it is when the delay ends, so a caller has
    // to put the shot in its starting place first.
    const KESBezierCurve curve(moving.GetTransform().LocalPosition(), way.control, end);
    // This runs long after the method has returned, so it holds the bullet's address and a copy of
    // the way instead of references to locals.
    const auto show = [bullet = &moving, way](Vector3 place, float scale) {
        bullet->GetTransform().SetLocalPosition(place);
        if (way.startScale != way.endScale) // else another tween may be growing it on its way
            bullet->GetTransform().SetLocalScale(scale);
    };
    // The completion handler sets the exact end place and scale once more, so the shot's rest
    // doesn't depend on the last factor that the easing gave.
    const TweenerPtr tweener = KESGenericTweener::Create(
        Listener<float>(
            moving, [=](float factor) { show(curve[factor], Lerp(way.startScale, way.endScale, factor)); }),
        {.duration = duration,
         .delay = delay,
         .easing = TweenEasing::IOSEaseInOut,
         .onComplete = {moving, [=] { show(end, way.endScale); }}});
    tweener->onTweenCompleted += onComplete;
    return tweener;
}

// The shot is shrunk to nothing at once, not when the delay ends, so it can't be seen while it
// waits. It grows to the waiting size only, which makes this fit for the second and third places
// but not for the firing one.
TweenerPtr ShootingWidgetView::GetGrowInTweener(BulletBubbleView& target, float duration, float delay)
{
    target.GetTransform().SetLocalScale(0);
    return KESGenericTweener::Create(Listener<float>(target,
                                                     [bullet = &target](float factor) {
                                                         bullet->GetTransform().SetLocalScale(
                                                             Lerp(0.0f, SECONDARY_BULLET_SCALE, factor));
                                                     }),
                                     {.duration = duration, .delay = delay, .easing = TweenEasing::QuadOut});
}

void ShootingWidgetView::Play(const TweenerPtr& tweener)
{
    // Both the sweep and the list entry are in place before the start, so a tween that ends within
    // Start() is still found and dropped.
    tweener->onTweenCompleted += Bind<&ShootingWidgetView::DropFinishedTweens>(*this);
    currentTweens.push_back(tweener);
    tweener->Start();
}

void ShootingWidgetView::DropFinishedTweens()
{
    // The completion event doesn't tell which tween has ended, so the whole list is searched for
    // those that no longer run.
    std::erase_if(currentTweens, [](const TweenerPtr& tweener) { return !tweener->TweenRunning(); });
}

void ShootingWidgetView::CancelAllAnimations()
{
    CancelMovesLeftTextPulseAnimation();
    // The list is emptied before the loop because the completion handlers called below may play
    // new tweens. Those go into the fresh list, outlive this cancelling and don't disturb the
    // iteration.
    for (const TweenerPtr& tweener : std::exchange(currentTweens, {})) {
        tweener->onTweenCompleted -= Bind<&ShootingWidgetView::DropFinishedTweens>(*this);
        // Jumping to the end with the handlers called lets the owners of the tweens do their final
        // work, such as placing a shot, instead of leaving it half way.
        tweener->Remove(TweenedValue::JumpsToItsEnd, OnComplete::IsCalled);
    }
}

// After a shot.

void ShootingWidgetView::LoadNewBullet(const BulletBubblePtr& current, const BulletBubblePtr& second,
                                       const BulletBubblePtr& third, bool wasPowerUp, Listener<> onComplete)
{
    if (!currentBulletView)
        return;
    // After a power-up the shots don't move up: the views are matched to the given bubbles at once
    // and nothing is animated.
    if (wasPowerUp) {
        UpdateLoadedBulletBubbleViews(current, second, third);
        onComplete();
        return;
    }

    const int shots = BubbleGameLogic::instance->CurrentNumOfBullets();
    const bool hasThird = IsThirdBubbleActive();
    SetBulletCountText(shots);
    // The fired view goes and the others move up one member: A, B, C become B, C and an empty
    // third. With two places, A and B become B and an empty second. The emptied member is filled
    // again below if there is a bubble for it.
    DestroyBullet(currentBulletView);
    currentBulletView = std::exchange(secondBulletView, nullptr);
    if (hasThird)
        secondBulletView = std::exchange(thirdBulletView, nullptr);
    // With no shots left there is nothing to move, so the caller is answered at once and
    // isAnimating stays as it was.
    if (shots <= 0) {
        BoardSurroundings::DisablePowerUps();
        onComplete();
        return;
    }

    // New shots wait for half of the move and grow during the other half, so they reach full
    // waiting size just as the others arrive.
    constexpr float GROW_SECONDS = BULLET_SWAP_DURATION / 2;
    isAnimating = true;
    const auto sequence = std::make_shared<KESTweenSequencer>();
    if (currentBulletView)
        sequence->AddTweener(
            GetBulletMoveTweener(*currentBulletView, *currentBulletPoint, BULLET_SWAP_DURATION, true));
    if (hasThird && secondBulletView && second)
        sequence->AddTweener(
            GetBulletMoveTweener(*secondBulletView, *secondBulletPoint, BULLET_SWAP_DURATION, true));
    if (hasThird && third) {
        LoadThirdBulletModel(third);
        sequence->AddTweener(GetGrowInTweener(*thirdBulletView, GROW_SECONDS, GROW_SECONDS));
    } else if (!hasThird && second) {
        LoadSecondBulletModel(second);
        sequence->AddTweener(GetGrowInTweener(*secondBulletView, GROW_SECONDS, GROW_SECONDS));
    }
    // The flag is cleared before the views are matched to the bubbles and the caller is told, so
    // onComplete finds a widget that accepts swaps again. The bubble pointers are captured by
    // value, as the arguments are gone by then.
    sequence->onSequenceCleanup += Listener<bool, bool>(*this, [=, this](bool, bool) {
        isAnimating = false;
        UpdateLoadedBulletBubbleViews(current, second, third);
        onComplete();
    });
    Play(std::make_shared<KESSequenceTweener>(sequence));
}

// Swaps.

void ShootingWidgetView::OnSwapCircleClicked(Vector2)
{
    BubbleGameLogic& session = *BubbleGameLogic::instance;
    // A click is dropped, not kept for later, while shots are moving, while one of the two is
    // missing or while the screens change.
    if (isAnimating || !currentBulletView || !secondBulletView || session.Screens().IsBetweenStates())
        return;
    // While a power-up is active, the click only puts it away. It takes another click to swap the
    // shots.
    if (BubbleInventoryManager::instance->IsAnyPowerUpActive())
        session.Footer().TurnPowerUpsOff(false);
    else
        session.SwapBullets({});
}

// Exchanges two shots or turns three by one place, then lets the views follow the bubbles. With
// fewer than two views nothing moves: the views are synchronised and onComplete runs at once.
void ShootingWidgetView::SwapBullets(Listener<> onComplete)
{
    if (!currentBulletView || !secondBulletView) {
        SyncLoadedBulletBubbleViews();
        onComplete();
        return;
    }
    // A third view alone isn't enough: with 2 shots left only the first two change places, even if
    // the booster is active.
    const bool isRoundOfThree =
        IsThirdBubbleActive() && thirdBulletView && BubbleGameLogic::instance->CurrentNumOfBullets() > 2;
    const auto moveTo = [this](const BulletView& bullet, const Ref<Transform>& point) {
        return GetBulletMoveTweener(*bullet, *point, BULLET_SWAP_DURATION, false);
    };
    isAnimating = true;
    const auto sequence = std::make_shared<KESTweenSequencer>();
    sequence->AddTweener(moveTo(secondBulletView, currentBulletPoint));
    sequence->AddTweener(moveTo(currentBulletView, isRoundOfThree ? thirdBulletPoint : secondBulletPoint));
    if (isRoundOfThree)
        sequence->AddTweener(moveTo(thirdBulletView, secondBulletPoint));
    sequence->onSequenceCleanup += Listener<bool, bool>(*this, [=, this](bool, bool) {
        // With A, B, C loaded, the first exchange gives B, A, C and the second B, C, A, which
        // matches the moves above: B to the firing place, C to the second and A to the third. This
        // must come before the synchronising, which works on the members.
        std::swap(currentBulletView, secondBulletView);
        if (isRoundOfThree)
            std::swap(secondBulletView, thirdBulletView);
        isAnimating = false;
        SyncLoadedBulletBubbleViews(); // a cancelled swap leaves them on their way
        onComplete();
    });
    Play(std::make_shared<KESSequenceTweener>(sequence));
    BubbleAudioHooks::instance().bubbleSwapSound.Play();
}

// At a level's start.

void ShootingWidgetView::SetupForLoadFromEmptyAnimation()
{
    for (const BulletView& view : {currentBulletView, secondBulletView, thirdBulletView})
        if (view)
            view->GetTransform().SetLocalScale(0);
    // The text starts without the booster's shots, so that they can be counted in later: 30 shots
    // of which 5 are extra show as 25.
    if (const int extraShots = ExtraShotsFromBooster())
        SetBulletCountText(BubbleGameLogic::instance->CurrentNumOfBullets() - extraShots);
}

void ShootingWidgetView::PerformLoadFromEmptyAnimation()
{
    // Shrinking the views and lowering the number first keeps the final state from showing before
    // the tweens take over.
    SetupForLoadFromEmptyAnimation();
    const TweenerPtr tweener = GetLoadFromEmptyTweener(0);
    tweener->onTweenBegan += Listener<>(*this, [this] { isAnimating = true; });
    tweener->onTweenCleanup +=
        Listener<KESTweenerBase&>(*this, [this](KESTweenerBase&) { isAnimating = false; });
    Play(tweener);
}

// Builds the whole opening without playing it: first the count of the extra shots, if any, then
// the shots coming in. Times within the sequence count from its own start, and the delay given
// here is put before all of it.
TweenerPtr ShootingWidgetView::GetLoadFromEmptyTweener(float delay)
{
    constexpr float MOVE_SECONDS = 0.4f;
    constexpr float GROW_SECONDS = 0.25f;
    const int extraShots = ExtraShotsFromBooster();
    const auto sequence = std::make_shared<KESTweenSequencer>();
    const float start = extraShots > 0 ? CountExtraShots(*sequence, extraShots) : 0;

    // The shots come from where the last one of them waits.
    const auto growAt = [&](const BulletView& bullet, const Ref<Transform>& point, float wait) {
        bullet->GetTransform().SetLocalPosition(point->LocalPosition());
        sequence->AddTweener(GetGrowInTweener(*bullet, GROW_SECONDS, start + wait));
    };
    // The first shot leaves the second place at 0.25 s and is in the firing place at 0.65 s,
    // counted from the end of the counting.
    if (currentBulletView) {
        currentBulletView->GetTransform().SetLocalPosition(secondBulletPoint->LocalPosition());
        currentBulletView->GetTransform().SetLocalScale(0);
        sequence->AddTweener(
            GetBulletMoveTweener(*currentBulletView, *currentBulletPoint, MOVE_SECONDS, true, start + 0.25f));
    }
    if (secondBulletView && !IsThirdBubbleActive()) {
        growAt(secondBulletView, secondBulletPoint, 0.45f);
    } else if (secondBulletView) {
        const Listener<> onArrived(*this, [this] {
            thirdBubbleParticleSystem->Play();
            BubbleAudioHooks::instance().bubbleBoosterThirdBubbleActivatedSound.Play();
        });
        // The second shot has to be put at the third place before its move is built, since the
        // move takes its start from there. It travels from 0.25 to 0.65 s but grows from 0.45 to
        // 0.7 s, so it comes into sight half way. The two tweens don't clash because this move
        // leaves the scale alone.
        growAt(secondBulletView, thirdBulletPoint, 0.45f);
        sequence->AddTweener(GetBulletMoveTweener(*secondBulletView, *secondBulletPoint, MOVE_SECONDS, true,
                                                  start + 0.25f, onArrived));
        if (thirdBulletView)
            growAt(thirdBulletView, thirdBulletPoint, 0.65f);
    }

    // Sets the final number and hides the badge whatever the tweens have reached, so a sequence
    // that was cut short leaves no partial count behind.
    const auto showAll = [this] {
        SetBulletCountText(BubbleGameLogic::instance->CurrentNumOfBullets());
        HideExtraShotsBadge();
        if (BubbleGameLogic::instance->IsGameInProgress()) // else the colours may be another level's by now
            SyncLoadedBulletBubbleViews();
    };
    sequence->onSequenceCleanup += Listener<bool, bool>(*this, [showAll](bool, bool) { showAll(); });
    return std::make_shared<KESSequenceTweener>(sequence, delay);
}

/// Returns the time when the counting ends.
float ShootingWidgetView::CountExtraShots(KESTweenSequencer& sequence, int extraShots)
{
    constexpr float WAIT = 1;
    const int shots = BubbleGameLogic::instance->CurrentNumOfBullets();
    float time = WAIT + EXTRA_SHOTS_FADE_SECONDS;
    // Both ends are included, so there is one step more than there are extra shots, and the first
    // repeats the number already shown. With 30 shots and 5 extra it goes from 25 to 30 in six
    // steps of 0.2 s, 1.2 s in all. extraShots must be above 0, as it is the divisor.
    for (int count = shots - extraShots; count <= shots; ++count) {
        time += 1 / static_cast<float>(extraShots);
        sequence.AddTweener(
            KESGenericTweener::CreateDelay(time, {*this, [this, count] { SetBulletCountText(count); }}));
    }
    AddExtraShotsBadge(sequence, extraShots, WAIT, time);
    return time;
}

// Shows the badge during play, without a wait and without touching the number itself. The cleanup
// restores the text's size and hides the badge.
void ShootingWidgetView::CelebrateExtraShots(int extraShots)
{
    constexpr float SECONDS = 1;
    const auto sequence = std::make_shared<KESTweenSequencer>();
    AddExtraShotsBadge(*sequence, extraShots, 0, SECONDS);
    sequence->onSequenceCleanup += Listener<bool, bool>(*this, [this](bool, bool) { HideExtraShotsBadge(); });
    Play(std::make_shared<KESSequenceTweener>(sequence));
}

/// The "+5" fades in, rises and fades out while the number of shots is enlarged.
void ShootingWidgetView::AddExtraShotsBadge(KESTweenSequencer& sequence, int extraShots, float start,
                                            float end)
{
    // The number takes 0.5 s to grow from start and begins to shrink at end, so end must be at
    // least 0.5 s after start or both tweens would set the scale at once.
    constexpr float LARGE_SCALE = 1.8f;
    const auto scaleText = [this](float from, float to) {
        return Listener<float>(*this, [this, from, to](float factor) {
            numOfBulletsText->GetTransform().SetLocalScale(numOfBulletsTextScaleOrig *
                                                           Lerp(from, to, factor));
        });
    };
    sequence.AddTweener(KESGenericTweener::Create(
        scaleText(1, LARGE_SCALE),
        {.duration = 0.5f, .delay = start, .onComplete = [] {
             BubbleAudioHooks::instance().bubbleBoosterExtraBubbleActivatedSound.Play();
         }}));
    sequence.AddTweener(KESGenericTweener::Create(
        scaleText(LARGE_SCALE, 1), {.duration = 0.2f, .delay = end, .easing = TweenEasing::QuadOut}));

    extraShotsNumberText->SetText("+" + std::to_string(extraShots));
    // This refers to the renderer's own transform, so the lambdas below may capture it by
    // reference and still use it after this method has returned.
    Transform& badge = extraShotsEffectSpriteRenderer->GetTransform();
    const TweenerPtr fadeIn =
        KESGenericTweener::Create(Listener<float>(Bind<&ShootingWidgetView::SetExtraShotsBadgeAlpha>(*this)),
                                  {.duration = EXTRA_SHOTS_FADE_SECONDS, .delay = start});
    // The badge is placed and switched on when its fade begins, not here, because the sequence may
    // be built some time before it plays.
    fadeIn->onTweenBegan += Listener<>(*this, [this, &badge] {
        badge.SetLocalPosition(extraShotsEffectStartPosition);
        badge.Object().SetActive(true);
    });
    sequence.AddTweener(fadeIn);
    sequence.AddTweener(KESGenericTweener::Create(
        Listener<float>(*this,
                        [this, &badge](float factor) {
                            // The factor runs from 0 to 1, so the badge climbs one unit from its
                            // starting place.
                            badge.SetLocalPosition(extraShotsEffectStartPosition + Vector3(0, factor));
                        }),
        {.duration = 1 + EXTRA_SHOTS_FADE_SECONDS, .delay = start + EXTRA_SHOTS_FADE_SECONDS}));
    sequence.AddTweener(KESGenericTweener::Create(
        Listener<float>(*this, [this](float factor) { SetExtraShotsBadgeAlpha(1 - factor); }),
        {.duration = EXTRA_SHOTS_FADE_SECONDS,
         .delay = end,
         .onComplete = {*this, [&badge] { badge.Object().SetActive(false); }}}));
}

// Can be called at any stage of the badge's tweens, since it sets the resting state outright and
// doesn't rely on what they have done.
void ShootingWidgetView::HideExtraShotsBadge()
{
    numOfBulletsText->GetTransform().SetLocalScale(numOfBulletsTextScaleOrig);
    extraShotsEffectSpriteRenderer->Object().SetActive(false);
}

// The sprite and its number are drawn separately, so both need the same alpha to fade as one.
void ShootingWidgetView::SetExtraShotsBadgeAlpha(float alpha)
{
    extraShotsEffectSpriteRenderer->color = Color::White().WithAlpha(alpha);
    extraShotsNumberText->color = Color::White().WithAlpha(alpha);
}

} // namespace vorpex
