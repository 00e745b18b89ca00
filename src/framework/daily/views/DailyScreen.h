#pragma once

#include "core/ui/KESUIManager.h"
#include "services/ads/views/KESIBannerAdDisplayer.h"

namespace vorpex
{

/// Base of calendar and trophy room, whose layouts are BannerAdElements. It is no popup: the warning of an
/// expiring month, which waits for popups, comes over it.
template <class T>
class DailyScreen : public KESMultiLayoutUI<T>,
                    public virtual KESIPresentableUIView,
                    public KESIFullScreenCover,
                    public KESIBannerAdDisplayer
{
public:
    bool IsCovering() override { return this->DisplayedLayout().isCovering(); }

    /// Puts the other layouts in place, for a turn of the device.
    void ViewWillBeShown() override
    {
        this->ForEachLayout([this](T& layout) {
            if (&layout != this->currentlyDisplayedElement())
                layout.ForceElementsToPresented();
        });
    }
    void ViewWasShown() override {}
    void ViewWillBeDismissed() override {}
    std::shared_ptr<KESPresentationParams> GetPresentationParams() override
    {
        return this->DisplayedLayout().GetPresentationParams();
    }
    Transform* GetPresentationTarget() override { return this->DisplayedLayout().GetPresentationTarget(); }

    bool ShouldShowBannerAd() const override
    {
        const KESLayout& screen = KESUIManager::currentLayout;
        const bool isSidewaysTablet = screen.device == KESLayout::LayoutDevices::Tablet &&
                                      screen.orientation == KESLayout::LayoutOrientations::Landscape;
        return !isSidewaysTablet && this->DisplayedLayout().areBannerAdsSupported();
    }
    AdService::BannerPosition GetBannerAdPosition() const override
    {
        return this->DisplayedLayout().bannerAdPosition();
    }
    void ShowBannerAd(const std::shared_ptr<KESInternalBannerAdDefinition>& definition) override
    {
        this->ForEachLayout(&T::ShowBannerAd, definition);
    }
    void HideBannerAd() override { this->ForEachLayout(&T::HideBannerAd); }
};

} // namespace vorpex
