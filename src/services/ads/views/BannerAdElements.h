#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "platform/services/AdService.h"
#include "services/ads/Forward.h"

namespace vorpex
{

/// A view's layout that may have room for an advertising banner.
class BannerAdElements : public KESMultiLayoutElementBase
{
public:
    virtual bool areBannerAdsSupported() const { return _areBannerAdsSupported; }
    AdService::BannerPosition bannerAdPosition() const { return _bannerAdPosition; }
    // Both do nothing in a layout without room for a banner.
    void ShowBannerAd(const std::shared_ptr<KESInternalBannerAdDefinition>& definition);
    void HideBannerAd();

    void Describe(FieldVisitor& fields) override;

protected:
    /// Called after the banner was shown or hidden.
    virtual void OnBannerAdChanged() {}

private:
    bool _areBannerAdsSupported = false;
    AdService::BannerPosition _bannerAdPosition = AdService::BannerPosition::TopCenter;
    Ref<KESBannerAd> bannerAd; // optional
};

} // namespace vorpex
