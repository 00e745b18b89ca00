/*
 * Builds and lays out the two screens, applies colour schemes to them, holds the frame rate and
 * turns canvas coordinates into world ones. The first update creates the positioners before it
 * initializes the screens, since each layout value is read through Positioner, which picks one by
 * how the device is held. UpdateLayout then passes a single set of measures on to the interface,
 * the backgrounds and both screens, at the first update and after each change of window size.
 * Colour schemes come in through an event of the session's colour definitions, to which OnStarted
 * subscribes. The conversions are static and work through the one live instance.
 */
#include "game/screens/BubbleScreenController.h"

#include "core/app/KESAppManager.h"
#include "core/device/KESAppScreenManager.h"
#include "core/managers/Saved.h"
#include "core/time/KESTimers.h"
#include "game/board/BubbleBoardView.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/data/BubbleScreenTransitionAnimationParameters.h"
#include "game/data/BubbleUIAnimationParameters.h"
#include "game/hud/BubbleGameScreenFooterController.h"
#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/screens/BubbleBackground.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/screens/BubbleSagaMapScreen.h"
#include "game/screens/transitions/BubbleParticleBurstEffect.h"
#include "game/screens/transitions/BubbleRenderTextureCrossFader.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/BubbleInputProcessor.h"
#include "game/shooter/ShootingWidgetView.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/draw/Camera.h"
#include "platform/ui/ScreenPoints.h"
#include "services/ads/views/KESBannerAd.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleScreenController);

void BubbleScreenController::OnStarted()
{
    BubbleGameLogic& session = *BubbleGameLogic::instance;
    const Ref<BubbleUIManager> ui = BubbleUIManager::gameInstance();
    // One interface manager fills the three roles playfield, popups and shop. This controller
    // stands in as `screens`, through its SessionScreens base.
    session.stage = {.board = gameplayScreen->GameBoardView(),
                     .shooter = gameplayScreen->GetShootingWidgetView(),
                     .header = ui->GameScreenHeader(),
                     .footer = ui->GameScreenFooter(),
                     .gameplay = gameplayScreen,
                     .screens = *this,
                     .playfield = ui,
                     .popups = ui,
                     .shop = ui,
                     .map = sagaMapScreen};
    // LoadScreenColorScheme runs on this event and also directly from
    // ShowGameplayScreenImmediately, so it must bear being called twice with the same scheme.
    session.ColorDefinitions().onScreenColorSchemeLoaded +=
        Bind<&BubbleScreenController::LoadScreenColorScheme>(*this);
}

/// Its pictures reach graphics memory now, so that the first switch to it doesn't stall.
static void DrawOnceUnseen(BubbleScreenBase& screen)
{
    // A few pixels are enough, because the drawn picture itself is thrown away.
    constexpr int SIDE = 16; // pixels
    screen.ShowImmediately();
    Camera& camera = screen.ScreenCamera();
    camera.target = Texture::CreateTarget(SIDE, SIDE);
    camera.Render();
    // Without this reset the camera would go on drawing into the small texture once the screen is
    // really shown.
    camera.target = nullptr;
    screen.HideImmediately();
}

void BubbleScreenController::DoFirstUpdate()
{
    // Left set, it would make the first switch return at once as already done, although
    // DrawOnceUnseen has hidden both screens.
    currentScreen = nullptr; // a failed first update may have set it
    KESAppScreenManager& screen = *KESAppScreenManager::instance;
    // From here on LayoutValuesExist answers true, yet the rectangles stay empty until Positioner
    // or UpdateLayout lays out the playfield.
    portraitPositioner = std::make_unique<BubbleScreenPositionerPortrait>(
        screen.isTablet() ? tabletPortraitPlayfieldParameters : phonePortraitPlayfieldParameters);
    // A phone is always held upright, but its window on a desk may be wide.
    landscapePositioner =
        std::make_unique<BubbleScreenPositionerLandscape>(tabletLandscapePlayfieldParameters);
    // Both screens know this controller before either runs its first update, and the positioners
    // exist already, so a layout asked for in between can be answered.
    gameplayScreen->Init(*this);
    sagaMapScreen->Init(*this);
    gameplayScreen->DoFirstUpdate();
    sagaMapScreen->DoFirstUpdate();
    cameraCrossFader->Initialize();

    const auto onResize = Bind<&BubbleScreenController::HandleScreenSizeChanged>(*this);
    screen.onScreenSizeChanged -= onResize; // the first update may run twice
    screen.onScreenSizeChanged += onResize;
    // The layout comes before the unseen drawing, so that the backgrounds already have their size
    // when they are drawn.
    UpdateLayout();
    DrawOnceUnseen(*gameplayScreen);
    DrawOnceUnseen(*sagaMapScreen);
}

void BubbleScreenController::DoUpdate(const KESTimeVals& timeVals)
{
    // The hidden screen is updated too. Whatever must rest while its screen is away has to check
    // that itself.
    gameplayScreen->DoUpdate(timeVals);
    sagaMapScreen->DoUpdate(timeVals);
}

void BubbleScreenController::ListSaved(Saved& save)
{
    // The value is kept between 0 and MAX_LEVEL_NUMBER. At 0 no level index from 1 on counts as
    // awarded, because AttemptToAwardPrizeBoxForSagaMapProgress skips only indices up to this one.
    save.InRange(HIGHEST_PRIZE_BOX_AWARDED_LEVEL_INDEX_KEY, highestPrizeBoxAwardedLevelIndex, 0, 0,
                 BubbleLevelSagaData::MAX_LEVEL_NUMBER);
}

// The screens.

Ref<BubbleSagaMap> BubbleScreenController::SagaMap() const
{
    return sagaMapScreen->SagaMap();
}

Camera& BubbleScreenController::SagaMapCamera() const
{
    return sagaMapScreen->ScreenCamera();
}

bool BubbleScreenController::IsGameplayCurrent() const
{
    // Before the first switch currentScreen is null, so this and IsSagaMapCurrent are both false.
    // Neither can stand for the negation of the other.
    return currentScreen == gameplayScreen.Get();
}

bool BubbleScreenController::IsSagaMapCurrent() const
{
    return currentScreen == sagaMapScreen.Get();
}

// Layout.

BubbleScreenPositionerBase& BubbleScreenController::Positioner() const
{
    // Needs the positioners from DoFirstUpdate; LayoutValuesExist tells whether they are there.
    // The choice is made anew on each call. After a first turn to landscape that positioner still
    // has width 0 and is laid out on the spot, while one laid out earlier answers with its old
    // values until UpdateLayout runs.
    const bool isUpright = KESAppScreenManager::instance->isPortrait();
    BubbleScreenPositionerBase& positioner = isUpright ? *portraitPositioner : *landscapePositioner;
    // The view stack hears of a turn before UpdateLayout runs. It ends its animations, which may open a
    // popup.
    if (positioner.CameraRect().width == 0)
        positioner.LayoutPlayfield(BubbleScreenMeasures::Current());
    return positioner;
}

void BubbleScreenController::UpdateLayout()
{
    BubbleInputProcessor::ForgetTouch(); // it was meant for the old layout
    const BubbleScreenMeasures measures = BubbleScreenMeasures::Current();
    BubbleScreenPositionerBase& positioner = Positioner();
    // Done even if Positioner has just laid it out, because a positioner that was used before
    // still holds the values of the former window size.
    positioner.LayoutPlayfield(measures);
    const Rect camera = positioner.CameraRect();
    const Rect board = positioner.GameBoardRect();

    BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    ui.UpdateBorderSize(board.width, camera.width);
    const BubbleScreenLayoutParameters& parameters = positioner.PlayfieldParameters();
    const float aspectRatio = positioner.LayoutValues().aspectRatio;
    // Each offset depends on the aspect ratio, but only the bottom one grows by the safe area and
    // the banner: an offset of 120 with 34 and 90 gives 244.
    ui.UpdatePlayfieldInputArea({.left = parameters.playfieldInputAreaOffsetLeft.GetValue(aspectRatio),
                                 .right = parameters.playfieldInputAreaOffsetRight.GetValue(aspectRatio),
                                 .bottom = parameters.playfieldInputAreaOffsetBottom.GetValue(aspectRatio) +
                                           measures.safeAreaBottom + measures.bannerHeight,
                                 .top = parameters.playfieldInputAreaOffsetTop.GetValue(aspectRatio)});

    gameplayScreen->UpdateBannerSize(static_cast<float>(KESBannerAd::GetUIAdjustedHeight()));

    // Ended before anything is resized, so that its tweens can't write positions of the old layout
    // over the new ones. Its completion may run right here, when the positioner already holds the
    // new values.
    CancelCurrentTransitionAnimation();
    // As wide as the board but as high as the camera's view: a camera of 20 by 12 with a board 9
    // wide gives 9 by 12.
    const Rect background{camera.x, camera.y, board.width, camera.height};
    gameplayScreen->Background()->ResizeWithRect(background);
    sagaMapScreen->Background().ResizeWithRect(background);
    gameplayScreen->UpdateLayout(positioner.LayoutValues());
    sagaMapScreen->UpdateLayout(positioner.LayoutValues());
}

// The frame rate.

void BubbleScreenController::BlockFrameRateLimiter(float seconds)
{
    // A new hold replaces the old one instead of adding to it, so at most one blocker is
    // registered. Ten seconds asked for again after four end at second fourteen.
    EndFrameRateHold();
    frameRateLimiterTimer =
        std::make_shared<KESCountdownTimer>(seconds, Bind<&BubbleScreenController::EndFrameRateHold>(*this));
    frameRateLimiterTimer->Start();
    KESAppManager::instance->frameRateLimiter()
        .AddFrameRateLimiterBlocker<&BubbleScreenController::BlockFrameRateLimiterForTime>(*this);
}

bool BubbleScreenController::BlockFrameRateLimiterForTime()
{
    // The limiter gets this method as its condition, so the hold also lapses once the timer has
    // stopped.
    return frameRateLimiterTimer && frameRateLimiterTimer->currentState != KESTimerBase::States::Stop;
}

void BubbleScreenController::EndFrameRateHold()
{
    // The field is emptied before Stop, because this method is also the timer's own callback:
    // should Stop call it, the inner call finds null and doesn't stop the timer again. The local
    // copy keeps the timer alive meanwhile.
    if (const auto timer = std::exchange(frameRateLimiterTimer, nullptr))
        timer->Stop();
    KESAppManager::instance->frameRateLimiter()
        .RemoveFrameRateLimiterBlocker<&BubbleScreenController::BlockFrameRateLimiterForTime>(*this);
}

// Colours.

void BubbleScreenController::LoadScreenColorScheme(const BubbleScreenColorScheme& scheme)
{
    gameplayScreen->SetFinishLineSprite(scheme.boardCeilingSprite);
    gameplayScreen->Background()->SetPicture(scheme.backgroundGradientTexture);
    // The landscape isn't part of the scheme passed in, so the colour definitions must already
    // stand at the matching one.
    gameplayScreen->Background()->SetLandscape(
        BubbleGameLogic::instance->ColorDefinitions().CurrentLandscape());
    BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    ui.UpdateGameplayUIForColorScheme(scheme);
    ui.UpdateGameplayLetterBoxForColorScheme(scheme);
    // A scheme can load while the map is current, and the letter box must then stay invisible.
    ui.SetGameplayLetterBoxAlpha(IsGameplayCurrent() ? 1.0f : 0.0f);
}

void BubbleScreenController::ReloadCurrentScreenColorScheme()
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    // The level as it was dealt goes before the board in play, whose bubbles have changed since.
    // With neither there is nothing to load.
    const BubbleBoard* level =
        session.CurrLevelStartState() ? session.CurrLevelStartState() : session.ActiveBoardModel();
    if (IsGameplayCurrent() && level)
        session.ColorDefinitions().LoadColorSchemeForBoard(*level, session.LevelIndex());
}

// Effects and places.

void BubbleScreenController::PlayParticleBurstEffect(Vector3 position, const Listener<>& onPlay)
{
    // It is created inactive, so that layer and position are set before it plays. Without a
    // template onPlay is still called, or a caller waiting for it would never go on.
    const auto& source = BubbleUIAnimationParameters::instance().particleBurstEffect;
    auto* burst =
        source ? source->Instantiate<BubbleParticleBurstEffect>(nullptr, Template::Start::Inactive) : nullptr;
    if (!burst)
        return onPlay();
    burst->Object().SetLayerRecursively(FOREGROUND_LAYER_INDEX);
    burst->GetTransform().SetPosition(position);
    // Nothing else keeps the burst, so its second listener destroys it when it is done.
    burst->PlayParticleBurst(onPlay, {*burst, [burst] { burst->Object().Destroy(); }});
}

Vector3 BubbleScreenController::BackgroundCanvasLocalPointToWorldPoint(Vector2 point)
{
    // The gameplay screen's camera is used whichever screen is current.
    return CanvasToWorld(*BubbleUIManager::gameInstance()->BackgroundCanvas(), point,
                         _instance->gameplayScreen->ScreenCamera());
}

Vector3 BubbleScreenController::CanvasToWorldVector(Vector2 vector)
{
    // A vector has no origin, so it is only scaled. On a canvas of 1080 by 1920 with a camera of 9
    // by 16, (120, 240) becomes (1, 2, 0).
    const Rect camera = _instance->CameraRect();
    const Vector2 canvas = KESUIManager::instance->GetCanvasSize();
    return {vector.x * camera.width / canvas.x, vector.y * camera.height / canvas.y, 0};
}

void BubbleScreenController::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    // The scene must set these seven, since the code uses them without a null check. What is built
    // at run time isn't listed.
    VORPEX_REQUIRED_FIELDS(fields, gameplayScreen, sagaMapScreen, cameraCrossFader,
                           phonePortraitPlayfieldParameters, tabletPortraitPlayfieldParameters,
                           tabletLandscapePlayfieldParameters, transitionAnimationParams);
}

} // namespace vorpex
