#include "game/popups/settings/BubbleSettingsMenuController.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/goals/DOVGoalsManager.h"
#include "game/analytics/events/LevelEvents.h"
#include "game/analytics/events/ScreenEvents.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/audio/BubbleMusicManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/popups/PopupAnalytics.h"
#include "game/popups/messages/BubbleMessageBoxController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/BubbleUserSettings.h"
#include "game/ui/BubbleUIManager.h"

namespace vorpex
{
namespace
{
VORPEX_COMPONENT(BubbleSettingsMenuController);

void PlaySettingsTap()
{
    BubbleAudioHooks::instance().buttonShortTapSound.Play();
}
} // namespace

void BubbleSettingsMenuController::Init(const KESLayout& argCurrentLayout,
                                        const KESLayout& argSupportedLayouts)
{
    using Self = BubbleSettingsMenuController;
    KESPopup::Init(argCurrentLayout, argSupportedLayouts);
    popupName = BubbleGameLogic::instance->IsGameInProgress() ? "Settings In Game" : "Settings Saga Map";
    ForEachLayout([this](Elements& elements) {
        elements.Init(popupName);
        elements.SetCloseButtonCallback(Bind<&Self::OnCloseButtonPressed>(*this));
        elements.SetSfxToggleValueChangedCallback(Bind<&Self::OnSfxSettingToggled>(*this));
        elements.SetMusicToggleValueChangedCallback(Bind<&Self::OnMusicSettingToggled>(*this));
        elements.SetBubbleSymbolsToggleValueChangedCallback(
            Bind<&Self::OnBubbleSymbolsSettingToggled>(*this));
        elements.SetDailyGoalsNotificationSettingToggleValueChangedCallback(
            Bind<&Self::OnDailyGoalsNotificationSettingToggled>(*this));
        elements.SetMapButtonCallback(Bind<&Self::OnMapButtonPressed>(*this));
        elements.SetReplayButtonCallback(Bind<&Self::OnReplayButtonPressed>(*this));
    });
}

void BubbleSettingsMenuController::SetIsShownInGame(bool argIsInGame)
{
    ForEachLayout(&Elements::SetIsShownInGame, argIsInGame);
    ForEachLayout(&Elements::SetHeaderLabel, argIsInGame ? BubbleGameLogic::instance->GetLevelName()
                                                         : LocStringExtentions::Get(LocKey::DOV_SETTINGS));
}

void BubbleSettingsMenuController::SetGoalsFeatureUIVisible(bool argIsVisible)
{
    ForEachLayout(&Elements::SetGoalsFeatureUIVisible, argIsVisible);
}

void BubbleSettingsMenuController::UpdateCustomerSupportBadge(bool argShow)
{
    ForEachLayout(&Elements::UpdateCustomerSupportBadge, argShow);
}

void BubbleSettingsMenuController::Refresh()
{
    ForEachLayout(&Elements::ShowStoredSettings);
}

// Coming and going.

void BubbleSettingsMenuController::ViewWillBeShown()
{
    BubbleAudioHooks::instance().windowInSound.Play();
    BubbleMusicManager::gameInstance()->PauseMusic();
    SetGoalsFeatureUIVisible(DOVGoalsManager::IsGoalsEnabled());
}

bool BubbleSettingsMenuController::Dismiss(Music argMusic)
{
    if (!KESPopup::Dismiss())
        return false;
    if (argMusic == Music::Resume)
        BubbleMusicManager::gameInstance()->ResumeMusic();
    BubbleAudioHooks::instance().windowOutSound.Play();
    return true;
}

void BubbleSettingsMenuController::OnCloseButtonPressed()
{
    PlaySettingsTap();
    Close();
}

bool BubbleSettingsMenuController::HandleBackButtonPressed()
{
    Close();
    return true;
}

void BubbleSettingsMenuController::Close()
{
    if (Dismiss(Music::Resume))
        LogSettingsButton(popupName, "Close");
}

// Switches.

void BubbleSettingsMenuController::OnSfxSettingToggled(bool argIsOn)
{
    PlaySettingsTap();
    BubbleUserSettings::instance().SetAreSoundsEnabled(argIsOn);
    FinishSwitching("Sound", "Sound", argIsOn);
}

void BubbleSettingsMenuController::OnMusicSettingToggled(bool argIsOn)
{
    PlaySettingsTap();
    BubbleUserSettings::instance().SetIsMusicEnabled(argIsOn);
    FinishSwitching("Music", "Music", argIsOn);
}

void BubbleSettingsMenuController::OnBubbleSymbolsSettingToggled(bool argIsOn)
{
    PlaySettingsTap();
    BubbleUserSettings::instance().SetAreBubbleSymbolsEnabled(argIsOn);
    FinishSwitching("BubbleSymbols", "Symbols", argIsOn);
}

void BubbleSettingsMenuController::OnDailyGoalsNotificationSettingToggled(bool argIsOn)
{
    static constexpr std::string_view NAME = "DailyGoalNotifications";
    PlaySettingsTap();
    LogPopupClicked(popupName, NAME);
    // They stay off until the device allows notifications.
    DOVGoalsManager::instance->SetGoalNotificationsEnabled(argIsOn, [] {
        LogAnalyticsEvent(BubbleAnalyticEvents::SettingSelected(
            NAME, DOVGoalsManager::instance->goalNotificationsEnabled ? "True" : "False"));
    });
    Refresh();
}

void BubbleSettingsMenuController::FinishSwitching(std::string_view argOption, std::string_view argSetting,
                                                   bool argIsOn)
{
    Refresh(); // the overlays, and the layout that shows when the device is turned
    LogPopupClicked(popupName, argOption);
    LogAnalyticsEvent(BubbleAnalyticEvents::SettingSelected(argSetting, argIsOn ? "True" : "False"));
}

// Leaving the level.

void BubbleSettingsMenuController::OnMapButtonPressed()
{
    PlaySettingsTap();
    LogSettingsButton(popupName, "Saga Map");
    if (BubbleInventoryManager::instance->IsAnyPreLevelBoosterActive())
        ShowBoosterLostWarningPopup(LocKey::DOV_QUIT, Bind<&BubbleSettingsMenuController::ExitGame>(*this));
    else
        ExitGame();
}

void BubbleSettingsMenuController::OnReplayButtonPressed()
{
    LogSettingsButton(popupName, "Replay");
    if (!BubbleInventoryManager::instance->IsAnyPreLevelBoosterActive()) {
        ReplayGame();
        return;
    }
    PlaySettingsTap();
    ShowBoosterLostWarningPopup(LocKey::DOV_REPLAY, Bind<&BubbleSettingsMenuController::ReplayGame>(*this));
}

void BubbleSettingsMenuController::ShowBoosterLostWarningPopup(LocKey argButtonText,
                                                               const Listener<>& argAction)
{
    using LocStringExtentions::Get;
    static constexpr std::string_view WARNING_NAME = "LevelQuitVerification";
    BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    BubbleMessageBoxController* box = ui.CreateGameMessageBox();
    if (!box)
        return;
    const Listener<> confirm = [argAction] {
        LogPopupClicked(WARNING_NAME, "Replay/Quit");
        argAction();
    };
    box->SetOnCloseAction([] { LogPopupClicked(WARNING_NAME, "Close"); })
        .SetSpriteImage("img_messagebox_warning")
        .SetTitle(Get(LocKey::WARNING_WILL_LOSE_BOOSTERS_HEADER))
        .SetMainText(Get(LocKey::WARNING_WILL_LOSE_BOOSTERS))
        .SetButton1(Get(argButtonText), confirm, MessageBoxButtonColor::Blue);
    ui.ShowView(*box, WARNING_NAME, {.openedBy = OpenedBy::Player});
}

void BubbleSettingsMenuController::ExitGame()
{
    if (Dismiss(Music::StayPaused)) // the map brings its own
        BubbleGameLogic::instance->AbandonGame();
}

void BubbleSettingsMenuController::ReplayGame()
{
    BubbleGameLogic& session = *BubbleGameLogic::instance;
    if (!Dismiss(Music::Resume))
        return;
    BubbleAudioHooks::instance().playButtonSound.Play();
    LogAnalyticsEvent(BubbleAnalyticEvents::LevelQuit("Replay"));
    LogAnalyticsEvent(BubbleAnalyticEvents::LevelComplete());
    BubbleInventoryManager::instance->ClearActivePreLevelBoosters();
    session.OnGameLost();
    BubbleUIManager::gameInstance()->ShowLevelSelectPopup(session.LevelIndex(), {}, {},
                                                          /*argIsInGameReplay=*/true);
}

} // namespace vorpex
