#pragma once

#include "platform/base/ListenerList.h"

#include <string>
#include <vector>

namespace vorpex
{

/// Full-screen ads and banners. An ad that was shown ends with `onDismissed`, always later than the call that
/// showed it; a rewarded one reports its reward first.
class AdService
{
public:
    virtual ~AdService() = default;

    virtual void Start(const std::string& appName, bool hasConsent, bool isGdprCountry) = 0;

    virtual bool IsInterstitialReady() const = 0;
    virtual bool IsRewardedReady() const = 0;
    virtual bool IsShowing() const = 0;
    /// False when there is none to show; nothing follows then.
    virtual bool ShowInterstitial() = 0;
    virtual bool ShowRewarded(const std::string& tier) = 0;
    /// Shows the service's built-in video, the fallback when no tier has an ad.
    virtual bool ShowBuiltInRewarded() = 0;

    /// Rewarded ads load in tiers, the best paid first. A tier starts loading when it is activated.
    virtual std::vector<std::string> RewardTiers() const = 0;
    virtual void ActivateRewardTier(const std::string& tier) = 0;

    enum class BannerPosition {
        TopLeft,
        TopCenter,
        TopRight,
        Centered,
        BottomLeft,
        BottomCenter,
        BottomRight
    };
    virtual void ShowBanner(BannerPosition position) = 0;
    virtual void HideBanner() = 0;

    virtual void SetSound(bool isOn) = 0;
    /// Ads may be chosen by the player's age and gender from now on.
    virtual void AllowDemographicAds() = 0;
    /// Whether the player forbids the sale of personal data.
    virtual void SetSaleOptOut(bool isOptedOut) = 0;

    /// For analytics and the support team; empty when unknown.
    enum class Fact {
        Version,
        LastInterstitialNetwork,
        LastRewardedNetwork,
        LastRewardedSource,
        LastNetworks,
        CachedAds,
        PlayerGender,
        PlayerAgeRange,
        PlayerId // the same in all games of the maker
    };
    virtual std::string Get(Fact fact) const = 0;

    ListenerList<> onFirstInterstitialReady;
    ListenerList<> onBannerReady;
    ListenerList<int> onRewarded; // 0, or why there is no reward
    ListenerList<> onDismissed;

    struct Click {
        std::string source;
        std::string network;
        std::string placement;
    };
    ListenerList<const Click&> onClicked;
    ListenerList<const std::string& /*json*/> onAdData;
    ListenerList<const std::string& /*name*/, const std::string& /*json*/> onEvent;
    ListenerList<const std::string& /*key*/, const std::string& /*value*/> onCrashData;
};

} // namespace vorpex
