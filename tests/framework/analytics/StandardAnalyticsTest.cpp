/*
 * Plays several app runs against one analytics manager type and checks which services an event
 * reaches, what a run passes on to the next and what is sent just once. StartRun saves and
 * destroys the old manager, clears the received events and loads a new manager from the same
 * `save`, so what one manager hands to the next travels through that storage. Time moves when a
 * test advances the clock or passes seconds, and initialization depends on it: a test has to let
 * enough seconds go by before it looks at what arrived.
 */
#include "framework/analytics/DOVStandardAnalyticsManager.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/device/KESUserDeviceInfo.h"
#include "core/save/KESDictionaryStorage.h"
#include "core/time/KESDateTime.h"
#include "platform/device/HttpClient.h"
#include "services/analytics/AnalyticsFixture.h"
#include "support/AdParams.h"
#include "support/LoggedEvents.h"

namespace vorpex
{
namespace
{

// Counts registrations in place of a game's own, so a test can tell that they ran once although
// DoFirstUpdate was called twice.
struct CountingManager : DOVStandardAnalyticsManager {
    void RegisterGameSystemAnalytics() override { ++numRegistrations; }
    int numRegistrations = 0;
};

struct StandardAnalytics : AnalyticsFixture {
    StandardAnalytics()
    {
        // One minute before local midnight, with the install at the same moment: a few minutes
        // later it is already the next calendar day, which tells counting by date from counting by
        // 24 hours.
        Clock::Set(DateTime(2024, 1, 10, 23, 59, 0, DateTime::Kind::Local).ToUniversalTime());
        KESAppSessionInfo::freshInstallDateTime = KESDateTime::Now();
    }

    /// Ends the run before, and starts from its save.
    void StartRun()
    {
        if (manager) {
            manager->SaveMyData(save);
            manager->Object().Destroy();
        }
        // The old events go before the new manager exists, and the save is loaded before the first
        // update, so that services start with the switches that the last run stored.
        ReceivedEvents::BeginNewRun();
        ReceivedEvents::StartBackEnd();
        manager = SceneObject::Create("Analytics").AddComponent<CountingManager>();
        manager->LoadMyData(save);
        manager->DoFirstUpdate();
    }

    /// The services that an event for all four reaches.
    std::string Reached()
    {
        // Joins both event bases, so that a single log call addresses all four services.
        struct ForAll : KESFlurryTdEventBase, KESFaAfEventBase {
            ForAll() : KESFlurryTdEventBase("All"), KESFaAfEventBase("All", "All") {}
        };
        LogAnalyticsEvent(ForAll());
        std::string names;
        // A name is added for exactly one arrival, so an event delivered twice fails a comparison
        // just as a lost one does. The order here is the order in which tests must write the
        // names.
        for (const auto& [service, name] : {std::pair(Flurry, "Flurry "),
                                            {Firebase, "Firebase "},
                                            {AppsFlyer, "AppsFlyer "},
                                            {TreasureData, "TD "}})
            if (std::ranges::count(received.TakeNames(service), "All") == 1)
                names += name;
        return names;
    }

    KESDictionaryStorage save;
    Ref<CountingManager> manager;
};

TEST_F(StandardAnalytics, InitializationWaitsForAttributionUnlessThatNeverStarts)
{
    StartRun();
    manager->DoFirstUpdate(); // as when a later manager fails
    // Six seconds after the start the manager is still waiting; at eight it has finished, and the
    // event logged then reaches all four.
    PassSeconds(6);
    EXPECT_FALSE(manager->IsInitialized());
    PassSeconds(2);
    EXPECT_EQ(Reached(), "Flurry Firebase AppsFlyer TD ");
    EXPECT_EQ(manager->numRegistrations, 1);

    StartRun();
    PassSeconds(1);
    {
        // One second into the start, switching AppsFlyer off ends the wait at once instead of
        // after the seconds needed above.
        const GivenAdParams switches({{"appsflyer", false}});
        EXPECT_TRUE(manager->IsInitialized()) << "switched off while it was starting";
    }

    // Destroyed here without saving, so that the flag written next is what the following run
    // loads.
    manager->Object().Destroy();
    save.SetBool("AppsFlyerEnabled", true);
    Settings::Shared().Set("analytics.appsFlyerKey", "");
    StartRun();
    EXPECT_FALSE(manager->IsInitialized()) << "the advertising id is still to come";
    PassSeconds(1);
    EXPECT_EQ(Reached(), "Flurry Firebase TD ");
}

TEST_F(StandardAnalytics, AKillSwitchHoldsIntoTheNextRunUntilTheAdParamsLiftIt)
{
    // Each key with the services that remain while it is false. All rounds share one save, so a
    // round has to end with every service back on, or the next would start with one missing.
    const std::pair<const char*, const char*> examples[] = {
        {"flurryEnabled", "Firebase AppsFlyer TD "},
        {"firebaseAnalytics", "Flurry AppsFlyer TD "},
        {"appsflyer", "Flurry Firebase TD "},
        {"treasuredata", "Flurry Firebase AppsFlyer "},
    };
    for (const auto& [key, others] : examples) {
        SCOPED_TRACE(key);
        StartRun();
        PassSeconds(8);
        {
            // The scope ends before the next run starts, so what keeps the service off there is
            // the stored switch and not these ad params.
            const GivenAdParams switches({{key, false}});
            EXPECT_EQ(Reached(), others);
        }
        StartRun();
        PassSeconds(8);
        EXPECT_EQ(Reached(), others);
        // Ad params without any switch bring the service back within the same run.
        const GivenAdParams nothingOff;
        PassSeconds(8);
        EXPECT_EQ(Reached(), "Flurry Firebase AppsFlyer TD ");
    }
}

TEST_F(StandardAnalytics, WaitingEventsNeverReachAServiceThatIsSwitchedOffWithTheSameAdParams)
{
    StartRun();
    LogAnalyticsEvent(KESFlurryTdEventBase("Waiting"));
    PassSeconds(1);
    // Switching AppsFlyer off ends the wait and releases the held event, while the same ad params
    // turn Flurry off. The switches must therefore all be applied before the held events go out,
    // or Flurry would still get this one.
    const GivenAdParams switches({{"appsflyer", false}, {"flurryEnabled", false}});
    EXPECT_THAT(received.TakeNames(TreasureData), ElementsAre("Waiting"));
    EXPECT_THAT(received.TakeNames(Flurry), IsEmpty());
}

TEST_F(StandardAnalytics, ADailyEventIsSentOnceOnItsCalendarDay)
{
    // Moves the clock, starts a run, lets initialization finish and returns what Firebase and
    // AppsFlyer received in that run.
    const auto startAfter = [this](double days) {
        Clock::Advance(TimeSpan::FromDays(days));
        StartRun();
        PassSeconds(8);
        return std::pair(received.TakeNames(Firebase), received.TakeNames(AppsFlyer));
    };
    using testing::Pair;
    // The install is on 10 January. The steps lead to the 11th at about 0:13, the 11th after noon,
    // the 14th and the 15th, which is the fifth day.
    EXPECT_THAT(startAfter(0), Pair(IsEmpty(), IsEmpty()));
    EXPECT_THAT(startAfter(0.01), Pair(ElementsAre("FirstDay"), ElementsAre("FirstDay")))
        << "just after midnight";
    EXPECT_THAT(startAfter(0.5), Pair(IsEmpty(), IsEmpty()));
    EXPECT_THAT(startAfter(3), Pair(IsEmpty(), IsEmpty())) << "the third day has passed";

    {
        // The ad params are gone again at once, but the running manager has taken the switch over
        // and saves it, so AppsFlyer stays off in the next run.
        const GivenAdParams switches({{"appsflyer", false}});
    }
    EXPECT_THAT(startAfter(1), Pair(ElementsAre("FifthDay"), IsEmpty()));
    EXPECT_THAT(startAfter(0), Pair(IsEmpty(), IsEmpty())) << "one provider is enough to mark it";
}

TEST_F(StandardAnalytics, EachMilestoneIsReportedOnceWithinFourteenDays)
{
    using enum DOVConversionEventType;
    LoggedEvents events;
    StartRun();
    const int more[] = {88};
    // Makes 88 a milestone for this one type, on top of those it has.
    manager->conversionAnalytics().AddValuesToEvent(InterstitialImpression, more);
    // Milestones are remembered by type and value, not as a highest mark: 9 still counts after 12,
    // the second 12 doesn't, and 88 is reported for both impression types. 11 and 21 yield
    // nothing.
    for (const auto& [type, value] : {std::pair(GamesDealt, 12),
                                      {GamesDealt, 9},
                                      {GamesDealt, 11},
                                      {GamesDealt, 12},
                                      {InterstitialImpression, 21},
                                      {InterstitialImpression, 88},
                                      {PaidInterstitialAndRVImpression, 88}})
        DOVStandardAnalyticsManager::LogConversionValue(type, value);
    EXPECT_THAT(events.Take(), ElementsAre("games_dealt_12", "games_dealt_9", "imp_88", "paid_imp_88"));

    // Exactly fourteen days after the install still lies within the limit, so 14 is reported; a
    // second later 16 is not. The 12 stays silent because the new run has loaded it as already
    // reported.
    Clock::Advance(TimeSpan::FromDays(14));
    StartRun();
    EXPECT_EQ(save.GetString("CVA_gamesDealt_LoggedValues"), "12 9 ");
    DOVStandardAnalyticsManager::LogConversionValue(GamesDealt, 12);
    DOVStandardAnalyticsManager::LogConversionValue(GamesDealt, 14);
    Clock::Advance(TimeSpan::FromSeconds(1));
    DOVStandardAnalyticsManager::LogConversionValue(GamesDealt, 16);
    EXPECT_THAT(events.Take(), ElementsAre("games_dealt_14"));
}

TEST_F(StandardAnalytics, AnAttributionLinkCarriesTheAdvertisingIdOnlyWhenTrackingIsAllowed)
{
    std::vector<std::string> urls;
    HttpClient::SetResponder([&](const HttpRequest& request) {
        urls.push_back(request.url);
        return HttpReply{.status = 200};
    });
    // The text device_id stands here both as the parameter's name and as its value. Just the value
    // may be replaced, or the receiver would no longer find the parameter.
    const auto trigger = [] {
        DOVStandardAnalyticsManager::TriggerAttributionUrl("https://count.example/?device_id=device_id&a=1");
    };
    DOVStandardAnalyticsManager::TriggerAttributionUrl("");
    trigger(); // the id isn't known yet
    KESUserDeviceInfo::HandleAdvertisingIdInitiallyFetched("ab-12", true, "");
    trigger();
    // The id is known by now, but tracking isn't allowed, so the address goes out with its
    // placeholder unchanged.
    KESUserDeviceInfo::HandleAdvertisingIdInitiallyFetched("ab-12", false, "");
    trigger();
    PassSeconds(1);
    // The responder refers to the local `urls`, so it is taken away before that goes out of scope.
    HttpClient::SetResponder({});
    EXPECT_THAT(urls, ElementsAre("https://count.example/?device_id=device_id&a=1",
                                  "https://count.example/?device_id=ab-12&a=1",
                                  "https://count.example/?device_id=device_id&a=1"));
}

} // namespace
} // namespace vorpex
