/*
 * Assembles the JSON objects that describe an ad to analytics. Both builders start from an empty
 * object, add network facts from KESAdManager if there is one, and finish in
 * WithTypeAndConnection, which adds the ad type and the connection. Without a manager, those two
 * entries are all that remains.
 */
#include "services/ads/KESAdAnalyticEvents.h"

#include "platform/device/DeviceFacts.h"
#include "services/ads/KESAdManager.h"

namespace vorpex::KESAdAnalyticEvents
{
namespace
{

constexpr const char* LAST_INTERSTITIAL_AD_NETWORK = "last_display_network";
constexpr const char* LAST_REWARDED_AD_NETWORK = "LastRewardedAdNetworkName";
constexpr const char* LAST_REWARDED_AD_SOURCE = "LastRewardedAdSourceName";
constexpr const char* AD_NETWORK = "AdNet";
constexpr const char* AD_SOURCE = "AdSource";
constexpr const char* AD_TYPE = "display_type";
constexpr const char* CONNECTION_TYPE = "connectionType";

// An unknown network becomes a JSON null, so its key stays in the object.
Json LastInterstitialNetwork(const KESAdManager& ads)
{
    const auto name = ads.GetLastDisplayAdNetworkName();
    return name ? Json(*name) : Json();
}

JsonObject WithTypeAndConnection(JsonObject data, AdService::AdType type)
{
    data[AD_TYPE] = NameOf(type);
    data[CONNECTION_TYPE] = GetConnectionType();
    return data;
}

} // namespace

std::string GetConnectionType()
{
    return IsNetworkReachable() ? "wireless" : "notreachable";
}

// Types other than rewarded and interstitial get no network entry, even when the manager exists.
JsonObject GetAdMetaData(AdService::AdType adType)
{
    const Ref<KESAdManager> ads = KESAdManager::instance;
    JsonObject data;
    if (ads && adType == AdService::AdType::Rewarded)
        data = {{AD_NETWORK, ads->currentRewardedAdNetwork()}, {AD_SOURCE, ads->currentRewardedAdSource()}};
    else if (ads && adType == AdService::AdType::Interstitial)
        data[AD_NETWORK] = LastInterstitialNetwork(*ads);
    return WithTypeAndConnection(std::move(data), adType);
}

JsonObject GetLastAdMetaData(AdService::AdType adType)
{
    // The ad type affects only display_type here; the interstitial and rewarded facts go in
    // together whatever it is.
    JsonObject data;
    if (const Ref<KESAdManager> ads = KESAdManager::instance)
        data = {{LAST_INTERSTITIAL_AD_NETWORK, LastInterstitialNetwork(*ads)},
                {LAST_REWARDED_AD_NETWORK, ads->lastRewardedAdNetwork()},
                {LAST_REWARDED_AD_SOURCE, ads->lastRewardedAdSource()}};
    return WithTypeAndConnection(std::move(data), adType);
}

} // namespace vorpex::KESAdAnalyticEvents
