/*
 * Gives the status screen's two buttons their actions before it is shown: one opens the results
 * page, the other closes the screen.
 */
#include "framework/privacy/screens/DOVUserDataRightsRequestStatusController.h"

#include "services/privacy/KESUserDataRightsManager.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVUserDataRightsRequestStatusController);

void DOVUserDataRightsRequestStatusController::ViewWillBeShown()
{
    const Listener<> openResults = [] {
        // The manager is looked up at the tap; without one, nothing happens.
        if (KESUserDataRightsManager::instance)
            KESUserDataRightsManager::instance->GoToPortabilityResultsWebSite();
    };
    ForEachLayout(&Elements::SetButtonActions, openResults, Listener<>(*this, [this] { Dismiss(); }));
}

} // namespace vorpex
