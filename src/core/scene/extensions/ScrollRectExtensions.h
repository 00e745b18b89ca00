// Moving scroll views to their ends and to their items.
#pragma once

#include "platform/base/Geometry.h"

namespace vorpex
{

class RectTransform;
class ScrollView;

namespace ScrollRectExtensions
{

inline constexpr Vector2 SCROLL_RECT_TOP_LEFT{0, 1};
inline constexpr Vector2 SCROLL_RECT_BOTTOM_RIGHT{1, 0};

// These leave a view alone that is there already, so that it raises no change event.
void ResetToTop(ScrollView& scrollRect);
void ResetToBottom(ScrollView& scrollRect);
void ResetToLeft(ScrollView& scrollRect);
void ResetToRight(ScrollView& scrollRect);
void ResetToBeginning(ScrollView& scrollRect);
void ResetToEnd(ScrollView& scrollRect);

enum class Place { AtItem, Centered };
/// Brings the item into view and answers the content's new anchored position. The offset is in world units.
Vector2 AutoPositionToItem(ScrollView& scrollRect, const RectTransform& targetItem, Vector2 offset = {},
                           Place place = Place::AtItem);
/// Whether any part of an item shows. Items that only touch the edge don't.
bool isItemVisible(const ScrollView& scrollRect, const RectTransform& targetItem);

} // namespace ScrollRectExtensions
} // namespace vorpex
