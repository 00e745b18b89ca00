#pragma once

#include "framework/ui/DOVStandardUIManager.h"

namespace vorpex
{

class DOVToolbarIconSet;
class SampleTable;

/// Names the framework's templates, and fills HUD and menus with what the features bring.
class SampleUIManager : public DOVStandardUIManager
{
public:
    static SampleUIManager& Get() { return dynamic_cast<SampleUIManager&>(*instance); }

    Ref<SampleTable> table;
    KESEvent<> onGoalsButtonPressed; // on a screen of the framework
    void HandleGoalsButtonPressed() override { onGoalsButtonPressed.Trigger(); }
    /// With the slot's picture. Slots that nobody takes stay empty.
    void AddToolbarButton(DOVToolbarButtonSlot slot, LocKey label, const Listener<>& action);
    /// Likewise for the header's left and right button.
    void AddHeaderButton(HeaderButton button, const std::shared_ptr<Sprite>& icon, Listener<> action);
    void ShowPlayMenu();

    /// While a deal's ending plays, the back key doesn't leave the game.
    bool OnAndroidBackButtonPressed() override;
    void DismissPlayMenu() override;
    void SetHUDVisible(bool isVisible) override;
    // In SampleWeeklyEvents.cpp.
    void OnWeeklyEventSagaMapBlockerPopupPlayButtonPressed() override;
    DOVMessageBoxController* CreateWeeklyEventSoftFailPopup(const std::string& analyticsPopupName) override;

    bool DoesGameSupportBannerAdsForDevicePlatform() const override { return false; } // only videos
    std::string GetMessageBoxAppIcon() const override { return "img_messagebox_welcome"; }
    void Describe(FieldVisitor& fields) override;

protected:
    void OnStarted() override;
    void SetUpToolbar() override;
    void SetUpHeader() override;
    void SetUpPlayMenu() override;
    ListEntries GetSettingsMenuEntries() override;
    ListEntries GetStatisticsMenuEntries() override;
    void HandleResetStatistics() override;

private:
    void ShowDeal();

    std::shared_ptr<DOVToolbarIconSet> toolbarIcons;
};

} // namespace vorpex
