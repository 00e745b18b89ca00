// What follows when a shot has come to rest: play on, win, or run out of shots.
#include "game/session/BubbleGameLogic.h"

#include "core/app/KESAppManager.h"
#include "core/app/KESAppRater.h"
#include "core/device/KESUtilDevice.h"
#include "core/time/KESTimers.h"
#include "engine/actions/BoardActions.h"
#include "framework/goals/DOVGoalsManager.h"
#include "game/ads/BubbleAdManager.h"
#include "game/analytics/BubbleAnalyticsManager.h"
#include "game/analytics/events/EconomyEvents.h"
#include "game/analytics/events/LevelEvents.h"
#include "game/analytics/events/ScreenEvents.h"
#include "game/app/BubbleAppManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/BubbleDynamicDifficultyManager.h"
#include "game/session/BubbleUserSettings.h"
#include "game/session/GoalTriggers.h"
#include "game/session/stage/SessionBoard.h"
#include "game/session/stage/SessionFooter.h"
#include "game/session/stage/SessionGameplay.h"
#include "game/session/stage/SessionHeader.h"
#include "game/session/stage/SessionMap.h"
#include "game/session/stage/SessionPlayfield.h"
#include "game/session/stage/SessionPopups.h"
#include "game/session/stage/SessionScreens.h"
#include "game/session/stage/SessionShooter.h"
#include "platform/base/Numbers.h"
#include "services/ads/rewarded/KESRewardedAdEventParams.h"
#include "services/notifications/KESAndroidNotificationService.h"
#include "services/notifications/KESNotificationManager.h"

#include <algorithm>

namespace vorpex
{

/// Saves during play, since a program that is killed can't save. After a shot the save may wait for a second.
static void SaveProgress(SaveTime time)
{
    if (KESAppManager::instance)
        KESAppManager::instance->SaveApplicationStateInBackground(time);
}

// Brings the header up to date, then lets EvaluateGameState decide. That call may end the level,
// so isGameInProgress is asked afresh for each later step. A level that has just ended needs no
// save here, because OnGameWon and OnGameLost save at once.
void BubbleGameLogic::OnBubbleShotAnimationCompleted(bool wasPowerUpShot)
{
    Header().UpdateScoreMeter();
    Header().UpdateBubblesRemainingValue();
    EvaluateGameState();
    Gameplay().UpdateTutorialGuidesForShotCompleted();
    if (isGameInProgress)
        SaveProgress(SaveTime::WithinASecond);
    if (isGameInProgress && !wasPowerUpShot && Playfield().ShouldShowMovesLeftWarning(currentNumOfBullets)) {
        Playfield().StartMovesLeftWarningSequence();
        Shooter().StartMovesLeftWarningAnimations();
    }
}

bool BubbleGameLogic::IsBoardCompleted() const
{
    // Only bubbles with a colour count, so a board can be complete while others are still on it.
    // Without a board the answer is false.
    return activeBoardModel && activeBoardModel->GetNumBubblesWithColor() == 0;
}

// The board is tested before the shots, so a last shot that clears the board wins instead of
// running out.
void BubbleGameLogic::EvaluateGameState()
{
    if (!isGameInProgress)
        return;
    if (IsBoardCompleted()) {
        // The win is booked and saved before the animation starts, so closing the program during
        // the animation doesn't cost the player the result.
        OnGameWon();
        return Board().PerformClearBoardAnimationSequence([] { SaveProgress(SaveTime::WithinASecond); });
    }
    if (currentNumOfBullets > 0)
        return;
    // Compares level numbers, not indices: with the limit at 13, index 12 ends at once and index
    // 13 gets the offer to continue.
    if (levelIndex + 1 <= numLevelsToDisableContinueLevelPopupFor) {
        EndTheGame();
        return;
    }
    Popups().DismissHeaderMenus();
    LoadRemoteConfigDataForContinueLevelPopup();
    // The attempt still counts as in progress while this screen is up, so leaving through
    // BeginLevel or AbandonGame books a loss. With a limit of 1 the video is offered at 0 videos
    // watched and no longer at 1.
    Popups().ShowContinueLevelScreen(*activeBoardModel, BubbleAdManager::VideosWatchedInCurrentGame() <
                                                            currentMaxTimesCanWatchRVToContinue);
}

BubbleLevelPlayedResults BubbleGameLogic::GetCurrentLevelPlayedResults() const
{
    // After a win this has to follow UpdateScoreForBoardClear, which gets the saved shots; read
    // earlier, the results would lack the bonus for clearing the board.
    const BubbleScoreData& data = score.currentScoreData;
    return {data.totalNumPoppedBubbles(), data.totalNumDroppedBubbles(), data.numSavedBullets,
            score.currentTotalScore(), score.GetCurrentStarCount()};
}

// Won.

void BubbleGameLogic::StopLevel()
{
    // Common to a win and a loss: stops what runs on the screen during play. The outcome itself is
    // booked by the callers.
    Shooter().StopSwapCircleAnim();
    Playfield().StopMovesLeftWarningSequence();
    Gameplay().UpdateTutorialGuidesForGameCompleted();
    Popups().DismissHeaderMenus();
}

// Books a win in a fixed order: score, goals and events, difficulty, saga data, unlocking, coins,
// save. Several steps compare the new result with the earlier state, so they have to run before
// the step that overwrites it.
void BubbleGameLogic::OnGameWon()
{
    BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    const Ref<BubbleDynamicDifficultyManager> difficulty = BubbleDynamicDifficultyManager::instance;
    const bool hasDifficulty = _dynamicDifficultyEnabled && difficulty;
    inventory.LoadRemoteConfigDataForGameWon();
    // Cleared early, so that a further EvaluateGameState returns at once and the win can't be
    // booked twice.
    isGameInProgress = false;
    if (gameplayTimer)
        gameplayTimer->Stop();
    StopLevel();

    // Good players start with fewer shots; the score gives them back.
    const float handicap = hasDifficulty ? difficulty->GetPlayerHandicap() : 0;
    // Only a negative handicap adds shots: 5 left with a handicap of -3 score as 8, while a
    // handicap of +3 leaves 5. The goal trigger below gets the real 5.
    const int savedBullets = currentNumOfBullets + (handicap < 0 ? RoundToInt(-handicap) : 0);
    score.UpdateScoreForBoardClear(savedBullets, activeBoardModel->GetAllBubbles());

    const BubbleLevelPlayedResults results = GetCurrentLevelPlayedResults();
    const int levelNumber = levelIndex + 1;
    // Null if the level has no record. It points into levelSagaData, so everything that needs the
    // earlier results has to use it before UpdateWithNewLevelPlayed.
    const BubbleLevelPlayData* earlierPlays = levelSagaData.GetPlayDataForLevel(levelNumber);
    RaiseGoalTrigger(BubbleGameWonTrigger(levelNumber, *activeBoardModel,
                                          earlierPlays ? *earlierPlays : BubbleLevelPlayData(), results,
                                          currentNumOfBullets));
    if (DOVGoalsManager::instance)
        DOVGoalsManager::instance->ProcessCompletedGoals();
    LogAnalyticsEvent(BubbleAnalyticEvents::LevelWon());
    LogAnalyticsEvent(BubbleAnalyticEvents::LevelComplete());
    BubbleAnalyticsManager::LogMilestoneEventIfEligible(levelIndex);

    ResetBoostersAfterGameResult();
    // Only basic shots are passed on as the moves needed. The index is that of the level really
    // played, which may differ from levelIndex.
    if (hasDifficulty)
        difficulty->RecordMovesNeeded(GetActualLevelIndex(levelIndex), static_cast<float>(numBasicShotsUsed));
    // Copied now, because the update on the next step may replace the best results that the
    // player's new ones are to be compared with.
    currentLevelLastBestPlayResults =
        earlierPlays ? std::optional(earlierPlays->bestPlayResults) : std::nullopt;
    levelSagaData.UpdateWithNewLevelPlayed(levelNumber, results);
    Map().UpdateStarsCountText(levelSagaData.GetTotalStarCountForAllLevels());

    // Has to be worked out before the mark is raised. With 9 unlocked, winning index 9 is new and
    // unlocks 10, while winning index 4 again is not new and pays nothing.
    const bool isNewLevel = levelIndex >= highestUnlockedLevelIndex;
    highestUnlockedLevelIndex = std::max(highestUnlockedLevelIndex, levelIndex + 1);
    // A win ends the streak, so the easing of later replays builds up from zero.
    ResetReplayCount();
    if (const auto app = BubbleAppManager::gameInstance())
        app->appRater().PrepareRaterIfNeeded();
    // A negative configured amount counts as 0, so a win can't take coins away.
    coinsEarned = isNewLevel ? std::max(inventory.EconomyParameters().softCurrencyEarnedOnGameWon, 0) : 0;
    if (coinsEarned > 0) {
        inventory.AddCoins(coinsEarned);
        LogAnalyticsEvent(BubbleAnalyticEvents::CurrencyEarned(coinsEarned, "CompletedLevel"));
    }
    // Comes last, so that the save holds the unlocked level, the results and the coins together.
    SaveProgress(SaveTime::Now);
}

void BubbleGameLogic::OnClearBoardAnimationCompleted()
{
    Popups().ShowResultsScreen(*activeBoardModel, {*this, [this] { OnResultsScreenShown(); }});
}

// Shows what follows the results one after another, each step waiting for the one before. An
// awarded goal takes precedence and skips both the end prompt and the question about
// notifications.
void BubbleGameLogic::OnResultsScreenShown()
{
    const Listener<> showGoalsOrPrompt(*this, [this] {
        if (DOVGoalsManager::instance && DOVGoalsManager::instance->IsAnyGoalAwarded())
            return Popups().ShowGoals(); // they may ask about reminders, too
        DisplayEndGamePrompt();
        Popups().Ask(Asking::Notifications, {*this, [this] { ShowNotificationPromptIfNeeded(); }});
    });
    Popups().Ask(Asking::LevelEnd, showGoalsOrPrompt);
}

void BubbleGameLogic::DisplayEndGamePrompt()
{
    // The symbols popup uses up the one prompt for this run of the program. Otherwise the flag is
    // set only if a prompt was really shown, so a failed try is repeated after a later win.
    if (BubbleUserSettings::instance().AttemptToShowSymbolsInfoPopup())
        hasShownEndGamePrompt = true;
    else if (!hasShownEndGamePrompt)
        hasShownEndGamePrompt = Popups().TryToShowEndGamePrompt();
}

void BubbleGameLogic::ShowNotificationPromptIfNeeded()
{
    constexpr int ANDROID_NOTIFICATION_PROMPT_LEVEL_INDEX = 10;
    // Returning here leaves the flag unset, so the question can still come after a later win. The
    // index of 10 is tested against the highest unlocked level, not the one just played.
    if (hasSeenAndroidNotificationPrompt ||
        highestUnlockedLevelIndex < ANDROID_NOTIFICATION_PROMPT_LEVEL_INDEX ||
        !KESAndroidNotificationService::IsPermissionRequired() || !KESNotificationManager::instance ||
        KESNotificationManager::instance->localNotificationsEnabled())
        return;
    Popups().AskForNotifications();
    // Set once the player has been asked, whatever the answer, and saved so that the question
    // isn't repeated in a later run.
    hasSeenAndroidNotificationPrompt = true;
    SaveProgress(SaveTime::WithinASecond);
}

void BubbleGameLogic::ResetBoostersAfterGameResult()
{
    BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    inventory.ClearActivePreLevelBoosters();
    inventory.UpdateCurrentInfinitePreLevelBoostersForGameEnd();
    inventory.ResetLastPurchaseLevelIndexForPreLevelBoosters();
    inventory.ResetNumberOfPowerUpsClaimedThisLevel();
}

// Out of shots.

void BubbleGameLogic::ContinueGameWithMoreBullets(int bulletAmount)
{
    // The caller decides how many shots are added. They aren't added to totalBulletsAllowed, so
    // HasExtraShotsLeft counts them as extras.
    isGameInProgress = true;
    currentNumOfBullets += bulletAmount;
    if (gameplayTimer)
        gameplayTimer->Start();
    // The models have to be brought up to date before the shooter is set up, since it is given all
    // three of them.
    UpdateBulletModelsBasedOnBoard();
    Shooter().SetUpForNewBoard(currentNumOfBullets, currentBulletModel, secondBulletModel, thirdBulletModel);
    Shooter().StartSwapCircleAnim();
    LogAnalyticsEvent(BubbleAnalyticEvents::LevelContinued());
}

void BubbleGameLogic::EndTheGame()
{
    // Sent before OnGameLost, while the level is still in progress and its boosters haven't been
    // reset.
    SendGameLostEvent(false);
    OnGameLost();
    Popups().ShowLevelFailedScreen(*activeBoardModel);
}

void BubbleGameLogic::SendGameLostEvent(bool wasAbandoned)
{
    if (wasAbandoned)
        LogAnalyticsEvent(BubbleAnalyticEvents::LevelQuit("Saga Map"));
    else
        LogAnalyticsEvent(BubbleAnalyticEvents::LevelFailed());
    // Logged for every end, as OnGameWon does too, next to the event that names the outcome.
    LogAnalyticsEvent(BubbleAnalyticEvents::LevelComplete());
}

// Books a loss for failed and abandoned levels alike and shows no screen; that is left to the
// caller. The replay counts are kept, because the next deal of this level builds its easing on
// them.
void BubbleGameLogic::OnGameLost()
{
    isGameInProgress = false;
    if (gameplayTimer)
        gameplayTimer->Stop();
    RaiseGoalTrigger(BubbleGameLostTrigger());
    StopLevel();
    ResetBoostersAfterGameResult();
    ReportFailedLevelToDynamicDifficultyManager();
    SaveProgress(SaveTime::Now);
}

void BubbleGameLogic::ReportFailedLevelToDynamicDifficultyManager()
{
    const Ref<BubbleDynamicDifficultyManager> difficulty = BubbleDynamicDifficultyManager::instance;
    if (!_dynamicDifficultyEnabled || !difficulty || !activeBoardModel)
        return;
    const int cleared = score.currentScoreData.totalNumPoppedOrDropped();
    // The cleared share is measured against all bubbles, popped, dropped or left: 45 cleared and
    // 15 left give 0.75. If there were none at all, nothing is recorded, which avoids a division
    // by zero.
    const int total = cleared + activeBoardModel->GetNumBubbles();
    if (total > 0)
        difficulty->RecordLoss(GetActualLevelIndex(levelIndex), static_cast<float>(numBasicShotsUsed),
                               static_cast<float>(cleared) / static_cast<float>(total));
}

// Ends a level that the player leaves. Unlike EndTheGame it sends the quit event and opens no
// failed screen, since another level or the map comes next.
void BubbleGameLogic::GiveUpLevel()
{
    Footer().TurnPowerUpsOff(false);
    SendGameLostEvent(true);
    OnGameLost();
}

void BubbleGameLogic::AbandonGame()
{
    // A level that has already ended was booked then; without this test it would be booked as lost
    // a second time.
    if (!isGameInProgress)
        return;
    GiveUpLevel();
    Screens().PerformGameLostTransition();
    Shooter().StopSwapCircleAnim();
    BubbleInventoryManager::instance->ClearActivePreLevelBoosters();
}

void BubbleGameLogic::ReplayGame()
{
    Footer().TurnPowerUpsOff(false);
    Board().ClearBoardImmediately();
    RaiseGoalTrigger(BubbleGameLostTrigger());
    // Uses the same index and the kind Chosen, so DealGame counts it as a replay and an ad may
    // come first.
    BeginLevel(levelIndex);
}

// Rewarded videos for other features.

void BubbleGameLogic::DisplayRewardedVideoAd(const JsonObject& adEventParams,
                                             Listener<bool> onVideoAdFinished)
{
    using AdProblem = SessionPopups::AdProblem;
    // Gives the caller its false only after the popup is closed, or at once if no popup could be
    // shown, so the caller gets an answer either way. The popup's name is kept as a view, so it
    // has to outlive the callback; the string literals passed below do.
    const auto explain = [this, onVideoAdFinished](AdProblem problem, std::string_view popupName) {
        if (onVideoAdFinished.IsOrphan()) // nobody waits for the video any more
            return;
        const Listener<> onClosed(*this, [onVideoAdFinished, popupName] {
            onVideoAdFinished(false);
            LogAnalyticsEvent(BubbleAnalyticEvents::PopupClicked(popupName, "Close"));
        });
        if (Popups().ShowAdProblem(problem, onClosed))
            LogAnalyticsEvent(BubbleAnalyticEvents::PopupShown(popupName));
        else
            onVideoAdFinished(false);
    };
    if (!KESUtil::IsInternetAvailable()) {
        explain(AdProblem::NoInternet, "NoConnectionError");
        return;
    }
    // Here the caller gets its answer before the popup opens, which is why the popup has no
    // callback: a second answer would follow when it closes.
    if (KESUtil::IsDontKeepActivitiesEnabled()) {
        onVideoAdFinished(false);
        Popups().ShowAdProblem(AdProblem::ActivitiesNotKept, {});
        return;
    }
    // The video has three possible outcomes, and each leads to an answer: true for a reward,
    // otherwise false by way of explain.
    const Listener<> onRewarded(*this, [onVideoAdFinished] { onVideoAdFinished(true); });
    const Listener<> onSkipped(*this,
                               [explain] { explain(AdProblem::VideoSkipped, "RewardNotEarnedError"); });
    const Listener<> onNoAdShown(*this, [explain] { explain(AdProblem::NoAdShown, "NoAdShownError"); });
    const Ref<KESAdManager> ads = KESAdManager::instance;
    // Without an ad manager this takes the same path as a video that couldn't be shown, so the
    // player is told and the caller isn't left waiting.
    if (!ads)
        onNoAdShown();
    else if (ads->IsRewardedVideoRequestTooSoon())
        onVideoAdFinished(false); // the manager would ignore it, and the caller wait for ever
    else
        ads->DisplayRewardedVideo({}, onRewarded, onSkipped, onNoAdShown,
                                  std::make_shared<KESRewardedAdEventParams>(adEventParams));
}

} // namespace vorpex
