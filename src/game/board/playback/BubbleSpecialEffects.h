// What accompanies a special bubble's pop: a burst, a splat of paint, a firefly, lightning.
#pragma once

#include "core/foundation/KESBezierCurve.h"
#include "game/Forward.h"
#include "game/board/playback/BoardActionTimingProcessor.h"
#include "platform/draw/LineRenderer.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/scene/Component.h"

#include <optional>
#include <string>
#include <vector>

namespace vorpex
{
class BubbleChainPath;

/// Serves one pop, and is seen only while its tweener runs.
class BubbleViewSpecialEffectBase : public Component
{
public:
    /// What the effect belongs to; all of it is missing where a power-up shot lands.
    struct Origin {
        BubbleView* bubbleView = nullptr;
        const BoardActionTimingGroup* group = nullptr;
        const BoardActionPhaseGrid* grid = nullptr;
        const BoardActionTimingProcessor* processor = nullptr;
    };
    virtual void Initialize(const Origin& argOrigin);
    /// Unstarted. The delay counts from its start.
    virtual TweenerPtr GetEffectTweener(float argDelay) = 0;

protected:
    static const BubbleAnimationParameters& AnimParams();
    void Show();
    void Hide();
};

/// Shows its object for the time of a pop, from the end of the bubble's swelling on.
class BubbleViewSpecialPopEffect : public BubbleViewSpecialEffectBase
{
public:
    TweenerPtr GetEffectTweener(float argDelay) override;
    void Describe(FieldVisitor& fields) override;

private:
    bool useOverrideDuration = false;
    float overrideDuration = 0.5f;
};

/// In the colour of the bubble that set it off; nothing when that had none.
class PaintBombEffect : public BubbleViewSpecialPopEffect
{
public:
    void Initialize(const Origin& argOrigin) override;
    TweenerPtr GetEffectTweener(float argDelay) override;
    void Describe(FieldVisitor& fields) override;

private:
    Ref<ParticleSystem> splatParticleSystem;
    std::string shaderColorPropertyName = "_color_manual";
    bool isValidTrigger = false;
};

/// In the colour that a sponge has soaked up.
class SpongeMorphParticleEffect : public BubbleViewSpecialPopEffect
{
public:
    void Initialize(const Origin& argOrigin) override;
    TweenerPtr GetEffectTweener(float argDelay) override;
    void Describe(FieldVisitor& fields) override;

private:
    Ref<ParticleSystem> effectParticleSystem;
    bool isValidTrigger = false;
};

/// Leaves its popped bubble, waits for its turn, and flies to where the next pops begin.
class FireflyEffect : public BubbleViewSpecialEffectBase
{
public:
    static constexpr float FIREFLY_Z_OFFSET = -0.25f;

    void Initialize(const Origin& argOrigin) override;
    TweenerPtr GetEffectTweener(float argDelay) override;

private:
    void TakeOff();

    float executionMoveDelay = 0; // seconds between the pop and the flight
    Vector3 targetPosition{0, 2, 0};
    bool hasTarget = false;
    int fireflySequenceIndex = 0; // chooses its sounds
    Ref<SceneObject> formerParent;
    std::optional<KESBezierCurve> way;
};

/// Bolts that run along a lightning's paths, each from its fork.
class LightningPathEffect : public BubbleViewSpecialEffectBase
{
public:
    void Initialize(const Origin& argOrigin) override;
    TweenerPtr GetEffectTweener(float argDelay) override;
    void Describe(FieldVisitor& fields) override;

private:
    /// One bolt on its way; shared by its tweens.
    struct Bolt;
    TweenerPtr GetLightningPathTween(const std::shared_ptr<Bolt>& argBolt, float argSecondsPerCell) const;
    TweenerPtr GetLightningFadeOutTween(const std::shared_ptr<Bolt>& argBolt, float argDuration,
                                        float argDelay) const;

    Ref<LineRenderer> templateLineRenderer; // its width curve has keys for the taper and the tip
    float taperLength = 1.5f;
    float taperWidthFactor = 0.1f;
    int branchNumEndCapVertices = 1;
    std::vector<std::shared_ptr<Bolt>> bolts;
};

} // namespace vorpex
