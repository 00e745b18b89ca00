// Services that answer late, never or wrongly, while the player does something else.
#include "StartingGame.h"
#include "framework/privacy/DOVUserDataRightsManager.h"
#include "framework/promotion/DOVCrossPromoManager.h"
#include "game/goals/BubbleGoalsManager.h"
#include "game/screens/BubbleScreenController.h"
#include "platform/base/Log.h"
#include "platform/device/Crypto.h"
#include "platform/services/ServiceLog.h"
#include "platform/services/Services.h"
#include "platform/services/ads/LocalAds.h"
#include "services/support/KESCustomerServiceManager.h"
#include "support/ExpectedErrors.h"
#include "support/MadeUpApps.h"
#include "support/OpenedAddresses.h"

#include <chrono>

namespace vorpex
{
namespace
{

/// Needs a second and a half to bring an accepted video on the screen.
struct SlowVideos : LocalAds {
    // Accepts at once but shows the video later, which opens a gap where the player has asked for
    // a video and sees none. The timer's callback uses this object, so it must live until the
    // timer has fired.
    bool ShowRewarded(const Request& request) override
    {
        const Listener<> show = [this, request] { LocalAds::ShowRewarded(request); };
        std::make_shared<KESCountdownTimer>(1.5f, KESTimerCallback(show))->Start();
        return true;
    }
};

/// Says for ever that its interstitial is on the screen.
struct EndlessAds : LocalAds {
    bool isClaiming = false;
    // The assignment also yields true, so the ad counts as accepted. Nothing here ever sets the
    // flag back, and no end of the ad is reported.
    bool ShowInterstitial(const Request&) override { return isClaiming = true; }
    bool IsShowing() const override { return isClaiming; }
};

/// Tells how many replies wait inside the call that asks, or never.
struct UnusualDesk : SupportDeskService {
    // Counts in a variable of the test, since the desk itself is handed over to the services.
    UnusualDesk(int& argPagesOpened, bool argIsPrompt) : pagesOpened(argPagesOpened), isPrompt(argIsPrompt) {}
    void Install(const std::string&, const std::string&, const JsonObject&) override {}
    void ShowFaqs(const JsonObject&) override { ++pagesOpened; }
    void ShowFaqSection(const std::string&, const JsonObject&) override {}
    void ShowFaqPage(const std::string&, const JsonObject&) override {}
    void ShowConversation(const JsonObject&) override {}
    // A prompt desk raises the event before this call returns, so the caller must be ready for the
    // answer before it asks. The other kind never raises it.
    void RequestUnreadCount() override
    {
        if (isPrompt)
            onEvent(UNREAD_COUNT_EVENT, {{"count", 0}});
    }
    int& pagesOpened;
    bool isPrompt;
};

struct LateAnswers : StartingGame {
    // Each test begins with fresh local services, whatever an earlier one has put in.
    LateAnswers() { Services::Current() = Services::Local(); }
    ~LateAnswers() override
    {
        // The game goes first, as it may still use the services that are replaced next.
        game.reset();
        Services::Current() = Services::Local();
    }

    static KESUserDataRightsFlagHandler& flags() { return KESUserDataRightsFlagHandler::instance(); }
    void Deal(int levelIndex)
    {
        session().DealGame(levelIndex, true); // without an ad
        // Also compares the level, because the former one might still be ready to shoot.
        game->PlayUntil([=] { return session().LevelIndex() == levelIndex && session().CanShoot(); });
    }
    // Jumps ahead by restoring the level with a matching hash, then gets to the map by losing, and
    // closes what pops up there.
    void GoToMapAt(int levelIndex)
    {
        const std::string level = std::to_string(levelIndex);
        settings->Set("restore.levelSalt", "test");
        session().AttemptLevelRestore(level, Md5Hex(level + "test"));
        BubbleScreenController::instance()->SyncHighestPrizeBoxAwardedLevelIndex();
        session().OnGameLost();
        BubbleScreenController::instance()->TransitionToSagaMapScreen(Animate::No, true);
        Frames(60);
        while (ui().IsViewDisplayed())
            PressBack();
    }
    void PressBack()
    {
        // Press and release fall into different frames, so the game sees both. The frames after
        // that let a popup close.
        Input::PostKey("Escape", true);
        game->Frame();
        Input::PostKey("Escape", false);
        Frames(40);
    }
    // Keeps the game running while it waits, since answers are taken up in its frames.
    void WaitFor(const std::function<bool()>& condition)
    {
        WebPeer::WaitUntil(condition, [this] { game->Frame(); });
    }
    // A tap during an animation could miss or be ignored, so the view must be shown, at rest and
    // have the part.
    void TapWhenShown(std::string_view part)
    {
        WaitFor([&] {
            return ui().GetTopDisplayedView() && !ui().IsViewAnimating() && FindShown(TopView(), part);
        });
        Frames(40); // the popup has rested
        TapOn(TopView(), part);
    }
};

// Out of shots, the player asks for a video and presses back, once while it loads and once while
// it plays. The level must go on in both cases.
TEST_F(LateAnswers, TheBackKeyLosesNoLevelWhileAVideoLoadsOrPlays)
{
    for (const bool isPlaying : {false, true}) {
        Services::Current().ads = std::make_unique<SlowVideos>();
        Start();
        Deal(13);
        // Adding the negative of what is left brings the shots to zero: with 12 left it adds -12.
        session().ContinueGameWithMoreBullets(-session().CurrentNumOfBullets());
        session().EvaluateGameState();
        TapWhenShown("Video");
        if (isPlaying)
            WaitFor([] { return Services::Current().ads->IsShowing(); });
        else
            Frames(15);
        // While the video loads, the key must not close the offer, so the video still comes and
        // pays 3 shots. Once it plays, the key leaves it and the count stays 0.
        PressBack();
        Frames(200);
        EXPECT_TRUE(session().IsGameInProgress());
        EXPECT_EQ(session().CurrentNumOfBullets(), isPlaying ? 0 : 3) << "a video that is left pays nothing";
    }
}

TEST_F(LateAnswers, TheSupportDeskOpensOnePageAndNoneInALaterLevel)
{
    OpenedAddresses opened;
    settings->Set("services.supportDesk.page", "https://help.example/");
    Start();
    Deal(13);
    // The desk hangs during the three taps, so their requests stay open together. Afterwards it
    // works again, so that a later request can be answered.
    const auto askThreeTimes = [&] {
        settings->Set("services.supportDesk.behaviour", "hangs");
        ui().ShowSettingsMenu();
        for (int tap = 0; tap < 3; ++tap)
            TapWhenShown("Help");
        settings->Set("services.supportDesk.behaviour", "works");
    };
    askThreeTimes();
    KESCustomerServiceManager::instance->GetUnreadMessagesCount(); // its answer is for all who wait
    Frames(10);
    // One answer reaches three waiting taps, but a single page may open.
    EXPECT_THAT(opened.Take(), testing::SizeIs(1));
    PressBack();

    askThreeTimes();
    PressBack();
    // The player has left the menu for another level, so the old taps must not open a page over
    // it.
    Deal(14);
    Frames(30);
    EXPECT_THAT(opened.Take(), testing::IsEmpty());
}

TEST_F(LateAnswers, ASupportDeskThatCountsItsRepliesAtOnceOrNeverOpensAPageToo)
{
    for (const bool isPrompt : {true, false}) {
        int pagesOpened = 0;
        Services::Current().supportDesk = std::make_unique<UnusualDesk>(pagesOpened, isPrompt);
        Start();
        Deal(13);
        ui().ShowSettingsMenu();
        for (int tap = 0; tap < 2; ++tap)
            TapWhenShown("Help");
        Frames(200);
        // A prompt desk answers each of the two taps with a page. With a silent one both taps
        // share one wait, and the page opens without a count once that wait is given up.
        EXPECT_EQ(pagesOpened, isPrompt ? 2 : 1);
    }
}

TEST_F(LateAnswers, ATouchOrBackEndsAnAdThatNeverEnds)
{
    settings->Set("services.ads.interstitials", true);
    for (const bool isTouch : {true, false}) {
        Services::Current().ads = std::make_unique<EndlessAds>();
        Start();
        GoToMapAt(20);
        ui().ShowLevelSelectPopupOverMap(20);
        TapWhenShown("Play");
        // Long enough for the game to grow suspicious of an ad that claims to be showing;
        // HasAdTimer tells that it is still waiting.
        Frames(30 * 10);
        EXPECT_TRUE(session().HasAdTimer());
        // One round presses and the next releases, as a finger or as the Escape key.
        for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
            if (isTouch)
                Input::PostTouch(0, phase, {Screen::Width() / 2.0f, Screen::Height() / 2.0f});
            else
                Input::PostKey("Escape", phase == TouchPhase::Began);
            Frames(60);
        }
        EXPECT_TRUE(session().IsGameInProgress()) << "the map takes no taps";
    }
}

// Two choices are under way at once: the reply to the first is late, and the second is refused by
// the server. The late reply must not pass for an acknowledgement of the second, which has to be
// sent again at the next start.
TEST_F(LateAnswers, AnOptOutIsSentUntilTheServerHasIt)
{
    device->country = "US";
    WebPeer peer;
    const auto grants = [&] { return peer.RequestsFor("/privacy/consent"); };
    peer.Answer("/privacy/consent", WebPeer::Reply{.body = "ok", .delaySeconds = 2});
    Start();
    WaitFor([&] { return grants().size() == 1; });
    // The reply needs 2 seconds from the request on, so after 2.5 seconds it has arrived. Real
    // time counts here, not the game's clock.
    const auto firstReplyHasCome = std::chrono::steady_clock::now() + std::chrono::milliseconds(2500);
    // Holds for later requests; the first already has its answer under way.
    peer.Answer("/privacy/consent", WebPeer::Reply{.status = 503});
    DOVUserDataRightsManager::dovInstance()->ShowCaliforniaRightsPopup();
    TapWhenShown("Switch");
    TapWhenShown("Done");
    WaitFor([&] { return grants().size() == 2; });
    WaitFor([&] { return std::chrono::steady_clock::now() > firstReplyHasCome; });
    EXPECT_FALSE(flags().HasUserConsentBeenAcknowledged()) << "by the reply to the earlier choice";

    // Lifts the refusal, so that the repeated request can succeed.
    peer.Answer("/privacy/consent", std::nullopt);
    Start();
    WaitFor([] { return flags().HasUserConsentBeenAcknowledged(); });
    // The first grant, the refused opt-out and its repetition. The last one must still carry the
    // player's choice.
    ASSERT_EQ(grants().size(), 3u);
    EXPECT_THAT(grants().back().query, testing::HasSubstr("optOut=true"));
}

// Sets up things that could report later, such as goal notifications and promotions, deletes the
// player's data and then provokes them with a pause, a new day and a warning.
TEST_F(LateAnswers, NothingIsReportedAfterThePlayersDataWasDeleted)
{
    MadeUpApps apps;
    apps.Serve({apps.App("Tiles")});
    settings->Set("services.adParameters",
                  JsonObject{{"CpxEndpointUrl", apps.peer.Url("/config")}, {"CpxTrayResults", true}});
    Start();
    WaitFor([] { return DOVCrossPromoManager::instance->IsCrossPromoAdReady("tray1"); });
    BubbleGoalsManager::gameInstance()->UnlockGoalsSystem();
    BubbleGoalsManager::gameInstance()->DoSetGoalNotificationsEnabled(true);
    WaitFor([] { return flags().HasUserConsentBeenAcknowledged(); });
    DOVUserDataRightsManager::dovInstance()->BeginDeleteMyDataFlow();
    TapWhenShown("Button2");
    TapWhenShown("InputField");
    // The word has to be typed before the button deletes anything.
    Input::PostText("delete");
    game->Frame();
    TapWhenShown("Delete");
    WaitFor([] { return !flags().HasUserConsented(); });
    // Taken once the consent is gone; from here on the number of requests must stand still.
    const std::size_t requestsBefore = apps.peer.Requests().size();
    World::Current().Pause(true);
    Clock::Advance(TimeSpan::FromDays(1));
    World::Current().Pause(false);
    LogWarning("a breadcrumb");
    Frames(30 * 20); // longer than any upload waits
    // The whole log is searched, so traces from before the deletion would fail the check as well.
    const std::string log = ReadServiceLog();
    for (const std::string& word : {device->deviceId, std::string("crash reports: "), std::string("upload"),
                                    std::string("start session"), std::string("schedule")})
        EXPECT_THAT(log, testing::Not(testing::HasSubstr(word)));
    EXPECT_EQ(apps.peer.Requests().size(), requestsBefore);
    // Local variables are destroyed before the fixture, so without this the game would outlive the
    // server it talks to.
    game.reset();
}

TEST_F(LateAnswers, APromotionsPictureThatOnceWasAPageIsFetchedAgain)
{
    MadeUpApps apps;
    const JsonObject tray{{"promotions", JsonArray{apps.App("Tiles")}}};
    apps.peer.Answer("/config", WebPeer::Reply{.body = Json(JsonObject{{"tray", tray}}).Write()});
    // Must follow the call of App above, which puts the right picture at this address.
    apps.peer.Answer("/app0.png", WebPeer::Reply{.body = "<html>Please log in</html>"});
    settings->Set("services.adParameters",
                  JsonObject{{"CpxEndpointUrl", apps.peer.Url("/config")}, {"CpxTrayResults", true}});
    {
        const LogCapture log;
        Start();
        // Waits until the page was rejected as a picture, so that it has been fetched once before
        // the restart.
        WaitFor([&] { return log.Contains("neither PNG nor JPEG"); });
    }
    apps.App("Tiles"); // its picture is right from now on
    Start();
    // The second request shows that the useless reply wasn't kept as the picture.
    WaitFor([&] { return apps.peer.RequestsFor("/app0.png").size() == 2; });
    WaitFor([] { return DOVCrossPromoManager::instance->IsCrossPromoAdReady("tray1"); });
    game.reset();
}

} // namespace
} // namespace vorpex
