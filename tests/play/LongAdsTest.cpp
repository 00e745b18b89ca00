// Ads that last as long as real ones do, and services behind them that are slow.
#include "StartingGame.h"
#include "framework/goals/views/DOVGoalsController.h"
#include "game/ads/BubbleAdManager.h"
#include "game/goals/BubbleGoalsManager.h"
#include "game/popups/intros/BubbleInstructionPopupController.h"
#include "game/screens/BubbleScreenController.h"
#include "platform/services/Services.h"
#include "platform/services/ads/LocalAds.h"
#include "support/MapStage.h"

namespace vorpex
{
namespace
{

/// Brings an accepted video on the screen long after the game has stopped waiting for it.
struct LateVideos : LocalAds {
    // Answers true at once, as if the video were about to start, and shows it twelve seconds
    // later. The request is captured by value because the caller's may be gone by then. The lambda
    // also uses this object, which therefore has to outlive the timer.
    bool ShowRewarded(const Request& request) override
    {
        const Listener<> show = [this, request] { LocalAds::ShowRewarded(request); };
        std::make_shared<KESCountdownTimer>(12, KESTimerCallback(show))->Start();
        return true;
    }
};

// Plays with ads of a minute, so that whatever the game does too early behind them becomes
// visible. The helpers bring a level to the point where an ad begins, and WatchAd follows it to
// its end.
struct LongAds : StartingGame {
    LongAds()
    {
        Services::Current() = Services::Local();
        settings->Set("services.ads.interstitials", true);
        settings->Set("services.ads.seconds", 60);
    }
    // The game goes first, since it may still be using the services. Then fresh local ones replace
    // those a test has put in, such as LateVideos.
    ~LongAds() override
    {
        game.reset();
        Services::Current() = Services::Local();
    }

    // Looks up the current services on each call, because tests exchange them.
    static bool IsAdShowing() { return Services::Current().ads->IsShowing(); }
    static bool IsExplaining() { return ui().IsShowingUI<BubbleInstructionPopupController>(); }

    // Returns while the ad is still running, so a test can watch it or close the game in the
    // middle.
    void PlayFromMap(int levelIndex)
    {
        ui().ShowLevelSelectPopupOverMap(levelIndex);
        game->PlayUntil(IsAdShowing, 60);
    }
    void Deal()
    {
        session().DealGame(13, true); // without an ad
        game->PlayUntil([] { return session().LevelIndex() == 13 && session().CanShoot(); });
    }
    /// Ends with a tap on the video that pays for more shots.
    void RunOutOfShots()
    {
        Deal();
        // The negative of what is left makes zero: with 20 shots, 20 - 20.
        session().ContinueGameWithMoreBullets(-session().CurrentNumOfBullets());
        session().EvaluateGameState();
        game->WaitUntil([] { return ui().IsViewDisplayed(); });
        Frames(60); // the popup has rested
        TapOn(TopView(), "Video");
    }
    // Down and up come in separate frames, as from a real key.
    void PressBack()
    {
        for (const bool isDown : {true, false}) {
            Input::PostKey("Escape", isDown);
            game->Frame();
        }
    }
    // The first tap closes the message, the second goes to the view beneath it, so TopView is
    // asked anew each time. The pause before each tap lets the views come to rest.
    void CloseMessageAndTap(const char* button)
    {
        game->WaitUntil([] { return FindShown(TopView(), "Message"); });
        for (const char* part : {"Button1", button}) {
            Frames(30);
            TapOn(TopView(), part);
        }
    }
    // Looks once a second, counted as 30 frames. A level that can be played behind the ad fails
    // the test, and so does an ad of 60 seconds that is still there after 70.
    void WatchAd()
    {
        game->WaitUntil(IsAdShowing);
        for (int second = 0; IsAdShowing(); ++second) {
            ASSERT_LT(second, 70);
            ASSERT_FALSE(session().IsGameInProgress() && session().CanShoot());
            Frames(30);
            if (second == 30)
                TapAt({Screen::Width() / 2.0f, 30}); // on the ad, beside its buttons
        }
    }
};

TEST_F(LongAds, PayWhatTheyHavePromised)
{
    Start();
    RunOutOfShots();
    WatchAd();
    Frames(60);
    EXPECT_GT(session().CurrentNumOfBullets(), 0);
}

TEST_F(LongAds, PayAlsoWhenTheyBeginLate)
{
    // Put in before Start, so that the game meets the late videos from its first frame.
    Services::Current().ads = std::make_unique<LateVideos>();
    Start();
    RunOutOfShots();
    // The game has given up on the video by now and says so. The video comes while this message is
    // open, and must still pay.
    game->WaitUntil([] { return ui().GetTopDisplayedView() && FindShown(TopView(), "Message"); });
    WatchAd();
    Frames(60);
    EXPECT_GT(session().CurrentNumOfBullets(), 0);
    TapOn(TopView(), "Button1"); // closes the message that there was no video
    Frames(60);
    EXPECT_FALSE(ui().IsViewDisplayed());
    EXPECT_TRUE(session().CanShoot());
}

TEST_F(LongAds, PayWhateverThePlayerDoesBeforeTheirResult)
{
    enum Deed { PressesBack, ClosesTheOffer, HasLeftAnEarlierVideo, HasBoughtShotsAndAims };
    // The video pays 3 shots. A video left early pays nothing, so the third case also ends with 3,
    // while in the last the 5 bought with coins are added: 5 + 3 = 8.
    const std::pair<Deed, int> shotsAfter[] = {
        {PressesBack, 3}, {ClosesTheOffer, 3}, {HasLeftAnEarlierVideo, 3}, {HasBoughtShotsAndAims, 8}};
    settings->Set("services.ads.seconds", 15);
    for (const auto& [deed, shots] : shotsAfter) {
        SCOPED_TRACE(deed);
        Services::Current() = Services::Local();
        // The late video leaves time to buy shots and take aim before it begins.
        if (deed == HasBoughtShotsAndAims)
            Services::Current().ads = std::make_unique<LateVideos>();
        Start();
        RunOutOfShots();
        if (deed == HasLeftAnEarlierVideo) {
            Frames(30 * 8);
            settings->Set("services.answerSeconds", 8); // so that this is reported during the next one
            PressBack();
            CloseMessageAndTap("Video");
        }
        // Applies to the video whose result counts, and undoes the 8 seconds for the next turn of
        // the loop.
        settings->Set("services.answerSeconds", 1);
        if (deed == HasBoughtShotsAndAims) {
            CloseMessageAndTap("Coins");
            game->WaitUntil([] { return session().CanShoot() && !ui().IsViewDisplayed(); });
            // The finger goes down and is not lifted, so the player is still aiming when the video
            // covers the level.
            Input::PostTouch(0, TouchPhase::Began, {Screen::Width() / 2.0f, Screen::Height() * 0.6f});
        }
        game->WaitUntil(IsAdShowing);
        game->WaitUntil([] { return !IsAdShowing(); });
        // The ad has closed but its result takes another second, and the deed falls into this gap.
        if (deed == PressesBack)
            PressBack();
        else if (deed == ClosesTheOffer)
            TapOn(TopView(), "CloseButton");
        // Longer than the answer takes, so a second payment would show up in the count, too.
        Frames(200);
        EXPECT_EQ(session().CurrentNumOfBullets(), shots);
        EXPECT_TRUE(session().CanShoot() && !ui().IsViewDisplayed());
    }
}

TEST_F(LongAds, LetNoLevelBeginBeneathThem)
{
    Start();
    GoToMapAt(20);
    PlayFromMap(20);
    // Fails if the level becomes playable while the ad runs. Afterwards the level has to begin by
    // itself.
    WatchAd();
    game->WaitUntil([] { return session().IsGameInProgress(); });
}

TEST_F(LongAds, DontComeBeforeAGoalsLevel)
{
    Start();
    GoToMapAt(5);
    BubbleGoalsManager& goals = *BubbleGoalsManager::gameInstance();
    // Unlocked and with the tutorial marked as shown, so that the goals open without an
    // explanation in front of them.
    goals.UnlockGoalsSystem();
    goals.OnGoalsTutorialWasShown();
    ui().ShowGoalsUI();
    Frames(200); // the goals come one after the other
    TapOn(TopView(), "Play");
    game->WaitUntil([] { return session().CanShoot(); }, 30);
    EXPECT_EQ(BubbleAdManager::gameInstance()->interstitialAdsShownLifetime, 0);
}

TEST_F(LongAds, LeaveANewPieceToBeExplainedAfterTheNextStart)
{
    constexpr int LEVEL_WITH_IRON = 8;
    Start();
    GoToMapAt(LEVEL_WITH_IRON);
    // Stops during the ad, before the new piece could be explained.
    PlayFromMap(LEVEL_WITH_IRON);
    Start(); // the player has closed the game during the ad
    // The long ad has served its purpose, and any further one should pass quickly.
    settings->Set("services.ads.seconds", 1);
    game->PlayUntil([] { return session().IsGameInProgress(); }, 60);
    game->WaitUntil(IsExplaining);
    Start(); // and again, before reading
    // Being shown is not enough: until the player has moved on, the explanation returns at each
    // start.
    EXPECT_TRUE(IsExplaining());
    // A shot means that the explanation has been closed, so the next start must do without it.
    game->PlayUntil([] { return session().TotalNumShotsUsed() > 0; }, 60);
    Start();
    EXPECT_FALSE(IsExplaining());
}

} // namespace
} // namespace vorpex
