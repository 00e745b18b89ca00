// The order in which a move is resolved.
#include "engine/level/BoardPicture.h"

#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BubbleEffector.h"
#include "engine/bubbles/BulletBubble.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;
using Kind = BoardActionKind;

// Reduces a turn to its kinds, so that a test can state the whole sequence at once and a failure
// prints both.
std::vector<Kind> KindsOf(const BoardActionList& actions)
{
    std::vector<Kind> kinds;
    for (const BoardActionPtr& action : actions)
        kinds.push_back(action->kind);
    return kinds;
}

BoardActionPtr Launch(int color, float angle = -90)
{
    return std::make_shared<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleBasic>(color), angle);
}

} // namespace

// The list also holds what would follow, the path and the landing, but the landing keeps -1 as its
// time, which marks it as not performed. The board must stay as it was, down to the mark for
// bubbles that have been seen.
TEST(Turn, AimingPerformsTheLaunchAlone)
{
    BubbleBoard board = BoardFrom(". . . . Ro R . . . . .");
    const BoardActionList actions = board.ExecuteBoardAction(Launch(0), MoveMode::Aim);
    EXPECT_THAT(KindsOf(actions), ElementsAre(Kind::Launch, Kind::BulletPath, Kind::Land));
    EXPECT_EQ(actions[0]->timeProcessed, 0);
    EXPECT_EQ(actions[2]->timeProcessed, -1);
    EXPECT_EQ(PictureOf(board), ". . . . Ro R");
    EXPECT_FALSE(board.GetBubbleAt(0, 5)->hasBeenSeen);
}

// The red shot makes three with Rf and R, and the G below them loses its hold and drops. Only then
// does the firefly act, taking the two B. Last, the turn's end changes Yo into Yc, the one bubble
// that remains.
TEST(Turn, ResolvesMatchesThenDropsThenWhatWaitsForThemThenTheTurnsEnd)
{
    BubbleBoard board = BoardFrom(". . . . Rf R . B B Yo .\n"
                                  " . . . . G . . . . .");
    const BoardActionList actions = board.ExecuteBoardAction(Launch(0, -86), MoveMode::Fire);
    EXPECT_THAT(KindsOf(actions),
                ElementsAre(Kind::Launch, Kind::BulletPath, Kind::Land, Kind::Add, //
                            Kind::Trigger, Kind::Trigger, Kind::Trigger,           // the match
                            Kind::Pop, Kind::Pop, Kind::Pop, Kind::Drop,           //
                            Kind::ExecuteAfterDrops, Kind::Trigger, Kind::Trigger, // the firefly
                            Kind::Pop, Kind::Pop, Kind::InternalStateChange));
    // The time is the action's place in the processing order, counted from 0, so the returned list
    // is sorted by when things happened.
    for (int i = 0; i < actions.Count(); ++i)
        EXPECT_EQ(actions[i]->timeProcessed, i);
    EXPECT_EQ(PictureOf(board), ". . . . . . . . . Yc");
}

// The pop was requested third but goes first; colour change and morph keep their order behind it.
// The second pop finds its bubble gone and leaves no trace in the result.
TEST(Turn, PrimaryActionsGoFirstAndOthersInTheirOrder)
{
    BubbleBoard board = BoardFrom("R B G");
    BoardActionList requests;
    requests.Request<BoardActionBubbleColorChange>(board.GetBubbleAt(0, 0), 3);
    requests.Request<BoardActionBubbleMorph>(board.GetBubbleAt(0, 1),
                                             std::make_shared<BubbleBasic>(RowCol(0, 1), 2));
    requests.Request<BoardActionBubblePop>(board.GetBubbleAt(0, 2));
    requests.Request<BoardActionBubblePop>(board.GetBubbleAt(0, 2)); // it is gone by then
    EXPECT_THAT(KindsOf(board.ExecuteBoardActions(requests, MoveMode::Fire)),
                ElementsAre(Kind::Pop, Kind::ColorChange, Kind::Morph));
    // R was recoloured to 3, Y; B was morphed into G; the old G is popped.
    EXPECT_EQ(PictureOf(board), "Y G");
    EXPECT_EQ(board.bulletColors.nextBulletColorOverride, 3);
    EXPECT_TRUE(board.ExecuteBoardActions({}, MoveMode::Fire).IsEmpty());
}

// An action that can't be applied is missing from the returned list, not reported as an error. The
// examples share one board, which works because each must leave it unchanged for the next.
TEST(Turn, RequestsThatNoLongerApplyAreDropped)
{
    BubbleBoard board = BoardFrom("R Ra");
    // The board's own objects are needed: most requests here should fail for their content, not
    // because they name a foreign bubble.
    const BubblePtr red = board.GetBubbleAt(0, 0);
    const BubblePtr armoured = board.GetBubbleAt(0, 1);
    // Effectors are matched by identity, so a new armour that equals the worn one can't be
    // removed. A bubble in a request must fit what is in its cell: a blue one at [0,0] doesn't
    // stand for the red one there.
    const std::pair<const char*, BoardActionPtr> examples[] = {
        {"the colour that it has", std::make_shared<BoardActionBubbleColorChange>(red, 0)},
        {"a bubble that is there already", std::make_shared<BoardActionBubbleAdd>(red)},
        {"a filled cell",
         std::make_shared<BoardActionBubbleLand>(std::make_shared<BulletBubbleBasic>(1), RowCol(0, 0))},
        {"no cell",
         std::make_shared<BoardActionBubbleLand>(std::make_shared<BulletBubbleBasic>(1), RowCol::INVALID)},
        {"an effector that only looks the same", std::make_shared<BoardActionBubbleEffectorRemove>(
                                                     armoured, std::make_shared<BubbleEffectorArmor>())},
        {"a second armour", std::make_shared<BoardActionBubbleEffectorSpread>(
                                armoured, std::make_shared<BubbleEffectorArmor>())},
        {"no taker", std::make_shared<BoardActionBubbleSpecialDamage>(red, nullptr)},
        {"another bubble in its place",
         std::make_shared<BoardActionBubblePop>(std::make_shared<BubbleBasic>(RowCol(0, 0), 1))},
        {"a record without its bubble", std::make_shared<BoardActionBubbleTrigger>()},
    };
    for (const auto& [why, action] : examples) {
        SCOPED_TRACE(why);
        EXPECT_TRUE(board.ExecuteBoardAction(action, MoveMode::Fire).IsEmpty());
        EXPECT_EQ(PictureOf(board), "R Ra");
    }
}

TEST(Turn, ActionsFromARecordChangeTheBoardsOwnBubbles)
{
    BubbleBoard board = BoardFrom("Ra B");
    // Goes through saved data, so the action holds copies of the bubbles, and the board has to
    // find its own by their position.
    const auto recorded = [](const BoardAction& action) {
        return BoardAction::NewActionFromData(SaveData(action));
    };
    board.ExecuteBoardAction(recorded(BoardActionBubbleColorChange(board.GetBubbleAt(0, 1), 2)),
                             MoveMode::Fire);
    board.ExecuteBoardAction(
        recorded(BoardActionBubbleTrigger(board.GetBubbleAt(0, 0), nullptr, TriggeredBy::ColorMatch)),
        MoveMode::Fire);
    // The trigger takes only the armour off Ra and leaves R behind, and B has become G. Had the
    // copies been changed instead, the picture would still be "Ra B".
    EXPECT_EQ(PictureOf(board), "R G");
}

// Thirteen rows are more than the screen shows, so row 1 lies above it and row 5 on it. Both
// counters start at 5 and only the one that is seen goes down, to 4.
TEST(Turn, BubblesAreSeenOnceTheyAreOnTheScreenAtItsStart)
{
    BubbleBoard board(11, 6);
    for (int row = 0; row <= 12; ++row)
        board.SetBubble(std::make_shared<BubbleBasic>(RowCol(row, 0), 0));
    board.GetBubbleAt(1, 0)->AddEffector(std::make_shared<BubbleEffectorCounter>(5));
    board.GetBubbleAt(5, 0)->AddEffector(std::make_shared<BubbleEffectorCounter>(5));
    // A blue shot at a column of red bubbles makes no match, so both counters are still there to
    // be looked at.
    board.ExecuteBoardAction(Launch(1, -20), MoveMode::Fire);
    EXPECT_FALSE(board.GetBubbleAt(1, 0)->hasBeenSeen);
    EXPECT_EQ(board.GetBubbleAt(1, 0)->GetEffector<BubbleEffectorCounter>()->counterValue, 5);
    EXPECT_TRUE(board.GetBubbleAt(5, 0)->hasBeenSeen);
    EXPECT_EQ(board.GetBubbleAt(5, 0)->GetEffector<BubbleEffectorCounter>()->counterValue, 4);
}

} // namespace vorpex
