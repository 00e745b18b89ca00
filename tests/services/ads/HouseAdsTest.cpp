/*
 * Checks the JSON text made from the house video ads and the room that a banner leaves behind when
 * it is hidden.
 */
#include "services/ads/AdStage.h"

#include "platform/ui/layout/LayoutElement.h"
#include "services/ads/house/KESInternalAdsConfigs.h"
#include "services/ads/views/KESBannerAd.h"

namespace vorpex
{
namespace
{

TEST(HouseAds, AreListedAsValidJsonWhereverEntriesAreEmpty)
{
    const auto video = std::make_shared<KESInternalRewardedVideoAd>();
    video->creative = "a.mp4";
    video->clickurl = "say \"go\"";
    const KESInternalVideoAdsConfig full{"App", video, "k", "i"};
    const std::string entry = R"({"creative":"a.mp4","clickurl":"say \"go\"","kochavaurl":"k","impurl":"i"})";
    // Empty entries must leave no comma behind: in the last row four entries give two objects with
    // one comma between them. A list without entries gives an empty text, not an empty array.
    const std::pair<std::vector<KESInternalVideoAdsConfig>, std::string> examples[] = {
        {{}, ""},
        {{full, {}}, "{ \"videos\":[" + entry + "] }"},
        {{{}, full, {}, full}, "{ \"videos\":[" + entry + ", " + entry + "] }"},
    };
    for (const auto& [videos, text] : examples) {
        KESInternalAdsConfigs configs;
        configs.videoAds = videos;
        EXPECT_EQ(configs.ToVideoAdsJSONString(), text);
    }
}

TEST(BannerSpace, KeepsItsHeightUntilItIsReset)
{
    AdStage stage({.width = 1024, .height = 1800, .dotsPerInch = 320}); // two units to a pixel
    SceneObject& space = stage.Make(R"({ "template": "ads/BannerSpace" })");
    KESBannerAd& banner = *space.GetComponent<KESBannerAd>();
    const LayoutElement& room = *space.GetComponent<LayoutElement>();
    banner.ShowEmptyBannerSpace();
    EXPECT_FALSE(space.FindChild("HouseBanner")->IsSwitchedOn());
    // Hiding alone keeps the 200 units of height, so the layout doesn't jump; only true gives the
    // space back.
    banner.Hide(false);
    EXPECT_EQ(room.MinHeight(), 200);
    banner.Hide(true);
    EXPECT_EQ(room.MinHeight(), 0);
}

} // namespace
} // namespace vorpex
