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

void BubbleUIManager::UpdateStarsCountText(int count)
{
    sagaMapHeader->SetTotalStarsCounterText(count);
}

void BubbleUIManager::SetHeaderButtonsInteractable(bool allow)
{
    DOVStandardUIManager::SetHeaderButtonsInteractable(allow);
    sagaMapHeader->SetAllButtonsInteractable(allow);
}

void BubbleUIManager::ShowLevelSelectPopupOverMap(int levelIndex, const Listener<>& onShown,
                                                  AnswersTaps answersTaps)
{
    const Listener<bool> onDismiss(*this, [this](bool isExit) {
        if (isExit)
            sagaMapFooterController->ShowCurrentLevelButton();
    });
    ShowLevelSelectPopup(levelIndex, onDismiss, onShown, false, answersTaps);
}

void BubbleUIManager::ReopenLevelStartPopup()
{
    if (levelStartScreenShouldShowOnStartup)
        Ask(Asking::Reopening, {*this, [this] {
                                    if (levelStartScreenOnStartupLevelIndex <=
                                        BubbleGameLogic::instance->HighestUnlockedLevelIndex())
                                        ShowLevelSelectPopupOverMap(levelStartScreenOnStartupLevelIndex, {},
                                                                    AnswersTaps::OnceSeen);
                                }});
}

} // namespace vorpex
