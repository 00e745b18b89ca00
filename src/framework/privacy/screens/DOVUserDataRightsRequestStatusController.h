#pragma once

#include "core/ui/KESPopup.h"
#include "framework/privacy/screens/DOVUserDataRightsRequestStatusElements.h"

namespace vorpex
{

/// How far the request for a copy of the player's data has got, with its claim code and its page on the web.
class DOVUserDataRightsRequestStatusController : public KESPopup<DOVUserDataRightsRequestStatusElements>
{
public:
    void SetStatusText(const std::string& text) { ForEachLayout(&Elements::SetStatusText, text); }
    void SetClaimCode(const std::string& code) { ForEachLayout(&Elements::SetClaimCodeText, code); }

    void ViewWillBeShown() override;
};

} // namespace vorpex
