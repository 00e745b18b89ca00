/*
 * Plays a whole game for a bot by trying shots on copies of the board. A move has two stages: a
 * fan of angles is traced to the cells it reaches, then ScannerGame lands the bullets in hand
 * there, rates the outcomes with the solver's GetScore and plays the best. TopUpBullets must come
 * before PlayBestMove, which relies on at least one bullet and one landing. The game ends when no
 * coloured bubble is left, the shots are used up or it is given up.
 */
#include "tools/analysis/BubbleBoardSolverScanner.h"

#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BoardEdits.h"
#include "platform/base/Numbers.h"
#include "tools/analysis/ColorGroups.h"

#include <set>

namespace vorpex
{
namespace
{

using SolverClock = std::chrono::steady_clock;
using BasicBulletPtr = std::shared_ptr<BulletBubbleBasic>;

/// One game of one solver.
class ScannerGame
{
public:
    ScannerGame(const BubbleBoardSolverScanner& argSolver, const BubbleBoard& start)
        : board(start.Clone()), solver(argSolver)
    {
        score.SetupForNewGame(board);
    }

    /// False when there is no shot to play.
    bool TopUpBullets(const BubbleBoardSolver::NextBulletColorGetter& nextBulletColorGetter);
    void PlayBestMove(const LandingPositions& landings);
    BubbleBoardSolverData Finish();

    BubbleBoard board;
    BubbleBoardSolverData solution;

private:
    struct Choice {
        BasicBulletPtr bullet;
        float angle = 0;
        float score = 0; // while it is 0, the shot is thrown away and the board stays
        BoardActionList actions;
    };

    Choice Choose(const LandingPositions& landings);
    /// Lands the shot on a copy of the board and keeps it when it beats `best`. False when a black hole ate
    /// something, which says nothing about the group beside the cell.
    bool Try(const LandingPosition& landing, const BasicBulletPtr& bullet, Choice& best);

    const BubbleBoardSolverScanner& solver;
    BubbleBoard scratch;
    BubbleBoard boardOfBest;
    std::vector<BasicBulletPtr> bullets;
    std::set<std::pair<RowCol, int>> rejectedColors; // cell and colour, for the rest of the game
    ScoreCounts score;
};

bool ScannerGame::TopUpBullets(const BubbleBoardSolver::NextBulletColorGetter& nextBulletColorGetter)
{
    // A bot that may swap chooses between two bullets, and the one it leaves stays for the next
    // move. When no further colour comes, one bullet in hand is still enough to go on.
    while (bullets.size() < (solver.AllowedToSwap() ? 2u : 1u)) {
        const int color = nextBulletColorGetter(board);
        if (color < 0)
            break;
        bullets.push_back(std::make_shared<BulletBubbleBasic>(color));
    }
    return !bullets.empty();
}

void ScannerGame::PlayBestMove(const LandingPositions& landings)
{
    const Choice best = Choose(landings);
    // Records the shot even when it is thrown away. Its action list is empty then, so both counts
    // get a 0 and keep one entry for each move.
    solution.moveList.Request<BoardActionBubbleLaunch>(best.bullet, best.angle);
    solution.bubblesPoppedPerMove.push_back(best.actions.GetNumOfType<BoardActionBubblePop>());
    solution.bubblesDroppedPerMove.push_back(best.actions.GetNumOfType<BoardActionBubbleDrop>());
    score.CountShot(best.actions);
    // The bullet is spent either way, so a thrown-away shot still brings the game nearer to its
    // limit.
    std::erase(bullets, best.bullet);
    // With a score of 0 no try has won in this move, so `boardOfBest` holds nothing that belongs
    // to it.
    if (best.score > 0)
        boardOfBest.CloneInto(board);
}

ScannerGame::Choice ScannerGame::Choose(const LandingPositions& landings)
{
    // The fallback with score 0: the first bullet at the first angle, played when no try scores
    // above 0.
    Choice best{bullets.front(), landings.front().angle};
    // One try for each group is enough, through whichever cell comes first.
    const ColorGroups groups(board, 1);
    // Holds for this move. The indices stay valid because the tries change `scratch` and not
    // `board`.
    std::vector<bool> isGroupSeen(groups.All().size());
    for (const LandingPosition& landing : landings) {
        for (const BasicBulletPtr& bullet : bullets) {
            if (rejectedColors.contains({landing.cell, bullet->colorIndex}))
                continue;
            const Bubble* match = BubbleBoardSolverScanner::GetMatchingNeighbor(board, landing.cell, *bullet);
            const int group = match ? groups.IndexAt(match->position) : ColorGroups::NONE;
            // A cell without a match is tried with every bullet, for there is no group that could
            // stand for it.
            if (group == ColorGroups::NONE)
                Try(landing, bullet, best);
            else if (!isGroupSeen[group])
                isGroupSeen[group] = Try(landing, bullet, best);
        }
    }
    return best;
}

bool ScannerGame::Try(const LandingPosition& landing, const BasicBulletPtr& bullet, Choice& best)
{
    // Starts again from the present board, so whatever an earlier try or swap left in `scratch` is
    // gone.
    board.CloneInto(scratch);
    const auto land = std::make_shared<BoardActionBubbleLand>(bullet, landing.cell, landing.angle);
    const BoardActionList& actions = scratch.ExecuteBoardAction(land, MoveMode::Fire);
    const float tryScore =
        solver.GetScore(scratch, *land, actions, actions.GetNumOfType<BoardActionBubblePop>(),
                        actions.GetNumOfType<BoardActionBubbleDrop>());
    // Read before the swap below, after which `scratch` holds a different board.
    const bool wasEaten = actions.ContainsType<BoardActionBubbleEaten>();
    // A pair of cell and colour that rates this low is skipped in later moves too, which saves
    // landing it again.
    if (tryScore <= BubbleBoardSolverScanner::MIN_SCORE_FOR_ANY_MATCHING_NEIGHBORS)
        rejectedColors.insert({landing.cell, bullet->colorIndex});
    // On a tie the earlier try stays. As `best` starts at 0, a shot rated 0 or less cannot win.
    if (tryScore > best.score) {
        best = {bullet, landing.angle, tryScore, actions};
        // Keeps the landed board without another copy; the old best goes to `scratch` and is
        // overwritten by the next try.
        std::swap(scratch, boardOfBest);
    }
    return !wasEaten;
}

BubbleBoardSolverData ScannerGame::Finish()
{
    score.CountBoardClear(0, board.GetAllBubbles());
    // The stars follow from the total, so the total has to be worked out first.
    solution.totalScore = score.GetScoreValue(solver.scoringParameters);
    solution.starsEarned = score.GetStarCountForScore(solution.totalScore, solver.scoringParameters);
    // A member is not moved on return by itself. The solution is gone from the game afterwards, so
    // Finish can be called once.
    return std::move(solution);
}

} // namespace

BubbleBoardSolverData BubbleBoardSolverScanner::GetSolutionForBoard(
    const BubbleBoard& board, const NextBulletColorGetter& nextBulletColorGetter, int maxBullets)
{
    times = {};
    const auto start = SolverClock::now();
    ScannerGame game(*this, board);
    // Bubbles without a colour do not keep the game going.
    for (int move = 0; move < maxBullets && game.board.GetNumBubblesWithColor() > 0; ++move) {
        const auto moveStart = SolverClock::now();
        const LandingPositions landings = FindAllLandingPositionsOnBoard(game.board, GetNumAngleSteps());
        const auto choiceStart = SolverClock::now();
        times.stage1Time += choiceStart - moveStart;
        // The stop is looked at once for each move. Bullets are asked for last, so no colour is
        // drawn when there is nowhere to shoot.
        if (stopToken.stop_requested() || landings.empty() || !game.TopUpBullets(nextBulletColorGetter)) {
            // Marks a game that broke off. Running out of shots ends the loop without setting it
            // here.
            game.solution.wasGivenUp = true;
            break;
        }
        game.PlayBestMove(landings);
        times.stage2Time += SolverClock::now() - choiceStart;
    }
    BubbleBoardSolverData solution = game.Finish();
    times.totalTime = SolverClock::now() - start;
    return solution;
}

LandingPositions BubbleBoardSolverScanner::FindAllLandingPositionsOnBoard(BubbleBoard& board,
                                                                          int numAngleSteps)
{
    LandingPositions landings;
    BoardActionBubbleLaunch launch(std::make_shared<BulletBubbleBasic>());
    BoardActionList traced;
    for (int step = 0; step < numAngleSteps; ++step) {
        // Runs from 0 to 1 across the steps. The bound keeps a single step from dividing by zero;
        // it then traces -165 alone.
        const float share = static_cast<float>(step) / static_cast<float>(std::max(numAngleSteps - 1, 1));
        // Angles go from -165 to -15 in whole degrees: with 16 steps they are 10 apart, and with
        // 151 steps number 75 is -90.
        launch.shotAngle = static_cast<float>(RoundToInt(-165 + 150 * share));
        // The list is used for all traces; without clearing, the search below would find the first
        // landing again.
        traced.Clear();
        launch.Execute(board, traced);
        const auto land = traced.FindFirstOfType<BoardActionBubbleLand>();
        // A flat shot across an open board runs out of steps in mid-air and falls. Its own drop would
        // outscore every shot that prepares a match, so the bots would repeat it to the end.
        if (!land || CountNeighbors(board, land->position) == 0)
            continue;
        // Several angles can reach one cell. The first is kept, so a cell is tried through one
        // angle.
        if (std::ranges::find(landings, land->position, &LandingPosition::cell) == landings.end())
            landings.push_back({land->position, launch.shotAngle});
    }
    return landings;
}

const Bubble* BubbleBoardSolverScanner::GetMatchingNeighbor(const BubbleBoard& board, RowCol cell,
                                                            const BulletBubble& bullet)
{
    // The cast below holds for basic bullets, so others must leave here.
    if (bullet.GetBulletType() != BulletBubbleType::Basic)
        return nullptr;
    const int color = static_cast<const BulletBubbleBasic&>(bullet).colorIndex;
    // The first match decides: a cell that touches two groups of the colour stands for the one met
    // first. The pointer belongs to the board and lasts no longer than the bubble there.
    for (const RowCol neighbor : cell.GetAllNeighbors())
        if (const BubblePtr& bubble = board.GetBubbleAt(neighbor);
            bubble && bubble->IsBasicBubble() && bubble->MatchesWithColors({color}))
            return bubble.get();
    return nullptr;
}

} // namespace vorpex
