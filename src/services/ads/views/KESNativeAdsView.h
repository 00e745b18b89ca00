#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"
#include "services/ads/views/KESINativeAdsDisplay.h"

namespace vorpex
{

/// The view of a native ad. Without a `nativeAdsDisplay`, as in the bubble game, its buttons do nothing.
class KESNativeAdsView : public Component
{
public:
    static inline std::shared_ptr<KESINativeAdsDisplay> nativeAdsDisplay;
    static inline bool displaying = false;

    static bool shouldDisplay();
    static bool nativeAdWasClicked() { return nativeAdsDisplay && nativeAdsDisplay->nativeAdWasClicked(); }
    static void IncrementGamesCount() { Tell(&KESINativeAdsDisplay::IncrementGamesPlayed); }
    static void ResetGameCounter() { Tell(&KESINativeAdsDisplay::ResetGameCounter); }
    static void SetupNativeAd() { Tell(&KESINativeAdsDisplay::SetupNativeAd); }
    static void NativeAdClicked() { Tell(&KESINativeAdsDisplay::AdClicked); }
    static void NativeAdPrivacyClicked() { Tell(&KESINativeAdsDisplay::PrivacyButtonClicked); }
    void Hide();

    // Native ads are switched off in the framework: these do nothing.
    static void SetNativeAdsDisplayObject(const std::shared_ptr<KESINativeAdsDisplay>&) {}
    static void DecrementGamesCount() {}
    static void DismissNativeAd() {}
    void Display() {}

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    static void Tell(void (KESINativeAdsDisplay::*operation)());

    Ref<TextLabel> adTitleText;
    Ref<TextLabel> adText;
    Ref<Button> callToActionButton;
    Ref<TextLabel> callToActionButtonText;
    Ref<Button> iconButton;
    Ref<RawImage> iconImage;
    Ref<Button> privacyButton;
    Ref<RawImage> privacyIcon;
};

} // namespace vorpex
