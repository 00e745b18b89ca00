// The way of a shot across the board, and into a black hole.
#include "game/board/BubbleBoardView.h"

#include "core/tween/ValueTweeners.h"
#include "engine/actions/BoardActions.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/board/BoardSurroundings.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BulletBubbleView.h"
#include "game/data/BubbleDefinitions.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"

#include <cmath>
#include <numbers>

namespace vorpex
{

/// The board ends the path where the shot touched something: the view goes on into the cell, or, for a shot
/// that nothing held, out of the picture.
static void FinishPath(std::vector<Vector2>& path, const BoardActionBubbleLand* landAction)
{
    // An empty path gets one point first, so that there is a last point to move into the cell.
    if (landAction && landAction->position.IsRowValid()) {
        if (path.empty())
            path.emplace_back();
        path.back() = ConvertGridPositionToBubbleSpace(landAction->position);
        return;
    }
    // A direction needs two points; a shorter path stays as it is.
    if (path.size() < 2)
        return;
    const Vector2 before = path[path.size() - 2];
    const Vector2 direction = (path.back() - before).Normalized();
    // The direction has length 1, so this limit depends on the angle alone and not on the length
    // of the last stretch. It also guards the division below.
    if (std::abs(direction.y) < 0.001f)
        return; // a level flight never meets the lower edge
    const float bottom =
        BubbleBoardView::ConvertWorldPointToBubbleSpace({0, BoardSurroundings::CameraBottom()}).y;
    // Follows the last stretch until it meets the lower edge. From (1, 2) in direction (0.6, 0.8)
    // with the edge at 10, x becomes 1 + 8 * 0.6 / 0.8 = 7, so the path ends at (7, 10).
    path.back() = {before.x + (bottom - before.y) * direction.x / direction.y, bottom};
}

namespace
{

/// A shot on its way.
struct FlyingBullet {
    BulletBubbleView& view;
    BoardActionBulletBubblePath path;
    bool isFireball;
    // The index names the point at the end of the current stretch. The first stretch has index 1,
    // so starting out does not count as a bounce.
    int lastPathIndex = 1;

    // Runs on each update of the tween. On a path of three points the index goes from 1 to 2 at
    // the corner, and the bounce is reported at path[1]. A fireball leaves flames instead of
    // bouncing.
    void ShowAt(float factor)
    {
        const auto [point, pathIndex] = path.GetPointAtTimeOnPath(factor, false);
        const Vector3 place = BubbleBoardView::ConvertBubbleSpaceToWorldPos(point);
        // Must come before Burn, which puts the flame where the view is now.
        view.GetTransform().SetPosition({place.x, place.y, BubbleBoardView::BULLET_PATH_Z_DEPTH});
        if (isFireball)
            Burn(pathIndex);
        else if (pathIndex > lastPathIndex)
            view.OnBulletBounced(BubbleBoardView::ConvertBubbleSpaceToWorldPos(path.path[pathIndex - 1]));
        lastPathIndex = pathIndex;
    }

    void Burn(int pathIndex)
    {
        // A fireball that burns out on a bubble lands in no cell, which the first one stands for.
        const bool endsNowhere = ConvertBubbleSpaceToGridPosition(path.path.back()) == RowCol::zero;
        if (endsNowhere && pathIndex >= static_cast<int>(path.path.size()) - 1) {
            view.Object().SetActive(false);
            return;
        }
        const auto& prefab = BubbleGameLogic::instance->GetBubbleDefinitions().fireballPrefab;
        if (!prefab)
            return;
        // A child of the board and not of the shot, so the flame stays where it was lit while the
        // shot flies on. One per update, each burning for a second, makes the trail.
        SceneObject& flame = prefab->Instantiate(&BubbleBoardView::instance->Object());
        flame.GetTransform().SetPosition(view.GetTransform().Position());
        WaitToDestroyFireballFollow(flame);
    }

    static void WaitToDestroyFireballFollow(SceneObject& flame)
    {
        constexpr float BURNING_SECONDS = 1;
        flame.DestroyAfter(BURNING_SECONDS);
    }
};

} // namespace

BubbleBoardView::Flight BubbleBoardView::GetBulletPathTween(const BoardActionBulletBubblePath& pathAction,
                                                            const BoardActionBubbleLand* landAction,
                                                            BulletBubbleView& bulletView, float speed,
                                                            float delay, const Listener<>& onLand)
{
    // A copy, because FinishPath moves the last point and the action has to stay as it was.
    std::vector<Vector2> points = pathAction.path;
    FinishPath(points, landAction);
    const bool isFireball = bulletView.BulletBubbleModel()->GetBulletType() == BulletBubbleType::Fireball;
    const auto bullet = std::make_shared<FlyingBullet>(
        FlyingBullet{bulletView, BoardActionBulletBubblePath(points, pathAction.maxPathCount), isFireball});
    // Measured on the finished path, with the same flag that ShowAt passes, so the shot keeps an
    // even speed. 12 units at speed 24 take half a second. The speed must not be zero.
    const float duration = bullet->path.GetTotalDistance(false) / speed;
    const TweenerPtr tweener = KESGenericTweener::Create(
        Listener<float>(bulletView, [bullet](float factor) { bullet->ShowAt(factor); }),
        {.duration = duration,
         .delay = delay,
         .onComplete = Bind<&BulletBubbleView::OnBulletLanded>(bulletView)});
    tweener->onTweenBegan += Bind<&BulletBubbleView::OnBulletLaunched>(bulletView);
    tweener->onTweenCompleted += onLand;
    const float burningDuration =
        bullet->path.GetTotalDistance(true) / speed + BubbleAnimationParams().fireballPopDelay;
    // The delay is not part of the landing time, so a caller that schedules by it has to add the
    // delay.
    return {tweener, isFireball ? burningDuration : duration};
}

// Moves the eaten bubble in polar coordinates around the eater: the angle turns while the radius
// shrinks to zero. From 2 units above, with one counterclockwise rotation, it is 1 unit below the
// eater at half time. Both places are read here, once, so later moves of either view do not change
// the spiral.
TweenerPtr BubbleBoardView::GetBlackHoleEatTweener(BubbleView& eaten, const BubbleView& eater, float delay)
{
    const BubbleAnimationParameters& parameters = BubbleAnimationParams();
    const Vector3 end = GetWorldPositionForGridCoordinates(eater.position);
    const Vector2 offset = (GetWorldPositionForGridCoordinates(eaten.position) - end).XY();
    const float startAngle = std::atan2(offset.y, offset.x);
    // A positive turn runs counterclockwise, hence the minus for clockwise.
    const float turn = (parameters.eatSpiralClockwise ? -1.0f : 1.0f) * parameters.eatSpiralNumRotations * 2 *
                       std::numbers::pi_v<float>;
    const TweenerPtr tweener = KESGenericTweener::Create(
        Listener<float>(eaten.CurrentUse(),
                        [=, swallowed = &eaten, endScale = parameters.eatShrinkScaleFactor](float factor) {
                            // An easing may overshoot; beyond 1 the radius would turn negative and
                            // throw the bubble out on the other side.
                            const float part = Clamp01(factor);
                            const float angle = startAngle + turn * part;
                            const float radius = offset.Length() * (1 - part);
                            swallowed->GetTransform().SetPosition(
                                {end.x + radius * std::cos(angle), end.y + radius * std::sin(angle),
                                 2 * BubbleAnimationParameters::BUBBLE_OVERLAPPING_ANIMATION_OFFSET_Z});
                            swallowed->GetTransform().SetLocalScale(Lerp(1.0f, endScale, part));
                        }),
        {.duration = parameters.eatDuration, .delay = delay, .easing = parameters.eatAnimTweenEasing});
    tweener->onTweenBegan += [] { BubbleAudioHooks::instance().blackHoleSounds.PlayNextRandom(); };
    return tweener;
}

} // namespace vorpex
