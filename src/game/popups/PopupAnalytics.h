// What every popup tells analytics. BubbleUIManager::ShowView reports the showing when it is given a name.
#pragma once

#include <string_view>

namespace vorpex
{

void LogPopupShown(std::string_view popupName);
/// The option is what the player chose: "Play", "Close".
void LogPopupClicked(std::string_view popupName, std::string_view option);

} // namespace vorpex
