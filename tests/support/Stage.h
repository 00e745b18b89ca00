// A world with an interface, played frame by frame with scripted touches.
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

/// Interface objects stand on layer 5, seen by a camera of their own above the world's.
class Stage
{
public:
    explicit Stage(const Screen::Facts& facts = {})
    {
        Screen::Set(facts);
        Input::Reset();
        worldCamera = SceneObject::Create("World camera").AddComponent<Camera>();
        worldCamera->layerMask = 1;

        interfaceCamera = SceneObject::Create("Interface camera").AddComponent<Camera>();
        interfaceCamera->order = 10;
        interfaceCamera->layerMask = 1u << interfaceLayer;
        interfaceCamera->clearMode = Camera::ClearMode::Nothing;

        SceneObject& root = SceneObject::Create("Interface", nullptr, SceneObject::Space::Interface);
        root.SetLayer(interfaceLayer);
        canvas = root.AddComponent<Canvas>();
        events = SceneObject::Create("Events").AddComponent<EventSystem>();
    }
    virtual ~Stage()
    {
        Input::Reset();
        Screen::Set({});
    }
    static constexpr int interfaceLayer = 5;

    World world;
    Ref<Camera> worldCamera;
    Ref<Camera> interfaceCamera;
    Ref<Canvas> canvas;
    Ref<EventSystem> events;

    /// A new interface object. The rectangle is in the parent's units, from its lower left corner.
    SceneObject& AddBox(std::string name, const Rect& place, SceneObject* parent = nullptr)
    {
        SceneObject& box = SceneObject::Create(std::move(name), parent ? parent : &canvas->Object(),
                                               SceneObject::Space::Interface);
        RectTransform& rectangle = *box.GetRectTransform();
        rectangle.SetAnchors({0, 0}, {0, 0});
        rectangle.SetPivot({0, 0});
        rectangle.SetAnchoredPosition(place.Min());
        rectangle.SetSizeDelta(place.Size());
        return box;
    }

    /// Objects written as in a template file, below the canvas.
    SceneObject& Make(const std::string& json)
    {
        AssetLibrary::Shared().DropUnused();
        assets.Write("templates/Stage.json", json);
        const auto found = AssetLibrary::Shared().Load<Template>("Stage");
        if (!found)
            throw std::runtime_error("The test's template is broken; the log tells why.");
        return found->Instantiate(&canvas->Object());
    }

    void Frames(int count = 1, float seconds = 1.0f / 60)
    {
        for (int i = 0; i < count; ++i) {
            Input::BeginFrame();
            world.Step(seconds);
            ShowFrame();
        }
    }

    /// Each takes one frame.
    void Press(Vector2 pixels, int finger = 0) { PlayTouch(finger, TouchPhase::Began, pixels); }
    void Move(Vector2 pixels, int finger = 0) { PlayTouch(finger, TouchPhase::Moved, pixels); }
    void Release(Vector2 pixels, int finger = 0) { PlayTouch(finger, TouchPhase::Ended, pixels); }

    void Tap(Vector2 pixels, int finger = 0)
    {
        Press(pixels, finger);
        Release(pixels, finger);
    }
    void Tap(const SceneObject& object) { Tap(MiddleOf(object)); }
    void Drag(Vector2 from, Vector2 to, int frames = 5)
    {
        Press(from);
        for (int i = 1; i <= frames; ++i)
            Move(Lerp(from, to, static_cast<float>(i) / static_cast<float>(frames)));
        Release(to);
    }
    void Key(std::string_view key)
    {
        Input::PostKey(key, true);
        Frames();
        Input::PostKey(key, false);
        Frames();
    }
    void Type(std::string_view text)
    {
        Input::PostText(text);
        Frames();
    }

    /// On the screen, in pixels.
    Vector2 MiddleOf(const SceneObject& object) const
    {
        if (const RectTransform* rectangle = object.GetRectTransform())
            return interfaceCamera->WorldToScreen(rectangle->LocalToWorld(rectangle->GetRect().Center()));
        return worldCamera->WorldToScreen(object.GetTransform().Position());
    }

protected:
    /// For stages that somebody watches.
    virtual void ShowFrame() {}

private:
    AssetFolder assets{AssetFolder::Others::Visible};

    void PlayTouch(int finger, TouchPhase phase, Vector2 pixels)
    {
        Input::PostTouch(finger, phase, pixels);
        Frames();
    }
};

} // namespace vorpex
