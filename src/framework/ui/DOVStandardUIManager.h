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
    bool BannerAdEnabledForLayout(const KESLayout& layout) const;
    void Describe(FieldVisitor& fields);
};

/// A game names its templates in a record. It derives a class from this one to fill HUD and menus. Canvas,
/// events, dimmer, toasts and loading indicator are those below its object, as in ui/Interface, unless the
/// scene names others.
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

    virtual const DOVStandardLazyLoadingDefinitions& PrefabDefs() const { return *prefabDefs; }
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
    virtual void SetHUDVisible(bool isVisible);
    virtual void SetHUDButtonsInteractable(bool allow);
    virtual void SetHeaderButtonsInteractable(bool allow);
    virtual void SetToolbarButtonsInteractable(bool allow);
    void SetToolbarButtonInteractable(DOVToolbarButtonSlot slot, bool allow);
    /// Does nothing, and doesn't call back, when the toolbar is so already.
    virtual void SetToolbarShowing(bool showToolbar, Listener<> onComplete = {});
    virtual void ToggleToolbar(Listener<> onCompleted = {});
    /// Canvas units from the bottom of the screen.
    virtual float GetToolbarTop() const;
    virtual bool IsScreenPointBlockedByUI(Vector2 screenPoint) const;
    virtual bool ShouldCurrentLayoutEnableHeaderBannerAds() const;

    // Message boxes, in DOVStandardUIManagerDialogs.cpp. The action runs once, however the box is left.

    /// New, not yet shown; null when its template is missing.
    virtual DOVMessageBoxController* CreateMessageBox();
    /// The name of the game's icon among the pictures of message boxes.
    virtual std::string GetMessageBoxAppIcon() const { return {}; }
    void ShowMessageBox(const KESMessageBoxConfig& config) override;
    void ShowInternetConnectionRequired(Listener<> onDismiss = {}) override;
    void ShowAdNotAvailableMessage(Listener<> onConfirm = {}) override;
    void ShowNoSkippingAdMessage(Listener<> onConfirm = {}) override;
    void ShowNotSavedMessage();
    void DismissNotSavedMessage();
    /// Asks the player to switch off the developer option that closes games in the background.
    void ShowDisableDontKeepActivitiesPrompt(Listener<> onDismiss = {});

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
    virtual DOVListViewController* CreateASettingsMenu(const ListMenu& menu);
    DOVListViewController* CreateAndShowListView(const ListMenu& menu);

    virtual void ShowSettingsMenu(Listener<> onTweenInComplete = {});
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
    std::shared_ptr<KESISequence> CreateVictoryAnimationSequence(const ShownVictory& shown);
    const Ref<DOVResultsController>& ResultsScreen() const { return resultsScreen; }
    virtual DOVResultsController* ShowResultsScreen(Listener<> onTweenInComplete = {});
    /// Calls back only when this call dismissed it.
    virtual void DismissResultsScreen(Listener<> onDismiss = {});

    // Experience, in DOVStandardUIManagerProgression.cpp; DOVProgressionController explains the bar. It
    // exists in games with a progression manager. Without it, callbacks come at once.

    const Ref<DOVProgressionController>& ProgressionBar() const { return progressionBarController; }
    void ShowProgressionUI(bool isInteractable, Listener<> onShown = {});
    void HideProgressionUI(Listener<> onHidden = {});
    /// Also brings it in front of all views.
    void SetProgressUIInteractable(bool isInteractable);
    void ShowProgressionAutomaticTitle();
    void StartProgressionAnimation(const Transform& origin, std::uint32_t xp, Listener<> onComplete = {});
    void CancelProgressionAnimations(bool performCallback);
    /// Null without the bar or the template of its text.
    std::shared_ptr<KESISequence> CreateExperienceAnimationSequence(const ShownExperience& shown);
    /// Null without its template. The callback comes as the popup begins to leave.
    virtual DOVLevelUpController* ShowLevelUpDialog(std::uint32_t newLevel,
                                                    const std::shared_ptr<Sprite>& rewardImage,
                                                    const std::string& rewardText, Listener<> onDone);
    /// Gives the player's choice to the progression manager.
    void ShowGenderPickerDialog(Listener<> onDone = {});

    // The weekly events, in DOVStandardUIManagerWeekly.cpp. Only for a game that has their manager.

    /// The event map, or for a new player the prompt that tells when it opens.
    virtual void ShowWeeklyEventsPopup();
    void ShowWeeklyEventsGameWonPopup() { ShowWeeklyEventSagaMap(true); }
    void ShowWeeklyEventsNewEventPrompt();
    void ShowWeeklyEventsComingSoonPopup();
    void ShowWeeklyEventsEndingSoonPopup();
    void ShowEndEventPopup();
    void ShowWeeklyEventSagaMapBlockerPopup(int unlockedLevel,
                                            AnswersTaps answersTaps = AnswersTaps::OnceSeen);
    /// The dialog's button replays or eases the deal. Null without its template.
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
    virtual DOVMessageBoxController* CreateWeeklyEventSoftFailPopup(const std::string& analyticsPopupName);

    // The advertising banner of views: those that are a KESIBannerAdDisplayer may have one.

    virtual bool DoesGameSupportBannerAdsForDevicePlatform() const { return true; }
    /// Shows the banner if the view wants one, else dismisses it.
    void CheckIfNeedToShowBannerAd(KESIPresentableUIView* view);
    /// The same for the top view, if there is any.
    void CheckIfNeedToShowBannerAd();
    bool ShouldBannerAdBeShowing() const;

    // The loading indicator; see KESLoadingIndicator.

    /// Returns the id for DismissLoadingIndicator.
    std::uint32_t ShowLoadingIndicator(Listener<> onCancel, float visualDelaySeconds, bool allowCancel);
    void DismissLoadingIndicator(std::uint32_t operationId);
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
    bool CanEnqueueToast(const DOVToastBaseConfig& config) override;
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
    void OnCreated() override;
    void HandlePushedView(KESIPresentableUIView& view, AnswersTaps answersTaps) override;
    void HandleViewThatWillBeDismissed(KESIPresentableUIView& view) override;
    void HandlePoppedView(KESIPresentableUIView& view) override;
    void HandleViewPushAnimationStarted(bool playDefaultSound) override;
    void HandleViewPopAnimationStarted(bool playDefaultSound) override;
    void UpdateDisplayedUILayout(const KESLayout& layout) override;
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
    virtual void SetupToastSystem();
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
    void CreateOnce(Ref<View>& view, const KESStringBackedAsset& path, Template::Start start)
    {
        if (const std::shared_ptr<Template> source = view ? nullptr : path.LoadFromResources<Template>())
            view = source->Instantiate<View>(&uiRoot->Object(), start);
    }
    /// False when there is no such view, or it has had its Init.
    template <class View> bool InitOnce(const Ref<View>& view)
    {
        if (!view || view->currentlyDisplayedElement())
            return false;
        view->Init(currentLayout, supportedLayouts);
        return true;
    }

    // What the game's menus hold. The statistics are built when they are first shown.
    virtual ListEntries GetSettingsMenuEntries() { return {}; }
    virtual ListEntries GetStatisticsMenuEntries() { return {}; }
    virtual void HandleResetStatistics() {}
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
    /// Keeps taps from a new view until the player has seen it.
    void ShieldUntilSeen(const KESIPresentableUIView& view);
    struct Message {
        LocKey title{}; // without one: the game's name
        LocKey text{};
        LocKey button{}; // without one: "Close"
        const char* image = nullptr;
    };
    /// Null without the template of message boxes.
    DOVMessageBoxController* Tell(const Message& message, Listener<> action);
    void SetToolbarInHud(bool isVisible);
    void SetHeaderInHud(bool isVisible);
    void UpdateProgressionUI(const KESTimeVals& timeVals);
    void SetLoadingIndicatorVisibility(bool isVisible);
    void ShowList(DOVListViewController& list, Listener<> onTweenInComplete = {});
    /// False when there is none, or it is leaving already.
    bool DismissList(const Ref<DOVListViewController>& list);

    void ShowNextLevelUnlocking();
    void OnWeeklyEventSagaMapEarnBadgeAnimationCompleted(bool wasAnimationPlayed);
    void OnWeeklyEventSagaMapLevelTransitionCompleted();

    Ref<DOVSagaMapScreenController> sagaMapController;
    Ref<DOVWeeklyEventsPlayfieldButtonController> weeklyEventsPlayfieldButton;
    Ref<DOVWeeklyEventsBadgesScreenController> weeklyEventsBadgesScreenController;
    Ref<DOVListViewController> legalSettings;
    Ref<DOVListViewController> userDataRightsSettings;
    std::shared_ptr<DOVStandardLazyLoadingDefinitions> prefabDefs;
    bool isVictoryUIInitialized = false;
    float secondsSinceTap = 0;
    std::shared_ptr<Template> messageBoxPrefab;
    Ref<DOVMessageBoxController> notSavedMessage;
    std::shared_ptr<Template> badgePrefab;
};

} // namespace vorpex
