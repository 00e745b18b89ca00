#pragma once

#include "platform/base/Random.h"
#include "tools/generator/LevelGeneration.h"

#include <atomic>
#include <map>
#include <mutex>
#include <thread>

namespace vorpex
{

/// Generates levels on worker threads until enough have passed. All calls come from the thread that made it.
///
/// Attempts are numbered, each has a seed of its own, and the first that pass are kept. So a batch that runs
/// to its end depends on the job and the seed alone, however many threads share the work.
class BatchGeneration
{
public:
    struct Progress {
        int numLevels = 0;
        std::int64_t numAttempts = 0;
        std::string lastRejectionReason;
    };

    /// Starts at once. Phases that never give a passing level keep it going until it is cancelled.
    BatchGeneration(GenerationJob argJob, int argNumLevelsWanted, std::uint64_t seed, int numThreads);
    ~BatchGeneration() { Cancel(); }
    BatchGeneration(const BatchGeneration&) = delete;

    bool IsExecuting() const { return numWorkersBusy > 0; }
    Progress GetProgress() const;
    /// The texts of the levels found so far, for a collection's `candidateLevels`.
    std::vector<std::string> GetLevels() const;

    /// Returns when the workers have ended; the levels found stay.
    void Cancel();
    void WaitUntilDone();

private:
    struct Attempt {
        std::int64_t number;
        std::uint64_t seed;
    };

    void Work();
    /// Nothing when there are enough levels, or the batch was cancelled.
    std::optional<Attempt> NextAttempt();

    const GenerationJob job;
    const std::size_t numLevelsWanted;
    std::stop_source cancellation;
    std::atomic<int> numWorkersBusy;

    mutable std::mutex mutex; // for the four below
    Random seeds;
    std::int64_t numAttempts = 0;
    std::map<std::int64_t, std::string> levelsByAttempt;
    std::string lastRejectionReason;

    std::vector<std::jthread> workers;
};

} // namespace vorpex
