/*
 * Registers the settings menu, the legal list and the symbols notice with the popup walk, all
 * opened through the UI manager.
 */
#include "game/goals/BubbleGoalsManager.h"
#include "game/ui/BubbleUIManager.h"
#include "support/PopupWalk.h"

namespace vorpex
{
namespace
{

const PopupOpener settingsMenu({
    .name = "Settings",
    .listedAs = "settingsMenuControllerPath",
    .open =
        [](WatchableScene&) {
            // Has to come before the menu opens, or the row would be missing. The cast to a
            // reference throws std::bad_cast if the manager is of another type.
            dynamic_cast<BubbleGoalsManager&>(*DOVGoalsManager::instance).UnlockGoalsSystem(); // one more row
            BubbleUIManager::gameInstance()->ShowSettingsMenu();
        },
});

const PopupOpener legalList({
    .name = "Legal",
    .listedAs = "listViewPath",
    .open = [](WatchableScene&) { BubbleUIManager::gameInstance()->ShowLegalSettings(); },
});

const PopupOpener symbolsNotice({
    .name = "SymbolsNotice",
    .listedAs = "lightMessageBoxPath",
    .open = [](WatchableScene&) { BubbleUIManager::gameInstance()->ShowSymbolsInfoPopup(); },
});

} // namespace

} // namespace vorpex
