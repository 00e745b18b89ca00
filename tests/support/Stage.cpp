/*
 * Builds a small world with two cameras, a canvas and an event system, and turns scripted input
 * into frames. Gestures are made of single touch phases, and PlayTouch posts each one and then
 * runs a frame, so the world sees every phase in a frame of its own. Screen and Input are shared
 * by the whole program: the constructor sets them before it creates any object, and the destructor
 * resets them for the next test.
 */
#include "support/Stage.h"

namespace vorpex
{

Stage::Stage(const Screen::Facts& facts)
{
    Screen::Set(facts);
    Input::Reset();
    worldCamera = SceneObject::Create("World camera").AddComponent<Camera>();
    // Layer 0 alone. The interface on layer 5 has the mask 32 below, so neither camera draws the
    // other's objects.
    worldCamera->layerMask = 1;

    interfaceCamera = SceneObject::Create("Interface camera").AddComponent<Camera>();
    interfaceCamera->order = 10;
    interfaceCamera->layerMask = 1u << INTERFACE_LAYER;
    // Clearing would wipe out the world's picture beneath the interface.
    interfaceCamera->clearMode = Camera::ClearMode::Nothing;

    SceneObject& root = SceneObject::Create("Interface", nullptr, SceneObject::Space::Interface);
    root.SetLayer(INTERFACE_LAYER);
    canvas = root.AddComponent<Canvas>();
    events = SceneObject::Create("Events").AddComponent<EventSystem>();
}

Stage::~Stage()
{
    Input::Reset();
    Screen::Set({});
}

void Stage::SwitchOffOwnObjects()
{
    for (SceneObject* object :
         {&canvas->Object(), &interfaceCamera->Object(), &worldCamera->Object(), &events->Object()})
        object->SetActive(false);
}

SceneObject& Stage::AddBox(std::string name, const Rect& place, SceneObject* parent)
{
    SceneObject& box = SceneObject::Create(std::move(name), parent ? parent : &canvas->Object(),
                                           SceneObject::Space::Interface);
    RectTransform& rectangle = *box.GetRectTransform();
    // With anchors and pivot in the lower left corner, position and size are the rectangle's own
    // numbers: {10, 20, 30, 40} lies at (10, 20) and is 30 wide and 40 high.
    rectangle.SetAnchors({0, 0}, {0, 0});
    rectangle.SetPivot({0, 0});
    rectangle.SetAnchoredPosition(place.Min());
    rectangle.SetSizeDelta(place.Size());
    return box;
}

SceneObject& Stage::Make(const std::string& json)
{
    // Each call writes to the same path, so a template kept from an earlier call has to go before
    // the new text is loaded.
    AssetLibrary::Shared().DropUnused();
    assets.Write("templates/Stage.json", json);
    const auto found = AssetLibrary::Shared().Load<Template>("Stage");
    if (!found)
        throw std::runtime_error("The test's template is broken; the log tells why.");
    return found->Instantiate(&canvas->Object());
}

// ShowFrame follows each step, so an override finds the world as that step has left it.
void Stage::Frames(int count, float seconds)
{
    for (int i = 0; i < count; ++i) {
        Input::BeginFrame();
        world.Step(seconds);
        ShowFrame();
    }
}

void Stage::Tap(Vector2 pixels, int finger)
{
    Press(pixels, finger);
    Release(pixels, finger);
}

void Stage::Drag(Vector2 from, Vector2 to, int frames)
{
    Press(from);
    // From x = 0 to 100 in 5 frames the finger moves to 20, 40, 60, 80 and 100. The last move
    // reaches the goal before the release; with press and release the drag takes seven frames.
    // With `frames` at 0 there is no move at all.
    for (int i = 1; i <= frames; ++i)
        Move(Lerp(from, to, static_cast<float>(i) / static_cast<float>(frames)));
    Release(to);
}

void Stage::Key(std::string_view key)
{
    Input::PostKey(key, true);
    Frames();
    Input::PostKey(key, false);
    Frames();
}

void Stage::Type(std::string_view text)
{
    Input::PostText(text);
    Frames();
}

Vector2 Stage::MiddleOf(const SceneObject& object) const
{
    // Objects with a rectangle are taken for interface and seen by its camera, all others by the
    // world's.
    if (const RectTransform* rectangle = object.GetRectTransform())
        return interfaceCamera->WorldToScreen(rectangle->LocalToWorld(rectangle->GetRect().Center()));
    return worldCamera->WorldToScreen(object.GetTransform().Position());
}

void Stage::PlayTouch(int finger, TouchPhase phase, Vector2 pixels)
{
    Input::PostTouch(finger, phase, pixels);
    Frames();
}

} // namespace vorpex
