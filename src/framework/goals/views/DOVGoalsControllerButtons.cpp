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
struct GoalQuestion {
    LocKey title;
    const char* image;
    LocKey text;
    LocKey confirmation;
};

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
    ui.ShowView(*box, {.openedBy = OpenedBy::Player});
}
} // namespace

void DOVGoalsController::SetButtonsInteractable(bool argIsEnabled)
{
    ForEachLayout(&Elements::SetAllButtonsInteractable, argIsEnabled);
}

void DOVGoalsController::SetSkipButtonsVisible(bool argIsVisible)
{
    ForEachLayout(&Elements::SetSkipButtonsVisible, argIsVisible);
}

void DOVGoalsController::SetPlayButtonsVisible(bool argIsVisible)
{
    ForEachLayout(&Elements::SetPlayButtonsVisible, argIsVisible);
}

// Leaving.

void DOVGoalsController::HandleDoneButtonClicked()
{
    if (Dismiss())
        delOnDoneButtonPressed();
}

bool DOVGoalsController::HandleBackButtonPressed()
{
    if (DisplayedLayout().GetDoneButtonInteractable())
        HandleDoneButtonClicked();
    return true;
}

// Playing.

void DOVGoalsController::HandlePlayButtonClicked(int argSlot)
{
    const DOVGoalsManager& goals = *DOVGoalsManager::instance;
    const DOVGoalPtr goal = goals.GetActiveGoalAtIndex(argSlot);
    if (!goals.IsGameInProgress())
        return DealGoalGame(goal);
    const bool isRedeal =
        goals.IsSpecificDealRequiredForGoal(goal.get()) && goals.IsCurrentGameValidForGoal(goal.get());
    AskAboutGoal({LocKey::DOV_DEAL_IN_PROGRESS_TITLE, "img_messagebox_warning",
                  isRedeal ? LocKey::DOV_GOAL_DEAL_IN_PROGRESS_MESSAGE : LocKey::DOV_DEAL_IN_PROGRESS_MESSAGE,
                  isRedeal ? LocKey::DOV_REDEAL : LocKey::DOV_NEW_DEAL},
                 {*this, [this, goal] { DealGoalGame(goal); }});
}

void DOVGoalsController::DealGoalGame(const DOVGoalPtr& argGoal)
{
    if (!Dismiss())
        return;
    onCloseToDealGoalGame.Trigger();
    if (argGoal)
        DOVGoalsManager::instance->onGameStartedFromGoal.Trigger(*argGoal);
    DOVGoalsManager::instance->DealGameForGoal(argGoal.get());
    if (const Ref<DOVStandardUIManager> ui = DOVStandardUIManager::dovInstance();
        ui && ui->IsSagaMapEnabled())
        ui->DismissSagaMap();
}

// Skipping.

void DOVGoalsController::HandleSkipButtonClicked(int argSlot)
{
    if (ShouldShowSkipInfoPrompt())
        ShowSkipInfoPrompt(argSlot);
    else if (ShouldShowSkipInProgressGoalPrompt(argSlot))
        ShowSkipInProgressGoalPrompt(argSlot);
    else
        SkipGoal(argSlot);
}

bool DOVGoalsController::ShouldShowSkipInfoPrompt()
{
    return !DOVGoalsManager::instance->hasEverSkippedGoal;
}

bool DOVGoalsController::ShouldShowSkipInProgressGoalPrompt(int argSlot)
{
    const DOVGoalPtr goal = DOVGoalsManager::instance->GetActiveGoalAtIndex(argSlot);
    return goal && (goal->GetProgressCurValue(false) > 0 || IsInState(goal, DOVGoal::GoalState::Achieved));
}

void DOVGoalsController::ShowSkipInfoPrompt(int argSlot)
{
    AskAboutGoal({LocKey::DOV_GOAL_SKIP_TITLE, "img_messagebox_skip", LocKey::DOV_GOAL_SKIP_MESSAGE_UNLIMITED,
                  LocKey::DOV_YES},
                 GetSkipAction(argSlot));
}

void DOVGoalsController::ShowSkipInProgressGoalPrompt(int argSlot)
{
    AskAboutGoal({LocKey::DOV_GOAL_SKIP_IN_PROGRESS_TITLE, "img_messagebox_warning",
                  LocKey::DOV_GOAL_SKIP_IN_PROGRESS_MESSAGE,
                  LocKey::DOV_GOAL_SKIP_IN_PROGRESS_CONFIRM_BUTTON},
                 GetSkipAction(argSlot));
}

Listener<> DOVGoalsController::GetSkipAction(int argSlot)
{
    return {*this, [this, argSlot, goal = DOVGoalsManager::instance->GetActiveGoalAtIndex(argSlot)] {
                if (DOVGoalsManager::instance->GetActiveGoalAtIndex(argSlot) == goal)
                    SkipGoal(argSlot);
            }};
}

void DOVGoalsController::SkipGoal(int argSlot)
{
    if (std::ranges::any_of(GetInstancedLayouts(), [](const auto& layout) { return layout->IsScrolling(); }))
        return;
    DOVGoalsManager& goals = *DOVGoalsManager::instance;
    goals.SkipGoalAtIndex(argSlot);
    FlipSlot(argSlot, goals.GetActiveGoalAtIndex(argSlot), Elements::Scroll::AnimatedIfAway, {});
}

} // namespace vorpex
