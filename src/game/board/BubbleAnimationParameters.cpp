#include "game/board/BubbleAnimationParameters.h"

#include "game/board/BubbleBoardView.h"
#include "game/board/BubblePopupTextEffect.h"
#include "platform/scene/Template.h"

namespace vorpex
{

const RegisterDataAsset<BubbleAnimationParameters> registration("BubbleAnimationParameters");

const BubbleAnimationParameters& BubbleAnimationParameters::Current()
{
    static const BubbleAnimationParameters plain;
    const BubbleBoardView* board = BubbleBoardView::instance.Get();
    return board ? board->BubbleAnimationParams() : plain;
}

void LaserShotEffectAnimationParameters::Describe(FieldVisitor& fields)
{
    fields("chargeTime", chargeTime);
    fields("fireTime", fireTime);
}

void BubbleAnimationParameters::Describe(FieldVisitor& fields)
{
    fields("shotSpeed", shotSpeed);
    fields("scrollDuration", scrollDuration);
    fields("actionChainDelay", actionChainDelay);
    fields("endOfTurnStateChangeTime", endOfTurnStateChangeTime);
    fields("finalShotMinimumEndDelay", finalShotMinimumEndDelay);
    fields("fireballShotSpeed", fireballShotSpeed);
    fields("fireballPopDelay", fireballPopDelay);
    fields("fireballBounceLimit", fireballBounceLimit);
    fields("laserShotEffectParams", laserShotEffectParams);
    fields("scoreTextEffectPrefab", scoreTextEffectPrefab);
    fields("scoreTextDuration", scoreTextDuration);
    fields("scoreTextMoveDistance", scoreTextMoveDistance);
    fields("scoreTextMoveTweenEasing", scoreTextMoveTweenEasing);
    fields("scoreTextPulseDuration", scoreTextPulseDuration);
    fields("scoreTextPulseStartDelay", scoreTextPulseStartDelay);
    fields("scoreTextPulseScaleFactor", scoreTextPulseScaleFactor);
    fields("popDuration", popDuration);
    fields("popSwellDuration", popSwellDuration);
    fields("popRingPulseDuration", popRingPulseDuration);
    fields("popSwellScaleFactor", popSwellScaleFactor);
    fields("popRingPulseScaleFactor", popRingPulseScaleFactor);
    fields("maxDropDuration", maxDropDuration);
    fields("dropGravity", dropGravity);
    fields("dropInitialVelocityXRange", dropInitialVelocityXRange);
    fields("dropInitialVelocityYRange", dropInitialVelocityYRange);
    fields("popForce", popForce);
    fields("staticBubbleBounceFactor", staticBubbleBounceFactor);
    fields("springConstant", springConstant);
    fields("springDamping", springDamping);
    fields("maxSpringVelocity", maxSpringVelocity);
    fields("impactPropagationMaxDepth", impactPropagationMaxDepth);
    fields("popExplosionPropagationMaxDepth", popExplosionPropagationMaxDepth);
    fields("propagationDampeningFactor", propagationDampeningFactor);
    fields("powerUpChargeParticleMoveDuration", powerUpChargeParticleMoveDuration);
    fields("powerUpChargeParticleEndScaleFactor", powerUpChargeParticleEndScaleFactor);
    fields("powerUpChargeParticleFadeStartPercent", powerUpChargeParticleFadeStartPercent);
    fields("powerUpChargeParticleMoveTweenEasing", powerUpChargeParticleMoveTweenEasing);
    fields("standardSpecialDamageEffectTravelRate", standardSpecialDamageEffectTravelRate);
    fields("eatDuration", eatDuration);
    fields("eatShrinkScaleFactor", eatShrinkScaleFactor);
    fields("eatSpiralNumRotations", eatSpiralNumRotations);
    fields("eatSpiralClockwise", eatSpiralClockwise);
    fields("eatAnimTweenEasing", eatAnimTweenEasing);
    fields("lightningTravelRate", lightningTravelRate);
    fields("lightningFadeDelay", lightningFadeDelay);
    fields("lightningFadeOutDuration", lightningFadeOutDuration);
    fields("fireflyExecuteMoveDuration", fireflyExecuteMoveDuration);
    fields("fireflyMoveCurvatureFactor", fireflyMoveCurvatureFactor);
    fields("fireflyExecuteMoveTweenEasing", fireflyExecuteMoveTweenEasing);
    fields("fireflyMoveScaleFactor", fireflyMoveScaleFactor);
    fields("youWonAnimation", youWonAnimation);
    fields("endGameFireworksAnimation", endGameFireworksAnimation);
    fields("youWonAndFireworksAnimationDuration", youWonAndFireworksAnimationDuration);
    fields("bulletCountdownStartDelay", bulletCountdownStartDelay);
    fields("bulletCountdownMaxTotalDuration", bulletCountdownMaxTotalDuration);
    fields("bulletCountdownPulseAcceleration", bulletCountdownPulseAcceleration);
    fields("bulletCountdownMaxPulseDuration", bulletCountdownMaxPulseDuration);
    fields("bulletCountdownMinPulseDuration", bulletCountdownMinPulseDuration);
    fields("bulletCountdownTextPulseScaleFactor", bulletCountdownTextPulseScaleFactor);
    fields("clearBoardSequenceEndDelay", clearBoardSequenceEndDelay);
    fields("guideDotsPulseWaveCount", guideDotsPulseWaveCount);
    fields("guideDotsPulseWaveDirection", guideDotsPulseWaveDirection);
    fields("popupTextEffectPrefab", popupTextEffectPrefab);
    fields("popupTextEffectDefinitions", popupTextEffectDefinitions);
}

} // namespace vorpex
