// Chooses the first two shots of a generated level, so that it opens with something to do.
#pragma once

#include "engine/bubbles/BulletColors.h"
#include "tools/analysis/BubbleBoardSolverScanner.h"

#include <array>

namespace vorpex
{

/// A match pops at once; a buried colour can be reached after the match; a lynchpin brings much down.
enum class StartBubblesSequence {
    Match_Match,
    Match_Buried,
    Match_LynchpinOrRandom,
    Buried_Match,
    LynchpinOrRandom_Match,
    Total,
};

namespace StartingBubbles
{

inline constexpr int NO_COLOR = -1;
using ColorScores = std::array<int, BulletColors::NUM_COLORS>;

/// Appends two starting bullets, in a sequence drawn at random.
void SetStartingBubbles(BubbleBoard& board);
void SetStartingBubbles(BubbleBoard& board, StartBubblesSequence sequence);

/// How much of each colour can be matched from the landing cells: each bubble beside one that belongs to a
/// group adds the group's size, and one for the shot.
ColorScores GetColorScoreForBoard(const BubbleBoard& board, const LandingPositions& landingPositions);
/// The colour with the highest score, the lowest of equals.
int GetBestColorCount(const ColorScores& colorScores);
/// The best of those that scored nothing before; NO_COLOR when none of them scores now.
int GetBestNewlyAvailableColorCount(const ColorScores& colorScoresBefore,
                                    const ColorScores& colorScoresAfter);
/// The first angle that lands beside the largest group of the colour in reach; 0 when none is.
float FindBestShotAngleForColor(const BubbleBoard& board, const LandingPositions& landingPositions,
                                int colorIndex);
/// NO_COLOR when no shot drops more than five bubbles.
int FindColorWithLargestDrop(const BubbleBoard& board, const LandingPositions& landingPositions);
/// Another colour of the board; 0 when it has none.
int GetRandomColor(const BubbleBoard& board, int colorToIgnore);

} // namespace StartingBubbles

} // namespace vorpex
