// When which part of a shot plays, on boards small enough to read.
#include "engine/BoardActions.h"
#include "engine/BulletBubble.h"
#include "engine/EngineHost.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/playback/BoardActionTimingProcessor.h"
#include "platform/base/Format.h"
#include "support/BoardPicture.h"

#include <gtest/gtest.h>

#include <cmath>

namespace vorpex
{
namespace
{

// The expected times below follow from these defaults, so they change with them.
const BubbleAnimationParameters parameters; // a chain's link takes 0.07 s, damage 0.07 s a cell, a pop 0.8 s

/// The start of each cell's first pop or drop after the landing, in hundredths of a second: "0,4:7 1,5:14".
std::string TimesOf(std::string_view picture, const BulletBubblePtr& bullet, float angle, BoardActionKind kind)
{
    // A fixed seed lets whatever the board draws at random come out the same in each run.
    EngineHost::Current().random.Seed(1);
    BubbleBoard board = BoardFrom(picture);
    // The shot changes the board, but the processor needs it as it was before.
    const BubbleBoard before = board.Clone();
    const BoardActionList actions =
        board.ExecuteBoardAction(std::make_shared<BoardActionBubbleLaunch>(bullet, angle), MoveMode::Fire);
    BoardActionTimingProcessor processor(parameters);
    processor.ProcessBoardActions(actions, before);
    std::string times;
    // A group's time counts from the start of its phase, so the two are added: 0 + 0.07 s is
    // written as 7. Groups without an action of the wanted kind write nothing.
    for (const PhaseGridPtr& phase : processor.actionPhaseGrids)
        phase->ForEachActionGroup([&](const TimingGroupPtr& group) {
            for (const BoardActionPtr& action : group->actionList)
                if (action->kind == kind)
                    times += Format("{0},{1}:{2} ", group->position.row, group->position.col,
                                    std::lround(100 * (phase->phaseStartTimeOffset + group->actionTime)));
        });
    return times;
}

TEST(ShotTiming, FollowsTheShotThroughTheBoard)
{
    const auto red = std::make_shared<BulletBubbleBasic>(0);
    // In the first example the shot rests at 1,5 and pops at 0 together with the red at 0,5. Each
    // cell farther along the row adds a link of 0.07 s, so 0,0, five cells on, pops at 5 x 7 = 35.
    // In the second, the two greens are in different rows but hang together, so both fall at 14.
    const struct {
        const char* why;
        const char* board;
        BulletBubblePtr bullet;
        float angle;
        BoardActionKind kind;
        const char* times;
    } examples[] = {
        {"matches pop ring by ring from where the shot lands", "R R R R R R . . . . .", red, -86,
         BoardActionKind::Pop, "1,5:0 0,5:0 0,4:7 0,3:14 0,2:21 0,1:28 0,0:35 "},
        {"what hangs together falls together after the last pop beside it",
         ". . . . R R . . . . .\n . . . G . . . . . .\n. . . G . . . . . . .", red, -84, BoardActionKind::Drop,
         "1,3:14 2,3:14 "},
        {"a bomb's damage travels outward", ". . . B * B B . . . .", red, -90, BoardActionKind::Pop, ""},
    };
    for (const auto& example : examples) {
        // Names the example in a failure's message. The loop goes on after one, so a single run
        // shows every example that fails.
        SCOPED_TRACE(example.why);
        EXPECT_EQ(TimesOf(example.board, example.bullet, example.angle, example.kind), example.times);
    }
}

} // namespace
} // namespace vorpex
