#pragma once

#include "core/managers/KESIUpdatable.h"
#include "game/map/Forward.h"
#include "platform/base/Listener.h"
#include "platform/scene/Component.h"

#include <memory>

namespace vorpex
{

/// The endless column of levels. Level indices count from 0; a node shows its index + 1.
class BubbleSagaMap : public Component, public KESIUpdatable
{
public:
    using IndexListener = Listener<VerticalScrollerElement&, bool>;

    /// Null before the screens exist.
    static Ref<BubbleSagaMap> instance();
    static bool IsLevelIndexUnlocked(int levelIndex);

    /// Taps on nodes do nothing. Transitions and the popup before a level set it.
    bool isInputBlocked = false;
    /// False also between two states, and while the next level's popup is on its way.
    bool MayChooseLevel() const;

    const BubbleSagaMapDefinitions& SagaMapDefinitions() const { return *sagaMapDefinitions; }
    BubbleProceduralVerticalScroller& Scroller() const;

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;

    /// Keeps the first level clear of what stands at the bottom of the screen.
    void UpdateScrollerSize();
    void SetSagaMapToLevel(int levelIndex);
    /// Nodes keep their look until this is called or they come into view anew.
    void RefreshScroller();
    void SetScrollerInteractable(bool isInteractable);

    // Null for a level that is too far from the view.
    BubbleSagaMapLevelNode* GetNodeForLevelIndex(int levelIndex) const;
    BubbleSagaMapPathSegment* GetPathSegmentStartingAtLevelIndex(int levelIndex) const;

    int GetScrollerIndexForCurrentHighestLevel() const;
    int GetCurrentScrollerIndex() const;
    void AddOnScrollerCurrentIndexUpdatedListener(const IndexListener& listener);
    void RemoveOnScrollerCurrentIndexUpdatedListener(const IndexListener& listener);

    void Describe(FieldVisitor& fields) override;

private:
    static constexpr int NUM_NODES_TO_SEND_SCROLL_EVENT = 10;

    BubbleSagaMapScrollerElement* ElementOf(int levelIndex) const;
    void OnScrollerIndexUpdated(VerticalScrollerElement& element, bool isManualScroll);

    std::shared_ptr<BubbleSagaMapDefinitions> sagaMapDefinitions;
    Ref<BubbleProceduralVerticalScroller> scroller;

    int currentScrollIndex = 0;         // the element that the scroller reported last
    int currentNodeOffsetFromStart = 0; // scrolled since the last analytics event; negative: back
};

} // namespace vorpex
