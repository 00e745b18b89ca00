/*
 * Labels a map element with its index, passes index changes on to the derived class, and maps the
 * element's shape to named fields.
 */
#include "game/map/scroller/BubbleVerticalScrollerElement.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

void BubbleVerticalScrollerElement::DoFirstUpdate()
{
    // Kept apart because UpdateCurrentIndex renames the object: "Forest" becomes "Element 4
    // [Forest]", and later "Element 5 [Forest]" instead of a nested name.
    originalName = Object().Name();
}

void BubbleVerticalScrollerElement::UpdateCurrentIndex(int argIndex, bool argIsInfinite,
                                                       int argStartNodeIndex)
{
    currentIndex = argIndex;
    Object().SetName("Element " + std::to_string(argIndex) + " [" + originalName + "]");
    currentStartNodeIndex = argStartNodeIndex;
    // Comes last, so that an override already finds the new index and start node in the members.
    OnCurrentIndexUpdated(argStartNodeIndex, argIsInfinite);
}

void BubbleVerticalScrollerElement::UpdateLocalPosition(Vector3 argPosition)
{
    GetTransform().SetLocalPosition(argPosition);
}

void BubbleVerticalScrollerElement::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields("amountOfItemsInElement", shape.itemCount);
    fields("distanceToNextElement", shape.distanceToNext);
    fields("heightFromCenterToTop", shape.heightToTop);
    fields("heightFromCenterToBot", shape.heightToBottom);
}

} // namespace vorpex
