/*
 * Keeps the score of a game as counts of bubbles and saved shots, and turns them into points only
 * when asked. A shot or a cleared board is first counted into an empty record, the delta, which is
 * then added to the running record or priced by itself. One table of counts drives adding,
 * subtracting and saving, so a new count needs a row there to take part in them. Prices and star
 * thresholds come from the shared scoring parameters.
 */
#include "game/session/BubbleScore.h"

#include "core/managers/Saved.h"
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
    // A pointer to member, so that one loop can reach the same count in two records, as in
    // `this->*stored.count += delta.*stored.count`.
    int BubbleScoreData::* count;
    // Only counts with this set change in AddDelta and SubtractDelta.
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

// A delta's level values are ignored: with 60 total bubbles here and a delta of 5 popped basic
// ones, the popped count grows by 5 and the total stays 60.
void BubbleScoreData::AddDelta(const BubbleScoreData& delta)
{
    for (const auto& stored : STORED_COUNTS)
        if (stored.isEarned)
            this->*stored.count += delta.*stored.count;
}

// Undoes AddDelta when given the same delta. Nothing stops a count at zero, so a delta that was
// never added can make it negative.
void BubbleScoreData::SubtractDelta(const BubbleScoreData& delta)
{
    for (const auto& stored : STORED_COUNTS)
        if (stored.isEarned)
            this->*stored.count -= delta.*stored.count;
}

void BubbleScoreData::ListSaved(Saved& save)
{
    constexpr int MOST_BUBBLES = 100'000; // more than a board holds, and their points still fit into an int
    for (const auto& stored : STORED_COUNTS) {
        int& count = this->*stored.count;
        // The three star overrides are points and may be any int. The other eight are numbers of
        // things and get the range from 0 to 100,000.
        if (!stored.isEarned && stored.count != &BubbleScoreData::totalBubblesForLevel)
            save.AnyInt(stored.key, count, count); // a number of points
        else
            save.InRange(stored.key, count, count, 0, MOST_BUBBLES);
    }
}

// The score.

BubbleScore::BubbleScore(std::shared_ptr<const BubbleScoringParameters> parameters)
    : scoringParameters(std::move(parameters))
{
}

void BubbleScore::SetupForNewGame(const BubbleBoard& board)
{
    currentScoreData.SetupForNewGame(board);
}

BubbleScoreData BubbleScore::UpdateScoreForShot(const BoardActionList& actions)
{
    // Counted into a record of its own, so that the caller gets this shot alone and not the
    // running total.
    const BubbleScoreData delta = GetScoreDataDeltasForShot(actions);
    currentScoreData.AddDelta(delta);
    return delta;
}

void BubbleScore::UpdateScoreForBoardClear(int bullets, const BubbleList& remainingBubbles)
{
    currentScoreData.AddDelta(GetScoreDataDeltasForBoardClear(bullets, remainingBubbles));
}

BubbleScoreData BubbleScore::GetScoreDataDeltasForShot(const BoardActionList& actions)
{
    BubbleScoreData delta;
    delta.CountShot(actions);
    return delta;
}

BubbleScoreData BubbleScore::GetScoreDataDeltasForBoardClear(int bullets, const BubbleList& remainingBubbles)
{
    BubbleScoreData delta;
    delta.CountBoardClear(bullets, remainingBubbles);
    return delta;
}

// Prices the shot without adding it to currentScoreData, so asking repeatedly changes nothing.
int BubbleScore::GetScoreValueDeltaForShot(const BoardActionList& actions) const
{
    return GetScoreDataDeltasForShot(actions).GetScoreValue(*scoringParameters);
}

int BubbleScore::GetScoreValueDeltaForBoardClear(int bullets, const BubbleList& remainingBubbles) const
{
    return GetScoreDataDeltasForBoardClear(bullets, remainingBubbles).GetScoreValue(*scoringParameters);
}

BubbleScore::StarThresholds BubbleScore::GetStarThresholds() const
{
    return currentScoreData.GetStarThresholds(*scoringParameters);
}

// Needs no game in progress: the caller supplies the bubble total and the overrides that the other
// overload takes from the current record.
BubbleScore::StarThresholds BubbleScore::GetStarThresholds(int totalBubbles, const BubbleScoringParameters& p,
                                                           StarThresholds overrides)
{
    return p.GetStarThresholds(totalBubbles, overrides);
}

int BubbleScore::GetStarCountForScore(int score) const
{
    return currentScoreData.GetStarCountForScore(score, *scoringParameters);
}

int BubbleScore::GetPointValueForPoppedBubble(const Bubble& bubble) const
{
    // The special test comes first, so a bubble that is both special and an obstacle would get the
    // special value. One that is neither counts as basic.
    if (bubble.IsSpecialBubble())
        return scoringParameters->specialBubblePoppedValue;
    return bubble.IsObstacleBubble() ? scoringParameters->obstacleBubblePoppedValue
                                     : scoringParameters->basicBubblePoppedValue;
}

int BubbleScore::GetPointValueForDroppedBubble(const Bubble& bubble) const
{
    // Tests in the same order as for popped bubbles, so that a bubble falls into the same class
    // either way.
    if (bubble.IsSpecialBubble())
        return scoringParameters->specialBubbleDroppedValue;
    return bubble.IsObstacleBubble() ? scoringParameters->obstacleBubbleDroppedValue
                                     : scoringParameters->basicBubbleDroppedValue;
}

void BubbleScore::LoadMyData(KESIStorageReader& reader)
{
    // Loading starts from a fresh record, so that no count of the game before can linger.
    currentScoreData.Reset();
    currentScoreData.LoadMyData(reader);
}

} // namespace vorpex
