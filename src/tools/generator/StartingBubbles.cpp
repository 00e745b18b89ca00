/*
 * Picks the colours of two starting bullets by trying out shots, then appends them to the board.
 * One scan finds the landing cells, these are scored by colour, and the sequence decides how a
 * pair is built from them: two matches, a match and a colour that its pop uncovers, or a match and
 * a colour that drops many bubbles. Trial shots are fired at copies, never at the board itself.
 * The match comes first in each pair until the last step, which may swap the two.
 */
#include "tools/generator/StartingBubbles.h"

#include "engine/RandomPicks.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"
#include "tools/analysis/ColorGroups.h"

namespace vorpex::StartingBubbles
{
namespace
{

constexpr int NUM_ANGLE_STEPS = 30;
// Two on the board and the shot make three.
constexpr int MIN_MATCHABLE_GROUP_SIZE = 2;
constexpr int MIN_LYNCHPIN_DROP = 6;

using ColorPair = std::pair<int, int>;

/// Calls `visit(landing, color, groupSize)` for each bubble beside a landing cell that a shot would pop.
template <class Visit>
void ForEachMatchableNeighbor(const BubbleBoard& board, const LandingPositions& landings, Visit&& visit)
{
    const ColorGroups groups(board, MIN_MATCHABLE_GROUP_SIZE);
    for (const LandingPosition& landing : landings)
        for (const RowCol cell : landing.cell.GetAllNeighbors())
            if (const int size = groups.SizeAt(cell); size > 0)
                visit(landing, board.GetBubbleAt(cell)->AsBasic()->colorIndex, size);
}

const BoardActionList& Shoot(BubbleBoard& board, int color, float angle)
{
    return board.ExecuteBoardAction(
        std::make_shared<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleBasic>(color), angle),
        MoveMode::Fire);
}

int BestColorExcept(ColorScores scores, int color)
{
    // Works on a copy, so the caller's scores stay whole. When no other colour scored, all are 0
    // and the answer is colour 0.
    scores[color] = 0;
    return GetBestColorCount(scores);
}

ColorPair MatchAndMatch(const ColorScores& scores)
{
    const int match = GetBestColorCount(scores);
    return {match, BestColorExcept(scores, match)};
}

ColorPair MatchAndBuried(const BubbleBoard& board, const LandingPositions& landings,
                         const ColorScores& scores)
{
    const int match = GetBestColorCount(scores);
    BubbleBoard after = board.Clone();
    // Fires at the largest group in reach, then scans the copy again, because the pop changes
    // where shots can land.
    Shoot(after, match, FindBestShotAngleForColor(board, landings, match));
    const ColorScores scoresAfter = GetColorScoreForBoard(
        after, BubbleBoardSolverScanner::FindAllLandingPositionsOnBoard(after, NUM_ANGLE_STEPS));
    const int buried = GetBestNewlyAvailableColorCount(scores, scoresAfter);
    // When the shot uncovers no new colour, the second-best match takes its place.
    return {match, buried == NO_COLOR ? BestColorExcept(scores, match) : buried};
}

ColorPair MatchAndLynchpin(const BubbleBoard& board, const LandingPositions& landings,
                           const ColorScores& scores)
{
    // The lynchpin goes second and is left out of the choice of the match, which uses the scores
    // from before any shot.
    if (const int lynchpin = FindColorWithLargestDrop(board, landings); lynchpin != NO_COLOR)
        return {BestColorExcept(scores, lynchpin), lynchpin};
    const int match = GetBestColorCount(scores);
    return {match, GetRandomColor(board, match)};
}

/// The match first.
ColorPair ChooseColors(BubbleBoard& board, StartBubblesSequence sequence)
{
    using enum StartBubblesSequence;
    const auto landings = BubbleBoardSolverScanner::FindAllLandingPositionsOnBoard(board, NUM_ANGLE_STEPS);
    const ColorScores scores = GetColorScoreForBoard(board, landings);
    if (sequence == Match_Buried || sequence == Buried_Match)
        return MatchAndBuried(board, landings, scores);
    if (sequence == Match_LynchpinOrRandom || sequence == LynchpinOrRandom_Match)
        return MatchAndLynchpin(board, landings, scores);
    return MatchAndMatch(scores);
}

} // namespace

void SetStartingBubbles(BubbleBoard& board)
{
    // Drawn from this thread's random source, so under a SeededGeneration the seed settles the
    // sequence.
    const int drawn = EngineHost::Current().random.Range(0, static_cast<int>(StartBubblesSequence::Total));
    SetStartingBubbles(board, static_cast<StartBubblesSequence>(drawn));
}

void SetStartingBubbles(BubbleBoard& board, StartBubblesSequence sequence)
{
    using enum StartBubblesSequence;
    auto [first, second] = ChooseColors(board, sequence);
    // The order is turned only for a board without bullets; when some are there already, the pair
    // is appended match first.
    if ((sequence == Buried_Match || sequence == LynchpinOrRandom_Match) && board.startingBullets.empty())
        std::swap(first, second);
    for (const int color : {first, second})
        board.startingBullets.push_back(std::make_shared<BulletBubbleBasic>(color));
}

ColorScores GetColorScoreForBoard(const BubbleBoard& board, const LandingPositions& landingPositions)
{
    ColorScores scores{};
    ForEachMatchableNeighbor(board, landingPositions, [&](const LandingPosition&, int color, int groupSize) {
        // Counts each touching bubble, not each group: a landing cell beside two bubbles of a
        // group of 3 adds 4 twice, so 8. Groups within reach of many angles gain in the same way.
        scores.at(color) += groupSize + 1;
    });
    return scores;
}

int GetBestColorCount(const ColorScores& colorScores)
{
    return static_cast<int>(std::ranges::max_element(colorScores) - colorScores.begin());
}

int GetBestNewlyAvailableColorCount(const ColorScores& colorScoresBefore, const ColorScores& colorScoresAfter)
{
    ColorScores newScores{};
    // Colours that could be matched before stay at 0. With 5, 0, 0 before and 9, 4, 7 after, and 0
    // for the rest, the new scores start 0, 4, 7 and colour 2 wins.
    for (std::size_t color = 0; color < newScores.size(); ++color)
        if (colorScoresBefore[color] == 0)
            newScores[color] = colorScoresAfter[color];
    const int best = GetBestColorCount(newScores);
    // GetBestColorCount answers 0 when nothing scores, so the score itself must tell colour 0 from
    // no colour.
    return newScores[best] > 0 ? best : NO_COLOR;
}

float FindBestShotAngleForColor(const BubbleBoard& board, const LandingPositions& landingPositions,
                                int colorIndex)
{
    float bestAngle = 0;
    int largestSize = 0;
    ForEachMatchableNeighbor(board, landingPositions,
                             [&](const LandingPosition& landing, int color, int size) {
                                 if (color == colorIndex && size > largestSize) {
                                     largestSize = size;
                                     bestAngle = landing.angle;
                                 }
                             });
    return bestAngle;
}

int FindColorWithLargestDrop(const BubbleBoard& board, const LandingPositions& landingPositions)
{
    int bestColor = NO_COLOR;
    // One less than the minimum, because the test below is strict: a drop of 5 is refused and 6
    // accepted. Of equal drops the first one found stays.
    int largestDrop = MIN_LYNCHPIN_DROP - 1;
    const std::vector<int> colors = board.GetAllUniqueColorsOnBoard(false);
    BubbleBoard scratch;
    for (const LandingPosition& landing : landingPositions) {
        for (const int color : colors) {
            // Each trial needs the untouched board again, as the shot before it changed the copy.
            // The cost is one simulated shot for each pair of landing and colour: 20 landings and
            // 5 colours take 100.
            board.CloneInto(scratch);
            const int drop = Shoot(scratch, color, landing.angle).GetNumOfType<BoardActionBubbleDrop>();
            if (drop > largestDrop) {
                largestDrop = drop;
                bestColor = color;
            }
        }
    }
    return bestColor;
}

int GetRandomColor(const BubbleBoard& board, int colorToIgnore)
{
    std::vector<int> colors = board.GetAllUniqueColorsOnBoard(false);
    // Erasing before the draw means that one draw is enough. A colour that the board lacks erases
    // nothing.
    std::erase(colors, colorToIgnore);
    return SelectRandom(colors);
}

} // namespace vorpex::StartingBubbles
