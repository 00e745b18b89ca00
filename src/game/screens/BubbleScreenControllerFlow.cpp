// Which screen follows which, and what happens on arriving there.
#include "game/screens/BubbleScreenController.h"

#include "core/time/KESTimers.h"
#include "core/tween/KESTweenSequencer.h"
#include "framework/ui/loading/DOVLoadingScreenController.h"
#include "game/audio/BubbleMusicManager.h"
#include "game/board/BubbleBoardView.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/data/BubbleScreenTransitionAnimationParameters.h"
#include "game/economy/BubblePrizeBox.h"
#include "game/map/BubbleSagaMap.h"
#include "game/map/BubbleSagaMapLevelNode.h"
#include "game/map/hud/BubbleSagaMapFooterController.h"
#include "game/popups/intros/BubbleLevelIntroPopupBox.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/screens/BubbleSagaMapScreen.h"
#include "game/session/BubbleGameLogic.h"
#include "game/ui/BubbleUIManager.h"

namespace vorpex
{

// Switches without a transition.

void BubbleScreenController::ShowGameplayScreenImmediately()
{
    BubbleUIManager::gameInstance()->HideCrossPromoTray();
    currentScreen = gameplayScreen;
    sagaMapScreen->HideImmediately();
    gameplayScreen->ShowImmediately();
    LoadScreenColorScheme(BubbleGameLogic::instance->ColorDefinitions().currentScreenColorScheme());
}

void BubbleScreenController::ShowSagaMapScreenImmediately()
{
    gameplayScreen->ShowBannerAd(false);
    currentScreen = sagaMapScreen;
    gameplayScreen->HideImmediately();
    sagaMapScreen->ShowImmediately();
    BubbleUIManager::gameInstance()->SetGameplayLetterBoxAlpha(0);
    BubbleUIManager::gameInstance()->SetInventoryHeaderShown(true, false);
}

bool BubbleScreenController::IsBetweenStates() const
{
    return IsAnimatingScreenTransition() || isAwardingPrizeBox || BubbleGameLogic::instance->HasAdTimer() ||
           DOVLoadingScreenController::isLoadingScreenVisible;
}

// One transition at a time.

bool BubbleScreenController::IsAnimatingScreenTransition() const
{
    return transitionSequence && transitionSequence->IsPlaying();
}

void BubbleScreenController::OnScreenTransitionStarted()
{
    if (const Ref<DOVToastSystem> toasts = BubbleUIManager::gameInstance()->ToastSystem())
        toasts->DismissCurrentToast(true);
}

void BubbleScreenController::OnScreenTransitionStateChanged(bool argIsPlaying)
{
    gameplayScreen->OnScreenTransitionStateChanged(argIsPlaying);
    sagaMapScreen->OnScreenTransitionStateChanged(argIsPlaying);
}

void BubbleScreenController::CancelCurrentTransitionAnimation()
{
    // Taken out first: its completion may begin the next one.
    if (IsAnimatingScreenTransition())
        std::exchange(transitionSequence, nullptr)->CancelSequence(false, false);
}

bool BubbleScreenController::AbandonCurrentTransition()
{
    if (!IsAnimatingScreenTransition())
        return false;
    onTransitionComplete = {};
    CancelCurrentTransitionAnimation();
    return true;
}

// To the gameplay screen.

void BubbleScreenController::OnNewGameDealt(Listener<> argOnDealComplete)
{
    // The session holds the new level already, so a deal can't be refused.
    const bool wasUnderWay = AbandonCurrentTransition();
    gameplayScreen->HandleDealNewGame();
    const Listener<> complete(*this, [this, argOnDealComplete] {
        gameplayScreen->HandleNewDealTransitionComplete();
        argOnDealComplete();
    });
    if (!IsGameplayCurrent())
        TransitionToGameplayScreen(true, complete);
    else if (wasUnderWay)
        ArriveOnGameplayScreen(complete);
    else
        complete();
}

void BubbleScreenController::OnGameResumed()
{
    ShowGameplayScreenImmediately();
    gameplayScreen->HandleResumeGame();
    BubbleUIManager::gameInstance()->SetInventoryHeaderShown(false, false);
    ArriveOnGameplayScreen({});
}

void BubbleScreenController::TransitionToGameplayScreen(bool argAnimate, Listener<> argOnComplete)
{
    if (IsGameplayCurrent() || (argAnimate && IsAnimatingScreenTransition()))
        return;
    OnScreenTransitionStarted();
    if (!argAnimate) {
        AbandonCurrentTransition();
        ShowGameplayScreenImmediately();
        BubbleUIManager::gameInstance()->LevelIntroPopupBox()->GetPopupTween(0)->Start();
        return ArriveOnGameplayScreen(argOnComplete);
    }
    BubbleMusicManager::gameInstance()->PauseMusic();
    PerformTransitionToGameplayScreen({*this, [argOnComplete] { ArriveOnGameplayScreen(argOnComplete); }});
}

void BubbleScreenController::ArriveOnGameplayScreen(const Listener<>& argOnComplete)
{
    BubbleMusicManager::gameInstance()->PlayGameplayBackgroundMusic();
    BubbleUIManager::gameInstance()->TryToShowGameplayScreenBannerAd();
    argOnComplete();
}

void BubbleScreenController::HandleLevelPreviewSkipped()
{
    CancelCurrentTransitionAnimation();
    BubbleGameLogic& session = *BubbleGameLogic::instance;
    session.SetShotInputLock(true);
    std::make_shared<KESCountdownTimer>(
        transitionAnimationParams->levelPreviewSkipInputLockDuration,
        KESTimerCallback(session, [&session] { session.SetShotInputLock(false); }))
        ->Start();
}

// To the map.

void BubbleScreenController::TransitionToSagaMapScreen(bool argAnimate, bool argIsLevelReplay,
                                                       Listener<> argOnComplete)
{
    BubbleGameLogic::instance->PrizeBoxSchedule().LoadRemoteConfigDataForSagaMapShown();
    if (IsSagaMapCurrent() || (argAnimate && IsAnimatingScreenTransition()))
        return;
    OnScreenTransitionStarted();
    const Listener<> arrive(*this, [this, argOnComplete] {
        SettleOnSagaMap();
        argOnComplete();
    });
    const Listener<> awardAndArrive(*this, [this, arrive] {
        AttemptToAwardPrizeBoxForSagaMapProgress(BubbleGameLogic::instance->HighestUnlockedLevelIndex(),
                                                 arrive);
    });
    if (argAnimate)
        return PerformGameLostTransitionToSagaMapScreen(awardAndArrive);
    AbandonCurrentTransition();
    ShowSagaMapScreenImmediately();
    (argIsLevelReplay ? arrive : awardAndArrive)();
}

void BubbleScreenController::SettleOnSagaMap()
{
    BubbleMusicManager::gameInstance()->PlaySagaMapBackgroundMusic();
    BubbleUIManager::gameInstance()->ShowCrossPromoTrayIfAble();
    BlockFrameRateLimiter(FRAME_RATE_LIMITER_BLOCK_TIME);
}

bool BubbleScreenController::LeaveLevelForSagaMapAt(int argLevelIndex)
{
    if (IsAnimatingScreenTransition())
        return false;
    wasSagaMapPrizeBoxRecentlyAwarded = false;
    gameplayScreen->GameBoardView()->CancelAllBoardAnimations(true);
    gameplayScreen->ShowBannerAd(false); // its relayout would move the map
    SagaMap()->SetSagaMapToLevel(argLevelIndex);
    return !IsSagaMapCurrent();
}

void BubbleScreenController::PerformGameLostTransition()
{
    // Given up while it came in: a refusal would leave the player in a level that is over.
    if (IsGameplayCurrent() && !BubbleGameLogic::instance->IsGameInProgress())
        AbandonCurrentTransition();
    if (LeaveLevelForSagaMapAt(BubbleGameLogic::instance->LevelIndex()))
        TransitionToSagaMapScreen(
            true, false,
            {*this, [] { BubbleUIManager::gameInstance()->SagaMapFooter()->ShowCurrentLevelButton(); }});
}

void BubbleScreenController::PerformGameWonTransition()
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const int next = session.LevelIndex() + 1;
    if (!LeaveLevelForSagaMapAt(next))
        return;
    OnScreenTransitionStarted();
    const Listener<> goOn(*this, [this, next] {
        isPerformingPostScreenTransitionSequences = true;
        // The next level's popup is about to cover its button.
        BubbleSagaMapFooterController& footer = *BubbleUIManager::gameInstance()->SagaMapFooter();
        footer.HideCurrentLevelButton(false);
        BubbleUIManager::gameInstance()->Ask(
            Asking::NextLevel, Bind<&BubbleSagaMapFooterController::ShowCurrentLevelButton>(footer));
        AttemptToAwardPrizeBoxForSagaMapProgress(next, Bind<&BubbleScreenController::OfferNextLevel>(*this));
    });
    PerformGameWonTransitionToSagaMapScreen(session.LevelIndex(), session.Score().GetCurrentStarCount(),
                                            goOn);
}

void BubbleScreenController::OfferNextLevel()
{
    SettleOnSagaMap();
    const Listener<> onShown(*this, [this] { isPerformingPostScreenTransitionSequences = false; });
    const Listener<> offer(*this, [onShown] {
        BubbleUIManager::gameInstance()->ShowLevelSelectPopupOverMap(
            BubbleGameLogic::instance->HighestUnlockedLevelIndex(), onShown, OpenedBy::Game);
    });
    BubbleUIManager::gameInstance()->Ask(Asking::LevelStart, offer);
}

void BubbleScreenController::MakeWayForLevel(int argLevelIndex, Listener<> argDeal)
{
    isPerformingPostScreenTransitionSequences = true; // nothing else is chosen while a prize box comes first
    BubbleUIManager::gameInstance()->DismissStandingViews();
    if (!IsSagaMapCurrent()) { // from which every level comes in
        SagaMap()->SetSagaMapToLevel(argLevelIndex);
        TransitionToSagaMapScreen(false, true);
    }
    const Listener<> deal(*this, [this, argDeal] {
        isPerformingPostScreenTransitionSequences = false;
        argDeal();
    });
    AttemptToAwardPrizeBoxForSagaMapProgress(argLevelIndex, deal);
}

// Prize boxes.

void BubbleScreenController::AttemptToAwardPrizeBoxForSagaMapProgress(int argNextLevelIndex,
                                                                      const Listener<>& argOnComplete)
{
    if (highestPrizeBoxAwardedLevelIndex >= argNextLevelIndex ||
        !BubbleGameLogic::instance->ShouldAwardPrizeBoxAtLevelIndex(argNextLevelIndex))
        return argOnComplete();
    const Listener<> award(*this, [this, argNextLevelIndex, argOnComplete] {
        if (BubbleGameLogic::instance->IsPrizeBoxVisibleAtLevelIndex(argNextLevelIndex))
            PerformAwardPrizeBoxFromSagaMapNodeAnimation(argNextLevelIndex, argOnComplete);
        else
            ShowPrizeBox(argNextLevelIndex, argOnComplete);
    });
    BubbleUIManager::gameInstance()->Ask(Asking::PrizeBox, award);
}

void BubbleScreenController::PerformAwardPrizeBoxFromSagaMapNodeAnimation(int argNodeLevelIndex,
                                                                          const Listener<>& argOnComplete)
{
    wasSagaMapPrizeBoxRecentlyAwarded = true;
    if (BubbleSagaMapLevelNode* node = SagaMap()->GetNodeForLevelIndex(argNodeLevelIndex))
        node->SetPrizeBoxOpen(true);
    ShowPrizeBox(argNodeLevelIndex, argOnComplete);
}

void BubbleScreenController::ShowPrizeBox(int argLevelIndex, const Listener<>& argOnComplete)
{
    isAwardingPrizeBox = true;
    const Listener<> onDismissed(*this, [this, argOnComplete] {
        isAwardingPrizeBox = false;
        BubbleMusicManager::gameInstance()->PlaySagaMapBackgroundMusic(); // an ad may hold up what follows
        argOnComplete();
    });
    BubbleUIManager::gameInstance()->SagaMapFooter()->ShowCurrentLevelButton(); // the prizes fly into it
    BubbleUIManager::gameInstance()->ShowPrizeBoxPopupForLevel(argLevelIndex, onDismissed);
}

void BubbleScreenController::SyncHighestPrizeBoxAwardedLevelIndex()
{
    highestPrizeBoxAwardedLevelIndex = BubbleGameLogic::instance->HighestUnlockedLevelIndex();
}

} // namespace vorpex
