// Introduces a booster when it becomes available. The model for new popups: see docs/views.md.
#pragma once

#include "core/ui/KESPopup.h"
#include "engine/level/InstructionPopupType.h"
#include "game/popups/boosters/BubbleBoosterInstructionPopupElements.h"

namespace vorpex
{

/// None for a type that is no booster.
InstructionPopupType GetInstructionPopupTypeWithBoosterType(BubblePreLevelBoosterType type);

class BubbleBoosterInstructionPopupController : public KESPopup<BubbleBoosterInstructionPopupElements>
{
public:
    /// Call it before the popup is shown.
    void SetupForBoosterFTUE(BubblePreLevelBoosterType type);
    std::string GetPopupNameForAnalytics() const;
    /// Called by both buttons and the back key.
    void Dismiss();

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void ViewWillBeShown() override;
    void ViewWillBeDismissed() override;
    bool HandleBackButtonPressed() override;

private:
    InstructionPopupType currentGamePopupType = InstructionPopupType::None;
};

} // namespace vorpex
