/*
 * Judges a level by letting two bots play it repeatedly and by measuring its layout.
 * PerformAnalysis strips a copy of the board, measures it, plays every game from that same
 * position and stores the result on the caller's board. DoesLevelPass then compares the averages
 * of such an analysis with the export limits. The two scores at the end depend on the board alone.
 */
#include "tools/analysis/BubbleBoardAnalyzer.h"

#include "engine/level/BoardEdits.h"
#include "tools/analysis/BubbleBoardQuickAnalyzer.h"
#include "tools/analysis/ColorGroups.h"
#include "tools/analysis/ScanningSolvers.h"

namespace vorpex::BubbleBoardAnalyzer
{

static void Measure(const BubbleBoard& board, BubbleBoardAnalysis& analysis)
{
    analysis.height = board.bubbleGrid.GetLowestRow();
    analysis.numColors = static_cast<int>(board.GetAllUniqueColorsOnBoard(false).size());
    analysis.avgColorGroupSize = GetAvgColorGroupSize(board);
    analysis.numConnectedBubbles = board.GetNumBubbles();
    // Rows count from 0 and alternate, beginning with a long one. Height 4 means five rows, 3 long
    // and 2 short; with 11 columns that is 3 * 11 + 2 * 10 = 53 cells, from which the bubbles are
    // taken.
    const int numLongRows = (analysis.height + 2) / 2;
    const int numShortRows = (analysis.height + 1) / 2;
    analysis.numEmptySpaces =
        numLongRows * board.numCols + numShortRows * (board.numCols - 1) - analysis.numConnectedBubbles;
}

std::shared_ptr<BubbleBoardAnalysis> PerformAnalysis(BubbleBoard& board, int maxShotsForSolution,
                                                     const AnalysisOptions& options)
{
    BubbleBoard connected = board.Clone();
    // Has to happen before Measure, which counts all bubbles it finds as connected. The caller's
    // board keeps its floating ones.
    RemoveDisconnectedBubbles(connected);
    const auto analysis = std::make_shared<BubbleBoardAnalysis>();
    Measure(connected, *analysis);
    analysis->maxShotsForOkaySolution = DEFAULT_MAX_SHOTS_IN_SOLUTION;
    analysis->maxShotsForGoodSolution = maxShotsForSolution;

    const auto play = [&](BubbleBoardSolverScanner&& solver, int maxShots) {
        solver.scoringParameters = options.scoringParameters;
        solver.stopToken = options.stopToken;
        // Runs on a fresh solver for each game, so the times reported below belong to this game
        // alone.
        BubbleBoardSolverData solution = GetSolutionForBoard(connected, solver, maxShots);
        if (options.onGamePlayed)
            options.onGamePlayed(solver.times);
        return solution;
    };
    for (int i = 0; i < NUM_SOLUTIONS_TO_GENERATE; ++i) {
        analysis->solverDataOkay[i] = play(BubbleBoardSolverOkay(), analysis->maxShotsForOkaySolution);
        analysis->solverDataGood[i] = play(BubbleBoardSolverBetter(), analysis->maxShotsForGoodSolution);
        // A stopped game comes back cut short and would distort the averages, so the whole
        // analysis is dropped. If the stop came during the first bot's game, the second bot's ends
        // before its first shot.
        if (options.stopToken.stop_requested())
            return nullptr;
    }
    board.cachedAnalysis = analysis;
    return analysis;
}

BubbleBoardSolverData GetSolutionForBoard(const BubbleBoard& board, BubbleBoardSolver& solver,
                                          int maxShotsInSolution)
{
    // The getter is a member function that the solver calls on its own copy of the board, so the
    // game in its present state deals the colours.
    return solver.GetSolutionForBoard(board, &BubbleBoard::GetNextBulletColor, maxShotsInSolution);
}

bool DoesLevelPass(const BubbleBoard&, const GeneratorExportParams& exportParams,
                   const BubbleBoardAnalysis& analysis)
{
    using BubbleBoardQuickAnalyzer::IsInRange;
    // Asked first, because NEVER_SOLVED is a marker and no length that a range could judge. The
    // checks below end at the first failure, whose reason is the one that remains.
    if (analysis.GetAverageGoodMoveCount() == BubbleBoardAnalysis::NEVER_SOLVED) {
        BubbleBoardQuickAnalyzer::LogRejectReason(
            Format("Throwing out level because the good bot never solved it in fewer than {0} shots",
                   analysis.maxShotsForGoodSolution));
        return false;
    }
    const GeneratorExportParams& p = exportParams;
    return IsInRange("avg solution length", analysis.GetAverageGoodMoveCount(), p.minSolutionLength,
                     p.maxSolutionLength) &&
           IsInRange("solution length skill ratio", analysis.GetSolutionLengthSkillScore(),
                     p.minSolutionLengthRatio, p.maxSolutionLengthRatio) &&
           IsInRange("pop vs. drop skill ratio", analysis.GetPoppedVsDroppedSkillScore(), p.minPopDropRatio,
                     p.maxPopDropRatio);
}

float GetAvgColorGroupSize(const BubbleBoard& board)
{
    const ColorGroups groups(board, 1);
    std::size_t numBubbles = 0;
    for (const BubbleList& group : groups.All())
        numBubbles += group.size();
    // Groups of 3, 1 and 2 bubbles give 6 / 3 = 2. Without groups this would divide zero by zero.
    return numBubbles == 0 ? 0 : static_cast<float>(numBubbles) / static_cast<float>(groups.All().size());
}

float GetVertSymmetryScore(const BubbleBoard& board)
{
    float numPairs = 0;
    float numEqual = 0;
    for (int row = 0; row <= board.bubbleGrid.GetLowestRow(); ++row) {
        // With 11 columns this visits 0 to 4, so the middle column of a long row is left out.
        for (RowCol cell(row, 0); cell.col < board.numCols / 2; ++cell.col) {
            ++numPairs;
            // Compares filled with free, not colours. If 8 of 10 pairs agree, the score is 0.8.
            if (board.HasBubbleAt(cell) == board.HasBubbleAt(MirrorCellOf(board, cell)))
                ++numEqual;
        }
    }
    // A board without pairs counts as fully symmetric.
    return numPairs == 0 ? 1 : numEqual / numPairs;
}

} // namespace vorpex::BubbleBoardAnalyzer
