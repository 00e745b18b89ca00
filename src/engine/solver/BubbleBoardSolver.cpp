#include "engine/solver/BubbleBoardSolver.h"

#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"
#include "engine/records/RecordValues.h"
#include "engine/records/SaveLoadKeys.h"
#include "platform/base/Text.h"

#include <optional>

namespace vorpex
{

namespace
{

/// Each number and a space behind it.
std::string ToText(const std::vector<int>& numbers)
{
    std::string text;
    for (const int number : numbers)
        text += std::to_string(number) + " ";
    return text;
}

std::vector<int> ToNumbers(const std::string& text)
{
    std::vector<int> numbers;
    for (const std::string& part : Split(text, ' '))
        if (!part.empty())
            numbers.push_back(ConvertToInt(part, 0));
    return numbers;
}

JsonArray ToRecords(const std::vector<BubbleBoardSolverData>& solutions)
{
    JsonArray records;
    for (const BubbleBoardSolverData& solution : solutions)
        records.emplace_back(SaveData(solution));
    return records;
}

std::vector<BubbleBoardSolverData> ToSolutions(const Json& records)
{
    std::vector<BubbleBoardSolverData> solutions;
    if (!records.AsArray())
        throw JsonError("the level's analysis lacks its list of solutions");
    for (const Json& record : *records.AsArray())
        if (BubbleBoardSolverData& solution = solutions.emplace_back(); record.AsObject())
            solution.LoadData(*record.AsObject());
    return solutions;
}

} // namespace

void BubbleBoardSolverData::SaveData(JsonObject& dictionary) const
{
    dictionary[SaveLoadKeys::MOVE_LIST] = vorpex::SaveData(moveList);
    dictionary[SaveLoadKeys::BUBBLES_POPPED_PER_MOVE] = ToText(bubblesPoppedPerMove);
    dictionary[SaveLoadKeys::BUBBLES_DROPPED_PER_MOVE] = ToText(bubblesDroppedPerMove);
    dictionary[SaveLoadKeys::TOTAL_SCORE] = totalScore;
    dictionary[SaveLoadKeys::STARS_EARNED] = starsEarned;
}

void BubbleBoardSolverData::LoadData(const JsonObject& dictionary)
{
    moveList.Clear();
    if (const JsonObject* moves = GetValue(dictionary, SaveLoadKeys::MOVE_LIST).AsObject())
        moveList.LoadData(*moves);
    bubblesPoppedPerMove = ToNumbers(GetValue(dictionary, SaveLoadKeys::BUBBLES_POPPED_PER_MOVE).TextOr(""));
    bubblesDroppedPerMove =
        ToNumbers(GetValue(dictionary, SaveLoadKeys::BUBBLES_DROPPED_PER_MOVE).TextOr(""));
    totalScore = GetIntValue(dictionary, SaveLoadKeys::TOTAL_SCORE, 0);
    starsEarned = GetIntValue(dictionary, SaveLoadKeys::STARS_EARNED, 0);
}

BubbleBoardSolverData BubbleBoardSolverRandom::GetSolutionForBoard(const BubbleBoard& board,
                                                                   const NextBulletColorGetter&,
                                                                   int maxBullets)
{
    constexpr int numTries = 3;
    BubbleBoardSolverData solution;
    BubbleBoard current = board.Clone();
    BubbleBoard attempt;
    for (int move = 0; move < maxBullets; ++move) {
        const auto bullet = std::make_shared<BulletBubbleBasic>(current.GetNextBulletColor());
        if (current.GetNumBubbles() == 0)
            break;
        BubbleBoard chosen;
        float chosenAngle = 0;
        for (int i = 0; i < numTries; ++i) {
            current.CloneInto(attempt);
            const float angle = EngineHost::Current().random.Range(-140.0f, -40.0f);
            const BoardActionList& actions = attempt.ExecuteBoardAction(
                std::make_shared<BoardActionBubbleLaunch>(bullet, angle), MoveMode::Fire);
            const bool hasCleared =
                actions.ContainsType<BoardActionBubblePop>() || actions.ContainsType<BoardActionBubbleDrop>();
            if (i == 0 || hasCleared) {
                chosenAngle = angle;
                chosen = attempt.Clone();
            }
        }
        solution.moveList.Request<BoardActionBubbleLaunch>(bullet, chosenAngle);
        current = std::move(chosen);
    }
    return solution;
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
    solverDataOkay = ToSolutions(GetValue(dictionary, SaveLoadKeys::SOLVER_DATA_OKAY));
    solverDataGood = ToSolutions(GetValue(dictionary, SaveLoadKeys::SOLVER_DATA_GOOD));
    maxShotsForOkaySolution = GetIntValue(dictionary, SaveLoadKeys::MAX_SHOTS_FOR_OKAY_SOLUTION, 0);
    maxShotsForGoodSolution = GetIntValue(dictionary, SaveLoadKeys::MAX_SHOTS_FOR_GOOD_SOLUTION, 0);
}

} // namespace vorpex
