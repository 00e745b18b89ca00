/*
 * Translates the calls of AdControl into those of two platform services: AdService for ads,
 * settings and facts, and AdParameterService for the ad params. It keeps no state of its own; both
 * services are looked up anew on each use. Reports do not pass through here, since the constructor
 * gives the listener directly to AdService when it starts the library. That makes construction the
 * first step before any other call.
 */
#pragma once

#include "platform/services/Services.h"
#include "services/ads/sdk/IAdControl2Client.h"

namespace vorpex
{

/// Drives the platform's AdService, which reports straight to the listener.
class AndroidAdControl2Client : public IAdControl2Client
{
public:
    // Starts the library at once, so making a second client starts it again with the new setup and
    // the new listener. The client itself keeps neither of the two.
    AndroidAdControl2Client(IAdControl2Listener& listener, const AdService::Setup& setup)
    {
        Ads().Start(setup, listener);
    }

    bool displayAd(const std::string& placement) override
    {
        // Only the placement is named; the other fields of the request keep their defaults. The
        // methods below differ in which fields they fill.
        return Ads().ShowInterstitial({.placement = placement});
    }
    bool displayAdTime(int secs, const std::string& placement) override
    {
        // The seconds are one more condition in the same kind of request as displayAd makes, not a
        // delay before the ad.
        return Ads().ShowInterstitial({.placement = placement, .minimumSeconds = secs});
    }
    // There is one kind of interstitial call on this platform, so both names lead to it.
    bool displayAd2(const std::string& placement) override { return displayAd(placement); }
    bool displayAdFromSource(const std::string& source) override
    {
        // Names the source and leaves the placement at its default.
        return Ads().ShowInterstitial({.source = source});
    }
    bool displayRewardedAd(const std::string& placement) override
    {
        return Ads().ShowRewarded({.placement = placement});
    }
    bool displayRewardedAdWithTierName(const std::string& tierName, const std::string& placement) override
    {
        // The parameters arrive with the tier first, but the fields are named, so their order does
        // not matter here.
        return Ads().ShowRewarded({.placement = placement, .tier = tierName});
    }
    // Uses a call of its own in the service and takes neither placement nor tier.
    bool displayInternalRewardedAd() override { return Ads().ShowBuiltInRewarded(); }
    bool displayOfferwall() override { return Ads().ShowOfferwall(); }

    void activateRewardedAd(const std::string& tierName) override { Ads().ActivateRewardTier(tierName); }
    bool requestAdFromSource(const std::string& source) override { return Ads().RequestFromSource(source); }
    bool isInterstitialReady() override { return Ads().IsInterstitialReady(); }
    bool isTimeForAd() override { return Ads().IsTimeForInterstitial(); }
    // The empty argument names no tier.
    bool isRewardedAdAvailable() override { return Ads().IsRewardedReady({}); }
    bool isRewardedAdAvailableWithTierName(const std::string& tierName) override
    {
        // An empty tierName asks the same as isRewardedAdAvailable.
        return Ads().IsRewardedReady(tierName);
    }
    bool isOfferwallAvailable() override { return Ads().IsOfferwallReady(); }
    bool isAdDisplaying() override { return Ads().IsShowing(); }

    void showBanner(VQBannerAdPosition position, const std::string& placement) override
    {
        Ads().ShowBanner(position, placement);
    }
    void showBanner(int x, int y, const std::string& placement) override
    {
        // The service has a separate call for coordinates, as opposed to a named position.
        Ads().ShowBannerAt(x, y, placement);
    }
    void clearBanner() override { Ads().HideBanner(); }
    // The service counts in seconds, and the interval is passed on without conversion.
    void setBannerRefreshTime(int interval) override { Ads().SetBannerRefreshSeconds(interval); }

    // Only asks for an ad; displayNativeAd fetches it once the state is Ready.
    void requestNativeAd(const std::string& placement) override { Ads().RequestNativeAd(placement); }
    // Also reports the display, and asks for a new ad after a failure, so it is more than a plain
    // read.
    std::optional<NativeAd> displayNativeAd() override;
    // This and the two reports below name no ad. The Displayed event is missing here because
    // displayNativeAd sends it.
    void nativeDisplayAdFinished() override { Ads().Report(AdService::NativeAdEvent::Finished); }
    void nativeAdClick() override { Ads().Report(AdService::NativeAdEvent::Clicked); }
    void nativeAdPrivacyClick() override { Ads().Report(AdService::NativeAdEvent::PrivacyClicked); }

    std::string getAdparamString(std::string_view key, std::string_view defaultValue) override
    {
        // The ad params come from a service of their own, so Services needs adParameters as well
        // as ads.
        return Params().Text(key, defaultValue);
    }
    int getAdparamInt(std::string_view key, int defaultValue) override
    {
        return Params().Int(key, defaultValue);
    }
    bool getAdparamBool(std::string_view key, bool defaultValue) override
    {
        return Params().Bool(key, defaultValue);
    }
    std::string getAdparamArray(std::string_view key, std::string_view defaultValue) override
    {
        // The service gives the whole list as one text, which is passed on unsplit.
        return Params().ArrayText(key, defaultValue);
    }
    // Goes to the AdService as its listener timeout, not to the service that reads the params.
    void setAdParamsTimeout(int timeout) override { Ads().SetListenerTimeout(timeout); }

    void setSound(bool sound) override { Ads().SetSound(sound); }
    void hideVolumeControl(bool) override {} // this platform's ads have no such control
    void setLogging(bool log) override { Ads().SetLogging(log); }
    void allowDemographicAds() override { Ads().AllowDemographicAds(); }
    void revokeConsent() override { Ads().RevokeConsent(); }
    // Opting out and in are one switch, with true for out.
    void optOutCCPA() override { Ads().SetSaleOptOut(true); }
    void optInCCPA() override { Ads().SetSaleOptOut(false); }

    // The texts from here on are facts that the service looks up by name; each call asks again,
    // and nothing is cached here.
    std::string getVersion() override { return Ads().Get(AdService::Fact::Version); }
    std::string getRewardTierNames() override { return Ads().Get(AdService::Fact::RewardTiers); }
    std::string getLastDisplayAdNetworkName() override
    {
        return Ads().Get(AdService::Fact::LastInterstitialNetwork);
    }
    std::string getLastRewardedAdNetworkName() override
    {
        return Ads().Get(AdService::Fact::LastRewardedNetwork);
    }
    std::string getLastRewardedAdSourceName() override
    {
        return Ads().Get(AdService::Fact::LastRewardedSource);
    }
    std::string getLastAdNets() override { return Ads().Get(AdService::Fact::LastNetworks); }
    std::string getCachedAdInfo() override { return Ads().Get(AdService::Fact::CachedAds); }
    std::string getGender() override { return Ads().Get(AdService::Fact::PlayerGender); }
    std::string getAgeRange() override { return Ads().Get(AdService::Fact::PlayerAgeRange); }
    std::string getSourceNames() override { return Ads().Get(AdService::Fact::SourceNames); }
    std::string getAdSourceInfo(const std::string& source) override { return Ads().DescribeSource(source); }
    // The fact is a text and gets wrapped, so the optional is never without a value here; with no
    // error to tell, it is the text that has to show it.
    std::optional<std::string> getAdControlError() override { return Ads().Get(AdService::Fact::LastError); }
    bool getLastRewardedAdClicked() override { return Ads().WasLastRewardedClicked(); }
    int getTotalAdsDisplayed() override { return Ads().GetTotals().displayed; }
    // Displays and revenue come from the same Totals, so both handle an unknown ad type alike.
    int getTotalAdsDisplayedByType(int adType) override { return TotalsOf(adType).displayed; }
    double getTotalAdsRevenue() override { return Ads().GetTotals().revenue; }
    double getTotalAdsRevenueByType(int adType) override { return TotalsOf(adType).revenue; }

private:
    // This and Params dereference the service without a check: it must be set in Services before
    // the client is made, and stay there while the client is in use.
    static AdService& Ads() { return *Services::Current().ads; }
    static AdParameterService& Params() { return *Services::Current().adParameters; }
    /// Zeros for a number that is no ad type.
    static AdService::Totals TotalsOf(int adType);
};

} // namespace vorpex
