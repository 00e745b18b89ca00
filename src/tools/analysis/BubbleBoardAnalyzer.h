// The second test of a generated level: two bots play it, five times each.
//
// Any thread may analyse a board of its own. Shots are drawn from the thread's `EngineHost`.
#pragma once

#include "engine/solver/BubbleBoardAnalysis.h"
#include "tools/analysis/BubbleBoardSolverScanner.h"
#include "tools/analysis/GeneratorExportParams.h"

namespace vorpex
{

struct AnalysisOptions {
    ScoringValues scoringParameters;
    std::stop_token stopToken;
    /// After each of the ten games, on the analysing thread.
    std::function<void(const SolverTimes&)> onGamePlayed;
};

namespace BubbleBoardAnalyzer
{

inline constexpr int NUM_SOLUTIONS_TO_GENERATE = BubbleBoardAnalysis::NUM_SOLUTIONS;
inline constexpr int DEFAULT_MAX_SHOTS_IN_SOLUTION = 50;

/// Measures and plays the board without its floating bubbles; the result also becomes its cached analysis.
/// The limit is the good bot's. Null, and the board untouched, when it was stopped.
std::shared_ptr<BubbleBoardAnalysis> PerformAnalysis(BubbleBoard& board, int maxShotsForSolution,
                                                     const AnalysisOptions& options = {});
/// One game with the shots that the board deals.
BubbleBoardSolverData GetSolutionForBoard(const BubbleBoard& board, BubbleBoardSolver& solver,
                                          int maxShotsInSolution);
/// A failure leaves its reason in `BubbleBoardQuickAnalyzer::lastRejectionReason`.
bool DoesLevelPass(const BubbleBoard& board, const GeneratorExportParams& exportParams,
                   const BubbleBoardAnalysis& analysis);

/// 0 without coloured bubbles.
float GetAvgColorGroupSize(const BubbleBoard& board);
/// The share of the left half's cells that are filled or free like their mirror cells.
float GetVertSymmetryScore(const BubbleBoard& board);

} // namespace BubbleBoardAnalyzer

} // namespace vorpex
