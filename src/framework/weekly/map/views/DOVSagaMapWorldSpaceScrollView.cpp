/*
 * Stands between the map's controller and the scroller: it turns levels and shared definitions
 * into the node indices, templates and sizes that the scroller works with. It also decides at
 * which level the blocker stands and whether a level is reached by scrolling or by a jump.
 * Configure must come first, because the other methods read the definitions without checking for
 * null.
 */
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceScrollView.h"

#include "framework/map/DOVPlayfieldSpacingValues.h"
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceController.h"
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNode.h"
#include "framework/weekly/map/views/scroller/DOVSagaMapPathSegment.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVSagaMapWorldSpaceScrollView);

void DOVSagaMapWorldSpaceScrollView::Configure(std::shared_ptr<DOVSagaMapDefinitions> argSagaMapDefinitions,
                                               const Listener<int>& onNodeClicked)
{
    sagaMapDefinitions = std::move(argSagaMapDefinitions);
    scroller->Configure(onNodeClicked);
}

void DOVSagaMapWorldSpaceScrollView::ConfigureLevelMarker(int selectedLevel,
                                                          const std::shared_ptr<Sprite>& markerSprite)
{
    scroller->ConfigureLevelMarker(selectedLevel, markerSprite, *sagaMapDefinitions->nodeMarkerTemplate);
}

void DOVSagaMapWorldSpaceScrollView::InitializeLevelBlocker(const Listener<>& onBlockerTimerFinished)
{
    if (sagaMapDefinitions->sagaMapBlockerTemplate)
        scroller->InitializeLevelBlocker(*sagaMapDefinitions->sagaMapBlockerTemplate, onBlockerTimerFinished);
}

float DOVSagaMapWorldSpaceScrollView::GetOrthographicSize() const
{
    // The camera size follows the playfield's width, so a wider playfield zooms the map out in
    // proportion.
    return sagaMapDefinitions->playfieldSpacingValues->GetPlayfieldHorizontalSize() *
           sagaMapDefinitions->orthgraphicCameraSizingConstant;
}

void DOVSagaMapWorldSpaceScrollView::SetSagaMapToLevel(int currentLevel, int totalNumLevels,
                                                       const std::vector<int>& dealsToBadgeStatus,
                                                       bool updateElementPositions, bool sagaMapShown)
{
    scroller->SetUpBadgeCheckPointLocation(totalNumLevels, dealsToBadgeStatus);
    // Levels count from 1 and node indices from 0. Level 31 of 30 is held at 30 and becomes index
    // 29.
    scroller->SetScrollerAtNodeIndex(std::min(currentLevel, totalNumLevels) - 1);
    // During a transition the elements stay put, because the steps of the transition move the map
    // and the marker themselves.
    if (updateElementPositions &&
        !DOVSagaMapWorldSpaceController::Around(*this).isUnlockNextLevelTransitionInProgress)
        scroller->UpdateElementPositions(0, sagaMapShown);
}

// The action is called on both paths, after the scroll or right after the jump. The transition
// waits for it, so a path without it would leave the input switched off.
void DOVSagaMapWorldSpaceScrollView::AttemptToScrollSagaMapToLevel(int level, const Listener<>& action)
{
    const DOVSagaMapLevelNode* node = GetNodeForLevel(level);
    if (node && node->GetButton().type() != DOVSagaMapLevelNodeButton::NodeType::Decoration)
        return scroller->SetUpAutoScrollToNodeIndex(level, action);
    // A node that isn't spawned is too far away for one push.
    scroller->SetScrollerAtNodeIndex(level - 1);
    action();
}

void DOVSagaMapWorldSpaceScrollView::ShowLockPathForNode(int level)
{
    // The road into a level belongs to the level before it: for level 8 it is the segment that
    // starts at 7.
    if (DOVSagaMapPathSegment* road = GetPathSegmentStartingAtLevel(level - 1))
        road->SetLockedState(true);
}

// Returns true only when an enabled blocker changes its level, which includes losing its place at
// the end of the map. The controller resets a completed state on that answer. Switching the
// blocker off removes it but returns false.
bool DOVSagaMapWorldSpaceScrollView::UpdateBlockedLevel(int highestLevel, int numTotalLevels,
                                                        BlockerState blockerState, bool blockerEnabled)
{
    if (!blockerEnabled || !IsBlockerEnabled()) {
        if (GetBlockerLevel() >= 0)
            scroller->SetBlockedLevel(-1);
        return false;
    }
    // While the player waits, the blocker stays at their own level. GetBlockerTargetLevel looks
    // above the level it is given: with a distance of 5, it would answer 16 for level 11 and move
    // the blocker away too early.
    int level = blockerState == BlockerState::InProgress
                    ? highestLevel
                    : sagaMapDefinitions->GetBlockerTargetLevel(highestLevel);
    // Beyond the last level there is nothing to guard. With 30 levels, a target of 31 becomes -1,
    // the value for no blocker.
    if (level > numTotalLevels)
        level = -1;
    if (level == GetBlockerLevel())
        return false;
    scroller->SetBlockedLevel(level);
    return true;
}

void DOVSagaMapWorldSpaceScrollView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, scroller);
}

} // namespace vorpex
