// What a game scores: counts of bubbles and saved shots, and their value in points and stars.
#pragma once

#include "engine/Forward.h"
#include "platform/base/FieldList.h"

#include <array>

namespace vorpex
{

using StarThresholds = std::array<int, 3>;

/// Points for each bubble and shot.
struct ScoringValues {
    int basicBubblePoppedValue = 10; // also the base of the star thresholds
    int specialBubblePoppedValue = 10;
    int obstacleBubblePoppedValue = 10;
    int basicBubbleDroppedValue = 50;
    int specialBubbleDroppedValue = 100;
    int obstacleBubbleDroppedValue = 50;
    int savedBulletPointValue = 500;
    // For each bubble that the level starts with.
    int oneStarNumBubblesMultiplier = 6;
    int twoStarNumBubblesMultiplier = 6;
    int threeStarNumBubblesMultiplier = 6;

    /// An override below 1 leaves its threshold to the level's size.
    StarThresholds GetStarThresholds(int totalBubbles, StarThresholds overrides) const;

    void DescribeValues(auto& fields)
    {
        VORPEX_FIELDS(fields, basicBubblePoppedValue, specialBubblePoppedValue, obstacleBubblePoppedValue,
                      basicBubbleDroppedValue, specialBubbleDroppedValue, obstacleBubbleDroppedValue,
                      savedBulletPointValue, oneStarNumBubblesMultiplier, twoStarNumBubblesMultiplier,
                      threeStarNumBubblesMultiplier);
    }
};

struct ScoreCounts {
    int totalBubblesForLevel = 0;
    // The level's own thresholds; below 1 the scoring values decide.
    int starScore1Override = -1;
    int starScore2Override = -1;
    int starScore3Override = -1;
    int numSavedBullets = 0;
    int numPoppedBasicBubbles = 0;
    int numPoppedSpecialBubbles = 0;
    int numPoppedObstacleBubbles = 0;
    int numDroppedBasicBubbles = 0;
    int numDroppedSpecialBubbles = 0;
    int numDroppedObstacleBubbles = 0;

    /// Forgets all counts, and takes the level's size and thresholds.
    void SetupForNewGame(const BubbleBoard& board);
    void CountShot(const BoardActionList& actions);
    /// What is left on the board counts as dropped.
    void CountBoardClear(int savedBullets, const BubbleList& remainingBubbles);

    int totalNumPoppedBubbles() const
    {
        return numPoppedBasicBubbles + numPoppedSpecialBubbles + numPoppedObstacleBubbles;
    }
    int totalNumDroppedBubbles() const
    {
        return numDroppedBasicBubbles + numDroppedSpecialBubbles + numDroppedObstacleBubbles;
    }
    int totalNumPoppedOrDropped() const { return totalNumPoppedBubbles() + totalNumDroppedBubbles(); }

    int GetScoreValue(const ScoringValues& values) const;
    StarThresholds GetStarThresholds(const ScoringValues& values) const;
    int GetStarCountForScore(int score, const ScoringValues& values) const;
};

} // namespace vorpex
