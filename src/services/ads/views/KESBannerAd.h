#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"
#include "services/ads/Forward.h"

namespace vorpex
{

/// The room for a banner in a layout, with the house banner that fills it until the library draws its own on
/// top. Its template is `ads/BannerSpace`.
class KESBannerAd : public Component
{
public:
    static constexpr float INTERNAL_BANNER_SCALE = 0.8f; // the picture's part of the room's height
    static constexpr float INTERNAL_BANNER_ASPECT_RATIO = 6.4f;

    /// Canvas units that a banner takes on this device, whether or not one shows.
    static int GetUIAdjustedHeight();

    /// Without a definition the room stays empty.
    void Show(const std::shared_ptr<KESInternalBannerAdDefinition>& definition);
    void ShowEmptyBannerSpace() { Show(nullptr); }
    /// Hides the house banner; with `resetHeight` the room goes too.
    void Hide(bool resetHeight);
    /// Sizes the house banner for a room of this height.
    void FitInternalAd(float height);
    void OnInternalAdButtonPressed();

    void Describe(FieldVisitor& fields) override;

private:
    Ref<LayoutElement> spacer; // may be absent
    Ref<Button> internalAdButton;
    Ref<Image> internalAdImage;
    std::shared_ptr<KESInternalBannerAdDefinition> internalAdDefinition; // the one shown last
};

} // namespace vorpex
