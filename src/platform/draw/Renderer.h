// Base of everything visible, in the world and in the interface.
#pragma once

#include "platform/base/Geometry.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Component.h"

namespace vorpex
{

/// World renderers are drawn by layer and camera, then sorting order, then depth (far first), then hierarchy.
/// Below a canvas, everything is drawn in hierarchy order with its canvas.
class Renderer : public Component
{
public:
    int sortingOrder = 0;

    virtual void Draw(DrawList& list) = 0;
    /// After the object's children, for what Draw opened (clips, alpha).
    virtual void DrawAfterChildren(DrawList&) {}
    /// True for a canvas: it draws its whole subtree itself, so the camera doesn't look below it.
    virtual bool DrawsItsSubtree() const { return false; }
    /// A mask is drawn before everything else of its camera.
    virtual bool IsMask() const { return false; }
    /// Empty when unknown; cameras leave out what lies beyond their view.
    virtual Rect WorldBounds() const { return {}; }

    void Describe(FieldVisitor& fields) override;
};

/// Draws an object's renderers and everything below it in hierarchy order.
void DrawSubtree(SceneObject& object, DrawList& list);

} // namespace vorpex
