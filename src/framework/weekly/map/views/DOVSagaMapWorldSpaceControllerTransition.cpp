// After a win: the map scrolls on, the marker fills the road, and the next node opens. The steps stand in
// order.

#include "framework/weekly/map/views/DOVSagaMapWorldSpaceController.h"

#include "core/time/KESTimers.h"
#include "core/tween/KESTweenerBase.h"
#include "framework/audio/DOVAudioManager.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceScrollView.h"
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNode.h"
#include "framework/weekly/map/views/scroller/DOVSagaMapPathSegment.h"

namespace vorpex
{

constexpr float TRANSITION_PAUSE_SECONDS = 0.25f;

void DOVSagaMapWorldSpaceController::ShowPathToHighestLevelLocked()
{
    scrollView->ShowLockPathForNode(_currentLevel);
}

// Dereferences transition, so it may be called only while one is running. Each step asks for the
// next one through it.
Listener<> DOVSagaMapWorldSpaceController::StepOfTransition(void (DOVSagaMapWorldSpaceController::*step)())
{
    return {*transition, [this, step] { (this->*step)(); }};
}

void DOVSagaMapWorldSpaceController::TransitionFromLastLevelToCurrentLevel(const Listener<>& onComplete)
{
    // A transition that is still running is finished first, including its onComplete. Otherwise
    // its caller would never hear back and input could stay off.
    if (transition)
        CutTransitionShort();
    transition = std::make_unique<Transition>();
    transition->onComplete = onComplete;
    DOVStandardUIManager::dovInstance()->DisableInput();
    UpdateSagaMapNodeForLevel(_currentLevel - 1);
    std::make_shared<KESCountdownTimer>(
        TRANSITION_PAUSE_SECONDS, StepOfTransition(&DOVSagaMapWorldSpaceController::ScrollToCurrentLevel))
        ->Start();
}

void DOVSagaMapWorldSpaceController::ScrollToCurrentLevel()
{
    scrollView->AttemptToScrollSagaMapToLevel(
        _currentLevel, StepOfTransition(&DOVSagaMapWorldSpaceController::PauseBeforeRoadFill));
}

void DOVSagaMapWorldSpaceController::PauseBeforeRoadFill()
{
    std::make_shared<KESCountdownTimer>(
        TRANSITION_PAUSE_SECONDS,
        StepOfTransition(&DOVSagaMapWorldSpaceController::SelectHighestUnlockedLevel))
        ->Start();
}

void DOVSagaMapWorldSpaceController::SelectHighestUnlockedLevel()
{
    UpdateSagaMapNodeForLevel(_currentLevel - 1);
    DOVSagaMapPathSegment* road = scrollView->GetPathSegmentStartingAtLevel(_currentLevel - 1);
    // There is no road when the segment isn't spawned or when no level comes before this one. The
    // chain must still end properly, because onComplete is what gives the input back.
    if (!road)
        return CompleteTransition();
    DOVAudioManager::Sounds().sagaMapUnlockMovement.Play();
    // Marker and fill get the same duration, delay and curve, so they travel together. The
    // marker's callback is empty: the fill alone leads to the next step, which would otherwise run
    // twice.
    scrollView->Scroller().MoveLevelMarkerToNode(_currentLevel, pathFillDuration, pathFillTweenCurve, 0, {});
    transition->roadFill =
        road->GetPathFillTween(pathFillDuration, 0, pathFillTweenCurve,
                               StepOfTransition(&DOVSagaMapWorldSpaceController::UnlockCurrentNode));
    transition->roadFill->Start();
}

void DOVSagaMapWorldSpaceController::UnlockCurrentNode()
{
    // Without a node there is no animation to wait for, so the transition completes at once.
    if (DOVSagaMapLevelNode* node = scrollView->GetNodeForLevel(_currentLevel))
        node->PlayUnlockAnimation(StepOfTransition(&DOVSagaMapWorldSpaceController::CompleteTransition));
    else
        CompleteTransition();
}

void DOVSagaMapWorldSpaceController::CompleteTransition()
{
    // The transition is taken out of its member and onComplete copied before anything else
    // happens, so the callback can start a new transition without this one being in the way.
    const Listener<> onComplete = std::exchange(transition, nullptr)->onComplete;
    isUnlockNextLevelTransitionInProgress = false;
    // The new level may be the one that the blocker guards. The popup then explains the wait, and
    // the time is passed on because the blocker is now in view.
    if (IsLevelBlocked(_currentLevel)) {
        DOVStandardUIManager::dovInstance()->ShowWeeklyEventSagaMapBlockerPopup(_currentLevel);
        ShowBlockerTime();
    }
    onComplete();
}

void DOVSagaMapWorldSpaceController::CutTransitionShort()
{
    // Cleared even when no transition is running, since the map can be opened with the flag set
    // and hidden again before the first step.
    isUnlockNextLevelTransitionInProgress = false;
    if (!transition)
        return;
    // Keeps a copy while the original is destroyed at the end of this line, and with it the steps
    // bound to it. When the fill below jumps to its end and calls its completion,
    // UnlockCurrentNode therefore no longer runs.
    const Transition rest = *std::exchange(transition, nullptr);
    if (rest.roadFill)
        rest.roadFill->Remove(TweenedValue::JumpsToItsEnd, OnComplete::IsCalled);
    // The marker may have been stopped halfway, so it is put at the level where the full
    // transition would have left it.
    SetSagaMapLevelMarkerToLevel(_currentLevel, false);
    rest.onComplete();
}

} // namespace vorpex
