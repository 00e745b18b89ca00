/*
 * Passes log lines, exceptions and keys to the crash report service, holding them back until
 * Firebase is ready. Each becomes a call object that `CallWhenReady` runs, queues or drops.
 * `OnFirebaseInitialized` later runs the queued ones in order. A mutex guards the queue, and an
 * atomic flag turns calls away after `Stop`.
 */
#include "services/analytics/KESFirebaseCrashlytics.h"

#include "core/containers/KESLogger.h"
#include "core/device/KESUtilDevice.h"
#include "core/remote/KESFirebaseHandler.h"
#include "platform/base/TypeName.h"
#include "platform/services/Services.h"

#include <atomic>
#include <functional>
#include <mutex>
#include <utility>
#include <vector>

namespace vorpex
{
namespace
{

using CrashReportCall = std::function<void(CrashReportService&)>;

std::atomic<bool> areReportsStopped = false;
std::mutex crashReportMutex;
std::vector<CrashReportCall> waitingForInit;

void CallWhenReady(CrashReportCall call)
{
    if (areReportsStopped)
        return;
    {
        // The check and the insertion share one lock with `TakeWaitingCalls`. If Firebase counts
        // as initialized before the queue is taken, no call can slip in afterwards and be left
        // there.
        const std::lock_guard lock(crashReportMutex);
        if (!KESFirebaseHandler::isFirebaseInitialized()) {
            // With 50 calls waiting, the new one is dropped and the oldest stay.
            if (waitingForInit.size() < KESFirebaseCrashlytics::MAX_WAIT_SIZE)
                waitingForInit.push_back(std::move(call));
            return;
        }
    }
    // Runs outside the lock, so a service call that logs again does not block on the mutex its own
    // thread holds.
    call(*Services::Current().crashReports);
}

// Empties the queue under the lock and returns its content, so that the caller can run or drop the
// calls without holding it.
std::vector<CrashReportCall> TakeWaitingCalls()
{
    const std::lock_guard lock(crashReportMutex);
    return std::exchange(waitingForInit, {});
}

void StopListeningToLogger()
{
    KESLogger::onErrorLogged -= Bind<&KESFirebaseCrashlytics::Log>();
    KESLogger::onWarningLogged -= Bind<&KESFirebaseCrashlytics::Log>();
    KESLogger::onExceptionLogged -= Bind<&KESFirebaseCrashlytics::LogException>();
}

} // namespace

void KESFirebaseCrashlytics::Initialize()
{
    // Removing the listeners first keeps a second `Initialize` from reporting everything twice.
    StopListeningToLogger();
    KESLogger::onErrorLogged += Bind<&Log>();
    KESLogger::onWarningLogged += Bind<&Log>();
    KESLogger::onExceptionLogged += Bind<&LogException>();
    KESUtil::SetBreadcrumbWriter(&Log);
}

void KESFirebaseCrashlytics::OnFirebaseInitialized()
{
    if (areReportsStopped)
        return;
    CrashReportService& service = *Services::Current().crashReports;
    // Collecting is switched on before the waiting calls reach the service.
    service.SetCollecting(true);
    for (const CrashReportCall& call : TakeWaitingCalls())
        call(service);
}

void KESFirebaseCrashlytics::Log(const std::string& message)
{
    CallWhenReady([message](CrashReportService& service) { service.Log(message); });
}

void KESFirebaseCrashlytics::LogException(const std::exception& exception)
{
    // The text is made now, since the exception may be gone when a waiting call runs. `typeid`
    // gives its concrete class.
    const std::string description = TypeName(typeid(exception)) + ": " + exception.what();
    CallWhenReady([description](CrashReportService& service) { service.RecordException(description); });
}

void KESFirebaseCrashlytics::SetCustomKey(const std::string& key, const std::string& value)
{
    CallWhenReady([key, value](CrashReportService& service) { service.SetKey(key, value); });
}

void KESFirebaseCrashlytics::Stop()
{
    areReportsStopped = true;
    StopListeningToLogger();
    KESUtil::SetBreadcrumbWriter({});
    // The returned calls are discarded, which drops them unmade.
    TakeWaitingCalls();
}

void KESFirebaseCrashlytics::Reset()
{
    // Leaves the logger disconnected, so a new run has to call `Initialize` again.
    Stop();
    areReportsStopped = false;
}

} // namespace vorpex
