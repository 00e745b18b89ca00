#pragma once

#include "engine/level/Scoring.h"

#include <memory>
#include <optional>
#include <string>

namespace vorpex
{

/// Analyses a board on a thread of its own, so that a tool's window goes on. All calls come from one thread.
class AnalysisWorker
{
public:
    enum class Purpose {
        Analysis,
        TimeMeasurement, // ten analyses, whose times go to the log
    };
    struct Result {
        std::shared_ptr<BubbleBoardAnalysis> analysis;
        std::string timeMeasurement; // "10 analysis's took 1234"; empty after a plain analysis
    };

    AnalysisWorker();
    ~AnalysisWorker();

    /// Begins a run on a copy of the board, with at most 50 shots for each bot. Abandons the previous run.
    void Start(const BubbleBoard& board, const ScoringValues& scoringParameters,
               Purpose purpose = Purpose::Analysis);
    /// Stops the run after its present move; its result never comes. Call it whenever the board is replaced.
    void Abandon();

    /// From Start until the result is taken or abandoned.
    bool IsWaiting() const { return run != nullptr; }
    /// From 0 to 1.
    float Progress() const;
    /// Waits until the run, if any, has finished.
    void Finish();
    /// The result of a finished run, once.
    std::optional<Result> TakeResult();

private:
    struct Run;
    std::unique_ptr<Run> run;
};

} // namespace vorpex
