/*
 * Runs queued tasks one after the other on a thread that the first Add starts; the mutex guards
 * the queue between them.
 */
#include "platform/device/WorkerThread.h"

namespace vorpex
{

void WorkerThread::Add(std::packaged_task<void()> task)
{
    if (!thread.joinable())
        thread = std::jthread([this](const std::stop_token& stop) { Serve(stop); });
    {
        const std::lock_guard lock(mutex);
        tasks.push_back(std::move(task));
    }
    hasWork.notify_one();
}

void WorkerThread::Serve(const std::stop_token& stop)
{
    for (;;) {
        std::unique_lock lock(mutex);
        // False only once a stop is requested and the queue is empty, so waiting tasks still get
        // done.
        if (!hasWork.wait(lock, stop, [this] { return !tasks.empty(); }))
            return;
        std::packaged_task<void()> task = std::move(tasks.front());
        tasks.pop_front();
        // Lets Add queue more while the task runs.
        lock.unlock();
        task();
    }
}

} // namespace vorpex
