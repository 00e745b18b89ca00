#include "game/screens/BubbleBannerAdController.h"

#include "core/device/KESAppScreenManager.h"
#include "core/ui/KESUIManager.h"
#include "platform/device/Screen.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/services/Services.h"

#include <cmath>

namespace vorpex
{
VORPEX_COMPONENT(BubbleBannerAdController);

float BubbleBannerAdController::GetUIAdjustedHeight()
{
    constexpr float HEIGHT_PHONE = 50; // in 160ths of an inch
    constexpr float HEIGHT_TABLET = 90;
    const float height = KESAppScreenManager::instance->isTablet() ? HEIGHT_TABLET : HEIGHT_PHONE;
    return std::trunc(height * Screen::DotsPerInch() / 160 /
                      KESUIManager::instance->GetCanvasScaleFactor().y);
}

void BubbleBannerAdController::ShowBannerAd()
{
    Object().SetActive(true);
    Services::Current().ads->ShowBanner(AdService::BannerPosition::BottomCenter);
}

void BubbleBannerAdController::HideBannerAd()
{
    if (Object().IsSwitchedOn())
        Services::Current().ads->HideBanner();
    Object().SetActive(false);
}

void BubbleBannerAdController::UpdateBannerSize(float argHeight)
{
    const bool isShown = Object().IsSwitchedOn();
    HideBannerAd();
    Object().GetRectTransform()->SetSizeAlong(RectTransform::Axis::Vertical,
                                              KESUIManager::safeAreaBottomOffset + argHeight);
    if (isShown)
        ShowBannerAd();
}

void BubbleBannerAdController::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, areBannerAdsSupported);
}

} // namespace vorpex
