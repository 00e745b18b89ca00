#include "game/board/BubbleBoardView.h"

#include "core/containers/KESLogger.h"
#include "core/tween/KESTweenSequencer.h"
#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "game/board/BoardSurroundings.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubblePopupTextEffect.h"
#include "game/board/BubbleScoreTextEffect.h"
#include "game/data/BubbleDefinitions.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(BubbleBoardView);

void BubbleBoardView::OnCreated()
{
    instance = *this;
    bubbleViewPool.Init([this] { return MakeBubbleView(); },
                        [](const Ref<BubbleView>& view) { view->Object().Destroy(); },
                        [](const Ref<BubbleView>& view) {
                            view->Object().SetName("[Fetched Bubble]");
                            view->SetRootActive(true);
                        },
                        [this](const Ref<BubbleView>& view) {
                            view->Object().SetParent(&BubbleContainer().Object());
                            view->Reset();
                            view->Object().SetName("[Pooled Bubble]");
                            view->SetRootActive(false);
                        });
    EngineHost::Current().getFireballBounceLimit = [] {
        return BubbleAnimationParameters::Current().fireballBounceLimit;
    };
    RequestFixedSteps();
}

Ref<BubbleView> BubbleBoardView::MakeBubbleView()
{
    const BubbleDefinitions& definitions = BubbleGameLogic::instance->GetBubbleDefinitions();
    BubbleView* view = definitions.bubblePrefab->Instantiate<BubbleView>(&BubbleContainer().Object());
    view->Object().SetName("[New Bubble]");
    view->SetRootActive(false);
    return view;
}

void BubbleBoardView::DoFirstUpdate()
{
    if (!guideEffectAreaPool.empty())
        return;
    bubbleViewPool.Prepopulate(BUBBLE_POOL_INITIAL_COUNT);
    SceneObject& guides = guideEffectContainer ? guideEffectContainer->Object() : Object();
    for (int i = 0; i < GUIDE_EFFECT_AREA_POOL_INITIAL_COUNT && guideEffectAreaPrefab; ++i)
        guideEffectAreaPool.emplace_back(
            guideEffectAreaPrefab->Instantiate(&guides, Template::Start::Inactive));
    BubbleScoreTextEffect::InitializePool();
    BubblePopupTextEffect::InitializePool();
}

const BubbleBoard* BubbleBoardView::GameBoardModel()
{
    const Ref<BubbleGameLogic> session = BubbleGameLogic::instance;
    return session ? session->ActiveBoardModel() : nullptr;
}

// The whole grid.

void BubbleBoardView::GenerateAllBubbleViewsFromModel()
{
    if (const BubbleBoard* board = GameBoardModel())
        GenerateAllBubbleViewsFromModel(*board);
}

void BubbleBoardView::GenerateAllBubbleViewsFromModel(const BubbleBoard& argBoard)
{
    GenerateSpecificBubbleViewsFromModel(argBoard, {});
}

void BubbleBoardView::GenerateSpecificBubbleViewsFromModel(
    const BubbleBoard& argBoard, const std::function<bool(const Bubble&)>& argFilter)
{
    argBoard.ForEachBubble([&](const BubblePtr& bubble) {
        if (!argFilter || argFilter(*bubble))
            bubbleViews.SetEntry(CreateNewBubbleView(bubble));
    });
}

void BubbleBoardView::ClearAllBubbleViews()
{
    for (const Ref<BubbleView>& view : bubbleViews.TakeAllEntries())
        RemoveBubbleView(view);
}

void BubbleBoardView::ClearBoardImmediately()
{
    CancelAllBoardAnimations(false);
    BoardSurroundings::StopMovesLeftWarning();
    ClearAllBubbleViews();
}

void BubbleBoardView::SyncBoardWithModel()
{
    const BubbleBoard* board = GameBoardModel();
    if (!board)
        return;
    std::vector<RowCol> emptied;
    for (const Ref<BubbleView>& view : bubbleViews.GetEntriesList())
        if (!board->HasBubbleAt(view->position))
            emptied.push_back(view->position);
    for (const RowCol cell : emptied)
        RemoveBubbleViewAt(cell);
    board->ForEachBubble([this](const BubblePtr& bubble) {
        if (BubbleView* view = GetBubbleViewAt(bubble->position))
            view->SetBubbleModel(bubble);
        else
            bubbleViews.SetEntry(CreateNewBubbleView(bubble));
    });
}

void BubbleBoardView::ForceUpdateBubbleColors()
{
    for (const Ref<BubbleView>& view : bubbleViews.GetEntriesList())
        view->UpdateBubbleView();
}

void BubbleBoardView::UpdateBubbleSymbolVisibility()
{
    for (const Ref<BubbleView>& view : bubbleViews.GetEntriesList())
        view->UpdateBubbleSymbolVisibility();
}

void BubbleBoardView::SetAllBubblesRenderLayer(int argLayer)
{
    for (const Ref<BubbleView>& view : bubbleViews.GetEntriesList())
        view->SetRenderLayer(argLayer);
}

void BubbleBoardView::ResetAllBubblePhysics()
{
    for (const Ref<BubbleView>& view : bubbleViews.GetEntriesList())
        view->ResetPhysics();
}

// Single views.

BubbleView* BubbleBoardView::CreateNewBubbleView(const BubblePtr& argBubble)
{
    BubbleView& view = *bubbleViewPool.Fetch();
    view.Initialize(argBubble);
    view.GetTransform().SetPosition(GetWorldPositionForGridCoordinates(argBubble->position));
    view.Object().SetName(argBubble->position.ToString());
    return &view;
}

BubbleView* BubbleBoardView::AddLevelBubble(const BoardActionBubbleAdd& argAction)
{
    if (HasBubbleViewAt(argAction.bubble->position)) {
        KESLogger::LogError(
            "[BubbleBoardView] Failed to Add new BubbleView to BubbleBoardView. Position already occupied.");
        return nullptr;
    }
    BubbleView* view = CreateNewBubbleView(argAction.bubble);
    bubbleViews.SetEntry(view);
    view->Object().SetActive(true);
    return view;
}

void BubbleBoardView::FreeBubbleView(BubbleView& argView)
{
    if (GetBubbleViewAt(argView.position) == &argView)
        bubbleViews.ClearEntryAt(argView.position);
}

void BubbleBoardView::RemoveBubbleView(Ref<BubbleView> argView)
{
    const bool isInPool = argView && !argView->BubbleModel();
    if (!argView || isInPool)
        return;
    FreeBubbleView(*argView);
    bubbleViewPool.Return(argView);
}

BubbleView* BubbleBoardView::CreateUnattachedBubbleView(const BubblePtr& argBubble)
{
    BubbleView* view = CreateNewBubbleView(argBubble);
    view->Object().SetName(view->Object().Name() + " (Unattached)");
    return view;
}

// The cells that a shot would affect.

void BubbleBoardView::EnableGuideEffectArea(const std::vector<RowCol>& argCells)
{
    DisableGuideEffectArea();
    for (std::size_t i = 0; i < std::min(argCells.size(), guideEffectAreaPool.size()); ++i) {
        if (argCells[i] == RowCol::INVALID)
            continue;
        const Vector3 place = GetWorldPositionForGridCoordinates(argCells[i]);
        guideEffectAreaPool[i]->GetTransform().SetPosition({place.x, place.y, BULLET_PATH_Z_DEPTH});
        guideEffectAreaPool[i]->SetActive(true);
    }
}

void BubbleBoardView::DisableGuideEffectArea()
{
    for (const Ref<SceneObject>& cell : guideEffectAreaPool)
        cell->SetActive(false);
}

// Places.

/// Where the board's own plane has its origin: the centre of cell (0, 0).
static Vector2 WorldOfFirstCell()
{
    const Ref<BubbleGameLogic> session = BubbleGameLogic::instance;
    const int columns = session ? session->CurrentNumCols() : BubbleBoard::DEFAULT_NUM_COLS;
    return {0.5f - static_cast<float>(columns) / 2, 0.5f};
}

Vector3 BubbleBoardView::GetWorldPositionForGridCoordinates(RowCol argCell)
{
    return ConvertBubbleSpaceToWorldPos(ConvertGridPositionToBubbleSpace(argCell));
}

Vector3 BubbleBoardView::ConvertBubbleSpaceToWorldPos(Vector2 argPoint)
{
    const Vector2 first = WorldOfFirstCell();
    return {first.x + argPoint.x, first.y - argPoint.y, BUBBLE_Z_DEPTH};
}

Vector3 BubbleBoardView::ConvertWorldPointToBubbleSpace(Vector3 argPoint)
{
    const Vector2 first = WorldOfFirstCell();
    return {argPoint.x - first.x, first.y - argPoint.y, argPoint.z};
}

RowCol BubbleBoardView::ConvertWorldPointToGridPos(Vector3 argPoint)
{
    return ConvertBubbleSpaceToGridPosition(ConvertWorldPointToBubbleSpace(argPoint).XY());
}

Vector3 BubbleBoardView::GetVorpexOrigin()
{
    const BubbleBoard* board = GameBoardModel();
    return board ? ConvertBubbleSpaceToWorldPos(board->GetBubbleSpaceShooterOrigin()) : Vector3();
}

Vector3 BubbleBoardView::GetVorpexOriginForRow(int argTargetLowestRow)
{
    const BubbleBoard* board = GameBoardModel();
    return board ? ConvertBubbleSpaceToWorldPos(board->GetBubbleSpaceShooterOriginForRow(argTargetLowestRow))
                 : Vector3();
}

Rect BubbleBoardView::CalculateCurrentBubbleBoardRect()
{
    const BubbleBoard* board = GameBoardModel();
    if (!board)
        return {};
    const Vector2 halfBubble(0.5f, 0.5f);
    const Vector2 first = GetWorldPositionForGridCoordinates({0, 0}).XY();
    const float bottom = GetWorldPositionForGridCoordinates({board->bubbleGrid.GetLowestRow(), 0}).y;
    return Rect::FromMinMax(Vector2(first.x, bottom) - halfBubble,
                            Vector2(first.x + static_cast<float>(board->numCols) - 1, first.y) + halfBubble);
}

// Animations.

bool BubbleBoardView::IsAnimatingShotSequence() const
{
    return shotSequence && shotSequence->IsPlaying();
}

bool BubbleBoardView::IsAnimatingClearBoardSequence() const
{
    return clearBoardSequence && clearBoardSequence->IsPlaying();
}

void BubbleBoardView::PlayUnsequencedTween(const TweenerPtr& argTweener)
{
    if (!argTweener)
        return;
    if (instance && instance->isCancelling) {
        argTweener->Remove(false, true);
        return;
    }
    if (instance)
        instance->unsequencedTweenTracker.TrackTweener(argTweener);
    argTweener->Start();
}

void BubbleBoardView::DisableInputForAnimation()
{
    BoardSurroundings::DisablePowerUps();
}

void BubbleBoardView::CancelShotAnimationSequence(bool argFinishViewUpdate)
{
    if (!IsAnimatingShotSequence())
        return;
    shotSequence->CancelSequence(false, false);
    if (!argFinishViewUpdate)
        return;
    SyncBoardWithModel();
    BoardSurroundings::CancelFooterAnimations();
}

void BubbleBoardView::CancelClearBoardAnimationSequence(bool argFinishViewUpdate)
{
    if (!IsAnimatingClearBoardSequence())
        return;
    clearBoardSequence->CancelSequence(false, false);
    if (argFinishViewUpdate)
        ClearAllBubbleViews();
}

void BubbleBoardView::CancelAllBoardAnimations(bool argFinishViewUpdate)
{
    ResetAllBubblePhysics();
    isCancelling = true;
    unsequencedTweenTracker.StopAllTweens(false, false, true);
    isCancelling = false;
    if (!IsAnimatingSequence())
        return;
    CancelShotAnimationSequence(argFinishViewUpdate);
    CancelClearBoardAnimationSequence(argFinishViewUpdate);
    BoardSurroundings::CancelShooterAnimations();
}

void BubbleBoardView::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, bubbleAnimationParams);
    VORPEX_FIELDS(fields, bubbleContainer, guideEffectAreaPrefab, guideEffectContainer);
}

} // namespace vorpex
