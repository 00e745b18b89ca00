/*
 * Reads and checks the values that promotions share, and carries out what can be done with them.
 * ReadCommonValues sends each value through one of the readers, which turn what they can't use
 * into an empty string, so a missing value and a bad one look alike afterwards. For the picture,
 * CacheImage has to run before LoadImageTexture, since it sets the path that is loaded.
 */
#include "framework/promotion/PromotedApp.h"

#include "core/assets/KESFileAssetLoader.h"
#include "core/device/KESUtilDevice.h"
#include "platform/base/Text.h"
#include "platform/services/OpenAddress.h"
#include "services/web/KESWebImageCache.h"

#include <algorithm>

namespace vorpex
{
namespace
{

constexpr const char* SK_AD_NETWORK_KEYS[] = {
    "skVersion",
    "skAdNetworkIdentifier",
    "skAdNetworkCampaignId",
    "skiTunesItemIdentifier",
    "skAdNetworkNonce",
    "skAdNetworkSourceAppIdentifier",
    "skAdNetworkTimestamp",
    "skAdNetworkAttributionSignature",
};

std::string AddressWithScheme(const Json& value, std::initializer_list<std::string_view> schemes)
{
    const std::string address(Trim(value.TextOr("")));
    const auto isItsScheme = [&address](std::string_view scheme) {
        return EqualsIgnoringCase(address.substr(0, scheme.size()), scheme);
    };
    return std::ranges::any_of(schemes, isItsScheme) ? address : "";
}

} // namespace

std::string PromotedApp::TextIn(const Json& value)
{
    return value.AsInteger() ? value.Write() : value.TextOr("");
}

std::string PromotedApp::WebAddressIn(const Json& value)
{
    return AddressWithScheme(value, {"http://", "https://"});
}

std::string PromotedApp::WebOrStoreAddressIn(const Json& value)
{
    return AddressWithScheme(value, {"http://", "https://", "market://"});
}

bool PromotedApp::ReadCommonValues(const Json& entry)
{
    titleText = TextIn(entry["titleText"]);
    analyticsAppName = TextIn(entry["analyticsAppName"]);
    imageUrl = WebAddressIn(entry["imageUrl"]);
    androidStoreUrl = WebOrStoreAddressIn(entry["androidStoreUrl"]);
    kochavaAttribution = WebAddressIn(entry["kochavaAttribution"]);
    vqxImpressionUrl = WebAddressIn(entry["vqxImpressionTracker"]);
    vqxClickUrl = WebAddressIn(entry["vqxClickTracker"]);
    // An absent key is stored as an empty string, which skAdNetworkParamsJson then finds; one such
    // value empties its whole result.
    for (const char* key : SK_AD_NETWORK_KEYS)
        skAdNetworkParams[key] = TextIn(entry[key]);
    // Trackers, the analytics name and the skAdNetwork parameters may be missing without failing
    // the entry.
    return !titleText.empty() && !imageUrl.empty() && !androidStoreUrl.empty() && !kochavaAttribution.empty();
}

std::string PromotedApp::skAdNetworkParamsJson() const
{
    const auto isMissing = [](const JsonObject::Member& member) { return TextIn(member.second).empty(); };
    return std::ranges::any_of(skAdNetworkParams, isMissing) ? "" : Json(skAdNetworkParams).Write();
}

bool PromotedApp::IsInstalled() const
{
    return !androidBundleId.empty() && KESUtil::ApplicationInstalled(androidBundleId);
}

void PromotedApp::NavigateToStorePage() const
{
    OpenAddress(androidStoreUrl);
}

void PromotedApp::CacheImage(KESWebImageCache& cache)
{
    cache.CacheImage(imageUrl);
    imageCacheFilepath = cache.GetFilepathForUrl(imageUrl);
}

std::shared_ptr<KESFileLoadAsset> PromotedApp::LoadImageTexture(KESWebImageCache& cache) const
{
    auto image = KESFileAssetLoader::LoadTexture(imageCacheFilepath);
    // The handle is returned even without a texture, so callers have to check asset().
    if (!image->asset())
        cache.ForgetImage(imageUrl);
    return image;
}

} // namespace vorpex
