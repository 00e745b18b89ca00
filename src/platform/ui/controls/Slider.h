// Controls that are dragged along a track.
#pragma once

#include "platform/ui/Layout.h"
#include "platform/ui/controls/Selectable.h"

namespace vorpex
{

enum class TrackDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom };
VORPEX_ENUM_NAMES(TrackDirection, LeftToRight, RightToLeft, BottomToTop, TopToBottom);

/// A value between two ends. The fill rectangle ends and the handle stands where the value is.
class Slider : public Selectable
{
public:
    ListenerList<float> onValueChanged; // only when the value really changes

    float Value() const { return value; }
    void SetValue(float argValue); // clamped
    void SetValueSilently(float argValue);
    /// From 0 to 1.
    float NormalizedValue() const;

    bool Handles(PointerEventKind kind) const override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;

private:
    float Clamped(float value) const;
    void MoveTo(const PointerEvent& event);
    void ShowValue();

    float value = 0;
    float minValue = 0;
    float maxValue = 1;
    bool wholeNumbers = false;
    TrackDirection direction = TrackDirection::LeftToRight;
    Ref<RectTransform> fillRect;   // stretched inside its parent
    Ref<RectTransform> handleRect; // moves inside its parent
};

/// Shows and moves the visible part of something longer. Value 0..1, size = the visible share.
class Scrollbar : public Selectable
{
public:
    ListenerList<float> onValueChanged;

    float Value() const { return value; }
    void SetValue(float argValue);
    void SetValueSilently(float argValue);
    float Size() const { return size; }
    void SetSize(float argSize);

    bool Handles(PointerEventKind kind) const override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;

private:
    void ShowValue();

    float value = 0;
    float size = 0.2f;
    float grabOffset = 0; // of the finger within the handle, as a part of the track
    TrackDirection direction = TrackDirection::BottomToTop;
    Ref<RectTransform> handleRect;
};

} // namespace vorpex
