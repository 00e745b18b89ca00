// The part of the view stack that knows the screen: canvases, layouts, places and presentation animations.
#include "core/ui/KESUIManager.h"

#include "core/device/KESAppScreenManager.h"
#include "core/device/KESUtilDevice.h"
#include "core/tween/MotionTweeners.h"
#include "core/ui/KESBackgroundDimmer.h"
#include "platform/base/Numbers.h"
#include "platform/draw/Camera.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/ScreenPoints.h"

#include <algorithm>
#include <cmath>

namespace vorpex
{

// Wires the manager to the screen. The handler is also called once directly, because layout,
// offsets and drag threshold must be worked out before any size event arrives.
void KESUIManager::DoFirstUpdate()
{
    const auto& screen = *KESAppScreenManager::instance;
    supportedLayouts = {.device = screen.isTablet() ? KESLayout::LayoutDevices::Tablet
                                                    : KESLayout::LayoutDevices::Phone};
    // Unsubscribing first keeps a second run of this method from leaving two subscriptions, which
    // would handle each resize twice.
    KESAppScreenManager::instance->onScreenSizeChanged -= Bind<&KESUIManager::HandleScreenResize>(*this);
    KESAppScreenManager::instance->onScreenSizeChanged += Bind<&KESUIManager::HandleScreenResize>(*this);
    HandleScreenResize(KESScreen::width(), KESScreen::height());
    CreateSharedSafeAreaDimmerIfNeeded();
}

// The arguments go unused: the steps ask the screen classes for the current values, so it can be
// called at any time to refresh everything. CheckCurrentLayout has to run before the two calls
// that hand out currentLayout, or they would pass on the layout from before the resize.
void KESUIManager::HandleScreenResize(int /*width*/, int /*height*/)
{
    UpdateUICanvasScaler();
    UpdateSafeAreaOffsets();
    HandleUIChange();
    CheckCurrentLayout();
    UpdateDisplayedUILayout(currentLayout);
    onLayoutChanged.Trigger(currentLayout);
    if (eventSystem) {
        // A drag should take about the same finger travel on dense screens: a default of 10 stays
        // 10 at 240 DPI and becomes 20 at 480. The lower bound of 1 keeps rounding from producing
        // zero.
        const float threshold = KESUtil::GetScreenDPI() / 240 * static_cast<float>(defaultDragThreshold);
        eventSystem->dragThreshold = std::max(1, RoundToInt(threshold));
    }
    needsToTriggerSizeChange = true;
}

void KESUIManager::CheckCurrentLayout()
{
    const auto& screen = *KESAppScreenManager::instance;
    const float ratio = KESAppScreenManager::GetTargetScreenSizeFactor();
    // The tolerance catches ratios that rounding has put just above the constant. Whatever is
    // wider counts as SixteenNine, however long the screen.
    const bool isFourThree =
        ratio < FOUR_THREE_ASPECT_RATIO || std::fabs(ratio - FOUR_THREE_ASPECT_RATIO) < 0.001f;
    currentLayout.device =
        screen.isTablet() ? KESLayout::LayoutDevices::Tablet : KESLayout::LayoutDevices::Phone;
    currentLayout.orientation = screen.isPortrait() ? KESLayout::LayoutOrientations::Portrait
                                                    : KESLayout::LayoutOrientations::Landscape;
    currentLayout.aspectRatio =
        isFourThree ? KESLayout::LayoutAspectRatios::FourThree : KESLayout::LayoutAspectRatios::SixteenNine;
}

// Gives "padLandscape" or "phonePortrait", for example. It reads currentLayout, so the answer is
// as fresh as the last CheckCurrentLayout.
std::string KESUIManager::GetCurrentDeviceAndOrientationString()
{
    const bool isTablet = currentLayout.IsDeviceMatch(KESLayout::LayoutDevices::Tablet);
    const bool isLandscape = currentLayout.IsOrientationMatch(KESLayout::LayoutOrientations::Landscape);
    return std::string(isTablet ? "pad" : "phone") + (isLandscape ? "Landscape" : "Portrait");
}

void KESUIManager::UpdateUICanvasScaler()
{
    const bool isPortrait = KESAppScreenManager::instance->isPortrait();
    // A copy, so that the root canvas can join the loop without being added to the member list at
    // each resize.
    std::vector<KESCanvasPair> canvases = secondaryCanvases;
    canvases.push_back(uiRootCanvas);
    for (const KESCanvasPair& pair : canvases) {
        if (!pair.scaler)
            continue;
        // _targetHeight is the short side in both orientations, and match changes along with it.
        // GetCanvasSizeForOrientation calculates with the same short side, so the two must be
        // changed together.
        pair.scaler->referenceSize =
            isPortrait ? Vector2{_targetHeight, _targetWidth} : Vector2{_targetWidth, _targetHeight};
        pair.scaler->match = isPortrait ? 0 : 1;
        pair.scaler->Apply();
    }
}

// The margins between canvas edges and safe area, in canvas units. On a canvas 1000 wide, a safe
// area from 40 to 970 gives 40 on the left and 30 on the right.
void KESUIManager::UpdateSafeAreaOffsets()
{
    const Vector2 canvas = GetCanvasSize();
    const Rect safe = GetSafeAreaInUISpace();
    safeAreaLeftOffset = safe.x;
    safeAreaBottomOffset = safe.y;
    safeAreaRightOffset = canvas.x - safe.Max().x;
    safeAreaTopOffset = canvas.y - safe.Max().y;
}

// The size is calculated, not read from a canvas, so it can be asked for the orientation that
// isn't displayed. With _targetHeight 1000 and a factor of 1.5, portrait is 1000 by 1500 and
// landscape 1500 by 1000.
Vector2 KESUIManager::GetCanvasSizeForOrientation(bool isPortrait) const
{
    const float longSide = KESAppScreenManager::GetTargetScreenSizeFactor() * _targetHeight;
    return isPortrait ? Vector2{_targetHeight, longSide} : Vector2{longSide, _targetHeight};
}

Vector2 KESUIManager::GetCanvasSize() const
{
    return GetCanvasSizeForOrientation(KESAppScreenManager::instance->isPortrait());
}

// Pixels per canvas unit: 2000 pixels across a canvas of 1000 give 2. Divide by it to get from
// pixels to the canvas, multiply for the way back.
Vector2 KESUIManager::GetCanvasScaleFactor() const
{
    const Vector2 canvas = GetCanvasSize();
    return {static_cast<float>(KESScreen::width()) / canvas.x,
            static_cast<float>(KESScreen::height()) / canvas.y};
}

Rect KESUIManager::GetSafeAreaInUISpace() const
{
    const Rect pixels = KESAppScreenManager::instance->GetSafeAreaRect();
    const Vector2 scale = GetCanvasScaleFactor();
    return {pixels.x / scale.x, pixels.y / scale.y, pixels.width / scale.x, pixels.height / scale.y};
}

void KESUIManager::UpdateFullscreenRectTransformToSafeAreaSize(RectTransform& rect) const
{
    const Rect safe = GetSafeAreaInUISpace();
    rect.SetOffsetMin(safe.Min());
    // The maximum offset counts from the parent's upper right corner, so it is zero or negative
    // for a safe area within the canvas: 970 - 1000 = -30. This holds for a rectangle whose
    // anchors stretch over the whole canvas.
    rect.SetOffsetMax(safe.Max() - GetCanvasSize());
}

// Positions count from the middle of the canvas, and a positive offset points outwards: on a
// canvas 1000 wide, Left with an offset of 50 gives x = -550. An axis without an anchor stays at
// 0, the middle. If both ends of an axis are set, Left and Bottom win.
Vector2 KESUIManager::GetCanvasPosition(KESAnchor anchor, Vector2 offset) const
{
    const Vector2 beyondEdge = GetCanvasSize() / 2 + offset;
    const auto along = [anchor](KESAnchor low, KESAnchor high, float distance) {
        return HasAnchor(anchor, low) ? -distance : HasAnchor(anchor, high) ? distance : 0;
    };
    return {along(KESAnchor::Left, KESAnchor::Right, beyondEdge.x),
            along(KESAnchor::Bottom, KESAnchor::Top, beyondEdge.y)};
}

Rect KESUIManager::CalculateViewBounds(const RectTransform& view, const Transform* relativeTo) const
{
    const Transform& space = relativeTo ? *relativeTo : static_cast<const Transform&>(*uiRoot);
    const auto corners = view.WorldCorners();
    // Starting from a real corner rather than from zero keeps the origin out of the box unless the
    // view covers it. Going through all the corners also gives a rotated view an upright box that
    // encloses it.
    Vector2 min = space.WorldToLocal(corners[0]).XY();
    Vector2 max = min;
    for (const Vector2 corner : corners) {
        const Vector2 local = space.WorldToLocal(corner).XY();
        min = {std::min(min.x, local.x), std::min(min.y, local.y)};
        max = {std::max(max.x, local.x), std::max(max.y, local.y)};
    }
    return Rect::FromMinMax(min, max);
}

Vector2 KESUIManager::WorldToUISpace(Vector3 point, const Camera& camera) const
{
    // Viewport coordinates run from 0 to 1, so taking off a half moves the origin to the middle,
    // as in GetCanvasPosition: 0.75 on a canvas 1000 wide becomes 250.
    return (camera.WorldToViewport(point) - Vector2{0.5f, 0.5f}) * GetCanvasSize();
}

// Only scales. A point measured from the middle of the canvas comes out in pixels from the middle,
// not from a corner of the screen.
Vector2 KESUIManager::UIToScreenSpace(Vector2 point) const
{
    return point * GetCanvasScaleFactor();
}

bool KESUIManager::IsPointInRectTransform(Vector2 pixel, const RectTransform& rect) const
{
    return RectangleContainsScreenPoint(rect, pixel, *uiCamera);
}

std::shared_ptr<KESTweenerBase> KESUIManager::CreateTweener(KESIPresentableUIView& view,
                                                            const KESPresentationParameter& parameter,
                                                            bool useCurrentValues, Listener<> callback)
{
    // Without a target of its own the view itself moves. The view must then be a Component, or the
    // cast throws.
    Transform* target = view.GetPresentationTarget();
    if (!target)
        target = &dynamic_cast<Component&>(view).GetTransform();
    return CreateTweener(*target, parameter, useCurrentValues, std::move(callback));
}

std::shared_ptr<KESTweenerBase> KESUIManager::CreateTweener(Transform& target,
                                                            const KESPresentationParameter& parameter,
                                                            bool useCurrentValues, Listener<> callback)
{
    TweenSettings settings{.easing = parameter.tweenEasing, .onComplete = std::move(callback)};
    if (parameter.easingStyle == KESPresentationParameter::EasingStyle::EngineCurve)
        settings.curve = parameter.tweenCurve;
    // A clip brings its own movement, so the directions, the duration and useCurrentValues play no
    // part on this path.
    if (parameter.animationType == KESPresentationParameter::AnimationType::AnimationClip)
        return KESEngineAnimationTweener::GetPooledTween(target.Object().GetOrAddComponent<ClipPlayer>(),
                                                         parameter.animClip, settings);

    // Far enough beyond an edge to be out of sight.
    const Vector2 size = CalculateViewSize(dynamic_cast<RectTransform&>(target));
    // The gap grows with the view. If the factor were 2, a view 400 wide would stop with its
    // middle 200 beyond the edge, just out of sight when its pivot is central.
    const Vector2 gap = size / GAP_FROM_ANCHOR_FACTOR;
    // Starting from the current position lets a view that is still moving turn round without a
    // jump. Otherwise Bottom as the start and no anchor as the end slide it up to the middle.
    const Vector3 from =
        useCurrentValues ? target.LocalPosition() : GetCanvasPosition(parameter.fromDirection, gap);
    settings.duration = parameter.tweenDuration;
    return KESPositionTweener::GetPooledTween(from, GetCanvasPosition(parameter.toDirection, gap), target,
                                              TweenIn::LocalSpace, settings);
}

SceneObject& KESUIManager::RootCanvasObject() const
{
    return uiRootCanvas.canvas->Object();
}

void KESCanvasPair::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, canvas, scaler);
}

void KESUIManager::Describe(FieldVisitor& fields)
{
    KESSingletonManagerBehaviour::Describe(fields);
    // These names lack the members' leading underscore, so they are spelled out and don't follow
    // when a member is renamed.
    fields("targetWidth", _targetWidth);
    fields("targetHeight", _targetHeight);
    VORPEX_FIELDS(fields, uiCamera, uiRoot, uiRootCanvas, secondaryCanvases, eventSystem,
                  defaultDragThreshold, sharedBackgroundDimmer);
}

} // namespace vorpex
