// The score of the level in play, as designers set it and as the save holds it.
#pragma once

#include "core/managers/KESIStorage.h"
#include "engine/actions/BoardAction.h"
#include "engine/level/Scoring.h"
#include "platform/scene/DataAsset.h"

#include <memory>

namespace vorpex
{

class BubbleScoringParameters : public DataAsset, public ScoringValues
{
public:
    void Describe(FieldVisitor& fields) override;
};

struct BubbleScoreData : ScoreCounts, KESISaveable {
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
    using StarThresholds = vorpex::StarThresholds;

    std::shared_ptr<const BubbleScoringParameters> scoringParameters =
        std::make_shared<BubbleScoringParameters>();
    BubbleScoreData currentScoreData;

    BubbleScore() = default;
    explicit BubbleScore(std::shared_ptr<const BubbleScoringParameters> argParameters);

    int currentTotalScore() const { return currentScoreData.GetScoreValue(*scoringParameters); }
    void SetupForNewGame(const BubbleBoard& argBoard);
    /// Returns what the shot added.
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
