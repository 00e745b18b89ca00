/*
 * Runs a prize box popup from its appearance to its destruction: it passes the box and the button
 * callbacks to the layouts, grants the contents once or twice, and reports and saves the result.
 * Both buttons share one flag that locks them during a claim or a video. The grant comes before
 * the animation, which then calls Leave when it starts and Finish when it ends. A second flag, set
 * by the grant, tells a normal departure from a popup that was removed unclaimed.
 */
#include "game/popups/prizes/BubblePrizeBoxPopupController.h"

#include "core/app/KESAppManager.h"
#include "game/ads/BubbleAdManager.h"
#include "game/analytics/events/EconomyEvents.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/economy/ClaimedRewards.h"
#include "game/popups/PopupAnalytics.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/stage/SessionFooter.h"
#include "game/ui/BubbleUIManager.h"
#include "services/ads/rewarded/KESRewardedAdEventKeys.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(BubblePrizeBoxPopupController);

// SagaMapLevel gives "PrizeBoxSagaMap"; any other type gives "PrizeBoxInvalidPrizeBox".
std::string BubblePrizeBoxPopupController::GetPopupNameForAnalytics(BubblePrizeBoxPopupType type)
{
    return "PrizeBox" + GetEntryPointNameForAnalytics(type);
}

std::string BubblePrizeBoxPopupController::GetEntryPointNameForAnalytics(BubblePrizeBoxPopupType type)
{
    return type == BubblePrizeBoxPopupType::SagaMapLevel ? "SagaMap" : "InvalidPrizeBox";
}

void BubblePrizeBoxPopupController::Init(BubblePrizeBoxData box)
{
    using Self = BubblePrizeBoxPopupController;
    prizeBoxData = std::move(box);
    ForEachLayout(&Elements::Init, prizeBoxData);
    ForEachLayout(&Elements::SetOnClaimButtonPressedCallback, Bind<&Self::HandleClaimButtonPressed>(*this));
    ForEachLayout(&Elements::SetOnRewardButtonPressedCallback, Bind<&Self::HandleRewardButtonPressed>(*this));
}

void BubblePrizeBoxPopupController::ViewWillBeShown()
{
    BubbleAudioHooks::instance().prizeBoxWindowAppears.Play();
    DisplayedLayout().PlayOpeningAnimation();
    BubbleUIManager::gameInstance()->ShowInventoryHeaderForPopup();
}

// Claiming.

void BubblePrizeBoxPopupController::HandleClaimButtonPressed()
{
    // The first press finds false, sets the flag and goes on; later presses, on either button,
    // find true and return. A plain claim never clears the flag again.
    if (std::exchange(isAnimatingClaimRewards, true))
        return;
    BubbleAudioHooks::instance().prizeBoxClaimButton.Play();
    LogPopupClicked(GetPopupNameForAnalytics(prizeBoxPopupType), "Claim");
    // Granting comes first, so the animation carries no reward and may be cut short.
    Grant(Doubled::No);
    DisplayedLayout().PerformClaimRewardsAnimation(Bind<&BubblePrizeBoxPopupController::Leave>(*this),
                                                   Bind<&BubblePrizeBoxPopupController::Finish>(*this));
}

// Leaving with the back key counts as a claim. During a claim or a video the key has no effect,
// yet the result is still true.
bool BubblePrizeBoxPopupController::HandleBackButtonPressed()
{
    HandleClaimButtonPressed();
    return true;
}

BubblePrizeBoxData BubblePrizeBoxPopupController::DoubledBox() const
{
    // Works on a copy: prizeBoxData must stay single, because Grant adds it twice for a doubled
    // claim.
    BubblePrizeBoxData doubled = prizeBoxData;
    doubled.DoubleAllItems();
    return doubled;
}

void BubblePrizeBoxPopupController::HandleRewardButtonPressed()
{
    if (std::exchange(isAnimatingClaimRewards, true))
        return;
    BubbleAudioHooks::instance().prizeBoxVideoRewardButton.Play();
    LogPopupClicked(GetPopupNameForAnalytics(prizeBoxPopupType), "WatchAd");

    const BubblePrizeBoxData doubled = DoubledBox();
    std::vector<BubblePrizeBoxItemData> rewards = doubled.GetItemDataList();
    // Sorting makes the detail text independent of the order in the box. Items 3 and 7 with
    // doubled counts 2 and 10 give "3_2,7_10".
    std::sort(rewards.begin(), rewards.end());
    std::string details;
    for (const BubblePrizeBoxItemData& item : rewards)
        details += Format("{0}{1}_{2}", details.empty() ? "" : ",", item.itemID, item.count);
    namespace Keys = KESRewardedAdEventKeys::Parameters;
    // The popup may be gone when the video's result arrives, so the callback holds a reference
    // that it tests and its own copy of the box. A popup that hasn't granted yet handles the
    // result itself. Otherwise a reward adds one more portion of the box, and a failure does
    // nothing.
    const auto onFinished = [popup = Ref<BubblePrizeBoxPopupController>(*this),
                             box = prizeBoxData](bool isRewarded) {
        if (popup && !popup->isGranted)
            popup->HandleVideoFinished(isRewarded);
        else if (isRewarded)
            GrantSecondHalf(box);
    };
    BubbleGameLogic::instance->DisplayRewardedVideoAd(
        {{Keys::ENTRY_POINT, GetEntryPointNameForAnalytics(prizeBoxPopupType)},
         {Keys::RV_REWARD_DETAIL, details},
         {Keys::RV_GAINED_REWARD_VAL, doubled.GetTotalItemCount()}},
        onFinished);
}

void BubblePrizeBoxPopupController::HandleVideoFinished(bool isRewarded)
{
    // Without a reward the buttons work again and the box is still unclaimed. With one the lock
    // stays, since the claim follows directly.
    isAnimatingClaimRewards = isRewarded;
    if (!isRewarded)
        return;
    BubbleAdManager::gameInstance()->OnPrizeBoxRewardedVideoShown();
    Grant(Doubled::Yes);
    DisplayedLayout().PerformDoubleRewardsAnimation(DoubledBox(),
                                                    Bind<&BubblePrizeBoxPopupController::Leave>(*this),
                                                    Bind<&BubblePrizeBoxPopupController::Finish>(*this));
}

void BubblePrizeBoxPopupController::Grant(Doubled doubled)
{
    isGranted = true;
    // The original box is added once or twice, while analytics gets a single report with the
    // total: a doubled box of 5 coins makes two additions of 5 and one report of 10. Saving comes
    // last, so that it includes the items and the level index.
    BubbleInventoryManager::instance->AddItemsFromPrizeBox(prizeBoxData);
    if (doubled == Doubled::Yes)
        BubbleInventoryManager::instance->AddItemsFromPrizeBox(prizeBoxData);
    SendAnalyticsEventsForPrizeBox(doubled == Doubled::Yes ? DoubledBox() : prizeBoxData, doubled);
    BubbleScreenController::instance()->SyncHighestPrizeBoxAwardedLevelIndex();
    if (doubled == Doubled::Yes) // paid for by watching a video
        KESAppManager::instance->SaveApplicationState(SaveTime::Now);
    else
        KESAppManager::instance->SaveApplicationStateInBackground(SaveTime::Now);
}

// Static, and limited to the box it is given, because the popup may no longer exist. No animation
// follows, so it refreshes the coin counter and the power-up buttons itself.
void BubblePrizeBoxPopupController::GrantSecondHalf(const BubblePrizeBoxData& box)
{
    BubbleAdManager::gameInstance()->OnPrizeBoxRewardedVideoShown();
    BubbleInventoryManager::instance->AddItemsFromPrizeBox(box);
    // Only the portion added here is reported, under the video's location: 5 coins here, not 10.
    SendAnalyticsEventsForPrizeBox(box, Doubled::Yes);
    BubbleUIManager::gameInstance()->SyncInventoryHeaderCoinCount();
    BubbleGameLogic::instance->Footer().RefreshPowerUpButtonsChargeState();
    KESAppManager::instance->SaveApplicationState(SaveTime::Now);
}

void BubblePrizeBoxPopupController::SendAnalyticsEventsForPrizeBox(const BubblePrizeBoxData& box,
                                                                   Doubled doubled)
{
    const std::string_view location = doubled == Doubled::Yes ? "RVDoubleSagaMap" : "SagaMap";
    ClaimedRewards claimed;
    for (const BubblePrizeBoxItemData& item : box.GetItemDataList()) {
        // An ID without a definition gives null, all three casts then fail, and the item is left
        // out of the report. Coins are logged one entry at a time; power-ups and boosters are
        // collected and logged together after the loop.
        const auto* info = BubbleInventoryItemDefinitions::instance()->GetItemInfoForID(item.itemID);
        if (dynamic_cast<const BubbleCoinItemInfo*>(info))
            LogAnalyticsEvent(BubbleAnalyticEvents::CurrencyEarned(item.count, location));
        else if (const auto* powerUp = dynamic_cast<const BubblePowerUpItemInfo*>(info))
            claimed.AddPowerUp(powerUp->powerUpType(), item.count);
        else if (const auto* booster = dynamic_cast<const BubblePreLevelBoosterItemInfo*>(info))
            claimed.AddBooster(booster->boosterType(), item.count, item.countIsTimeMinutes);
    }
    claimed.LogEvents(location);
}

// Leaving.

void BubblePrizeBoxPopupController::HandleLayoutChanged(const KESLayout& layout)
{
    KESPopup::HandleLayoutChanged(layout);
    ForEachLayout(&Elements::CancelClaimRewardsSequence); // its targets have moved; the counter catches up
}

void BubblePrizeBoxPopupController::ViewWillBeDismissed()
{
    BubbleAudioHooks::instance().windowOutSound.Play();
    BubbleUIManager::gameInstance()->DismissInventoryHeaderForPopup();
}

void BubblePrizeBoxPopupController::ViewWasDismissed()
{
    // After a claim the view is dismissed while the items are still flying. Finishing here would
    // then destroy the popup too early, so the end of the animation does it instead.
    if (!isGranted)
        Finish(); // somebody cleared the view stack; the box will be offered again
}

void BubblePrizeBoxPopupController::Finish()
{
    KESUIManager::instance->DismissViewImmediately(*this);
    // The member is emptied before the call, so the callback can't run a second time from here. It
    // runs while the popup still exists; destruction comes last.
    std::exchange(onDismissedCallback, {})();
    Object().Destroy();
}

} // namespace vorpex
