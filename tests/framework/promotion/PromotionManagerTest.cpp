/*
 * Tests cross promotion against a local web peer that serves made-up apps. Each Start is a new run
 * of the game on the save of the run before; it shows what is stored on disk, then downloads a
 * configuration. Tray spots take up a download in the same run, while offers come from what was
 * stored when the run began, which is why many tests start twice.
 */
#include "framework/promotion/DOVCrossPromoManager.h"

#include "core/device/KESUserDeviceInfo.h"
#include "core/save/KESDictionaryStorage.h"
#include "framework/promotion/views/ScrollingPromoTray.h"
#include "services/web/KESNetworkingManager.h"
#include "support/AdParams.h"
#include "support/ExpectedErrors.h"
#include "support/MadeUpApps.h"
#include "support/TemporaryDataFolder.h"
#include "support/ViewStage.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;
using testing::IsEmpty;

struct RecordingViews : StageUIManager {
    // Keeps the last box, so that a test can read its texts and press its buttons.
    void ShowMessageBox(const KESMessageBoxConfig& config) override { box = config; }
    void ShowInternetConnectionRequired(Listener<>) override { ++offlineMessages; }
    KESMessageBoxConfig box;
    int offlineMessages = 0;
};

struct Promotions : testing::Test, MadeUpApps {
    Promotions() { SceneObject::Create("Web").AddComponent<KESNetworkingManager>(); }
    // The device facts are static and would carry a test's model and advertising id into the next
    // one.
    ~Promotions() override { KESUserDeviceInfo::Reset(); }

    /// A new run on the save of the one before, up to where the download may begin.
    void Start()
    {
        KESDictionaryStorage save;
        // On the first run there is no manager yet, and the save that is loaded below is empty.
        if (manager) {
            manager->SaveMyData(save);
            manager->Object().Destroy();
        }
        manager = SceneObject::Create("Promotions").AddComponent<DOVCrossPromoManager>();
        manager->crossPromoAdTags = {"a", "b", "c", "result"};
        manager->phoneTrayImageSize = {100.5f, 50};
        manager->LoadMyData(save);
        // Connected before Initialize, so that no announcement of a ready promotion is missed.
        manager->CrossPromoAdReady += [this](const std::string&) { ++numReady; };
        adParams.reset();
        adParams.emplace(JsonObject{{"CpxEndpointUrl", endpoint}, {"CpxTrayResults", true}});
        manager->Initialize("td-id");
    }
    void UntilAssigned()
    {
        // Announcements made before this call, such as those during Start, don't count.
        numReady = 0;
        WebPeer::WaitUntil([this] { return numReady > 0; });
    }
    void StartAndDownload()
    {
        Start();
        UntilAssigned();
    }
    void ResumeAfter(double hours)
    {
        // The clock moves before the pause, so the pause itself takes no time. What a test
        // measures is the age of the last download, not the time away.
        Clock::Advance(TimeSpan::FromSeconds(hours * 3600));
        stage.world.Pause(true);
        stage.world.Pause(false);
    }
    std::vector<std::string> Tray() const
    {
        return {manager->GetCrossPromoButtonText("a"), manager->GetCrossPromoButtonText("b"),
                manager->GetCrossPromoButtonText("c")};
    }
    std::string NextOffer(DateTime date = DateTime(2024, 5, 17)) const
    {
        const DOVCrossPromoGetXData* offer = manager->GetValidGetXPromoForDate(date);
        return offer ? offer->id : "";
    }

    // Declared before the stage, so the folder still exists while the stage is torn down.
    TemporaryDataFolder folder;
    ViewStage<Stage, RecordingViews> stage;
    std::string endpoint = peer.Url("/config?v=[configValidationId]");
    std::optional<GivenAdParams> adParams;
    Ref<DOVCrossPromoManager> manager;
    int numReady = 0;
};

TEST_F(Promotions, AnEntryNeedsItsRequiredValuesAndSafeAddresses)
{
    // Spots and offers need different values: an offer does without a store id but not without an
    // analytics name, and only an offer minds an end date that isn't in the calendar. A number
    // passes for a text, a list doesn't, and the scheme of an address may be in capitals.
    const struct {
        const char* key;
        Json value;
        bool isSpot;
        bool isOffer;
    } examples[] = {
        {"specialTags", "any", true, true},
        {"titleText", JsonArray{}, false, false},
        {"iOsStoreId", "", false, true},
        {"iOsStoreId", 12345, true, true},
        {"analyticsAppName", nullptr, true, false},
        {"endDate", "2024-02-30", true, false},
        {"imageUrl", "file:///etc/passwd", false, false},
        {"androidStoreUrl", "mailto:a@b.example", false, false},
        {"androidStoreUrl", "HTTPS://store.example/a", true, true},
    };
    for (const auto& [key, value, isSpot, isOffer] : examples) {
        SCOPED_TRACE(key + value.Write());
        const Json entry = App("Tiles", {{key, value}});
        EXPECT_EQ(DOVCrossPromoSpotData::Parse(entry).has_value(), isSpot);
        EXPECT_EQ(DOVCrossPromoGetXData::Parse(entry).has_value(), isOffer);
    }
    // This address is optional: a bad one is blanked and the entry stays.
    EXPECT_EQ(
        DOVCrossPromoSpotData::Parse(App("Tiles", {{"androidAppUrl", "file:///bin/sh"}}))->androidAppUrl, "");
}

TEST_F(Promotions, TheRequestTellsOfTheDeviceAndOfTheStoredVersion)
{
    device->model = "A b&c";
    device->advertisingId = "ad-id";
    endpoint +=
        "&td=[treasureDataId]&id=[deviceId]&vqGlobalId=[vqGlobalId]&m=[deviceModel]&s=[trayImageSize]";
    Serve({App("Tiles")});
    StartAndDownload();
    StartAndDownload();
    // The version is empty until a configuration is stored, then v1. The model is percent-encoded,
    // so its & can't begin a new parameter, and the size loses its fraction. With no value for
    // vqGlobalId, the whole parameter is left out.
    EXPECT_THAT(Queries("/config"), ElementsAre("v=&td=td-id&id=ad-id&m=A%20b%26c&s=100x50",
                                                "v=v1&td=td-id&id=ad-id&m=A%20b%26c&s=100x50"));
}

TEST_F(Promotions, EachAppStandsOnceInTheTrayAndInstalledOnesLast)
{
    device->installedPackages = {"example.Tiles"};
    // Tiles asks to be sorted back when installed, so Words overtakes it. The null entry and the
    // app whose picture can't be fetched drop out, and the third spot stays empty instead of
    // repeating an app.
    Serve({App("Tiles", {{"clientSortWhenInstalled", true}}), nullptr,
           App("No picture", {{"imageUrl", peer.Url("/missing.png")}}), App("Words")});
    StartAndDownload();
    EXPECT_THAT(Tray(), ElementsAre("Words", "Tiles", ""));
    EXPECT_EQ(manager->GetNumberOfHighPriorityPromos(), 2);
}

TEST_F(Promotions, TheStoredConfigurationOutlastsEveryReplyThatBringsNone)
{
    Serve({App("Tiles")});
    StartAndDownload();
    // No content, an error with a valid body, no JSON, JSON of the wrong kind and a reply cut
    // short. Each is followed by a new run, so the tray can only come from what was stored before.
    for (const WebPeer::Reply& reply :
         {WebPeer::Reply{.status = 204}, WebPeer::Reply{.status = 500, .body = "{}"},
          WebPeer::Reply{.body = "<html>"}, WebPeer::Reply{.body = "[]"},
          WebPeer::Reply{.body = "{}", .isCutOff = true}}) {
        peer.Answer("/config", reply);
        StartAndDownload();
        EXPECT_THAT(Tray(), ElementsAre("Tiles", "", ""));
    }
}

TEST_F(Promotions, AChangedFileIsIgnoredAndALostEndpointWipesAll)
{
    const Path file = folder / "xpromo/xpromoconfig.json";
    Serve({App("Tiles")});
    StartAndDownload();
    // A trailing space leaves the JSON valid, so this shows that the file is checked against what
    // was stored and not merely parsed.
    WriteFileAtomically(file, *ReadFile(file) + " ");
    Start();
    EXPECT_FALSE(manager->IsCpxBurstEnabled());
    UntilAssigned();

    endpoint = "";
    Start();
    EXPECT_EQ(NextOffer(), "Tiles") << "this run began with the saved endpoint";
    // The loss takes effect one run late: only this second start finds no offers, and by then the
    // configuration and the pictures are deleted.
    Start();
    EXPECT_EQ(NextOffer(), "");
    EXPECT_FALSE(exists(file));
    EXPECT_TRUE(is_empty(folder / "xpromo/images"));
}

TEST_F(Promotions, ComingBackAfterTwelveHoursDownloadsAgainAndDropsWhatChanged)
{
    Clock::Set(Clock::UtcNow());
    peer.Set("tokenSeconds", 1'000'000);
    Serve({App("Tiles"), App("Words"), App("Cards")});
    StartAndDownload();
    StartAndDownload();
    // Of the offers this run began with, Words is gone and Tiles has a new end date, so both are
    // dropped. A new nonce alone doesn't count as a change, so Cards remains. New is in the tray
    // already but isn't offered in this run.
    Serve({App("New"), App("Tiles", {{"endDate", "2099-01-01"}}), App("Cards", {{"skAdNetworkNonce", "2"}})});
    // 11 hours are too few. The resume doesn't restart the count, so 2 more make 13 and bring the
    // third request, after those of the two starts.
    ResumeAfter(11);
    ResumeAfter(2);
    UntilAssigned();
    EXPECT_EQ(peer.RequestsFor("/config").size(), 3u);
    EXPECT_THAT(Tray(), ElementsAre("New", "Tiles", "Cards"));
    EXPECT_EQ(NextOffer(), "Cards");

    Serve({});
    ResumeAfter(13);
    UntilAssigned(); // the buttons hear of the loss
    EXPECT_THAT(Tray(), ElementsAre("", "", ""));
}

TEST_F(Promotions, TheSingleResultsSpotTakesTurnsUntilItIsReset)
{
    const JsonArray apps{App("Tiles"), App("Words"), App("Cards")};
    Serve(apps);
    StartAndDownload();
    // An impression and a reload move the spot on by one app, and after the last it begins again.
    // The turn is saved with the game, so a new run stays at Words; a new version of the
    // configuration puts it back to the first app.
    for (const char* next : {"Words", "Cards", "Tiles", "Words"}) {
        manager->CrossPromoSpotImpression("result");
        manager->ReloadCrossPromoAd("result");
        EXPECT_EQ(manager->GetCrossPromoButtonText("result"), next);
    }
    StartAndDownload();
    EXPECT_EQ(manager->GetCrossPromoButtonText("result"), "Words");
    Serve(apps, "v2");
    StartAndDownload();
    EXPECT_EQ(manager->GetCrossPromoButtonText("result"), "Tiles");
}

TEST_F(Promotions, AClickOpensTheAppOrItsStorePageOnceInThreeSeconds)
{
    device->installedPackages = {"example.Words"};
    Serve({App("Tiles"), App("Words", {{"androidAppUrl", "https://words.example/play"}})});
    StartAndDownload();
    manager->CrossPromoAdClick("a");
    // 2.8 seconds after the first click the second is still ignored; the 5 frames further down
    // bring it to 3.3.
    stage.Frames(28, 0.1f);
    manager->CrossPromoAdClick("b");
    EXPECT_THAT(opened.Take(), ElementsAre("market://details?id=app0"));

    stage.Frames(5, 0.1f);
    settings->Set("services.assumeNetwork", false);
    device->isOnline = false;
    // An installed app opens even without a connection; only the store page needs one.
    manager->CrossPromoAdClick("b");
    // Coming back to the game ends the wait between clicks, so the next click counts at once and
    // brings the offline message.
    ResumeAfter(0);
    manager->CrossPromoAdClick("a");
    EXPECT_THAT(opened.Take(), ElementsAre("https://words.example/play"));
    EXPECT_EQ(stage.ui.offlineMessages, 1);
}

TEST_F(Promotions, OffersShowOnceEachWithinTheirDatesFromTheNextStartOn)
{
    const DateTime end(2024, 6, 1, 12, 0, 0);
    device->installedPackages = {"example.Owned"};
    Serve({App("Owned"), App("Tiles", {{"endDate", "2024-06-01 12:00"}}),
           App("Words", {{"getButtonLabel", "Go"}})});
    StartAndDownload();
    // The download has only just been stored, so this run has nothing to offer yet.
    EXPECT_FALSE(manager->DisplayBurstPromotionForDate(end));

    StartAndDownload();
    // The end date is inclusive: at that very moment Tiles is still offered, and one unit later it
    // is passed over for Words. The installed app isn't offered at either time.
    EXPECT_EQ(NextOffer(end + TimeSpan{1}), "Words");
    ASSERT_TRUE(manager->DisplayBurstPromotionForDate(end));
    EXPECT_EQ(stage.ui.box.headerText, "Tiles");
    // The first button declines, so no page opens and the peer is told of app1. Having been shown
    // is enough to rule Tiles out in the next run.
    stage.ui.box.button1Action();
    EXPECT_THAT(opened.Take(), IsEmpty());

    StartAndDownload();
    ASSERT_TRUE(manager->DisplayBurstPromotionForDate(end));
    EXPECT_EQ(stage.ui.box.button2Text, "Go");
    stage.ui.box.button2Action();
    EXPECT_THAT(opened.Take(), ElementsAre("market://details?id=app2"));
    EXPECT_FALSE(manager->DisplayBurstPromotionForDate(end));
    WebPeer::WaitUntil([&] { return !Queries("/clicked").empty() && !Queries("/declined").empty(); });
    EXPECT_THAT(Queries("/declined"), ElementsAre("app1"));
}

TEST_F(Promotions, ThirtyOffersAreRemembered)
{
    // One more than is remembered: showing the 31st pushes out the first, so offer 0 comes round
    // again.
    JsonArray offers(31, App("Tiles"));
    for (int index = 0; index < 31; ++index)
        (*offers[index].AsObject())["getXId"] = index;
    Serve(offers);
    StartAndDownload();
    Start();
    for (int index = 0; index < 31; ++index) {
        EXPECT_EQ(NextOffer(), std::to_string(index));
        manager->DisplayBurstPromotionForDate(DateTime(2024, 5, 17));
    }
    EXPECT_EQ(NextOffer(), "0");
}

TEST_F(Promotions, AnOffersDamagedPictureIsFetchedAgain)
{
    Serve({App("Tiles")});
    StartAndDownload();
    StartAndDownload();
    WriteFileAtomically(folder / "xpromo/images/app0.png", "no picture");
    std::filesystem::last_write_time(folder / "xpromo/images/app0.png", {});
    ExpectError("app0.png");
    // The failed attempt doesn't use up the offer. It is withheld until the picture has been
    // fetched again, then shown.
    EXPECT_FALSE(manager->DisplayBurstPromotionForDate(DateTime(2024, 5, 17)));
    WebPeer::WaitUntil([&] { return !NextOffer().empty(); });
    EXPECT_TRUE(manager->DisplayBurstPromotionForDate(DateTime(2024, 5, 17)));
}

TEST(PromotionPips, CountThePagesOfTheRow)
{
    // In a width of 700, three buttons of 200 with gaps of 20 take 640 and fit, a fourth would
    // need 860. So 4 to 6 buttons make two pages and 7 make three. A single page has no pips, and
    // neither have buttons without a width, which would otherwise divide by zero.
    const struct {
        int buttons;
        float width;
        float spacing;
        int pips;
    } examples[] = {{3, 200, 20, 0}, {4, 200, 20, 2}, {6, 200, 20, 2}, {7, 200, 20, 3}, {7, 0, 0, 0}};
    for (const auto& [buttons, width, spacing, pips] : examples)
        EXPECT_EQ(ScrollingPromoTray::PipCountFor({buttons, width, spacing, 10, 700}), pips) << buttons;
}

} // namespace
} // namespace vorpex
