// The banner at the lower edge of the gameplay screen.
#pragma once

#include "platform/scene/Component.h"

namespace vorpex
{

/// The ad service draws the banner itself; this is the strip behind it, down to the edge of the screen.
class BubbleBannerAdController : public Component
{
public:
    bool areBannerAdsSupported = false;

    bool ShouldShowBannerAd() const { return areBannerAdsSupported; }
    /// Canvas units that a banner takes on this device, whether or not one shows.
    static float GetUIAdjustedHeight();

    void ShowBannerAd();
    void HideBannerAd();
    /// A banner that shows is asked for anew, in its new place.
    void UpdateBannerSize(float argHeight);

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
