/*
 * Connects the buttons of a native ad to the shared `nativeAdsDisplay`. Presses go through static
 * handlers to `Tell`, so every view reports to the same ad source.
 */
#include "services/ads/views/KESNativeAdsView.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "services/ads/KESAdManager.h"

namespace vorpex
{

VORPEX_COMPONENT(KESNativeAdsView);

void KESNativeAdsView::OnCreated()
{
    // The icon and the call to action both count as a click on the ad.
    iconButton->onClick += Bind<&NativeAdClicked>();
    callToActionButton->onClick += Bind<&NativeAdClicked>();
    privacyButton->onClick += Bind<&NativeAdPrivacyClicked>();
}

bool KESNativeAdsView::shouldDisplay()
{
    const Ref<KESAdManager> ads = KESAdManager::instance;
    return ads && ads->AreAdsEnabled() && nativeAdsDisplay && nativeAdsDisplay->displaying();
}

void KESNativeAdsView::Hide()
{
    Object().SetActive(false);
    // This flag is shared by all views, and `shouldDisplay` does not read it: it asks the ad
    // source instead.
    displaying = false;
}

void KESNativeAdsView::Tell(void (KESINativeAdsDisplay::*operation)())
{
    // The pointer is checked at each call, so the source may be set after the buttons are
    // connected.
    if (nativeAdsDisplay)
        std::invoke(operation, *nativeAdsDisplay);
}

void KESNativeAdsView::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, callToActionButton, iconButton, privacyButton);
    VORPEX_FIELDS(fields, adTitleText, adText, callToActionButtonText, iconImage, privacyIcon);
}

} // namespace vorpex
