#pragma once

#include "framework/ui/DOVToastController.h"

namespace vorpex
{

class DOVNewGoalToastElement;

/// Shows the toast for a new day's goals.
class DOVNewGoalToastController : public DOVToastController
{
public:
    // For the displayed layout; canvas units.
    void SetDesiredWidth(float width);
    void SetYPos(float y);
    void SetXPos(float x);

    /// Places it above the toolbar, and as wide.
    void DoFirstUpdate() override;
    void AnimateIn() override;
    bool IsLeaving() const override;
    void OnToastViewDismissed() override;
    void HandleLayoutChanged(const KESLayout& layout) override;

protected:
    void OnAnimatedIn() override;

private:
    DOVNewGoalToastElement* currentElementAsNewGoal() const;
    void CleanUpAnimations();
};

} // namespace vorpex
