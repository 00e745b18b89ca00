#include "game/popups/PopupAnalytics.h"

#include "game/analytics/events/ScreenEvents.h"

namespace vorpex
{

void LogPopupShown(std::string_view argPopupName)
{
    LogAnalyticsEvent(BubbleAnalyticEvents::PopupShown(argPopupName));
}

void LogPopupClicked(std::string_view argPopupName, std::string_view argOption)
{
    LogAnalyticsEvent(BubbleAnalyticEvents::PopupClicked(argPopupName, argOption));
}

} // namespace vorpex
