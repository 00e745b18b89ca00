/*
 * Finds the animation values in force and lists them for loading by field. Current takes them from
 * the board view if there is one and otherwise from a default object, so callers need no test of
 * their own.
 */
#include "game/board/BubbleAnimationParameters.h"

#include "game/board/BubbleBoardView.h"
#include "game/board/BubblePopupTextEffect.h"
#include "platform/scene/Template.h"

namespace vorpex
{

VORPEX_DATA_ASSET(BubbleAnimationParameters);

const BubbleAnimationParameters& BubbleAnimationParameters::Current()
{
    // Built on the first call and kept until the program ends, so a reference to it stays valid.
    // Without a board, the fireball bounce limit read through Current is 5, the default in the
    // class.
    static const BubbleAnimationParameters plain;
    // Looked up on each call, so the answer changes when a board view appears or goes away.
    const Ref<BubbleBoardView> board = BubbleBoardView::instance;
    return board ? board->BubbleAnimationParams() : plain;
}

void LaserShotEffectAnimationParameters::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, chargeTime, fireTime);
}

void BubbleAnimationParameters::Describe(FieldVisitor& fields)
{
    // A parameter added to the class has to be named here as well; otherwise the visitor doesn't
    // reach it and it keeps its default. The laser's two times are nested and have their own
    // Describe.
    VORPEX_FIELDS(
        fields, shotSpeed, scrollDuration, actionChainDelay, endOfTurnStateChangeTime,
        finalShotMinimumEndDelay, fireballShotSpeed, fireballPopDelay, fireballBounceLimit,
        laserShotEffectParams, scoreTextEffectPrefab, scoreTextDuration, scoreTextMoveDistance,
        scoreTextMoveTweenEasing, scoreTextPulseDuration, scoreTextPulseStartDelay, scoreTextPulseScaleFactor,
        popDuration, popSwellDuration, popRingPulseDuration, popSwellScaleFactor, popRingPulseScaleFactor,
        maxDropDuration, dropGravity, dropInitialVelocityXRange, dropInitialVelocityYRange, popForce,
        staticBubbleBounceFactor, springConstant, springDamping, maxSpringVelocity, impactPropagationMaxDepth,
        popExplosionPropagationMaxDepth, propagationDampeningFactor, powerUpChargeParticleMoveDuration,
        powerUpChargeParticleEndScaleFactor, powerUpChargeParticleFadeStartPercent,
        powerUpChargeParticleMoveTweenEasing, standardSpecialDamageEffectTravelRate, eatDuration,
        eatShrinkScaleFactor, eatSpiralNumRotations, eatSpiralClockwise, eatAnimTweenEasing,
        lightningTravelRate, lightningFadeDelay, lightningFadeOutDuration, fireflyExecuteMoveDuration,
        fireflyMoveCurvatureFactor, fireflyExecuteMoveTweenEasing, fireflyMoveScaleFactor, youWonAnimation,
        endGameFireworksAnimation, youWonAndFireworksAnimationDuration, bulletCountdownStartDelay,
        bulletCountdownMaxTotalDuration, bulletCountdownPulseAcceleration, bulletCountdownMaxPulseDuration,
        bulletCountdownMinPulseDuration, bulletCountdownTextPulseScaleFactor, clearBoardSequenceEndDelay);
    VORPEX_FIELDS(fields, guideDotsPulseWaveCount, guideDotsPulseWaveDirection, popupTextEffectPrefab,
                  popupTextEffectDefinitions);
}

} // namespace vorpex
