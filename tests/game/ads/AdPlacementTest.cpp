/*
 * Plays the whole game with chosen ad settings to check when ads may appear and what they give:
 * the pacing of ads before a level, the video that grants shots on the continue offer, and the
 * answer when services hang or requests come too soon. The tests deal levels, tap and press keys,
 * let frames pass until a view or timer has settled, and then read the ad manager's counters, the
 * session's shots and the logged events.
 */
#include "game/ads/AdGame.h"

#include "core/save/KESDictionaryStorage.h"
#include "framework/app/DOVStandardAppManager.h"
#include "game/map/hud/BubbleSagaMapFooterController.h"
#include "game/popups/level/BubbleContinueScreenController.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/services/ServiceLog.h"
#include "platform/ui/controls/Button.h"
#include "services/ads/sdk/AdControl.h"
#include "support/LoggedEvents.h"
#include "support/ShownParts.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

/// In a level that can be continued, with the offer on the screen.
struct ContinueGame : AdGame<> {
    explicit ContinueGame(const JsonObject& adSettings) : AdGame(adSettings, 13)
    {
        // The offer is taken once the animation is over, so that a test can tap it at once.
        ui().ShowContinueLevelScreen(*session().ActiveBoardModel(), true);
        Until([] { return !ui().IsViewAnimating(); });
        offer = ui().GetShowingUI<BubbleContinueScreenController>();
    }
    void TapVideo() { Tap(MiddleOnScreen(ShownPart(offer->Object(), "Video"))); }
    int ShotsGained() const { return session().CurrentNumOfBullets() - shotsAtFirst; }

    // Read after the base class has dealt the level and before the constructor's body shows the
    // offer, so gains count from the level as dealt.
    const int shotsAtFirst = session().CurrentNumOfBullets();
    Ref<BubbleContinueScreenController> offer;
};

TEST(NewLevelAds, FollowThePacing)
{
    const auto continued = &BubbleAdManager::OnContinueGameRewardedVideoShown;
    const auto doubled = &BubbleAdManager::OnPrizeBoxRewardedVideoShown;
    const struct {
        const char* why;
        int levelIndex;
        void (BubbleAdManager::*reward)();
        // Added to the clock as the last row left it, since all rows run in one game. The pause
        // after a video is 30 seconds: 20 + 5 + 5 is still inside, 0.1 more is outside.
        double secondsLater;
        bool isSkipToPrizeBox;
        bool showsAd;
    } examples[] = {
        {"the first three levels are free of ads", 2, nullptr, 0, false, false},
        {"the fourth isn't", 3, nullptr, 0, false, true},
        {"nor its replay", 3, nullptr, 0, false, true},
        {"a skip to the prize box is", 4, nullptr, 0, true, false},
        {"soon after a video", 4, continued, 20, false, false},
        {"still, at the next deal", 4, nullptr, 5, false, false},
        {"exactly at the end of the pause", 4, nullptr, 5, false, false},
        {"just after it", 4, nullptr, 0.1, false, true},
        {"soon after a doubled prize", 4, doubled, 29, false, false},
        {"later", 4, nullptr, 2, false, true},
        {"an ad ends the pause, even if the clock is set back", 4, nullptr, -20, false, true},
    };
    AdGame game({{"interstitials", true}, {"seconds", 0}}, 0);
    Clock::Set(DateTime(2031, 5, 4, 12, 0, 0, DateTime::Kind::Utc));
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        if (example.reward)
            std::invoke(example.reward, game.ads());
        // The last row goes back 20 seconds, to about 11 after the doubled prize. That would be
        // inside its pause, had the ad in the row before not ended it.
        Clock::Advance(TimeSpan::FromSeconds(example.secondsLater));
        const int adsBefore = game.ads().interstitialAdsShownLifetime;
        game.session().DealGame(example.levelIndex, example.isSkipToPrizeBox);
        // Checked before the wait below, as the counter goes up within DealGame. The wait then
        // lets the deal finish before the next row.
        EXPECT_EQ(game.ads().interstitialAdsShownLifetime > adsBefore, example.showsAd);
        game.Until([&] { return !game.session().HasAdTimer(); });
        EXPECT_EQ(game.ads().videosWatchedInCurrentGame, 0);
    }
}

TEST(NewLevelAds, KeepTouchesFromTheOldBoard)
{
    AdGame game({{"interstitials", true}}, 0);
    const int shots = game.session().CurrentNumOfBullets();
    game.session().DealGame(5);
    // Tapped without waiting, while the new level is still to come, so the tap must not cost a
    // shot.
    game.Tap(game.Towards(-90));
    EXPECT_EQ(game.session().CurrentNumOfBullets(), shots);
}

TEST(NewLevelAds, LetNoOtherLevelBeChosenOnTheMapBeforeTheDeal)
{
    AdGame game({{"interstitials", true}, {"seconds", 0}}, 5);
    game.session().OnGameLost();
    BubbleScreenController::instance()->TransitionToSagaMapScreen(Animate::No, true);
    game.session().ReplayGame();
    // The timer is running and the panel isn't on the screen, so the map's button can be reached
    // although a deal is on its way.
    game.Until([&] { return game.session().HasAdTimer() && !game.Root("StandInPanel"); });
    game.ui().SagaMapFooter()->GetCurrentLevelButtonRectTransform().Object().GetComponent<Button>()->Click();
    EXPECT_FALSE(game.ui().IsViewDisplayed());
}

TEST(HangingServices, StillLetALevelBeDealtAndAnswerAContinue)
{
    // Declared before the game, so the settings are put back only after the game is gone.
    const Restored<Settings> settings(Settings::Shared());
    for (const std::string service : {"ads", "eventData", "sessionAnalytics", "appAnalytics", "attribution",
                                      "crashReports", "supportDesk", "notifications", "storeReview"})
        settings->Set("services." + service + ".behaviour", "hangs");
    settings->Set("services.remoteConfigurationBehaviour", "hangs");
    ContinueGame game({{"interstitials", true}}); // was dealt its level in time
    EXPECT_EQ(game.ads().interstitialAdsShownLifetime, 1);
    EXPECT_FALSE(game.ads().adParamsReceived());

    LoggedEvents events;
    game.TapVideo();
    // Eight seconds in steps of 0.1, in which the hanging service gives no answer.
    game.Frames(80, 0.1f);
    game.Tap({1, 1}); // the player sees no video, and tries to go on
    game.Until([&] { return game.ui().GetTopDisplayedView() != game.offer.Get(); });
    EXPECT_THAT(events.Take(), Contains("PopupShown: NoAdShownError"));
    game.Until([&game] { return !game.ui().IsViewAnimating(); });
    game.Key("Escape");
    game.Frames(40);

    game.Set("behaviour", "works");
    game.TapVideo();
    game.Until([&] { return !game.ui().IsViewDisplayed(); });
    EXPECT_EQ(game.ShotsGained(), 3);
}

TEST(ContinueVideo, GrantsItsShotsOnce)
{
    ContinueGame game({});
    LoggedEvents events;
    game.offer->OnMoreBubblesButtonPressed();
    game.Frames(90);
    // Pressed a second time before the first video has paid out: the gain must be 3 and not 6, and
    // each stage is logged once.
    game.offer->OnMoreBubblesButtonPressed();
    EXPECT_EQ(game.ShotsGained(), 0);
    game.Frames(300);
    EXPECT_EQ(game.ShotsGained(), 3);
    EXPECT_FALSE(game.ui().IsViewDisplayed());
    std::vector<std::string> stages = events.Take();
    std::erase_if(stages, [](const std::string& event) { return !event.starts_with("RV"); });
    EXPECT_THAT(stages, ElementsAre("RVRequested: RVMoreBubbles, BUBBLES_3, 3, 0",
                                    "RVStarted: RVMoreBubbles, BUBBLES_3, 3, local, 0",
                                    "RVRewarded: RVMoreBubbles, BUBBLES_3, 3, local, 1",
                                    "RVCompleted: RVMoreBubbles, BUBBLES_3, 3, local, 1"));

    KESDictionaryStorage save;
    game.ads().SaveMyData(save);
    // The count is cleared in between, so the 1 can only come from the save.
    game.ads().ResetVideosWatchedInGame();
    game.ads().LoadMyData(save);
    EXPECT_EQ(game.ads().videosWatchedInCurrentGame, 1) << "a restart brings no second video";
}

TEST(ContinueVideo, EndsUnderAFingerThatWasAboutToCloseIt)
{
    ContinueGame game({});
    game.TapVideo();
    game.Until([&] { return !game.ui().IsViewDisplayed(); });
    game.Frames(15);
    // The tap comes 15 frames after the last view has gone. Had it fired a shot, the gain would
    // read 2.
    game.Tap(game.Towards(-90));
    EXPECT_EQ(game.ShotsGained(), 3) << "the tap fires no shot";
}

TEST(ContinueVideo, LeftByTheBackKeyGrantsNothingAndLosesNothing)
{
    ContinueGame game({});
    LoggedEvents events;
    game.TapVideo();
    game.Frames(30);
    // Pressed before the reward is earned. The offer must stay on the screen, so the player can
    // still choose.
    game.Key("Escape");
    game.Frames(240);
    EXPECT_THAT(events.Take(), Contains("PopupShown: RewardNotEarnedError"));
    EXPECT_EQ(game.ShotsGained(), 0);
    EXPECT_TRUE(game.ui().IsViewDisplayed(*game.offer));
}

TEST(FeatureVideos, AnswerARequestThatComesTooSoon)
{
    AdGame game({{"seconds", 0}}, 0);
    std::vector<bool> answers;
    for (int request = 0; request < 2; ++request) {
        // The second request comes three frames after the first. It has to be answered with false,
        // since a caller without an answer would go on waiting.
        game.session().DisplayRewardedVideoAd({}, [&](bool isRewarded) { answers.push_back(isRewarded); });
        game.Frames(3);
    }
    EXPECT_THAT(answers, ElementsAre(true, false));
}

TEST(AdSound, FollowsThePlayersSetting)
{
    AdGame game({}, 0);
    EXPECT_THAT(ReadServiceLog(), HasSubstr("ads: sound on"));
    BubbleUserSettings::instance().SetAreSoundsEnabled(false);
    EXPECT_THAT(ReadServiceLog(), HasSubstr("ads: sound off"));
}

TEST(TrackingPopup, IsNeverOfferedHereButWorksWhenShown)
{
    AdGame game({}, 0);
    DOVStandardAppManager& app = *DOVStandardAppManager::dovInstance();
    int dismissals = 0;
    int completions = 0;
    app.userTrackingPopup.onPopupComplete += [&] { ++completions; };
    // The attempt is refused, yet its callback is kept: it is called once below, when the popup
    // completes.
    EXPECT_FALSE(app.AttemptToShowUserTrackingPopup([&] { ++dismissals; }, true));
    EXPECT_FALSE(game.ui().IsViewDisplayed());

    app.userTrackingPopup.ShowPrePopup();
    game.Until([&game] { return !game.ui().IsViewAnimating(); });
    game.Tap(MiddleOnScreen(ShownPart(game.ui().GetUiRoot()->Object(), "Button1")));
    game.Frames(40);
    EXPECT_EQ(dismissals, 0);
    // Reported twice, but it may count only once. The button press before it is no dismissal by
    // itself.
    AdControl::fireTrackingPopupComplete();
    AdControl::fireTrackingPopupComplete();
    game.Frames(2);
    EXPECT_EQ(dismissals, 1);
    EXPECT_EQ(completions, 1);
}

} // namespace
} // namespace vorpex
