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

void DOVGoalView::LoadModelImmediate(DOVGoalPtr argGoal)
{
    _model = std::move(argGoal);
    ReloadViewFromModel();
}

void DOVGoalView::ReloadViewFromModel()
{
    SetViewChecked(_model && _model->currentGoalState() == DOVGoal::GoalState::AwardedAndSeen);
    if (!_model)
        return;
    const std::string description = _model->GetGoalDisplayDescription();
    for (const Ref<TextLabel>& label : {textDescription, textDescriptionComplete})
        if (label)
            label->SetText(description);
    for (const Ref<RawImage>& picture : {image, imageComplete}) {
        if (!picture)
            continue;
        picture->Object().SetActive(_model->HasImage());
        if (_model->HasImage())
            ApplyTextureToImage(_model->GetImage(), *picture);
    }
    ShowProgress();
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
    sliderProgress->SetFillAmount(static_cast<float>(current) / static_cast<float>(std::max(maximum, 1)));
}

void DOVGoalView::ApplyTextureToImage(const std::shared_ptr<Texture>& argTexture, RawImage& argImage)
{
    argImage.texture = argTexture;
    auto* layout = argImage.Object().GetComponent<LayoutElement>();
    if (!layout || !argTexture || argTexture->Height() == 0)
        return;
    const float width = argImage.GetRectTransform().Size().y * static_cast<float>(argTexture->Width()) /
                        static_cast<float>(argTexture->Height());
    layout->SetPreferredWidth(width);
    layout->SetMinWidth(width);
}

void DOVGoalView::SetViewChecked(bool argIsChecked)
{
    if (parentComplete)
        GoalTweens::SetChecked(*parentComplete, parentIncomplete, argIsChecked);
    else if (parentIncomplete)
        parentIncomplete->SetActive(!argIsChecked);
}

void DOVGoalView::SetViewEnabled(bool argIsEnabled, bool argAnimate)
{
    if (std::exchange(isDimmed, !argIsEnabled) == !argIsEnabled)
        return;
    dimTweens.Finish();
    dimTweens.Check(*disableOverlay, nullptr, isDimmed, {.duration = GoalTweens::CHECK_FADE_SECONDS});
    if (!argAnimate)
        dimTweens.Finish();
}

void DOVGoalView::SetTMPSpriteAssetForDescText(const std::shared_ptr<SpriteSet>& argSpriteAsset)
{
    for (const Ref<TextLabel>& label : {textDescription, textDescriptionComplete}) {
        if (!label)
            continue;
        TextStyle style = label->Style();
        style.sprites = argSpriteAsset;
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
    return dynamic_cast<RectTransform*>(parentCheckmarkScale.Get());
}

// Animations.

void DOVGoalView::AnimateModelToNew(DOVGoalPtr argGoal, Listener<> argOnComplete)
{
    if (argGoal)
        _model = std::move(argGoal);
    if (IsHeard()) {
        DOVGoalAudioHooks& sounds = DOVGoalAudioHooks::Sounds();
        (_model && _model->isPremiumGoal ? sounds.premiumGoalFlip : sounds.goalFlip).Play();
    }
    if (flipRootTransform)
        return Flip(argOnComplete);
    ReloadViewFromModel();
    argOnComplete();
}

void DOVGoalView::Flip(const Listener<>& argOnComplete)
{
    ++numRunningFlips;
    UpdateButtons();
    const auto squash = [this](float factor, bool) {
        flipRootTransform->SetLocalScale({1, std::fabs(1 - 2 * factor), 1});
    };
    const auto end = [this, argOnComplete] {
        --numRunningFlips;
        UpdateButtons();
        argOnComplete();
    };
    flipTweens.After(flipAnimationTime / 2, Bind<&DOVGoalView::ReloadViewFromModel>(*this));
    flipTweens.Play({*this, squash}, {.duration = flipAnimationTime, .onComplete = {*this, end}});
}

void DOVGoalView::AnimateGoalCompletion(Listener<> argOnComplete)
{
    onCompletionShown = std::move(argOnComplete);
    if (parentComplete)
        completionTweens.Check(*parentComplete, parentIncomplete, true,
                               {.duration = GoalTweens::CHECK_FADE_SECONDS});
    completionTweens.Pop(*parentCheckmarkScale, GoalTweens::CHECK_FADE_SECONDS,
                         Bind<&DOVGoalView::PlayAwardSound>(*this),
                         Bind<&DOVGoalView::ReportCompletion>(*this));
}

void DOVGoalView::CancelAnimateGoalCompletion(bool argPerformCallback)
{
    completionTweens.Finish();
    if (!argPerformCallback)
        onCompletionShown = {};
    ReportCompletion();
}

bool DOVGoalView::IsHeard() const
{
    return !_isMuted && Object().IsActiveInScene();
}

void DOVGoalView::PlayAwardSound()
{
    std::vector<DOVAudioHook>& sounds = DOVGoalAudioHooks::Sounds().goalAwarded;
    if (IsHeard() && _goalIndex >= 0 && _goalIndex < std::ssize(sounds))
        sounds[_goalIndex].Play();
}

// Buttons.

void DOVGoalView::SetButtonsInteractable(bool argIsEnabled)
{
    SetPlayButtonInteractable(argIsEnabled);
    SetSkipButtonInteractable(argIsEnabled);
}

void DOVGoalView::SetPlayButtonInteractable(bool argIsEnabled)
{
    isPlayAllowed = argIsEnabled;
    UpdateButtons();
}

void DOVGoalView::SetSkipButtonInteractable(bool argIsEnabled)
{
    isSkipAllowed = argIsEnabled;
    UpdateButtons();
}

void DOVGoalView::UpdateButtons()
{
    if (buttonPlay)
        buttonPlay->SetInteractable(isPlayAllowed && numRunningFlips == 0);
    if (buttonSkip)
        buttonSkip->SetInteractable(isSkipAllowed && numRunningFlips == 0);
}

void DOVGoalView::SetPlayButtonVisible(bool argIsVisible)
{
    if (buttonPlay)
        buttonPlay->Object().SetActive(argIsVisible);
}

void DOVGoalView::SetSkipButtonVisible(bool argIsVisible)
{
    if (buttonSkip)
        buttonSkip->Object().SetActive(argIsVisible);
}

void DOVGoalView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, textDescription, parentProgress, textProgress, sliderProgress,
                           parentCheckmarkScale, disableOverlay);
    VORPEX_FIELDS(fields, parentIncomplete, image, textRewardQty, buttonSkip, buttonPlay, parentComplete,
                  textDescriptionComplete, imageComplete, textRewardComplete, flipRootTransform,
                  flipAnimationTime);
    fields("goalIndex", _goalIndex);
    fields("coinIconTransform", _coinIconTransform);
}

} // namespace vorpex
