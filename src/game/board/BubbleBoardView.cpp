/*
 * Shows the active board's bubbles with views that come from a pool and are kept in a table by
 * grid cell. CreateNewBubbleView fetches a view, its caller decides whether it enters the table,
 * and RemoveBubbleView takes it out and returns it to the pool. Grid cells reach the world by way
 * of bubble space, whose y grows downwards. Loose tweens are tracked apart from the shot and
 * clear-board sequences, and CancelAllBoardAnimations stops both kinds. OnCreated sets up the
 * pool, so it has to run before views are made.
 */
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
    // The four functions make a view, destroy it, prepare it when fetched and clean it when
    // returned.
    bubbleViewPool.Init([this] { return MakeBubbleView(); },
                        [](const Ref<BubbleView>& view) { view->Object().Destroy(); },
                        [](const Ref<BubbleView>& view) {
                            view->Object().SetName("[Fetched Bubble]");
                            view->SetRootActive(true);
                        },
                        [this](const Ref<BubbleView>& view) {
                            // A view may have been moved under another parent while in use, so it
                            // goes back to the container. Reset has to leave it without a model,
                            // because RemoveBubbleView knows a pooled view by that.
                            view->Object().SetParent(&BubbleContainer().Object());
                            view->Reset();
                            view->Object().SetName("[Pooled Bubble]");
                            view->SetRootActive(false);
                        });
    // Read at the time of the engine's call, so the limit follows the board and parameters then in
    // force.
    EngineHost::Current().getFireballBounceLimit = [] {
        return BubbleAnimationParameters::Current().fireballBounceLimit;
    };
    RequestFixedSteps();
}

Ref<BubbleView> BubbleBoardView::MakeBubbleView()
{
    // The prefab comes from the game logic, which must therefore exist before the pool makes its
    // first view.
    const BubbleDefinitions& definitions = BubbleGameLogic::instance->GetBubbleDefinitions();
    BubbleView* view = definitions.bubblePrefab->Instantiate<BubbleView>(&BubbleContainer().Object());
    view->Object().SetName("[New Bubble]");
    view->SetRootActive(false);
    return view;
}

void BubbleBoardView::DoFirstUpdate()
{
    // A filled guide pool shows that the setup has been done, so a repeated call doesn't add a
    // second set.
    if (!guideEffectAreaPool.empty())
        return;
    bubbleViewPool.Prepopulate(BUBBLE_POOL_INITIAL_COUNT);
    SceneObject& guides = guideEffectContainer ? guideEffectContainer->Object() : Object();
    // Without a prefab the loop ends at once and the pool stays empty; EnableGuideEffectArea then
    // shows nothing.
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

void BubbleBoardView::GenerateAllBubbleViewsFromModel(const BubbleBoard& board)
{
    // An empty function stands for no filter, so each bubble gets a view.
    GenerateSpecificBubbleViewsFromModel(board, {});
}

void BubbleBoardView::GenerateSpecificBubbleViewsFromModel(const BubbleBoard& board,
                                                           const std::function<bool(const Bubble&)>& filter)
{
    board.ForEachBubble([&](const BubblePtr& bubble) {
        if (!filter || filter(*bubble))
            bubbleViews.SetEntry(CreateNewBubbleView(bubble));
    });
}

void BubbleBoardView::ClearAllBubbleViews()
{
    // The entries are taken out before the loop, because RemoveBubbleView clears table entries and
    // would otherwise change what is being walked.
    for (const Ref<BubbleView>& view : bubbleViews.TakeAllEntries())
        RemoveBubbleView(view);
}

void BubbleBoardView::ClearBoardImmediately()
{
    // Passes false because bringing the views up to date would be wasted: they are all removed two
    // steps later. Animations end first, while the views still have their bubbles.
    CancelAllBoardAnimations(false);
    BoardSurroundings::StopMovesLeftWarning();
    ClearAllBubbleViews();
}

// Makes the table match the model with as few new views as it can. With views at cells A and B and
// bubbles at B and C, A's view is returned, B's view is given the model's bubble, and C gets a new
// view.
void BubbleBoardView::SyncBoardWithModel()
{
    const BubbleBoard* board = GameBoardModel();
    if (!board)
        return;
    // Cells are collected first and emptied afterwards, so that the table doesn't change during
    // the walk.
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

void BubbleBoardView::SetAllBubblesRenderLayer(int layer)
{
    // Reaches the views in the table; those made by CreateUnattachedBubbleView have to be given
    // the layer separately.
    for (const Ref<BubbleView>& view : bubbleViews.GetEntriesList())
        view->SetRenderLayer(layer);
}

void BubbleBoardView::ResetAllBubblePhysics()
{
    for (const Ref<BubbleView>& view : bubbleViews.GetEntriesList())
        view->ResetPhysics();
}

// Single views.

BubbleView* BubbleBoardView::CreateNewBubbleView(const BubblePtr& bubble)
{
    // The view isn't in the table yet. A caller that wants it on the grid has to call SetEntry, or
    // later walks over the table will miss it.
    BubbleView& view = *bubbleViewPool.Fetch();
    view.Initialize(bubble);
    view.GetTransform().SetPosition(GetWorldPositionForGridCoordinates(bubble->position));
    view.Object().SetName(bubble->position.ToString());
    return &view;
}

BubbleView* BubbleBoardView::AddLevelBubble(const BoardActionBubbleAdd& action)
{
    // Refuses a taken cell, since a second entry would cut the first view off from the table. The
    // caller gets null and must allow for it.
    if (HasBubbleViewAt(action.bubble->position)) {
        KESLogger::LogError(
            "[BubbleBoardView] Failed to Add new BubbleView to BubbleBoardView. Position already occupied.");
        return nullptr;
    }
    BubbleView* view = CreateNewBubbleView(action.bubble);
    bubbleViews.SetEntry(view);
    view->Object().SetActive(true);
    return view;
}

void BubbleBoardView::FreeBubbleView(BubbleView& view)
{
    // The cell may by now belong to another view, for instance when this one was unattached, so it
    // is cleared only if the entry is this very view.
    if (GetBubbleViewAt(view.position) == &view)
        bubbleViews.ClearEntryAt(view.position);
}

// Takes the reference by value, so the view stays referenced here even if the caller passed the
// table's own entry, which is cleared on the way.
void BubbleBoardView::RemoveBubbleView(Ref<BubbleView> view)
{
    // Returning a view twice could hand it out for two bubbles, so one that has no model is left
    // alone. This makes repeated calls harmless.
    const bool isInPool = view && !view->BubbleModel();
    if (!view || isInPool)
        return;
    FreeBubbleView(*view);
    bubbleViewPool.Return(view);
}

BubbleView* BubbleBoardView::CreateUnattachedBubbleView(const BubblePtr& bubble)
{
    BubbleView* view = CreateNewBubbleView(bubble);
    // Stays out of the table, so ClearAllBubbleViews and SyncBoardWithModel don't find it; whoever
    // asked for it has to pass it to RemoveBubbleView.
    view->Object().SetName(view->Object().Name() + " (Unattached)");
    return view;
}

// The cells that a shot would affect.

void BubbleBoardView::EnableGuideEffectArea(const std::vector<RowCol>& cells)
{
    // Clears the last area first, as the new one may use fewer markers.
    DisableGuideEffectArea();
    // Cells beyond the size of the pool are dropped: with 7 markers and 9 cells, the last 2 aren't
    // shown. An invalid cell leaves its marker off.
    for (std::size_t i = 0; i < std::min(cells.size(), guideEffectAreaPool.size()); ++i) {
        if (cells[i] == RowCol::INVALID)
            continue;
        const Vector3 place = GetWorldPositionForGridCoordinates(cells[i]);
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
    // Centres the columns on x = 0. With 11 columns the first centre is at 0.5 - 5.5 = -5 and the
    // last at 5.
    return {0.5f - static_cast<float>(columns) / 2, 0.5f};
}

Vector3 BubbleBoardView::GetWorldPositionForGridCoordinates(RowCol cell)
{
    return ConvertBubbleSpaceToWorldPos(ConvertGridPositionToBubbleSpace(cell));
}

Vector3 BubbleBoardView::ConvertBubbleSpaceToWorldPos(Vector2 point)
{
    const Vector2 first = WorldOfFirstCell();
    // The y is subtracted because rows count downwards while the world's y grows upwards. With 11
    // columns, the point (2, 3) lands at (-3, -2.5).
    return {first.x + point.x, first.y - point.y, BUBBLE_Z_DEPTH};
}

Vector3 BubbleBoardView::ConvertWorldPointToBubbleSpace(Vector3 point)
{
    const Vector2 first = WorldOfFirstCell();
    // The inverse of ConvertBubbleSpaceToWorldPos in x and y: (-3, -2.5) gives (2, 3) again. The
    // depth passes through unchanged.
    return {point.x - first.x, first.y - point.y, point.z};
}

RowCol BubbleBoardView::ConvertWorldPointToGridPos(Vector3 point)
{
    return ConvertBubbleSpaceToGridPosition(ConvertWorldPointToBubbleSpace(point).XY());
}

Vector3 BubbleBoardView::GetVorpexOrigin()
{
    const BubbleBoard* board = GameBoardModel();
    // Without a board the result is the zero vector, which a caller can't tell from a real
    // position.
    return board ? ConvertBubbleSpaceToWorldPos(board->GetBubbleSpaceShooterOrigin()) : Vector3();
}

Vector3 BubbleBoardView::GetVorpexOriginForRow(int targetLowestRow)
{
    const BubbleBoard* board = GameBoardModel();
    return board ? ConvertBubbleSpaceToWorldPos(board->GetBubbleSpaceShooterOriginForRow(targetLowestRow))
                 : Vector3();
}

Rect BubbleBoardView::CalculateCurrentBubbleBoardRect()
{
    const BubbleBoard* board = GameBoardModel();
    if (!board)
        return {};
    // The positions below are centres of bubbles, so half a bubble is added on each side. With 11
    // columns the centres run from -5 to 5 and the rectangle from -5.5 to 5.5.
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

void BubbleBoardView::PlayUnsequencedTween(const TweenerPtr& tweener)
{
    if (!tweener)
        return;
    // During a cancellation a new tween is removed unstarted, but its completion is still called,
    // so that steps which wait for it go on. Starting it would leave an animation running after
    // the cancellation.
    if (instance && instance->isCancelling) {
        tweener->Remove(TweenedValue::StaysAsItIs, OnComplete::IsCalled);
        return;
    }
    // Tracked so that CancelAllBoardAnimations can stop it. Without a board view the tween still
    // runs, but untracked.
    if (instance)
        instance->unsequencedTweenTracker.TrackTweener(tweener);
    tweener->Start();
}

void BubbleBoardView::DisableInputForAnimation()
{
    BoardSurroundings::DisablePowerUps();
}

void BubbleBoardView::CancelShotAnimationSequence(bool finishViewUpdate)
{
    if (!IsAnimatingShotSequence())
        return;
    shotSequence->CancelSequence();
    if (!finishViewUpdate)
        return;
    // The sequence may have stopped before the views caught up with the model, so the rest of the
    // change is made here in one step.
    SyncBoardWithModel();
    BoardSurroundings::CancelFooterAnimations();
}

void BubbleBoardView::CancelClearBoardAnimationSequence(bool finishViewUpdate)
{
    if (!IsAnimatingClearBoardSequence())
        return;
    clearBoardSequence->CancelSequence();
    // An empty board is where this sequence leads, so finishing it means removing the views that
    // are left.
    if (finishViewUpdate)
        ClearAllBubbleViews();
}

void BubbleBoardView::CancelAllBoardAnimations(bool finishViewUpdate)
{
    ResetAllBubblePhysics();
    // Completions called while the tweens stop may ask for further tweens; the flag makes
    // PlayUnsequencedTween end those at once. It must be lowered again afterwards, or later tweens
    // would not start.
    isCancelling = true;
    unsequencedTweenTracker.StopAllTweens(OnComplete::IsSkipped, TweenedValue::StaysAsItIs,
                                          OnComplete::IsCalled);
    isCancelling = false;
    // Loose tweens can run without a sequence, so they are stopped before this test.
    if (!IsAnimatingSequence())
        return;
    // Each of the two calls tests its own sequence and returns if that isn't playing, so both can
    // be made without asking which one is.
    CancelShotAnimationSequence(finishViewUpdate);
    CancelClearBoardAnimationSequence(finishViewUpdate);
    BoardSurroundings::CancelShooterAnimations();
}

void BubbleBoardView::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, bubbleAnimationParams);
    // The guide fields may be left out: DoFirstUpdate puts the markers under the board itself
    // without a container, and makes none without a prefab.
    VORPEX_FIELDS(fields, bubbleContainer, guideEffectAreaPrefab, guideEffectContainer);
}

} // namespace vorpex
