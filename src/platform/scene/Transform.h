// Where an object stands: a 2D pose with a depth, relative to its parent.
#pragma once

#include "platform/base/Geometry.h"
#include "platform/scene/Component.h"

#include <array>

namespace vorpex
{

/// Every object has exactly one. Rotation is about z, in degrees, counter-clockwise. A smaller depth (z) is
/// nearer the viewer. World values reflect a change immediately.
class Transform : public Component
{
public:
    Vector3 LocalPosition() const;
    virtual void SetLocalPosition(Vector3 argPosition);
    float LocalRotation() const { return rotation; }
    void SetLocalRotation(float degrees);
    Vector3 LocalScale() const { return scale; }
    void SetLocalScale(Vector3 argScale);
    void SetLocalScale(float uniform) { SetLocalScale({uniform, uniform, 1}); }

    Vector3 Position() const; // in the world
    void SetPosition(Vector3 argPosition);
    float Rotation() const;
    void SetRotation(float degrees);
    /// Product of all scales up to the root.
    Vector3 WorldScale() const;

    const Affine2D& WorldMatrix() const;
    float Depth() const; // world z
    Vector3 LocalToWorld(Vector3 local) const;
    Vector3 WorldToLocal(Vector3 world) const;

    Transform* Parent() const;

    void Describe(FieldVisitor& fields) override;

    /// Callbacks of the layout system.
    struct LayoutHooks {
        /// Runs all pending layout. Called on the first read of a position or size after RequestLayout; reads
        /// during the call don't trigger it again.
        void (*resolve)();
        /// Called when the rectangle of an active object has changed size.
        void (*noticeNewSize)(RectTransform& rectangle);
    };
    static void SetLayoutHooks(const LayoutHooks& hooks) { layoutHooks = hooks; }
    static void RequestLayout() { isLayoutPending = true; }

protected:
    static void SettleLayout()
    {
        if (isLayoutPending)
            ResolveLayout();
    }
    /// Interface rectangles compute their place from anchors.
    virtual Vector3 ComputeLocalPosition() const { return position; }
    /// Called when the parent, or the parent's rectangle, has changed.
    virtual void FollowParentRect() {}
    /// Invalidates the cached world matrix of this transform and all its descendants.
    void MarkMoved();

    Vector3 position;
    float rotation = 0;
    Vector3 scale{1, 1, 1};

private:
    friend class SceneObject;
    friend class TemplateReader;
    friend class RectTransform;
    static void ResolveLayout();
    static inline bool isLayoutPending = false;
    static constinit inline LayoutHooks layoutHooks{};

    mutable Affine2D worldMatrix;
    mutable float depth = 0;
    mutable bool isCurrent = false;
};

/// The rectangle of an interface object, placed in its parent's rectangle by anchors and offsets.
/// Reading any size or place first lays out what is pending, so it is never stale.
class RectTransform : public Transform
{
public:
    Vector2 AnchorMin() const { return anchorMin; }
    Vector2 AnchorMax() const { return anchorMax; }
    /// Anchored position and size delta stay, so the rectangle moves along.
    void SetAnchors(Vector2 min, Vector2 max);
    Vector2 Pivot() const { return pivot; }
    void SetPivot(Vector2 argPivot);
    /// The pivot's place relative to the anchors' reference point.
    Vector2 AnchoredPosition() const;
    void SetAnchoredPosition(Vector2 argPosition);
    /// Size beyond the distance between the anchors.
    Vector2 SizeDelta() const;
    void SetSizeDelta(Vector2 argSize);
    /// Lower left corner relative to the lower left anchor; upper right relative to the upper right one.
    Vector2 OffsetMin() const;
    Vector2 OffsetMax() const;
    void SetOffsetMin(Vector2 offset);
    void SetOffsetMax(Vector2 offset);

    /// In local space: (0, 0) is the pivot.
    Rect GetRect() const;
    Vector2 Size() const { return GetRect().Size(); }
    enum class Axis { Horizontal, Vertical };
    /// Sets the size, whatever the anchors are.
    void SetSizeAlong(Axis axis, float argSize);
    /// Fills the parent: anchors at its corners, no offsets.
    void Stretch();
    /// Bottom left, top left, top right, bottom right.
    std::array<Vector2, 4> WorldCorners() const;

    void SetLocalPosition(Vector3 argPosition) override;
    void Describe(FieldVisitor& fields) override;

protected:
    Vector3 ComputeLocalPosition() const override;
    void FollowParentRect() override;

private:
    friend class TemplateReader;
    Rect ParentRect() const;
    /// The anchors' reference point in the parent's space.
    Vector2 AnchorPoint() const;
    /// Called after each change. Recomputes the size of this rectangle and of stretched ones below it, then
    /// calls OnRectChanged on those whose size changed.
    void FollowChange();
    void UpdateSize(std::vector<RectTransform*>& resized);

    Vector2 anchorMin{0.5f, 0.5f};
    Vector2 anchorMax{0.5f, 0.5f};
    Vector2 pivot{0.5f, 0.5f};
    Vector2 anchoredPosition;
    Vector2 sizeDelta{100, 100};
    Vector2 size{100, 100}; // up to date unless layout is pending
};

} // namespace vorpex
