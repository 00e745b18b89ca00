/*
 * Connects the widgets of one layout to the goals' data and passes its clicks on as events. Init
 * wires the buttons and cards, saves the template's colours and then calls Refresh, which reads
 * the goals manager and sets every card, its cell and the bonus display without animation. The
 * remaining methods forward a switch or a text to the widgets. Optional widgets are tested before
 * use, while the required ones are used directly, so Init must run on a layout whose required
 * fields are filled.
 */
#include "framework/goals/views/DOVGoalsElements.h"

#include "framework/goals/DOVGoalsManager.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/ScrollView.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVGoalsElements);

void DOVGoalsElements::Init()
{
    buttonDone->onClick.Set(Bind<&DOVGoalsElements::HandleDoneButtonClicked>(*this));
    if (infoButton)
        infoButton->onClick.Set(Bind<&DOVGoalsElements::HandleInfoButtonClicked>(*this));
    // The amounts are written once here and not by Refresh, so a later change of bonusExperience
    // doesn't reach them.
    for (const Ref<TextLabel>& amount : {bonusIncompleteAmountText, bonusCompleteAmountText})
        if (amount)
            amount->SetText(std::to_string(DOVGoalsManager::instance->bonusExperience));
    // The colours are saved before Refresh, whose last call may give the bonus display its
    // completed look.
    bonusIncompleteTimerTextColor = textCountdownTimer->color;
    goalProgressBarBackgroundColor = goalProgressBarBackground->color;
    for (const Ref<DOVGoalView>& view : goalViews) {
        view->onPlayClicked += Bind<&DOVGoalsElements::HandleGoalViewPlayClicked>(*this);
        view->onSkipClicked += Bind<&DOVGoalsElements::HandleGoalViewSkipClicked>(*this);
    }
    // Comes last, since it needs the saved colours and brings the cards to their first state.
    Refresh();
}

void DOVGoalsElements::Refresh()
{
    if (!DOVGoalsManager::IsGoalsEnabled())
        return;
    const DOVGoalsManager& goals = *DOVGoalsManager::instance;
    int numSeen = 0;
    for (int slot = 0; slot < NumGoalViews(); ++slot) {
        DOVGoalView& view = *goalViews[slot];
        // The whole set is either old or current, never a mixture. While old goals remain, a
        // refresh keeps showing them, so the new ones appear only after the flip has cleared the
        // old.
        const DOVGoalPtr goal = goals.hasOldGoals() ? goals.GetOldGoalAtIndex(view.goalIndex())
                                                    : goals.GetActiveGoalAtIndex(view.goalIndex());
        const bool isSeen = goal && goal->currentGoalState() == DOVGoal::GoalState::AwardedAndSeen;
        // An empty slot hides its card, but the model is still loaded with null and the cell
        // unchecked.
        view.Object().SetActive(goal != nullptr);
        view.LoadModelImmediate(goal);
        SetGoalChecked(slot, isSeen, Animate::No);
        numSeen += isSeen;
    }
    // The smaller number counts, as a layout may have more views than the game has slots. With 4
    // views and 3 slots, 3 seen goals complete the bonus; comparing with 4 never would.
    SetBonusAchieved(numSeen == std::min(NumGoalViews(), goals.numGoalSlots()), Animate::No, {});
}

DOVGoalView* DOVGoalsElements::GetGoalViewAtIndex(int slot) const
{
    // The range test covers negative slots too, so callers may pass any index and test the result
    // for null.
    return slot >= 0 && slot < NumGoalViews() ? goalViews[slot].Get() : nullptr;
}

void DOVGoalsElements::SetTMPSpriteAssetForDescText(const std::shared_ptr<SpriteSet>& spriteAsset)
{
    for (const Ref<DOVGoalView>& view : goalViews)
        view->SetTMPSpriteAssetForDescText(spriteAsset);
}

void DOVGoalsElements::SetTimeLeftSB(const std::string& text)
{
    textCountdownTimer->SetText(text);
}

void DOVGoalsElements::CleanUpGoalImageData()
{
    for (const Ref<DOVGoalView>& view : goalViews)
        view->CleanUpImageData();
}

// Buttons.

void DOVGoalsElements::SetAllButtonsInteractable(bool isEnabled)
{
    SetDoneButtonInteractable(isEnabled);
    SetViewButtonsInteractable(isEnabled);
    SetInfoButtonInteractable(isEnabled);
    // Scrolling by hand is locked together with the buttons, so the player can't move the list
    // away from the card that a step is animating.
    if (goalScrollRect)
        goalScrollRect->vertical = isEnabled;
}

void DOVGoalsElements::SetDoneButtonInteractable(bool isEnabled)
{
    buttonDone->SetInteractable(isEnabled);
}

bool DOVGoalsElements::GetDoneButtonInteractable() const
{
    // The controller asks this before it lets the back button close the screen, so the Done
    // button's state doubles as the lock for both.
    return buttonDone->IsSwitchedOn();
}

void DOVGoalsElements::SetInfoButtonInteractable(bool isEnabled)
{
    if (infoButton)
        infoButton->SetInteractable(isEnabled);
}

void DOVGoalsElements::SetViewButtonsInteractable(bool isEnabled)
{
    // Interactable and visible are separate switches: this leaves hidden buttons hidden, and the
    // two Visible methods below don't unlock anything.
    SetViewPlayButtonsInteractable(isEnabled);
    SetViewSkipButtonsInteractable(isEnabled);
}

void DOVGoalsElements::SetViewPlayButtonsInteractable(bool isEnabled)
{
    for (const Ref<DOVGoalView>& view : goalViews)
        view->SetPlayButtonInteractable(isEnabled);
}

void DOVGoalsElements::SetViewSkipButtonsInteractable(bool isEnabled)
{
    for (const Ref<DOVGoalView>& view : goalViews)
        view->SetSkipButtonInteractable(isEnabled);
}

void DOVGoalsElements::SetSkipButtonsVisible(bool isVisible)
{
    for (const Ref<DOVGoalView>& view : goalViews)
        view->SetSkipButtonVisible(isVisible);
}

void DOVGoalsElements::SetPlayButtonsVisible(bool isVisible)
{
    for (const Ref<DOVGoalView>& view : goalViews)
        view->SetPlayButtonVisible(isVisible);
}

void DOVGoalsElements::Describe(FieldVisitor& fields)
{
    // The base class describes its own fields first; leaving this out would drop them from the
    // description.
    KESMultiLayoutElementBase::Describe(fields);
    // A field belongs in the required lists when the code uses it without a test, as Init does
    // with buttonDone and textCountdownTimer.
    VORPEX_REQUIRED_FIELDS(fields, textCountdownTimer, goalViews, buttonDone, goalProgressBarBackground);
    VORPEX_REQUIRED_FIELDS(fields, goalIncompleteParents, goalCompleteParents, goalCompleteCheckmarks,
                           goalCompleteRadialGlows, goalCompleteStarGlows);
    VORPEX_REQUIRED_FIELDS(fields, bonusIncompleteBackground, bonusIncompleteParent, bonusCompleteParent,
                           bonusCompleteRadialGlow, bonusCompleteStarGlow);
    // These may be missing from a template, so each reference among them needs a test before use,
    // as infoButton and goalScrollRect have above.
    VORPEX_FIELDS(fields, bonusCompleteTimerTextColor, bonusCompleteProgressBarColor, goalScrollRect,
                  bonusIncompleteAmountText, bonusCompleteAmountText, infoButton);
    // Named by hand because the member's leading underscore is not part of the field's name.
    fields("bonusCoinIconTransform", _bonusCoinIconTransform);
}

} // namespace vorpex
