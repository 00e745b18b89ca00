// The last screen of a player whose data has been deleted. It stays until the program ends.
#pragma once

#include "core/ui/KESPopup.h"
#include "framework/privacy/screens/DOVUserDataRightsRevokedElements.h"

namespace vorpex
{

class DOVUserDataRightsRevokedController : public KESPopup<DOVUserDataRightsRevokedElements>
{
public:
    void SetTitleText(const std::string& argText) { ForEachLayout(&Elements::SetTitleText, argText); }
    void SetMainText(const std::string& argText) { ForEachLayout(&Elements::SetMainText, argText); }
};

} // namespace vorpex
