/*
 * Adds a one-time introductory glide to the scrolling tray and counts each shown button at most
 * once per opening. hasAutoScrolled ties the two together: no impression is claimed until the
 * glide has ended or the row has proved short enough to need none.
 */
#include "framework/promotion/views/DOVCrossPromoTrayScrollingElement.h"

#include "core/tween/TransformTweeners.h"
#include "framework/promotion/DOVCrossPromoManager.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVCrossPromoTrayScrollingElement);

std::size_t DOVCrossPromoTrayScrollingElement::ButtonLimit() const
{
    constexpr int FILLED_UP_TO = 5; // with apps that the player has already
    return std::max(FILLED_UP_TO, DOVCrossPromoManager::instance->GetNumberOfHighPriorityPromos());
}

bool DOVCrossPromoTrayScrollingElement::ClaimImpression(int index)
{
    // The flag is tested first, so a button that passes during the glide isn't recorded and can
    // still count later.
    return hasAutoScrolled && seenCrossPromoButtons.insert(index).second;
}

void DOVCrossPromoTrayScrollingElement::OnTrayWillOpen()
{
    seenCrossPromoButtons.clear();
    ScrollingPromoTray::OnTrayWillOpen();
}

void DOVCrossPromoTrayScrollingElement::UpdatePipAmount()
{
    ScrollingPromoTray::UpdatePipAmount();
    // An empty row also has a page count of 0 at first, which must not pass for a row that fits
    // and cancel the glide.
    if (activeCrossPromoButtons.empty() || !DoAllButtonsFit())
        return;
    hasAutoScrolled = true;
    ScrollingContent().SetAnchoredPosition(BeginningOfRow());
}

Vector2 DOVCrossPromoTrayScrollingElement::BeginningOfRow() const
{
    // With the pivot in the middle, a row 1000 wide begins at the left edge when its x is 500.
    return {ScrollingContent().Size().x / 2, 0};
}

void DOVCrossPromoTrayScrollingElement::OnTrayOpen()
{
    if (hasAutoScrolled || autoscrollTweener)
        return;
    autoscrollTweener = KESAnchoredPositionTweener::Create(
        ScrollingContent().AnchoredPosition(), BeginningOfRow(), ScrollingContent(),
        {.duration = 1,
         .easing = TweenEasing::QuadOut,
         .onComplete = Bind<&DOVCrossPromoTrayScrollingElement::HandleAutoScrolled>(*this)});
    autoscrollTweener->Start();
    ShieldFromTouches(autoscrollTweener->duration);
}

void DOVCrossPromoTrayScrollingElement::HandleAutoScrolled()
{
    hasAutoScrolled = true;
    // Closing the tray ends the glide through here as well, and then nothing may be counted.
    if (IsTrayInteractable())
        TriggerImpressionOnVisibleButtons();
}

void DOVCrossPromoTrayScrollingElement::FinishAutoScroll()
{
    if (autoscrollTweener)
        autoscrollTweener->EndTween(TweenedValue::JumpsToItsEnd, OnComplete::IsCalled);
}

void DOVCrossPromoTrayScrollingElement::HandleScrolledByHand()
{
    FinishAutoScroll();
    ScrollingPromoTray::HandleScrolledByHand();
}

} // namespace vorpex
