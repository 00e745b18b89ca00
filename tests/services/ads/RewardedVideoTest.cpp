/*
 * Runs rewarded videos on AdStage and compares the callbacks heard and the analytics events logged
 * on the way. The manager tries the library's tiers first and the built-in video after them;
 * results and dismissals come from the library or are fired by the test through its reports. A
 * result of 0 pays and 1 counts as skipped. The tiers are activated with the ad params, so
 * StartWithParams has to come before Ask.
 */
#include "services/ads/AdStage.h"

#include "platform/base/Text.h"
#include "services/ads/KESAdAnalyticEvents.h"
#include "services/ads/rewarded/KESRewardedAdEventParams.h"
#include "support/ExpectedErrors.h"
#include "support/LoggedEvents.h"

namespace vorpex
{
namespace
{

using testing::ElementsAre;

struct VideoStage : AdStage {
    LoggedEvents events;

    // The text in who is put before each answer, so that overlapping requests can be told apart.
    bool Ask(const std::string& who = "")
    {
        return ads.DisplayRewardedVideo({}, Note(who + "rewarded"), Note(who + "skipped"),
                                        Note(who + "no ad"),
                                        std::make_shared<KESRewardedAdEventParams>("Shop", "COINS", 5));
    }
    void StartWithParams()
    {
        Start();
        Frames();
    }
    std::string Stages() const { return Join(events.Names(), " "); }
};

TEST(RewardedVideos, AnswerOnceWhateverTheLibraryDoes)
{
    const struct {
        const char* behaviour;
        const char* answer;
        const char* events;
    } examples[] = {
        {"works", "rewarded", "RVRequested RVStarted RVRewarded RVCompleted"},
        {"skips", "skipped", "RVRequested RVStarted RVSkipped RVCompleted"},
        {"fails", "no ad", "RVRequested RVFailed"},
        {"silent", "no ad", "RVRequested RVFailed"},
        {"hangs", "no ad, rewarded", "RVRequested RVStarted RVFailed RVCompleted RVRewarded"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.behaviour);
        VideoStage stage;
        stage.Set("behaviour", example.behaviour);
        stage.StartWithParams();
        stage.Ask();
        stage.Wait(10);
        stage.ads.OnTouchCheckCancelAdShowing();
        // In the hanging row the player has heard no ad by now, yet the first late result still
        // pays. In the other rows nothing is owed any more, so both results go unheard.
        stage.library.reports->FireAdRewarded(0); // too late
        stage.library.reports->FireAdRewarded(0); // once too often
        EXPECT_EQ(stage.TakeHeard(), example.answer);
        EXPECT_EQ(stage.Stages(), example.events);
        EXPECT_FALSE(stage.ads.isShowingAd || stage.ads.isRewardProcessing || stage.IsCovered());
    }
}

TEST(RewardedVideos, KeepTheirRewardHoweverLongTheyRun)
{
    // Some end in the very frame in which the manager looks whether anything still shows.
    for (int tenths = 66; tenths < 95; ++tenths) {
        // A stage for each length, from 6.6 to 9.4 seconds in steps of one frame, so that the end
        // falls on each frame of that span once.
        VideoStage stage;
        stage.Set("seconds", static_cast<float>(tenths) / 10);
        stage.StartWithParams();
        stage.Ask();
        stage.Wait(13);
        EXPECT_EQ(stage.TakeHeard(), "rewarded") << tenths;
    }
}

TEST(RewardedVideos, EndAtATouchWhenTheLibraryOnlyClaimsToShowThem)
{
    for (const bool isBuiltIn : {false, true}) {
        VideoStage stage;
        stage.StartWithParams();
        stage.Set("behaviour", "hangs");
        // With the local tier empty the built-in video runs instead, and it has to obey the same
        // rules.
        if (isBuiltIn)
            stage.library.emptyTiers = {"local"};
        stage.Ask();
        stage.library.claimsToShow = true;
        stage.Wait(100);
        EXPECT_EQ(stage.TakeHeard(), "");
        // The claim has kept the video open for 100 seconds, and the touch frees the game. No
        // result came, so nothing is paid.
        stage.ads.OnTouchCheckCancelAdShowing();
        EXPECT_EQ(stage.TakeHeard(), "no ad");
        EXPECT_FALSE(stage.ads.isShowingAd || stage.ads.isRewardProcessing);
    }
}

TEST(RewardedVideos, WaitForAResultThatComesAfterTheDismissal)
{
    VideoStage stage;
    stage.StartWithParams();
    stage.Set("behaviour", "hangs");
    stage.Ask();
    // A dismissal without a result is no verdict: the manager goes on waiting, covered, and 18
    // seconds later the result still pays with no RVFailed in between.
    stage.library.reports->FireAdDismissed();
    stage.Wait(18);
    EXPECT_TRUE(stage.ads.isShowingAd && stage.IsCovered());
    stage.library.reports->FireAdRewarded(0);
    EXPECT_EQ(stage.Stages(), "RVRequested RVStarted RVRewarded RVCompleted");
}

TEST(RewardedVideos, PayAtOnceAndCoverTheGameUntilTheyAreClosed)
{
    for (const bool isBuiltIn : {false, true}) {
        VideoStage stage;
        stage.StartWithParams();
        if (isBuiltIn)
            stage.library.emptyTiers = {"local"};
        stage.Ask();
        stage.Wait(1);
        stage.library.reports->FireAdRewarded(0);
        EXPECT_EQ(stage.TakeHeard(), "rewarded");
        // Paid at 1 second, the video still holds the game at 2.5 and lets go by 3.5.
        stage.Wait(1.5f);
        EXPECT_TRUE(stage.ads.isShowingAd);
        stage.Wait(1);
        EXPECT_FALSE(stage.ads.isShowingAd);
        EXPECT_EQ(stage.Stages(), "RVRequested RVStarted RVRewarded RVCompleted");
    }
}

TEST(RewardedVideos, AreNotDisturbedByRequestsWhileTheyRun)
{
    VideoStage stage;
    stage.StartWithParams();
    stage.Ask("first ");
    stage.Wait(0.5f);
    // A request this soon is dropped without any answer. One made at 1.5 seconds is told no ad,
    // and neither reaches the library.
    EXPECT_FALSE(stage.Ask("double tap "));
    EXPECT_EQ(stage.Stages(), "RVRequested RVStarted");
    stage.Wait(1);
    EXPECT_FALSE(stage.Ask("second "));
    EXPECT_FALSE(stage.AskForInterstitial());
    EXPECT_TRUE(stage.ads.isRewardProcessing);
    EXPECT_EQ(stage.ads.currentDisplayAdType, KESAdManager::AdType::Rewarded);
    EXPECT_THAT(stage.library.triedTiers, ElementsAre("local"));
    stage.Wait(2);
    EXPECT_EQ(stage.TakeHeard(), "second no ad, no ad, first rewarded");
}

TEST(RewardedVideos, PayForEachThatWasWatchedHoweverLateTheResultsCome)
{
    const struct {
        std::optional<int> firstResult;
        int secondResult;
        const char* answers;
    } examples[] = {{0, 0, "second rewarded, first rewarded"},
                    {1, 0, "second rewarded"},
                    {std::nullopt, 1, "second skipped"}};
    for (const auto& [firstResult, secondResult, answers] : examples) {
        VideoStage stage;
        stage.StartWithParams();
        stage.Set("behaviour", "hangs");
        stage.Ask("first ");
        stage.Wait(10);
        EXPECT_EQ(stage.TakeHeard(), "first no ad");
        stage.Ask("second ");
        stage.library.claimsToShow = true;
        // Arrives while the second video runs, though the first was given up as no ad. In the
        // first row both are paid, the running one first; in the second row a late skip neither
        // ends the running video nor is heard.
        if (firstResult)
            stage.library.reports->FireAdRewarded(*firstResult);
        stage.library.claimsToShow = false;
        stage.library.reports->FireAdRewarded(secondResult);
        EXPECT_EQ(stage.TakeHeard(), answers);
        EXPECT_FALSE(stage.ads.isShowingAd || stage.ads.isRewardProcessing);
    }
}

TEST(RewardedVideos, TryTheTiersInOrderAndThenTheBuiltInVideo)
{
    // The built-in video comes last, under the tier name built in, shows up as InternalVideo in
    // events and does not count as paid. With all three empty the failure names only the library's
    // tiers.
    const struct {
        std::vector<std::string> empty;
        const char* tried;
        const char* lastEvent;
        const char* network;
        int numPaid;
    } examples[] = {
        {{}, "a", "RVStarted: Shop, COINS_5, 5, a, 0", "Local", 1},
        {{"a"}, "a b", "RVStarted: Shop, COINS_5, 5, b, 0", "Local", 1},
        {{"a", "b"}, "a b built in", "RVStarted: Shop, COINS_5, 5, InternalVideo, 0", "InternalVideo", 0},
        {{"a", "b", "built in"}, "a b built in", "RVFailed: Shop, COINS_5, 5, 0, Tiers: a, b failed.", "", 0},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.lastEvent);
        VideoStage stage;
        stage.library.facts[AdService::Fact::RewardTiers] = R"({"arraydata": ["a", "b"]})";
        stage.library.emptyTiers = example.empty;
        stage.StartWithParams();
        // Must not add the tier again, or a would be tried twice.
        stage.ads.ActivateRewardedAdTier("a"); // active already
        stage.Ask();
        EXPECT_EQ(Join(stage.library.triedTiers, " "), example.tried);
        EXPECT_EQ(stage.events.Take().back(), example.lastEvent);
        EXPECT_EQ(KESAdAnalyticEvents::GetAdMetaData(KESAdManager::AdType::Rewarded)["AdNet"],
                  example.network);
        EXPECT_EQ(stage.ads.paidInterstitialAndRVAdsShownLifetime, example.numPaid);
    }
}

TEST(RewardedVideos, SurviveADamagedListOfTiers)
{
    // A null list is taken as empty without an error. The list with a number in it reports an
    // error, but a is still tried.
    const struct {
        const char* text;
        const char* error;
        const char* firstTried;
    } examples[] = {
        {"", "No rewarded video tiers were activated", "built in"},
        {"{\"array", "Failed to activate rewarded video tiers for {\"array", "built in"},
        {"{}", "Failed to activate", "built in"},
        {R"({"arraydata": null})", nullptr, "built in"},
        {R"({"arraydata": ["a", 2, "c"]})", "Failed to activate", "a"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.text);
        VideoStage stage;
        stage.library.facts[AdService::Fact::RewardTiers] = example.text;
        if (example.error)
            ExpectError(example.error);
        stage.StartWithParams();
        EXPECT_TRUE(stage.Ask());
        EXPECT_THAT(stage.library.triedTiers, ElementsAre(example.firstTried));
    }
}

TEST(RewardedVideos, CarryAClickIntoAllLaterEvents)
{
    VideoStage stage;
    stage.StartWithParams();
    stage.Ask();
    // Drops the events from before the click, so the three below are those that must carry its
    // details. Their last number turns to 1 once the reward is given.
    stage.events.Take();
    stage.library.reports->FireAdClick("source", "net", "end card");
    stage.Wait(4);
    EXPECT_THAT(stage.events.Take(),
                ElementsAre("RVClicked: Shop, COINS_5, 5, local, source, net, end card, 0",
                            "RVRewarded: Shop, COINS_5, 5, local, source, net, end card, 1",
                            "RVCompleted: Shop, COINS_5, 5, local, source, net, end card, 1"));
}

TEST(RewardedVideos, EndEvenWhenTheRewardCannotBeGiven)
{
    VideoStage stage;
    stage.StartWithParams();
    ExpectError("no room for the prize");
    // The reward callback throws. The error is reported, and the video must still be wound up, or
    // the cover would stay over the game.
    stage.ads.DisplayRewardedVideo(
        {}, [] { throw std::runtime_error("no room for the prize"); }, {}, {}, nullptr);
    stage.Wait(4);
    EXPECT_FALSE(stage.ads.isShowingAd || stage.IsCovered());
}

} // namespace
} // namespace vorpex
