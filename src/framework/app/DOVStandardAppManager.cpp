#include "framework/app/DOVStandardAppManager.h"

#include "core/device/KESUtilDevice.h"
#include "core/managers/KESIStorage.h"
#include "core/remote/KESAdParams.h"
#include "framework/analytics/DOVStandardAnalyticsManager.h"
#include "platform/base/Numbers.h"
#include "services/analytics/KESFirebaseCrashlytics.h"
#include "services/notifications/KESNotificationManager.h"

namespace vorpex
{

void DOVStandardAppManager::DoFirstUpdate()
{
    KESAppManager::DoFirstUpdate();
    if (KESAnalyticsManager::instance)
        KESAnalyticsManager::instance->RegisterCallbackOnInitialization(
            Bind<&DOVStandardAppManager::OnAllAnalyticsInitialized>(*this));
}

void DOVStandardAppManager::UpdateCrashReporterKeyValues()
{
    if (const std::string& id = DOVStandardAnalyticsManager::treasureDataUdid(); !id.empty())
        KESFirebaseCrashlytics::SetCustomKey("TD_UUID", id);
}

void DOVStandardAppManager::OnFirstUpdateFinished()
{
    KESAppManager::OnFirstUpdateFinished(); // listeners still see the first start as such
    hasEverPerformedATTPromptStartupDelay = true;
}

bool DOVStandardAppManager::DoesDeviceMeetMemoryFeatureThreshold()
{
    const double gigabytes = ParseReal(KESAdParams::GetString("LowMemoryFeatureThreshold")).value_or(4);
    return KESUtil::GetDeviceRAMSize() >= std::nearbyint(gigabytes * 1024);
}

void DOVStandardAppManager::DeleteLocalData(bool argAllowSavingAfter)
{
    KESAppManager::DeleteLocalData(argAllowSavingAfter);
    if (KESNotificationManager::instance)
        KESNotificationManager::instance->ClearAllLocalNotifications();
}

void DOVStandardAppManager::SaveMyData(KESIStorageWriter& argWriter)
{
    KESAppManager::SaveMyData(argWriter);
    userTrackingPopup.SaveMyData(argWriter);
    argWriter.SetBool(HAS_EVER_PERFORMED_ATT_PROMPT_STARTUP_DELAY_KEY, hasEverPerformedATTPromptStartupDelay);
}

void DOVStandardAppManager::LoadMyData(KESIStorageReader& argReader)
{
    KESAppManager::LoadMyData(argReader);
    userTrackingPopup.LoadMyData(argReader);
    hasEverPerformedATTPromptStartupDelay =
        argReader.GetBool(HAS_EVER_PERFORMED_ATT_PROMPT_STARTUP_DELAY_KEY, false);
}

} // namespace vorpex
