/*
 * Holds the controls of one layout of the settings menu. The controller passes in listeners for
 * the switches and for closing, map and replay, while help, legal and the two store and website
 * buttons are answered here. The switches take their state from the stored settings, silently, so
 * drawing them never sets off a change. Help is the involved part: it asks the support desk
 * whether a reply waits, races that answer against a timer and opens one page for whichever comes
 * first.
 */
#include "game/popups/settings/BubbleSettingsMenuElements.h"

#include "core/app/KESAppManager.h"
#include "core/device/KESAppScreenManager.h"
#include "core/device/KESUtilDevice.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/time/KESDateTime.h"
#include "core/time/KESTimers.h"
#include "core/ui/widgets/Buttons.h"
#include "framework/goals/DOVGoalsManager.h"
#include "game/analytics/events/ScreenEvents.h"
#include "game/audio/BubbleMusicManager.h"
#include "game/popups/PopupAnalytics.h"
#include "game/popups/settings/BubbleSettingsMenuController.h"
#include "game/session/BubbleUserSettings.h"
#include "game/support/BubbleCustomerServiceManager.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Toggle.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleSettingsMenuElements);

static void ShowSwitch(Toggle& toggle, Image& offOverlay, bool isOn)
{
    // Silent, because a callback would reach the controller's handler, which stores, logs and
    // refreshes all layouts, and so would end up here again.
    toggle.SetIsOnSilently(isOn);
    offOverlay.SetEnabled(!isOn);
}

void LogSettingsButton(std::string_view popupName, std::string_view option)
{
    // Both events carry the same option; only the first also names the popup.
    LogPopupClicked(popupName, option);
    LogAnalyticsEvent(BubbleAnalyticEvents::SettingSelected(option));
}

void BubbleSettingsMenuElements::Init(const std::string& argPopupName)
{
    popupName = argPopupName;
    // Done before the controller adds its switch callbacks, and again by the controller's Refresh
    // after each change.
    ShowStoredSettings();
    helpButton->onClick += Bind<&BubbleSettingsMenuElements::HelpButtonPressed>(*this);
    helpButton->onLongPress += Bind<&BubbleSettingsMenuElements::HelpButtonLongPress>(*this);
    legalButton->onClick += Bind<&BubbleSettingsMenuElements::LegalButtonPressed>(*this);
    moreGamesButton->onClick += Bind<&BubbleSettingsMenuElements::MoreGamesButtonPressed>(*this);
    tarnwickButton->onClick += Bind<&BubbleSettingsMenuElements::TarnwickButtonPressed>(*this);
    // The year is put into the text once, when the layout is set up.
    copyrightLabel->SetText(LocStringExtentions::Format(LocKey::DOV_COPYRIGHT, KESDateTime::Now().Year()));
    versionLabel->SetText(KESAppManager::instance->GetVersionDescriptionLabel());
}

void BubbleSettingsMenuElements::ShowStoredSettings()
{
    const BubbleUserSettings& settings = BubbleUserSettings::instance();
    ShowSwitch(*soundEffectsSettingToggle, *soundEffectsSettingDisabledOverlay, settings.areSoundsEnabled);
    ShowSwitch(*musicSettingToggle, *musicSettingToggleDisabledOverlay, settings.isMusicEnabled);
    ShowSwitch(*bubbleSymbolsSettingToggle, *bubbleSymbolsSettingToggleDisabledOverlay,
               settings.areBubbleSymbolsEnabled);
    // This value comes from the goals manager, not from the user settings, and the switch has no
    // overlay to keep in step.
    dailyGoalsNotificationSettingToggle->SetIsOnSilently(DOVGoalsManager::instance->goalNotificationsEnabled);
}

void BubbleSettingsMenuElements::SetHeaderLabel(const std::string& text)
{
    headerLabel->SetText(text);
}

void BubbleSettingsMenuElements::SetIsShownInGame(bool isInGame)
{
    // Map and replay are switched through the footer that holds them, not one by one.
    footerButtons->SetActive(isInGame);
}

void BubbleSettingsMenuElements::SetGoalsFeatureUIVisible(bool isVisible)
{
    dailyGoalsNotificationSettingContainer->SetActive(isVisible);
}

void BubbleSettingsMenuElements::UpdateCustomerSupportBadge(bool show)
{
    helpButtonBadge->Object().SetActive(show);
}

// Callbacks.

void BubbleSettingsMenuElements::SetCloseButtonCallback(const Listener<>& action)
{
    // Adds to the listeners, as the setters below do. A second call doesn't replace the first, so
    // each is meant to be called once for a layout.
    closeButton->onClick += action;
}

void BubbleSettingsMenuElements::SetMapButtonCallback(const Listener<>& action)
{
    mapButton->onClick += action;
}

void BubbleSettingsMenuElements::SetReplayButtonCallback(const Listener<>& action)
{
    replayButton->onClick += action;
}

void BubbleSettingsMenuElements::SetSfxToggleValueChangedCallback(const Listener<bool>& action)
{
    soundEffectsSettingToggle->onValueChanged += action;
}

void BubbleSettingsMenuElements::SetMusicToggleValueChangedCallback(const Listener<bool>& action)
{
    musicSettingToggle->onValueChanged += action;
}

void BubbleSettingsMenuElements::SetBubbleSymbolsToggleValueChangedCallback(const Listener<bool>& action)
{
    bubbleSymbolsSettingToggle->onValueChanged += action;
}

void BubbleSettingsMenuElements::SetDailyGoalsNotificationSettingToggleValueChangedCallback(
    const Listener<bool>& action)
{
    dailyGoalsNotificationSettingToggle->onValueChanged += action;
}

// Buttons that lead out of the game.

void BubbleSettingsMenuElements::HelpButtonPressed()
{
    // Kept as a Ref that the listener below can copy, since the desk's answer may come after this
    // method has returned.
    const Ref<BubbleCustomerServiceManager> desk = BubbleCustomerServiceManager::gameInstance();
    // Brought up to date before any page can open. The long press does the same before its email.
    desk->UpdateMetaData();
    LogSettingsButton(popupName, "Help");
    // With this Android developer option on, an activity is destroyed as soon as the user leaves
    // it. The player gets the prompt about it instead of the desk's pages.
    if (KESUtil::IsDontKeepActivitiesEnabled()) {
        BubbleUIManager::gameInstance()->ShowDisableDontKeepActivitiesPrompt();
        return;
    }
    // Several taps open one page. It doesn't open if the player has moved on before the answer arrives.
    const Referable& tap = latestHelpTap.Renew();
    // The desk and the timer share this listener, and both are tied to this tap. A newer tap
    // renews latestHelpTap, which retires them, and so does OnDisabled when the layout is switched
    // off.
    const Listener<bool> openDesk(tap, [this, desk](bool isReplyWaiting) {
        // Renewed first, so the slower of the two finds its tap out of date and does nothing.
        latestHelpTap.Renew();
        const BubbleUIManager& ui = *BubbleUIManager::gameInstance();
        // Another view on top means the player has moved on. The tap is used up even then, so no
        // page opens later when that view closes.
        if (ui.GetTopDisplayedView() != ui.GetShowingUI<BubbleSettingsMenuController>())
            return;
        if (isReplyWaiting)
            desk->ContactUs();
        else
            desk->ShowFaqs();
    });
    // If the desk answers after 0.5 seconds, its answer picks the page and the timer's call at 2
    // does nothing. If it is silent, the questions open at 2 seconds and an answer at 3 is
    // ignored.
    constexpr float SECONDS_FOR_THE_DESK_TO_ANSWER = 2;
    const KESTimerCallback openQuestions(tap, [openDesk] { openDesk(false); });
    // Started before the desk is asked, so that an answer given inside the call retires a timer
    // that already exists.
    std::make_shared<KESCountdownTimer>(SECONDS_FOR_THE_DESK_TO_ANSWER, openQuestions)->Start();
    desk->IsCustomerServiceResponseWaiting(openDesk); // perhaps answered inside the call
}

void BubbleSettingsMenuElements::HelpButtonLongPress()
{
    // Goes straight to an email, without the question to the desk, the timer or the developer
    // option check. A plain reference is enough, as nothing here runs after the method returns.
    BubbleCustomerServiceManager& desk = *BubbleCustomerServiceManager::gameInstance();
    desk.UpdateMetaData();
    desk.ComposeCustomerServiceEmail();
}

void BubbleSettingsMenuElements::LegalButtonPressed()
{
    BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    LogSettingsButton(popupName, "Legal");
    if (KESAppScreenManager::instance->isTablet()) {
        ui.DismissSettingsMenu(); // it comes back after the list
        // Comes after the dismissal, because leaving the menu with Music::Resume would start the
        // music again under the list. On other devices the menu isn't dismissed here, so the pause
        // from its showing still holds.
        BubbleMusicManager::gameInstance()->PauseMusic();
    }
    ui.ShowLegalSettings();
}

void BubbleSettingsMenuElements::MoreGamesButtonPressed()
{
    LogSettingsButton(popupName, "More Games");
    // An event of its own, besides the click and the setting that LogSettingsButton sends.
    LogAnalyticsEvent(BubbleAnalyticEvents::MoreGames(popupName));
    KESAppManager::NavigateToTarnwickStorePage();
}

void BubbleSettingsMenuElements::TarnwickButtonPressed()
{
    LogSettingsButton(popupName, "Tarnwick");
    KESAppManager::NavigateToTarnwickWebsite();
}

void BubbleSettingsMenuElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    // Required, since the methods above use these references without a null check.
    VORPEX_REQUIRED_FIELDS(fields, closeButton, footerButtons, mapButton, replayButton, headerLabel,
                           copyrightLabel, versionLabel);
    VORPEX_REQUIRED_FIELDS(fields, soundEffectsSettingToggle, soundEffectsSettingDisabledOverlay,
                           musicSettingToggle, musicSettingToggleDisabledOverlay, bubbleSymbolsSettingToggle,
                           bubbleSymbolsSettingToggleDisabledOverlay, dailyGoalsNotificationSettingContainer,
                           dailyGoalsNotificationSettingToggle);
    VORPEX_REQUIRED_FIELDS(fields, helpButton, helpButtonBadge, legalButton, moreGamesButton, tarnwickButton);
}

} // namespace vorpex
