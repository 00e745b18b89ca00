#include "game/screens/BubbleScreenController.h"

#include "core/app/KESAppManager.h"
#include "core/device/KESAppScreenManager.h"
#include "core/time/KESTimers.h"
#include "core/tween/KESTweenSequencer.h"
#include "game/audio/BubbleMusicManager.h"
#include "game/board/BubbleBoardView.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/data/BubbleScreenTransitionAnimationParameters.h"
#include "game/hud/BubbleGameScreenFooterController.h"
#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/screens/BubbleBackground.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/ShootingWidgetView.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/ui/ScreenPoints.h"
#include "services/ads/views/KESBannerAd.h"

namespace vorpex
{
VORPEX_COMPONENT(BubbleScreenController);

void BubbleScreenController::OnStarted()
{
    BubbleGameLogic& session = *BubbleGameLogic::instance;
    const Ref<BubbleUIManager> ui = BubbleUIManager::gameInstance();
    session.stage = {.board = gameplayScreen->GameBoardView(),
                     .shooter = gameplayScreen->GetShootingWidgetView(),
                     .header = ui->GameScreenHeader(),
                     .footer = ui->GameScreenFooter(),
                     .gameplay = gameplayScreen,
                     .screens = *this,
                     .playfield = ui,
                     .popups = ui};
    session.ColorDefinitions().onScreenColorSchemeLoaded +=
        Bind<&BubbleScreenController::LoadScreenColorScheme>(*this);
}

void BubbleScreenController::DoFirstUpdate()
{
    KESAppScreenManager& screen = *KESAppScreenManager::instance;
    if (screen.isTablet()) {
        portraitPositioner =
            std::make_unique<BubbleScreenPositionerPortrait>(tabletPortraitPlayfieldParameters);
        landscapePositioner =
            std::make_unique<BubbleScreenPositionerLandscape>(tabletLandscapePlayfieldParameters);
    } else {
        portraitPositioner =
            std::make_unique<BubbleScreenPositionerPortrait>(phonePortraitPlayfieldParameters);
    }
    gameplayScreen->Init(*this);
    gameplayScreen->DoFirstUpdate();
    gameplayScreen->HideImmediately();

    const auto onResize = Bind<&BubbleScreenController::HandleScreenSizeChanged>(*this);
    screen.onScreenSizeChanged -= onResize; // the first update may run twice
    screen.onScreenSizeChanged += onResize;
    UpdateLayout();
}

void BubbleScreenController::DoUpdate(const KESTimeVals& timeVals)
{
    gameplayScreen->DoUpdate(timeVals);
}

void BubbleScreenController::SaveMyData(KESIStorageWriter& argWriter)
{
    argWriter.SetInt(HIGHEST_PRIZE_BOX_AWARDED_LEVEL_INDEX_KEY, highestPrizeBoxAwardedLevelIndex);
}

void BubbleScreenController::LoadMyData(KESIStorageReader& argReader)
{
    highestPrizeBoxAwardedLevelIndex = argReader.GetIntInRange(HIGHEST_PRIZE_BOX_AWARDED_LEVEL_INDEX_KEY, 0,
                                                               0, BubbleLevelSagaData::MAX_LEVEL_NUMBER);
}

// Layout.

BubbleScreenPositionerBase& BubbleScreenController::Positioner() const
{
    const bool isUpright = !landscapePositioner || KESAppScreenManager::instance->isPortrait();
    return isUpright ? *portraitPositioner : *landscapePositioner;
}

void BubbleScreenController::UpdateLayout()
{
    BubbleScreenPositionerBase& positioner = Positioner();
    positioner.LayoutPlayfield(BubbleScreenMeasures::Current());
    const Rect camera = positioner.CameraRect();
    const Rect board = positioner.GameBoardRect();

    BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    ui.UpdateBorderSize(board.width, camera.width);
    const BubbleScreenLayoutParameters& parameters = positioner.PlayfieldParameters();
    const float aspectRatio = positioner.LayoutValues().aspectRatio;
    ui.UpdatePlayfieldInputArea({.left = parameters.playfieldInputAreaOffsetLeft.GetValue(aspectRatio),
                                 .right = parameters.playfieldInputAreaOffsetRight.GetValue(aspectRatio),
                                 .bottom = parameters.playfieldInputAreaOffsetBottom.GetValue(aspectRatio),
                                 .top = parameters.playfieldInputAreaOffsetTop.GetValue(aspectRatio)});

    gameplayScreen->UpdateBannerSize(static_cast<float>(KESBannerAd::GetUIAdjustedHeight()));

    CancelCurrentTransitionAnimation();
    gameplayScreen->Background()->ResizeWithRect({camera.x, camera.y, board.width, camera.height});
    gameplayScreen->UpdateLayout(positioner.LayoutValues());
}

// Switches.

void BubbleScreenController::OnNewGameDealt(Listener<> argOnDealComplete)
{
    CancelCurrentTransitionAnimation();
    gameplayScreen->HandleDealNewGame();
    const Listener<> complete(*this, [this, argOnDealComplete] {
        gameplayScreen->HandleNewDealTransitionComplete();
        argOnDealComplete();
    });
    if (currentScreen == gameplayScreen.Get())
        complete();
    else
        TransitionToGameplayScreen(true, complete);
}

void BubbleScreenController::OnGameResumed()
{
    ShowGameplayScreenImmediately();
    PlayGameplayMusic();
    gameplayScreen->HandleResumeGame();
    BubbleUIManager::gameInstance()->TryToShowGameplayScreenBannerAd();
}

void BubbleScreenController::PlayGameplayMusic()
{
    if (const Ref<BubbleMusicManager> music = BubbleMusicManager::gameInstance())
        music->PlayGameplayBackgroundMusic();
}

bool BubbleScreenController::IsAnimatingScreenTransition() const
{
    return transitionSequence && transitionSequence->IsPlaying();
}

void BubbleScreenController::TransitionToGameplayScreen(bool argAnimate, Listener<> argOnComplete)
{
    if (currentScreen == gameplayScreen.Get())
        return;
    OnScreenTransitionStarted();
    ShowGameplayScreenImmediately();
    const Listener<> arrive(*this, [argOnComplete] {
        PlayGameplayMusic();
        BubbleUIManager::gameInstance()->TryToShowGameplayScreenBannerAd();
        argOnComplete();
    });
    if (!argAnimate)
        return arrive();
    if (const Ref<BubbleMusicManager> music = BubbleMusicManager::gameInstance())
        music->PauseMusic();
    PerformTransitionToGameplayScreen(arrive);
}

void BubbleScreenController::OnScreenTransitionStarted()
{
    if (const Ref<DOVToastSystem> toasts = BubbleUIManager::gameInstance()->ToastSystem())
        toasts->DismissCurrentToast(true);
}

void BubbleScreenController::PerformTransitionToGameplayScreen(const Listener<>& argOnComplete)
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    gameplayScreen->GameScreenFooterController()->DisablePowerUps();
    gameplayScreen->GetShootingWidgetView()->SetupForLoadFromEmptyAnimation();
    transitionSequence = std::make_shared<KESTweenSequencer>();
    transitionSequence->AddTweener(gameplayScreen->GetLevelPreviewAnimation(
        *session.ActiveBoardModel(), *session.CurrLevelStartState(),
        transitionAnimationParams->levelPreviewScrollStartDelay,
        Bind<&BubbleScreenController::HandleLevelPreviewSkipped>(*this)));
    transitionSequence->onSequenceCleanup += Listener<bool, bool>(*this, [this](bool, bool) {
        gameplayScreen->GameScreenFooterController()->UpdatePowerUpInteractivity();
    });
    transitionSequence->onSequenceCompleted += Listener<bool, bool>(*this, [this, argOnComplete](bool, bool) {
        argOnComplete();
        gameplayScreen->GetShootingWidgetView()->PerformLoadFromEmptyAnimation();
        OnScreenTransitionStateChanged(false);
    });
    transitionSequence->StartSequence();
    OnScreenTransitionStateChanged(true);
}

void BubbleScreenController::OnScreenTransitionStateChanged(bool argIsPlaying)
{
    gameplayScreen->OnScreenTransitionStateChanged(argIsPlaying);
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

void BubbleScreenController::CancelCurrentTransitionAnimation()
{
    if (const auto sequence = std::exchange(transitionSequence, nullptr))
        sequence->CancelSequence(false, false);
}

void BubbleScreenController::ShowGameplayScreenImmediately()
{
    currentScreen = gameplayScreen;
    gameplayScreen->ShowImmediately();
    LoadScreenColorScheme(BubbleGameLogic::instance->ColorDefinitions().currentScreenColorScheme());
}

// In place of a level map.

void BubbleScreenController::ShowSagaMapScreen()
{
    BubbleGameLogic& session = *BubbleGameLogic::instance;
    session.DealGame(session.HighestUnlockedLevelIndex());
}

void BubbleScreenController::PerformGameLostTransition()
{
    DealSoon(BubbleGameLogic::instance->LevelIndex());
}

void BubbleScreenController::PerformGameWonTransition()
{
    DealSoon(BubbleGameLogic::instance->LevelIndex() + 1);
}

void BubbleScreenController::DealSoon(int argLevelIndex, float argSeconds)
{
    const auto deal = [this, argLevelIndex] {
        LeaveCurrentScreen();
        BubbleGameLogic::instance->DealGame(argLevelIndex);
    };
    std::make_shared<KESCountdownTimer>(argSeconds, KESTimerCallback(*this, deal))->Start();
}

// The frame rate.

void BubbleScreenController::BlockFrameRateLimiter(float argSeconds)
{
    EndFrameRateHold();
    frameRateLimiterTimer = std::make_shared<KESCountdownTimer>(
        argSeconds, Bind<&BubbleScreenController::EndFrameRateHold>(*this));
    frameRateLimiterTimer->Start();
    KESAppManager::instance->frameRateLimiter()
        .AddFrameRateLimiterBlocker<&BubbleScreenController::BlockFrameRateLimiterForTime>(*this);
}

bool BubbleScreenController::BlockFrameRateLimiterForTime()
{
    return frameRateLimiterTimer && frameRateLimiterTimer->currentState != KESTimerBase::States::Stop;
}

void BubbleScreenController::EndFrameRateHold()
{
    if (const auto timer = std::exchange(frameRateLimiterTimer, nullptr))
        timer->Stop();
    KESAppManager::instance->frameRateLimiter()
        .RemoveFrameRateLimiterBlocker<&BubbleScreenController::BlockFrameRateLimiterForTime>(*this);
}

// Colours.

void BubbleScreenController::LoadScreenColorScheme(const BubbleScreenColorScheme& argScheme)
{
    gameplayScreen->SetFinishLineSprite(argScheme.boardCeilingSprite);
    gameplayScreen->Background()->SetPicture(argScheme.backgroundGradientTexture);
    BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    ui.UpdateGameplayUIForColorScheme(argScheme);
    ui.UpdateGameplayLetterBoxForColorScheme(argScheme);
    ui.SetGameplayLetterBoxAlpha(currentScreen == gameplayScreen.Get() ? 1.0f : 0.0f);
}

void BubbleScreenController::ReloadCurrentScreenColorScheme()
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const BubbleBoard* level =
        session.CurrLevelStartState() ? session.CurrLevelStartState() : session.ActiveBoardModel();
    if (currentScreen == gameplayScreen.Get() && level)
        session.ColorDefinitions().LoadColorSchemeForBoard(*level, session.LevelIndex());
}

// Places.

Vector3 BubbleScreenController::BackgroundCanvasLocalPointToWorldPoint(Vector2 argPoint)
{
    return CanvasToWorld(*BubbleUIManager::gameInstance()->BackgroundCanvas(), argPoint,
                         instance->gameplayScreen->ScreenCamera());
}

Vector3 BubbleScreenController::CanvasToWorldVector(Vector2 argVector)
{
    const Rect camera = instance->CameraRect();
    const Vector2 canvas = KESUIManager::instance->GetCanvasSize();
    return {argVector.x * camera.width / canvas.x, argVector.y * camera.height / canvas.y, 0};
}

void BubbleScreenController::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, gameplayScreen, phonePortraitPlayfieldParameters,
                           tabletPortraitPlayfieldParameters, tabletLandscapePlayfieldParameters,
                           transitionAnimationParams);
}

} // namespace vorpex
