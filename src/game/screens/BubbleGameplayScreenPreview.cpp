// How a level is shown before it is played.

#include "core/app/KESInputManager.h"
#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/board/BubbleBoardView.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/screens/BubbleScreenController.h"
#include "game/screens/BubbleScreenTransitionAnimationParameters.h"
#include "game/session/BubbleColorDefinitions.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/ShootingWidgetView.h"
#include "platform/audio/AudioSource.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"

#include <algorithm>

namespace vorpex
{
namespace
{
constexpr int LOWEST_ROW_AT_START = BubbleBoard::END_ZONE_LIMIT_ROW_INDEX;

const BubbleScreenTransitionAnimationParameters& Parameters()
{
    return BubbleScreenController::Instance()->ScreenTransitionAnimationParams();
}

/// Calls back once, when a finger that came down while the sequence plays leaves the screen.
class SkipOnTouch : public Referable
{
public:
    static void SetUp(KESTweenSequencer& argSequence, const Listener<>& argOnSkip)
    {
        const auto skip = std::make_shared<SkipOnTouch>();
        skip->onSkip = argOnSkip;
        KESInputManager& input = *KESInputManager::instance;
        argSequence.onSequenceStarted += [skip, &input] {
            input.onTouchStarted += Bind<&SkipOnTouch::HandleTouchStarted>(*skip);
            input.onTouchEnded += Bind<&SkipOnTouch::HandleTouchEnded>(*skip);
        };
        argSequence.onSequenceCleanup += [skip, &input](bool, bool) {
            input.onTouchStarted -= Bind<&SkipOnTouch::HandleTouchStarted>(*skip);
            input.onTouchEnded -= Bind<&SkipOnTouch::HandleTouchEnded>(*skip);
        };
    }

private:
    void HandleTouchStarted(Vector2) { isTouched = true; }
    void HandleTouchEnded(Vector2)
    {
        if (isTouched)
            std::exchange(onSkip, {})();
    }

    Listener<> onSkip;
    bool isTouched = false;
};

void FadeOut(const std::shared_ptr<KESAudioRequest>& sound)
{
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
    const auto& parameters = Parameters();
    const Ref<BubbleView> oldView = board.CreateUnattachedBubbleView(before);
    const Ref<BubbleView> newView = board.GetBubbleViewAt(before->position);
    newView->Object().SetActive(false);

    const TweenerPtr change = KESGenericTweener::Create(
        Listener<float>(newView->CurrentUse(),
                        [oldView, newView](float factor) {
                            newView->GetTransform().SetLocalScale(factor);
                            oldView->GetTransform().SetLocalScale(1 - Clamp01(factor));
                        }),
        {.duration = parameters.populatePreLevelBoostersAppearDuration,
         .delay = delay,
         .easing = parameters.populatePreLevelBoostersAppearTweenEasing});
    change->onTweenBegan += Listener<>(newView->CurrentUse(), [&board, &parameters, newView] {
        newView->Object().SetActive(true);
        BubbleAudioHooks::instance().bubbleBoosterPopulateBubbleAppearSounds.Play();
        const bool isBomb = newView->BubbleModel()->GetBubbleType() == BubbleType::SpecialRadius;
        if (const auto& prefab = isBomb ? parameters.populateBombPreLevelBoosterEffect
                                        : parameters.populateFireflyPreLevelBoosterEffect) {
            SceneObject& effect = prefab->Instantiate(&board.BubbleContainer().Object());
            effect.GetTransform().SetPosition(newView->GetTransform().Position());
            effect.DestroyAfter(2);
        }
    });
    sequence.AddTweener(change);
    sequence.onSequenceCleanup += Listener<bool, bool>(board, [&board, oldView, newView](bool, bool) {
        board.ReturnUnattachedBubbleViewToPool(oldView);
        newView->Object().SetActive(true);
        newView->GetTransform().SetLocalScale(1);
    });
}
} // namespace

TweenerPtr BubbleGameplayScreen::GetLevelPreviewAnimation(const BubbleBoard& argFinalBoard,
                                                          const BubbleBoard& argInitialBoard, float argDelay,
                                                          const Listener<>& argOnSkip)
{
    const auto& parameters = Parameters();
    const auto sequence = std::make_shared<KESTweenSequencer>();
    for (const RowCol cell :
         BubbleBoard::GetDifferencePositionsBetweenBoards(argFinalBoard, argInitialBoard)) {
        const float rows = cell.row + static_cast<float>(cell.col) / argFinalBoard.numCols;
        AddChangedBubble(*sequence, *gameBoardView, argInitialBoard.bubbleGrid[cell],
                         parameters.populatePreLevelBoostersStartDelay +
                             rows * parameters.populatePreLevelBoostersDelayPerRow);
    }

    // The shooter waits where the camera arrives.
    const int lowestRow = std::max(argFinalBoard.bubbleGrid.GetLowestRow(), LOWEST_ROW_AT_START);
    const Vector3 start = GetCameraRigPositionForTargetLowestRow(LOWEST_ROW_AT_START);
    const Vector3 end = GetCameraRigPositionForTargetLowestRow(lowestRow);
    const auto moveCamera = [this](Vector3 place) {
        cameraRig->SetPosition(place);
        shootingWidgetView->SetOriginHeight();
    };
    moveCamera(start);
    const TweenerPtr scroll = KESGenericTweener::Create(
        Listener<float>(*this,
                        [&parameters, moveCamera, start, end](float factor) {
                            const float eased = parameters.levelPreviewScrollBlendedCurve.Evaluate(factor);
                            moveCamera(LerpUnclamped(start, end, eased));
                        }),
        {.duration = std::min((lowestRow - LOWEST_ROW_AT_START) / parameters.levelPreviewScrollSpeed,
                              parameters.levelPreviewMaxDuration)});
    const auto sound = std::make_shared<std::shared_ptr<KESAudioRequest>>();
    scroll->onTweenBegan += [sound] {
        *sound =
            BubbleAudioHooks::instance().PlayLevelPreviewSoundForBoard(*BubbleBoardView::GameBoardModel());
    };
    sequence->AddTweener(scroll);
    sequence->onSequenceCleanup += Listener<bool, bool>(*this, [this, moveCamera](bool, bool) {
        moveCamera(GetCurrentTargetCameraRigPosition());
        shootingWidgetView->SyncLoadedBulletBubbleViews();
        shootingWidgetView->SetupForLoadFromEmptyAnimation();
    });
    SkipOnTouch::SetUp(*sequence, [argOnSkip, sound] {
        argOnSkip();
        BubbleAudioHooks::instance().PlayLevelPreviewSkipSoundForBoard(*BubbleBoardView::GameBoardModel());
        FadeOut(*sound);
    });
    return std::make_shared<KESSequenceTweener>(sequence, argDelay);
}

// In the popup before a level.

void BubbleGameplayScreen::LoadPreviewBoard(const BubbleBoard& argBoard, int argLevelIndex, int argRowCount)
{
    BubbleGameLogic::instance->ColorDefinitions().LoadColorSchemeForBoard(argBoard, argLevelIndex);
    gameBoardView->ClearBoardImmediately();
    const int firstRow = argBoard.bubbleGrid.GetLowestRow() - argRowCount;
    gameBoardView->GenerateSpecificBubbleViewsFromModel(
        argBoard, [firstRow](const Bubble& bubble) { return bubble.position.row >= firstRow; });
}

void BubbleGameplayScreen::LoadInGameReplayPreviewBoard(const BubbleBoard& argBoard, int argLevelIndex)
{
    LoadPreviewBoard(argBoard, argLevelIndex, argBoard.bubbleGrid.GetLowestRow());
    SetCameraRigPositionForTargetRow(std::max(argBoard.bubbleGrid.GetLowestRow(), LOWEST_ROW_AT_START));
}

void BubbleGameplayScreen::ShowPreviewBoard(bool argIsShown)
{
    gameBoardView->Object().SetActive(argIsShown);
}

} // namespace vorpex
