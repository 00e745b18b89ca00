#include "game/goals/views/BubbleGoalsMenuController.h"

#include "core/localization/LocKeys.h"
#include "core/time/KESTimers.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/goals/BubbleGoalsManager.h"
#include "game/goals/views/BubbleGoalsMenuElements.h"
#include "game/popups/PopupAnalytics.h"
#include "game/popups/messages/BubbleMessageBoxController.h"
#include "game/ui/BubbleUIManager.h"

namespace vorpex
{
VORPEX_COMPONENT(BubbleGoalsMenuController);

static void UpdateHeaderCheckMarks()
{
    BubbleUIManager::gameInstance()->SetGoalsCheckMarkCompleteStatus(
        BubbleGoalsManager::gameInstance()->AreAllGoalsAwardedAndSeen());
}

void BubbleGoalsMenuController::Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts)
{
    DOVGoalsController::Init(argCurrentLayout, argSupportedLayouts);
    const auto isSeen = [](const DOVGoalPtr& goal) {
        return IsInState(goal, DOVGoal::GoalState::AwardedAndSeen);
    };
    if (std::ranges::all_of(GetGoalSet(DOVGoalsManager::instance->hasOldGoals()), isSeen))
        SetTimeLeftLabelString(LocStringExtentions::Get(LocKey::BUBBLE_NEW_GOALS_TIME_LEFT));
}

// Coming and going.

void BubbleGoalsMenuController::ViewWillBeShown()
{
    DOVGoalsController::ViewWillBeShown();
    BubbleAudioHooks::instance().windowInSound.Play();
}

void BubbleGoalsMenuController::ViewWasShown()
{
    DOVGoalsController::ViewWasShown();
    BubbleGoalsManager::gameInstance()->OnGoalsMenuWasShown();
    allowDimmerDismiss = true;
}

void BubbleGoalsMenuController::ViewWillBeDismissed()
{
    DOVGoalsController::ViewWillBeDismissed();
    BubbleAudioHooks::instance().windowOutSound.Play();
    DisplayedLayout<BubbleGoalsMenuElements>().HandleViewDismissed();
    UpdateHeaderCheckMarks(); // the player may leave before the bonus or the flip has done it
}

void BubbleGoalsMenuController::ViewDismissedByClickingDimmer()
{
    if (allowDimmerDismiss && !IsSequencePlaying())
        HandleDoneButtonClicked();
}

void BubbleGoalsMenuController::OnFlipToNextGoalsCompleted()
{
    SetTimeLeftLabelString(LocStringExtentions::Get(LocKey::DOV_TIME_LEFT));
    UpdateHeaderCheckMarks(); // no toast comes to do it
}

// Skipping.

void BubbleGoalsMenuController::HandleSkipButtonClicked(int argSlot)
{
    DOVGoalsController::HandleSkipButtonClicked(argSlot);
    LogPopupClicked(POPUP_NAME, Format("Skip Goal {0}", argSlot + 1));
}

void BubbleGoalsMenuController::ShowSkipInfoPrompt(int argSlot)
{
    ShowSkipPrompt({"Goal Skip", LocKey::DOV_GOAL_SKIP_TITLE, "BUBBLE_messagebox_goals_check_skip_icon",
                    LocKey::DOV_GOAL_SKIP_MESSAGE_UNLIMITED, LocKey::DOV_YES},
                   argSlot);
}

void BubbleGoalsMenuController::ShowSkipInProgressGoalPrompt(int argSlot)
{
    ShowSkipPrompt({"In Progress Goal Skip", LocKey::DOV_GOAL_SKIP_IN_PROGRESS_TITLE,
                    "img_messagebox_warning", LocKey::DOV_GOAL_SKIP_IN_PROGRESS_MESSAGE,
                    LocKey::DOV_GOAL_SKIP_IN_PROGRESS_CONFIRM_BUTTON},
                   argSlot);
}

void BubbleGoalsMenuController::ShowSkipPrompt(const SkipPrompt& argPrompt, int argSlot)
{
    using LocStringExtentions::Get;
    BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    BubbleMessageBoxController* box = ui.CreateGameMessageBox();
    if (!box)
        return;
    const std::string_view name = argPrompt.popupName;
    const auto confirm = [name, skip = GetSkipAction(argSlot)] {
        skip();
        LogPopupClicked(name, "Confirm");
    };
    box->SetSpriteImage(argPrompt.image)
        .SetOnCloseAction([name] { LogPopupClicked(name, "Close"); })
        .SetTitle(Get(argPrompt.title))
        .SetMainText(Get(argPrompt.text))
        .SetButton1(Get(argPrompt.confirmation), confirm, MessageBoxButtonColor::Green)
        .SetButton2Active(false);
    ui.ShowView(*box, name, {.openedBy = OpenedBy::Player});
}

// Awards.

void BubbleGoalsMenuController::AddGoalAwardAnimationToSequences(bool argIsAwardingOldGoals)
{
    if (!DOVGoalsManager::instance->IsAnyGoalAwarded())
        return;
    const Goals goals = GetGoalSet(argIsAwardingOldGoals);
    QueueAwardStart(goals);
    for (int slot = 0; slot < std::ssize(goals); ++slot) {
        if (!IsInState(goals[slot], DOVGoal::GoalState::Awarded))
            continue;
        QueueScrollToGoal(slot);
        QueueGoalCheck(slot, [this, goals, slot] { MarkGoalAsSeen(goals, slot); });
        QueueSkippableStep([this](const Listener<>& done) {
            std::make_shared<KESCountdownTimer>(postGoalAwardedDelay, done)->Start();
        });
    }
    if (std::ranges::all_of(goals, [](const DOVGoalPtr& goal) { return goal && goal->WasAwarded(); })) {
        QueueBonus(argIsAwardingOldGoals);
        QueueReminderPrompt();
    }
    QueueAwardEnd();
}

void BubbleGoalsMenuController::QueueBonus(bool argIsForOldGoals)
{
    QueueSkippableStep([this](const Listener<>& done) { StartBonusAnimation(done); },
                       [this, argIsForOldGoals](bool wasSkipped) {
                           EndBonusAnimation(wasSkipped);
                           SetTimeLeftLabelString(
                               LocStringExtentions::Get(LocKey::BUBBLE_NEW_GOALS_TIME_LEFT));
                           if (!argIsForOldGoals)
                               UpdateHeaderCheckMarks();
                       });
}

void BubbleGoalsMenuController::Describe(FieldVisitor& fields)
{
    DOVGoalsController::Describe(fields);
    VORPEX_FIELDS(fields, postGoalAwardedDelay);
}

} // namespace vorpex
