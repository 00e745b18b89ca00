#pragma once

#include "core/ui/Animate.h"
#include "core/ui/KESMultiLayoutElementBase.h"
#include "framework/goals/views/DOVGoalView.h"

namespace vorpex
{

class ScrollView;

/// One layout of the goals screen: the goals' cards, a cell for each in the bar of the bonus, and the time
/// left. Every list in its template has one entry for each goal view, in slot order. An operation on a slot
/// that has no view only calls its callback.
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
    DOVGoalView* GetGoalViewAtIndex(int slot) const;
    void SetTMPSpriteAssetForDescText(const std::shared_ptr<SpriteSet>& spriteAsset);
    void SetTimeLeftSB(const std::string& text);
    void CleanUpGoalImageData();
    /// Where the bonus experience flies from.
    Transform* bonusCoinIconTransform() const { return _bonusCoinIconTransform.Get(); }

    void SetAllButtonsInteractable(bool isEnabled); // and scrolling
    void SetDoneButtonInteractable(bool isEnabled);
    bool GetDoneButtonInteractable() const;
    void SetInfoButtonInteractable(bool isEnabled);
    void SetViewButtonsInteractable(bool isEnabled);
    void SetViewPlayButtonsInteractable(bool isEnabled);
    void SetViewSkipButtonsInteractable(bool isEnabled);
    void SetSkipButtonsVisible(bool isVisible);
    void SetPlayButtonsVisible(bool isVisible);

    // Animations, in DOVGoalsElementsAnimations.cpp.

    /// Checks or unchecks the slot's cell.
    virtual void SetGoalChecked(int slot, bool isAchieved, Animate animate);
    /// Does nothing, and doesn't call back, when the bonus looks so already.
    virtual void SetBonusAchieved(bool isAchieved, Animate animate, Listener<> onComplete);
    /// Checks the slot's cell and its card.
    virtual void AnimateGoalCompletion(int slot, Listener<> onComplete);
    virtual void CancelAnimateGoalCompletion(int slot, bool performCallback);
    virtual void AnimateBonusAchieved(Listener<> onComplete);
    /// With the callback, the bonus display still turns over.
    virtual void CancelAnimateBonusAchieved(bool useOnCompleteCallback);
    /// Without a goal the card is hidden.
    void AnimateFlipToGoal(int slot, const DOVGoalPtr& goal, const Listener<>& onComplete);

    enum class Scroll { AtOnce, AnimatedIfAway, AlwaysAnimated };
    void ScrollToGoalAtIndex(int slot, Scroll scroll, Listener<> onComplete = {});
    void CancelScrollToGoalAtIndex(bool performCallback);
    bool IsScrolling() const { return scrollTweener && !scrollTweener->TweenCompleted(); }

    void Describe(FieldVisitor& fields) override;

protected:
    static constexpr float BONUS_GLOW_DELAY_SECONDS = 0.916f; // the cells have popped by then

    int NumGoalViews() const { return static_cast<int>(goalViews.size()); }
    void HandleDoneButtonClicked() { onButtonDoneClicked.Trigger(); }
    /// The cells pop one after the other, then the bonus glows. The action comes after the given time.
    void CelebrateBonus(float turnOverDelay, Listener<> turnOver);
    void AnimateGlowFX(Image& radialGlow, Image& starGlow, float length, float delay);

private:
    void HandleInfoButtonClicked() { onInfoButtonClicked.Trigger(); }
    void HandleGoalViewPlayClicked(DOVGoalView& view) { onPlayClicked.Trigger(view.goalIndex()); }
    void HandleGoalViewSkipClicked(DOVGoalView& view) { onSkipClicked.Trigger(view.goalIndex()); }
    /// 0 is the look before the bonus, 1 the look after it.
    void BlendBonusDisplay(float share);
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
