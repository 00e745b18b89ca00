// What a shot does to a board, told in pictures.
#include "engine/level/BoardPicture.h"

#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BubbleChainPath.h"
#include "engine/bubbles/BulletBubble.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

// In the picture before the shot, a lower-case colour letter standing alone marks the landing cell
// and the colour of the shot; a plus marks the landing cell of a power-up.
struct Example {
    const char* why;
    const char* before;
    const char* after;
};

/// Lands the shot where the picture says, after the player has aimed there, and plays the turn to its end.
std::string Play(std::string_view before, const BulletBubblePtr& powerUp = nullptr)
{
    BoardPicture picture = ParsePicture(before);
    // The board belongs to the parsed picture, which therefore has to live until the result has
    // been drawn.
    BubbleBoard& board = picture.board;
    // Some rules act only on bubbles that have been seen, so this is brought up to date before the
    // shot.
    board.ForEachBubble([&](const BubblePtr& bubble) { bubble->UpdateHasBeenSeen(board); });
    const BulletBubblePtr shot = powerUp ? powerUp : std::make_shared<BulletBubbleBasic>(picture.shotColor);
    // The answer is dropped; the call puts the aiming code to work on the very shot that then
    // lands.
    shot->GetAffectedArea(board, picture.landing, -90);
    // Starts at the landing, so no flight can lead the shot to another cell than the one in the
    // picture.
    board.ExecuteBoardAction(std::make_shared<BoardActionBubbleLand>(shot, picture.landing, -90.0f),
                             MoveMode::Fire);
    return PictureOf(board);
}

// Taking the array by reference lets the compiler count a braced list of examples at the call.
template <std::size_t count> void ExpectAll(const Example (&examples)[count])
{
    for (const Example& example : examples) {
        SCOPED_TRACE(example.why);
        // Only the expected picture is tidied, so PictureOf has to give the tidy form by itself.
        EXPECT_EQ(Play(example.before), Tidy(example.after));
    }
}

} // namespace

// Odd rows lie half a cell to the right, so a bubble at (1, 0) hangs from (0, 0) and (0, 1). In
// the last example both of these pop, the G below them falls, and the G at (2, 0) that hung from
// it follows.
TEST(Matches, PopThreeOfAColourAndDropWhatLosesItsHold)
{
    ExpectAll({
        {"three pop", "R R r B", ". . . B"},
        {"two stay", "R r B B", "R R B B"},
        {"a gap separates", "R R . r", "R R . R"},
        {"hanging bubbles drop, held ones stay",
         "R R r B \n"
         " G G . B",
         ". . . B \n"
         " . . . B"},
        {"what hangs from what drops, drops too",
         "R R r \n"
         " G . . \n"
         "G",
         ""},
    });
}

// In the upward example the y goes with the blast, though the last G above it would still hold it.
// In the downward one the blast takes two, one and two cells; the first G of the third row isn't
// among them but falls because all around it is gone. In the chain, the g sets off the right bomb,
// that one the left, and the left one takes the R; the B is out of reach.
TEST(SpecialBubbles, BlastTheirAreaWhenAShotTouchesThem)
{
    ExpectAll({
        {"radius: all around, and the shot with them",
         "B * g R \n"
         " Y Y Y Y",
         ". . . R \n"
         " . . Y Y"},
        {"sideways: three to each side", "B B B B - g B B B B", "B . . . . . . . B B"},
        {"upward: two, one, two",
         "R R R R \n"
         " B B B B \n"
         "G G G G \n"
         " . ^ y",
         "R . . R \n"
         " B . B B \n"
         "G . . G"},
        {"downward: the same below",
         "R v g R \n"
         " B B B B \n"
         "G G G G \n"
         " Y Y Y Y",
         "R . . R \n"
         " . . B B \n"
         ". . G G \n"
         " . . Y Y"},
        {"paint bomb: the neighbours take the shot's colour", "R % g B", "G . . B"},
        {"one sets off the next", "B R * * g", "B"},
        {"a match beside them does nothing to them", "* . R R r", "*"},
    });
}

// The swallowing comes after the match: with two more G beside it the shot makes three and pops,
// with an R it just vanishes. In the last example the ^ goes off, but it has no colour to take the
// C along and its blast goes upward, past the C.
TEST(Obstacles, GiveWayEachInTheirOwnManner)
{
    ExpectAll({
        {"a diamond outlasts a blast", "D * g", "D"},
        {"but falls without hold", "R R r \n D", ""},
        {"a blast destroys iron", "I * g", ""},
        {"a match doesn't", "I R R r", "I"},
        {"a sponge takes the colour of the match it touches", "R R r S", ". . . R"},
        {"and no other", "S . R R r", "S"},
        {"a black hole swallows the shot", "O g R", "O . R"},
        {"unless it matches", "O g G G", "O"},
        {"a clear bubble pops with a coloured neighbour", "R R r C", ""},
        {"but not with a colourless one", "C ^ g", "C"},
    });
}

// An armoured bubble counts towards the three but loses only one layer per match, so heavy armour
// becomes plain armour. A closed cage doesn't count, which leaves "Rc R r" with a pair that stays;
// cages then change over at the end of the turn. Of several letters behind a colour the last is on
// top: in "Rca R r" the armour takes the match, and the cage below it opens afterwards.
TEST(Effectors, ShieldOrChangeTheirBubble)
{
    ExpectAll({
        {"armour takes a match in the bubble's place", "Ra R r", "R"},
        {"heavy armour leaves armour", "Rh R r", "Ra"},
        {"a blast goes through armour", "Ra * g", ""},
        {"a closed cage keeps out of matches, and opens after the turn", "Rc R r", "Ro R R"},
        {"an open one takes part", "Ro R r", ""},
        {"or closes", "Ro B g", "Rc B G"},
        {"a counter counts down", "R3 B g", "R2 B G"},
        {"to a diamond", "R1 B g", "D B G"},
        {"a match comes first", "R1 R r", ""},
        {"a firefly sets off the largest group after the drops", "Rf R r . G . B B . G",
         ". . . . G . . . . G"},
        {"or a single bubble when there is no group", "Rf R r . B . G", ". . . . . . G"},
        {"and only the top one of several rules", "Rca R r", "Ro"},
    });
}

// Distances are steps between cells. The paint bomb lands at column 3 and recolours columns 1, 2
// and 4; the iron at 5 has no colour to change, and the R at 6 is three steps away. The rainbow
// completes the pair of R and the pair of B at the same time. In the glitter tie a single B and a
// single R touch the shot; the B is listed first, so every B goes and the R stay.
TEST(PowerUpShots, ActWhereTheyLand)
{
    const struct {
        const char* why;
        BulletBubblePtr shot;
        const char* before;
        const char* after;
    } examples[] = {
        {"radius: all within two steps", std::make_shared<BulletBubbleRadius>(),
         "B B B B B B B \n"
         " G G + . . I",
         "B . . . . B B \n"
         " . . . . . I"},
        {"sideways: its row and the one above", std::make_shared<BulletBubbleSideways>(),
         "R R R . . . . . . . R \n"
         " B B B . . . . . . B \n"
         "G + . . . . . . . . G",
         "R R R . . . . . . . R"},
        {"paint bomb: all within two steps", std::make_shared<BulletBubblePaintBomb>(1), "Y R G + R I R",
         "Y B B . B I R"},
        {"rainbow: every group it touches", std::make_shared<BulletBubbleRainbow>(), "R R + B B . B G",
         ". . . . . . B G"},
        {"rainbow on its own becomes a bubble", std::make_shared<BulletBubbleRainbow>(), ". . + . B",
         ". . B . B"},
        {"glitter: all of the largest neighbour group's colour", std::make_shared<BulletBubbleGlitter>(),
         "B + R R . R . B", "B . . . . . . B"},
        {"of two equal groups the first", std::make_shared<BulletBubbleGlitter>(), "B + R . R . B",
         ". . R . R"},
        {"they set off specials, and aren't swallowed", std::make_shared<BulletBubblePaintBomb>(0),
         "R O + * B", "R O"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        EXPECT_EQ(Play(example.before, example.shot), Tidy(example.after));
    }
}

// The iron in row 12 moves the window down until the G in row 0 is out of sight. The glitter then
// has neither a coloured neighbour nor a visible colour to go by.
TEST(PowerUpShots, WithoutAnyColourInSightTakeOneFromTheWholeBoardOrNone)
{
    BubbleBoard board = BoardFrom("G");
    board.SetBubble(Bubble::NewBubbleOfBubbleType(BubbleType::ObstacleIron, {12, 5}));
    // Without this precondition the G could be found as a visible colour, and the search of the
    // whole board would go untested.
    ASSERT_FALSE(board.IsPositionVisible({0, 0}));
    const auto land = [&] {
        return board.ExecuteBoardAction(std::make_shared<BoardActionBubbleLand>(
                                            std::make_shared<BulletBubbleGlitter>(), RowCol(12, 6), -90.0f),
                                        MoveMode::Fire);
    };
    const auto added = land().FindFirstOfType<BoardActionBubbleAdd>();
    ASSERT_TRUE(added);
    EXPECT_EQ(added->bubble->AsBasic()->colorIndex, 2);

    // Both coloured bubbles have to go, the G and the one that the first shot became, so that the
    // second shot finds no colour at all.
    board.ClearBubbleAt({0, 0});
    board.ClearBubbleAt({12, 6});
    EXPECT_FALSE(land().ContainsType<BoardActionBubbleAdd>());
}

TEST(Matches, NeedAPartThatCanBeSeen)
{
    // The window shows eleven rows; what hangs above can only be reached by rules, not by shots.
    const auto popsAt = [](RowCol landing) {
        BubbleBoard board(11, 6);
        // Rows 0 to 2 are of colour 0. Below them 2 and 1 alternate, so nothing else can match.
        for (int row = 0; row <= 12; ++row)
            board.SetBubble(std::make_shared<BubbleBasic>(RowCol(row, 0), row < 3 ? 0 : 1 + row % 2));
        const auto shot = std::make_shared<BulletBubbleBasic>(0);
        return board
            .ExecuteBoardAction(std::make_shared<BoardActionBubbleLand>(shot, landing, -90.0f),
                                MoveMode::Fire)
            .ContainsType<BoardActionBubblePop>();
    };
    // Both landings touch the same three bubbles of colour 0 and would make four. Only the landing
    // cell differs, so it alone decides.
    EXPECT_FALSE(popsAt({0, 1}));
    EXPECT_TRUE(popsAt({2, 1}));
}

TEST(RandomObstacle, RecoloursItsNeighboursOnceSeen)
{
    const auto countChanges = [](bool isSeen) {
        int changes = 0;
        for (std::uint64_t seed = 0; seed < 20; ++seed) {
            EngineHost::Current().random.Seed(seed);
            BubbleBoard board = BoardFrom("R ? R . B");
            // Set by hand, as these boards don't go through Play, which would mark the obstacle
            // itself.
            board.GetBubbleAt(0, 1)->hasBeenSeen = isSeen;
            const auto shot = std::make_shared<BulletBubbleBasic>(3);
            board.ExecuteBoardAction(std::make_shared<BoardActionBubbleLand>(shot, RowCol(0, 8), -90.0f),
                                     MoveMode::Fire);
            changes += PictureOf(board) != "R ? R . B . . . Y";
            // Pins all cells but the two neighbours, and keeps G, which isn't on the board, out of
            // the new colours.
            EXPECT_THAT(PictureOf(board), testing::MatchesRegex("[RBY] \\? [RBY] . B . . . Y"));
        }
        return changes;
    };
    EXPECT_EQ(countChanges(false), 0);
    // A draw may give both neighbours their old R again, so not every one of the 20 seeds has to
    // count.
    EXPECT_GT(countChanges(true), 10);
}

TEST(Lightning, StrikesUpwardsAndReportsItsWay)
{
    for (std::uint64_t seed = 0; seed < 200; ++seed) {
        SCOPED_TRACE(seed);
        EngineHost::Current().random.Seed(seed);
        BubbleBoard board(11, 6);
        for (int row = 0; row < 10; ++row)
            for (RowCol cell(row, 0); board.IsValid(cell); ++cell.col)
                board.SetBubble(std::make_shared<BubbleBasic>(cell, (row + cell.col) % 4));
        const RowCol origin(9, 5);
        board.SetBubble(Bubble::NewBubbleOfBubbleType(BubbleType::SpecialLightning, origin));
        // Triggers the bubble directly, so no landed shot adds to what is removed.
        const BoardActionList& actions =
            board.ExecuteBoardAction(std::make_shared<BoardActionBubbleTrigger>(
                                         board.GetBubbleAt(origin), nullptr, TriggeredBy::DirectHit),
                                     MoveMode::Fire);

        const auto way = actions.FindFirstOfType<BoardActionBubbleChainPath>();
        ASSERT_TRUE(way);
        std::set<RowCol> struck;
        for (const auto& chainPath : way->chainPaths) {
            // A fork begins at a cell of the path that it leaves.
            int index = chainPath->GetStartChainIndex();
            EXPECT_GE(index, 0);
            for (const RowCol cell : *chainPath) {
                EXPECT_EQ(chainPath->GetChainIndexOfPoint(cell), index++);
                EXPECT_EQ(origin.row - cell.row, chainPath->GetChainIndexOfPoint(cell))
                    << "always one row up";
                // The set counts the cell shared by a fork and its path once.
                struck.insert(cell);
            }
        }
        struck.erase(origin);
        EXPECT_LE(way->chainPaths.size(), 4u);
        EXPECT_GE(struck.size(), 8u);
        // Nine rows lie above the origin, and the limit holds for the path and its forks together.
        EXPECT_LE(struck.size(), 9u);
        for (const RowCol cell : struck)
            EXPECT_FALSE(board.HasBubbleAt(cell));
    }
}

TEST(ShotLog, TellsAShotAsAnExampleForThisFile)
{
    // The description needs the board from before the shot, so the shot is played on a clone.
    const BubbleBoard before = BoardFrom("R R . B \n G");
    BubbleBoard after = before.Clone();
    const BoardActionList actions = after.ExecuteBoardAction(
        std::make_shared<BoardActionBubbleLand>(std::make_shared<BulletBubbleBasic>(0), RowCol(0, 2), -90.0f),
        MoveMode::Fire);
    // The text has the fields of an example in their order: an empty reason to be filled in, the
    // board with the shot drawn in as a small r, and the board afterwards. Only this beginning is
    // compared; a list follows it.
    EXPECT_THAT(DescribeShot(before, actions, after),
                testing::StartsWith("{\"\",\n \"R R r B \\n\"\n \" G\",\n \". . . B\"},\n[\n"));
}

} // namespace vorpex
