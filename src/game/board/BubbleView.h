// One bubble on the board: its look, and the tweens with which it pops, falls and changes.
#pragma once

#include "game/Forward.h"
#include "platform/base/Geometry.h"
#include "platform/base/Listener.h"
#include "platform/scene/Component.h"

namespace vorpex
{

class BubbleView : public Component
{
public:
    static constexpr float BUBBLE_DIAMETER = 1;
    static constexpr float BUBBLE_RADIUS = 0.5f;
    static constexpr float BUBBLE_VERT_OFFSET = 0.8660254f;

    /// Null while the view rests in the pool.
    const BubblePtr& BubbleModel() const;

    // Binding and look.

    void Initialize(const BubblePtr& argModel);
    void SetBubbleModel(const BubblePtr& argModel);
    void Reset(); // before it goes back to the pool
    void UpdateBubbleView(bool argBubbleTypeChanged = false, bool argEffectorsChanged = false);
    void UpdateBubbleColorsForModel(const Bubble& argBubble);
    void UpdateBubbleSymbolVisibility();
    void SetBubbleAlpha(float argAlpha);
    void SetDropShadowEnabled(bool argEnabled);
    void SetRootActive(bool argActive);
    void SetRenderLayer(int argLayer);

    // Tweens, returned unstarted. Delays are seconds from the tween's start.

    TweenerPtr GetPopAnimationTweener(float argDelay, bool argUpdatePowerUpMeter,
                                      const BoardActionBubbleLaunch* argLaunchAction);
    TweenerPtr GetPopAnimationTweener(int argPoints, float argDelay, bool argUpdatePowerUpMeter,
                                      bool argPlaySound, bool argPlayParticles,
                                      const BoardActionBubbleLaunch* argLaunchAction);
    struct Drop {
        TweenerPtr tweener;
        Vector3 endPosition; // in the container that moves with the camera
    };
    Drop GetDropAnimationTweener(float argDelay, bool argUpdatePowerUpMeter, bool argShowPowerUpParticles);
    Drop GetDropAnimationTweener(int argPoints, float argDelay, bool argUpdatePowerUpMeter,
                                 bool argShowPowerUpParticles);
    /// The overlay's own tween for the action, or a plain wait.
    TweenerPtr GetEffectorBoardActionTweener(const BoardActionPtr& argAction, float argDelay,
                                             Listener<> argOnComplete = {});
    TweenerPtr GetColorChangeActionTweener(const BoardActionBubbleColorChange& argAction, float argDelay);
    TweenerPtr GetMorphActionTweener(const BoardActionBubbleMorph& argAction, float argDelay);
    void CancelCurrentAnimation();

    // The spring that lets a hit bubble wobble.

    bool CanBubbleTypeReactToPhysics() const;
    void AddImpulseForce(Vector2 argImpulse);
    void ResetPhysics();
    void DoFixedUpdate(float argSeconds);
    Vector2 Velocity() const;
    void SetVelocity(Vector2 argVelocity);

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
