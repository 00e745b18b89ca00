#pragma once

#include "core/ui/KESPopup.h"
#include "framework/weekly/views/badges/DOVWeeklyEventsBadgesScreenElements.h"

namespace vorpex
{

/// The badges of past events, a year on each page. Made once and shown many times, always on the current
/// event's year.
class DOVWeeklyEventsBadgesScreenController : public KESPopup<DOVWeeklyEventsBadgesScreenElements>
{
public:
    void Configure();
    /// The year's new badges look new only this time.
    void SetBadgePageYearShown(DateTime year);

    void ViewWillBeShown() override;
    void ViewWasDismissed() override {}
    bool HandleBackButtonPressed() override;
    void HandleLayoutChanged(const KESLayout& layout) override;

private:
    void HandleCloseButtonClicked() { Dismiss(); }

    DateTime badgePageYearShown;
};

} // namespace vorpex
