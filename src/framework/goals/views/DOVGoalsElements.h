// One layout of the goals screen: the goals' cards, a cell for each in the bar of the bonus, and the time
// left.
#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "framework/goals/views/DOVGoalView.h"

namespace vorpex
{
class ScrollView;

/// Every list in its template has one entry for each goal view, in slot order. An operation on a slot that
/// has no view only calls its callback.
class DOVGoalsElements : public KESMultiLayoutElementBase
{
public:
    KESEvent<> onButtonDoneClicked;
    KESEvent<> onInfoButtonClicked;
    KESEvent<int> onPlayClicked; // with the slot
    KESEvent<int> onSkipClicked;
    float originalSizeDeltaY = -1; // the panel's height before the controller fitted it; -1 if it didn't

    virtual void Init();
    /// Shows the old goals while there are any, else the current ones. An empty slot has no card.
    void Refresh();
    /// Null when the slot has none.
    DOVGoalView* GetGoalViewAtIndex(int argSlot) const;
    void SetTMPSpriteAssetForDescText(const std::shared_ptr<SpriteSet>& argSpriteAsset);
    void SetTimeLeftSB(const std::string& argText);
    void CleanUpGoalImageData();
    /// Where the bonus experience flies from.
    Transform* bonusCoinIconTransform() const { return _bonusCoinIconTransform.Get(); }

    void SetAllButtonsInteractable(bool argIsEnabled); // and scrolling
    void SetDoneButtonInteractable(bool argIsEnabled);
    bool GetDoneButtonInteractable() const;
    void SetInfoButtonInteractable(bool argIsEnabled);
    void SetViewButtonsInteractable(bool argIsEnabled);
    void SetViewPlayButtonsInteractable(bool argIsEnabled);
    void SetViewSkipButtonsInteractable(bool argIsEnabled);
    void SetSkipButtonsVisible(bool argIsVisible);
    void SetPlayButtonsVisible(bool argIsVisible);

    // Animations, in DOVGoalsElementsAnimations.cpp.

    /// Checks or unchecks the slot's cell.
    virtual void SetGoalChecked(int argSlot, bool argIsAchieved, bool argIsAnimated);
    /// Does nothing, and doesn't call back, when the bonus looks so already.
    virtual void SetBonusAchieved(bool argIsAchieved, bool argIsAnimated, Listener<> argOnComplete);
    /// Checks the slot's cell and its card.
    virtual void AnimateGoalCompletion(int argSlot, Listener<> argOnComplete);
    virtual void CancelAnimateGoalCompletion(int argSlot, bool argPerformCallback);
    virtual void AnimateBonusAchieved(Listener<> argOnComplete);
    /// With the callback, the bonus display still turns over.
    virtual void CancelAnimateBonusAchieved(bool argUseOnCompleteCallback);
    /// Without a goal the card is hidden.
    void AnimateFlipToGoal(int argSlot, const DOVGoalPtr& argGoal, const Listener<>& argOnComplete);

    enum class Scroll { AtOnce, AnimatedIfAway, AlwaysAnimated };
    void ScrollToGoalAtIndex(int argSlot, Scroll argScroll, Listener<> argOnComplete = {});
    void CancelScrollToGoalAtIndex(bool argPerformCallback);
    bool IsScrolling() const { return scrollTweener && !scrollTweener->TweenCompleted(); }

    void Describe(FieldVisitor& fields) override;

protected:
    static constexpr float BONUS_GLOW_DELAY = 0.916f; // seconds; the cells have popped by then

    int NumGoalViews() const { return static_cast<int>(goalViews.size()); }
    void HandleDoneButtonClicked() { onButtonDoneClicked.Trigger(); }
    /// The cells pop one after the other, then the bonus glows. The action comes after the given time.
    void CelebrateBonus(float argTurnOverDelay, Listener<> argTurnOver);
    void AnimateGlowFX(Image& argRadialGlow, Image& argStarGlow, float argLength, float argDelay);

private:
    void HandleInfoButtonClicked() { onInfoButtonClicked.Trigger(); }
    void HandleGoalViewPlayClicked(DOVGoalView& argView) { onPlayClicked.Trigger(argView.goalIndex()); }
    void HandleGoalViewSkipClicked(DOVGoalView& argView) { onSkipClicked.Trigger(argView.goalIndex()); }
    /// 0 is the look before the bonus, 1 the look after it.
    void BlendBonusDisplay(float argShare);
    void TurnBonusOver() { std::exchange(pendingBonusTurnOver, {})(); }

    Ref<TextLabel> textCountdownTimer;
    Color bonusCompleteTimerTextColor = Color::White();
    Ref<CanvasGroup> bonusIncompleteBackground;
    Ref<Image> goalProgressBarBackground;
    Color bonusCompleteProgressBarColor = Color::White();
    Ref<ScrollView> goalScrollRect;
    std::vector<Ref<SceneObject>> goalIncompleteParents;
    std::vector<Ref<CanvasGroup>> goalCompleteParents;
    std::vector<Ref<Transform>> goalCompleteCheckmarks;
    std::vector<Ref<Image>> goalCompleteRadialGlows;
    std::vector<Ref<Image>> goalCompleteStarGlows;
    Ref<SceneObject> bonusIncompleteParent;
    Ref<CanvasGroup> bonusCompleteParent;
    Ref<TextLabel> bonusIncompleteAmountText; // these three only in games with experience
    Ref<TextLabel> bonusCompleteAmountText;
    Ref<Transform> _bonusCoinIconTransform;
    Ref<Image> bonusCompleteRadialGlow;
    Ref<Image> bonusCompleteStarGlow;
    std::vector<Ref<DOVGoalView>> goalViews;
    Ref<Button> buttonDone;
    Ref<Button> infoButton;

    Color bonusIncompleteTimerTextColor; // both as the template has them
    Color goalProgressBarBackgroundColor;
    GoalTweens cellTweens;
    GoalTweens celebrationTweens;
    GoalTweens bonusDisplayTweens;
    Listener<> pendingBonusTurnOver;
    std::shared_ptr<KESTweenerBase> scrollTweener;
};

} // namespace vorpex
