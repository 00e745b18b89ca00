// The view stack with what every game of the framework shows: a HUD, toasts, message boxes, list menus.
#pragma once

#include "core/localization/LocKey.h"
#include "core/ui/KESUIManager.h"
#include "framework/ui/DOVToastSystem.h"
#include "framework/ui/header/DOVHeaderController.h"

#include <cstdint>

namespace vorpex
{
class DOVListViewController;
class DOVListViewEntryModelBase;
class DOVMessageBoxController;
class DOVStandardLazyLoadingDefinitions;
class KESLoadingIndicator;

/// On which screens the header shows an advertising banner.
struct PlayfieldBannerAdsLayoutConfig {
    bool showBannerForPhonePortrait = false;
    bool showBannerForPhoneLandscape = false;
    bool showBannerForTabletPortrait = false;
    bool showBannerForTabletLandscape = false;

    /// Any device counts as a phone, any orientation as portrait.
    bool BannerAdEnabledForLayout(const KESLayout& argLayout) const;
    void Describe(FieldVisitor& fields);
};

/// A game derives from it, names the templates and fills the menus.
class DOVStandardUIManager : public KESUIManager, public DOVIGameToastBehavior
{
public:
    using ListEntries = std::vector<std::shared_ptr<DOVListViewEntryModelBase>>;

    /// The view stack when it is one of this kind, else null.
    static Ref<DOVStandardUIManager> dovInstance()
    {
        return dynamic_cast<DOVStandardUIManager*>(instance.Get());
    }

    KESEvent<> onLastViewPopped; // no view stays shown

    virtual const DOVStandardLazyLoadingDefinitions& PrefabDefs() const = 0;
    /// For KESBadge::Attach; null when the game names none.
    const std::shared_ptr<Template>& BadgePrefab() const { return badgePrefab; }
    /// For games with backgrounds that the player chooses.
    virtual void ReloadGameBackground() {}
    virtual void HandleGoalsButtonPressed() {}

    // The HUD, in DOVStandardUIManagerHud.cpp.

    Ref<DOVHeaderController> Header() const { return header; }
    /// Animated. A hidden HUD is no persistent view.
    virtual void SetHUDVisible(bool argIsVisible);
    virtual void SetHUDButtonsInteractable(bool argAllow);
    virtual void SetHeaderButtonsInteractable(bool argAllow);
    virtual bool IsScreenPointBlockedByUI(Vector2 argScreenPoint) const;
    virtual bool ShouldCurrentLayoutEnableHeaderBannerAds() const;

    // Message boxes, in DOVStandardUIManagerDialogs.cpp. The action runs once, however the box is left.

    /// New, not yet shown; null when its template is missing.
    virtual DOVMessageBoxController* CreateMessageBox();
    /// The name of the game's icon among the pictures of message boxes.
    virtual std::string GetMessageBoxAppIcon() const = 0;
    void ShowMessageBox(const KESMessageBoxConfig& argConfig) override;
    void ShowInternetConnectionRequired(Listener<> argOnDismiss = {}) override;
    void ShowAdNotAvailableMessage(Listener<> argOnConfirm = {}) override;
    void ShowNoSkippingAdMessage(Listener<> argOnConfirm = {}) override;
    /// Asks the player to switch off the developer option that closes games in the background.
    void ShowDisableDontKeepActivitiesPrompt(Listener<> argOnDismiss = {});

    // List menus, in DOVStandardUIManagerLists.cpp. Where one is returned, it is null without its template.

    struct ListMenu {
        std::string title;
        ListEntries entries;
        Listener<> onClose;     // dismisses it
        std::string buttonText; // empty: "Done"
        bool destroyOnDismiss = false;
    };
    DOVListViewController* CreateListViewController();
    /// Filled, not yet shown.
    virtual DOVListViewController* CreateASettingsMenu(const ListMenu& argMenu);
    DOVListViewController* CreateAndShowListView(const ListMenu& argMenu);

    virtual void ShowSettingsMenu(Listener<> argOnTweenInComplete = {});
    virtual void DismissSettingsMenu();
    virtual void RefreshSettingsMenu();
    void ShowStatisticsMenu();
    void DismissStatisticsMenu();
    virtual void ShowResetStatisticsPrompt();
    // These two lists are in English, whatever the player's language.
    virtual void ShowLegalSettings();
    void DismissLegalSettings();
    virtual void ShowUserDataRightsSettings();
    void DismissUserDataRightsSettings();

    // The advertising banner of views: those that are a KESIBannerAdDisplayer may have one.

    virtual bool DoesGameSupportBannerAdsForDevicePlatform() const { return true; }
    /// Shows the banner if the view wants one, else dismisses it.
    void CheckIfNeedToShowBannerAd(KESIPresentableUIView* argView);
    /// For the top view, if there is any.
    void CheckIfNeedToShowBannerAd();
    bool ShouldBannerAdBeShowing() const;

    // Waiting; see KESLoadingIndicator.

    /// Returns the id for DismissLoadingIndicator.
    std::uint32_t ShowLoadingIndicator(Listener<> argOnCancel, float argVisualDelaySeconds,
                                       bool argAllowCancel);
    void DismissLoadingIndicator(std::uint32_t argOperationId);
    // Silences the interface; the back key still works.
    void DisableInput();
    void EnableInput();

    // Toasts.

    Ref<DOVToastSystem> ToastSystem() const { return toastSystem; }
    void DequeueNextToast();
    bool CanEnqueueToast(const DOVToastBaseConfig& argConfig) override;
    bool CanDisplayToast() override;
    bool PerUpdateCanDismissToast() override;

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void HandlePushedView(KESIPresentableUIView& argView) override;
    void HandleViewThatWillBeDismissed(KESIPresentableUIView& argView) override;
    void HandlePoppedView(KESIPresentableUIView& argView) override;
    void HandleViewPushAnimationStarted(bool argPlayDefaultSound) override;
    void HandleViewPopAnimationStarted(bool argPlayDefaultSound) override;
    void UpdateDisplayedUILayout(const KESLayout& argLayout) override;
    /// A view comes while no other stays shown.
    virtual void HandleFirstViewPushed() {}

    // Steps of the first update, which may run twice. A header or toast system that the scene names is used
    // in place of the template's.
    virtual void CreateHeader();
    virtual void SetUpHeader();
    void CreateToastSystem();
    virtual void SetupToastSystem() {}
    virtual void CreateSettingsMenu();
    virtual void SetUpSettingsMenu();

    // What the game's menus hold. The statistics are built when they are first shown.
    virtual ListEntries GetSettingsMenuEntries() = 0;
    virtual ListEntries GetStatisticsMenuEntries() = 0;
    virtual void HandleResetStatistics() = 0;
    virtual DOVListViewController* CreateStatisticsMenu() { return CreateListViewController(); }
    virtual void InitializeStatisticsMenu();

    Ref<DOVHeaderController> header;
    Ref<DOVToastSystem> toastSystem;
    Ref<KESLoadingIndicator> loadingIndicator;
    PlayfieldBannerAdsLayoutConfig headerBannerAdConfig;
    Ref<DOVListViewController> settingsMenu;
    Ref<DOVListViewController> statisticsMenu;

private:
    struct Message {
        LocKey title = LocKey::INVALID_KEY; // without one: the game's name
        LocKey text = LocKey::INVALID_KEY;
        LocKey button = LocKey::DOV_CLOSE;
        const char* image = nullptr;
    };
    void Tell(const Message& argMessage, Listener<> argAction);
    void SetLoadingIndicatorVisibility(bool argIsVisible);
    /// False when there is none, or it is leaving already.
    bool DismissList(const Ref<DOVListViewController>& argList);

    Ref<DOVListViewController> legalSettings;
    Ref<DOVListViewController> userDataRightsSettings;
    std::shared_ptr<Template> messageBoxPrefab;
    std::shared_ptr<Template> badgePrefab;
};

} // namespace vorpex
