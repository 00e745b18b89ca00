/*
 * Rejects a level by its shape alone, at the first test that fails. The tests leave their reason
 * through LogRejectReason in a string of the thread, where lastRejectionReason finds it, so levels
 * can be tested on several threads at once.
 */
#include "tools/analysis/BubbleBoardQuickAnalyzer.h"

#include "engine/level/BubbleBoard.h"
#include "tools/analysis/BubbleBoardAnalyzer.h"

namespace vorpex::BubbleBoardQuickAnalyzer
{

static thread_local std::string rejectionReason;

static bool HangsFromRoof(const BubbleBoard& board)
{
    if (board.bubbleGrid.GetAllDisconnectedEntries().empty())
        return true;
    LogRejectReason("Throwing out level because it has disconnected bubbles");
    return false;
}

static bool IsBalanced(const BubbleBoard& board)
{
    // Floats, so that an empty half gives an infinite ratio in the message instead of an integer
    // division by zero.
    float left = 0;
    float right = 0;
    board.ForEachBubble(
        [&](const BubblePtr& bubble) { ++(bubble->position.col < board.numCols / 2 ? left : right); });
    const auto [fewer, more] = std::minmax(left, right);
    // 5 against 20 bubbles pass, 5 against 21 do not. An empty board passes, as 0 <= 0.
    if (more <= fewer * MAXIMUM_LOPSIDEDNESS)
        return true;
    LogRejectReason(Format("Throwing out level because lopsidedness is too high: {0}", more / fewer));
    return false;
}

bool DoesLevelPass(const BubbleBoard& board, const GeneratorExportParams& exportParams)
{
    const GeneratorExportParams& p = exportParams;
    const int numColors = static_cast<int>(board.GetAllUniqueColorsOnBoard(false).size());
    // The order decides which reason is kept. Without colours the average group size is 0, which a
    // minimum would reject, so that test is skipped.
    return HangsFromRoof(board) &&
           IsInRange("num bubbles", board.GetNumBubbles(), p.minNumBubbles, p.maxNumBubbles) &&
           IsBalanced(board) &&
           IsInRange("height", board.bubbleGrid.GetLowestRow() + 1, p.minLevelHeight, p.maxLevelHeight) &&
           IsInRange("num colors", numColors, p.minNumColors, p.maxNumColors) &&
           (numColors == 0 ||
            IsInRange("avg. color group size", BubbleBoardAnalyzer::GetAvgColorGroupSize(board),
                      p.minAvgGroupSize, p.maxAvgGroupSize));
}

const std::string& lastRejectionReason()
{
    // A reference to the thread's own string: the next failure changes it, so copy it to keep it.
    return rejectionReason;
}

void LogRejectReason(std::string reason)
{
    rejectionReason = std::move(reason);
}

} // namespace vorpex::BubbleBoardQuickAnalyzer
