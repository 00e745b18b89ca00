// Tweens that slide panels and cameras in and out.
#include "game/screens/BubbleScreenController.h"

#include "core/tween/ValueTweeners.h"
#include "platform/scene/SceneObject.h"

#include <stdexcept>

namespace vorpex
{

// A unit vector with y pointing up, so multiplying it by a length or a size gives the shift
// towards that edge. A value outside the enum throws.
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

TransitionDirection BubbleScreenController::GetOppositeTransitionDirection(TransitionDirection direction)
{
    using enum TransitionDirection;
    const Vector2 offset = TowardsEdge(direction);
    if (offset.x != 0)
        return offset.x < 0 ? RightSide : LeftSide;
    return offset.y < 0 ? Top : Bottom;
}

TweenerPtr BubbleScreenController::GetUIPanelMoveTweener(RectTransform& panel, float distance,
                                                         TransitionType type, TransitionDirection direction,
                                                         const TweenSettings& timing)
{
    // Home is where the panel stands when the tweener is made, not when it starts, so the panel
    // must be in place by then. With a distance of 200 towards the bottom and home at y = 0, In
    // runs from -200 to 0 and Out from 0 to -200.
    const Vector2 home = panel.AnchoredPosition();
    const Vector2 away = home + TowardsEdge(direction) * distance;
    const bool comesIn = type == TransitionType::In;
    const TweenerPtr slide = KESGenericTweener::Create(
        Listener<float>(panel, [&panel, from = comesIn ? away : home, to = comesIn ? home : away](
                                   float factor) { panel.SetAnchoredPosition(Lerp(from, to, factor)); }),
        timing);
    slide->onTweenBegan += Listener<>(panel, [&panel] { panel.Object().SetActive(true); });

    // Only once: the cleanup comes again a frame later, when the next switch may have shown the panel.
    const Listener<> finish(panel, [&panel, home, comesIn, isFinished = std::make_shared<bool>()] {
        // The flag is shared because both events below hold a copy of this listener.
        if (std::exchange(*isFinished, true))
            return;
        panel.Object().SetActive(comesIn);
        // After sliding out too: the hidden panel returns home, so the next tweener measures the
        // right place.
        panel.SetAnchoredPosition(home);
    });
    slide->onTweenCompleted += finish;
    slide->onTweenCleanup += [finish](KESTweenerBase&) { finish(); };
    return slide;
}

TweenerPtr BubbleScreenController::GetUIPanelMoveTweener(RectTransform& panel, TransitionType type,
                                                         TransitionDirection direction,
                                                         const TweenSettings& timing)
{
    // The product zeroes the side that doesn't count: 300 × 120 towards the top gives (0, 120), so
    // 120.
    const float ownLength = (panel.Size() * TowardsEdge(direction)).Length();
    return GetUIPanelMoveTweener(panel, ownLength, type, direction, timing);
}

TweenerPtr BubbleScreenController::GetCameraSlideSwapTweener(Transform& inCamera, Transform& outCamera,
                                                             TransitionDirection direction,
                                                             const TweenSettings& timing) const
{
    const Vector2 offset = CameraRect().Size() * TowardsEdge(direction);
    // Sets the place on the sliding axis to 0 and keeps the rest. The outgoing camera stays
    // shifted after a slide, and this stops the shift from adding up in the next one.
    const auto centered = [&offset](Vector3 place) {
        (offset.x != 0 ? place.x : place.y) = 0;
        return place;
    };
    const TweenerPtr slide = KESGenericTweener::Create(
        Listener<float>(inCamera,
                        [&inCamera, out = Ref(outCamera), offset, inHome = centered(inCamera.LocalPosition()),
                         outHome = centered(outCamera.LocalPosition())](float factor) {
                            // With a view 10 wide and RightSide, the incoming camera goes from x =
                            // -10 to 0 while the outgoing one goes from 0 to 10.
                            inCamera.SetLocalPosition(Lerp(inHome - offset, inHome, factor));
                            // The listener is tied to inCamera alone, so the other camera is held
                            // by a Ref and tested before use.
                            if (out)
                                out->SetLocalPosition(Lerp(outHome, outHome + offset, factor));
                        }),
        timing);
    slide->onTweenBegan += Listener<>(inCamera, [&inCamera] { inCamera.Object().SetActive(true); });
    slide->onTweenCompleted += Listener<>(outCamera, [&outCamera] { outCamera.Object().SetActive(false); });
    return slide;
}

} // namespace vorpex
