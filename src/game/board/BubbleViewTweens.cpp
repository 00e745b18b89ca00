// How a bubble pops, falls and changes.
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
#include "game/board/BubbleView.h"
#include "game/board/EffectorSubBubbles.h"
#include "game/data/BubbleDefinitions.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

void BubbleView::CancelCurrentAnimation()
{
    if (const auto sequence = std::exchange(currentTweenSequence, nullptr))
        sequence->CancelSequence(false, false);
    fallStart.reset();
    constexpr Vector3 placeWithoutBubble{0, 5, 0};
    GetTransform().SetPosition(bubbleModel ? BubbleBoardView::GetWorldPositionForGridCoordinates(position)
                                           : placeWithoutBubble);
    GetTransform().SetLocalScale(1);
    spriteRenderer->GetTransform().SetLocalPosition({});
    spriteRenderer->GetTransform().SetLocalScale(1);
    SetRenderLayer(0);
    ForEachSubBubble(&SubBubbleViewBase::OnBubbleReset);
    popEffectSpriteRenderer->Object().SetActive(false);
    popEffectParticleSystem->Object().SetActive(false);
    ReturnPowerUpChargeParticle();
    dropShadowSpriteRenderer->Object().SetActive(true);
    dropShadowSpriteRenderer->SetEnabled(true);
    ResetPhysics();
}

/// Makes a sequence the view's own: a new one ends the one before, and at its end the view rests again.
TweenerPtr BubbleView::GetTweenerForTweenSequence(const std::shared_ptr<KESTweenSequencer>& argSequence,
                                                  float argDelay)
{
    argSequence->onSequenceStarted +=
        Listener<>(CurrentUse(), [this, weak = std::weak_ptr<KESTweenSequencer>(argSequence)] {
            if (currentTweenSequence && currentTweenSequence->IsPlaying())
                CancelCurrentAnimation();
            currentTweenSequence = weak.lock();
        });
    const auto tweener = std::make_shared<KESSequenceTweener>(argSequence, argDelay);
    tweener->onTweenCleanup +=
        Listener<KESTweenerBase&>(CurrentUse(), [this](KESTweenerBase&) { CancelCurrentAnimation(); });
    return tweener;
}

// Pops.

TweenerPtr BubbleView::GetDefaultPopAnimationTweener(int argPoints, float argDelay, bool argPlayParticles,
                                                     const TweenerPtr& argSpark)
{
    const BubbleAnimationParameters& parameters = BubbleAnimationParameters::Current();
    const Referable& use = CurrentUse();
    const auto sequence = std::make_shared<KESTweenSequencer>();

    sequence->AddTweener(KESGenericTweener::Create(
        Listener<float>(use,
                        [this, scale = parameters.popSwellScaleFactor](float factor) {
                            spriteRenderer->GetTransform().SetLocalScale(LerpUnclamped(1.0f, scale, factor));
                        }),
        {.duration = parameters.popSwellDuration,
         .easing = TweenEasing::QuadIn,
         .onComplete = {use, [this] { SetBubbleAlpha(0); }}}));

    const Color ringColor = popEffectSpriteRenderer->color.WithAlpha(1);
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

    sequence->AddTweener(KESGenericTweener::CreateDelay(
        parameters.popSwellDuration, {use, [this, argPoints, argPlayParticles] {
                                          BubbleBoardView::PlayUnsequencedTween(
                                              BubbleScoreTextEffect::GetScoreTextTween(*this, argPoints, 0));
                                          if (argPlayParticles)
                                              popEffectParticleSystem->Object().SetActive(true);
                                      }}));
    if (argSpark)
        sequence->AddTweener(argSpark);
    return GetTweenerForTweenSequence(sequence, argDelay);
}

TweenerPtr BubbleView::GetPopAnimationTweener(float argDelay, bool argUpdatePowerUpMeter,
                                              const BoardActionBubbleLaunch* argLaunchAction)
{
    const int points = BubbleGameLogic::instance->Score().GetPointValueForPoppedBubble(*bubbleModel);
    return GetPopAnimationTweener(points, argDelay, argUpdatePowerUpMeter, true, true, argLaunchAction);
}

TweenerPtr BubbleView::GetPopAnimationTweener(int argPoints, float argDelay, bool argUpdatePowerUpMeter,
                                              bool argPlaySound, bool argPlayParticles,
                                              const BoardActionBubbleLaunch* argLaunchAction,
                                              const TweenerPtr& argSpark)
{
    constexpr float SWELLING_BUBBLE_Z_OFFSET = -0.1f; // before its neighbours
    // A fireball's own roar covers its many pops.
    const bool isFireball = argLaunchAction && argLaunchAction->bubbleLaunched &&
                            argLaunchAction->bubbleLaunched->GetBulletType() == BulletBubbleType::Fireball;
    const bool isHeard = argPlaySound && !isFireball;
    const TweenerPtr pop = GetDefaultPopAnimationTweener(argPoints, argDelay, argPlayParticles, argSpark);
    pop->onTweenBegan += Listener<>(CurrentUse(), [this, isHeard, argUpdatePowerUpMeter] {
        ForEachSubBubble(&SubBubbleViewBase::OnPopStarted);
        if (isHeard)
            BubbleAudioHooks::instance().PlayPopSound(bubbleModel.get());
        if (argUpdatePowerUpMeter)
            BoardSurroundings::AddPowerUpViewChargeForPops(
                BubbleGameLogic::instance->GetBubbleDefinitions().popChargeAmount);
        dropShadowSpriteRenderer->Object().SetActive(false);
        spriteRenderer->GetTransform().SetLocalPosition({0, 0, SWELLING_BUBBLE_Z_OFFSET});
    });
    return pop;
}

// Drops.

BubbleView::Drop BubbleView::GetDropAnimationTweener(float argDelay, bool argUpdatePowerUpMeter,
                                                     bool argShowPowerUpParticles)
{
    const int points = BubbleGameLogic::instance->Score().GetPointValueForDroppedBubble(*bubbleModel);
    return GetDropAnimationTweener(points, argDelay, argUpdatePowerUpMeter, argShowPowerUpParticles);
}

BubbleView::Drop BubbleView::GetDropAnimationTweener(int argPoints, float argDelay,
                                                     bool argUpdatePowerUpMeter, bool argShowPowerUpParticles)
{
    const BubbleAnimationParameters& parameters = BubbleAnimationParameters::Current();
    const Transform& container = BoardSurroundings::CameraBoundBubbleContainer();
    const Vector2 start = container.WorldToLocal(GetTransform().Position()).XY();
    const BubbleFall fall =
        BubbleFall::Plan(start, BoardSurroundings::BubbleDropFloorPosY(),
                         BoardSurroundings::GameBoardRect().width / 2 - BUBBLE_RADIUS, parameters);

    const auto sequence = std::make_shared<KESTweenSequencer>();
    sequence->AddTweener(GetFallTweener(fall));
    const TweenerPtr spark =
        argShowPowerUpParticles
            ? GetPowerUpChargeParticleTweener(container.LocalToWorld(fall.end), parameters.popSwellDuration)
            : nullptr;
    const TweenerPtr pop = GetPopAnimationTweener(argPoints, fall.duration, false, false,
                                                  !argShowPowerUpParticles, nullptr, spark);
    pop->onTweenBegan += Listener<>(
        CurrentUse(), [this] { BubbleAudioHooks::instance().PlayDropPopSound(bubbleModel.get()); });
    sequence->AddTweener(pop);
    if (argUpdatePowerUpMeter)
        // Whatever becomes of the view: the bubble's charge is the player's.
        sequence->onSequenceCleanup += Listener<bool, bool>([](bool, bool) {
            if (BubbleGameLogic::instance)
                BoardSurroundings::AddPowerUpViewChargeForDrops(
                    BubbleGameLogic::instance->GetBubbleDefinitions().dropChargeAmount);
        });
    return {std::make_shared<KESSequenceTweener>(sequence, argDelay), fall.end};
}

TweenerPtr BubbleView::GetFallTweener(const BubbleFall& argFall)
{
    const TweenerPtr tweener = KESGenericTweener::Create(
        Listener<float>(CurrentUse(),
                        [this, argFall](float factor) {
                            if (!fallStart) // the tween shows its first value before it begins
                                return;
                            GetTransform().SetLocalPosition(
                                {argFall.PlaceAt(Clamp01(factor) * argFall.duration, *fallStart),
                                 BubbleAnimationParameters::BUBBLE_OVERLAPPING_ANIMATION_OFFSET_Z});
                        }),
        {.duration = argFall.duration});
    tweener->onTweenBegan += Listener<>(CurrentUse(), [this] {
        Object().SetParent(&BoardSurroundings::CameraBoundBubbleContainer().Object());
        fallStart = GetTransform().LocalPosition().XY() + spring.Offset();
        ResetPhysics();
        ForEachSubBubble(&SubBubbleViewBase::OnDropStarted);
        dropShadowSpriteRenderer->Object().SetActive(false);
    });
    return tweener;
}

/// Null when there are no power-up buttons.
TweenerPtr BubbleView::GetPowerUpChargeParticleTweener(Vector3 argStart, float argDelay)
{
    constexpr float depth = -0.1f; // before what the buttons show
    const BubbleAnimationParameters& parameters = BubbleAnimationParameters::Current();
    const Ref<Transform> target = BoardSurroundings::PowerUpBulletViewContainer(BulletBubbleType::Radius);
    if (!target)
        return nullptr;
    const Vector2 start = target->WorldToLocal(argStart).XY();
    const Color color = BubbleGameLogic::instance->GetBubbleDefinitions().GetColorForBubble(*bubbleModel);

    const TweenerPtr tweener = KESGenericTweener::Create(
        Listener<float>(CurrentUse(),
                        [this, start, &parameters](float factor) {
                            const float fadeStart = parameters.powerUpChargeParticleFadeStartPercent;
                            Transform& particle = powerUpChargeParticleSystem->GetTransform();
                            particle.SetLocalPosition({Lerp(start, Vector2(), factor), depth});
                            particle.SetLocalScale(
                                Lerp(1.0f, parameters.powerUpChargeParticleEndScaleFactor, factor));
                            if (factor > fadeStart)
                                ParticleSystemExtensions::SetAlpha(
                                    *powerUpChargeParticleSystem, 1 - (factor - fadeStart) / (1 - fadeStart));
                        }),
        {.duration = parameters.powerUpChargeParticleMoveDuration,
         .delay = argDelay,
         .easing = parameters.powerUpChargeParticleMoveTweenEasing,
         .onComplete = Bind<&BubbleView::ReturnPowerUpChargeParticle>(*this)});
    tweener->onTweenBegan += Listener<>(CurrentUse(), [this, target, color] {
        if (!target)
            return;
        ParticleSystemExtensions::SetColor(*powerUpChargeParticleSystem, color);
        powerUpChargeParticleSystem->Object().SetParent(&target->Object());
        powerUpChargeParticleSystem->Object().SetActive(true);
    });
    return tweener;
}

void BubbleView::ReturnPowerUpChargeParticle()
{
    SceneObject& particle = powerUpChargeParticleSystem->Object();
    particle.SetActive(false);
    particle.SetParent(&*bubbleRoot);
    particle.GetTransform().SetLocalScale(1);
}

// Changes on the board.

TweenerPtr BubbleView::GetEffectorBoardActionTweener(const BoardActionPtr& argAction, float argDelay,
                                                     Listener<> argOnComplete)
{
    if (effectorSubBubble)
        return effectorSubBubble->GetEffectorBoardActionTweener(argAction, argDelay,
                                                                std::move(argOnComplete));
    return KESGenericTweener::CreateDelay(argDelay, std::move(argOnComplete));
}

TweenerPtr BubbleView::GetColorChangeActionTweener(const BoardActionBubbleColorChange& argAction,
                                                   float argDelay)
{
    return KESGenericTweener::CreateDelay(argDelay, {CurrentUse(), [this, color = argAction.newColor] {
                                                         UpdateBubbleColorsForModel(BubbleBasic(color));
                                                     }});
}

TweenerPtr BubbleView::GetMorphActionTweener(const BoardActionBubbleMorph& argAction, float argDelay)
{
    return KESGenericTweener::CreateDelay(argDelay, {CurrentUse(), [this, bubble = argAction.bubbleAfter] {
                                                         const BubbleSpring wobble = spring;
                                                         SetBubbleModel(bubble);
                                                         spring = wobble;
                                                         ShowSpring();
                                                     }});
}

} // namespace vorpex
