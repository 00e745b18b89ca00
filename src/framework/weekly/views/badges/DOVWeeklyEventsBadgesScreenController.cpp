/*
 * Runs the badges popup: it keeps the year on show, has every layout display that year, and closes
 * on the close or back button. The arrows and the opening of the screen both go through
 * SetBadgePageYearShown, so all layouts stay on the same page.
 */
#include "framework/weekly/views/badges/DOVWeeklyEventsBadgesScreenController.h"

#include "framework/weekly/DOVWeeklyEventsManager.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVWeeklyEventsBadgesScreenController);

void DOVWeeklyEventsBadgesScreenController::Configure()
{
    // The year is read when the arrow is pressed, not when it is set up: from a page in 2023, the
    // left arrow goes back 12 months to 2022. No limit is tested here; the layouts disable an
    // arrow that has nowhere to go.
    const auto turnBy = [this](int years) {
        return Listener<>(*this,
                          [this, years] { SetBadgePageYearShown(badgePageYearShown.AddMonths(12 * years)); });
    };
    ForEachLayout(&Elements::SetupBadgePageArrowButtons, turnBy(-1), turnBy(1));
    ForEachLayout(&Elements::SetCloseButtonCallback,
                  Bind<&DOVWeeklyEventsBadgesScreenController::HandleCloseButtonClicked>(*this));
}

void DOVWeeklyEventsBadgesScreenController::SetBadgePageYearShown(DateTime year)
{
    DOVWeeklyEventsManager& events = *DOVWeeklyEventsManager::instance;
    badgePageYearShown = year;
    ForEachLayout(&Elements::SetBadgePageYearShown, year, events);
    // This must come after all layouts are filled, since they choose a tile's look by whether its
    // week was viewed. Marked earlier, new badges would look old.
    events.archives.SetYearViewed(year);
}

void DOVWeeklyEventsBadgesScreenController::ViewWillBeShown()
{
    SetBadgePageYearShown(DOVWeeklyEventsManager::instance->currentEventStartDate());
    HandleLayoutChanged(KESUIManager::currentLayout);
    // The last dismissal may have left another layout at the end of its way out.
    ForEachLayout([this](Elements& layout) {
        if (&layout != &DisplayedLayout())
            layout.ForceElementsToPresented();
    });
}

bool DOVWeeklyEventsBadgesScreenController::HandleBackButtonPressed()
{
    HandleCloseButtonClicked();
    return true;
}

void DOVWeeklyEventsBadgesScreenController::HandleLayoutChanged(const KESLayout& layout)
{
    KESPopup::HandleLayoutChanged(layout);
    DisplayedLayout().HandleScreenSizeChanged(KESUIManager::safeAreaTopOffset,
                                              KESUIManager::safeAreaBottomOffset);
}

} // namespace vorpex
