/*
 * Runs phase lists on a board and turns a job and a seed into a finished level or nothing. An
 * attempt works under a seeded guard that lasts until the return, so the starting bullets draw
 * from the seed as well. The quick test comes before the analysis and the second test after it, as
 * that one needs the analysis result.
 */
#include "tools/generator/LevelGeneration.h"

#include "tools/analysis/BubbleBoardAnalyzer.h"
#include "tools/analysis/BubbleBoardQuickAnalyzer.h"
#include "tools/generator/GeneratorPhases.h"
#include "tools/generator/StartingBubbles.h"

#include <chrono>

namespace vorpex::LevelGeneration
{

std::optional<BubbleBoard> TryGenerateLevel(const GenerationJob& job, std::uint64_t seed,
                                            std::stop_token stopToken)
{
    const SeededGeneration seeded(job.parameters, seed);
    BubbleBoard board(job.numCols, job.shooterToBottomRowDist);
    board.shouldUseOriginalColors = job.shouldUseOriginalColors;
    RunPhases(board, job.parameters.phasesList, job.sourceName);
    if (!BubbleBoardQuickAnalyzer::DoesLevelPass(board, job.exportParams))
        return std::nullopt;
    const auto analysis = BubbleBoardAnalyzer::PerformAnalysis(board, job.exportParams.maxSolutionLength,
                                                               {job.scoringParameters, stopToken});
    if (!analysis || !BubbleBoardAnalyzer::DoesLevelPass(board, job.exportParams, *analysis))
        return std::nullopt;
    analysis->SetShotCountOf(board);
    StartingBubbles::SetStartingBubbles(board);
    return board;
}

void RunPhases(BubbleBoard& board, const PhaseList& phases, const std::string& sourceName)
{
    GeneratorPhases::Clear();
    board.ClearEntireBoard();
    board.generatorSegmentsUsed.clear();
    if (!sourceName.empty())
        board.generatorSegmentsUsed.insert(sourceName);
    for (const PhasePtr& phase : phases)
        phase->ExecuteOnBoard(board);
}

void RegenerateBoard(BubbleBoard& board, const PhaseList& phases, const std::string& sourceName)
{
    constexpr int MAX_RETRIES = 10;
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::milliseconds(250);
    RunPhases(board, phases, sourceName);
    // The emptiness check must come first, since back() on an empty list is undefined.
    if (phases.empty() || phases.back()->key == GeneratorPhases::CLEAR_BOARD_PHASE_KEY ||
        phases.back()->key == GeneratorPhases::STACK_PUSH_AND_CLEAR_PHASE_KEY)
        return;
    // The clock starts before the first run and is read between runs, so a first run of 300 ms
    // gets no retry, and a slow retry can end past the deadline.
    for (int retry = 0;
         retry < MAX_RETRIES && board.GetNumBubbles() == 0 && std::chrono::steady_clock::now() < deadline;
         ++retry)
        RunPhases(board, phases, sourceName);
}

} // namespace vorpex::LevelGeneration
