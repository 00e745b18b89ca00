// What one level of the event map looks like: the plain button, and the base of the two others.
#pragma once

#include "framework/weekly/Forward.h"
#include "framework/weekly/map/views/nodes/DOVWorldSpaceButton2D.h"

namespace vorpex
{

class Clip;
class ClipPlayer;
class KESTimerBase;
class ParticleSystem;

class DOVSagaMapLevelNodeButton : public DOVWorldSpaceButton2D
{
public:
    enum class NodeType { Normal, Badge, Decoration };
    enum class NodeState { Default, Locked, Unlocked, Achieved }; // Unlocked: the current level

    virtual NodeType type() const { return NodeType::Normal; }
    NodeState CurrentState() const { return currentState; }
    float SelectedNodeScale() const { return selectedNodeScale; }
    Transform& GetMarkerPosition() const { return *markerPosition; }

    /// Draws only what has changed, unless it is forced.
    virtual void UpdateState(int levelNumber, NodeState state, bool forceUpdateState);
    /// Calls back so many seconds after its end.
    virtual void PlayUnlockAnimation(float onCompleteDelay, const Listener<>& onComplete);
    /// Unless it is hidden immediately, the effect first plays to the end of its cycle.
    virtual void ToggleHighestLevelEffect(bool showEffect, bool hideImmediately);
    bool DoesHighestLevelEffectRepeat() const;
    /// The part that grows on the current level.
    virtual Transform& GetNodeButtonScaleTweenTransform() const { return GetTransform(); }
    void SetNodeButtonLocalScale(float scale);

    void Describe(FieldVisitor& fields) override;

protected:
    virtual void DrawState(NodeState state);
    virtual void UpdateLevelNumber(int levelNumber);
    void ApplyTheme(const DOVEventMapTheme& theme, NodeState state);
    /// Shows those of ring, centre, number and won mark that belong to the state.
    void ShowFace(NodeState state);
    void ShowLock(bool isOpen);

    int displayedLevelNumber = -1;
    NodeState currentState = NodeState::Default;

    Ref<SpriteRenderer> outlineSprite;
    Ref<SpriteRenderer> shadowSprite;
    Ref<SpriteRenderer> baseSprite;
    Ref<SpriteRenderer> ringSprite;
    Ref<SpriteRenderer> centerSprite;
    Ref<SpriteRenderer> achievedMarker;
    Ref<SceneObject> lockParent;
    std::vector<Ref<SpriteRenderer>> lockSprites;

private:
    Ref<Transform> markerPosition;
    Ref<WorldText> levelNumberText;               // optional
    Ref<ClipPlayer> lockAnimation;                // its default clip opens the lock
    Ref<ParticleSystem> highestUnlockLevelEffect; // optional
    float selectedNodeScale = 1;

    std::shared_ptr<KESTimerBase> effectEnd;
};

/// Plays its particles when the clip on its object raises the event "PlayParticleBurst".
class DOVSagaMapNodeUnlockAnimation : public Component
{
public:
    void PlayParticleBurst();
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    std::vector<Ref<ParticleSystem>> burstParticles;
};

} // namespace vorpex
