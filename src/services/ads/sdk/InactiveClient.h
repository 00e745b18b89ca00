/*
 * Lets AdControl work the same way on every platform, without null checks around its client. Each
 * question gets an answer that leads the caller away from ads: false, zero, empty, or the caller's
 * own default. The client is not given the listener, so whatever normally follows a report has to
 * be started by the caller from the answer it gets.
 */
#pragma once

#include "services/ads/sdk/IAdControl2Client.h"

namespace vorpex
{

/// For platforms without an advertising library: has no ads, knows nothing, and never reports.
class InactiveClient : public IAdControl2Client
{
public:
    // False tells the caller to go on at once. Waiting for adDismissed instead would never end,
    // because no ad was started.
    bool displayAd(const std::string&) override { return false; }
    bool displayAdTime(int, const std::string&) override { return false; }
    bool displayAd2(const std::string&) override { return false; }
    bool displayAdFromSource(const std::string&) override { return false; }
    bool displayRewardedAd(const std::string&) override { return false; }
    bool displayRewardedAdWithTierName(const std::string&, const std::string&) override { return false; }
    // Even the library's built-in video is refused, so there is no rewarded ad to fall back on.
    bool displayInternalRewardedAd() override { return false; }
    bool displayOfferwall() override { return false; }

    // Accepts any tier, but isRewardedAdAvailableWithTierName stays false afterwards.
    void activateRewardedAd(const std::string&) override {}
    // False means the request was not taken, so there is nothing to wait for.
    bool requestAdFromSource(const std::string&) override { return false; }
    bool isInterstitialReady() override { return false; }
    // Stays false however long the game runs, so a loop that waits for it would not end.
    bool isTimeForAd() override { return false; }
    bool isRewardedAdAvailable() override { return false; }
    bool isRewardedAdAvailableWithTierName(const std::string&) override { return false; }
    bool isOfferwallAvailable() override { return false; }
    bool isAdDisplaying() override { return false; }

    void showBanner(VQBannerAdPosition, const std::string&) override {}
    void showBanner(int, int, const std::string&) override {}
    void clearBanner() override {}
    void setBannerRefreshTime(int) override {}

    void requestNativeAd(const std::string&) override {}
    // Empty also after requestNativeAd, so the reports below have no ad to speak of.
    std::optional<NativeAd> displayNativeAd() override { return {}; }
    void nativeDisplayAdFinished() override {}
    void nativeAdClick() override {}
    void nativeAdPrivacyClick() override {}

    std::string getAdparamString(std::string_view, std::string_view defaultValue) override
    {
        // The default is copied into a string of its own, so the result does not depend on how
        // long the caller's view lives.
        return std::string(defaultValue);
    }
    int getAdparamInt(std::string_view, int defaultValue) override { return defaultValue; }
    bool getAdparamBool(std::string_view, bool defaultValue) override { return defaultValue; }
    std::string getAdparamArray(std::string_view, std::string_view defaultValue) override
    {
        // The default goes back as the same text; it is not checked for being a list.
        return std::string(defaultValue);
    }
    // Has no effect, because no params are being waited for.
    void setAdParamsTimeout(int) override {}

    // Settings are dropped, not stored: a client that takes this one's place later has to be told
    // again.
    void setSound(bool) override {}
    void hideVolumeControl(bool) override {}
    void setLogging(bool) override {}
    void allowDemographicAds() override {}
    // Privacy choices are not kept here either; a caller that needs them later must store them
    // itself.
    void revokeConsent() override {}
    void optOutCCPA() override {}
    void optInCCPA() override {}

    // Empty, which leaves only the engine part in AdControl's getVersion.
    std::string getVersion() override { return {}; }
    std::string getRewardTierNames() override { return {}; }
    std::string getLastDisplayAdNetworkName() override { return {}; }
    std::string getLastRewardedAdNetworkName() override { return {}; }
    std::string getLastRewardedAdSourceName() override { return {}; }
    std::string getLastAdNets() override { return {}; }
    std::string getCachedAdInfo() override { return {}; }
    std::string getGender() override { return {}; }
    std::string getAgeRange() override { return {}; }
    std::string getSourceNames() override { return {}; }
    std::string getAdSourceInfo(const std::string&) override { return {}; }
    // No value, rather than an empty text: having no ads is not reported as an error.
    std::optional<std::string> getAdControlError() override { return {}; }
    bool getLastRewardedAdClicked() override { return false; }
    int getTotalAdsDisplayed() override { return 0; }
    // The type is ignored, so known and unknown numbers alike give 0, in line with the total
    // above.
    int getTotalAdsDisplayedByType(int) override { return 0; }
    double getTotalAdsRevenue() override { return 0; }
    double getTotalAdsRevenueByType(int) override { return 0; }
};

} // namespace vorpex
