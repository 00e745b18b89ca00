#pragma once

#include "core/time/KESTimers.h"
#include "platform/services/ads/LocalAds.h"

namespace vorpex
{

/// Ads as real libraries show them: not always at once, and not always with an end.
class FickleAds : public LocalAds
{
public:
    enum class Mood {
        Ready,
        Slow,   // accepts a request, and shows the ad when the player may have gone on
        Endless // claims for ever to show something
    };
    Mood mood = Mood::Ready;

    bool ShowInterstitial(const Request& request) override
    {
        return Accept([this, request] { return LocalAds::ShowInterstitial(request); });
    }
    bool ShowRewarded(const Request& request) override
    {
        return Accept([this, request] { return LocalAds::ShowRewarded(request); });
    }
    bool IsShowing() const override { return isClaiming || LocalAds::IsShowing(); }

private:
    bool Accept(const std::function<bool()>& show)
    {
        constexpr float SECONDS_TO_LOAD = 1.5f;
        switch (mood) {
        case Mood::Ready:
            break;
        case Mood::Slow:
            std::make_shared<KESCountdownTimer>(SECONDS_TO_LOAD, KESTimerCallback(*this, [show] { show(); }))
                ->Start();
            return true;
        case Mood::Endless:
            return isClaiming = true;
        }
        return show();
    }

    bool isClaiming = false;
};
VORPEX_ENUM_NAMES(FickleAds::Mood, Ready, Slow, Endless);

} // namespace vorpex
