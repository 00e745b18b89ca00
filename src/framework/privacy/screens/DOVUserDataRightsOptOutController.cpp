/*
 * Lets the player toggle the opt-out and stores the choice on leaving. ViewWillBeShown reads the
 * stored flag into both members, a tap flips only currentlyOptedOut, and OnDoneButtonClicked
 * compares the two.
 */
#include "framework/privacy/screens/DOVUserDataRightsOptOutController.h"

#include "framework/privacy/DOVUserDataRightsManager.h"
#include "services/ads/KESAdManager.h"
#include "services/privacy/KESUserDataRightsFlagHandler.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVUserDataRightsOptOutController);

void DOVUserDataRightsOptOutController::ViewWillBeShown()
{
    initiallyOptedOut = currentlyOptedOut = KESUserDataRightsFlagHandler::instance().CCPA_HasUserOptedOut();
    ForEachLayout(&Elements::Init, Bind<&DOVUserDataRightsOptOutController::OnOptOutStatusChanged>(*this),
                  Bind<&DOVUserDataRightsOptOutController::OnDoneButtonClicked>(*this), currentlyOptedOut);
}

void DOVUserDataRightsOptOutController::OnOptOutStatusChanged()
{
    currentlyOptedOut = !currentlyOptedOut;
    ForEachLayout(&Elements::HandleOptOutStatus, currentlyOptedOut);
}

void DOVUserDataRightsOptOutController::OnDoneButtonClicked()
{
    // Dismiss is tried first in any case. Two taps on the toggle lead from false over true back to
    // false, and then nothing is stored.
    if (!Dismiss() || currentlyOptedOut == initiallyOptedOut)
        return;
    KESUserDataRightsFlagHandler& flags = KESUserDataRightsFlagHandler::instance();
    currentlyOptedOut ? flags.CCPA_UserOptOut() : flags.CCPA_UserOptIn();
    if (KESAdManager::instance)
        KESAdManager::instance->SetCCPAOptOutStatus(currentlyOptedOut);
    // This comes last, so that the new flag is already set when the manager hears of the change.
    DOVUserDataRightsManager::dovInstance()->OnCaliforniaRightsSettingChanged();
}

} // namespace vorpex
