#pragma once

#include "platform/base/ListenerList.h"

#include <string>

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

    ListenerList<> onFirstInterstitialReady;
    ListenerList<> onBannerReady;
    ListenerList<int> onRewarded; // 0, or why there is no reward
    ListenerList<> onDismissed;
};

} // namespace vorpex
