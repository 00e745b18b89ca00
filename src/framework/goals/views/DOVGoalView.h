#pragma once

#include "core/containers/KESEvent.h"
#include "framework/goals/Forward.h"
#include "framework/goals/views/GoalTweens.h"
#include "platform/scene/Component.h"

namespace vorpex
{

class KESHorizontalFill;
class RawImage;
class SpriteSet;
class Texture;

/// The card of one goal slot. The card looks completed only once the player has seen the goal's award. A game
/// without goal pictures or experience leaves those parts out.
class DOVGoalView : public Component
{
public:
    KESEvent<DOVGoalView&> onSkipClicked;
    KESEvent<DOVGoalView&> onPlayClicked;

    int goalIndex() const { return _goalIndex; }
    const DOVGoalPtr& model() const { return _model; }
    /// Where its experience flies from.
    Transform* coinIconTransform() const { return _coinIconTransform.Get(); }
    RectTransform* GetCheckmarkRectTransform() const;
    bool isMuted() const { return _isMuted; }
    void SetIsMuted(bool isMuted) { _isMuted = isMuted; }
    /// For a view that repeats its completion animation without end.
    void LetFrameRateFall() { completionTweens.holdTopFrameRate = flipTweens.holdTopFrameRate = false; }

    void LoadModelImmediate(DOVGoalPtr goal);
    /// Without a goal it keeps the template's texts.
    void ReloadViewFromModel();
    void SetViewChecked(bool isChecked);
    /// A disabled card is dimmed.
    void SetViewEnabled(bool isEnabled, bool animate);
    void SetTMPSpriteAssetForDescText(const std::shared_ptr<SpriteSet>& spriteAsset);
    void CleanUpImageData();

    /// Turns the card over; its buttons are locked meanwhile. Without a goal it shows the same one again.
    void AnimateModelToNew(DOVGoalPtr goal, Listener<> onComplete);
    void AnimateGoalCompletion(Listener<> onComplete);
    void CancelAnimateGoalCompletion(bool performCallback);

    void SetButtonsInteractable(bool isEnabled);
    void SetPlayButtonInteractable(bool isEnabled);
    void SetSkipButtonInteractable(bool isEnabled);
    void SetPlayButtonVisible(bool isVisible);
    void SetSkipButtonVisible(bool isVisible);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnStarted() override;

private:
    void UI_HandlePlayClicked() { onPlayClicked.Trigger(*this); }
    void UI_HandleSkipClicked() { onSkipClicked.Trigger(*this); }
    static void ApplyTextureToImage(const std::shared_ptr<Texture>& texture, RawImage& argImage);
    void ShowProgress();
    void Flip(const Listener<>& onComplete);
    void UpdateButtons();
    bool IsHeard() const;
    void PlayAwardSound();
    void ReportCompletion() { std::exchange(onCompletionShown, {})(); }

    Ref<SceneObject> parentIncomplete;
    Ref<TextLabel> textDescription;
    Ref<RawImage> image;
    Ref<SceneObject> parentProgress;
    Ref<TextLabel> textProgress;
    Ref<KESHorizontalFill> sliderProgress;
    Ref<Transform> _coinIconTransform;
    Ref<TextLabel> textRewardQty;
    Ref<Button> buttonSkip;
    Ref<Button> buttonPlay;
    Ref<CanvasGroup> parentComplete;
    Ref<TextLabel> textDescriptionComplete;
    Ref<RawImage> imageComplete;
    Ref<TextLabel> textRewardComplete;
    Ref<Transform> parentCheckmarkScale;
    Ref<RectTransform> flipRootTransform;
    float flipAnimationTime = 0.36f; // seconds
    int _goalIndex = 0;
    Ref<CanvasGroup> disableOverlay;

    DOVGoalPtr _model;
    bool _isMuted = false;
    bool isDimmed = false;
    bool isPlayAllowed = true;
    bool isSkipAllowed = true;
    int numRunningFlips = 0;
    GoalTweens completionTweens;
    GoalTweens flipTweens;
    GoalTweens dimTweens;
    Listener<> onCompletionShown;
};

} // namespace vorpex
