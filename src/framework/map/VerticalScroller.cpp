/*
 * Scrolls a column by moving a few placed elements past the camera. CreateColumn has to come
 * first, since placing elements needs the column it builds, and UpdateScrollRectSize before the
 * bounds are read. Pointer handlers record positions; UpdateScrollSpeed turns them into a speed,
 * and MoveElements shifts the elements, reports a new one nearest the middle and recycles one that
 * has left the view. RebuildAround serves jumps. Throughout, spawnedElements stays a gapless run
 * of indexes, which SetCurrentElement relies on.
 */
#include "framework/map/VerticalScroller.h"

#include "core/scene/extensions/RectTransformExtensions.h"
#include "core/ui/KESUIManager.h"
#include "framework/map/VerticalScrollerElement.h"
#include "platform/draw/Camera.h"
#include "platform/ui/BoxCollider.h"
#include "platform/ui/PointerEvents.h"

#include <algorithm>
#include <stdexcept>

namespace vorpex
{

ScrollerColumn::Placement VerticalScroller::PlacementOf(const Element& element)
{
    return {element.CurrentIndex(), element.GetTransform().LocalPosition().y};
}

static float BottomEdgeOf(const VerticalScrollerElement& element)
{
    return element.GetTransform().LocalPosition().y - element.Shape().heightToBottom;
}

static float TopEdgeOf(const VerticalScrollerElement& element)
{
    return element.GetTransform().LocalPosition().y + element.Shape().heightToTop;
}

void VerticalScroller::CreateColumn()
{
    if (column) // the first update may run twice
        return;
    pooledElementsContainer = SceneObject::Create("PooledElementsContainer", &Object());

    // Only an instance knows its template's measures. In the pool it saves the first fling from making one.
    std::vector<ScrollerElementShape> shapes;
    templateNames.clear();
    // Index 0 is the starting template and i the repeating template i - 1, the same numbering that
    // ShapeIndexOf returns and GetPooledElement uses.
    for (std::size_t i = 0; i <= scrollElements.size(); ++i) {
        Element& element = CreateElement(i == 0 ? *startingScrollElement : *scrollElements[i - 1]);
        shapes.push_back(element.Shape());
        templateNames.push_back(element.OriginalName());
        ReturnToPool(element);
    }
    column.emplace(std::move(shapes));

    // A call through the member pointer is still virtual, so a subclass's OnPointerDown gets the
    // event.
    const auto forward = [this](PointerEventKind kind, void (VerticalScroller::*handler)(Vector2)) {
        eventTrigger->On(kind) +=
            {*this, [this, handler](const PointerEvent& event) { (this->*handler)(event.position); }};
    };
    forward(PointerEventKind::Down, &VerticalScroller::OnPointerDown);
    forward(PointerEventKind::Up, &VerticalScroller::OnPointerUp);
    forward(PointerEventKind::Drag, &VerticalScroller::OnDrag);
}

// Moving.

void VerticalScroller::UpdateScrollSpeed(float seconds)
{
    if (receivingInput) {
        // However many drag events came since the last call, they make one step. A finger that
        // rests gives step 0, which stops the map at once.
        const Vector2 before = std::exchange(currentInputStartPosition, currentInputPosition);
        const float step =
            referenceCamera->ScreenToWorld(currentInputPosition).y - referenceCamera->ScreenToWorld(before).y;
        motion.Drag(scrollSensitivity * step, scrollMaxSpeed);
        // Stays set until RebuildAround, so that coasting after the touch still counts as manual.
        wasDragged |= step != 0;
    } else {
        motion.Coast(scrollDeceleration * seconds);
    }
    // An end matters only once its element is placed. With the bound at -5 and the lowest edge at
    // -7 there is room for 2, so a speed of 3 becomes 2. At least one element must be placed
    // before this runs.
    if (const Element& lowest = *spawnedElements.front(); lowest.CurrentIndex() == 0)
        motion.LimitUpwards(BottomBound() - BottomEdgeOf(lowest));
    if (const Element& highest = *spawnedElements.back(); highest.CurrentIndex() == column->LastElement())
        motion.LimitDownwards(TopEdgeOf(highest) - TopBound());
}

void VerticalScroller::MoveElements(float offset)
{
    for (const Ref<Element>& element : spawnedElements)
        element->UpdateLocalPosition({0, PlacementOf(*element).y + offset});
    const auto nearest = std::ranges::min_element(
        spawnedElements, {}, [](const Ref<Element>& element) { return std::abs(PlacementOf(*element).y); });
    // Comes before recycling, while the element found is still sure to be in spawnedElements.
    SetCurrentElement((*nearest)->CurrentIndex(), wasDragged);
    RecycleElementOutOfView();
}

void VerticalScroller::RecycleElementOutOfView()
{
    Element& lowest = *spawnedElements.front();
    Element& highest = *spawnedElements.back();
    if (motion.IsUpwards()) {
        // One element at most changes sides in a call. Moving up, the highest may leave only when
        // even its bottom edge is above the view, and only if there is an element below to bring
        // in.
        if (BottomEdgeOf(highest) <= scrollRect.Max().y || lowest.CurrentIndex() == 0)
            return;
        // Worked out before the pool is touched: with a single live element, lowest and highest
        // are the same one, and Place may move it at once.
        const Placement next = column->Below(PlacementOf(lowest));
        spawnedElements.pop_back();
        ReturnToPool(highest);
        spawnedElements.emplace_front(Place(next));
    } else {
        if (TopEdgeOf(lowest) >= scrollRect.y || highest.CurrentIndex() == column->LastElement())
            return;
        const Placement next = column->Above(PlacementOf(highest));
        spawnedElements.pop_front();
        ReturnToPool(lowest);
        spawnedElements.emplace_back(Place(next));
    }
    OnElementsPlaced();
}

void VerticalScroller::SetCurrentElement(int index, bool isManualScroll)
{
    // Listeners hear of a change only. With elements 4 to 8 placed, index 6 is slot 2; an index
    // that isn't placed would read outside the deque.
    if (std::exchange(currentElementIndex, index) != index)
        onCurrentIndexUpdated(*spawnedElements[index - spawnedElements.front()->CurrentIndex()],
                              isManualScroll);
}

void VerticalScroller::AddOnCurrentIndexUpdatedListener(const IndexListener& listener)
{
    onCurrentIndexUpdated += listener;
}

void VerticalScroller::RemoveOnCurrentIndexUpdatedListener(const IndexListener& listener)
{
    onCurrentIndexUpdated -= listener;
}

// The elements.

void VerticalScroller::Cleanup()
{
    for (const Ref<Element>& spawned : std::exchange(spawnedElements, {}))
        ReturnToPool(*spawned);
}

ScrollerColumn::Placement VerticalScroller::AnchorAtBottom(int elementIndex) const
{
    // With the bound at -5 and 2 down to the bottom edge, element 0 stands at -3; a distance of 4
    // then puts element 1 at 1.
    const Placement start{0, BottomBound() + column->ShapeOf(0).heightToBottom};
    return elementIndex == 0 ? start : column->Above(start);
}

void VerticalScroller::RebuildAround(Placement element)
{
    Cleanup();
    // Cleanup has just refilled the pool, so a jump reuses what was placed. The minimum of 1 keeps
    // spawnedElements from staying empty.
    for (const Placement placement : column->Around(element, std::max(numOfElementsToSpawn, 1)))
        spawnedElements.emplace_back(Place(placement));
    wasDragged = false;
    SetCurrentElement(element.index, false);
    OnElementsPlaced();
}

VerticalScrollerElement* VerticalScroller::FindElementOf(int nodeIndex) const
{
    for (const Ref<Element>& element : spawnedElements)
        if (const int item = nodeIndex - element->CurrentStartNodeIndex();
            item >= 0 && item < element->Shape().itemCount)
            return element.Get();
    return nullptr;
}

VerticalScrollerElement& VerticalScroller::CreateElement(const Template& source)
{
    Element* element = source.Instantiate<Element>(&scrollElementsContainer->Object());
    if (!element)
        throw std::invalid_argument("The template " + source.AssetPath() + " is no element of a scroller.");
    element->Object().SetLayerRecursively(scrollElementsContainer->Object().Layer());
    // Done at once, because CreateColumn reads the element's shape right after.
    element->DoFirstUpdate();
    HookElement(*element);
    return *element;
}

VerticalScrollerElement& VerticalScroller::GetPooledElement(int index)
{
    const int shape = column->ShapeIndexOf(index);
    Ref<Element> found;
    for (const Ref<Element>& element : elementPool) {
        if (element->OriginalName() != templateNames[shape])
            continue;
        // Any element of the right template will do, so this one is kept while the search goes on
        // for the same index.
        found = element;
        if (element->CurrentIndex() == index) // has the least to paint anew
            break;
    }
    if (!found)
        return CreateElement(shape == 0 ? *startingScrollElement : *scrollElements[shape - 1]);
    // Taken out of the pool, or a second Place could hand out the same element.
    std::erase(elementPool, found);
    return *found;
}

VerticalScrollerElement& VerticalScroller::Place(Placement placement)
{
    Element& element = GetPooledElement(placement.index);
    element.Object().SetParent(&scrollElementsContainer->Object(), SceneObject::Pose::KeepLocal);
    // Moved before it is switched on, so that it doesn't show at its old height.
    element.UpdateLocalPosition({0, placement.y});
    element.Object().SetActive(true);
    element.UpdateCurrentIndex(placement.index, isInfinite, column->FirstItemOf(placement.index));
    return element;
}

void VerticalScroller::ReturnToPool(Element& element)
{
    elementPool.emplace_back(element);
    element.Object().SetActive(false);
    // The object is renamed here, which is why GetPooledElement compares OriginalName.
    element.Object().SetName("PooledElement (" + element.OriginalName() + ")");
    element.Object().SetParent(pooledElementsContainer.Get(), SceneObject::Pose::KeepLocal);
}

// The screen.

void VerticalScroller::UpdateReferenceCamera(Camera& camera)
{
    referenceCamera = camera;
}

void VerticalScroller::UpdateScrollRectSize(float offsetFromTop, float offsetFromBottom)
{
    const KESUIManager& ui = *KESUIManager::instance;
    const auto inWorld = [&](const RectTransform& area) {
        return RectTransformExtensions::GetWorldSpaceRectRelativeToCamera(area, *ui.GetUiCamera(),
                                                                          *referenceCamera);
    };
    ui.UpdateFullscreenRectTransformToSafeAreaSize(*inputRectTransform);
    const Rect inputRect = inWorld(*inputRectTransform);
    eventTriggerCollider->center = inputRect.Center();
    eventTriggerCollider->size = inputRect.Size();
    scrollRect = inWorld(*scrollViewRectTransform);
    customMargins = {offsetFromTop, offsetFromBottom};
}

float VerticalScroller::BottomBound() const
{
    return scrollRect.y +
           ConvertScreenSpaceDistanceToScrollerSpaceDistance(DeviceMargins().bottom + customMargins.bottom);
}

float VerticalScroller::TopBound() const
{
    return scrollRect.Max().y -
           ConvertScreenSpaceDistanceToScrollerSpaceDistance(DeviceMargins().top + customMargins.top);
}

float VerticalScroller::ConvertScreenSpaceDistanceToScrollerSpaceDistance(float canvasUnits) const
{
    // The canvas height matches the camera's view, twice its size: on a canvas of 1000 and with
    // size 5, 100 units make 1.
    return canvasUnits * 2 * referenceCamera->size / KESUIManager::instance->GetCanvasSize().y;
}

// Touches.

void VerticalScroller::SetInteractable(bool argIsInteractable)
{
    isInteractable = argIsInteractable;
    if (!isInteractable)
        StopScrollerInput();
}

bool VerticalScroller::AcceptsTouchAt(Vector2 position) const
{
    return isInteractable && KESUIManager::instance->IsPointInRectTransform(position, *inputRectTransform);
}

void VerticalScroller::OnPointerDown(Vector2 position)
{
    receivingInput = AcceptsTouchAt(position);
    // All three start equal, so a touch makes no step until it is dragged.
    originalInputStartPosition = currentInputStartPosition = currentInputPosition = position;
}

void VerticalScroller::OnDrag(Vector2 position)
{
    // A finger that leaves the area ends the touch; coming back does nothing until the next press.
    if (!receivingInput || !AcceptsTouchAt(position))
        return StopScrollerInput();
    currentInputPosition = position;
    // Measured from the press, not from the last event, so a slow drag cancels clicks too.
    if (Distance(originalInputStartPosition, position) > minDragDistanceToCancelButtons)
        for (const Ref<Element>& element : spawnedElements)
            element->CancelPossibleButtonClicks();
}

void VerticalScroller::OnPointerUp(Vector2)
{
    StopScrollerInput();
}

void VerticalScroller::Margins::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, top, bottom);
}

void VerticalScroller::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, scrollElementsContainer, inputRectTransform, scrollViewRectTransform,
                           eventTrigger, eventTriggerCollider, startingScrollElement, scrollElements);
    VORPEX_FIELDS(fields, referenceCamera, isInteractable, isInfinite, numOfElementsToSpawn, scrollMaxSpeed,
                  scrollSensitivity, scrollDeceleration, minDragDistanceToCancelButtons);
}

} // namespace vorpex
