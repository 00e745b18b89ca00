/*
 * Walks a tree of scene objects depth first and lets their enabled renderers add to a draw list,
 * once before the children and once after them.
 */
#include "platform/draw/Renderer.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

void Renderer::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, sortingOrder);
}

void DrawSubtree(SceneObject& object, DrawList& list)
{
    if (!object.IsSwitchedOn())
        return;
    bool drawsItsSubtree = false;
    for (const auto& component : object.Components()) {
        auto* renderer = dynamic_cast<Renderer*>(component.get());
        if (!renderer || !renderer->IsEnabled())
            continue;
        renderer->Draw(list);
        drawsItsSubtree |= renderer->DrawsItsSubtree();
    }
    // One renderer that draws its own subtree is enough to skip the children here; otherwise they
    // would be drawn twice.
    for (std::size_t i = 0; !drawsItsSubtree && i < object.ChildCount(); ++i)
        DrawSubtree(object.Child(i), list);
    // This runs even when the children were skipped, so whatever Draw opened gets closed.
    for (const auto& component : object.Components())
        if (auto* renderer = dynamic_cast<Renderer*>(component.get()); renderer && renderer->IsEnabled())
            renderer->DrawAfterChildren(list);
}

} // namespace vorpex
