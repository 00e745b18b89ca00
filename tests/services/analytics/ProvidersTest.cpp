/*
 * Runs the real Treasure Data, Flurry, Firebase and AppsFlyer providers against recorded services
 * and checks what reaches each service, when and in which order. A typical test builds a provider,
 * logs events made by the two helpers below, lets time pass and then takes the calls from
 * received. Taking also empties the record, so a call before the interesting step clears what came
 * earlier. Some providers and the privacy handler keep state shared by the whole process, which
 * the fixtures or tests reset at their end.
 */
#include "core/time/KESDateTime.h"
#include "platform/device/DeviceFacts.h"
#include "services/analytics/AnalyticsFixture.h"
#include "services/analytics/providers/KESAppsFlyerProvider.h"
#include "services/analytics/providers/KESFirebaseAnalyticsProvider.h"
#include "services/analytics/providers/KESFlurryAnalyticsProvider.h"
#include "services/analytics/providers/KESTreasureDataAnalyticsProvider.h"
#include "services/privacy/KESUserDataRightsFlagHandler.h"

namespace vorpex
{
namespace
{

// Makes an event for Flurry and Treasure Data only. The other providers must pass over it without
// queueing it.
KESAnalyticsEventPtr ForFlurryAndTd(const std::string& name, const JsonObject& parameters = {})
{
    return std::make_shared<FixedFlurryTdEvent>(name, parameters);
}

// The prefixes show which name a provider has used: "next" arrives as "fa_next" at Firebase and as
// "af_next" at AppsFlyer.
KESAnalyticsEventPtr ForFirebaseAndAppsFlyer(const std::string& name)
{
    return std::make_shared<KESFaAfEventBase>("fa_" + name, "af_" + name);
}

struct TreasureDataProvider : AnalyticsFixture {
    using Provider = KESTreasureDataAnalyticsProvider;
    // Waiting requests and the kill switch are static in the provider and would otherwise carry
    // over into the next test.
    ~TreasureDataProvider() override { Provider::Reset(); }
    Provider::Options options{.writeKey = "key", .database = "games", .table = "events"};
};

// The common parameters are functions that are asked again for each record. At "First" the player
// is still null and is left out, and at "Second" it is "Ann". The event's own "kind" replaces the
// common value in the same place, which is why it comes before "count" although it was given after
// it.
TEST_F(TreasureDataProvider, ARecordHasItsNameThenTheIdentityOfThatMomentThenItsOwnValues)
{
    Json player;
    // "unread" has an empty function, which must be skipped rather than called.
    options.alwaysAddParameters = {
        {"player", [&] { return player; }}, {"kind", [] { return "common"; }}, {"unread", {}}};
    Provider provider(options);
    received.TakeCalls(TreasureData);
    provider.LogEventIfSupported(ForFlurryAndTd("First", {{"count", 3}, {"kind", "own"}}));
    // Not an event for Treasure Data, so it leaves no record between the other two.
    provider.LogEventIfSupported(ForFirebaseAndAppsFlyer("other"));
    player = "Ann";
    provider.LogEventIfSupported(ForFlurryAndTd("Second"));

    EXPECT_THAT(received.TakeCalls(TreasureData),
                ElementsAre(R"(games.events {"td_session_event":"First","kind":"own","count":3})",
                            R"(games.events {"td_session_event":"Second","player":"Ann","kind":"common"})"));
}

// The event at 5 opens a window of 15 updates, 5 to 19, and the upload is noted as second 20. The
// event at 10 doesn't move that end, and the one at 19 still goes along, as it is logged before
// the update. The event at 40 opens the next window, which ends at 55.
TEST_F(TreasureDataProvider, TheFirstRecordOpensAWindowOfRealSecondsThatLaterOnesDontProlong)
{
    Provider provider(options);
    std::vector<int> uploadSeconds;
    for (int second = 0; second < 80; ++second) {
        if (second == 5 || second == 10 || second == 19 || second == 40)
            provider.LogEventIfSupported(ForFlurryAndTd("Event"));
        // The game time runs at a fifth of the real time. Counted in game time, a window of 15
        // seconds would take 75 updates.
        provider.DoUpdate({.deltaGameTime = 0.2f, .deltaRealTime = 1});
        if (std::ranges::count(received.TakeCalls(TreasureData), "upload") > 0)
            uploadSeconds.push_back(second + 1);
    }
    EXPECT_THAT(uploadSeconds, ElementsAre(20, 55));
}

// Resuming a day after the pause begins a new session, and the one before it becomes the previous
// session. The second run then finds the session of day two as its previous one, while the date of
// the very first session stays at the start.
TEST_F(TreasureDataProvider, ThePreviousSessionIsKnownAfterAPauseAndInTheNextRun)
{
    // A stored date that can't be read counts as none, so the first session is dated to this run.
    KeyValueStore::Shared().SetText("treasureDataFirstSessionDate", "damaged");
    Clock::Set(DateTime(2024, 3, 1, 12));
    const DateTime start = KESDateTime::Now();
    Provider firstRun(options);
    const std::string firstId = firstRun.GetCurentTreasureDataSession();
    EXPECT_EQ(firstRun.previousTDSessionId(), "");

    firstRun.OnAppPause();
    Clock::Advance(TimeSpan::FromDays(1));
    firstRun.OnAppResume();
    EXPECT_EQ(firstRun.previousTDSessionId(), firstId);
    EXPECT_EQ(firstRun.previousTDSessionDate(), start);
    // Writes the session to the preferences, from which secondRun reads it while firstRun is still
    // alive.
    firstRun.SerializeTreasureDataToPrefs();

    Clock::Advance(TimeSpan::FromDays(1));
    const Provider secondRun(options);
    EXPECT_EQ(secondRun.previousTDSessionId(), firstRun.GetCurentTreasureDataSession());
    EXPECT_EQ(secondRun.previousTDSessionDate(), start.AddDays(1));
    EXPECT_EQ(secondRun.firstTDSessionDate(), start);
}

// The first request is made before there is a provider and waits for one, the second is answered
// by the existing provider, and the third gets an empty text after the kill switch. Three answers
// in all show that the waiting request wasn't answered a second time by the switch.
TEST_F(TreasureDataProvider, WhoWaitsForTheUserIdGetsItOnceOrNothingAfterTheKillSwitch)
{
    std::vector<std::string> answers;
    const auto ask = [&] {
        Provider::GetTreasureDataUdidAsync([&](const std::string& id) { answers.push_back(id); });
    };
    ask();
    EXPECT_THAT(answers, IsEmpty());
    const Provider provider(options);
    ask();
    Provider::AnalyticsDisabled();
    ask();
    const std::string id = DeviceFacts::Current().deviceId;
    EXPECT_THAT(answers, ElementsAre(id, id, ""));
}

struct FlurryProvider : AnalyticsFixture {
    KESFlurryAnalyticsProvider provider{"key"};
};

// Of 120 events the newest 100 are kept, 21 to 120.
TEST_F(FlurryProvider, TheNewest100EventsWaitForTheSession)
{
    for (int number = 1; number <= 120; ++number)
        provider.LogEventIfSupported(ForFlurryAndTd(std::to_string(number)));
    // An event that Flurry doesn't support must not take a place in the queue, or the first name
    // would be "22".
    provider.LogEventIfSupported(ForFirebaseAndAppsFlyer("other"));
    PassSeconds(1);
    provider.DoUpdate({});

    const std::vector<std::string> names = received.TakeNames(Flurry);
    ASSERT_EQ(names.size(), 100u);
    EXPECT_EQ(names.front(), "21");
    EXPECT_EQ(names.back(), "120");
}

// The refused event stays in the queue through a failed second try in DoUpdate. Logging "Newer"
// then sends the whole queue, oldest first, without waiting for another update.
TEST_F(FlurryProvider, ARefusedEventIsSentLaterAndBeforeNewerOnes)
{
    PassSeconds(1);
    provider.DoUpdate({});
    Settings::Shared().Set("services.sessionAnalytics.behaviour", "fails");
    provider.LogEventIfSupported(ForFlurryAndTd("Refused"));
    provider.DoUpdate({});
    Settings::Shared().Set("services.sessionAnalytics.behaviour", "works");
    provider.LogEventIfSupported(ForFlurryAndTd("Newer"));
    EXPECT_THAT(received.TakeNames(Flurry), ElementsAre("Refused", "Newer"));
}

TEST_F(FlurryProvider, OfTooManyParametersTheLastTenAreSent)
{
    PassSeconds(1);
    JsonObject parameters;
    for (int number = 1; number <= 12; ++number)
        parameters["p" + std::to_string(number)] = number;
    ExpectError("Flurry event: Wide has too many parameters: 12. Dropping excess!");
    provider.LogEventIfSupported(ForFlurryAndTd("Wide", parameters));

    // The object keeps the order of insertion, so dropping the first two of twelve leaves p3 to
    // p12. The numbers arrive as text.
    const JsonObject sent = *received.Take(Flurry).at(0).parameters.AsObject();
    EXPECT_EQ(sent.size(), 10u);
    EXPECT_EQ(*sent.begin(), JsonObject::Member("p3", "3"));
}

struct FirebaseProvider : AnalyticsFixture {
    // DisableAnalytics is static and would otherwise hold for the next test too.
    ~FirebaseProvider() override { KESFirebaseAnalyticsProvider::Reset(); }
    KESFirebaseAnalyticsProvider provider;
};

TEST_F(FirebaseProvider, EventsWaitForTheBackEndAndAreFilledThen)
{
    struct Live : KESFirebaseAnalyticsEventBase {
        explicit Live(const std::string& argState) : KESFirebaseAnalyticsEventBase("live"), state(argState) {}
        void FillFirebaseAnalyticsParams(EventParameters& params) const override { params["state"] = state; }
        // A reference and not a copy, so the text that is sent shows whether the parameters were
        // filled at logging or at delivery.
        const std::string& state;
    };
    std::string state = "logged";
    provider.LogEventIfSupported(std::make_shared<Live>(state));
    for (int count = 0; count < 200; ++count) // these must not push it out of the queue
        provider.LogEventIfSupported(ForFlurryAndTd("Other"));
    state = "delivered";
    received.StartBackEnd();
    PassSeconds(2);
    provider.LogEventIfSupported(ForFirebaseAndAppsFlyer("next"));

    EXPECT_THAT(received.TakeCalls(Firebase),
                ElementsAre("collect", "personalize ads", R"(live {"state":"delivered"})", "fa_next {}"));
    JsonObject identifiers;
    provider.RegisterUserIdentifiers(identifiers);
    EXPECT_EQ(identifiers, (JsonObject{{"GFBAppInstanceID", DeviceFacts::Current().deviceId}}));
}

// The daily event is logged first and would be waiting for the back end, but the switch discards
// it: after the start only the two refusals arrive.
TEST_F(FirebaseProvider, TheKillSwitchHoldsWhenTheBackEndStartsAfterIt)
{
    provider.FireDailyEvent("FirstDay");
    KESFirebaseAnalyticsProvider::DisableAnalytics();
    received.TakeCalls(Firebase);
    received.StartBackEnd();
    PassSeconds(1);
    EXPECT_THAT(received.TakeCalls(Firebase), ElementsAre("collect nothing", "don't personalize ads"));
}

struct AppsFlyerProvider : AnalyticsFixture {
    // The callback holds a pointer to the fixture, which outlives the providers that the tests
    // keep as local variables.
    KESAppsFlyerProvider Make(KESAppsFlyerProvider::Options options)
    {
        return KESAppsFlyerProvider(options, [this] { ++numReady; });
    }
    int numReady = 0;
};

// After 6 seconds nothing has been sent, and after 9 the wait of seven is over: the service
// starts, the waiting event follows and the ID is known.
TEST_F(AppsFlyerProvider, OnTheFirstRunNothingIsSentForSevenSeconds)
{
    KESAppsFlyerProvider provider = Make({.developerKey = "key"});
    provider.LogEventIfSupported(ForFirebaseAndAppsFlyer("early"));
    PassSeconds(6);
    EXPECT_THAT(received.TakeCalls(AppsFlyer), IsEmpty());
    EXPECT_EQ(provider.GetAppsFlyerId(), "");

    PassSeconds(3);
    EXPECT_EQ(numReady, 1);
    EXPECT_NE(provider.GetAppsFlyerId(), "");
    EXPECT_THAT(
        received.TakeCalls(AppsFlyer),
        testing::IsSupersetOf({"start", "af_early {}", "didReceiveConversionData: organic installation"}));

    provider.SetAppsFlyerCustomerUserId("player");
    // The same user ID again is no change, so "VQID_Set" is sent once.
    provider.SetAppsFlyerCustomerUserId("player");
    EXPECT_THAT(received.TakeNames(AppsFlyer), ElementsAre("VQID_Set"));
}

TEST_F(AppsFlyerProvider, LaterRunsStartAtOnceAndTheKillSwitchStopsTheService)
{
    // An ID event already sent marks a later run: the provider is ready from its constructor, and
    // setting the user ID passes it on without logging "VQID_Set" again.
    KESAppsFlyerProvider provider = Make({.developerKey = "key", .wasVQIDEventSent = true});
    EXPECT_EQ(numReady, 1);
    received.TakeCalls(AppsFlyer);
    provider.SetAppsFlyerCustomerUserId("player");
    provider.DisableAnalytics();
    provider.FireDailyEvent("FirstDay");
    EXPECT_THAT(received.TakeCalls(AppsFlyer), ElementsAre("customer player", "stop"));
    EXPECT_EQ(provider.GetAppsFlyerId(), "");
}

using SaleOptOut = AnalyticsFixture;

TEST_F(SaleOptOut, KeepsDataFromPartnersAndPersonalizedAdsButNotFromCollection)
{
    KESUserDataRightsFlagHandler& rights = KESUserDataRightsFlagHandler::instance();
    rights.currentUserDataRightsDesignation = KESUserDataRightsFlagHandler::UserDataRightsDesignation::CCPA;
    rights.CCPA_UserOptOut();
    const KESAppsFlyerProvider appsFlyer({.developerKey = "key", .wasVQIDEventSent = true}, {});
    const KESFirebaseAnalyticsProvider firebase;
    received.StartBackEnd();
    PassSeconds(1);
    // The handler is shared, so it is put back for other tests, but only after the seconds in
    // which the back end starts and the choice takes effect.
    rights = {};

    EXPECT_THAT(received.TakeCalls(AppsFlyer), Contains("share nothing with: all"));
    EXPECT_THAT(received.TakeCalls(Firebase), ElementsAre("collect", "don't personalize ads"));
}

TEST_F(AppsFlyerProvider, TheServiceNeverStartsWithoutAKeyOrAfterTheKillSwitch)
{
    // Without the missing key this provider would start at once, as in a later run.
    const KESAppsFlyerProvider idle = Make({.wasVQIDEventSent = true});
    KESAppsFlyerProvider switchedOff = Make({.developerKey = "key"});
    PassSeconds(3);
    switchedOff.DisableAnalytics();
    // Disabled 3 seconds into the wait of seven, the provider gets 10 more, so a start that was
    // still pending would show.
    PassSeconds(10);
    EXPECT_THAT(received.TakeCalls(AppsFlyer), IsEmpty());
    EXPECT_EQ(numReady, 0);
}

} // namespace
} // namespace vorpex
