/*
 * Looks up objects by name among the active ones and works out where they lie on the screen. The
 * lookups build on FindShown, which answers null, while ShownPart and what uses it throw. The
 * geometry goes through the camera of the object's own canvas, so it holds for any canvas that has
 * one.
 */
#include "support/ShownParts.h"

#include "core/ui/KESUIManager.h"
#include "platform/device/Screen.h"
#include "platform/draw/Camera.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/controls/Selectable.h"

#include <stdexcept>

namespace vorpex
{

SceneObject* FindShown(const SceneObject& root, std::string_view name)
{
    // An inactive object of the same name, or one below an inactive parent, is passed over and the
    // search goes on.
    for (const Transform* place : root.GetComponentsInChildren<Transform>())
        if (place->Object().Name() == name && place->Object().IsActiveInScene())
            return &place->Object();
    return nullptr;
}

SceneObject& ShownPart(const SceneObject& root, std::string_view name)
{
    if (SceneObject* found = FindShown(root, name))
        return *found;
    throw std::runtime_error(root.Name() + " shows no " + std::string(name));
}

std::string ShownText(const SceneObject& root, std::string_view name)
{
    return ShownPart(root, name).GetComponentInChildren<TextLabel>()->Text();
}

SceneObject& TopView()
{
    // The cast leads from the view's interface to the component behind it. It also gives null for
    // a null view, so an empty stack ends in the exception below.
    if (auto* view = dynamic_cast<Component*>(KESUIManager::instance->GetTopDisplayedView()))
        return view->Object();
    throw std::runtime_error("No view is displayed.");
}

Vector2 MiddleOnScreen(const SceneObject& object)
{
    const RectTransform& rectangle = *object.GetRectTransform();
    return Canvas::Of(object)->SeenBy()->WorldToScreen(rectangle.LocalToWorld(rectangle.GetRect().Center()));
}

bool TakesTouchesOnItsFace(const SceneObject& control)
{
    const Rect face = ScreenRectOf(*control.GetRectTransform(), *Canvas::Of(control)->SeenBy());
    for (const Vector2 towards : {Vector2{-1, 0}, Vector2{1, 0}, Vector2{0, -1}, Vector2{0, 1}}) {
        // On a face of 100 by 40 pixels the places lie 45 pixels left and right of the middle and
        // 18 above and below it, just inside the edges.
        const Vector2 place = face.Center() + towards * face.Size() * 0.45f;
        const SceneObject* touched = EventSystem::ObjectAt(place);
        // Comparing the nearest Selectable lets a label or picture inside the control count as the
        // control. A place off the screen fails even if the rest of the face can be touched.
        if (!Rect{0, 0, float(Screen::Width()), float(Screen::Height())}.Contains(place) || !touched ||
            touched->GetComponentInParents<Selectable>() != control.GetComponent<Selectable>())
            return false;
    }
    return true;
}

} // namespace vorpex
