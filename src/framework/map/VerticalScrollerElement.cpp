/*
 * Gives a recycled piece of a scrolling column its current index, start node and place, and tells
 * the subclass when it changes.
 */
#include "framework/map/VerticalScrollerElement.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

void VerticalScrollerElement::DoFirstUpdate()
{
    // Must run before the first UpdateCurrentIndex, which overwrites the object's name and builds
    // each new one from this copy.
    originalName = Object().Name();
}

void VerticalScrollerElement::UpdateCurrentIndex(int index, bool isInfinite, int startNodeIndex)
{
    currentIndex = index;
    Object().SetName("Element " + std::to_string(index) + " [" + originalName + "]");
    currentStartNodeIndex = startNodeIndex;
    // Called last, so that an override already reads the new values from CurrentIndex and
    // CurrentStartNodeIndex.
    OnCurrentIndexUpdated(startNodeIndex, isInfinite);
}

void VerticalScrollerElement::UpdateLocalPosition(Vector3 position)
{
    GetTransform().SetLocalPosition(position);
}

void VerticalScrollerElement::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields("amountOfItemsInElement", shape.itemCount);
    fields("distanceToNextElement", shape.distanceToNext);
    fields("heightFromCenterToTop", shape.heightToTop);
    fields("heightFromCenterToBot", shape.heightToBottom);
}

} // namespace vorpex
