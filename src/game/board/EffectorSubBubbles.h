// Overlays that follow their effector: chains that break, a cage that opens and closes.
#pragma once

#include "core/tween/Forward.h"
#include "engine/bubbles/BubbleEffector.h"
#include "game/board/SubBubbleViewBase.h"
#include "platform/scene/Clip.h"

#include <optional>

namespace vorpex
{

class EffectorSubBubbleBase : public SubBubbleViewBase
{
public:
    void Initialize(BubbleView* owner) override;
    /// Shows the effector's state at once. Null, and effectors of other kinds, change nothing.
    virtual void SyncWithEffectorData(const BubbleEffector* /*effector*/) {}
    /// Shows what the action does to the effector; a plain wait for actions that mean nothing to it.
    virtual TweenerPtr GetEffectorBoardActionTweener(const BoardActionPtr& action, float delay,
                                                     Listener<> onComplete);

protected:
    /// The top effector of the bubble below; null without one.
    BubbleEffectorPtr TopEffector() const;
};

/// Armour is one layer of chains. Heavy armour wears a second one above it, which breaks first.
class EffectorSubBubbleArmor : public EffectorSubBubbleBase
{
public:
    void OnBubbleReset() override;
    /// The burst of a chain that has just broken stays where it is while the bubble falls.
    void OnDropStarted() override;
    void SyncWithEffectorData(const BubbleEffector* effector) override;
    TweenerPtr GetEffectorBoardActionTweener(const BoardActionPtr& action, float delay,
                                             Listener<> onComplete) override;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnDestroyed() override;

private:
    /// The chain's clips are "Idle" and "Break"; its object is hidden once the chain is gone.
    struct Chain {
        Ref<ClipPlayer> animation;
        std::vector<Ref<SpriteRenderer>> renderers;
        void Describe(FieldVisitor& fields);
    };
    /// The chain that stands for an effector; null when it isn't armour.
    Chain* ChainOf(const BubbleEffector& effector);
    TweenerPtr GetChainBreakTween(Chain& chain, float delay);
    void BreakChain(Chain& chain);
    void OnChainBroken();

    float chainBreakDuration = 1; // seconds until the broken chain fades
    float fadeOutDuration = 0.5f; // seconds
    Chain leftChain;              // heavy armour's own
    Chain rightChain;
    TweenerPtr fadeOutTweener;
    Ref<ParticleSystem> rightChainShineParticleSystem;
    Ref<ParticleSystem> chainBreakParticleSystem;
    std::optional<Vector3> detachedBurstPlace; // its local position, while it is no child of the overlay
};

class EffectorSubBubbleBoolean : public EffectorSubBubbleBase
{
public:
    void Initialize(BubbleView* owner) override;
    void OnBubbleReset() override;
    void SyncWithEffectorData(const BubbleEffector* effector) override;
    TweenerPtr GetEffectorBoardActionTweener(const BoardActionPtr& action, float delay,
                                             Listener<> onComplete) override;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override { SyncAnimator(); }

private:
    const char* StateClip() const { return isOpen ? "Open" : "Close"; }
    void SyncAnimator();
    void PlayStateChange();

    Ref<ClipPlayer> animator; // its clips are "Open" and "Close"
    bool isOpen = false;
};

} // namespace vorpex
