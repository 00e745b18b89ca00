// What accompanies a special bubble's pop. Bursts and splats are here; fireflies and lightning have their own
// files.
#pragma once

#include "game/Forward.h"
#include "game/board/playback/BoardActionTimingProcessor.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/scene/Component.h"

#include <string>

namespace vorpex
{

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
    virtual void Initialize(const Origin& origin);
    /// Unstarted. The delay counts from its start.
    virtual TweenerPtr GetEffectTweener(float delay) = 0;

protected:
    static const BubbleAnimationParameters& AnimParams();
    void Show();
    void Hide();
};

/// Shows its object for the time of a pop, from the end of the bubble's swelling on.
class BubbleViewSpecialPopEffect : public BubbleViewSpecialEffectBase
{
public:
    TweenerPtr GetEffectTweener(float delay) override;
    void Describe(FieldVisitor& fields) override;

private:
    void PushBubblesAway();

    bool useOverrideDuration = false;
    float overrideDuration = 0.5f;
    bool showsSwelling = false; // starts together with the swelling instead of after it
    // The burst pushes the bubbles around it away: at this speed beside it, and more slowly up to the reach.
    float pushSpeed = 0;
    float pushReach = 5;
    Ref<Transform> wallToWall; // a part that always spans the whole width of the board
};

/// Has the colour of the bubble that set it off; shows nothing when that had none.
class PaintBombEffect : public BubbleViewSpecialPopEffect
{
public:
    void Initialize(const Origin& origin) override;
    TweenerPtr GetEffectTweener(float delay) override;
    void Describe(FieldVisitor& fields) override;

private:
    Ref<ParticleSystem> splatParticleSystem;
    std::string shaderColorPropertyName = "_color_manual";
    bool isValidTrigger = false;
};

/// Has the colour that the sponge has soaked up.
class SpongeMorphParticleEffect : public BubbleViewSpecialPopEffect
{
public:
    void Initialize(const Origin& origin) override;
    TweenerPtr GetEffectTweener(float delay) override;
    void Describe(FieldVisitor& fields) override;

private:
    Ref<ParticleSystem> effectParticleSystem;
    bool isValidTrigger = false;
};

} // namespace vorpex
