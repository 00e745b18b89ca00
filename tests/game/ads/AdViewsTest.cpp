/*
 * Plays whole games with ads switched on and checks what the player sees and can still do while
 * they come, fail or hang. Each test builds a game from a few settings, drives it through taps,
 * passing time and direct calls, then compares scene objects, views and counters. The "behaviour"
 * setting decides how the ad library answers, and changing it in a running game moves that game
 * from one case to the next. The layout and full-screen tests repeat everything for several
 * screens, with a new game for each.
 */
#include "game/ads/AdGame.h"

#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/screens/BubbleBannerAdController.h"
#include "platform/ui/ScreenPoints.h"
#include "support/AdParams.h"
#include "support/OpenedAddresses.h"
#include "support/ShownParts.h"
#include "support/WatchableScene.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

// The two tablets are the same screen turned by a quarter. Only the phone sets insets, so only
// there do the screen's edge and the usable area differ.
const std::pair<const char*, Screen::Facts> adDevices[] = {
    {"phone", {.width = 360, .height = 760, .dotsPerInch = 140, .insetTop = 24, .insetBottom = 16}},
    {"tablet", {.width = 512, .height = 682, .dotsPerInch = 88, .isTablet = true}},
    {"sideways", {.width = 682, .height = 512, .dotsPerInch = 88, .isTablet = true}},
};

// Goes through whatever sees the object's own canvas, so rectangles of objects on different
// canvases can be compared. Here y grows upwards from the bottom edge.
Rect PixelsOf(const SceneObject& object)
{
    return ScreenRectOf(*object.GetRectTransform(), *Canvas::Of(object)->SeenBy());
}

TEST(GameplayBanner, ShowsTheHouseBannerUntilTheLibraryHasOne)
{
    for (const auto& [name, facts] : adDevices) {
        SCOPED_TRACE(name);
        AdGame<WatchableScene> game({{"banners", true}, {"behaviour", "fails"}}, 1,
                                    std::string("banner ") + name, facts);
        const SceneObject& area = game.screen().BannerAdController()->Object();
        game.Do("house banner", [] {});
        const Rect room = PixelsOf(ShownPart(area, "BannerSpace"));
        // The space for the banner begins above the bottom inset, while the strip behind it
        // reaches the very edge: 16 against 0 on the phone.
        EXPECT_NEAR(room.y, facts.insetBottom, 1);
        EXPECT_LE(room.Max().y, PixelsOf(game.footer().FooterContainer()->Object()).y + 1);
        EXPECT_NEAR(PixelsOf(ShownPart(area, "Strip")).y, 0, 1);

        OpenedAddresses opened;
        int clicks = 0;
        game.ads().onLogBannerClicked += [&](const auto&) { ++clicks; };
        // Taken before the taps, to show that a tap on the banner does not also fire a shot at the
        // board.
        const int shots = game.session().CurrentNumOfBullets();
        game.Tap(MiddleOnScreen(ShownPart(area, "HouseBanner")));
        EXPECT_THAT(opened.Take(), testing::IsEmpty()) << "it came under the finger";
        // A tap in the first moment after the banner appears was probably meant for the game, so
        // it is ignored. After a second the same tap counts.
        game.Seconds(1);
        game.Tap(MiddleOnScreen(ShownPart(area, "HouseBanner")));
        EXPECT_THAT(opened.Take(), testing::ElementsAre(testing::StartsWith("market:")));
        EXPECT_EQ(clicks, 1);
        EXPECT_EQ(game.session().CurrentNumOfBullets(), shots);

        game.Set("behaviour", "works");
        game.Do("library's banner", [&] { game.ui().TryToShowGameplayScreenBannerAd(); }, 0.1f);
        EXPECT_FALSE(FindShown(area, "HouseBanner"));
        ASSERT_TRUE(game.Root("StandInBanner"));
        // The library's banner must fill the same space that the house banner had, or the layout
        // would jump when one replaces the other.
        const Rect banner = PixelsOf(ShownPart(*game.Root("StandInBanner"), "Strip"));
        EXPECT_NEAR(banner.y, room.y, 1);
        EXPECT_NEAR(banner.height, room.height, 1);

        game.Do("popup", [&] { game.ui().ShowNoSkippingAdMessage(); });
        EXPECT_FALSE(game.Root("StandInBanner"));
    }
}

TEST(GameplayBanner, LetsNoMenuOpenWhenItsLeavingEndsTheLastShot)
{
    for (const char* button : {"Settings", "Goals"}) {
        SCOPED_TRACE(button);
        AdGame game({{"banners", true}}, 1);
        // Adds a negative number to leave exactly one shot: with 30 shots it adds -29.
        game.session().ContinueGameWithMoreBullets(1 - game.session().CurrentNumOfBullets());
        game.Tap(game.Towards(-80));
        ASSERT_FALSE(game.session().HasAmmo());
        // The last shot is already fired and no ammunition is left, so this tap must not put a
        // menu beside the popup for the lost level. Exactly one view may be up.
        game.Tap(MiddleOnScreen(ShownPart(game.ui().GameScreenHeader()->Object(), button)));
        ASSERT_EQ(game.ui().DisplayedViews().size(), 1u);
        EXPECT_EQ(TopView().Name(), "Failed");
    }
}

TEST(GameplayBanner, StaysAwayFromDevicesWithLittleMemory)
{
    // The limit counts as enough memory. With no threshold given it is 4 * 1024 = 4096 megabytes,
    // and "2.5" makes it 2.5 * 1024 = 2560. The unreadable "little" does not let a device with
    // 3000 through.
    const struct {
        int megabytes;
        const char* threshold;
        bool showsBanner;
    } examples[] = {{4096, "", true},
                    {4095, "", false},
                    {2560, "2.5", true},
                    {2559, "2.5", false},
                    {3000, "little", false}};
    AdGame game({{"banners", true}}, 0);
    for (const auto& example : examples) {
        // Lives for one round only, while the game stays the same, so the height has to follow the
        // parameters and the memory of the moment.
        const GivenAdParams adParams({{"LowMemoryFeatureThreshold", example.threshold}});
        game.device->memoryMegabytes = example.megabytes;
        EXPECT_EQ(game.ui().GetCurrentBannerAdHeight(), example.showsBanner ? 50 : 0) << example.megabytes;
    }
}

TEST(FullScreenAds, CoverTheGameAndCountDown)
{
    for (const auto& [name, facts] : adDevices) {
        SCOPED_TRACE(name);
        AdGame<WatchableScene> game({{"interstitials", true}, {"behaviour", "hangs"}}, 0,
                                    std::string("ad ") + name, facts);
        game.Do("loading", [&] { game.session().DealGame(4); });
        EXPECT_TRUE(game.Root("AdLoading"));
        // The library never answers here, so the game itself has to give up waiting and let the
        // player shoot within the limit.
        game.Until([&] { return game.session().CanShoot(); }, 15);

        game.Set("behaviour", "works");
        bool isRewarded = false;
        game.Do(
            "video",
            [&] { game.session().DisplayRewardedVideoAd({}, [&](bool answer) { isRewarded = answer; }); },
            1.5f);
        ASSERT_TRUE(game.Root("StandInPanel"));
        EXPECT_EQ(ShownText(*game.Root("StandInPanel"), "Countdown"), "2");
        // The answer arrives through the callback. Once it is there, neither the video nor the
        // loading cover may still hide the game.
        game.Until([&] { return isRewarded; });
        EXPECT_FALSE(game.Root("StandInPanel") || game.Root("AdLoading"));
    }
}

} // namespace
} // namespace vorpex
