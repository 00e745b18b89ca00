#pragma once

#include "platform/ui/PointerEvents.h"

#include <map>

namespace vorpex
{

/// Turns the touches of each frame into pointer events. The newest active one is current. Deactivating it
/// stops all pointer events, for the interface and the world's colliders; the back key then still reaches the
/// screen.
class EventSystem : public Component
{
public:
    /// Null without an active one.
    static Ref<EventSystem> Current();

    int dragThreshold = 15;       // pixels
    bool allowsMultiTouch = true; // off: while one finger is down, others don't count

    /// What lies in front at a point: cameras drawn later first, interface before world, later siblings
    /// first. Null when there is nothing.
    static SceneObject* ObjectAt(Vector2 screenPoint);
    static bool IsInterfaceAt(Vector2 screenPoint);

    /// The control that typed text goes to.
    Selectable* Selected() const { return selected.Get(); }
    void Select(Selectable* selectable);
    /// For a control that has opened something, such as a list: it gets the next back key press before the
    /// selected control does.
    void GiveBackKeyFirst(Selectable& opener);

    /// Ends all presses and drags without clicks, as when a phone call comes in.
    void CancelPointers();

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Pointer {
        PointerEvent event;
        std::vector<Ref<SceneObject>> entered; // from the object under it up to the root
        int changes = 0;                       // grows whenever it reaches or leaves an object
        Ref<SceneObject> clickTarget;
        bool isDown = false;
        bool isOver = false; // lifted or cancelled
    };
    void ProcessFrame();
    bool HandleBackKey();
    void FollowArrowKeys();
    void Hover();
    static void Send(const Ref<SceneObject>& target, PointerEventKind kind, const Pointer& pointer);
    void MoveTo(Pointer& pointer, Vector2 position);
    /// Sends exit and enter events. Ancestors common to the old and the new object get neither.
    void ChangeEntered(Pointer& pointer, SceneObject* hit);
    void Press(Pointer& pointer);
    void Drag(Pointer& pointer);
    void Release(Pointer& pointer, bool isCancelled);

    /// Fingers that are down, by touch id. Shared pointers, since a handler may cancel them all during an
    /// event.
    std::map<int, std::shared_ptr<Pointer>> pointers;
    Pointer hovering; // a mouse without a button held
    Ref<Selectable> selected;
    std::vector<Ref<Selectable>> openers; // the latest last
};

} // namespace vorpex
