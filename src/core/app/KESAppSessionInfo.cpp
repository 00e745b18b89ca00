#include "core/app/KESAppSessionInfo.h"

#include "core/device/KESUtilDevice.h"
#include "core/managers/KESIStorage.h"
#include "core/time/KESDateTime.h"

namespace vorpex
{

void KESAppSessionInfo::LoadMyData(KESIStorageReader& argReader, const Listener<>& argFreshInstallCallback,
                                   const Listener<>& argNewVersionCallback)
{
    gameBootDateTime = KESDateTime::Now();
    if (!argReader.HasKey("FreshInstallTime"))
        return FreshInstallDetected(argFreshInstallCallback);

    const std::string runningVersion = KESUtil::versionFull();
    isFreshInstall = false;
    freshInstallDateTime = argReader.GetDateTime("FreshInstallTime", {});
    currVersionInstallDateTime = argReader.GetDateTime("CurrVersionInstallTime", {});
    gameLastRanDateTime = argReader.GetDateTime("GameLastRanTime", gameBootDateTime);
    lastAppVersionRan = argReader.GetString("LastAppVersionRan");
    oldestAppVersionRan = argReader.GetString("OldestAppVersionRan",
                                              lastAppVersionRan.empty() ? runningVersion : lastAppVersionRan);
    realDaysPlayedSinceLastUpdate = argReader.GetCount("RealDaysPlayedSinceLastUpdate");
    lastRealDayPlayed = argReader.GetDateTime("LastRealDayPlayed", {});
    isExistingUser = argReader.GetBool("IsExistingUser", false);

    if (lastAppVersionRan != runningVersion)
        return NewVersionDetected(argNewVersionCallback);
    if (const DateTime today = KESDateTime::Today(); today > KESDateTime::DayAtLatest(lastRealDayPlayed)) {
        ++realDaysPlayedSinceLastUpdate;
        lastRealDayPlayed = today;
    }
}

void KESAppSessionInfo::FreshInstallDetected(const Listener<>& callback)
{
    isFreshInstall = true;
    freshInstallDateTime = gameLastRanDateTime = currVersionInstallDateTime = KESDateTime::Now();
    oldestAppVersionRan = KESUtil::versionFull();
    lastAppVersionRan.clear();
    realDaysPlayedSinceLastUpdate = 0;
    lastRealDayPlayed = {};
    isExistingUser = false;
    callback();
}

void KESAppSessionInfo::NewVersionDetected(const Listener<>& callback)
{
    isExistingUser = true;
    currVersionInstallDateTime = KESDateTime::Now();
    realDaysPlayedSinceLastUpdate = 1;
    lastRealDayPlayed = KESDateTime::Today();
    callback();
}

void KESAppSessionInfo::SaveMyData(KESIStorageWriter& argWriter)
{
    argWriter.SetDateTime("FreshInstallTime", freshInstallDateTime);
    argWriter.SetDateTime("CurrVersionInstallTime", currVersionInstallDateTime);
    argWriter.SetDateTime("GameLastRanTime", gameBootDateTime);
    argWriter.SetString("LastAppVersionRan", KESUtil::versionFull());
    argWriter.SetString("OldestAppVersionRan", oldestAppVersionRan);
    argWriter.SetInt("RealDaysPlayedSinceLastUpdate", realDaysPlayedSinceLastUpdate);
    argWriter.SetDateTime("LastRealDayPlayed", lastRealDayPlayed);
    argWriter.SetBool("IsExistingUser", isExistingUser);
}

} // namespace vorpex
