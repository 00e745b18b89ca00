// Bots that find every cell a shot can reach, try their shots there on a copy of the board, and play the
// best.
#pragma once

#include "engine/level/Scoring.h"
#include "engine/solver/BubbleBoardSolver.h"

#include <chrono>
#include <stop_token>

namespace vorpex
{

struct LandingPosition {
    RowCol cell;
    float angle = 0; // the first that reaches the cell
    bool operator==(const LandingPosition&) const = default;
};
/// In the order found, from the left; it decides ties.
using LandingPositions = std::vector<LandingPosition>;

struct SolverTimes {
    using Duration = std::chrono::duration<double, std::milli>;
    Duration stage1Time{}; // finding the landing cells
    Duration stage2Time{}; // choosing among them
    Duration totalTime{};
};

class BubbleBoardSolverScanner : public BubbleBoardSolver
{
public:
    /// For landing beside a bubble of the shot's colour. A colour that scores no more than this in a cell is
    /// never tried there again.
    static constexpr float MIN_SCORE_FOR_ANY_MATCHING_NEIGHBORS = 5;

    ScoringValues scoringParameters;
    /// Ends a run between two moves, as given up.
    std::stop_token stopToken;
    /// Of the last run.
    SolverTimes times;

    /// Gives up when no shot lands anywhere, or no colour is dealt.
    BubbleBoardSolverData GetSolutionForBoard(const BubbleBoard& board,
                                              const NextBulletColorGetter& nextBulletColorGetter,
                                              int maxBullets) override;

    virtual int GetNumAngleSteps() const = 0;
    virtual bool AllowedToSwap() const = 0;
    /// How good a landing was; the highest is played.
    virtual float GetScore(const BubbleBoard& boardAfter, const BoardActionBubbleLand& landAction,
                           const BoardActionList& resultActions, int numPopped, int numDropped) const = 0;

    /// Traces so many whole angles from -165 to -15 degrees, and lists the cells where a shot sticks. The
    /// board stays as it is.
    static LandingPositions FindAllLandingPositionsOnBoard(BubbleBoard& board, int numAngleSteps);
    /// The first bubble beside the cell that a basic shot matches; null without one, and for other shots.
    static const Bubble* GetMatchingNeighbor(const BubbleBoard& board, RowCol cell,
                                             const BulletBubble& bullet);
};

} // namespace vorpex
