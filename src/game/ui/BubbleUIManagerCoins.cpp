// The part of the game's view stack that shows the coins, sells things for them and hands out gifts.
#include "game/ui/BubbleUIManager.h"

#include "core/app/KESAppManager.h"
#include "core/ui/KESBackgroundDimmer.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/data/BubbleLazyLoadingDefinitions.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/popups/coins/BubbleInventoryHeaderController.h"
#include "game/popups/daily/BubbleDailyBonusMenuController.h"
#include "game/popups/level/LevelStartController.h"
#include "game/popups/prizes/BubblePrizeBoxPopupController.h"
#include "game/popups/shop/BubblePurchaseBoosterPopupController.h"
#include "game/popups/shop/BubblePurchasePowerUpPopupController.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"

namespace vorpex
{

// The coin counter.

void BubbleUIManager::SetUpInventoryHeader()
{
    inventoryHeaderController->Init(currentLayout, supportedLayouts);
    // Hidden at once, without a fade, by the same path as later hides.
    SetInventoryHeaderShown(false, Animate::No);
}

void BubbleUIManager::DoInventoryHeaderFirstUpdate()
{
    inventoryHeaderController->DoFirstUpdate();
}

void BubbleUIManager::SyncInventoryHeaderCoinCount()
{
    inventoryHeaderController->SyncCoinCount();
}

void BubbleUIManager::SetInventoryHeaderShown(bool show, Animate animate)
{
    BubbleInventoryHeaderController& counter = *inventoryHeaderController;
    // The stack is told before the fade starts, so a counter that is fading out is already no
    // longer a persistent view.
    if (show)
        AddPersistentView(counter);
    else
        RemovePersistentView(counter);
    if (animate == Animate::No)
        counter.SetVisibleImmediately(show);
    else if (show)
        counter.FadeIn();
    else
        counter.FadeOut();
}

void BubbleUIManager::ShowInventoryHeaderAboveDimmer()
{
    inventoryHeaderController->CancelCurrentFadeAnimation(); // the end of a fade-out would put it back
    inventoryHeaderController->MoveAboveObjectInHierarchy(sharedBackgroundDimmer->Object());
}

void BubbleUIManager::ShowInventoryHeaderForPopup()
{
    SetInventoryHeaderShown(true, Animate::Yes);
    // Above the popup, which stands on the dimmer. Between the two it would stay in the dark after a message
    // box, since the dimmer comes back to right below the popup.
    const SceneObject& dimmer = sharedBackgroundDimmer->Object();
    // Has to come before the indices are read. A counter still standing right above the dimmer
    // would itself be the next sibling and be taken for the popup.
    inventoryHeaderController->RestoreOriginalHierarchyPosition();
    // The popup is the sibling after the dimmer. With five children and the dimmer at 3 this gives
    // 4; with the dimmer last, at 4, the limit keeps it at 4 instead of asking for a child 5 that
    // doesn't exist.
    const std::size_t popup =
        std::min<std::size_t>(dimmer.SiblingIndex() + 1, dimmer.Parent()->ChildCount() - 1);
    inventoryHeaderController->MoveAboveObjectInHierarchy(dimmer.Parent()->Child(popup));
}

void BubbleUIManager::DismissInventoryHeaderForPopup()
{
    // A counter that is switched off has nothing to dismiss, and its place in the hierarchy is
    // left as it is.
    if (!inventoryHeaderController->Object().IsSwitchedOn())
        return;
    // On the map the counter stays visible and only goes back to its own place. On other screens
    // it was there for the popup alone, so it fades out.
    if (BubbleScreenController::instance()->IsSagaMapCurrent())
        inventoryHeaderController->RestoreOriginalHierarchyPosition();
    else
        SetInventoryHeaderShown(false, Animate::Yes);
}

// Purchases. Each is paid, handed out and saved before anything moves.

void BubbleUIManager::ShowPurchasePowerUpPopup(BulletBubbleType type, Listener<> onPurchaseComplete)
{
    auto* popup =
        InstantiateMultiLayoutUI<BubblePurchasePowerUpPopupController>(bubblePrefabDefs().powerUpPopupPath);
    // Without its template nothing is sold, so onPurchaseComplete isn't called.
    if (!popup)
        return;
    const BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    const int quantity = inventory.GetPowerUpPurchaseQuantityForType(type);
    // The price is for the whole pack: 3 pieces at 50 coins make 150.
    const int price = quantity * inventory.GetPowerUpPriceForType(type);
    // Type, quantity and price are copied when the popup opens, so the purchase is tried at the
    // same price the popup was set up with.
    const Listener<> purchase(*popup, [=] {
        // A refused purchase ends here: nothing is saved and onPurchaseComplete isn't called.
        if (!BubbleInventoryManager::instance->TryPurchasePowerUps(type, quantity, price))
            return popup->ShowRefused();
        KESAppManager::instance->SaveApplicationStateInBackground(SaveTime::Now);
        onPurchaseComplete();
        popup->ShowPaid(price);
    });
    popup->SetupForPowerUpPurchase(type, quantity, price);
    popup->AddOnPurchaseListener(purchase);
    ShowView(*popup, popup->GetPopupNameForAnalytics());
}

void BubbleUIManager::ShowBoosterPurchasePopup(BubblePreLevelBoosterType type, const Listener<>& onDismiss)
{
    // There may be no definition for the type. The popup is then not even created, so a missing
    // definition and a missing template share the exit below.
    const auto* definition = BubbleInventoryManager::instance->GetPreLevelBoosterDefinitionDataForType(type);
    auto* popup = definition ? InstantiateMultiLayoutUI<BubblePurchaseBoosterPopupController>(
                                   bubblePrefabDefs().boosterBuyPopupPath)
                             : nullptr;
    // Whoever waits for the popup to close has to go on, so onDismiss runs at once.
    if (!popup)
        return onDismiss();
    const int price = definition->GetTotalCostForAmountToGive();
    // The definition is copied into the listener, which runs long after this method has returned.
    // The booster is then bought on the terms that held when the popup opened.
    const Listener<> purchase(*popup, [this, popup, type, price, offer = *definition] {
        // Looked up at the moment of purchase. It is -1 when there is no level start popup to take
        // a level from.
        const int levelIndex = levelStartScreenController ? levelStartScreenController->LevelIndex() : -1;
        if (!BubbleInventoryManager::instance->TryPurchasePreLevelBooster(type, offer, price, levelIndex))
            return popup->ShowRefused();
        KESAppManager::instance->SaveApplicationStateInBackground(SaveTime::Now);
        popup->ShowPaid(price);
    });
    popup->SetupForBoosterPurchase(type, definition->boosterAmountToGive, price);
    popup->AddOnPurchaseListener(purchase);
    // Tied to the popup's dismissal, not to the purchase, so it doesn't tell the caller whether
    // anything was bought.
    popup->AddOnDismissListener(onDismiss);
    ShowView(*popup, popup->GetPopupNameForAnalytics());
}

// Prize boxes.

BubblePrizeBoxPopupController* BubbleUIManager::GetPrizeBoxPopupForData(const BubblePrizeBoxData& box)
{
    auto* popup = InstantiateMultiLayoutUI<BubblePrizeBoxPopupController>(bubblePrefabDefs().prizeBoxPopup);
    // The popup is only filled here. The caller has to pass it to ShowView, and gets null when the
    // template is missing.
    if (popup)
        popup->Init(box);
    return popup;
}

void BubbleUIManager::ShowPrizeBoxPopupForLevel(int levelIndex, const Listener<>& onDismissed)
{
    constexpr auto TYPE = BubblePrizeBoxPopupType::SagaMapLevel;
    const auto box = BubbleGameLogic::instance->GetPrizeBoxDataAtLevelIndex(levelIndex);
    // Covers two cases, a level that has no prize box and a popup that couldn't be created. Both
    // end in onDismissed straight away, so a caller may ask for any level without checking it
    // first.
    BubblePrizeBoxPopupController* popup = box ? GetPrizeBoxPopupForData(*box) : nullptr;
    if (!popup)
        return onDismissed();
    popup->SetPrizeBoxPopupType(TYPE);
    popup->SetOnDismissedCallback(onDismissed);
    ShowView(*popup, BubblePrizeBoxPopupController::GetPopupNameForAnalytics(TYPE));
}

// The daily bonus.

void BubbleUIManager::ShowDailyBonusMenu(int dayIndex, Listener<> onDismissed)
{
    if (IsDailyBonusUIShowing())
        return onDismissed(); // a second menu would grant the day again
    BubbleGameLogic::instance->LoadRemoteConfigDataForDailyBonusShown();
    BubbleAudioHooks::instance().dailyBonusAppearSound.Play();
    auto* menu = InstantiateMultiLayoutUI<BubbleDailyBonusMenuController>(
        bubblePrefabDefs().dailyBonusMenuControllerPath);
    if (!menu)
        return onDismissed();
    // The listener may be moved only here, since the early exits above still had to call it.
    menu->SetOnDismissedAction(std::move(onDismissed));
    menu->SetNumConsecutivePlayedDays(dayIndex);
    ShowView(*menu, BubbleDailyBonusMenuController::POPUP_NAME_FOR_ANALYTICS);
}

bool BubbleUIManager::IsDailyBonusUIShowing() const
{
    // Looks through the displayed views by type, so no pointer to the menu has to be kept.
    return IsViewTypeDisplayed<BubbleDailyBonusMenuController>();
}

bool BubbleUIManager::HasRoomForDailyBonus() const
{
    // HasRoomToAsk would also agree during a level or on the results screen, so the map is tested
    // separately. Requests that are already waiting go before the daily bonus.
    return HasRoomToAsk() && asking.IsEmpty() && BubbleScreenController::instance()->IsSagaMapCurrent();
}

} // namespace vorpex
