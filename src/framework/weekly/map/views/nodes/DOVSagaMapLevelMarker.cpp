/*
 * Keeps the pin on the player's level while the map's elements come and go. OnSegmentUpdated is
 * the central step: it attaches the pin to its node's element and shrinks or grows it when the
 * blocked state flips. AppearAtNode and the arrival in MoveToNode go through it too. While a move
 * is held, it only notes the blocker's level and switches the object on or off, so that the move
 * alone decides where the pin is.
 */
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelMarker.h"

#include "core/tween/TransformTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNode.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVSagaMapLevelMarker);

void DOVSagaMapLevelMarker::Configure(const std::shared_ptr<Sprite>& sprite)
{
    SetShown(false, Animate::No, {});
    // Agrees with the hidden size, so the first update on a node that isn't blocked sees a change
    // and makes the pin grow.
    isBlocked = true;
    SetSprite(sprite);
}

void DOVSagaMapLevelMarker::SetSprite(const std::shared_ptr<Sprite>& sprite)
{
    if (sprite)
        markerSprite->sprite = sprite;
}

void DOVSagaMapLevelMarker::OnSegmentUpdated(DOVSagaMapLevelNode* markedNode, int blockerLevel)
{
    // Noted before the early return, because a running move reads it when it ends.
    latestBlockerLevel = blockerLevel;
    Object().SetActive(markedNode != nullptr);
    if (!markedNode || move)
        return;
    if (SceneObject* element = markedNode->Object().Parent(); element != Object().Parent())
        Object().SetParent(element, SceneObject::Pose::KeepLocal);
    GetTransform().SetPosition(markedNode->GetMarkerPosition().Position());
    const bool isBlockedNow = markedNode->LevelNumber() == blockerLevel;
    // Only a change starts a tween, so repeated updates don't restart it. With the pin on level
    // 20, a blocker that goes from 20 to 40 turns blocked into free once, and the pin grows.
    if (std::exchange(isBlocked, isBlockedNow) != isBlockedNow)
        SetShown(!isBlocked, Animate::Yes, {});
}

void DOVSagaMapLevelMarker::AppearAtNode(DOVSagaMapLevelNode* nextNode, int blockerLevel, bool animate,
                                         const Listener<>& onComplete)
{
    // The move has to go first, or OnSegmentUpdated would return before it places the pin.
    RemoveAndForget(move);
    OnSegmentUpdated(nextNode, blockerLevel);
    // Without a node it counts as blocked, so that it grows when its level is scrolled into view.
    isBlocked = isBlocked || !nextNode;
    // Replaces the change of size that OnSegmentUpdated may just have begun, so that onComplete
    // belongs to the one that counts. A blocked pin hides without animation, whatever was asked
    // for, and the callback comes at once.
    SetShown(!isBlocked, animate && !isBlocked ? Animate::Yes : Animate::No, onComplete);
}

void DOVSagaMapLevelMarker::LeaveNode(bool animate, const Listener<>& onComplete)
{
    SetShown(false, animate ? Animate::Yes : Animate::No, onComplete);
}

void DOVSagaMapLevelMarker::MoveToNode(DOVSagaMapLevelNode* nextNode, int blockerLevel,
                                       const std::optional<KESBezierPath>& animationPath,
                                       float animationDuration, TweenEasing animationEasing,
                                       float animationDelay, const Listener<>& onComplete)
{
    if (move)
        move->Remove();
    latestBlockerLevel = blockerLevel;
    const Ref<DOVSagaMapLevelNode> next(nextNode);
    if (!animationPath) {
        LeaveNode(true, {});
        // The pin shrinks in its own scaleTime while this delay runs for the move's duration; the
        // easing and the delay passed in play no part here.
        move = KESGenericTweener::CreateDelay(
            animationDuration, {*this, [this, next, onComplete] {
                                    // Cleared first, so that AppearAtNode doesn't remove the tween
                                    // whose completion is running. The blocker's level is read
                                    // only now, in case it changed during the wait.
                                    move = nullptr;
                                    AppearAtNode(next.Get(), latestBlockerLevel, true, onComplete);
                                }});
        return move->Start();
    }

    // The marker leaves from where it stands and arrives on the next node's place for it, both of which lie
    // beside the road.
    const Vector3 startOffset = GetTransform().Position() - animationPath->GetPointOnPath(0);
    // Without a node the pin ends on the path itself.
    const Vector3 endOffset =
        next ? next->GetMarkerPosition().Position() - animationPath->GetPointOnPath(1) : Vector3{};
    const Listener<float> travel(*this, [this, path = *animationPath, startOffset, endOffset](float part) {
        // The offset shifts evenly from start to end, so the pin leaves without a jump. With
        // offsets of (0, 2) and (0, 6), it is (0, 4) off the path halfway.
        GetTransform().SetPosition(path.GetPointOnPath(part) + startOffset +
                                   (endOffset - startOffset) * part);
    });
    const Listener<> arrive(*this, [this, next, onComplete] {
        // While this is set, OnSegmentUpdated wouldn't attach the pin to the new element.
        move = nullptr;
        OnSegmentUpdated(next.Get(), latestBlockerLevel);
        onComplete();
    });
    move = KESGenericTweener::Create(travel, {.duration = additionalPathTime + animationDuration,
                                              .delay = animationDelay,
                                              .easing = animationEasing,
                                              .onComplete = arrive});
    move->Start();
}

void DOVSagaMapLevelMarker::SetShown(bool isShown, Animate animate, const Listener<>& onComplete)
{
    // The old tween stops where it is, and the new one starts from that size, so a reversal midway
    // doesn't jump.
    RemoveAndForget(scaling, TweenedValue::StaysAsItIs, OnComplete::IsCalled);
    const Vector3 scale = isShown ? Vector3{1, 1, 1} : Vector3{0, 0, 1};
    if (animate == Animate::No) {
        GetTransform().SetLocalScale(scale);
        return onComplete();
    }
    scaling = KESScaleTweener::Create(
        GetTransform().LocalScale(), scale, GetTransform(),
        {.duration = scaleTime, .easing = isShown ? easingIn : easingOut, .onComplete = onComplete});
    scaling->Start();
}

void DOVSagaMapLevelMarker::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, markerSprite);
    VORPEX_FIELDS(fields, scaleTime, easingOut, easingIn, additionalPathTime);
}

} // namespace vorpex
