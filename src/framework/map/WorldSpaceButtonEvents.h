/*
 * Keeps the listener lists of a world button and the methods to join and leave them, while the
 * button class derived from it does the calling. Down, up and click have two lists each, one for
 * an interactable button and one for a button that is switched off, and WorldSpaceButton calls
 * just one of the two per event. Whoever wants every touch must therefore join both, as
 * AddScrollListeners does.
 */
#pragma once

#include "platform/base/Geometry.h"
#include "platform/base/ListenerList.h"

namespace vorpex
{

/// What a button in the game's world tells, and the listeners that join and leave. Pointer events come with
/// the pointer's place on the screen, in pixels.
class WorldSpaceButtonEvents
{
public:
    using OnPointer = const Listener<Vector2>&;
    // Not called while the button is switched off, nor for touches outside of the safe area.
    void AddOnPointerDownListener(OnPointer action) { pointerEvents.onPointerDownEvent += action; }
    void RemoveOnPointerDownListener(OnPointer action) { pointerEvents.onPointerDownEvent -= action; }
    void AddOnPointerUpListener(OnPointer action) { pointerEvents.onPointerUpEvent += action; }
    void RemoveOnPointerUpListener(OnPointer action) { pointerEvents.onPointerUpEvent -= action; }
    // Called for clicks that count: not after CancelButtonClick, and not while SetCancelOnDrag
    // holds the click back.
    void AddOnClickListener(OnPointer action) { pointerEvents.onPointerClickEvent += action; }
    void RemoveOnClickListener(OnPointer action) { pointerEvents.onPointerClickEvent -= action; }

    // Drags come whether the button is interactable or not.
    void AddOnDragStartedListener(OnPointer action) { pointerEvents.onPointerDragStarted += action; }
    void RemoveOnDragStartedListener(OnPointer action) { pointerEvents.onPointerDragStarted -= action; }
    void AddOnDragEndedListener(OnPointer action) { pointerEvents.onPointerDragEnded += action; }
    void RemoveOnDragEndedListener(OnPointer action) { pointerEvents.onPointerDragEnded -= action; }
    // WorldSpaceButton tests neither the safe area nor a cancelled click for drags, so a drag can
    // arrive without a down event before it.
    void AddDragListener(OnPointer action) { pointerEvents.onPointerDrag += action; }
    void RemoveDragListener(OnPointer action) { pointerEvents.onPointerDrag -= action; }

    void AddOnPointerDownWhileNotInteractableListener(OnPointer action)
    {
        pointerEvents.onPointerDownWhileNotInteractable += action;
    }
    void RemoveOnPointerDownWhileNotInteractableListener(OnPointer action)
    {
        pointerEvents.onPointerDownWhileNotInteractable -= action;
    }
    // The list is picked by the state at the moment of release. If a button is pressed while
    // interactable and switched off before the finger lifts, the down goes to the ordinary list
    // and the up comes here.
    void AddOnPointerUpWhileNotInteractableListener(OnPointer action)
    {
        pointerEvents.onPointerUpWhileNotInteractable += action;
    }
    void RemoveOnPointerUpWhileNotInteractableListener(OnPointer action)
    {
        pointerEvents.onPointerUpWhileNotInteractable -= action;
    }
    // The one pointer event without a position. A cancelled click isn't reported here either.
    void AddOnClickWhileNotInteractableListener(const Listener<>& action)
    {
        pointerEvents.onPointerClickWhileNotInteractable += action;
    }
    void RemoveOnClickWhileNotInteractableListener(const Listener<>& action)
    {
        pointerEvents.onPointerClickWhileNotInteractable -= action;
    }

    /// For a button on a map: the map scrolls with it, whether it is interactable or not.
    void AddScrollListeners(OnPointer onDown, OnPointer onUp, OnPointer onDrag)
    {
        // Up and down join both lists, and as one event calls only one of them, the map hears each
        // touch once. Drag has a single list, so one call is enough. To leave again takes five
        // calls, one Remove method for each line here.
        AddOnPointerUpListener(onUp);
        AddOnPointerUpWhileNotInteractableListener(onUp);
        AddOnPointerDownListener(onDown);
        AddOnPointerDownWhileNotInteractableListener(onDown);
        AddDragListener(onDrag);
    }

    // WorldSpaceButton passes the value just set, before it clears its touch flags and picks the
    // state to show. The call comes with every SetInteractable, also when nothing has changed.
    void AddOnInteractiveStateChanged(const Listener<bool>& action) { onInteractiveStateChanged += action; }
    void RemoveOnInteractiveStateChanged(const Listener<bool>& action)
    {
        onInteractiveStateChanged -= action;
    }

protected:
    // Protected, so outside code can join and leave but only the button and its subclasses can
    // call the lists.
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
