#pragma once

#include "core/ui/KESPopup.h"
#include "framework/privacy/screens/DOVUserDataRightsOptOutElements.h"

namespace vorpex
{

/// Where a player under CCPA forbids or allows the sale of personal data. The choice takes effect when the
/// screen closes, and only if it differs from the one at its opening.
class DOVUserDataRightsOptOutController : public KESPopup<DOVUserDataRightsOptOutElements>
{
public:
    void ViewWillBeShown() override;

private:
    void OnOptOutStatusChanged();
    void OnDoneButtonClicked();

    bool initiallyOptedOut = false;
    bool currentlyOptedOut = false;
};

} // namespace vorpex
