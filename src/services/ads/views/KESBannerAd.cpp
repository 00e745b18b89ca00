/*
 * Keeps room for a banner in a layout and can fill it with a clickable house picture. `Show` gives
 * the spacer the height computed for this device and, given a definition, stores it, sizes the
 * picture and connects the button. A press later reads that stored definition. `Hide` either
 * removes just the picture or flattens the room as well, and the next `Show` undoes both.
 */
#include "services/ads/views/KESBannerAd.h"

#include "core/device/KESAppScreenManager.h"
#include "core/device/KESUtilDevice.h"
#include "core/ui/KESUIManager.h"
#include "core/ui/widgets/TouchShield.h"
#include "platform/base/Numbers.h"
#include "platform/services/OpenAddress.h"
#include "platform/ui/Image.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/layout/LayoutElement.h"
#include "services/ads/KESAdManager.h"
#include "services/ads/house/KESInternalBannerAdDefinition.h"

namespace vorpex
{

VORPEX_COMPONENT(KESBannerAd);

int KESBannerAd::GetUIAdjustedHeight()
{
    const int height = KESAdManager::GetBannerAdHeight(KESAppScreenManager::instance->isTablet());
    // The manager's height counts units of 1/160 inch, and the canvas scale turns pixels into
    // canvas units. A height of 50 at 320 DPI is 100 pixels; with a canvas scale of 2 that makes
    // 50 units.
    const float pixels = static_cast<float>(height) * KESUtil::GetScreenDPI() / 160;
    return ToInt(pixels / KESUIManager::instance->GetCanvasScaleFactor().y);
}

void KESBannerAd::Show(const std::shared_ptr<KESInternalBannerAdDefinition>& definition)
{
    const auto height = static_cast<float>(GetUIAdjustedHeight());
    // Undoes the zero y scale that `Hide(true)` leaves behind; without this the room would stay
    // flat.
    GetTransform().SetLocalScale(1);
    internalAdButton->Object().SetActive(definition != nullptr);
    if (definition) {
        TouchShield::Raise(Object()).DestroyAfter(TouchShield::SECONDS_TO_SEE_IT);
        internalAdDefinition = definition;
        internalAdImage->SetSprite(definition->image);
        internalAdImage->color = Color::White();
        FitInternalAd(height);
        internalAdButton->onClick.Set(Bind<&KESBannerAd::OnInternalAdButtonPressed>(*this));
    }
    if (spacer)
        spacer->SetMinHeight(height);
}

void KESBannerAd::FitInternalAd(float height)
{
    // A room of height 100 gets a picture 80 high and 80 * 6.4 = 512 wide.
    const float adHeight = height * INTERNAL_BANNER_SCALE;
    internalAdImage->GetRectTransform().SetSizeDelta({adHeight * INTERNAL_BANNER_ASPECT_RATIO, adHeight});
}

void KESBannerAd::Hide(bool resetHeight)
{
    internalAdButton->Object().SetActive(false);
    if (!resetHeight)
        return;
    // Scaling y to zero flattens whatever is drawn inside, while the spacer below gives the height
    // back to the layout.
    GetTransform().SetLocalScale({1, 0, 1});
    if (spacer)
        spacer->SetMinHeight(0);
}

void KESBannerAd::OnInternalAdButtonPressed()
{
    if (!internalAdDefinition)
        return;
    // The manager is told only if it exists and has a delegate; the address opens in either case.
    if (const Ref<KESAdManager> ads = KESAdManager::instance; ads && ads->adManagerAppDelegate)
        ads->HandleInternalBannerAdClicked(*internalAdDefinition);
    OpenAddress(internalAdDefinition->androidClickUrl);
}

void KESBannerAd::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, spacer);
    VORPEX_REQUIRED_FIELDS(fields, internalAdButton, internalAdImage);
}

} // namespace vorpex
