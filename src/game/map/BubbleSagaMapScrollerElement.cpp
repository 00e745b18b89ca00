/*
 * Fills one stretch of the level map with the levels that its start index gives it. The first
 * update checks the wiring, starts nodes and segments and hands their curves to the scenery; later
 * index updates renumber the nodes, lock or unlock the segments and let the scenery follow.
 * levelNodes and pathSegments run in parallel, so a place found among the nodes also serves for
 * the segments.
 */
#include "game/map/BubbleSagaMapScrollerElement.h"

#include "game/map/BubbleSagaMap.h"
#include "game/map/BubbleSagaMapLevelNode.h"
#include "game/map/BubbleSagaMapPathSegment.h"
#include "game/map/scenery/MapScenery.h"
#include "game/shooter/WorldSpaceButton2D.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

#include <stdexcept>

namespace vorpex
{

VORPEX_COMPONENT(BubbleSagaMapScrollerElement);
VORPEX_COMPONENT(BubbleSagaMapPathSegment);
VORPEX_COMPONENT(BubbleSplinePath);

void BubbleSagaMapScrollerElement::DoFirstUpdate()
{
    BubbleVerticalScrollerElement::DoFirstUpdate();
    // The other methods use a node's place to index pathSegments without a check, so unequal lists
    // must stop here.
    if (std::ssize(levelNodes) != Shape().itemCount || pathSegments.size() != levelNodes.size())
        throw std::invalid_argument("The map's stretch " + OriginalName() +
                                    " needs one node and one path segment for each of its items.");
    for (const Ref<BubbleSagaMapLevelNode>& node : levelNodes)
        node->Init();
    for (const Ref<BubbleSagaMapPathSegment>& segment : pathSegments) {
        // Curves must reach the scenery before its first ShowStretch, since it reads them only
        // while it scatters things. A segment without a curve keeps nothing clear.
        segment->Init();
        if (const std::optional<KESBezierPath> path = segment->GetBezierPath())
            scenery->KeepClear(*path);
    }
}

void BubbleSagaMapScrollerElement::OnCurrentIndexUpdated(int startNodeIndex, bool argIsInfinite)
{
    // Kept because Refresh passes it in again.
    isInfinite = argIsInfinite;
    for (std::size_t i = 0; i < levelNodes.size(); ++i) {
        // With a start index of 20, the node at i = 2 gets level index 22 and the name "Level 23".
        const int levelIndex = startNodeIndex + static_cast<int>(i);
        BubbleSagaMapLevelNode& node = *levelNodes[i];
        // A stretch may begin below the first level; nodes with a negative index are switched off
        // and get no level data.
        node.Object().SetActive(levelIndex >= 0);
        if (levelIndex >= 0)
            node.SetLevelData(levelIndex);
        node.Object().SetName("Level " + std::to_string(levelIndex + 1));
        // A segment leads on to the next level, so it is that level's lock that counts: the one
        // after index 22 opens with index 23.
        pathSegments[i]->SetLockedState(!BubbleSagaMap::IsLevelIndexUnlocked(levelIndex + 1));
    }
    scenery->ShowStretch(CurrentIndex());
}

std::optional<std::size_t> BubbleSagaMapScrollerElement::PlaceOf(int levelIndex) const
{
    // Asks the nodes themselves which level they hold, so the answer follows the last SetLevelData
    // and not the start index.
    for (std::size_t i = 0; i < levelNodes.size(); ++i)
        if (levelNodes[i]->LevelIndex() == levelIndex)
            return i;
    return std::nullopt;
}

BubbleSagaMapLevelNode* BubbleSagaMapScrollerElement::GetNode(int levelIndex) const
{
    const auto place = PlaceOf(levelIndex);
    return place ? levelNodes[*place].Get() : nullptr;
}

BubbleSagaMapPathSegment* BubbleSagaMapScrollerElement::GetPathSegment(int levelIndex) const
{
    const auto place = PlaceOf(levelIndex);
    return place ? pathSegments[*place].Get() : nullptr;
}

std::optional<Vector3> BubbleSagaMapScrollerElement::GetItemPosition(int nodeIndex) const
{
    const BubbleSagaMapLevelNode* node = GetNode(nodeIndex);
    return node ? std::optional(node->GetTransform().Position()) : std::nullopt;
}

void BubbleSagaMapScrollerElement::CancelPossibleButtonClicks()
{
    for (const Ref<BubbleSagaMapLevelNode>& node : levelNodes)
        node->GetButton().CancelButtonClick();
}

void BubbleSagaMapScrollerElement::HookIntoPointerEvents(OnPointer onPointerDown, OnPointer onPointerUp,
                                                         OnPointer onDrag)
{
    for (const Ref<BubbleSagaMapLevelNode>& node : levelNodes)
        node->GetButton().AddScrollListeners(onPointerDown, onPointerUp, onDrag);
}

void BubbleSagaMapScrollerElement::Describe(FieldVisitor& fields)
{
    BubbleVerticalScrollerElement::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, levelNodes, pathSegments, scenery);
}

} // namespace vorpex
