/*
 * Stands between the rest of the game and the vertical scroller: the session tells which levels
 * exist and are unlocked, the scroller holds the elements, and the elements hold the nodes and
 * path segments. Lookups by level go through ElementOf to the element and then to the node or
 * segment. DoFirstUpdate has to run before scrolling is tracked, since it sets the scroller up and
 * subscribes OnScrollerIndexUpdated. That listener adds up the player's own scrolling and turns it
 * into analytics events.
 */
#include "game/map/BubbleSagaMap.h"

#include "game/analytics/events/ScreenEvents.h"
#include "game/economy/BubblePrizeBox.h"
#include "game/map/BubbleSagaMapDefinitions.h"
#include "game/map/BubbleSagaMapScrollerElement.h"
#include "game/map/hud/BubbleSagaMapFooterController.h"
#include "game/map/scroller/BubbleProceduralVerticalScroller.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/ui/BubbleUIManager.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleSagaMap);

Ref<BubbleSagaMap> BubbleSagaMap::instance()
{
    const Ref<BubbleScreenController> screens = BubbleScreenController::instance();
    return screens ? screens->SagaMap() : nullptr;
}

bool BubbleSagaMap::IsLevelIndexUnlocked(int levelIndex)
{
    // The highest unlocked level counts as unlocked: with 5 as the highest index, 5 passes and 6
    // doesn't.
    return levelIndex <= BubbleGameLogic::instance->HighestUnlockedLevelIndex();
}

bool BubbleSagaMap::MayChooseLevel() const
{
    // Unlike instance(), this has no null check, so it may be called only once the screens exist.
    const BubbleScreenController& screens = *BubbleScreenController::instance();
    return !isInputBlocked && !screens.IsBetweenStates() &&
           !screens.IsPerformingPostScreenTransitionSequences();
}

BubbleProceduralVerticalScroller& BubbleSagaMap::Scroller() const
{
    return *scroller;
}

void BubbleSagaMap::DoFirstUpdate()
{
    scroller->DoFirstUpdate();
    scroller->Setup(BubbleGameLogic::instance->MaxLevelIndex());
    // Bound anew on each run to the same method and object, so that the removal finds the earlier
    // subscription. With two of them a step back over 5 nodes would cancel itself out: the first
    // call adds -5, the second finds the index already stored, takes it for a step ahead and adds
    // 5.
    const IndexListener onIndexUpdated = Bind<&BubbleSagaMap::OnScrollerIndexUpdated>(*this);
    scroller->RemoveOnCurrentIndexUpdatedListener(onIndexUpdated); // the first update may run twice
    scroller->AddOnCurrentIndexUpdatedListener(onIndexUpdated);
}

void BubbleSagaMap::DoUpdate(const KESTimeVals& timeVals)
{
    scroller->DoUpdate(timeVals);
}

void BubbleSagaMap::UpdateScrollerSize()
{
    const BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    // The heights are read at the time of the call, so a change in the safe area, the tray or the
    // button needs another call.
    scroller->UpdateScrollRectSize(0, KESUIManager::safeAreaBottomOffset + ui.GetRoomForCrossPromoTray() +
                                          ui.SagaMapFooter()->GetCurrentLevelButtonHeight());
}

void BubbleSagaMap::SetSagaMapToLevel(int levelIndex)
{
    // Comes before the move because a node asks the session about its prize box when it is given
    // its level.
    BubbleGameLogic::instance->PrizeBoxSchedule().LoadRemoteConfigDataForSagaMapShown();
    scroller->SetScrollerAtNodeIndex(levelIndex);
}

void BubbleSagaMap::RefreshScroller()
{
    scroller->Refresh();
}

void BubbleSagaMap::SetScrollerInteractable(bool isInteractable)
{
    scroller->SetInteractable(isInteractable);
}

BubbleSagaMapScrollerElement* BubbleSagaMap::ElementOf(int levelIndex) const
{
    // Null both when the scroller has no element for the level and when the element is of another
    // type; the two lookups below pass that null on.
    return dynamic_cast<BubbleSagaMapScrollerElement*>(scroller->GetScrollerElementForNodeIndex(levelIndex));
}

BubbleSagaMapLevelNode* BubbleSagaMap::GetNodeForLevelIndex(int levelIndex) const
{
    const BubbleSagaMapScrollerElement* element = ElementOf(levelIndex);
    return element ? element->GetNode(levelIndex) : nullptr;
}

BubbleSagaMapPathSegment* BubbleSagaMap::GetPathSegmentStartingAtLevelIndex(int levelIndex) const
{
    const BubbleSagaMapScrollerElement* element = ElementOf(levelIndex);
    return element ? element->GetPathSegment(levelIndex) : nullptr;
}

int BubbleSagaMap::GetScrollerIndexForCurrentHighestLevel() const
{
    // An index of a scroller element, not of a level, so it compares with GetCurrentScrollerIndex.
    return scroller->GetElementIndexBasedOnNodeIndex(BubbleGameLogic::instance->HighestUnlockedLevelIndex());
}

int BubbleSagaMap::GetCurrentScrollerIndex() const
{
    return scroller->CurrentElementIndex();
}

void BubbleSagaMap::AddOnScrollerCurrentIndexUpdatedListener(const IndexListener& listener)
{
    scroller->AddOnCurrentIndexUpdatedListener(listener);
}

void BubbleSagaMap::RemoveOnScrollerCurrentIndexUpdatedListener(const IndexListener& listener)
{
    scroller->RemoveOnCurrentIndexUpdatedListener(listener);
}

void BubbleSagaMap::OnScrollerIndexUpdated(VerticalScrollerElement& element, bool isManualScroll)
{
    // The index is stored before the check for manual scrolling, so that a jump made by the game
    // moves the reference point without being counted. An unchanged index counts as ahead.
    const bool isAhead = element.CurrentIndex() >= std::exchange(currentScrollIndex, element.CurrentIndex());
    if (!isManualScroll)
        return;
    // Adds the nodes of the reported element, however far the index moved. With elements of 5
    // nodes, two steps ahead give 10 and send an event, while one ahead and one back give 0.
    currentNodeOffsetFromStart += isAhead ? element.Shape().itemCount : -element.Shape().itemCount;
    if (std::abs(currentNodeOffsetFromStart) < NUM_NODES_TO_SEND_SCROLL_EVENT)
        return;
    // The sum starts again from 0 after an event. It can't be 0 here, so anything not positive
    // means back.
    if (std::exchange(currentNodeOffsetFromStart, 0) > 0)
        LogAnalyticsEvent(BubbleAnalyticEvents::MapScrolledAhead());
    else
        LogAnalyticsEvent(BubbleAnalyticEvents::MapScrolledBack());
}

void BubbleSagaMap::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    // Both are used without null checks throughout the class.
    VORPEX_REQUIRED_FIELDS(fields, sagaMapDefinitions, scroller);
}

} // namespace vorpex
