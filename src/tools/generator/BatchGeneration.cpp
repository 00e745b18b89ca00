/*
 * Hands numbered attempts to worker threads and keeps the passing levels with the lowest numbers.
 * NextAttempt deals out work under the mutex, the generation runs unlocked, and Work stores the
 * result under the mutex again. Workers end once enough levels are stored or a stop is requested.
 */
#include "tools/generator/BatchGeneration.h"

#include "platform/base/ErrorCollector.h"
#include "tools/analysis/BubbleBoardQuickAnalyzer.h"

namespace vorpex
{

BatchGeneration::BatchGeneration(GenerationJob argJob, int argNumLevelsWanted, std::uint64_t seed,
                                 int numThreads)
    : job(std::move(argJob)), numLevelsWanted(std::max(argNumLevelsWanted, 0)),
      numWorkersBusy(argNumLevelsWanted > 0 ? std::max(numThreads, 1) : 0), seeds(seed)
{
    // Counts on a copy, because workers that have already ended lower numWorkersBusy while others
    // are still being started.
    for (int i = numWorkersBusy; i > 0; --i)
        workers.emplace_back([this] { Work(); });
}

BatchGeneration::Progress BatchGeneration::GetProgress() const
{
    const std::lock_guard lock(mutex);
    return {static_cast<int>(levelsByAttempt.size()), numAttempts, lastRejectionReason};
}

std::vector<std::string> BatchGeneration::GetLevels() const
{
    const std::lock_guard lock(mutex);
    const auto texts = std::views::values(levelsByAttempt);
    return {texts.begin(), texts.end()};
}

void BatchGeneration::Cancel()
{
    cancellation.request_stop();
    WaitUntilDone();
}

void BatchGeneration::WaitUntilDone()
{
    // A jthread joins as it is destroyed. The stop that it requests itself goes unheard, since
    // Work looks only at `cancellation`, so waiting doesn't cut the batch short.
    workers.clear();
}

void BatchGeneration::Work()
{
    while (const std::optional<Attempt> attempt = NextAttempt()) {
        const ErrorCollector complaints;
        const auto level = LevelGeneration::TryGenerateLevel(job, attempt->seed, cancellation.get_token());
        std::string text = level ? SaveDataToJson(*level) : "";
        const std::lock_guard lock(mutex);
        // A level that lacks one of its steps, such as a missing segment, is not what the designer asked for.
        if (!complaints.errors.empty()) {
            lastRejectionReason = complaints.errors.front();
            continue;
        }
        if (!level) {
            lastRejectionReason = BubbleBoardQuickAnalyzer::lastRejectionReason();
            continue;
        }
        // With two wanted, attempts 1 and 3 may pass before 0: the map then holds 0, 1 and 3, and
        // 3 goes.
        levelsByAttempt[attempt->number] = std::move(text);
        // An earlier attempt that took longer pushes out the latest.
        if (levelsByAttempt.size() > numLevelsWanted)
            levelsByAttempt.erase(std::prev(levelsByAttempt.end()));
    }
    --numWorkersBusy;
}

std::optional<BatchGeneration::Attempt> BatchGeneration::NextAttempt()
{
    const std::lock_guard lock(mutex);
    if (cancellation.stop_requested() || levelsByAttempt.size() >= numLevelsWanted)
        return std::nullopt;
    // Number and seed are drawn under one lock, so a number gets the same seed whichever worker
    // asks.
    return Attempt{numAttempts++, seeds.Next()};
}

} // namespace vorpex
