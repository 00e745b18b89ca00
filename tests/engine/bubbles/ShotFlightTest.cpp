/*
 * Launches shots at small boards and reads from the resulting actions where they land, how often
 * they bounce and what they damage. Aiming serves where only the flight matters, firing where the
 * board has to change. The measuring of a path is also tested on bare points, without a board.
 * Fireballs depend on answers from the shared engine host, which are installed for the length of a
 * test and removed at its end.
 */
#include "engine/level/BoardPicture.h"

#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"

#include <gmock/gmock.h>

#include <cmath>

namespace vorpex
{
namespace
{

using FlightPath = BoardActionBulletBubblePath;

// Colour 3 occurs on none of the boards aimed at here, and aiming has to leave the board as it
// was.
BoardActionList Aim(BubbleBoard& board, float angle)
{
    return board.ExecuteBoardAction(
        std::make_shared<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleBasic>(3), angle),
        MoveMode::Aim);
}

/// The session's answers for the length of a test: a fireball lies in the shooter.
struct LoadedFireball {
    explicit LoadedFireball(int bounceLimit)
    {
        EngineHost::Current().isLoadedShotFireball = [] { return true; };
        // The limit is captured by value, because the callback is called long after the
        // constructor has returned.
        EngineHost::Current().getFireballBounceLimit = [bounceLimit] { return bounceLimit; };
    }
    // Also runs when a failed assertion leaves the test early, so the next test never meets a
    // fireball that isn't there.
    ~LoadedFireball()
    {
        EngineHost::Current().isLoadedShotFireball = nullptr;
        EngineHost::Current().getFireballBounceLimit = nullptr;
    }
};

} // namespace

TEST(ShotFlight, LandsInTheLastCellBeforeTheTouch)
{
    // The full top row has eleven cells, the row below it ten, numbered 0 to 9. Mirrored angles
    // therefore land in mirrored columns: 0 and 9, or 3 and 6 after one bounce. Straight up lies
    // between 4 and 5, and 5 is expected.
    const struct {
        const char* why;
        const char* board;
        float angle;
        RowCol landing;
        int wallBounces;
    } examples[] = {
        {"straight up", "R R R R R R R R R R R", -90, {1, 5}, 0},
        {"to the left", "R R R R R R R R R R R", -110, {1, 0}, 0},
        {"to the right", "R R R R R R R R R R R", -70, {1, 9}, 0},
        {"off the left wall", "R R R R R R R R R R R", -125, {1, 3}, 1},
        {"off the right wall, the other way round", "R R R R R R R R R R R", -55, {1, 6}, 1},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        BubbleBoard board = BoardFrom(example.board);
        const BoardActionList actions = Aim(board, example.angle);
        const auto landing = actions.FindFirstOfType<BoardActionBubbleLand>();
        ASSERT_TRUE(landing);
        EXPECT_EQ(landing->position, example.landing) << landing->position.ToString();
        EXPECT_EQ(actions.FindFirstOfType<FlightPath>()->GetNumberOfBounces().numWallBounces,
                  example.wallBounces);
        // Aiming reports a landing but must not carry it out, so the eleven bubbles are still
        // alone.
        EXPECT_EQ(board.GetNumBubbles(), 11);
    }
}

TEST(ShotFlight, FallsBackFromAnEmptyRoof)
{
    BubbleBoard board(11, 6);
    const BoardActionList actions = Aim(board, -90);
    ASSERT_EQ(actions.Count(), 2);
    const auto path = actions.FindFirstOfType<FlightPath>();
    ASSERT_EQ(path->path.size(), 3u);
    EXPECT_NEAR(path->path[1].y, 0, 0.1);
    // Larger y is further down: the shot goes up to the roof at 0 and ends below the point where
    // it started.
    EXPECT_GT(path->path[2].y, path->path[0].y);
    EXPECT_EQ(path->GetNumberOfBounces().numRoofBounces, 1);
}

TEST(ShotFlight, BouncesOffTheTopOfTheWindowWhenTheRoofIsHidden)
{
    BubbleBoard board(11, 6);
    // Fifteen rows are more than the window shows, which puts row 0 out of sight.
    for (int row = 0; row <= 14; ++row)
        board.SetBubble(std::make_shared<BubbleBasic>(RowCol(row, 0), 0));
    // A shot that flew on to the roof would touch this full row and land, so the missing landing
    // shows that it turned back earlier.
    for (int col = 0; col < 11; ++col)
        board.SetBubble(std::make_shared<BubbleBasic>(RowCol(0, col), 0));
    const BoardActionList actions = Aim(board, -90);
    EXPECT_FALSE(actions.ContainsType<BoardActionBubbleLand>());
    EXPECT_NEAR(actions.FindFirstOfType<FlightPath>()->path[1].y, board.GetBubbleSpaceBumperHeight(), 0.2);
}

// Level, downward, huge and undefined angles may never bring a shot to the roof. The results of
// the laser and the nonstop path are dropped, as it is enough that the calls return.
TEST(ShotFlight, EndsForEveryAngle)
{
    BubbleBoard board = BoardFrom("R R R R R R R R R R R");
    for (const float angle : {0.0f, 90.0f, 180.0f, -180.0f, 1e30f, std::nanf("")}) {
        SCOPED_TRACE(angle);
        EXPECT_TRUE(Aim(board, angle).ContainsType<FlightPath>());
        BulletBubbleLaser().GetAffectedArea(board, {}, angle);
        BulletBubbleFireball::GetNonstopPath(board, angle);
    }
}

// The way is 4 long with its corner at 2. A time of 0.75 is 3 along it, one past the corner, at
// (2, 1), and the path index names the point that this leg leads to. A time of 1.5 is 6, two past
// the end: with false the answer stays at (2, 2), with true it goes on in the last direction to
// (2, 4).
TEST(ShotPath, MeasuresAndDividesItsWay)
{
    const FlightPath path({{0, 0}, {2, 0}, {2, 2}}, 2);
    EXPECT_FLOAT_EQ(path.GetTotalDistance(false), 4);
    EXPECT_FLOAT_EQ(path.GetTotalDistance(true), 2);
    EXPECT_EQ(path.GetPointAtTimeOnPath(0.25f, false).point, Vector2(1, 0));
    EXPECT_EQ(path.GetPointAtTimeOnPath(0.75f, false).point, Vector2(2, 1));
    EXPECT_EQ(path.GetPointAtTimeOnPath(0.75f, false).pathIndex, 2);
    EXPECT_EQ(path.GetPointAtTimeOnPath(1.5f, false).point, Vector2(2, 2));
    EXPECT_EQ(path.GetPointAtTimeOnPath(1.5f, true).point, Vector2(2, 4));
    // A path without length must give its point and not the result of a division by zero; an empty
    // path gives the default vector.
    EXPECT_EQ(FlightPath({{3, 3}, {3, 3}}).GetPointAtTimeOnPath(0.5f, false).point, Vector2(3, 3));
    EXPECT_EQ(FlightPath().GetPointAtTimeOnPath(0.5f, false).point, Vector2());
}

TEST(Laser, DamagesAllAlongItsBeam)
{
    BubbleBoard board(11, 6);
    for (int row = 0; row < 8; ++row)
        for (RowCol cell(row, 0); board.IsValid(cell); ++cell.col)
            board.SetBubble(std::make_shared<BubbleBasic>(cell, (row + cell.col * 2) % 8));
    const std::vector<RowCol> area = BulletBubbleLaser().GetAffectedArea(board, {}, -90);
    for (int row = 0; row < 8; ++row) {
        for (RowCol cell(row, 0); board.IsValid(cell); ++cell.col) {
            const bool isNear = std::abs(ConvertGridPositionToBubbleSpace(cell).x - 5) < 0.8f;
            // The count is compared with a truth value, so a cell near the beam has to be listed
            // exactly once and any other not at all.
            EXPECT_EQ(std::ranges::count(area, cell), isNear) << cell.ToString();
        }
    }
}

TEST(Fireball, FliesThroughBubblesAndSparesMostObstacles)
{
    const LoadedFireball fireball(0);
    BubbleBoard board = BoardFrom(". . . . . R . . . . .\n"
                                  " . . . . B . . . . .\n"
                                  ". . . . . I . . . . .\n"
                                  " . . . . D . . . . .\n"
                                  ". . . . . G . . . . .");
    const auto shot = std::make_shared<BulletBubbleFireball>();
    const BoardActionList actions =
        board.ExecuteBoardAction(std::make_shared<BoardActionBubbleLaunch>(shot, -90.0f), MoveMode::Fire);
    const auto damaged = actions.GetAllOfType<BoardActionBubbleSpecialDamage>();
    // Three of the five bubbles take damage, and yet the board ends up empty, so the other two
    // have to go without it.
    EXPECT_EQ(damaged.size(), 3u);
    EXPECT_EQ(board.GetNumBubbles(), 0) << "the diamond has lost its hold";
}

TEST(Fireball, DealsItsDamageEvenWhenItEndsOnABubble)
{
    // It then lands at the stand-in cell (0, 0). That may be occupied, and nothing beside it is hit.
    const LoadedFireball fireball(0);
    BubbleBoard board = BoardFrom("R O . . . G . . . . .");
    const BoardActionList actions = board.ExecuteBoardAction(
        std::make_shared<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleFireball>(), -90.0f),
        MoveMode::Fire);
    EXPECT_EQ(actions.FindFirstOfType<BoardActionBubbleLand>()->position, RowCol::zero);
    EXPECT_EQ(PictureOf(board), "R O");
    EXPECT_EQ(actions.GetNumOfType<BoardActionBubbleTrigger>(), 0);
}

} // namespace vorpex
