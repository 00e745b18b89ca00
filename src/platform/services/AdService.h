// The advertising library, as its client in the game sees it.
#pragma once

#include "platform/base/EnumNames.h"
#include "platform/base/Referable.h"

#include <cstdint>
#include <string>
#include <vector>

namespace vorpex
{

/// What the library reports. Every call may come from any thread.
class AdServiceListener
{
public:
    virtual ~AdServiceListener() = default;

    virtual void FireAdDismissed() = 0;
    virtual void FireFirstInterstitialLoaded() = 0;
    virtual void FireAdRewarded(int errCode) = 0; // 0, or once the ad is gone why there is no reward
    virtual void FireAdBannerReady() = 0;
    virtual void FireAdParamsReady() = 0;
    virtual void FireAdDisplayTimeout() = 0;
    virtual void FireAdCrashData(const std::string& value, const std::string& key) = 0;
    virtual void FireLogAdData(const std::string& json) = 0;
    virtual void FireLogEvent(const std::string& eventName, const std::string& json) = 0;
    virtual void FireAdClick(const std::string& adSource, const std::string& adNet,
                             const std::string& placement) = 0;
    virtual void FireRequestError() = 0;
    virtual void FireRequestSuccess() = 0;
    virtual void FireOfferwallCredits(int credits, int totalCredits) = 0;
    virtual void FireOnVQIDReceived(const std::string& vqid) = 0;
};

/// An ad that the game draws with its own views.
struct NativeAd {
    std::string titleText;
    std::string mainText;
    std::string callToAction;
    std::vector<std::uint8_t> iconImage; // picture files; empty when the ad has none
    std::vector<std::uint8_t> privacyImage;
    std::string adNetworkName;
};

/// An ad that was shown ends with FireAdDismissed, always later than the call that showed it; a rewarded one
/// also reports its reward. An empty placement, tier or source leaves the choice to the library.
class AdService
{
public:
    virtual ~AdService() = default;

    enum class AdType { Interstitial, Rewarded, Banner, Native };

    struct Setup {
        std::string paramsName;
        bool isTest = false;
        bool hasConsent = false;
        bool isGdprCountry = false;
    };
    /// Also fetches the values of the AdParameterService.
    virtual void Start(const Setup& setup, Ref<AdServiceListener> listener) = 0;

    // Full-screen ads. A request answers false when there is none to show; nothing follows then.
    struct Request {
        std::string placement;
        std::string source;
        std::string tier;       // of rewarded ads
        int minimumSeconds = 0; // since the last ad
    };
    virtual bool ShowInterstitial(const Request& request) = 0;
    virtual bool ShowRewarded(const Request& request) = 0;
    /// The library's own video, the fallback when no tier has an ad.
    virtual bool ShowBuiltInRewarded() = 0;
    virtual bool ShowOfferwall() = 0;
    virtual bool RequestFromSource(const std::string& source) = 0;
    /// Rewarded ads load in tiers, the best paid first. A tier starts loading when it is activated.
    virtual void ActivateRewardTier(const std::string& tier) = 0;

    virtual bool IsInterstitialReady() const = 0;
    virtual bool IsTimeForInterstitial() const = 0;
    virtual bool IsRewardedReady(const std::string& tier) const = 0;
    virtual bool IsOfferwallReady() const = 0;
    /// Any full-screen ad, the built-in video too.
    virtual bool IsShowing() const = 0;

    // Banners.
    enum class BannerPosition {
        TopLeft,
        TopCenter,
        TopRight,
        Centered,
        BottomLeft,
        BottomCenter,
        BottomRight
    };
    virtual void ShowBanner(BannerPosition position, const std::string& placement) = 0;
    /// In pixels from the top left corner.
    virtual void ShowBannerAt(int x, int y, const std::string& placement) = 0;
    virtual void HideBanner() = 0;
    virtual void SetBannerRefreshSeconds(int seconds) = 0;

    // Native ads.
    enum class NativeAdState { NotReady, Ready, Failed };
    enum class NativeAdEvent { Displayed, Finished, Clicked, PrivacyClicked };
    virtual void RequestNativeAd(const std::string& placement) = 0;
    virtual NativeAdState GetNativeAdState() const = 0;
    virtual NativeAd GetNativeAd() const = 0;
    virtual void Report(NativeAdEvent event) = 0;

    // Settings and privacy.
    virtual void SetSound(bool isOn) = 0;
    virtual void SetLogging(bool isOn) = 0;
    virtual void SetListenerTimeout(int timeout) = 0;
    /// Ads may be chosen by the player's age and gender from now on.
    virtual void AllowDemographicAds() = 0;
    /// Whether the player forbids the sale of personal data.
    virtual void SetSaleOptOut(bool isOptedOut) = 0;
    virtual void RevokeConsent() = 0;

    /// For analytics and the support team; empty when unknown.
    enum class Fact {
        Version,
        RewardTiers, // {"arraydata": ["first", "second"]}
        LastInterstitialNetwork,
        LastRewardedNetwork,
        LastRewardedSource,
        LastNetworks,
        CachedAds,
        SourceNames,
        LastError,
        PlayerGender,
        PlayerAgeRange,
        PlayerId // the same in all games of the maker; may be asked before Start
    };
    virtual std::string Get(Fact fact) const = 0;
    virtual std::string DescribeSource(const std::string& source) const = 0;
    virtual bool WasLastRewardedClicked() const = 0;
    struct Totals {
        int displayed = 0;
        double revenue = 0;
    };
    virtual Totals GetTotals() const = 0;
    virtual Totals GetTotals(AdType type) const = 0;
};
VORPEX_ENUM_NAMES(AdService::AdType, Interstitial, Rewarded, Banner, Native);
VORPEX_ENUM_NAMES(AdService::NativeAdEvent, Displayed, Finished, Clicked, PrivacyClicked);
VORPEX_ENUM_NAMES(AdService::BannerPosition, TopLeft, TopCenter, TopRight, Centered, BottomLeft, BottomCenter,
                  BottomRight);

} // namespace vorpex
