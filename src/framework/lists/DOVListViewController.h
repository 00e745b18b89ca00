// A titled, scrolling list with a done button: settings, statistics, legal texts.
#pragma once

#include "core/ui/KESPopup.h"
#include "framework/lists/DOVListViewElements.h"
#include "services/ads/views/KESIBannerAdDisplayer.h"

namespace vorpex
{

/// Covers a phone's screen, and is a dimmed popup on a tablet. Never dismisses itself: its done action
/// does that. DOVStandardUIManager::CreateAndShowListView is the short way to one.
class DOVListViewController : public KESPopup<DOVListViewElements>,
                              public KESIFullScreenCover,
                              public KESIBannerAdDisplayer
{
public:
    static constexpr float TABLET_ALPHA_DURATION = 0.25f;

    Listener<> delOnDoneButtonPressed; // also for the back key and a tap on the dimmer
    Listener<> delOnFirstScrolled;     // once for each showing
    bool destroyOnDismiss = false;

    // Filling it; DOVListViewElements has the details.

    void SetLabelStrings(const std::string& title, const std::string& doneText);
    void ConfigureResetButton(const std::string& title, const Listener<>& action);
    void AddEntries(const DOVListViewEntryModels& models);
    void ClearEntries();
    void Refresh();

    // Entries by the ID of their model.

    /// One view for each layout.
    DOVListViewElements::Views GetAllListViewEntriesForID(std::string_view id) const;
    /// These three concern rows with a name only.
    void RefreshEntry(std::string_view id);
    void UpdateEntrySettingName(std::string_view id, const std::string& name);
    void UpdateEntrySettingDescription(std::string_view id, const std::string& description);
    /// Shows or hides the entry.
    void ToggleEntrySetting(std::string_view id, bool isActive);
    void ToggleHeaderCollapseState(std::string_view id, bool collapse);
    void SetAllHeadersCollapseState(bool collapse);
    void CollapseAllHeaders() { SetAllHeadersCollapseState(true); }
    void ExpandAllHeaders() { SetAllHeadersCollapseState(false); }
    /// Runs the action once for each model, however many views it has.
    void ForEachEntryModel(const std::function<void(DOVListViewEntryModelBase&)>& action) const;

    bool ShouldShowBannerAd() const override { return DisplayedLayout().areBannerAdsSupported(); }
    AdService::BannerPosition GetBannerAdPosition() const override
    {
        return DisplayedLayout().bannerAdPosition();
    }
    void ShowBannerAd(const std::shared_ptr<KESInternalBannerAdDefinition>& definition) override;
    void HideBannerAd() override;

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KESLayout& layout) override;
    void ViewWillBeShown() override;
    void ViewWasShown() override { viewWasShown = true; }
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;
    bool onlyDimTablet() override { return _onlyDimTablet; }
    bool clickingDimmerDismissesView() override { return IsTabletLayout(); }
    void ViewDismissedByClickingDimmer() override { OnDoneButtonPressed(); }
    bool IsCovering() override { return DisplayedLayout().isCovering(); }
    void Describe(FieldVisitor& fields) override;

private:
    DOVListViewElements::Views AllViews() const;
    void ChangeSetting(std::string_view id,
                       const std::function<void(DOVListViewEntryModelSettingBase&)>& change);
    void OnDoneButtonPressed() { delOnDoneButtonPressed(); }
    void OnScrollRectValueChanged(Vector2 position);
    bool IsTabletLayout() const;
    void FadeOnTablet(float from, float to, TweenEasing easing);

    std::shared_ptr<KESTweenerBase> fade;
    bool _onlyDimTablet = true;
    bool viewWasShown = false;
    bool viewWasScrolled = false;
};

} // namespace vorpex
