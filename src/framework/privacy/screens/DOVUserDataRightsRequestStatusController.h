// How far the request for a copy of the player's data has got, with its claim code and its page on the web.
#pragma once

#include "core/ui/KESPopup.h"
#include "framework/privacy/screens/DOVUserDataRightsRequestStatusElements.h"

namespace vorpex
{

class DOVUserDataRightsRequestStatusController : public KESPopup<DOVUserDataRightsRequestStatusElements>
{
public:
    void SetStatusText(const std::string& argText) { ForEachLayout(&Elements::SetStatusText, argText); }
    void SetClaimCode(const std::string& argCode) { ForEachLayout(&Elements::SetClaimCodeText, argCode); }

    void ViewWillBeShown() override;
};

} // namespace vorpex
