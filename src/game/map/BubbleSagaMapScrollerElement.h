#pragma once

#include "game/map/Forward.h"
#include "game/map/scroller/BubbleVerticalScrollerElement.h"

#include <vector>

namespace vorpex
{

/// A stretch of the level map: some nodes, the path from each to the next, and the scenery around them.
class BubbleSagaMapScrollerElement : public BubbleVerticalScrollerElement
{
public:
    // Null for a level that it doesn't show.
    BubbleSagaMapLevelNode* GetNode(int levelIndex) const;
    /// The one that leads on from this level.
    BubbleSagaMapPathSegment* GetPathSegment(int levelIndex) const;
    std::optional<Vector3> GetItemPosition(int nodeIndex) const override;

    /// Throws std::invalid_argument unless it has one node and one segment for each item.
    void DoFirstUpdate() override;
    void CancelPossibleButtonClicks() override;
    void HookIntoPointerEvents(OnPointer onPointerDown, OnPointer onPointerUp, OnPointer onDrag) override;
    void Refresh() override { OnCurrentIndexUpdated(CurrentStartNodeIndex(), isInfinite); }

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCurrentIndexUpdated(int startNodeIndex, bool argIsInfinite) override;

private:
    std::optional<std::size_t> PlaceOf(int levelIndex) const;

    std::vector<Ref<BubbleSagaMapLevelNode>> levelNodes; // from the bottom up
    std::vector<Ref<BubbleSagaMapPathSegment>> pathSegments;
    Ref<MapScenery> scenery;
    bool isInfinite = false;
};

} // namespace vorpex
