// The one door to the maker's advertising library.
#pragma once

#include "core/containers/CallbackList.h"
#include "services/ads/sdk/AdEventArgs.h"
#include "services/ads/sdk/IAdControl2Client.h"

#include <memory>

namespace vorpex
{

// Only Android gets a working client. None and iOS both end in the InactiveClient, so choosing iOS
// shows no ads and raises none of the library's callbacks.
enum class AdControlPlatforms { None, Android, iOS };

/// All objects share one client, that of the one made last; only that one hears the library.
class AdControl : public Referable, public IAdControl2Listener
{
public:
    // getVersion puts this behind the library's own version: a library that answers 1.5 gives
    // 1.5-Engine2.7.8.843. The inactive client has an empty version, which leaves
    // -Engine2.7.8.843.
    static constexpr const char* CLIENT_VERSION = "2.7.8.843";

    // On Android this starts the library with the new object as its listener before it returns,
    // while callbacks can be added only afterwards. Add them right away, because a report that
    // comes in between finds the lists empty.
    AdControl(const std::string& paramsName, AdControlPlatforms platform, bool test, bool consent, bool gdpr);
    // Leaves test mode off. Mind the flags, which are all bools: the third argument is consent
    // here, but test in the longer form.
    AdControl(const std::string& paramsName, AdControlPlatforms platform, bool consent, bool gdpr)
        : AdControl(paramsName, platform, false, consent, gdpr)
    {
    }

    // Raised on the library's threads: hand the work to the KESThreadManager.
    CallbackList<> adDismissed;
    CallbackList<> firstInterstitialLoaded;
    // Also carries failures: check that errCode is 0 before handing out a reward.
    CallbackList<const AdRewardEventArgs&> adRewarded;
    CallbackList<> adBannerReady;
    // Not raised by the InactiveClient, so a game that waits for it on another platform needs a
    // different way to go on.
    CallbackList<> adParamsReady;
    CallbackList<> adDisplayTimeout;
    CallbackList<const AdCrashDataEventArgs&> adCrashData;
    // The json is passed on as the text the library gave; it is not parsed here.
    CallbackList<const AdDataEventArgs&> logAdData;
    CallbackList<const EventEventArgs&> logEvent;
    CallbackList<const AdClickEventArgs&> adClick;
    CallbackList<> requestError;
    CallbackList<> requestSuccess;
    CallbackList<const OfferwallCreditsEventArgs&> offerwallCredits;
    CallbackList<const VQIDRecievedEventArgs&> onVQIDReceived;

    // Full-screen ads. True: one has started to show.
    bool displayAd(const std::string& placement = {}) { return adc->displayAd(placement); }
    // On Android, secs is handed over as the request's minimumSeconds.
    bool displayAdTime(int secs, const std::string& placement = {})
    {
        return adc->displayAdTime(secs, placement);
    }
    // On Android this does the same as displayAd.
    bool displayAd2(const std::string& placement = {}) { return adc->displayAd2(placement); }
    bool displayAdFromSource(const std::string& source) { return adc->displayAdFromSource(source); }
    bool displayRewardedAd(const std::string& placement = {}) { return adc->displayRewardedAd(placement); }
    // The tier comes first here, while the only text of displayRewardedAd is a placement. Both are
    // strings, so the compiler does not notice when they are swapped.
    bool displayRewardedAdWithTierName(const std::string& tierName, const std::string& placement = {})
    {
        return adc->displayRewardedAdWithTierName(tierName, placement);
    }
    bool displayInternalRewardedAd() { return adc->displayInternalRewardedAd(); }
    bool displayOfferwall() { return adc->displayOfferwall(); }

    // Loading ads, and what is ready.
    void activateRewardedAd(const std::string& tierName = {}) { adc->activateRewardedAd(tierName); }
    bool requestAdFromSource(const std::string& source) { return adc->requestAdFromSource(source); }
    // This and isTimeForAd are separate questions to the library. displayAd asks neither of them
    // here, so its own answer is what tells whether an ad has started.
    bool isInterstitialReady() { return adc->isInterstitialReady(); }
    bool isTimeForAd() { return adc->isTimeForAd(); }
    // Asks without naming a tier; for a video of one tier use the method below.
    bool isRewardedAdAvailable() { return adc->isRewardedAdAvailable(); }
    bool isRewardedAdAvailableWithTierName(const std::string& tierName)
    {
        return adc->isRewardedAdAvailableWithTierName(tierName);
    }
    bool isOfferwallAvailable() { return adc->isOfferwallAvailable(); }
    bool isAdDisplaying() { return adc->isAdDisplaying(); }

    // Banners.
    void showBanner(VQBannerAdPosition position, const std::string& placement = {})
    {
        adc->showBanner(position, placement);
    }
    // The overload with two numbers puts the banner at a point rather than at a named position.
    void showBanner(int x, int y, const std::string& placement = {}) { adc->showBanner(x, y, placement); }
    void clearBanner() { adc->clearBanner(); }
    // The interval counts in seconds on Android.
    void setBannerRefreshTime(int interval) { adc->setBannerRefreshTime(interval); }

    // Native ads.
    void requestNativeAd(const std::string& placement = {}) { adc->requestNativeAd(placement); }
    // Nothing while no ad is ready, so it can be asked again later. Take an ad only when it is
    // about to be drawn: on Android a successful call already reports it as displayed.
    std::optional<NativeAd> displayNativeAd() { return adc->displayNativeAd(); }
    // The ad given here and in the two methods below is not looked at, and the client is told only
    // what happened. With two ads in hand, the library could not tell from these calls which one
    // is meant.
    void nativeDisplayFinished(const NativeAd&) { adc->nativeDisplayAdFinished(); }
    void nativeAdClick(const NativeAd&) { adc->nativeAdClick(); }
    void nativeAdPrivacyClick(const NativeAd&) { adc->nativeAdPrivacyClick(); }

    // Ad params.
    std::string getAdparamString(std::string_view key, std::string_view defaultValue)
    {
        return adc->getAdparamString(key, defaultValue);
    }
    int getAdparamInt(std::string_view key, int defaultValue)
    {
        return adc->getAdparamInt(key, defaultValue);
    }
    bool getAdparamBool(std::string_view key, bool defaultValue)
    {
        return adc->getAdparamBool(key, defaultValue);
    }
    // Unlike KESAdParamsProvider's GetArray, this gives the list as one text, and the default is a
    // text too. Splitting it is left to the caller.
    std::string getAdparamArray(std::string_view key, std::string_view defaultValue)
    {
        return adc->getAdparamArray(key, defaultValue);
    }
    void setAdParamsTimeout(int timeout) { adc->setAdParamsTimeout(timeout); }

    // Settings and privacy.
    void setSound(bool sound) { adc->setSound(sound); }
    void hideVolumeControl(bool hide) { adc->hideVolumeControl(hide); }
    // Does nothing before the first AdControl is made, and the wish is not remembered; call it
    // again after that.
    static void setLogging(bool log);
    void allowDemographicAds() { adc->allowDemographicAds(); }
    void revokeConsent() { adc->revokeConsent(); }
    // On Android this and optInCCPA set and clear the same switch, so the last call counts.
    // revokeConsent is a call of its own and does not touch that switch here.
    void optOutCCPA() { adc->optOutCCPA(); }
    void optInCCPA() { adc->optInCCPA(); }

    // Facts for analytics and the support team. Ad types count as in AdService::AdType.
    std::string getVersion() { return adc->getVersion() + "-Engine" + CLIENT_VERSION; }
    std::string getRewardTierNames() { return adc->getRewardTierNames(); }
    std::string getLastDisplayAdNetworkName() { return adc->getLastDisplayAdNetworkName(); }
    std::string getLastRewardedAdNetworkName() { return adc->getLastRewardedAdNetworkName(); }
    std::string getLastRewardedAdSourceName() { return adc->getLastRewardedAdSourceName(); }
    std::string getLastAdNets() { return adc->getLastAdNets(); }
    std::string getCachedAdInfo() { return adc->getCachedAdInfo(); }
    std::string getGender() { return adc->getGender(); }
    std::string getAgeRange() { return adc->getAgeRange(); }
    std::string getSourceNames() { return adc->getSourceNames(); }
    std::string getAdSourceInfo(const std::string& source) { return adc->getAdSourceInfo(source); }
    // On Android the optional holds a text even when that text is empty, while the InactiveClient
    // gives no value at all. Test both before treating the answer as an error.
    std::optional<std::string> getAdControlError() { return adc->getAdControlError(); }
    bool getLastRewardedAdClicked() { return adc->getLastRewardedAdClicked(); }
    int getTotalAdsDisplayed() { return adc->getTotalAdsDisplayed(); }
    // The number is cast to AdService::AdType on Android; one that is no ad type counts as 0
    // displayed ads.
    int getTotalAdsDisplayedByType(int adType) { return adc->getTotalAdsDisplayedByType(adType); }
    double getTotalAdsRevenue() { return adc->getTotalAdsRevenue(); }
    double getTotalAdsRevenueByType(int adType) { return adc->getTotalAdsRevenueByType(adType); }
    /// The player's id in all games of the maker; empty until the library knows it. Needs no AdControl.
    static std::string getVQXGlobalID();

    // The permission to track is asked for on other platforms only.
    static inline CallbackList<> trackingPopupComplete;
    // Empty like its neighbours, so that shared game code can call them without asking for the
    // platform.
    static void registerForAdNetworkAttribution() {}
    static void updateConversionValue(int /*val*/) {}
    // A fixed answer, the same before and after showTrackingPopup.
    static int getTrackingAuthorizationStatus() { return 3; }
    // Does not raise trackingPopupComplete. Code that waits for the popup goes on only when
    // fireTrackingPopupComplete is called.
    static void showTrackingPopup() {}
    // Runs the callbacks on the caller's thread. The list is static, so subscribers stay on it
    // when an AdControl goes away.
    static void fireTrackingPopupComplete() { trackingPopupComplete(); }

    // The library's reports.
    void FireAdDismissed() override { adDismissed(); }
    // Like the other Fire methods, runs the subscribers before it returns to the library, on the
    // thread that made the report.
    void FireFirstInterstitialLoaded() override { firstInterstitialLoaded(); }
    // The code is passed on unchecked, whether it means a reward or not.
    void FireAdRewarded(int errCode) override { adRewarded({errCode}); }
    void FireAdBannerReady() override { adBannerReady(); }
    void FireAdParamsReady() override { adParamsReady(); }
    void FireAdDisplayTimeout() override { adDisplayTimeout(); }
    void FireAdCrashData(const std::string& value, const std::string& key) override
    {
        // The value comes before the key, in the parameters as in AdCrashDataEventArgs; both are
        // strings, so a swap would still compile.
        adCrashData({value, key});
    }
    void FireLogAdData(const std::string& json) override { logAdData({json}); }
    void FireLogEvent(const std::string& eventName, const std::string& json) override
    {
        logEvent({eventName, json});
    }
    void FireAdClick(const std::string& adSource, const std::string& adNet,
                     const std::string& placement) override
    {
        // Filled by position: the order must stay that of the members of AdClickEventArgs.
        adClick({adSource, adNet, placement});
    }
    void FireRequestError() override { requestError(); }
    void FireRequestSuccess() override { requestSuccess(); }
    void FireOfferwallCredits(int credits, int totalCredits) override
    {
        // Both numbers are passed on as reported; nothing is added up here.
        offerwallCredits({credits, totalCredits});
    }
    void FireOnVQIDReceived(const std::string& vqid) override { onVQIDReceived({vqid}); }

private:
    // Owned by the class, not by an object: it outlives the AdControl that made it and is replaced
    // by the next one. The other methods use it unchecked because they need an object, whose
    // constructor has filled it.
    static inline std::unique_ptr<IAdControl2Client> adc;
};

} // namespace vorpex
