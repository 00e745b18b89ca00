// A deal from its beginning to its win or its next attempt.
#include "framework/weekly/DOVWeeklyEventsManager.h"

#include "core/localization/LocKeys.h"
#include "framework/weekly/data/DOVObjectiveGoal.h"

#include <algorithm>

namespace vorpex
{

// Carries a single deal of the event from dealing to its win or the next attempt. The progress
// lives in the backing goal of `currentDealObjective`, whose state drives the flow: InProgress
// while it is played, Achieved once the objective is met, Awarded after OnDealComplete has counted
// the win. A dealt game goes through OnWeeklyEventGameDealt, and EvaluateDealObjective then judges
// it on each trigger. A failed one goes through ReplayOrEaseDealObjective, which ends by reporting
// the new game as dealt.
DOVObjectiveGoalPtr DOVWeeklyEventsManager::CurrentGoal() const
{
    if (!currentDealObjective)
        return nullptr;
    return currentDealObjective->backingGoal;
}

int DOVWeeklyEventsManager::GetCurrentDealNumber() const
{
    if (currentDealObjective)
        return currentDealObjective->dealNumber;
    KESLogger::LogError("Error: DOVWeeklyEventsManager returned an invalid deal number.");
    return -1;
}

bool DOVWeeklyEventsManager::HasCompletedDealObjective() const
{
    return IsInState(CurrentGoal(), DOVGoal::GoalState::Achieved);
}

// Awarded replaces Achieved, so this and HasCompletedDealObjective are never true together.
bool DOVWeeklyEventsManager::HasCompletedCurrentEventDeal() const
{
    return IsInState(CurrentGoal(), DOVGoal::GoalState::Awarded);
}

// During the deal.

void DOVWeeklyEventsManager::DealNextWeeklyEventsGame()
{
    // The map closes even when nothing is dealt: a weekly deal already in progress is kept, and a
    // complete event has no next one.
    DismissMap();
    if (!IsWeeklyEventsDealInProgress() && !eventCompleted())
        DealWeeklyEventGame();
}

void DOVWeeklyEventsManager::OnWeeklyEventGameDealt()
{
    eventStarted = true;
    shouldShowNewEventPopupForCurrEvent = false;
    // Only the first deal sets the end of the tutorial; later ones find a date here and leave it
    // alone.
    if (tutorialEndDate == DateTime())
        tutorialEndDate = GetNextRefreshDate();
    EvaluateDealObjective(nullptr);
}

void DOVWeeklyEventsManager::EvaluateDealObjective(const DOVGoalTrigger* trigger)
{
    const DOVObjectiveGoalPtr goal = CurrentGoal();
    if (!goal || !ShouldEvaluateDealObjective())
        return;
    goal->Evaluate(trigger);
    ShowObjectiveProgress();
    // Failure is tested first, so a lost game doesn't also bring up the popup for an objective out
    // of reach.
    if (goal->AreAnyStatsFailed())
        LoseGame();
    else if (!goal->CanBeAchievedThisDeal())
        ShowSoftFailPopup();
}

void DOVWeeklyEventsManager::EvaluateTimerObjectives()
{
    const DOVObjectiveGoalPtr goal = CurrentGoal();
    if (!goal || !ShouldEvaluateDealObjective())
        return;
    for (const auto& stat : goal->stats)
        AttemptToEvaluateTimerObjective(*stat);
}

void DOVWeeklyEventsManager::ResetDealObjectiveProgress()
{
    if (const DOVObjectiveGoalPtr goal = CurrentGoal())
        goal->ResetGoalStats();
}

// After a win.

void DOVWeeklyEventsManager::OnDealComplete()
{
    // The count stops at the event's length: with 10 deals, a further win leaves it at 10.
    dealsCompleted = std::min(dealsCompleted + 1, dealsInCurrentEvent);
    // Raising the count and awarding the goal belong together. After the third win
    // `dealsCompleted` is 3, and the Awarded state makes GetCurrDealObjectiveIndex subtract one,
    // so it still answers 2 for the deal just won. The archive and the map come afterwards because
    // both read the new count.
    if (const DOVObjectiveGoalPtr goal = CurrentGoal())
        goal->SetCurrentGoalState(DOVGoal::GoalState::Awarded);
    UpdateCurrWeekData();
    ShowPlayfieldButton();
    TellMapOfCompletedDeal();
}

void DOVWeeklyEventsManager::UpdateCurrWeekData()
{
    if (eventCompleted())
        RecordPaceOfCurrentEvent();
    // The refresh time is already the first moment of the next week, so the archived week ends one
    // second earlier.
    archives.SetDataForWeek(currentEventStartDate(), nextEventRefreshTime - TimeSpan::FromSeconds(1),
                            GetWeekIndexForDate(currentEventStartDate()),
                            GetBadgeStatusForLevel(dealsCompleted), false, dealsCompleted, eventCompleted(),
                            DOVWeeklyEventType::HOLIDAY);
}

// After a failure.

void DOVWeeklyEventsManager::ReplayOrEaseDealObjective()
{
    if (!eventStarted || !IsInState(CurrentGoal(), DOVGoal::GoalState::InProgress))
        return ReplayWeeklyEventDealWithoutObjective();

    // The first failure finds a count of 0, replays and makes it 1. The second finds 1, deals an
    // easy objective and sets it back to 0, so the easy one gets a replay of its own. Without an
    // easy objective the count keeps growing, and each later failure tries for one again.
    if (WillNextDealEase() && DealEasyObjective()) {
        numReplaysOfCurrentObjective = 0;
    } else {
        if (!AttemptReplaceDealObjectiveInProgress()) {
            PrepareObjectiveIntro();
            ReplayWeeklyEventDeal();
        }
        ++numReplaysOfCurrentObjective;
    }
    ShowObjectiveProgress();
    OnWeeklyEventGameDealt();
}

// False means that nothing has changed yet, so the caller can still replay the current deal.
bool DOVWeeklyEventsManager::DealEasyObjective()
{
    Objective easy = GetEasyDealObjective();
    if (!easy)
        return false;
    DealInPlaceOfCurrent(std::move(*easy));
    return true;
}

// Reports the dealt game itself, whereas DealEasyObjective leaves that to its caller.
bool DOVWeeklyEventsManager::AttemptReplaceDealObjectiveInProgress()
{
    Objective replacement = currentDealObjective ? FindReplacement(*currentDealObjective) : std::nullopt;
    if (!replacement)
        return false;
    DealInPlaceOfCurrent(std::move(*replacement));
    OnWeeklyEventGameDealt();
    return true;
}

void DOVWeeklyEventsManager::DealInPlaceOfCurrent(DOVDealObjective objective)
{
    // The new goal takes over the old one's state: while it is New, it can't be achieved.
    const DOVObjectiveGoalPtr old = CurrentGoal();
    objective.RetrieveBackingGoal(true);
    if (objective.backingGoal)
        objective.backingGoal->SetCurrentGoalState(old ? old->currentGoalState()
                                                       : DOVGoal::GoalState::InProgress);
    // Replaced only after the old goal's state was read, and before the header and the game are
    // set up, so that both find the new objective.
    currentDealObjective = std::move(objective);
    InitializeUIForCurrentDealObjective();
    DealWeeklyEventGame();
}

std::string DOVWeeklyEventsManager::GetDealObjectiveText() const
{
    if (const DOVObjectiveGoalPtr goal = CurrentGoal())
        return goal->GetGoalDisplayDescription();
    KESLogger::LogError("GetDealObjectiveText() called with null deal objective.");
    return {};
}

std::string DOVWeeklyEventsManager::GetSoftFailPopupDealObjectiveDescription() const
{
    return LocStringExtentions::Get(IsOutOfMoves() ? LocKey::DOV_DEAL_OBJECTIVE_OUT_OF_MOVES_POPUP_BODY
                                                   : LocKey::DOV_DEAL_OBJECTIVE_SOFT_FAIL_POPUP_BODY);
}

std::string DOVWeeklyEventsManager::GetDealObjectiveSoftFailPopupBodyText() const
{
    if (IsOutOfMoves())
        return GetSoftFailPopupDealObjectiveDescription();
    // The same test as in ReplayOrEaseDealObjective: the popup offers undo or retry at a count of
    // 0, and a different deal from 1 on.
    const LocKey question = WillNextDealEase() ? LocKey::DOV_DEAL_OBJECTIVE_DIFFERENT_DEAL
                                               : LocKey::DOV_DEAL_OBJECTIVE_UNDO_OR_RETRY;
    return Format("{0}\n{1} {2}", GetDealObjectiveText(), GetSoftFailPopupDealObjectiveDescription(),
                  LocStringExtentions::Get(question));
}

} // namespace vorpex
