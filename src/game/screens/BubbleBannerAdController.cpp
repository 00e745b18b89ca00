/*
 * Keeps the banner strip at the lower edge in step with the advertising library. ShowBannerAd
 * shows only the house banner; the library's own is requested separately, by the gameplay screen
 * or by UpdateBannerSize. When the library reports a banner ready, the house banner is hidden but
 * the strip stays, whereas HideBannerAd removes both. DoFirstUpdate has to run before
 * ShouldShowBannerAd is asked, because it reads the setting and subscribes to that report.
 */
#include "game/screens/BubbleBannerAdController.h"

#include "framework/app/DOVStandardAppManager.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/device/Settings.h"
#include "platform/draw/Camera.h"
#include "platform/ui/ScreenPoints.h"
#include "services/ads/KESAdManager.h"
#include "services/ads/views/KESBannerAd.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleBannerAdController);

void BubbleBannerAdController::DoFirstUpdate()
{
    areBannerAdsSupported = Settings::Shared().Bool("services.ads.banners", areBannerAdsSupported);
    const Listener<> hideHouseBanner = Bind<&BubbleBannerAdController::HideInternalBannerAd>(*this);
    // The check for an existing listener keeps a repeated first update from subscribing twice.
    if (const Ref<KESAdManager> ads = KESAdManager::instance;
        ads && !ads->onBannerAdReady.Contains(hideHouseBanner))
        ads->onBannerAdReady += hideHouseBanner;
}

bool BubbleBannerAdController::ShouldShowBannerAd() const
{
    const Ref<KESAdManager> ads = KESAdManager::instance;
    return ads && ads->AreAdsEnabled() && areBannerAdsSupported &&
           DOVStandardAppManager::DoesDeviceMeetMemoryFeatureThreshold();
}

void BubbleBannerAdController::ShowBannerAd(const std::shared_ptr<KESInternalBannerAdDefinition>& definition)
{
    bannerAd->Object().SetActive(true);
    bannerAd->Show(definition);
    FitInternalBannerAd();
}

void BubbleBannerAdController::HideBannerAd()
{
    // The advertising manager may be missing, but the house banner is put away regardless.
    if (KESAdManager::instance)
        KESAdManager::instance->DismissBannerAd();
    HideInternalBannerAd();
    bannerAd->Object().SetActive(false);
}

void BubbleBannerAdController::HideInternalBannerAd()
{
    bannerAd->Hide(true);
    bannerAd->GetTransform().SetLocalScale(1);
}

void BubbleBannerAdController::UpdateBannerSize(float height)
{
    const BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    const Ref<KESAdManager> ads = KESAdManager::instance;
    // Noted before anything changes, and true only if the manager exists, so the later calls on it
    // need no check.
    const bool isShown = ads && bannerAd->Object().IsActiveInScene();
    if (isShown)
        ads->DismissBannerAd();
    bannerAd->GetRectTransform().SetSizeDelta({ui.GameAreaContainer()->Size().x, height});
    // With a height of 50 and a bottom offset of 34 the strip is 84 high, and the position below
    // moves it down by 34 to reach the screen's edge.
    bannerAdBackground->SetSizeDelta({ui.GetCanvasSize().x, KESUIManager::safeAreaBottomOffset + height});
    // The strip hangs in the safe area, but covers the margins beside and below it too.
    const float sideShift = (KESUIManager::safeAreaRightOffset - KESUIManager::safeAreaLeftOffset) / 2;
    // Half the difference of the side margins centres the strip on the whole screen: 44 on the
    // left and 20 on the right shift it by -12.
    bannerAdBackground->SetAnchoredPosition({sideShift, -KESUIManager::safeAreaBottomOffset});
    FitInternalBannerAd();
    if (isShown)
        ads->ShowBannerAd(GetBannerAdPosition());
}

void BubbleBannerAdController::FitInternalBannerAd()
{
    // The parent is fitted to the safe area first, because the banner's size is measured on the
    // next line.
    KESUIManager::instance->UpdateFullscreenRectTransformToSafeAreaSize(GetRectTransform());
    bannerAd->FitInternalAd(bannerAd->GetRectTransform().Size().y);
}

bool BubbleBannerAdController::BlocksButtons(Vector2 screenPoint, const Camera& camera) const
{
    // Compared in world space, so pass the camera that draws the banner.
    return WorldRectOf(bannerAd->GetRectTransform()).Contains(camera.ScreenToWorld(screenPoint).XY());
}

void BubbleBannerAdController::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, areBannerAdsSupported);
    VORPEX_REQUIRED_FIELDS(fields, bannerAd, bannerAdBackground);
}

} // namespace vorpex
