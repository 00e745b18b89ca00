#pragma once

#include "framework/weekly/map/DOVSagaMapDefinitions.h"
#include "framework/weekly/map/views/scroller/DOVSagaMapProceduralVerticalScroller.h"

namespace vorpex
{

/// Speaks to the scroller in level numbers, and decides where the blocker stands. The marker's and the
/// blocker's animations, and the listeners, are the scroller's own operations.
class DOVSagaMapWorldSpaceScrollView : public Component
{
public:
    DOVSagaMapProceduralVerticalScroller& Scroller() const { return *scroller; }

    void Configure(std::shared_ptr<DOVSagaMapDefinitions> argSagaMapDefinitions,
                   const Listener<int>& onNodeClicked);
    void ConfigureLevelMarker(int selectedLevel, const std::shared_ptr<Sprite>& markerSprite);
    void InitializeLevelBlocker(const Listener<>& onBlockerTimerFinished);
    void UpdateScrollerSize() { scroller->UpdateScrollRectSize(0, 0); }
    float GetOrthographicSize() const;

    void SetSagaMapToLevel(int currentLevel, int totalNumLevels, const std::vector<int>& dealsToBadgeStatus,
                           bool updateElementPositions, bool sagaMapShown);
    /// Glides towards the level after this one. To a decoration it jumps.
    void AttemptToScrollSagaMapToLevel(int level, const Listener<>& action);
    void RefreshScroller() { scroller->Refresh(); }
    void RefreshScrollerThemedVisuals() { scroller->RefreshAllElementsThemedVisuals(); }

    // Null for what isn't spawned.
    DOVSagaMapLevelNode* GetNodeForLevel(int level) const { return scroller->GetNodeForLevel(level); }
    DOVSagaMapScrollerElement* GetScrollerElementForLevel(int level) const
    {
        return scroller->GetScrollerElementForNodeIndex(level - 1);
    }
    DOVSagaMapPathSegment* GetPathSegmentStartingAtLevel(int level) const
    {
        return scroller->GetPathSegmentStartingAtLevel(level);
    }
    /// The road that leads to the level.
    void ShowLockPathForNode(int level);
    int GetScrollerIndexForCurrentHighestLevel(int highestLevel) const
    {
        return scroller->GetElementIndexBasedOnNodeIndex(highestLevel);
    }
    int GetCurrentScrollerIndex() const { return scroller->CurrentElementIndex(); }
    static bool IsLevelIndexUnlocked(int levelIndex, int currentLevelIndex)
    {
        return currentLevelIndex >= levelIndex;
    }

    bool IsBlockerEnabled() const
    {
        return sagaMapDefinitions && sagaMapDefinitions->GetBlockerLevelsDistance() > 0;
    }
    int GetBlockerLevel() const { return scroller->BlockerLevel(); }
    /// True when the blocker moved to another level.
    bool UpdateBlockedLevel(int highestLevel, int numTotalLevels, BlockerState blockerState,
                            bool blockerEnabled);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<DOVSagaMapProceduralVerticalScroller> scroller;
    std::shared_ptr<DOVSagaMapDefinitions> sagaMapDefinitions; // from Configure on
};

} // namespace vorpex
