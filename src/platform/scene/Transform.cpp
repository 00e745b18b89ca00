/*
 * Keeps poses lazily: setters store local values and mark cached world matrices outdated down the
 * tree, and a read rebuilds them through the parents. Rectangles derive their local place from
 * anchors in the parent's rectangle, while size changes are pushed down to stretched children at
 * once. Reads that depend on layout settle pending layout first, through a hook that may itself
 * read and write transforms.
 */
#include "platform/scene/Transform.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/WorldData.h"

namespace vorpex
{

void Transform::ResolveLayout()
{
    // The hook reads sizes and positions itself; without this flag such a read could start layout
    // again inside itself.
    static bool isResolving = false;
    if (isResolving)
        return;
    // The destructor resets the flag even if the hook throws; otherwise layout would never run
    // again.
    struct Resolving {
        Resolving() { isResolving = true; }
        ~Resolving() { isResolving = false; }
    } resolving;
    // Cleared before the hook runs, so a request made during layout stays pending for the next
    // read.
    isLayoutPending = false;
    if (layoutHooks.resolve)
        layoutHooks.resolve();
}

Vector3 Transform::LocalPosition() const
{
    SettleLayout();
    return ComputeLocalPosition();
}

void Transform::SetLocalPosition(Vector3 argPosition)
{
    position = argPosition;
    MarkMoved();
}

void Transform::SetLocalRotation(float degrees)
{
    rotation = degrees;
    MarkMoved();
}

void Transform::SetLocalScale(Vector3 argScale)
{
    scale = argScale;
    MarkMoved();
}

Transform* Transform::Parent() const
{
    const SceneObject* parent = Object().Parent();
    return parent ? &parent->GetTransform() : nullptr;
}

const Affine2D& Transform::WorldMatrix() const
{
    // Must come before the isCurrent check, since layout may move this object and outdate the
    // cached matrix.
    SettleLayout();
    if (isCurrent)
        return worldMatrix;
    const Vector3 place = ComputeLocalPosition();
    worldMatrix = Affine2D::FromPose(place.XY(), rotation, scale.XY());
    depth = place.z;
    if (const Transform* parent = Parent()) {
        // This call also refreshes the parent's depth, which the next line adds: local z 2 under a
        // parent at depth 3 gives 5.
        worldMatrix = parent->WorldMatrix() * worldMatrix;
        depth += parent->depth;
    }
    isCurrent = true;
    return worldMatrix;
}

float Transform::Depth() const
{
    // Called for its side effect of bringing depth up to date.
    WorldMatrix();
    return depth;
}

Vector3 Transform::Position() const
{
    const Affine2D& world = WorldMatrix();
    return {world.tx, world.ty, depth};
}

void Transform::SetPosition(Vector3 world)
{
    const Transform* parent = Parent();
    // The setter is virtual, so a rectangle turns the local place into an anchored position.
    SetLocalPosition(parent ? parent->WorldToLocal(world) : world);
}

float Transform::Rotation() const
{
    const Transform* parent = Parent();
    if (!parent)
        return rotation;
    // A negative determinant means the parent's space is mirrored, where a local turn appears
    // reversed: parent 30 and local 10 give 20, not 40.
    const bool isMirrored = parent->WorldMatrix().Determinant() < 0;
    return parent->Rotation() + (isMirrored ? -rotation : rotation);
}

void Transform::SetRotation(float degrees)
{
    const Transform* parent = Parent();
    if (!parent)
        return SetLocalRotation(degrees);
    const bool isMirrored = parent->WorldMatrix().Determinant() < 0;
    // Inverse of Rotation(): to reach 20 under a mirrored parent at 30, turn is -10 and the local
    // rotation becomes 10.
    const float turn = degrees - parent->Rotation();
    SetLocalRotation(isMirrored ? -turn : turn);
}

Vector3 Transform::WorldScale() const
{
    Vector3 product = scale;
    // Multiplies axis by axis and ignores rotations between the levels.
    for (const Transform* parent = Parent(); parent; parent = parent->Parent())
        product = {product.x * parent->scale.x, product.y * parent->scale.y, product.z * parent->scale.z};
    return product;
}

Vector3 Transform::LocalToWorld(Vector3 local) const
{
    // Braces evaluate left to right, so WorldMatrix() has refreshed depth before it is read.
    return {WorldMatrix().Point(local.XY()), local.z + depth};
}

Vector3 Transform::WorldToLocal(Vector3 world) const
{
    return {WorldMatrix().Inverse().Point(world.XY()), world.z - depth};
}

void Transform::MarkMoved()
{
    // Who is current has current parents, so nothing below an outdated pose needs a visit.
    if (!isCurrent)
        return;
    // Repeated moves between two reads walk the subtree only once, as later calls return above.
    isCurrent = false;
    for (const auto& child : Object().children)
        child->GetTransform().MarkMoved();
}

void Transform::Describe(FieldVisitor& fields)
{
    // Fields are visited directly, bypassing the setters, so the cache has to be outdated by hand.
    VORPEX_FIELDS(fields, position, rotation, scale);
    MarkMoved();
}

void RectTransform::SetAnchors(Vector2 min, Vector2 max)
{
    anchorMin = min;
    anchorMax = max;
    FollowChange();
}

void RectTransform::SetPivot(Vector2 argPivot)
{
    pivot = argPivot;
    // The pivot doesn't enter the size, but it shifts the rectangle's origin, so this transform
    // and its descendants must be recomputed.
    FollowChange();
}

Vector2 RectTransform::AnchoredPosition() const
{
    SettleLayout();
    return anchoredPosition;
}

void RectTransform::SetAnchoredPosition(Vector2 argPosition)
{
    anchoredPosition = argPosition;
    // The size doesn't depend on the position, so no resize pass is needed.
    MarkMoved();
}

Vector2 RectTransform::SizeDelta() const
{
    SettleLayout();
    return sizeDelta;
}

void RectTransform::SetSizeDelta(Vector2 argSize)
{
    sizeDelta = argSize;
    FollowChange();
}

Vector2 RectTransform::OffsetMin() const
{
    SettleLayout();
    return anchoredPosition - sizeDelta * pivot;
}

Vector2 RectTransform::OffsetMax() const
{
    SettleLayout();
    return anchoredPosition + sizeDelta * (Vector2{1, 1} - pivot);
}

void RectTransform::SetOffsetMin(Vector2 offset)
{
    // Moves the lower left corner and keeps the upper right one. With pivot 0.5, position 10 and
    // size delta 100, going from -40 to -60 gives growth 20, delta 120 and position 0; the upper
    // offset stays 60.
    const Vector2 growth = OffsetMin() - offset;
    sizeDelta += growth;
    anchoredPosition -= growth * (Vector2{1, 1} - pivot);
    FollowChange();
}

void RectTransform::SetOffsetMax(Vector2 offset)
{
    // Mirror case of SetOffsetMin: the position moves by the pivot's share of the growth, which
    // leaves the lower left corner in place.
    const Vector2 growth = offset - OffsetMax();
    sizeDelta += growth;
    anchoredPosition += growth * pivot;
    FollowChange();
}

Rect RectTransform::GetRect() const
{
    SettleLayout();
    return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

void RectTransform::SetSizeAlong(Axis axis, float argSize)
{
    // The difference below is taken from size, which may be outdated while layout is pending.
    SettleLayout();
    // Adding the difference leaves the anchors' part alone: in a parent 400 wide with anchors 0 to
    // 1 and delta -20, the width is 380; asking for 300 makes the delta -100.
    if (axis == Axis::Horizontal)
        sizeDelta.x += argSize - size.x;
    else
        sizeDelta.y += argSize - size.y;
    FollowChange();
}

void RectTransform::Stretch()
{
    anchorMin = {0, 0};
    anchorMax = {1, 1};
    anchoredPosition = {};
    sizeDelta = {};
    FollowChange();
}

std::array<Vector2, 4> RectTransform::WorldCorners() const
{
    const Rect rect = GetRect();
    const Affine2D& world = WorldMatrix();
    const Vector2 min = rect.Min();
    const Vector2 max = rect.Max();
    return {world.Point(min), world.Point({min.x, max.y}), world.Point(max), world.Point({max.x, min.y})};
}

void RectTransform::SetLocalPosition(Vector3 argPosition)
{
    // AnchorPoint() depends on the parent's size, so layout has to settle before the place is
    // converted.
    SettleLayout();
    // Only z is used from here; ComputeLocalPosition() takes x and y from the anchors.
    position = argPosition;
    SetAnchoredPosition(argPosition.XY() - AnchorPoint());
}

Vector3 RectTransform::ComputeLocalPosition() const
{
    return {AnchorPoint() + anchoredPosition, position.z};
}

Rect RectTransform::ParentRect() const
{
    const SceneObject* parent = Object().Parent();
    const RectTransform* rect = parent ? parent->GetRectTransform() : nullptr;
    // Reads the fields without settling layout, since UpdateSize() needs them in the middle of a
    // change.
    return rect ? Rect{-rect->pivot.x * rect->size.x, -rect->pivot.y * rect->size.y, rect->size.x,
                       rect->size.y}
                : Rect{};
}

Vector2 RectTransform::AnchorPoint() const
{
    const Rect parent = ParentRect();
    // The reference point lies between the anchors at the pivot's share: anchors 0 to 1 and pivot
    // 0.25 in a parent 400 wide with a centred pivot give -200 + 100 = -100.
    const Vector2 anchor = anchorMin + (anchorMax - anchorMin) * pivot;
    return parent.Min() + parent.Size() * anchor;
}

void RectTransform::FollowParentRect()
{
    // With equal anchors the size is sizeDelta alone, whatever the parent's size.
    if (anchorMin != anchorMax)
        FollowChange();
}

void RectTransform::FollowChange()
{
    MarkMoved();
    std::vector<RectTransform*> resized;
    // All sizes are final before the first callback, so no callback sees a half-updated tree.
    UpdateSize(resized);
    for (RectTransform* rect : resized)
        if (layoutHooks.noticeNewSize && rect->Object().IsActiveInScene())
            layoutHooks.noticeNewSize(*rect);
    for (const RectTransform* rect : resized) {
        // By index, since the callbacks may add components.
        const auto& components = rect->Object().components;
        for (std::size_t i = 0; i < components.size(); ++i) {
            Component& component = *components[i];
            if (component.isEnabledInScene)
                GuardedCall(component, "OnRectChanged", [&component] { component.OnRectChanged(); });
        }
    }
}

void RectTransform::UpdateSize(std::vector<RectTransform*>& resized)
{
    // Anchors 0.25 to 0.75 in a parent 400 wide with delta 10 give 210.
    const Vector2 newSize = ParentRect().Size() * (anchorMax - anchorMin) + sizeDelta;
    // Children's sizes depend on the parent only through its size, so an unchanged one ends the
    // descent.
    if (newSize == size)
        return;
    size = newSize;
    // Parents enter the list before their children, and are notified in that order.
    resized.push_back(this);
    for (const auto& child : Object().children)
        if (RectTransform* rect = child->GetRectTransform(); rect && rect->anchorMin != rect->anchorMax)
            rect->UpdateSize(resized);
}

void RectTransform::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, anchorMin, anchorMax, pivot, anchoredPosition, sizeDelta);
    // Only z is visited, under its own name, because x and y follow from the anchors.
    fields("depth", position.z);
    VORPEX_FIELDS(fields, rotation, scale);
    FollowChange();
}

} // namespace vorpex
