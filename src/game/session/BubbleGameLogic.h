// One level attempt at a time: the board in play, the shots, the score, the end, and the player's progress.
//
// Level indices count from 0; the number shown to the player is the index + 1.
#pragma once

#include "core/app/KESSingletonBehaviour.h"
#include "engine/BubbleBoard.h"
#include "engine/BubbleLevelSagaData.h"
#include "game/Forward.h"
#include "game/session/SessionStage.h"

#include <optional>
#include <set>
#include <string>
#include <string_view>

namespace vorpex
{

class BubbleGameLogic : public KESSingletonManagerBehaviour<BubbleGameLogic>
{
public:
    static constexpr int DEFAULT_NUM_COLS = 11;
    static constexpr float DEFAULT_SHOOTER_TO_BOTTOM_ROW_DIST = 6;
    static constexpr int MAX_BULLET_COUNT = 99;

    /// The instance exists, is first-updated and has its progress record.
    static bool IsInitialized();

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void SaveMyData(KESIStorageWriter& argWriter) override;
    void LoadMyData(KESIStorageReader& argReader) override;

    // State, for screens, goals and analytics.

    int LevelIndex() const;
    int HighestUnlockedLevelIndex() const;
    bool IsGameInProgress() const;
    /// False from the deal until the popups at the level's start are dismissed.
    bool AllIntroPopupsComplete() const;
    /// Null while no level was dealt.
    const BubbleBoard* ActiveBoardModel() const;
    const BubbleBoard* CurrLevelStartState() const;
    int CurrentNumCols() const;
    float CurrentShooterDist() const;
    const BulletBubblePtr& CurrentBulletModel() const;
    const BulletBubblePtr& SecondBulletModel() const;
    const BulletBubblePtr& ThirdBulletModel() const;
    int CurrentNumOfBullets() const;
    bool HasAmmo() const { return CurrentNumOfBullets() > 0; }
    int NumBasicShotsUsed() const;
    int TotalNumShotsUsed() const;
    bool HasAdTimer() const;
    const BubbleScore& Score() const;
    const BubbleLevelSagaData& LevelSagaData() const;
    const BubbleDefinitions& GetBubbleDefinitions() const;
    BubbleColorDefinitions& ColorDefinitions() const;
    const BubbleScoringParameters& ScoringParameters() const;

    // Who shows the session. Each may be missing; a level then runs without a screen.

    void SetStage(Ref<ISessionBoard> argBoard, Ref<ISessionShooter> argShooter,
                  Ref<ISessionFooter> argFooter);

    // Deals.

    void DealGame(int argLevelIndex, bool argIsSkipToPrizeBox = false);
    void DealGame();
    void DealNextGame(bool argIsDebugDeal);
    void ResumeGame();
    int GetNumLevels() const;
    bool IsChallengeLevel(int argLevelIndex) const;
    std::string GetLevelName() const;
    std::string GetLevelName(int argLevelIndex) const;

    // Shots.

    bool CanShoot() const;
    void SetShotInputLock(bool argIsLocked);
    void TryLaunchBullet();
    void LaunchBullet(std::shared_ptr<BoardActionBubbleLaunch> argLaunchAction);
    void SwapBullets(Listener<> argOnComplete);
    void OnPowerUpToggled(bool argToggled, BulletBubbleType argPowerUpType);
    void SyncBulletViews();

    // The end of a level.

    void OnBubbleShotAnimationCompleted(bool argWasPowerUpShot);
    void OnClearBoardAnimationCompleted();
    bool IsBoardCompleted() const;
    void ContinueGameWithMoreBullets(int argBulletAmount);
    void EndTheGame();
    void AbandonGame();
    void ReplayGame();

    // Tutorials.

    bool ShouldShowTutorialArrowForPowerUpType(BulletBubbleType argType) const;
    bool ShouldShowSwapTutorial() const;
};

} // namespace vorpex
