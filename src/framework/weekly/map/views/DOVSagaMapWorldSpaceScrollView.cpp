#include "framework/weekly/map/views/DOVSagaMapWorldSpaceScrollView.h"

#include "framework/map/DOVPlayfieldSpacingValues.h"
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceController.h"
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNode.h"
#include "framework/weekly/map/views/scroller/DOVSagaMapPathSegment.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVSagaMapWorldSpaceScrollView);

void DOVSagaMapWorldSpaceScrollView::Configure(std::shared_ptr<DOVSagaMapDefinitions> argSagaMapDefinitions,
                                               const Listener<int>& argOnNodeClicked)
{
    sagaMapDefinitions = std::move(argSagaMapDefinitions);
    scroller->Configure(argOnNodeClicked);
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
    return sagaMapDefinitions->playfieldSpacingValues->GetPlayfieldHorizontalSize() *
           sagaMapDefinitions->orthgraphicCameraSizingConstant;
}

void DOVSagaMapWorldSpaceScrollView::SetSagaMapToLevel(int argCurrentLevel, int argTotalNumLevels,
                                                       const std::vector<int>& argDealsToBadgeStatus,
                                                       bool updateElementPositions, bool sagaMapShown)
{
    scroller->SetUpBadgeCheckPointLocation(argTotalNumLevels, argDealsToBadgeStatus);
    scroller->SetScrollerAtNodeIndex(std::min(argCurrentLevel, argTotalNumLevels) - 1);
    if (updateElementPositions &&
        !DOVSagaMapWorldSpaceController::Around(*this).isUnlockNextLevelTransitionInProgress)
        scroller->UpdateElementPositions(0, sagaMapShown);
}

void DOVSagaMapWorldSpaceScrollView::AttemptToScrollSagaMapToLevel(int argLevel, const Listener<>& argAction)
{
    const DOVSagaMapLevelNode* node = GetNodeForLevel(argLevel);
    if (node && node->GetButton().type() != DOVSagaMapLevelNodeButton::NodeType::Decoration)
        return scroller->SetUpAutoScrollToNodeIndex(argLevel, argAction);
    // A node that isn't spawned is too far away for one push.
    scroller->SetScrollerAtNodeIndex(argLevel - 1);
    argAction();
}

void DOVSagaMapWorldSpaceScrollView::ShowLockPathForNode(int argLevel)
{
    if (DOVSagaMapPathSegment* road = GetPathSegmentStartingAtLevel(argLevel - 1))
        road->SetLockedState(true);
}

bool DOVSagaMapWorldSpaceScrollView::UpdateBlockedLevel(int highestLevel, int numTotalLevels,
                                                        BlockerState blockerState, bool blockerEnabled)
{
    if (!blockerEnabled || !IsBlockerEnabled()) {
        if (GetBlockerLevel() >= 0)
            scroller->SetBlockedLevel(-1);
        return false;
    }
    int level = blockerState == BlockerState::InProgress
                    ? highestLevel
                    : sagaMapDefinitions->GetBlockerTargetLevel(highestLevel);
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
