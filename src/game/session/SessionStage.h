// What the level session asks of the screens around it. Each class is its own stand-in, so that a whole level
// runs without a screen: what takes time on the screen is then over in the next frame.
#pragma once

#include "core/managers/KESIStorage.h"
#include "core/managers/KESTimeVals.h"
#include "engine/actions/BoardAction.h"
#include "game/Forward.h"
#include "platform/base/Geometry.h"
#include "platform/base/Listener.h"

#include <string>

namespace vorpex
{

/// The board (BubbleBoardView).
class SessionBoard
{
public:
    virtual ~SessionBoard() = default;
    /// Plays what a shot did. Afterwards, never within this call and exactly once, the session gets
    /// OnBubbleShotAnimationCompleted, also when the animation was cancelled.
    virtual void PerformBubbleShotAnimationSequence(const BoardActionList& argActionList,
                                                    const BubbleBoard& argPrevBoardState);
    /// Drops what is left of a won board and counts the remaining shots; then comes `argOnBoardCleared`, and
    /// at the end OnClearBoardAnimationCompleted, each exactly once.
    virtual void PerformClearBoardAnimationSequence(Listener<> argOnBoardCleared);
    virtual void ClearBoardImmediately() {}
    virtual void UpdateBubbleSymbolVisibility() {}
};

/// The shooter (ShootingWidgetView). A missing shot model changes nothing.
class SessionShooter
{
public:
    virtual ~SessionShooter() = default;
    /// Whether the player's finger asks for an angle that may be fired.
    virtual bool IsTrueShotAngleValid() const { return false; }
    virtual float CurrentShootingAngle() const { return 0; }
    virtual void SetUpForNewBoard(int /*argTotalBullets*/, const BulletBubblePtr& /*argCurrent*/,
                                  const BulletBubblePtr& /*argSecond*/, const BulletBubblePtr& /*argThird*/)
    {
    }
    virtual void LoadCurrentBulletModel(const BulletBubblePtr&) {}
    virtual void LoadSecondBulletModel(const BulletBubblePtr&) {}
    virtual void LoadThirdBulletModel(const BulletBubblePtr&) {}
    virtual void SwapBullets(Listener<> argOnComplete);
    virtual void StartSwapCircleAnim() {}
    virtual void StopSwapCircleAnim() {}
    virtual void StartMovesLeftWarningAnimations() {}
    virtual bool IsScreenPointBlockedBySwapCircle(Vector2) const { return false; }
    virtual void SyncLoadedBulletBubbleViews() {}
};

/// The power-up buttons (BubbleGameScreenFooterController).
class SessionFooter
{
public:
    virtual ~SessionFooter() = default;
    virtual void OnPowerUpToggled(bool /*argToggled*/, BulletBubbleType) {}
    virtual void UpdatePowerUpViewCharge(bool /*argAnimate*/) {}
    virtual void RefreshPowerUpButtonsChargeState() {}
    virtual void TurnPowerUpsOff(bool /*argPlaySound*/) {}
    virtual void TryShowPowerupTutorialGuides(bool /*argAnimate*/) {}
};

/// The full screens with their headers, and the popups over them.
class SessionScreens
{
public:
    virtual ~SessionScreens() = default;

    virtual void DoFirstUpdate() {}
    virtual void DoUpdate(const KESTimeVals&) {}
    virtual void SaveMyData(KESIStorageWriter&) {}
    virtual void LoadMyData(KESIStorageReader&) {}

    // Switches between the screens.

    virtual bool IsAnimatingScreenTransition() const { return false; }
    /// Board, shooter or something else on the gameplay screen moves, so that nobody may shoot.
    virtual bool IsGameplayAnimating() const { return false; }
    virtual void ShowGameplayScreen() {} // at once
    /// The first screen of a player with progress and no game in progress.
    virtual void ShowSagaMapScreen() {}
    virtual void OnNewGameDealt(Listener<> argOnDealComplete);
    virtual void OnGameResumed() {}
    virtual void PerformGameLostTransition() {}
    /// All popups at the level's start are gone.
    virtual void HandleNewDealStarted() {}
    virtual void LoadScreenColorScheme(const BubbleScreenColorScheme&) {}

    // Headers.

    virtual void UpdateScoreMeter() {}
    virtual void UpdateBubblesRemainingValue() {}
    virtual void UpdateStarsCountText(int /*argTotalStars*/) {}
    virtual void SyncInventoryHeaderCoinCount() {}
    virtual void RefreshSagaMap() {}
    virtual bool ShouldShowMovesLeftWarning(int /*argBullets*/) const { return false; }
    virtual void StartMovesLeftWarningSequence() {}
    /// The player switched the colour symbols.
    virtual void UpdateBubbleSpriteTextIcons() {}

    // Touches: where one may begin to aim, and where it may go on.

    virtual bool IsAnyViewDisplayed() const { return false; }
    virtual bool IsScreenPointWithinPlayfieldInputArea(Vector2) const { return true; }
    virtual bool IsScreenPointBlockedByHeader(Vector2) const { return false; }
    virtual bool IsScreenPointBlockedByButtons(Vector2) const { return false; }

    // Popups.

    /// Tells, over the top of a new level, which boosters change its bubbles.
    struct BoosterIntro {
        TweenerPtr tweener; // unstarted; null when nothing is told
        float seconds = 0;  // after which the camera may leave
    };
    virtual BoosterIntro GetBoosterIntro(bool /*argHasBombs*/, bool /*argHasFireflies*/) { return {}; }
    virtual void AttemptToShowLevelStartPopups(Listener<> argOnDismiss);
    virtual void ShowContinuePopup(bool /*argOffersVideo*/) {}
    virtual void ShowLevelFailedPopup() {}
    virtual void ShowResultsPopup(Listener<> argOnShown);
    virtual void ShowGoals() {}
    /// The player tapped a power-up that costs coins and of which none is left.
    virtual void ShowPurchasePowerUpPopup(BulletBubbleType) {}
    virtual void DismissSettingsMenu() {}
    /// True when it showed one: an advertisement of other games, a survey, or a request to rate this one.
    virtual bool TryToShowEndGamePrompt() { return false; }
    enum class AdProblem { NoInternet, ActivitiesNotKept, VideoSkipped, NoAdShown };
    virtual void ShowAdProblem(AdProblem, Listener<> argOnDismiss);
    // These answer false when there is no such popup to show.
    virtual bool AskForNotifications() { return false; }
    virtual bool ShowSymbolsInfoPopup() { return false; }

    // Tutorial guides on the gameplay screen.

    virtual void UpdateTutorialGuidesForShotStarted() {}
    virtual void UpdateTutorialGuidesForShotCompleted() {}
    virtual void UpdateTutorialGuidesForGameCompleted() {}
    virtual void UpdateTutorialGuidesForBulletSwap() {}
    virtual void UpdateTutorialGuidesForPowerUpSelected(BulletBubbleType) {}
    virtual void UpdateTutorialGuidesForPowerUpDeselected() {}
};

} // namespace vorpex
