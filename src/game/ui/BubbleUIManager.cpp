/*
 * Runs the game's interface around the board and the map: header and border layout, the area where
 * touches aim, the gameplay banner, the low-shots warning and popups that wait their turn.
 * DoFirstUpdate connects the parts once; after that DoUpdate retries a postponed banner and opens
 * waiting popups. Pushing and popping views drives the banner and the promotion tray. Most
 * decisions depend on shared state, namely whether a view is displayed, whether the screen
 * controller is between states and whether the board is animating.
 */
#include "game/ui/BubbleUIManager.h"

#include "core/device/KESAppScreenManager.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/tween/ValueTweeners.h"
#include "core/ui/KESBackgroundDimmer.h"
#include "framework/promotion/views/DOVCrossPromoTrayController.h"
#include "game/board/BubbleBoardView.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/data/BubbleLazyLoadingDefinitions.h"
#include "game/data/BubbleUIAnimationParameters.h"
#include "game/hud/BubbleGameScreenFooterController.h"
#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/hud/BubbleMovesLeftAnimationSequence.h"
#include "game/map/hud/BubbleSagaMapFooterController.h"
#include "game/map/hud/BubbleSagaMapHeaderController.h"
#include "game/popups/coins/BubbleInventoryHeaderController.h"
#include "game/popups/intros/BubbleBoosterIntroPopup.h"
#include "game/popups/intros/BubbleLevelIntroPopupBox.h"
#include "game/popups/messages/BubbleMessageBoxController.h"
#include "game/screens/BubbleBannerAdController.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/BubbleUserSettings.h"
#include "game/ui/BubbleBackgroundBlurDimmer.h"
#include "platform/device/Input.h"
#include "platform/draw/Camera.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/Image.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "services/ads/KESAdManager.h"
#include "services/ads/views/KESBannerAd.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleUIManager);

void BubbleUIManager::OnCreated()
{
    DOVStandardUIManager::OnCreated();
    // Publishes this manager's parameters through a static pointer, which the destructor has to
    // take back.
    BubbleUIAnimationParameters::inUse = bubbleUIAnimationParams;
}

BubbleUIManager::~BubbleUIManager()
{
    // Another manager may have published its own parameters by now, and those must stay in place.
    if (BubbleUIAnimationParameters::inUse == bubbleUIAnimationParams)
        BubbleUIAnimationParameters::inUse = nullptr;
}

void BubbleUIManager::DoFirstUpdate()
{
    DOVStandardUIManager::DoFirstUpdate();
    // The base update above runs on every call, but the rest only on the first. A second pass
    // would subscribe the blur and the banner callback twice.
    if (std::exchange(isSetUp, true))
        return;
    SetUpDebugWidgets();
    bubblePrefabDefs()
        .levelStartMenuControllerPath.LoadFromResources<Template>(); // most often the first popup
    gameScreenFooterController->Init(currentLayout, supportedLayouts);
    sagaMapFooterController->Init(currentLayout, supportedLayouts);
    CreateCrossPromoTrays();
    eventSystem->allowsMultiTouch = false;
    AskForWaitingReplies();
    // The blur takes its cue from the shared dimmer's events, including whether the change is
    // instant, so the two start together.
    sharedBackgroundDimmer->onDimTweenStarted += Bind<&BubbleBackgroundBlurDimmer::Dim>(*blurDimmer);
    sharedBackgroundDimmer->onClearTweenStarted += Bind<&BubbleBackgroundBlurDimmer::Clear>(*blurDimmer);
    // The parameters for ads may arrive after this setup, so the banner gets a try when they are
    // ready.
    KESAdParams::RegisterOnAdParamsReadyCB(Bind<&BubbleUIManager::TryToShowGameplayScreenBannerAd>(*this));
}

void BubbleUIManager::SetUpDebugWidgets()
{
    // These widgets are optional in a scene, hence the null check; where present they start
    // hidden.
    for (const Ref<SceneObject>& widget : {debugFPSLabel, debugToolReturnButton})
        if (widget)
            widget->SetActive(false);
    if (tempDebugNextLevelButton)
        tempDebugNextLevelButton->onClick += [] { BubbleGameLogic::instance->DealNextGame(true); };
}

void BubbleUIManager::SetUpHeader()
{
    // The base goes first because the next line dereferences the header.
    DOVStandardUIManager::SetUpHeader();
    ConnectSettingsButton(*header, "Game");
    ConnectGoalsButton();
    SetUpSagaMapHeader();
    SetUpInventoryHeader();
}

Canvas* BubbleUIManager::BackgroundCanvas() const
{
    // Relies on the scene listing at least one secondary canvas, with the background one first.
    return secondaryCanvases.front().canvas.Get();
}

std::shared_ptr<SpriteSet> BubbleUIManager::CurrentBubbleIconSpriteAsset() const
{
    // The setting is read on each call, so text that already holds a sprite set must ask again
    // after the player changes it.
    return BubbleUserSettings::instance().areBubbleSymbolsEnabled ? bubbleIconSpriteAssetSymbols
                                                                  : bubbleIconSpriteAssetDefault;
}

const BubbleLazyLoadingDefinitions& BubbleUIManager::bubblePrefabDefs() const
{
    // A cast to a reference throws std::bad_cast if the scene's definitions are of another type,
    // so the game's own asset has to be assigned.
    return dynamic_cast<const BubbleLazyLoadingDefinitions&>(PrefabDefs());
}

BubbleMessageBoxController* BubbleUIManager::CreateGameMessageBox()
{
    return InstantiateMultiLayoutUI<BubbleMessageBoxController>(bubblePrefabDefs().lightMessageBoxPath);
}

DOVMessageBoxController* BubbleUIManager::CreateMessageBox()
{
    return CreateGameMessageBox();
}

bool BubbleUIManager::CanDisplayToast()
{
    const BubbleScreenController& screens = *BubbleScreenController::instance();
    // A popup that waits in the queue takes precedence over a toast, and so do a change of state
    // and a running board sequence.
    return DOVStandardUIManager::CanDisplayToast() && asking.IsEmpty() && !screens.IsBetweenStates() &&
           !screens.GameplayScreen()->GameBoardView()->IsAnimatingSequence();
}

void BubbleUIManager::DoUpdate(const KESTimeVals& timeVals)
{
    DOVStandardUIManager::DoUpdate(timeVals);
    if (crossPromoTray)
        crossPromoTray->DoUpdate(timeVals);
    // The flag is set when a finger was on the screen at the last try. Trying again here each
    // frame shows the banner soon after the finger lifts.
    if (isBannerWaiting)
        TryToShowGameplayScreenBannerAd();
    // At most one popup opens per frame, and the room is checked afresh before the next one.
    if (HasRoomToAsk())
        asking.OpenNext();
}

// The header.

void BubbleUIManager::SetHeaderHeight(float totalHeight)
{
    headerContainer->SetSizeAlong(RectTransform::Axis::Vertical, totalHeight);
    // The inner container moves down by the safe area's offset and loses the same amount of
    // height. With a total of 200 and an offset of 40 it sits at -40 and its height value is 160.
    // Both headers get the same two numbers, so they match when the screens change.
    headerSafeAreaContainer->SetAnchoredPosition({0, -safeAreaTopOffset});
    headerSafeAreaContainer->SetSizeDelta({0, totalHeight - safeAreaTopOffset});
    GameScreenHeader()->SetHeaderHeight(totalHeight, safeAreaTopOffset);
    sagaMapHeader->SetHeaderHeight(totalHeight, safeAreaTopOffset);
}

Ref<BubbleGameScreenHeaderController> BubbleUIManager::GameScreenHeader() const
{
    // Null when the header is missing or of another type. SetHeaderHeight and
    // UpdateGameplayUIForColorScheme use the result directly, so they need the game's header in
    // place.
    return dynamic_cast<BubbleGameScreenHeaderController*>(header.Get());
}

float BubbleUIManager::GetHeaderContainerHeight() const
{
    return headerContainer->Size().y;
}

bool BubbleUIManager::IsScreenPointBlockedByHeader(Vector2 point) const
{
    return IsPointInRectTransform(point, *headerContainer);
}

bool BubbleUIManager::IsHeaderInputBlocked() const
{
    const BubbleScreenController& screens = *BubbleScreenController::instance();
    return IsViewDisplayed() || screens.IsBetweenStates() ||
           screens.GameplayScreen()->GameBoardView()->IsAnimatingClearBoardSequence();
}

// Beside the board.

void BubbleUIManager::UpdateBorderSize(float boardWidth, float cameraWidthWorldSpace)
{
    const float spare = cameraWidthWorldSpace - boardWidth;
    const bool hasBorders = spare > 0;
    // All four borders are switched together; a camera no wider than the board hides them.
    for (const Ref<Image>& border :
         {leftBorderImage, rightBorderImage, leftBorderImageGameplay, rightBorderImageGameplay})
        border->Object().SetActive(hasBorders);
    // Converts the spare width from world units to canvas units. For a board of 10, a camera of 12
    // and a canvas of 1200, the spare 2 becomes 200: each side border is 100 wide and the game
    // areas shrink by 200. Without borders it is 0, which gives the areas their full width back.
    const float bothBorders = hasBorders ? spare * GetCanvasSize().x / cameraWidthWorldSpace : 0;
    for (const Ref<Image>& border : {leftBorderImage, rightBorderImage})
        border->GetRectTransform().SetSizeAlong(RectTransform::Axis::Horizontal, bothBorders / 2);
    for (const Ref<RectTransform>& area :
         {gameAreaContainer, gameAreaContainerBackground, gameAreaBehindHeader})
        area->SetSizeDelta({-bothBorders, 0});
}

void BubbleUIManager::UpdateGameplayUIForColorScheme(const BubbleScreenColorScheme& scheme)
{
    GameScreenHeader()->UpdateForColorScheme(scheme);
    gameScreenFooterController->UpdateForColorScheme(scheme);
}

void BubbleUIManager::UpdateGameplayLetterBoxForColorScheme(const BubbleScreenColorScheme& scheme)
{
    for (const Ref<Image>& border : {leftBorderImageGameplay, rightBorderImageGameplay})
        border->SetSprite(scheme.letterboxBorderSprite);
}

void BubbleUIManager::SetGameplayLetterBoxAlpha(float alpha)
{
    for (const Ref<Image>& border : {leftBorderImageGameplay, rightBorderImageGameplay})
        for (Image* part : border->Object().GetComponentsInChildren<Image>(SceneObject::Inactive::Include))
            part->color = {1, 1, 1, alpha};
}

TweenerPtr BubbleUIManager::GetLetterBoxAlphaTween(float startAlpha, float endAlpha, float duration,
                                                   float delay)
{
    // The tween is returned without being started; that is up to the caller. From 1 to 0, a factor
    // of 0.25 gives an alpha of 0.75.
    return KESGenericTweener::Create(Listener<float>(*this,
                                                     [this, startAlpha, endAlpha](float factor) {
                                                         SetGameplayLetterBoxAlpha(
                                                             Lerp(startAlpha, endAlpha, factor));
                                                     }),
                                     {.duration = duration, .delay = delay});
}

Vector2 BubbleUIManager::GetGameAreaSizeScreenSpace() const
{
    return ScreenRectOf(*gameAreaContainer, *uiCamera).Size();
}

// Where touches aim.

void BubbleUIManager::HandleScreenResize(int width, int height)
{
    DOVStandardUIManager::HandleScreenResize(width, height);
    // The warning's vertical offset was worked out for the old size when it started, so it can't
    // simply carry on.
    StopMovesLeftWarningSequence();
    // An empty area rejects touches until UpdatePlayfieldInputArea measures the new layout.
    playfieldInputArea = {};
}

void BubbleUIManager::UpdatePlayfieldInputArea(const Insets& insets)
{
    const Rect area = WorldRectOf(*gameAreaContainer);
    // Insets are canvas units while the area is in world units. At a scale of 0.01, a left inset
    // of 50 moves the left edge in by 0.5. The x scale serves both axes, so the container must be
    // scaled evenly.
    const float scale = gameAreaContainer->WorldScale().x;
    playfieldInputArea = Rect::FromMinMax(area.Min() + Vector2{insets.left, insets.bottom} * scale,
                                          area.Max() - Vector2{insets.right, insets.top} * scale);
}

bool BubbleUIManager::IsScreenPointWithinPlayfieldInputArea(Vector2 point) const
{
    // The pixel position is converted with the interface's camera, since the stored area lies in
    // that camera's world.
    return playfieldInputArea.Contains(uiCamera->ScreenToWorld(point).XY());
}

// The banner.

static Ref<BubbleBannerAdController> GameplayBanner()
{
    // Null both without a gameplay screen and when that screen has no banner controller, so
    // callers need only one check.
    const Ref<BubbleGameplayScreen> gameplay = BubbleGameplayScreen::instance();
    return gameplay ? gameplay->BannerAdController() : nullptr;
}

void BubbleUIManager::TryToShowGameplayScreenBannerAd()
{
    isBannerWaiting = !Input::Touches().empty(); // its layout would move the shooter under an aiming finger
    if (isBannerWaiting)
        return;
    const Ref<BubbleBannerAdController> banner = GameplayBanner();
    const BubbleScreenController& screens = *BubbleScreenController::instance();
    // The flag is already cleared here, so a try that fails these conditions isn't repeated by
    // DoUpdate. The next chance comes from another trigger, such as a popped view.
    if (banner && banner->ShouldShowBannerAd() && screens.IsGameplayCurrent() && !screens.IsBetweenStates() &&
        !IsViewDisplayed())
        screens.GameplayScreen()->ShowBannerAd(true);
}

float BubbleUIManager::GetCurrentUIAdjustedBannerAdHeight() const
{
    const Ref<BubbleBannerAdController> banner = GameplayBanner();
    return banner && banner->ShouldShowBannerAd() ? static_cast<float>(KESBannerAd::GetUIAdjustedHeight())
                                                  : 0;
}

float BubbleUIManager::GetCurrentBannerAdHeight() const
{
    // Asks the ad manager for the height, whereas GetCurrentUIAdjustedBannerAdHeight takes the one
    // already adjusted to the interface. Don't mix the two in one layout.
    const Ref<BubbleBannerAdController> banner = GameplayBanner();
    return banner && banner->ShouldShowBannerAd()
               ? static_cast<float>(KESAdManager::instance->GetBannerAdHeight())
               : 0;
}

bool BubbleUIManager::MakeRoomForMenu()
{
    if (IsHeaderInputBlocked())
        return false;
    // Without its banner the screen is laid out anew. That ends the shot at once, and with it perhaps the
    // level.
    if (GameplayBanner())
        BubbleGameplayScreen::instance()->ShowBannerAd(false);
    // Checked a second time because hiding the banner may itself have begun a state change or the
    // clearing of a won board.
    return !IsHeaderInputBlocked();
}

void BubbleUIManager::HandlePushedView(KESIPresentableUIView& view, AnswersTaps answersTaps)
{
    DOVStandardUIManager::HandlePushedView(view, answersTaps);
    if (GameplayBanner() && !IsViewDisplayed())
        BubbleGameplayScreen::instance()->ShowBannerAd(false);
    // The tray gives way to the view; HandlePoppedView tries to bring it back.
    HideCrossPromoTray();
    CheckIfNeedToShowBannerAd(&view); // again, for the screen has just dismissed any banner
}

void BubbleUIManager::HandlePoppedView(KESIPresentableUIView& view)
{
    // The base handles the pop first, because the banner's conditions ask whether a view is still
    // displayed. If another view remains underneath, the banner stays away.
    DOVStandardUIManager::HandlePoppedView(view);
    TryToShowGameplayScreenBannerAd();
    ShowCrossPromoTrayIfAble();
}

// The warning that few shots are left.

bool BubbleUIManager::ShouldShowMovesLeftWarning(int currentBullets) const
{
    // Equality makes this true at a single count. With a setting of 5 it holds at 5 but not at 4,
    // so the warning isn't restarted by later shots.
    return currentBullets == bubbleUIAnimationParams->movesLeftWarningCount;
}

void BubbleUIManager::StartMovesLeftWarningSequence()
{
    const BubbleUIAnimationParameters& parameters = *bubbleUIAnimationParams;
    if (!parameters.movesLeftWarningPrefab)
        return;
    // The pointer is replaced below, so an earlier warning has to be cancelled while it can still
    // be reached.
    StopMovesLeftWarningSequence();
    // The text becomes a child of the background canvas; the result is null if the template yields
    // no TextLabel.
    auto* text = parameters.movesLeftWarningPrefab->Instantiate<TextLabel>(&BackgroundCanvas()->Object());
    if (!text)
        return;
    text->Object().MoveBehindSiblings();
    text->SetText(
        LocStringExtentions::Format(LocKey::MOVES_LEFT_WARNING_MESSAGE, parameters.movesLeftWarningCount));

    const KESAppScreenManager& screen = *KESAppScreenManager::instance;
    // Phones share one offset for both orientations, while tablets have one for each. The offset
    // is evaluated once, when the sequence is created, and doesn't follow later changes of the
    // screen.
    const KESAspectRatioLerpedValue& yOffset = !screen.isTablet() ? parameters.movesLeftWarningYOffsetPho
                                               : screen.isPortrait()
                                                   ? parameters.movesLeftWarningYOffsetTab
                                                   : parameters.movesLeftWarningYOffsetTab_L;
    const BubbleMovesLeftAnimationSequence::Timing timing{
        .transitionInDelay = parameters.movesLeftWarningTransitionInDelay,
        .transitionInDuration = parameters.movesLeftWarningTransitionInDuration,
        .transitionOutDelay = parameters.movesLeftWarningTransitionOutDelay,
        .transitionOutDuration = parameters.movesLeftWarningTransitionOutDuration,
    };
    movesLeftAnimationSequence = std::make_shared<BubbleMovesLeftAnimationSequence>(
        *text, timing, yOffset.GetValue(KESAppScreenManager::GetTargetScreenSizeFactor()));
    // The text made above exists only for this warning, so the sequence's callback destroys it.
    movesLeftAnimationSequence->StartSequence({text->Object(), [text] { text->Object().Destroy(); }});
}

void BubbleUIManager::StopMovesLeftWarningSequence()
{
    // The pointer is kept after cancelling, so this may also reach a sequence that has already
    // ended.
    if (movesLeftAnimationSequence)
        movesLeftAnimationSequence->CancelSequence(true, true);
}

void BubbleUIManager::Describe(FieldVisitor& fields)
{
    DOVStandardUIManager::Describe(fields);
    // The members in the required groups are used without null checks in much of this class, so a
    // scene has to assign them.
    VORPEX_REQUIRED_FIELDS(fields, bubbleUIAnimationParams, uiBackgroundCamera, blurDimmer,
                           levelIntroPopupBox, boosterIntroPopup);
    VORPEX_REQUIRED_FIELDS(fields, headerContainer, headerSafeAreaContainer, sagaMapHeader,
                           inventoryHeaderController, sagaMapFooterController, gameScreenFooterController);
    VORPEX_REQUIRED_FIELDS(fields, gameAreaContainer, gameAreaContainerBackground, gameAreaBehindHeader,
                           leftBorderImage, rightBorderImage, leftBorderImageGameplay,
                           rightBorderImageGameplay);
    VORPEX_REQUIRED_FIELDS(fields, bubbleIconSpriteAssetDefault, bubbleIconSpriteAssetSymbols,
                           uiIconsSpriteAsset);
    // These are for testers and not required; SetUpDebugWidgets checks each one before using it.
    VORPEX_FIELDS(fields, tempDebugNextLevelButton, debugFPSLabel, debugToolReturnButton);
}

} // namespace vorpex
