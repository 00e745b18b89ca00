/*
 * Turns what happens on the board into counts, and the counts into points and stars. A game starts
 * with SetupForNewGame, CountShot then adds the pops and drops of a shot, and CountBoardClear adds
 * the saved shots and leftover bubbles. The counts hold no points: the values are passed in when
 * the score or stars are asked for.
 */
#include "engine/level/Scoring.h"

#include "engine/actions/BoardActions.h"
#include "engine/level/BubbleBoard.h"

namespace vorpex
{

/// What lies over a bubble decides its kind.
static void CountByKind(const Bubble& bubble, int& specials, int& obstacles, int& basics)
{
    // The first match wins, so a bubble is counted once at most; one of no kind isn't counted at
    // all.
    if (bubble.IsSpecialBubble())
        ++specials;
    else if (bubble.IsObstacleBubble())
        ++obstacles;
    else if (bubble.IsBasicBubble())
        ++basics;
}

static void CountDropped(const Bubble& bubble, ScoreCounts& counts)
{
    CountByKind(bubble, counts.numDroppedSpecialBubbles, counts.numDroppedObstacleBubbles,
                counts.numDroppedBasicBubbles);
}

StarThresholds ScoringValues::GetStarThresholds(int totalBubbles, StarThresholds overrides) const
{
    // The halving drops the remainder. With the default values, 75 bubbles give 10 * 37 + 75 * 6 =
    // 820 for one star, and 75 * 16 = 1200 for both two and three.
    StarThresholds thresholds{basicBubblePoppedValue * (totalBubbles / 2) +
                                  totalBubbles * oneStarNumBubblesMultiplier,
                              totalBubbles * (basicBubblePoppedValue + twoStarNumBubblesMultiplier),
                              totalBubbles * (basicBubblePoppedValue + threeStarNumBubblesMultiplier)};
    for (std::size_t i = 0; i < thresholds.size(); ++i)
        if (overrides[i] >= 1)
            thresholds[i] = overrides[i];
    return thresholds;
}

// Assigns a whole new object: members not named here go back to their defaults, which sets all
// counts to 0.
void ScoreCounts::SetupForNewGame(const BubbleBoard& board)
{
    *this = {.totalBubblesForLevel = board.GetNumBubbles(),
             .starScore1Override = board.starScore1Override,
             .starScore2Override = board.starScore2Override,
             .starScore3Override = board.starScore3Override};
}

void ScoreCounts::CountShot(const BoardActionList& actions)
{
    for (const auto& pop : actions.GetAllOfType<BoardActionBubblePop>())
        CountByKind(*pop->bubble, numPoppedSpecialBubbles, numPoppedObstacleBubbles, numPoppedBasicBubbles);
    for (const auto& drop : actions.GetAllOfType<BoardActionBubbleDrop>())
        CountDropped(*drop->bubbleDropped, *this);
}

void ScoreCounts::CountBoardClear(int savedBullets, const BubbleList& remainingBubbles)
{
    numSavedBullets += savedBullets;
    for (const BubblePtr& bubble : remainingBubbles)
        CountDropped(*bubble, *this);
}

// With the default values, 2 saved shots, 3 popped basic bubbles and 1 dropped special one give
// 1000 + 30 + 100 = 1130.
int ScoreCounts::GetScoreValue(const ScoringValues& values) const
{
    return numSavedBullets * values.savedBulletPointValue +
           numPoppedBasicBubbles * values.basicBubblePoppedValue +
           numPoppedSpecialBubbles * values.specialBubblePoppedValue +
           numPoppedObstacleBubbles * values.obstacleBubblePoppedValue +
           numDroppedBasicBubbles * values.basicBubbleDroppedValue +
           numDroppedSpecialBubbles * values.specialBubbleDroppedValue +
           numDroppedObstacleBubbles * values.obstacleBubbleDroppedValue;
}

StarThresholds ScoreCounts::GetStarThresholds(const ScoringValues& values) const
{
    return values.GetStarThresholds(totalBubblesForLevel,
                                    {starScore1Override, starScore2Override, starScore3Override});
}

int ScoreCounts::GetStarCountForScore(int score, const ScoringValues& values) const
{
    const StarThresholds thresholds = GetStarThresholds(values);
    // Goes down from three stars, so the highest threshold reached decides. With thresholds 820,
    // 1200 and 1200, a score of 1200 earns three stars and 1199 earns one.
    for (int stars = 3; stars > 0; --stars)
        if (score >= thresholds[stars - 1])
            return stars;
    return 0;
}

} // namespace vorpex
