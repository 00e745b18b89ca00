// What the buttons of the goals screen do, and their prompts.
#include "framework/goals/views/DOVGoalsController.h"

#include "core/localization/LocKeys.h"
#include "framework/goals/DOVGoalsManager.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/ui/DOVStandardUIManager.h"

namespace vorpex
{
namespace
{

// The words and the picture of one yes-or-no question. The confirmation labels the second button
// only, since the first is Cancel in every question.
struct GoalQuestion {
    LocKey title;
    const char* image;
    LocKey text;
    LocKey confirmation;
};

// Cancel gets an empty action, so onConfirmed is the only way a question changes anything. When no
// message box can be made, nothing is asked and onConfirmed is not run.
void AskAboutGoal(const GoalQuestion& question, Listener<> onConfirmed)
{
    using LocStringExtentions::Get;
    DOVStandardUIManager& ui = *DOVStandardUIManager::dovInstance();
    DOVMessageBoxController* box = ui.CreateMessageBox();
    if (!box)
        return;
    box->SetTitle(Get(question.title))
        .SetImage(question.image)
        .SetMainText(Get(question.text))
        .SetButton1(Get(LocKey::DOV_CANCEL), {}, MessageBoxButtonColor::Red)
        .SetButton2(Get(question.confirmation), std::move(onConfirmed), MessageBoxButtonColor::Blue);
    ui.ShowView(*box);
}

} // namespace

void DOVGoalsController::SetButtonsInteractable(bool isEnabled)
{
    ForEachLayout(&Elements::SetAllButtonsInteractable, isEnabled);
}

void DOVGoalsController::SetSkipButtonsVisible(bool isVisible)
{
    ForEachLayout(&Elements::SetSkipButtonsVisible, isVisible);
}

void DOVGoalsController::SetPlayButtonsVisible(bool isVisible)
{
    ForEachLayout(&Elements::SetPlayButtonsVisible, isVisible);
}

// Leaving.

void DOVGoalsController::HandleDoneButtonClicked()
{
    // The listener hears of it only if the dismissal was accepted.
    if (Dismiss())
        delOnDoneButtonPressed();
}

bool DOVGoalsController::HandleBackButtonPressed()
{
    // The back button obeys the lock of the Done button, so it can't close the screen while the
    // steps play with the buttons locked.
    if (DisplayedLayout().GetDoneButtonInteractable())
        HandleDoneButtonClicked();
    // The result is the same when the press was ignored.
    return true;
}

// Playing.

void DOVGoalsController::HandlePlayButtonClicked(int slot)
{
    const DOVGoalsManager& goals = *DOVGoalsManager::instance;
    // The prompt's action below keeps this goal, so an answer given after midnight still deals the
    // goal that was asked about, not the slot's new one.
    const DOVGoalPtr goal = goals.GetActiveGoalAtIndex(slot);
    if (!goals.IsGameInProgress())
        return DealGoalGame(goal);
    // Both must hold for the prompt to speak of a redeal: the goal needs a specific deal, and the
    // game in progress is valid for it. Otherwise the prompt offers a new deal.
    const bool isRedeal =
        goals.IsSpecificDealRequiredForGoal(goal.get()) && goals.IsCurrentGameValidForGoal(goal.get());
    AskAboutGoal({LocKey::DOV_DEAL_IN_PROGRESS_TITLE, "img_messagebox_warning",
                  isRedeal ? LocKey::DOV_GOAL_DEAL_IN_PROGRESS_MESSAGE : LocKey::DOV_DEAL_IN_PROGRESS_MESSAGE,
                  isRedeal ? LocKey::DOV_REDEAL : LocKey::DOV_NEW_DEAL},
                 {*this, [this, goal] { DealGoalGame(goal); }});
}

void DOVGoalsController::DealGoalGame(const DOVGoalPtr& goal)
{
    // A refused dismissal leaves the current game untouched, since the events and the deal come
    // after it.
    if (!Dismiss())
        return;
    onCloseToDealGoalGame.Trigger();
    if (goal)
        DOVGoalsManager::instance->onGameStartedFromGoal.Trigger(*goal);
    // An empty slot arrives here as null: the event above is left out, but the deal is still
    // requested.
    DOVGoalsManager::instance->DealGameForGoal(goal.get());
    if (const Ref<DOVStandardUIManager> ui = DOVStandardUIManager::dovInstance();
        ui && ui->IsSagaMapEnabled())
        ui->DismissSagaMap();
}

// Skipping.

void DOVGoalsController::HandleSkipButtonClicked(int slot)
{
    // At most one question is asked. Until a goal has been skipped, the general prompt wins even
    // for a goal in progress, and its confirmation skips without the second question.
    if (ShouldShowSkipInfoPrompt())
        ShowSkipInfoPrompt(slot);
    else if (ShouldShowSkipInProgressGoalPrompt(slot))
        ShowSkipInProgressGoalPrompt(slot);
    else
        SkipGoal(slot);
}

bool DOVGoalsController::ShouldShowSkipInfoPrompt()
{
    return !DOVGoalsManager::instance->hasEverSkippedGoal;
}

bool DOVGoalsController::ShouldShowSkipInProgressGoalPrompt(int slot)
{
    const DOVGoalPtr goal = DOVGoalsManager::instance->GetActiveGoalAtIndex(slot);
    return goal && (goal->GetProgressCurValue(false) > 0 || IsInState(goal, DOVGoal::GoalState::Achieved));
}

void DOVGoalsController::ShowSkipInfoPrompt(int slot)
{
    AskAboutGoal({LocKey::DOV_GOAL_SKIP_TITLE, "img_messagebox_skip", LocKey::DOV_GOAL_SKIP_MESSAGE_UNLIMITED,
                  LocKey::DOV_YES},
                 GetSkipAction(slot));
}

void DOVGoalsController::ShowSkipInProgressGoalPrompt(int slot)
{
    AskAboutGoal({LocKey::DOV_GOAL_SKIP_IN_PROGRESS_TITLE, "img_messagebox_warning",
                  LocKey::DOV_GOAL_SKIP_IN_PROGRESS_MESSAGE,
                  LocKey::DOV_GOAL_SKIP_IN_PROGRESS_CONFIRM_BUTTON},
                 GetSkipAction(slot));
}

Listener<> DOVGoalsController::GetSkipAction(int slot)
{
    // The goal is captured when the prompt is built and compared when it is confirmed. If midnight
    // has put another goal in the slot meanwhile, the confirmation does nothing.
    return {*this, [this, slot, goal = DOVGoalsManager::instance->GetActiveGoalAtIndex(slot)] {
                if (DOVGoalsManager::instance->GetActiveGoalAtIndex(slot) == goal)
                    SkipGoal(slot);
            }};
}

void DOVGoalsController::SkipGoal(int slot)
{
    // FlipSlot scrolls every layout, so one that is still scrolling, even if not displayed, makes
    // the skip a no-op. This also holds for a skip confirmed in a prompt.
    if (std::ranges::any_of(GetInstancedLayouts(), [](const auto& layout) { return layout->IsScrolling(); }))
        return;
    DOVGoalsManager& goals = *DOVGoalsManager::instance;
    // The skip must come first, because the next line reads the slot again to get the goal that
    // the card turns to.
    goals.SkipGoalAtIndex(slot);
    FlipSlot(slot, goals.GetActiveGoalAtIndex(slot), Elements::Scroll::AnimatedIfAway, {});
}

} // namespace vorpex
