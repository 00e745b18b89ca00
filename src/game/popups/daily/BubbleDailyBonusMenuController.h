#pragma once

#include "core/ui/KESPopup.h"
#include "game/popups/daily/BubbleDailyBonusMenuElements.h"

namespace vorpex
{

/// The week of the daily bonus, with today's reward. Claiming it is the only way out.
class BubbleDailyBonusMenuController : public KESPopup<BubbleDailyBonusMenuElements>
{
public:
    static constexpr std::string_view POPUP_NAME_FOR_ANALYTICS = "DailyBonus";

    /// The day that is shown and granted, from 0.
    void SetNumConsecutivePlayedDays(int dayIndex);
    void SetOnDismissedAction(Listener<> action) { onDismissedAction = std::move(action); }
    /// The claim button and the back key. Only the first press counts.
    void OnCloseButtonPressed();

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KESLayout& layout) override;
    void ViewWillBeShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;

private:
    void ClaimBonusAndDismiss();
    void Dismiss();

    int awardedNumConsecutiveDaysPlayed = -1;
    bool bonusClaimed = false;
    Listener<> onDismissedAction;
};

} // namespace vorpex
