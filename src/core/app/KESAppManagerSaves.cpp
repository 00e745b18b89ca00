/*
 * Collects the game's data and brings it to the disk, at once or in the background, and at most
 * once a second unless the caller insists. A request that comes too soon only sets isSaveDue,
 * which UpdateSaves turns into a background save in a later frame. UpdateSaves also hands results
 * to FollowOutcome, which plans another try after a failure. They share timeOfLastSave, which is
 * moved back to let a save through and forward to hold one off. Loading uses the same storage
 * manager, and an unreadable save ends the program.
 */
#include "core/app/KESAppManager.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/device/KESUtilDevice.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/managers/Saved.h"
#include "core/remote/KESFirebaseHandler.h"
#include "core/save/KESSaveLoadChain.h"
#include "core/save/KESStorageManager.h"
#include "core/time/KESDateTime.h"
#include "platform/program/FrameLoop.h"
#include "platform/scene/World.h"
#include "platform/services/ServiceLog.h"
#include "platform/services/Services.h"

namespace vorpex
{
namespace
{

/// Hears of failures as long as it lives.
class FailureReports
{
public:
    using Report = KESEvent<const std::string&, const std::string&>::ListenerType;
    explicit FailureReports(Report argReport) : report(std::move(argReport))
    {
        KESPlayerPrefs::onSaveLoadFailure += this->report;
    }
    // Runs even when a save or load throws, so no listener outlives the object it is bound to by
    // staying registered.
    ~FailureReports() { KESPlayerPrefs::onSaveLoadFailure -= report; }
    // A copy would remove the listener at its own end, while the original still needs it.
    FailureReports(const FailureReports&) = delete;

private:
    Report report;
};

KESStorageManager& Storage()
{
    if (KESStorageManager::instance)
        return *KESStorageManager::instance;
    // During the first load this exception makes the first update fail, so the message is logged
    // and the update tried again.
    throw std::runtime_error(
        "There is no KESStorageManager in the scene, so nothing can be saved or loaded.");
}

} // namespace

bool KESAppManager::MaySaveByTime() const
{
    return World::Current().Time().sinceStart - timeOfLastSave >= MIN_SECONDS_BETWEEN_SAVES;
}

bool KESAppManager::CollectSave(bool ignoreMinTimeBetweenSavesRule, bool ignoreInitializedRule)
{
    // A request refused here is dropped: unlike one that comes too soon, it doesn't set isSaveDue.
    if (!savingIsAllowed || (!hasDoFirstUpdateBeenCalled && !ignoreInitializedRule))
        return false;
    if (!ignoreMinTimeBetweenSavesRule && !MaySaveByTime()) {
        // UpdateSaves tries again in each frame, and this line sets the flag again, until the
        // second is over.
        isSaveDue = true;
        return false;
    }
    // The second counts from the collecting, not from the end of the write, so a slow disk doesn't
    // delay the next save.
    timeOfLastSave = World::Current().Time().sinceStart;
    SaveMyData(Storage().GetAndResetStorageWriter(KESUtil::GetPersistentDataPath()));
    return true;
}

void KESAppManager::SaveApplicationState(SaveTime time, bool, bool ignoreInitializedRule)
{
    // Even a call that collects nothing must return with the earlier data on the disk, so it waits
    // for a background write still under way.
    if (!CollectSave(time == SaveTime::Now, ignoreInitializedRule))
        return FinishBackgroundSaves();
    const FailureReports reports(Bind<&KESAppManager::HandleSaveLoadFailure>(*this));
    Storage().WriteStorageValues(KESUtil::GetPersistentDataPath());
}

void KESAppManager::SaveApplicationStateInBackground(SaveTime time)
{
    if (!CollectSave(time == SaveTime::Now, false)) // the first update ends with a save anyway
        return;
    // These reports end with this call, while the write may go on. UpdateSaves and
    // FinishBackgroundSaves listen again when they attend to it.
    const FailureReports reports(Bind<&KESAppManager::HandleSaveLoadFailure>(*this));
    Storage().WriteStorageValuesInBackground(KESUtil::GetPersistentDataPath());
}

void KESAppManager::SaveAfterThisFrame()
{
    isSaveDue = true;
    // LONG_AGO is -1, so the time rule is met even at 0 s, and a save made a moment ago can't hold
    // this one back.
    timeOfLastSave = LONG_AGO;
}

void KESAppManager::UpdateSaves()
{
    if (KESStorageManager::IsWritingInBackground()) {
        const FailureReports reports(Bind<&KESAppManager::HandleSaveLoadFailure>(*this));
        Storage().backgroundSaver.Update();
    }
    // Needed even if this frame has already saved: that save lacks what happened after it.
    if (std::exchange(isSaveDue, false))
        SaveApplicationStateInBackground(SaveTime::WithinASecond);
    // No value means there is no result to act on. Coming after the save above, a failure marks
    // the next try for a later frame.
    if (const std::optional<bool> isSaved = Storage().TakeOutcome())
        FollowOutcome(*isSaved);
}

void KESAppManager::FollowOutcome(bool isSaved)
{
    if (!isSaved) {
        // The player may make room, and then touch nothing.
        isSaveDue = true;
        // The time rule adds its own second: a failure seen at 20 s sets this to 25, so the next
        // timed try comes at 26 s. A save with SaveTime::Now doesn't wait.
        timeOfLastSave = World::Current().Time().sinceStart + SECONDS_BEFORE_ANOTHER_TRY;
    }
    // Only a change calls a hook. Three failures in a row call OnNothingSaved once, and the next
    // success calls OnSavedAgain once.
    if (std::exchange(canSave, isSaved) == isSaved)
        return;
    if (isSaved)
        OnSavedAgain();
    else
        OnNothingSaved();
}

void KESAppManager::FinishBackgroundSaves()
{
    if (!KESStorageManager::IsWritingInBackground())
        return;
    const FailureReports reports(Bind<&KESAppManager::HandleSaveLoadFailure>(*this));
    Storage().backgroundSaver.Finish();
}

void KESAppManager::LoadApplicationState()
{
    const FailureReports reports(Bind<&KESAppManager::HandleSaveLoadFailure>(*this));
    try {
        LoadMyData(Storage().GetAndReloadStorageReader(KESUtil::GetPersistentDataPath()));
    } catch (const UnreadableSave&) {
        // The quit is only requested, so the exception must go on: it makes the first update fail
        // and keeps hasDoFirstUpdateBeenCalled false. CollectSave then refuses ordinary saves,
        // which would replace the player's unreadable save with an empty state.
        EndWithoutSave();
        throw;
    }
}

void KESAppManager::EndWithoutSave()
{
    FrameLoop::RequestQuit(EXIT_FAILURE, LocStringExtentions::Get(LocKey::DOV_SAVE_UNREADABLE));
}

void KESAppManager::SaveMyData(KESIStorageWriter& writer)
{
    // Saved works in both directions, storing with a writer and loading with a reader, so one
    // ListSaved serves SaveMyData and LoadMyData and their entries can't drift apart.
    Saved save(writer);
    KESDateTime::ListSaved(save);
    KESAppSessionInfo::SaveMyData(writer);
}

void KESAppManager::LoadMyData(KESIStorageReader& reader)
{
    Saved save(reader);
    KESDateTime::ListSaved(save); // first: the others check their dates with it
    // Subclasses call this base before they load their own data, so a hook called from here can't
    // count on that data yet.
    KESAppSessionInfo::LoadMyData(reader, Bind<&KESAppManager::OnFreshInstall>(*this),
                                  Bind<&KESAppManager::OnNewVersion>(*this));
}

void KESAppManager::DeleteLocalData(bool allowSavingAfter)
{
    savingIsAllowed = allowSavingAfter;
    // If saving stays allowed, UpdateSaves would otherwise write the old progress back in the next
    // pass.
    isSaveDue = false;
    FinishBackgroundSaves(); // or they would bring the files back
    KESFileSaveLoad::DeleteAllFilesOnDiskInKnownDirectories();
    KESPlayerPrefsSaveLoad::DeleteKnownPlayerDataFromPlayerPrefs();
    KESUtil::ClearAndroidDefaultSharedPreferences();
    EraseServiceLog();
    DeleteThirdPartyData();
}

void KESAppManager::DeleteThirdPartyData()
{
    Services& services = Services::Current();
    if (KESFirebaseHandler::isFirebaseInitialized()) {
        // Collecting stops before the reset, so that no new data gathers after it.
        services.appAnalytics->SetCollecting(false);
        services.appAnalytics->AllowAdPersonalization(false);
        services.appAnalytics->ResetData();
    }
    if (!services.attribution->IsStopped())
        services.attribution->Stop();
    services.eventData->Stop();
    services.sessionAnalytics->Stop();
    services.crashReports->SetCollecting(false);
}

} // namespace vorpex
