// Shows what one shot did: flight, landing, pops, drops, overlays, cheers, and the camera that follows.
#pragma once

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/KESTweenTracker.h"
#include "engine/actions/BoardActions.h"
#include "game/board/BubbleBoardView.h"
#include "game/board/playback/BoardActionTimingProcessor.h"
#include "game/board/playback/PhaseGridDrop.h"

#include <memory>
#include <vector>

namespace vorpex
{

class BubbleViewSpecialEffectBase;

/// Everything is scheduled at once, when the board's model already shows the end and its views still the
/// beginning. What the next turn waits for goes into the sequence; falling bubbles, effects and cheers run
/// beside it.
class BubbleBoardView::ShotPlayback : public Referable
{
public:
    ShotPlayback(BubbleBoardView& argBoardView, const BoardActionList& argActions,
                 const BubbleBoard& prevBoardState);

    const std::shared_ptr<KESTweenSequencer>& Sequence() const { return sequence; }
    const std::shared_ptr<KESTweenTracker>& LooseTweens() const { return looseTweens; }

private:
    using Views = HexGrid<Ref<BubbleView>>;
    /// What the actions of one phase need to know.
    struct Phase {
        const BoardActionPhaseGrid& grid;
        float start; // seconds from the start of the sequence
        std::shared_ptr<const Views> popping;
        std::vector<PhaseGridDrop::DropEnd> dropEnds;
    };

    void ScheduleFlight();
    TweenerPtr GetBulletTweener(const Listener<>& onLand);
    TweenerPtr GetLaserTweener(const Listener<>& onLand);
    void ScheduleBulletLoad();
    void ScheduleLandingEffect();
    void ScheduleAddedBubble(const BoardActionBubbleAdd& action);
    void ScheduleEatenBubble(const BoardActionBubbleEaten& action);
    void SchedulePhases(const BubbleBoard& prevBoardState);
    void SchedulePhase(Phase phase);
    void ScheduleAction(const BoardActionPtr& action, BubbleView& view, const TimingGroupPtr& group,
                        Phase& phase);
    void SchedulePop(const BoardActionBubblePop& action, BubbleView& view, const TimingGroupPtr& group,
                     const Phase& phase);
    void ScheduleDrop(BubbleView& view, const TimingGroupPtr& group, Phase& phase);
    void ScheduleEffect(const std::shared_ptr<Template>& effect, BubbleView& view,
                        const TimingGroupPtr& group, const Phase& phase);
    void ScheduleScoreMeter();
    void ScheduleEndOfTurnChanges();

    std::shared_ptr<const Views> CollectPoppingViews(const BoardActionPhaseGrid& grid) const;
    /// The velocity with which the shot pushes the bubbles around a new one; zero when the new one pops or is
    /// eaten at once.
    Vector2 ImpactVelocityAt(RowCol cell) const;
    SceneObject& MakeTemporary(const Template& argTemplate);
    void HideUntilNeeded(SceneObject& object);
    void LoadNextShot();
    void CleanUp();
    void Complete();

    BubbleBoardView& boardView;
    const BoardActionList actions;
    const std::shared_ptr<BoardActionBubbleLaunch> launch;
    const std::shared_ptr<BoardActionBubbleLand> land;
    const std::shared_ptr<BoardActionBulletBubblePath> path;
    const bool wasPowerUp;
    const bool isLastShot;

    std::shared_ptr<KESTweenSequencer> sequence = std::make_shared<KESTweenSequencer>();
    std::shared_ptr<KESTweenTracker> looseTweens = std::make_shared<KESTweenTracker>();
    BoardActionTimingProcessor timing;
    std::vector<Ref<SceneObject>> temporaryObjects; // destroyed at the end
    std::vector<Ref<SceneObject>> hiddenObjects;    // shown at their moment, or at the end

    // Seconds from the start of the sequence.
    float landingTime = 0;
    float bulletLoadTime = 0;
    float phasesEnd = 0;
    float lastScoredActionStart = 0;

    bool isNextShotLoaded = false;
};

} // namespace vorpex
