#pragma once

#include "platform/services/AdService.h"
#include "services/ads/Forward.h"

#include <memory>

namespace vorpex
{

/// A view or screen that has room for a banner. Whoever shows it asks the ad manager for the banner itself.
class KESIBannerAdDisplayer
{
public:
    virtual ~KESIBannerAdDisplayer() = default;
    virtual bool ShouldShowBannerAd() const = 0;
    virtual AdService::BannerPosition GetBannerAdPosition() const = 0;
    /// Makes the room, and fills it with this house banner, if there is one.
    virtual void ShowBannerAd(const std::shared_ptr<KESInternalBannerAdDefinition>& definition) = 0;
    virtual void HideBannerAd() = 0;
};

} // namespace vorpex
