/*
 * Carries the answer about the back end's start over to the main thread and wakes what waits for
 * it. Initialize starts the service, and its answer reaches HandleBackEndStarted, which sets the
 * flag and then calls the waiting listeners. The flag is atomic because other threads read it,
 * while the list has no lock.
 */
#include "core/remote/KESFirebaseHandler.h"

#include "core/containers/KESLogger.h"
#include "platform/base/Occasion.h"
#include "platform/device/MainThread.h"
#include "platform/scene/World.h"
#include "platform/services/Services.h"

#include <atomic>
#include <utility>
#include <vector>

namespace vorpex
{
namespace
{

std::atomic<bool> isBackEndReady = false;
std::vector<Listener<>> onFirebaseInitialized;
Occasion currentRun;

void HandleBackEndStarted(const std::string& error)
{
    isBackEndReady = error.empty();
    if (!isBackEndReady)
        return KESLogger::LogErrorFormat("Could not resolve all Firebase dependencies: {0}", error);
    // The list is emptied before the first call, so a listener may add another without disturbing
    // the loop. After a failure it keeps its listeners until Reset.
    for (const Listener<>& listener : std::exchange(onFirebaseInitialized, {}))
        World::Guarded("Starting a service of the back end", [&] { listener(); });
}

} // namespace

void KESFirebaseHandler::Initialize()
{
    // The answer comes on a thread of the library; flag and listeners belong to the main one.
    const Listener<const std::string&> onStarted(currentRun.Present(), &HandleBackEndStarted);
    Services::Current().crashReports->Start(
        [onStarted](const std::string& error) { AnswerLater(onStarted, error); });
}

bool KESFirebaseHandler::isFirebaseInitialized()
{
    return isBackEndReady;
}

void KESFirebaseHandler::AddOnFirebaseInitializedListener(Listener<> listener)
{
    onFirebaseInitialized.push_back(std::move(listener));
}

void KESFirebaseHandler::Reset()
{
    currentRun.Renew();
    isBackEndReady = false;
    onFirebaseInitialized.clear();
}

} // namespace vorpex
