#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "game/Forward.h"

namespace vorpex
{

/// The parts of the coin counter.
class BubbleInventoryHeaderElements : public KESMultiLayoutElementBase
{
public:
    void SetCoinCount(int count);
    /// Below the notch, and on phones between the borders. Waits for the screens' first layout.
    void HandleLayoutChanged(const KESLayout& layout);
    void PulseCoinIcon(float duration);
    void CancelCoinIconPulse();
    Image& GetCollectCoinAnimationTargetImage() const { return *coinCounterImage; }

    void Describe(FieldVisitor& fields) override;

private:
    void StopPulse();

    Ref<RectTransform> contentContainer;
    Ref<RectTransform> backgroundContainer; // shades what lies above the safe area
    Ref<Image> coinCounterImage;
    Ref<TextLabel> coinCounterLabel;
    TweenerPtr currentPulseTween;
};

} // namespace vorpex
