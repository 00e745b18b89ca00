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
    endsTheGame = true;
    BubbleAudioHooks::instance().buttonShortTapSound.Play();
    LogContinueChoice("Close");
    BubbleAudioHooks::instance().PlayLevelFailedPopupDismissSound(IsChallengeLevel());
    Dismiss();
}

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
    if (endsTheGame)
        BubbleGameLogic::instance->EndTheGame();
    else if (grantedShots > 0)
        BubbleGameplayScreen::Instance()->GetShootingWidgetView()->CelebrateExtraShots(grantedShots);
}

// Playing on.

void BubbleContinueScreenController::OnContinueWithCoinsPressed()
{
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
    GrantShots(ContinueOffer().bubblesEarnedToContinueGameCurrency);
    BubbleInventoryHeaderController::Instance()->PlayCoinsSpentAnimation(cost,
                                                                         {*this, [this] { Dismiss(); }});
    sounds.purchaseWithCurrencySuccessSound.Play();
}

void BubbleContinueScreenController::OnMoreBubblesButtonPressed()
{
    if (IsLeaving())
        return;
    BubbleAudioHooks::instance().playButtonSound.Play();
    LogContinueChoice("ViewAd");
    ShowRewardedVideoForContinueGame();
}

void BubbleContinueScreenController::ShowRewardedVideoForContinueGame()
{
    const Ref<KESAdManager> ads = KESAdManager::instance;
    if (ads && ads->ShouldIgnoreInputBelowAd())
        return;
    const KESRewardedAdEventParams adEventParams("RVMoreBubbles", "BUBBLES",
                                                 ContinueOffer().bubblesEarnedToContinueGameRV);
    const Listener<bool> onFinished(*this, [this](bool isRewarded) {
        if (isRewarded)
            HandleVideoRewarded();
    });
    BubbleGameLogic::instance->DisplayRewardedVideoAd(adEventParams.ToDictionary(), onFinished);
}

void BubbleContinueScreenController::HandleVideoRewarded()
{
    BubbleAdManager::gameInstance()->OnContinueGameRewardedVideoShown();
    GrantShots(ContinueOffer().bubblesEarnedToContinueGameRV);
    // Also below a message box: a slow video's reward may arrive after the message that there is none.
    KESUIManager::instance->DismissView(*this, {.ignoreViewState = true});
}

/// From here on nothing that the player does to the popup can lose the level.
void BubbleContinueScreenController::GrantShots(int shots)
{
    BeginLeaving();
    endsTheGame = false;
    grantedShots = shots;
    SetCanvasGroupInteractable(false);
    BubbleGameLogic::instance->ContinueGameWithMoreBullets(shots);
    KESAppManager::instance->SaveApplicationStateInBackground(SaveTime::Now);
}

} // namespace vorpex
