// Bubbles push each other: landing shots and pops let the board wobble.
#include "game/audio/BubbleAudioHooks.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubbleBoardView.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/scene/World.h"

#include <array>

namespace vorpex
{

/// Below this squared speed a push isn't worth passing on.
static constexpr float MIN_IMPULSE_VELOCITY_SQR = 0.0001f;

/// In the world; between neighbours its length is 1.
static Vector2 WayBetween(RowCol from, RowCol to)
{
    const Vector2 way = ConvertGridPositionToBubbleSpace(to) - ConvertGridPositionToBubbleSpace(from);
    return {way.x, -way.y};
}

void BubbleBoardView::OnFixedStep()
{
    const Ref<BubbleGameLogic> session = BubbleGameLogic::instance;
    if (!session || !session->IsGameInProgress())
        return;
    for (const Ref<BubbleView>& view : bubbleViews.GetEntriesList())
        view->DoFixedUpdate(FrameTime::fixedStep);
}

void BubbleBoardView::ApplyBulletImpactForce(RowCol argCell, Vector2 argImpactVelocity)
{
    BubbleView* hit = GetBubbleViewAt(argCell);
    if (!hit)
        return;
    hit->AddImpulseForce(argImpactVelocity);
    ApplyCollisionImpactForce(argCell, argImpactVelocity, nullptr, 0,
                              bubbleAnimationParams->impactPropagationMaxDepth, [](BubbleView& neighbor) {
                                  BubbleAudioHooks::instance().PlayBubbleImpactSound(
                                      neighbor.BubbleModel().get());
                              });
}

void BubbleBoardView::ApplyCollisionImpactForce(RowCol argCell, Vector2 argImpactVelocity,
                                                const Views* argExcluded, int argDepth, int argMaxDepth,
                                                const std::function<void(BubbleView&)>& argOnImpact)
{
    if (argDepth >= argMaxDepth || argImpactVelocity.SquaredLength() < MIN_IMPULSE_VELOCITY_SQR)
        return;
    const float speed = argImpactVelocity.Length();
    const Vector2 ahead = argImpactVelocity / speed;

    std::array<BubbleView*, 6> pushed{};
    auto end = pushed.begin();
    bubbleViews.ForEachNeighborOf(argCell, [&](const Ref<BubbleView>& neighbor) {
        if (argExcluded && argExcluded->HasEntryAt(neighbor->position))
            return;
        // Like balls that touch: along the line between the two, and weaker to the sides.
        const Vector2 way = WayBetween(argCell, neighbor->position);
        const float share = Dot(ahead, way);
        if (share <= 0)
            return;
        const Vector2 impulse = way * (speed * share * share * share);
        if (neighbor->CanBubbleTypeReactToPhysics()) {
            neighbor->AddImpulseForce(impulse);
            *end++ = neighbor.Get();
        } else if (BubbleView* self = GetBubbleViewAt(argCell)) {
            self->AddImpulseForce(impulse * -bubbleAnimationParams->staticBubbleBounceFactor);
        }
        if (argOnImpact)
            argOnImpact(*neighbor);
    });
    const float kept = 1 - bubbleAnimationParams->propagationDampeningFactor;
    for (auto view = pushed.begin(); view != end; ++view)
        ApplyCollisionImpactForce((*view)->position, (*view)->Velocity() * kept, argExcluded, argDepth + 1,
                                  argMaxDepth);
}

void BubbleBoardView::AddExplosionForce(RowCol argCell, const Views* argExcluded, float argForceFactor)
{
    if (argForceFactor * argForceFactor < MIN_IMPULSE_VELOCITY_SQR)
        return;
    const float kept = 1 - bubbleAnimationParams->propagationDampeningFactor;
    bubbleViews.ForEachNeighborOf(argCell, [&](const Ref<BubbleView>& neighbor) {
        if (argExcluded && argExcluded->HasEntryAt(neighbor->position))
            return;
        neighbor->AddImpulseForce(WayBetween(argCell, neighbor->position) * argForceFactor);
        ApplyCollisionImpactForce(neighbor->position, neighbor->Velocity() * kept, argExcluded, 0,
                                  bubbleAnimationParams->popExplosionPropagationMaxDepth);
    });
}

void BubbleBoardView::AddBlastForce(Vector2 argPlace, float argSpeed, float argReach)
{
    for (const Ref<BubbleView>& view : bubbleViews.GetEntriesList()) {
        const Vector2 way = GetWorldPositionForGridCoordinates(view->position).XY() - argPlace;
        const float share = 1 - way.Length() / argReach;
        if (share > 0 && view->CanBubbleTypeReactToPhysics())
            view->AddImpulseForce(way.Normalized() * (argSpeed * share), argSpeed);
    }
}

} // namespace vorpex
