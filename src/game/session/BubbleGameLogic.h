#pragma once

#include "core/app/RestoreLinks.h"
#include "core/managers/KESSingletonBehaviour.h"
#include "engine/level/BubbleBoard.h"
#include "engine/level/BubbleLevelSagaData.h"
#include "game/Forward.h"
#include "game/session/BubbleScore.h"
#include "game/session/TutorialProgress.h"
#include "game/session/stage/SessionStage.h"
#include "platform/base/Json.h"
#include "platform/base/Listener.h"
#include "platform/base/Occasion.h"

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>

namespace vorpex
{

class BubbleInstructionPopupDefinitions;
class BubbleLevelsManager;
class BubblePrizeBoxData;
class BubblePrizeBoxSchedule;
class KESCountdownTimer;
class KESCountupTimer;
class KESTimerBase;

/// One level attempt at a time: the board in play, the shots, the score, the end, and the player's progress.
///
/// Level indices count from 0; the number shown to the player is the index + 1.
class BubbleGameLogic : public KESSingletonManagerBehaviour<BubbleGameLogic>
{
public:
    static constexpr int DEFAULT_NUM_COLS = 11;
    static constexpr float DEFAULT_SHOOTER_TO_BOTTOM_ROW_DIST = 6;
    static constexpr int MAX_BULLET_COUNT = 99;

    BubbleGameLogic();
    ~BubbleGameLogic() override;
    /// True once the session exists and its first update has run.
    static bool IsInitialized();

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void ListSaved(Saved& save) override;
    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;
    void Describe(FieldVisitor& fields) override;

    // Who shows the session. Set before the first update.

    SessionStage stage;
    SessionBoard& Board() const;
    SessionShooter& Shooter() const;
    SessionHeader& Header() const;
    SessionFooter& Footer() const;
    SessionGameplay& Gameplay() const;
    SessionScreens& Screens() const;
    SessionPlayfield& Playfield() const;
    SessionPopups& Popups() const;
    SessionShop& Shop() const;
    SessionMap& Map() const;

    // State, for screens, goals and analytics.

    int LevelIndex() const { return levelIndex; }
    const Referable& Attempt() const { return latestDeal.Present(); } // owns the callbacks that belong to it
    int HighestUnlockedLevelIndex() const { return highestUnlockedLevelIndex; }
    bool IsGameInProgress() const { return isGameInProgress; }
    /// False from the deal until the popups at the level's start are dismissed.
    bool AllIntroPopupsComplete() const { return allIntroPopupsComplete; }
    bool IsFirstPlaySession() const { return isFirstPlaySession; }
    /// Null while no level was dealt.
    const BubbleBoard* ActiveBoardModel() const { return activeBoardModel.get(); }
    BubbleBoard* ActiveBoardModel() { return activeBoardModel.get(); }
    const BubbleBoard* CurrLevelStartState() const { return currLevelStartState.get(); }
    /// The MD5 of the start state's text, which tells versions of a level apart. Empty without a level.
    const std::string& CurrentLevelId() const;
    int CurrentNumCols() const;
    float CurrentShooterDist() const;
    const BulletBubblePtr& CurrentBulletModel() const { return currentBulletModel; }
    const BulletBubblePtr& SecondBulletModel() const { return secondBulletModel; }
    const BulletBubblePtr& ThirdBulletModel() const { return thirdBulletModel; }
    int CurrentNumOfBullets() const { return currentNumOfBullets; }
    bool HasAmmo() const { return currentNumOfBullets > 0; }
    int NumBasicShotsUsed() const { return numBasicShotsUsed; }
    int TotalNumShotsUsed() const;
    int TotalNumSwaps() const { return totalNumSwaps; }
    int CurrentReserveShots() const { return currentReserveShots; }
    int CurrentReplayEasingShots() const { return currentReplayEasingShots; }
    int CurrentReplayCount() const { return currentReplayCount; }
    bool IsReplayingGame() const { return currentReplayCount > 0; }
    int GetBulletAllowedForCurrLevelIncludingExtrasGivenDuringLevel() const
    {
        return currentNumOfBullets + numBasicShotsUsed;
    }
    /// Shots that came after the deal, by coins, a video or a booster, and aren't used up.
    bool HasExtraShotsLeft() const;
    float GetGameplaySeconds() const;
    bool HasAdTimer() const { return hasAdTimer; }
    /// What the last won level paid; 0 for one that had been won before.
    int CoinsEarned() const { return coinsEarned; }
    float GetGoalCompleteFraction() const;
    float GetGoalCompletePercent() const { return 100 * GetGoalCompleteFraction(); }
    const BubbleScore& Score() const { return score; }
    const BubbleLevelSagaData& LevelSagaData() const { return levelSagaData; }
    bool DynamicDifficultyEnabled() const { return _dynamicDifficultyEnabled; }
    /// The level's best results before the last win; nothing when there were none.
    const std::optional<BubbleLevelPlayedResults>& CurrentLevelLastBestPlayResults() const
    {
        return currentLevelLastBestPlayResults;
    }
    BubbleDefinitions& GetBubbleDefinitions() const { return *_bubbleDefinitions; }
    BubbleColorDefinitions& ColorDefinitions() const { return *_colorDefinitions; }
    BubbleInstructionPopupDefinitions& InstructionPopupDefinitions() const
    {
        return *_instructionPopupDefinitions;
    }
    const BubbleScoringParameters& ScoringParameters() const { return *_scoringParameters; }

    // Levels, by index. Beyond the last one the levels repeat.

    int GetNumLevels() const;
    int MaxLevelIndex() const { return GetNumLevels() - 1; }
    int GetLoopedLevelIndex(int argLevelIndex) const;
    /// Of the level that is really played: the advertising service may put another one in its place.
    int GetActualLevelIndex(int argLevelIndex) const;
    std::string GetGameLevelData(int argLevelIndex) const;
    /// The level as it is dealt; null when its data is missing or damaged, or its board can't be played.
    std::unique_ptr<BubbleBoard> GetGameLevel(int argLevelIndex) const;
    bool IsChallengeLevel(int argLevelIndex) const;
    std::string GetLevelName() const { return GetLevelName(levelIndex); }
    std::string GetLevelName(int argLevelIndex) const;
    const std::set<BubbleType>& GetBubbleTypesForLevel(int argLevelIndex);
    const std::set<int>& GetAllBubbleColorNameIDsForLevel(int argLevelIndex); // BubbleColorNameID
    bool HasBubbleTypeBeenUnlocked(BubbleType type) const;

    bool IsPrizeBoxAtLevelIndex(int argLevelIndex) const;
    bool IsPrizeBoxVisibleAtLevelIndex(int argLevelIndex) const;
    std::optional<BubblePrizeBoxData> GetPrizeBoxDataAtLevelIndex(int argLevelIndex) const;
    bool ShouldAwardPrizeBoxAtLevelIndex(int argLevelIndex) const;
    int LevelIndexToSkipForPrizeBoxScheduleGeneration() const
    {
        return levelIndexToSkipForPrizeBoxScheduleGeneration;
    }
    BubblePrizeBoxSchedule& PrizeBoxSchedule() const { return *_prizeBoxSchedule; }

    // Deals.

    /// A skip to a level, by a goal's Play or a tester, shows no ad and never counts as a replay.
    enum class DealKind { Chosen, Skip };
    /// Starts any level except a new player's first: ends the level in play, closes all views, opens a prize
    /// box that the player would otherwise miss, and deals.
    void BeginLevel(int argLevelIndex, DealKind kind = DealKind::Chosen);
    void DealGame(int argLevelIndex, bool isSkipToPrizeBox = false);
    void DealGame();
    /// Called when the timer is over.
    void StartGameDealAnimation(KESTimerBase&) { DealGame(); }
    /// Deals the level after the current one, which only testers get before it is unlocked.
    void DealNextGame(bool isDebugDeal);
    void ResumeGame();
    int GetLevelEasingBulletCount() const;
    int GetActualStartingBulletCountForCurrLevel() const;
    bool CanShowInterstitialAds() const;
    void ResetReplayCount();
    void AddExtraBubbleShots(int amount);

    // Shots.

    bool CanShoot() const;
    void SetShotInputLock(bool isLocked) { isShotInputLocked = isLocked; }
    /// Called when a valid touch ends.
    void TryLaunchBullet();
    void LaunchBullet(std::shared_ptr<BoardActionBubbleLaunch> launchAction);
    void SwapBullets(Listener<> onComplete);
    void OnPowerUpToggled(bool toggled, BulletBubbleType powerUpType);
    void SyncBulletViews();
    int GetCurrentBulletColor() const; // -1 unless the loaded shot is a basic one
    static bool IsBulletPowerUp(BulletBubbleType type);

    // The end of a level.

    void OnBubbleShotAnimationCompleted(bool wasPowerUpShot);
    /// Lets the player go on, win, or run out of shots. Does nothing once the level has ended.
    void EvaluateGameState();
    void OnClearBoardAnimationCompleted();
    bool IsBoardCompleted() const;
    void ContinueGameWithMoreBullets(int bulletAmount);
    void EndTheGame();
    void OnGameLost();
    void AbandonGame();
    void ReplayGame();
    void SendGameLostEvent(bool wasAbandoned);
    void ReportFailedLevelToDynamicDifficultyManager();
    static constexpr bool IsRewardedVideoEnabled() { return true; }
    /// Tells the callback whether the reward was earned. If it wasn't, the player first sees why.
    void DisplayRewardedVideoAd(const JsonObject& adEventParams, Listener<bool> onVideoAdFinished);

    // Tutorials.

    TutorialProgress& Tutorials() { return tutorials; }
    bool ShouldShowTutorialArrowForPowerUpType(BulletBubbleType type) const;
    bool ShouldShowSwapTutorial() const;

    // Progress from a support link.

    static void AttemptRestoreFromUrl(std::string_view appLaunchUrl);
    void AttemptLevelRestore(std::string_view restoreLevel, std::string_view restoreHash);

    // The remote configuration, at the moments when its values count.

    void LoadRemoteConfigDataForNewDealOrSession();
    void LoadRemoteConfigDataForContinueLevelPopup();
    void LoadRemoteConfigDataForLevelSelectShown();
    void LoadRemoteConfigDataForDailyBonusShown();

protected:
    void OnCreated() override;

private:
    struct LevelContents {
        std::set<BubbleType> bubbleTypes;
        std::set<int> colorNameIds;
    };
    const LevelContents& GetLevelContents(int argLevelIndex);

    static void UnlockGoalsIfDue();
    void DealWithPauseAfterAd(float seconds);
    void ApplyBoostersToBoard();
    void ResetForNewGame();
    void OnGameDealt();
    void StartGameplayTimer(float playedSeconds);
    void OnDealTransitionComplete();
    void OnIntroPopupsDismissed();
    void ShowFirstScreen();
    void ApplyPendingRestore();

    /// Null for an empty or damaged text, and for a board that can't be played.
    static std::unique_ptr<BubbleBoard> LoadBoard(const std::string& text);
    /// False when the save doesn't tell which level its attempt belongs to.
    bool RepairLevelIndices();
    /// False when the attempt is too damaged to be played on.
    bool RepairAttempt();

    void TakeNextBullet(const BulletBubble& fired);
    void UpdateBulletModelsBasedOnBoard();
    BulletBubblePtr GetBulletModelBasedOnBoardState(const BulletBubblePtr& bullet);
    bool IsThirdBubbleActive() const;

    void OnGameWon();
    void GiveUpLevel();
    void OnResultsScreenShown();
    void DisplayEndGamePrompt();
    void ShowNotificationPromptIfNeeded();
    void StopLevel();
    void ResetBoostersAfterGameResult();
    BubbleLevelPlayedResults GetCurrentLevelPlayedResults() const;

    // Designers' data.
    std::shared_ptr<BubbleScoringParameters> _scoringParameters;
    std::shared_ptr<BubbleDefinitions> _bubbleDefinitions;
    std::shared_ptr<BubbleColorDefinitions> _colorDefinitions;
    std::shared_ptr<BubbleInstructionPopupDefinitions> _instructionPopupDefinitions;
    std::shared_ptr<BubblePrizeBoxSchedule> _prizeBoxSchedule;
    Ref<BubbleLevelsManager> levelsManager;
    bool _dynamicDifficultyEnabled = true;
    int defaultMaxReplayEasingLevelIndex = 49;
    int defaultMaxTimesCanWatchRVToContinue = 1;
    int numLevelsToDisableContinueLevelPopupFor = 13;

    // The attempt.
    int levelIndex = 0;
    int highestUnlockedLevelIndex = 0;
    std::unique_ptr<BubbleBoard> activeBoardModel;
    std::unique_ptr<BubbleBoard> currLevelStartState; // as loaded, before boosters changed it
    mutable std::string currentLevelId;               // a cache: clear it when the start state changes
    bool isGameInProgress = false;
    bool allIntroPopupsComplete = true;
    BulletBubblePtr currentBulletModel;
    BulletBubblePtr secondBulletModel;
    BulletBubblePtr thirdBulletModel;
    BulletBubblePtr prevLoadedBulletModel; // what the loaded power-up displaced
    int currentNumOfBullets = 0;
    int numBasicShotsUsed = 0;
    int totalNumSwaps = 0;
    bool firstShot = false; // the first shot of the attempt was reported
    bool isShotInputLocked = false;
    BubbleScore score;
    std::shared_ptr<KESCountupTimer> gameplayTimer;
    float savedGameplaySeconds = 0;
    int currentReserveShots = 0;
    int currentReplayEasingShots = 0;
    int currentReplayCount = 0;       // deals of the same level in a row
    int currentReplayEasingCount = 0; // of these, after a real attempt
    int maxReplayEasingLevelIndex = 49;
    int currentMaxTimesCanWatchRVToContinue = 1; // for one attempt
    Occasion latestDeal;
    bool hasAdTimer = false;
    std::shared_ptr<KESCountdownTimer> adDelayTimer;

    // The player's progress.
    BubbleLevelSagaData levelSagaData;
    std::optional<BubbleLevelPlayedResults> currentLevelLastBestPlayResults;
    int coinsEarned = 0;
    int levelIndexToSkipForPrizeBoxScheduleGeneration = -1;
    bool hasShownEndGamePrompt = false; // one for each run of the program
    bool hasSeenAndroidNotificationPrompt = false;
    TutorialProgress tutorials;
    bool isFirstPlaySession = false;
    bool hasBeenInitialized = false;

    std::map<int, LevelContents> levelContents; // by index, of the levels that were asked about

    static inline RestoreLink restoreLink{"prgrst"};
};

} // namespace vorpex
