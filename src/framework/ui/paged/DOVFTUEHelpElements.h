#pragma once

#include "framework/ui/paged/DOVPaginatedPopupElements.h"

namespace vorpex
{

class KESImageFlasher;
class KESTimerBase;

/// Pages that may insist on being read to the end.
class DOVFTUEHelpElements : public DOVPaginatedPopupElements
{
public:
    static constexpr float FLASH_COUNTDOWN_DURATION = 4; // seconds on a page before a button flashes

    /// The close button stays off until the last page has been shown, and the button to press next flashes.
    void SetKeepOpenUntilEnd(bool keepOpen);
    void StopFlashing();

    void UpdateNavigation() override;
    void Describe(FieldVisitor& fields) override;

private:
    void FlashNextStep();

    bool keepOpenUntilEnd = false;
    Ref<KESImageFlasher> nextButtonFlasher;
    Ref<KESImageFlasher> closeButtonFlasher;

    bool reachedFinalPage = false;
    std::shared_ptr<KESTimerBase> flashCountdownTimer;
};

} // namespace vorpex
