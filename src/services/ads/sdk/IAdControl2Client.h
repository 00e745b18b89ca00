/*
 * The contract between AdControl and the advertising library of a platform. Calls go down through
 * IAdControl2Client, while reports come back through the IAdControl2Listener that a client may be
 * given when it is made. AdControl owns one client at a time and picks it by platform, so a new
 * method here needs a body in both AndroidAdControl2Client and InactiveClient.
 */
#pragma once

#include "platform/services/AdService.h"

#include <optional>
#include <string>
#include <string_view>

namespace vorpex
{

using VQBannerAdPosition = AdService::BannerPosition;
using IAdControl2Listener = AdServiceListener;

/// The advertising library of one platform, behind AdControl. An empty placement or tier names none.
class IAdControl2Client
{
public:
    // Must be virtual: AdControl holds the client by this type and destroys it through it when
    // another takes its place.
    virtual ~IAdControl2Client() = default;

    // Full-screen ads. True: one has started to show.
    virtual bool displayAd(const std::string& placement) = 0;
    // AdControl passes secs through unchanged, so its meaning is up to the client.
    virtual bool displayAdTime(int secs, const std::string& placement) = 0;
    // A client may treat this as displayAd, as the Android one does.
    virtual bool displayAd2(const std::string& placement) = 0;
    // The source is a text of its own here, not a placement.
    virtual bool displayAdFromSource(const std::string& source) = 0;
    virtual bool displayRewardedAd(const std::string& placement) = 0;
    // The tier comes before the placement.
    virtual bool displayRewardedAdWithTierName(const std::string& tierName, const std::string& placement) = 0;
    virtual bool displayInternalRewardedAd() = 0;
    virtual bool displayOfferwall() = 0;

    // Loading ads, and what is ready.
    virtual void activateRewardedAd(const std::string& tierName) = 0;
    // Asks for an ad of one source; displayAdFromSource is the call that shows it.
    virtual bool requestAdFromSource(const std::string& source) = 0;
    virtual bool isInterstitialReady() = 0;
    virtual bool isTimeForAd() = 0;
    virtual bool isRewardedAdAvailable() = 0;
    virtual bool isRewardedAdAvailableWithTierName(const std::string& tierName) = 0;
    virtual bool isOfferwallAvailable() = 0;
    virtual bool isAdDisplaying() = 0;

    // Banners.
    virtual void showBanner(VQBannerAdPosition position, const std::string& placement) = 0;
    // Overloads the named position with a point.
    virtual void showBanner(int x, int y, const std::string& placement) = 0;
    virtual void clearBanner() = 0;
    virtual void setBannerRefreshTime(int interval) = 0;

    // Native ads.
    virtual void requestNativeAd(const std::string& placement) = 0;
    // Empty when no ad is ready. An ad handed out may already count as displayed, so callers
    // should show what they take.
    virtual std::optional<NativeAd> displayNativeAd() = 0;
    // This and the two click reports carry no ad, so a client can only relate them to the ad it
    // deals with at the time.
    virtual void nativeDisplayAdFinished() = 0;
    virtual void nativeAdClick() = 0;
    virtual void nativeAdPrivacyClick() = 0;

    // Ad params.
    virtual std::string getAdparamString(std::string_view key, std::string_view defaultValue) = 0;
    virtual int getAdparamInt(std::string_view key, int defaultValue) = 0;
    virtual bool getAdparamBool(std::string_view key, bool defaultValue) = 0;
    // The list as one text; a client without the key's value answers with the default text as it
    // is.
    virtual std::string getAdparamArray(std::string_view key, std::string_view defaultValue) = 0;
    virtual void setAdParamsTimeout(int timeout) = 0;

    // Settings and privacy.
    virtual void setSound(bool sound) = 0;
    // May do nothing where the ads have no such control.
    virtual void hideVolumeControl(bool hide) = 0;
    virtual void setLogging(bool log) = 0;
    virtual void allowDemographicAds() = 0;
    virtual void revokeConsent() = 0;
    virtual void optOutCCPA() = 0;
    virtual void optInCCPA() = 0;

    // Facts for analytics and the support team. Ad types count as in AdService::AdType.
    virtual std::string getVersion() = 0;
    virtual std::string getRewardTierNames() = 0;
    virtual std::string getLastDisplayAdNetworkName() = 0;
    virtual std::string getLastRewardedAdNetworkName() = 0;
    virtual std::string getLastRewardedAdSourceName() = 0;
    virtual std::string getLastAdNets() = 0;
    virtual std::string getCachedAdInfo() = 0;
    virtual std::string getGender() = 0;
    virtual std::string getAgeRange() = 0;
    virtual std::string getSourceNames() = 0;
    virtual std::string getAdSourceInfo(const std::string& source) = 0;
    // No value and an empty text can both occur, depending on the client.
    virtual std::optional<std::string> getAdControlError() = 0;
    virtual bool getLastRewardedAdClicked() = 0;
    virtual int getTotalAdsDisplayed() = 0;
    // A plain int, so a client has to cope with numbers that are no ad type.
    virtual int getTotalAdsDisplayedByType(int adType) = 0;
    virtual double getTotalAdsRevenue() = 0;
    virtual double getTotalAdsRevenueByType(int adType) = 0;
};

} // namespace vorpex
