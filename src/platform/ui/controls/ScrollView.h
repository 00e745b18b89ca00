#pragma once

#include "platform/ui/Layout.h"
#include "platform/ui/controls/Selectable.h"

namespace vorpex
{

/// Content larger than its window, moved by the finger.
class ScrollView : public Component, public PointerHandler, public LayoutSource
{
public:
    enum class Movement { Unrestricted, Elastic, Clamped };

    /// The normalized position, whenever the content has moved.
    ListenerList<Vector2> onValueChanged;

    Ref<RectTransform> content;
    Ref<RectTransform> viewport; // its own rectangle when the template names none
    bool horizontal = true;
    bool vertical = true;
    Movement movement = Movement::Elastic;
    float elasticity = 0.1f; // roughly the seconds it takes to spring back from beyond an end
    bool inertia = true;
    float speedLeftAfterSecond = 0.135f; // fraction of the gliding speed
    float scrollSensitivity = 60;        // units for one step of a mouse wheel
    bool asksForContentSize = false;     // asks its layout group for room for all of the content

    /// (0, 0) shows the lower left end of the content, (1, 1) the upper right one.
    Vector2 NormalizedPosition() const;
    void SetNormalizedPosition(Vector2 position);
    float NormalizedPosition(Axis axis) const;
    void SetNormalizedPosition(Axis axis, float position);

    Vector2 Velocity() const { return velocity; } // canvas units a second
    void SetVelocity(Vector2 argVelocity) { velocity = argVelocity; }
    void StopMovement() { velocity = {}; }
    bool IsDragging() const { return isDragging; }

    /// Shifts the content without disturbing a drag in progress; endless lists use it to wrap around.
    void ShiftContent(Vector2 offset);

    RectTransform& Viewport() const;
    Scrollbar* VerticalScrollbar() const { return verticalScrollbar.Get(); }

    SizeWish GetSizeWish(Axis axis) const override;
    bool Handles(PointerEventKind kind) const override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnScroll(const PointerEvent& event) override;
    void OnPressBeforeDrag(const PointerEvent& event) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;

private:
    Rect ContentBounds() const; // in the viewport's local space
    /// How far content moved by `offset` would have to come back to lie within its ends.
    Vector2 OvershootAfter(Vector2 offset) const;
    void MoveContentTo(Vector2 anchoredPosition);
    void Glide(float seconds);
    void ReportMovement();
    void ShowScrollbars();

    Ref<Scrollbar> horizontalScrollbar;
    Ref<Scrollbar> verticalScrollbar;
    bool hidesIdleScrollbars = true; // while everything is in view
    Vector2 velocity;
    Vector2 dragStartPoint; // in the viewport
    Vector2 dragStartPosition;
    Vector2 lastFramePosition;
    Vector2 reportedPosition;
    Rect reportedBounds;
    Vector2 reportedViewSize;
    bool isDragging = false;
    int dragPointerId = 0;
};
VORPEX_ENUM_NAMES(ScrollView::Movement, Unrestricted, Elastic, Clamped);

} // namespace vorpex
