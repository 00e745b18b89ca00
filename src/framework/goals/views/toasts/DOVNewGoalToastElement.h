#pragma once

#include "framework/ui/DOVToastController.h"

namespace vorpex
{

/// The toast for a new day's goals. After a while its text folds away, and its check mark bounces, flies to
/// the goals button and badges it.
class DOVNewGoalToastElement : public DOVToastElements
{
public:
    // Canvas units.
    void SetDesiredWidth(float width) { desiredWidth = width; }
    void SetYPos(float y) { yPos = y; }
    void SetXPos(float x) { xPos = x; }
    void SetGoalCheckmarkTransform(Ref<RectTransform> checkmark) { goalCheckmark = std::move(checkmark); }

    void ConfigToast(const DOVToastBaseConfig& config, bool sizeToSafeArea) override;
    float GetDesiredYPos() const override { return yPos + yOffsetFromToolbar; }
    float GetDesiredXPos() const override { return xPos + xOffsetFromToolbar; }
    /// Never underlined.
    void SetToastText(const DOVToastBaseConfig& config) override { SetPlainText(config); }

    void StartNewGoalBadgeAnimationAfterDelay();
    bool IsLeaving() const { return isLeaving; }
    /// Stops the animation wherever it is, hides the toast and puts its parts back.
    virtual void CleanUpAnimations();
    void Describe(FieldVisitor& fields) override;

protected:
    static constexpr float SLIDE_ANIMATION_DURATION = 1.0f / 3; // seconds

    /// Takes the text away, then goes on with DoMoveCheckToBadgeAnimationSequence.
    virtual void StartNewGoalBadgeAnimation() { DoSlideAnimation(); }
    /// Called when the check mark has arrived at the button, or never will.
    virtual void UpdateCheckMarkStatus() {}
    void DoMoveCheckToBadgeAnimationSequence();
    /// Plays one step of the animation.
    void StartTweens(const DOVToastController::Tweens& tweens, const Listener<>& onComplete);

private:
    /// Cleans up and answers true when a view has come in between.
    bool StopIfInterrupted();
    void DoSlideAnimation();
    void DoBounceAnimation(Transform& target, const Listener<>& onComplete);
    void DoMoveToGoalButtonAnimation();
    void LandOnGoalsButton();
    void BadgeAndEndAnimation();
    CanvasGroup& BodyGroup() const;

    Ref<Transform> checkImageTransform;
    Ref<RectTransform> checkCircle;
    Ref<RectTransform> maskContainer; // these two slide; a subclass with its own start needs neither
    Ref<Transform> textBar;
    float yOffsetFromToolbar = 40;
    float xOffsetFromToolbar = 0;

    float desiredWidth = 0;
    float yPos = 0;
    float xPos = 0;
    Ref<RectTransform> goalCheckmark;
    bool animating = false;
    bool isLeaving = false;
    std::shared_ptr<KESTweenTracker> currentTweens;
    /// What the animation has moved or scaled, as it was before.
    std::vector<std::pair<Ref<Transform>, Vector3>> originalPositions;
    Listener<> restoreBouncedScale;
};

} // namespace vorpex
