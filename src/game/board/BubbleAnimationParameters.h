// Every duration, speed and force of the board's animations.
//
// Seconds, and bubble diameters as lengths. The values here hold where designers give none.
#pragma once

#include "core/tween/TweenEasing.h"
#include "platform/base/EnumNames.h"
#include "platform/base/Geometry.h"
#include "platform/scene/DataAsset.h"

#include <memory>

namespace vorpex
{

class BubblePopupTextEffectDefinitions;
class Template;

enum class GuideLinePulseWaveDirection { Forwards = 1, Backwards = 2 };
VORPEX_ENUM_NAMES(GuideLinePulseWaveDirection, Forwards, Backwards);

struct LaserShotEffectAnimationParameters {
    float chargeTime = 1;
    float fireTime = 0.5f;
    void Describe(FieldVisitor& fields);
};

class BubbleAnimationParameters : public DataAsset
{
public:
    /// The depth of a bubble that moves over others.
    static constexpr float BUBBLE_OVERLAPPING_ANIMATION_OFFSET_Z = -0.15f;

    /// The parameters of the board on the screen; the default values without one.
    static const BubbleAnimationParameters& Current();

    // The shot and its turn.
    float shotSpeed = 25;
    float scrollDuration = 0.4f;
    float actionChainDelay = 0.07f; // from one link of a chain to the next
    float endOfTurnStateChangeTime = 0.25f;
    float finalShotMinimumEndDelay = 0.6f;
    float fireballShotSpeed = 50;
    float fireballPopDelay = 0.5f;
    int fireballBounceLimit = 5;
    LaserShotEffectAnimationParameters laserShotEffectParams;

    // Points over bubbles.
    std::shared_ptr<Template> scoreTextEffectPrefab;
    float scoreTextDuration = 0.7f;
    float scoreTextMoveDistance = 0.2f;
    TweenEasing scoreTextMoveTweenEasing = TweenEasing::Linear;
    float scoreTextPulseDuration = 0.18f; // out and back
    float scoreTextPulseStartDelay = 0;
    float scoreTextPulseScaleFactor = 1.2f;

    // Pops.
    float popDuration = 0.8f; // until the last spark is gone
    float popSwellDuration = 0.25f;
    float popRingPulseDuration = 0.35f;
    float popSwellScaleFactor = 1.25f;
    float popRingPulseScaleFactor = 1.1f;

    // Drops.
    float maxDropDuration = 1;
    float dropGravity = -150;
    Vector2 dropInitialVelocityXRange{1, 5}; // at least and at most, to either side
    Vector2 dropInitialVelocityYRange{-1, 2};

    // Wobbling.
    float popForce = 2.5f;
    float staticBubbleBounceFactor = 0.5f; // what a bubble that can't move gives back
    float springConstant = 100;
    float springDamping = 10;
    float maxSpringVelocity = 4;
    int impactPropagationMaxDepth = 3;
    int popExplosionPropagationMaxDepth = 0; // 0: only the bubbles beside it are pushed
    float propagationDampeningFactor = 0.5f;

    // What a dropped bubble sends to the power-up buttons.
    float powerUpChargeParticleMoveDuration = 0.3f;
    float powerUpChargeParticleEndScaleFactor = 0.4f;
    float powerUpChargeParticleFadeStartPercent = 0.8f; // part of the way
    TweenEasing powerUpChargeParticleMoveTweenEasing = TweenEasing::QuadOut;

    // Special bubbles.
    float standardSpecialDamageEffectTravelRate = 0.07f; // for each cell
    float eatDuration = 0.25f;
    float eatShrinkScaleFactor = 0.6f;
    float eatSpiralNumRotations = 1;
    bool eatSpiralClockwise = true;
    TweenEasing eatAnimTweenEasing = TweenEasing::QuadIn;
    float lightningTravelRate = 0.1f; // for each cell
    float lightningFadeDelay = 0.25f;
    float lightningFadeOutDuration = 1;
    float fireflyExecuteMoveDuration = 0.8f;
    float fireflyMoveCurvatureFactor = 0.5f;
    TweenEasing fireflyExecuteMoveTweenEasing = TweenEasing::QuadInOut;
    float fireflyMoveScaleFactor = 1.5f;

    // A won level.
    std::shared_ptr<Template> youWonAnimation;
    std::shared_ptr<Template> endGameFireworksAnimation;
    float youWonAndFireworksAnimationDuration = 2;
    float bulletCountdownStartDelay = 0;
    float bulletCountdownMaxTotalDuration = 3;
    float bulletCountdownPulseAcceleration = 0.01f; // by which each pulse is shorter than the last
    float bulletCountdownMaxPulseDuration = 0.2f;
    float bulletCountdownMinPulseDuration = 0.1f;
    float bulletCountdownTextPulseScaleFactor = 1.15f;
    float clearBoardSequenceEndDelay = 0.1f;

    // The guide line.
    int guideDotsPulseWaveCount = 10; // dots from one wave to the next
    GuideLinePulseWaveDirection guideDotsPulseWaveDirection = GuideLinePulseWaveDirection::Forwards;

    // Cheers.
    std::shared_ptr<Template> popupTextEffectPrefab;
    std::shared_ptr<BubblePopupTextEffectDefinitions> popupTextEffectDefinitions;

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
