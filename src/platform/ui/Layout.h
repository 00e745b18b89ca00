// The layout system: how rectangles ask for sizes, who assigns them, and when.
#pragma once

#include "platform/base/EnumNames.h"
#include "platform/scene/Transform.h"

namespace vorpex
{

using Axis = RectTransform::Axis;
VORPEX_ENUM_NAMES(Axis, Horizontal, Vertical);

inline float Along(Vector2 v, Axis axis)
{
    return axis == Axis::Horizontal ? v.x : v.y;
}

/// Requested sizes along one axis, in canvas units. A negative value means "not specified".
struct SizeWish {
    float minimum = -1;
    float preferred = -1;
    float flexible = -1; // its share of what is left over
};

/// Implemented by components that know how large they should be: texts, groups, LayoutElement.
class LayoutSource
{
public:
    virtual ~LayoutSource() = default;
    /// The vertical wish is asked after the width has been set: texts wrap first.
    virtual SizeWish GetSizeWish(Axis axis) const = 0;
    /// Among an object's sources that specify a size, the highest priority wins, then the largest value.
    virtual int LayoutPriority() const { return 0; }
};

/// Implemented by components that set sizes and places: of their children (groups) or of themselves
/// (fitters).
class LayoutController
{
public:
    virtual ~LayoutController() = default;
    enum class Target { Children, Self };
    virtual Target LayoutTarget() const { return Target::Children; }
    virtual void Arrange(Axis axis) = 0;
};

/// Pending layouts are brought up to date when somebody reads a rectangle or when the frame is drawn,
/// whichever comes first; an idle interface lays out nothing.
class Layout
{
public:
    /// Something that matters for the size or place of this rectangle has changed.
    static void MarkForRebuild(RectTransform& rectangle);
    /// Applies the size that a fitter has found. If a surrounding group has just assumed a different size,
    /// that group is arranged again.
    static void FitSize(RectTransform& rectangle, Axis axis, float size, Vector2& lastFit);
    /// Lays out this rectangle and all below it at once, marked or not.
    static void RebuildNow(RectTransform& rectangle);
    /// Brings all canvases and pending layouts up to date.
    static void Update();

    /// All sources of the object taken together; minimum and preferred are at least 0, preferred >= minimum.
    static SizeWish WishOf(const RectTransform& rectangle, Axis axis);

    /// Anchors a rectangle to its parent's left or top edge, this far from it.
    static void Place(RectTransform& child, Axis axis, float start, float size);

    /// For tests and benchmarks: rectangles arranged since the start.
    static long ArrangeCount();
};

} // namespace vorpex
