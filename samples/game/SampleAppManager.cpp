/*
 * Passes the first update, frames, saving, loading, resuming and launch URLs on to the features,
 * in the order in which SampleFeature::All() returns them. For updates, saving and loading, a
 * feature's managers go just before the feature itself. The class also keeps two values of its
 * own, the handedness and whether the clock runs ahead, and GoToNextDay moves that clock and then
 * goes through the same resume and save as the rest.
 */
#include "samples/game/SampleAppManager.h"

#include "core/audio/KESAudioManager.h"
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

constexpr const char* RIGHT_HANDED_KEY = "RightHanded";
constexpr const char* CLOCK_KEY = "ClockAhead";

} // namespace

ManagerOrder SampleAppManager::Managers() const
{
    static constexpr ManagerSlot MANAGERS[] = {SLOT_OF<KESAudioManager>, SLOT_OF<KESThreadManager>,
                                               SLOT_OF<KESNotificationManager>, SLOT_OF<SampleDeal>};
    return MANAGERS;
}

void SampleAppManager::DoFirstUpdate()
{
    DOVStandardAppManager::DoFirstUpdate();
    for (SampleFeature* feature : SampleFeature::All()) {
        DoFirstUpdates(feature->Managers());
        feature->DoFirstUpdate();
    }
    // LoadMyData merely stores the flag; this call passes it on to the UI.
    SetRightHandedMode(isRightHanded);
    // Comes after the loop, so that a feature has had its first update before its first OnDealt.
    SampleDeal::instance->Deal();
}

void SampleAppManager::DoUpdate(const KESTimeVals& timeVals)
{
    // Moved before the base and the features update, so they see this frame's time.
    if (isClockAhead)
        Clock::Advance(TimeSpan::FromSeconds(timeVals.deltaRealTime));
    DOVStandardAppManager::DoUpdate(timeVals);
    for (SampleFeature* feature : SampleFeature::All()) {
        DoUpdates(feature->Managers(), timeVals);
        feature->DoUpdate(timeVals);
    }
}

void SampleAppManager::SaveMyData(KESIStorageWriter& writer)
{
    DOVStandardAppManager::SaveMyData(writer);
    writer.SetBool(RIGHT_HANDED_KEY, isRightHanded);
    // Without a clock ahead the key isn't written, and the next load falls back to the default
    // date.
    if (isClockAhead)
        writer.SetDateTime(CLOCK_KEY, Clock::UtcNow());
    for (SampleFeature* feature : SampleFeature::All()) {
        SaveAll(feature->Managers(), writer);
        feature->SaveMyData(writer);
    }
}

void SampleAppManager::LoadMyData(KESIStorageReader& reader)
{
    // Set before the base and the features load, so they already see the later time. A saved time
    // that the clock has passed is ignored: saved as Tuesday and loaded on Wednesday, it leaves
    // the clock alone and isClockAhead false.
    if (const DateTime saved = reader.GetDateTime(CLOCK_KEY, {}); saved > Clock::UtcNow()) {
        Clock::Set(saved);
        isClockAhead = true;
    }
    DOVStandardAppManager::LoadMyData(reader);
    isRightHanded = reader.GetBool(RIGHT_HANDED_KEY, true);
    for (SampleFeature* feature : SampleFeature::All()) {
        LoadAll(feature->Managers(), reader);
        feature->LoadMyData(reader);
    }
}

void SampleAppManager::GoToNextDay()
{
    Clock::Advance(TimeSpan::FromDays(1));
    // Must be set before the save below, or SaveMyData would leave the clock out.
    isClockAhead = true;
    OnResume();
    SaveApplicationState(SaveTime::WithinASecond);
}

void SampleAppManager::OnResume()
{
    // A resume before the first update is dropped, since the features aren't set up yet.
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
    // Stored first, so that IsRightHandedMode() gives the new value to whoever reacts to the call
    // below.
    isRightHanded = argIsRightHanded;
    KESUIManager::instance->HandleHandednessChanged(isRightHanded ? KESHandedness::Right
                                                                  : KESHandedness::Left);
}

} // namespace vorpex
