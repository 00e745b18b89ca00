/*
 * Scrolls views to an end or to an item and tells whether an item shows. The resets work on
 * normalized positions, where 1 is the top or the right, and write only on a difference. Going to
 * an item moves the content directly, then limits the result through the normalized position and
 * updates the layout before reading it back. Both item functions expect the item somewhere below
 * the view.
 */
#include "core/scene/extensions/ScrollRectExtensions.h"

#include "core/containers/KESLogger.h"
#include "core/scene/extensions/RectTransformExtensions.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Layout.h"
#include "platform/ui/controls/ScrollView.h"

#include <limits>

namespace vorpex
{
namespace
{

void Reset(ScrollView& view, Axis axis, float target)
{
    // The threshold is the smallest positive float, so practically every difference leads to a
    // write.
    if (std::abs(view.NormalizedPosition(axis) - target) > std::numeric_limits<float>::denorm_min())
        view.SetNormalizedPosition(axis, target);
}

void Reset(ScrollView& view, Vector2 target)
{
    // Compares both axes as one distance, with a wider tolerance than the single axis version.
    if (Distance(view.NormalizedPosition(), target) > 0.00001f)
        view.SetNormalizedPosition(target);
}

bool IsBelow(const SceneObject& object, const SceneObject& ancestor)
{
    // Starts at the parent, so an object doesn't count as being below itself.
    for (const SceneObject* parent = object.Parent(); parent; parent = parent->Parent())
        if (parent == &ancestor)
            return true;
    return false;
}

} // namespace

namespace ScrollRectExtensions
{

void ResetToTop(ScrollView& scrollRect)
{
    Reset(scrollRect, Axis::Vertical, 1);
}

void ResetToBottom(ScrollView& scrollRect)
{
    Reset(scrollRect, Axis::Vertical, 0);
}

void ResetToLeft(ScrollView& scrollRect)
{
    Reset(scrollRect, Axis::Horizontal, 0);
}

void ResetToRight(ScrollView& scrollRect)
{
    Reset(scrollRect, Axis::Horizontal, 1);
}

void ResetToBeginning(ScrollView& scrollRect)
{
    Reset(scrollRect, SCROLL_RECT_TOP_LEFT);
}

void ResetToEnd(ScrollView& scrollRect)
{
    Reset(scrollRect, SCROLL_RECT_BOTTOM_RIGHT);
}

Vector2 AutoPositionToItem(ScrollView& scrollRect, const RectTransform& targetItem, Vector2 offset,
                           Place place)
{
    const SceneObject& view = scrollRect.Object();
    const SceneObject& item = targetItem.Object();
    if (&view == &item) {
        KESLogger::LogError(Format(
            "You can not auto position the scroll rect to itself!\nScroll Rect: {0}\nTarget Item:D {1}",
            view.Name(), item.Name()));
        return {};
    }
    // Only logged: the positioning still goes ahead for an item from elsewhere.
    if (!IsBelow(item, view))
        KESLogger::LogError(
            Format("You can not auto position the scroll rect ({0}) to an item ({1}) that is not a child of "
                   "the scroll rect.",
                   view.Name(), item.Name()));

    RectTransform& content = *scrollRect.content;
    const Transform& space = scrollRect.GetTransform();
    // Both points are brought into the view's local space, so their difference can serve as a
    // local shift. The offset is added before the conversion, as it is in world units.
    const Vector2 contentPosition = space.WorldToLocal(content.Position()).XY();
    const Vector2 itemPosition = space.WorldToLocal(targetItem.Position() + Vector3(offset)).XY();
    const Vector2 size = place == Place::Centered ? scrollRect.Viewport().Size() : targetItem.Size();
    // With the content at y 0, the item at -300 and an item height of 100, y becomes 0 + 300 - 50
    // = 250.
    Vector2 position = contentPosition - itemPosition - size * 0.5f;
    // A view that scrolls along one axis must not be shifted along the other.
    if (scrollRect.vertical && !scrollRect.horizontal)
        position.x = 0;
    if (scrollRect.horizontal && !scrollRect.vertical)
        position.y = 0;
    content.SetAnchoredPosition(position);

    // The computed place may lie past the ends, for instance for the last item. Clamping pulls it
    // back, except where movement is unrestricted.
    if (scrollRect.movement != ScrollView::Movement::Unrestricted) {
        const Vector2 normalized = scrollRect.NormalizedPosition();
        scrollRect.SetNormalizedPosition({Clamp01(normalized.x), Clamp01(normalized.y)});
    }
    // The position is read after the update, so the answer includes the clamping.
    Layout::Update();
    return content.AnchoredPosition();
}

bool isItemVisible(const ScrollView& scrollRect, const RectTransform& targetItem)
{
    const SceneObject& view = scrollRect.Object();
    const SceneObject& item = targetItem.Object();
    if (&view == &item) {
        LogWarning(Format("Scroll rect checking visibility of itself!\nScroll Rect: {0}\nTarget Item:D {1}",
                          view.Name(), item.Name()));
        // The view itself counts as visible, with no more than a warning.
        return true;
    }
    if (!IsBelow(item, view)) {
        KESLogger::LogError(
            Format("You can not check for visibility of an item ({0}) that is not a child of the scroll rect "
                   "({1}).",
                   item.Name(), view.Name()));
        return false;
    }
    // Tests against the view's own rectangle, not its viewport. Both sides use the y-up
    // convention, which the overlap needs.
    const RectTransform& window = scrollRect.GetRectTransform();
    return RectTransformExtensions::GetWorldSpaceRect(targetItem)
        .Overlaps(RectTransformExtensions::GetWorldSpaceRect(window));
}

} // namespace ScrollRectExtensions
} // namespace vorpex
