// The score of the level in play, as designers set it and as the save holds it.
#pragma once

#include "core/managers/KESIStorage.h"
#include "engine/actions/BoardAction.h"
#include "engine/level/Scoring.h"
#include "platform/scene/DataAsset.h"

#include <memory>

namespace vorpex
{

// Joins the engine's point values to a data asset, so that designers can set them as data.
class BubbleScoringParameters : public DataAsset, public ScoringValues
{
public:
    void Describe(FieldVisitor& fields) override;
};

// The engine's counts in a form that can be saved. The same type serves as a game's running record
// and as the delta of a single shot or board clear.
struct BubbleScoreData : ScoreCounts, KESISaveable {
    void Reset() { *this = BubbleScoreData(); }
    /// Saved shots, pops and drops; the level's own values stay.
    void AddDelta(const BubbleScoreData& delta);
    void SubtractDelta(const BubbleScoreData& delta);

    void ListSaved(Saved& save) override;
};

class BubbleScore : public KESISaveable
{
public:
    using StarThresholds = vorpex::StarThresholds;

    // The methods use this without a null check, so whoever replaces it or passes one to the
    // constructor must supply a real object. The default is a set with its built-in values.
    std::shared_ptr<const BubbleScoringParameters> scoringParameters =
        std::make_shared<BubbleScoringParameters>();
    BubbleScoreData currentScoreData;

    BubbleScore() = default;
    explicit BubbleScore(std::shared_ptr<const BubbleScoringParameters> parameters);

    // Worked out from the counts on each call and stored nowhere, so it can't drift from them, and
    // replaced parameters reprice the whole game.
    int currentTotalScore() const { return currentScoreData.GetScoreValue(*scoringParameters); }
    void SetupForNewGame(const BubbleBoard& board);
    /// Returns what the shot added.
    BubbleScoreData UpdateScoreForShot(const BoardActionList& actions);
    void UpdateScoreForBoardClear(int bullets, const BubbleList& remainingBubbles);

    // The static versions depend on their arguments alone and leave the running record untouched.
    static BubbleScoreData GetScoreDataDeltasForShot(const BoardActionList& actions);
    static BubbleScoreData GetScoreDataDeltasForBoardClear(int bullets, const BubbleList& remainingBubbles);
    int GetScoreValueDeltaForShot(const BoardActionList& actions) const;
    int GetScoreValueDeltaForBoardClear(int bullets, const BubbleList& remainingBubbles) const;

    StarThresholds GetStarThresholds() const;
    static StarThresholds GetStarThresholds(int totalBubbles, const BubbleScoringParameters& parameters,
                                            StarThresholds overrides);
    int GetStarCountForScore(int score) const;
    int GetCurrentStarCount() const { return GetStarCountForScore(currentTotalScore()); }

    /// What a bubble's score text shows.
    int GetPointValueForPoppedBubble(const Bubble& bubble) const;
    int GetPointValueForDroppedBubble(const Bubble& bubble) const;

    // Only the counts are saved, not the point values. A loaded game is therefore priced with the
    // parameters then in use.
    void SaveMyData(KESIStorageWriter& writer) override { currentScoreData.SaveMyData(writer); }
    void LoadMyData(KESIStorageReader& reader) override;
};

} // namespace vorpex
