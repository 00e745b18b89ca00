// From the choice of a level to the player's first touch.
#include "game/session/BubbleGameLogic.h"

#include "core/containers/KESLogger.h"
#include "core/remote/FirebaseRemoteConfig.h"
#include "core/remote/KESAdParams.h"
#include "core/time/KESTimers.h"
#include "engine/actions/BoardActions.h"
#include "framework/analytics/DOVStandardAnalyticsManager.h"
#include "game/ads/BubbleAdManager.h"
#include "game/analytics/events/LevelEvents.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/data/BubbleLevelsManager.h"
#include "game/economy/BubbleDailyBonusManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/goals/BubbleGoalsManager.h"
#include "game/session/BubbleDynamicDifficultyManager.h"
#include "game/session/GoalTriggers.h"
#include "game/session/stage/SessionFooter.h"
#include "game/session/stage/SessionGameplay.h"
#include "game/session/stage/SessionPopups.h"
#include "game/session/stage/SessionScreens.h"
#include "game/session/stage/SessionShooter.h"
#include "services/support/KESCustomerServiceManager.h"

#include <algorithm>
#include <cmath>

namespace vorpex
{

// Takes the level change as far as the screens. A level still in play is booked as lost first, and
// the deal is handed on as a callback for MakeWayForLevel. The callback captures the index and the
// kind by value, so it doesn't depend on anything that changes meanwhile.
void BubbleGameLogic::BeginLevel(int argLevelIndex, DealKind kind)
{
    // The loss has to be booked while levelIndex, the score and the shot counts still describe the
    // old level, because the deal overwrites them.
    if (isGameInProgress)
        GiveUpLevel();
    BubbleInventoryManager::instance->UpdateCurrentInfinitePreLevelBoostersForNewGame();
    const auto deal = [=, this] { DealGame(argLevelIndex, kind == DealKind::Skip); };
    Screens().MakeWayForLevel(argLevelIndex, {*this, deal});
}

// Settles which level is played and whether it counts as a replay, then deals at once or after an
// ad. The DealGame without parameters reads levelIndex from here, so the bookkeeping has to be
// complete before either way is taken.
void BubbleGameLogic::DealGame(int argLevelIndex, bool isSkipToPrizeBox)
{
    constexpr int NUM_SHOTS_NEEDED_TO_EASE_ON_REPLAY = 10;
    const BubbleLevelPlayData* plays = levelSagaData.GetPlayDataForLevel(argLevelIndex + 1);
    // An attempt is counted only at the end of a successful deal, so a level whose deal never
    // happened is still new here and doesn't count as a replay.
    const bool isNew = !plays || plays->numAttempts == 0; // even if closed during its ad
    const bool isReplay = argLevelIndex == levelIndex && !isNew && !isSkipToPrizeBox;
    // Has to be read before the usage counts are reset and before the deal clears the shots, since
    // it judges the attempt that is now over.
    const bool wasRealAttempt = TotalNumShotsUsed() >= NUM_SHOTS_NEEDED_TO_EASE_ON_REPLAY;
    BubbleInventoryManager::instance->ResetPowerUpUsageCounts();
    if (isReplay) {
        ++currentReplayCount;
        // Adds 1 or 0. If attempts of 12, 4 and 15 shots are each followed by a replay,
        // currentReplayCount is 3 but currentReplayEasingCount only 2, so quick restarts don't
        // earn extra shots.
        currentReplayEasingCount += wasRealAttempt;
    } else {
        ResetReplayCount();
    }
    levelIndex = argLevelIndex;
    // Being dealt a level unlocks it, so a jump ahead raises the mark; going back to an earlier
    // level never lowers it.
    highestUnlockedLevelIndex = std::max(highestUnlockedLevelIndex, argLevelIndex);
    const Referable& deal = latestDeal.Renew(); // drops the callbacks of an ad before an earlier deal
    hasAdTimer = false;

    if (isNew)
        UnlockGoalsIfDue();

    const Ref<BubbleAdManager> ads = BubbleAdManager::gameInstance();
    // The order matters: the null test protects the call on ads, and CanShowInterstitialAds judges
    // levelIndex, which was set above to the level about to be dealt.
    if (isSkipToPrizeBox || !ads || !CanShowInterstitialAds() ||
        !ads->ShouldShowAdOnNewGameAfterRewardedVideo()) {
        DealGame();
        return;
    }
    ads->OnAdShownForNewGame();
    // All three callbacks belong to this deal, so a later Renew orphans them and a late answer
    // from the ad can't deal over a newer level. With or without an ad, the deal then goes through
    // DealWithPauseAfterAd.
    const Listener<> onShowStarted(deal, [this] { hasAdTimer = true; });
    const Listener<> onFinished(deal, [this] { DealWithPauseAfterAd(0.25f); });
    const Listener<> onNoAdShown(deal, [this] { DealWithPauseAfterAd(0.1f); });
    ads->DisplayAd(onShowStarted, onFinished, onNoAdShown);
}

void BubbleGameLogic::UnlockGoalsIfDue()
{
    if (const Ref<BubbleGoalsManager> goals = BubbleGoalsManager::gameInstance())
        goals->UnlockGoalsIfDue();
}

// Deals after a short pause. hasAdTimer is set here as well because the ad may never have started,
// and it stays true until the moment of the deal.
void BubbleGameLogic::DealWithPauseAfterAd(float seconds)
{
    hasAdTimer = true;
    const KESTimerCallback deal(latestDeal.Present(), [this] {
        hasAdTimer = false;
        DealGame();
        // Has to stay the last statement: letting go of the timer may destroy the callback that is
        // running, and its captured this with it.
        adDelayTimer = nullptr;
    });
    adDelayTimer = std::make_shared<KESCountdownTimer>(seconds, deal);
    adDelayTimer->Start();
}

// Deals the level at levelIndex. If it can't be loaded, the function returns before it touches the
// board, the shots, the boosters or the number of attempts.
void BubbleGameLogic::DealGame()
{
    std::unique_ptr<BubbleBoard> level = GetGameLevel(levelIndex);
    if (!level) {
        KESLogger::LogErrorFormat("Level {0} can't be dealt: its data is missing or damaged.",
                                  levelIndex + 1);
        return;
    }
    activeBoardModel = std::move(level);
    // Copied before the boosters change the board. The copy also keeps the level's own
    // totalBulletsAllowed, which ResetForNewGame overwrites on the active board and
    // GetActualStartingBulletCountForCurrLevel reads from here.
    currLevelStartState = std::make_unique<BubbleBoard>(activeBoardModel->Clone());
    currentLevelId.clear();
    BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    inventory.UpdateCurrentInfinitePreLevelBoostersForNewGame();
    ApplyBoostersToBoard();
    _colorDefinitions->LoadColorSchemeForBoard(*currLevelStartState, levelIndex);
    // Has to come before the extra shots are added, because it assigns currentNumOfBullets and
    // would wipe them out.
    ResetForNewGame();

    const auto* extraShots =
        inventory.GetPreLevelBoosterDefinitionDataForType(BubblePreLevelBoosterType::ExtraShots);
    // Added after totalBulletsAllowed was recorded, so HasExtraShotsLeft sees these shots as
    // extras.
    if (extraShots && inventory.IsPreLevelBoosterActive(BubblePreLevelBoosterType::ExtraShots))
        currentNumOfBullets += extraShots->boosterExtraShots;
    inventory.UpdatePreLevelBoosterInventoryDependingOnActiveBoosters();

    OnGameDealt();
    levelSagaData.UpdateWithNewAttempt(levelIndex + 1);
    DOVStandardAnalyticsManager::LogConversionValue(DOVConversionEventType::GamesDealt,
                                                    levelSagaData.GetNumGamesDealtTotal());
}

void BubbleGameLogic::ApplyBoostersToBoard()
{
    const BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    // Gives 0 for a booster that is inactive or has no definition, and the conditions below then
    // leave the board alone.
    const auto percentOf = [&inventory](BubblePreLevelBoosterType type) {
        const auto* definition = inventory.GetPreLevelBoosterDefinitionDataForType(type);
        return definition && inventory.IsPreLevelBoosterActive(type) ? definition->distributionPercent : 0;
    };
    if (const int percent = percentOf(BubblePreLevelBoosterType::PopulateBombs))
        activeBoardModel->ConvertBasicBubblesToBombsWithPercentage(percent);
    if (const int percent = percentOf(BubblePreLevelBoosterType::FireFlies))
        activeBoardModel->AddFireFliesToBasicBubblesWithPercentage(percent);
}

// Brings the counters of the attempt back to their start. The remote values are loaded first
// because the number of shots depends on them, for instance through maxReplayEasingLevelIndex.
void BubbleGameLogic::ResetForNewGame()
{
    const Ref<BubbleDynamicDifficultyManager> difficulty = BubbleDynamicDifficultyManager::instance;
    if (difficulty)
        difficulty->LoadRemoteConfigDataForNewDeal();
    LoadRemoteConfigDataForNewDealOrSession();
    score.SetupForNewGame(*activeBoardModel);
    BubbleInventoryManager::instance->ResetPowerUpUsageCountsForCurrentLevel();

    totalNumSwaps = 0;
    firstShot = false;
    currentNumOfBullets = GetActualStartingBulletCountForCurrLevel();
    // The baseline for HasExtraShotsLeft: whatever is added to currentNumOfBullets from now on
    // lies above it.
    activeBoardModel->totalBulletsAllowed = currentNumOfBullets;
    currentReserveShots = difficulty ? difficulty->GetReserveShots(GetActualLevelIndex(levelIndex)) : 0;
    currentReplayEasingShots = GetLevelEasingBulletCount();
    numBasicShotsUsed = 0;
    currentBulletModel = secondBulletModel = thirdBulletModel = prevLoadedBulletModel = nullptr;
    if (const Ref<BubbleAdManager> ads = BubbleAdManager::gameInstance())
        ads->ResetVideosWatchedInGame();
}

// Opens the attempt. Play is announced in stages: the screens finish their transition,
// OnDealTransitionComplete offers the popups, and only OnIntroPopupsDismissed sets
// allIntroPopupsComplete and starts the guides.
void BubbleGameLogic::OnGameDealt()
{
    isGameInProgress = true;
    allIntroPopupsComplete = false;
    StartGameplayTimer(0);
    UpdateBulletModelsBasedOnBoard();
    BubbleInventoryManager::instance->CheckForPowerUpsUnlocked();
    Screens().OnNewGameDealt({*this, [this] { OnDealTransitionComplete(); }});
    Shooter().StartSwapCircleAnim();
    LogAnalyticsEvent(BubbleAnalyticEvents::LevelStart());
    RaiseGoalTrigger(DOVGoalTriggerGameDealt());
    if (KESCustomerServiceManager::instance)
        KESCustomerServiceManager::instance->GetUnreadMessagesCount();
}

// Counts up from playedSeconds: 0 for a new deal, or the time already played when an attempt is
// taken up again.
void BubbleGameLogic::StartGameplayTimer(float playedSeconds)
{
    if (gameplayTimer)
        gameplayTimer->Stop(); // a level that is dealt or loaded anew while it runs
    gameplayTimer = std::make_shared<KESCountupTimer>(KESCountupTimer::INFINITE_COUNT_UP_TIME, playedSeconds);
    gameplayTimer->Start();
}

void BubbleGameLogic::OnDealTransitionComplete()
{
    Popups().AttemptToShowLevelStartPopups({*this, [this] { OnIntroPopupsDismissed(); }});
}

void BubbleGameLogic::OnIntroPopupsDismissed()
{
    allIntroPopupsComplete = true;
    Gameplay().HandleNewDealStarted();
    Footer().TryShowPowerupTutorialGuides(true);
}

// Looks for the next level that can be dealt and skips those that can't. Without isDebugDeal the
// search starts no further than the highest unlocked level: at index 7 with 7 unlocked, it starts
// at 7 again. It tries as many indices as there are levels and deals nothing if all of them fail.
void BubbleGameLogic::DealNextGame(bool isDebugDeal)
{
    const int first = isDebugDeal ? levelIndex + 1 : std::min(levelIndex + 1, highestUnlockedLevelIndex);
    // Indices go on past the library's last level, where its levels repeat.
    for (int next = first; next < first + GetNumLevels(); ++next)
        if (GetGameLevel(next))
            return BeginLevel(next, DealKind::Skip);
}

void BubbleGameLogic::ResumeGame()
{
    // Derived from the shots used, so that an attempt already under way doesn't report its first
    // shot twice.
    firstShot = TotalNumShotsUsed() > 0;
    UpdateBulletModelsBasedOnBoard(); // a shot that couldn't be read would never be replaced
    Screens().OnGameResumed();
    // An attempt saved with a cleared board or without shots is decided here. It may end the
    // level, which is why isGameInProgress is tested again below.
    EvaluateGameState();
    const auto explain = [this] {
        if (!firstShot)
            Popups().AttemptToShowLevelStartPopups({});
    };
    if (isGameInProgress) // the program was perhaps closed before the player saw them
        Popups().Ask(Asking::Instruction, {*this, explain});
}

// How many shots.

int BubbleGameLogic::GetLevelEasingBulletCount() const
{
    constexpr int SECOND_REPLAY_BULLET_ADDITION = 3; // the first replay is not made easier
    constexpr float REPLAY_BULLET_MULTIPLIER = 1.75f;
    // With a limit of -1 even index 0 lies above it, which turns the easing off.
    if (levelIndex > maxReplayEasingLevelIndex || currentReplayEasingCount < 2)
        return 0;
    // Starts at 3 for a count of 2, then multiplies by 1.75 and rounds up: 6 for a count of 3,
    // then 11, 20, 35 and 62. A count of 8 gives 109, which is cut to 99. Stopping at
    // MAX_BULLET_COUNT also keeps a long streak from overflowing the int.
    int shots = SECOND_REPLAY_BULLET_ADDITION;
    for (int replay = 3; replay <= currentReplayEasingCount && shots < MAX_BULLET_COUNT; ++replay)
        shots = static_cast<int>(std::ceil(static_cast<float>(shots) * REPLAY_BULLET_MULTIPLIER));
    return std::min(shots, MAX_BULLET_COUNT);
}

// The shots come either from the dynamic difficulty or from the level itself with its global and
// ad extras, never from both; the easing is added in both cases. A base below 1 counts as 99, and
// the result stays between 1 and 99.
int BubbleGameLogic::GetActualStartingBulletCountForCurrLevel() const
{
    const int actualIndex = GetActualLevelIndex(levelIndex);
    const int easing = GetLevelEasingBulletCount();
    const Ref<BubbleDynamicDifficultyManager> difficulty = BubbleDynamicDifficultyManager::instance;
    if (_dynamicDifficultyEnabled && difficulty) {
        const int moves = difficulty->GetMovesForLevel(actualIndex);
        return std::clamp((moves < 1 ? MAX_BULLET_COUNT : moves) + easing, 1, MAX_BULLET_COUNT);
    }
    constexpr int NUM_GLOBAL_EXTRA_BULLETS = 10;
    constexpr int GLOBAL_EXTRA_BULLETS_START_LEVEL_INDEX = 3;
    const int own = currLevelStartState ? currLevelStartState->totalBulletsAllowed : 0;
    const int global = actualIndex >= GLOBAL_EXTRA_BULLETS_START_LEVEL_INDEX ? NUM_GLOBAL_EXTRA_BULLETS : 0;
    const int fromAdParams = KESAdParams::GetInt(Format("ExtraShotsForLevel{0}", actualIndex + 1), 0);
    // A level with 30 shots of its own at index 5, an easing of 3 and no ad parameter gets 30 + 3
    // + 10 = 43. The lower bound still leaves one shot if the ad parameter is strongly negative.
    return std::clamp((own < 1 ? MAX_BULLET_COUNT : own) + easing + global + fromAdParams, 1,
                      MAX_BULLET_COUNT);
}

bool BubbleGameLogic::CanShowInterstitialAds() const
{
    constexpr int DEFAULT_LEVEL_INDEX_FOR_SHOWING_INTERSTITIAL_ADS = 3;
    // With the default of 3, index 2 shows no ad and index 3, the player's level 4, may show one.
    return levelIndex >= FirebaseRemoteConfig::Shared().GetRemoteConfigValueIntClamped(
                             "level_index_for_showing_interstitial_ads",
                             DEFAULT_LEVEL_INDEX_FOR_SHOWING_INTERSTITIAL_ADS, 0);
}

void BubbleGameLogic::ResetReplayCount()
{
    currentReplayCount = 0;
    currentReplayEasingCount = 0;
}

bool BubbleGameLogic::HasExtraShotsLeft() const
{
    // Left plus used is compared with what was dealt: after a deal of 30, 12 used and 20 left make
    // 32, so extras remain. Once the shots run out the answer is false, whatever was added before.
    return HasAmmo() && activeBoardModel &&
           GetBulletAllowedForCurrLevelIncludingExtrasGivenDuringLevel() >
               activeBoardModel->totalBulletsAllowed;
}

void BubbleGameLogic::AddExtraBubbleShots(int amount)
{
    // A negative amount is ignored. totalBulletsAllowed stays as it is, which is what marks these
    // shots as extras.
    currentNumOfBullets += std::max(amount, 0);
}

// The remote configuration.

void BubbleGameLogic::LoadRemoteConfigDataForNewDealOrSession()
{
    // Read before the easing is worked out in ResetForNewGame, so a changed limit already counts
    // for the level being dealt.
    maxReplayEasingLevelIndex = FirebaseRemoteConfig::Shared().GetRemoteConfigValueIntClamped(
        "max_replay_easing_level_index", defaultMaxReplayEasingLevelIndex, -1);
    BubbleInventoryManager::instance->LoadRemoteConfigDataForNewDealOrSession();
}

void BubbleGameLogic::LoadRemoteConfigDataForContinueLevelPopup()
{
    // EvaluateGameState compares this with the videos watched in the current game right after
    // loading it; at 0 no video is offered.
    currentMaxTimesCanWatchRVToContinue = FirebaseRemoteConfig::Shared().GetRemoteConfigValueIntClamped(
        "max_times_can_watch_rv_to_continue", defaultMaxTimesCanWatchRVToContinue, 0);
    BubbleInventoryManager::instance->LoadRemoteConfigDataForContinueLevelPopupOrShopShown();
}

void BubbleGameLogic::LoadRemoteConfigDataForDailyBonusShown()
{
    BubbleDailyBonusManager::instance->LoadRemoteConfigDataForDailyBonusShown();
}

void BubbleGameLogic::LoadRemoteConfigDataForLevelSelectShown()
{
    BubbleInventoryManager::instance->LoadRemoteConfigDataForLevelSelectShown();
}

} // namespace vorpex
