/*
 * Drives the shooter with touches and reads back what it shows: the guide line, the shots on the
 * wheel, the power-up buttons and the dotted lines of the tutorials. Each test builds its own
 * GameStage, whose static functions then reach the running session, shooter and footer, so the
 * helpers below work only while a stage is alive. Shots and swaps take time; a test waits until
 * the session can shoot again or the shot is over before it compares models or colours.
 */
#include "game/board/BulletBubbleView.h"
#include "game/hud/ButtonPowerUp.h"
#include "game/shooter/BubbleFingerSwipeHintEffect.h"
#include "game/shooter/BubbleGuidedTutorialGuideLine.h"
#include "game/shooter/BubbleSwapTutorialController.h"
#include "game/shooter/GuideDotView.h"
#include "game/shooter/GuideLineView.h"
#include "game/shooter/WorldSpaceButton2D.h"
#include "platform/draw/SpriteRenderer.h"
#include "support/GameStage.h"
#include "support/WatchableScene.h"

#include <algorithm>
#include <optional>

namespace vorpex
{
namespace
{

using Scene = GameStage<WatchableScene>;

// Rows of eleven and of ten cells take turns, and the short ones are set in. The gap in the lowest
// rows leaves a way open for the guide line and the shots.
constexpr const char* BOARD = R"(
    N  T  Y  P  O  R  G  G  G  G  G
     R  B  Y  G  Y  Y  G  B  B  G
    G  R  R  Y  G  Y  B  R  B  B  B
     B  R  G  Y  B  B  B  B  Y  Y
    B  B  .  .  .  R  B  .  .  G  G
     B  .  .  .  .  .  .  .  R  B
)";

/// How often the guide line changes its direction between left and right; nothing when it is hidden.
std::optional<int> BouncesOfGuideLine()
{
    std::vector<Vector2> dots;
    for (const auto* dot : Scene::shooter().GuideLine().Object().GetComponentsInChildren<GuideDotView>())
        if (dot->GetSpriteRenderer().IsActive())
            dots.push_back(dot->GetTransform().Position().XY());
    if (dots.empty())
        return std::nullopt;
    // The dots are put in order by height, because a path that bounces off the side walls keeps
    // climbing while only its left and right change. This would not work for a line that turns
    // downwards.
    std::ranges::sort(dots, {}, &Vector2::y);
    int bounces = 0;
    // Compares each step with the one before, so it takes three dots to see a bounce. With x at 0,
    // 1, 2, 1, 0 the steps go right, right, left, left, which makes one bounce.
    for (std::size_t i = 2; i < dots.size(); ++i)
        bounces += (dots[i].x > dots[i - 1].x) != (dots[i - 1].x > dots[i - 2].x);
    return bounces;
}

TEST(ShooterScene, AimsFiresAndSwaps)
{
    Scene scene(1, "shooter");
    Scene::Show(BOARD);
    const BubbleGameLogic& session = Scene::session();
    const auto moveTo = [&scene](float angle) { scene.Move(Scene::Towards(angle)); };
    const auto shotOnTop = [] { return Scene::shooter().GetCurrentBulletView()->BulletBubbleModel(); };

    // The finger stays down from here until the release further below; the moves in between only
    // change the aim.
    scene.Do("A finger aims straight at the board", [&] { scene.Press(Scene::Towards(-110)); });
    EXPECT_EQ(BouncesOfGuideLine(), 0);
    // A flat angle meets the wall before it meets the bubbles. The -17 below is flatter still, to
    // the other side, and so reaches both walls.
    scene.Do("It aims at the wall, and the line bounces", [&] { moveTo(-151); });
    EXPECT_EQ(BouncesOfGuideLine(), 1);
    // Negative angles point up to the board, so 20 lies below the shooter and hides the line.
    scene.Do("Below the shooter nothing is aimed at", [&] { moveTo(20); }, 0.1f);
    EXPECT_EQ(BouncesOfGuideLine(), std::nullopt);
    scene.Do("It bounces twice", [&] { moveTo(-17); });
    EXPECT_EQ(BouncesOfGuideLine(), 2);

    const int shots = session.CurrentNumOfBullets();
    // Taken before the shot, since this very model has to move up when the wheel reloads.
    const BulletBubblePtr second = session.SecondBulletModel();
    scene.Do("Lifted, it fires", [&] { scene.Release(Scene::Towards(-17)); }, 0.2f);
    EXPECT_EQ(session.CurrentNumOfBullets(), shots - 1);
    scene.WaitUntil("The next shot is loaded", [&] { return session.CanShoot(); });
    EXPECT_EQ(shotOnTop(), second);

    // Read anew: the former second shot is on top now, and another one waits behind it.
    const BulletBubblePtr third = session.SecondBulletModel();
    const Vector2 circle = Scene::OnScreen(
        Scene::shooter().Object().GetComponentInChildren<WorldSpaceButton2D>()->GetTransform().Position());
    scene.Do("A tap on the wheel turns it", [&] { scene.Tap(circle); }, 0.1f);
    scene.WaitUntil("The shots have changed places", [&] { return session.CanShoot(); });
    EXPECT_EQ(shotOnTop(), third);
}

/// What a shot covers, in pixels.
Rect PlaceOnScreen(const BulletBubbleView& shot)
{
    const Vector3 middle = shot.GetTransform().Position();
    // The radius is scaled with the view, as shots are not drawn at the same size everywhere.
    const float radius = BubbleView::BUBBLE_RADIUS * shot.GetTransform().WorldScale().x;
    const Vector2 corner = Scene::OnScreen(middle - Vector3(radius, radius));
    // Two opposite corners are converted and subtracted, which gives the size in pixels whatever
    // the zoom of the camera.
    const Vector2 size = Scene::OnScreen(middle + Vector3(radius, radius)) - corner;
    return {corner.x, corner.y, size.x, size.y};
}

/// Those on the wheel, and those on the power-up buttons.
std::vector<BulletBubbleView*> ShownShots()
{
    std::vector<BulletBubbleView*> shots;
    // Searches from the roots of the world, because the buttons do not lie below the shooter. The
    // pointers are valid only as long as the scene that owns the shots.
    for (const SceneObject* root : World::Current().Roots())
        std::ranges::copy(root->GetComponentsInChildren<BulletBubbleView>(), std::back_inserter(shots));
    return shots;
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
        SCOPED_TRACE(example.device);
        constexpr int LEVEL_WITH_ALL_POWER_UPS = 50;
        // A new stage for each device, so the layout is made for its screen from the start. The
        // shots found below go with it at the end of the round.
        Scene scene(LEVEL_WITH_ALL_POWER_UPS, std::string("footer on a ") + example.device, example.screen);
        scene.Do("All power-ups are unlocked", [&] { scene.Press(Scene::Towards(-70)); });

        const std::vector<BulletBubbleView*> shots = ShownShots();
        // Stops here on a wrong number, since the checks below would then say nothing about the
        // missing shots.
        ASSERT_EQ(shots.size(), 8u) << "two on the wheel, and six power-ups";
        for (std::size_t i = 0; i < shots.size(); ++i) {
            SCOPED_TRACE(shots[i]->Object().FullPath());
            const Rect place = PlaceOnScreen(*shots[i]);
            EXPECT_TRUE(Screen::SafeArea().Contains(place.Min()) && Screen::SafeArea().Contains(place.Max()));
            // Looking only at earlier shots takes each pair once, and never a shot with itself.
            for (std::size_t other = 0; other < i; ++other) {
                const Rect otherPlace = PlaceOnScreen(*shots[other]);
                // Shots are round, so they stay apart when their middles are further from each
                // other than both radii together. Widths of 100 and 60 need more than 80 pixels.
                EXPECT_GT(Distance(place.Center(), otherPlace.Center()),
                          (place.width + otherPlace.width) / 2);
            }
        }
    }
}

/// The name of the tutorial's dotted line that shows. A line that ends in a cell does so in a free one.
std::string ShownGuide()
{
    // Names are strung together, so a second line showing by mistake spoils the comparison with a
    // single name. When none shows, the result is empty.
    std::string names;
    for (const SceneObject* root : World::Current().Roots()) {
        for (const auto* line : root->GetComponentsInChildren<BubbleGuidedTutorialGuideLine>()) {
            if (!line->IsShowing())
                continue;
            names += line->Object().Name();
            // A line whose marker is switched off does not end in a cell, so it has no cell to
            // check.
            if (!line->Object().FindChild("End/Marker")->IsSwitchedOn())
                continue;
            const Vector3 end = line->GetPointAtTimeOnPath(1);
            // Converting the end to a cell and back gives the middle of that cell. The line has to
            // end there, not just somewhere inside.
            const RowCol cell = BubbleBoardView::ConvertWorldPointToGridPos(end);
            EXPECT_LT(Distance(end.XY(), BubbleBoardView::GetWorldPositionForGridCoordinates(cell).XY()),
                      0.01f);
            EXPECT_FALSE(Scene::session().ActiveBoardModel()->GetBubbleAt(cell));
        }
    }
    return names;
}

TEST(ShooterScene, GuidesThroughTutorials)
{
    const struct {
        const char* lesson;
        int levelIndex;
        BulletBubbleType powerUp;
        const char* line;
    } examples[] = {
        {"Bounce off the wall", 3, BulletBubbleType::Basic, "OffTheLeftWall"},
        {"Fire a bomb", 7, BulletBubbleType::Radius, "StraightUp"},
        {"Fire a laser", 12, BulletBubbleType::Laser, "Row12"},
    };
    for (const auto& example : examples) {
        Scene scene(example.levelIndex, "tutorial", Screen::Facts{.width = 540, .height = 1080});
        scene.Do(
            example.lesson,
            [&] {
                // Basic stands for a lesson without a power-up, so there is nothing to switch on.
                if (example.powerUp != BulletBubbleType::Basic)
                    Scene::session().OnPowerUpToggled(true, example.powerUp);
            },
            1);
        EXPECT_EQ(ShownGuide(), example.line);
    }
}

TEST(ShooterScene, AdvisesOnlyShotsThatHelp)
{
    Scene scene(3, "advice", Screen::Facts{.width = 540, .height = 1080});
    EXPECT_EQ(ShownGuide(), "OffTheLeftWall");
    // Brings the other colour to the top, for which the first wall is of no use.
    Scene::session().SwapBullets({});
    scene.UntilShotIsOver();
    scene.Frames(2);
    EXPECT_EQ(ShownGuide(), "OffTheRightWall") << "for the other colour";

    Scene::Show("R  B  B  B  B  B  B  B  B  B  R");
    scene.Press(Scene::Towards(-90));
    scene.Release(Scene::Towards(-90));
    scene.UntilShotIsOver();
    EXPECT_EQ(ShownGuide(), "") << "neither wall leads to three of a colour";
}

TEST(ShooterScene, InvitesToSwap)
{
    Scene scene(7, "swap", Screen::Facts{.width = 540, .height = 1080});
    scene.Seconds(1);
    // The player taps on the words "Tap here".
    const auto* lesson = Scene::shooter().Object().GetComponentInChildren<BubbleSwapTutorialController>();
    // Remembered before the tap: after the swap this model has to be the current one.
    const BulletBubblePtr waiting = Scene::session().SecondBulletModel();
    scene.Tap(Scene::OnScreen(lesson->WordsButton().GetTransform().Position()));
    scene.UntilShotIsOver();
    EXPECT_EQ(Scene::session().CurrentBulletModel(), waiting);
    // A swap costs no shot.
    EXPECT_EQ(Scene::session().TotalNumShotsUsed(), 0);
}

/// Follows the shots on the wheel from frame to frame.
class WheelWatcher : public Referable
{
public:
    // Looks once at once, so that the first frame already has places to compare with.
    WheelWatcher()
    {
        Look();
        World::Current().AfterFrames(Bind<&WheelWatcher::Look>(*this));
    }

    float wayOfAll = 0; // bubble widths
    // In bubble widths as well. A jump shows here even if the way as a whole looks right: places
    // 0, 0.3 and 0.5 give a way of 0.5 and a longest step of 0.3.
    float longestStep = 0;

private:
    void Look()
    {
        const Transform& wheel = Scene::shooter().GetTransform();
        std::vector<std::pair<Ref<BulletBubbleView>, Vector2>> now;
        for (BulletBubbleView* shot : wheel.Object().GetComponentsInChildren<BulletBubbleView>()) {
            // Measured from the wheel, so a move of the whole shooter does not count as a move of
            // its shots.
            const Vector2 place = (shot->GetTransform().Position() - wheel.Position()).XY();
            now.emplace_back(shot, place);
            for (const auto& [known, lastPlace] : places) {
                // Only a shot known from the last look has a way to add. One that has just
                // appeared adds nothing until the next frame.
                if (known.Get() == shot) {
                    wayOfAll += Distance(lastPlace, place);
                    longestStep = std::max(longestStep, Distance(lastPlace, place));
                }
            }
        }
        // Shots that have left the wheel are forgotten here.
        places = std::move(now);
    }

    // What the last look saw. It holds Refs, since a shot may be destroyed before the next look.
    std::vector<std::pair<Ref<BulletBubbleView>, Vector2>> places;
};

TEST(ShooterScene, MovesSoftly)
{
    Scene scene(1, "shooter", Screen::Facts{.width = 540, .height = 1080});
    const auto shoot = [&scene] {
        scene.Press(Scene::Towards(-110));
        scene.Frames(6);
        scene.Release(Scene::Towards(-110));
    };
    const auto swap = [] { Scene::session().SwapBullets({}); };
    const auto film = [&scene](const char* name, const std::function<void()>& move) {
        // Made before the move starts, so that its first frame is watched too.
        WheelWatcher shots;
        move();
        scene.Film(name, {180, 780, 180, 180}, 8, 8);
        scene.UntilShotIsOver();
        // The shots must have moved by more than one bubble width in total, or there was no
        // animation; no step may reach half a width, or it jumped.
        EXPECT_GT(shots.wayOfAll, 1) << name;
        EXPECT_LT(shots.longestStep, 0.5f) << name;
    };
    film("reloads", shoot);
    film("swaps", swap);

    // Switched on before the game is dealt, as the wheel with three shots belongs to the new game.
    // The last two films rely on it.
    for (const auto booster :
         {BubblePreLevelBoosterType::ThirdBubbleSwap, BubblePreLevelBoosterType::ExtraShots})
        Scene::inventory().GetPreLevelBoosterItemDataForType(booster)->isCurrentlyActive = true;
    Scene::session().DealGame(1);
    Scene::shooter().PerformLoadFromEmptyAnimation();
    scene.Frames(120);
    scene.Film("begins with three and with extra shots", {180, 730, 280, 230}, 32, 8);
    scene.UntilShotIsOver();
    film("swaps three", swap);
    film("reloads from three", shoot);
}

TEST(ShooterScene, ChargesAndFiresAPowerUp)
{
    Scene scene(12, "power-up");
    Scene::inventory().GetPowerUpDataForType(BulletBubbleType::Radius)->SetCurrentChargeCount(1);
    Scene::inventory().GetPowerUpDataForType(BulletBubbleType::Laser)->SetCurrentChargeCount(0);
    Scene::Show(BOARD);
    const auto tap = [&scene](BulletBubbleType type) { scene.Tap(Scene::PlaceOfPowerUp(type)); };
    const ButtonPowerUp& button =
        *Scene::footer().currentlyDisplayedElement()->GetPowerUpButtonForType(BulletBubbleType::Radius);
    // Asks the session at each call, as the loaded shot changes during the test.
    const auto loadedType = [] { return Scene::session().CurrentBulletModel()->GetBulletType(); };
    // The stock and the button's picture are charged separately. Both get the same amount, or the
    // button would show something else than the player owns.
    const auto charge = [](float amount) {
        Scene::inventory().AddPowerUpChargeForPopsAndDrops(amount, 0);
        Scene::footer().AddPowerUpViewChargeForPops(amount, 0);
    };

    scene.Do("One bomb is ready", [] {});
    scene.Do("Bubbles charge the other one", [&] { charge(5); }, 1);
    // A charge takes 8 here: 5 fill the button to 0.625, and the 3 that follow make it full.
    EXPECT_NEAR(button.CurrentRectFillPercent(), 5.0f / 8, 0.01f);
    scene.Do("It is full", [&] { charge(3); }, 0.7f);
    EXPECT_TRUE(button.IsBecomeChargedEffectPlaying());
    scene.Do("Words tell so", [] {}, 0.4f);
    scene.Do("The shot flies to its button", [] {}, 0.6f);
    scene.Do("Two bombs are ready", [] {}, 1);
    // The one from the beginning and the one just charged.
    EXPECT_EQ(button.GetCurrentVisualChargeCount(), 2);

    scene.Do("A tap loads one", [&] { tap(BulletBubbleType::Radius); });
    EXPECT_EQ(loadedType(), BulletBubbleType::Radius);
    // Counted before the bomb flies, to compare with afterwards.
    const int bubbles = Scene::session().ActiveBoardModel()->GetNumBubbles();
    scene.Do("Its reach shows while aiming", [&] { scene.Press(Scene::Towards(-100)); });
    const SceneObject& reach = *Scene::screen().GameBoardView()->Object().FindChild("GuideArea");
    EXPECT_GT(reach.GetComponentsInChildren<SpriteRenderer>().size(), 3u);
    scene.Do("It flies", [&] { scene.Release(Scene::Towards(-100)); }, 0.15f);
    scene.WaitUntil("The other shots are back", [] { return Scene::session().CanShoot(); });
    // At least four bubbles have to go: of 40, no more than 36 may be left.
    EXPECT_LT(Scene::session().ActiveBoardModel()->GetNumBubbles(), bubbles - 3);
    // A power-up is used up by its shot, and the usual ones return.
    EXPECT_EQ(loadedType(), BulletBubbleType::Basic);
}

} // namespace
} // namespace vorpex
