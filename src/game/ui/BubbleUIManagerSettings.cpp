// The settings menu, the ways into it, and the badges of the header's buttons.
#include "game/ui/BubbleUIManager.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/goals/views/DOVGoalsController.h"
#include "framework/goals/views/DOVGoalsTutorialController.h"
#include "framework/lists/DOVListViewController.h"
#include "game/analytics/events/ScreenEvents.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/audio/BubbleMusicManager.h"
#include "game/data/BubbleLazyLoadingDefinitions.h"
#include "game/map/hud/BubbleSagaMapHeaderController.h"
#include "game/popups/PopupAnalytics.h"
#include "game/popups/messages/BubbleMessageBoxController.h"
#include "game/popups/settings/BubbleSettingsMenuController.h"
#include "game/session/BubbleGameLogic.h"
#include "services/support/KESCustomerServiceManager.h"

namespace vorpex
{

void BubbleUIManager::ConnectSettingsButton(DOVHeaderController& argHeader, const char* entryPoint)
{
    const Listener<> open(*this, [this, entryPoint] {
        if (!MakeRoomForMenu())
            return;
        ShowSettingsMenu();
        LogAnalyticsEvent(BubbleAnalyticEvents::SettingsEnter(entryPoint));
    });
    argHeader.SetButtonCallback(HeaderButton::Left, open);
}

void BubbleUIManager::ShowSettingsMenu(Listener<> onTweenInComplete)
{
    BubbleAudioHooks::instance().defaultButtonTapSound.Play();
    settingsMenuController =
        InstantiateMultiLayoutUI<BubbleSettingsMenuController>(bubblePrefabDefs().settingsMenuControllerPath);
    if (!settingsMenuController)
        return;
    settingsMenuController->SetIsShownInGame(BubbleGameLogic::instance->IsGameInProgress());
    ShowView(*settingsMenuController, settingsMenuController->PopupName(),
             {.onViewTweenComplete = std::move(onTweenInComplete), .answersTaps = AnswersTaps::Soon});
    AskForWaitingReplies();
}

void BubbleUIManager::DismissSettingsMenu()
{
    if (settingsMenuController)
        settingsMenuController->Dismiss(BubbleSettingsMenuController::Music::Resume);
}

void BubbleUIManager::DismissHeaderMenus()
{
    toastSystem->DismissCurrentToast(true);
    const bool isAnyOpen = IsShowingUI<BubbleSettingsMenuController>() ||
                           IsShowingUI<DOVListViewController>() || IsShowingUI<DOVGoalsController>();
    DismissSettingsMenu();
    while (auto* list = GetShowingUI<DOVListViewController>()) { // the legal list, and the one it leads to
        DismissView(*list);
        BubbleMusicManager::gameInstance()->ResumeMusic();
    }
    if (auto* tutorial = GetShowingUI<DOVGoalsTutorialController>())
        DismissView(*tutorial);
    if (goalsController)
        DismissView(*goalsController);
    if (goalsLockedPopup)
        DismissView(*goalsLockedPopup);
    // A question that a menu has asked, such as whether to give up the boosters, goes with it.
    if (auto* question = dynamic_cast<DOVMessageBoxController*>(GetTopDisplayedView()); question && isAnyOpen)
        DismissView(*question);
}

void BubbleUIManager::RefreshSettingsMenu()
{
    if (settingsMenuController)
        settingsMenuController->Refresh();
}

bool BubbleUIManager::ShowSymbolsInfoPopup()
{
    using LocStringExtentions::Get;
    static constexpr std::string_view POPUP_NAME = "SymbolPopup";
    BubbleMessageBoxController* box = CreateGameMessageBox();
    if (!box)
        return false;
    const Listener<> openSettings(*this, [this] {
        ShowSettingsMenu();
        LogPopupClicked(POPUP_NAME, "Settings");
    });
    box->SetOnCloseAction([] { LogPopupClicked(POPUP_NAME, "Close"); })
        .SetSpriteImage("BUBBLE_messagebox_try_symbols")
        .SetTMPSpriteAssetForMainText(uiIconsSpriteAsset)
        .SetTitle(Get(LocKey::BUBBLE_SYMBOLS_POPUP_HEADER))
        .SetMainText(LocStringExtentions::Format(LocKey::BUBBLE_SYMBOLS_POPUP_BODY, "Font_Pause_Icon"))
        .SetButton1(Get(LocKey::DOV_SETTINGS), openSettings, MessageBoxButtonColor::Green);
    ShowView(*box, POPUP_NAME);
    return true;
}

// Badges.

void BubbleUIManager::AskForWaitingReplies()
{
    if (const auto desk = KESCustomerServiceManager::instance)
        desk->IsCustomerServiceResponseWaiting(Bind<&BubbleUIManager::UpdateCustomerServiceBadging>(*this));
}

void BubbleUIManager::UpdateCustomerServiceBadging(bool show)
{
    if (settingsMenuController)
        settingsMenuController->UpdateCustomerSupportBadge(show);
    SetHeaderButtonBadged(HeaderButton::Left, show);
}

void BubbleUIManager::SetHeaderButtonBadged(HeaderButton button, bool show)
{
    for (const Ref<DOVHeaderController>& bar : {header, Ref<DOVHeaderController>(sagaMapHeader)}) {
        if (show)
            bar->AttachButtonBadge(button, BadgePrefab());
        else
            bar->RemoveButtonBadge(button);
    }
}

} // namespace vorpex
