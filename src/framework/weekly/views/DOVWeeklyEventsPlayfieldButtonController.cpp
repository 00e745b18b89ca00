/*
 * Shows the weekly event's button over the playfield and opens the event popup when it is pressed.
 * State is pushed through ForEachLayout to the elements of the layouts, not just the displayed
 * one. Visibility goes through SetButtonVisible, which asks the events manager again each time, so
 * the handlers here simply request true whenever something may have changed.
 */
#include "framework/weekly/views/DOVWeeklyEventsPlayfieldButtonController.h"

#include "framework/promotion/views/DOVCrossPromoTrayController.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "framework/weekly/DOVWeeklyEventsAnalyticsEvents.h"
#include "framework/weekly/DOVWeeklyEventsManager.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVWeeklyEventsPlayfieldButtonController);

void DOVWeeklyEventsPlayfieldButtonController::Init(const KESLayout& currentLayout,
                                                    const KESLayout& supportedLayouts)
{
    KESMultiLayoutUI::Init(currentLayout, supportedLayouts);
    ForEachLayout(&Elements::SetOnEventButtonPressedCallback,
                  Bind<&DOVWeeklyEventsPlayfieldButtonController::OnEventButtonPressed>(*this));
    UpdateEventBadge(DOVWeeklyEventsManager::instance->GetCurrentOrComingSoonEventDefinition());
    // The toggled value is ignored, since the event only prompts a new check of the visibility.
    // Without a tray there is nothing to listen to.
    if (DOVCrossPromoTrayController* tray = DOVStandardUIManager::dovInstance()->GetCrossPromoTray())
        tray->onCrossPromoTrayToggled += Listener<bool>(*this, [this](bool) { SetButtonVisible(true); });
}

void DOVWeeklyEventsPlayfieldButtonController::UpdateEventBadge(const DOVWeeklyEventDefinition* definition)
{
    ForEachLayout(&Elements::SetEvent, definition);
    SetButtonVisible(true);
    UpdateBadgeTimerText();
}

void DOVWeeklyEventsPlayfieldButtonController::UpdateBadgeTimerText()
{
    ForEachLayout(&Elements::SetBadgeTimerText,
                  DOVWeeklyEventsManager::instance->GetTimeLeftString(false, true));
}

void DOVWeeklyEventsPlayfieldButtonController::SetButtonVisible(bool isVisible)
{
    // False hides the button without asking the manager; true is only a request that the manager
    // can turn down.
    ForEachLayout(&Elements::SetButtonVisible,
                  isVisible && DOVWeeklyEventsManager::instance->ShouldShowPlayfieldButton());
}

void DOVWeeklyEventsPlayfieldButtonController::OnToolbarToggled(bool isToolbarShowing)
{
    ForEachLayout([isToolbarShowing](Elements& layout) {
        // The answer can differ between layout types, so it is asked for each layout rather than
        // once.
        if (DOVWeeklyEventsManager::instance->ShouldPlayfieldButtonMatchToolbarHeight(layout.layoutType()))
            layout.AnimateToolbarToggled(isToolbarShowing);
    });
}

void DOVWeeklyEventsPlayfieldButtonController::HandleLayoutChanged(const KESLayout& layout)
{
    KESMultiLayoutUI::HandleLayoutChanged(layout);
    SetButtonVisible(true);
}

void DOVWeeklyEventsPlayfieldButtonController::OnEventButtonPressed()
{
    DOVStandardUIManager& ui = *DOVStandardUIManager::dovInstance();
    // While the saga map is enabled a press does nothing: the play menu stays, no popup opens and
    // nothing is logged.
    if (ui.IsSagaMapEnabled())
        return;
    ui.DismissPlayMenu();
    ui.ShowWeeklyEventsPopup();
    LogAnalyticsEvent(DOVWeeklyEventsAnalyticsEvents::DOVWeeklyEventsPlayfieldButtonPressed());
}

} // namespace vorpex
