#include "framework/map/VerticalScrollerElement.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

void VerticalScrollerElement::DoFirstUpdate()
{
    originalName = Object().Name();
}

void VerticalScrollerElement::UpdateCurrentIndex(int argIndex, bool argIsInfinite, int argStartNodeIndex)
{
    currentIndex = argIndex;
    Object().SetName("Element " + std::to_string(argIndex) + " [" + originalName + "]");
    currentStartNodeIndex = argStartNodeIndex;
    OnCurrentIndexUpdated(argStartNodeIndex, argIsInfinite);
}

void VerticalScrollerElement::UpdateLocalPosition(Vector3 argPosition)
{
    GetTransform().SetLocalPosition(argPosition);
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
