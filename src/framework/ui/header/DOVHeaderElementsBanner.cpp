// The room for an advertising banner above the header's bar.
#include "framework/ui/header/DOVHeaderElements.h"

#include "framework/ui/DOVStandardUIManager.h"
#include "framework/ui/loading/DOVLoadingScreenController.h"
#include "platform/ui/layout/LayoutElement.h"
#include "platform/ui/layout/LayoutGroup.h"
#include "services/ads/KESAdManager.h"
#include "services/ads/views/KESBannerAd.h"

namespace vorpex
{

// Without a UI manager the answer is no, which makes UpdateBannerAdVisibility give the room back.
bool DOVHeaderElements::ShouldShowBannerAd() const
{
    const Ref<DOVStandardUIManager> ui = DOVStandardUIManager::dovInstance();
    return ui && ui->ShouldCurrentLayoutEnableHeaderBannerAds();
}

void DOVHeaderElements::UpdateBannerAdVisibility()
{
    // The layout's answer comes first: where it wants no banner, the room is freed even while the
    // bar is hidden. A hidden bar by itself keeps the room.
    if (!ShouldShowBannerAd())
        DismissBannerAd(BannerRoom::Free);
    else if (isBarShown)
        TryToShowBannerAd();
    else
        DismissBannerAd(BannerRoom::Keep);
}

void DOVHeaderElements::TryToShowBannerAd()
{
    const KESUIManager& ui = *KESUIManager::instance;
    const Ref<KESAdManager> ads = KESAdManager::instance;
    // The room stays reserved here. When the loading screen has gone, it calls
    // UpdateBannerAdVisibility again, and this test then no longer sees its flag.
    if (DOVLoadingScreenController::isLoadingScreenVisible || ui.IsViewDisplayed()) {
        DismissBannerAd(BannerRoom::Keep);
        return;
    }
    if (!ads || !ads->AreAdsEnabled() || !bannerAd || !bannerAdBackground) {
        DismissBannerAd(BannerRoom::Free);
        return;
    }
    ads->ShowBannerAd(KESAdManager::BannerAdPosition::TopCenter);
    bannerAd->ShowEmptyBannerSpace();
    bannerAd->Object().SetActive(true);
    const auto height = static_cast<float>(KESBannerAd::GetUIAdjustedHeight());
    // The background also covers the safe area above the banner: an offset of 40 and a banner of
    // 100 make it 140 high.
    bannerAdBackground->SetSizeDelta({ui.GetCanvasSize().x, KESUIManager::safeAreaTopOffset + height});
}

void DOVHeaderElements::DismissBannerAd(BannerRoom room)
{
    if (!bannerAd)
        return; // the banner on the screen belongs to the game's own strip
    if (KESAdManager::instance)
        KESAdManager::instance->DismissBannerAd();
    bannerAd->Hide(room == BannerRoom::Free);
    // In a layout without header banners the object's active state is left as it is.
    if (ShouldShowBannerAd())
        bannerAd->Object().SetActive(room == BannerRoom::Keep);
}

void DOVHeaderElements::HideInternalBannerAd()
{
    if (bannerAd)
        bannerAd->Hide(false);
}

void DOVHeaderElements::UpdateBannerSpacer()
{
    if (bannerAdSpacer && ShouldShowBannerAd())
        bannerAdSpacer->SetMinHeight(static_cast<float>(KESBannerAd::GetUIAdjustedHeight()));
}

float DOVHeaderElements::GetBannerSpaceHeight() const
{
    if (!bannerAd || !bannerAdSpacer || !bannerAd->Object().IsSwitchedOn())
        return 0;
    // The spacing counts too, as the spacer is one more element of the group: a spacer of 100 with
    // a spacing of 10 gives 110.
    return bannerAdSpacer->MinHeight() +
           (headerVerticalLayoutGroup ? headerVerticalLayoutGroup->Spacing() : 0);
}

} // namespace vorpex
