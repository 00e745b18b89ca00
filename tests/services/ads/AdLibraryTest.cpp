// What the library is told, and what becomes of its reports.
#include "services/ads/AdStage.h"

#include "core/device/KESUserDeviceInfo.h"
#include "services/ads/events/VQESControl.h"
#include "services/ads/sdk/AdControl.h"
#include "services/privacy/KESUserDataRightsFlagHandler.h"
#include "support/ExpectedErrors.h"

namespace vorpex
{
namespace
{

using testing::HasSubstr;
using testing::Not;

TEST(AdLibrary, IsToldThePlayersChoicesAsFarAsTheirRulesApply)
{
    using Designation = KESUserDataRightsFlagHandler::UserDataRightsDesignation;
    // Held by a shared instance that outlives the test, so the old value has to come back at the
    // end.
    Designation& designation = KESUserDataRightsFlagHandler::instance().currentUserDataRightsDesignation;
    const Restored<Designation> restored(designation);
    for (const bool isGdpr : {true, false}) {
        designation = isGdpr ? Designation::GDPR : Designation::CCPA;
        AdStage stage;
        stage.ads.demoAdsEnabled = !isGdpr;
        stage.Start();
        stage.Start(); // as after a failed first update
        stage.ads.SetCCPAOptOutStatus(true);
        // The second Start leaves no second start line. The opt-out of sale is passed on under
        // CCPA only, so the GDPR log lacks that line although the same call was made.
        EXPECT_EQ(ReadServiceLog(), isGdpr ? "ads: start for game.vorpex, with consent, GDPR\n"
                                             "ad parameters: fetch for game.vorpex\n"
                                             "ads: sound off\n"
                                           : "ads: start for game.vorpex, with consent\n"
                                             "ad parameters: fetch for game.vorpex\n"
                                             "ads: allow demographic ads\n"
                                             "ads: sound off\n"
                                             "ads: forbid sale\n");
    }
}

TEST(AdLibrary, HasOnlyItsSoundReportsPassedOn)
{
    AdStage stage;
    stage.Start();
    std::string passed;
    stage.ads.onLogAdData += [&](const KESAdManager::AdDataEvent& event) {
        for (const auto& [key, value] : event.eventdata)
            passed += key + "=" + value + " ";
    };
    stage.ads.onLogEventData += [&](const KESAdEventEventArgs& event) { passed += event.eventName; };
    AdServiceListener& reports = *stage.library.reports;
    // The second entry has no value and is dropped, so this adds just tier=a.
    reports.FireLogAdData(R"({"eventdata": [{"key": "tier", "value": "a"}, {"key": "price"}]})");
    // Empty text, cut-off JSON and an object without eventdata each give one error and pass
    // nothing on.
    for (const char* damaged : {"", "{\"event", "{}"}) {
        ExpectError("Failed to log Ad Data!");
        reports.FireLogAdData(damaged);
    }
    reports.FireLogEvent("AdLoad", "{}");
    reports.FireLogEvent("AdImp", "{}");
    EXPECT_EQ(passed, "tier=a AdImp");
    // The value comes first and the key second. App joins entries without a gap, so a report with
    // an empty key would show up in crashKeys if it were passed on.
    reports.FireAdCrashData("without a key", "");
    reports.FireAdCrashData("Local", "network");
    EXPECT_EQ(stage.app->crashKeys, "network=Local");
}

TEST(AdLibrary, IsAskedForDemographicsOnceTheParamsAreThere)
{
    AdStage stage;
    EXPECT_EQ(stage.ads.GetAdControlVersion(), "");
    stage.library.facts[AdService::Fact::PlayerGender] = "f";
    stage.Start();
    // The library has the answer already, but it isn't used before the ad params arrive, which
    // takes a frame.
    EXPECT_EQ(stage.ads.GetDemographicGender(), "");
    stage.Frames();
    EXPECT_EQ(stage.ads.GetDemographicGender(), "f");
    EXPECT_EQ(KESAdManager::GetAdMetaData().front().value(), "local-Engine2.7.8.843");
}

TEST(AdLibrary, IsAskedForThePlayersIdForTenSeconds)
{
    AdStage stage;
    // Looking the fact up creates it with an empty text, which hides the answer of LocalAds. The
    // reference stays valid, so the test can fill in the id later.
    std::string& id = stage.library.facts[AdService::Fact::PlayerId];
    stage.Start();
    std::vector<std::string> told;
    stage.ads.onVQXIDCached += [&](const std::string& text) { told.push_back(text); };
    stage.ads.GetVQXID();
    stage.ads.GetVQXID(); // starts no second series
    // Nothing is announced at 9 seconds. By 29 seconds the series has given up with one empty
    // text, though the id was asked for twice.
    stage.Wait(9);
    EXPECT_TRUE(told.empty());
    stage.Wait(20);
    EXPECT_EQ(told, std::vector<std::string>{""});

    // A new series may begin after the first has ended. The id turns up at 2.5 seconds and is
    // announced by 4, without waiting for the full ten.
    EXPECT_EQ(stage.ads.GetVQXID(), "");
    stage.Wait(2.5f);
    id = "player 7";
    stage.Wait(1.5f);
    JsonObject identifiers;
    KESUserDeviceInfo::AddDeviceIdentifiersToDictionary(identifiers);
    EXPECT_EQ(identifiers["vq_global_id"], "player 7");
    EXPECT_EQ(told, (std::vector<std::string>{"", "player 7"}));
}

TEST(AdLibrary, IsLeftAloneOnOtherPlatforms)
{
    AdStage stage;
    // Made for iOS while the stage is another platform: display calls answer false, params give
    // the caller's default and the library is never started, so reports stays null.
    AdControl control("game", AdControlPlatforms::iOS, true, false);
    EXPECT_FALSE(control.displayAd() || control.displayInternalRewardedAd());
    EXPECT_EQ(control.getAdparamInt("days", 3), 3);
    EXPECT_FALSE(stage.library.reports);
}

TEST(AdLibrary, CountsByTypeAndAsksAgainForAFailedNativeAd)
{
    AdStage stage;
    AdControl control("game", AdControlPlatforms::Android, true, false);
    control.displayRewardedAd();
    // Pairs of ad type and expected count. The one rewarded ad counts under type 1; the others, -1
    // among them, answer 0.
    const std::pair<int, int> totals[] = {{-1, 0}, {0, 0}, {1, 1}, {4, 0}};
    for (const auto& [adType, count] : totals)
        EXPECT_EQ(control.getTotalAdsDisplayedByType(adType), count) << adType;

    // Without an earlier request the library isn't even asked. After one, a failed display sends
    // the next request by itself, hence two request lines in a row.
    EXPECT_FALSE(control.displayNativeAd());
    EXPECT_THAT(ReadServiceLog(), Not(HasSubstr("native")));
    control.requestNativeAd();
    EXPECT_FALSE(control.displayNativeAd());
    EXPECT_THAT(ReadServiceLog(), HasSubstr("request native ad\nads: request native ad"));
}

TEST(EventService, TakesEventsOnlyOnceItIsOpen)
{
    AdStage stage;
    VQESControl control;
    control.eventSentSuccess += stage.Note("sent");
    control.eventSentFail += stage.Note("failed");
    // Opening fails, so the event added next is dropped and the upload reports neither success nor
    // failure.
    stage.Set("behaviour", "fails");
    control.InitVQES("db", "Events", "game");
    control.AddEvent({{"lost", 1}}, "Events");
    control.UploadEvents();

    stage.Set("behaviour", "works");
    control.InitVQES("db", "Events", "game");
    // Uploads by itself after two events. The one with a list inside throws and doesn't count, so
    // level and the empty event make up the pair and are sent before the behaviour changes.
    control.EnableAutoUploadEvents(2);
    control.StartSession("Events");
    control.AddEvent({{"level", 3}}, "Events");
    EXPECT_THROW(control.AddEvent({{"levels", JsonArray{1, 2}}}, "Events"), std::invalid_argument);
    control.AddEvent({}, "Events");
    stage.Set("behaviour", "fails");
    control.UploadEvents();
    stage.Frames();
    EXPECT_EQ(stage.TakeHeard(), "sent, failed");
    EXPECT_THAT(ReadServiceLog(), HasSubstr("start session in events\nevent upload: Events {\"level\":3}\n"
                                            "event upload: Events {}\nevent upload: upload"));
    EXPECT_THAT(ReadServiceLog(), Not(HasSubstr("lost")));
}

} // namespace
} // namespace vorpex
