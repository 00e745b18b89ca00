// A level's score: counts of bubbles and saved shots, turned into points on demand.
#pragma once

#include "core/managers/KESIStorage.h"
#include "engine/actions/BoardAction.h"
#include "platform/scene/DataAsset.h"

#include <array>
#include <memory>

namespace vorpex
{

/// Points for each bubble and shot.
class BubbleScoringParameters : public DataAsset
{
public:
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

    void Describe(FieldVisitor& fields) override;
};

struct BubbleScoreData : KESISaveable {
    int totalBubblesForLevel = 0;
    // The level's own thresholds; below 1 the scoring parameters decide.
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

    int totalNumPoppedBubbles() const
    {
        return numPoppedBasicBubbles + numPoppedSpecialBubbles + numPoppedObstacleBubbles;
    }
    int totalNumDroppedBubbles() const
    {
        return numDroppedBasicBubbles + numDroppedSpecialBubbles + numDroppedObstacleBubbles;
    }
    int totalNumPoppedOrDropped() const { return totalNumPoppedBubbles() + totalNumDroppedBubbles(); }
    int GetScoreValue(const BubbleScoringParameters& argParameters) const;

    void Reset() { *this = BubbleScoreData(); }
    /// Saved shots, pops and drops; the level's own values stay.
    void AddDelta(const BubbleScoreData& argDelta);
    void SubtractDelta(const BubbleScoreData& argDelta);

    void SaveMyData(KESIStorageWriter& argWriter) override;
    void LoadMyData(KESIStorageReader& argReader) override;
};

class BubbleScore : public KESISaveable
{
public:
    using StarThresholds = std::array<int, 3>;

    std::shared_ptr<const BubbleScoringParameters> scoringParameters =
        std::make_shared<BubbleScoringParameters>();
    BubbleScoreData currentScoreData;

    BubbleScore() = default;
    explicit BubbleScore(std::shared_ptr<const BubbleScoringParameters> argParameters);

    int currentTotalScore() const { return currentScoreData.GetScoreValue(*scoringParameters); }
    void SetupForNewGame(const BubbleBoard& argBoard);
    /// What the shot added.
    BubbleScoreData UpdateScoreForShot(const BoardActionList& argActions);
    void UpdateScoreForBoardClear(int argBullets, const BubbleList& argRemainingBubbles);

    static BubbleScoreData GetScoreDataDeltasForShot(const BoardActionList& argActions);
    static BubbleScoreData GetScoreDataDeltasForBoardClear(int argBullets,
                                                           const BubbleList& argRemainingBubbles);
    int GetScoreValueDeltaForShot(const BoardActionList& argActions) const;
    int GetScoreValueDeltaForBoardClear(int argBullets, const BubbleList& argRemainingBubbles) const;

    StarThresholds GetStarThresholds() const;
    static StarThresholds GetStarThresholds(int argTotalBubbles, const BubbleScoringParameters& argParameters,
                                            StarThresholds argOverrides);
    int GetStarCountForScore(int argScore) const;
    int GetCurrentStarCount() const { return GetStarCountForScore(currentTotalScore()); }

    /// What a bubble's score text shows.
    int GetPointValueForPoppedBubble(const Bubble& argBubble) const;
    int GetPointValueForDroppedBubble(const Bubble& argBubble) const;

    void SaveMyData(KESIStorageWriter& argWriter) override { currentScoreData.SaveMyData(argWriter); }
    void LoadMyData(KESIStorageReader& argReader) override;
};

} // namespace vorpex
