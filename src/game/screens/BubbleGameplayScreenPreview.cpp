// How a level is shown before it is played.

#include "game/screens/BubbleGameplayScreen.h"

#include "core/device/KESInputManager.h"
#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/board/BubbleBoardView.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/data/BubbleScreenTransitionAnimationParameters.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/popups/intros/BubbleBoosterIntroPopup.h"
#include "game/screens/BubbleBackground.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/ShootingWidgetView.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/audio/AudioSource.h"
#include "platform/draw/Camera.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"

#include <algorithm>

namespace vorpex
{
namespace
{

// The camera's first position in a preview, and also the least row it scrolls to, so that a short
// board doesn't move it up.
constexpr int LOWEST_ROW_AT_START = BubbleBoard::END_ZONE_LIMIT_ROW_INDEX;

const BubbleScreenTransitionAnimationParameters& Parameters()
{
    return BubbleScreenController::instance()->TransitionAnimationParams();
}

/// Calls back once, when a finger that came down while the sequence plays leaves the screen.
class TouchToSkip : public Referable
{
public:
    explicit TouchToSkip(Listener<> argOnSkip) : onSkip(std::move(argOnSkip)) {}

    // Each Listen needs its StopListening, or the input manager keeps calling this object after
    // the sequence.
    void Listen()
    {
        KESInputManager::instance->onTouchStarted += Bind<&TouchToSkip::HandleTouchStarted>(*this);
        KESInputManager::instance->onTouchEnded += Bind<&TouchToSkip::HandleTouchEnded>(*this);
    }
    void StopListening()
    {
        KESInputManager::instance->onTouchStarted -= Bind<&TouchToSkip::HandleTouchStarted>(*this);
        KESInputManager::instance->onTouchEnded -= Bind<&TouchToSkip::HandleTouchEnded>(*this);
    }

private:
    void HandleTouchStarted(Vector2) { isTouched = true; }
    void HandleTouchEnded(Vector2)
    {
        // A finger that was already down when listening began doesn't count, since only its end is
        // seen. The listener is emptied before it is called, so a second touch, or a call from
        // within onSkip, can't reach it again.
        if (isTouched)
            std::exchange(onSkip, {})();
    }

    Listener<> onSkip;
    bool isTouched = false;
};

void SetupSequenceToSkipOnInput(KESTweenSequencer& sequence, const Listener<>& onSkip)
{
    // The two closures share the object and keep it alive as long as the sequence holds them.
    // Touches count from the start of the sequence, not from its creation.
    const auto touch = std::make_shared<TouchToSkip>(onSkip);
    sequence.onSequenceStarted += [touch] { touch->Listen(); };
    sequence.onSequenceCleanup += [touch](bool, bool) { touch->StopListening(); };
}

/// A sequence tweener that is stopped during its delay skips its sequence's cleanup; this one doesn't.
TweenerPtr DelayedWithCleanup(const std::shared_ptr<KESTweenSequencer>& sequence, float delay)
{
    // The flag tells whether the sequence has cleaned up by itself. If it hasn't when the tweener
    // is cleaned up, the cleanup is forced, so its listeners run in either case. The sequence's
    // own listener holds only the flag, not the sequence, which would otherwise keep itself alive.
    const auto isCleanedUp = std::make_shared<bool>();
    sequence->onSequenceCleanup += [isCleanedUp](bool, bool) { *isCleanedUp = true; };
    const auto tweener = std::make_shared<KESSequenceTweener>(sequence, delay);
    tweener->onTweenCleanup += [sequence, isCleanedUp](KESTweenerBase&) {
        if (!*isCleanedUp)
            sequence->ForceCleanupSequence(true);
    };
    return tweener;
}

void FadeOut(const std::shared_ptr<KESAudioRequest>& sound)
{
    // There is nothing to fade when the skip comes before the scroll has begun, for instance
    // during the booster introduction.
    if (!sound || !sound->usedAudioSource)
        return;
    const Ref<AudioSource> source = sound->usedAudioSource;
    KESAudioSourceVolumeTweener::GetPooledTween(
        source->Volume(), 0, source,
        {.duration = BubbleAudioHooks::instance().levelPreviewSoundFadeOutDuration})
        ->Start();
}

/// The bubble that the level had gives way to the one that a booster put there.
void AddChangedBubble(KESTweenSequencer& sequence, BubbleBoardView& board, const BubblePtr& before,
                      float delay)
{
    // The board already has the view of the new bubble, so the old one gets a view outside the
    // board for the time of the change. The cell must hold a bubble on both boards.
    const auto& parameters = Parameters();
    const Ref<BubbleView> oldView = board.CreateUnattachedBubbleView(before);
    const Ref<BubbleView> newView = board.GetBubbleViewAt(before->position);
    // The screen's elements were moved to this layer before this view was created, so it has to be
    // moved by itself.
    oldView->SetRenderLayer(BubbleScreenController::BACKGROUND_LAYER_INDEX);
    newView->Object().SetActive(false);

    const TweenerPtr change = KESGenericTweener::Create(
        Listener<float>(newView->CurrentUse(),
                        [oldView, newView](float factor) {
                            // At factor 0.25 the new bubble has scale 0.25 and the old one 0.75.
                            // An easing that overshoots to 1.1 enlarges the new one to 1.1, while
                            // the clamp keeps the old one at 0 instead of -0.1.
                            newView->GetTransform().SetLocalScale(factor);
                            oldView->GetTransform().SetLocalScale(1 - Clamp01(factor));
                        }),
        {.duration = parameters.populatePreLevelBoostersAppearDuration,
         .delay = delay,
         .easing = parameters.populatePreLevelBoostersAppearTweenEasing});
    change->onTweenBegan += Listener<>(newView->CurrentUse(), [&board, &parameters, newView] {
        newView->Object().SetActive(true);
        BubbleAudioHooks::instance().bubbleBoosterPopulateBubbleAppearSounds.Play();
        // Whatever isn't a bomb gets the firefly effect.
        const bool isBomb = newView->BubbleModel()->GetBubbleType() == BubbleType::SpecialRadius;
        if (const auto& prefab = isBomb ? parameters.populateBombPreLevelBoosterEffect
                                        : parameters.populateFireflyPreLevelBoosterEffect) {
            SceneObject& effect = prefab->Instantiate(&board.BubbleContainer().Object());
            effect.GetTransform().SetPosition(newView->GetTransform().Position());
            effect.DestroyAfter(2);
        }
    });
    sequence.AddTweener(change);
    // Sets the end state outright, since a skip can come before the change has begun, with the new
    // view still inactive, or halfway, with both views scaled.
    sequence.onSequenceCleanup += Listener<bool, bool>(board, [&board, oldView, newView](bool, bool) {
        board.ReturnUnattachedBubbleViewToPool(oldView);
        newView->Object().SetActive(true);
        newView->GetTransform().SetLocalScale(1);
    });
}

/// Answers for how long the camera stays at the top, where the boosters are introduced.
float AddBoosters(KESTweenSequencer& sequence, BubbleBoardView& board, const BubbleBoard& after,
                  const BubbleBoard& before)
{
    const BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    const bool hasBombs = inventory.IsPreLevelBoosterActive(BubblePreLevelBoosterType::PopulateBombs);
    const bool hasFireflies = inventory.IsPreLevelBoosterActive(BubblePreLevelBoosterType::FireFlies);
    // Zero lets the scroll begin without waiting.
    if (!hasBombs && !hasFireflies)
        return 0;
    for (const RowCol cell : BubbleBoard::GetDifferencePositionsBetweenBoards(after, before)) {
        // The changes run along each row and then down the board. With 10 columns, the cell in row
        // 3 and column 5 counts as 3.5 rows; at 0.1 per row and a start delay of 0.5 it changes
        // after 0.85. Without the cast the column would be lost in the integer division.
        const float rows = cell.row + static_cast<float>(cell.col) / after.numCols;
        AddChangedBubble(sequence, board, before.bubbleGrid[cell],
                         Parameters().populatePreLevelBoostersStartDelay +
                             rows * Parameters().populatePreLevelBoostersDelayPerRow);
    }
    const BubbleBoosterIntroPopup& intro = *BubbleUIManager::gameInstance()->BoosterIntroPopup();
    // Both boosters share one combined animation, so its time is the one to wait for, not the sum
    // of two.
    if (hasBombs && hasFireflies) {
        sequence.AddTweener(intro.GetCombinedBoosterAnimTween(0));
        return intro.GetCombinedAnimationTime();
    }
    const auto type =
        hasBombs ? BubblePreLevelBoosterType::PopulateBombs : BubblePreLevelBoosterType::FireFlies;
    sequence.AddTweener(intro.GetPopupTween(type, 0));
    return intro.GetAnimationTime(type);
}

} // namespace

// The camera, shooter and layers are changed at once, before the tweener starts, so that the first
// frame already shows the top. Only the sequence's cleanup undoes this, which is why
// DelayedWithCleanup wraps the result.
TweenerPtr BubbleGameplayScreen::GetLevelPreviewAnimation(const BubbleBoard& finalBoard,
                                                          const BubbleBoard& initialBoard, float delay,
                                                          const Listener<>& onSkip)
{
    const int lowestRow = std::max(finalBoard.bubbleGrid.GetLowestRow(), LOWEST_ROW_AT_START);
    const Vector3 start = GetCameraRigPositionForTargetLowestRow(LOWEST_ROW_AT_START);
    const Vector3 end = GetCameraRigPositionForTargetLowestRow(lowestRow);
    shootingWidgetView->SetOriginHeight();
    // Read after the shooter is set to its origin height, as this is where the scroll must bring
    // it.
    const Vector3 shooterEnd = shootingWidgetView->GetTransform().Position();
    // The shooter comes up from below while the camera goes down.
    const auto scrollTo = [=, this](float progress) {
        // For a descent of 10 units, the shooter starts 10 below its end position; halfway, the
        // camera has gone down 5 and the shooter is still 5 too low; at 1 both have arrived.
        cameraRig->SetPosition(LerpUnclamped(start, end, progress));
        shootingWidgetView->GetTransform().SetPosition(shooterEnd + (end - start) * (1 - progress));
    };
    scrollTo(0);
    SetAllScreenElementsRenderLayer(BubbleScreenController::BACKGROUND_LAYER_INDEX);

    const auto sequence = std::make_shared<KESTweenSequencer>();
    const float introSeconds = AddBoosters(*sequence, *gameBoardView, finalBoard, initialBoard);
    const auto& parameters = Parameters();
    // The scroll waits for the booster introduction. Its duration grows with the distance up to a
    // maximum: 20 rows at a speed of 8 take 2.5, or 2 if that is the maximum. A board no lower
    // than the start row gives a duration of 0.
    const TweenerPtr scroll = KESGenericTweener::Create(
        Listener<float>(*this,
                        [&parameters, scrollTo](float factor) {
                            scrollTo(parameters.levelPreviewScrollBlendedCurve.Evaluate(factor));
                        }),
        {.duration = std::min((lowestRow - LOWEST_ROW_AT_START) / parameters.levelPreviewScrollSpeed,
                              parameters.levelPreviewMaxDuration),
         .delay = introSeconds});
    // The sound exists only once the scroll begins, but the skip listener is made now. Both share
    // this holder, which is null until then.
    const auto sound = std::make_shared<std::shared_ptr<KESAudioRequest>>();
    scroll->onTweenBegan += [sound] {
        *sound =
            BubbleAudioHooks::instance().PlayLevelPreviewSoundForBoard(*BubbleBoardView::GameBoardModel());
    };
    sequence->AddTweener(scroll);
    // Also runs when the preview is cut short, so it sets the final positions and layer itself
    // rather than rely on the scroll having reached its end.
    sequence->onSequenceCleanup += Listener<bool, bool>(*this, [this](bool, bool) {
        SetAllScreenElementsRenderLayer(BubbleScreenController::DEFAULT_LAYER_INDEX);
        UpdateCameraRigPosition();
        shootingWidgetView->SetOriginHeight();
        shootingWidgetView->SyncLoadedBulletBubbleViews();
        shootingWidgetView->SetupForLoadFromEmptyAnimation();
    });
    // Nothing here stops the sequence; that is left to the caller's onSkip.
    SetupSequenceToSkipOnInput(*sequence, [onSkip, sound] {
        onSkip();
        BubbleAudioHooks::instance().PlayLevelPreviewSkipSoundForBoard(*BubbleBoardView::GameBoardModel());
        FadeOut(*sound);
    });
    return DelayedWithCleanup(sequence, delay);
}

// In the popup before a level.

void BubbleGameplayScreen::LoadPreviewBoard(std::shared_ptr<const BubbleBoard> board, int levelIndex,
                                            int rowCount)
{
    previewBoardModel = std::move(board);
    // The colours are loaded before the views are generated from the model.
    BubbleGameLogic::instance->ColorDefinitions().LoadColorSchemeForBoard(*previewBoardModel, levelIndex);
    // The preview is built in the gameplay board's own view, so whatever that showed is cleared
    // first.
    gameBoardView->ClearBoardImmediately();
    // With the lowest row at 30 and a rowCount of 8, bubbles from row 22 on get views.
    const int firstRow = previewBoardModel->bubbleGrid.GetLowestRow() - rowCount;
    gameBoardView->GenerateSpecificBubbleViewsFromModel(
        *previewBoardModel, [firstRow](const Bubble& bubble) { return bubble.position.row >= firstRow; });
}

void BubbleGameplayScreen::LoadInGameReplayPreviewBoard(std::shared_ptr<const BubbleBoard> board,
                                                        int levelIndex)
{
    // Read before the board is moved away. Passed as the row count, it makes the first row 0, so
    // the whole board gets views.
    const int lowestRow = board->bubbleGrid.GetLowestRow();
    LoadPreviewBoard(std::move(board), levelIndex, lowestRow);
    SetCameraRigPositionForTargetRow(std::max(lowestRow, LOWEST_ROW_AT_START));
}

Camera& BubbleGameplayScreen::CloneBackgroundCamera() const
{
    SceneObject& original = background->BackgroundCamera()->Object();
    SceneObject& copy = original.Clone(original.Parent());
    // Only the camera itself is wanted, not what hangs below it. The copy is activated explicitly,
    // as the original may be inactive when it is cloned.
    copy.DestroyChildren();
    copy.GetTransform().SetLocalPosition({});
    copy.SetActive(true);
    return *copy.GetComponent<Camera>();
}

void BubbleGameplayScreen::ShowPreviewBoard()
{
    // Toggles the same view that the game is played on, not a separate preview object.
    gameBoardView->Object().SetActive(true);
}

void BubbleGameplayScreen::HidePreviewBoard()
{
    gameBoardView->Object().SetActive(false);
}

} // namespace vorpex
