/*
 * Draws the scene for the active cameras and converts between world, viewport and screen. Render
 * walks the world's objects, collects the renderers that the camera sees, sorts them, has them
 * fill one draw list and hands it to RenderDevice. Enabling and disabling maintain a shared list
 * of cameras, which All sorts when asked and which Main and RenderAll rely on. The oblique shift
 * is no part of WorldToClip, so each user of that matrix adds or removes it separately.
 */
#include "platform/draw/Camera.h"

#include "platform/device/Screen.h"
#include "platform/draw/DrawList.h"
#include "platform/draw/RenderDevice.h"
#include "platform/draw/Renderer.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <typeinfo>
#include <unordered_map>

namespace vorpex
{

VORPEX_COMPONENT(Camera);

namespace
{

// Not owned: cameras take themselves out when disabled or destroyed. New ones go to the end, so
// the order holds only after All().
std::vector<Camera*> activeCameras;

struct Drawable {
    Renderer* renderer;
    int sortingOrder;
    float depth;
    std::size_t place; // in the hierarchy

    // Masks come first, then lower sorting orders, then greater depths, so that nearer things
    // paint over farther ones. With order and depth as pairs: (0, 5), (0, 2), (1, 9). The place
    // differs for each entry, which makes the result definite although std::sort isn't stable.
    bool operator<(const Drawable& o) const
    {
        const bool isMask = renderer->IsMask();
        if (isMask != o.renderer->IsMask())
            return isMask;
        if (sortingOrder != o.sortingOrder)
            return sortingOrder < o.sortingOrder;
        return depth != o.depth ? depth > o.depth : place < o.place;
    }
};

/// Every camera asks this of every component in every frame; dynamic_cast alone took a fifth of a frame.
Renderer* AsRenderer(Component& component)
{
    // Whether a component is a renderer depends on its class alone, so one dynamic_cast per class
    // is enough and the static_cast below is valid for its other objects.
    static std::unordered_map<const std::type_info*, bool> isRenderer;
    const auto [known, isNew] = isRenderer.try_emplace(&typeid(component));
    if (isNew)
        known->second = dynamic_cast<Renderer*>(&component) != nullptr;
    return known->second ? static_cast<Renderer*>(&component) : nullptr;
}

/// Gathers what a camera sees, in hierarchy order.
void Collect(const SceneObject& object, const Camera& camera, const Rect& view, std::vector<Drawable>& found)
{
    // Leaves out the children too.
    if (!object.IsSwitchedOn())
        return;
    // The layer is a bit number: layer 3 is seen when the mask contains 8. A hidden layer hides
    // only this object's own renderers; its children are still visited with their own layers.
    const bool isSeen = (camera.layerMask >> object.Layer()) & 1;
    bool drawsItsSubtree = false;
    for (const auto& component : object.Components()) {
        auto* renderer = AsRenderer(*component);
        if (!renderer || !renderer->IsEnabled())
            continue;
        // Noted before the layer is checked, so a renderer hidden by its layer still keeps its
        // children from being collected singly.
        drawsItsSubtree |= renderer->DrawsItsSubtree();
        if (!isSeen)
            continue;
        const float depth = object.GetTransform().Depth();
        const Rect bounds = renderer->WorldBounds();
        const Vector2 shift = camera.ShiftAt(depth);
        const Rect shown{bounds.x + shift.x, bounds.y + shift.y, bounds.width, bounds.height};
        // Bounds equal to Rect{} skip the overlap test, so such a renderer is collected wherever
        // it is.
        if (bounds == Rect{} || shown.Overlaps(view))
            found.push_back({renderer, renderer->sortingOrder, depth, found.size()});
    }
    for (std::size_t i = 0; !drawsItsSubtree && i < object.ChildCount(); ++i)
        Collect(object.Child(i), camera, view, found);
}

} // namespace

Camera::~Camera()
{
    std::erase(activeCameras, this);
}

void Camera::OnEnabled()
{
    activeCameras.push_back(this);
}

void Camera::OnDisabled()
{
    std::erase(activeCameras, this);
}

int Camera::PixelWidth() const
{
    return target ? target->Width() : Screen::Width();
}

int Camera::PixelHeight() const
{
    return target ? target->Height() : Screen::Height();
}

Affine2D Camera::WorldToClip() const
{
    const Transform& pose = GetTransform();
    // The object's scale is left out, so a scaled parent doesn't zoom the view.
    const Affine2D cameraToWorld = Affine2D::FromPose(pose.Position().XY(), pose.Rotation(), {1, 1});
    // A size of 0 would divide by zero below.
    const float height = size != 0 ? size : 1e-6f;
    // With size 5 and aspect 2, a point 10 units to the right of the camera or 5 above it lands on
    // 1.
    return Affine2D{1 / (height * Aspect()), 0, 0, 1 / height, 0, 0} * cameraToWorld.Inverse();
}

Vector2 Camera::WorldToViewport(Vector3 world) const
{
    // Moves -1..1 to 0..1: the middle of the view, 0, becomes 0.5.
    return (WorldToClip().Point(world.XY() + ShiftAt(world.z)) + Vector2{1, 1}) / 2;
}

Vector3 Camera::ViewportToWorld(Vector2 viewport) const
{
    const float depth = GetTransform().Depth();
    // Undoes WorldToViewport in reverse order. A viewport point has no depth, so the camera's own
    // is used, for the shift as well as for z.
    return {WorldToClip().Inverse().Point(viewport * 2 - Vector2{1, 1}) - ShiftAt(depth), depth};
}

Vector2 Camera::WorldToScreen(Vector3 world) const
{
    return WorldToViewport(world) *
           Vector2{static_cast<float>(PixelWidth()), static_cast<float>(PixelHeight())};
}

Vector3 Camera::ScreenToWorld(Vector2 screen) const
{
    return ViewportToWorld(
        {screen.x / static_cast<float>(PixelWidth()), screen.y / static_cast<float>(PixelHeight())});
}

Rect Camera::VisibleWorld() const
{
    const Affine2D clipToWorld = WorldToClip().Inverse();
    const Vector2 center = clipToWorld.Point({0, 0});
    const Vector2 right = clipToWorld.Direction({1, 0});
    const Vector2 up = clipToWorld.Direction({0, 1});
    // The upright box around a view that may be rotated: half extents of 10 x 5 turned by 90
    // degrees become 5 x 10.
    const Vector2 half{std::abs(right.x) + std::abs(up.x), std::abs(right.y) + std::abs(up.y)};
    return Rect::FromMinMax(center - half, center + half);
}

void Camera::Render()
{
    // Shared by all cameras, so a renderer must not call Render while it draws: that would clear
    // the list being filled.
    static DrawList list; // kept for its memory
    static std::vector<Drawable> drawables;
    static std::vector<SceneObject*> roots;
    list.Clear();
    drawables.clear();
    const Rect view = VisibleWorld();
    World::Current().CollectRoots(roots);
    for (const SceneObject* root : roots)
        Collect(*root, *this, view, drawables);
    std::sort(drawables.begin(), drawables.end());
    for (const Drawable& drawable : drawables) {
        const std::size_t before = list.VertexCount();
        const Vector2 shift = ShiftAt(drawable.depth);
        // Renderers draw at unshifted positions, so the view goes the opposite way. With a shift
        // of (0, 2) they see it 2 lower, and MoveSince then applies the 2 to what they added.
        list.SetView({view.x - shift.x, view.y - shift.y, view.width, view.height});
        try {
            drawable.renderer->Draw(list);
            drawable.renderer->DrawAfterChildren(list);
        } catch (...) {
            // The bare throw hands the caught exception to Guarded, which works only inside this
            // catch block.
            World::Guarded("Drawing " + drawable.renderer->Object().Name(), [] { throw; });
        }
        if (depthShift != Vector2{})
            list.MoveSince(before, shift);
    }
    // Starts again at 0 every 1000 seconds, because a float loses the fine fractions of a second
    // as the number grows.
    const auto seconds = static_cast<float>(std::fmod(World::Current().Time().sinceStart, 1000));
    RenderDevice::Draw(list, {WorldToClip(), target.get(), clearMode, background, seconds});
}

Camera* Camera::Main()
{
    for (Camera* camera : All())
        if (!camera->target)
            return camera;
    return nullptr;
}

// An insertion sort in place: with orders 0, 2, 1 the last is rotated in front of the 2.
// upper_bound puts a camera behind those of equal order, so they keep their sequence.
const std::vector<Camera*>& Camera::All()
{
    // Few, and as a rule in order: each is moved up to its place.
    for (auto camera = activeCameras.begin(); camera != activeCameras.end(); ++camera)
        std::rotate(std::upper_bound(activeCameras.begin(), camera, *camera,
                                     [](const Camera* a, const Camera* b) { return a->order < b->order; }),
                    camera, std::next(camera));
    return activeCameras;
}

void Camera::RenderAll()
{
    static std::vector<Camera*> cameras; // kept for its memory
    // A copy, because drawing may enable or disable cameras and so change activeCameras under the
    // loop.
    cameras = All();
    // Textures come first, so that cameras drawing onto the screen can show this frame's contents.
    for (const bool intoTextures : {true, false})
        for (Camera* camera : cameras)
            if ((camera->target != nullptr) == intoTextures)
                camera->Render();
}

void Camera::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, size, order, layerMask, clearMode, background);
    fields("target", target); // for copies: files have none
}

} // namespace vorpex
