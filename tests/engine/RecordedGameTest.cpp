// One game, shot by shot, as it has always gone. Every build has to replay it exactly.
#include "engine/level/BoardPicture.h"

#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "platform/base/Format.h"
#include "support/Folders.h"

#include <gtest/gtest.h>

#include <map>

namespace vorpex
{
namespace
{

/// Everything that can lie on a board, within reach.
constexpr std::string_view START = "R R R B B Yf B B G G G \n"
                                   " R S R B Y Y B G ? G \n"
                                   "Ga G * Y Y O Y Y ^ Rh R \n"
                                   " G G B D R R I B R R \n"
                                   "Y C B B Ro R Rc B B C Y \n"
                                   " Y Y % G3 G G B7 ! Y Y \n"
                                   ". B B R R - R R G G . \n"
                                   " . Bf R G v G R Gf . .";

// Indexed by the numeric value of the action kind, so the order here has to follow that
// enumeration.
constexpr std::string_view KIND_NAMES[] = {"launch", "path",  "land",  "add",        "trigger", "pop",
                                           "eaten",  "unarm", "arm",   "damage",     "chain",   "drop",
                                           "paint",  "morph", "state", "after drops"};

// The map sorts by kind, so the order in which actions happened doesn't show: land, drop, pop, pop
// gives " land 1 pop 2 drop 1".
std::string Summary(const BoardActionList& actions)
{
    std::map<BoardActionKind, int> counts;
    for (const BoardActionPtr& action : actions)
        ++counts[action->kind];
    std::string summary;
    for (const auto& [kind, count] : counts)
        summary += Format(" {0} {1}", KIND_NAMES[static_cast<int>(kind)], count);
    return summary;
}

// The record holds everything that is compared, so the settings of the shared host are fixed
// before the first shot and each shot adds its summary and the board after it.
std::string PlayTheGame()
{
    EngineHost& host = EngineHost::Current();
    // The angles are drawn from this generator too, so one additional draw anywhere in the engine
    // shifts all that follow.
    host.random.Seed(20);
    host.getFireballBounceLimit = [] { return 2; };
    BubbleBoard board = BoardFrom(START);
    std::string record;
    for (int shotNumber = 1; shotNumber <= 21; ++shotNumber) {
        // Refills the board in place once it runs low, so that late shots still have something to
        // hit.
        if (board.GetNumBubbles() < 30)
            BoardFrom(START).CloneInto(board);
        const int color = board.GetNextBulletColor();
        // Shots 3, 6, 9 up to 21 give the types 1 to 7, the others type 0.
        const auto type = BulletBubbleType(shotNumber % 3 == 0 ? shotNumber / 3 : 0); // each power-up once
        BulletBubblePtr shot = std::make_shared<BulletBubbleBasic>(color);
        if (type != BulletBubbleType::Basic)
            shot = BulletBubble::NewBulletOfBulletType(type);
        // Changes with each shot, since the host has to answer for the one that is being fired.
        host.isLoadedShotFireball = [type] { return type == BulletBubbleType::Fireball; };
        const float angle = host.random.Range(-140.0f, -40.0f);
        const auto launch = std::make_shared<BoardActionBubbleLaunch>(shot, angle);
        // Aims first, as a player would. The area is thrown away, but whatever aiming changes or
        // draws still shows in the record.
        if (const auto landing =
                board.ExecuteBoardAction(launch, MoveMode::Aim).FindFirstOfType<BoardActionBubbleLand>())
            shot->GetAffectedArea(board, landing->position, angle);
        const BoardActionList& actions = board.ExecuteBoardAction(launch, MoveMode::Fire);
        record += Format("shot {0}: {1} {2} at {3}\n{4}\n{5}\n\n", shotNumber, NameOf(type), color, angle,
                         Summary(actions), PictureOf(board));
    }
    // The host outlives this function, so its callbacks are taken back before other tests run.
    host.isLoadedShotFireball = nullptr;
    host.getFireballBounceLimit = nullptr;
    return record;
}

} // namespace

TEST(RecordedGame, GoesAsItAlwaysHas)
{
    const std::string game = PlayTheGame();
    const Path recording = SourceFolder() / "tests/engine/recorded-game.txt";
    // A recording that can't be read equals no game, so it also leads to the new one being written
    // and the test failing.
    if (ReadFile(recording) == game)
        return;
    const Path actual = BuildFolder() / "recorded-game.txt";
    ASSERT_TRUE(WriteFileAtomically(actual, game));
    FAIL() << "The rules play another game now. Compare " << recording << " with " << actual
           << ", and copy the new one over it if the change is meant.";
}

} // namespace vorpex
