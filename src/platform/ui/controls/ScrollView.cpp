/*
 * Moves content behind a window by dragging, mouse wheel, gliding, scrollbars or a set fraction,
 * and tells listeners and scrollbars where it stands. The pointer handlers place the content;
 * OnFrame then either measures the speed of the drag or lets Glide carry that speed on, and ends
 * with ReportMovement, which compares with what was last reported. Limits come from
 * OvershootAfter, whose result is the correction to add, not the excess. ContentBounds,
 * MoveContentTo and ReportMovement use the content unchecked, so the entry points test it first.
 */
#include "platform/ui/controls/ScrollView.h"

#include "platform/draw/Camera.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/controls/Slider.h"

#include <cmath>
#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(ScrollView);

namespace
{

constexpr float SLOWEST = 1;       // canvas units a second; slower counts as standing still
constexpr float TOLERANCE = 0.01f; // canvas units

/// Pulled beyond its end, content follows the finger less and less.
float Rubber(float overshoot, float viewSize)
{
    // Also keeps the division below from dividing by zero.
    if (viewSize <= 0)
        return 0;
    // The result approaches viewSize but never reaches it: in a view of 400, a pull of 400 shows
    // about 142. The sign of the overshoot is kept.
    return (1 - 1 / (std::abs(overshoot) * 0.55f / viewSize + 1)) * viewSize * (overshoot < 0 ? -1.0f : 1.0f);
}

/// A critically damped spring: reaches the target in about `duration` without swinging over it.
float SpringTowards(float from, float to, float& speed, float duration, float seconds)
{
    // A shorter duration makes a stiffer spring; the lower bound avoids a division by zero.
    const float stiffness = 2 / std::max(duration, 0.0001f);
    const float x = stiffness * seconds;
    // A polynomial in place of exp(-x), which stays stable for long frames.
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const float distance = from - to;
    const float impulse = (speed + stiffness * distance) * seconds;
    speed = (speed - stiffness * impulse) * decay;
    const float reached = to + (distance + impulse) * decay;
    // True when the step passed the target, from either side. The speed is cleared too, or the
    // next step would start by leaving the target again.
    if ((to - from > 0) == (reached > to)) { // never beyond the target
        speed = 0;
        return to;
    }
    return reached;
}

/// The way back for content from `low` to `high` that should cover the view, or touch its start when it is
/// smaller than that.
float WayBack(float low, float high, float viewLow, float viewHigh, float pivot)
{
    // View 0 to 100, content 10 to 50: 60 are missing. With pivot 1 the content counts as -50 to
    // 50 and has to move by 50, so its upper end touches the view's; with pivot 0 it counts as 10
    // to 110 and moves by -10, to the lower end.
    const float missing = (viewHigh - viewLow) - (high - low);
    if (missing > 0) { // smaller content counts as if it filled the view, grown away from its pivot
        low -= missing * pivot;
        high += missing * (1 - pivot);
    }
    // A gap at the low end gives a negative way back, one at the high end a positive one. Gaps
    // within the tolerance count as none, so rounding doesn't keep content moving.
    if (viewLow < low - TOLERANCE)
        return viewLow - low;
    return viewHigh > high + TOLERANCE ? viewHigh - high : 0;
}

} // namespace

RectTransform& ScrollView::Viewport() const
{
    return viewport ? *viewport : GetRectTransform();
}

Rect ScrollView::ContentBounds() const
{
    // Not by way of the world, where a popup that is still growing has no size, and long lists are inexact.
    Affine2D toViewport;
    // Each parent's pose is multiplied on the left, so the matrix leads from the content one level
    // further up with each round.
    const Transform* above = content.Get();
    for (; above && above != &Viewport(); above = above->Parent())
        toViewport = Affine2D::FromPose(above->LocalPosition().XY(), above->LocalRotation(),
                                        above->LocalScale().XY()) *
                     toViewport;
    // The walk ran past the root without meeting the viewport, so the matrix leads to the world
    // and has to be brought back from there.
    if (!above) // content that stands elsewhere
        toViewport = Viewport().WorldMatrix().Inverse() * toViewport;
    return BoundsOf(toViewport, content->GetRect());
}

Vector2 ScrollView::OvershootAfter(Vector2 offset) const
{
    // Without limits there is nothing to come back from, so neither the spring nor the clamping
    // sets in.
    if (movement == Movement::Unrestricted)
        return {};
    const Rect view = Viewport().GetRect();
    const Rect bounds = ContentBounds();
    const Vector2 min = bounds.Min() + offset;
    const Vector2 max = bounds.Max() + offset;
    const Vector2 pivot = content->Pivot();
    // An axis that doesn't scroll reports no overshoot, even if the content lies off the view
    // there.
    return {horizontal ? WayBack(min.x, max.x, view.x, view.Max().x, pivot.x) : 0,
            vertical ? WayBack(min.y, max.y, view.y, view.Max().y, pivot.y) : 0};
}

void ScrollView::MoveContentTo(Vector2 anchoredPosition)
{
    const Vector2 present = content->AnchoredPosition();
    // A locked axis keeps its present place, whatever the caller computed for it.
    const Vector2 wanted{horizontal ? anchoredPosition.x : present.x,
                         vertical ? anchoredPosition.y : present.y};
    if (wanted != present)
        content->SetAnchoredPosition(wanted);
}

// The hidden length before the view's start, as a fraction of all that is hidden: content of 1000
// in a view of 400 hides 600, and with 150 of them before the view the result is 0.25. Content
// pulled beyond an end gives values below 0 or above 1.
float ScrollView::NormalizedPosition(Axis axis) const
{
    if (!content)
        return 0;
    const Rect view = Viewport().GetRect();
    const Rect bounds = ContentBounds();
    const float hidden = Along(bounds.Size(), axis) - Along(view.Size(), axis);
    const float before = Along(view.Min(), axis) - Along(bounds.Min(), axis);
    // The first test keeps content that just fits, with nothing hidden and nothing before the
    // view, from counting as being at its far end.
    if (before > TOLERANCE && std::abs(before - hidden) <= TOLERANCE)
        return 1; // the ends are exact
    // Content that fits has no fraction to divide for; it is at one end or the other.
    if (hidden <= TOLERANCE)
        return before > TOLERANCE ? 1 : 0;
    return std::abs(before) <= TOLERANCE ? 0 : before / hidden;
}

Vector2 ScrollView::NormalizedPosition() const
{
    return {NormalizedPosition(Axis::Horizontal), NormalizedPosition(Axis::Vertical)};
}

// The reverse of NormalizedPosition: with 600 hidden, 0.25 puts the content's start 150 before the
// view's. The position isn't clamped, and a change within the tolerance leaves the gliding speed
// alone.
void ScrollView::SetNormalizedPosition(Axis axis, float position)
{
    if (!content)
        return;
    const Rect view = Viewport().GetRect();
    const Rect bounds = ContentBounds();
    const float hidden = Along(bounds.Size(), axis) - Along(view.Size(), axis);
    const float wantedStart = Along(view.Min(), axis) - position * hidden;
    const float distance = wantedStart - Along(bounds.Min(), axis);
    if (std::abs(distance) <= TOLERANCE)
        return;
    const Vector2 offset = axis == Axis::Horizontal ? Vector2{distance, 0} : Vector2{0, distance};
    content->SetAnchoredPosition(content->AnchoredPosition() + offset);
    (axis == Axis::Horizontal ? velocity.x : velocity.y) = 0;
    // Reported at once rather than in the next frame, so scrollbars and listeners are up to date
    // when the call returns.
    ReportMovement();
}

void ScrollView::SetNormalizedPosition(Vector2 position)
{
    // Each axis reports for itself, so listeners can hear of a position in which x is new and y is
    // still old.
    SetNormalizedPosition(Axis::Horizontal, position.x);
    SetNormalizedPosition(Axis::Vertical, position.y);
}

// Needs content. The drag's origin moves along, or the next OnDrag would undo the shift; so does
// the last frame's position, or OnFrame would take the shift for speed: 1000 units in a frame of
// 0.02 seconds would read as 50000 a second. Listeners hear of the shift with the next report.
void ScrollView::ShiftContent(Vector2 offset)
{
    content->SetAnchoredPosition(content->AnchoredPosition() + offset);
    dragStartPosition += offset;
    lastFramePosition += offset;
}

SizeWish ScrollView::GetSizeWish(Axis axis) const
{
    const bool isScrolled = axis == Axis::Horizontal ? horizontal : vertical;
    if (!asksForContentSize || !isScrolled || !content)
        return {};
    return {0, Layout::WishOf(*content, axis).preferred};
}

bool ScrollView::Handles(PointerEventKind kind) const
{
    return kind == PointerEventKind::BeginDrag || kind == PointerEventKind::Drag ||
           kind == PointerEventKind::EndDrag || kind == PointerEventKind::Scroll;
}

void ScrollView::OnPressBeforeDrag(const PointerEvent&)
{
    StopMovement(); // a finger catches gliding content
}

void ScrollView::OnBeginDrag(const PointerEvent& event)
{
    // The first pointer keeps the drag until it ends or the view is disabled.
    if (isDragging || !content || !event.camera) // a second finger changes nothing
        return;
    // Measured from where the finger went down, so the way it made before the drag was recognized
    // is caught up with in the first OnDrag.
    const auto point = ScreenPointToLocalPoint(Viewport(), event.pressPosition, *event.camera);
    if (!point)
        return;
    dragPointerId = event.pointerId;
    dragStartPoint = *point;
    dragStartPosition = content->AnchoredPosition();
    isDragging = true;
}

void ScrollView::OnDrag(const PointerEvent& event)
{
    if (!isDragging || event.pointerId != dragPointerId || !content || !event.camera)
        return;
    const auto point = ScreenPointToLocalPoint(Viewport(), event.position, *event.camera);
    if (!point)
        return;
    // Counted from the start of the drag, not from the last event, so the rubber effect doesn't
    // add up from event to event.
    Vector2 wanted = dragStartPosition + (*point - dragStartPoint);
    const Vector2 overshoot = OvershootAfter(wanted - content->AnchoredPosition());
    // Now exactly at the end, which is where clamped content stays. Elastic content is let out
    // again by a reduced amount: pulled 100 beyond the end of a view of 400, it shows about 48.
    wanted += overshoot;
    if (movement == Movement::Elastic) {
        const Vector2 view = Viewport().Size();
        wanted -= Vector2{Rubber(overshoot.x, view.x), Rubber(overshoot.y, view.y)};
    }
    MoveContentTo(wanted);
}

// The speed measured during the drag remains, and Glide goes on with it in the next frame.
void ScrollView::OnEndDrag(const PointerEvent& event)
{
    if (event.pointerId == dragPointerId)
        isDragging = false;
}

void ScrollView::OnScroll(const PointerEvent& event)
{
    if (!content)
        return;
    const float distance = -event.wheel * scrollSensitivity;
    // The wheel moves one axis, the vertical one if both scroll. One step of 1 at a sensitivity of
    // 60 moves the content by -60 vertically, or by +60 horizontally.
    Vector2 offset = vertical ? Vector2{0, distance} : Vector2{-distance, 0};
    // The wheel stops at the ends even for elastic content.
    if (movement != Movement::Unrestricted)
        offset += OvershootAfter(offset);
    velocity = {};
    MoveContentTo(content->AnchoredPosition() + offset);
}

void ScrollView::OnCreated()
{
    // Scrollbars move the content through the same call as code does; ShowScrollbars sets their
    // value silently so that it doesn't come back here.
    RequestFrames();
    if (horizontalScrollbar)
        horizontalScrollbar->onValueChanged +=
            Listener<float>(*this, [this](float place) { SetNormalizedPosition(Axis::Horizontal, place); });
    if (verticalScrollbar)
        verticalScrollbar->onValueChanged +=
            Listener<float>(*this, [this](float place) { SetNormalizedPosition(Axis::Vertical, place); });
}

void ScrollView::OnEnabled()
{
    if (!content)
        return;
    // Movement made while disabled is neither measured as speed nor announced through
    // onValueChanged.
    lastFramePosition = reportedPosition = content->AnchoredPosition();
}

void ScrollView::OnDisabled()
{
    // A drag left open here would make OnBeginDrag refuse each later one.
    isDragging = false;
    velocity = {};
}

void ScrollView::OnFrame(float)
{
    if (!content)
        return;
    // Unscaled, so that scrolling goes on while game time is slowed or stopped. A frame without
    // duration is skipped, as the speed is divided by it.
    const float seconds = World::Current().Time().unscaledSeconds;
    if (seconds <= 0)
        return;
    if (isDragging) {
        const Vector2 present = (content->AnchoredPosition() - lastFramePosition) / seconds;
        // Blends over several frames, so one uneven frame before the release doesn't decide the
        // glide: at 0.02 seconds a frame, a fifth of the difference is taken over.
        velocity = inertia ? Lerp(velocity, present, seconds * 10) : Vector2{};
    } else {
        Glide(seconds);
    }
    // Taken after the movement, and ahead of the report, whose listeners may move the content
    // again.
    lastFramePosition = content->AnchoredPosition();
    ReportMovement();
}

void ScrollView::Glide(float seconds)
{
    const Vector2 overshoot = OvershootAfter({});
    if (overshoot == Vector2{} && velocity == Vector2{})
        return;
    Vector2 position = content->AnchoredPosition();
    const auto glideAlong = [&](float& place, float& speed, float wayBack) {
        // Springs back even without inertia. Content that glides over an end brings its speed
        // along, so it swings out a little before it returns.
        if (movement == Movement::Elastic && wayBack != 0) {
            const float end = place + wayBack;
            place = SpringTowards(place, end, speed, elasticity, seconds);
            if (std::abs(speed) < SLOWEST && std::abs(end - place) < 1)
                place = end;
        } else if (inertia) {
            // The power makes the slowdown independent of the frame rate: with 0.135, a speed of
            // 1000 is 135 after a second, in however many frames.
            speed *= std::pow(speedLeftAfterSecond, seconds);
            place += speed * seconds;
        } else {
            speed = 0;
        }
        // Decay alone would never reach zero, and the early return above would never be taken.
        if (std::abs(speed) < SLOWEST)
            speed = 0;
    };
    glideAlong(position.x, velocity.x, overshoot.x);
    glideAlong(position.y, velocity.y, overshoot.y);
    if (movement == Movement::Clamped) {
        // Tests the place after the step, so clamped content isn't seen beyond its end; only the
        // axis that hit the end loses its speed.
        const Vector2 tooFar = OvershootAfter(position - content->AnchoredPosition());
        position += tooFar;
        velocity = {tooFar.x != 0 ? 0 : velocity.x, tooFar.y != 0 ? 0 : velocity.y};
    }
    MoveContentTo(position);
}

void ScrollView::ReportMovement()
{
    const Rect bounds = ContentBounds();
    const Vector2 viewSize = Viewport().Size();
    if (bounds == reportedBounds && viewSize == reportedViewSize)
        return;
    // Only a changed size alters the wish given to the layout; rebuilding for each movement would
    // be wasted.
    if (asksForContentSize && bounds.Size() != reportedBounds.Size())
        Layout::MarkForRebuild(GetRectTransform());
    // Stored before anyone is told: ShowScrollbars reads these values, and a listener that moves
    // the content gets back here and must find them current.
    reportedBounds = bounds;
    reportedViewSize = viewSize;
    ShowScrollbars();
    const Vector2 position = content->AnchoredPosition();
    // Content that only grew or shrank updates the scrollbars but isn't announced as movement.
    if (std::exchange(reportedPosition, position) != position)
        onValueChanged(NormalizedPosition());
}

void ScrollView::ShowScrollbars()
{
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
        const Ref<Scrollbar>& bar = axis == Axis::Horizontal ? horizontalScrollbar : verticalScrollbar;
        if (!bar)
            continue;
        const float contentSize = Along(reportedBounds.Size(), axis);
        // The handle's share of the bar: a view of 400 on content of 1000 gives 0.4. Empty content
        // counts as fully visible.
        const float share = contentSize > 0 ? Along(reportedViewSize, axis) / contentSize : 1;
        bar->SetSize(share);
        bar->SetValueSilently(NormalizedPosition(axis));
        // Slightly below 1, so rounding doesn't show a bar for content that just fits.
        if (hidesIdleScrollbars)
            bar->Object().SetActive(share < 0.9999f);
    }
}

void ScrollView::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, content, viewport, horizontal, vertical, movement, elasticity, inertia,
                  speedLeftAfterSecond, scrollSensitivity, asksForContentSize, horizontalScrollbar,
                  verticalScrollbar, hidesIdleScrollbars);
}

} // namespace vorpex
