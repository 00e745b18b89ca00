/*
 * Runs the offer of more shots after the player has run out: pay with coins, watch a video or give
 * up. Each choice first passes the base's leaving flag, so that two of them can't both take
 * effect. Giving up and granted shots are noted in endsTheGame and grantedShots, and
 * ViewWasDismissed acts on them once the popup is gone. The video's answer arrives in a static
 * method, which reaches the popup through latest and also works without one.
 */
#include "game/popups/level/BubbleContinueScreenController.h"

#include "core/app/KESAppManager.h"
#include "game/ads/BubbleAdManager.h"
#include "game/analytics/events/EconomyEvents.h"
#include "game/analytics/events/LevelEvents.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/popups/coins/BubbleInventoryHeaderController.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/ShootingWidgetView.h"
#include "game/ui/BubbleUIManager.h"
#include "services/ads/rewarded/KESRewardedAdEventParams.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleContinueScreenController);

// Source of both the amounts shown by Init and those charged or granted later, so a change of
// offer belongs there and not in the handlers.
static const BubbleEconomyParameters& ContinueOffer()
{
    return BubbleInventoryManager::instance->EconomyParameters();
}

static void LogContinueChoice(std::string_view option)
{
    LogAnalyticsEvent(BubbleAnalyticEvents::LevelMoreBubblesPopupClicked(
        BubbleContinueScreenController::POPUP_NAME_FOR_ANALYTICS, option));
}

void BubbleContinueScreenController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    using Self = BubbleContinueScreenController;
    BubbleLevelPopup::Init(currentLayout, supportedLayouts);
    // Replaces the popup of an earlier offer, so a late video answer acts on the newest one.
    latest = *this;
    const BubbleEconomyParameters& offer = ContinueOffer();
    ForEachLayout(&Elements::SetRVRewardAmount, offer.bubblesEarnedToContinueGameRV);
    ForEachLayout(&Elements::SetExtraBubbleCoinAmountTextAndCostText, offer.softCurrencyCostToContinueGame,
                  offer.bubblesEarnedToContinueGameCurrency);
    ForEachLayout(&Elements::SetExitButtonCallback, Bind<&Self::OnExitButtonPressed>(*this));
    ForEachLayout(&Elements::SetMoreBubblesButtonCallback, Bind<&Self::OnMoreBubblesButtonPressed>(*this));
    ForEachLayout(&Elements::SetPlayOnWithCoinsButtonCallback,
                  Bind<&Self::OnContinueWithCoinsPressed>(*this));
}

void BubbleContinueScreenController::ViewWillBeShown()
{
    BubbleAudioHooks::instance().PlayLevelFailedPopupAppearSound(IsChallengeLevel());
    BubbleLevelPopup::ViewWillBeShown();
    BubbleUIManager::gameInstance()->ShowInventoryHeaderForPopup();
    LogAnalyticsEvent(BubbleAnalyticEvents::LevelMoreBubblesPopupShown(POPUP_NAME_FOR_ANALYTICS));
}

// Giving up.

void BubbleContinueScreenController::OnExitButtonPressed()
{
    if (!BeginLeaving())
        return;
    // Just a note for ViewWasDismissed: the game ends after the popup has left, not at the tap.
    endsTheGame = true;
    BubbleAudioHooks::instance().buttonShortTapSound.Play();
    LogContinueChoice("Close");
    BubbleAudioHooks::instance().PlayLevelFailedPopupDismissSound(IsChallengeLevel());
    Dismiss();
}

// Back counts as giving up. It returns true even if OnExitButtonPressed ignored it, for instance
// while a video's answer is awaited.
bool BubbleContinueScreenController::HandleBackButtonPressed()
{
    OnExitButtonPressed();
    return true;
}

void BubbleContinueScreenController::ViewWillBeDismissed()
{
    BubbleLevelPopup::ViewWillBeDismissed();
    BubbleUIManager::gameInstance()->DismissInventoryHeaderForPopup();
}

void BubbleContinueScreenController::ViewWasDismissed()
{
    BubbleLevelPopup::ViewWasDismissed();
    // Granted shots take precedence over giving up, so a game that has been continued isn't ended
    // here. If neither is set, the popup closes without touching the game.
    if (grantedShots > 0)
        BubbleGameplayScreen::instance()->GetShootingWidgetView()->CelebrateExtraShots(grantedShots);
    else if (endsTheGame)
        BubbleGameLogic::instance->EndTheGame();
}

// Playing on.

void BubbleContinueScreenController::OnContinueWithCoinsPressed()
{
    // Asks without setting the flag, unlike the other two choices: if the coins don't suffice, the
    // popup must stay usable. GrantShots sets the flag once the payment has succeeded.
    if (IsLeaving())
        return;
    BubbleAudioHooks& sounds = BubbleAudioHooks::instance();
    const int cost = ContinueOffer().softCurrencyCostToContinueGame;
    if (!BubbleInventoryManager::instance->TrySpendCoins(cost)) {
        sounds.purchaseWithCurrencyFailedSound.Play();
        BubbleUIManager::gameInstance()->ShowNotEnoughCurrencyPopup();
        return;
    }
    LogAnalyticsEvent(BubbleAnalyticEvents::CurrencySpent(cost, "ContinueLevel"));
    LogContinueChoice("Coin");
    sounds.playButtonSound.Play();
    // The shots are granted and the state is saved before the coin animation starts, so the
    // purchase doesn't hang on the animation finishing. The animation's callback merely dismisses
    // the popup.
    GrantShots(ContinueOffer().bubblesEarnedToContinueGameCurrency);
    BubbleInventoryHeaderController::instance()->PlayCoinsSpentAnimation(cost,
                                                                         {*this, [this] { Dismiss(); }});
    sounds.purchaseWithCurrencySuccessSound.Play();
}

void BubbleContinueScreenController::OnMoreBubblesButtonPressed()
{
    if (!BeginLeaving()) // until the video's answer nothing else can be chosen
        return;
    BubbleAudioHooks::instance().playButtonSound.Play();
    LogContinueChoice("ViewAd");
    const KESRewardedAdEventParams adEventParams("RVMoreBubbles", "BUBBLES",
                                                 ContinueOffer().bubblesEarnedToContinueGameRV);
    BubbleGameLogic& session = *BubbleGameLogic::instance;
    // The listener is tied to the attempt at the level rather than to this popup, because the
    // answer may come after the popup has gone.
    session.DisplayRewardedVideoAd(adEventParams.ToDictionary(), {session.Attempt(), &HandleVideoFinished});
}

void BubbleContinueScreenController::HandleVideoFinished(bool isRewarded)
{
    if (!isRewarded) {
        // Without a reward the choices open up again. If shots were granted in the meantime, the
        // popup is already on its way out and has to stay locked.
        if (latest && latest->grantedShots == 0)
            latest->CancelLeaving();
        return;
    }
    BubbleAdManager::gameInstance()->OnContinueGameRewardedVideoShown();
    if (!BubbleGameLogic::instance->IsGameInProgress())
        return; // won meanwhile, or given up
    GrantShots(ContinueOffer().bubblesEarnedToContinueGameRV);
    if (latest)
        latest->Dismiss();
}

void BubbleContinueScreenController::GrantShots(int shots)
{
    BubbleGameLogic::instance->ContinueGameWithMoreBullets(shots);
    KESAppManager::instance->SaveApplicationStateInBackground(SaveTime::Now);
    // With no popup left there is no dismissal to wait for, so the new shots are celebrated at
    // once.
    if (!latest)
        return BubbleGameplayScreen::instance()->GetShootingWidgetView()->CelebrateExtraShots(shots);
    // Already set when a video was chosen here, but not after a payment with coins. The result
    // doesn't matter, as the shots are granted either way.
    latest->BeginLeaving();
    // Adds rather than assigns: if 10 bought shots are followed by 5 from a video before the popup
    // has left, ViewWasDismissed celebrates 15.
    latest->grantedShots += shots;
    latest->SetCanvasGroupInteractable(false);
}

} // namespace vorpex
