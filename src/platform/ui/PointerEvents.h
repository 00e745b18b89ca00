// Pointer events and their handlers, for the interface and the world alike.
#pragma once

#include "platform/base/EnumNames.h"
#include "platform/base/Geometry.h"
#include "platform/base/ListenerList.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

#include <array>
#include <vector>

namespace vorpex
{

struct PointerEvent {
    int pointerId = 0; // the touch's; a held mouse button is touch 0
    Vector2 position;  // pixels, origin at the bottom left
    Vector2 delta;     // since this pointer's last event
    Vector2 pressPosition;
    bool isDragging = false; // something is being dragged: the pointer has moved beyond the threshold
    float wheel = 0;         // for scroll events
    Ref<Camera> camera;      // sees the pressed object, or the one under a pointer that isn't down
    Ref<SceneObject> hit;    // the front-most object under the pointer
    Ref<SceneObject> pressed;
    Ref<SceneObject> dragged;
};

enum class PointerEventKind { Down, Up, Click, Enter, Exit, BeginDrag, Drag, EndDrag, Scroll };
VORPEX_ENUM_NAMES(PointerEventKind, Down, Up, Click, Enter, Exit, BeginDrag, Drag, EndDrag, Scroll);

/// Implemented by components that answer touches. Each event goes to the touched object or the nearest one
/// above it whose component handles that kind. A release comes before its click; a click also comes after a
/// drag, as long as the finger is lifted over the object that it pressed.
class PointerHandler
{
public:
    virtual ~PointerHandler() = default;
    virtual bool Handles(PointerEventKind kind) const = 0;

    virtual void OnPointerDown(const PointerEvent&) {}
    virtual void OnPointerUp(const PointerEvent&) {}
    virtual void OnPointerClick(const PointerEvent&) {}
    virtual void OnPointerEnter(const PointerEvent&) {}
    virtual void OnPointerExit(const PointerEvent&) {}
    virtual void OnBeginDrag(const PointerEvent&) {}
    virtual void OnDrag(const PointerEvent&) {}
    virtual void OnEndDrag(const PointerEvent&) {}
    virtual void OnScroll(const PointerEvent&) {}
    /// Called when a press on this object or a descendant could turn into a drag of this object.
    virtual void OnPressBeforeDrag(const PointerEvent&) {}
};

/// Lets any object listen to touches without a class of its own. It handles the kinds that have listeners;
/// the others pass on to its parents.
class PointerTrigger : public Component, public PointerHandler
{
public:
    /// `trigger.On(PointerEventKind::Click) += Bind<&Map::OpenLevel>(*this);`
    ListenerList<const PointerEvent&>& On(PointerEventKind kind) { return events[static_cast<int>(kind)]; }
    void ClearAll();

    bool Handles(PointerEventKind kind) const override;
    void OnPointerDown(const PointerEvent& event) override { On(PointerEventKind::Down)(event); }
    void OnPointerUp(const PointerEvent& event) override { On(PointerEventKind::Up)(event); }
    void OnPointerClick(const PointerEvent& event) override { On(PointerEventKind::Click)(event); }
    void OnPointerEnter(const PointerEvent& event) override { On(PointerEventKind::Enter)(event); }
    void OnPointerExit(const PointerEvent& event) override { On(PointerEventKind::Exit)(event); }
    void OnBeginDrag(const PointerEvent& event) override { On(PointerEventKind::BeginDrag)(event); }
    void OnDrag(const PointerEvent& event) override { On(PointerEventKind::Drag)(event); }
    void OnEndDrag(const PointerEvent& event) override { On(PointerEventKind::EndDrag)(event); }
    void OnScroll(const PointerEvent& event) override { On(PointerEventKind::Scroll)(event); }

private:
    std::array<ListenerList<const PointerEvent&>, 9> events;
};

} // namespace vorpex
