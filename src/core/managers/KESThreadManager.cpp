/*
 * Hands callbacks from other threads to the main thread through one mutex-guarded queue, which
 * each update empties, oldest first. The thread that runs OnCreated is the one that counts as main
 * from then on.
 */
#include "core/managers/KESThreadManager.h"

#include "core/containers/KESLogger.h"

#include <atomic>
#include <deque>
#include <mutex>
#include <thread>

namespace vorpex
{

VORPEX_COMPONENT(KESThreadManager);

namespace
{

// Until OnCreated stores an id, this holds the id that stands for no thread, so no caller matches
// it and actions are queued.
std::atomic<std::thread::id> mainThread;

struct ExecutionQueue {
    std::mutex mutex;
    std::deque<std::function<void()>> actions;

    std::function<void()> Take()
    {
        const std::lock_guard lock(mutex);
        // An empty function tells DoUpdate that the queue is empty. No queued action can be
        // mistaken for it, as ExecuteOnMainThread drops empty ones.
        if (actions.empty())
            return nullptr;
        std::function<void()> oldest = std::move(actions.front());
        actions.pop_front();
        return oldest;
    }
};

ExecutionQueue& OnUpdateExecutionQueue()
{
    static ExecutionQueue& queue = *new ExecutionQueue; // other threads may still post while the program ends
    return queue;
}

} // namespace

void KESThreadManager::OnCreated()
{
    KESSingletonManagerBehaviour::OnCreated();
    mainThread = std::this_thread::get_id();
}

void KESThreadManager::ExecuteOnMainThread(std::function<void()> action)
{
    if (!action)
        return;
    if (mainThread.load() == std::this_thread::get_id())
        return action();
    ExecutionQueue& queue = OnUpdateExecutionQueue();
    const std::lock_guard lock(queue.mutex);
    queue.actions.push_back(std::move(action));
}

void KESThreadManager::DoUpdate(const KESTimeVals&)
{
    // Actions run outside the lock; what others post meanwhile still runs in this update.
    while (const auto action = OnUpdateExecutionQueue().Take()) {
        try {
            action();
        } catch (const std::exception& error) {
            KESLogger::LogErrorFormat("Error when executing callback. Reason:\n{0}", error.what());
        }
    }
}

} // namespace vorpex
