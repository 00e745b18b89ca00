/*
 * Shows an offer for coins and guards its end. A press on the purchase button only tells the
 * listeners, who answer with ShowPaid or ShowRefused. Once paid, the popup stays until the coins
 * are counted off and then dismisses itself; a refusal leaves it open. The flag isSettled lets
 * only one ending through.
 */
#include "game/popups/shop/BubblePurchasePopup.h"

#include "core/localization/GroupedNumber.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/audio/BubbleMusicManager.h"
#include "game/popups/PopupAnalytics.h"
#include "game/popups/coins/BubbleInventoryHeaderController.h"
#include "game/ui/BubbleUIManager.h"

namespace vorpex
{

void BubblePurchasePopup::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    KESPopup::Init(currentLayout, supportedLayouts);
    ForEachLayout(&Elements::SetDismissButtonCallback,
                  Bind<&BubblePurchasePopup::OnExitButtonPressed>(*this));
    ForEachLayout(&Elements::SetPurchaseButtonCallback,
                  Bind<&BubblePurchasePopup::OnPurchaseButtonPressed>(*this));
}

void BubblePurchasePopup::SetOffer(const std::string& header, const std::string& body, int quantity,
                                   int price)
{
    const std::string multiplesPrefix = "<b>×</b>";
    ForEachLayout(&Elements::SetHeaderText, header);
    ForEachLayout(&Elements::SetBodyText, body);
    // A quantity of 3 shows as a bold multiplication sign followed by 3; the price has no sign.
    ForEachLayout(&Elements::SetQuantityText, multiplesPrefix + GroupedNumber(quantity));
    ForEachLayout(&Elements::SetPriceText, GroupedNumber(price));
}

void BubblePurchasePopup::ViewWillBeShown()
{
    BubbleAudioHooks::instance().windowInSound.Play();
    BubbleMusicManager::gameInstance()->PauseMusic();
    BubbleUIManager::gameInstance()->ShowInventoryHeaderForPopup();
}

// Buying.

void BubblePurchasePopup::OnPurchaseButtonPressed()
{
    // Only read here, not set: the purchase may be refused, and the player must then be able to
    // press again.
    if (isSettled)
        return;
    BubbleAudioHooks::instance().buttonShortTapSound.Play();
    LogPopupClicked(GetPopupNameForAnalytics(), "Coins");
    onPurchaseEvent();
}

void BubblePurchasePopup::ShowPaid(int price)
{
    // Set before the animation starts, so that neither button nor the back button can act while
    // the coins are counted.
    isSettled = true;
    SetCanvasGroupInteractable(false);
    BubbleInventoryHeaderController::instance()->PlayCoinsSpentAnimation(
        price, Bind<&BubblePurchasePopup::OnPurchaseSuccessful>(*this));
    BubbleAudioHooks::instance().purchaseWithCurrencySuccessSound.Play();
}

void BubblePurchasePopup::ShowRefused()
{
    BubbleAudioHooks::instance().purchaseWithCurrencyFailedSound.Play();
    BubbleUIManager::gameInstance()->ShowNotEnoughCurrencyPopup();
}

// Leaving.

void BubblePurchasePopup::OnExitButtonPressed()
{
    // Tests and sets in one step, so a second press on close, or a purchase after it, does
    // nothing.
    if (std::exchange(isSettled, true))
        return;
    BubbleAudioHooks::instance().buttonShortTapSound.Play();
    LogPopupClicked(GetPopupNameForAnalytics(), "Close");
    Dismiss();
}

bool BubblePurchasePopup::HandleBackButtonPressed()
{
    OnExitButtonPressed();
    return true;
}

void BubblePurchasePopup::Dismiss()
{
    // If the base refuses, the sound, the music and the dismiss listeners are all left alone. A
    // paid popup comes here directly, as OnExitButtonPressed would turn it away.
    if (!KESPopup::Dismiss())
        return;
    BubbleAudioHooks::instance().windowOutSound.Play();
    BubbleMusicManager::gameInstance()->ResumeMusic();
    onDismissEvent();
}

void BubblePurchasePopup::ViewWillBeDismissed()
{
    // Undoes the header shown in ViewWillBeShown, on which ShowPaid plays the coins.
    BubbleUIManager::gameInstance()->DismissInventoryHeaderForPopup();
}

} // namespace vorpex
