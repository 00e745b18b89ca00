/*
 * Scrolls the event map's column of elements, each holding several levels, and keeps their nodes,
 * roads, marker and blocker up to date. The base class spawns and pools the elements; this class
 * decides where a jump lands, how far the column may go and what is hidden past the last level.
 * Motion comes from the player's drag or from an auto-scroll, and both pass through Move on each
 * update. Levels count from 1 and node indices from 0, so lookups by level subtract one. Configure
 * must run before a jump, which needs the column.
 */
#include "framework/weekly/map/views/scroller/DOVSagaMapProceduralVerticalScroller.h"

#include "core/device/KESAppScreenManager.h"
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceController.h"
#include "framework/weekly/map/views/nodes/DOVSagaMapBlocker.h"
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNode.h"
#include "framework/weekly/map/views/scroller/DOVSagaMapScrollerElement.h"
#include "platform/draw/Camera.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>
#include <cmath>

namespace vorpex
{

VORPEX_COMPONENT(DOVSagaMapProceduralVerticalScroller);

void DOVSagaMapProceduralVerticalScroller::Configure(const Listener<int>& argOnNodeClicked)
{
    // Stored before the column is made, since HookElement hands this listener on to the elements.
    onNodeClicked = argOnNodeClicked;
    CreateColumn();
}

void DOVSagaMapProceduralVerticalScroller::HookElement(Element& element)
{
    auto* mapElement = dynamic_cast<DOVSagaMapScrollerElement*>(&element);
    if (!mapElement)
        throw std::invalid_argument(element.OriginalName() + " is not type DOVSagaMapScrollerElement");
    // The elements receive the touches, so they pass them on to the scroller; without this a drag
    // that begins on an element wouldn't move the column.
    mapElement->HookIntoPointerEvents(Bind<&VerticalScroller::OnPointerDown>(*this),
                                      Bind<&VerticalScroller::OnPointerUp>(*this),
                                      Bind<&VerticalScroller::OnDrag>(*this), onNodeClicked);
}

void DOVSagaMapProceduralVerticalScroller::SetUpBadgeCheckPointLocation(int argMaxNodeCount,
                                                                        std::vector<int> argBadgeLevels)
{
    maxNodeCount = argMaxNodeCount;
    badgeLevels = std::move(argBadgeLevels);
    // An endless column gets no end; a finite one stops with the element that holds the last
    // level.
    if (column && !isInfinite)
        column->EndAtItem(maxNodeCount);
}

// Jumping.

void DOVSagaMapProceduralVerticalScroller::SetScrollerAtNodeIndex(int nodeIndex)
{
    if (!column)
        return;
    const DOVSagaMapScrollerElement* element = GetScrollerElementForNodeIndex(nodeIndex);
    // The offset within the element is known only if that element is spawned. Otherwise the jump
    // goes to the element's plain anchor.
    SetScrollerAtElement(column->ElementOf(nodeIndex),
                         element ? element->GetDecorationNodeElementOffset(nodeIndex) : 0);
}

void DOVSagaMapProceduralVerticalScroller::SetScrollerAtElement(int elementIndex, float offset)
{
    if (!column || elementIndex < 0)
        return Cleanup();
    // A finite column clamps the target to its last element: asking for 9 when the last is 6 gives
    // 6. An endless one has no last element, so the index stands.
    Placement anchor = AnchorFor(std::min(elementIndex, column->LastElement().value_or(elementIndex)));
    anchor.y -= offset;
    // A jump ends all motion.
    motion = {};
    autoScrolling = false;
    RebuildAround(anchor);
}

ScrollerColumn::Placement DOVSagaMapProceduralVerticalScroller::AnchorFor(int elementIndex) const
{
    constexpr float ROW_HEIGHT = 1.5f;
    const float rowShift = ROW_HEIGHT * static_cast<float>(CurrentLevelRow());
    // Tested first, so in a column of just one or two elements the bottom rule wins over the one
    // for the last element.
    if (elementIndex <= 1)
        return {elementIndex, AnchorAtBottom(elementIndex).y - rowShift - ROW_HEIGHT};
    // In an endless column LastElement is empty and never equal to the index, so this case is for
    // finite maps only.
    if (elementIndex == column->LastElement())
        return {elementIndex, TopBound() - column->ShapeOf(elementIndex).heightToTop};
    // Between the ends, the element is lowered by 1.5 for each row below the current level: row 2
    // gives a y of -3.
    return {elementIndex, -rowShift};
}

int DOVSagaMapProceduralVerticalScroller::CurrentLevelRow() const
{
    constexpr int AMOUNT_OF_ITEMS_IN_SAGA_MAP_ELEMENT = 3;
    const int current = DOVSagaMapWorldSpaceController::Around(*this).currentLevel();
    // A finished event shows its last.
    const int level = isInfinite ? current : std::min(current, maxNodeCount);
    // Levels 2, 3 and 4 give rows 0, 1 and 2, and level 5 starts again at 0. Level 1 gives -1 % 3,
    // which is -1 in C++, so the result is raised to 0.
    return std::max((level - 2) % AMOUNT_OF_ITEMS_IN_SAGA_MAP_ELEMENT, 0);
}

float DOVSagaMapProceduralVerticalScroller::TopBound() const
{
    constexpr int FINITE_SAGA_MAP_TOP_OFFSET_PORTRAIT = 4;
    constexpr int FINITE_SAGA_MAP_TOP_OFFSET_LANDSCAPE = 2;
    const int step = KESAppScreenManager::instance->isPortrait() ? FINITE_SAGA_MAP_TOP_OFFSET_PORTRAIT
                                                                 : FINITE_SAGA_MAP_TOP_OFFSET_LANDSCAPE;
    // Row 0 lowers the bound by one step and rows 1 and 2 by two: 4 or 8 in portrait, 2 or 4 in
    // landscape. The bound thus moves with the current level and with the orientation.
    return VerticalScroller::TopBound() - static_cast<float>(step * (std::min(CurrentLevelRow(), 1) + 1)) +
           HeightAboveTheLastLevel();
}

float DOVSagaMapProceduralVerticalScroller::HeightAboveTheLastLevel() const
{
    const int last = column->LastElement().value_or(0);
    const ScrollerElementShape& shape = column->ShapeOf(last);
    // Rows of the last element that lie past the final level. If it starts at item 9 with 3 items
    // and there are 10 levels, 9 + 3 - 10 = 2 rows are empty; with a distance of 6 to the next
    // element that makes 2 * 6 / 3 = 4.
    const int emptyRows = column->FirstItemOf(last) + shape.itemCount - maxNodeCount;
    return static_cast<float>(emptyRows) * shape.distanceToNext / static_cast<float>(shape.itemCount);
}

const VerticalScroller::Margins& DOVSagaMapProceduralVerticalScroller::DeviceMargins() const
{
    const KESAppScreenManager& screen = *KESAppScreenManager::instance;
    if (screen.isTablet())
        return screen.isPortrait() ? tabletPortraitMargins : tabletLandscapeMargins;
    return screen.isPortrait() ? phonePortraitMargins : phoneLandscapeMargins;
}

// Moving.

void DOVSagaMapProceduralVerticalScroller::DoUpdate(const KESTimeVals& timeVals)
{
    if (!Object().IsActiveInScene()) {
        // Speed is dropped while hidden so the map doesn't drift on when it returns. An
        // auto-scroll under way then ends at the next update that moves the column, since a speed
        // of 0 always meets one of the end conditions.
        motion = {};
        return;
    }
    if (referenceCamera && !spawnedElements.empty() &&
        (receivingInput || !motion.IsAtRest() || autoScrolling))
        Move(timeVals);
    // Outside the motion check, because the blocker's countdown has to go on while the column
    // rests.
    if (levelBlocker)
        levelBlocker->UpdateTimer();
}

void DOVSagaMapProceduralVerticalScroller::Move(const KESTimeVals& timeVals)
{
    // An auto-scroll sets its own speed at the start and lets it die down; reading the input here
    // would overwrite it.
    if (!autoScrolling)
        UpdateScrollSpeed(timeVals.deltaGameTime);
    if (IsMoving()) {
        UpdateElementPositions(motion.speed, false);
        motion.Damp(currentScrollVelocity, autoScrollTime, autoScrollMaxSpeed, timeVals.deltaGameTime);
    }
    // Checked after the move, so it sees the element just reached, and before onScrolling, so
    // listeners get a speed of 0 on the update that stops.
    if (autoScrolling)
        EndAutoScrollAtTarget();
    onScrolling(motion.speed);
}

void DOVSagaMapProceduralVerticalScroller::UpdateElementPositions(float offset, bool sagaMapShown)
{
    if (spawnedElements.empty())
        return;
    MoveElements(offset);
    UpdateNodeButtons(sagaMapShown);
}

void DOVSagaMapProceduralVerticalScroller::SetUpAutoScrollToNodeIndex(int nodeIndex, const Listener<>& action)
{
    const int target = column ? column->ElementOf(nodeIndex) : currentElementIndex;
    // Already there, or no column yet: the action runs at once, as no motion would ever bring it
    // about.
    if (target == currentElementIndex)
        return action();
    // To reach a higher element the column has to move down, hence the negative speed.
    const float direction = target > currentElementIndex ? -1.0f : 1.0f;
    motion = {.speed = direction * autoScrollMaxSpeed, .dragOffset = direction};
    onAutoScrollCompleted = action;
    autoScrolling = true;
    autoScrollTargetElementIndex = target;
}

void DOVSagaMapProceduralVerticalScroller::EndAutoScrollAtTarget()
{
    // Either the target is reached, or the push has died down.
    constexpr float RESTING_SPEED = 0.01f;
    const int target = autoScrollTargetElementIndex;
    // Going from element 2 up to 5 the speed is negative, so the first test passes on reaching 5.
    // If the push dies before that, the second test passes as soon as the speed is above -0.01,
    // and the scroll ends short of the target.
    if ((motion.speed < RESTING_SPEED && currentElementIndex >= target) ||
        (motion.speed > -RESTING_SPEED && currentElementIndex <= target)) {
        motion.speed = 0;
        autoScrolling = false;
        // The action is taken out before it is called, so it may start another auto-scroll without
        // its new action being wiped.
        std::exchange(onAutoScrollCompleted, {})();
    }
}

void DOVSagaMapProceduralVerticalScroller::OnPointerDown(Vector2 position)
{
    VerticalScroller::OnPointerDown(position);
    // The player's touch takes over: from the next Move on, the speed follows the input again.
    autoScrolling = false;
}

// The elements.

void DOVSagaMapProceduralVerticalScroller::OnElementsPlaced()
{
    ForEachSpawnedElement([this](DOVSagaMapScrollerElement& element) { HideLevelsBeyondTheLast(element); });
    UpdateNodeButtons(false);
    UpdateLevelMarker();
    UpdateLevelBlocker();
}

void DOVSagaMapProceduralVerticalScroller::HideLevelsBeyondTheLast(DOVSagaMapScrollerElement& element) const
{
    // Elements are reused from the pool and may still have levels hidden from their last place, so
    // everything is switched on before the surplus is hidden.
    element.UpdateElementActiveNodes(true, element.NumOfNodesInElement());
    element.UpdateElementActiveSegments(true, element.NumOfNodesInElement());
    if (!HasReachedLimitNode())
        return;
    // With 10 levels and an element whose highest is 12, 2 nodes and 3 roads are hidden. Elements
    // further down give counts of zero or less, which the calls below have to accept.
    const int surplus = element.GetHighestNode().LevelNumber() - maxNodeCount;
    element.UpdateElementActiveNodes(false, surplus);
    element.UpdateElementActiveSegments(false, surplus + 1); // no road leaves the last level
}

void DOVSagaMapProceduralVerticalScroller::UpdateNodeButtons(bool isSagaMapShown)
{
    const std::vector<int>& decorationLevels =
        DOVSagaMapWorldSpaceController::Around(*this).GetSagaMapDecorationLevelConfig();
    ForEachSpawnedElement([&](DOVSagaMapScrollerElement& element) {
        element.UpdateNodeButtons(badgeLevels, decorationLevels, isSagaMapShown);
    });
}

void DOVSagaMapProceduralVerticalScroller::RefreshAllElementsThemedVisuals()
{
    const auto refresh = [](DOVSagaMapScrollerElement& element) {
        element.RefreshAllNodeButtonState();
        element.RefreshPathColors();
    };
    // Pooled elements are refreshed too, or they would come back in the old colours when next
    // used.
    ForEachElementInPool(refresh);
    ForEachSpawnedElement(refresh);
}

// HookElement has refused all other kinds.

void DOVSagaMapProceduralVerticalScroller::ForEachSpawnedElement(const ElementAction& action) const
{
    for (const Ref<Element>& element : spawnedElements)
        action(static_cast<DOVSagaMapScrollerElement&>(*element));
}

void DOVSagaMapProceduralVerticalScroller::ForEachElementInPool(const ElementAction& action) const
{
    for (const Ref<Element>& element : elementPool)
        action(static_cast<DOVSagaMapScrollerElement&>(*element));
}

DOVSagaMapScrollerElement*
DOVSagaMapProceduralVerticalScroller::GetScrollerElementForNodeIndex(int nodeIndex) const
{
    return static_cast<DOVSagaMapScrollerElement*>(FindElementOf(nodeIndex));
}

DOVSagaMapLevelNode* DOVSagaMapProceduralVerticalScroller::GetNodeForLevel(int level) const
{
    // Null when the level's element isn't spawned, so callers have to check the result even for a
    // level that exists.
    const DOVSagaMapScrollerElement* element = GetScrollerElementForNodeIndex(level - 1);
    return element ? element->GetNode(level - 1) : nullptr;
}

DOVSagaMapPathSegment* DOVSagaMapProceduralVerticalScroller::GetPathSegmentStartingAtLevel(int level) const
{
    const DOVSagaMapScrollerElement* element = GetScrollerElementForNodeIndex(level - 1);
    return element ? element->GetPathSegment(level - 1) : nullptr;
}

int DOVSagaMapProceduralVerticalScroller::GetSagaMapNodeHeight() const
{
    int count = 0;
    // A number of nodes, not a length. Pooled elements are left out, but nodes hidden past the
    // last level still count.
    ForEachSpawnedElement(
        [&count](DOVSagaMapScrollerElement& element) { count += element.NumOfNodesInElement(); });
    return count;
}

void DOVSagaMapProceduralVerticalScroller::Describe(FieldVisitor& fields)
{
    VerticalScroller::Describe(fields);
    VORPEX_FIELDS(fields, autoScrollMaxSpeed, autoScrollTime, phonePortraitMargins, phoneLandscapeMargins,
                  tabletPortraitMargins, tabletLandscapeMargins);
}

} // namespace vorpex
