#pragma once

#include "core/ui/KESPopup.h"
#include "framework/privacy/screens/DOVUserDataRightsRevokedElements.h"

namespace vorpex
{

/// The last screen of a player whose data has been deleted. It stays until the program ends.
class DOVUserDataRightsRevokedController : public KESPopup<DOVUserDataRightsRevokedElements>
{
public:
    void SetTitleText(const std::string& text) { ForEachLayout(&Elements::SetTitleText, text); }
    void SetMainText(const std::string& text) { ForEachLayout(&Elements::SetMainText, text); }
};

} // namespace vorpex
