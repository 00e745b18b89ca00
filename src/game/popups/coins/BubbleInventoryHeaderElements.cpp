/*
 * Lays out and animates the parts of the coin counter for one layout. Placement follows the
 * canvas, the safe area and the banner's height, and is skipped until the screens have layout
 * values. The icon's scale is shared state: a pulse starts from whatever scale the last one left.
 */
#include "game/popups/coins/BubbleInventoryHeaderElements.h"

#include "core/localization/GroupedNumber.h"
#include "core/tween/ValueTweeners.h"
#include "game/screens/BubbleScreenController.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(BubbleInventoryHeaderElements);

void BubbleInventoryHeaderElements::SetCoinCount(int count)
{
    coinCounterLabel->SetText(GroupedNumber(count));
}

void BubbleInventoryHeaderElements::HandleLayoutChanged(const KESLayout& layout)
{
    const Ref<BubbleScreenController> screens = BubbleScreenController::instance();
    if (!screens || !screens->LayoutValuesExist())
        return;
    const BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    const bool isPhone = layout.device == KESLayout::LayoutDevices::Phone;
    // A canvas 1200 wide with a game area of 1000 gives 200, and the delta of -200 narrows the
    // content by both borders. Other devices keep the full width.
    const float bothBorders = isPhone ? ui.GetCanvasSize().x - ui.GameAreaContainer()->Size().x : 0;
    contentContainer->SetSizeDelta({-bothBorders, screens->LayoutValues().minInventoryHeaderHeight});
    contentContainer->SetAnchoredPosition({0, -KESUIManager::safeAreaTopOffset});

    const float shadeHeight = KESUIManager::safeAreaTopOffset + ui.GetCurrentUIAdjustedBannerAdHeight();
    backgroundContainer->SetSizeAlong(RectTransform::Axis::Vertical, shadeHeight);
    backgroundContainer->SetAnchoredPosition({0, shadeHeight / 2});
}

void BubbleInventoryHeaderElements::PulseCoinIcon(float duration)
{
    constexpr float PEAK_SCALE = 1.6f;
    constexpr float LARGEST_START_SCALE = 1.3f; // so that a pulse on top of another is still seen
    // The old pulse must stop before the scale is read, or both would write it. An icon left at
    // 1.5 starts again from 1.3.
    StopPulse();
    const float start = std::min(coinCounterImage->GetTransform().LocalScale().x, LARGEST_START_SCALE);
    const Listener<float> pulse(*this, [this, start](float factor) {
        // Up in the first half, down in the second. From a start of 1, factors 0.25 and 0.75 both
        // give 1.3.
        coinCounterImage->GetTransform().SetLocalScale(
            factor <= 0.5f ? Lerp(start, PEAK_SCALE, 2 * factor) : Lerp(PEAK_SCALE, 1.0f, 2 * factor - 1));
    });
    currentPulseTween = KESGenericTweener::Create(pulse, {.duration = duration});
    currentPulseTween->Start();
}

void BubbleInventoryHeaderElements::StopPulse()
{
    RemoveAndForget(currentPulseTween);
}

void BubbleInventoryHeaderElements::CancelCoinIconPulse()
{
    StopPulse();
    // StopPulse sets no scale itself, so an icon caught in mid-pulse would stay enlarged.
    coinCounterImage->GetTransform().SetLocalScale(1);
}

void BubbleInventoryHeaderElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, contentContainer, backgroundContainer, coinCounterImage, coinCounterLabel);
}

} // namespace vorpex
