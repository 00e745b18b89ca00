#pragma once

#include "framework/weekly/Forward.h"
#include "framework/weekly/map/views/scroller/DOVVerticalScrollerElement.h"

namespace vorpex
{

class DOVSagaMapImageHolderGroupLogic;

/// A few levels of the event map, the roads that leave them, and spots for decorations.
class DOVSagaMapScrollerElement : public DOVVerticalScrollerElement
{
public:
    int NumOfNodesInElement() const { return static_cast<int>(levelNodes.size()); }
    // Null for a level that it doesn't show.
    DOVSagaMapLevelNode* GetNode(int levelIndex) const;
    DOVSagaMapPathSegment* GetPathSegment(int levelIndex) const;
    DOVSagaMapLevelNode& GetHighestNode() const { return *levelNodes.back(); }

    /// The lists hold level numbers; a badge goes before a decoration.
    void UpdateNodeButtons(const std::vector<int>& badgeNodes, const std::vector<int>& decorationNodes,
                           bool sagaMapShown);
    void RefreshAllNodeButtonState();
    void RefreshPathColors();
    // These switch the given number of nodes or roads on or off, from the top.
    void UpdateElementActiveNodes(bool isActive, int nodesToModify);
    void UpdateElementActiveSegments(bool isActive, int segmentsToModify);

    /// The nearest spot; without any, its own place.
    Transform& GetDecorationTransformForNode(const DOVSagaMapLevelNode& node) const;
    /// How much further a phone that is held sideways scrolls to show this level's decoration.
    float GetDecorationNodeElementOffset(int nodeIndex) const;

    /// Throws std::invalid_argument unless it has one node and one road for each item.
    void DoFirstUpdate() override;
    void CancelPossibleButtonClicks() override;
    void HookIntoPointerEvents(OnPointer onPointerDown, OnPointer onPointerUp, OnPointer onDrag,
                               const Listener<int>& onNodeClicked) override;
    void Refresh() override { OnCurrentIndexUpdated(CurrentStartNodeIndex(), isInfinite); }
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCurrentIndexUpdated(int startNodeIndex, bool argIsInfinite) override;

private:
    std::vector<Ref<DOVSagaMapLevelNode>> levelNodes; // from the lowest up
    std::vector<Ref<DOVSagaMapPathSegment>> pathSegments;
    std::vector<Ref<Transform>> decorationLocations;
    std::vector<Ref<DOVSagaMapImageHolderGroupLogic>> sceneryGroups;
    float topDecorationHeightOffset = 0;
    float bottomDecorationHeightOffset = 0;
    bool isInfinite = false;
};

} // namespace vorpex
