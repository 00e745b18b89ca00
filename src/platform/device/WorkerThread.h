#pragma once

#include <condition_variable>
#include <deque>
#include <future>
#include <mutex>
#include <thread>

namespace vorpex
{

/// A thread for work that a frame must not wait for. Does its work in order. It starts with the first piece
/// and stays, which spares later frames the start of a thread.
class WorkerThread
{
public:
    /// The future has the result, or the exception.
    template <class Work> auto Run(Work work)
    {
        std::packaged_task task(std::move(work));
        auto result = task.get_future();
        Add(std::packaged_task<void()>(std::move(task)));
        return result;
    }

private:
    void Add(std::packaged_task<void()> task);
    void Serve(const std::stop_token& stop);

    std::mutex mutex;
    std::condition_variable_any hasWork;
    std::deque<std::packaged_task<void()>> tasks;
    std::jthread thread; // last, so that it does what is left before the rest goes
};

template <class Result> bool IsReady(const std::future<Result>& result)
{
    return result.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

} // namespace vorpex
