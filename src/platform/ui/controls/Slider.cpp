/*
 * Turns presses and drags on a track into a number and shows that number by moving anchors. Both
 * controls share the helpers above them: PlaceOnTrack reads the pointer as a part of the parent
 * rectangle, and Span writes such a part back as anchors. Input ends in SetValue, which clamps,
 * redraws and then tells the listeners if the number differs; the silent setters stop before the
 * listeners.
 */
#include "platform/ui/controls/Slider.h"

#include "platform/draw/Camera.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/ScreenPoints.h"

#include <cmath>

namespace vorpex
{

VORPEX_COMPONENT(Slider);
VORPEX_COMPONENT(Scrollbar);

namespace
{

Axis AxisOf(TrackDirection direction)
{
    return direction == TrackDirection::LeftToRight || direction == TrackDirection::RightToLeft
               ? Axis::Horizontal
               : Axis::Vertical;
}

bool IsReversed(TrackDirection direction)
{
    return direction == TrackDirection::RightToLeft || direction == TrackDirection::TopToBottom;
}

/// Stretches a rectangle over a part of its parent along the track.
void Span(RectTransform& rectangle, TrackDirection direction, float from, float to)
{
    // Directions that run backwards mirror the part: 0 to 0.3 becomes 0.7 to 1. The swap puts the
    // smaller end first again, as the anchors need it.
    if (IsReversed(direction)) {
        from = 1 - from;
        to = 1 - to;
        std::swap(from, to);
    }
    // Starts from the present anchors, so the axis across the track keeps its own.
    Vector2 min = rectangle.AnchorMin();
    Vector2 max = rectangle.AnchorMax();
    const bool isHorizontal = AxisOf(direction) == Axis::Horizontal;
    (isHorizontal ? min.x : min.y) = from;
    (isHorizontal ? max.x : max.y) = to;
    if (min != rectangle.AnchorMin() || max != rectangle.AnchorMax())
        rectangle.SetAnchors(min, max);
}

/// Where the pointer is along the track that a rectangle moves in, from 0 to 1 inside of it.
std::optional<float> PlaceOnTrack(const RectTransform& moving, TrackDirection direction,
                                  const PointerEvent& event)
{
    // Measures against the parent, which stays put while the handle or fill moves.
    const auto* track = dynamic_cast<const RectTransform*>(moving.Parent());
    if (!track || !event.camera)
        return std::nullopt;
    const auto local = ScreenPointToLocalPoint(*track, event.position, *event.camera);
    const Rect rect = track->GetRect();
    const Axis axis = AxisOf(direction);
    // A track without length would lead to a division by zero.
    if (!local || Along(rect.Size(), axis) <= 0)
        return std::nullopt;
    // Not clamped, so a pointer beyond the ends gives less than 0 or more than 1. At 50 units into
    // a track of 200 the place is 0.25, or 0.75 when reversed.
    const float place = Along(*local - rect.Min(), axis) / Along(rect.Size(), axis);
    return IsReversed(direction) ? 1 - place : place;
}

bool IsDragKind(PointerEventKind kind)
{
    return kind == PointerEventKind::BeginDrag || kind == PointerEventKind::Drag ||
           kind == PointerEventKind::EndDrag;
}

} // namespace

float Slider::Clamped(float value) const
{
    // The upper bound never falls below minValue, because std::clamp is undefined for swapped
    // bounds; with 5 and 2 as the ends, the result is 5.
    const float inside = std::clamp(value, minValue, std::max(minValue, maxValue));
    return wholeNumbers ? std::nearbyint(inside) : inside;
}

float Slider::NormalizedValue() const
{
    // An empty or swapped range counts as 0 instead of dividing by zero. The value 30 between 20
    // and 60 gives 0.25.
    return maxValue > minValue ? Clamp01((value - minValue) / (maxValue - minValue)) : 0;
}

void Slider::SetValue(float argValue)
{
    // Compared after clamping, so dragging on beyond an end raises no further events.
    const float before = value;
    SetValueSilently(argValue);
    if (value != before)
        onValueChanged(value);
}

void Slider::SetValueSilently(float argValue)
{
    value = Clamped(argValue);
    ShowValue();
}

void Slider::ShowValue()
{
    const float place = NormalizedValue();
    if (fillRect)
        Span(*fillRect, direction, 0, place);
    // Both ends are the same, so the handle's anchors meet in one point along the track and it
    // moves without stretching.
    if (handleRect)
        Span(*handleRect, direction, place, place);
}

void Slider::MoveTo(const PointerEvent& event)
{
    // Without a handle, the fill's parent serves as the track.
    const RectTransform* moving = handleRect ? handleRect.Get() : fillRect.Get();
    if (!moving || !IsInteractable())
        return;
    if (const auto place = PlaceOnTrack(*moving, direction, event))
        SetValue(minValue + (maxValue - minValue) * Clamp01(*place));
}

bool Slider::Handles(PointerEventKind kind) const
{
    return IsDragKind(kind) || Selectable::Handles(kind);
}

void Slider::OnPointerDown(const PointerEvent& event)
{
    Selectable::OnPointerDown(event);
    MoveTo(event);
}

void Slider::OnDrag(const PointerEvent& event)
{
    MoveTo(event);
}

void Slider::OnEnabled()
{
    Selectable::OnEnabled();
    // Describe can fill in the value without drawing it, so it is shown here.
    ShowValue();
}

void Slider::Describe(FieldVisitor& fields)
{
    Selectable::Describe(fields);
    VORPEX_FIELDS(fields, value, minValue, maxValue, wholeNumbers, direction, fillRect, handleRect);
}

void Scrollbar::SetValue(float argValue)
{
    const float before = value;
    SetValueSilently(argValue);
    if (value != before)
        onValueChanged(value);
}

void Scrollbar::SetValueSilently(float argValue)
{
    value = Clamp01(argValue);
    ShowValue();
}

void Scrollbar::SetSize(float argSize)
{
    size = Clamp01(argSize);
    ShowValue();
}

void Scrollbar::ShowValue()
{
    if (!handleRect)
        return;
    // The handle travels only over what its size leaves free: size 0.2 and value 0.5 span 0.4 to
    // 0.6. At size 1 it fills the track whatever the value.
    const float from = value * (1 - size);
    Span(*handleRect, direction, from, from + size);
}

bool Scrollbar::Handles(PointerEventKind kind) const
{
    return IsDragKind(kind) || Selectable::Handles(kind);
}

void Scrollbar::OnPointerDown(const PointerEvent& event)
{
    Selectable::OnPointerDown(event);
    const auto place = handleRect ? PlaceOnTrack(*handleRect, direction, event) : std::nullopt;
    if (!place)
        return;
    // The middle of the span that ShowValue draws.
    const float center = value * (1 - size) + size / 2;
    const bool isOnHandle = std::abs(*place - center) <= size / 2;
    grabOffset = isOnHandle ? *place - center : 0; // beside the handle: it jumps under the finger
    OnDrag(event);
}

void Scrollbar::OnDrag(const PointerEvent& event)
{
    const auto place =
        handleRect && IsInteractable() ? PlaceOnTrack(*handleRect, direction, event) : std::nullopt;
    // Reverses ShowValue: with size 0.2 and offset 0.05, a pointer at 0.75 gives (0.75 - 0.05 -
    // 0.1) / 0.8 = 0.75. A handle of size 1 has no way to go and would divide by zero.
    if (place && size < 1)
        SetValue((*place - grabOffset - size / 2) / (1 - size));
}

void Scrollbar::OnEnabled()
{
    Selectable::OnEnabled();
    ShowValue();
}

void Scrollbar::Describe(FieldVisitor& fields)
{
    Selectable::Describe(fields);
    VORPEX_FIELDS(fields, value, size, direction, handleRect);
}

} // namespace vorpex
