#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "platform/services/AdService.h"
#include "services/ads/Forward.h"

namespace vorpex
{

/// What the layouts of calendar and trophy room share: room for an advertising banner.
class DailyScreenElements : public KESMultiLayoutElementBase
{
public:
    virtual bool areBannerAdsSupported() const { return _areBannerAdsSupported; }
    AdService::BannerPosition bannerAdPosition() const { return _bannerAdPosition; }
    void ShowBannerAd(const std::shared_ptr<KESInternalBannerAdDefinition>& argDefinition);
    void HideBannerAd();

    void Describe(FieldVisitor& fields) override;

private:
    bool _areBannerAdsSupported = false;
    AdService::BannerPosition _bannerAdPosition = AdService::BannerPosition::TopCenter;
    Ref<KESBannerAd> bannerAd; // optional
};

} // namespace vorpex
