// Tweens that slide panels and cameras in and out.
#include "game/screens/BubbleScreenController.h"

#include "core/tween/ValueTweeners.h"
#include "platform/scene/SceneObject.h"

#include <stdexcept>

namespace vorpex
{

static Vector2 TowardsEdge(TransitionDirection direction)
{
    switch (direction) {
    case TransitionDirection::LeftSide:
        return {-1, 0};
    case TransitionDirection::RightSide:
        return {1, 0};
    case TransitionDirection::Top:
        return {0, 1};
    case TransitionDirection::Bottom:
        return {0, -1};
    }
    throw std::out_of_range("argDirection");
}

TransitionDirection BubbleScreenController::GetOppositeTransitionDirection(TransitionDirection argDirection)
{
    using enum TransitionDirection;
    const Vector2 way = TowardsEdge(argDirection);
    if (way.x != 0)
        return way.x < 0 ? RightSide : LeftSide;
    return way.y < 0 ? Top : Bottom;
}

TweenerPtr BubbleScreenController::GetUIPanelMoveTweener(RectTransform& argPanel, float argDistance,
                                                         TransitionType argType,
                                                         TransitionDirection argDirection,
                                                         const TweenSettings& argTiming)
{
    const Vector2 home = argPanel.AnchoredPosition();
    const Vector2 away = home + TowardsEdge(argDirection) * argDistance;
    const bool comesIn = argType == TransitionType::In;
    const TweenerPtr slide = KESGenericTweener::Create(
        Listener<float>(argPanel,
                        [&argPanel, from = comesIn ? away : home, to = comesIn ? home : away](float factor) {
                            argPanel.SetAnchoredPosition(Lerp(from, to, factor));
                        }),
        argTiming);
    slide->onTweenBegan += Listener<>(argPanel, [&argPanel] { argPanel.Object().SetActive(true); });

    // Only once: the cleanup comes again a frame later, when the next switch may have shown the panel.
    const Listener<> finish(argPanel, [&argPanel, home, comesIn, isFinished = std::make_shared<bool>()] {
        if (std::exchange(*isFinished, true))
            return;
        argPanel.Object().SetActive(comesIn);
        argPanel.SetAnchoredPosition(home);
    });
    slide->onTweenCompleted += finish;
    slide->onTweenCleanup += [finish](KESTweenerBase&) { finish(); };
    return slide;
}

TweenerPtr BubbleScreenController::GetUIPanelMoveTweener(RectTransform& argPanel, TransitionType argType,
                                                         TransitionDirection argDirection,
                                                         const TweenSettings& argTiming)
{
    const float ownLength = (argPanel.Size() * TowardsEdge(argDirection)).Length();
    return GetUIPanelMoveTweener(argPanel, ownLength, argType, argDirection, argTiming);
}

TweenerPtr BubbleScreenController::GetCameraSlideSwapTweener(Transform& argInCamera, Transform& argOutCamera,
                                                             TransitionDirection argDirection,
                                                             const TweenSettings& argTiming) const
{
    const Vector2 way = CameraRect().Size() * TowardsEdge(argDirection);
    const auto centred = [&way](Vector3 place) {
        (way.x != 0 ? place.x : place.y) = 0;
        return place;
    };
    const TweenerPtr slide = KESGenericTweener::Create(
        Listener<float>(argInCamera,
                        [&argInCamera, out = Ref(argOutCamera), way,
                         inHome = centred(argInCamera.LocalPosition()),
                         outHome = centred(argOutCamera.LocalPosition())](float factor) {
                            argInCamera.SetLocalPosition(Lerp(inHome - way, inHome, factor));
                            if (out)
                                out->SetLocalPosition(Lerp(outHome, outHome + way, factor));
                        }),
        argTiming);
    slide->onTweenBegan += Listener<>(argInCamera, [&argInCamera] { argInCamera.Object().SetActive(true); });
    slide->onTweenCompleted +=
        Listener<>(argOutCamera, [&argOutCamera] { argOutCamera.Object().SetActive(false); });
    return slide;
}

} // namespace vorpex
