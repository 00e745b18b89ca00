/*
 * Checks how the solvers find the cells a shot can reach, score a landing there and choose among
 * the shots. PlayWith lets a solver play a board drawn as text with a fixed row of colours, and
 * the tests read its choices from the pops and drops of each move or from the launches themselves.
 * The scoring test goes past the choosing and asks GetScore directly.
 */
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BoardPicture.h"
#include "tools/analysis/ScanningSolvers.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;

/// Deals these colours, then none.
BubbleBoardSolverData PlayWith(BubbleBoardSolver&& solver, const char* picture, std::string colors)
{
    std::size_t next = 0;
    // A colour's number is its place in "RBGY", so G is dealt as 2, and -1 says that no colour is
    // left. The count lives outside the lambda, so each call deals the next letter.
    const auto deal = [&](BubbleBoard&) {
        return next < colors.size() ? static_cast<int>(std::string("RBGY").find(colors[next++])) : -1;
    };
    return solver.GetSolutionForBoard(BoardFrom(picture), deal, 10);
}

const BoardActionBubbleLaunch& MoveOf(const BubbleBoardSolverData& solution, int index)
{
    // The cast isn't checked at run time: the index must be that of a move, and the move a launch.
    return static_cast<const BoardActionBubbleLaunch&>(*solution.moveList[index]);
}

TEST(LandingSearch, ListsEachCellWithTheFirstAngleThatReachesIt)
{
    BubbleBoard board = BoardFrom("R R R R R R R R R R R");
    LandingPositions expected;
    // Ten steps spread evenly from -165 to -15 are 16.67 degrees apart, here rounded to whole
    // degrees: -148.33 becomes -148.
    for (const float angle : {-165, -148, -132, -115, -98, -82, -65, -48, -32, -15}) {
        const auto launch =
            std::make_shared<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleBasic>(), angle);
        // One board serves for all angles, so aiming has to leave it as it was.
        const RowCol cell = board.ExecuteBoardAction(launch, MoveMode::Aim)
                                .FindFirstOfType<BoardActionBubbleLand>()
                                ->position;
        if (std::ranges::find(expected, cell, &LandingPosition::cell) == expected.end())
            expected.push_back({cell, angle});
    }
    EXPECT_EQ(BubbleBoardSolverScanner::FindAllLandingPositionsOnBoard(board, 10), expected);
    // The row below a full row of 11 has ten cells, and 60 steps are fine enough to reach each of
    // them.
    EXPECT_EQ(BubbleBoardSolverScanner::FindAllLandingPositionsOnBoard(board, 60).size(), 10u);
}

TEST(ScanningSolvers, ScoreALanding)
{
    // The small letter marks the shot's colour and the cell where it lands. Three pops are worth
    // 100 + 3 to the okay solver and 100 + 3 * 10 to the good one. Only the good one adds
    // something for drops (20.2 for two) and for broken armour (7). Landing halfway down gives
    // both 0.5, and a neighbour of the same colour 5 more.
    const struct {
        const char* why;
        const char* picture;
        float okay;
        float good;
    } examples[] = {
        {"three pops", "R R\nr", 103, 130},
        {"and two drops", "R R\nr G\n. . G", 103, 150.2f},
        {"broken armour", "Ra R R\n. r", 103, 137},
        {"beside its colour, halfway down", "R . G\nr G\n. G", 5.5f, 5.5f},
        {"beside others", "G . G\nr G\n. G", 0.5f, 0.5f},
        {"eaten", "R O\nr", 1, 0},
    };
    for (const auto& example : examples) {
        BoardPicture picture = ParsePicture(example.picture);
        const auto land = std::make_shared<BoardActionBubbleLand>(
            std::make_shared<BulletBubbleBasic>(picture.shotColor), picture.landing);
        // The action is carried out first, so the solvers score the board as it is after the
        // landing.
        const BoardActionList& actions = picture.board.ExecuteBoardAction(land, MoveMode::Fire);
        const auto scoreOf = [&](const BubbleBoardSolverScanner& solver) {
            return solver.GetScore(picture.board, *land, actions,
                                   actions.GetNumOfType<BoardActionBubblePop>(),
                                   actions.GetNumOfType<BoardActionBubbleDrop>());
        };
        EXPECT_FLOAT_EQ(scoreOf(BubbleBoardSolverOkay()), example.okay) << example.why;
        EXPECT_FLOAT_EQ(scoreOf(BubbleBoardSolverGood()), example.good) << example.why;
    }
}

TEST(ScanningSolvers, PlayTheBestShotAndCountItsPoints)
{
    // The first red goes to the pair on the right: three pops that also drop the two G beat four
    // pops on the left. The second red then takes those four.
    constexpr const char* PICTURE = "R R R . . . . . R R I\n . . . . . . . G . .\n. . . . . . . G";
    const auto solution = PlayWith(BubbleBoardSolverGood(), PICTURE, "RR");
    EXPECT_THAT(solution.bubblesPoppedPerMove, ElementsAre(3, 4));
    EXPECT_THAT(solution.bubblesDroppedPerMove, ElementsAre(2, 0));
    EXPECT_EQ(solution.totalScore, 7 * 10 + 2 * 50 + 50) << "the iron that is left counts as dropped";
    EXPECT_EQ(solution.starsEarned, 3);
    EXPECT_FALSE(solution.wasGivenUp);
}

TEST(ScanningSolvers, TakeTheSmallerAngleOfEqualShots)
{
    constexpr const char* PICTURE = "R R G G G G G G G R R";
    BubbleBoard board = BoardFrom(PICTURE);
    const LandingPositions landings = BubbleBoardSolverScanner::FindAllLandingPositionsOnBoard(board, 60);
    // These cells of the second row touch one of the outer red pairs, and a red shot pops three
    // bubbles from each of them. Angles are listed in rising order, so the first match has the
    // smallest.
    const auto first = std::ranges::find_if(landings, [](const LandingPosition& landing) {
        return landing.cell.col < 2 || landing.cell.col > 7;
    });
    EXPECT_EQ(MoveOf(PlayWith(BubbleBoardSolverGood(), PICTURE, "R"), 0).shotAngle, first->angle);
}

TEST(ScanningSolvers, OnlyTheBetterOneSwapsAndKeepsTheOtherShotFirst)
{
    // The good solver shoots in the order dealt. The better one sees R and B, takes B for six pops
    // and keeps R; then it prefers G with five and plays R last.
    constexpr const char* PICTURE = "R R B B B B B G G G G";
    EXPECT_THAT(PlayWith(BubbleBoardSolverGood(), PICTURE, "RBG").bubblesPoppedPerMove, ElementsAre(3, 6, 5));
    EXPECT_THAT(PlayWith(BubbleBoardSolverBetter(), PICTURE, "RBG").bubblesPoppedPerMove,
                ElementsAre(6, 5, 3));
}

TEST(ScanningSolvers, NeverTryAColorAgainWhereItFailed)
{
    // Red fails everywhere. The second red could join the first only in cells that have not been tried.
    const auto solution = PlayWith(BubbleBoardSolverGood(), "G G G G G G G G G G G", "RRR");
    BubbleBoard board = BoardFrom("G G G G G G G G G G G");
    std::vector<int> rows;
    // Plays the moves again on a fresh board, fired and not just aimed, so that each shot meets
    // the ones before it.
    for (const BoardActionPtr& move : solution.moveList)
        rows.push_back(board.ExecuteBoardAction(move, MoveMode::Fire)
                           .FindFirstOfType<BoardActionBubbleLand>()
                           ->position.row);
    EXPECT_THAT(rows, ElementsAre(1, 2, 3));
}

TEST(ScanningSolvers, PrepareAMatchInsteadOfLettingAFlatShotFall)
{
    // At -165 degrees a shot ends in mid-air and drops itself.
    constexpr const char* PICTURE = ". . . . . . . . . . R";
    // The first red settles beside the R, and the second completes the three. The board is then
    // empty, and the last two reds aren't used.
    EXPECT_THAT(PlayWith(BubbleBoardSolverGood(), PICTURE, "RRRR").bubblesPoppedPerMove, ElementsAre(0, 3));
}

TEST(ScanningSolvers, GiveUpWithoutAShotOrALandingCell)
{
    // The one red clears the red pair, but the G are left when the colours run out.
    const auto withoutShots = PlayWith(BubbleBoardSolverBetter(), "R R G G", "R");
    EXPECT_EQ(withoutShots.GetLength(), 1);
    EXPECT_TRUE(withoutShots.wasGivenUp);

    // With no angles to try, no landing cell is found, so the solver gives up before its first
    // move.
    struct BlindSolver : BubbleBoardSolverGood {
        int GetNumAngleSteps() const override { return 0; }
    };
    const auto withoutCells = PlayWith(BlindSolver(), "R R G G", "R");
    EXPECT_EQ(withoutCells.GetLength(), 0);
    EXPECT_TRUE(withoutCells.wasGivenUp);
}

} // namespace
} // namespace vorpex
