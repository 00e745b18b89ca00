/*
 * Drives the gameplay screen through a staged game and checks what a player would see: where the
 * shooter stands, how a level is introduced, where the banner and header sit and which touches
 * aim. A test builds a stage for a level index and a screen, acts through presses, launched shots
 * or a changed screen, lets frames pass, and then reads the scene objects back. The small helpers
 * at the top look up the UI through the global instances, so they work just while a stage exists.
 * Expected positions come from the current layout values or from a reading taken earlier in the
 * same test, not from fixed pixel numbers.
 */
#include "core/audio/KESMusicManager.h"
#include "core/tween/ValueTweeners.h"
#include "engine/actions/BoardActions.h"
#include "game/economy/BubbleInventoryItemData.h"
#include "game/hud/BubbleGameScreenFooterElements.h"
#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/hud/ButtonPowerUp.h"
#include "game/popups/intros/BubbleBoosterIntroPopup.h"
#include "game/screens/BubbleBannerAdController.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/stage/StandIns.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/draw/Camera.h"
#include "platform/ui/Image.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/TextLabel.h"
#include "support/GameStage.h"
#include "support/GivenBanners.h"
#include "support/Restored.h"

#include <gmock/gmock.h>

#include <set>

namespace vorpex
{
namespace
{

using Game = GameStage<Stage>;
constexpr Screen::Facts PHONE{.width = 1080, .height = 2160};
constexpr Screen::Facts TABLET{.width = 1536, .height = 2048, .dotsPerInch = 264, .isTablet = true};

BubbleUIManager& Ui()
{
    return *BubbleUIManager::gameInstance();
}
BubbleGameScreenHeaderController& Header()
{
    return *Ui().GameScreenHeader();
}
// Searches inactive objects too, so a part that is switched off is still found and its state can
// be tested. The first match by name wins, and a missing name throws, which ends the test instead
// of passing a null on.
SceneObject& InHeader(std::string_view name)
{
    for (RectTransform* rectangle :
         Header().currentlyDisplayedElement()->Object().GetComponentsInChildren<RectTransform>(
             SceneObject::Inactive::Include))
        if (rectangle->Object().Name() == name)
            return rectangle->Object();
    throw std::runtime_error("The header has no " + std::string(name));
}
std::string WordsIn(std::string_view name)
{
    return InHeader(name).GetComponent<TextLabel>()->Text();
}
// Adds the active flags as 0 or 1, so two active images out of three give 2.
int StarsShown()
{
    int count = 0;
    for (int star = 0; star < 3; ++star)
        count += Header().GetStarImageForIndex(star)->IsActive();
    return count;
}

/// Canvas units from the bottom of the screen to the loaded shot.
float ShooterHeightOnScreen()
{
    const float pixels = Game::OnScreen(Game::shooter().GetCurrentOriginPos()).y;
    return pixels / Ui().GetCanvasScaleFactor().y;
}

TEST(GameplayScreen, KeepsTheShooterInItsPlaceHoweverFarDownTheBoardReaches)
{
    Game game(0, PHONE);
    // Read once and compared again after the board has grown and after the shot: the distance from
    // the bottom edge must not depend on how deep the board hangs.
    const float wanted = BubbleScreenController::instance()->LayoutValues().shooterHeight;
    EXPECT_NEAR(ShooterHeightOnScreen(), wanted, 1);

    // One shot drops the tail, and the camera scrolls up.
    Game::Show(R"(
        R  R  .  .  G  G  .  .  .  B  B
         .  .  .  .  G  .  .  .  .  .
        .  .  .  .  Y  .  .  .  .  .  .
         .  .  .  .  Y  .  .  .  .  .
        .  .  .  .  Y  .  .  .  .  .  .
         .  .  .  .  Y  .  .  .  .  .
        .  .  .  .  Y  .  .  .  .  .  .
         .  .  .  .  Y  .  .  .  .  .
        .  .  .  .  Y  .  .  .  .  .  .
         .  .  .  .  Y  .  .  .  .  .
        .  .  .  .  Y  .  .  .  .  .  .
         .  .  .  .  Y  .  .  .  .  .
        .  .  .  .  Y  .  .  .  .  .  .
         .  .  .  .  Y  .  .  .  .  .)");
    EXPECT_NEAR(ShooterHeightOnScreen(), wanted, 1);
    const float before = Game::screen().CameraRig().Position().y;
    Game::session().LaunchBullet(
        std::make_shared<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleBasic>(3), -96.0f));
    game.UntilShotIsOver();
    // The camera has risen, yet the next check wants the same height on the screen. Both hold
    // together just when the shooter has moved up along with the camera.
    EXPECT_GT(Game::screen().CameraRig().Position().y, before);
    EXPECT_NEAR(ShooterHeightOnScreen(), wanted, 1);
}

TEST(GameplayScreen, FollowsATurnedTabletInTheMiddleOfAShot)
{
    Game game(2, TABLET);
    EXPECT_TRUE(InHeader("Panel").IsActiveInScene());
    const int shots = Game::session().CurrentNumOfBullets();
    game.Press(Game::Towards(-90));
    game.Frames(8);
    game.Release(Game::Towards(-90));
    game.Frames(10);
    // The turn below has to hit a shot that is still under way, otherwise the test would pass
    // without exercising anything.
    ASSERT_TRUE(Game::screen().IsAnimating());

    // The same tablet with width and height swapped, 1536 x 2048 becoming 2048 x 1536.
    Screen::Set({.width = 2048, .height = 1536, .dotsPerInch = 264, .isTablet = true});
    game.Frames(3);
    EXPECT_FALSE(Game::screen().GameBoardView()->IsAnimatingSequence()) << "the shot is over at once";
    game.UntilShotIsOver();
    // Exactly one shot is gone: cutting the animation short neither gives the shot back nor
    // charges for it twice.
    EXPECT_EQ(Game::session().CurrentNumOfBullets(), shots - 1);
    EXPECT_NEAR(ShooterHeightOnScreen(), BubbleScreenController::instance()->LayoutValues().shooterHeight, 1);
    EXPECT_TRUE(InHeader("Panel").IsActiveInScene());
}

// The press comes before the turn and the release after it, so the aim belongs to a layout that no
// longer holds. The second press and release use the new layout and must fire, which shows that
// input was dropped for one finger and not blocked for good.
TEST(GameplayScreen, FiresNothingWithAFingerThatAimedWhileTheTabletWasTurned)
{
    Game game(2, TABLET);
    const int shots = Game::session().CurrentNumOfBullets();
    game.Press(Game::Towards(-90));
    Screen::Set({.width = 2048, .height = 1536, .dotsPerInch = 264, .isTablet = true});
    game.Frames(3);
    game.Release(Game::Towards(-90));
    EXPECT_EQ(Game::session().CurrentNumOfBullets(), shots);
    game.Press(Game::Towards(-90));
    game.Release(Game::Towards(-90));
    EXPECT_EQ(Game::session().CurrentNumOfBullets(), shots - 1);
}

/// As after a visit to another screen.
void EnterLevel(int levelIndex)
{
    BubbleScreenController::instance()->TransitionToSagaMapScreen(Animate::No, true);
    Game::session().DealGame(levelIndex, true); // at once, without asking for an ad
}

// While the level fades in, the background camera draws into a target. Once it has none, it draws
// straight onto the screen, which marks the end of the fade.
void UntilFadedIn(Game& game)
{
    game.Until([] { return !Game::screen().BackgroundGameCamera().target; });
}

TEST(LevelPreview, ComesDownToTheShooterUnlessATouchEndsIt)
{
    constexpr int DEEP_LEVEL = 44;
    Game game(0, PHONE);
    const auto cameraHeight = [] { return Game::screen().CameraRig().Position().y; };
    const float wanted = BubbleScreenController::instance()->LayoutValues().shooterHeight;

    EnterLevel(DEEP_LEVEL);
    const float top = cameraHeight();
    // This is where the camera will come to rest, read while it still stands at the top. The gap
    // of more than 2 units demanded below makes sure that there is a way down to watch.
    const float bottom = Game::screen().GetCurrentTargetCameraRigPosition().y;
    EXPECT_GT(top, bottom + 2);
    game.Frames(3);
    EXPECT_FALSE(Game::session().CanShoot());
    // Shooting and music both wait for the preview, and both are expected as soon as the camera
    // has arrived.
    EXPECT_FALSE(KESMusicManager::instance->isPlaying());
    game.Until([] { return Game::session().CanShoot(); });
    EXPECT_TRUE(KESMusicManager::instance->isPlaying());
    EXPECT_FLOAT_EQ(cameraHeight(), bottom);
    EXPECT_NEAR(ShooterHeightOnScreen(), wanted, 1);

    // A finger that was down before doesn't count.
    game.Press(Game::Towards(-90));
    game.Frames(2);
    EnterLevel(DEEP_LEVEL);
    // The finger from before the deal stays down through the fade. Letting go of it must leave the
    // camera above its resting place; a fresh press and release then brings it down within a few
    // frames.
    UntilFadedIn(game);
    game.Frames(2);
    game.Release(Game::Towards(-90));
    game.Frames(2);
    EXPECT_GT(cameraHeight(), bottom);
    game.Press(Game::Towards(-90));
    game.Frames(2);
    game.Release(Game::Towards(-90));
    game.Frames(2);
    EXPECT_FLOAT_EQ(cameraHeight(), bottom);
    // The touch that ends the preview is used up by that and must not fire a shot as well.
    EXPECT_EQ(Game::session().TotalNumShotsUsed(), 0);
    game.Until([] { return Game::session().CanShoot(); });
    EXPECT_NEAR(ShooterHeightOnScreen(), wanted, 1);
}

TEST(LevelPreview, ShowsBoostersAtWork)
{
    Game game(0, PHONE);
    // The boosters are marked before the level is dealt, because the deal is what puts them to
    // work on the board.
    for (const auto booster :
         {BubblePreLevelBoosterType::PopulateBombs, BubblePreLevelBoosterType::ExtraShots})
        Game::inventory().GetPreLevelBoosterItemDataForType(booster)->isCurrentlyActive = true;
    EnterLevel(44);
    const float top = Game::screen().CameraRig().Position().y;
    // The cells where the board in play differs from the level's start state are the ones the
    // boosters changed. If there were none, the bomb counts below would compare 0 with 0, hence
    // the assertion.
    const std::vector<RowCol> changed = BubbleBoard::GetDifferencePositionsBetweenBoards(
        *Game::session().ActiveBoardModel(), *Game::session().CurrLevelStartState());
    ASSERT_FALSE(changed.empty());
    // A bomb counts once its view is active and has grown to exactly full scale; one that is still
    // popping up at 0.6 does not.
    const auto bombsShown = [&] {
        return std::count_if(changed.begin(), changed.end(), [](RowCol cell) {
            const BubbleView& view = *Game::screen().GameBoardView()->GetBubbleViewAt(cell);
            return view.Object().IsActiveInScene() && view.GetTransform().LocalScale().x == 1;
        });
    };
    const SceneObject& banner =
        *BubbleUIManager::gameInstance()->BoosterIntroPopup()->Object().FindChild("OnlyBombs");
    UntilFadedIn(game);
    // The order is checked at two moments: after 40 frames the banner is up and no bomb has its
    // full size, after 80 the banner is gone while the camera has not yet moved. By the time
    // shooting is allowed, the bombs are in place and the camera has come down.
    game.Frames(40);
    EXPECT_EQ(bombsShown(), 0);
    EXPECT_TRUE(banner.IsActiveInScene());
    game.Frames(40);
    EXPECT_FALSE(banner.IsActiveInScene());
    EXPECT_FLOAT_EQ(Game::screen().CameraRig().Position().y, top) << "the camera waits for the introduction";
    game.Until([] { return Game::session().CanShoot(); });
    EXPECT_EQ(bombsShown(), changed.size());
    EXPECT_LT(Game::screen().CameraRig().Position().y, top);
}

TEST(LevelPreview, HasTheLowestRowsForThePopupBeforeALevel)
{
    Game game(0, PHONE);
    const std::shared_ptr<const BubbleBoard> level = Game::session().GetGameLevel(29);
    const int lowestRow = level->bubbleGrid.GetLowestRow();
    // Collects the distinct rows in which at least one of the level's bubbles has a view, so
    // several bubbles in one row count once.
    const auto rowsShown = [&] {
        std::set<int> rows;
        level->ForEachBubble([&rows](const BubblePtr& bubble) {
            if (Game::screen().GameBoardView()->HasBubbleViewAt(bubble->position))
                rows.insert(bubble->position.row);
        });
        return rows.size();
    };
    Game::screen().LoadPreviewBoard(level, 29, 6);
    // With 6 as the last argument, 7 rows are expected to have views.
    EXPECT_EQ(rowsShown(), 7);
    Game::screen().LoadInGameReplayPreviewBoard(level, 29);
    // Rows count from 0, so a lowest row of 12 means 13 rows.
    EXPECT_EQ(rowsShown(), lowestRow + 1);
    // Compares addresses: the preview holds the very board it was given, not a copy.
    EXPECT_EQ(Game::screen().PreviewBoardModel(), level.get());
}

TEST(GameplayBanner, TakesItsHeightFromTheBoardAndLeavesWithPopups)
{
    const Restored<DeviceFacts> device(DeviceFacts::Current());
    // Set before the stage is built, so that whatever reads the memory size during the build sees
    // this value.
    device->memoryMegabytes = 4096;
    Game game(0, PHONE);
    BubbleBannerAdController& banner = *Game::screen().BannerAdController();
    // The inverse of the visible height, so a larger view gives a smaller board: going from 10 to
    // 12.5 units takes the scale from 0.1 to 0.08.
    const auto boardScale = [] { return 1 / BubbleScreenController::instance()->CameraRect().height; };
    const float usualScale = boardScale();
    Ui().TryToShowGameplayScreenBannerAd();
    EXPECT_FALSE(banner.Object().IsSwitchedOn()) << "banners are off";

    banner.areBannerAdsSupported = true;
    Ui().TryToShowGameplayScreenBannerAd();
    game.Frames(2);
    // The banner takes its room from the board, which shrinks to make space.
    EXPECT_LT(boardScale(), usualScale);
    // The top edge of the strip has to meet the bottom edge of the footer, with neither a gap nor
    // an overlap beyond 0.1 units.
    EXPECT_NEAR(WorldRectOf(*banner.Object().FindChild("Strip")->GetRectTransform()).Max().y,
                WorldRectOf(*Game::footer().FooterContainer()).y, 0.1f);

    // A popup switches the banner off, and dismissing the views brings it back without a new
    // request.
    Ui().ShowNoSkippingAdMessage();
    EXPECT_FALSE(banner.Object().IsSwitchedOn());
    Ui().DismissAllViewsImmediately();
    EXPECT_TRUE(banner.Object().IsSwitchedOn());
}

TEST(GameplayBanner, WaitsUntilNoFingerAims)
{
    const Restored<DeviceFacts> device(DeviceFacts::Current());
    device->memoryMegabytes = 4096;
    Game game(0, PHONE);
    BubbleBannerAdController& banner = *Game::screen().BannerAdController();
    banner.areBannerAdsSupported = true;
    game.Press(Game::Towards(-90));
    const float height = ShooterHeightOnScreen();
    Ui().TryToShowGameplayScreenBannerAd();
    game.Frames(10);
    // Compared exactly and not within a tolerance, since the layout must not shift at all under a
    // finger that is aiming.
    EXPECT_EQ(ShooterHeightOnScreen(), height);
    // Letting go on the shooter itself ends the aim without firing. The request made earlier then
    // takes effect by itself, and the shooter moves up to make room.
    game.Release(Game::OnScreen(Game::shooter().GetTransform().Position())); // no shot
    game.Frames(2);
    EXPECT_TRUE(banner.Object().IsSwitchedOn());
    EXPECT_GT(ShooterHeightOnScreen(), height);
}

TEST(GameplayScreen, LetsTouchesAimBetweenHeaderAndBordersOnly)
{
    Game game(0, TABLET);
    // Half of the width of 1536, at about half the height. Heights count from the bottom, so 2000
    // further down is 48 pixels below the top edge and falls on the header.
    const Vector2 middle{768, 1000};
    EXPECT_TRUE(Ui().IsScreenPointWithinPlayfieldInputArea(middle));
    EXPECT_FALSE(Ui().IsScreenPointBlockedByHeader(middle));
    EXPECT_FALSE(Ui().IsScreenPointWithinPlayfieldInputArea({20, 1000})) << "on the left border";
    EXPECT_TRUE(Ui().IsScreenPointBlockedByHeader({768, 2000}));

    // The size is the same as before, but announcing it makes the input area invalid until the
    // layout has run. Touches in between are refused instead of being judged by old borders.
    Ui().HandleScreenResize(1536, 2048);
    EXPECT_FALSE(Ui().IsScreenPointWithinPlayfieldInputArea(middle)) << "not before the next layout";
    BubbleScreenController::instance()->UpdateLayout();
    EXPECT_TRUE(Ui().IsScreenPointWithinPlayfieldInputArea(middle));
}

TEST(GameplayScreen, NeverAimsFromAPowerUp)
{
    const auto expectPowerUpsBelowTheArea = [](const char* why) {
        const auto& buttons = *Game::footer().currentlyDisplayedElement();
        for (const auto type :
             {BulletBubbleType::Radius, BulletBubbleType::Rainbow, BulletBubbleType::Fireball}) {
            const Rect face = ScreenRectOf(buttons.GetPowerUpButtonForType(type)->BlockingRectTransform(),
                                           *Ui().UIBackgroundCamera());
            // Takes the middle of the button's top edge, one pixel inside. For a face that reaches
            // from 200 to 300 this is 299, the point of the button nearest to the playfield.
            EXPECT_FALSE(Ui().IsScreenPointWithinPlayfieldInputArea({face.Center().x, face.Max().y - 1}))
                << why;
        }
        // Without this check an empty input area would satisfy the expectations above.
        EXPECT_TRUE(Ui().IsScreenPointWithinPlayfieldInputArea(Game::Towards(-90, 2))) << why;
    };
    Screen::Facts bar{.width = 585, .height = 1266, .dotsPerInch = 230, .insetTop = 70, .insetBottom = 51};
    Screen::Facts tabletWithBar = TABLET;
    tabletWithBar.insetBottom = 60;
    // Two banner settings and two devices make four stages, and each is checked as built, with a
    // larger bar and turned.
    for (const bool hasBanners : {false, true}) {
        const GivenBanners banners(hasBanners);
        for (const Screen::Facts& facts : {bar, tabletWithBar}) {
            Game game(0, facts);
            game.Frames(30);
            expectPowerUpsBelowTheArea("a bar");

            Screen::Facts changed = facts;
            // Takes 51 to 102 on the phone and 60 to 120 on the tablet, which pushes the footer up
            // while the game runs.
            changed.insetBottom *= 2;
            Screen::Set(changed);
            game.Frames(3);
            expectPowerUpsBelowTheArea("a larger bar");

            Screen::Resize(facts.height, facts.width);
            game.Frames(3);
            expectPowerUpsBelowTheArea("turned");
        }
    }
}

TEST(GameHeader, ShowsScoreStarsAndBubblesOfTheSession)
{
    Game game(0, PHONE);
    const auto thresholds = Game::session().Score().GetStarThresholds();
    const struct {
        int score;
        // A star counts from the very score of its threshold, and one point less leaves it out.
        // The last score has to lie above the third threshold and also shows the separator in the
        // text below.
        int stars;
    } examples[] = {{0, 0}, {thresholds[0], 1}, {thresholds[1] - 1, 1}, {thresholds[1], 2}, {12345, 3}};
    for (const auto& example : examples) {
        Header().SetScoreMeterValue(example.score);
        EXPECT_EQ(StarsShown(), example.stars) << example.score;
    }
    // These checks rely on the last example of the loop, whose score is still on the meter.
    EXPECT_EQ(WordsIn("Score"), "12,345");
    EXPECT_EQ(InHeader("Fill").GetComponent<Image>()->fillAmount, 1);
    EXPECT_EQ(WordsIn("BubblesLeft"), std::to_string(Game::session().ActiveBoardModel()->GetNumBubbles()));
    const Rect fill = WorldRectOf(*InHeader("Fill").GetRectTransform());
    // The third star has its centre left of the right end of the full bar, so the bar passes it
    // before it is full.
    EXPECT_LT(WorldRectOf(*Header().GetStarContainerTransformForIndex(2)).Center().x, fill.Max().x);

    Header().SetupForNewBoard();
    EXPECT_EQ(StarsShown(), 0);
    EXPECT_EQ(WordsIn("Score"), "0");
}

TEST(GameHeader, CountsUpAndCelebratesEachStarAsItIsReached)
{
    Game game(0, PHONE);
    const auto thresholds = Game::session().Score().GetStarThresholds();
    // Counts the celebration stars by name among the direct children of the camera rig.
    const auto flyingStars = [] {
        int count = 0;
        const Transform& rig = Game::screen().CameraRig();
        for (std::size_t i = 0; i < rig.Object().ChildCount(); ++i)
            count += rig.Object().Child(i).Name() == "StarEarned";
        return count;
    };
    // One that starts on a threshold has that star already.
    const TweenerPtr tween = Header().GetScoreMeterTween(thresholds[0], thresholds[2], 20, 3, 0, 1);
    // The way from the first threshold to the third passes two further stars. Both objects exist
    // as soon as the tween is made, before it starts.
    EXPECT_EQ(flyingStars(), 2);
    tween->Start();
    game.Frames(30);
    // The texts are compared as strings, which orders two-digit numbers correctly: "11" and "12"
    // pass, while "9" sorts after "13" and fails. Half of the way from 20 to 3 is 11.5.
    EXPECT_GT(WordsIn("BubblesLeft"), "10");
    EXPECT_LT(WordsIn("BubblesLeft"), "13");
    game.Frames(35);
    EXPECT_EQ(WordsIn("BubblesLeft"), "3");
    game.Until([&] { return flyingStars() == 0; });
    game.Frames(60);
    EXPECT_FALSE(Game::screen().ForegroundGameCamera()->IsEnabled()) << "nobody needs it any more";

    TweenerPtr cancelled = Header().GetScoreMeterTween(0, thresholds[0], 3, 3, 1, 1);
    cancelled->Start();
    // Removed before a frame has passed. The stars were made together with the tween, so dropping
    // it has to clear them away too.
    cancelled->Remove();
    cancelled = nullptr;
    game.Frames(3);
    EXPECT_EQ(flyingStars(), 0) << "a celebration that never began leaves nothing behind";
}

TEST(GameHeader, CountsInOneDirectionAlsoWhenTheNextShotFollowsAtOnce)
{
    Game game(14, PHONE);
    const auto number = [](std::string_view name) {
        std::string digits = WordsIn(name);
        // std::stoi stops at the first character that is no digit, so "12,345" would be read as 12
        // with its comma.
        std::erase(digits, ',');
        return std::stoi(digits);
    };
    Game::Show(R"(
        B G R R R R R R R R G
         G R R R R R R R R G
        B . . . . . . . . . G
         B . . . . . . . . G)");
    const auto fireAt = [&](float angle, int color) {
        Game::session().LaunchBullet(
            std::make_shared<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleBasic>(color), angle));
    };
    int bubbles = number("BubblesLeft");
    int score = number("Score");
    // Checks one frame at a time against the frame before, so a number that jumps back for a
    // single frame is caught. The last readings live outside the lambda and carry over from one
    // shot to the next.
    const auto watch = [&](int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            game.Frames();
            EXPECT_LE(number("BubblesLeft"), bubbles) << frame;
            EXPECT_GE(number("Score"), score) << frame;
            bubbles = number("BubblesLeft");
            score = number("Score");
        }
    };
    fireAt(-25, 0); // a long way, from wall to wall
    // Watches frame by frame, so that the next shot goes off in the first frame that allows it.
    while (!Game::session().CanShoot())
        watch(1);
    fireAt(-90, 1);
    watch(200);
    // A shot that sticks adds a bubble to the board, so the count may rise by one this time. The
    // limit is raised once, before the shot.
    bubbles += 1; // the next one stays
    fireAt(-90, 3);
    watch(200);
    EXPECT_EQ(bubbles, Game::session().ActiveBoardModel()->GetNumBubbles());
    EXPECT_EQ(score, Game::session().Score().currentTotalScore());
}

TEST(GameHeader, KeepsScoreAndStarsOfAWonLevel)
{
    Game game(0, PHONE);
    Game::Show(". . . . R R R . . . .");
    Game::session().LaunchBullet(
        std::make_shared<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleBasic>(0), -90.0f));
    const BubbleBoardView& board = *Game::screen().GameBoardView();
    game.Until([&] { return board.IsAnimatingClearBoardSequence(); });
    // Read when the clearing sequence begins. The header must show the same score and stars once
    // the sequence is over.
    const int score = Game::session().Score().currentTotalScore();
    const int stars = Game::session().Score().GetCurrentStarCount();
    ASSERT_GT(stars, 0);

    game.Until([&] { return !board.IsAnimatingClearBoardSequence(); }, 20);
    std::string digits = WordsIn("Score");
    std::erase(digits, ',');
    EXPECT_EQ(digits, std::to_string(score));
    EXPECT_EQ(StarsShown(), stars);
}

TEST(MovesLeftWarning, PassesByAndGivesWayToANewScreenSize)
{
    Game game(0, PHONE);
    // The warning is looked for as the first child of the background canvas. If something else is
    // there, the text is empty, which stands for no warning.
    const auto warning = [] {
        const SceneObject& first = Ui().BackgroundCanvas()->Object().Child(0);
        return first.Name() == "MovesLeftWarning" ? first.GetComponent<TextLabel>()->Text() : "";
    };
    EXPECT_TRUE(Ui().ShouldShowMovesLeftWarning(5));
    EXPECT_FALSE(Ui().ShouldShowMovesLeftWarning(4));
    Ui().StartMovesLeftWarningSequence();
    game.Frames(30);
    EXPECT_THAT(warning(), testing::HasSubstr("5"));
    game.Frames(80);
    EXPECT_EQ(warning(), "");

    Ui().StartMovesLeftWarningSequence();
    game.Frames(30);
    // Left alone, the warning is still up after 30 frames and gone after 110. With a new screen
    // size it has to be gone after 32.
    Screen::Set({.width = 1080, .height = 1920});
    game.Frames(2);
    EXPECT_EQ(warning(), "");
}

} // namespace
} // namespace vorpex
