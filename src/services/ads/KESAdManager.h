#pragma once

#include "core/containers/KESDynamicKeyValuePair.h"
#include "core/containers/KESEvent.h"
#include "core/managers/KESSingletonBehaviour.h"
#include "core/remote/KESAdParams.h"
#include "platform/base/DateTime.h"
#include "platform/services/AdService.h"
#include "services/ads/Forward.h"
#include "services/ads/sdk/AdEventArgs.h"

#include <optional>

namespace vorpex
{

class KESPlatformSchemeStrings;
class KESTimerBase;

/// The one owner of advertising: interstitials, rewarded videos, banners, and the source of the ad params.
/// The library reports on its own threads; all callbacks and events here come on the main thread.
class KESAdManager : public KESSingletonManagerBehaviour<KESAdManager>
{
public:
    using AdType = AdService::AdType;
    using BannerAdPosition = AdService::BannerPosition;
    static constexpr int BANNER_AD_HEIGHT_PHONE = 50; // in 160ths of an inch
    static constexpr int BANNER_AD_HEIGHT_TABLET = 90;
    static constexpr int AD_REWARDED_CODE = 0;
    static constexpr int AD_SKIPPED_CODE = 1;
    static constexpr const char* INTERNAL_RV_TIER = "InternalVideo";

    KESAdManager();
    ~KESAdManager() override;

    /// Works once, after the load. Without `doLoadAds` only the ad params are fetched.
    void InitializeAds(bool doLoadAds, std::shared_ptr<KESIAdManagerAppDelegate> appDelegate);
    bool AreAdsEnabled() const { return AreAdsEnabled(true); }
    virtual bool AreAdsEnabled(bool checkNullAdController) const;
    std::shared_ptr<KESIAdManagerAppDelegate> adManagerAppDelegate;

    // Interstitials.
    /// True when one has started. Either `onAdFinishedDisplaying` or `onNoAdShown` follows, perhaps
    /// inside this call; only an ad that a retry replaces never finishes.
    bool DisplayAd(const Listener<>& onAdShowStarted, const Listener<>& argOnAdFinishedDisplaying,
                   const Listener<>& onNoAdShown);
    /// The next request finishes at once, without an ad.
    void SetDontShowNextInterstitial() { dontShowNextInterstitialAd = true; }
    virtual bool ShouldShowNextInterstitial() const { return !dontShowNextInterstitialAd; }
    void IncrementNumberOfGamesSinceLastAd() { ++gamesSinceLastAd; }
    void OnAdImpressionMade() { onLogAdImpression.Trigger(); }

    // Rewarded videos.
    /// True when one has started. One of rewarded, skipped and no-ad follows, also when the library shows
    /// nothing and never answers; without a callback for the last two, a message box tells the player. If a
    /// reward arrives after all, rewarded follows no-ad. A request within a second of the one before is
    /// ignored: nothing follows.
    bool DisplayRewardedVideo(const Listener<>& onAdShowStarted, const Listener<>& argOnAdRewarded,
                              const Listener<>& onAdSkipped, const Listener<>& onNoAdShown,
                              std::shared_ptr<KESIAdEventParams> adEventParams);
    bool IsRewardedVideoRequestTooSoon() const;
    bool IsRewardedAdAvailable() const;
    /// Activates all tiers that the library offers. For when the ad params have arrived.
    void ActivateRewardedAds();
    void ActivateRewardedAdTier(const std::string& tier);
    void SetAdEventHandler(std::shared_ptr<KESIRewardedAdEventHandler> handler);
    static bool ShouldRewardUser(const AdRewardEventArgs& data) { return data.errCode == AD_REWARDED_CODE; }

    // The full-screen ad in progress.
    bool isShowingAd = false;         // a video until its result has come or is given up
    bool isRewardProcessing = false;  // it is a video whose result hasn't come yet
    bool isInternalAdShowing = false; // it is the library's built-in video
    AdType currentDisplayAdType = AdType::Interstitial;
    /// True once it has lasted so long that a new request may take its place.
    bool IsRetryAfterPriorIncompleteAd() const;
    bool ShouldIgnoreInputBelowAd() const { return isShowingAd && !IsRetryAfterPriorIncompleteAd(); }
    /// Call it when a touch or Back reaches the game, which a real ad on the screen would have prevented.
    /// Ends a display that has lasted longer than the loading screen may, but not the wait for a video's
    /// result.
    void CheckCancelAdShowing();
    void OnTouchCheckCancelAdShowing() { CheckCancelAdShowing(); }
    /// Ends it, unless a video's result is still to come.
    virtual void OnAdNoLongerShowing();

    // Banners.
    /// Does nothing without a network.
    void ShowBannerAd(BannerAdPosition position);
    void DismissBannerAd();
    int GetBannerAdHeight() const;
    static int GetBannerAdHeight(bool isTablet)
    {
        return isTablet ? BANNER_AD_HEIGHT_TABLET : BANNER_AD_HEIGHT_PHONE;
    }
    /// The house banner, which stands in until the library has one; may be null.
    const std::shared_ptr<KESInternalBannerAdDefinition>& internalBannerAdDefinition() const
    {
        return _internalBannerAdDefinition;
    }
    void HandleInternalBannerAdClicked(const KESInternalBannerAdDefinition& definition);
    bool hasReceivedBannerAd = false;

    // Ad params. KESAdParams answers the same, also where there is no manager.
    bool adParamsReceived() const { return KESAdParams::AreReady(); }
    void RegisterOnAdParamsReadyCB(const Listener<>& callback)
    {
        KESAdParams::RegisterOnAdParamsReadyCB(callback);
    }
    static constexpr auto GET_AD_PARAM_INT = &KESAdParams::GetInt;
    static constexpr auto GET_AD_PARAM_BOOL = &KESAdParams::GetBool;
    static constexpr auto GET_AD_PARAM_STRING = &KESAdParams::GetString;
    static constexpr auto GET_AD_PARAM_ARRAY = &KESAdParams::GetArray;

    // Sound and privacy.
    void SetAdAudioEnabled(bool isEnabled);
    /// The library can only be told yes; a no holds from the next start.
    void EnableDemographicAds(bool isEnabled);
    bool demoAdsEnabled = true;
    /// Does nothing unless the player's designation is CCPA.
    void SetCCPAOptOutStatus(bool userOptedOut);
    /// Applies until the next start.
    void RevokeConsent();
    int GetTrackingAuthorizationStatus() const;
    void ShowTrackingPopup();
    void RegisterOnTrackingPopupCompleteCB(const Listener<>& callback);

    // Facts for analytics and the support team. Empty or nothing without the library.
    std::string GetAdControlVersion();
    std::optional<std::string> GetLastAdNets() const;
    std::optional<std::string> GetLastDisplayAdNetworkName() const;
    std::string GetCachedAdInfo() const;
    std::string currentRewardedAdNetwork() const;
    std::string currentRewardedAdSource() const;
    std::string lastRewardedAdNetwork() const;
    std::string lastRewardedAdSource() const;
    /// Empty until the ad params have arrived.
    std::string GetDemographicGender();
    std::string GetDemographicAgeRange();
    /// The player's id in all games of the maker. While it is unknown this answers empty, and asks again each
    /// second for ten seconds; `onVQXIDCached` then brings the id, or an empty text.
    std::string GetVQXID();
    CallbackList<const std::string&> onVQXIDCached;
    using MetaData = KESDynamicKeyValuePair<std::string, std::string>;
    static std::vector<MetaData> GetAdMetaData();

    // Counts of full-screen ads.
    int adsShownInSession = 0;
    int adsShownToday = 0;
    int adsShownLifetime = 0;
    int interstitialAdsShownLifetime = 0;
    int paidInterstitialAndRVAdsShownLifetime = 0; // without the maker's own ads
    int rvsWatchedInCurrentSession = 0;
    int gamesSinceLastAd = 0;
    DateTime lastDayAdsShown;    // the local day of `adsShownToday`
    DateTime lastTimeAdShown;    // UTC
    DateTime lastTimeRVRewarded; // UTC
    int minAdTimeAfterRV = 30;   // seconds without an interstitial after a video's reward

    // Events.
    /// The library's report on one ad. Entries without a value are left out.
    struct AdDataEvent {
        using ArrayEntry = std::pair<std::string, std::string>; // key, value
        std::vector<ArrayEntry> eventdata;
    };
    KESEvent<const AdDataEvent&> onLogAdData;
    KESEvent<const KESAdEventEventArgs&> onLogEventData; // "AdImp" only
    KESEvent<const KESAdClickEventArgs&> onLogAdClick;
    KESEvent<const KESAdCrashDataEventArgs&> onLogCrashData;
    KESEvent<> onLogAdImpression;     // an interstitial has started
    KESEvent<int> onPaidAdImpression; // with the new `paidInterstitialAndRVAdsShownLifetime`
    KESEvent<const KESInternalBannerAdDefinition&> onLogBannerClicked;
    KESEvent<> onLogNativeAdImpression;
    KESEvent<> onLogNativeAdClick;
    KESEvent<> onBannerAdReady;

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals&) override {}
    void LoadMyData(KESIStorageReader& reader) override;
    void ListSaved(Saved& save) override;
    void Describe(FieldVisitor& fields) override;

protected:
    struct DisplayCallbacks {
        Listener<> onShowStarted;
        Listener<> onFinished;
        Listener<> onNoAdShown;
        Listener<bool> onRewarded;
    };
    /// Every full-screen ad goes through here. The function asks the library, and is empty when ads are off.
    virtual bool DisplayAd(const std::function<bool()>& display, const DisplayCallbacks& callbacks);
    bool DisplayedIncentivizedAd(const DisplayCallbacks& callbacks);
    bool DisplayedIncentivizedAdWithTierName(const std::string& tier, const DisplayCallbacks& callbacks);
    bool DisplayedIncentivizedBakedAd(const DisplayCallbacks& callbacks);

    virtual void OnAdDisplayTimedOut() {}
    virtual void OnAdDismissed();
    virtual void OnAdRewarded(const AdRewardEventArgs& data);
    virtual void OnAdParamsReady() { KESAdParams::CallReadyCallbacks(); }

    void OnStarted() override;
    void OnDestroyed() override;

private:
    struct RewardedRequest;
    using RequestPtr = std::shared_ptr<const RewardedRequest>;

    /// Seconds on a clock that nobody can set.
    static double SteadySeconds();
    void ListenToAdController();
    void RefreshAdParams();
    void OnLogAdData(const AdDataEventArgs& data);
    void OnCrashData(const AdCrashDataEventArgs& data);
    void OnLogEvent(const EventEventArgs& data);
    void OnAdClick(const AdClickEventArgs& data);
    void OnBannerAdReady();
    void OnTrackingPopupComplete();
    void TryCacheVQXID();

    void PrepareDisplay(AdType type);
    std::function<bool()> IfAdsAreEnabled(std::function<bool()> display) const;
    void CountDisplay();
    void CountImpression();
    void StartLoadingScreen(float longest, bool wasGoneBefore);
    void StopLoadingScreen();
    void CheckDisplayAfter(float seconds, bool wasGoneBefore);
    void CheckDisplay(bool wasGoneBefore);
    /// Ends the display although the library hasn't reported the end. A video's reward may still arrive.
    void GiveUpDisplay();

    bool DisplayActivatedRewardedVideo(const RequestPtr& request);
    DisplayCallbacks CallbacksFor(const RequestPtr& request, const std::string& tier);
    void ReportVideoClick(const AdClickEventArgs& click);
    void ReportVideoFailure(const RewardedRequest& request, const std::string& reason);

    // Set by the scene.
    std::shared_ptr<KESPlatformSchemeStrings> adParamsName; // without it: the package's name
    std::shared_ptr<KESInternalBannerAdDefinition> _internalBannerAdDefinition;

    std::unique_ptr<AdControl> adController;
    std::unique_ptr<KESAdParamsProvider> adParamsProvider;
    bool paidInterstitialAdsMigrationComplete = false;
    std::vector<Listener<>> onTrackingPopupCompleteCB;
    Listener<> trackingPopupListener;

    bool dontShowNextInterstitialAd = false;
    double displayStartSeconds = 0;
    Listener<> onAdFinishedDisplaying;
    Listener<bool> onAdRewarded;
    Ref<SceneObject> adLoadingScreen;
    int loadingScreenMaxDurationSeconds = 7;
    std::shared_ptr<KESTimerBase> hideLoadingScreenTimer;

    std::vector<std::string> activatedRewardedTiers;
    std::shared_ptr<KESIRewardedAdEventHandler> rewardedAdEventHandler;
    std::optional<double> lastRVRequestSeconds;
    std::vector<RequestPtr> unpaidVideos; // without a result so far, or given up for want of one

    std::string cachedAdControlVersion;
    std::optional<std::string> cachedAdControlGender;
    std::optional<std::string> cachedAdControlAge;
    std::string cachedVQXID;
    std::shared_ptr<KESTimerBase> vqxIDCacheTimer; // while a try is pending
    float vqxIDCacheTimeAccumulated = 0;
};

} // namespace vorpex
