/*
 * Holds the close button back until the last page was reached, and flashes a button when the
 * player lingers. Each navigation update decides on the close button and starts the countdown
 * afresh, and its end picks the button to flash.
 */
#include "framework/ui/paged/DOVFTUEHelpElements.h"

#include "core/time/KESTimers.h"
#include "core/ui/widgets/KESImageFlasher.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVFTUEHelpElements);

void DOVFTUEHelpElements::SetKeepOpenUntilEnd(bool keepOpen)
{
    keepOpenUntilEnd = keepOpen;
    UpdateNavigation();
}

void DOVFTUEHelpElements::UpdateNavigation()
{
    DOVPaginatedPopupElements::UpdateNavigation();
    // Stays true once set, so paging back does not lock the close button again. A single page
    // counts as the last at once; without pages, 0 == -1 is false.
    reachedFinalPage |= GetCurrentPageIndex() == GetPageCount() - 1;
    SetCloseButtonInteractable(reachedFinalPage || !keepOpenUntilEnd);
    StopFlashing();
    if (keepOpenUntilEnd)
        flashCountdownTimer = std::make_shared<KESCountdownTimer>(
                                  FLASH_COUNTDOWN_DURATION, Bind<&DOVFTUEHelpElements::FlashNextStep>(*this))
                                  ->Start();
}

void DOVFTUEHelpElements::FlashNextStep()
{
    constexpr float FULL_INTENSITY = 0.8f;
    (reachedFinalPage ? closeButtonFlasher : nextButtonFlasher)->SetFlashing(true, FULL_INTENSITY);
}

void DOVFTUEHelpElements::StopFlashing()
{
    // Flashing starts only from the timer, so without one there is nothing to switch off.
    if (!flashCountdownTimer)
        return;
    flashCountdownTimer->Stop();
    nextButtonFlasher->SetFlashing(false);
    closeButtonFlasher->SetFlashing(false);
}

void DOVFTUEHelpElements::Describe(FieldVisitor& fields)
{
    DOVPaginatedPopupElements::Describe(fields);
    VORPEX_FIELDS(fields, keepOpenUntilEnd);
    VORPEX_REQUIRED_FIELDS(fields, nextButtonFlasher, closeButtonFlasher);
}

} // namespace vorpex
