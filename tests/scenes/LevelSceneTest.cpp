/*
 * Plays whole levels on a small phone, from the deal to the win or the loss. A GameStage sets up
 * the game, a SelfPlayer or scripted touches move it on, and the tests wait for states of the
 * session or the screen before they go on. Films are taken in between, so the order of the steps
 * is also the order of the pictures.
 */
#include "game/app/SelfPlayer.h"
#include "game/economy/BubbleInventoryItemData.h"
#include "game/screens/BubbleScreenController.h"
#include "platform/ui/EventSystem.h"
#include "support/GameStage.h"
#include "support/WatchableScene.h"

namespace vorpex
{
namespace
{

using Scene = GameStage<WatchableScene>;
constexpr Screen::Facts SMALL_PHONE{.width = 360, .height = 720};
// The same 360 by 720 as SMALL_PHONE; the two have to change together, or the films would show
// only a part.
constexpr Rect WHOLE_SCREEN{0, 0, 360, 720};

TEST(LevelScene, BeginsAtItsTopWithBoostersAtWork)
{
    Scene scene(0, "new level", SMALL_PHONE);
    // The boosters are switched on before the deal, so that the new game starts with them.
    for (const auto booster : {BubblePreLevelBoosterType::PopulateBombs, BubblePreLevelBoosterType::FireFlies,
                               BubblePreLevelBoosterType::ExtraShots})
        Scene::inventory().GetPreLevelBoosterItemDataForType(booster)->isCurrentlyActive = true;
    BubbleScreenController::instance()->TransitionToSagaMapScreen(Animate::No, true);
    Scene::session().DealGame(29, true); // at once, without asking for an ad
    scene.Film("comes in", WHOLE_SCREEN, 60, 15);
    scene.WaitUntil("The first shot is loaded", [] { return Scene::session().CanShoot(); });
}

TEST(LevelScene, IsWon)
{
    Scene scene(0, "level", SMALL_PHONE);
    SelfPlayer player;
    const auto play = [&](const std::string& step, const std::function<bool()>& condition) {
        scene.WaitUntil(
            step,
            [&] {
                // The condition is asked before the player acts, so no further move is made once
                // it holds.
                if (condition())
                    return true;
                player.Act();
                return false;
            },
            60);
    };
    const int firstStar = Scene::session().Score().GetStarThresholds()[0];
    play("Enough for a star", [&] { return Scene::session().Score().currentTotalScore() >= firstStar; });
    scene.Film("shows the star", WHOLE_SCREEN, 30, 15);
    play("The board is clear",
         [] { return Scene::screen().GameBoardView()->IsAnimatingClearBoardSequence(); });
    scene.Film("celebrates", WHOLE_SCREEN, 75, 15);
    play("On to the map", [] { return BubbleScreenController::instance()->IsSagaMapCurrent(); });
    scene.Film("leads to the next one", WHOLE_SCREEN, 75, 15);
    // The stage began at index 0, so a win leads to index 1.
    play("The next level is there", [] { return Scene::session().LevelIndex() == 1; });
}

TEST(LevelScene, IsLost)
{
    Scene scene(4, "lost level", SMALL_PHONE);
    const auto shootUntilLeft = [&](int shots) {
        // The angle flips around -90: -40 gives -180 + 40 = -140, and that gives -40 again. The
        // shots thus go to both sides in turn.
        for (float angle = -40; Scene::session().CurrentNumOfBullets() > shots; angle = -180 - angle) {
            // The toast of new goals would take the touch.
            scene.Until(
                [&] { return Scene::session().CanShoot() && !EventSystem::ObjectAt(Scene::Towards(angle)); },
                20);
            scene.Press(Scene::Towards(angle));
            scene.Frames(3);
            scene.Release(Scene::Towards(angle));
            scene.Frames(2);
        }
    };
    shootUntilLeft(5);
    scene.Film("warns", WHOLE_SCREEN, 45, 15);
    // The last shot of the first round has to land before the second round starts.
    scene.UntilShotIsOver();
    shootUntilLeft(0);
    scene.Film("ends", WHOLE_SCREEN, 45, 15);
    scene.Until([] { return !Scene::session().IsGameInProgress(); }); // the last shot may fly for longer
    SelfPlayer player;
    scene.WaitUntil("It begins anew", [&player] {
        player.Act();
        return Scene::session().IsGameInProgress();
    });
    // The count had been shot down to 0, so more than 5 can only come from a new deal.
    EXPECT_GT(Scene::session().CurrentNumOfBullets(), 5);
}

} // namespace
} // namespace vorpex
