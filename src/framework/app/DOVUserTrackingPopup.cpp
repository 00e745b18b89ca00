/*
 * Runs a chain of two boxes: dismissing the explanation opens the ad manager's tracking popup,
 * whose completion arrives in HandlePopupComplete. There the result is noted for saving, the
 * advertising id is refreshed and the waiting callback is called. AttemptToShow doesn't start this
 * chain; it keeps the callback and reports that nothing was shown.
 */
#include "framework/app/DOVUserTrackingPopup.h"

#include "core/app/KESAppManager.h"
#include "core/device/KESUserDeviceInfo.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/managers/Saved.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "services/ads/KESAdManager.h"

namespace vorpex
{
namespace
{

constexpr const char* AD_PARAMS_USER_TRACKING_PRE_POPUP_BODY_KEY = "UserTrackingPrePopupBody";

} // namespace

bool DOVUserTrackingPopup::AttemptToShow(Listener<> onPopupDismissed, bool)
{
    popupDismissedCallback = std::move(onPopupDismissed);
    return false;
}

void DOVUserTrackingPopup::ShowPrePopup()
{
    DOVStandardUIManager& ui = *DOVStandardUIManager::dovInstance();
    DOVMessageBoxController* box = ui.CreateMessageBox();
    // Without a box nothing could be dismissed, so the chain goes straight on to the tracking
    // popup.
    if (!box)
        return ShowPopup();
    box->SetTitle(LocStringExtentions::Get(LocKey::DOV_USER_TRACKING_PRE_POPUP_TITLE))
        .SetMainText(GetPrePopupBody())
        .SetImage(ui.GetMessageBoxAppIcon())
        .SetButton1(LocStringExtentions::Get(LocKey::DOV_OK),
                    {*this, [this] { onPrePopupClicked.Trigger(); }},
                    DOVMessageBoxController::ButtonColor::Blue)
        .SetCancelable(false)
        .SetOnDismissedAction(Bind<&DOVUserTrackingPopup::ShowPopup>(*this))
        .SetButton2Active(false);
    ui.ShowView(*box);
    onPrePopupShown.Trigger();
}

std::string DOVUserTrackingPopup::GetPrePopupBody() const
{
    return KESAdParams::GetString(
        AD_PARAMS_USER_TRACKING_PRE_POPUP_BODY_KEY,
        LocStringExtentions::Format(LocKey::DOV_USER_TRACKING_PRE_POPUP_DEFAULT_BODY,
                                    KESAppManager::instance->GetAppTitle()));
}

void DOVUserTrackingPopup::ShowPopup()
{
    // Registered before the popup is requested, so that even an immediate completion is heard.
    KESAdManager::instance->RegisterOnTrackingPopupCompleteCB(
        Bind<&DOVUserTrackingPopup::HandlePopupComplete>(*this));
    KESAdManager::instance->ShowTrackingPopup();
}

void DOVUserTrackingPopup::HandlePopupComplete()
{
    hasShownPopup = true;
    KESUserDeviceInfo::RefreshAdvertisingIDAsync({*this, [this] { onPopupComplete.Trigger(); }});
    // The member is emptied before the call, so the callback runs once, and one that it stores
    // anew through AttemptToShow isn't wiped.
    std::exchange(popupDismissedCallback, {})();
}

void DOVUserTrackingPopup::ListSaved(Saved& save)
{
    // Despite the key's name, the flag is set when the tracking popup completes, not when the
    // explanation is shown. Saves depend on the key.
    save("UserTrackingPrePopupShown", hasShownPopup);
}

} // namespace vorpex
