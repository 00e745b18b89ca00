/*
 * Wraps a popup's name, and for a click the chosen option too, in an analytics event and logs it.
 */
#include "game/popups/PopupAnalytics.h"

#include "game/analytics/events/ScreenEvents.h"

namespace vorpex
{

void LogPopupShown(std::string_view popupName)
{
    LogAnalyticsEvent(BubbleAnalyticEvents::PopupShown(popupName));
}

void LogPopupClicked(std::string_view popupName, std::string_view option)
{
    LogAnalyticsEvent(BubbleAnalyticEvents::PopupClicked(popupName, option));
}

} // namespace vorpex
