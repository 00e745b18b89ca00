/*
 * Shows one goal on a card and animates its changes: turning over to another goal, being ticked
 * off, and being dimmed. LoadModelImmediate and AnimateModelToNew replace _model, and
 * ReloadViewFromModel then copies the goal's text, picture, progress and reward into the widgets.
 * Button clicks leave the card as events, and both buttons stay locked while a flip runs.
 */
#include "framework/goals/views/DOVGoalView.h"

#include "core/localization/GroupedNumber.h"
#include "core/localization/LocKeys.h"
#include "core/ui/widgets/KESHorizontalFill.h"
#include "framework/goals/DOVGoal.h"
#include "framework/goals/DOVGoalAudioHooks.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/layout/LayoutElement.h"

#include <cmath>

namespace vorpex
{

VORPEX_COMPONENT(DOVGoalView);

void DOVGoalView::OnStarted()
{
    if (buttonSkip)
        buttonSkip->onClick.Set(Bind<&DOVGoalView::UI_HandleSkipClicked>(*this));
    if (buttonPlay)
        buttonPlay->onClick.Set(Bind<&DOVGoalView::UI_HandlePlayClicked>(*this));
}

// What it shows.

void DOVGoalView::LoadModelImmediate(DOVGoalPtr goal)
{
    _model = std::move(goal);
    ReloadViewFromModel();
}

void DOVGoalView::ReloadViewFromModel()
{
    // Done before the null test, so that a card left without a goal doesn't keep the completed
    // look of the previous one.
    SetViewChecked(_model && _model->currentGoalState() == DOVGoal::GoalState::AwardedAndSeen);
    if (!_model)
        return;
    const std::string description = _model->GetGoalDisplayDescription();
    // The open and the completed face have separate labels; filling both here lets SetViewChecked
    // switch faces without a reload.
    for (const Ref<TextLabel>& label : {textDescription, textDescriptionComplete})
        if (label)
            label->SetText(description);
    for (const Ref<RawImage>& picture : {image, imageComplete}) {
        if (!picture)
            continue;
        // Hiding the picture matters when the card is reused, or a goal without one would show the
        // previous goal's.
        picture->Object().SetActive(_model->HasImage());
        if (_model->HasImage())
            ApplyTextureToImage(_model->GetImage(), *picture);
    }
    ShowProgress();
    // With 100 awarded and a bonus of 50, a premium goal shows 150 and any other 100.
    const int reward = _model->xpAwarded + (_model->isPremiumGoal ? _model->premiumXpBonus : 0);
    for (const Ref<TextLabel>& label : {textRewardQty, textRewardComplete})
        if (label)
            label->SetText(GroupedNumber(reward));
}

void DOVGoalView::ShowProgress()
{
    const int current = _model->GetProgressCurValue(false);
    const int maximum = _model->GetProgressMaxValue();
    parentProgress->SetActive(_model->showProgressBar);
    textProgress->SetText(LocStringExtentions::Format(LocKey::DOV_PROGRESS_LABEL_FORMAT, current, maximum));
    // A maximum below 1 is raised to 1 to avoid dividing by zero; 3 of 4 fills 0.75 of the bar.
    sliderProgress->SetFillAmount(static_cast<float>(current) / static_cast<float>(std::max(maximum, 1)));
}

void DOVGoalView::ApplyTextureToImage(const std::shared_ptr<Texture>& texture, RawImage& argImage)
{
    argImage.texture = texture;
    auto* layout = argImage.Object().GetComponent<LayoutElement>();
    // A texture without height would make the division below fail. A null texture has been
    // assigned by now, and leaves the width as it was.
    if (!layout || !texture || texture->Height() == 0)
        return;
    // The width follows the texture's proportions at the present height: a 300 by 200 texture in a
    // rectangle 100 high gets 150.
    const float width = argImage.GetRectTransform().Size().y * static_cast<float>(texture->Width()) /
                        static_cast<float>(texture->Height());
    layout->SetPreferredWidth(width);
    layout->SetMinWidth(width);
}

void DOVGoalView::SetViewChecked(bool isChecked)
{
    // The completed group is optional. Without it only the open face is switched, and a card with
    // neither face doesn't change.
    if (parentComplete)
        GoalTweens::SetChecked(*parentComplete, parentIncomplete, isChecked);
    else if (parentIncomplete)
        parentIncomplete->SetActive(!isChecked);
}

void DOVGoalView::SetViewEnabled(bool isEnabled, bool animate)
{
    // The exchange stores the new state and yields the old one, so asking for the state the card
    // already has starts no second fade.
    if (std::exchange(isDimmed, !isEnabled) == !isEnabled)
        return;
    // Ends an earlier fade first, so that two don't work on the overlay together.
    dimTweens.Finish();
    dimTweens.Check(*disableOverlay, nullptr, isDimmed, {.duration = GoalTweens::CHECK_FADE_SECONDS});
    if (!animate)
        dimTweens.Finish();
}

void DOVGoalView::SetTMPSpriteAssetForDescText(const std::shared_ptr<SpriteSet>& spriteAsset)
{
    for (const Ref<TextLabel>& label : {textDescription, textDescriptionComplete}) {
        if (!label)
            continue;
        // The style is read, changed in one field and set again, which keeps the label's other
        // text settings.
        TextStyle style = label->Style();
        style.sprites = spriteAsset;
        label->SetStyle(style);
    }
}

void DOVGoalView::CleanUpImageData()
{
    if (_model)
        _model->CleanUpImageData();
}

RectTransform* DOVGoalView::GetCheckmarkRectTransform() const
{
    // Null when the checkmark's transform is not a RectTransform, so callers must test the result.
    return dynamic_cast<RectTransform*>(parentCheckmarkScale.Get());
}

// Animations.

void DOVGoalView::AnimateModelToNew(DOVGoalPtr goal, Listener<> onComplete)
{
    if (goal)
        _model = std::move(goal);
    if (IsHeard()) {
        DOVGoalAudioHooks& sounds = DOVGoalAudioHooks::Sounds();
        (_model && _model->isPremiumGoal ? sounds.premiumGoalFlip : sounds.goalFlip).Play();
    }
    // From here model() returns the new goal, although a flipping card shows the old one until
    // half time. Without a flip root the change is immediate, and onComplete runs within this
    // call.
    if (flipRootTransform)
        return Flip(onComplete);
    ReloadViewFromModel();
    onComplete();
}

void DOVGoalView::Flip(const Listener<>& onComplete)
{
    // A count, not a flag, because flips may overlap: when the first of two ends, 1 remains and
    // the buttons stay locked.
    ++numRunningFlips;
    UpdateButtons();
    const auto squash = [this](float factor, bool) {
        // Squashes the card flat and opens it again: factors 0, 0.5, 0.75 and 1 give heights of 1,
        // 0, 0.5 and 1.
        flipRootTransform->SetLocalScale({1, std::fabs(1 - 2 * factor), 1});
    };
    const auto end = [this, onComplete] {
        // The count and the buttons are brought up to date before onComplete, so the callback can
        // start another flip or lock the buttons itself.
        --numRunningFlips;
        UpdateButtons();
        onComplete();
    };
    // The content changes at half time, 0.18 of the default 0.36 seconds, to match the moment when
    // the card is flat. An easing whose factor isn't near 0.5 then would let the change be seen.
    flipTweens.After(flipAnimationTime / 2, Bind<&DOVGoalView::ReloadViewFromModel>(*this));
    flipTweens.Play({*this, squash}, {.duration = flipAnimationTime, .onComplete = {*this, end}});
}

void DOVGoalView::AnimateGoalCompletion(Listener<> onComplete)
{
    // Kept in a member so that the animation's end and CancelAnimateGoalCompletion can both reach
    // it. ReportCompletion empties it on calling, so the same listener isn't told twice.
    onCompletionShown = std::move(onComplete);
    if (parentComplete)
        completionTweens.Check(*parentComplete, parentIncomplete, true,
                               {.duration = GoalTweens::CHECK_FADE_SECONDS});
    completionTweens.Pop(*parentCheckmarkScale, GoalTweens::CHECK_FADE_SECONDS,
                         Bind<&DOVGoalView::PlayAwardSound>(*this),
                         Bind<&DOVGoalView::ReportCompletion>(*this));
}

void DOVGoalView::CancelAnimateGoalCompletion(bool performCallback)
{
    completionTweens.Finish();
    if (!performCallback)
        onCompletionShown = {};
    // Reached with an empty listener too when the callback was dropped, so this relies on Listener
    // accepting such a call.
    ReportCompletion();
}

bool DOVGoalView::IsHeard() const
{
    return !_isMuted && Object().IsActiveInScene();
}

void DOVGoalView::PlayAwardSound()
{
    std::vector<DOVAudioHook>& sounds = DOVGoalAudioHooks::Sounds().goalAwarded;
    // A card whose index has no entry in the list stays silent: with three sounds, index 3 plays
    // nothing.
    if (IsHeard() && _goalIndex >= 0 && _goalIndex < std::ssize(sounds))
        sounds[_goalIndex].Play();
}

// Buttons.

void DOVGoalView::SetButtonsInteractable(bool isEnabled)
{
    SetPlayButtonInteractable(isEnabled);
    SetSkipButtonInteractable(isEnabled);
}

void DOVGoalView::SetPlayButtonInteractable(bool isEnabled)
{
    // The caller's wish is stored apart from the flip lock, so a change made during a flip takes
    // effect when the flip ends.
    isPlayAllowed = isEnabled;
    UpdateButtons();
}

void DOVGoalView::SetSkipButtonInteractable(bool isEnabled)
{
    isSkipAllowed = isEnabled;
    UpdateButtons();
}

void DOVGoalView::UpdateButtons()
{
    if (buttonPlay)
        buttonPlay->SetInteractable(isPlayAllowed && numRunningFlips == 0);
    if (buttonSkip)
        buttonSkip->SetInteractable(isSkipAllowed && numRunningFlips == 0);
}

void DOVGoalView::SetPlayButtonVisible(bool isVisible)
{
    if (buttonPlay)
        buttonPlay->Object().SetActive(isVisible);
}

void DOVGoalView::SetSkipButtonVisible(bool isVisible)
{
    if (buttonSkip)
        buttonSkip->Object().SetActive(isVisible);
}

void DOVGoalView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    // Methods such as ShowProgress and SetViewEnabled use required widgets without a null test.
    // Moving one of those to the optional list below calls for a test where it is used.
    VORPEX_REQUIRED_FIELDS(fields, textDescription, parentProgress, textProgress, sliderProgress,
                           parentCheckmarkScale, disableOverlay);
    VORPEX_FIELDS(fields, parentIncomplete, image, textRewardQty, buttonSkip, buttonPlay, parentComplete,
                  textDescriptionComplete, imageComplete, textRewardComplete, flipRootTransform,
                  flipAnimationTime);
    fields("goalIndex", _goalIndex);
    fields("coinIconTransform", _coinIconTransform);
}

} // namespace vorpex
