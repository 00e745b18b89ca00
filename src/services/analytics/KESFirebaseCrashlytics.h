#pragma once

#include <exception>
#include <string>

namespace vorpex
{

/// Breadcrumbs for crash reports: errors, warnings, exceptions, analytics events, and a few keys. Until the
/// back end is ready, the first calls wait and later ones are dropped. Any thread may log.
class KESFirebaseCrashlytics
{
public:
    static constexpr std::size_t MAX_WAIT_SIZE = 50;

    /// From now on whatever KESLogger reports comes here. Calling it again changes nothing.
    static void Initialize();
    /// Makes the calls that have waited. KESFirebaseHandler calls this when the back end is ready.
    static void OnFirebaseInitialized();

    static void Log(const std::string& message);
    static void LogException(const std::exception& exception);
    /// Attaches the value to all later reports.
    static void SetCustomKey(const std::string& key, const std::string& value);

    /// For the rest of this run: nothing more is reported, and the waiting calls are dropped.
    static void Stop();
    /// For a new run within one process.
    static void Reset();
};

} // namespace vorpex
