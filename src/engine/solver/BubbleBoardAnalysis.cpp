/*
 * Turns the recorded games of two bots into difficulty figures, and stores and reloads those games
 * with the level's measures. The getters compute from the two solution lists at each call and
 * cache nothing, so a changed list or shot limit shows up at once. Comparisons match games by
 * index and go only as far as the shorter list. List sums run in 64 bits and per-shot totals
 * saturate, since loaded records may hold extreme numbers.
 */
#include "engine/solver/BubbleBoardAnalysis.h"

#include "engine/level/BubbleBoard.h"
#include "engine/records/RecordValues.h"
#include "engine/records/SaveLoadKeys.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"

#include <numeric>

namespace vorpex
{
namespace
{

using Solutions = std::vector<BubbleBoardSolverData>;

// Gives 0 for a count of 0, which lets callers average empty lists without a check of their own.
float MeanOf(double sum, std::size_t count)
{
    return count == 0 ? 0 : static_cast<float>(sum) / static_cast<float>(count);
}

/// A stored analysis may hold any numbers.
int SaturatedSum(int a, int b)
{
    using Limits = std::numeric_limits<int>;
    // Adding in 64 bits keeps the sum exact until it is clamped: the largest int plus 1 stays the
    // largest int.
    return static_cast<int>(std::clamp<std::int64_t>(std::int64_t(a) + b, Limits::min(), Limits::max()));
}

// The dropped list may be shorter than the popped one; shots past its end count as 0.
int DroppedBy(const BubbleBoardSolverData& solution, std::size_t shot)
{
    return shot < solution.bubblesDroppedPerMove.size() ? solution.bubblesDroppedPerMove[shot] : 0;
}

// The popped list sets the length, and dropped numbers beyond it are ignored. Popped {3, 0} with
// dropped {2} gives {5, 0}.
std::vector<int> ClearedPerShot(const BubbleBoardSolverData& solution)
{
    std::vector<int> cleared = solution.bubblesPoppedPerMove;
    for (std::size_t shot = 0; shot < cleared.size(); ++shot)
        cleared[shot] = SaturatedSum(cleared[shot], DroppedBy(solution, shot));
    return cleared;
}

/// A game that was given up is as lost as one that ran out of shots.
int ShotsUsed(const BubbleBoardSolverData& solution, int shotLimit)
{
    return solution.wasGivenUp ? shotLimit : solution.GetLength();
}

int AverageMoveCount(const Solutions& solutions, int shotLimit)
{
    double shots = 0;
    std::size_t numSolved = 0;
    for (const BubbleBoardSolverData& solution : solutions) {
        // Strictly below: with a limit of 30, games of 20, 24 and 30 shots average 22, since the
        // last one is taken as lost. A given-up game reports the limit itself and so fails here
        // too, however short it was.
        if (ShotsUsed(solution, shotLimit) < shotLimit) {
            shots += solution.GetLength();
            ++numSolved;
        }
    }
    return numSolved == 0 ? BubbleBoardAnalysis::NEVER_SOLVED : RoundToInt(MeanOf(shots, numSolved));
}

std::string MoveCountText(int averageNumMoves)
{
    return averageNumMoves == BubbleBoardAnalysis::NEVER_SOLVED ? "unsolved"
                                                                : std::to_string(averageNumMoves);
}

// Taking the smaller size keeps the index loops and the calls of first() inside both lists.
std::size_t NumPairs(const BubbleBoardAnalysis& analysis)
{
    return std::min(analysis.solverDataGood.size(), analysis.solverDataOkay.size());
}

// Pools the games before dividing, so a game with many cleared bubbles weighs more than one with
// few. The floating-point division lets a dropped total of 0 through as infinity or, with nothing
// popped either, as NaN.
float PoppedPerDropped(std::span<const BubbleBoardSolverData> solutions)
{
    std::int64_t popped = 0;
    std::int64_t dropped = 0;
    for (const BubbleBoardSolverData& solution : solutions) {
        popped += BubbleBoardAnalysis::CalcListSum(solution.bubblesPoppedPerMove);
        dropped += BubbleBoardAnalysis::CalcListSum(solution.bubblesDroppedPerMove);
    }
    return static_cast<float>(popped) / static_cast<float>(dropped);
}

BubbleBoardAnalysis::MinMaxAvg<float> MinMaxAvgOf(const Solutions& solutions,
                                                  int BubbleBoardSolverData::* figure)
{
    // Taking the minimum and maximum needs at least one value, so an empty list gets zeros.
    if (solutions.empty())
        return {};
    std::vector<int> values;
    for (const BubbleBoardSolverData& solution : solutions)
        values.push_back(solution.*figure);
    return {std::ranges::min(values), std::ranges::max(values),
            MeanOf(static_cast<double>(BubbleBoardAnalysis::CalcListSum(values)), values.size())};
}

JsonArray ToRecords(const Solutions& solutions)
{
    JsonArray records;
    for (const BubbleBoardSolverData& solution : solutions)
        records.emplace_back(SaveData(solution));
    return records;
}

Solutions ToSolutions(const Json& records)
{
    Solutions solutions;
    if (!records.AsArray())
        return solutions;
    // The entry is added before the record is looked at, so a record that isn't an object still
    // leaves a default game. That keeps later games at their index, by which the two bots are
    // paired.
    for (const Json& record : *records.AsArray())
        if (BubbleBoardSolverData& solution = solutions.emplace_back(); record.AsObject())
            solution.LoadData(*record.AsObject());
    return solutions;
}

} // namespace

// Cleared counts of {12, 3, 10} give a maximum of 12, two big moments and an average of 25 / 3,
// rounded to 8.
BubbleBoardAnalysis::BubblesClearedInfo::BubblesClearedInfo(const BubbleBoardSolverData& solution)
{
    const std::vector<int> clearedPerShot = ClearedPerShot(solution);
    // The call of back() below needs at least one shot. A game without numbers per shot keeps the
    // zeros.
    if (clearedPerShot.empty())
        return;
    for (const int cleared : clearedPerShot) {
        maxCleared = std::max(maxCleared, cleared);
        bigMoments += cleared >= MIN_BUBBLES_CLEARED_FOR_BIG_MOMENT;
    }
    numPopped = solution.bubblesPoppedPerMove.back();
    numDropped = DroppedBy(solution, clearedPerShot.size() - 1);
    // nearbyint follows the current rounding mode, by default half to even, so 2.5 becomes 2.
    clearedPerShotAvg =
        std::nearbyint(MeanOf(static_cast<double>(CalcListSum(clearedPerShot)), clearedPerShot.size()));
}

// Adds up even the maxima, so the fields are plain totals until AvgData divides them. Maxima of 12
// and 8 become 20 and then 10.
void BubbleBoardAnalysis::BubblesClearedInfo::AddData(const BubblesClearedInfo& info)
{
    clearedPerShotAvg += info.clearedPerShotAvg;
    maxCleared = SaturatedSum(maxCleared, info.maxCleared);
    bigMoments = SaturatedSum(bigMoments, info.bigMoments);
    numPopped = SaturatedSum(numPopped, info.numPopped);
    numDropped = SaturatedSum(numDropped, info.numDropped);
}

void BubbleBoardAnalysis::BubblesClearedInfo::AvgData(int count)
{
    clearedPerShotAvg = MeanOf(clearedPerShotAvg, count);
    for (int* sum : {&maxCleared, &bigMoments, &numPopped, &numDropped})
        *sum = RoundToInt(MeanOf(*sum, count));
}

int BubbleBoardAnalysis::GetAverageGoodMoveCount() const
{
    return AverageMoveCount(solverDataGood, maxShotsForGoodSolution);
}

int BubbleBoardAnalysis::GetAverageOkayMoveCount() const
{
    return AverageMoveCount(solverDataOkay, maxShotsForOkaySolution);
}

int BubbleBoardAnalysis::GetAverageMoveCount() const
{
    const int good = GetAverageGoodMoveCount();
    const int okay = GetAverageOkayMoveCount();
    // The sentinel must be ruled out before adding, as the largest int plus a shot count would
    // overflow.
    return good == NEVER_SOLVED || okay == NEVER_SOLVED ? NEVER_SOLVED : RoundToInt((good + okay) * 0.5);
}

void BubbleBoardAnalysis::SetShotCountOf(BubbleBoard& board) const
{
    if (const int shots = GetAverageGoodMoveCount(); shots != NEVER_SOLVED)
        board.totalBulletsAllowed = shots;
}

// Averages the saved share over the pairs: 20 okay shots against 15 good ones save 0.25. The share
// is negative where the good bot needs more shots, and a given-up game enters with its bot's full
// limit.
float BubbleBoardAnalysis::GetSolutionLengthSkillScore() const
{
    float savedShares = 0;
    for (std::size_t i = 0; i < NumPairs(*this); ++i) {
        const auto okay = static_cast<float>(ShotsUsed(solverDataOkay[i], maxShotsForOkaySolution));
        const auto good = static_cast<float>(ShotsUsed(solverDataGood[i], maxShotsForGoodSolution));
        // A pair without okay shots adds nothing but still counts in the divisor, so it pulls the
        // mean towards 0.
        if (okay > 0)
            savedShares += (okay - good) / okay;
    }
    return MeanOf(savedShares, NumPairs(*this));
}

float BubbleBoardAnalysis::GetPoppedVsDroppedSkillScore() const
{
    const float okay = PoppedPerDropped(std::span(solverDataOkay).first(NumPairs(*this)));
    const float good = PoppedPerDropped(std::span(solverDataGood).first(NumPairs(*this)));
    // With 3 popped per dropped for the okay bot and 1 for the good one this is 6 / 4 - 1 = 0.5,
    // and equal positive ratios give 0. A good bot that popped but never dropped has an infinite
    // ratio, which gives -1 against a finite okay one.
    return 2 * okay / (okay + good) - 1;
}

BubbleBoardAnalysis::MinMaxAvg<int> BubbleBoardAnalysis::GetMinMaxAvgTotalScore() const
{
    const auto scores = MinMaxAvgOf(solverDataGood, &BubbleBoardSolverData::totalScore);
    return {scores.min, scores.max, RoundToInt(scores.average)};
}

BubbleBoardAnalysis::MinMaxAvg<float> BubbleBoardAnalysis::GetMinMaxAvgStarsEarned() const
{
    return MinMaxAvgOf(solverDataGood, &BubbleBoardSolverData::starsEarned);
}

BubbleBoardAnalysis::BubblesClearedInfo BubbleBoardAnalysis::GetAveragedBubblesClearedInfo() const
{
    BubblesClearedInfo info;
    for (std::size_t i = 0; i < NumPairs(*this); ++i) {
        info.AddData(BubblesClearedInfo(solverDataGood[i]));
        info.AddData(BubblesClearedInfo(solverDataOkay[i]));
    }
    // Each pair added two games, hence the doubled count. Without pairs it is 0, and the figures
    // stay 0.
    info.AvgData(2 * static_cast<int>(NumPairs(*this)));
    return info;
}

std::vector<float> BubbleBoardAnalysis::GetBubblesClearedGraph() const
{
    std::vector<float> bars;
    if (solverDataGood.empty())
        return bars;
    const int most = BubblesClearedInfo(solverDataGood.front()).maxCleared;
    // The check for a positive number also protects the division: when a shot cleared something,
    // the maximum is at least as large. Cleared counts of {5, 0, 10} give bars of 0.5, 0 and 1.
    for (const int cleared : ClearedPerShot(solverDataGood.front()))
        bars.push_back(cleared > 0 ? static_cast<float>(cleared) / static_cast<float>(most) : 0);
    return bars;
}

std::int64_t BubbleBoardAnalysis::CalcListSum(const std::vector<int>& list)
{
    // The type of the start value sets the type of the sum; a plain 0 would add in int and could
    // overflow.
    return std::accumulate(list.begin(), list.end(), std::int64_t(0));
}

std::string BubbleBoardAnalysis::ToString() const
{
    // Score and stars come from the good bot's games alone, the cleared figures from the pairs of
    // both bots. The maximum and the big moments printed below are therefore means per game.
    const auto scores = GetMinMaxAvgTotalScore();
    const auto stars = GetMinMaxAvgStarsEarned();
    const BubblesClearedInfo cleared = GetAveragedBubblesClearedInfo();
    std::string text = "Board Analysis:\n\n";
    text += Format(" Num Bubbles: {0}\n", numConnectedBubbles);
    text += Format(" Num Empty Spaces: {0}\n", numEmptySpaces);
    text += Format(" Height: {0}\n", height);
    text += Format(" Num Colors: {0}\n", numColors);
    text += Format(" Avg Color Group Size: {0}\n\n", avgColorGroupSize);
    text += Format(" Min,Max,Avg Total Score: {0}, {1}, {2}\n", scores.min, scores.max, scores.average);
    text += Format(" Min,Max,Avg Stars Earned: {0}, {1}, {2}\n", stars.min, stars.max, stars.average);
    text += Format(" Avg Solution Moves Good Bot: {0}\n", MoveCountText(GetAverageGoodMoveCount()));
    text += Format(" Avg Solution Moves Okay Bot: {0}\n", MoveCountText(GetAverageOkayMoveCount()));
    text += Format(" Avg Cleared per Shot: {0}\n", cleared.clearedPerShotAvg);
    text += Format(" Max Cleared per Shot: {0}\n", cleared.maxCleared);
    text += Format(" Num Big Moments: {0}\n", cleared.bigMoments);
    text += Format(" Popped/Dropped Skill Score: {0:F3}\n", GetPoppedVsDroppedSkillScore());
    text += Format(" Solution Length Skill Score: {0:F3}\n", GetSolutionLengthSkillScore());
    return text;
}

void BubbleBoardAnalysis::SaveData(JsonObject& dictionary) const
{
    dictionary[SaveLoadKeys::NUM_CONNECTED_BUBBLES] = numConnectedBubbles;
    dictionary[SaveLoadKeys::NUM_EMPTY_SPACES] = numEmptySpaces;
    dictionary[SaveLoadKeys::HEIGHT] = height;
    dictionary[SaveLoadKeys::NUM_COLORS] = numColors;
    dictionary[SaveLoadKeys::AVG_COLOR_GROUP_SIZE] = avgColorGroupSize;
    dictionary[SaveLoadKeys::SOLVER_DATA_OKAY] = ToRecords(solverDataOkay);
    dictionary[SaveLoadKeys::SOLVER_DATA_GOOD] = ToRecords(solverDataGood);
    // The limits are stored too, because without them the move counts can't tell a won game from a
    // lost one.
    dictionary[SaveLoadKeys::MAX_SHOTS_FOR_OKAY_SOLUTION] = maxShotsForOkaySolution;
    dictionary[SaveLoadKeys::MAX_SHOTS_FOR_GOOD_SOLUTION] = maxShotsForGoodSolution;
}

void BubbleBoardAnalysis::LoadData(const JsonObject& dictionary)
{
    numConnectedBubbles = GetIntValue(dictionary, SaveLoadKeys::NUM_CONNECTED_BUBBLES, 0);
    numEmptySpaces = GetIntValue(dictionary, SaveLoadKeys::NUM_EMPTY_SPACES, 0);
    height = GetIntValue(dictionary, SaveLoadKeys::HEIGHT, 0);
    numColors = GetIntValue(dictionary, SaveLoadKeys::NUM_COLORS, 0);
    avgColorGroupSize = GetFloatValue(dictionary, SaveLoadKeys::AVG_COLOR_GROUP_SIZE, 0);
    // A list that is missing or no array replaces the default games with an empty list.
    solverDataOkay = ToSolutions(GetValue(dictionary, SaveLoadKeys::SOLVER_DATA_OKAY));
    solverDataGood = ToSolutions(GetValue(dictionary, SaveLoadKeys::SOLVER_DATA_GOOD));
    // Without a stored limit the 0 makes that bot count as never having solved the level.
    maxShotsForOkaySolution = GetIntValue(dictionary, SaveLoadKeys::MAX_SHOTS_FOR_OKAY_SOLUTION, 0);
    maxShotsForGoodSolution = GetIntValue(dictionary, SaveLoadKeys::MAX_SHOTS_FOR_GOOD_SOLUTION, 0);
}

} // namespace vorpex
