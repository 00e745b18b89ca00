// How a bubble pops, falls and changes.
#include "game/board/BubbleView.h"

#include "core/scene/extensions/ParticleSystemExtensions.h"
#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "engine/actions/BoardActions.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/board/BoardSurroundings.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubbleBoardView.h"
#include "game/board/BubbleFall.h"
#include "game/board/BubbleScoreTextEffect.h"
#include "game/board/EffectorSubBubbles.h"
#include "game/data/BubbleDefinitions.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

// Serves two cases: a new animation pushing out the running one, and the cleanup of each sequence
// tween made below. It must therefore undo whatever a pop or fall may have changed at any stage,
// and do no harm when nothing is running.
void BubbleView::CancelCurrentAnimation()
{
    // The field is emptied before the sequence is cancelled. Should cancelling lead back here
    // through a cleanup listener, the nested call finds null and does not cancel a second time.
    if (const auto sequence = std::exchange(currentTweenSequence, nullptr))
        sequence->CancelSequence();
    // The fall runs in the outer sequence of a drop, which currentTweenSequence does not hold.
    // Clearing fallStart makes the fall's listener ignore further values, so it can't drag the
    // view away from its cell again.
    fallStart.reset();
    constexpr Vector3 PLACE_WITHOUT_BUBBLE{0, 5, 0};
    // A world position is set because a fall may have left the view below the camera-bound
    // container, where the cell's local coordinates would not fit.
    GetTransform().SetPosition(bubbleModel ? BubbleBoardView::GetWorldPositionForGridCoordinates(position)
                                           : PLACE_WITHOUT_BUBBLE);
    GetTransform().SetLocalScale(1);
    // Takes back the depth offset and the swelling that a pop gives to the sprite.
    spriteRenderer->GetTransform().SetLocalPosition({});
    spriteRenderer->GetTransform().SetLocalScale(1);
    SetRenderLayer(0);
    ForEachSubBubble(&SubBubbleViewBase::OnBubbleReset);
    // An interrupted pop never reaches the ring's onComplete, so ring and burst are switched off
    // here as well.
    popEffectSpriteRenderer->Object().SetActive(false);
    popEffectParticleSystem->Object().SetActive(false);
    ReturnPowerUpChargeParticle();
    // Both pop and fall switch off the shadow's object.
    dropShadowSpriteRenderer->Object().SetActive(true);
    dropShadowSpriteRenderer->SetEnabled(true);
    ResetPhysics();
}

/// Makes a sequence the view's own: a new one ends the one before, and at its end the view rests again.
TweenerPtr BubbleView::GetTweenerForTweenSequence(const std::shared_ptr<KESTweenSequencer>& sequence,
                                                  float delay)
{
    // The listener is stored in the sequence itself. A shared pointer in the capture would make
    // the sequence own itself and never be freed, hence the weak one.
    sequence->onSequenceStarted +=
        Listener<>(CurrentUse(), [this, weak = std::weak_ptr<KESTweenSequencer>(sequence)] {
            // Runs when the sequence starts, not when the tween is made, so a tween can be
            // prepared while another animation plays. The old one must be cancelled before the
            // field is overwritten, or CancelCurrentAnimation would stop the new sequence instead.
            if (currentTweenSequence && currentTweenSequence->IsPlaying())
                CancelCurrentAnimation();
            currentTweenSequence = weak.lock();
        });
    const auto tweener = std::make_shared<KESSequenceTweener>(sequence, delay);
    // Owned by the current use: once the view has gone back to the pool, a late cleanup can't
    // reset the bubble that is shown next.
    tweener->onTweenCleanup +=
        Listener<KESTweenerBase&>(CurrentUse(), [this](KESTweenerBase&) { CancelCurrentAnimation(); });
    return tweener;
}

// Pops.

TweenerPtr BubbleView::GetDefaultPopAnimationTweener(int points, float delay, bool playParticles,
                                                     const TweenerPtr& spark)
{
    const BubbleAnimationParameters& parameters = BubbleAnimationParameters::Current();
    const Referable& use = CurrentUse();
    // The sequence's tweens run side by side, and their own delays set the order. With a swell of
    // 0.1 s and a ring pulse of 0.3 s, the bubble swells from 0 to 0.1, then vanishes as score
    // text and burst appear, and the ring grows from 0.1 to 0.4.
    const auto sequence = std::make_shared<KESTweenSequencer>();

    sequence->AddTweener(KESGenericTweener::Create(
        Listener<float>(use,
                        [this, scale = parameters.popSwellScaleFactor](float factor) {
                            spriteRenderer->GetTransform().SetLocalScale(LerpUnclamped(1.0f, scale, factor));
                        }),
        {.duration = parameters.popSwellDuration,
         .easing = TweenEasing::QuadIn,
         .onComplete = {use, [this] { SetBubbleAlpha(0); }}}));

    // Each pulse leaves the renderer's alpha at 0, so the colour is taken with full alpha;
    // otherwise a later pop would start from an invisible ring.
    const Color ringColor = popEffectSpriteRenderer->color.WithAlpha(1);
    // Growth and fading share one factor: with a pulse scale of 3, factor 0.5 gives scale 2 and
    // alpha 0.5.
    const TweenerPtr ring = KESGenericTweener::Create(
        Listener<float>(use,
                        [this, ringColor, scale = parameters.popRingPulseScaleFactor](float factor) {
                            popEffectSpriteRenderer->GetTransform().SetLocalScale(
                                LerpUnclamped(1.0f, scale, factor));
                            popEffectSpriteRenderer->color = ringColor.WithAlpha(Clamp01(1 - factor));
                        }),
        {.duration = parameters.popRingPulseDuration,
         .delay = parameters.popSwellDuration,
         .easing = TweenEasing::QuadOut,
         .onComplete = {use, [this] { popEffectSpriteRenderer->Object().SetActive(false); }}});
    ring->onTweenBegan += Listener<>(use, [this] { popEffectSpriteRenderer->Object().SetActive(true); });
    sequence->AddTweener(ring);

    // The score text is played apart from this sequence, so the pop's end does not wait for it.
    sequence->AddTweener(KESGenericTweener::CreateDelay(
        parameters.popSwellDuration, {use, [this, points, playParticles] {
                                          BubbleBoardView::PlayUnsequencedTween(
                                              BubbleScoreTextEffect::GetScoreTextTween(*this, points, 0));
                                          if (playParticles)
                                              popEffectParticleSystem->Object().SetActive(true);
                                      }}));
    // Null for ordinary pops, and for drops when there is no button to fly to.
    if (spark)
        sequence->AddTweener(spark);
    return GetTweenerForTweenSequence(sequence, delay);
}

// The points are fixed when the tween is made, not when it plays. A model must be bound by then,
// since it is dereferenced here.
TweenerPtr BubbleView::GetPopAnimationTweener(float delay, bool updatePowerUpMeter,
                                              const BoardActionBubbleLaunch* launchAction)
{
    const int points = BubbleGameLogic::instance->Score().GetPointValueForPoppedBubble(*bubbleModel);
    return GetPopAnimationTweener(points, delay, updatePowerUpMeter, true, true, launchAction);
}

// Adds to the default pop what has to happen at the moment it begins. All of it sits in
// onTweenBegan, so making the tween with a long delay changes nothing on the view yet.
TweenerPtr BubbleView::GetPopAnimationTweener(int points, float delay, bool updatePowerUpMeter,
                                              bool playSound, bool playParticles,
                                              const BoardActionBubbleLaunch* launchAction,
                                              const TweenerPtr& spark)
{
    constexpr float SWELLING_BUBBLE_Z_OFFSET = -0.1f; // before its neighbours
    // A fireball's own roar covers its many pops.
    const bool isFireball = launchAction && launchAction->bubbleLaunched &&
                            launchAction->bubbleLaunched->GetBulletType() == BulletBubbleType::Fireball;
    // Without a launch action the pop counts as no fireball's and playSound alone decides.
    const bool isHeard = playSound && !isFireball;
    const TweenerPtr pop = GetDefaultPopAnimationTweener(points, delay, playParticles, spark);
    pop->onTweenBegan += Listener<>(CurrentUse(), [this, isHeard, updatePowerUpMeter] {
        ForEachSubBubble(&SubBubbleViewBase::OnPopStarted);
        if (isHeard)
            BubbleAudioHooks::instance().PlayPopSound(bubbleModel.get());
        // Drops pass false here and credit their own, separate charge amount.
        if (updatePowerUpMeter)
            BoardSurroundings::AddPowerUpViewChargeForPops(
                BubbleGameLogic::instance->GetBubbleDefinitions().popChargeAmount);
        dropShadowSpriteRenderer->Object().SetActive(false);
        // Only the sprite moves forward, not the view, so the view's place stays valid for the
        // score text and the way back to the cell.
        spriteRenderer->GetTransform().SetLocalPosition({0, 0, SWELLING_BUBBLE_Z_OFFSET});
    });
    return pop;
}

// Drops.

BubbleView::Drop BubbleView::GetDropAnimationTweener(float delay, bool updatePowerUpMeter,
                                                     bool showPowerUpParticles)
{
    const int points = BubbleGameLogic::instance->Score().GetPointValueForDroppedBubble(*bubbleModel);
    return GetDropAnimationTweener(points, delay, updatePowerUpMeter, showPowerUpParticles);
}

// Fall and pop share one sequence, with the pop delayed by the length of the fall. For a delay of
// 0.5 s and a fall of 0.8 s, the bubble falls from 0.5 to 1.3 and pops at 1.3; the spark leaves
// one swell duration later.
BubbleView::Drop BubbleView::GetDropAnimationTweener(int points, float delay, bool updatePowerUpMeter,
                                                     bool showPowerUpParticles)
{
    const BubbleAnimationParameters& parameters = BubbleAnimationParameters::Current();
    const Transform& container = BoardSurroundings::CameraBoundBubbleContainer();
    // Planning happens now, in the container's coordinates. The fall reads its actual start again
    // when it begins, as the bubble may have moved by then.
    const Vector2 start = container.WorldToLocal(GetTransform().Position()).XY();
    // The side limit is half the board less a radius, since a bubble's position is its centre: a
    // board 11 wide gives 5.5 - 0.5 = 5.
    const BubbleFall fall =
        BubbleFall::Plan(start, BoardSurroundings::BubbleDropFloorPosY(),
                         BoardSurroundings::GameBoardRect().width / 2 - BUBBLE_RADIUS, parameters);

    const auto sequence = std::make_shared<KESTweenSequencer>();
    sequence->AddTweener(GetFallTweener(fall));
    // The end of the fall is turned into world coordinates because the spark flies in the space of
    // the button. Its delay counts from the start of the pop, whose sequence it joins.
    const TweenerPtr spark =
        showPowerUpParticles
            ? GetPowerUpChargeParticleTweener(container.LocalToWorld(fall.end), parameters.popSwellDuration)
            : nullptr;
    // The pop's own sound and meter charge are off, because the drop brings its own for both. The
    // spark takes the place of the burst.
    const TweenerPtr pop =
        GetPopAnimationTweener(points, fall.duration, false, false, !showPowerUpParticles, nullptr, spark);
    pop->onTweenBegan += Listener<>(
        CurrentUse(), [this] { BubbleAudioHooks::instance().PlayDropPopSound(bubbleModel.get()); });
    sequence->AddTweener(pop);
    if (updatePowerUpMeter)
        // Whatever becomes of the view: the bubble's charge is the player's.
        sequence->onSequenceCleanup += Listener<bool, bool>([](bool, bool) {
            // This listener has no owner and may run late, so the game logic is tested before use.
            if (BubbleGameLogic::instance)
                BoardSurroundings::AddPowerUpViewChargeForDrops(
                    BubbleGameLogic::instance->GetBubbleDefinitions().dropChargeAmount);
        });
    // Wrapped directly and not through GetTweenerForTweenSequence: the pop inside already
    // registers itself as the view's animation when it starts.
    return {std::make_shared<KESSequenceTweener>(sequence, delay), fall.end};
}

TweenerPtr BubbleView::GetFallTweener(const BubbleFall& fall)
{
    const TweenerPtr tweener = KESGenericTweener::Create(
        Listener<float>(CurrentUse(),
                        [this, fall](float factor) {
                            if (!fallStart) // the tween shows its first value before it begins
                                return;
                            // PlaceAt takes seconds, so the factor is scaled: 0.5 in a fall of 0.8
                            // s asks for the place after 0.4 s.
                            GetTransform().SetLocalPosition(
                                {fall.PlaceAt(Clamp01(factor) * fall.duration, *fallStart),
                                 BubbleAnimationParameters::BUBBLE_OVERLAPPING_ANIMATION_OFFSET_Z});
                        }),
        {.duration = fall.duration});
    tweener->onTweenBegan += Listener<>(CurrentUse(), [this] {
        // The parent changes first, so that the local position read next is in the container's
        // space, the one in which the fall is planned and shown.
        Object().SetParent(&BoardSurroundings::CameraBoundBubbleContainer().Object());
        // The wobble's offset goes into the start before ResetPhysics clears the spring; otherwise
        // a swinging bubble would jump as it lets go.
        fallStart = GetTransform().LocalPosition().XY() + spring.Offset();
        ResetPhysics();
        ForEachSubBubble(&SubBubbleViewBase::OnDropStarted);
        dropShadowSpriteRenderer->Object().SetActive(false);
    });
    return tweener;
}

/// Null when there are no power-up buttons.
TweenerPtr BubbleView::GetPowerUpChargeParticleTweener(Vector3 start, float delay)
{
    constexpr float DEPTH = -0.1f; // before what the buttons show
    const BubbleAnimationParameters& parameters = BubbleAnimationParameters::Current();
    const Ref<Transform> target = BoardSurroundings::PowerUpBulletViewContainer(BulletBubbleType::Radius);
    if (!target)
        return nullptr;
    // In the target's own space the flight ends at the origin, so the spark still arrives if the
    // button moves meanwhile.
    const Vector2 from = target->WorldToLocal(start).XY();
    const Color color = BubbleGameLogic::instance->GetBubbleDefinitions().GetColorForBubble(*bubbleModel);

    const TweenerPtr tweener = KESGenericTweener::Create(
        Listener<float>(CurrentUse(),
                        [this, from, &parameters](float factor) {
                            const float fadeStart = parameters.powerUpChargeParticleFadeStartPercent;
                            Transform& particle = powerUpChargeParticleSystem->GetTransform();
                            particle.SetLocalPosition({Lerp(from, Vector2(), factor), DEPTH});
                            particle.SetLocalScale(
                                Lerp(1.0f, parameters.powerUpChargeParticleEndScaleFactor, factor));
                            // Fades over the last part of the flight: with fadeStart 0.6, factor
                            // 0.8 gives 1 - 0.2 / 0.4 = 0.5, and factor 1 gives 0. A fadeStart of
                            // 1 causes no division by zero, as factors up to 1 don't enter the
                            // branch.
                            if (factor > fadeStart)
                                ParticleSystemExtensions::SetAlpha(
                                    *powerUpChargeParticleSystem, 1 - (factor - fadeStart) / (1 - fadeStart));
                        }),
        {.duration = parameters.powerUpChargeParticleMoveDuration,
         .delay = delay,
         .easing = parameters.powerUpChargeParticleMoveTweenEasing,
         .onComplete = Bind<&BubbleView::ReturnPowerUpChargeParticle>(*this)});
    // The button may have gone since the tween was made, so the target is tested again. In that
    // case the particle stays hidden below the bubble.
    tweener->onTweenBegan += Listener<>(CurrentUse(), [this, target, color] {
        if (!target)
            return;
        ParticleSystemExtensions::SetColor(*powerUpChargeParticleSystem, color);
        powerUpChargeParticleSystem->Object().SetParent(&target->Object());
        powerUpChargeParticleSystem->Object().SetActive(true);
    });
    return tweener;
}

// Called on arrival and again by CancelCurrentAnimation, so it has to work when the particle is
// already home. Without the change of parent the particle would remain with the button.
void BubbleView::ReturnPowerUpChargeParticle()
{
    SceneObject& particle = powerUpChargeParticleSystem->Object();
    particle.SetActive(false);
    particle.SetParent(&*bubbleRoot);
    particle.GetTransform().SetLocalScale(1);
}

// Changes on the board.

TweenerPtr BubbleView::GetEffectorBoardActionTweener(const BoardActionPtr& action, float delay,
                                                     Listener<> onComplete)
{
    // Either way onComplete is handed on, so callers need not know whether the bubble has an
    // overlay.
    if (effectorSubBubble)
        return effectorSubBubble->GetEffectorBoardActionTweener(action, delay, std::move(onComplete));
    return KESGenericTweener::CreateDelay(delay, std::move(onComplete));
}

TweenerPtr BubbleView::GetColorChangeActionTweener(const BoardActionBubbleColorChange& action, float delay)
{
    // The colour is copied, as the action may not live until the delay is over. A temporary basic
    // bubble merely carries it; the model is not replaced here.
    return KESGenericTweener::CreateDelay(delay, {CurrentUse(), [this, color = action.newColor] {
                                                      UpdateBubbleColorsForModel(BubbleBasic(color));
                                                  }});
}

TweenerPtr BubbleView::GetMorphActionTweener(const BoardActionBubbleMorph& action, float delay)
{
    return KESGenericTweener::CreateDelay(delay, {CurrentUse(), [this, bubble = action.bubbleAfter] {
                                                      // The spring is saved around the change of model and
                                                      // shown again, so a bubble that morphs while
                                                      // wobbling swings on without a jump.
                                                      const BubbleSpring wobble = spring;
                                                      SetBubbleModel(bubble);
                                                      spring = wobble;
                                                      ShowSpring();
                                                  }});
}

} // namespace vorpex
