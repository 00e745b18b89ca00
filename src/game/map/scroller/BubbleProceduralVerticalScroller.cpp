/*
 * Builds the level map's column and moves it, either to a given level or by the speed of a drag.
 * The two SetScrollerAt methods rebuild the elements around an anchor, and DoUpdate then shifts
 * them while there is input or leftover motion. The column comes from DoFirstUpdate, so Setup and
 * the positioning calls have to follow it.
 */
#include "game/map/scroller/BubbleProceduralVerticalScroller.h"

#include "core/app/KESAppManager.h"
#include "core/containers/KESLogger.h"
#include "core/device/KESAppScreenManager.h"
#include "game/screens/BubbleScreenController.h"
#include "platform/draw/Camera.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(BubbleProceduralVerticalScroller);

void BubbleProceduralVerticalScroller::DoFirstUpdate()
{
    CreateColumn();
    KESAppManager::instance->frameRateLimiter().AddFrameRateLimiterBlocker<&VerticalScroller::IsMoving>(
        *this);
}

void BubbleProceduralVerticalScroller::HookElement(Element& element)
{
    // The cast to a reference throws std::bad_cast for an element of another class.
    // GetScrollerElementForNodeIndex relies on the same class with its unchecked static_cast,
    // which keeps a null as null.
    dynamic_cast<BubbleVerticalScrollerElement&>(element).HookIntoPointerEvents(
        Bind<&VerticalScroller::OnPointerDown>(*this), Bind<&VerticalScroller::OnPointerUp>(*this),
        Bind<&VerticalScroller::OnDrag>(*this));
}

BubbleVerticalScrollerElement*
BubbleProceduralVerticalScroller::GetScrollerElementForNodeIndex(int nodeIndex) const
{
    return static_cast<BubbleVerticalScrollerElement*>(FindElementOf(nodeIndex));
}

void BubbleProceduralVerticalScroller::Setup(int maxNodeCount)
{
    if (!isInfinite)
        column->EndAtItem(maxNodeCount);
}

void BubbleProceduralVerticalScroller::DoUpdate(const KESTimeVals& timeVals)
{
    if (!Object().IsActiveInScene()) {
        // Dropping the motion here keeps a hidden map from gliding on when it is shown again.
        motion = {};
        return;
    }
    // A finger that rests on the map still counts as input, so the speed is updated even while the
    // motion is at rest.
    if (!referenceCamera || spawnedElements.empty() || (!receivingInput && motion.IsAtRest()))
        return;
    UpdateScrollSpeed(timeVals.deltaGameTime);
    if (IsMoving())
        MoveElements(motion.speed);
}

void BubbleProceduralVerticalScroller::SetScrollerAtNodeIndex(int nodeIndex)
{
    // The rebuild comes first because an item has a position only while its element is placed. The
    // last line then shifts everything by the difference: a target of 3 and a node at 5 give a
    // move of -2.
    SetScrollerAtElementIndex(column->ElementOf(nodeIndex));
    const BubbleVerticalScrollerElement* element = GetScrollerElementForNodeIndex(nodeIndex);
    const std::optional<Vector3> node = element ? element->GetItemPosition(nodeIndex) : std::nullopt;
    if (!node) {
        KESLogger::LogError("Could not find current level node");
        return;
    }
    const float share = BubbleScreenController::instance()->LayoutValues().currLevelNodeScreenBottomOffset;
    const float pixels =
        static_cast<float>(KESScreen::height()) * share + KESAppScreenManager::instance->GetSafeAreaRect().y;
    // On a low screen, a tray of promoted apps lifts the footer's button beyond that height.
    constexpr float NODE_RADIUS = 120; // canvas units
    // The higher of the two heights wins: with a layout height of 2 and a lowest height of 3, the
    // node ends at 3.
    const float lowest = BottomBound() + ConvertScreenSpaceDistanceToScrollerSpaceDistance(NODE_RADIUS);
    MoveElements(std::max(referenceCamera->ScreenToWorld({0, pixels}).y, lowest) - node->y);
}

void BubbleProceduralVerticalScroller::SetScrollerAtElementIndex(int elementIndex)
{
    // Without a last element there is no upper limit. With a last element of 9, 12 becomes 9 and
    // -3 becomes 0.
    const int index = std::max(std::min(elementIndex, column->LastElement().value_or(elementIndex)), 0);
    RebuildAround(AnchorFor(index));
}

ScrollerColumn::Placement BubbleProceduralVerticalScroller::AnchorFor(int elementIndex) const
{
    // The bottom is tested first, so in a column that ends at element 2, element 1 is anchored
    // there although it is also next to last.
    if (elementIndex <= 1)
        return AnchorAtBottom(elementIndex);
    if (const std::optional<int> last = column->LastElement(); last && elementIndex >= *last - 1)
        return {elementIndex, TopBound() - column->ShapeOf(*last).heightToTop};
    return {elementIndex, 0};
}

void BubbleProceduralVerticalScroller::Refresh()
{
    // Nothing is rebuilt while the current element isn't placed, as there is no placement to keep.
    if (const Element* current = GetScrollerElementForNodeIndex(column->FirstItemOf(currentElementIndex)))
        RebuildAround(PlacementOf(*current));
}

const BubbleProceduralVerticalScroller::Margins& BubbleProceduralVerticalScroller::DeviceMargins() const
{
    const KESAppScreenManager& screen = *KESAppScreenManager::instance;
    // Orientation matters on tablets only; a phone has one set of margins.
    if (!screen.isTablet())
        return phoneMargins;
    return screen.isPortrait() ? tabletPortraitMargins : tabletLandscapeMargins;
}

void BubbleProceduralVerticalScroller::Describe(FieldVisitor& fields)
{
    VerticalScroller::Describe(fields);
    VORPEX_FIELDS(fields, phoneMargins, tabletPortraitMargins, tabletLandscapeMargins);
}

} // namespace vorpex
