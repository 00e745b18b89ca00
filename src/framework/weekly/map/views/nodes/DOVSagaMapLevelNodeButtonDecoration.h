#pragma once

#include "core/tween/Forward.h"
#include "core/tween/TweenEasing.h"
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNodeButton.h"

namespace vorpex
{

/// A level that reveals a picture card. The card's back lies beside the road; when the level is reached, its
/// front grows out of the node and flies there.
class DOVSagaMapLevelNodeButtonDecoration : public DOVSagaMapLevelNodeButton
{
public:
    NodeType type() const override { return NodeType::Decoration; }
    void UpdateState(int levelNumber, NodeState state, bool forceUpdateState) override;
    void PlayUnlockAnimation(float onCompleteDelay, const Listener<>& onComplete) override;
    Transform& GetNodeButtonScaleTweenTransform() const override { return *nodeContainerTransform; }
    void Describe(FieldVisitor& fields) override;

protected:
    void DrawState(NodeState state) override;
    void OnDisabled() override { EndReveal(); }

private:
    /// Null unless it is the button of a node in an element.
    const Transform* FindSpot() const;
    Vector3 CardPlaceOn(const Transform& spot) const;
    /// Returns the second at which the tweens end.
    float AddCardGrowth(KESTweenSequencer& reveal);
    float AddCardFlight(KESTweenSequencer& reveal, const Transform& spot, float startSeconds);
    void SetCardSortingOrder(int order);
    void EndReveal();

    Ref<Transform> nodeContainerTransform;
    Ref<SpriteRenderer> nodeIncompleteSprite;
    Ref<SpriteRenderer> nodeCompletedSprite;
    Ref<Transform> cardBackContainerTransform;
    Ref<SpriteRenderer> cardBackSprite;
    Ref<SpriteRenderer> cardBackOutlineSprite;
    Ref<Transform> cardFrontTransform;
    Ref<SpriteRenderer> cardFrontSprite;
    Ref<SpriteRenderer> tileFrontSprite;
    Ref<SpriteRenderer> highLightSprite;
    Ref<ParticleSystem> decorationUnlockedParticleEffect;
    Vector2 tileOffSet;

    // The reveal; seconds and degrees.
    float cardExpandScale = 1.5f;
    float cardExpandDuration = 0.2f;
    float cardExpandDelay = 0.3f;
    TweenEasing cardExpandEasing = TweenEasing::Linear;
    float cardFrontDefaultScale = 1.2f;
    float cardShrinkDuration = 0.2f;
    float cardShrinkDelay = 0;
    TweenEasing cardShrinkEasing = TweenEasing::Linear;
    float slingTweenDuration = 0.7f;
    float slingTweenDelay = 0.4f;
    float slingRotationDegree = 4;
    TweenEasing slingRotationEasing = TweenEasing::ExpoOut;
    float cardToSpotTweenDuration = 0.7f;
    TweenEasing cardToSpotPositionTweenEasing = TweenEasing::ExpoOut;
    TweenEasing cardToSpotRotationTweenEasing = TweenEasing::ExpoOut;
    float cardToSpotAudioDelay = -0.2f; // from the end of the flight

    std::shared_ptr<KESTweenSequencer> decorationRevealSequence;
    std::shared_ptr<KESTimerBase> landingSound;
};

} // namespace vorpex
