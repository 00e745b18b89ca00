#pragma once

#include "core/localization/LocKey.h"
#include "core/ui/KESPopup.h"
#include "game/popups/settings/BubbleSettingsMenuElements.h"

namespace vorpex
{

/// The popup behind the settings button: switches, help and, in a level, the ways out of it. The music pauses
/// while it shows.
class BubbleSettingsMenuController : public KESPopup<BubbleSettingsMenuElements>
{
public:
    enum class Music { Resume, StayPaused };

    /// In a level it is titled with the level's name, and offers the map and a replay.
    void SetIsShownInGame(bool isInGame);
    void SetGoalsFeatureUIVisible(bool isVisible);
    void UpdateCustomerSupportBadge(bool show);
    /// Sets the switches of all layouts as stored.
    void Refresh();
    const std::string& PopupName() const { return popupName; }
    /// False when it is leaving already.
    bool Dismiss(Music music);

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void ViewWillBeShown() override;
    bool HandleBackButtonPressed() override;
    bool clickingDimmerDismissesView() override { return true; }
    void ViewDismissedByClickingDimmer() override { Close(); }

private:
    void OnSfxSettingToggled(bool isOn);
    void OnMusicSettingToggled(bool isOn);
    void OnBubbleSymbolsSettingToggled(bool isOn);
    void OnDailyGoalsNotificationSettingToggled(bool isOn);
    void FinishSwitching(std::string_view option, std::string_view setting, bool isOn);

    void OnCloseButtonPressed();
    void Close();
    void OnMapButtonPressed();
    void OnReplayButtonPressed();
    void ShowBoosterLostWarningPopup(LocKey buttonText, const Listener<>& action);
    void ExitGame();
    void ReplayGame();

    std::string popupName; // for analytics
};

} // namespace vorpex
