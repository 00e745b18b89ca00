/*
 * Runs the settings popup over all its layouts: it wires their controls to one set of handlers,
 * stores what the player switches and carries out the ways out of a level. A switch is stored
 * first, then all layouts are drawn again from the stored values, then analytics and saving
 * follow. Every way out goes through Dismiss, and what comes after it happens only if Dismiss
 * returns true. Leaving a level with active boosters or extra shots goes through a warning box
 * first.
 */
#include "game/popups/settings/BubbleSettingsMenuController.h"

#include "core/app/KESAppManager.h"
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

VORPEX_COMPONENT(BubbleSettingsMenuController);

namespace
{

/// What was bought for the level in play is lost with it.
bool WouldLeavingLoseSomething()
{
    // Either one is enough: extra shots still unused call for the warning even when no booster is
    // active.
    return BubbleInventoryManager::instance->IsAnyPreLevelBoosterActive() ||
           BubbleGameLogic::instance->HasExtraShotsLeft();
}

void PlaySettingsTap()
{
    BubbleAudioHooks::instance().buttonShortTapSound.Play();
}

void ReportAndSaveSetting(std::string_view setting, bool isOn)
{
    // The event carries the value as the text True or False. The save is asked for with each
    // change, so a setting doesn't wait for some later save.
    LogAnalyticsEvent(BubbleAnalyticEvents::SettingSelected(setting, isOn ? "True" : "False"));
    KESAppManager::instance->SaveApplicationStateInBackground(SaveTime::WithinASecond);
}

} // namespace

void BubbleSettingsMenuController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    using Self = BubbleSettingsMenuController;
    KESPopup::Init(currentLayout, supportedLayouts);
    // Chosen before the loop, since each layout copies the name in its Init. It stays the same for
    // this popup even if the game's state changes later.
    popupName = BubbleGameLogic::instance->IsGameInProgress() ? "Settings In Game" : "Settings Saga Map";
    // All layouts report to this one controller, so it doesn't matter which of them is showing.
    // The setters add listeners and don't replace them, so this wiring belongs in Init, not in a
    // method that is called again.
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

void BubbleSettingsMenuController::SetIsShownInGame(bool isInGame)
{
    // The level's name is asked for only in a level; on the map the title is the plain word for
    // settings.
    ForEachLayout(&Elements::SetIsShownInGame, isInGame);
    ForEachLayout(&Elements::SetHeaderLabel, isInGame ? BubbleGameLogic::instance->GetLevelName()
                                                      : LocStringExtentions::Get(LocKey::DOV_SETTINGS));
}

void BubbleSettingsMenuController::SetGoalsFeatureUIVisible(bool isVisible)
{
    ForEachLayout(&Elements::SetGoalsFeatureUIVisible, isVisible);
}

void BubbleSettingsMenuController::UpdateCustomerSupportBadge(bool show)
{
    ForEachLayout(&Elements::UpdateCustomerSupportBadge, show);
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
    // Asked at each showing and not in Init, so the switch follows the feature's state at that
    // moment.
    SetGoalsFeatureUIVisible(DOVGoalsManager::IsGoalsEnabled());
}

bool BubbleSettingsMenuController::Dismiss(Music music)
{
    // The base decides first. If it refuses, neither the music nor the sound is touched, and
    // callers skip their own next step, so a second tap can't leave the level twice.
    if (!KESPopup::Dismiss())
        return false;
    if (music == Music::Resume)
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
    // Logged only when this call made the popup leave, so closing it twice counts as one Close.
    // The close button, the back button and a tap on the dimmer all end here.
    if (Dismiss(Music::Resume))
        LogSettingsButton(popupName, "Close");
}

// Switches.

void BubbleSettingsMenuController::OnSfxSettingToggled(bool isOn)
{
    PlaySettingsTap();
    // Stored before FinishSwitching, because Refresh there reads the stored value. In the other
    // order the switch would jump back to its old position. The music and symbols handlers keep
    // the same order.
    BubbleUserSettings::instance().SetAreSoundsEnabled(isOn);
    FinishSwitching("Sound", "Sound", isOn);
}

void BubbleSettingsMenuController::OnMusicSettingToggled(bool isOn)
{
    PlaySettingsTap();
    BubbleUserSettings::instance().SetIsMusicEnabled(isOn);
    FinishSwitching("Music", "Music", isOn);
}

void BubbleSettingsMenuController::OnBubbleSymbolsSettingToggled(bool isOn)
{
    PlaySettingsTap();
    BubbleUserSettings::instance().SetAreBubbleSymbolsEnabled(isOn);
    // The two names differ on purpose of their events: the click is logged as BubbleSymbols, the
    // setting as Symbols.
    FinishSwitching("BubbleSymbols", "Symbols", isOn);
}

void BubbleSettingsMenuController::OnDailyGoalsNotificationSettingToggled(bool isOn)
{
    static constexpr std::string_view NAME = "DailyGoalNotifications";
    PlaySettingsTap();
    // The click is logged at once, whatever the device answers. The callback below reports the
    // value the manager holds when it runs, not isOn, and it captures nothing of this popup, which
    // may be gone by then.
    LogPopupClicked(popupName, NAME);
    // The switch stays off until the device allows notifications, so the event waits for that answer.
    DOVGoalsManager::instance->SetGoalNotificationsEnabled(
        isOn, [] { ReportAndSaveSetting(NAME, DOVGoalsManager::instance->goalNotificationsEnabled); });
    // The player's tap has already moved the switch in this layout; this sets it in all layouts to
    // what the manager holds now.
    Refresh();
}

void BubbleSettingsMenuController::FinishSwitching(std::string_view option, std::string_view setting,
                                                   bool isOn)
{
    Refresh(); // the overlays, and the layout that shows when the device is turned
    LogPopupClicked(popupName, option);
    ReportAndSaveSetting(setting, isOn);
}

// Leaving the level.

void BubbleSettingsMenuController::OnMapButtonPressed()
{
    PlaySettingsTap();
    LogSettingsButton(popupName, "Saga Map");
    // The warning gets ExitGame as its action, so both branches leave by the same path, at once or
    // after the player confirms.
    if (WouldLeavingLoseSomething())
        ShowBoosterLostWarningPopup(LocKey::DOV_QUIT, Bind<&BubbleSettingsMenuController::ExitGame>(*this));
    else
        ExitGame();
}

void BubbleSettingsMenuController::OnReplayButtonPressed()
{
    LogSettingsButton(popupName, "Replay");
    // ReplayGame plays its own button sound, so the tap sound is played only on the way to the
    // warning.
    if (!WouldLeavingLoseSomething()) {
        ReplayGame();
        return;
    }
    PlaySettingsTap();
    ShowBoosterLostWarningPopup(LocKey::DOV_REPLAY, Bind<&BubbleSettingsMenuController::ReplayGame>(*this));
}

// Asks before the level is given up. The settings popup isn't dismissed here: action does that
// when the player confirms, while closing the box only logs the click.
void BubbleSettingsMenuController::ShowBoosterLostWarningPopup(LocKey buttonText, const Listener<>& action)
{
    using LocStringExtentions::Get;
    static constexpr std::string_view WARNING_NAME = "LevelQuitVerification";
    BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    BubbleMessageBoxController* box = ui.CreateGameMessageBox();
    // Without a box nobody can be asked, so the level goes on and action isn't run.
    if (!box)
        return;
    // Captures a copy of action, because the parameter may refer to a temporary from Bind that is
    // gone by the time the button is pressed.
    const Listener<> confirm = [action] {
        // One name serves both uses, so this event doesn't tell a replay from a quit.
        LogPopupClicked(WARNING_NAME, "Replay/Quit");
        action();
    };
    box->SetOnCloseAction([] { LogPopupClicked(WARNING_NAME, "Close"); })
        .SetSpriteImage("img_messagebox_warning")
        .SetTitle(Get(LocKey::WARNING_WILL_LOSE_BOOSTERS_HEADER))
        .SetMainText(Get(LocKey::WARNING_WILL_LOSE_BOOSTERS))
        .SetButton1(Get(buttonText), confirm, MessageBoxButtonColor::Blue);
    ui.ShowView(*box, WARNING_NAME);
}

void BubbleSettingsMenuController::ExitGame()
{
    if (Dismiss(Music::StayPaused)) // the map brings its own
        BubbleGameLogic::instance->AbandonGame();
}

void BubbleSettingsMenuController::ReplayGame()
{
    BubbleGameLogic& session = *BubbleGameLogic::instance;
    // Checked before anything is logged or cleared, so a second call while the popup is leaving
    // can't lose the level again.
    if (!Dismiss(Music::Resume))
        return;
    BubbleAudioHooks::instance().playButtonSound.Play();
    // A replay is reported as a quit and then as a completed level, both before the boosters are
    // cleared and the game is marked lost.
    LogAnalyticsEvent(BubbleAnalyticEvents::LevelQuit("Replay"));
    LogAnalyticsEvent(BubbleAnalyticEvents::LevelComplete());
    BubbleInventoryManager::instance->ClearActivePreLevelBoosters();
    session.OnGameLost();
    // The index is read after OnGameLost, so that call has to leave it in place for the same level
    // to be offered again.
    BubbleUIManager::gameInstance()->ShowLevelSelectPopup(session.LevelIndex(), {}, {},
                                                          /*isInGameReplay=*/true);
}

} // namespace vorpex
