// Turns the touches of each frame into pointer events.
#pragma once

#include "platform/ui/PointerEvents.h"

#include <map>

namespace vorpex
{

/// One is current at a time: the newest active one. Switching its object off silences the interface and the
/// world's colliders; the back key isn't its business and goes on working.
class EventSystem : public Component
{
public:
    /// Null without an active one.
    static EventSystem* Current();

    int dragThreshold = 15;        // pixels
    bool multiTouchEnabled = true; // off: only the first finger counts

    /// What lies in front at a point: interface before world, cameras drawn later first, later siblings
    /// first. Null when there is nothing.
    SceneObject* ObjectAt(Vector2 screenPoint) const;
    bool IsPointerOverInterface(int pointerId = 0) const;

    /// The control that typed text and navigation keys go to.
    Selectable* Selected() const;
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
        std::vector<Ref<SceneObject>> entered; // from the hit object up to the root
        Ref<SceneObject> clickTarget;
        Ref<SceneObject> dragTarget;
    };
    void ProcessFrame();
    void Press(Pointer& pointer);
    void Move(Pointer& pointer);
    void Release(Pointer& pointer, bool isCancelled);
    void UpdateEntered(Pointer& pointer, SceneObject* hit);
    void UpdateHit(Pointer& pointer);

    std::map<int, Pointer> pointers;
    Ref<Selectable> selected;
};

} // namespace vorpex
