#include "game/session/BubbleScore.h"

#include "engine/bubbles/Bubble.h"

namespace vorpex
{

VORPEX_DATA_ASSET(BubbleScoringParameters);

void BubbleScoringParameters::Describe(FieldVisitor& fields)
{
    DescribeValues(fields);
}

// The record.

/// Each count with its storage key, in storage order. The first four describe the level, the others are
/// earned in it.
constexpr struct {
    std::string_view key;
    int BubbleScoreData::*count;
    bool isEarned;
} STORED_COUNTS[] = {
    {"TotalBubblesForLevel", &BubbleScoreData::totalBubblesForLevel, false},
    {"starScore1Override", &BubbleScoreData::starScore1Override, false},
    {"starScore2Override", &BubbleScoreData::starScore2Override, false},
    {"starScore3Override", &BubbleScoreData::starScore3Override, false},
    {"NumSavedBullets", &BubbleScoreData::numSavedBullets, true},
    {"NumPoppedBasic", &BubbleScoreData::numPoppedBasicBubbles, true},
    {"NumPoppedSpecial", &BubbleScoreData::numPoppedSpecialBubbles, true},
    {"NumPoppedObstacle", &BubbleScoreData::numPoppedObstacleBubbles, true},
    {"NumDroppedBasic", &BubbleScoreData::numDroppedBasicBubbles, true},
    {"NumDroppedSpecial", &BubbleScoreData::numDroppedSpecialBubbles, true},
    {"NumDroppedObstacle", &BubbleScoreData::numDroppedObstacleBubbles, true},
};

void BubbleScoreData::AddDelta(const BubbleScoreData& argDelta)
{
    for (const auto& stored : STORED_COUNTS)
        if (stored.isEarned)
            this->*stored.count += argDelta.*stored.count;
}

void BubbleScoreData::SubtractDelta(const BubbleScoreData& argDelta)
{
    for (const auto& stored : STORED_COUNTS)
        if (stored.isEarned)
            this->*stored.count -= argDelta.*stored.count;
}

void BubbleScoreData::SaveMyData(KESIStorageWriter& argWriter)
{
    for (const auto& stored : STORED_COUNTS)
        argWriter.SetInt(stored.key, this->*stored.count);
}

void BubbleScoreData::LoadMyData(KESIStorageReader& argReader)
{
    constexpr int MOST_BUBBLES = 100'000; // more than a board holds, and their points still fit into an int
    for (const auto& stored : STORED_COUNTS) {
        int& count = this->*stored.count;
        const bool isThreshold = !stored.isEarned && stored.count != &BubbleScoreData::totalBubblesForLevel;
        count = isThreshold ? argReader.GetInt(stored.key, count) // any number will do
                            : argReader.GetIntInRange(stored.key, count, 0, MOST_BUBBLES);
    }
}

// The score.

BubbleScore::BubbleScore(std::shared_ptr<const BubbleScoringParameters> argParameters)
    : scoringParameters(std::move(argParameters))
{
}

void BubbleScore::SetupForNewGame(const BubbleBoard& argBoard)
{
    currentScoreData.SetupForNewGame(argBoard);
}

BubbleScoreData BubbleScore::UpdateScoreForShot(const BoardActionList& argActions)
{
    const BubbleScoreData delta = GetScoreDataDeltasForShot(argActions);
    currentScoreData.AddDelta(delta);
    return delta;
}

void BubbleScore::UpdateScoreForBoardClear(int argBullets, const BubbleList& argRemainingBubbles)
{
    currentScoreData.AddDelta(GetScoreDataDeltasForBoardClear(argBullets, argRemainingBubbles));
}

BubbleScoreData BubbleScore::GetScoreDataDeltasForShot(const BoardActionList& argActions)
{
    BubbleScoreData delta;
    delta.CountShot(argActions);
    return delta;
}

BubbleScoreData BubbleScore::GetScoreDataDeltasForBoardClear(int argBullets,
                                                             const BubbleList& argRemainingBubbles)
{
    BubbleScoreData delta;
    delta.CountBoardClear(argBullets, argRemainingBubbles);
    return delta;
}

int BubbleScore::GetScoreValueDeltaForShot(const BoardActionList& argActions) const
{
    return GetScoreDataDeltasForShot(argActions).GetScoreValue(*scoringParameters);
}

int BubbleScore::GetScoreValueDeltaForBoardClear(int argBullets, const BubbleList& argRemainingBubbles) const
{
    return GetScoreDataDeltasForBoardClear(argBullets, argRemainingBubbles).GetScoreValue(*scoringParameters);
}

BubbleScore::StarThresholds BubbleScore::GetStarThresholds() const
{
    return currentScoreData.GetStarThresholds(*scoringParameters);
}

BubbleScore::StarThresholds BubbleScore::GetStarThresholds(int argTotalBubbles,
                                                           const BubbleScoringParameters& p,
                                                           StarThresholds argOverrides)
{
    return p.GetStarThresholds(argTotalBubbles, argOverrides);
}

int BubbleScore::GetStarCountForScore(int argScore) const
{
    return currentScoreData.GetStarCountForScore(argScore, *scoringParameters);
}

int BubbleScore::GetPointValueForPoppedBubble(const Bubble& argBubble) const
{
    if (argBubble.IsSpecialBubble())
        return scoringParameters->specialBubblePoppedValue;
    return argBubble.IsObstacleBubble() ? scoringParameters->obstacleBubblePoppedValue
                                        : scoringParameters->basicBubblePoppedValue;
}

int BubbleScore::GetPointValueForDroppedBubble(const Bubble& argBubble) const
{
    if (argBubble.IsSpecialBubble())
        return scoringParameters->specialBubbleDroppedValue;
    return argBubble.IsObstacleBubble() ? scoringParameters->obstacleBubbleDroppedValue
                                        : scoringParameters->basicBubbleDroppedValue;
}

void BubbleScore::LoadMyData(KESIStorageReader& argReader)
{
    currentScoreData.Reset();
    currentScoreData.LoadMyData(argReader);
}

} // namespace vorpex
