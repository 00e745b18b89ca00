#pragma once

#include "core/managers/KESIUpdatable.h"
#include "platform/base/Geometry.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Component.h"
#include "services/ads/views/KESIBannerAdDisplayer.h"

namespace vorpex
{

/// The banner at the lower edge of the gameplay screen. The advertising library draws its banner itself. This
/// is the strip behind it, down to the edge of the screen, and the house banner that shows until the library
/// has one.
class BubbleBannerAdController : public Component, public KESIBannerAdDisplayer, public KESIUpdatable
{
public:
    bool areBannerAdsSupported = false; // the setting `services.ads.banners` goes before it

    bool ShouldShowBannerAd() const override;
    AdService::BannerPosition GetBannerAdPosition() const override
    {
        return AdService::BannerPosition::BottomCenter;
    }
    void ShowBannerAd(const std::shared_ptr<KESInternalBannerAdDefinition>& definition) override;
    void HideBannerAd() override;
    void HideInternalBannerAd();
    /// A banner that shows is asked for anew, in its new place.
    void UpdateBannerSize(float height);
    bool BlocksButtons(Vector2 screenPoint, const Camera& camera) const;

    void DoFirstUpdate() override;
    void Describe(FieldVisitor& fields) override;

private:
    void FitInternalBannerAd();

    Ref<KESBannerAd> bannerAd;
    Ref<RectTransform> bannerAdBackground;
};

} // namespace vorpex
