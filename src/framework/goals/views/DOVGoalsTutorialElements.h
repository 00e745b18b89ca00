#pragma once

#include "framework/goals/views/GoalTweens.h"
#include "framework/ui/paged/DOVPaginatedPopupElements.h"

namespace vorpex
{

class DOVGoalView;

/// One layout of the goals tutorial: its pages, a sample card and a bar of cells.
class DOVGoalsTutorialElements : public DOVPaginatedPopupElements
{
public:
    void Init(const Listener<>& onClose, Listener<> onNext, Listener<> onPrevious) override;
    /// Checks the card and its cell, resets them, and so on until it is stopped.
    void StartAnimation();
    /// Leaves the card and its cell unchecked.
    void StopAnimation();
    void Describe(FieldVisitor& fields) override;

private:
    static constexpr float RESET_DELAY_TIME = 1.5f; // seconds
    static constexpr float RESTART_DELAY_TIME = 1;

    bool HasAnimatedCell() const;
    void FadeCell(bool isAchieved, Listener<> onComplete);
    void ResetAfterDelay();
    void AnimateReset();
    void RestartAnimation();

    Ref<DOVGoalView> goalView; // optional; its texts are the template's
    std::vector<Ref<SceneObject>> goalIncompleteParents;
    std::vector<Ref<CanvasGroup>> goalCompleteParents;
    std::vector<Ref<Transform>> goalCompleteCheckmarks;
    int animatedGoalIndex = 0; // the cell; beyond the bar there is no demonstration

    GoalTweens tweens;
};

} // namespace vorpex
