// Turns the touches of each frame into pointer events.
#pragma once

#include "platform/ui/PointerEvents.h"

#include <map>

namespace vorpex
{

/// One is current at a time: the newest active one. Switching its object off silences the interface and the
/// world's colliders; the back key then still reaches the screen.
class EventSystem : public Component
{
public:
    /// Null without an active one.
    static EventSystem* Current();

    int dragThreshold = 15;       // pixels
    bool allowsMultiTouch = true; // off: while one finger is down, others don't count

    /// What lies in front at a point: cameras drawn later first, interface before world, later siblings
    /// first. Null when there is nothing.
    static SceneObject* ObjectAt(Vector2 screenPoint);
    static bool IsInterfaceAt(Vector2 screenPoint);

    /// The control that typed text goes to.
    Selectable* Selected() const { return selected.Get(); }
    void Select(Selectable* selectable);
    /// For a control that has opened something in front: until the next press of the back key it is asked
    /// before the selected control.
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
    /// Tells objects that the pointer left or reached them; those above both the old and the new one keep it.
    void ChangeEntered(Pointer& pointer, SceneObject* hit);
    void Press(Pointer& pointer);
    void Drag(Pointer& pointer);
    void Release(Pointer& pointer, bool isCancelled);

    /// Fingers that are down, by touch. Shared, since a handler may end them all while one is at work.
    std::map<int, std::shared_ptr<Pointer>> pointers;
    Pointer hovering; // a mouse without a button held
    Ref<Selectable> selected;
    std::vector<Ref<Selectable>> openers; // the latest last
};

} // namespace vorpex
