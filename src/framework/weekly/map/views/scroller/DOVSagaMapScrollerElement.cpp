/*
 * Fills one block of the event map's column with the levels that belong to its current place. The
 * first update checks the scene's lists; after that, each change of index gives the nodes their
 * levels, locks or opens the roads and randomizes the scenery. Nodes and roads are parallel lists:
 * the same position in both means a level and the road that leaves it. Lookups take level indices
 * from 0 and subtract the block's start index, while the badge and decoration lists hold level
 * numbers from 1.
 */
#include "framework/weekly/map/views/scroller/DOVSagaMapScrollerElement.h"

#include "core/device/KESAppScreenManager.h"
#include "framework/weekly/map/DOVEventMapTheme.h"
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceController.h"
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNode.h"
#include "framework/weekly/map/views/scenery/DOVSagaMapImageHolderGroupLogic.h"
#include "framework/weekly/map/views/scroller/DOVSagaMapPathSegment.h"
#include "platform/base/Ranges.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(DOVSagaMapScrollerElement);

// The lists run from the lowest part up, so the top ones are reached from the back. With three
// parts and a count of 2, positions 2 and 1 are switched and 0 is left as it was. A count beyond
// the size stops at the first part, and zero or less changes nothing.
template <class Part>
static void SetTopPartsActive(const std::vector<Ref<Part>>& parts, bool isActive, int count)
{
    for (auto part = parts.rbegin(); part != parts.rend() && count > 0; ++part, --count)
        (*part)->Object().SetActive(isActive);
}

void DOVSagaMapScrollerElement::DoFirstUpdate()
{
    DOVVerticalScrollerElement::DoFirstUpdate();
    // Equal sizes are what lets the rest of the class use a node's position in pathSegments
    // without a check of its own.
    if (NumOfNodesInElement() != Shape().itemCount || pathSegments.size() != levelNodes.size())
        throw std::invalid_argument("The event map's element " + OriginalName() +
                                    " needs one node and one path segment for each of its items.");
    for (const Ref<DOVSagaMapLevelNode>& node : levelNodes)
        node->Init();
    for (const Ref<DOVSagaMapPathSegment>& segment : pathSegments)
        segment->Init();
    // A missing theme is only logged, so the element carries on with the path colors it already
    // has.
    if (DOVSagaMapWorldSpaceController::Around(*this).GetSagaMapTheme())
        RefreshPathColors();
    else
        KESLogger::LogException(
            std::runtime_error("Could not find DOVSagaMapWeeklyEventsWorldSpaceConfigData! We only support "
                               "weekly events config data for saga map at the moment."));
}

void DOVSagaMapScrollerElement::OnCurrentIndexUpdated(int startNodeIndex, bool argIsInfinite)
{
    isInfinite = argIsInfinite;
    const DOVSagaMapWorldSpaceController& map = DOVSagaMapWorldSpaceController::Around(*this);
    // The road to a new level stays locked until the transition fills it.
    const int firstLockedRoad = map.currentLevel() - (map.isUnlockNextLevelTransitionInProgress ? 1 : 0);
    for (int i = 0; i < NumOfNodesInElement(); ++i) {
        const int levelIndex = startNodeIndex + i;
        // Indices below 0 lie under the first level, so their nodes are hidden and get no level
        // data.
        if (levelIndex < 0)
            levelNodes[i]->Object().SetActive(false);
        else
            levelNodes[i]->SetLevelData(levelIndex);
        levelNodes[i]->Object().SetName("Level " + std::to_string(levelIndex + 1));
        // The left side is the number of the level that the road leaves. With current level 5, the
        // road from 4 to 5 is open and those from 5 upwards are locked; during the unlock
        // transition the limit drops to 4, which locks the road from 4 to 5 as well.
        pathSegments[i]->SetLockedState(levelIndex + 1 >= firstLockedRoad);
    }
    for (const Ref<DOVSagaMapImageHolderGroupLogic>& group : sceneryGroups)
        group->Randomize(CurrentIndex());
}

DOVSagaMapLevelNode* DOVSagaMapScrollerElement::GetNode(int levelIndex) const
{
    // With a start index of 6 and three nodes, level index 7 gives position 1, while 5 and 9 fall
    // outside and give null.
    const int index = levelIndex - CurrentStartNodeIndex();
    return index >= 0 && index < NumOfNodesInElement() ? levelNodes[index].Get() : nullptr;
}

DOVSagaMapPathSegment* DOVSagaMapScrollerElement::GetPathSegment(int levelIndex) const
{
    // GetNode does the range check here; the subtraction is then valid for the roads too.
    return GetNode(levelIndex) ? pathSegments[levelIndex - CurrentStartNodeIndex()].Get() : nullptr;
}

// Appearance.

void DOVSagaMapScrollerElement::UpdateNodeButtons(const std::vector<int>& badgeNodes,
                                                  const std::vector<int>& decorationNodes, bool sagaMapShown)
{
    using NodeType = DOVSagaMapLevelNodeButton::NodeType;
    for (const Ref<DOVSagaMapLevelNode>& node : levelNodes) {
        // Each node starts from Normal, so one whose level has left both lists loses its earlier
        // type.
        NodeType type = NodeType::Normal;
        if (Contains(badgeNodes, node->LevelNumber()))
            type = NodeType::Badge;
        else if (Contains(decorationNodes, node->LevelNumber()))
            type = NodeType::Decoration;
        node->SetNodeButton(type, sagaMapShown);
    }
}

void DOVSagaMapScrollerElement::RefreshAllNodeButtonState()
{
    for (const Ref<DOVSagaMapLevelNode>& node : levelNodes)
        node->RefreshAllNodeButtonTypeStates();
}

void DOVSagaMapScrollerElement::RefreshPathColors()
{
    if (const DOVEventMapTheme* theme = DOVSagaMapWorldSpaceController::Around(*this).GetSagaMapTheme())
        for (const Ref<DOVSagaMapPathSegment>& segment : pathSegments)
            segment->SetPathColors(theme->mapPathColor, theme->mapPathFilledColor);
}

void DOVSagaMapScrollerElement::UpdateElementActiveNodes(bool isActive, int nodesToModify)
{
    SetTopPartsActive(levelNodes, isActive, nodesToModify);
}

void DOVSagaMapScrollerElement::UpdateElementActiveSegments(bool isActive, int segmentsToModify)
{
    SetTopPartsActive(pathSegments, isActive, segmentsToModify);
}

// Decorations.

Transform& DOVSagaMapScrollerElement::GetDecorationTransformForNode(const DOVSagaMapLevelNode& node) const
{
    if (decorationLocations.empty()) {
        KESLogger::LogErrorFormat(
            "No spot for the decoration of level index {0}: no decoration positions are set up in {1}.",
            node.LevelIndex(), OriginalName());
        return GetTransform();
    }
    // Depth is left out of the distance. If two spots are equally near, the one listed first wins.
    const Vector2 place = node.GetTransform().Position().XY();
    return **std::ranges::min_element(decorationLocations, {}, [place](const Ref<Transform>& spot) {
        return Distance(spot->Position().XY(), place);
    });
}

float DOVSagaMapScrollerElement::GetDecorationNodeElementOffset(int nodeIndex) const
{
    const KESAppScreenManager& screen = *KESAppScreenManager::instance;
    const DOVSagaMapLevelNode* node = GetNode(nodeIndex);
    // The button's type is read here, so UpdateNodeButtons must have marked the level as a
    // decoration beforehand.
    if (screen.isPortrait() || screen.isTablet() || !node ||
        node->GetButton().type() != DOVSagaMapLevelNodeButton::NodeType::Decoration)
        return 0;
    // A spot exactly at the element's own height counts as below. That includes the fallback to
    // the element's own transform when there are no spots.
    const bool isAbove = GetDecorationTransformForNode(*node).Position().y > GetTransform().Position().y;
    return isAbove ? topDecorationHeightOffset : bottomDecorationHeightOffset;
}

// Touches.

void DOVSagaMapScrollerElement::CancelPossibleButtonClicks()
{
    for (const Ref<DOVSagaMapLevelNode>& node : levelNodes)
        node->GetButton().CancelButtonClick();
}

void DOVSagaMapScrollerElement::HookIntoPointerEvents(OnPointer onPointerDown, OnPointer onPointerUp,
                                                      OnPointer onDrag, const Listener<int>& onNodeClicked)
{
    for (const Ref<DOVSagaMapLevelNode>& node : levelNodes)
        node->HookIntoPointerEvents(onPointerDown, onPointerUp, onDrag, onNodeClicked);
}

void DOVSagaMapScrollerElement::Describe(FieldVisitor& fields)
{
    DOVVerticalScrollerElement::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, levelNodes, pathSegments);
    VORPEX_FIELDS(fields, decorationLocations, sceneryGroups, topDecorationHeightOffset,
                  bottomDecorationHeightOffset);
}

} // namespace vorpex
