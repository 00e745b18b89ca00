#include "game/shooter/WorldSpaceButton2D.h"
#include "support/GameStage.h"
#include "support/WatchableScene.h"

namespace vorpex
{
namespace
{

using Scene = GameStage<WatchableScene>;

constexpr const char* board = R"(
    R  R  Y  Y  G  R  G  G  G  G  G
     R  B  Y  G  Y  Y  G  B  B  G
    G  R  R  Y  G  Y  B  R  B  B  B
     B  R  G  Y  B  B  B  B  Y  Y
    B  B  .  .  .  R  B  .  .  G  G
     B  .  .  .  .  .  .  .  R  B
)";

TEST(ShooterScene, AimsFiresAndSwaps)
{
    Scene scene(1, "shooter");
    Scene::Show(board);
    const auto aim = [&scene](float angle) { scene.Press(Scene::Towards(angle)); };
    const auto moveTo = [&scene](float angle) { scene.Move(Scene::Towards(angle)); };

    scene.Do("A finger aims straight at the board", [&] { aim(-110); });
    scene.Do("It aims at the wall, and the line bounces", [&] { moveTo(-151); });
    scene.Do(
        "Below the shooter nothing is aimed at", [&] { moveTo(20); }, 0.1f);
    scene.Do("It bounces twice", [&] { moveTo(-17); });
    scene.Do(
        "Lifted, it fires", [&] { scene.Release(Scene::Towards(-17)); }, 0.2f);
    scene.WaitUntil("The next shot is loaded", [] { return Scene::session().CanShoot(); });
    const Vector2 circle = Scene::OnScreen(
        Scene::shooter().Object().GetComponentInChildren<WorldSpaceButton2D>()->GetTransform().Position());
    scene.Do(
        "A tap on the wheel turns it", [&] { scene.Tap(circle); }, 0.1f);
    scene.WaitUntil("The shots have changed places", [] { return Scene::session().CanShoot(); });
}

TEST(ShooterScene, StandsOnEveryScreen)
{
    const struct {
        const char* device;
        Screen::Facts screen;
    } examples[] = {
        {"phone", {.width = 1080, .height = 1920}},
        {"long phone", {.width = 1080, .height = 2400, .insetTop = 80, .insetBottom = 50}},
        {"upright tablet", {.width = 1536, .height = 2048, .dotsPerInch = 264, .isTablet = true}},
        {"tablet held sideways", {.width = 2048, .height = 1536, .dotsPerInch = 264, .isTablet = true}},
    };
    for (const auto& example : examples) {
        constexpr int levelWithAllPowerUps = 50;
        Scene scene(levelWithAllPowerUps, std::string("footer on a ") + example.device, example.screen);
        scene.Do("All power-ups are unlocked", [&] { scene.Press(Scene::Towards(-70)); });
    }
}

TEST(ShooterScene, GuidesThroughTutorials)
{
    const struct {
        const char* lesson;
        int levelIndex;
        BulletBubbleType powerUp;
    } examples[] = {
        {"Bounce off the wall", 3, BulletBubbleType::Basic},
        {"Fire a bomb", 7, BulletBubbleType::Radius},
        {"Fire a laser", 12, BulletBubbleType::Laser},
    };
    for (const auto& example : examples) {
        Scene scene(example.levelIndex, "tutorial", Screen::Facts{.width = 540, .height = 1080});
        scene.Do(
            example.lesson,
            [&] {
                if (example.powerUp != BulletBubbleType::Basic)
                    Scene::session().OnPowerUpToggled(true, example.powerUp);
            },
            1);
    }
}

/// For people to judge the motion.
TEST(ShooterScene, MovesSoftly)
{
    Scene scene(1, "shooter", Screen::Facts{.width = 540, .height = 1080});
    const Rect wheel(180, 780, 180, 180);
    const auto shoot = [&scene] {
        scene.Press(Scene::Towards(-110));
        scene.Frames(6);
        scene.Release(Scene::Towards(-110));
    };
    shoot();
    scene.Film("reloads", wheel, 8, 8);
    scene.UntilShotIsOver();
    Scene::session().SwapBullets({});
    scene.Film("swaps", wheel, 8, 8);
    scene.UntilShotIsOver();

    for (const auto booster :
         {BubblePreLevelBoosterType::ThirdBubbleSwap, BubblePreLevelBoosterType::ExtraShots})
        Scene::inventory().GetPreLevelBoosterItemDataForType(booster)->isCurrentlyActive = true;
    Scene::session().DealGame(1);
    Scene::shooter().PerformLoadFromEmptyAnimation();
    scene.Frames(120);
    scene.Film("begins with three and with extra shots", {180, 730, 280, 230}, 32, 8);
    scene.UntilShotIsOver();
    Scene::session().SwapBullets({});
    scene.Film("swaps three", wheel, 8, 8);
    scene.UntilShotIsOver();
    shoot();
    scene.Film("reloads from three", wheel, 8, 8);
}

TEST(ShooterScene, ChargesAndFiresAPowerUp)
{
    Scene scene(12, "power-up");
    Scene::inventory().GetPowerUpDataForType(BulletBubbleType::Radius)->SetCurrentChargeCount(1);
    Scene::inventory().GetPowerUpDataForType(BulletBubbleType::Laser)->SetCurrentChargeCount(0);
    Scene::Show(board);
    const auto tap = [&scene](BulletBubbleType type) {
        scene.Tap(Scene::OnScreen(Scene::footer().GetPowerUpBulletViewContainerForType(type)->Position()));
    };

    scene.Do("One bomb is ready", [] {});
    scene.Do(
        "Bubbles charge the other one", [] { Scene::footer().AddPowerUpViewChargeForPops(5, 0); }, 1);
    scene.Do(
        "It is full", [] { Scene::footer().AddPowerUpViewChargeForPops(3, 0); }, 0.7f);
    scene.Do(
        "Words tell so", [] {}, 0.4f);
    scene.Do(
        "The shot flies to its button", [] {}, 0.6f);
    scene.Do(
        "Two bombs are ready", [] {}, 1);
    scene.Do("A tap loads one", [&] { tap(BulletBubbleType::Radius); });
    scene.Do("Its reach shows while aiming", [&] { scene.Press(Scene::Towards(-100)); });
    scene.Do(
        "It flies", [&] { scene.Release(Scene::Towards(-100)); }, 0.15f);
    scene.WaitUntil("The other shots are back", [] { return Scene::session().CanShoot(); });
}

} // namespace
} // namespace vorpex
