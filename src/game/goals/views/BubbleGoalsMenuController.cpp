/*
 * Runs the goals menu: its sounds and labels, the prompts before a goal is skipped, and the
 * sequence that celebrates awarded goals. The award steps are only queued here and play later, one
 * after another, so their callbacks carry the goals and slot they need. The header's check mark is
 * brought up to date when the bonus for current goals ends, when the menu flips to the next goals
 * and when it is dismissed.
 */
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
    // The mark needs goals that are both awarded and seen, so an award whose animation is still to
    // come doesn't set it.
    BubbleUIManager::gameInstance()->SetGoalsCheckMarkCompleteStatus(
        BubbleGoalsManager::gameInstance()->AreAllGoalsAwardedAndSeen());
}

void BubbleGoalsMenuController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    DOVGoalsController::Init(currentLayout, supportedLayouts);
    const auto isSeen = [](const DOVGoalPtr& goal) {
        return IsInState(goal, DOVGoal::GoalState::AwardedAndSeen);
    };
    // Once the shown set, old or current, has been seen to the end, the label speaks of the wait
    // for new goals. OnFlipToNextGoalsCompleted puts the usual text back.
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
    // Until now a click on the dimmer did nothing, so a tap while the menu was still coming in
    // could not close it.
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
    // Takes the same way out as the done button, but not during a sequence, which a stray click
    // would cut short.
    if (allowDimmerDismiss && !IsSequencePlaying())
        HandleDoneButtonClicked();
}

void BubbleGoalsMenuController::OnFlipToNextGoalsCompleted()
{
    SetTimeLeftLabelString(LocStringExtentions::Get(LocKey::DOV_TIME_LEFT));
    UpdateHeaderCheckMarks(); // no toast comes to do it
}

// Skipping.

void BubbleGoalsMenuController::HandleSkipButtonClicked(int slot)
{
    DOVGoalsController::HandleSkipButtonClicked(slot);
    // Slots count from 0 and the logged goals from 1: slot 0 is logged as "Skip Goal 1".
    LogPopupClicked(POPUP_NAME, Format("Skip Goal {0}", slot + 1));
}

void BubbleGoalsMenuController::ShowSkipInfoPrompt(int slot)
{
    ShowSkipPrompt({"Goal Skip", LocKey::DOV_GOAL_SKIP_TITLE, "BUBBLE_messagebox_goals_check_skip_icon",
                    LocKey::DOV_GOAL_SKIP_MESSAGE_UNLIMITED, LocKey::DOV_YES},
                   slot);
}

void BubbleGoalsMenuController::ShowSkipInProgressGoalPrompt(int slot)
{
    ShowSkipPrompt({"In Progress Goal Skip", LocKey::DOV_GOAL_SKIP_IN_PROGRESS_TITLE,
                    "img_messagebox_warning", LocKey::DOV_GOAL_SKIP_IN_PROGRESS_MESSAGE,
                    LocKey::DOV_GOAL_SKIP_IN_PROGRESS_CONFIRM_BUTTON},
                   slot);
}

void BubbleGoalsMenuController::ShowSkipPrompt(const SkipPrompt& prompt, int slot)
{
    using LocStringExtentions::Get;
    BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    BubbleMessageBoxController* box = ui.CreateGameMessageBox();
    // Without a box there is nothing to confirm, so the goal is not skipped.
    if (!box)
        return;
    // The callbacks run after this call has returned, so they copy the name and don't refer to the
    // prompt. It is only a view: the text behind it has to outlive the box.
    const std::string_view name = prompt.popupName;
    // The skip action is fetched now, for this slot, but runs only on confirmation. Closing the
    // box just logs the click.
    const auto confirm = [name, skip = GetSkipAction(slot)] {
        skip();
        LogPopupClicked(name, "Confirm");
    };
    box->SetSpriteImage(prompt.image)
        .SetOnCloseAction([name] { LogPopupClicked(name, "Close"); })
        .SetTitle(Get(prompt.title))
        .SetMainText(Get(prompt.text))
        .SetButton1(Get(prompt.confirmation), confirm, MessageBoxButtonColor::Green)
        .SetButton2Active(false);
    ui.ShowView(*box, name);
}

// Awards.

void BubbleGoalsMenuController::AddGoalAwardAnimationToSequences(bool isAwardingOldGoals)
{
    // Leaves before QueueAwardStart, so the start and end steps are queued as a pair or not at
    // all.
    if (!DOVGoalsManager::instance->IsAnyGoalAwarded())
        return;
    const Goals goals = GetGoalSet(isAwardingOldGoals);
    QueueAwardStart(goals);
    for (int slot = 0; slot < std::ssize(goals); ++slot) {
        // Goals already seen and goals still in progress get no animation. If only the second of
        // three is newly awarded, the menu scrolls to slot 1 alone.
        if (!IsInState(goals[slot], DOVGoal::GoalState::Awarded))
            continue;
        QueueScrollToGoal(slot);
        // The goal is marked as seen by the check's callback, not while queuing, so it stays
        // Awarded until its turn comes.
        QueueGoalCheck(slot, [this, goals, slot] { MarkGoalAsSeen(goals, slot); });
        // The timer calls done when the delay is over, which lets the queue move on to the next
        // goal.
        QueueSkippableStep([this](const Listener<>& done) {
            std::make_shared<KESCountdownTimer>(postGoalAwardedDelay, done)->Start();
        });
    }
    // An empty slot fails the test, so an incomplete set gets no bonus. This is decided while
    // queuing, before the steps above have played.
    if (std::ranges::all_of(goals, [](const DOVGoalPtr& goal) { return goal && goal->WasAwarded(); })) {
        QueueBonus(isAwardingOldGoals);
        QueueReminderPrompt();
    }
    QueueAwardEnd();
}

void BubbleGoalsMenuController::QueueBonus(bool isForOldGoals)
{
    QueueSkippableStep([this](const Listener<>& done) { StartBonusAnimation(done); },
                       [this, isForOldGoals](bool wasSkipped) {
                           // Told whether the player skipped the bonus, so that it can be ended
                           // properly in both cases.
                           EndBonusAnimation(wasSkipped);
                           SetTimeLeftLabelString(
                               LocStringExtentions::Get(LocKey::BUBBLE_NEW_GOALS_TIME_LEFT));
                           // After old goals the next set is still to be shown, so the header
                           // waits for OnFlipToNextGoalsCompleted.
                           if (!isForOldGoals)
                               UpdateHeaderCheckMarks();
                       });
}

void BubbleGoalsMenuController::Describe(FieldVisitor& fields)
{
    DOVGoalsController::Describe(fields);
    VORPEX_FIELDS(fields, postGoalAwardedDelay);
}

} // namespace vorpex
