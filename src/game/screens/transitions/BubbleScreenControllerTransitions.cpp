// The three animated ways between the screens. Each is one sequence that reaches its final state in its
// cleanup, also when it is cancelled.
#include "game/screens/BubbleScreenController.h"

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "game/board/BubbleBoardView.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/data/BubbleScreenTransitionAnimationParameters.h"
#include "game/hud/BubbleGameScreenFooterController.h"
#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/map/BubbleSagaMap.h"
#include "game/map/BubbleSagaMapDefinitions.h"
#include "game/map/BubbleSagaMapLevelNode.h"
#include "game/map/BubbleSagaMapPathSegment.h"
#include "game/popups/coins/BubbleInventoryHeaderController.h"
#include "game/popups/intros/BubbleLevelIntroPopupBox.h"
#include "game/screens/BubbleBackground.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/screens/BubbleSagaMapScreen.h"
#include "game/screens/transitions/BubbleRenderTextureCrossFader.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/ShootingWidgetView.h"
#include "game/shooter/WorldSpaceButton2D.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/draw/Camera.h"
#include "platform/ui/CanvasGroup.h"

namespace vorpex
{
namespace
{

using OnSequenceEnd = Listener<bool, bool>;

BubbleRenderTextureCrossFader::Cameras CamerasOf(const BubbleGameplayScreen& screen)
{
    // The order counts: the cross-fader takes the size of its textures from the first camera of
    // the incoming set.
    return {screen.BackgroundGameCamera(), screen.Background()->BackgroundCamera()};
}

BubbleRenderTextureCrossFader::Cameras CamerasOf(const BubbleSagaMapScreen& screen)
{
    return {screen.ScreenCamera(), screen.Background().BackgroundCamera()};
}

void ShowTransparent(CanvasGroup& panel)
{
    panel.Object().SetActive(true);
    panel.alpha = 0;
}

} // namespace

// What they share.

void BubbleScreenController::BeginTransitionSequence(const Listener<>& onComplete)
{
    // The map takes no input until CleanUpTransition lifts the block.
    SagaMap()->isInputBlocked = true;
    gameplayScreen->GameScreenFooterController()->DisablePowerUps();
    transitionSequence = std::make_shared<KESTweenSequencer>();
    onTransitionComplete = onComplete;
}

// Adds what both directions share: cameras, gameplay footer, panel alphas and letter box, on one
// timing. The duration must be set in it, because it is dereferenced, and BeginTransitionSequence
// must have made the sequence.
void BubbleScreenController::AddCrossFade(BubbleScreenBase& target, const TweenSettings& timing)
{
    const bool isToGameplay = &target == gameplayScreen.Get();
    const float seconds = *timing.duration;
    auto in = CamerasOf(*gameplayScreen);
    auto out = CamerasOf(*sagaMapScreen);
    if (!isToGameplay)
        std::swap(in, out);
    // Kept in a member for StartTransitionSequence, and so that a caller can attach more listeners
    // until then.
    crossFade = cameraCrossFader->GetCameraCrossFadeTweener(in, out, seconds, timing.delay, timing.easing);
    // The gameplay elements go to the background layer as the fade begins. CleanUpTransition puts
    // them back on the default one, and on the way to the map the end of the fade does so earlier.
    crossFade->onTweenBegan += Listener<>(
        *this, [this] { gameplayScreen->SetAllScreenElementsRenderLayer(BACKGROUND_LAYER_INDEX); });
    transitionSequence->AddTweener(crossFade);

    transitionSequence->AddTweener(GetUIPanelMoveTweener(
        gameplayScreen->GameplayFooterPanel().GetRectTransform(), gameplayScreen->GetGameplayFooterHeight(),
        isToGameplay ? TransitionType::In : TransitionType::Out, TransitionDirection::Bottom, timing));

    const Listener<float> fadePanels(*this, [this, isToGameplay](float factor) {
        // The gameplay screen's share of the picture. On the way to the map a factor of 0.25 gives
        // 0.75 for the gameplay footer and 0.25 for the map's.
        const float gameplay = isToGameplay ? Clamp01(factor) : 1 - Clamp01(factor);
        BubbleGameScreenFooterController& footer = *gameplayScreen->GameScreenFooterController();
        footer.SyncPowerUpButtonBulletContainerPositions(); // the footer has just moved
        footer.SetPowerUpsAlpha(gameplay);
        gameplayScreen->GameplayFooterPanel().alpha = gameplay;
        sagaMapScreen->SagaMapFooterPanel().alpha = 1 - gameplay;
        if (!isToGameplay) // the headers change places by themselves
            return;
        gameplayScreen->GameplayHeaderPanel().alpha = gameplay;
        SetSagaMapHeaderAlpha(1 - gameplay);
    });
    // Added after the footer's slide, because the buttons are lined up with where that has moved
    // the footer.
    transitionSequence->AddTweener(KESGenericTweener::Create(fadePanels, timing));

    BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    // The letter box goes from 0 to 1 towards gameplay and from 1 to 0 towards the map. Its colors
    // and starting alpha are set here, ahead of the tween's first step.
    const float bordersAtStart = isToGameplay ? 0.0f : 1.0f;
    ui.UpdateGameplayLetterBoxForColorScheme(
        BubbleGameLogic::instance->ColorDefinitions().currentScreenColorScheme());
    ui.SetGameplayLetterBoxAlpha(bordersAtStart);
    transitionSequence->AddTweener(
        ui.GetLetterBoxAlphaTween(bordersAtStart, 1 - bordersAtStart, seconds, timing.delay));
}

void BubbleScreenController::SetSagaMapHeaderAlpha(float alpha)
{
    CanvasGroup& header = sagaMapScreen->SagaMapHeaderPanel();
    header.alpha = alpha;
    header.takesTouches = alpha > 0; // it stays on, unseen, while a level comes in
    BubbleInventoryHeaderController::instance()->SetCanvasGroupAlpha(alpha);
}

// AddCrossFade must have come first: crossFade is dereferenced and emptied here, so the call can't
// be repeated for the same sequence. The update with no elapsed time lets the fade begin now
// without moving it on.
void BubbleScreenController::StartTransitionSequence()
{
    transitionSequence->StartSequence();
    // Not only with the tweens' next update: both screens are active, and would be drawn over each other.
    std::exchange(crossFade, nullptr)->DoUpdate(KESTimeVals::ZERO);
}

// Undoes what the steps above set for the animation, whatever point it had reached. The alphas go
// back to 1 for both screens, including the one that has just faded out, so that it isn't
// transparent when shown next.
void BubbleScreenController::CleanUpTransition()
{
    gameplayScreen->SetAllScreenElementsRenderLayer(DEFAULT_LAYER_INDEX);
    SagaMap()->isInputBlocked = false;
    gameplayScreen->GameplayFooterPanel().alpha = gameplayScreen->GameplayHeaderPanel().alpha = 1;
    sagaMapScreen->SagaMapFooterPanel().alpha = 1;
    SetSagaMapHeaderAlpha(1);
}

// To the gameplay screen.

void BubbleScreenController::PerformTransitionToGameplayScreen(const Listener<>& onComplete)
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const BubbleScreenTransitionAnimationParameters& parameters = *transitionAnimationParams;
    ShootingWidgetView& shooter = *gameplayScreen->GetShootingWidgetView();

    ShowSagaMapScreenImmediately(); // the first picture
    // Set after the map has been shown for the picture, so the target counts as current while the
    // animation runs.
    currentScreen = gameplayScreen;
    sagaMapScreen->SagaMapFooterPanel().Object().SetActive(false);
    gameplayScreen->ShowImmediately();
    BubbleUIManager::gameInstance()->HideCrossPromoTray();
    ShowTransparent(gameplayScreen->GameplayFooterPanel());
    ShowTransparent(gameplayScreen->GameplayHeaderPanel());
    BubbleUIManager::gameInstance()->ShowInventoryHeaderAboveDimmer();
    shooter.HideFingerSwipeHint();
    gameplayScreen->SetCameraRigPositionForTargetRow(BubbleBoard::END_ZONE_LIMIT_ROW_INDEX);
    // Paired with PerformLoadFromEmptyAnimation, which follows when the sequence has completed.
    shooter.SetupForLoadFromEmptyAnimation();

    BeginTransitionSequence(onComplete);
    AddCrossFade(*gameplayScreen, {.duration = parameters.toGameScreenCrossFadeDuration,
                                   .easing = parameters.toGameScreenCrossFadeTweenType});
    // The preview waits for the fade: 0.5 for the fade and 0.3 of start delay give a delay of 0.8.
    const TweenerPtr preview = gameplayScreen->GetLevelPreviewAnimation(
        *session.ActiveBoardModel(), *session.CurrLevelStartState(),
        parameters.toGameScreenCrossFadeDuration + parameters.levelPreviewScrollStartDelay,
        Bind<&BubbleScreenController::HandleLevelPreviewSkipped>(*this));
    transitionSequence->AddTweener(preview);
    // The intro popup is given the moment at which the preview ends, for example 0.8 + 2 = 2.8.
    transitionSequence->AddTweener(BubbleUIManager::gameInstance()->LevelIntroPopupBox()->GetPopupTween(
        preview->delay + preview->duration));

    // Reverses the preparations above: the power-ups that BeginTransitionSequence disabled are
    // updated again, and the inventory header that was raised above the dimmer returns to its
    // place before it is hidden.
    transitionSequence->onSequenceCleanup += OnSequenceEnd(*this, [this](bool, bool) {
        ShowGameplayScreenImmediately();
        gameplayScreen->GameScreenFooterController()->UpdatePowerUpInteractivity();
        BubbleInventoryHeaderController::instance()->RestoreOriginalHierarchyPosition();
        BubbleUIManager::gameInstance()->SetInventoryHeaderShown(false, Animate::No);
        CleanUpTransition();
    });
    transitionSequence->onSequenceCompleted += OnSequenceEnd(*this, [this, &shooter](bool, bool) {
        // Emptied before it is called, so a transition that the listener starts can store its own.
        std::exchange(onTransitionComplete, {})();
        shooter.PerformLoadFromEmptyAnimation();
        OnScreenTransitionStateChanged(false);
    });
    StartTransitionSequence();
    OnScreenTransitionStateChanged(true);
}

// To the map.

void BubbleScreenController::SetupSharedTransitionToSagaMapScreenSequence(const Listener<>& onComplete)
{
    ShowGameplayScreenImmediately(); // the first picture
    currentScreen = sagaMapScreen;
    gameplayScreen->HandleExitTransitionStarted();
    gameplayScreen->ShowBannerAd(false);
    SagaMap()->Object().SetActive(true);
    Transform& rig = sagaMapScreen->CameraRig();
    // Both rigs lose their sideways shift and keep height and depth, so the two pictures share one
    // middle.
    for (Transform* eachRig : {&rig, &gameplayScreen->CameraRig()})
        eachRig->SetLocalPosition({0, eachRig->LocalPosition().y, eachRig->LocalPosition().z});
    ShowTransparent(sagaMapScreen->SagaMapFooterPanel());
    ShowTransparent(sagaMapScreen->SagaMapHeaderPanel());
    BubbleUIManager::gameInstance()->SetInventoryHeaderShown(true, Animate::No);
    SetSagaMapHeaderAlpha(0);

    BeginTransitionSequence(onComplete);
    const TweenSettings timing{.duration = transitionAnimationParams->toSagaMapCrossFadeDuration,
                               .easing = transitionAnimationParams->toSagaMapCrossFadeTweenType};
    AddCrossFade(*sagaMapScreen, timing);
    // Must come between AddCrossFade, which sets crossFade, and StartTransitionSequence, which
    // empties it. After a win the stars and the path can go on well past the fade, so the gameplay
    // camera is switched off here and not in the cleanup.
    crossFade->onTweenCompleted += Listener<>(*this, [this] {
        gameplayScreen->ScreenCamera().Object().SetActive(false);
        gameplayScreen->SetAllScreenElementsRenderLayer(DEFAULT_LAYER_INDEX);
        gameplayScreen->GameScreenFooterController()->TogglePowerUpButtonBulletsVisibility(false);
    });
    // The rig rises from half a view below the origin: with a camera height of 20 it starts at y =
    // -10. Home is read after the reset above, so its x is 0.
    const Vector3 below{0, -CameraRect().height / 2, 0};
    const Vector3 home = rig.LocalPosition();
    transitionSequence->AddTweener(KESGenericTweener::Create(
        Listener<float>(
            rig, [&rig, below, home](float factor) { rig.SetLocalPosition(Lerp(below, home, factor)); }),
        timing));

    transitionSequence->onSequenceCleanup += OnSequenceEnd(*this, [this, &rig, home](bool, bool) {
        // A cancelled rise leaves the rig somewhere on its way, so it is put in place here.
        rig.SetLocalPosition(home);
        ShowSagaMapScreenImmediately();
        CleanUpTransition();
        gameplayScreen->GameBoardView()->ClearAllBubbleViews();
    });
    transitionSequence->onSequenceCompleted += OnSequenceEnd(*this, [this](bool, bool) {
        gameplayScreen->HandleExitTransitionCompleted();
        std::exchange(onTransitionComplete, {})();
    });
}

// The gameplay header slides out while the map's header fades in over the same time. This replaces
// the header fade that AddCrossFade does on the way to gameplay, and may come later than the
// cross-fade.
void BubbleScreenController::AddHeaderChange(float duration, float delay)
{
    const TweenSettings timing{.duration = duration,
                               .delay = delay,
                               .easing = transitionAnimationParams->toSagaMapCrossFadeTweenType};
    transitionSequence->AddTweener(GetUIPanelMoveTweener(
        gameplayScreen->GameplayHeaderPanel().GetRectTransform(), LayoutValues().headerHeight,
        TransitionType::Out, TransitionDirection::Top, timing));
    transitionSequence->AddTweener(KESGenericTweener::Create(
        Listener<float>(*this, [this](float factor) { SetSagaMapHeaderAlpha(Clamp01(factor)); }), timing));
}

void BubbleScreenController::PerformGameLostTransitionToSagaMapScreen(const Listener<>& onComplete)
{
    SetupSharedTransitionToSagaMapScreenSequence(onComplete);
    AddHeaderChange(transitionAnimationParams->toSagaMapCrossFadeDuration, 0);
    StartTransitionSequence();
}

void BubbleScreenController::PerformGameWonTransitionToSagaMapScreen(int completedLevelIndex,
                                                                     int starsAwarded,
                                                                     const Listener<>& onComplete)
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const BubbleScreenTransitionAnimationParameters& parameters = *transitionAnimationParams;
    // A level with no stored result falls back to default values, from which the award counts on.
    const BubbleLevelPlayedResults before =
        session.CurrentLevelLastBestPlayResults().value_or(BubbleLevelPlayedResults{});
    const bool isFirstWin = !before.HasBeenWon();

    SetupSharedTransitionToSagaMapScreenSequence(onComplete);
    const float fadeEnd = parameters.toSagaMapCrossFadeDuration;
    // Fade, stars and path follow one another. With a fade of 0.5 and an award of 1.2 the stars
    // end at 1.7; without new stars AddStarAward returns 0 and the path starts at 0.5.
    const float starsEnd =
        fadeEnd + AddStarAward(completedLevelIndex, starsAwarded, before.starsEarned, fadeEnd);
    // The order of the operands matters: AddPathFill adds its tweens when called, so a repeated
    // win must not reach it.
    const bool fillsPath = isFirstWin && AddPathFill(completedLevelIndex, starsEnd);
    // The gameplay header stays until the star award is over.
    AddHeaderChange(parameters.headerSlideOutDuration, starsEnd + parameters.headerSlideOutDelay);

    if (BubbleSagaMapLevelNode* next = SagaMap()->GetNodeForLevelIndex(completedLevelIndex + 1)) {
        const bool isCurrent = next->LevelIndex() == session.HighestUnlockedLevelIndex();
        // While the path still fills towards the node, it isn't marked as current; the cleanup
        // sets the mark. If the map has no node for the next level, this is skipped.
        next->SetCurrentLevelMode(isCurrent && !fillsPath);
        next->ToggleCurrentLevelEffect(false);
        transitionSequence->onSequenceCleanup +=
            OnSequenceEnd(*next, [next, isCurrent](bool, bool) { next->SetCurrentLevelMode(isCurrent); });
    }
    // In the cleanup, so that the end of the transition is reported after a cancel as well.
    transitionSequence->onSequenceCleanup +=
        OnSequenceEnd(*this, [this](bool, bool) { OnScreenTransitionStateChanged(false); });
    StartTransitionSequence();
    OnScreenTransitionStateChanged(true);
}

float BubbleScreenController::AddStarAward(int levelIndex, int stars, int starsBefore, float delay)
{
    const Ref<BubbleSagaMapLevelNode> node = SagaMap()->GetNodeForLevelIndex(levelIndex);
    BubbleGameScreenHeaderController& header = *gameplayScreen->GameScreenHeaderController();
    // GetStarCountForLevel is asked with a number one above the index: index 4 asks for 5.
    const int best = BubbleGameLogic::instance->LevelSagaData().GetStarCountForLevel(levelIndex + 1);
    // Registered before the early return, because node and score meter need their final stars even
    // if no award is shown. They get the stored count, not the stars of this game.
    transitionSequence->onSequenceCleanup += OnSequenceEnd(header, [&header, node, best](bool, bool) {
        if (node)
            node->SetNumStarsVisible(best);
        header.ResetScoreMeterStarContainers();
        header.SetScoreMeterNumStars(best);
    });
    if (!node || starsBefore >= stars)
        return 0;

    const TweenerPtr award = node->GetAwardStarsSequenceTween(
        stars, starsBefore, transitionAnimationParams->starMoveDuration, false, delay);
    // Going from 1 star to 3, the node ends with 3 and the header goes back to 1, as the new stars
    // now belong to the node. The cleanup then gives both the stored count.
    award->onTweenCompleted += Listener<>(*node, [&header, node, stars, starsBefore] {
        node->SetNumStarsVisible(stars);
        header.SetScoreMeterNumStars(starsBefore);
    });
    transitionSequence->AddTweener(award);
    // Without the delay, which the caller adds itself.
    return award->duration;
}

bool BubbleScreenController::AddPathFill(int levelIndex, float delay)
{
    BubbleSagaMapPathSegment* segment = SagaMap()->GetPathSegmentStartingAtLevelIndex(levelIndex);
    if (!segment)
        return false;
    const BubbleScreenTransitionAnimationParameters& parameters = *transitionAnimationParams;
    // The path is set to locked before its fill is made. HandleCleanupPathFillTween settles it at
    // the end, also if the fill is cut short.
    segment->SetLockedState(true);
    const TweenerPtr fill = segment->GetPathFillTween(parameters.sagaMapPathFillDuration, delay,
                                                      parameters.sagaMapPathFillTweenType);
    transitionSequence->onSequenceCleanup +=
        OnSequenceEnd(*segment, [segment](bool, bool) { segment->HandleCleanupPathFillTween(); });

    if (BubbleSagaMapLevelNode* next = SagaMap()->GetNodeForLevelIndex(levelIndex + 1)) {
        // The next level can't be opened until the path has arrived. Completion and cleanup both
        // unlock it, so a cancel doesn't leave the button off, and a second call changes nothing.
        next->GetButton().SetInteractable(false);
        const Listener<> unlock(*next, [next] { next->GetButton().SetInteractable(true); });
        fill->onTweenCompleted += unlock;
        transitionSequence->onSequenceCleanup += [unlock](bool, bool) { unlock(); };

        const float scale = SagaMap()->SagaMapDefinitions().currentLevelNodeScale;
        // The pulse overlaps the end of the fill: a fill of 1 with an overlap of 0.25 starts it
        // 0.75 after the delay. An overlap longer than the fill would give a negative time, so the
        // pulse then starts together with the fill.
        const float arrival =
            parameters.sagaMapPathFillDuration - parameters.sagaMapNodePulsePathFillOverlapDuration;
        transitionSequence->AddTweener(KESGenericTweener::Create(
            Listener<float>(*next,
                            [next, scale](float factor) {
                                // Unclamped, so an easing that goes beyond 1 can enlarge the node
                                // past its scale for a moment.
                                next->GetTransform().SetLocalScale(LerpUnclamped(1.0f, scale, factor));
                            }),
            {.duration = parameters.sagaMapNodePulseDuration,
             .delay = delay + std::max(arrival, 0.0f),
             .easing = parameters.sagaMapNodePulseTweenType}));
    }
    transitionSequence->AddTweener(fill);
    return true;
}

} // namespace vorpex
