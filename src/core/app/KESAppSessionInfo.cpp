/*
 * Sorts each start into fresh install, update or ordinary restart, and keeps the matching dates,
 * versions and day count in static fields. LoadMyData reads the save and ends early in one of two
 * private methods when the start isn't an ordinary one. Both fire their callback as the last step,
 * so listeners find the fields complete. SaveMyData stores the boot time and the running version,
 * which the next load reads as those of the last run.
 */
#include "core/app/KESAppSessionInfo.h"

#include "core/device/KESUtilDevice.h"
#include "core/managers/KESIStorage.h"
#include "core/time/KESDateTime.h"

namespace vorpex
{

void KESAppSessionInfo::LoadMyData(KESIStorageReader& reader, const Listener<>& freshInstallCallback,
                                   const Listener<>& newVersionCallback)
{
    gameBootDateTime = KESDateTime::Now();
    // SaveMyData writes this key every time, so its absence means that nothing has been saved yet.
    if (!reader.HasKey("FreshInstallTime"))
        return FreshInstallDetected(freshInstallCallback);

    const std::string runningVersion = KESUtil::versionFull();
    isFreshInstall = false;
    freshInstallDateTime = reader.GetDateTime("FreshInstallTime", {});
    currVersionInstallDateTime = reader.GetDateTime("CurrVersionInstallTime", {});
    gameLastRanDateTime = reader.GetDateTime("GameLastRanTime", gameBootDateTime);
    lastAppVersionRan = reader.GetString("LastAppVersionRan");
    // Without this key the last version run stands in, and without that one the running version.
    oldestAppVersionRan = reader.GetString("OldestAppVersionRan",
                                           lastAppVersionRan.empty() ? runningVersion : lastAppVersionRan);
    realDaysPlayedSinceLastUpdate = reader.GetCount("RealDaysPlayedSinceLastUpdate");
    lastRealDayPlayed = reader.GetDateTime("LastRealDayPlayed", {});
    isExistingUser = reader.GetBool("IsExistingUser", false);

    // A save that lacks the last version leaves it empty, which also counts as an update.
    if (lastAppVersionRan != runningVersion)
        return NewVersionDetected(newVersionCallback);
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
    // Stays empty for the whole run, since no earlier version ran here.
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
    // Today is already the first day, so LoadMyData must return without counting it again.
    realDaysPlayedSinceLastUpdate = 1;
    lastRealDayPlayed = KESDateTime::Today();
    callback();
}

void KESAppSessionInfo::SaveMyData(KESIStorageWriter& writer)
{
    writer.SetDateTime("FreshInstallTime", freshInstallDateTime);
    writer.SetDateTime("CurrVersionInstallTime", currVersionInstallDateTime);
    // The boot time goes under this key, while gameLastRanDateTime keeps the start of the previous
    // run in memory.
    writer.SetDateTime("GameLastRanTime", gameBootDateTime);
    writer.SetString("LastAppVersionRan", KESUtil::versionFull());
    writer.SetString("OldestAppVersionRan", oldestAppVersionRan);
    writer.SetInt("RealDaysPlayedSinceLastUpdate", realDaysPlayedSinceLastUpdate);
    writer.SetDateTime("LastRealDayPlayed", lastRealDayPlayed);
    writer.SetBool("IsExistingUser", isExistingUser);
}

} // namespace vorpex
