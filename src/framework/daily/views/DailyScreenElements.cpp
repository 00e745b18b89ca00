/*
 * Passes banner calls on to the layout's own banner, if it has one.
 */
#include "framework/daily/views/DailyScreenElements.h"

#include "services/ads/views/KESBannerAd.h"

namespace vorpex
{

void DailyScreenElements::ShowBannerAd(const std::shared_ptr<KESInternalBannerAdDefinition>& argDefinition)
{
    if (bannerAd && areBannerAdsSupported())
        bannerAd->Show(argDefinition);
}

void DailyScreenElements::HideBannerAd()
{
    // Does not ask areBannerAdsSupported, so a banner that is up can be taken down whatever the
    // answer is now.
    if (bannerAd)
        bannerAd->Hide(true);
}

void DailyScreenElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    // Named by hand, as the field names go without the members' leading underscore.
    fields("areBannerAdsSupported", _areBannerAdsSupported);
    fields("bannerAdPosition", _bannerAdPosition);
    VORPEX_FIELDS(fields, bannerAd);
}

} // namespace vorpex
