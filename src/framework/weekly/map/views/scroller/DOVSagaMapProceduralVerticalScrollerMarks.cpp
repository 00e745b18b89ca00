// The marker and the blocker.

#include "framework/weekly/map/views/scroller/DOVSagaMapProceduralVerticalScroller.h"

#include "framework/weekly/map/views/nodes/DOVSagaMapBlocker.h"
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelMarker.h"
#include "framework/weekly/map/views/scroller/DOVSagaMapPathSegment.h"
#include "platform/scene/Template.h"

namespace vorpex
{

// A second call with the same mark keeps the existing object and ignores the template, so callers
// may configure repeatedly without making duplicates. The layer is copied from the parent on each
// call, over the mark's whole hierarchy.
template <class Mark> static void CreateMarkOnce(Ref<Mark>& mark, const Template& source, SceneObject& parent)
{
    if (!mark)
        mark = source.Instantiate<Mark>(&parent);
    if (!mark)
        throw std::invalid_argument("The event map can't use the template " + source.AssetPath() + ".");
    mark->Object().SetLayerRecursively(parent.Layer());
}

// This has to come before SetLevelMarkerAtNode, MoveLevelMarkerToNode and RemoveLevelMarker, which
// use levelMarker without a check. Calling it again changes the sprite and the level but keeps the
// first template's object.
void DOVSagaMapProceduralVerticalScroller::ConfigureLevelMarker(int selectedLevel,
                                                                const std::shared_ptr<Sprite>& markerSprite,
                                                                const Template& markerTemplate)
{
    CreateMarkOnce(levelMarker, markerTemplate, Object());
    levelMarker->Configure(markerSprite);
    SetLevelMarkerAtNode(selectedLevel, false, {});
}

void DOVSagaMapProceduralVerticalScroller::SetLevelMarkerAtNode(int nextLevel, bool animate,
                                                                const Listener<>& onComplete)
{
    // The level is stored first because GetMarkedNode looks the node up from it. If that level's
    // element isn't spawned, the marker is handed a null node.
    markedLevel = nextLevel;
    levelMarker->AppearAtNode(GetMarkedNode(), blockerLevel, animate, onComplete);
}

void DOVSagaMapProceduralVerticalScroller::MoveLevelMarkerToNode(int nextLevel, float animationDuration,
                                                                 TweenEasing animationEasing,
                                                                 float animationDelay,
                                                                 const Listener<>& onComplete)
{
    // Both GetMarkedNode and GetMarkerPath read markedLevel, so it must already hold the
    // destination, not the level being left.
    markedLevel = nextLevel;
    levelMarker->MoveToNode(GetMarkedNode(), blockerLevel, GetMarkerPath(), animationDuration,
                            animationEasing, animationDelay, onComplete);
}

std::optional<KESBezierPath> DOVSagaMapProceduralVerticalScroller::GetMarkerPath() const
{
    // A road belongs to the level it starts from, so the road to level 8 is the one that starts at
    // level 7. For the lowest level of an element that road is part of the element below, so it
    // can be missing while the marked node itself is spawned.
    const DOVSagaMapPathSegment* road = GetPathSegmentStartingAtLevel(markedLevel - 1);
    return road ? road->GetBezierPath() : std::nullopt;
}

void DOVSagaMapProceduralVerticalScroller::RemoveLevelMarker(bool animate, const Listener<>& onComplete)
{
    // markedLevel keeps its value here, so GetMarkedNode and GetMarkerPath go on answering for the
    // level that was left.
    levelMarker->LeaveNode(animate, onComplete);
}

void DOVSagaMapProceduralVerticalScroller::SetLevelMarkerSprite(const std::shared_ptr<Sprite>& markerSprite)
{
    if (levelMarker)
        levelMarker->SetSprite(markerSprite);
}

void DOVSagaMapProceduralVerticalScroller::UpdateLevelMarker()
{
    if (levelMarker)
        levelMarker->OnSegmentUpdated(GetMarkedNode(), blockerLevel);
}

void DOVSagaMapProceduralVerticalScroller::InitializeLevelBlocker(const Template& blockerTemplate,
                                                                  const Listener<>& onBlockerTimerFinished)
{
    // A repeated call keeps the blocker and its blockerLevel and only hands over the new callback;
    // the update then passes it the node of that level again.
    CreateMarkOnce(levelBlocker, blockerTemplate, Object());
    levelBlocker->ConfigureBlocker(onBlockerTimerFinished);
    UpdateLevelBlocker();
}

void DOVSagaMapProceduralVerticalScroller::SetBlockedLevel(int level)
{
    // Without a blocker the level isn't remembered either, so InitializeLevelBlocker has to run
    // first.
    if (!levelBlocker)
        return;
    blockerLevel = level;
    UpdateLevelBlocker();
    // The marker is told the blocked level along with its node, so it has to be updated whenever
    // that level changes, even if its own level stays the same.
    UpdateLevelMarker();
}

void DOVSagaMapProceduralVerticalScroller::UpdateLevelBlocker()
{
    if (levelBlocker)
        levelBlocker->OnSegmentUpdated(GetBlockedNode());
}

void DOVSagaMapProceduralVerticalScroller::UpdateLevelBlockerTheme(const DOVSagaMapBlockerTheme* theme)
{
    if (levelBlocker && theme)
        levelBlocker->UpdateBlockerTheme(*theme);
}

void DOVSagaMapProceduralVerticalScroller::SetBlockerUnblockTime(DateTime time)
{
    if (levelBlocker)
        levelBlocker->SetUnblockTime(time);
}

void DOVSagaMapProceduralVerticalScroller::CancelUnblockTimer()
{
    if (levelBlocker)
        levelBlocker->CancelUnblockTimer();
}

void DOVSagaMapProceduralVerticalScroller::PlayUnblockAnimation(const Listener<>& onComplete)
{
    if (levelBlocker)
        levelBlocker->PlayUnblockAnimation(onComplete);
}

void DOVSagaMapProceduralVerticalScroller::PlayBlockAnimation(const Listener<>& onComplete)
{
    if (levelBlocker)
        levelBlocker->PlayBlockAnimation(onComplete);
}

} // namespace vorpex
