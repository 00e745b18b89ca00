// Views that show nothing, so that a whole level runs without a screen. What takes time on the screen is over
// in the next frame.
#pragma once

#include "game/session/stage/SessionBoard.h"
#include "game/session/stage/SessionFooter.h"
#include "game/session/stage/SessionGameplay.h"
#include "game/session/stage/SessionHeader.h"
#include "game/session/stage/SessionMap.h"
#include "game/session/stage/SessionPlayfield.h"
#include "game/session/stage/SessionPopups.h"
#include "game/session/stage/SessionScreens.h"
#include "game/session/stage/SessionShooter.h"
#include "game/session/stage/SessionShop.h"

namespace vorpex
{

class NoBoard : public SessionBoard
{
public:
    void PerformBubbleShotAnimationSequence(const BoardActionList& actionList,
                                            const BubbleBoard& prevBoardState) override;
    void PerformClearBoardAnimationSequence(Listener<> onBoardCleared) override;
    void ClearBoardImmediately() override {}
    void UpdateBubbleSymbolVisibility() override {}
};

class NoShooter : public SessionShooter
{
public:
    bool IsTrueShotAngleValid() const override { return false; }
    float CurrentShootingAngle() const override { return 0; }
    void SetUpForNewBoard(int, const BulletBubblePtr&, const BulletBubblePtr&,
                          const BulletBubblePtr&) override
    {
    }
    void LoadCurrentBulletModel(const BulletBubblePtr&) override {}
    void LoadSecondBulletModel(const BulletBubblePtr&) override {}
    void LoadThirdBulletModel(const BulletBubblePtr&) override {}
    void SwapBullets(Listener<> onComplete) override;
    void StartSwapCircleAnim() override {}
    void StopSwapCircleAnim() override {}
    void StartMovesLeftWarningAnimations() override {}
    bool IsScreenPointBlockedBySwapCircle(Vector2) const override { return false; }
    void SyncLoadedBulletBubbleViews() override {}
};

class NoHeader : public SessionHeader
{
public:
    void UpdateScoreMeter() override {}
    void UpdateBubblesRemainingValue() override {}
};

class NoFooter : public SessionFooter
{
public:
    void OnPowerUpToggled(bool, BulletBubbleType) override {}
    void UpdatePowerUpViewCharge(bool) override {}
    void RefreshPowerUpButtonsChargeState() override {}
    void TurnPowerUpsOff(bool) override {}
    void TryShowPowerupTutorialGuides(bool) override {}
};

class NoGameplay : public SessionGameplay
{
public:
    bool IsAnimating() const override { return false; }
    void HandleNewDealStarted() override {}
    void UpdateTutorialGuidesForShotStarted() override {}
    void UpdateTutorialGuidesForShotCompleted() override {}
    void UpdateTutorialGuidesForGameCompleted() override {}
    void UpdateTutorialGuidesForBulletSwap() override {}
    void UpdateTutorialGuidesForPowerUpSelected(BulletBubbleType) override {}
    void UpdateTutorialGuidesForPowerUpDeselected() override {}
};

class NoScreens : public SessionScreens
{
public:
    void SaveMyData(KESIStorageWriter&) override {}
    void LoadMyData(KESIStorageReader&) override {}
    bool IsBetweenStates() const override { return false; }
    void ShowGameplayScreen() override {}
    void ShowSagaMapScreen() override {}
    void OnNewGameDealt(Listener<> onDealComplete) override;
    void OnGameResumed() override {}
    void PerformGameLostTransition() override {}
    void MakeWayForLevel(int, Listener<> deal) override { deal(); }
};

class NoPlayfield : public SessionPlayfield
{
public:
    bool IsScreenPointWithinPlayfieldInputArea(Vector2) const override { return true; }
    bool IsScreenPointBlockedByHeader(Vector2) const override { return false; }
    bool IsScreenPointBlockedByButtons(Vector2) const override { return false; }
    bool ShouldShowMovesLeftWarning(int) const override { return false; }
    void StartMovesLeftWarningSequence() override {}
    void StopMovesLeftWarningSequence() override {}
};

class NoPopups : public SessionPopups
{
public:
    void Ask(Asking, Listener<> open) override { open(); }
    void ReopenLevelStartPopup() override {}
    bool AttemptToShowLevelStartPopups(Listener<> onDismiss) override;
    void ShowContinueLevelScreen(const BubbleBoard&, bool) override {}
    void ShowLevelFailedScreen(const BubbleBoard&) override {}
    void ShowResultsScreen(const BubbleBoard&, Listener<> onAnimationComplete) override;
    bool TryToShowEndGamePrompt() override { return false; }
    void AskForNotifications() override {}
    bool ShowAdProblem(AdProblem problem, Listener<> onDismiss) override;
    void DismissHeaderMenus() override {}
    bool ShowSymbolsInfoPopup() override { return false; }
    void ShowGoals() override {}
    void UpdateBubbleSpriteTextIcons() override {}
};

class NoShop : public SessionShop
{
public:
    void SyncInventoryHeaderCoinCount() override {}
    void DoInventoryHeaderFirstUpdate() override {}
    void ShowPurchasePowerUpPopup(BulletBubbleType, Listener<>) override {}
    bool HasRoomForDailyBonus() const override { return false; }
    bool IsDailyBonusUIShowing() const override { return false; }
    void ShowDailyBonusMenu(int, Listener<> onDismissed) override { onDismissed(); }
};

class NoMap : public SessionMap
{
public:
    void UpdateStarsCountText(int) override {}
    void RefreshSagaMap() override {}
};

} // namespace vorpex
