// The way of a shot across the board, and into a black hole.
#include "core/tween/ValueTweeners.h"
#include "engine/BoardActions.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/board/BoardSurroundings.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubbleBoardView.h"
#include "game/board/BubbleDefinitions.h"
#include "game/board/BulletBubbleView.h"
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
    if (landAction && landAction->position.IsRowValid()) {
        if (path.empty())
            path.emplace_back();
        path.back() = ConvertGridPositionToBubbleSpace(landAction->position);
        return;
    }
    if (path.size() < 2)
        return;
    const Vector2 before = path[path.size() - 2];
    const Vector2 direction = (path.back() - before).Normalized();
    if (std::abs(direction.y) < 0.001f)
        return; // a level flight never meets the lower edge
    const float bottom =
        BubbleBoardView::ConvertWorldPointToBubbleSpace({0, BoardSurroundings::CameraBottom()}).y;
    path.back() = {before.x + (bottom - before.y) * direction.x / direction.y, bottom};
}

BubbleBoardView::Flight BubbleBoardView::GetBulletPathTween(const BoardActionBulletBubblePath& argPathAction,
                                                            const BoardActionBubbleLand* argLandAction,
                                                            BulletBubbleView& argBulletView, float argSpeed,
                                                            float argDelay, const Listener<>& argOnLand)
{
    std::vector<Vector2> points = argPathAction.path;
    FinishPath(points, argLandAction);
    const auto path = std::make_shared<BoardActionBulletBubblePath>(points, argPathAction.maxPathCount);
    const float duration = path->GetTotalDistance(false) / argSpeed;
    const bool isFireball = argBulletView.BulletBubbleModel()->GetBulletType() == BulletBubbleType::Fireball;
    // A fireball that burns out on a bubble lands in no cell, which the first one stands for.
    const bool endsNowhere =
        !points.empty() && ConvertBubbleSpaceToGridPosition(points.back()) == RowCol::zero;

    BulletBubbleView* const bullet = &argBulletView;
    const auto lastPathIndex = std::make_shared<int>(1);
    const TweenerPtr tweener = KESGenericTweener::Create(
        Listener<float>(argBulletView,
                        [=, this](float factor) {
                            const auto [point, pathIndex] = path->GetPointAtTimeOnPath(factor, false);
                            const Vector3 place = ConvertBubbleSpaceToWorldPos(point);
                            bullet->GetTransform().SetPosition({place.x, place.y, BULLET_PATH_Z_DEPTH});
                            if (isFireball && endsNowhere &&
                                pathIndex >= static_cast<int>(path->path.size()) - 1)
                                bullet->Object().SetActive(false);
                            else if (isFireball)
                                LeaveFireballTrail(bullet->GetTransform().Position());
                            else if (pathIndex != *lastPathIndex)
                                BubbleAudioHooks::instance().bubbleBounceSounds.PlayNextRandom();
                            *lastPathIndex = pathIndex;
                        }),
        {.duration = duration,
         .delay = argDelay,
         .onComplete = Bind<&BulletBubbleView::OnBulletLanded>(argBulletView)});
    tweener->onTweenBegan += Bind<&BulletBubbleView::OnBulletLaunched>(argBulletView);
    tweener->onTweenCompleted += argOnLand;
    const float landingTime =
        isFireball ? path->GetTotalDistance(true) / argSpeed + BubbleAnimationParams().fireballPopDelay
                   : duration;
    return {tweener, landingTime};
}

void BubbleBoardView::LeaveFireballTrail(Vector3 place)
{
    constexpr float seconds = 1;
    const std::shared_ptr<Template>& prefab =
        BubbleGameLogic::instance->GetBubbleDefinitions().fireballPrefab;
    if (!prefab)
        return;
    SceneObject& flame = prefab->Instantiate(&Object());
    flame.GetTransform().SetPosition(place);
    flame.DestroyAfter(seconds);
}

TweenerPtr BubbleBoardView::GetBlackHoleEatTweener(BubbleView& argEaten, const BubbleView& argEater,
                                                   float argDelay)
{
    const BubbleAnimationParameters& parameters = BubbleAnimationParams();
    const Vector3 end = GetWorldPositionForGridCoordinates(argEater.position);
    const Vector2 way = (GetWorldPositionForGridCoordinates(argEaten.position) - end).XY();
    const float startAngle = std::atan2(way.y, way.x);
    const float turn = (parameters.eatSpiralClockwise ? -1.0f : 1.0f) * parameters.eatSpiralNumRotations * 2 *
                       std::numbers::pi_v<float>;
    const TweenerPtr tweener = KESGenericTweener::Create(
        Listener<float>(argEaten.CurrentUse(),
                        [=, eaten = &argEaten, endScale = parameters.eatShrinkScaleFactor](float factor) {
                            const float part = Clamp01(factor);
                            const float angle = startAngle + turn * part;
                            const float radius = way.Length() * (1 - part);
                            eaten->GetTransform().SetPosition(
                                {end.x + radius * std::cos(angle), end.y + radius * std::sin(angle),
                                 2 * BubbleAnimationParameters::BUBBLE_OVERLAPPING_ANIMATION_OFFSET_Z});
                            eaten->GetTransform().SetLocalScale(Lerp(1.0f, endScale, part));
                        }),
        {.duration = parameters.eatDuration, .delay = argDelay, .easing = parameters.eatAnimTweenEasing});
    tweener->onTweenBegan += [] { BubbleAudioHooks::instance().blackHoleSounds.PlayNextRandom(); };
    return tweener;
}

} // namespace vorpex
