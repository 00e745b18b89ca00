/*
 * Checks the power-up buttons of the footer against the inventory behind them. The two keep
 * separate tallies of charge: the inventory takes a shot's charge at once, while the button is fed
 * through the footer and catches up over the following frames, so tests feed both, let time pass
 * and compare. Other tests tap buttons to load, exchange or put back a power-up shot, or resize
 * the window, after which the button must show the same state again.
 */
#include "game/hud/ButtonPowerUp.h"

#include "core/ui/KESUIManager.h"
#include "engine/actions/BoardActions.h"
#include "game/board/BubbleView.h"
#include "game/data/BubbleDefinitions.h"
#include "game/data/BubblePowerUpDefinitionData.h"
#include "game/hud/BubbleGameScreenFooterElements.h"
#include "game/hud/BubblePowerUpChargedAnimation.h"
#include "platform/text/WorldText.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Toggle.h"
#include "support/GameStage.h"
#include "support/Languages.h"
#include "support/ShownParts.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

/// On a level after the bomb and the laser have been introduced: eight pops make a bomb.
class PowerUpGame : public GameStage<Stage>
{
public:
    // Clears the progress as well as setting the count, so that fills start from zero. The button
    // learns of both through the footer call.
    explicit PowerUpGame(int bombs = 0) : GameStage(14)
    {
        inventory().GetPowerUpDataForType(BulletBubbleType::Radius)->SetCurrentChargeCount(bombs);
        inventory().GetPowerUpDataForType(BulletBubbleType::Radius)->SetCurrentChargeProgress(0);
        footer().UpdatePowerUpViewCharge(false);
    }
    // Looks the button up anew on each call, so it follows the footer element on display, also
    // after a resize. Being static, it serves a stage on another level too.
    static ButtonPowerUp& Button(BulletBubbleType type = BulletBubbleType::Radius)
    {
        return *footer().currentlyDisplayedElement()->GetPowerUpButtonForType(type);
    }
    void Tap(BulletBubbleType type = BulletBubbleType::Radius) { Stage::Tap(PlaceOfPowerUp(type)); }
    static BulletBubbleType LoadedType() { return session().CurrentBulletModel()->GetBulletType(); }
    /// As a shot does: the inventory has its charge at once, the button when the bubbles have gone.
    static void Pop(float charge)
    {
        inventory().AddPowerUpChargeForPopsAndDrops(charge, 0);
        footer().AddPowerUpViewChargeForPops(charge, 0);
    }
};

TEST(PowerUpButton, FillsWithWhatBubblesBring)
{
    struct Gain {
        float charge;
        float wait; // seconds until the next
    };
    // With 8 for a full charge, gains of 2, 2 and 2 fill 6/8 = 0.75, and 10 gives one bomb with
    // 2/8 = 0.25 left over. 7.8 would be 0.975 but is drawn at the gap amount, so that nearly full
    // does not look full. Two bombs are the limit: from 1, a gain of 8 makes 2, and 6 more show a
    // full bar but no third bomb.
    const struct {
        const char* why;
        int bombs;
        std::vector<Gain> gains;
        int bombsShown;
        float fill;
    } examples[] = {
        {"half a charge", 0, {{4, 2}}, 0, 0.5f},
        {"quick gains follow each other", 0, {{2, 0}, {2, 0.1f}, {2, 2}}, 0, 0.75f},
        {"nearly full leaves a gap", 0, {{7.8f, 2}}, 0, ButtonPowerUp::POWER_UP_THRESHOLD_GAP_FILL_AMOUNT},
        {"many small ones make a whole", 0, std::vector<Gain>(40, {0.2f, 0.05f}), 1, 0},
        {"a full charge, and what is left over", 0, {{10, 5}}, 1, 0.25f},
        {"each gain beyond a full charge counts", 0, {{7, 0}, {2, 0}, {2, 0}, {1, 5}}, 1, 0.5f},
        {"gains while it celebrates count", 0, {{8, 1.5f}, {4, 5}}, 1, 0.5f},
        {"no more than fit", 1, {{8, 4}, {6, 4}}, 2, 1},
        {"nothing", 1, {{0, 1}}, 1, 0},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        PowerUpGame game(example.bombs);
        for (const Gain& gain : example.gains) {
            game.Pop(gain.charge);
            game.Seconds(gain.wait);
        }
        game.Until([&] { return !game.Button().IsBecomeChargedEffectPlaying(); });
        game.Frames(60);
        EXPECT_EQ(game.Button().GetCurrentVisualChargeCount(), example.bombsShown);
        EXPECT_NEAR(game.Button().CurrentRectFillPercent(), example.fill, 0.001f);
    }
}

TEST(PowerUpButton, CelebratesABombJustWhenTheInventoryGetsOne)
{
    // The shots make 40 pops in all. The checks at the head of the loop find no bomb up to 37, so
    // both tallies must reach it with the last 3, neither of them a shot early or late.
    PowerUpGame game;
    const float charge = game.session().GetBubbleDefinitions().popChargeAmount;
    // The inventory adds shot by shot, the button bubble by bubble: their sums round differently.
    for (const int pops : {9, 7, 7, 8, 6, 3}) {
        EXPECT_EQ(game.Button().GetCurrentVisualChargeCount(), 0);
        EXPECT_EQ(game.inventory().GetCurrentPowerUpChargeCount(BulletBubbleType::Radius), 0);
        game.inventory().AddPowerUpChargeForPopsAndDrops(static_cast<float>(pops) * charge, 0);
        for (int i = 0; i < pops; ++i)
            game.footer().AddPowerUpViewChargeForPops(charge, 0);
        game.Frames(30);
    }
    EXPECT_EQ(game.Button().GetCurrentVisualChargeCount(), 1);
    EXPECT_EQ(game.inventory().GetCurrentPowerUpChargeCount(BulletBubbleType::Radius), 1);
}

TEST(PowerUpButton, CountsEachBubbleOnceWhenAPowerUpIsFiredAmongFallingOnes)
{
    // The bomb is tapped at three moments after the shot ends: at once, and 20 or 45 frames later,
    // when bubbles may be at another point of their fall.
    for (const int framesToFall : {0, 20, 45}) {
        SCOPED_TRACE(framesToFall);
        PowerUpGame game(1);
        game.Show(R"(
            R R R R R R R R R R B
             G G G G . . G G . .
            G G G G . . . G G . .
             G G G . . . . G . .)");
        game.session().LaunchBullet(
            std::make_shared<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleBasic>(0), -90.0f));
        game.UntilShotIsOver();
        game.Frames(framesToFall);
        game.Tap();
        game.Frames(4);
        game.Press(game.Towards(-20));
        game.Release(game.Towards(-20));
        game.UntilShotIsOver();
        game.Frames(240);
        for (const auto type : {BulletBubbleType::Radius, BulletBubbleType::Laser}) {
            const BubblePowerUpItemData& item = *game.inventory().GetPowerUpDataForType(type);
            // Uses the level the fixture starts on. Progress divided by the need gives a fraction
            // like the button's fill: 2 of 8 would be 0.25.
            const auto needed = static_cast<float>(item.powerUpDefinitionData()->chargeNeeded(14));
            EXPECT_EQ(game.Button(type).GetCurrentVisualChargeCount(), item.itemCount);
            EXPECT_NEAR(game.Button(type).CurrentRectFillPercent(), item.currentChargeProgress / needed,
                        0.01f);
        }
    }
}

TEST(PowerUpButton, GetsTheSparkOfAFallenBubbleWhichStaysAway)
{
    PowerUpGame game;
    game.Show("R");
    BubbleView& view = *game.screen().GameBoardView()->GetBubbleViewAt({0, 0});
    bool isOver = false;
    const BubbleView::Drop drop = view.GetDropAnimationTweener(0, false, true);
    drop.tweener->onTweenCompleted += [&isOver] { isOver = true; };
    drop.tweener->Start();
    game.Frames(20);
    // The height after 20 frames of falling is the ceiling for the rest of the tween. A view put
    // back in its cell before the end would rise above it and fail the check made at each poll.
    const float height = view.GetTransform().Position().y;
    game.Until([&] {
        EXPECT_TRUE(isOver || view.GetTransform().Position().y <= height) << "its shadow lies in its cell";
        return isOver;
    });
}

TEST(PowerUpButton, AnnouncesAChargeInThePlayersLanguage)
{
    PowerUpGame game;
    // Chosen after the game has been built, so words settled at that time and never refreshed
    // would fail here.
    const ChosenLanguage german("de");
    game.Pop(8);
    game.Until([&] { return game.Button().IsBecomeChargedEffectPlaying(); });
    const auto* words =
        game.screen().CameraRig().Object().GetComponentInChildren<BubblePowerUpChargedAnimation>();
    ASSERT_TRUE(words);
    EXPECT_EQ(words->Object().GetComponentInChildren<WorldText>()->Text(), "Bombe bereit!");
}

TEST(PowerUpButton, KeepsGlowingForTheLastShotsWhenTheWindowChanges)
{
    PowerUpGame game(1);
    // Compares the glow's opacity at two moments ten frames apart. A steady glow keeps the very
    // same value, so an exact comparison will do. The image is looked up after the resize, in case
    // the button on display has changed.
    const auto pulsesAfterResize = [&game](int width) {
        Screen::Resize(width, 1920);
        game.Frames(3);
        const Image& glow = *game.Button().Object().GetComponentInChildren<Image>();
        const float before = glow.color.a;
        game.Frames(10);
        return glow.color.a != before;
    };
    EXPECT_FALSE(pulsesAfterResize(1000));
    // Plays down to the last 4 shots, where the glow has to pulse. The resize that follows goes to
    // 900, not 1000 again, so it is a real change of window.
    while (game.session().CurrentNumOfBullets() > 4) {
        game.Show("R B R B R B R B R B R"); // no shot clears it
        game.Press(game.Towards(-90));
        game.Release(game.Towards(-90));
        game.UntilShotIsOver();
    }
    game.footer().SetupForResumedGame();
    EXPECT_TRUE(pulsesAfterResize(900));
}

TEST(PowerUpButton, IsHitOnItsWholeFaceInEveryWindow)
{
    PowerUpGame game;
    // The first window comes again at the end, so the layout must also recover after the wide
    // ones.
    for (const Vector2Int window : {Vector2Int{1080, 2160}, Vector2Int{1920, 1058}, Vector2Int{1366, 700},
                                    Vector2Int{960, 1058}, Vector2Int{1000, 900}, Vector2Int{1080, 2160}}) {
        Screen::Resize(window.x, window.y);
        game.Frames(3);
        for (const auto& [type, name] :
             {std::pair(BulletBubbleType::Radius, "bomb"), std::pair(BulletBubbleType::Laser, "laser"),
              std::pair(BulletBubbleType::Fireball, "fireball")})
            EXPECT_TRUE(TakesTouchesOnItsFace(game.Button(type).Object()))
                << name << " at " << window.x << " x " << window.y;
    }
}

TEST(PowerUpButton, PointsAtANewPowerUpUntilItIsChosen)
{
    GameStage<Stage> game(17);
    const ButtonPowerUp& rainbow = PowerUpGame::Button(BulletBubbleType::Rainbow);
    const auto isPointedAt = [&rainbow] { return FindShown(rainbow.Object(), "Arrow") != nullptr; };
    EXPECT_TRUE(isPointedAt());
    game.Until([] { return !KESUIManager::instance->IsViewAnimating(); });
    game.Stage::Tap(game.PlaceOfPowerUp(BulletBubbleType::Rainbow));
    game.Until([&] { return !isPointedAt(); }, 1);
}

TEST(PowerUpButton, ShowsItsTrueChargeWhenTheWindowChangesDuringACelebration)
{
    PowerUpGame game;
    game.Pop(8);
    game.Until([&] { return game.Button().IsBecomeChargedEffectPlaying(); });
    game.Frames(30);
    // Eight made the bomb, and these 4 arrive during its celebration, which gives 4/8 = 0.5. The
    // fill is read three frames after the resize, without waiting for the celebration to run out.
    game.Pop(4);
    Screen::Resize(1000, 1920);
    game.Frames(3);
    EXPECT_NEAR(game.Button().CurrentRectFillPercent(), 0.5f, 0.01f);
}

TEST(PowerUpButton, LoadsItsShotAndPutsItBack)
{
    PowerUpGame game(1);
    const BulletBubblePtr displaced = game.session().CurrentBulletModel();
    game.Tap();
    EXPECT_EQ(game.LoadedType(), BulletBubbleType::Radius);
    EXPECT_TRUE(game.Button().IsPowerUpToggled());
    game.Frames(30);

    game.Tap();
    // Compares pointers: the very shot that was displaced has to return, not one like it.
    EXPECT_EQ(game.session().CurrentBulletModel(), displaced);
    EXPECT_FALSE(game.Button().IsPowerUpToggled());
    game.Frames(30);

    game.Tap();
    game.Frames(30);
    // With a power-up loaded, a tap on the shooter has to take it out and not count as a swap.
    const int swaps = game.session().TotalNumSwaps();
    game.Stage::Tap(game.OnScreen(game.shooter().GetTransform().Position()));
    EXPECT_EQ(game.session().CurrentBulletModel(), displaced) << "the wheel takes the power-up out";
    EXPECT_EQ(game.session().TotalNumSwaps(), swaps);
    EXPECT_FALSE(game.Button().IsPowerUpToggled());
}

TEST(PowerUpButton, ChangesFromOnePowerUpToAnother)
{
    PowerUpGame game(1);
    // The laser's charge goes into the inventory without a footer update, and its button has to
    // accept the tap all the same.
    game.inventory().GetPowerUpDataForType(BulletBubbleType::Laser)->SetCurrentChargeCount(1);
    game.Tap(BulletBubbleType::Radius);
    game.Frames(30);
    game.Tap(BulletBubbleType::Laser);
    EXPECT_EQ(game.LoadedType(), BulletBubbleType::Laser);
    EXPECT_FALSE(game.Button(BulletBubbleType::Radius).IsPowerUpToggled());
    EXPECT_TRUE(game.Button(BulletBubbleType::Laser).IsPowerUpToggled());
}

TEST(PowerUpButton, IgnoresTapsWithoutACharge)
{
    PowerUpGame game(0);
    game.Tap();
    game.Tap(BulletBubbleType::Fireball); // still locked
    EXPECT_EQ(game.LoadedType(), BulletBubbleType::Basic);

    game.inventory().GetPowerUpDataForType(BulletBubbleType::Radius)->SetCurrentChargeCount(1);
    game.footer().UpdatePowerUpViewCharge(false);
    // Had the earlier tap left the button toggled, this one would switch it off and leave the
    // basic shot loaded.
    game.Tap();
    EXPECT_EQ(game.LoadedType(), BulletBubbleType::Radius) << "one tap is enough afterwards";
}

TEST(PowerUpButton, ShowsOneLessAfterItsShot)
{
    PowerUpGame game(2);
    game.Tap();
    game.Frames(30);
    game.Press(game.Towards(-90));
    game.Release(game.Towards(-90));
    game.UntilShotIsOver();
    EXPECT_EQ(game.Button().GetCurrentVisualChargeCount(), 1);
    EXPECT_EQ(game.LoadedType(), BulletBubbleType::Basic);
    EXPECT_FALSE(game.Button().IsPowerUpToggled());
}

} // namespace
} // namespace vorpex
