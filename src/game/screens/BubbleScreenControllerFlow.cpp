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
    // Set before the colour scheme is applied at the end, because LoadScreenColorScheme shows the
    // letter box only when the gameplay screen is current.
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
    // The counterpart of LoadScreenColorScheme, which sets it to 1 for the gameplay screen.
    BubbleUIManager::gameInstance()->SetGameplayLetterBoxAlpha(0);
    BubbleUIManager::gameInstance()->SetInventoryHeaderShown(true, Animate::No);
}

bool BubbleScreenController::IsBetweenStates() const
{
    return IsAnimatingScreenTransition() || isAwardingPrizeBox || BubbleGameLogic::instance->HasAdTimer() ||
           DOVLoadingScreenController::isLoadingScreenVisible;
}

// One transition at a time.

bool BubbleScreenController::IsAnimatingScreenTransition() const
{
    // A sequence that has finished stays in the field, so a check for null alone wouldn't do.
    return transitionSequence && transitionSequence->IsPlaying();
}

void BubbleScreenController::OnScreenTransitionStarted()
{
    // Switches without animation come through here too. There may be no toast system, hence the
    // check.
    if (const Ref<DOVToastSystem> toasts = BubbleUIManager::gameInstance()->ToastSystem())
        toasts->DismissCurrentToast(true);
}

void BubbleScreenController::OnScreenTransitionStateChanged(bool isPlaying)
{
    gameplayScreen->OnScreenTransitionStateChanged(isPlaying);
    sagaMapScreen->OnScreenTransitionStateChanged(isPlaying);
}

void BubbleScreenController::CancelCurrentTransitionAnimation()
{
    // Taken out first: its completion may begin the next one.
    if (IsAnimatingScreenTransition())
        std::exchange(transitionSequence, nullptr)->CancelSequence();
}

bool BubbleScreenController::AbandonCurrentTransition()
{
    if (!IsAnimatingScreenTransition())
        return false;
    // Cleared before the cancel, which runs to the end of the sequence and would otherwise call
    // it. The caller then has to do what the dropped callback would have done on arrival.
    onTransitionComplete = {};
    CancelCurrentTransitionAnimation();
    return true;
}

// To the gameplay screen.

void BubbleScreenController::OnNewGameDealt(Listener<> onDealComplete)
{
    // The session holds the new level already, so a deal can't be refused.
    const bool wasUnderWay = AbandonCurrentTransition();
    // The new board is set up before the switch, so that the transition already shows the new
    // level.
    gameplayScreen->HandleDealNewGame();
    const Listener<> complete(*this, [this, onDealComplete] {
        gameplayScreen->HandleNewDealTransitionComplete();
        onDealComplete();
    });
    // From the map the level comes in animated; the abandoned transition can't cause a refusal any
    // more. If the gameplay screen was just coming in, the dropped callback would have started
    // music and banner, so the arrival is made up for here. On a gameplay screen at rest, as in a
    // replay, only the completion is left.
    if (!IsGameplayCurrent())
        TransitionToGameplayScreen(Animate::Yes, complete);
    else if (wasUnderWay)
        ArriveOnGameplayScreen(complete);
    else
        complete();
}

void BubbleScreenController::OnGameResumed()
{
    // Called directly, because TransitionToGameplayScreen would return early if this screen were
    // already current, and would start the intro popup's tween as well.
    ShowGameplayScreenImmediately();
    gameplayScreen->HandleResumeGame();
    BubbleUIManager::gameInstance()->SetInventoryHeaderShown(false, Animate::No);
    ArriveOnGameplayScreen({});
}

void BubbleScreenController::TransitionToGameplayScreen(Animate animate, Listener<> onComplete)
{
    // A refused call drops onComplete without calling it. A caller that depends on it must check
    // first, as OnNewGameDealt does.
    if (IsGameplayCurrent() || (animate == Animate::Yes && IsAnimatingScreenTransition()))
        return;
    OnScreenTransitionStarted();
    if (animate == Animate::No) {
        // Must come before the switch: cancelling jumps to the end state of the old transition,
        // which could otherwise undo what the switch has just shown.
        AbandonCurrentTransition();
        ShowGameplayScreenImmediately();
        BubbleUIManager::gameInstance()->LevelIntroPopupBox()->GetPopupTween(0)->Start();
        return ArriveOnGameplayScreen(onComplete);
    }
    // Silent on the way; ArriveOnGameplayScreen starts the gameplay music at the end.
    BubbleMusicManager::gameInstance()->PauseMusic();
    PerformTransitionToGameplayScreen({*this, [onComplete] { ArriveOnGameplayScreen(onComplete); }});
}

void BubbleScreenController::ArriveOnGameplayScreen(const Listener<>& onComplete)
{
    BubbleMusicManager::gameInstance()->PlayGameplayBackgroundMusic();
    BubbleUIManager::gameInstance()->TryToShowGameplayScreenBannerAd();
    // Comes last, so that what it begins finds music and banner already dealt with.
    onComplete();
}

void BubbleScreenController::HandleLevelPreviewSkipped()
{
    // This cancel keeps the completion callback, unlike AbandonCurrentTransition, so a skipped
    // preview still ends in the normal arrival. Shots are locked only afterwards and for a short
    // time, so that touches right after the skip don't fire.
    CancelCurrentTransitionAnimation();
    BubbleGameLogic& session = *BubbleGameLogic::instance;
    session.SetShotInputLock(true);
    std::make_shared<KESCountdownTimer>(
        transitionAnimationParams->levelPreviewSkipInputLockDuration,
        KESTimerCallback(session, [&session] { session.SetShotInputLock(false); }))
        ->Start();
}

// To the map.

void BubbleScreenController::TransitionToSagaMapScreen(Animate animate, bool isLevelReplay,
                                                       Listener<> onComplete)
{
    // Stands before the guard, so it happens even when the map is already current or the switch is
    // refused.
    BubbleGameLogic::instance->PrizeBoxSchedule().LoadRemoteConfigDataForSagaMapShown();
    if (IsSagaMapCurrent() || (animate == Animate::Yes && IsAnimatingScreenTransition()))
        return;
    OnScreenTransitionStarted();
    const Listener<> arrive(*this, [this, onComplete] {
        SettleOnSagaMap();
        onComplete();
    });
    // Wraps `arrive`, which gives the order prize box, music and tray, then the caller's
    // completion. The highest unlocked level is read when this runs, not when it is built.
    const Listener<> awardAndArrive(*this, [this, arrive] {
        AttemptToAwardPrizeBoxForSagaMapProgress(BubbleGameLogic::instance->HighestUnlockedLevelIndex(),
                                                 arrive);
    });
    // The replay flag counts only without animation. MakeWayForLevel, which passes true, switches
    // that way.
    if (animate == Animate::Yes)
        return PerformGameLostTransitionToSagaMapScreen(awardAndArrive);
    AbandonCurrentTransition();
    ShowSagaMapScreenImmediately();
    (isLevelReplay ? arrive : awardAndArrive)();
}

void BubbleScreenController::SettleOnSagaMap()
{
    BubbleMusicManager::gameInstance()->PlaySagaMapBackgroundMusic();
    BubbleUIManager::gameInstance()->ShowCrossPromoTrayIfAble();
    // The hold starts after any prize box has been dismissed, and arriving again restarts it.
    BlockFrameRateLimiter(FRAME_RATE_LIMITER_BLOCK_TIME);
}

bool BubbleScreenController::LeaveLevelForSagaMapAt(int levelIndex)
{
    // False has two meanings. During a transition nothing has been touched; if the map is already
    // current, the board's animations are cancelled and the map has moved, and only the transition
    // is left out.
    if (IsAnimatingScreenTransition())
        return false;
    wasSagaMapPrizeBoxRecentlyAwarded = false;
    gameplayScreen->GameBoardView()->CancelAllBoardAnimations(true);
    gameplayScreen->ShowBannerAd(false); // its relayout would move the map
    // Moved before the transition starts, so that the map comes in at the right place.
    SagaMap()->SetSagaMapToLevel(levelIndex);
    return !IsSagaMapCurrent();
}

void BubbleScreenController::PerformGameLostTransition()
{
    // Given up while it came in: a refusal would leave the player in a level that is over.
    if (IsGameplayCurrent() && !BubbleGameLogic::instance->IsGameInProgress())
        AbandonCurrentTransition();
    // A lost level leaves the map at that same level, while a won one moves it to the next. The
    // button is shown as the completion, hence after a prize box that may be due.
    if (LeaveLevelForSagaMapAt(BubbleGameLogic::instance->LevelIndex()))
        TransitionToSagaMapScreen(
            Animate::Yes, false,
            {*this, [] { BubbleUIManager::gameInstance()->SagaMapFooter()->ShowCurrentLevelButton(); }});
}

void BubbleScreenController::PerformGameWonTransition()
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    // After level index 7 the map moves to 8 and the prize box is looked up for 8, while the
    // transition below gets 7, whose stars it awards.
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
        // OfferNextLevel runs at once if no box is due, otherwise when the box's popup is
        // dismissed.
        AttemptToAwardPrizeBoxForSagaMapProgress(next, Bind<&BubbleScreenController::OfferNextLevel>(*this));
    });
    PerformGameWonTransitionToSagaMapScreen(session.LevelIndex(), session.Score().GetCurrentStarCount(),
                                            goOn);
}

void BubbleScreenController::OfferNextLevel()
{
    SettleOnSagaMap();
    // Cleared when the popup is shown, not when it is asked for, so the player can't choose a
    // level while the offer waits.
    const Listener<> onShown(*this, [this] { isPerformingPostScreenTransitionSequences = false; });
    const Listener<> offer(*this, [onShown] {
        BubbleUIManager::gameInstance()->ShowLevelSelectPopupOverMap(
            BubbleGameLogic::instance->HighestUnlockedLevelIndex(), onShown, AnswersTaps::OnceSeen);
    });
    BubbleUIManager::gameInstance()->Ask(Asking::LevelStart, offer);
}

void BubbleScreenController::MakeWayForLevel(int levelIndex, Listener<> deal)
{
    isPerformingPostScreenTransitionSequences = true; // nothing else is chosen while a prize box comes first
    BubbleUIManager::gameInstance()->DismissStandingViews();
    if (!IsSagaMapCurrent()) { // from which every level comes in
        SagaMap()->SetSagaMapToLevel(levelIndex);
        // Passing true keeps the switch from awarding a box on arrival. It is asked for below with
        // this level's index, and would otherwise come up twice.
        TransitionToSagaMapScreen(Animate::No, true);
    }
    const Listener<> proceed(*this, [this, deal] {
        // Cleared before the deal, so that the level doesn't begin with the map's flag still set.
        isPerformingPostScreenTransitionSequences = false;
        deal();
    });
    AttemptToAwardPrizeBoxForSagaMapProgress(levelIndex, proceed);
}

// Prize boxes.

void BubbleScreenController::AttemptToAwardPrizeBoxForSagaMapProgress(int nextLevelIndex,
                                                                      const Listener<>& onComplete)
{
    // With 10 stored, index 10 goes straight on, since 10 >= 10, while 11 is left to the session's
    // answer. The completion runs at once here, possibly before the caller's next line.
    if (highestPrizeBoxAwardedLevelIndex >= nextLevelIndex ||
        !BubbleGameLogic::instance->ShouldAwardPrizeBoxAtLevelIndex(nextLevelIndex))
        return onComplete();
    const Listener<> award(*this, [this, nextLevelIndex, onComplete] {
        // Checked when the request is granted rather than when it is made. Without a visible box
        // on the map, the popup opens with no node to change.
        if (BubbleGameLogic::instance->IsPrizeBoxVisibleAtLevelIndex(nextLevelIndex))
            PerformAwardPrizeBoxFromSagaMapNodeAnimation(nextLevelIndex, onComplete);
        else
            ShowPrizeBox(nextLevelIndex, onComplete);
    });
    BubbleUIManager::gameInstance()->Ask(Asking::PrizeBox, award);
}

void BubbleScreenController::PerformAwardPrizeBoxFromSagaMapNodeAnimation(int nodeLevelIndex,
                                                                          const Listener<>& onComplete)
{
    // LeaveLevelForSagaMapAt clears this flag when the player leaves the next level.
    wasSagaMapPrizeBoxRecentlyAwarded = true;
    // The map may have no node for this level. The popup is shown all the same, so the prizes
    // don't depend on it.
    if (BubbleSagaMapLevelNode* node = SagaMap()->GetNodeForLevelIndex(nodeLevelIndex))
        node->SetPrizeBoxOpen(true);
    ShowPrizeBox(nodeLevelIndex, onComplete);
}

void BubbleScreenController::ShowPrizeBox(int levelIndex, const Listener<>& onComplete)
{
    isAwardingPrizeBox = true;
    const Listener<> onDismissed(*this, [this, onComplete] {
        // Cleared before onComplete, because IsBetweenStates is true while it is set, and the next
        // popup or level couldn't open.
        isAwardingPrizeBox = false;
        BubbleMusicManager::gameInstance()->PlaySagaMapBackgroundMusic(); // an ad may hold up what follows
        onComplete();
    });
    BubbleUIManager::gameInstance()->SagaMapFooter()->ShowCurrentLevelButton(); // the prizes fly into it
    BubbleUIManager::gameInstance()->ShowPrizeBoxPopupForLevel(levelIndex, onDismissed);
}

void BubbleScreenController::SyncHighestPrizeBoxAwardedLevelIndex()
{
    // Takes the highest unlocked level, not the level of the box. With 12 unlocked it stores 12,
    // so neither 12 nor a replayed 5 offers a box again, and ListSaved carries that over to the
    // next start.
    highestPrizeBoxAwardedLevelIndex = BubbleGameLogic::instance->HighestUnlockedLevelIndex();
}

} // namespace vorpex
