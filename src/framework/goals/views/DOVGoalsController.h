#pragma once

#include "core/time/KESSequenceQueue.h"
#include "core/ui/KESPopup.h"
#include "framework/goals/DOVGoal.h"
#include "framework/goals/views/DOVGoalsElements.h"

#include <limits>

namespace vorpex
{

class DOVMessageBoxController;

/// The goals screen: the player watches awards and the turn of the day, and plays or skips a goal. All that
/// takes time is a step of one queue, and the buttons are locked while it plays. Midnight may come at any
/// moment, so steps and prompts hold their goals and never look them up by slot later.
class DOVGoalsController : public KESPopup<DOVGoalsElements>
{
public:
    // Seconds after which the buttons are unlocked, whatever the queue does.
    static constexpr float FAILSAFE_BUTTON_INTERACTABLE_TIMEOUT_AWARD = 15;
    static constexpr float FAILSAFE_BUTTON_INTERACTABLE_TIMEOUT_DEFAULT = 6;

    // Set by its opener, before it is shown.

    KESEvent<> onCloseToDealGoalGame;
    /// The listener calls the argument when the tutorial has closed.
    KESEvent<const Listener<>&> onTutorialRequested;
    Listener<> delOnDoneButtonPressed;
    bool shouldAwardGoalsIfNeeded = false;
    void SetTMPSpriteAssetForDescText(const std::shared_ptr<SpriteSet>& spriteAsset);

    /// The text before the countdown.
    void SetTimeLeftLabelString(const std::string& text);
    void SetButtonsInteractable(bool isEnabled);
    void SetSkipButtonsVisible(bool isVisible);
    void SetPlayButtonsVisible(bool isVisible);
    bool IsSequencePlaying() const { return sequencesQueue.IsSequencePlaying(); }

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KESLayout& layout) override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;
    bool onlyDimTablet() override { return _onlyDimTablet; }
    void Describe(FieldVisitor& fields) override;

protected:
    // The buttons, in DOVGoalsControllerButtons.cpp.

    void HandleDoneButtonClicked();
    virtual void HandleSkipButtonClicked(int slot);
    virtual void ShowSkipInfoPrompt(int slot);
    virtual void ShowSkipInProgressGoalPrompt(int slot);
    /// For a prompt's button: skips the goal that the slot holds now, if it still does by then.
    Listener<> GetSkipAction(int slot);

    // The queue's steps, in DOVGoalsControllerSteps.cpp.

    using Goals = std::vector<DOVGoalPtr>; // by slot; null for an empty one
    using Work = KESSequenceableAction::Work;
    using Cleanup = KESSequenceableAction::Cleanup;

    /// Queues the steps that show the awards of the old or the current goals, from those below and its own.
    /// The framework's version, in DOVGoalsControllerAward.cpp, is for games with experience.
    virtual void AddGoalAwardAnimationToSequences(bool isAwardingOldGoals);
    virtual void OnFlipToNextGoalsCompleted() {}

    static Goals GetGoalSet(bool isOld);
    void QueueStep(Work work);
    /// A change of layout during an award ends it at once; its clean-up then makes its end state.
    void QueueSkippableStep(Work work, Cleanup cleanup = {});
    /// Dims the cards that have no award to show, now and again when the award begins.
    void QueueAwardStart(const Goals& goals);
    void QueueScrollToGoal(int slot);
    /// The action runs when the card looks completed, however the step ends.
    void QueueGoalCheck(int slot, Listener<> onChecked);
    /// A goal's card is dimmed while others of the set wait for their award.
    void MarkGoalAsSeen(const Goals& goals, int slot);
    /// The two halves of a bonus step.
    void StartBonusAnimation(const Listener<>& onComplete);
    void EndBonusAnimation(bool wasSkipped);
    void QueueReminderPrompt();
    void QueueAwardEnd();

private:
    void HandleInfoButtonClicked() { onTutorialRequested.Trigger({}); }
    void HandlePlayButtonClicked(int slot);
    void DealGoalGame(const DOVGoalPtr& goal);
    static bool ShouldShowSkipInfoPrompt();
    static bool ShouldShowSkipInProgressGoalPrompt(int slot);
    void SkipGoal(int slot);

    /// True when awards are among them.
    bool QueueOpeningSteps();
    void OnNewGoalsReady();
    void BeginSequences();
    void OnSequencesComplete() { SetButtonsInteractable(true); }
    void FlipToNextGoals(const Listener<>& onComplete);
    /// Calls back once for each layout.
    void FlipSlot(int slot, const DOVGoalPtr& goal, Elements::Scroll scroll, const Listener<>& onFlipped);
    void ScrollToNextRelevantGoal(const Listener<>& onComplete);
    void HandleAwardAnimationSequenceInterrupted();
    void QueueGoalExperience(const Goals& goals, int slot);
    void QueueBonusExperience();

    void SyncTimeLeft();
    void UpdateTimeLeftLabel(bool force);
    void FitPopupOnScreenIfNeeded();

    bool _onlyDimTablet = true;

    KESSequenceQueue sequencesQueue;
    bool awardSequenceRunning = false;
    std::optional<float> secondsToFailsafe;

    std::string timeLeftLabelString;
    std::optional<int> prevTimeLeftSeconds;
    float secondsSinceLastTimeSync = std::numeric_limits<float>::max();
    float approxSecondsToRefreshTime = 0;
};

} // namespace vorpex
