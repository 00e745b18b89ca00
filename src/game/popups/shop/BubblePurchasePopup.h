#pragma once

#include "core/containers/CallbackList.h"
#include "core/ui/KESPopup.h"
#include "game/popups/shop/BubblePurchasePopupElements.h"

namespace vorpex
{

/// Base of the popups that sell something for coins at the moment when the player reaches for it. The
/// purchase listener pays and hands out the goods; it answers with ShowPaid or ShowRefused.
class BubblePurchasePopup : public KESPopup<BubblePurchasePopupElements>
{
public:
    virtual std::string GetPopupNameForAnalytics() const = 0;
    void AddOnPurchaseListener(const Listener<>& listener) { onPurchaseEvent += listener; }
    /// Told as it begins to leave, with or without a purchase.
    void AddOnDismissListener(const Listener<>& listener) { onDismissEvent += listener; }

    // Both do nothing once it is paid.
    void OnPurchaseButtonPressed();
    void OnExitButtonPressed();

    /// Counts the coins off, then leaves.
    void ShowPaid(int price);
    static void ShowRefused();
    void Dismiss();

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void ViewWillBeShown() override;
    void ViewWillBeDismissed() override;
    bool HandleBackButtonPressed() override;

protected:
    void SetOffer(const std::string& header, const std::string& body, int quantity, int price);
    /// When the coins are counted off.
    virtual void OnPurchaseSuccessful() { Dismiss(); }

private:
    CallbackList<> onPurchaseEvent;
    CallbackList<> onDismissEvent;
    bool isSettled = false; // paid or declined
};

} // namespace vorpex
