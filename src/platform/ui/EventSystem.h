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

    int dragThreshold = 15;        // pixels
    bool multiTouchEnabled = true; // off: while one finger is down, others don't count

    /// What lies in front at a point: cameras drawn later first, interface before world, later siblings
    /// first. Null when there is nothing.
    static SceneObject* ObjectAt(Vector2 screenPoint);
    static bool IsInterfaceAt(Vector2 screenPoint);

    /// The control that typed text goes to.
    Selectable* Selected() const { return selected.Get(); }
    void Select(Selectable* selectable);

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
        Ref<SceneObject> clickTarget;
        bool isDown = false;
    };
    void ProcessFrame();
    void Hover();
    void MoveTo(Pointer& pointer, Vector2 position);
    void Press(Pointer& pointer);
    void Drag(Pointer& pointer);
    void Release(Pointer& pointer, bool isCancelled);

    /// Fingers that are down, by touch. Shared, since a handler may end them all while one is at work.
    std::map<int, std::shared_ptr<Pointer>> pointers;
    Pointer hovering; // a mouse without a button held
    Ref<Selectable> selected;
};

} // namespace vorpex
