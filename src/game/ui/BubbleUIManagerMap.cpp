// The part of the game's view stack that stands around the level map.
#include "game/ui/BubbleUIManager.h"

#include "game/map/hud/BubbleSagaMapFooterController.h"
#include "game/map/hud/BubbleSagaMapHeaderController.h"
#include "game/session/BubbleGameLogic.h"

namespace vorpex
{

void BubbleUIManager::SetUpSagaMapHeader()
{
    if (!sagaMapHeader->currentlyDisplayedElement()) { // the first update may run twice
        sagaMapHeader->Init(currentLayout, supportedLayouts);
        AddPersistentView(*sagaMapHeader);
    }
    ConnectSettingsButton(*sagaMapHeader, "Saga Map");
    UpdateStarsCountText(BubbleGameLogic::instance->LevelSagaData().GetTotalStarCountForAllLevels());
}

void BubbleUIManager::UpdateStarsCountText(int argCount)
{
    sagaMapHeader->SetTotalStarsCounterText(argCount);
}

void BubbleUIManager::SetHeaderButtonsInteractable(bool argAllow)
{
    DOVStandardUIManager::SetHeaderButtonsInteractable(argAllow);
    sagaMapHeader->SetAllButtonsInteractable(argAllow);
}

void BubbleUIManager::ShowLevelSelectPopupOverMap(int argLevelIndex, const Listener<>& argOnShown,
                                                  OpenedBy argOpenedBy)
{
    const Listener<bool> onDismiss(*this, [this](bool isExit) {
        if (isExit)
            sagaMapFooterController->ShowCurrentLevelButton();
    });
    ShowLevelSelectPopup(argLevelIndex, onDismiss, argOnShown, false, argOpenedBy);
}

void BubbleUIManager::ReopenLevelStartPopup()
{
    if (levelStartScreenShouldShowOnStartup)
        Ask(Asking::LevelStart, {*this, [this] {
                                     levelStartScreenShouldShowOnStartup = false;
                                     if (levelStartScreenOnStartupLevelIndex <=
                                         BubbleGameLogic::instance->HighestUnlockedLevelIndex())
                                         ShowLevelSelectPopupOverMap(levelStartScreenOnStartupLevelIndex, {},
                                                                     OpenedBy::Game);
                                 }});
}

} // namespace vorpex
