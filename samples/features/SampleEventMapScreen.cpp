// The screen of the weekly event's map. A game with cameras of its own names them in GetGameCameras; the
// sample's table is part of the interface, so it is switched off.

#include "framework/weekly/map/views/screen/DOVSagaMapScreenController.h"
#include "samples/game/SampleDeal.h"
#include "samples/game/SampleTable.h"
#include "samples/game/SampleUIManager.h"

namespace vorpex
{
namespace
{

class SampleEventMapScreen : public DOVSagaMapScreenController
{
public:
    void ViewWillBeShown() override
    {
        DOVSagaMapScreenController::ViewWillBeShown();
        SampleUIManager::Get().table->Object().SetActive(false);
    }
    void ViewWillBeDismissed() override
    {
        DOVSagaMapScreenController::ViewWillBeDismissed();
        SampleUIManager::Get().table->Object().SetActive(true);
    }
    void ViewWasDismissed() override
    {
        DOVSagaMapScreenController::ViewWasDismissed();
        // That has unlocked the HUD, but the deal may have ended while the map was leaving.
        SampleUIManager::Get().SetHUDButtonsInteractable(SampleDeal::instance->IsInProgress());
    }
};
VORPEX_COMPONENT(SampleEventMapScreen);

} // namespace

} // namespace vorpex
