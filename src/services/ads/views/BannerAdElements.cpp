/*
 * Passes show and hide requests on to an optional banner, then calls the subclass hook so that the
 * layout can adapt.
 */
#include "services/ads/views/BannerAdElements.h"

#include "services/ads/views/KESBannerAd.h"

namespace vorpex
{

void BannerAdElements::ShowBannerAd(const std::shared_ptr<KESInternalBannerAdDefinition>& definition)
{
    if (!bannerAd || !areBannerAdsSupported())
        return;
    bannerAd->Show(definition);
    OnBannerAdChanged();
}

void BannerAdElements::HideBannerAd()
{
    // Support is not asked for here, so a banner can be hidden even where `areBannerAdsSupported`
    // is false.
    if (!bannerAd)
        return;
    bannerAd->Hide(true);
    OnBannerAdChanged();
}

void BannerAdElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    fields("areBannerAdsSupported", _areBannerAdsSupported);
    fields("bannerAdPosition", _bannerAdPosition);
    VORPEX_FIELDS(fields, bannerAd);
}

} // namespace vorpex
