// The view stack with what every game of the framework shows: a HUD, toasts, message boxes, list menus.
#pragma once

#include "core/containers/KESTuple.h"
#include "core/localization/LocKey.h"
#include "core/ui/KESUIManager.h"
#include "framework/ui/DOVToastSystem.h"
#include "framework/ui/header/DOVHeaderController.h"
#include "framework/weekly/Forward.h"

#include <cstdint>

namespace vorpex
{
class DOVExperienceAnimation;
class DOVHintsBannerController;
class DOVLevelUpController;
class DOVCrossPromoResultScreenTray;
class DOVCrossPromoTrayController;
class DOVListViewController;
class DOVListViewEntryModelBase;
class DOVMessageBoxController;
class DOVPlayMenuController;
class DOVProgressionController;
class DOVResultsController;
class DOVStandardLazyLoadingDefinitions;
class DOVToolbarController;
class DOVVictoryAnimation;
class KESISequence;
class KESLoadingIndicator;
enum class SaveObstacle;
struct ShownExperience;
struct ShownVictory;
enum class DOVToolbarButtonSlot;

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

    // The HUD, in DOVStandardUIManagerHud.cpp. A game has those parts whose templates it names.

    Ref<DOVHeaderController> Header() const { return header; }
    const Ref<DOVToolbarController>& Toolbar() const { return toolbar; }
    const Ref<DOVPlayMenuController>& PlayMenu() const { return playMenu; }
    const Ref<DOVHintsBannerController>& HintBanner() const { return hintBanner; }
    virtual void DismissPlayMenu() {}
    /// Animated. A hidden HUD is no persistent view.
    virtual void SetHUDVisible(bool argIsVisible);
    virtual void SetHUDButtonsInteractable(bool argAllow);
    virtual void SetHeaderButtonsInteractable(bool argAllow);
    virtual void SetToolbarButtonsInteractable(bool argAllow);
    void SetToolbarButtonInteractable(DOVToolbarButtonSlot argSlot, bool argAllow);
    /// Does nothing, and doesn't call back, when the toolbar is so already.
    virtual void SetToolbarShowing(bool argShowToolbar, Listener<> argOnComplete = {});
    virtual void ToggleToolbar(Listener<> argOnCompleted = {});
    /// Canvas units from the bottom of the screen.
    virtual float GetToolbarTop() const;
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
    void ShowSaveObstacle(SaveObstacle argObstacle);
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
    /// The menu is filled, but not yet shown.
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

    // The end of a game, in DOVStandardUIManagerVictory.cpp. What is returned is null without its template.

    KESIntTuple youWinStandardFontSize{200, 100}; // largest and smallest, for the texts over a won game
    KESIntTuple youWinSmallerFontSize{150, 100};
    std::shared_ptr<KESISequence> CreateVictoryAnimationSequence(const ShownVictory& argShown);
    const Ref<DOVResultsController>& ResultsScreen() const { return resultsScreen; }
    virtual DOVResultsController* ShowResultsScreen(Listener<> argOnTweenInComplete = {});
    /// Calls back only when this call dismissed it.
    virtual void DismissResultsScreen(Listener<> argOnDismiss = {});

    // Experience, in DOVStandardUIManagerProgression.cpp; DOVProgressionController explains the bar. It
    // exists in games with a progression manager. Without it, callbacks come at once.

    const Ref<DOVProgressionController>& ProgressionBar() const { return progressionBarController; }
    void ShowProgressionUI(bool argIsInteractable, Listener<> argOnShown = {});
    void HideProgressionUI(Listener<> argOnHidden = {});
    /// Also brings it in front of all views.
    void SetProgressUIInteractable(bool argIsInteractable);
    void ShowProgressionAutomaticTitle();
    void StartProgressionAnimation(const Transform& argOrigin, std::uint32_t argXp,
                                   Listener<> argOnComplete = {});
    void CancelProgressionAnimations(bool argPerformCallback);
    /// Null without the bar or the template of its text.
    std::shared_ptr<KESISequence> CreateExperienceAnimationSequence(const ShownExperience& argShown);
    /// Null without its template. The callback comes as the popup begins to leave.
    virtual DOVLevelUpController* ShowLevelUpDialog(std::uint32_t argNewLevel,
                                                    const std::shared_ptr<Sprite>& argRewardImage,
                                                    const std::string& argRewardText, Listener<> argOnDone);
    /// Gives the player's choice to the progression manager.
    void ShowGenderPickerDialog(Listener<> argOnDone = {});

    // The weekly events, in DOVStandardUIManagerWeekly.cpp. Only for a game that has their manager.

    /// The event map, or for a new player the prompt that tells when it opens.
    virtual void ShowWeeklyEventsPopup();
    void ShowWeeklyEventsGameWonPopup() { ShowWeeklyEventSagaMap(true); }
    void ShowWeeklyEventsNewEventPrompt();
    void ShowWeeklyEventsComingSoonPopup();
    void ShowWeeklyEventsEndingSoonPopup();
    void ShowEndEventPopup();
    void ShowWeeklyEventSagaMapBlockerPopup(int argUnlockedLevel);
    /// Its button replays or eases the deal. Null without its template.
    DOVMessageBoxController* ShowWeeklyEventDealObjectiveFailedPopup();
    /// For an objective that is out of reach while the game goes on.
    virtual void ShowWeeklyEventSoftFailPopup();
    void ShowWeeklyEventsBadgeScreen();
    void CreateWeeklyEventsPlayfieldButton();
    /// Null while the feature isn't available.
    DOVWeeklyEventsPlayfieldButtonController* WeeklyEventsPlayfieldButton() const;
    virtual void OnWeeklyEventsNewEventPromptTryNowPressed();
    // The game supplies these two.
    virtual void OnWeeklyEventSagaMapBlockerPopupPlayButtonPressed();
    virtual DOVMessageBoxController* CreateWeeklyEventSoftFailPopup(const std::string& argAnalyticsPopupName);

    // The advertising banner of views: those that are a KESIBannerAdDisplayer may have one.

    virtual bool DoesGameSupportBannerAdsForDevicePlatform() const { return true; }
    /// Shows the banner if the view wants one, else dismisses it.
    void CheckIfNeedToShowBannerAd(KESIPresentableUIView* argView);
    /// The same for the top view, if there is any.
    void CheckIfNeedToShowBannerAd();
    bool ShouldBannerAdBeShowing() const;

    // The loading indicator; see KESLoadingIndicator.

    /// Returns the id for DismissLoadingIndicator.
    std::uint32_t ShowLoadingIndicator(Listener<> argOnCancel, float argVisualDelaySeconds,
                                       bool argAllowCancel);
    void DismissLoadingIndicator(std::uint32_t argOperationId);
    // Blocks all touches of the interface; the back key still works.
    void DisableInput();
    void EnableInput();

    // The weekly event's map, in DOVStandardUIManagerEventMap.cpp.

    const Ref<DOVSagaMapScreenController>& SagaMapScreen() const { return sagaMapController; }
    /// After a won deal it celebrates a badge and unlocks the next level; meanwhile input is off.
    void ShowWeeklyEventSagaMap(bool unlockNextLevel);
    bool IsSagaMapEnabled() const;
    void DismissSagaMap();
    DOVSagaMapWorldSpaceController* GetWeeklyEventSagaMapWorldSpaceController() const;
    virtual void OnWeeklyEventSagaMapPlayButtonClicked();

    // Trays of promoted apps; null in a game without them.

    virtual DOVCrossPromoTrayController* GetCrossPromoTray() const { return nullptr; }
    Ref<DOVCrossPromoResultScreenTray> resultsScreenCrossPromoTray;

    // Toasts.

    Ref<DOVToastSystem> ToastSystem() const { return toastSystem; }
    void DequeueNextToast();
    bool CanEnqueueToast(const DOVToastBaseConfig& argConfig) override;
    bool CanDisplayToast() override;
    bool PerUpdateCanDismissToast() override;
    static bool IsAnAdShowing();

    bool OnAndroidBackButtonPressed() override;
    using KESUIManager::IsViewAnimating;
    /// Also while a shield lies over what a view has changed.
    bool IsViewAnimating() const override;

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void HandlePushedView(KESIPresentableUIView& argView, OpenedBy argOpenedBy) override;
    void HandleShownView(KESIPresentableUIView& argView) override;
    void HandleViewThatWillBeDismissed(KESIPresentableUIView& argView) override;
    void HandlePoppedView(KESIPresentableUIView& argView) override;
    void HandleViewPushAnimationStarted(bool argPlayDefaultSound) override;
    void HandleViewPopAnimationStarted(bool argPlayDefaultSound) override;
    void UpdateDisplayedUILayout(const KESLayout& argLayout) override;
    /// Called when a view comes while no other stays shown.
    virtual void HandleFirstViewPushed() {}

    // Steps of the first update, which may run twice. A header or toast system that the scene names is used
    // in place of the template's.
    virtual void CreateToolbar();
    virtual void SetUpToolbar();
    virtual void CreateHeader();
    virtual void SetUpHeader();
    virtual void CreatePlayMenu();
    virtual void SetUpPlayMenu();
    void CreateToastSystem();
    virtual void SetupToastSystem() {}
    virtual void CreateResultsScreen();
    virtual void InitializeResultsScreen();
    virtual void CreateSettingsMenu();
    virtual void SetUpSettingsMenu();
    virtual void CreateBasicVictoryUI();
    virtual void InitializeBasicVictoryAnimation();
    virtual void CreateExperienceAnimationUI();
    virtual void CreateHintTextBanner();
    virtual void InitializeHintTextBanner();
    virtual void PrecacheProgressionUI();
    /// For these steps: makes the view below the UI root, unless it exists or the game names no template.
    template <class View>
    void CreateOnce(Ref<View>& argView, const KESStringBackedAsset& argPath, Template::Start argStart)
    {
        if (const std::shared_ptr<Template> source =
                argView ? nullptr : argPath.LoadFromResources<Template>())
            argView = source->Instantiate<View>(&uiRoot->Object(), argStart);
    }
    /// False when there is no such view, or it has had its Init.
    template <class View> bool InitOnce(const Ref<View>& argView)
    {
        if (!argView || argView->currentlyDisplayedElement())
            return false;
        argView->Init(currentLayout, supportedLayouts);
        return true;
    }

    // What the game's menus hold. The statistics are built when they are first shown.
    virtual ListEntries GetSettingsMenuEntries() = 0;
    virtual ListEntries GetStatisticsMenuEntries() = 0;
    virtual void HandleResetStatistics() = 0;
    virtual DOVListViewController* CreateStatisticsMenu() { return CreateListViewController(); }
    virtual void InitializeStatisticsMenu();

    Ref<DOVHeaderController> header;
    Ref<DOVToolbarController> toolbar;
    Ref<DOVPlayMenuController> playMenu;
    Ref<DOVHintsBannerController> hintBanner;
    Ref<DOVResultsController> resultsScreen;
    Ref<DOVVictoryAnimation> youWinAnimUI;
    Ref<DOVExperienceAnimation> experienceAnimationUI;
    Ref<DOVProgressionController> progressionBarController;
    Ref<DOVToastSystem> toastSystem;
    Ref<KESLoadingIndicator> loadingIndicator;
    PlayfieldBannerAdsLayoutConfig headerBannerAdConfig;
    Ref<DOVListViewController> settingsMenu;
    Ref<DOVListViewController> statisticsMenu;

private:
    struct Message {
        LocKey title{}; // without one: the game's name
        LocKey text{};
        LocKey button{}; // without one: "Close"
        const char* image = nullptr;
    };
    void Tell(const Message& argMessage, Listener<> argAction);
    void SetToolbarInHud(bool argIsVisible);
    void SetHeaderInHud(bool argIsVisible);
    void UpdateProgressionUI(const KESTimeVals& timeVals);
    void SetLoadingIndicatorVisibility(bool argIsVisible);
    void ShowList(DOVListViewController& argList, Listener<> argOnTweenInComplete = {});
    /// False when there is none, or it is leaving already.
    bool DismissList(const Ref<DOVListViewController>& argList);

    void ShowNextLevelUnlocking();
    void OnWeeklyEventSagaMapEarnBadgeAnimationCompleted(bool wasAnimationPlayed);
    void OnWeeklyEventSagaMapLevelTransitionCompleted();

    Ref<DOVSagaMapScreenController> sagaMapController;
    Ref<DOVWeeklyEventsPlayfieldButtonController> weeklyEventsPlayfieldButton;
    Ref<DOVWeeklyEventsBadgesScreenController> weeklyEventsBadgesScreenController;
    Ref<DOVListViewController> legalSettings;
    Ref<DOVListViewController> userDataRightsSettings;
    bool isVictoryUIInitialized = false;
    std::shared_ptr<Template> messageBoxPrefab;
    std::shared_ptr<Template> badgePrefab;
};

} // namespace vorpex
