// The board on the screen: one view for each bubble, and the animations of shots and won levels.
//
// World units are bubble diameters. The board is centred on x = 0, row 0 lies at y = 0.5, rows grow downward.
#pragma once

#include "core/containers/KESPool.h"
#include "core/foundation/KESTimeVals.h"
#include "core/tween/KESTweenTracker.h"
#include "engine/HexGrid.h"
#include "game/Forward.h"
#include "game/session/SessionStage.h"
#include "platform/scene/Component.h"

#include <functional>
#include <vector>

namespace vorpex
{

/// A view is in the grid at its bubble's cell, in the pool, or unattached: held by whoever fetched it.
class BubbleBoardView : public Component, public SessionBoard
{
public:
    static constexpr float BUBBLE_Z_DEPTH = 0;
    static constexpr float BULLET_PATH_Z_DEPTH = -1;
    static constexpr int BUBBLE_POOL_INITIAL_COUNT = 200;
    static constexpr int GUIDE_EFFECT_AREA_POOL_INITIAL_COUNT = 150;

    void DoFirstUpdate();
    void DoUpdate(const KESTimeVals&) {}

    /// The session's board; null while no level was dealt.
    const BubbleBoard* GameBoardModel() const;
    const BubbleAnimationParameters& BubbleAnimationParams() const;
    Transform& BubbleContainer() const;
    bool IsAnimatingShotSequence() const;
    bool IsAnimatingClearBoardSequence() const;
    bool IsAnimatingSequence() const { return IsAnimatingShotSequence() || IsAnimatingClearBoardSequence(); }

    // The whole grid.

    void GenerateAllBubbleViewsFromModel(); // from the session's board
    void GenerateAllBubbleViewsFromModel(const BubbleBoard& argBoard);
    void GenerateSpecificBubbleViewsFromModel(const BubbleBoard& argBoard,
                                              const std::function<bool(const Bubble&)>& argFilter);
    void ClearAllBubbleViews();
    void ClearBoardImmediately() override;
    void SyncBoardWithModel();
    void ForceUpdateBubbleColors();
    void UpdateBubbleSymbolVisibility() override;
    void SetAllBubblesRenderLayer(int argLayer);
    void ResetAllBubblePhysics();

    // Single views.

    BubbleView* CreateNewBubbleView(const BubblePtr& argBubble);
    /// Null, with a log line, when the cell already shows a bubble.
    BubbleView* AddLevelBubble(const BoardActionBubbleAdd& argAction);
    BubbleView* GetBubbleViewAt(RowCol argCell) const;
    bool HasBubbleViewAt(RowCol argCell) const { return GetBubbleViewAt(argCell) != nullptr; }
    void RemoveBubbleView(Ref<BubbleView> argView);
    void RemoveBubbleViewAt(RowCol argCell);
    /// Out of the grid, not yet into the pool: a bubble that falls.
    void FreeBubbleView(BubbleView& argView);
    BubbleView* CreateUnattachedBubbleView(const BubblePtr& argBubble);
    void ReturnUnattachedBubbleViewToPool(Ref<BubbleView> argView);

    // The cells that a power-up shot would affect.

    void EnableGuideEffectArea(const std::vector<RowCol>& argCells);
    void DisableGuideEffectArea();

    // Places.

    static Vector3 GetWorldPositionForGridCoordinates(RowCol argCell);
    static Vector3 ConvertBubbleSpaceToWorldPos(Vector2 argPoint);
    static Vector3 ConvertWorldPointToBubbleSpace(Vector3 argPoint);
    RowCol ConvertWorldPointToGridPos(Vector3 argPoint) const;
    /// Where shots start; zero without a board.
    Vector3 GetVorpexOrigin() const;
    Vector3 GetVorpexOriginForRow(int argTargetLowestRow) const;

    // Animations.

    void PerformBubbleShotAnimationSequence(const BoardActionList& argActionList,
                                            const BubbleBoard& argPrevBoardState) override;
    void PerformClearBoardAnimationSequence(Listener<> argOnBoardCleared) override;
    /// Starts a tween beside the sequences; cancelled with all others.
    void PlayUnsequencedTween(TweenerPtr argTweener);
    void DisableInputForAnimation();
    void CancelShotAnimationSequence(bool argFinishViewUpdate);
    void CancelClearBoardAnimationSequence(bool argFinishViewUpdate);
    void CancelAllBoardAnimations(bool argFinishViewUpdate);

    // Springs.

    void ApplyBulletImpactForce(RowCol argCell, Vector2 argImpactVelocity);
    void AddExplosionForce(RowCol argCell, const HexGrid<Ref<BubbleView>>* argExcluded, float argForceFactor);

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
