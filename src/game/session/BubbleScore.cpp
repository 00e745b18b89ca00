#include "game/session/BubbleScore.h"

#include "engine/actions/BoardActions.h"
#include "engine/level/BubbleBoard.h"

namespace vorpex
{

VORPEX_DATA_ASSET(BubbleScoringParameters);

void BubbleScoringParameters::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, basicBubblePoppedValue, specialBubblePoppedValue, obstacleBubblePoppedValue,
                  basicBubbleDroppedValue, specialBubbleDroppedValue, obstacleBubbleDroppedValue,
                  savedBulletPointValue, oneStarNumBubblesMultiplier, twoStarNumBubblesMultiplier,
                  threeStarNumBubblesMultiplier);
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

int BubbleScoreData::GetScoreValue(const BubbleScoringParameters& p) const
{
    return numSavedBullets * p.savedBulletPointValue + numPoppedBasicBubbles * p.basicBubblePoppedValue +
           numPoppedSpecialBubbles * p.specialBubblePoppedValue +
           numPoppedObstacleBubbles * p.obstacleBubblePoppedValue +
           numDroppedBasicBubbles * p.basicBubbleDroppedValue +
           numDroppedSpecialBubbles * p.specialBubbleDroppedValue +
           numDroppedObstacleBubbles * p.obstacleBubbleDroppedValue;
}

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
    currentScoreData.Reset();
    currentScoreData.totalBubblesForLevel = argBoard.GetNumBubbles();
    currentScoreData.starScore1Override = argBoard.starScore1Override;
    currentScoreData.starScore2Override = argBoard.starScore2Override;
    currentScoreData.starScore3Override = argBoard.starScore3Override;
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

/// What lies over a bubble decides its kind.
static void Count(const Bubble& bubble, int& specials, int& obstacles, int& basics)
{
    if (bubble.IsSpecialBubble())
        ++specials;
    else if (bubble.IsObstacleBubble())
        ++obstacles;
    else if (bubble.IsBasicBubble())
        ++basics;
}

static void CountDropped(const Bubble& bubble, BubbleScoreData& data)
{
    Count(bubble, data.numDroppedSpecialBubbles, data.numDroppedObstacleBubbles, data.numDroppedBasicBubbles);
}

BubbleScoreData BubbleScore::GetScoreDataDeltasForShot(const BoardActionList& argActions)
{
    BubbleScoreData delta;
    for (const auto& pop : argActions.GetAllOfType<BoardActionBubblePop>())
        Count(*pop->bubble, delta.numPoppedSpecialBubbles, delta.numPoppedObstacleBubbles,
              delta.numPoppedBasicBubbles);
    for (const auto& drop : argActions.GetAllOfType<BoardActionBubbleDrop>())
        CountDropped(*drop->bubbleDropped, delta);
    return delta;
}

BubbleScoreData BubbleScore::GetScoreDataDeltasForBoardClear(int argBullets,
                                                             const BubbleList& argRemainingBubbles)
{
    BubbleScoreData delta;
    delta.numSavedBullets = argBullets;
    for (const BubblePtr& bubble : argRemainingBubbles)
        CountDropped(*bubble, delta);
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
    return GetStarThresholds(currentScoreData.totalBubblesForLevel, *scoringParameters,
                             {currentScoreData.starScore1Override, currentScoreData.starScore2Override,
                              currentScoreData.starScore3Override});
}

BubbleScore::StarThresholds BubbleScore::GetStarThresholds(int argTotalBubbles,
                                                           const BubbleScoringParameters& p,
                                                           StarThresholds argOverrides)
{
    StarThresholds thresholds{p.basicBubblePoppedValue * (argTotalBubbles / 2) +
                                  argTotalBubbles * p.oneStarNumBubblesMultiplier,
                              argTotalBubbles * (p.basicBubblePoppedValue + p.twoStarNumBubblesMultiplier),
                              argTotalBubbles * (p.basicBubblePoppedValue + p.threeStarNumBubblesMultiplier)};
    for (std::size_t i = 0; i < thresholds.size(); ++i)
        if (argOverrides[i] >= 1)
            thresholds[i] = argOverrides[i];
    return thresholds;
}

int BubbleScore::GetStarCountForScore(int argScore) const
{
    const StarThresholds thresholds = GetStarThresholds();
    for (int stars = 3; stars > 0; --stars)
        if (argScore >= thresholds[stars - 1])
            return stars;
    return 0;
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
