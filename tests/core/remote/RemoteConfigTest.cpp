/*
 * A fake service takes the place of the real one in Services::Current() and hands values on from
 * the server to the fetched and then to the active ones. Each call is written down and answered
 * later, so the tests run the posted work of the main thread before they look at results. What is
 * compared is the order of calls, the value a getter returns and the callbacks that were reached.
 * KESFirebaseHandler is static state, which the fixture initializes and resets around each test.
 */
#include "core/remote/KESFirebaseRemoteConfig.h"

#include "core/remote/KESFirebaseHandler.h"
#include "core/save/KESDictionaryStorage.h"
#include "platform/device/MainThread.h"
#include "platform/services/Services.h"
#include "support/ExpectedErrors.h"
#include "support/Restored.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

/// A service of which one chosen call fails.
struct FaultyRemoteService : RemoteConfigurationService {
    // A successful fetch copies onServer to fetched, and a successful activation copies fetched to
    // active. A failing call leaves its target as it was, which is how older values survive.
    JsonObject onServer, fetched, active;
    std::string failingCall;
    std::string calls;

    // Tells at once whether the call succeeds, so that the caller can move its values, while
    // onDone hears of it later.
    bool Begin(const std::string& call, const OnDone& onDone)
    {
        calls += call + " ";
        AnswerLater(onDone, call == failingCall ? "refused" : "");
        return call != failingCall;
    }
    void Configure(std::uint64_t, std::uint64_t, OnDone onDone) override { Begin("configure", onDone); }
    void Fetch(Interval interval, OnDone onDone) override
    {
        // The two intervals have names of their own, so a test can see which one was used and let
        // just that one fail.
        if (Begin(interval == Interval::Respect ? "fetch" : "fetch-now", onDone))
            fetched = onServer;
    }
    void Activate(OnDone onDone) override
    {
        if (Begin("activate", onDone))
            active = fetched;
    }
    OrderedMap<std::string, Value> Values() const override
    {
        OrderedMap<std::string, Value> values;
        for (const auto& [key, text] : active)
            values[key] = Get(key);
        return values;
    }
    Value Get(const std::string& key) const override
    {
        const Json* text = active.Find(key);
        // An unknown key gives "1" marked as a default, so a getter that overlooks the source
        // would return 1 instead of its caller's default.
        return text ? Value{*text->AsText(), Source::Remote} : Value{"1", Source::Default};
    }
    void RequestInstallationId(Listener<const Answer&> onAnswer) override
    {
        Begin("id", [onAnswer](const std::string& error) { onAnswer({"installation", error}); });
    }
    // Neither recorded nor able to fail, so tokens don't show up in the expected calls.
    void RequestToken(Listener<const Answer&> onAnswer) override { AnswerLater(onAnswer, {"secret", ""}); }
};

struct RemoteConfig : testing::Test, ChangeableDevice {
    RemoteConfig()
    {
        settings->Set("services.assumeNetwork", true);
        // From here on replaced holds the real service, until the destructor swaps it back. The
        // reference named service still names the fake one, since a swap of pointers moves no
        // object.
        Services::Current().remoteConfiguration.swap(replaced);
        KESFirebaseHandler::Initialize();
        LetAnswersArrive();
    }
    ~RemoteConfig() override
    {
        Services::Current().remoteConfiguration.swap(replaced);
        KESFirebaseHandler::Reset();
    }
    static void LetAnswersArrive()
    {
        // One answer can lead to the next request, whose answer is posted in turn. Six rounds are
        // more than the five calls of the longest chain expected here.
        for (int frame = 0; frame < 6; ++frame)
            MainThread::RunPosted();
    }
    void StartWith(JsonObject values)
    {
        service.onServer = std::move(values);
        config.Initialize(true, false);
        LetAnswersArrive();
    }

    std::unique_ptr<RemoteConfigurationService> replaced = std::make_unique<FaultyRemoteService>();
    // Must be declared after replaced, from which it is initialized.
    FaultyRemoteService& service = static_cast<FaultyRemoteService&>(*replaced);
    KESFirebaseRemoteConfig config;
};

TEST_F(RemoteConfig, OnlySoundValuesOfTheServerReplaceTheDefaults)
{
    StartWith({{"price", "150"},
               {"huge", "4294967297"},
               {"share", "0.25"},
               {"nan", "NaN"},
               {"on", "Yes"},
               {"word", "a😀"}});
    EXPECT_EQ(config.GetRemoteConfigValueInt("price", 7), 150);
    // This is 2^32 + 1, which fits a long of 64 bits but not an int. Cut to 32 bits it would be 1,
    // so the int getter below has to return its default.
    EXPECT_EQ(config.GetRemoteConfigValueLong("huge", 7), 4294967297);
    EXPECT_EQ(config.GetRemoteConfigValueDouble("share", 7), 0.25);
    EXPECT_TRUE(config.GetRemoteConfigValueBool("on", false));
    // The length counts UTF-16 units: one for the letter and two for the emoji make 3, which just
    // fits. With a limit of 2 the default comes back whole; the text isn't shortened.
    EXPECT_EQ(config.GetRemoteConfigValueStringWithMaxLength("word", "plain", 3), "a😀");
    EXPECT_EQ(config.GetRemoteConfigValueInt("default of the library", 7), 7);

    // One error for each of the four getters below, in the order of their calls.
    for (const char* key : {"huge", "share", "word", "nan"})
        ExpectError(std::string("trying to get key: ") + key);
    EXPECT_EQ(config.GetRemoteConfigValueInt("huge", 7), 7);
    EXPECT_EQ(config.GetRemoteConfigValueInt("share", 7), 7);
    EXPECT_TRUE(config.GetRemoteConfigValueBool("word", true));
    EXPECT_EQ(config.GetRemoteConfigValueDoubleClamped("nan", 0.5, 0, 1), 0.5);

    ExpectError("\"price : 150\" is outside the valid range [0, 100]");
    // A value out of range becomes the nearest bound, 100, and not the default of 7.
    EXPECT_EQ(config.GetRemoteConfigValueIntClamped("price", 7, 0, 100), 100);
    ExpectError("\"unset : 0\" is outside the valid range [1, 3]");
    // The default is held to the range, too: 0 becomes 1.
    EXPECT_EQ(config.GetRemoteConfigValueLongClamped("unset", 0, 1, 3), 1);
    ExpectError("has a length of 3, but must have a length less than or equal to 2");
    EXPECT_EQ(config.GetRemoteConfigValueStringWithMaxLength("word", "no", 2), "no");

    // The server's 150 is still active, but is passed over from now on.
    config.SetUseLocalDefaults(true);
    EXPECT_EQ(config.GetRemoteConfigValueInt("price", 7), 7);
}

TEST_F(RemoteConfig, AFailedStepLeavesTheBestValuesThatThereAre)
{
    // Without a network the fetch is left out, and after a failed one activation still goes ahead;
    // both bring the 2 that was fetched earlier. A failed activation is tried once more and leaves
    // the 1. If configuring or the installation id fails, the chain stops there and nobody is told
    // that the manager is initialized.
    const struct {
        const char* failingCall;
        const char* calls;
        int price; // 1 was activated in an earlier run, 2 fetched then, 3 is on the server
        int reports;
        const char* error;
    } examples[] = {
        {"", "configure id fetch activate ", 3, 1},
        {"no network", "configure id activate ", 2, 1},
        {"fetch", "configure id fetch activate ", 2, 1},
        {"activate", "configure id fetch activate activate ", 1, 1},
        {"id", "configure id ", 1, 0, "Could not obtain firebase installation id: refused"},
        {"configure", "configure ", 1, 0, "Could not configure remote configuration settings: refused"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.failingCall);
        // Assigns to the same object, so the service in use starts each example without calls or
        // values of the one before.
        service = {};
        service.active = {{"price", "1"}};
        service.fetched = {{"price", "2"}};
        service.onServer = {{"price", "3"}};
        service.failingCall = example.failingCall;
        // "no network" is the name of no call, so the service refuses nothing; the device is
        // offline instead.
        device->isOnline = service.failingCall != "no network";
        if (example.error)
            ExpectError(example.error);

        // Each example needs a new object, because one that has been initialized doesn't fetch
        // again by itself.
        KESFirebaseRemoteConfig fresh;
        int reports = 0;
        fresh.SetOnRemoteConfigManagerInitialized([&](const JsonObject&) { ++reports; });
        fresh.Initialize(true, false);
        LetAnswersArrive();
        EXPECT_EQ(service.calls, example.calls);
        EXPECT_EQ(fresh.GetRemoteConfigValueInt("price", 0), example.price);
        EXPECT_EQ(reports, example.reports);
    }
}

TEST_F(RemoteConfig, FetchesAgainOnlyWhenAskedToAndTellsHowThatEnded)
{
    StartWith({{"price", "1"}});
    service.calls.clear();
    StartWith({{"price", "2"}});
    // The second Initialize only configures; the new price stays on the server.
    EXPECT_EQ(service.calls, "configure ");

    std::string told;
    config.SetOnRemoteConfigManagerValuesActivated(
        [&](const JsonObject& values) { told += Json(values).Write(); });
    // The failed fetch still activates what was fetched before, so the listener hears of price 1
    // ahead of the failure. The failed activation brings the failure alone, and the last round
    // brings price 2 and then success.
    for (const char* failingCall : {"fetch-now", "activate", ""}) {
        service.failingCall = failingCall;
        config.FetchAndActivateValuesImmediately([&] { told += " done"; }, [&] { told += " failed "; });
        LetAnswersArrive();
    }
    EXPECT_EQ(told, R"({"price":"1"} failed  failed {"price":"2"} done)");
}

TEST_F(RemoteConfig, TheSaveServesTheLastValuesUntilTheServiceStarts)
{
    JsonObject identifiers;
    config.RegisterUserIdentifier(identifiers);
    // Before the start there is no installation id, and nothing is added in its place.
    EXPECT_TRUE(identifiers.empty());
    StartWith({{"price", "90"}});
    config.RegisterUserIdentifier(identifiers);
    EXPECT_EQ(identifiers["GFBInstallationID"], Json("installation"));

    KESDictionaryStorage save;
    config.SaveMyData(save);
    EXPECT_EQ(save.GetString("FirebaseRemoteConfigFallbackCache"), R"({"price":"90"})");
    service.active = {};
    KESFirebaseRemoteConfig nextRun;
    nextRun.LoadMyData(save);
    // Text that isn't valid JSON mustn't wipe out the values that were loaded just before.
    save.SetString("FirebaseRemoteConfigFallbackCache", "[1");
    nextRun.LoadMyData(save);
    // Without the handler the next run can't start the service, so the 90 can come only from the
    // save.
    KESFirebaseHandler::Reset();
    ExpectError("Firebase app is not yet initialized");
    nextRun.Initialize(true, false);
    EXPECT_EQ(nextRun.GetRemoteConfigValueInt("price", 0), 90);
}

} // namespace
} // namespace vorpex
