/*
 * Sizes each canvas to its camera's view and draws the objects below it. CurrentView gathers all
 * that the fit depends on, and Fit changes the rectangle only when that differs from the last
 * time. Draw brings the layout up to date, then walks the children depth first, with the alpha of
 * each group pushed before its subtree and popped after it. Enabled canvases stand in one shared
 * list, which FitAll and All go through.
 */
#include "platform/ui/Canvas.h"

#include "platform/device/Screen.h"
#include "platform/draw/DrawList.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "platform/ui/Layout.h"

#include <algorithm>
#include <cmath>
#include <typeinfo>

namespace vorpex
{

VORPEX_COMPONENT(Canvas);
VORPEX_COMPONENT(CanvasScaler);

namespace
{

constexpr float UNITS_OF_SHORT_SIDE = 2048;

std::vector<Canvas*> activeCanvases;

// Finds the object's first enabled group. The type must match exactly, so classes derived from
// CanvasGroup don't count.
const CanvasGroup* GroupOf(const SceneObject& object)
{
    for (const auto& component : object.Components())
        if (typeid(*component) == typeid(CanvasGroup) && component->IsEnabled())
            return static_cast<const CanvasGroup*>(component.get());
    return nullptr;
}

/// Draws an object and everything below it in hierarchy order, faded by the groups on the way.
void DrawInterface(SceneObject& object, DrawList& list)
{
    if (!object.IsSwitchedOn())
        return;
    const CanvasGroup* group = GroupOf(object);
    if (group)
        list.PushAlpha(group->alpha,
                       group->ignoresParentGroups ? DrawList::Blend::Alone : DrawList::Blend::WithOuter);

    const auto forEachRenderer = [&object](auto call) {
        for (const auto& component : object.Components()) {
            auto* renderer = dynamic_cast<Renderer*>(component.get());
            if (!renderer || !renderer->IsEnabled())
                continue;
            try {
                call(*renderer);
            } catch (...) {
                // Rethrows the current exception inside Guarded, which thus receives it along with
                // the object's path. One that left DrawInterface would skip PopAlpha.
                World::Guarded("Drawing \"" + object.FullPath() + "\"", [] { throw; });
            }
        }
    };
    bool hasRenderers = false;
    forEachRenderer([&](Renderer& renderer) {
        hasRenderers = true;
        renderer.Draw(list);
    });
    for (std::size_t i = 0; i < object.ChildCount(); ++i)
        DrawInterface(object.Child(i), list);
    // Runs once the whole subtree is drawn; the flag spares objects without renderers a second
    // search.
    if (hasRenderers)
        forEachRenderer([&](Renderer& renderer) { renderer.DrawAfterChildren(list); });

    if (group)
        list.PopAlpha();
}

} // namespace

Canvas* Canvas::Of(const SceneObject& argObject)
{
    return argObject.GetComponentInParents<Canvas>();
}

void Canvas::FitAll()
{
    // The index stays valid when a canvas switched on meanwhile makes the list grow, and the loop
    // reaches that one too.
    for (std::size_t i = 0; i < activeCanvases.size(); ++i) // fitting may switch others on
        activeCanvases[i]->Fit();
}

std::vector<Canvas*> Canvas::All()
{
    std::vector<Canvas*> canvases = activeCanvases;
    const auto order = [](const Canvas* canvas) {
        const Camera* camera = canvas->SeenBy();
        // The distance is negated to draw far canvases first: 100 comes before 50. Canvases equal
        // in all three keep the order in which they were enabled.
        return std::tuple(camera ? camera->order : 0, canvas->sortingOrder, -canvas->distanceFromCamera);
    };
    std::stable_sort(canvases.begin(), canvases.end(),
                     [&order](const Canvas* a, const Canvas* b) { return order(a) < order(b); });
    return canvases;
}

Camera* Canvas::SeenBy() const
{
    if (camera)
        return camera.Get();
    Camera* last = nullptr;
    for (Camera* candidate : Camera::All())
        if ((candidate->layerMask >> Object().Layer()) & 1)
            last = candidate;
    return last;
}

Canvas::View Canvas::CurrentView() const
{
    View view;
    if (const Camera* seenBy = SeenBy()) {
        view.pixels = {static_cast<float>(seenBy->PixelWidth()), static_cast<float>(seenBy->PixelHeight())};
        view.center = seenBy->GetTransform().Position();
        view.height = seenBy->size * 2;
    } else {
        view.pixels = {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
        // Without a camera, one world unit is one pixel.
        view.height = view.pixels.y;
    }
    view.center.z += distanceFromCamera;
    const auto* scaler = Object().GetComponent<CanvasScaler>();
    // A disabled scaler counts as none; a screen of 1024 by 2048 pixels then has a factor of 0.5.
    view.scaleFactor = scaler && scaler->IsEnabled()
                           ? scaler->ScaleFactorFor(view.pixels)
                           : std::min(view.pixels.x, view.pixels.y) / UNITS_OF_SHORT_SIDE;
    return view;
}

void Canvas::Fit()
{
    const View view = CurrentView();
    // Only a changed view leads to a new fit, so other changes to the rectangle stay until then. A
    // view without pixels would cause a division by zero below.
    if (view == fitted || view.pixels.x <= 0 || view.pixels.y <= 0)
        return;
    fitted = view;
    RectTransform& rectangle = GetRectTransform();
    rectangle.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rectangle.SetPivot({0.5f, 0.5f});
    rectangle.SetSizeDelta(view.pixels / view.scaleFactor);
    // Makes the rectangle as high as the view: 1024 by 2048 pixels at factor 0.5 are 2048 by 4096
    // units, and for a view 10 high the scale is 10 / 2048 * 0.5, which turns 4096 units into 10.
    rectangle.SetLocalScale(view.height / view.pixels.y * view.scaleFactor);
    rectangle.SetPosition(view.center);
}

Vector2 Canvas::Size() const
{
    // Computed from the present view, so it holds even before the next Fit.
    const View view = CurrentView();
    return view.pixels / view.scaleFactor;
}

float Canvas::ScaleFactor() const
{
    return CurrentView().scaleFactor;
}

void Canvas::OnCreated()
{
    World::Current().BeforeFrames(Bind<&Canvas::Fit>(*this));
    World::Current().AfterFrames(Bind<&Layout::Update>());
}

void Canvas::OnEnabled()
{
    activeCanvases.push_back(this);
    Fit();
}

void Canvas::OnDisabled()
{
    std::erase(activeCanvases, this);
}

void Canvas::Draw(DrawList& list)
{
    Layout::Update();
    const CanvasGroup* group = GroupOf(Object());
    // Pushed even without a group, to match the PopAlpha at the end.
    list.PushAlpha(group ? group->alpha : 1, DrawList::Blend::WithOuter);
    // Starts at the children, since DrawInterface on the canvas's own object would find this
    // renderer and call Draw again without end.
    for (std::size_t i = 0; i < Object().ChildCount(); ++i)
        DrawInterface(Object().Child(i), list);
    list.PopAlpha();
}

Rect Canvas::WorldBounds() const
{
    return {}; // it fills its camera's view
}

void Canvas::Describe(FieldVisitor& fields)
{
    Renderer::Describe(fields);
    VORPEX_FIELDS(fields, camera, distanceFromCamera);
}

float CanvasScaler::ScaleFactorFor(Vector2 screenPixels) const
{
    // Between width and height the middle is geometric, so that half and double size weigh the same.
    const float byWidth = std::log2(screenPixels.x / referenceSize.x);
    const float byHeight = std::log2(screenPixels.y / referenceSize.y);
    // Half the reference width gives -1 and double the height 1; a `match` of 0.5 puts them at 0,
    // a factor of 1, where the plain mean of 0.5 and 2 would be 1.25.
    return std::exp2(Lerp(byWidth, byHeight, match));
}

void CanvasScaler::Apply()
{
    // The new factor makes the view differ from the fitted one, so Fit takes effect; unchanged
    // settings cost only the comparison.
    if (auto* canvas = Object().GetComponent<Canvas>())
        canvas->Fit();
}

void CanvasScaler::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, referenceSize, match);
}

} // namespace vorpex
