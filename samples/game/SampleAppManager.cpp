#include "samples/game/SampleAppManager.h"

#include "core/audio/KESAudioManager.h"
#include "core/device/KESAppScreenManager.h"
#include "core/managers/KESIStorage.h"
#include "core/managers/KESThreadManager.h"
#include "core/ui/KESUIManager.h"
#include "samples/game/SampleDeal.h"
#include "samples/game/SampleFeature.h"
#include "services/notifications/KESNotificationManager.h"

namespace vorpex
{
namespace
{
VORPEX_COMPONENT(SampleAppManager);

constexpr ManagerSlot ownManagers[] = {slotOf<KESAudioManager>, slotOf<KESThreadManager>,
                                       slotOf<KESNotificationManager>, slotOf<SampleDeal>};

constexpr const char* RIGHT_HANDED_KEY = "RightHanded";
constexpr const char* CLOCK_KEY = "ClockAhead";
} // namespace

void SampleAppManager::DoFirstUpdate()
{
    using Lock = KESAppScreenManager::ScreenOrientationLock;
    DOVStandardAppManager::DoFirstUpdate();
    KESAppScreenManager& screen = *KESAppScreenManager::instance;
    screen.LockScreenOrientation(screen.isTablet() ? Lock::Auto : Lock::Portrait);

    DoFirstUpdates(ownManagers);
    for (SampleFeature* feature : SampleFeature::All()) {
        DoFirstUpdates(feature->Managers());
        feature->DoFirstUpdate();
    }
    SetRightHandedMode(isRightHanded);
    SampleDeal::instance->Deal();
}

void SampleAppManager::DoUpdate(const KESTimeVals& timeVals)
{
    if (isClockAhead)
        Clock::Advance(TimeSpan::FromSeconds(timeVals.deltaRealTime));
    DOVStandardAppManager::DoUpdate(timeVals);
    DoUpdates(ownManagers, timeVals);
    for (SampleFeature* feature : SampleFeature::All()) {
        DoUpdates(feature->Managers(), timeVals);
        feature->DoUpdate(timeVals);
    }
}

void SampleAppManager::SaveMyData(KESIStorageWriter& argWriter)
{
    DOVStandardAppManager::SaveMyData(argWriter);
    argWriter.SetBool(RIGHT_HANDED_KEY, isRightHanded);
    if (isClockAhead)
        argWriter.SetDateTime(CLOCK_KEY, Clock::UtcNow());
    SaveAll(ownManagers, argWriter);
    for (SampleFeature* feature : SampleFeature::All()) {
        SaveAll(feature->Managers(), argWriter);
        feature->SaveMyData(argWriter);
    }
}

void SampleAppManager::LoadMyData(KESIStorageReader& argReader)
{
    if (const DateTime saved = argReader.GetDateTime(CLOCK_KEY, {}); saved > Clock::UtcNow()) {
        Clock::Set(saved);
        isClockAhead = true;
    }
    DOVStandardAppManager::LoadMyData(argReader);
    isRightHanded = argReader.GetBool(RIGHT_HANDED_KEY, true);
    LoadAll(ownManagers, argReader);
    for (SampleFeature* feature : SampleFeature::All()) {
        LoadAll(feature->Managers(), argReader);
        feature->LoadMyData(argReader);
    }
}

void SampleAppManager::GoToNextDay()
{
    Clock::Advance(TimeSpan::FromDays(1));
    isClockAhead = true;
    OnResume();
    SaveApplicationState(false, false);
}

void SampleAppManager::OnResume()
{
    if (!FirstUpdatePerformed())
        return;
    for (SampleFeature* feature : SampleFeature::All())
        feature->OnResume();
}

void SampleAppManager::LaunchUrl(const std::string& launchUrl)
{
    DOVStandardAppManager::LaunchUrl(launchUrl);
    if (!IsValidLaunchUrl(launchUrl))
        return;
    for (SampleFeature* feature : SampleFeature::All())
        feature->LaunchUrl(launchUrl);
}

void SampleAppManager::SetRightHandedMode(bool argIsRightHanded)
{
    isRightHanded = argIsRightHanded;
    KESUIManager::instance->HandleHandednessChanged(isRightHanded ? KESHandedness::Right
                                                                  : KESHandedness::Left);
}

} // namespace vorpex
