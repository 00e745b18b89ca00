// The board on the screen: one view for each bubble, and the animations of shots and won levels.
//
// World units are bubble diameters. The board is centred on x = 0, row 0 lies at y = 0.5, rows grow downward.
// What is nearer the viewer has a smaller z: bubbles 0, a flying shot -1, texts -5.
#pragma once

#include "core/containers/KESPool.h"
#include "core/managers/KESTimeVals.h"
#include "core/tween/KESTweenTracker.h"
#include "engine/grid/HexGrid.h"
#include "game/Forward.h"
#include "game/board/BubbleView.h"
#include "game/session/stage/SessionBoard.h"
#include "platform/scene/Component.h"

#include <functional>
#include <vector>

namespace vorpex
{

class Template;

/// A view is in the grid at its bubble's cell, in the pool, or unattached: held by whoever fetched it.
class BubbleBoardView : public Component, public SessionBoard
{
public:
    static constexpr float BUBBLE_Z_DEPTH = 0;
    static constexpr float BULLET_PATH_Z_DEPTH = -1;
    static constexpr int BUBBLE_POOL_INITIAL_COUNT = 200;
    static constexpr int GUIDE_EFFECT_AREA_POOL_INITIAL_COUNT = 150;

    /// The one board on the screen.
    static inline Ref<BubbleBoardView> instance;

    /// Makes the views that a full board needs, so that dealing a level makes none.
    void DoFirstUpdate();
    void DoUpdate(const KESTimeVals&) {}

    /// The session's board; null while no level was dealt.
    static const BubbleBoard* GameBoardModel();
    const BubbleAnimationParameters& BubbleAnimationParams() const { return *bubbleAnimationParams; }
    Transform& BubbleContainer() const { return bubbleContainer ? *bubbleContainer : GetTransform(); }
    bool IsAnimatingShotSequence() const;
    bool IsAnimatingClearBoardSequence() const;
    bool IsAnimatingSequence() const { return IsAnimatingShotSequence() || IsAnimatingClearBoardSequence(); }

    // The whole grid. Generating expects an empty one.

    void GenerateAllBubbleViewsFromModel(); // from the session's board
    void GenerateAllBubbleViewsFromModel(const BubbleBoard& board);
    void GenerateSpecificBubbleViewsFromModel(const BubbleBoard& board,
                                              const std::function<bool(const Bubble&)>& filter);
    void ClearAllBubbleViews();
    void ClearBoardImmediately() override;
    /// Keeps the views of cells that are still occupied.
    void SyncBoardWithModel();
    void ForceUpdateBubbleColors();
    void UpdateBubbleSymbolVisibility() override;
    void SetAllBubblesRenderLayer(int layer);
    void ResetAllBubblePhysics();

    // Single views.

    /// Puts the view in its place on the screen, but not yet into the grid.
    BubbleView* CreateNewBubbleView(const BubblePtr& bubble);
    /// Null, with a log line, when the cell already shows a bubble.
    BubbleView* AddLevelBubble(const BoardActionBubbleAdd& action);
    BubbleView* GetBubbleViewAt(RowCol cell) const { return bubbleViews.GetEntryAt(cell).Get(); }
    bool HasBubbleViewAt(RowCol cell) const { return GetBubbleViewAt(cell) != nullptr; }
    /// Takes the view out of the grid and returns it to the pool. Safe to call twice.
    void RemoveBubbleView(Ref<BubbleView> view);
    void RemoveBubbleViewAt(RowCol cell) { RemoveBubbleView(GetBubbleViewAt(cell)); }
    /// Takes the view of a falling bubble out of the grid. It returns to the pool later.
    void FreeBubbleView(BubbleView& view);
    BubbleView* CreateUnattachedBubbleView(const BubblePtr& bubble);
    void ReturnUnattachedBubbleViewToPool(Ref<BubbleView> view) { RemoveBubbleView(view); }

    // The cells that a power-up shot would affect. INVALID ones are left out.

    void EnableGuideEffectArea(const std::vector<RowCol>& cells);
    void DisableGuideEffectArea();

    // Places.

    static Vector3 GetWorldPositionForGridCoordinates(RowCol cell);
    static Vector3 ConvertBubbleSpaceToWorldPos(Vector2 point);
    static Vector3 ConvertWorldPointToBubbleSpace(Vector3 point);
    static RowCol ConvertWorldPointToGridPos(Vector3 point);
    /// Where shots start; zero without a board.
    static Vector3 GetVorpexOrigin();
    static Vector3 GetVorpexOriginForRow(int targetLowestRow);
    /// Around all bubbles, over the board's whole width; empty without a board.
    static Rect CalculateCurrentBubbleBoardRect();

    // Animations.

    void PerformBubbleShotAnimationSequence(const BoardActionList& actionList,
                                            const BubbleBoard& prevBoardState) override;
    void PerformClearBoardAnimationSequence(Listener<> onBoardCleared) override;
    /// Starts a tween that belongs to neither sequence. CancelAllBoardAnimations ends it, too. Null is
    /// ignored.
    static void PlayUnsequencedTween(const TweenerPtr& tweener);
    void DisableInputForAnimation();
    /// Each does nothing unless its sequence plays. The session hears of the end all the same. Without
    /// `finishViewUpdate` the caller must bring the views up to date.
    void CancelShotAnimationSequence(bool finishViewUpdate);
    void CancelClearBoardAnimationSequence(bool finishViewUpdate);
    /// Cancels, in this order: springs, unsequenced tweens (with their completion), shot, clearing, shooter.
    void CancelAllBoardAnimations(bool finishViewUpdate);

    // Springs.

    void ApplyBulletImpactForce(RowCol cell, Vector2 impactVelocity);
    /// Pushes the bubbles around a cell away from it, but for the excluded ones.
    void AddExplosionForce(RowCol cell, const HexGrid<Ref<BubbleView>>* excluded, float forceFactor);
    /// Pushes all bubbles within reach away from a place: those beside it fastest.
    void AddBlastForce(Vector2 place, float speed, float reach);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnFixedStep() override;

private:
    using Views = HexGrid<Ref<BubbleView>>;

    Ref<BubbleView> MakeBubbleView();

    // BubbleBoardViewFlight.cpp
    struct Flight {
        TweenerPtr tweener;
        float landingTime; // seconds after its start; a fireball's bubbles pop before it is out
    };
    /// Without a landing action the shot leaves the screen.
    Flight GetBulletPathTween(const BoardActionBulletBubblePath& pathAction,
                              const BoardActionBubbleLand* landAction, BulletBubbleView& bulletView,
                              float speed, float delay, const Listener<>& onLand = {});
    TweenerPtr GetBlackHoleEatTweener(BubbleView& eaten, const BubbleView& eater, float delay);

    // BubbleBoardViewClear.cpp
    // These fill the clearBoardSequence.
    float DropRemainingBubbles(int scoreAfterDrops);
    float FireSavedShots(float start, int score);
    TweenerPtr GetEndGameBubbleShotTween(int colorIndex, float delay,
                                         const std::function<void(BubbleView&)>& onPop);
    void Celebrate(float start);

    // BubbleBoardViewForces.cpp
    void ApplyCollisionImpactForce(RowCol cell, Vector2 impactVelocity, const Views* excluded, int depth,
                                   int maxDepth, const std::function<void(BubbleView&)>& onImpact = {});

    Ref<Transform> bubbleContainer; // null: this object
    std::shared_ptr<Template> guideEffectAreaPrefab;
    Ref<Transform> guideEffectContainer;
    std::shared_ptr<BubbleAnimationParameters> bubbleAnimationParams;

    Views bubbleViews;
    KESPool<Ref<BubbleView>> bubbleViewPool;
    std::vector<Ref<SceneObject>> guideEffectAreaPool;

    // playback/ShotPlayback.h
    class ShotPlayback;
    std::shared_ptr<ShotPlayback> shotPlayback;

    // The sequences that were started last.
    std::shared_ptr<KESTweenSequencer> shotSequence;
    std::shared_ptr<KESTweenSequencer> clearBoardSequence;
    KESTweenTracker unsequencedTweenTracker;
    bool isCancelling = false; // a tween that is started meanwhile ends at once
};

} // namespace vorpex
