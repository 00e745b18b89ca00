/*
 * Puts an instance of one template into the current world and arranges for it to be seen. An
 * object with a rect transform has its first layout switched on if it draws nothing, then the
 * scene "Stage" is loaded and the object moves below its "Canvas". Any other object gets a camera
 * fitted to its renderers, unless it brings one, even an inactive one.
 */
#include "platform/program/TemplateShow.h"

#include "platform/draw/Camera.h"
#include "platform/draw/Renderer.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"

#include <algorithm>

namespace vorpex
{
namespace
{

/// Everything that the renderers below an object cover.
Rect BoundsOf(const SceneObject& object)
{
    Rect bounds;
    for (const Renderer* renderer : object.GetComponentsInChildren<Renderer>()) {
        const Rect own = renderer->WorldBounds();
        // An empty rectangle counts as nothing drawn, so the first real one replaces it instead of
        // being joined with it.
        if (own != Rect{})
            bounds = bounds == Rect{} ? own : bounds.Joined(own);
    }
    return bounds;
}

void AddCameraFor(const SceneObject& object)
{
    const Rect bounds = BoundsOf(object);
    SceneObject& stand = SceneObject::Create("Camera");
    stand.GetTransform().SetPosition({bounds.Center(), 0});
    Camera& camera = stand.AddComponent<Camera>();
    camera.background = {0.35f, 0.4f, 0.5f, 1};
    constexpr float MARGIN = 1.1f;
    // Bounds 4 wide and 2 high at aspect 1.6 need a height of 4 / 1.6 = 2.5, so the size is 2.5 /
    // 2 * 1.1 = 1.375. The 0.1 keeps it above zero when nothing is drawn.
    camera.size = std::max({bounds.height, bounds.width / camera.Aspect(), 0.1f}) / 2 * MARGIN;
}

/// A popup's layouts are switched off until its controller chooses one.
void ShowFirstLayout(const SceneObject& object)
{
    if (!object.GetComponentsInChildren<Renderer>().empty())
        return;
    for (const Ref<SceneObject>& child : object.Children())
        if (!child->IsSwitchedOn())
            return child->SetActive(true);
}

} // namespace

bool ShowTemplate(const std::string& path)
{
    const auto shown = AssetLibrary::Shared().Load<Template>(path);
    if (!shown)
        return false;
    SceneObject& object = shown->Instantiate();
    if (!object.GetRectTransform() &&
        !object.GetComponentInChildren<Camera>(SceneObject::Inactive::Include)) {
        AddCameraFor(object);
        return true;
    }
    if (!object.GetRectTransform())
        return true;
    ShowFirstLayout(object);
    World& world = World::Current();
    if (!world.LoadScene("Stage"))
        return false;
    for (SceneObject* root : world.Roots())
        if (root->Name() == "Canvas" && root != &object)
            object.SetParent(root, SceneObject::Pose::KeepLocal);
    return true;
}

} // namespace vorpex
