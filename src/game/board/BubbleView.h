#pragma once

#include "engine/grid/RowCol.h"
#include "game/Forward.h"
#include "game/board/BubbleSpring.h"
#include "platform/base/Geometry.h"
#include "platform/base/Listener.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Component.h"

#include <optional>

namespace vorpex
{

class EffectorSubBubbleBase;
class SubBubbleViewBase;
struct BubbleFall;

/// One bubble on the board: its look, and the tweens with which it pops, falls and changes. Made once, then
/// bound to one bubble after the other: what belongs to one of them must not reach the next. Callbacks that
/// speak of the present bubble therefore take CurrentUse() as their owner.
class BubbleView : public Component
{
public:
    static constexpr float BUBBLE_DIAMETER = 1;
    static constexpr float BUBBLE_RADIUS = 0.5f;
    static constexpr float BUBBLE_VERT_OFFSET = 0.8660254f;

    BubbleView();
    ~BubbleView() override;

    /// Null while the view rests in the pool.
    const BubblePtr& BubbleModel() const { return bubbleModel; }
    /// The model's cell: where the board's grid keeps the view.
    RowCol position = RowCol::INVALID;
    /// Ends when the view goes back to its pool, and with it every listener that it owns.
    ///     tweener->onTweenCompleted += Listener<>(view.CurrentUse(), [&view] { … });
    const Referable& CurrentUse() const { return *currentUse; }

    // Binding and look.

    void Initialize(const BubblePtr& model);
    void SetBubbleModel(const BubblePtr& model);
    void Reset(); // before it goes back to the pool
    void UpdateBubbleView(bool bubbleTypeChanged = false, bool effectorsChanged = false);
    /// Takes the look of another bubble, while the model stays.
    void UpdateBubbleColorsForModel(const Bubble& bubble);
    void UpdateBubbleSymbolVisibility();
    /// Shows the bubble's current top effector.
    void UpdateEffector();
    /// The colour symbol makes room for an effector that lies over the bubble.
    void UpdateSymbolPlace();
    void SetBubbleAlpha(float alpha);
    void SetDropShadowEnabled(bool argEnabled);
    void SetRootActive(bool active);
    void SetRenderLayer(int layer);

    // Tweens, returned unstarted. Delays are seconds from the tween's start.

    TweenerPtr GetPopAnimationTweener(float delay, bool updatePowerUpMeter,
                                      const BoardActionBubbleLaunch* launchAction);
    TweenerPtr GetPopAnimationTweener(int points, float delay, bool updatePowerUpMeter, bool playSound,
                                      bool playParticles, const BoardActionBubbleLaunch* launchAction,
                                      const TweenerPtr& spark = nullptr);
    struct Drop {
        TweenerPtr tweener;
        Vector3 endPosition; // in the container that moves with the camera
    };
    Drop GetDropAnimationTweener(float delay, bool updatePowerUpMeter, bool showPowerUpParticles);
    Drop GetDropAnimationTweener(int points, float delay, bool updatePowerUpMeter, bool showPowerUpParticles);
    /// The overlay's own tween for the action, or a plain wait.
    TweenerPtr GetEffectorBoardActionTweener(const BoardActionPtr& action, float delay,
                                             Listener<> onComplete = {});
    TweenerPtr GetColorChangeActionTweener(const BoardActionBubbleColorChange& action, float delay);
    TweenerPtr GetMorphActionTweener(const BoardActionBubbleMorph& action, float delay);
    /// Cancels the pop animation and returns to the model's cell.
    void CancelCurrentAnimation();

    // The spring that lets a hit bubble wobble.

    bool CanBubbleTypeReactToPhysics() const;
    /// Lets the bubble swing with the velocity it has, if its kind can.
    void EnablePhysics();
    void AddImpulseForce(Vector2 impulse, float fastest = 0);
    void ResetPhysics();
    void DoFixedUpdate(float seconds);
    Vector2 Velocity() const { return spring.velocity; }
    void SetVelocity(Vector2 velocity) { spring.velocity = velocity; }

    /// What the bubble shows: it moves within the view as the bubble wobbles.
    Transform& BubbleRoot() const;

    void Describe(FieldVisitor& fields) override;

private:
    // BubbleView.cpp
    void UpdateShadowSprite();
    void UpdateBubbleTypeSubBubble();
    void SetPopEffectElementColor(Color color);
    void ForEachSubBubble(void (SubBubbleViewBase::*action)());
    void ShowSpring();

    // BubbleViewTweens.cpp
    /// The pop ends only when the spark, if any, has arrived.
    TweenerPtr GetDefaultPopAnimationTweener(int points, float delay, bool playParticles,
                                             const TweenerPtr& spark);
    TweenerPtr GetTweenerForTweenSequence(const std::shared_ptr<KESTweenSequencer>& sequence, float delay);
    TweenerPtr GetFallTweener(const BubbleFall& fall);
    TweenerPtr GetPowerUpChargeParticleTweener(Vector3 start, float delay);
    void ReturnPowerUpChargeParticle();

    Ref<SceneObject> bubbleRoot;
    Ref<SpriteRenderer> spriteRenderer;        // bears the sub view of the bubble's type
    Ref<SpriteRenderer> overlaySpriteRenderer; // bears the effector's
    Ref<SpriteRenderer> symbolSpriteRenderer;
    Ref<SpriteRenderer> dropShadowSpriteRenderer;
    Ref<SpriteRenderer> popEffectSpriteRenderer; // a ring
    Ref<ParticleSystem> popEffectParticleSystem;
    Ref<ParticleSystem> powerUpChargeParticleSystem; // flies to the power-up buttons

    BubblePtr bubbleModel;
    std::optional<Referable> currentUse;
    std::shared_ptr<KESTweenSequencer> currentTweenSequence; // the running pop animation
    Ref<SubBubbleViewBase> bubbleTypeSubBubble;
    Ref<EffectorSubBubbleBase> effectorSubBubble;
    BubbleSpring spring;
    std::optional<Vector2> fallStart; // where it lost its hold
};

} // namespace vorpex
