/*
 * Plays the shooter with a simulated finger on a complete game stage and compares what the player
 * sees with what the session holds. Each test builds its own Game first, because the helpers reach
 * the shooter and session through static accessors. Input goes in through Press, Move, Release and
 * Tap, and frames are stepped by hand, so a test can stop in the middle of an animation. Small
 * helpers read the guide line, its dots and the order of shots on the wheel back from the scene.
 * Angles are in degrees, with -90 pointing straight up.
 */
#include "game/board/BulletBubbleView.h"
#include "game/shooter/BubbleFingerSwipeHintEffect.h"
#include "game/shooter/GuideDotView.h"
#include "game/shooter/GuideLineView.h"
#include "platform/text/WorldText.h"
#include "support/GameStage.h"
#include "support/ShownParts.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>

namespace vorpex
{
namespace
{

using Game = GameStage<Stage>;

/// Yellow can't be reached.
constexpr const char* WIDE_BOARD = R"(
    R  R  B  B  G  Y  G  G  R  G  G
     R  B  R  G  B  R  G  B  B  G
    G  R  R  B  G  R  B  R  B  B  R
     B  R  .  .  B  G  B  R  G  B
    B  B  .  .  .  R  B  .  .  G  G
     B  .  .  .  .  .  .  .  R  B
    B  .  .  .  .  .  .  .  .  R  R
)";

/// Where the guide line ends.
Vector2 EndOfGuideLine()
{
    // Looks at direct children and takes the first active one with a sprite, so the order of the
    // guide line's children matters. With no line shown it throws, which fails the test.
    for (const Ref<SceneObject>& part : Game::shooter().GuideLine().Object().Children())
        if (part->IsActiveInScene() && part->GetComponent<SpriteRenderer>())
            return part->GetTransform().Position().XY();
    throw std::runtime_error("There is no guide line.");
}

int DotsShown()
{
    int count = 0;
    for (const GuideDotView* dot :
         Game::shooter().GuideLine().Object().GetComponentsInChildren<GuideDotView>())
        count += dot->GetSpriteRenderer().IsActive();
    return count;
}

/// It stays where it lands.
void LoadYellowShot()
{
    constexpr int YELLOW = 3;
    // The cast is unchecked: the loaded shot has to be a basic bubble, not a power-up.
    static_cast<BulletBubbleBasic&>(*Game::session().CurrentBulletModel()).colorIndex = YELLOW;
}

TEST(Shooter, LandsWhereTheGuideLineEnds)
{
    Game game(1);
    Game::session().AddExtraBubbleShots(20);
    // Fires 16 shots, from -163.7 to -24.2 degrees, which the 20 extra shots are there to cover.
    for (float angle = -163.7f; angle < -16; angle += 9.3f) {
        SCOPED_TRACE(angle);
        Game::Show(WIDE_BOARD);
        LoadYellowShot();
        game.Press(Game::Towards(angle));
        game.Frames(12);
        ASSERT_GT(DotsShown(), 1);
        // Read while the finger is still down, because the release takes the guide line away.
        const RowCol landing = BubbleBoardView::ConvertWorldPointToGridPos(EndOfGuideLine());
        EXPECT_FALSE(Game::session().ActiveBoardModel()->HasBubbleAt(landing));
        game.Release(Game::Towards(angle));
        // Checked before waiting for the shot to finish: the board's model already holds the
        // bubble while the view still has to catch up.
        EXPECT_TRUE(Game::session().ActiveBoardModel()->HasBubbleAt(landing)) << landing.ToString();
        EXPECT_EQ(DotsShown(), 0);
        game.UntilShotIsOver();
    }
}

TEST(Shooter, FiresWithinItsLimitsOnly)
{
    const struct {
        const char* why;
        float angle;
        bool fires;
    } examples[] = {
        {"up", -90, true},
        {"low to the right", -15.2f, true},
        {"too low to the right, though it rounds to the limit", -14.8f, false},
        {"low to the left", -164.8f, true},
        {"too low to the left", -165.3f, false},
        {"below the shooter", 60, false},
    };
    Game game(1);
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        Game::Show(WIDE_BOARD);
        const int shots = Game::session().CurrentNumOfBullets();
        game.Press(Game::Towards(example.angle));
        game.Frames(6);
        // The guide line has to agree with the trigger: an angle that won't fire shows no dots.
        EXPECT_EQ(DotsShown() > 0, example.fires);
        game.Release(Game::Towards(example.angle));
        // The bool counts as 0 or 1, so a refused shot must leave the number of bullets unchanged.
        EXPECT_EQ(Game::session().CurrentNumOfBullets(), shots - example.fires);
        game.UntilShotIsOver();
    }
}

/// The loaded shots as they are seen: the one on top first.
std::vector<BulletBubblePtr> ShotsOnTheWheel()
{
    std::vector<const BulletBubbleView*> views;
    for (const BulletBubbleView* view : Game::shooter().Object().GetComponentsInChildren<BulletBubbleView>())
        views.push_back(view);
    // Relies on the wheel placing its shots at different heights; std::sort promises no order for
    // equal ones.
    std::sort(views.begin(), views.end(), [](const auto* a, const auto* b) {
        return a->GetTransform().LocalPosition().y > b->GetTransform().LocalPosition().y;
    });
    std::vector<BulletBubblePtr> shots;
    for (const BulletBubbleView* view : views)
        shots.push_back(view->BulletBubbleModel());
    return shots;
}

// The finger aims at -110, towards the reds, then slips to -64 on the other side of vertical just
// before it lifts. Up to three frames of slip must not change the target. Once red is gone, the
// blues have nothing to hang from, and the green in the far corner is left.
TEST(Shooter, ClearsTheColourThatAGlitterShotWasAimedAtWhenTheLiftedFingerSlips)
{
    for (const int framesOfSlip : {0, 1, 3}) {
        SCOPED_TRACE(framesOfSlip);
        Game game(60);
        Game::inventory().ForceSetPowerUpChargeCountForType(BulletBubbleType::Glitter, 1);
        Game::Show(R"(
            R R R R R R . . . . G
             R R R R R . . . . .
            B B R R . . . . . . .)");
        game.Frames(30);
        game.Tap(Game::PlaceOfPowerUp(BulletBubbleType::Glitter));
        game.Frames(30);
        game.Press(Game::Towards(-110));
        game.Frames(30);
        for (int frame = 0; frame < framesOfSlip; ++frame)
            game.Move(Game::Towards(-64));
        // Without a slip the finger lifts where it aimed; otherwise it lifts at the place it
        // slipped to.
        game.Release(Game::Towards(framesOfSlip ? -64 : -110));
        constexpr int GREEN = 2;
        EXPECT_EQ(Game::session().ActiveBoardModel()->GetAllUniqueColorsOnBoard(false), std::vector{GREEN})
            << "red goes, and blue falls";
    }
}

TEST(Shooter, ShowsTheShotsOfALevelThatIsDealtWhileTheNextOneMovesUp)
{
    Game game(1);
    const BubbleGameLogic& session = Game::session();
    Game::shooter().LoadNewBullet(session.CurrentBulletModel(), session.SecondBulletModel(), nullptr, false);
    // Makes sure that the new level really interrupts a running animation; otherwise the test
    // would prove nothing.
    ASSERT_TRUE(Game::shooter().IsAnimating());
    Game::session().DealGame(2);
    game.Frames(60);
    // The session reference follows the new deal, so this compares the top of the wheel with the
    // second level's shot, not with the one that was moving up.
    EXPECT_EQ(ShotsOnTheWheel()[0], session.CurrentBulletModel());
}

TEST(Shooter, StopsCountingExtraShotsWhenAnotherLevelIsDealt)
{
    Game game(1);
    // Has to be active before the level is dealt, as the deal is what takes the booster into
    // account.
    Game::inventory()
        .GetPreLevelBoosterItemDataForType(BubblePreLevelBoosterType::ExtraShots)
        ->isCurrentlyActive = true;
    Game::session().DealGame(1);
    Game::shooter().PerformLoadFromEmptyAnimation();
    game.Seconds(1);
    // Deals the next level one second after the loading animation began. A count left over from
    // the first level would overwrite the new number during the second that follows.
    Game::session().DealGame(2);
    game.Seconds(1);
    const SceneObject& number = ShownPart(Game::shooter().Object(), "Number");
    EXPECT_EQ(number.GetComponent<WorldText>()->Text(),
              std::to_string(Game::session().CurrentNumOfBullets()));
}

Vector2 MiddleOfWheel()
{
    // Taps take places on the screen, so the world position has to be converted.
    return Game::OnScreen(Game::shooter().GetTransform().Position());
}

TEST(Shooter, StandsWhereShotsStartWhenTheBoardHasScrolled)
{
    Game game(1);
    Game::Show(R"(
        G  G  G  G  G  B  G  G  G  G  G
         G  .  .  .  B  .  .  .  .  G
        G  .  .  .  .  B  .  .  .  .  G
         .  .  .  .  B  .  .  .  .  .
        .  .  .  .  .  B  .  .  .  .  .
         .  .  .  .  B  .  .  .  .  .
        .  .  .  .  .  B  .  .  .  .  .
         .  .  .  .  B  .  .  .  .  .
        .  .  .  .  .  B  .  .  .  .  .
         .  .  .  .  B  .  .  .  .  .
        .  .  .  .  .  B  .  .  .  .  .
         .  .  .  .  B  .  .  .  .  .
        .  .  .  .  .  R  .  .  .  .  .
         .  .  .  .  R  .  .  .  .  .
    )");
    // Gives the shot the colour of the two reds at the bottom. Fired straight up it completes
    // three, and their removal shortens the board by two rows, which makes it scroll.
    static_cast<BulletBubbleBasic&>(*Game::session().CurrentBulletModel()).colorIndex = 0;
    // Kept in screen pixels, while the height below is in world units. The shooter should move in
    // the world along with the board's origin, yet stay where it was on the screen.
    const Vector2 place = Game::OnScreen(Game::shooter().GetCurrentOriginPos());
    const float height = BubbleBoardView::GetVorpexOrigin().y;
    game.Press(Game::Towards(-90));
    game.Release(Game::Towards(-90));
    game.UntilShotIsOver();
    EXPECT_GT(BubbleBoardView::GetVorpexOrigin().y, height + 1);
    EXPECT_LT(Distance(Game::shooter().GetCurrentOriginPos().XY(), BubbleBoardView::GetVorpexOrigin().XY()),
              0.01f);
    EXPECT_LT(Distance(Game::OnScreen(Game::shooter().GetCurrentOriginPos()), place), 1) << "pixels";
}

TEST(Shooter, SwapsWhenTheWheelIsTapped)
{
    Game game(1);
    // Holds the shots themselves, so the later comparison is about identity. Two shots of the same
    // colour can't hide a missing swap.
    const std::vector<BulletBubblePtr> before = ShotsOnTheWheel();
    ASSERT_EQ(before.size(), 2u);
    game.Tap(MiddleOfWheel());
    EXPECT_FALSE(Game::session().CanShoot()) << "not while they move";
    game.Frames(30);
    EXPECT_EQ(ShotsOnTheWheel(), (std::vector{before[1], before[0]}));
    EXPECT_EQ(Game::session().CurrentBulletModel(), before[1]);
    EXPECT_TRUE(Game::session().CanShoot());
}

// "Tap here to swap your bubbles"
TEST(Shooter, AimsOverTheWordsThatExplainTheSwapAndSwapsWhenTheyAreTapped)
{
    constexpr int FIRST_LEVEL_WITH_THE_WORDS = 6;
    Game game(FIRST_LEVEL_WITH_THE_WORDS);
    game.Seconds(2);
    // This direction lies within the firing limits, so the same place can serve as the end of an
    // aim and as a button.
    const Vector2 words = Game::Towards(-160, 3);
    const int shots = Game::session().CurrentNumOfBullets();
    // A press that starts elsewhere is an aim, even when it ends on the words: it must cost one
    // shot. The tap further down both starts and ends on them and must swap without costing any.
    game.Press(Game::Towards(-90));
    game.Move(Game::Towards(-130));
    game.Move(words);
    game.Release(words);
    EXPECT_EQ(Game::session().CurrentNumOfBullets(), shots - 1);

    game.UntilShotIsOver();
    game.Seconds(2);
    // Remembered before the tap, since the swap makes it the current shot.
    const BulletBubblePtr next = Game::session().SecondBulletModel();
    game.Tap(words);
    EXPECT_EQ(Game::session().CurrentBulletModel(), next);
    EXPECT_EQ(Game::session().CurrentNumOfBullets(), shots - 1);
}

TEST(Shooter, LetsThreeShotsGrowInOneAfterTheOther)
{
    Game game(1);
    Game::inventory()
        .GetPreLevelBoosterItemDataForType(BubblePreLevelBoosterType::ThirdBubbleSwap)
        ->isCurrentlyActive = true;
    Game::session().DealGame(1);
    // Waits until the deal has settled, so that all three shots are on the wheel before their
    // models are collected.
    game.Until([] { return Game::session().CanShoot(); });
    const BulletBubblePtr shots[] = {Game::session().CurrentBulletModel(),
                                     Game::session().SecondBulletModel(), Game::session().ThirdBulletModel()};
    const auto scaleOf = [](const BulletBubblePtr& shot) {
        for (const BulletBubbleView* view :
             Game::shooter().Object().GetComponentsInChildren<BulletBubbleView>())
            if (view->BulletBubbleModel() == shot)
                return view->GetTransform().LocalScale().x;
        // A shot that loses its view in any frame therefore fails the test instead of counting as
        // hidden.
        throw std::runtime_error("The shot isn't on the wheel.");
    };

    Game::shooter().PerformLoadFromEmptyAnimation();
    float secondsHidden[std::size(shots)] = {};
    float lastScales[std::size(shots)] = {};
    // 70 frames at 60 a second are about 1.17 seconds, well past the 0.65 at which the last shot
    // appears.
    for (int frame = 0; frame < 70; ++frame) {
        game.Frames();
        for (std::size_t i = 0; i < std::size(shots); ++i) {
            const float scale = scaleOf(shots[i]);
            // std::exchange returns the previous scale and stores the new one, so a single line
            // checks that a shot doesn't shrink from one frame to the next.
            ASSERT_GE(scale, std::exchange(lastScales[i], scale)) << "shot " << i << " flickers";
            secondsHidden[i] += scale == 0 ? 1.0f / 60 : 0;
        }
    }
    // The first shot appears after 0.25 seconds and the others 0.2 seconds apart. The tolerance of
    // 0.04 is a little over two frames.
    EXPECT_NEAR(secondsHidden[0], 0.25f, 0.04f);
    EXPECT_NEAR(secondsHidden[1], 0.45f, 0.04f);
    EXPECT_NEAR(secondsHidden[2], 0.65f, 0.04f);
}

TEST(Shooter, KeepsItsShotsWhenAMoveIsCutShort)
{
    Game game(1);
    const auto swap = [&] { game.Tap(MiddleOfWheel()); };
    const auto fire = [&] {
        game.Press(Game::Towards(-90));
        game.Release(Game::Towards(-90));
    };
    // Six rounds run on the same game, so each starts from what the cut before it left behind.
    // Zero frames cuts the move before a frame is stepped here.
    for (const int framesUntilThen : {0, 1, 5}) {
        for (const auto& move : {std::function<void()>(swap), std::function<void()>(fire)}) {
            SCOPED_TRACE(framesUntilThen);
            move();
            game.Frames(framesUntilThen);
            // Both have to be cancelled: the flying shot belongs to the board's animations, the
            // turning wheel to the shooter's.
            Game::screen().GameBoardView()->CancelAllBoardAnimations(true);
            Game::shooter().CancelAllAnimations();
            game.Frames(2);
            EXPECT_TRUE(Game::session().CanShoot());
            // Whatever the cut move had achieved, the session's order counts and the wheel has to
            // show it.
            EXPECT_EQ(ShotsOnTheWheel(), (std::vector{Game::session().CurrentBulletModel(),
                                                      Game::session().SecondBulletModel()}));
        }
    }
}

TEST(Shooter, KeepsWarningOfTheLastShotsWhenTheWindowChangesDuringOne)
{
    Game game(1);
    // Steps ten frames itself, so each call also moves the game on.
    const auto blinks = [&game] {
        const WorldText& count = *Game::shooter().Object().GetComponentInChildren<WorldText>();
        const Color before = count.color;
        game.Frames(10);
        return count.color != before;
    };
    const auto fire = [&game] {
        // A fresh board for each shot, and a colour that clears nothing, keep the level from being
        // won before the shots run low.
        Game::Show(WIDE_BOARD);
        LoadYellowShot();
        game.Press(Game::Towards(-90));
        game.Release(Game::Towards(-90));
    };
    EXPECT_FALSE(blinks());
    // Cancelling the flight instead of waiting for it uses up the shots quickly, down to four.
    while (Game::session().CurrentNumOfBullets() > 4) {
        fire();
        Game::screen().GameBoardView()->CancelAllBoardAnimations(true);
        game.Frames(2);
    }
    // Leaves three shots and isn't cancelled, so the window changes while this one is still under
    // way.
    fire();
    EXPECT_TRUE(blinks());
    Screen::Resize(900, 1200);
    game.Frames(2);
    EXPECT_TRUE(blinks());
}

TEST(Shooter, ShowsItsCountAtTheUsualSizeAfterACancelledPulse)
{
    Game game(1);
    const Transform& count = Game::shooter().Object().GetComponentInChildren<WorldText>()->GetTransform();
    const float usual = count.WorldScale().x;
    const TweenerPtr pulse = Game::shooter().GetTextPulseTween(3, 2, 0, 1);
    pulse->Start();
    game.Frames(10);
    // Proves that the pulse is under way; removing it before it had grown the text would show
    // nothing.
    ASSERT_GT(count.WorldScale().x, usual);
    pulse->Remove();
    game.Frames(2);
    // Compared exactly: the scale has to be put back, as a small leftover would add up over
    // repeated pulses.
    EXPECT_EQ(count.WorldScale().x, usual);
}

TEST(Shooter, ShowsNewPlayersHowToAimUntilTheyDo)
{
    Game game(0);
    const BubbleFingerSwipeHintEffect& hint = *Game::shooter().FingerSwipeHintEffect();
    EXPECT_FALSE(hint.IsAnimating());
    // The hint is absent at first and runs by 90 frames, or 1.5 seconds, without input.
    game.Frames(90);
    EXPECT_TRUE(hint.IsAnimating());
    EXPECT_GT(DotsShown(), 0) << "the guide line follows the finger";
    game.Press(Game::Towards(-90));
    game.Frames(2);
    EXPECT_FALSE(hint.IsAnimating());
    game.Release(Game::Towards(-90));
    // More than four times the wait that first brought the hint, so it would have come back by now
    // if aiming hadn't ended it.
    game.Frames(400);
    EXPECT_FALSE(hint.IsAnimating());
}

} // namespace
} // namespace vorpex
