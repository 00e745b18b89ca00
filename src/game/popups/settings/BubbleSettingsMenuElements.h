// The settings menu in one layout. It answers the buttons that lead out of the game by itself.
#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "platform/base/Listener.h"
#include "platform/base/Occasion.h"
#include "platform/ui/Forward.h"

#include <string>

namespace vorpex
{

class KESLongPressButton;

class BubbleSettingsMenuElements : public KESMultiLayoutElementBase
{
public:
    /// Shows the stored settings. The name is the popup's, for analytics.
    void Init(const std::string& argPopupName);

    void SetHeaderLabel(const std::string& text);
    /// The map and replay buttons show only in a level.
    void SetIsShownInGame(bool isInGame);
    void SetGoalsFeatureUIVisible(bool isVisible);
    void UpdateCustomerSupportBadge(bool show);
    /// Sets the switches as stored, without calling their callbacks.
    void ShowStoredSettings();

    void SetCloseButtonCallback(const Listener<>& action);
    void SetMapButtonCallback(const Listener<>& action);
    void SetReplayButtonCallback(const Listener<>& action);
    void SetSfxToggleValueChangedCallback(const Listener<bool>& action);
    void SetMusicToggleValueChangedCallback(const Listener<bool>& action);
    void SetBubbleSymbolsToggleValueChangedCallback(const Listener<bool>& action);
    void SetDailyGoalsNotificationSettingToggleValueChangedCallback(const Listener<bool>& action);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnDisabled() override { latestHelpTap.Renew(); } // in another layout the player asks again

private:
    void HelpButtonPressed();
    void HelpButtonLongPress();
    void LegalButtonPressed();
    void MoreGamesButtonPressed();
    void TarnwickButtonPressed();

    std::string popupName;
    Occasion latestHelpTap;
    Ref<Button> closeButton;
    Ref<SceneObject> footerButtons;
    Ref<Button> mapButton;
    Ref<Button> replayButton;
    Ref<Toggle> soundEffectsSettingToggle;
    Ref<Image> soundEffectsSettingDisabledOverlay; // each overlay shows while its switch is off
    Ref<Toggle> musicSettingToggle;
    Ref<Image> musicSettingToggleDisabledOverlay;
    Ref<Toggle> bubbleSymbolsSettingToggle;
    Ref<Image> bubbleSymbolsSettingToggleDisabledOverlay;
    Ref<SceneObject> dailyGoalsNotificationSettingContainer;
    Ref<Toggle> dailyGoalsNotificationSettingToggle;
    Ref<KESLongPressButton> helpButton;
    Ref<Image> helpButtonBadge; // a reply of the support team waits
    Ref<Button> legalButton;
    Ref<Button> moreGamesButton;
    Ref<Button> tarnwickButton;
    Ref<TextLabel> headerLabel;
    Ref<TextLabel> copyrightLabel;
    Ref<TextLabel> versionLabel;
};

/// Tells analytics of a button of the menu, both as a click in the popup and as a choice among the settings.
void LogSettingsButton(std::string_view popupName, std::string_view option);

} // namespace vorpex
