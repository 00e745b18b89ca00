/*
 * Collects work from any thread in one locked queue, which RunPosted empties and runs on the
 * thread that calls it.
 */
#include "platform/device/MainThread.h"

#include "platform/base/Log.h"

#include <exception>
#include <mutex>
#include <string>
#include <vector>

namespace vorpex
{
namespace
{

struct Queue {
    std::mutex mutex;
    std::vector<std::function<void()>> work;
};

Queue& Waiting()
{
    static Queue& queue = *new Queue; // never destroyed: other threads may still post while the program ends
    return queue;
}

} // namespace

void MainThread::Post(std::function<void()> work)
{
    const std::lock_guard lock(Waiting().mutex);
    Waiting().work.push_back(std::move(work));
}

void MainThread::RunPosted()
{
    std::vector<std::function<void()>> present;
    {
        // The lock covers just the swap. Work that posts again would otherwise block on the mutex
        // its own thread holds; this way its post lands in the emptied queue and waits for the
        // next call.
        const std::lock_guard lock(Waiting().mutex);
        present.swap(Waiting().work);
    }
    for (const auto& work : present) {
        try {
            work();
        } catch (const std::exception& error) {
            LogError(std::string("Work posted to the main thread failed: ") + error.what());
        } catch (...) {
            LogError("Work posted to the main thread failed with an unknown exception.");
        }
    }
}

} // namespace vorpex
