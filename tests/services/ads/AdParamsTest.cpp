/*
 * Checks when ad params can be read and what the typed getters answer, for the ad service, a
 * packed text file and the dummy. Before a source is ready the getters fall back to the caller's
 * default or an empty list. The service's params arrive in the frame after Start and the packed
 * ones when posted main-thread work runs, while the dummy is ready at once.
 */
#include "services/ads/AdStage.h"

#include "services/ads/params/KESBuiltInAdParams.h"
#include "services/ads/params/KESDummyAdParams.h"
#include "support/ExpectedErrors.h"

#include <thread>

namespace vorpex
{
namespace
{

using Texts = KESAdParamsProvider::Texts;

TEST(AdParams, ArriveOnceOnTheMainThreadWithOrWithoutAds)
{
    for (const bool loadsAds : {true, false}) {
        SCOPED_TRACE(loadsAds);
        AdStage stage;
        Settings::Shared().Set("services.adParameters",
                               Json::Parse(R"({"days": "12", "isOn": true, "share": 0.5, "list": ["a", "b"],
                                               "damaged": "[a", "minAdTimeAfterRV": 45})"));
        std::thread::id calledOn;
        const Listener<> first = stage.Note("first");
        KESAdParams::RegisterOnAdParamsReadyCB(first);
        KESAdParams::RegisterOnAdParamsReadyCB(stage.Note("second"));
        // Registering the same listener again moves it to the end and does not add a second call,
        // hence second before first below.
        KESAdParams::RegisterOnAdParamsReadyCB(first);
        KESAdParams::RegisterOnAdParamsReadyCB([&] { calledOn = std::this_thread::get_id(); });
        EXPECT_EQ(KESAdParams::GetArray("list"), Texts());
        stage.Start(loadsAds);
        EXPECT_EQ(stage.ads.AreAdsEnabled(), loadsAds);
        EXPECT_FALSE(stage.ads.adParamsReceived());
        EXPECT_EQ(stage.ads.GET_AD_PARAM_INT("days", 3), 3);

        stage.Frames();
        if (loadsAds)
            stage.library.reports->FireAdParamsReady(); // once too often
        // Registered after the params are there, so it runs at once, with no frame in between.
        KESAdParams::RegisterOnAdParamsReadyCB(stage.Note("late"));
        EXPECT_EQ(stage.TakeHeard(), "second, first, late");
        EXPECT_EQ(calledOn, std::this_thread::get_id());
        EXPECT_EQ(stage.ads.minAdTimeAfterRV, 45);
        // A text of digits passes as a number, but true does not, so isOn gives the default 3 as
        // an int and its value only as a bool.
        EXPECT_EQ(KESAdParams::GetInt("days", 3), 12);
        EXPECT_EQ(KESAdParams::GetInt("isOn", 3), 3);
        EXPECT_TRUE(KESAdParams::GetBool("isOn", false));
        EXPECT_EQ(KESAdParams::GetString("share"), "0.5");
        EXPECT_EQ(KESAdParams::GetArray("list"), (Texts{"a", "b"}));
        EXPECT_EQ(KESAdParams::GetArray("unknown"), Texts());
        // The entry is itself a text with a cut-off list in it, so the error comes only when it is
        // read as an array.
        ExpectError("line 1");
        EXPECT_EQ(KESAdParams::GetArray("damaged"), Texts());
    }
}

TEST(AdParams, LeaveTheDefaultsWhenTheServiceIsSilent)
{
    AdStage stage;
    stage.Set("behaviour", "silent");
    Settings::Shared().Set("services.adParameters.days", 12);
    KESAdParams::RegisterOnAdParamsReadyCB(stage.Note("ready"));
    stage.Start();
    stage.Wait(5);
    EXPECT_EQ(stage.TakeHeard(), "");
    // The setting holds 12, but without a report from the service the caller's default stands.
    EXPECT_EQ(KESAdParams::GetInt("days", 3), 3);
}

TEST(AdParams, FromAPackedFileBecomeReadyEvenWhenItIsFaulty)
{
    // No error means the file loads without complaint, no text means it is never written. Word is
    // valid but abc is no number, so that lookup falls back to 3; Flat lacks the Params object and
    // is refused as a whole.
    const struct {
        const char* name;
        const char* text;
        const char* error;
        int days;
    } examples[] = {
        {"Sound", R"({"Params": {"days": "12"}})", nullptr, 12},
        {"Word", R"({"Params": {"days": "abc"}})", nullptr, 3},
        {"Flat", R"({"days": 12})", "Unable to parse ad params from file: \"BuiltInAdparams/Flat\"", 3},
        {"Cut", R"({"Params": {)", "Unable to parse ad params", 3},
        {"Missing", nullptr, "Could not find adparams at path: \"BuiltInAdparams/Missing\"", 3},
    };
    AssetFolder assets;
    for (const auto& example : examples) {
        SCOPED_TRACE(example.name);
        if (example.text)
            assets.Write(std::string("texts/BuiltInAdparams/") + example.name + ".json", example.text);
        if (example.error)
            ExpectError(example.error);
        KESBuiltInAdParams params(example.name);
        EXPECT_FALSE(params.adParamsReceived());
        MainThread::RunPosted();
        EXPECT_TRUE(params.adParamsReceived());
        EXPECT_EQ(params.GetInt("days", 3), example.days);
    }
}

TEST(AdParams, OfTheDummyAreReadyAtOnce)
{
    KESDummyAdParams params;
    int calls = 0;
    params.SetOnAdParamsReadyCB([&] { ++calls; });
    EXPECT_EQ(calls, 1);
}

} // namespace
} // namespace vorpex
