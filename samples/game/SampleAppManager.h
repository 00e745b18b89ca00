#pragma once

#include "framework/app/DOVStandardAppManager.h"

namespace vorpex
{

/// Drives the sample's few managers, and its features.
class SampleAppManager : public DOVStandardAppManager
{
public:
    static SampleAppManager& Get() { return dynamic_cast<SampleAppManager&>(*instance); }

    /// As if the player came back tomorrow. The clock stays ahead, also over a restart.
    void GoToNextDay();

    bool IsRightHandedMode() const override { return isRightHanded; }
    void SetRightHandedMode(bool argIsRightHanded);

    std::string GetAppTitle() const override { return "Sample"; }
    std::string GetAppStoreID() const override { return "sample"; }
    void LaunchUrl(const std::string& launchUrl) override;
    void LaunchSource(const std::string&) override {}
    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;

protected:
    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void OnResume() override;
    void OnEngineSplashScreenDismissed() override {}
    void HandleLaunchFromNotification() override {}

private:
    bool isRightHanded = true;
    bool isClockAhead = false; // a clock that was set stands still, so the frames move it
};

} // namespace vorpex
