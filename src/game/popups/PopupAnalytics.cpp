#include "game/popups/PopupAnalytics.h"

#include "game/session/SessionServices.h"

namespace vorpex
{

void LogPopupShown(std::string_view argPopupName)
{
    LogSessionEvent(SessionEvent::PopupShown, {{"popup", argPopupName}});
}

void LogPopupClicked(std::string_view argPopupName, std::string_view argOption)
{
    LogSessionEvent(SessionEvent::PopupClicked, {{"popup", argPopupName}, {"option", argOption}});
}

} // namespace vorpex
