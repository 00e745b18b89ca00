/*
 * Runs the goals popup: it passes on the buttons of its layouts, plays a queue of opening steps
 * and counts down to the next goals. ViewWillBeShown locks the buttons and queues the steps,
 * ViewWasShown starts them, and DoUpdate drives the queue and the clock. Dismissal cancels the
 * remaining steps and takes back the event binding and the toast block made at showing, so the two
 * calls belong in pairs.
 */
#include "framework/goals/views/DOVGoalsController.h"

#include "core/localization/KESLocalization.h"
#include "core/localization/LocKeys.h"
#include "core/scene/extensions/RectTransformExtensions.h"
#include "core/time/KESDateTime.h"
#include "core/time/KESTimers.h"
#include "framework/goals/DOVGoalsManager.h"
#include "framework/progression/views/bar/DOVProgressionController.h"
#include "framework/ui/DOVStandardUIManager.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVGoalsController);

void DOVGoalsController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    KESPopup::Init(currentLayout, supportedLayouts);
    // All layouts are wired here, not just the displayed one, so a change of layout needs no new
    // bindings.
    ForEachLayout([this](Elements& layout) {
        layout.Init();
        layout.onButtonDoneClicked += Bind<&DOVGoalsController::HandleDoneButtonClicked>(*this);
        layout.onPlayClicked += Bind<&DOVGoalsController::HandlePlayButtonClicked>(*this);
        layout.onSkipClicked += Bind<&DOVGoalsController::HandleSkipButtonClicked>(*this);
        layout.onInfoButtonClicked += Bind<&DOVGoalsController::HandleInfoButtonClicked>(*this);
    });
    SetTimeLeftLabelString(LocStringExtentions::Get(LocKey::DOV_TIME_LEFT));
}

void DOVGoalsController::SetTMPSpriteAssetForDescText(const std::shared_ptr<SpriteSet>& spriteAsset)
{
    ForEachLayout(&Elements::SetTMPSpriteAssetForDescText, spriteAsset);
}

// Coming and going.

void DOVGoalsController::ViewWillBeShown()
{
    DOVGoalsManager& goals = *DOVGoalsManager::instance;
    goals.DismissGoalToasts();
    FitPopupOnScreenIfNeeded();
    SetButtonsInteractable(false);
    // Steps left from an earlier showing must go before QueueOpeningSteps adds new ones, or they
    // would run as well.
    sequencesQueue.CancelAllSequences(false);
    const bool isAwarding = QueueOpeningSteps();
    if (isAwarding)
        SetSkipButtonsVisible(false);
    // DoUpdate unlocks the buttons when this time has run out, so a step that gets stuck can't
    // leave the player without working buttons.
    secondsToFailsafe = isAwarding ? FAILSAFE_BUTTON_INTERACTABLE_TIMEOUT_AWARD
                                   : FAILSAFE_BUTTON_INTERACTABLE_TIMEOUT_DEFAULT;
    goals.onNewGoalsReady += Bind<&DOVGoalsController::OnNewGoalsReady>(*this);
    goals.PreventNewGoalsToast();
}

void DOVGoalsController::ViewWasShown()
{
    BeginSequences();
}

void DOVGoalsController::ViewWillBeDismissed()
{
    DOVGoalsManager& goals = *DOVGoalsManager::instance;
    goals.onNewGoalsReady -= Bind<&DOVGoalsController::OnNewGoalsReady>(*this);
    goals.EnableNewGoalsToast();
    sequencesQueue.CancelAllSequences(false);
    if (std::exchange(awardSequenceRunning, false)) // the step that would hide the bar is gone
        DOVStandardUIManager::dovInstance()->HideProgressionUI();
    SetButtonsInteractable(false);
    goals.UpdateGoalsButtonBadgeIfNeeded();
}

void DOVGoalsController::ViewWasDismissed()
{
    // The pictures are released after the dismissal, not in ViewWillBeDismissed, so the cards keep
    // them while the popup closes.
    ForEachLayout(&Elements::CleanUpGoalImageData);
    KESPopup::ViewWasDismissed();
}

// Time.

void DOVGoalsController::DoUpdate(const KESTimeVals& timeVals)
{
    constexpr float TIME_SYNC_SECONDS = 10;
    // The countdown runs on frame times between readings of the clock, and a new reading after
    // about 10 seconds removes the drift.
    secondsSinceLastTimeSync += timeVals.deltaRealTime;
    approxSecondsToRefreshTime -= timeVals.deltaRealTime;
    // Once the refresh time has passed, this synchronizes at every update until the manager names
    // a later time.
    if (secondsSinceLastTimeSync > TIME_SYNC_SECONDS || approxSecondsToRefreshTime <= 0)
        SyncTimeLeft();
    UpdateTimeLeftLabel(false);
    sequencesQueue.DoUpdate(timeVals);

    // Measured in game time, unlike the countdown above. Resetting the optional makes it fire once
    // per showing: 0.5 seconds left and a step of 0.6 give -0.1 and unlock the buttons.
    if (secondsToFailsafe && (*secondsToFailsafe -= timeVals.deltaGameTime) <= 0) {
        secondsToFailsafe.reset();
        SetButtonsInteractable(true);
    }
}

void DOVGoalsController::SyncTimeLeft()
{
    const DateTime refresh = DOVGoalsManager::instance->nextGoalRefreshTime();
    approxSecondsToRefreshTime = static_cast<float>((refresh - KESDateTime::Now()).TotalSeconds());
    secondsSinceLastTimeSync = 0;
}

void DOVGoalsController::SetTimeLeftLabelString(const std::string& text)
{
    SyncTimeLeft();
    // The space separates the label from the time, which UpdateTimeLeftLabel appends directly.
    timeLeftLabelString = text + " ";
    UpdateTimeLeftLabel(true);
}

void DOVGoalsController::UpdateTimeLeftLabel(bool force)
{
    constexpr float MOST_SECONDS = 1e9f; // fits an int, wherever the clock was set
    // An overdue refresh shows as zero, and fractions are cut off, so 59.9 becomes 59.
    const int seconds = static_cast<int>(std::clamp(approxSecondsToRefreshTime, 0.0f, MOST_SECONDS));
    // The text is rebuilt only when the whole second changes: 59.9 followed by 59.2 does nothing.
    // A new label string needs force, since the seconds may be the same.
    if (std::exchange(prevTimeLeftSeconds, seconds) == seconds && !force)
        return;
    std::string text = timeLeftLabelString;
    KESLocalization::AppendTimeStringHours(seconds, text);
    ForEachLayout(&Elements::SetTimeLeftSB, text);
}

// Layout.

void DOVGoalsController::HandleLayoutChanged(const KESLayout& layout)
{
    KESPopup::HandleLayoutChanged(layout);
    // Fitting measures the panel of the new layout, so it is left to a zero-second timer instead
    // of being done in this call.
    std::make_shared<KESCountdownTimer>(0, Bind<&DOVGoalsController::FitPopupOnScreenIfNeeded>(*this))
        ->Start();
    if (!awardSequenceRunning)
        return;
    // The bar changes first: the interrupted step leaves its end state on the bar's displayed layout.
    if (const Ref<DOVProgressionController>& bar = DOVStandardUIManager::dovInstance()->ProgressionBar())
        bar->HandleLayoutChanged(layout);
    HandleAwardAnimationSequenceInterrupted();
}

void DOVGoalsController::FitPopupOnScreenIfNeeded()
{
    using namespace RectTransformExtensions;
    Elements& layout = DisplayedLayout();
    auto* panel = dynamic_cast<RectTransform*>(layout.GetPresentationTarget());
    if (!panel)
        return;
    // Gives back the height saved by an earlier fit, so that the panel is measured at its full
    // size and can grow again when there is room.
    if (layout.originalSizeDeltaY > 0)
        SetSizeDeltaY(*panel, layout.originalSizeDeltaY);
    const Rect room = GetWorldSpaceRect(GetRectTransform());
    const Rect taken = GetWorldSpaceRect(*panel);
    // For upright rectangles it is enough that two opposite corners lie inside.
    if (room.Contains(taken.Min()) && room.Contains(taken.Max()))
        return;
    // Saved before it is overwritten. At equal scale, a panel 900 high in a popup of 700 is cut to
    // 700, and gets its 900 back once the popup is 1000 high.
    layout.originalSizeDeltaY = panel->SizeDelta().y;
    SetSizeDeltaY(*panel, GetRectTransform().Size().y);
}

void DOVGoalsController::Describe(FieldVisitor& fields)
{
    KESPopup::Describe(fields);
    fields("onlyDimTablet", _onlyDimTablet);
}

} // namespace vorpex
