/*
 * Draws a level with a picture card and animates the card's way from the node to its spot beside
 * the road. DrawState puts everything at rest at once; PlayUnlockAnimation instead builds one
 * tween sequence, first growth and shrinking at the node, then a flight in two halves. The helpers
 * that add tweens pass on the second at which their part ends, and the sounds and the completion
 * callback are timed from the last of these. Both ways of showing the card first call EndReveal,
 * so that an older reveal does not go on moving it.
 */
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNodeButtonDecoration.h"

#include "core/time/KESTimers.h"
#include "core/tween/KESTweenSequencer.h"
#include "core/tween/TransformTweeners.h"
#include "framework/audio/DOVAudioManager.h"
#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "framework/weekly/map/DOVEventMapTheme.h"
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceController.h"
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNode.h"
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNodeButtonBadged.h"
#include "framework/weekly/map/views/scroller/DOVSagaMapScrollerElement.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/SceneObject.h"

#include <cmath>

namespace vorpex
{

VORPEX_COMPONENT(DOVSagaMapLevelNodeButtonDecoration);

// The card's front rests at the lower order and is raised to the higher one while it flies, so
// that it passes over sprites with orders in between.
constexpr int DECORATION_FRONT_DEFAULT_SORTING_LAYER = 9;
constexpr int DECORATION_FRONT_ANIMATION_SORTING_LAYER = 15;

// The comparison has to happen here, before the base class overwrites displayedLevelNumber. Going
// from level 12 to 13 with both Unlocked leaves the state unchanged, and without the forced draw
// the card would keep the picture of level 12.
void DOVSagaMapLevelNodeButtonDecoration::UpdateState(int levelNumber, NodeState state, bool forceUpdateState)
{
    // Another level has another picture.
    DOVSagaMapLevelNodeButton::UpdateState(levelNumber, state,
                                           forceUpdateState || levelNumber != displayedLevelNumber);
}

void DOVSagaMapLevelNodeButtonDecoration::DrawState(NodeState state)
{
    // Tweens still running would pull the card away from the place and scale set below.
    EndReveal();
    ShowTexture(*cardFrontSprite,
                DOVWeeklyEventsManager::instance->GetDecorationTextureByLevel(displayedLevelNumber));
    if (const DOVEventMapTheme* theme = DOVSagaMapWorldSpaceController::Around(*this).GetSagaMapTheme()) {
        ApplyTheme(*theme, state);
        centerSprite->color = theme->decorationNodeCenterColor;
        nodeCompletedSprite->color = theme->decorationNodeIconUnlockedColor;
        nodeIncompleteSprite->color = theme->decorationNodeIconLockedColor;
        cardBackSprite->color = theme->decorationCardBackColor;
        cardBackOutlineSprite->color = theme->decorationCardBackOutlineColor;
        highLightSprite->color = theme->decorationHighLightColor;
    }
    // Without a spot the card's back and front keep their place, and the front also keeps its
    // visibility; the node icons and the face are still drawn. With a spot, Locked and Default
    // leave just the back to be seen.
    if (const Transform* spot = FindSpot()) {
        cardBackContainerTransform->SetPosition(spot->Position());
        cardBackContainerTransform->SetRotation(spot->Rotation());
        cardFrontTransform->Object().SetActive(state == NodeState::Unlocked || state == NodeState::Achieved);
        cardFrontTransform->SetPosition(CardPlaceOn(*spot));
        cardFrontTransform->SetRotation(spot->Rotation());
        cardFrontTransform->SetLocalScale(cardFrontDefaultScale);
    }
    nodeIncompleteSprite->Object().SetActive(state == NodeState::Locked);
    nodeCompletedSprite->Object().SetActive(state != NodeState::Locked);
    ShowFace(state);
}

const Transform* DOVSagaMapLevelNodeButtonDecoration::FindSpot() const
{
    // Both are looked up among the parents, since the element holds the decoration places and the
    // node tells which of them is meant.
    const auto* node = Object().GetComponentInParents<DOVSagaMapLevelNode>();
    const auto* element = Object().GetComponentInParents<DOVSagaMapScrollerElement>();
    return node && element ? &element->GetDecorationTransformForNode(*node) : nullptr;
}

Vector3 DOVSagaMapLevelNodeButtonDecoration::CardPlaceOn(const Transform& spot) const
{
    // The offset is added along the world axes and does not turn with the spot. A spot at (3, 2,
    // 0) with an offset of (0.5, -0.5) gives (3.5, 1.5, 0).
    return spot.Position() + Vector3{tileOffSet.x, tileOffSet.y, 0};
}

void DOVSagaMapLevelNodeButtonDecoration::SetCardSortingOrder(int order)
{
    cardFrontSprite->sortingOrder = order;
    // The tile stays one step behind the picture: 8 under 9 at rest, 14 under 15 in flight.
    tileFrontSprite->sortingOrder = order - 1;
}

// The reveal.

void DOVSagaMapLevelNodeButtonDecoration::PlayUnlockAnimation(float onCompleteDelay,
                                                              const Listener<>& onComplete)
{
    // A second call restarts the reveal from the node instead of running two sequences on one
    // card.
    EndReveal();
    const Transform* spot = FindSpot();
    cardFrontTransform->Object().SetActive(spot != nullptr);
    // With nowhere to fly to, the callback comes at once, before this method returns and without
    // onCompleteDelay, so whoever waits for it can go on.
    if (!spot)
        return onComplete();

    DOVAudioManager::Sounds().sagaMapDecorationNodeUnlock.Play();
    cardFrontTransform->SetPosition(GetTransform().Position());
    // The growth starts only after cardExpandDelay. Until then scale zero keeps the card from
    // showing at its old size on top of the node.
    cardFrontTransform->SetLocalScale(0);
    cardFrontTransform->SetLocalRotation(0);
    SetCardSortingOrder(DECORATION_FRONT_ANIMATION_SORTING_LAYER);

    const auto reveal = decorationRevealSequence = std::make_shared<KESTweenSequencer>();
    // With the default timings the growth ends at 0.7 seconds, the flight starts 0.4 later at 1.1,
    // and endSeconds is 2.5.
    const float endSeconds = AddCardFlight(*reveal, *spot, AddCardGrowth(*reveal) + slingTweenDelay);
    reveal->onSequenceCompleted +=
        {*this, [this](bool, bool) { SetCardSortingOrder(DECORATION_FRONT_DEFAULT_SORTING_LAYER); }};
    reveal->StartSequence();

    const Listener<> land(*this, [] { DOVAudioManager::Sounds().sagaMapDecorationCardLand.Play(); });
    // The default audio delay is negative, so the sound comes shortly before the card arrives: 2.5
    // - 0.2 = 2.3 seconds. The timer is kept so that EndReveal can silence it.
    landingSound = std::make_shared<KESCountdownTimer>(endSeconds + cardToSpotAudioDelay, land)->Start();
    // A negative audio delay does not bring the callback forward: by default it comes at 2.5
    // seconds plus onCompleteDelay. An audio delay of 0.3 moves it to 2.8 plus onCompleteDelay, so
    // it waits for the sound. EndReveal does not stop this timer, so the callback is still due
    // after a reveal has been cut short.
    std::make_shared<KESCountdownTimer>(endSeconds + std::max(cardToSpotAudioDelay, 0.0f) + onCompleteDelay,
                                        onComplete)
        ->Start();
}

// By default the card grows from 0.3 to 0.5 seconds and shrinks from 0.5 to 0.7. Delays count from
// the start of the sequence, so the shrinking has to include the whole growth in its own.
// Particles and the reveal sound start when the card reaches its largest scale.
float DOVSagaMapLevelNodeButtonDecoration::AddCardGrowth(KESTweenSequencer& reveal)
{
    const Vector3 large{cardExpandScale, cardExpandScale, 1};
    const Vector3 resting{cardFrontDefaultScale, cardFrontDefaultScale, 1};
    const float shrinkStart = cardExpandDelay + cardExpandDuration + cardShrinkDelay;
    const Listener<> celebrate(*this, [this] {
        decorationUnlockedParticleEffect->Play();
        DOVAudioManager::Sounds().sagaMapDecorationReveal.Play();
    });
    reveal.AddTweener(KESScaleTweener::Create({0, 0, 1}, large, cardFrontTransform,
                                              {.duration = cardExpandDuration,
                                               .delay = cardExpandDelay,
                                               .easing = cardExpandEasing,
                                               .onComplete = celebrate}));
    reveal.AddTweener(KESScaleTweener::Create(
        large, resting, cardFrontTransform,
        {.duration = cardShrinkDuration, .delay = shrinkStart, .easing = cardShrinkEasing}));
    return shrinkStart + cardShrinkDuration;
}

// The first half ends and the second begins at the same point and second, so the path has no gap.
// By default the sling runs from 1.1 to 1.8 seconds and the landing from 1.8 to 2.5.
float DOVSagaMapLevelNodeButtonDecoration::AddCardFlight(KESTweenSequencer& reveal, const Transform& spot,
                                                         float startSeconds)
{
    const Vector3 start = GetTransform().Position();
    const Vector3 end = CardPlaceOn(spot);
    // Halfway in x and y, but at depth 0 whatever the depths of both ends: from (0, 0) to (4, 2)
    // it is (2, 1, 0).
    const Vector3 middle{(start.x + end.x) / 2, (start.y + end.y) / 2, 0};
    // Brings the angle into -180 to 180, so the card turns the short way and the sign tells the
    // direction. 350 becomes -10, which gives a sling of +4 degrees by default; 10 gives -4. The
    // sign of slingRotationDegree itself does not matter.
    const float endAngle = std::remainder(spot.Rotation(), 360.0f);
    // The card winds up against the turn that it is about to make.
    const float slingAngle = endAngle < 0 ? std::abs(slingRotationDegree) : -std::abs(slingRotationDegree);
    const float landingStart = startSeconds + slingTweenDuration;

    const auto sling = KESPositionTweener::Create(
        start, middle, cardFrontTransform, TweenIn::WorldSpace,
        {.duration = slingTweenDuration, .delay = startSeconds, .easing = TweenEasing::BackIn});
    // Bound to the start of the tween, the sound follows changes to the timings before it.
    sling->onTweenBegan += {*this, [] { DOVAudioManager::Sounds().sagaMapDecorationMovement.Play(); }};
    reveal.AddTweener(sling);
    reveal.AddTweener(KESRotationTweener::Create(
        {}, {0, 0, slingAngle}, cardFrontTransform, TweenIn::LocalSpace,
        {.duration = slingTweenDuration, .delay = startSeconds, .easing = slingRotationEasing}));
    reveal.AddTweener(KESPositionTweener::Create(middle, end, cardFrontTransform, TweenIn::WorldSpace,
                                                 {.duration = cardToSpotTweenDuration,
                                                  .delay = landingStart,
                                                  .easing = cardToSpotPositionTweenEasing}));
    reveal.AddTweener(KESRotationTweener::Create({}, {0, 0, endAngle}, cardFrontTransform,
                                                 TweenIn::LocalSpace,
                                                 {.duration = cardToSpotTweenDuration,
                                                  .delay = landingStart,
                                                  .easing = cardToSpotRotationTweenEasing}));
    return landingStart + cardToSpotTweenDuration;
}

// Can be called when nothing is running. Each member is emptied before its old object is stopped,
// so a nested call would find nothing left to end.
void DOVSagaMapLevelNodeButtonDecoration::EndReveal()
{
    if (landingSound)
        std::exchange(landingSound, nullptr)->Stop();
    if (decorationRevealSequence)
        std::exchange(decorationRevealSequence, nullptr)->CancelSequence();
}

void DOVSagaMapLevelNodeButtonDecoration::Describe(FieldVisitor& fields)
{
    DOVSagaMapLevelNodeButton::Describe(fields);
    // The required references are used without null checks when drawing and revealing.
    VORPEX_REQUIRED_FIELDS(fields, nodeContainerTransform, nodeIncompleteSprite, nodeCompletedSprite,
                           cardBackContainerTransform, cardBackSprite, cardBackOutlineSprite,
                           cardFrontTransform, cardFrontSprite, tileFrontSprite, highLightSprite,
                           decorationUnlockedParticleEffect);
    VORPEX_FIELDS(fields, tileOffSet, cardExpandScale, cardExpandDuration, cardExpandDelay, cardExpandEasing,
                  cardFrontDefaultScale, cardShrinkDuration, cardShrinkDelay, cardShrinkEasing);
    VORPEX_FIELDS(fields, slingTweenDuration, slingTweenDelay, slingRotationDegree, slingRotationEasing,
                  cardToSpotTweenDuration, cardToSpotPositionTweenEasing, cardToSpotRotationTweenEasing,
                  cardToSpotAudioDelay);
}

} // namespace vorpex
