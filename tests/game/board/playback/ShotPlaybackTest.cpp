// How the screen plays a shot, and what it leaves behind.
#include "game/board/BoardFixture.h"
#include "game/board/BulletBubbleView.h"
#include "platform/draw/SpriteRenderer.h"
#include "support/GameStage.h"
#include "support/ShownParts.h"

#include <map>

namespace vorpex
{
namespace
{

class PlayedShot : public BoardFixture
{
public:
    explicit PlayedShot(const char* picture) { Show(picture); }

    /// How the views differ from the model, and what else is there.
    std::string Leftovers() const
    {
        // Gathers one line for each thing out of place, so an empty string means that the views
        // match the model.
        std::string found;
        // Only these two children belong to the board for good. Any other is an effect that has
        // outlived its shot.
        for (const Ref<SceneObject>& object : board.Object().Children())
            if (object->Name() != "Bubbles" && object->Name() != "GuideArea")
                found += object->FullPath() + "\n";
        const BubbleBoard& model = *BubbleBoardView::GameBoardModel();
        int bubbles = 0;
        for (const Ref<SceneObject>& object : board.BubbleContainer().Object().Children()) {
            const auto* view = object->GetComponent<BubbleView>();
            const BubblePtr bubble = view ? view->BubbleModel() : nullptr;
            // A view without a bubble is a spare one and is allowed. A view with a bubble must
            // hold the very object the model has at that position, and be switched on.
            if (!view || (bubble && (model.GetBubbleAt(view->position) != bubble || !object->IsSwitchedOn())))
                found += object->FullPath() + "\n";
            bubbles += bubble != nullptr;
        }
        // The loop can't notice a bubble that has no view at all, but the count can.
        if (bubbles != model.GetNumBubbles())
            found += Format("{0} views for {1} bubbles\n", bubbles, model.GetNumBubbles());
        return found;
    }
};

TEST(PlayedShot, LeavesTheBoardAsTheModelIsWheneverItEnds)
{
    const BulletBubblePtr bullets[] = {
        std::make_shared<BulletBubbleBasic>(2),   std::make_shared<BulletBubbleLaser>(),
        std::make_shared<BulletBubbleFireball>(), std::make_shared<BulletBubbleRadius>(),
        std::make_shared<BulletBubbleSideways>(), std::make_shared<BulletBubblePaintBomb>(1),
        std::make_shared<BulletBubbleRainbow>(),  std::make_shared<BulletBubbleGlitter>(),
    };
    for (const BulletBubblePtr& bullet : bullets) {
        // Each bullet is cancelled right after firing, at two moments on the way, and long after
        // it has come to rest, on a new board every time.
        for (const float secondsToCancel : {0.0f, 0.7f, 2.0f, 20.0f}) {
            SCOPED_TRACE(Format("{0}, {1} s", SaveDataToJson(*bullet), secondsToCancel));
            PlayedShot game(R"(
                R Y Y B G G B Y R R B
                 B R R R G G R R B B
                R G Y Y ! Gf % B B Y Y
                 . . O R * G S - . .)");
            game.Fire(bullet);
            game.Play(secondsToCancel);
            game.board.CancelAllBoardAnimations(true);
            game.Play(1.2f); // flames burn out
            EXPECT_EQ(game.Leftovers(), "");
            // The shot must be reported once, whether it was cut short or had ended by itself
            // before the cancel.
            EXPECT_EQ(game.screens.shotsCompleted, 1);
        }
    }
}

TEST(PlayedShot, ShowsWhatChangesAtTheEndOfATurnWithDrops)
{
    PlayedShot game(R"(
        Y1 . . . R R . B
         . . . G)");
    // The red shot pops with the two reds, and the green bubble under them falls. The yellow one's
    // change into a diamond has to show even though drops are played in the same turn.
    game.Fire(std::make_shared<BulletBubbleBasic>(0));
    game.Play(3);
    EXPECT_FALSE(game.board.HasBubbleViewAt({1, 3})) << "it fell";
    EXPECT_EQ(game.ViewAt(0, 0).BubbleModel()->GetBubbleType(), BubbleType::ObstacleDiamond);
}

TEST(PlayedShot, NeverBringsABurstBubbleBack)
{
    // The yellow ones are painted, fall and burst while the blue ones still pop, row by row.
    GameStage<Stage> game(14);
    game.Show(R"(
        B B B B B B B B B B B
         B B B B B B B B B B
        B B B B B B B B B B B
         B B B B B B B B B B
        B B B B B B B B B B B
         B B B B B B B B B B
        B B B B B B B B B B B
         B B B B B B B B B B
        B B B B B B B B B B B
         . . . . % . . . . .
        . . . . Y . . . . . .
         . . . Y . . . . . .
        . . . R . . . . . . .)");
    game.session().LaunchBullet(
        std::make_shared<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleBasic>(2), -90.0f));
    // Keyed by the bubble and not by its view, since a view can be given back and show another
    // bubble later.
    std::map<const Bubble*, bool> hasBurst;
    for (int frame = 0; frame < 200; ++frame) {
        game.Frames();
        // Bubbles are looked for under the camera rig as well as under the board, so one that
        // leaves the board is still followed.
        for (const SceneObject* parent :
             {&game.screen().GameBoardView()->Object(), &game.screen().CameraRig().Object()})
            for (const BubbleView* view : parent->GetComponentsInChildren<BubbleView>()) {
                const SceneObject* body = view->BubbleModel() ? FindShown(view->Object(), "Sprite") : nullptr;
                if (!body)
                    continue;
                const bool isSeen = body->GetComponent<SpriteRenderer>()->color.a > 0;
                // A bubble met for the first time is entered as not burst. Taking the state anew
                // in each frame reports a return once, not in every frame that follows.
                bool& isGone = hasBurst[view->BubbleModel().get()];
                EXPECT_FALSE(isGone && isSeen) << view->BubbleModel()->ToString() << " in frame " << frame;
                isGone = !isSeen;
            }
    }
}

TEST(PlayedShot, ShowsItsBubbleWhenItArrives)
{
    const struct {
        const char* why;
        std::vector<Vector2> path;
        float seconds;
    } examples[] = {
        {"ten bubbles at 25 a second", {{5, 10}, {5, 0}}, 0.4f},
        {"around a corner", {{5, 8}, {11, 0}, {5, 0}}, 0.64f},
        {"no way at all", {{5, 0}}, 0},
    };
    for (const auto& [why, path, seconds] : examples) {
        SCOPED_TRACE(why);
        PlayedShot game("R");
        BubbleBoard& model = *game.session().ActiveBoardModel();
        const BubbleBoard before = model.Clone();
        const BulletBubblePtr bullet = std::make_shared<BulletBubbleBasic>(1);
        const BubblePtr bubble = std::make_shared<BubbleBasic>(RowCol(0, 5), 1);
        // The actions are written by hand, so that the path and with it the time of arrival are
        // known exactly.
        BoardActionList actions;
        actions.Request<BoardActionBubbleLaunch>(bullet, -90.0f);
        actions.Request<BoardActionBulletBubblePath>(path);
        actions.Request<BoardActionBubbleLand>(bullet, bubble->position, -90.0f);
        actions.Request<BoardActionBubbleAdd>(bubble);
        // The list only describes the shot and doesn't change the model, so the bubble is set
        // here. The copy taken above still lacks it.
        model.SetBubble(bubble);
        game.board.PerformBubbleShotAnimationSequence(actions, before);

        const SceneObject& shown = game.ViewAt(0, 5).Object();
        // Looks 0.03 s before the arrival and again 0.03 s after it. The view exists from the
        // start but stays switched off until the shot is there.
        game.Play(std::max(seconds - 0.03f, 0.0f));
        EXPECT_FALSE(shown.IsSwitchedOn());
        game.Play(0.06f);
        EXPECT_TRUE(shown.IsSwitchedOn());
    }
}

TEST(PlayedShot, OfALaserChargesBeforeItFires)
{
    GameStage<Stage> game(0);
    game.Show("R R R R R R R R R R R");
    const auto fire = [&game] {
        const BulletBubblePtr laser = std::make_shared<BulletBubbleLaser>();
        game.session().OnPowerUpToggled(true, laser->GetBulletType());
        game.session().LaunchBullet(std::make_shared<BoardActionBubbleLaunch>(laser, -90.0f));
    };
    // Counts the shots shown at the shooter. There are none while the laser charges and fires, and
    // two once it is over.
    const auto shotsSeen = [&] {
        return game.shooter().Object().GetComponentsInChildren<BulletBubbleView>().size();
    };
    // Column 5 is the middle of the eleven, straight ahead of the shot. Its bubble must survive
    // the charging.
    const auto isHit = [&] { return !game.screen().GameBoardView()->HasBubbleViewAt({0, 5}); };
    fire();
    game.Frames(21); // it charges for 0.4 s, and fires for 0.5 s
    EXPECT_EQ(shotsSeen(), 0u);
    EXPECT_FALSE(isHit());
    game.Frames(30);
    EXPECT_EQ(shotsSeen(), 0u);
    game.Frames(10);
    EXPECT_EQ(shotsSeen(), 2u);
    EXPECT_TRUE(isHit());

    game.UntilShotIsOver();
    fire();
    game.Frames(10);
    // Cancelled while still charging, the shooter has to show both its shots at once, without
    // another frame passing.
    game.screen().GameBoardView()->CancelAllBoardAnimations(true);
    EXPECT_EQ(shotsSeen(), 2u);
}

} // namespace
} // namespace vorpex
