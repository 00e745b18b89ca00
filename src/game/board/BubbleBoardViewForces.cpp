// Bubbles push each other: landing shots and pops let the board wobble.
#include "game/board/BubbleBoardView.h"

#include "game/audio/BubbleAudioHooks.h"
#include "game/board/BubbleAnimationParameters.h"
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
    // Bubble space has its y axis the other way round from the world's, hence the changed sign.
    const Vector2 offset = ConvertGridPositionToBubbleSpace(to) - ConvertGridPositionToBubbleSpace(from);
    return {offset.x, -offset.y};
}

void BubbleBoardView::OnFixedStep()
{
    // Without a running game no spring steps, so a wobble stands still where it is.
    const Ref<BubbleGameLogic> session = BubbleGameLogic::instance;
    if (!session || !session->IsGameInProgress())
        return;
    for (const Ref<BubbleView>& view : bubbleViews.GetEntriesList())
        view->DoFixedUpdate(FrameTime::FIXED_STEP);
}

void BubbleBoardView::ApplyBulletImpactForce(RowCol cell, Vector2 impactVelocity)
{
    // An empty cell takes no push, and then no neighbour is pushed or heard either.
    BubbleView* hit = GetBubbleViewAt(cell);
    if (!hit)
        return;
    hit->AddImpulseForce(impactVelocity);
    // The neighbours get their share of the shot's own velocity, not of the hit bubble's. The
    // sound belongs to direct neighbours alone, because the deeper calls pass no callback.
    ApplyCollisionImpactForce(cell, impactVelocity, nullptr, 0,
                              bubbleAnimationParams->impactPropagationMaxDepth, [](BubbleView& neighbor) {
                                  BubbleAudioHooks::instance().PlayBubbleImpactSound(
                                      neighbor.BubbleModel().get());
                              });
}

// Pushes the neighbours that lie ahead, then calls itself for those that could move, with the
// velocity they have by then. With a maxDepth of 2, depths 0 and 1 push and depth 2 returns, so
// the push gets two cells far. Visited cells aren't remembered, so a bubble can be pushed more
// than once.
void BubbleBoardView::ApplyCollisionImpactForce(RowCol cell, Vector2 impactVelocity, const Views* excluded,
                                                int depth, int maxDepth,
                                                const std::function<void(BubbleView&)>& onImpact)
{
    if (depth >= maxDepth || impactVelocity.SquaredLength() < MIN_IMPULSE_VELOCITY_SQR)
        return;
    const float speed = impactVelocity.Length();
    // The check above has sent back speeds below 0.01, so this never divides by zero.
    const Vector2 ahead = impactVelocity / speed;

    std::array<BubbleView*, 6> pushed{};
    auto end = pushed.begin();
    bubbleViews.ForEachNeighborOf(cell, [&](const Ref<BubbleView>& neighbor) {
        if (excluded && excluded->HasEntryAt(neighbor->position))
            return;
        // Like balls that touch: along the line between the two, and weaker to the sides.
        const Vector2 offset = WayBetween(cell, neighbor->position);
        // Both vectors have length 1, so this is the cosine of the angle between them. Zero or
        // less means beside or behind.
        const float share = Dot(ahead, offset);
        if (share <= 0)
            return;
        // A neighbour straight ahead gets the full speed. At 60 degrees share is 0.5, and its cube
        // leaves one eighth.
        const Vector2 impulse = offset * (speed * share * share * share);
        if (neighbor->CanBubbleTypeReactToPhysics()) {
            neighbor->AddImpulseForce(impulse);
            *end++ = neighbor.Get();
        } else if (BubbleView* self = GetBubbleViewAt(cell)) {
            // A neighbour that can't move throws the bubble in the cell back instead, and isn't
            // among those that pass the push on.
            self->AddImpulseForce(impulse * -bubbleAnimationParams->staticBubbleBounceFactor);
        }
        if (onImpact)
            onImpact(*neighbor);
    });
    const float kept = 1 - bubbleAnimationParams->propagationDampeningFactor;
    // Goes deeper after the loop, so that each neighbour has its direct push before velocities are
    // passed on.
    for (auto view = pushed.begin(); view != end; ++view)
        ApplyCollisionImpactForce((*view)->position, (*view)->Velocity() * kept, excluded, depth + 1,
                                  maxDepth);
}

void BubbleBoardView::AddExplosionForce(RowCol cell, const Views* excluded, float forceFactor)
{
    if (forceFactor * forceFactor < MIN_IMPULSE_VELOCITY_SQR)
        return;
    const float kept = 1 - bubbleAnimationParams->propagationDampeningFactor;
    bubbleViews.ForEachNeighborOf(cell, [&](const Ref<BubbleView>& neighbor) {
        if (excluded && excluded->HasEntryAt(neighbor->position))
            return;
        // An immovable neighbour takes this velocity too. Its spring stays off, but the next call
        // needs the velocity to carry the push on behind it.
        neighbor->AddImpulseForce(WayBetween(cell, neighbor->position) * forceFactor);
        ApplyCollisionImpactForce(neighbor->position, neighbor->Velocity() * kept, excluded, 0,
                                  bubbleAnimationParams->popExplosionPropagationMaxDepth);
    });
}

void BubbleBoardView::AddBlastForce(Vector2 place, float speed, float reach)
{
    for (const Ref<BubbleView>& view : bubbleViews.GetEntriesList()) {
        const Vector2 offset = GetWorldPositionForGridCoordinates(view->position).XY() - place;
        // Falls off evenly: with a reach of 4, a bubble at distance 1 gets 0.75 of the speed, and
        // from 4 on none.
        const float share = 1 - offset.Length() / reach;
        // The speed is handed over as the limit too, so that the spring's usual maximum doesn't
        // cut the blast.
        if (share > 0 && view->CanBubbleTypeReactToPhysics())
            view->AddImpulseForce(offset.Normalized() * (speed * share), speed);
    }
}

} // namespace vorpex
