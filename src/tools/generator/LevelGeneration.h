// From a phase list to a board, and from there to a level that is fit to keep.
#pragma once

#include "engine/level/BubbleBoard.h"
#include "engine/level/Scoring.h"
#include "tools/analysis/GeneratorExportParams.h"
#include "tools/generator/GeneratorParams.h"

#include <optional>
#include <stop_token>

namespace vorpex
{

/// All that a generated level depends on, beside its seed and the files that its phases name.
struct GenerationJob {
    GeneratorParams parameters;
    GeneratorExportParams exportParams;
    ScoringValues scoringParameters;
    int numCols = BubbleBoard::DEFAULT_NUM_COLS;
    float shooterToBottomRowDist = 6;
    bool shouldUseOriginalColors = false;
    /// The name of the file that the parameters come from; may be empty. Levels note it as a used segment.
    std::string sourceName;
};

namespace LevelGeneration
{

/// One attempt: runs the phases, then both tests. A level that passes has its analysis, its number of shots
/// and two starting bullets. Otherwise `BubbleBoardQuickAnalyzer::lastRejectionReason` tells why not.
/// The same job and seed give the same answer on any thread, and leave the thread's state as it was.
std::optional<BubbleBoard> TryGenerateLevel(const GenerationJob& job, std::uint64_t seed,
                                            std::stop_token stopToken = {});

// These two go on from this thread's state, and work with its parameters in force.

/// Empties the level stack, the board and its used segments, and runs the phases.
void RunPhases(BubbleBoard& board, const PhaseList& phases, const std::string& sourceName = {});
/// The same, but an empty outcome gets up to ten more tries within 250 ms, unless the last phase means to
/// leave the board empty.
void RegenerateBoard(BubbleBoard& board, const PhaseList& phases, const std::string& sourceName = {});

} // namespace LevelGeneration

} // namespace vorpex
