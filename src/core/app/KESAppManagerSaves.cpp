#include "core/app/KESAppManager.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/device/KESUtilDevice.h"
#include "core/remote/KESFirebaseHandler.h"
#include "core/save/KESSaveLoadChain.h"
#include "core/save/KESStorageManager.h"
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
    explicit FailureReports(Report report) : report(std::move(report))
    {
        KESPlayerPrefs::onSaveLoadFailure += this->report;
    }
    ~FailureReports() { KESPlayerPrefs::onSaveLoadFailure -= report; }
    FailureReports(const FailureReports&) = delete;

private:
    Report report;
};

KESStorageManager& Storage()
{
    if (KESStorageManager::instance)
        return *KESStorageManager::instance;
    throw std::runtime_error(
        "There is no KESStorageManager in the scene, so nothing can be saved or loaded.");
}

} // namespace

bool KESAppManager::MaySaveByTime() const
{
    return World::Current().Time().sinceStart - timeOfLastSave >= MIN_SECONDS_BETWEEN_SAVES;
}

void KESAppManager::SaveApplicationState(bool ignoreMinTimeBetweenSavesRule, bool ignoreInitializedRule, bool)
{
    if (!savingIsAllowed || (!hasDoFirstUpdateBeenCalled && !ignoreInitializedRule))
        return;
    if (!ignoreMinTimeBetweenSavesRule && !MaySaveByTime()) {
        isSaveDue = true;
        return;
    }
    isSaveDue = false;
    timeOfLastSave = World::Current().Time().sinceStart;

    const FailureReports reports(Bind<&KESAppManager::HandleSaveLoadFailure>(*this));
    const std::string directory = KESUtil::GetPersistentDataPath();
    SaveMyData(Storage().GetAndResetStorageWriter(directory));
    Storage().WriteStorageValues(directory);
}

void KESAppManager::LoadApplicationState()
{
    const FailureReports reports(Bind<&KESAppManager::HandleSaveLoadFailure>(*this));
    LoadMyData(Storage().GetAndReloadStorageReader(KESUtil::GetPersistentDataPath()));
}

void KESAppManager::SaveMyData(KESIStorageWriter& argWriter)
{
    KESAppSessionInfo::SaveMyData(argWriter);
}

void KESAppManager::LoadMyData(KESIStorageReader& argReader)
{
    KESAppSessionInfo::LoadMyData(argReader, Bind<&KESAppManager::OnFreshInstall>(*this),
                                  Bind<&KESAppManager::OnNewVersion>(*this));
}

void KESAppManager::DeleteLocalData(bool argAllowSavingAfter)
{
    savingIsAllowed = argAllowSavingAfter;
    isSaveDue = false;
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
        services.appAnalytics->SetCollecting(false);
        services.appAnalytics->AllowAdPersonalization(false);
        services.appAnalytics->ResetData();
    }
    if (!services.attribution->IsStopped())
        services.attribution->Stop();
}

} // namespace vorpex
