/*
 * Holds the two parts of the Android client that need more than one forwarding call: taking a
 * native ad, and reading totals by the number of an ad type.
 */
#include "services/ads/sdk/AndroidAdControl2Client.h"

namespace vorpex
{

std::optional<NativeAd> AndroidAdControl2Client::displayNativeAd()
{
    const AdService::NativeAdState state = Ads().GetNativeAdState();
    // After a failure a new request without a placement goes out, but this call still ends with
    // nothing; a later one can get the ad.
    if (state == AdService::NativeAdState::Failed)
        Ads().RequestNativeAd({});
    if (state != AdService::NativeAdState::Ready)
        return std::nullopt;
    NativeAd ad = Ads().GetNativeAd();
    // Reported only once the ad is in hand, so empty answers do not count as displays.
    Ads().Report(AdService::NativeAdEvent::Displayed);
    return ad;
}

AdService::Totals AndroidAdControl2Client::TotalsOf(int adType)
{
    const auto type = static_cast<AdService::AdType>(adType);
    // The cast accepts any number, so it is checked before the service is asked.
    return IsDefined(type) ? Ads().GetTotals(type) : AdService::Totals();
}

} // namespace vorpex
