#pragma once

#include "framework/ui/paged/DOVPaginatedPopupController.h"

namespace vorpex
{

class DOVGoalsTutorialElements;

/// Explains the daily goals, while a sample goal is completed over and over.
class DOVGoalsTutorialController : public DOVPaginatedPopupController
{
public:
    void HandleLayoutChanged(const KESLayout& layout) override;
    void ViewWasShown() override;
    void ViewWasDismissed() override;

private:
    /// Null when the displayed layout has no demonstration.
    DOVGoalsTutorialElements* currentGoalsTutorialElement() const;
    void StartTutorialAnimation();
    void StopTutorialAnimation();

    bool isVisible = false;
};

} // namespace vorpex
