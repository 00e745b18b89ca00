/*
 * Plays levels to their end and checks the popups that follow: the offer to continue, the failed
 * level and the results. Shots are used up or a win is forced, then the tests wait for a popup,
 * tap its parts or call its handlers directly, and compare coins, shots, logged events and the
 * screen that comes next. Many of them act at an awkward moment, such as during an animation, with
 * another menu open or while the device turns. What matters there is that a purchase, report or
 * count happens once and that no view is left over.
 */
#include "core/app/KESAppManager.h"
#include "framework/goals/DOVGoalsManager.h"
#include "framework/goals/views/DOVGoalsController.h"
#include "game/ads/AdGame.h"
#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/map/hud/BubbleSagaMapFooterController.h"
#include "game/popups/LevelPopupGame.h"
#include "game/popups/coins/BubbleInventoryHeaderController.h"
#include "game/popups/level/BubbleContinueScreenController.h"
#include "game/popups/level/BubbleResultsScreenController.h"
#include "game/popups/level/LevelFailedScreenController.h"
#include "game/popups/level/LevelStartController.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleDynamicDifficultyManager.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "play/RunningGame.h"
#include "support/LoggedEvents.h"
#include "support/ShownParts.h"
#include "support/WatchableScene.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

/// In the first level that offers to continue, with that offer on the screen.
struct GameOutOfShots : LevelPopupGame<> {
    explicit GameOutOfShots(int coins) : LevelPopupGame(13)
    {
        // The coins are set before the shots run out, so the offer already finds them when it
        // opens.
        inventory().SetCoinCount(coins);
        UseUpShots();
        offer = UntilShown<BubbleContinueScreenController>();
    }
    Ref<BubbleContinueScreenController> offer;
};

// The 200 coins would pay for two purchases at 100 each. That 100 remain and 5 shots were added
// shows that the second press bought nothing. The handlers are called directly, since a tap might
// not reach a popup that is closing.
TEST(ContinuePopup, SellsShotsOnceAndThenCannotLoseTheLevel)
{
    GameOutOfShots game(200);
    LoggedEvents events;
    game.TapOn("Coins");
    game.offer->OnContinueWithCoinsPressed();
    game.offer->OnExitButtonPressed();
    game.Key("Escape");
    EXPECT_THAT(events.Names(),
                testing::ElementsAre("CurrencySpent", "LevelMoreBubblesPopupClicked", "LevelContinued"));
    game.Until([&game] { return !game.offer; });
    EXPECT_FALSE(game.ui().IsViewDisplayed());
    EXPECT_TRUE(game.session().CanShoot());
    EXPECT_EQ(game.session().CurrentNumOfBullets(), 5);
    EXPECT_EQ(game.inventory().GetCurrentCoinCount(), 100);
}

/// The frames in which it arrives may be long ones.
TEST(ContinuePopup, TakesNoCoinsUntilItHasRested)
{
    LevelPopupGame<> game(13);
    game.inventory().SetCoinCount(200);
    game.UseUpShots();
    // Waits only until the popup exists, not until it has arrived, because the tap has to fall
    // into its arrival.
    game.Until([&game] { return game.ui().IsShowingUI<BubbleContinueScreenController>(); });
    // Three frames of 0.8 seconds make 2.4 seconds. A lock that merely adds up time would be open
    // by then, although the player has seen just three pictures.
    game.Frames(3, 0.8f);
    game.Tap(game.Part("Coins"));
    EXPECT_EQ(game.inventory().GetCurrentCoinCount(), 200);
    game.Frames(30);
    game.TapOn("Coins");
    EXPECT_EQ(game.inventory().GetCurrentCoinCount(), 100);
}

TEST(ContinuePopup, ClosesAMenuThatWasOpenedDuringTheLastShot)
{
    LevelPopupGame<> game(13);
    game.ui().ShowSettingsMenu();
    // Taking away the current number leaves 0 shots, and the evaluation that follows then finds
    // the game out of ammunition while the settings are open.
    game.session().ContinueGameWithMoreBullets(-game.session().CurrentNumOfBullets());
    game.session().EvaluateGameState();
    game.UntilShown<BubbleContinueScreenController>();
    // One view means that the menu is gone, not just covered by the offer.
    EXPECT_EQ(game.ui().DisplayedViews().size(), 1u);
}

TEST(ContinuePopup, StaysWhenOneCoinIsMissingAndLosesTheLevelWhenItIsClosed)
{
    GameOutOfShots game(99);
    LoggedEvents events;
    game.TapOn("Coins");
    game.Frames(30);
    // This closes the message about the missing coins and not the offer, which has to be the same
    // object as before when it shows again.
    game.Key("Escape");
    EXPECT_EQ(game.UntilShown<BubbleContinueScreenController>(), game.offer);
    EXPECT_THAT(events.Take(),
                testing::ElementsAre("PopupShown: NotEnoughCoins", "PopupClicked: NotEnoughCoins, Ok"));
    EXPECT_EQ(game.inventory().GetCurrentCoinCount(), 99);
    EXPECT_FALSE(game.session().HasAmmo());

    // With the message gone, the same key now reaches the offer itself, and declining it ends the
    // level.
    game.Key("Escape");
    game.UntilShown<LevelFailedScreenController>();
    EXPECT_FALSE(game.session().IsGameInProgress());
}

TEST(ContinuePopup, OffersOneVideoForEachAttempt)
{
    // With a length of 0 seconds the video is over at once, so the test needn't wait for it.
    const AdSettings ads({{"seconds", 0}});
    GameOutOfShots game(0);
    game.TapOn("Video");
    game.Until([&game] { return !game.offer; });
    // The shots from the video are used up in the same attempt, so the second offer has to come
    // without its video button.
    game.UseUpShots();
    game.UntilShown<BubbleContinueScreenController>();
    EXPECT_FALSE(game.Part("Video").IsActiveInScene());
}

TEST(ContinuePopup, HasSavedThePurchaseBeforeAnythingMoves)
{
    // Declared outside the block, so the folder outlives the first game and the second one can
    // load from it.
    const TemporaryDataFolder saves;
    int shots = 0;
    {
        RunningGame game(saves);
        shots = game.session().CurrentNumOfBullets();
        BubbleUIManager& ui = *BubbleUIManager::gameInstance();
        ui.ShowContinueLevelScreen(*game.session().ActiveBoardModel(), false);
        // With a save made just before, the purchase can't count on one that happens to be due. It
        // has to cause its own.
        KESAppManager::instance->SaveApplicationState(SaveTime::Now); // the last shot's, a moment ago
        ui.GetShowingUI<BubbleContinueScreenController>()->OnContinueWithCoinsPressed();
        // No frame runs between the purchase and the end of the game, so only what was saved
        // within the call itself can be found by the next game.
        game.Kill();
    }
    const RunningGame game(saves);
    EXPECT_EQ(game.session().CurrentNumOfBullets(), shots + 5);
    EXPECT_EQ(BubbleInventoryManager::instance->GetCurrentCoinCount(), 100);
}

TEST(LevelFailedPopup, LeavesNothingBeneathItThatWasOpenedDuringTheLastShot)
{
    const struct {
        const char* what;
        int levelIndex;
        std::vector<std::string> taps; // the first is on the header
    } cases[] = {
        {"the locked goals", 1, {"Goals"}},
        {"the goals with their tutorial", 4, {"Goals"}},
        {"the legal list", 1, {"Settings", "Legal"}},
        {"the warning that boosters will be lost", 1, {"Settings", "Replay"}},
    };
    for (const auto& [what, levelIndex, taps] : cases) {
        SCOPED_TRACE(what);
        LevelPopupGame<> game(levelIndex);
        // An active booster is what a replay would lose, so the last case needs it to get its
        // warning.
        game.inventory()
            .GetPreLevelBoosterItemDataForType(BubblePreLevelBoosterType::ExtraShots)
            ->isCurrentlyActive = true;
        // As long as no view is open the button is looked up in the header, afterwards in the
        // topmost view. For {"Settings", "Legal"} the first tap opens the menu and the second
        // finds its button there.
        for (const std::string& button : taps) {
            game.Tap(MiddleOnScreen(ShownPart(
                game.ui().IsViewDisplayed() ? TopView() : game.ui().GameScreenHeader()->Object(), button)));
            game.Frames(15, 0.1f);
        }
        ASSERT_TRUE(game.ui().IsViewDisplayed());
        // Ends the game directly while the menus are open, as a shot that was still flying could
        // do.
        game.session().EndTheGame();
        game.UntilShown<LevelFailedScreenController>();
        game.Frames(15, 0.1f);
        EXPECT_EQ(game.ui().DisplayedViews().size(), 1u);
    }
}

TEST(WonLevel, LightsEveryStarInTheHeaderWhenAGoodPlayersBonusEarnsThem)
{
    LevelPopupGame<> game(10);
    // A single move for each of the ten levels before this one makes the player look very good,
    // which brings the bonus.
    for (int level = 0; level < 10; ++level)
        BubbleDynamicDifficultyManager::instance->RecordMovesNeeded(level, 1);
    game.Win();
    // Makes sure that the bonus is at work: more shots are counted as saved than are really left.
    // Without it the stars below would prove nothing about the bonus.
    ASSERT_GT(game.session().Score().currentScoreData.numSavedBullets, game.session().CurrentNumOfBullets());
    ASSERT_EQ(game.session().Score().GetCurrentStarCount(), 3);
    const auto areAllLit = [&game] {
        return std::ranges::all_of(std::array{0, 1, 2}, [&game](int star) {
            return game.ui().GameScreenHeader()->GetStarImageForIndex(star)->IsActive();
        });
    };
    // The wait ends in the first frame with all three stars lit, and no view may have opened by
    // then.
    game.Until(areAllLit);
    EXPECT_FALSE(game.ui().IsViewDisplayed()) << "before the results come";
}

/// What follows a won level; each waits for the one before.
std::vector<std::string> StepsAtWork(const LevelPopupGame<>& game)
{
    // Searches all roots of the scene, because what flies or celebrates needn't belong to a popup.
    const auto isShown = [&game](std::string_view name) {
        return std::ranges::any_of(game.world.Roots(),
                                   [name](const SceneObject* root) { return FindShown(*root, name); });
    };
    const BubbleResultsScreenController* results = game.ui().GetShowingUI<BubbleResultsScreenController>();
    std::vector<std::string> steps;
    if (isShown("StarEarned"))
        steps.push_back("a star flies to the meter");
    // The words count as a step of their own only until the results exist, so they aren't reported
    // as an overlap with them.
    if (isShown("YouWon") && !results)
        steps.push_back("the words");
    if (results && game.ui().IsViewAnimating(*results))
        steps.push_back("the results come in");
    if (isShown("[Fetched Coin]"))
        steps.push_back("coins fly");
    if (game.ui().IsShowingUI<DOVGoalsController>())
        steps.push_back("the goals");
    return steps;
}

// Follows a win frame by frame from the hit of the last shot until the player can go on. It
// measures how long that takes and whether two steps ever run together for longer than a glimpse.
TEST(WonLevel, LeadsToItsNextButtonWithinSecondsAndStepByStep)
{
    const struct {
        const char* why;
        int levelIndex;
        int shotsLeft;
        float seconds;
        bool isGoalReached;
    } wins[] = {
        {"an ordinary win", 1, 3, 4.5f, false},
        {"many shots left", 1, 25, 6, false},
        {"a goal is reached", 8, 3, 4.5f, true},
    };
    for (const auto& win : wins) {
        SCOPED_TRACE(win.why);
        LevelPopupGame<> game(win.levelIndex);
        if (win.isGoalReached)
            DOVGoalsManager::instance->GetActiveGoalAtIndex(0)->SetCurrentGoalState(
                DOVGoal::GoalState::Awarded);
        game.Show(". . . . R R R");
        // One more than wanted, because the winning shot uses one up: for 3 left over, 4 must be
        // there before the launch.
        game.session().ContinueGameWithMoreBullets(win.shotsLeft + 1 - game.session().CurrentNumOfBullets());
        game.session().LaunchBullet(
            std::make_shared<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleBasic>(0), -90.0f));
        // The view at the landing place is there from the launch but inactive until the shot
        // arrives. Waiting for it keeps the flight out of the measured time.
        const BubbleView* shot = game.screen().GameBoardView()->GetBubbleViewAt({1, 5});
        game.Until([shot] { return shot->Object().IsActiveInScene(); }); // it has hit

        // The limit is for the whole run, not for frames in a row. Up to three frames with two
        // steps are forgiven, as one may begin just as the other ends.
        constexpr int UNSEEN_FRAMES = 3;
        int frames = 0;
        int framesOfTwoSteps = 0;
        std::vector<std::string> overlap;
        // Until asks this once per frame, so it also serves as the frame counter. The frames with
        // two steps are only counted when there really are two, as the second condition isn't
        // reached otherwise.
        const auto isOver = [&] {
            ++frames;
            if (const auto steps = StepsAtWork(game); steps.size() > 1 && ++framesOfTwoSteps > UNSEEN_FRAMES)
                overlap = steps;
            return game.ui().IsShowingUI<DOVGoalsController>() || !game.ui().IsResultsScreenInputBlocked();
        };
        game.Until(isOver);
        EXPECT_THAT(overlap, testing::IsEmpty());
        // At 60 frames a second, 4.5 seconds are 270 frames and 6 seconds are 360.
        EXPECT_LE(static_cast<float>(frames) / 60, win.seconds);
        game.Frames();
        EXPECT_EQ(game.ui().IsShowingUI<DOVGoalsController>(), win.isGoalReached);
        const SceneObject& results = game.ui().GetShowingUI<BubbleResultsScreenController>()->Object();
        if (win.isGoalReached) {
            EXPECT_LT(CanvasGroup::AlphaAt(ShownPart(results, "Next")), 0.5f) << "it is about to be covered";
        }
    }
}

TEST(LevelFailedPopup, LeadsToTheMapOrDealsTheLevelAgainWithABooster)
{
    const struct {
        std::string button;
        std::string option;
    } ways[] = {{"CloseButton", "Close"}, {"Map", "Saga Map"}, {"Replay", "Replay"}};
    const auto booster = BubblePreLevelBoosterType::ThirdBubbleSwap;
    for (const auto& way : ways) {
        SCOPED_TRACE(way.button);
        LevelPopupGame<> game(10);
        BubbleScreenController::instance()->SyncHighestPrizeBoxAwardedLevelIndex(); // this level has a box
        game.inventory().SetPreLevelBoosterAmount(booster, 2);
        game.session().EndTheGame();
        const Ref popup = game.UntilShown<LevelFailedScreenController>();
        EXPECT_EQ(game.TextOf("Title"), "Level 11");
        game.TapOn("ThirdBubbleSwap");
        LoggedEvents events;
        game.TapOn(way.button);
        // A late press on a popup that has already been left. After Close or Map it must not start
        // a replay, and after Replay it must not take a second booster.
        popup->OnReplayButtonPressed();
        EXPECT_THAT(events.Take(), testing::Contains("PopupClicked: Level Failed, " + way.option));

        // The popup and the transition end at different times, and the state below is settled only
        // after both.
        game.Until([&popup] {
            return !popup && !BubbleScreenController::instance()->IsAnimatingScreenTransition();
        });
        const bool replays = way.button == "Replay";
        EXPECT_EQ(game.session().IsGameInProgress(), replays);
        EXPECT_EQ(BubbleScreenController::instance()->IsSagaMapCurrent(), !replays);
        // A booster is spent by the level that is dealt with it, not by choosing it: 2 become 1 on
        // a replay and stay 2 on the way to the map.
        EXPECT_EQ(game.inventory().GetCountForPreLevelBoosterType(booster), replays ? 1 : 2);
        EXPECT_FALSE(game.ui().IsViewDisplayed()) << "a replay isn't explained again";
    }
}

TEST(ResultsPopup, TakesNoTapsUntilItsStarsAndCoinsHaveCome)
{
    LevelPopupGame<WatchableScene> game(2, "results", Screen::Facts{.width = 360, .height = 720});
    game.Win();
    game.Until([&game] { return game.ui().IsShowingUI<BubbleResultsScreenController>(); });
    const Ref popup = game.ui().GetShowingUI<BubbleResultsScreenController>();
    LoggedEvents events;
    // The taps here and after the film fall into the arrival and the counting. Neither they nor
    // the key may do or report anything.
    game.Tap(game.Part("Next")); // while it comes in
    game.Film("come in", {0, 0, 360, 720}, 21, 7);
    game.Tap(game.Part("Replay"));
    game.Key("Escape");
    EXPECT_THAT(events.Take(), testing::IsEmpty());
    EXPECT_EQ(game.TextOf("Coins"), "5");
    EXPECT_LT(CanvasGroup::AlphaAt(game.Part("Next")), 0.5f) << "it mustn't look ready";

    game.WaitUntil("are at rest", [&game] { return !game.ui().IsResultsScreenInputBlocked(); });
    EXPECT_TRUE(game.Part("Sparks").IsActiveInScene());
    // The button becomes fully opaque only some time after the input is open, so this is a wait of
    // its own.
    game.Until([&game] { return CanvasGroup::AlphaAt(game.Part("Next")) == 1; }, 20);
    // The key counts as Next and is reported as such. The direct call after it hits a popup that
    // was already answered, so there is still just one event.
    game.Key("Escape");
    popup->OnNextButtonPressed();
    EXPECT_THAT(events.Take(), testing::ElementsAre("PopupClicked: Results, Next"));
    EXPECT_TRUE(BubbleScreenController::instance()->IsSagaMapCurrent());

    const SceneObject& levelButton = game.ui().SagaMapFooter()->GetCurrentLevelButtonRectTransform().Object();
    // The expectation sits inside the condition so that it is checked in each frame. A look at the
    // end would miss a button that flashed up for a moment.
    game.Until([&] {
        EXPECT_EQ(CanvasGroup::AlphaAt(levelButton), 0) << "it flashed before the next level's popup";
        return game.ui().IsShowingUI<LevelStartController>();
    });
    // Once the start popup is left, the button is needed again and has to come back to full
    // opacity.
    game.ui().GetShowingUI<LevelStartController>()->OnExitButtonPressed();
    game.Until([&levelButton] { return CanvasGroup::AlphaAt(levelButton) == 1; });
}

TEST(ResultsPopup, ShowsItsEndAndReportsOnceWhenTheDeviceTurns)
{
    LevelPopupGame<> game(3, Screen::Facts{.width = 768, .height = 1024, .isTablet = true});
    game.session().DealGame(2); // no coins for a level that was won before
    game.UntilPlayable();
    game.Win();
    game.UntilShown<BubbleResultsScreenController>();
    int completions = 0;
    // The results are shown again with a callback that counts, so the test can tell how often
    // their completion is reported.
    game.ui().ShowResultsScreen(*game.session().ActiveBoardModel(), [&completions] { ++completions; });
    game.Until([&game] {
        return game.ui().GetShowingUI<BubbleResultsScreenController>()->IsResultsAnimationRunning();
    });
    EXPECT_EQ(game.TextOf("Coins"), "0");
    EXPECT_FALSE(game.Part("Right/Filled").IsActiveInScene());

    // The turn comes while the animation is known to be running. Two frames later the final state
    // must be there: star filled, scale 1 and input open.
    Screen::Resize(1024, 768);
    game.Frames(2);
    EXPECT_TRUE(game.Part("Right/Filled").IsActiveInScene());
    EXPECT_EQ(game.Part("Right/Filled").GetTransform().LocalScale().x, 1);
    EXPECT_FALSE(game.ui().IsResultsScreenInputBlocked());
    // Three more seconds at 60 frames a second leave time for a remainder of the old animation to
    // complete a second time, which the count would reveal.
    game.Frames(180);
    EXPECT_EQ(CanvasGroup::AlphaAt(game.Part("Next")), 1);
    EXPECT_EQ(completions, 1);
}

/// The turn ends the celebration, and with it opens the results.
TEST(ResultsPopup, CountsTheCoinsOnceWhenTheDeviceTurnsBeforeIt)
{
    LevelPopupGame<> game(0, Screen::Facts{.width = 768, .height = 1024, .isTablet = true});
    game.Win();
    // Half a second after the win the celebration is still going on, so the turn comes before any
    // results exist.
    game.Frames(30);
    Screen::Resize(1024, 768);
    game.Until([&game] { return game.ui().IsShowingUI<BubbleResultsScreenController>(); }, 1);
    const BubbleInventoryHeaderController& counter = *BubbleInventoryHeaderController::instance();
    std::vector<int> shown;
    // The displayed count is noted in each frame. A row like 0, 0, 3, 5 is fine, since equal
    // neighbours count as sorted, while 5, 0, 5 would mean that the coins were counted again.
    game.Until([&] {
        shown.push_back(counter.DisplayedCoinCount());
        return !game.ui().IsResultsScreenInputBlocked();
    });
    EXPECT_EQ(shown.back(), game.inventory().GetCurrentCoinCount());
    // Shows that the first note was taken before the counting ended. With a count that stood still
    // the check for order would pass without meaning anything.
    EXPECT_LT(shown.front(), shown.back());
    EXPECT_TRUE(std::ranges::is_sorted(shown)) << "the count fell back";
}

} // namespace
} // namespace vorpex
