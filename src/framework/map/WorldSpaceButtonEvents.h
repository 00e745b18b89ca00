// What a button in the game's world tells, and the listeners that join and leave.
#pragma once

#include "platform/base/Geometry.h"
#include "platform/base/ListenerList.h"

namespace vorpex
{

/// Pointer events come with the pointer's place on the screen, in pixels.
class WorldSpaceButtonEvents
{
public:
    using OnPointer = const Listener<Vector2>&;
    void AddOnPointerDownListener(OnPointer argAction) { pointerEvents.onPointerDownEvent += argAction; }
    void RemoveOnPointerDownListener(OnPointer argAction) { pointerEvents.onPointerDownEvent -= argAction; }
    void AddOnPointerUpListener(OnPointer argAction) { pointerEvents.onPointerUpEvent += argAction; }
    void RemoveOnPointerUpListener(OnPointer argAction) { pointerEvents.onPointerUpEvent -= argAction; }
    void AddOnClickListener(OnPointer argAction) { pointerEvents.onPointerClickEvent += argAction; }
    void RemoveOnClickListener(OnPointer argAction) { pointerEvents.onPointerClickEvent -= argAction; }

    // Drags come whether the button is interactable or not.
    void AddOnDragStartedListener(OnPointer argAction) { pointerEvents.onPointerDragStarted += argAction; }
    void RemoveOnDragStartedListener(OnPointer argAction) { pointerEvents.onPointerDragStarted -= argAction; }
    void AddOnDragEndedListener(OnPointer argAction) { pointerEvents.onPointerDragEnded += argAction; }
    void RemoveOnDragEndedListener(OnPointer argAction) { pointerEvents.onPointerDragEnded -= argAction; }
    void AddDragListener(OnPointer argAction) { pointerEvents.onPointerDrag += argAction; }
    void RemoveDragListener(OnPointer argAction) { pointerEvents.onPointerDrag -= argAction; }

    void AddOnPointerDownWhileNotInteractableListener(OnPointer argAction)
    {
        pointerEvents.onPointerDownWhileNotInteractable += argAction;
    }
    void RemoveOnPointerDownWhileNotInteractableListener(OnPointer argAction)
    {
        pointerEvents.onPointerDownWhileNotInteractable -= argAction;
    }
    void AddOnPointerUpWhileNotInteractableListener(OnPointer argAction)
    {
        pointerEvents.onPointerUpWhileNotInteractable += argAction;
    }
    void RemoveOnPointerUpWhileNotInteractableListener(OnPointer argAction)
    {
        pointerEvents.onPointerUpWhileNotInteractable -= argAction;
    }
    void AddOnClickWhileNotInteractableListener(const Listener<>& argAction)
    {
        pointerEvents.onPointerClickWhileNotInteractable += argAction;
    }
    void RemoveOnClickWhileNotInteractableListener(const Listener<>& argAction)
    {
        pointerEvents.onPointerClickWhileNotInteractable -= argAction;
    }

    /// For a button on a map: the map scrolls with it, whether it is interactable or not.
    void AddScrollListeners(OnPointer argOnDown, OnPointer argOnUp, OnPointer argOnDrag)
    {
        AddOnPointerUpListener(argOnUp);
        AddOnPointerUpWhileNotInteractableListener(argOnUp);
        AddOnPointerDownListener(argOnDown);
        AddOnPointerDownWhileNotInteractableListener(argOnDown);
        AddDragListener(argOnDrag);
    }

    void AddOnInteractiveStateChanged(const Listener<bool>& argAction)
    {
        onInteractiveStateChanged += argAction;
    }
    void RemoveOnInteractiveStateChanged(const Listener<bool>& argAction)
    {
        onInteractiveStateChanged -= argAction;
    }

protected:
    struct PointerEvents {
        ListenerList<Vector2> onPointerDownEvent;
        ListenerList<Vector2> onPointerUpEvent;
        ListenerList<Vector2> onPointerClickEvent;
        ListenerList<Vector2> onPointerDragStarted;
        ListenerList<Vector2> onPointerDragEnded;
        ListenerList<Vector2> onPointerDrag;
        ListenerList<Vector2> onPointerDownWhileNotInteractable;
        ListenerList<Vector2> onPointerUpWhileNotInteractable;
        ListenerList<> onPointerClickWhileNotInteractable;
    };
    PointerEvents pointerEvents;
    ListenerList<bool> onInteractiveStateChanged;
};

} // namespace vorpex
