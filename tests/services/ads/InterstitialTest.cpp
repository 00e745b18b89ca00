/*
 * Runs interstitials on AdStage against a library that works, fails, hangs or claims to be still
 * showing, and checks which callbacks are heard and when. Time passes in simulated frames through
 * Wait, and the callbacks note their words, which TakeHeard returns and clears. The last two tests
 * follow the counters, by network and over a change of day with a save and reload.
 */
#include "services/ads/AdStage.h"

#include "core/save/KESDictionaryStorage.h"

namespace vorpex
{
namespace
{

TEST(Interstitials, AnswerOnceWhateverTheLibraryDoes)
{
    const struct {
        const char* behaviour;
        bool loadsAds;
        const char* atOnce;
        const char* afterFourSeconds;
        // Also tells how long the loading screen stays: it must still cover the game at 4 seconds
        // only if an answer is yet to come.
        const char* afterEight;
    } examples[] = {
        {"works", true, "started", "finished", ""}, {"hangs", true, "started", "", "finished"},
        {"fails", true, "no ad", "", ""},           {"silent", true, "no ad", "", ""},
        {"works", false, "no ad", "", ""},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.behaviour);
        AdStage stage;
        stage.Set("behaviour", example.behaviour);
        stage.Start(example.loadsAds);
        const bool hasStarted = stage.AskForInterstitial();
        EXPECT_EQ(stage.TakeHeard(), example.atOnce);
        EXPECT_EQ(stage.ads.adsShownInSession, hasStarted ? 1 : 0);
        stage.Wait(4);
        EXPECT_EQ(stage.TakeHeard(), example.afterFourSeconds);
        EXPECT_EQ(stage.IsCovered(), *example.afterEight != 0);
        stage.Wait(4);
        EXPECT_EQ(stage.TakeHeard(), example.afterEight);
        EXPECT_FALSE(stage.IsCovered());
        EXPECT_FALSE(stage.ads.isShowingAd);
    }
}

TEST(Interstitials, CanBeSkippedOnce)
{
    AdStage stage;
    stage.Start();
    // The next request ends as if an ad had been shown, so the game goes on, but it returns false.
    // That one request uses the skip up.
    stage.ads.SetDontShowNextInterstitial();
    EXPECT_FALSE(stage.AskForInterstitial());
    EXPECT_EQ(stage.TakeHeard(), "finished");
    EXPECT_TRUE(stage.AskForInterstitial());
}

TEST(Interstitials, GiveWayToARetryOnlyAfterTheLongestWait)
{
    AdStage stage;
    Settings::Shared().Set("services.adParameters.AdLoadingScreen_MaxDuration", 2);
    stage.Start();
    stage.Frames();
    stage.Set("behaviour", "hangs");
    stage.ads.DisplayAd({}, stage.Note("first finished"), {});
    stage.library.claimsToShow = true;
    stage.Wait(1.9f);
    Clock::Advance(TimeSpan::FromDays(1)); // the wall clock has no say
    EXPECT_FALSE(stage.ads.IsRetryAfterPriorIncompleteAd());
    // At 1.9 of 2 seconds the first ad still has its turn, so this request is refused.
    stage.AskForInterstitial();
    EXPECT_EQ(stage.TakeHeard(), "no ad");

    // Now 2.2 seconds have passed and the cover is gone, but the claim alone keeps the ad marked
    // as showing.
    stage.Wait(0.3f);
    EXPECT_FALSE(stage.IsCovered());
    EXPECT_TRUE(stage.ads.isShowingAd) << "as long as the library says so";
    stage.library.claimsToShow = false;
    // Takes the place of the first ad, whose own finished callback is not heard.
    stage.AskForInterstitial();
    stage.Wait(3);
    EXPECT_EQ(stage.TakeHeard(), "started, finished");
}

TEST(Interstitials, EndWhenALongAdIsGoneWithoutAWord)
{
    AdStage stage;
    stage.Set("behaviour", "hangs");
    stage.Start();
    stage.AskForInterstitial();
    stage.library.claimsToShow = true;
    stage.Wait(100);
    EXPECT_EQ(stage.TakeHeard(), "started");
    stage.library.claimsToShow = false;
    // After 100 seconds of showing, the missing dismissal is made up for within 1.5 seconds of the
    // claim's end.
    stage.Wait(1.5f);
    EXPECT_EQ(stage.TakeHeard(), "finished");
}

TEST(Interstitials, EndAtATouchThatGetsPastThem)
{
    AdStage stage;
    stage.Set("behaviour", "hangs");
    stage.Start();
    stage.AskForInterstitial();
    stage.library.claimsToShow = true; // and never stops saying so
    stage.ads.OnTouchCheckCancelAdShowing();
    stage.Wait(200);
    EXPECT_EQ(stage.TakeHeard(), "started") << "the first touch was on the loading screen";
    // By now the loading screen is gone, so the touch must have reached the game itself and ends
    // the ad despite the claim.
    stage.ads.OnTouchCheckCancelAdShowing();
    EXPECT_EQ(stage.TakeHeard(), "finished");
}

TEST(Interstitials, ArentEndedByALateWordAboutAnEarlierOne)
{
    AdStage stage;
    stage.Start();
    stage.AskForInterstitial();
    stage.Wait(1);
    // Comes 1 second into an ad that runs on past 2.5, so it can't be about this one and must not
    // end it.
    stage.library.reports->FireAdDismissed();
    stage.Wait(1.5f);
    EXPECT_EQ(stage.TakeHeard(), "started");
    stage.Wait(1);
    EXPECT_EQ(stage.TakeHeard(), "finished");
}

TEST(Interstitials, CountAsPaidUnlessTheyAreTheMakersOwn)
{
    // The comparison minds letter case: internal is a paid network, Internal is not. A missing
    // name isn't paid either.
    const std::pair<const char*, bool> networks[] = {
        {"Local", true},          {"internal", true}, {"Internal", false},
        {"Internal Demo", false}, {"(None)", false},  {"", false},
    };
    AdStage stage;
    stage.Set("seconds", 0);
    stage.Start();
    int impressions = 0;
    std::vector<int> paidCounts;
    stage.ads.onLogAdImpression += [&] { ++impressions; };
    stage.ads.onPaidAdImpression += [&](int count) { paidCounts.push_back(count); };
    for (const auto& [network, isPaid] : networks) {
        const std::size_t before = paidCounts.size();
        stage.library.facts[AdService::Fact::LastInterstitialNetwork] = network;
        stage.AskForInterstitial();
        stage.Frames();
        EXPECT_EQ(paidCounts.size() > before, isPaid) << network;
    }
    EXPECT_EQ(paidCounts, (std::vector{1, 2}));
    EXPECT_EQ(impressions, 6);
    EXPECT_EQ(stage.ads.interstitialAdsShownLifetime, 6);
}

TEST(AdCounts, BeginAnewEachDayAndSurviveARestart)
{
    AdStage stage;
    KESAdManager& ads = stage.ads;
    // The day changes at local midnight, so the clock is set one minute before it. Two ads fall on
    // the first day; 120 seconds later it is 00:01 and the next ad counts as 1 again.
    Clock::Set(DateTime(2031, 5, 4, 23, 59, 0, DateTime::Kind::Local).ToUniversalTime());
    KESDictionaryStorage save;
    save.SetInt("ADMANAGER_adsShownLifetime", 40); // of a version that kept the total only
    ads.LoadMyData(save);
    EXPECT_EQ(ads.paidInterstitialAndRVAdsShownLifetime, 40);
    stage.Set("seconds", 0);
    stage.library.facts[AdService::Fact::LastInterstitialNetwork] = "Internal";
    stage.Start();
    const auto show = [&] {
        stage.AskForInterstitial();
        stage.Frames();
        return ads.adsShownToday;
    };
    show();
    EXPECT_EQ(show(), 2);
    Clock::Advance(TimeSpan::FromSeconds(120));
    EXPECT_EQ(show(), 1);

    ads.SaveMyData(save);
    // Is forgotten by the reload: 40 and the three saved ads make 43.
    show();
    ads.LoadMyData(save);
    EXPECT_EQ(ads.adsShownToday, 1);
    EXPECT_EQ(ads.adsShownLifetime, 43);
    EXPECT_EQ(ads.interstitialAdsShownLifetime, 43);
    // A second takeover would give 43 here. The ads shown were Internal, so none of them adds to
    // it.
    EXPECT_EQ(ads.paidInterstitialAndRVAdsShownLifetime, 40) << "taken from the total only once";
    Clock::Advance(TimeSpan::FromDays(1));
    ads.LoadMyData(save);
    EXPECT_EQ(ads.adsShownToday, 0);
}

} // namespace
} // namespace vorpex
