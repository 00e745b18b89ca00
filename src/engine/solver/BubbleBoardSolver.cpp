/*
 * Converts a played game to JSON and back, and provides a bot that aims at random. The bot goes
 * move by move on its own copy of the board: it tries several angles from the same position, keeps
 * one resulting board, records that launch and plays on from there. It takes colours from the
 * board, not from the getter it is passed, and fills in the move list only.
 */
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

constexpr std::string_view WAS_GIVEN_UP_KEY = "wasGivenUp";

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
    // ToText leaves a space at the end, so empty parts are skipped. A part that can't be converted
    // falls back to 0 instead of being left out, which keeps the numbers behind it at their shot.
    for (const std::string& part : Split(text, ' '))
        if (!part.empty())
            numbers.push_back(ConvertToInt(part, 0));
    return numbers;
}

} // namespace

void BubbleBoardSolverData::SaveData(JsonObject& dictionary) const
{
    dictionary[SaveLoadKeys::MOVE_LIST] = vorpex::SaveData(moveList);
    dictionary[SaveLoadKeys::BUBBLES_POPPED_PER_MOVE] = ToText(bubblesPoppedPerMove);
    dictionary[SaveLoadKeys::BUBBLES_DROPPED_PER_MOVE] = ToText(bubblesDroppedPerMove);
    dictionary[SaveLoadKeys::TOTAL_SCORE] = totalScore;
    dictionary[SaveLoadKeys::STARS_EARNED] = starsEarned;
    // Written only when true; loading takes a missing key as false.
    if (wasGivenUp)
        dictionary[WAS_GIVEN_UP_KEY] = true;
}

void BubbleBoardSolverData::LoadData(const JsonObject& dictionary)
{
    // Clearing comes first so that a record without moves doesn't leave the old ones in place.
    moveList.Clear();
    if (const JsonObject* moves = GetValue(dictionary, SaveLoadKeys::MOVE_LIST).AsObject())
        moveList.LoadData(*moves);
    bubblesPoppedPerMove = ToNumbers(GetValue(dictionary, SaveLoadKeys::BUBBLES_POPPED_PER_MOVE).TextOr(""));
    bubblesDroppedPerMove =
        ToNumbers(GetValue(dictionary, SaveLoadKeys::BUBBLES_DROPPED_PER_MOVE).TextOr(""));
    totalScore = GetIntValue(dictionary, SaveLoadKeys::TOTAL_SCORE, 0);
    starsEarned = GetIntValue(dictionary, SaveLoadKeys::STARS_EARNED, 0);
    wasGivenUp = GetBoolValue(dictionary, WAS_GIVEN_UP_KEY, false);
}

BubbleBoardSolverData BubbleBoardSolverRandom::GetSolutionForBoard(const BubbleBoard& board,
                                                                   const NextBulletColorGetter&,
                                                                   int maxBullets)
{
    constexpr int NUM_TRIES = 3;
    BubbleBoardSolverData solution;
    BubbleBoard current = board.Clone();
    BubbleBoard attempt;
    for (int move = 0; move < maxBullets; ++move) {
        const auto bullet = std::make_shared<BulletBubbleBasic>(current.GetNextBulletColor());
        if (current.GetNumBubbles() == 0)
            break;
        BubbleBoard chosen;
        float chosenAngle = 0;
        for (int i = 0; i < NUM_TRIES; ++i) {
            current.CloneInto(attempt);
            const float angle = EngineHost::Current().random.Range(-140.0f, -40.0f);
            const BoardActionList& actions = attempt.ExecuteBoardAction(
                std::make_shared<BoardActionBubbleLaunch>(bullet, angle), MoveMode::Fire);
            const bool hasCleared =
                actions.ContainsType<BoardActionBubblePop>() || actions.ContainsType<BoardActionBubbleDrop>();
            // The first try is the fallback, so a board is chosen even if all three clear nothing.
            // A later try replaces it only when it clears something: miss, clear, miss keeps the
            // second, and clear, miss, miss keeps the first.
            if (i == 0 || hasCleared) {
                chosenAngle = angle;
                // The next try overwrites the attempt, so the chosen board has to be a copy. It is
                // set together with the angle, which keeps the recorded launch in step with the
                // board.
                chosen = attempt.Clone();
            }
        }
        solution.moveList.Request<BoardActionBubbleLaunch>(bullet, chosenAngle);
        current = std::move(chosen);
    }
    return solution;
}

} // namespace vorpex
