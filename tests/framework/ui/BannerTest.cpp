/*
 * Checks when a banner ad shows and how the header and lists make room for it. The fixture
 * switches banners on and initializes the ads; the tests then open and close views and judge by
 * the log of the service calls whether the last word was to show or to hide. A banner belongs to
 * what is on top: a view above it hides it, and closing that view brings it back.
 */
#include "framework/lists/DOVListViewController.h"
#include "framework/lists/DOVListViewEntryModels.h"
#include "platform/ui/controls/ScrollView.h"
#include "services/ads/AdStage.h"
#include "services/ads/views/KESBannerAd.h"
#include "support/StandardUIStage.h"

namespace vorpex
{
namespace
{

struct BannersOfViews : testing::Test, ChangeableDevice, TemporaryDataFolder, StandardUIStage<Stage> {
    BannersOfViews()
    {
        // Both settings are made before the ads are initialized below.
        settings->Set("services.assumeNetwork", true);
        settings->Set("services.ads.banners", true);
        ads.InitializeAds(true, std::make_shared<AdStage::App>());
    }
    // Puts the local services back, so that the next test doesn't inherit these.
    ~BannersOfViews() override { Services::Current() = Services::Local(); }
    KESAdManager& ads = SceneObject::Create("Ads").AddComponent<KESAdManager>();

    /// As the advertising library was last told, once everything has come to rest.
    bool ShowsBanner()
    {
        Frames(40);
        const std::string log = ReadServiceLog();
        // Whichever call was logged last decides. With neither in the log both sides are 0, which
        // means no banner.
        return log.rfind("show banner") + 1 > log.rfind("hide banner") + 1; // npos + 1 is 0
    }
};

TEST_F(BannersOfViews, TheHeadersBannerWaitsWhileAViewShowsOrTheHudIsHidden)
{
    const float barHeight = ui.Header()->GetHeight();
    const float withBanner = barHeight + static_cast<float>(KESBannerAd::GetUIAdjustedHeight());
    // Neither orientation fits the stage, a phone held upright, so no banner may show until the
    // third flag is set.
    ui.headerBannerAdConfig = {.showBannerForPhoneLandscape = true, .showBannerForTabletPortrait = true};
    ui.Header()->UpdateBannerAdVisibility();
    EXPECT_FALSE(ShowsBanner());
    ui.headerBannerAdConfig.showBannerForPhonePortrait = true;
    ui.Header()->UpdateBannerAdVisibility();
    EXPECT_TRUE(ShowsBanner());
    EXPECT_EQ(ui.Header()->GetHeight(), withBanner);

    ui.ShowAdNotAvailableMessage();
    EXPECT_FALSE(ShowsBanner());
    EXPECT_EQ(ui.Header()->GetHeight(), withBanner) << "the playfield doesn't jump";
    ui.DismissAllViewsImmediately();
    EXPECT_TRUE(ShowsBanner());

    // With the HUD hidden, closing the view must not bring the banner back as it did above.
    ui.SetHUDVisible(false);
    ui.ShowAdNotAvailableMessage();
    ui.DismissAllViewsImmediately();
    EXPECT_FALSE(ShowsBanner());
}

TEST_F(BannersOfViews, AListMakesRoomForItsBannerWhileItIsOnTop)
{
    AssetFolder files(AssetFolder::Others::Visible);
    // A variant of the list template that differs only in allowing banners on phones. It must be
    // in place before the list is created from that path.
    files.Write("templates/WithBanner.json", R"({ "template": "ui/lists/ListView",
        "changes": { "Phone": { "DOVListViewElements": { "areBannerAdsSupported": true } } } })");
    ui.definitions.listViewPath.SetAssetPath("WithBanner");
    ui.ShowSettingsMenu();
    const std::vector<std::shared_ptr<DOVListViewEntryModelBase>> manyRows(
        20, std::make_shared<DOVListViewEntryModelLink>());
    DOVListViewController& list = *ui.CreateASettingsMenu({.title = "With banner", .entries = manyRows});
    const RectTransform& window = list.DisplayedLayout().scrollRect().Viewport();
    ui.ShowView(list);
    EXPECT_TRUE(ShowsBanner());
    const float height = window.Size().y;
    list.HideBannerAd();
    // Without the banner the visible part of the list grows by exactly the banner's height.
    EXPECT_NEAR(window.Size().y - height, KESBannerAd::GetUIAdjustedHeight(), 0.1f);

    ui.ShowAdNotAvailableMessage();
    EXPECT_FALSE(ShowsBanner());
    Frames(60);
    ui.OnAndroidBackButtonPressed();
    // On top again, the list shows its banner even though it was hidden by hand before.
    EXPECT_TRUE(ShowsBanner());
    ui.DismissView(list);
    EXPECT_FALSE(ShowsBanner());
}

TEST_F(BannersOfViews, ToastsWaitForAnAd)
{
    EXPECT_TRUE(ui.CanDisplayToast() && ui.PerUpdateCanDismissToast());
    ads.isShowingAd = true;
    EXPECT_FALSE(ui.CanDisplayToast() || ui.PerUpdateCanDismissToast());
}

} // namespace

} // namespace vorpex
