// The arithmetic of a long map that is put together from a few designed elements.
#pragma once

#include <optional>
#include <vector>

namespace vorpex
{

/// What one element template measures, in world units.
struct ScrollerElementShape {
    int itemCount = 1;
    float distanceToNext = 0; // from its centre to the centre of the element above
    float heightToTop = 0;    // from its centre
    float heightToBottom = 0;
};

/// A column of elements, counted upwards from 0. Element 0 has the first shape; the others cycle through the
/// rest. Items are counted from 0 through all elements.
class ScrollerColumn
{
public:
    struct Placement {
        int index = 0;
        float y = 0; // of its centre
        bool operator==(const Placement&) const = default;
    };

    /// Throws std::invalid_argument for fewer than two shapes, or one without items.
    explicit ScrollerColumn(std::vector<ScrollerElementShape> argShapes);

    /// The element that holds this item becomes the last one. Until then the column is endless.
    void EndAtItem(int item);
    std::optional<int> LastElement() const { return lastElement; }

    int ShapeIndexOf(int element) const;
    const ScrollerElementShape& ShapeOf(int element) const { return shapes[ShapeIndexOf(element)]; }
    int FirstItemOf(int element) const;
    /// Items beyond either end count as the end's.
    int ElementOf(int item) const;

    Placement Above(Placement element) const;
    Placement Below(Placement element) const;
    /// `count` neighbours, from the lowest up, with `element` in their middle as far as the column's ends
    /// allow.
    std::vector<Placement> Around(Placement element, int count) const;

private:
    int CycleLength() const { return static_cast<int>(shapes.size()) - 1; }

    std::vector<ScrollerElementShape> shapes;
    int itemsInCycle = 0;
    std::optional<int> lastElement;
};

} // namespace vorpex
