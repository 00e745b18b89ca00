// The popup behind the settings button: switches, help and, in a level, the ways out of it.
#pragma once

#include "core/localization/LocKey.h"
#include "core/ui/KESPopup.h"
#include "game/popups/settings/BubbleSettingsMenuElements.h"

namespace vorpex
{

/// The music pauses while it shows.
class BubbleSettingsMenuController : public KESPopup<BubbleSettingsMenuElements>
{
public:
    enum class Music { Resume, StayPaused };

    /// In a level it is titled with the level's name, and offers the map and a replay.
    void SetIsShownInGame(bool argIsInGame);
    void SetGoalsFeatureUIVisible(bool argIsVisible);
    void UpdateCustomerSupportBadge(bool argShow);
    /// Sets the switches of all layouts as stored.
    void Refresh();
    const std::string& PopupName() const { return popupName; }
    /// False when it is leaving already.
    bool Dismiss(Music argMusic);

    void Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts) override;
    void ViewWillBeShown() override;
    bool HandleBackButtonPressed() override;
    bool clickingDimmerDismissesView() override { return true; }
    void ViewDismissedByClickingDimmer() override { Close(); }

private:
    void OnSfxSettingToggled(bool argIsOn);
    void OnMusicSettingToggled(bool argIsOn);
    void OnBubbleSymbolsSettingToggled(bool argIsOn);
    void OnDailyGoalsNotificationSettingToggled(bool argIsOn);
    void FinishSwitching(std::string_view argOption, std::string_view argSetting, bool argIsOn);

    void OnCloseButtonPressed();
    void Close();
    void OnMapButtonPressed();
    void OnReplayButtonPressed();
    void ShowBoosterLostWarningPopup(LocKey argButtonText, const Listener<>& argAction);
    void ExitGame();
    void ReplayGame();

    std::string popupName; // for analytics
};

} // namespace vorpex
