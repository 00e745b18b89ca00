// The daily blocker: a gate every few levels, which opens at midnight or for a video.

#include "framework/weekly/map/views/DOVSagaMapWorldSpaceController.h"

#include "core/managers/Saved.h"
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceScrollView.h"
#include "services/ads/KESAdManager.h"

namespace vorpex
{

// Both names are keys of the saved data, so renaming one cuts the link to what players have
// already saved.
constexpr const char* BLOCKER_TIMER_STATE = "BlockerTimerState";
constexpr const char* BLOCKER_UNBLOCK_TIME = "BlockerUnblockTime";

void DOVSagaMapWorldSpaceController::InitializeLevelBlocker()
{
    if (!scrollView->IsBlockerEnabled())
        return;
    scrollView->InitializeLevelBlocker(
        Bind<&DOVSagaMapWorldSpaceController::OnBlockerTimerReachedZero>(*this));
    // Finds the blocker's level from the state held now, which may have been loaded. Only then is
    // the time shown, in case the player was already waiting.
    UpdateBlockedLevel(false);
    ShowBlockerTime();
}

int DOVSagaMapWorldSpaceController::GetBlockerLevel() const
{
    return scrollView->GetBlockerLevel();
}

bool DOVSagaMapWorldSpaceController::IsLevelBlocked(int levelNumber) const
{
    return levelNumber == GetBlockerLevel() && blockerTimerState != BlockerState::Completed;
}

bool DOVSagaMapWorldSpaceController::ShouldActivateRewardedVideo() const
{
    // Counts the level ahead too: with the blocker at 11, a video is worth offering at level 10 as
    // well as at 11.
    return KESAdManager::instance && KESAdManager::instance->AreAdsEnabled() &&
           (IsLevelBlocked(_currentLevel) || IsLevelBlocked(_currentLevel + 1));
}

// The wait starts when the player arrives at the blocker. With the blocker at 11, winning level 10
// passes 11 and starts it, while winning level 9 changes only the current level. The time is just
// stored here and reaches the scroller with the next ShowBlockerTime.
void DOVSagaMapWorldSpaceController::OnDealCompleted(int nextLevel, DateTime argBlockerUnblockTime)
{
    _currentLevel = nextLevel;
    if (nextLevel != GetBlockerLevel())
        return;
    SetBlockerState(BlockerState::InProgress);
    blockerUnblockTime = argBlockerUnblockTime;
}

void DOVSagaMapWorldSpaceController::UpdateBlockedLevel(bool shouldAnimate)
{
    if (!isConfigured)
        return;
    const bool isEnabled = scrollView->IsBlockerEnabled();
    if (!isEnabled || _currentLevel <= 1)
        SetBlockerState(BlockerState::NotStarted);
    // True means that the blocker has changed its level. Completed belonged to the old place, so
    // it is reset, or IsLevelBlocked would report the new place as open.
    if (scrollView->UpdateBlockedLevel(_currentLevel, configData->totalNumLevels, blockerTimerState,
                                       isEnabled)) {
        if (blockerTimerState == BlockerState::Completed)
            SetBlockerState(BlockerState::NotStarted);
        if (shouldAnimate)
            scrollView->Scroller().PlayBlockAnimation({});
    }
    onLevelBlockerStateUpdated();
}

void DOVSagaMapWorldSpaceController::UnblockLevel(const Listener<>& onComplete)
{
    if (GetBlockerLevel() < 0)
        return;
    // Set before the animation, so the level already counts as open while it plays. The callback
    // then runs before UpdateBlockedLevel and still finds the blocker at its old level. With a
    // distance of 5 and no excluded ranges, it moves from 11 to 16 afterwards.
    SetBlockerState(BlockerState::Completed);
    scrollView->Scroller().PlayUnblockAnimation({*this, [this, onComplete] {
                                                     onComplete();
                                                     UpdateBlockedLevel(true);
                                                 }});
}

void DOVSagaMapWorldSpaceController::SetBlockerState(BlockerState state)
{
    blockerTimerState = state;
    // NotStarted has no wait, so a countdown left running could open a blocker that the player
    // hasn't reached.
    if (state == BlockerState::NotStarted)
        scrollView->Scroller().CancelUnblockTimer();
}

void DOVSagaMapWorldSpaceController::SetBlockerUnblockTime(DateTime unblockTime)
{
    blockerUnblockTime = unblockTime;
    ShowBlockerTime();
}

void DOVSagaMapWorldSpaceController::ShowBlockerTime()
{
    if (blockerTimerState == BlockerState::InProgress)
        scrollView->Scroller().SetBlockerUnblockTime(blockerUnblockTime);
}

void DOVSagaMapWorldSpaceController::ListSaved(Saved& save)
{
    // BlockerState{} is NotStarted, the first value, so the two bounds span the whole enum.
    save.InRange(BLOCKER_TIMER_STATE, blockerTimerState, BlockerState{}, BlockerState{},
                 BlockerState::Completed);
    save(BLOCKER_UNBLOCK_TIME, blockerUnblockTime);
}

} // namespace vorpex
