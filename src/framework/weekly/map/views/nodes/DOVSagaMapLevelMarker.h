#pragma once

#include "core/curves/KESBezierCurve.h"
#include "core/tween/Forward.h"
#include "core/tween/TweenEasing.h"
#include "core/ui/Animate.h"
#include "framework/weekly/Forward.h"
#include "platform/base/Listener.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Component.h"

#include <optional>

namespace vorpex
{

/// The pin on the player's level. It hides while that level is blocked. A node is null while its level isn't
/// spawned.
class DOVSagaMapLevelMarker : public Component
{
public:
    /// Hidden until it is put on a node.
    void Configure(const std::shared_ptr<Sprite>& sprite);
    /// Null keeps the present picture.
    void SetSprite(const std::shared_ptr<Sprite>& sprite);

    /// Ends a running move without its callback.
    void AppearAtNode(DOVSagaMapLevelNode* nextNode, int blockerLevel, bool animate,
                      const Listener<>& onComplete);
    void LeaveNode(bool animate, const Listener<>& onComplete);
    /// Without a path it shrinks, and grows again on the next node.
    void MoveToNode(DOVSagaMapLevelNode* nextNode, int blockerLevel,
                    const std::optional<KESBezierPath>& animationPath, float animationDuration,
                    TweenEasing animationEasing, float animationDelay, const Listener<>& onComplete);
    /// Elements were placed, or the blocker has moved.
    void OnSegmentUpdated(DOVSagaMapLevelNode* markedNode, int blockerLevel);

    void Describe(FieldVisitor& fields) override;

private:
    /// Takes over from a change of size that still runs, whose callback then comes at once.
    void SetShown(bool isShown, Animate animate, const Listener<>& onComplete);

    Ref<SpriteRenderer> markerSprite;
    float scaleTime = 0.5f; // seconds
    TweenEasing easingOut = TweenEasing::Linear;
    TweenEasing easingIn = TweenEasing::Linear;
    float additionalPathTime = 0;

    bool isBlocked = true;
    int latestBlockerLevel = -1; // the blocker may open during a move
    std::shared_ptr<KESTweenerBase> move;
    std::shared_ptr<KESTweenerBase> scaling;
};

} // namespace vorpex
