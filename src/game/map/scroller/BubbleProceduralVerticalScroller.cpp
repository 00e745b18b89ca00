#include "game/map/scroller/BubbleProceduralVerticalScroller.h"

#include "core/app/KESAppManager.h"
#include "core/containers/KESLogger.h"
#include "core/device/KESAppScreenManager.h"
#include "core/scene/extensions/RectTransformExtensions.h"
#include "core/ui/KESUIManager.h"
#include "game/map/scroller/BubbleVerticalScrollerElement.h"
#include "game/screens/BubbleScreenController.h"
#include "platform/draw/Camera.h"
#include "platform/ui/BoxCollider.h"
#include "platform/ui/PointerEvents.h"

#include <algorithm>
#include <stdexcept>

namespace vorpex
{
VORPEX_COMPONENT(BubbleProceduralVerticalScroller);

static ScrollerColumn::Placement PlacementOf(const BubbleVerticalScrollerElement& element)
{
    return {element.CurrentIndex(), element.GetTransform().LocalPosition().y};
}

static float BottomEdgeOf(const BubbleVerticalScrollerElement& element)
{
    return PlacementOf(element).y - element.Shape().heightToBottom;
}

static float TopEdgeOf(const BubbleVerticalScrollerElement& element)
{
    return PlacementOf(element).y + element.Shape().heightToTop;
}

void BubbleProceduralVerticalScroller::DoFirstUpdate()
{
    if (column) // the first update may run twice
        return;
    pooledElementsContainer = SceneObject::Create("PooledElementsContainer", &Object());

    // Only an instance knows its template's measures. In the pool it saves the first fling from making one.
    std::vector<ScrollerElementShape> shapes;
    templateNames.clear();
    for (std::size_t i = 0; i <= scrollElements.size(); ++i) {
        Element& element = CreateElement(i == 0 ? *startingScrollElement : *scrollElements[i - 1]);
        shapes.push_back(element.Shape());
        templateNames.push_back(element.OriginalName());
        ReturnToPool(element);
    }
    column.emplace(std::move(shapes));

    using Scroller = BubbleProceduralVerticalScroller;
    KESAppManager::instance->frameRateLimiter().AddFrameRateLimiterBlocker<&Scroller::IsMoving>(*this);
    const auto forward = [this](PointerEventKind kind, void (Scroller::*handler)(Vector2)) {
        eventTrigger->On(kind) +=
            {*this, [this, handler](const PointerEvent& event) { (this->*handler)(event.position); }};
    };
    forward(PointerEventKind::Down, &Scroller::OnPointerDown);
    forward(PointerEventKind::Up, &Scroller::OnPointerUp);
    forward(PointerEventKind::Drag, &Scroller::OnDrag);
}

void BubbleProceduralVerticalScroller::Setup(int argMaxNodeCount)
{
    if (!isInfinite)
        column->EndAtItem(argMaxNodeCount);
}

// Moving.

void BubbleProceduralVerticalScroller::DoUpdate(const KESTimeVals& timeVals)
{
    if (!Object().IsActiveInScene()) {
        motion = {};
        return;
    }
    if (!referenceCamera || spawnedElements.empty() || (!receivingInput && motion.IsAtRest()))
        return;
    UpdateScrollSpeed(timeVals.deltaGameTime);
    if (IsMoving())
        UpdateElementPositions(motion.speed);
}

void BubbleProceduralVerticalScroller::UpdateScrollSpeed(float seconds)
{
    if (receivingInput) {
        const Vector2 before = std::exchange(currentInputStartPosition, currentInputPosition);
        const float step =
            referenceCamera->ScreenToWorld(currentInputPosition).y - referenceCamera->ScreenToWorld(before).y;
        motion.Drag(scrollSensitivity * step, scrollMaxSpeed);
    } else {
        motion.Coast(scrollDeceleration * seconds);
    }
    if (const Element& lowest = *spawnedElements.front(); lowest.CurrentIndex() == 0)
        motion.LimitUpwards(BottomBound() - BottomEdgeOf(lowest));
    if (const Element& highest = *spawnedElements.back(); highest.CurrentIndex() == column->LastElement())
        motion.LimitDownwards(TopEdgeOf(highest) - TopBound());
}

void BubbleProceduralVerticalScroller::UpdateElementPositions(float offset)
{
    for (const Ref<Element>& element : spawnedElements)
        element->UpdateLocalPosition({0, PlacementOf(*element).y + offset});
    const auto nearest = std::ranges::min_element(
        spawnedElements, {}, [](const Ref<Element>& element) { return std::abs(PlacementOf(*element).y); });
    SetCurrentElement((*nearest)->CurrentIndex(), true);
    RecycleElementOutOfView();
}

void BubbleProceduralVerticalScroller::RecycleElementOutOfView()
{
    Element& lowest = *spawnedElements.front();
    Element& highest = *spawnedElements.back();
    if (motion.IsUpwards()) {
        if (BottomEdgeOf(highest) <= scrollRect.Max().y || lowest.CurrentIndex() == 0)
            return;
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
}

void BubbleProceduralVerticalScroller::SetCurrentElement(int index, bool isManualScroll)
{
    if (std::exchange(currentElementIndex, index) != index)
        onCurrentIndexUpdated(*spawnedElements[index - spawnedElements.front()->CurrentIndex()],
                              isManualScroll);
}

void BubbleProceduralVerticalScroller::AddOnCurrentIndexUpdatedListener(const IndexListener& argListener)
{
    onCurrentIndexUpdated += argListener;
}

void BubbleProceduralVerticalScroller::RemoveOnCurrentIndexUpdatedListener(const IndexListener& argListener)
{
    onCurrentIndexUpdated -= argListener;
}

// Jumping.

void BubbleProceduralVerticalScroller::SetScrollerAtNodeIndex(int argNodeIndex)
{
    SetScrollerAtElementIndex(column->ElementOf(argNodeIndex));
    const Element* element = GetScrollerElementForNodeIndex(argNodeIndex);
    const std::optional<Vector3> node = element ? element->GetItemPosition(argNodeIndex) : std::nullopt;
    if (!node) {
        KESLogger::LogError("Could not find current level node");
        return;
    }
    const float share = BubbleScreenController::Instance()->LayoutValues().currLevelNodeScreenBottomOffset;
    const float pixels =
        static_cast<float>(KESScreen::height()) * share + KESAppScreenManager::instance->GetSafeAreaRect().y;
    // On a low screen, a tray of promoted apps lifts the footer's button beyond that height.
    constexpr float nodeRadius = 120; // canvas units
    const float lowest = BottomBound() + ConvertScreenSpaceDistanceToScrollerSpaceDistance(nodeRadius);
    UpdateElementPositions(std::max(referenceCamera->ScreenToWorld({0, pixels}).y, lowest) - node->y);
}

void BubbleProceduralVerticalScroller::SetScrollerAtElementIndex(int argElementIndex)
{
    const int index = std::max(std::min(argElementIndex, column->LastElement().value_or(argElementIndex)), 0);
    RebuildAround(AnchorFor(index));
}

ScrollerColumn::Placement BubbleProceduralVerticalScroller::AnchorFor(int elementIndex) const
{
    if (elementIndex <= 1) {
        const Placement start{0, BottomBound() + column->ShapeOf(0).heightToBottom};
        return elementIndex == 0 ? start : column->Above(start);
    }
    if (const std::optional<int> last = column->LastElement(); last && elementIndex >= *last - 1)
        return {elementIndex, TopBound() - column->ShapeOf(*last).heightToTop};
    return {elementIndex, 0};
}

void BubbleProceduralVerticalScroller::Refresh()
{
    if (const Element* current = GetScrollerElementForNodeIndex(column->FirstItemOf(currentElementIndex)))
        RebuildAround(PlacementOf(*current));
}

void BubbleProceduralVerticalScroller::RebuildAround(Placement element)
{
    for (const Ref<Element>& spawned : std::exchange(spawnedElements, {}))
        ReturnToPool(*spawned);
    for (const Placement placement : column->Around(element, std::max(numOfElementsToSpawn, 1)))
        spawnedElements.emplace_back(Place(placement));
    SetCurrentElement(element.index, false);
}

// The elements.

BubbleVerticalScrollerElement*
BubbleProceduralVerticalScroller::GetScrollerElementForNodeIndex(int argNodeIndex) const
{
    for (const Ref<Element>& element : spawnedElements)
        if (const int item = argNodeIndex - element->CurrentStartNodeIndex();
            item >= 0 && item < element->Shape().itemCount)
            return element.Get();
    return nullptr;
}

BubbleVerticalScrollerElement& BubbleProceduralVerticalScroller::CreateElement(const Template& source)
{
    using Scroller = BubbleProceduralVerticalScroller;
    Element* element = source.Instantiate<Element>(&scrollElementsContainer->Object());
    if (!element)
        throw std::invalid_argument("The template " + source.AssetPath() + " is no element of a scroller.");
    element->Object().SetLayerRecursively(scrollElementsContainer->Object().Layer());
    element->DoFirstUpdate();
    element->HookIntoPointerEvents(Bind<&Scroller::OnPointerDown>(*this), Bind<&Scroller::OnPointerUp>(*this),
                                   Bind<&Scroller::OnDrag>(*this));
    return *element;
}

BubbleVerticalScrollerElement& BubbleProceduralVerticalScroller::GetPooledElement(int index)
{
    const int shape = column->ShapeIndexOf(index);
    Ref<Element> found;
    for (const Ref<Element>& element : elementPool) {
        if (element->OriginalName() != templateNames[shape])
            continue;
        found = element;
        if (element->CurrentIndex() == index) // has the least to paint anew
            break;
    }
    if (!found)
        return CreateElement(shape == 0 ? *startingScrollElement : *scrollElements[shape - 1]);
    std::erase(elementPool, found);
    return *found;
}

BubbleVerticalScrollerElement& BubbleProceduralVerticalScroller::Place(Placement placement)
{
    Element& element = GetPooledElement(placement.index);
    element.Object().SetParent(&scrollElementsContainer->Object(), SceneObject::Pose::KeepLocal);
    element.UpdateLocalPosition({0, placement.y});
    element.Object().SetActive(true);
    element.UpdateCurrentIndex(placement.index, isInfinite, column->FirstItemOf(placement.index));
    return element;
}

void BubbleProceduralVerticalScroller::ReturnToPool(Element& element)
{
    elementPool.emplace_back(element);
    element.Object().SetActive(false);
    element.Object().SetName("PooledElement (" + element.OriginalName() + ")");
    element.Object().SetParent(pooledElementsContainer.Get(), SceneObject::Pose::KeepLocal);
}

// The screen.

void BubbleProceduralVerticalScroller::UpdateReferenceCamera(Camera& argCamera)
{
    referenceCamera = argCamera;
}

void BubbleProceduralVerticalScroller::UpdateScrollRectSize(float argOffsetFromTop, float argOffsetFromBottom)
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
    customMargins = {argOffsetFromTop, argOffsetFromBottom};
}

const BubbleProceduralVerticalScroller::Margins& BubbleProceduralVerticalScroller::DeviceMargins() const
{
    const KESAppScreenManager& screen = *KESAppScreenManager::instance;
    if (!screen.isTablet())
        return phoneMargins;
    return screen.isPortrait() ? tabletPortraitMargins : tabletLandscapeMargins;
}

float BubbleProceduralVerticalScroller::BottomBound() const
{
    return scrollRect.y +
           ConvertScreenSpaceDistanceToScrollerSpaceDistance(DeviceMargins().bottom + customMargins.bottom);
}

float BubbleProceduralVerticalScroller::TopBound() const
{
    return scrollRect.Max().y -
           ConvertScreenSpaceDistanceToScrollerSpaceDistance(DeviceMargins().top + customMargins.top);
}

float BubbleProceduralVerticalScroller::ConvertScreenSpaceDistanceToScrollerSpaceDistance(
    float canvasUnits) const
{
    return canvasUnits * 2 * referenceCamera->size / KESUIManager::instance->GetCanvasSize().y;
}

// Touches.

void BubbleProceduralVerticalScroller::SetInteractable(bool argIsInteractable)
{
    isInteractable = argIsInteractable;
    if (!isInteractable)
        StopScrollerInput();
}

bool BubbleProceduralVerticalScroller::AcceptsTouchAt(Vector2 position) const
{
    return isInteractable && KESUIManager::instance->IsPointInRectTransform(position, *inputRectTransform);
}

void BubbleProceduralVerticalScroller::OnPointerDown(Vector2 argPosition)
{
    receivingInput = AcceptsTouchAt(argPosition);
    originalInputStartPosition = currentInputStartPosition = currentInputPosition = argPosition;
}

void BubbleProceduralVerticalScroller::OnDrag(Vector2 argPosition)
{
    if (!receivingInput || !AcceptsTouchAt(argPosition))
        return StopScrollerInput();
    currentInputPosition = argPosition;
    if (Distance(originalInputStartPosition, argPosition) > minDragDistanceToCancelButtons)
        for (const Ref<Element>& element : spawnedElements)
            element->CancelPossibleButtonClicks();
}

void BubbleProceduralVerticalScroller::OnPointerUp(Vector2)
{
    StopScrollerInput();
}

void BubbleProceduralVerticalScroller::Margins::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, top, bottom);
}

void BubbleProceduralVerticalScroller::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, scrollElementsContainer, inputRectTransform, scrollViewRectTransform,
                           eventTrigger, eventTriggerCollider, startingScrollElement, scrollElements);
    VORPEX_FIELDS(fields, referenceCamera, isInteractable, isInfinite, numOfElementsToSpawn, scrollMaxSpeed,
                  scrollSensitivity, scrollDeceleration, minDragDistanceToCancelButtons, phoneMargins,
                  tabletPortraitMargins, tabletLandscapeMargins);
}

} // namespace vorpex
