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
    void LaunchUrl(const std::string& launchUrl) override;
    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;

protected:
    ManagerOrder Managers() const override;
    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void OnResume() override;

private:
    bool isRightHanded = true;
    bool isClockAhead = false; // a clock that was set stands still, so the frames move it
};

} // namespace vorpex
