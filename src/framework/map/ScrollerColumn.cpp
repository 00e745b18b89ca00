/*
 * Maps items to elements and elements to heights without storing the column. The index arithmetic
 * skips whole cycles by division and walks only the last one, while Above, Below and Around step
 * from a known placement to its neighbours.
 */
#include "framework/map/ScrollerColumn.h"

#include <algorithm>
#include <stdexcept>

namespace vorpex
{

ScrollerColumn::ScrollerColumn(std::vector<ScrollerElementShape> argShapes) : shapes(std::move(argShapes))
{
    if (shapes.size() < 2)
        throw std::invalid_argument("A scroller needs a starting element and at least one that repeats.");
    // This also keeps itemsInCycle above 0, which ElementOf divides by.
    if (std::ranges::any_of(shapes, [](const ScrollerElementShape& shape) { return shape.itemCount < 1; }))
        throw std::invalid_argument("Each element of a scroller needs at least one item.");
    for (int shape = 1; shape <= CycleLength(); ++shape)
        itemsInCycle += shapes[shape].itemCount;
}

void ScrollerColumn::EndAtItem(int item)
{
    // ElementOf caps its result at the old last element, so that one goes first.
    lastElement.reset();
    lastElement = ElementOf(item);
}

int ScrollerColumn::ShapeIndexOf(int element) const
{
    return element <= 0 ? 0 : 1 + (element - 1) % CycleLength();
}

int ScrollerColumn::FirstItemOf(int element) const
{
    if (element <= 0)
        return 0;
    int item = (element - 1) / CycleLength() * itemsInCycle;
    for (int shape = 0; shape < ShapeIndexOf(element); ++shape)
        item += shapes[shape].itemCount;
    return item;
}

int ScrollerColumn::ElementOf(int item) const
{
    const int afterStart = item - shapes.front().itemCount;
    if (afterStart < 0)
        return 0;
    // With item counts 5, 3 and 4, item 13 is 8 past the start: one cycle of 7 leads to element 3,
    // and the rest of 1 fits there.
    int element = 1 + afterStart / itemsInCycle * CycleLength();
    for (int rest = afterStart % itemsInCycle; rest >= ShapeOf(element).itemCount; ++element)
        rest -= ShapeOf(element).itemCount;
    return std::min(element, lastElement.value_or(element));
}

ScrollerColumn::Placement ScrollerColumn::Above(Placement element) const
{
    return {element.index + 1, element.y + ShapeOf(element.index).distanceToNext};
}

ScrollerColumn::Placement ScrollerColumn::Below(Placement element) const
{
    // The distance belongs to the lower of the two elements.
    return {element.index - 1, element.y - ShapeOf(element.index - 1).distanceToNext};
}

std::vector<ScrollerColumn::Placement> ScrollerColumn::Around(Placement element, int count) const
{
    // Near the start the neighbours reach down to element 0.
    const int wanted = element.index + count / 2;
    // With count 5, element 1 gets 0 to 4 and element 10 gets 8 to 12. The max keeps element 1 in
    // the result when count is 1.
    int highest = wanted <= count ? std::max(count - 1, element.index) : wanted;
    highest = std::min(highest, lastElement.value_or(highest));
    const int lowest = std::max(highest - count + 1, 0);

    while (element.index > lowest)
        element = Below(element);
    std::vector<Placement> placements;
    for (; element.index <= highest; element = Above(element))
        placements.push_back(element);
    return placements;
}

} // namespace vorpex
