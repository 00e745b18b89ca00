// What the world keeps from frame to frame. For the sources of this folder only.
#pragma once

#include "platform/base/Log.h"
#include "platform/base/OrderedMap.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <deque>
#include <exception>

namespace vorpex
{

struct World::Data {
    std::vector<std::unique_ptr<SceneObject>> roots;
    OrderedMap<std::string, std::vector<Ref<SceneObject>>> scenes; // by name: their root objects

    // Destroyed things stay in memory until the end of the frame, since their code may still be running.
    std::vector<std::unique_ptr<SceneObject>> deadObjects;
    std::vector<std::unique_ptr<Component>> deadComponents;

    std::vector<Component*> waitingForStart;
    std::vector<Component*> frameList;
    std::vector<Component*> fixedList;

    struct Routine {
        Ref<SceneObject> host;
        std::function<bool()> step;
    };
    std::vector<Routine> routines;
    struct LateDestruction {
        Ref<SceneObject> object;
        double gameTime;
    };
    std::vector<LateDestruction> lateDestructions;

    // Deques, because a listener may add another during its call and the running one must not move.
    std::deque<Listener<>> beforeFrames;
    std::deque<Listener<>> afterFrames;
    double fixedRest = 0;
};

/// Logs an exception that is being handled.
void LogCurrentException(std::string_view what);

/// Calls one of a component's callbacks; an exception is logged with its name and place.
template <class Callback> void GuardedCall(const Component& component, const char* name, Callback&& callback)
{
    try {
        callback();
    } catch (...) {
        LogCurrentException(std::string(name) + " of " + ComponentTypes::NameOf(component) + " on \"" +
                            component.Object().FullPath() + "\"");
    }
}

} // namespace vorpex
