// When which part of a shot plays, on boards small enough to read.
#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BoardPicture.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/playback/BoardActionTimingProcessor.h"
#include "platform/base/Format.h"

#include <gtest/gtest.h>

#include <cmath>

namespace vorpex
{
namespace
{

// Shared by all rows, so the expected times follow from these values. In the first row the bubble
// next to the landing pops at 0 and each further link adds 0.07 s, which puts 0,0 five links later
// at 35. In the zap row damage starts at 0,3, so 0,5, two cells away, pops at 14.
const BubbleAnimationParameters parameters; // a chain's link takes 0.07 s, damage 0.07 s a cell, a pop 0.8 s

/// The start of each pop or drop after the landing, in hundredths of a second: "0,4:7 1,5:14".
std::string TimesOf(std::string_view picture, BoardActionKind kind, const BulletBubblePtr& bullet = nullptr)
{
    // Reseeding on each call keeps whatever the shot draws from the engine's generator the same,
    // no matter which rows ran before.
    EngineHost::Current().random.Seed(1);
    BoardPicture parsed = ParsePicture(picture);
    // The copy has to be made before the shot is executed on parsed.board, because the processor
    // is given the old board next to the list of actions.
    const BubbleBoard before = parsed.board.Clone();
    // The landing alone is handed in. The pops, drops and colour changes that the rows look for
    // come back in the returned list as its consequences.
    const BoardActionList& actions = parsed.board.ExecuteBoardAction(
        std::make_shared<BoardActionBubbleLand>(
            bullet ? bullet : std::make_shared<BulletBubbleBasic>(parsed.shotColor), parsed.landing, -90.0f),
        MoveMode::Fire);
    BoardActionTimingProcessor processor(parameters);
    processor.ProcessBoardActions(actions, before);
    std::string times;
    for (const PhaseGridPtr& phase : processor.actionPhaseGrids)
        phase->ForEachActionGroup([&](const TimingGroupPtr& group) {
            // Place and time belong to the group, so two matching actions in one group would give
            // the same entry twice. Entries keep the order of phases and groups and are not sorted
            // by time: the sideways zap lists 0,0:21 before 0,1:14 and 0,2:7.
            for (const BoardActionPtr& action : group->actionList)
                if (action->kind == kind)
                    times += Format("{0},{1}:{2} ", group->position.row, group->position.col,
                                    std::lround(100 * (phase->phaseStartTimeOffset + group->actionTime)));
        });
    return times;
}

TEST(ShotTiming, FollowsTheShotThroughTheBoard)
{
    const struct {
        const char* why;
        const char* board;
        BoardActionKind kind;
        const char* times;
        // Left null, it makes TimesOf shoot a basic bubble in the picture's shot colour.
        BulletBubblePtr bullet = nullptr;
    } examples[] = {
        {"matches pop ring by ring from where the shot lands", "R R R R R R r", BoardActionKind::Pop,
         "0,6:0 0,5:0 0,4:7 0,3:14 0,2:21 0,1:28 0,0:35 "},
        {"what hangs together falls together after the last pop beside it", "R R R r \n . G \n . G",
         BoardActionKind::Drop, "1,1:14 2,1:14 "},
        {"a special's damage travels outward", "B B * g G", BoardActionKind::Pop, "0,3:0 0,2:0 0,1:7 "},
        {"one special sets off the next", "B B * * g", BoardActionKind::Pop, "0,4:0 0,3:0 0,2:7 0,1:14 "},
        {"a sideways zap runs both ways", "B B B - g B", BoardActionKind::Pop,
         "0,4:0 0,3:0 0,0:21 0,1:14 0,2:7 0,5:14 "},
        {"a lightning runs from bubble to bubble", "B B Y \n B Y \n B ! g", BoardActionKind::Pop,
         "2,2:0 2,1:0 1,1:10 0,2:20 "},
        {"also when a power-up sets it off twice", "B G Y \n B R \n B ! +", BoardActionKind::Pop,
         "2,2:0 2,1:0 1,1:10 0,1:20 0,2:20 ", std::make_shared<BulletBubbleGlitter>()},
        {"paint splashes once its bomb has swelled", "B Y % r Y", BoardActionKind::ColorChange, "0,1:32 "},
        {"armour breaks in its turn", "R Ra R r", BoardActionKind::EffectorRemove, "0,1:7 "},
        {"a firefly waits for the drops", "Rf R r . G . B B . G", BoardActionKind::Pop,
         "0,2:0 0,1:0 0,0:7 0,6:167 0,7:174 "},
        {"and for the camera, which follows a shorter board",
         "Y . . . . . B B \n Y \n Rf R r \n . G \n . G \n . G \n . G \n . G \n . G \n . G \n . G \n . G \n . "
         "G",
         BoardActionKind::Pop, "2,2:0 2,1:0 2,0:7 0,0:214 1,0:207 "},
        {"a power-up shot works from its landing", "B B B + B B B", BoardActionKind::Pop,
         "0,2:7 0,4:7 0,1:14 0,5:14 ", std::make_shared<BulletBubbleRadius>()},
        {"a laser hits its whole line at once", ". . . . . B Y \n . . . . . R \n . . . . . Y +",
         BoardActionKind::Pop, "2,5:0 1,5:0 0,5:0 ", std::make_shared<BulletBubbleLaser>()},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        // The whole text is compared, so an extra, missing or doubled entry fails the row just as
        // a wrong time does. The space at the end of each expected text comes from TimesOf.
        EXPECT_EQ(TimesOf(example.board, example.kind, example.bullet), example.times);
    }
}

} // namespace
} // namespace vorpex
