#pragma once

#include "core/app/KESAppManager.h"
#include "core/managers/ManagerOrder.h"
#include "framework/app/DOVTermsOfServiceUpdatePrompt.h"
#include "framework/app/DOVUserTrackingPopup.h"
#include "framework/prompts/DOVAdParamAndroidComeBackNotificationProvider.h"

#include <optional>

namespace vorpex
{

class KESTimerBase;

/// What all games of the framework share of the application manager. A game derives from it, and names itself
/// and its managers.
class DOVStandardAppManager : public KESAppManager
{
public:
    /// The application manager when it is one of this kind, else null.
    static Ref<DOVStandardAppManager> dovInstance()
    {
        return dynamic_cast<DOVStandardAppManager*>(instance.Get());
    }

    virtual bool IsRightHandedMode() const { return true; }
    std::string GetAppStoreID() const override;
    void LaunchSource(const std::string&) override {}
    /// Phones stay upright, tablets turn.
    void LockOrientationAsNeeded();
    /// True until the first start of this installation has finished its first update.
    virtual bool ShouldWaitForAdParamsToDismissLoadingScreen() const
    {
        return !hasEverPerformedATTPromptStartupDelay;
    }

    /// False on devices with less memory than the ad param "LowMemoryFeatureThreshold" asks for, 4 GB by
    /// default.
    static bool DoesDeviceMeetMemoryFeatureThreshold();

    DOVUserTrackingPopup userTrackingPopup;
    bool AttemptToShowUserTrackingPopup(Listener<> onPopupDismissed, bool shouldShowPrePopup)
    {
        return userTrackingPopup.AttemptToShow(std::move(onPopupDismissed), shouldShowPrePopup);
    }

    /// Made by a game that wants the reminders.
    std::optional<DOVAdParamAndroidComeBackNotificationProvider> adParamAndroidComeBackNotificationProvider;

    /// Shows the first prompt that is due. Called during the first update, it waits for the next frame.
    virtual void AttemptToShowStartupPrompts();
    /// A game with weekly events calls it among its own. True when one was shown.
    virtual bool AttemptToShowWeeklyEventStartupPrompts();

    void ScheduleUserAuthentication() { userAuthenticationScheduled = true; }
    void AuthenticateUserIfScheduled(bool authenticateFromLaunch, float delay);

    /// The link may collapse an A/B test, or give back the badges of weekly events.
    void LaunchUrl(const std::string& launchUrl) override;
    void DeleteLocalData(bool allowSavingAfter) override;
    void DeleteThirdPartyData() override;
    void ListSaved(Saved& save) override;
    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;

protected:
    /// The game's own managers, in the order in which they start, work, save and load, after the core's. A
    /// game whose orders differ keeps tables of its own.
    virtual ManagerOrder Managers() const { return {}; }
    std::set<std::string> FindMissingManagers() const override;
    /// Ends the program when the scene lacks a manager, whose data the next save would lose.
    void DoSystemChecks() override;
    void OnEngineSplashScreenDismissed() override { LockOrientationAsNeeded(); }
    void HandleLaunchFromNotification() override {}
    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void InitializeABTestManager() override;
    void OnFirstUpdateFinished() override;
    void AttemptPendingRestore() override;
    void OnDeepLinkActivated(const std::string& link) override;
    virtual void HandleAdParamsReady() { termsOfServicePrompt.OnAdParamsReady(); }
    /// True when one was shown. A game adds its own after these.
    virtual bool ShowStartupPrompts();
    virtual void OnAllAnalyticsInitialized() { UpdateCrashReporterKeyValues(); }
    virtual void UpdateCrashReporterKeyValues();
    void OnNothingSaved() override;
    void OnSavedAgain() override;

private:
    static constexpr const char* HAS_EVER_PERFORMED_ATT_PROMPT_STARTUP_DELAY_KEY = "HasEverWaitedForAdParams";
    std::shared_ptr<KESTimerBase> startupPromptTimer;
    DOVTermsOfServiceUpdatePrompt termsOfServicePrompt;
    // Of a link that came before the first update.
    std::string pendingWeeklyEventsBadgeCollectionRestoreCode;
    std::string pendingWeeklyEventsBadgeCollectionRestoreHash;
    bool hasEverPerformedATTPromptStartupDelay = false;
    bool userAuthenticationScheduled = false;
};

} // namespace vorpex
