/*
 * Runs board analyses on a background thread and hands the result over once. Start builds a Run,
 * whose thread begins at once; the caller then polls Progress and TakeResult, or blocks in Finish.
 * `result` passes from the worker to the caller when `hasFinished` turns true. Destroying a Run
 * stops and joins its thread, so Abandon, Start and the destructor can block until the worker
 * notices.
 */
#include "tools/analysis/AnalysisWorker.h"

#include "engine/level/BubbleBoard.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "tools/analysis/BubbleBoardAnalyzer.h"

#include <atomic>
#include <thread>

namespace vorpex
{

struct AnalysisWorker::Run {
    static constexpr int NUM_TIMED_ANALYSES = 10;

    // The board is copied on the caller's thread before the worker exists. The thread starts in
    // the last initializer, when all that Work reads is ready.
    Run(const BubbleBoard& source, const ScoringValues& argScoringParameters, Purpose purpose)
        : board(source.Clone()), scoringParameters(argScoringParameters),
          isTimed(purpose == Purpose::TimeMeasurement), thread([this](std::stop_token stop) { Work(stop); })
    {
    }

    int NumAnalyses() const { return isTimed ? NUM_TIMED_ANALYSES : 1; }
    void Work(std::stop_token stop);

    BubbleBoard board;
    const ScoringValues scoringParameters;
    const bool isTimed;
    Result result; // the worker's until it has finished
    std::atomic<int> numGamesPlayed = 0;
    std::atomic<bool> hasFinished = false;
    std::jthread thread; // last, so that it is stopped and joined before the rest goes
};

void AnalysisWorker::Run::Work(std::stop_token stop)
{
    SolverTimes lastGame;
    const auto noteGame = [&](const SolverTimes& times) {
        lastGame = times;
        ++numGamesPlayed;
    };
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < NumAnalyses(); ++i) {
        result.analysis = BubbleBoardAnalyzer::PerformAnalysis(
            board, BubbleBoardAnalyzer::DEFAULT_MAX_SHOTS_IN_SOLUTION, {scoringParameters, stop, noteGame});
        // Null means stopped. `hasFinished` stays false then, so TakeResult has nothing to hand
        // out.
        if (!result.analysis)
            return;
        if (isTimed) {
            LogInfo(Format("stage1 = {0:F1}", lastGame.stage1Time.count()));
            LogInfo(Format("stage2 = {0:F1}", lastGame.stage2Time.count()));
            LogInfo(Format("totalTime = {0:F1}", lastGame.totalTime.count()));
        }
    }
    if (isTimed) {
        const SolverTimes::Duration total = std::chrono::steady_clock::now() - start;
        result.timeMeasurement = Format("{0} analysis's took {1:F0}", NUM_TIMED_ANALYSES, total.count());
        LogInfo(result.timeMeasurement);
    }
    LogInfo(result.analysis->ToString());
    // Must come last: from here on the caller may move `result` away.
    hasFinished = true;
}

AnalysisWorker::AnalysisWorker() = default;

// Defined here because unique_ptr needs the complete Run to destroy it.
AnalysisWorker::~AnalysisWorker() = default;

void AnalysisWorker::Start(const BubbleBoard& board, const ScoringValues& scoringParameters, Purpose purpose)
{
    // Joins the old worker first; the assignment alone would start the new one while the old still
    // runs.
    Abandon();
    run = std::make_unique<Run>(board, scoringParameters, purpose);
}

void AnalysisWorker::Abandon()
{
    run.reset();
}

float AnalysisWorker::Progress() const
{
    if (!run)
        return 0;
    // With five games for each bot, a plain run has 10 games and a timed one 100, so 25 games make
    // 0.25 of the latter.
    const int numGames = run->NumAnalyses() * 2 * BubbleBoardAnalyzer::NUM_SOLUTIONS_TO_GENERATE;
    return static_cast<float>(run->numGamesPlayed) / static_cast<float>(numGames);
}

void AnalysisWorker::Finish()
{
    // Asks for no stop. The run stays for TakeResult, and a second call finds nothing to join.
    if (run && run->thread.joinable())
        run->thread.join();
}

std::optional<AnalysisWorker::Result> AnalysisWorker::TakeResult()
{
    if (!run || !run->hasFinished)
        return std::nullopt;
    Result result = std::move(run->result);
    run.reset();
    return result;
}

} // namespace vorpex
