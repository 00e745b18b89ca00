/*
 * Passes the level session's requests on to the screen controller, the gameplay screen and the UI
 * manager. At its start it registers itself, the board, the shooter and the footer with the
 * session. Many methods just forward a call, but the ends of a level hold logic of their own: a
 * lost, failed or won level leads to DealSoon, which after a short delay leaves the current screen
 * and deals the same level or the next.
 */
#include "game/screens/BubbleSessionScreens.h"

#include "core/localization/LocString.h"
#include "core/time/KESTimers.h"
#include "game/board/BubbleBoardView.h"
#include "game/hud/BubbleGameScreenFooterController.h"
#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/ShootingWidgetView.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/device/MainThread.h"

namespace vorpex
{
namespace
{
VORPEX_COMPONENT(BubbleSessionScreens);

BubbleScreenController& Controller()
{
    // This helper and the three below look their target up on each call instead of storing it, and
    // dereference it. Controller, gameplay screen, UI manager and session must therefore exist
    // whenever a method here needs them.
    return *BubbleScreenController::Instance();
}
BubbleGameplayScreen& Gameplay()
{
    return *Controller().GameplayScreen();
}
BubbleUIManager& Ui()
{
    return *BubbleUIManager::gameInstance();
}
BubbleGameLogic& Session()
{
    return *BubbleGameLogic::instance;
}
} // namespace

void BubbleSessionScreens::OnStarted()
{
    // Board, shooter and footer are taken from the gameplay screen once, here, so the controller
    // must have that screen by the time this component starts.
    Session().SetScreens(Ref<SessionScreens>(*this));
    Session().SetBoard(Ref<SessionBoard>(Gameplay().GameBoardView()));
    Session().SetShooter(Ref<SessionShooter>(Gameplay().GetShootingWidgetView()));
    Session().SetFooter(Ref<SessionFooter>(Gameplay().GameScreenFooterController()));
}

void BubbleSessionScreens::DoFirstUpdate()
{
    Controller().DoFirstUpdate();
}

void BubbleSessionScreens::DoUpdate(const KESTimeVals& timeVals)
{
    Controller().DoUpdate(timeVals);
}

void BubbleSessionScreens::SaveMyData(KESIStorageWriter& argWriter)
{
    Controller().SaveMyData(argWriter);
}

void BubbleSessionScreens::LoadMyData(KESIStorageReader& argReader)
{
    Controller().LoadMyData(argReader);
}

// Switches between the screens.

bool BubbleSessionScreens::IsAnimatingScreenTransition() const
{
    return Controller().IsAnimatingScreenTransition();
}

bool BubbleSessionScreens::IsGameplayAnimating() const
{
    return Gameplay().IsAnimating();
}

void BubbleSessionScreens::ShowGameplayScreen()
{
    Controller().TransitionToGameplayScreen(false, {});
}

void BubbleSessionScreens::ShowSagaMapScreen()
{
    // The player goes straight on to the highest unlocked level, with no timer and no
    // LeaveCurrentScreen in between.
    Session().DealGame(Session().HighestUnlockedLevelIndex());
}

void BubbleSessionScreens::OnNewGameDealt(Listener<> argOnDealComplete)
{
    Controller().OnNewGameDealt(std::move(argOnDealComplete));
}

void BubbleSessionScreens::OnGameResumed()
{
    Controller().OnGameResumed();
}

void BubbleSessionScreens::PerformGameLostTransition()
{
    // The index is read here and not when the timer fires.
    DealSoon(Session().LevelIndex());
}

void BubbleSessionScreens::DealSoon(int argLevelIndex, float argSeconds)
{
    // The callback carries just the level index and looks up controller and session when it fires.
    // The current screen is left before the new game is dealt. No handle is kept, so a scheduled
    // deal can't be taken back through this class.
    std::make_shared<KESCountdownTimer>(argSeconds, KESTimerCallback(Session(),
                                                                     [argLevelIndex] {
                                                                         Controller().LeaveCurrentScreen();
                                                                         Session().DealGame(argLevelIndex);
                                                                     }))
        ->Start();
}

void BubbleSessionScreens::HandleNewDealStarted()
{
    Gameplay().HandleNewDealStarted();
}

void BubbleSessionScreens::LoadScreenColorScheme(const BubbleScreenColorScheme& argScheme)
{
    Controller().LoadScreenColorScheme(argScheme);
}

// The header, and the warning above the shooter.

void BubbleSessionScreens::UpdateScoreMeter()
{
    Ui().GameScreenHeader()->UpdateScoreMeter();
}

void BubbleSessionScreens::UpdateBubblesRemainingValue()
{
    Ui().GameScreenHeader()->UpdateBubblesRemainingValue();
}

bool BubbleSessionScreens::ShouldShowMovesLeftWarning(int argBullets) const
{
    return Ui().ShouldShowMovesLeftWarning(argBullets);
}

void BubbleSessionScreens::StartMovesLeftWarningSequence()
{
    Ui().StartMovesLeftWarningSequence();
}

// Touches.

bool BubbleSessionScreens::IsAnyViewDisplayed() const
{
    return Ui().IsViewDisplayed();
}

bool BubbleSessionScreens::IsScreenPointWithinPlayfieldInputArea(Vector2 argPoint) const
{
    return Ui().IsScreenPointWithinPlayfieldInputArea(argPoint);
}

bool BubbleSessionScreens::IsScreenPointBlockedByHeader(Vector2 argPoint) const
{
    return Ui().IsScreenPointBlockedByHeader(argPoint);
}

bool BubbleSessionScreens::IsScreenPointBlockedByButtons(Vector2 argPoint) const
{
    return Ui().IsScreenPointBlockedByButtons(argPoint);
}

// The end of a level.

void BubbleSessionScreens::ShowContinuePopup(bool)
{
    // Ends the game through the main thread's queue instead of inside this call. The checks belong
    // to the queued work, because the state of the game may have changed by the time it runs.
    MainThread::Post([session = BubbleGameLogic::instance] {
        if (session && session->IsGameInProgress())
            session->EndTheGame();
    });
}

void BubbleSessionScreens::ShowLevelFailedPopup()
{
    // The toast is optional: without a toast system the level is still dealt again after the delay
    // below.
    if (DOVToastSystem* toasts = Ui().ToastSystem()) {
        const auto notice = std::make_shared<DOVToastBaseConfig>();
        notice->text = LocStringExtentions::Get(LocKey::OUT_OF_BUBBLES_POPUP_HEADER);
        notice->showDuration = 1;
        notice->portraitYPosition = 1350; // above the shooter
        notice->landscapeYPosition = 800;
        toasts->EnqueueToast(notice);
    }
    // Longer than DealSoon's default of 0.6, so that the notice can be read before the level
    // starts again.
    constexpr float TIME_TO_READ = 1.6f;
    DealSoon(Session().LevelIndex(), TIME_TO_READ);
}

void BubbleSessionScreens::ShowResultsPopup(Listener<> argOnShown)
{
    SessionScreens::ShowResultsPopup(std::move(argOnShown));
    // With level index 4 just won this schedules index 5. The timer starts right after the call to
    // the base class and doesn't wait for argOnShown.
    DealSoon(Session().LevelIndex() + 1);
}

void BubbleSessionScreens::ShowAdProblem(AdProblem argProblem, Listener<> argOnDismiss)
{
    // Two causes share one message. The listener is handed to whichever message is shown; a value
    // outside the four cases shows nothing and drops it.
    switch (argProblem) {
    case AdProblem::NoInternet:
        return Ui().ShowInternetConnectionRequired(std::move(argOnDismiss));
    case AdProblem::VideoSkipped:
        return Ui().ShowNoSkippingAdMessage(std::move(argOnDismiss));
    case AdProblem::NoAdShown:
    case AdProblem::ActivitiesNotKept:
        return Ui().ShowAdNotAvailableMessage(std::move(argOnDismiss));
    }
}

// Tutorials.

void BubbleSessionScreens::UpdateTutorialGuidesForShotStarted()
{
    Gameplay().UpdateTutorialGuidesForShotStarted();
}

void BubbleSessionScreens::UpdateTutorialGuidesForShotCompleted()
{
    Gameplay().UpdateTutorialGuidesForShotCompleted();
}

void BubbleSessionScreens::UpdateTutorialGuidesForGameCompleted()
{
    Gameplay().UpdateTutorialGuidesForGameCompleted();
}

void BubbleSessionScreens::UpdateTutorialGuidesForBulletSwap()
{
    Gameplay().UpdateTutorialGuidesForBulletSwap();
}

void BubbleSessionScreens::UpdateTutorialGuidesForPowerUpSelected(BulletBubbleType argType)
{
    Gameplay().UpdateTutorialGuidesForPowerUpSelected(argType);
}

void BubbleSessionScreens::UpdateTutorialGuidesForPowerUpDeselected()
{
    Gameplay().UpdateTutorialGuidesForPowerUpDeselected();
}

} // namespace vorpex
