// Bots that play a level to judge it, and what they report.
#pragma once

#include "engine/Forward.h"
#include "engine/actions/BoardAction.h"

#include <functional>

namespace vorpex
{

/// One game as a solver played it.
struct BubbleBoardSolverData : IVorpexSerializable {
    BoardActionList moveList; // one launch for each shot
    // One number for each shot. Only solvers that search fill these and the score.
    std::vector<int> bubblesPoppedPerMove;
    std::vector<int> bubblesDroppedPerMove;
    int totalScore = 0;
    int starsEarned = 0;
    /// The game ended early, with coloured bubbles left, because no shot could land.
    bool wasGivenUp = false;

    int GetLength() const { return moveList.Count(); }
    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject& dictionary) override;
};

class BubbleBoardSolver
{
public:
    /// The next shot's colour for a board, negative when there is none.
    using NextBulletColorGetter = std::function<int(BubbleBoard&)>;

    virtual ~BubbleBoardSolver() = default;
    /// Plays up to `maxBullets` shots on copies of the board.
    virtual BubbleBoardSolverData GetSolutionForBoard(const BubbleBoard& board,
                                                      const NextBulletColorGetter& nextBulletColorGetter,
                                                      int maxBullets) = 0;
};

/// Aims at random three times for each shot and takes the last try that pops or drops something.
class BubbleBoardSolverRandom final : public BubbleBoardSolver
{
public:
    BubbleBoardSolverData GetSolutionForBoard(const BubbleBoard& board, const NextBulletColorGetter&,
                                              int maxBullets) override;
};

} // namespace vorpex
