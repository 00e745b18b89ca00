// What all games of the framework share of the application manager.
#pragma once

#include "core/app/KESAppManager.h"
#include "framework/app/DOVUserTrackingPopup.h"
#include "framework/prompts/DOVAdParamAndroidComeBackNotificationProvider.h"

#include <optional>

namespace vorpex
{

class DOVStandardAppManager : public KESAppManager
{
public:
    /// The application manager when it is one of this kind, else null.
    static Ref<DOVStandardAppManager> dovInstance()
    {
        return dynamic_cast<DOVStandardAppManager*>(instance.Get());
    }

    virtual bool IsRightHandedMode() const = 0;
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

    void DeleteLocalData(bool argAllowSavingAfter) override;
    void SaveMyData(KESIStorageWriter& argWriter) override;
    void LoadMyData(KESIStorageReader& argReader) override;

protected:
    void DoFirstUpdate() override;
    void OnFirstUpdateFinished() override;
    virtual void OnAllAnalyticsInitialized() { UpdateCrashReporterKeyValues(); }
    virtual void UpdateCrashReporterKeyValues();

private:
    static constexpr const char* HAS_EVER_PERFORMED_ATT_PROMPT_STARTUP_DELAY_KEY = "HasEverWaitedForAdParams";
    bool hasEverPerformedATTPromptStartupDelay = false;
};

} // namespace vorpex
