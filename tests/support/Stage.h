#pragma once

#include "platform/device/Input.h"
#include "platform/device/Screen.h"
#include "platform/draw/Camera.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/Layout.h"
#include "support/AssetFolder.h"

#include <string>
#include <string_view>

namespace vorpex
{

/// A world with an interface, played frame by frame with scripted touches. Interface objects stand on layer
/// 5, seen by a camera of their own above the world's.
class Stage
{
public:
    explicit Stage(const Screen::Facts& facts = {});
    virtual ~Stage();
    static constexpr int INTERFACE_LAYER = 5;

    World world;
    Ref<Camera> worldCamera;
    Ref<Camera> interfaceCamera;
    Ref<Canvas> canvas;
    Ref<EventSystem> events;

    /// For a scene that brings its own cameras, canvas and events.
    void SwitchOffOwnObjects();

    /// A new interface object. The rectangle is in the parent's units, from its lower left corner.
    SceneObject& AddBox(std::string name, const Rect& place, SceneObject* parent = nullptr);

    /// Objects written as in a template file, below the canvas.
    SceneObject& Make(const std::string& json);

    void Frames(int count = 1, float seconds = 1.0f / 60);
    void Seconds(float seconds) { Frames(static_cast<int>(seconds * 60)); }

    /// Each takes one frame.
    void Press(Vector2 pixels, int finger = 0) { PlayTouch(finger, TouchPhase::Began, pixels); }
    void Move(Vector2 pixels, int finger = 0) { PlayTouch(finger, TouchPhase::Moved, pixels); }
    void Release(Vector2 pixels, int finger = 0) { PlayTouch(finger, TouchPhase::Ended, pixels); }

    void Tap(Vector2 pixels, int finger = 0);
    void Tap(const SceneObject& object) { Tap(MiddleOf(object)); }
    void Drag(Vector2 from, Vector2 to, int frames = 5);
    void Key(std::string_view key);
    void Type(std::string_view text);

    /// On the screen, in pixels.
    Vector2 MiddleOf(const SceneObject& object) const;

protected:
    /// For stages that somebody watches.
    virtual void ShowFrame() {}

private:
    AssetFolder assets{AssetFolder::Others::Visible};

    void PlayTouch(int finger, TouchPhase phase, Vector2 pixels);
};

} // namespace vorpex
