#pragma once

#include "core/managers/KESISaveable.h"
#include "platform/base/DateTime.h"
#include "platform/base/Listener.h"

#include <string>

namespace vorpex
{

/// The history of this installation: first start, updates, days played. Filled while the save is loaded,
/// which happens in the first update.
struct KESAppSessionInfo {
    static inline bool isFreshInstall = false;
    static inline DateTime freshInstallDateTime;
    static inline DateTime currVersionInstallDateTime;
    static inline DateTime gameLastRanDateTime;
    static inline DateTime gameBootDateTime; // of this run
    static inline std::string oldestAppVersionRan;
    static inline std::string lastAppVersionRan; // empty when the save holds none
    static inline int realDaysPlayedSinceLastUpdate = 0;
    static inline DateTime lastRealDayPlayed;
    static inline bool isExistingUser = false; // this installation has been updated at least once

    static void LoadMyData(KESIStorageReader& reader, const Listener<>& freshInstallCallback,
                           const Listener<>& newVersionCallback);
    static void SaveMyData(KESIStorageWriter& writer);

private:
    static void FreshInstallDetected(const Listener<>& callback);
    static void NewVersionDetected(const Listener<>& callback);
};

} // namespace vorpex
