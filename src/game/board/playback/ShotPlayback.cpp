/*
 * Turns the actions of one shot into tweens for the flight, the landing, the phases on the board,
 * the score and the changes at the end of the turn. The constructor schedules everything in
 * advance, and its steps pass times on through members: the flight sets landingTime, the phases
 * raise phasesEnd and lastScoredActionStart, and later steps read them. Tweens in the sequence
 * hold up the end of the shot, while loose tweens run beside it and may outlast it. CleanUp puts
 * hidden and temporary objects in order, and Complete hands control back to the session.
 */
#include "game/board/playback/ShotPlayback.h"

#include "core/containers/KESLogger.h"
#include "core/tween/ValueTweeners.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/board/BoardSurroundings.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubblePopupTextEffect.h"
#include "game/board/BubbleView.h"
#include "game/board/BulletBubbleView.h"
#include "game/board/playback/BubbleLaserShotEffect.h"
#include "game/board/playback/BubbleSpecialEffects.h"
#include "game/data/BubbleDefinitions.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/stage/SessionHeader.h"
#include "game/session/stage/SessionShooter.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"

#include <algorithm>

namespace vorpex
{

// Members are initialised in the order of their declaration, whatever the order here. Since launch
// reads actions and wasPowerUp reads launch, they must be declared in that sequence.
BubbleBoardView::ShotPlayback::ShotPlayback(BubbleBoardView& argBoardView, const BoardActionList& argActions,
                                            const BubbleBoard& prevBoardState)
    : boardView(argBoardView), actions(argActions),
      launch(actions.FindFirstOfType<BoardActionBubbleLaunch>()),
      land(actions.FindFirstOfType<BoardActionBubbleLand>()),
      path(actions.FindFirstOfType<BoardActionBulletBubblePath>()),
      wasPowerUp(launch && launch->bubbleLaunched->IsPowerUp()),
      isLastShot(BubbleGameLogic::instance->IsBoardCompleted() || !BubbleGameLogic::instance->HasAmmo()),
      timing(argBoardView.BubbleAnimationParams())
{
    // The flight goes first, as it sets landingTime and, for a laser, bulletLoadTime. The steps
    // below read these values while scheduling, so a later change would not reach them.
    if (path && launch)
        ScheduleFlight();
    ScheduleBulletLoad();
    ScheduleLandingEffect();
    // The views of added bubbles have to exist before the phases are scheduled, because
    // SchedulePhase finds a view by its cell and skips a group that has none.
    for (const BoardActionPtr& action : actions) {
        if (action->kind == BoardActionKind::Add)
            ScheduleAddedBubble(static_cast<const BoardActionBubbleAdd&>(*action));
        if (action->kind == BoardActionKind::Eaten)
            ScheduleEatenBubble(static_cast<const BoardActionBubbleEaten&>(*action));
    }
    // A shot without a landing has no phases, so its end-of-turn changes count from this time.
    phasesEnd = landingTime;
    if (land) {
        // This must precede the score meter, which ends by the last pop or drop scheduled here.
        SchedulePhases(prevBoardState);
        ScheduleScoreMeter();
    }
    ScheduleEndOfTurnChanges();

    sequence->onSequenceCleanup += Listener<bool, bool>(*this, [this](bool, bool) { CleanUp(); });
    sequence->onSequenceCompleted += Listener<bool, bool>(*this, [this](bool, bool) { Complete(); });
}

// The shot on its way.

void BubbleBoardView::ShotPlayback::ScheduleFlight()
{
    const BulletBubbleType type = launch->bubbleLaunched->GetBulletType();
    Listener<> onLand;
    // For a fireball, or a landing outside the valid rows, onLand stays empty and no landing sound
    // plays.
    if (land && land->position.IsRowValid() && type != BulletBubbleType::Fireball)
        onLand = [type] { BubbleAudioHooks::instance().PlayBulletLandSound(type); };
    const TweenerPtr flight =
        type == BulletBubbleType::Laser ? GetLaserTweener(onLand) : GetBulletTweener(onLand);
    if (!flight) // the game's data has no laser
        return;
    flight->onTweenBegan += [type] { BubbleAudioHooks::instance().PlayBulletLaunchSound(type); };
    // Tweens of the sequence run side by side, each with its delay counted from the start. After a
    // last shot with a flight of 0.5 and an end delay of 1, the sequence therefore lasts at least
    // 1.5.
    sequence->AddTweener(flight);
    // After the last shot the level waits a moment before it is won or lost.
    if (isLastShot && !wasPowerUp)
        sequence->AddTweener(KESGenericTweener::CreateDelay(
            flight->duration + boardView.BubbleAnimationParams().finalShotMinimumEndDelay));
}

TweenerPtr BubbleBoardView::ShotPlayback::GetBulletTweener(const Listener<>& onLand)
{
    const BubbleAnimationParameters& parameters = boardView.BubbleAnimationParams();
    // The bullet in flight is a temporary object that CleanUp destroys. The bubble that stays on
    // the board gets a view of its own in ScheduleAddedBubble.
    SceneObject& object = MakeTemporary(*BubbleGameLogic::instance->GetBubbleDefinitions().bulletPrefab);
    BulletBubbleView& bullet = *object.GetComponent<BulletBubbleView>();
    bullet.Initialize(launch->bubbleLaunched);
    const bool isFireball = launch->bubbleLaunched->GetBulletType() == BulletBubbleType::Fireball;
    // The landing passed here is null when the shot has none.
    const Flight flight = boardView.GetBulletPathTween(
        *path, land.get(), bullet, isFireball ? parameters.fireballShotSpeed : parameters.shotSpeed, 0,
        onLand);
    landingTime = flight.landingTime;
    return flight.tweener;
}

TweenerPtr BubbleBoardView::ShotPlayback::GetLaserTweener(const Listener<>& onLand)
{
    const std::shared_ptr<Template>& prefab =
        BubbleGameLogic::instance->GetBubbleDefinitions().laserShotEffectPrefab;
    if (!prefab)
        return nullptr;
    constexpr float BEHIND_THE_BUBBLES = 5;
    SceneObject& object = MakeTemporary(*prefab);
    const Vector3 origin = BoardSurroundings::ShooterPosition();
    // The beam starts at the shooter. A shot angle of -90 gives a rotation of 0, which is straight
    // up, and an angle of 0 gives -90, which is to the right.
    object.GetTransform().SetPosition({origin.x, origin.y, BEHIND_THE_BUBBLES});
    // Angles of shots grow clockwise, and the beam points up by itself.
    object.GetTransform().SetLocalRotation(-(launch->shotAngle + 90));

    const auto laser = object.GetComponent<BubbleLaserShotEffect>()->GetLaserShotEffectTweener(
        boardView.BubbleAnimationParams().laserShotEffectParams, onLand);
    // The loaded shot is looked up when the laser begins, not while scheduling. CleanUp makes it
    // visible again.
    laser.tweener->onTweenBegan += Listener<>(*this, [this] {
        if (SceneObject* shot = BoardSurroundings::LoadedShot())
            HideUntilNeeded(*shot);
    });
    landingTime = laser.bulletLandTime;
    // The next shot is loaded only after the launch effect, so ScheduleBulletLoad has to run after
    // this.
    bulletLoadTime = laser.launchEffectDelay;
    return laser.tweener;
}

void BubbleBoardView::ShotPlayback::ScheduleBulletLoad()
{
    sequence->AddTweener(
        KESGenericTweener::CreateDelay(bulletLoadTime, Listener<>(*this, [this] { LoadNextShot(); })));
}

void BubbleBoardView::ShotPlayback::LoadNextShot()
{
    if (wasPowerUp)
        BoardSurroundings::TurnPowerUpsOff();
    BoardSurroundings::LoadNextShot(wasPowerUp);
    // Tells CleanUp that the shooter is up to date. If the shot is cancelled before this point,
    // CleanUp turns power-ups off and syncs the shooter itself.
    isNextShotLoaded = true;
}

void BubbleBoardView::ShotPlayback::ScheduleLandingEffect()
{
    if (!land || !land->bulletBubble || !land->bulletBubble->IsPowerUp() ||
        land->bulletBubble->GetBulletType() == BulletBubbleType::Fireball)
        return;
    const auto* powerUp = BubbleGameLogic::instance->GetBubbleDefinitions().GetPowerUpDefinitionData(
        land->bulletBubble->GetBulletType());
    if (!powerUp || !powerUp->specialEffect())
        return;
    SceneObject& object = MakeTemporary(*powerUp->specialEffect());
    object.GetTransform().SetPosition(GetWorldPositionForGridCoordinates(land->position));
    if (auto* effect = object.GetComponent<BubbleViewSpecialEffectBase>()) {
        // No view, group or phase stands behind this effect, so its origin is empty. The object
        // remains until CleanUp.
        effect->Initialize({});
        sequence->AddTweener(effect->GetEffectTweener(landingTime));
    }
}

void BubbleBoardView::ShotPlayback::ScheduleAddedBubble(const BoardActionBubbleAdd& action)
{
    // The view is made now, so that the phases can find it, but stays hidden until the bullet
    // arrives.
    BubbleView* view = boardView.AddLevelBubble(action);
    if (!view) {
        KESLogger::LogError(
            "[BubbleBoardViewAnimations] Failed to Add BubbleView during shot animation sequence.");
        return;
    }
    HideUntilNeeded(view->Object());
    // The impact is worked out now and captured by value, while the view's position is read when
    // the bubble appears.
    const auto appear = [view, board = &boardView, impact = ImpactVelocityAt(view->position)] {
        view->Object().SetActive(true);
        board->ApplyBulletImpactForce(view->position, impact);
    };
    sequence->AddTweener(KESGenericTweener::CreateDelay(landingTime, {view->CurrentUse(), appear}));
}

Vector2 BubbleBoardView::ShotPlayback::ImpactVelocityAt(RowCol cell) const
{
    // A bubble that pops or is eaten at the landing cell passes on no impact.
    const bool isGoneAtOnce =
        actions.FindFirstOfType<BoardActionBubblePop>(
            [cell](const BoardActionBubblePop& pop) { return pop.bubble->position == cell; }) ||
        actions.FindFirstOfType<BoardActionBubbleEaten>(
            [cell](const BoardActionBubbleEaten& eaten) { return eaten.bubbleBeingEaten->position == cell; });
    // The direction needs the point before the last one, so a path of fewer than two points gives
    // a zero velocity.
    if (isGoneAtOnce || !path || path->path.size() < 2)
        return {};
    // The direction runs from the last point before the landing to the centre of the cell. An
    // offset of (3, 4) normalises to (0.6, 0.8), and a shot speed of 10 makes that (6, 8).
    const Vector3 before = ConvertBubbleSpaceToWorldPos(path->path[path->path.size() - 2]);
    const Vector2 offset = (GetWorldPositionForGridCoordinates(cell) - before).XY();
    return offset.Normalized() * boardView.BubbleAnimationParams().shotSpeed;
}

void BubbleBoardView::ShotPlayback::ScheduleEatenBubble(const BoardActionBubbleEaten& action)
{
    BubbleView* eater = boardView.GetBubbleViewAt(action.bubbleEating->position);
    BubbleView* eaten = boardView.GetBubbleViewAt(action.bubbleBeingEaten->position);
    if (!eater || !eaten)
        return;
    const TweenerPtr tweener = boardView.GetBlackHoleEatTweener(*eaten, *eater, landingTime);
    // The eaten bubble may be the one just added, which is still hidden.
    tweener->onTweenBegan += Listener<>(eaten->CurrentUse(), [eaten] { eaten->Object().SetActive(true); });
    tweener->onTweenCompleted +=
        Listener<>(eaten->CurrentUse(), [eaten, board = &boardView] { board->RemoveBubbleView(eaten); });
    sequence->AddTweener(tweener);
}

// What follows on the board.

void BubbleBoardView::ShotPlayback::SchedulePhases(const BubbleBoard& prevBoardState)
{
    // Fills the phase grids and their times, which the loop below reads.
    timing.ProcessBoardActions(actions, prevBoardState);
    // Falling bubbles depend on the camera's later positions, so its rig moves there while they are
    // scheduled.
    Transform& rig = BoardSurroundings::CameraRig();
    const Vector3 rigPosition = rig.Position();
    // The grids are scheduled in order, because a camera scroll moves the rig for the phases after
    // it. With a landing at 0.5 and an offset of 0.3, a phase starts at 0.8.
    for (const PhaseGridPtr& grid : timing.actionPhaseGrids)
        SchedulePhase({*grid, landingTime + grid->phaseStartTimeOffset, CollectPoppingViews(*grid), {}});
    // Playback has to begin with the camera where it was; the scroll tweens move it when their
    // time comes.
    rig.SetPosition(rigPosition);
}

std::shared_ptr<const BubbleBoardView::ShotPlayback::Views>
BubbleBoardView::ShotPlayback::CollectPoppingViews(const BoardActionPhaseGrid& grid) const
{
    // Shared, because the listeners of the pops use this set long after the scheduling has ended.
    // Phases of other kinds get an empty one.
    auto popping = std::make_shared<Views>();
    if (grid.kind != BoardActionPhaseGrid::Kind::TriggerPropagation)
        return popping;
    for (const TimingGroupPtr& group : grid.FindAllActionGroupsWithBoardActionType<BoardActionBubblePop>()) {
        if (BubbleView* view = boardView.GetBubbleViewAt(group->position))
            popping->SetEntry(Ref<BubbleView>(view));
        else
            KESLogger::LogErrorFormat(
                "[BubbleBoardViewAnimations] Failed to find BubbleView at expected position {0}.",
                group->position);
    }
    return popping;
}

void BubbleBoardView::ShotPlayback::SchedulePhase(Phase phase)
{
    const BoardActionPhaseGrid& grid = phase.grid;
    // The maximum is kept because a later phase need not end last.
    phasesEnd = std::max(phasesEnd, phase.start + grid.GetTotalDuration());
    grid.ForEachActionGroup([&](const TimingGroupPtr& group) {
        if (BubbleView* view = boardView.GetBubbleViewAt(group->position))
            for (const BoardActionPtr& action : group->actionList)
                ScheduleAction(action, *view, group, phase);
    });

    std::optional<BubblePopupTextEffectEventData> cheer;
    switch (grid.kind) {
    case BoardActionPhaseGrid::Kind::TriggerPropagation:
        cheer = grid.GetPopupTextEffectEventParams();
        break;
    case BoardActionPhaseGrid::Kind::Drop:
        // The ends were collected by ScheduleDrop in the loop above, so the text can only be asked
        // for now.
        cheer = static_cast<const PhaseGridDrop&>(grid).GetPopupTextEffectEventParamsForDropPositions(
            phase.dropEnds);
        break;
    case BoardActionPhaseGrid::Kind::CameraScroll: {
        const auto& scroll = static_cast<const PhaseGridCameraScroll&>(grid);
        if (const TweenerPtr tweener = BoardSurroundings::GetCameraRigScrollTween(
                scroll.prevRow, scroll.targetRow, scroll.GetTotalDuration(), phase.start))
            sequence->AddTweener(tweener);
        // The rig moves at once, so that drops in later phases get end positions that fit the
        // scrolled camera.
        BoardSurroundings::MoveCameraRigTo(scroll.targetRow);
        break;
    }
    }
    if (!cheer)
        return;
    // The text is a loose tween, so it doesn't hold up the end of the shot.
    if (const TweenerPtr text = BubblePopupTextEffect::GetPopupTextTween(*cheer, phase.start))
        looseTweens->TrackTweener(text);
}

void BubbleBoardView::ShotPlayback::ScheduleAction(const BoardActionPtr& action, BubbleView& view,
                                                   const TimingGroupPtr& group, Phase& phase)
{
    const float start = phase.start + group->actionTime;
    switch (action->kind) {
    case BoardActionKind::Pop:
        SchedulePop(static_cast<const BoardActionBubblePop&>(*action), view, group, phase);
        break;
    case BoardActionKind::Drop:
        ScheduleDrop(view, group, phase);
        break;
    case BoardActionKind::EffectorRemove: {
        const TweenerPtr tweener = view.GetEffectorBoardActionTweener(action, start);
        // The listener below keeps its own shared pointer to the removal, so the action is still
        // there when the sound plays.
        tweener->onTweenBegan +=
            [removal = std::static_pointer_cast<BoardActionBubbleEffectorRemove>(action)] {
                BubbleAudioHooks::instance().PlayEffectorRemovedSound(*removal);
            };
        sequence->AddTweener(tweener);
        break;
    }
    case BoardActionKind::EffectorSpread:
        sequence->AddTweener(view.GetEffectorBoardActionTweener(action, start));
        break;
    case BoardActionKind::ColorChange: {
        sequence->AddTweener(view.GetColorChangeActionTweener(
            static_cast<const BoardActionBubbleColorChange&>(*action), start));
        // The view is refreshed at clean-up, so it shows the bubble's state even if the colour
        // tween was cut short.
        sequence->onSequenceCleanup += Listener<bool, bool>(
            view.CurrentUse(), [target = &view](bool, bool) { target->UpdateBubbleView(); });
        break;
    }
    case BoardActionKind::Morph: {
        const auto& morph = static_cast<const BoardActionBubbleMorph&>(*action);
        sequence->AddTweener(view.GetMorphActionTweener(morph, start));
        // The effect belongs to what the bubble was before the morph, not to what it becomes.
        const auto* look =
            BubbleGameLogic::instance->GetBubbleDefinitions().GetViewDataForBubble(*morph.bubbleBefore);
        if (look)
            ScheduleEffect(look->specialEffect, view, group, phase);
        break;
    }
    // Triggers and special damage, for instance, have no tween of their own here. Their effect on
    // playback is the start time they share with the pop in their group.
    default:
        break;
    }
}

void BubbleBoardView::ShotPlayback::SchedulePop(const BoardActionBubblePop& action, BubbleView& view,
                                                const TimingGroupPtr& group, const Phase& phase)
{
    const float start = phase.start + group->actionTime;
    // The score meter runs until the last of these starts plus the pop duration.
    lastScoredActionStart = std::max(lastScoredActionStart, start);
    const TweenerPtr pop = view.GetPopAnimationTweener(start, true, launch.get());
    BubbleView* const popped = &view;
    BubbleBoardView* const board = &boardView;
    // The view may still be hidden if the shot's own bubble pops. The captured pointer keeps the
    // set of popping views alive, as the phase itself is gone by then.
    pop->onTweenBegan += Listener<>(view.CurrentUse(), [popped, board, popping = phase.popping] {
        popped->Object().SetActive(true);
        popped->ResetPhysics();
        board->AddExplosionForce(popped->position, popping.get(), board->BubbleAnimationParams().popForce);
    });
    pop->onTweenCompleted +=
        Listener<>(view.CurrentUse(), [popped, board] { board->RemoveBubbleView(popped); });
    // Pops are part of the sequence, so the shot isn't over before they are.
    sequence->AddTweener(pop);

    const BubbleDefinitions& definitions = BubbleGameLogic::instance->GetBubbleDefinitions();
    // The bubble and its effector can each bring an effect, so one pop may start two. A null entry
    // means there is no view data.
    for (const BubbleTypeViewData* look : {definitions.GetViewDataForBubble(*action.bubble),
                                           definitions.GetEffectorViewDataForBubble(*action.bubble)})
        if (look)
            ScheduleEffect(look->specialEffect, view, group, phase);
}

void BubbleBoardView::ShotPlayback::ScheduleDrop(BubbleView& view, const TimingGroupPtr& group, Phase& phase)
{
    const float start = phase.start + group->actionTime;
    lastScoredActionStart = std::max(lastScoredActionStart, start);
    const bool showsCharge = BubbleInventoryManager::instance->AreAnyDropChargedPowerUpsUnlocked();
    const BubbleView::Drop drop = view.GetDropAnimationTweener(start, true, showsCharge);
    BubbleView* const dropped = &view;
    BubbleBoardView* const board = &boardView;
    drop.tweener->onTweenBegan += Listener<>(view.CurrentUse(), [dropped, board] {
        dropped->Object().SetActive(true);
        // The view is released from the board as the fall begins, but removed only when the fall
        // is complete.
        board->FreeBubbleView(*dropped);
    });
    drop.tweener->onTweenCompleted +=
        Listener<>(view.CurrentUse(), [dropped, board] { board->RemoveBubbleView(dropped); });
    // Falling bubbles are tracked as loose tweens, so the sequence doesn't wait for them.
    looseTweens->TrackTweener(drop.tweener);
    // The end position is local to a container that moves with the camera. It must be converted
    // now, while the rig stands where this phase will see it.
    phase.dropEnds.emplace_back(
        group, BoardSurroundings::CameraBoundBubbleContainer().LocalToWorld(drop.endPosition));
}

void BubbleBoardView::ShotPlayback::ScheduleEffect(const std::shared_ptr<Template>& effect, BubbleView& view,
                                                   const TimingGroupPtr& group, const Phase& phase)
{
    if (!effect)
        return;
    // This object is not registered with MakeTemporary: its tween is loose and may outlast the
    // sequence, so CleanUp must not destroy it. Its own completion does.
    SceneObject& object = effect->Instantiate(&boardView.BubbleContainer().Object());
    object.GetTransform().SetPosition(view.GetTransform().Position());
    auto* playing = object.GetComponent<BubbleViewSpecialEffectBase>();
    // Without the component there would be no tween to destroy the object later, so it goes at
    // once.
    if (!playing) {
        object.Destroy();
        return;
    }
    // The effect gets plain pointers to the group, the phase and the timing, and these belong to
    // this playback.
    playing->Initialize({&view, group.get(), &phase.grid, &timing});
    const TweenerPtr tweener = playing->GetEffectTweener(phase.start + group->actionTime);
    tweener->onTweenCompleted += Listener<>(object, [made = &object] { made->Destroy(); });
    looseTweens->TrackTweener(tweener);
}

void BubbleBoardView::ShotPlayback::ScheduleScoreMeter()
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const BubbleScoreData gain = BubbleScore::GetScoreDataDeltasForShot(actions);
    const int numGone = gain.totalNumPoppedOrDropped();
    if (numGone == 0)
        return; // the end of the shot updates the view
    // The session already counts this shot, so the gain is subtracted to find where the meter
    // starts. A score of 1200 with a gain of 200 counts from 1000, and with 5 bubbles gone and 20
    // left the bubble count runs from 24 to 20.
    const int bubblesLeft = session.ActiveBoardModel()->GetNumBubbles();
    const int score = session.Score().currentTotalScore();
    // The score counts up while the bubbles pop, and is complete before the next shot.
    const float end = lastScoredActionStart + boardView.BubbleAnimationParams().popDuration;
    // The meter starts at the landing. If the last pop starts at 1.0 and takes 0.3, a landing at
    // 0.5 leaves 0.8 for the count.
    const TweenerPtr meter = BoardSurroundings::GetScoreMeterTween(
        score - gain.GetScoreValue(session.ScoringParameters()), score, numGone + bubblesLeft - 1,
        bubblesLeft, landingTime, end - landingTime);
    if (!meter)
        return;
    // After the last shot the sequence has to wait for the meter, so that the score is complete
    // before the session goes on.
    if (isLastShot)
        sequence->AddTweener(meter);
    else
        looseTweens->TrackTweener(meter);
}

void BubbleBoardView::ShotPlayback::ScheduleEndOfTurnChanges()
{
    // Waits for both the board and the loading of the next shot, whichever is later. With 2.0 and
    // 0.4 and a change time of 0.1, the changes start at 2.1.
    const float start =
        std::max(phasesEnd, bulletLoadTime) + boardView.BubbleAnimationParams().endOfTurnStateChangeTime;
    for (const auto& change : actions.GetAllOfType<BoardActionBubbleInternalStateChange>()) {
        if (BubbleView* view = boardView.GetBubbleViewAt(change->bubbleAffected->position)) {
            const TweenerPtr tweener = view->GetEffectorBoardActionTweener(change, start);
            tweener->onTweenCompleted += Listener<>(view->CurrentUse(), [view] { view->UpdateBubbleView(); });
            sequence->AddTweener(tweener);
        }
    }
}

// The end, also of a cancelled shot.

SceneObject& BubbleBoardView::ShotPlayback::MakeTemporary(const Template& argTemplate)
{
    SceneObject& object = argTemplate.Instantiate(&boardView.Object());
    // Kept as a reference that can be tested, since the object may already be gone when CleanUp
    // goes through the list.
    temporaryObjects.emplace_back(object);
    return object;
}

void BubbleBoardView::ShotPlayback::HideUntilNeeded(SceneObject& object)
{
    object.SetActive(false);
    hiddenObjects.emplace_back(object);
}

void BubbleBoardView::ShotPlayback::CleanUp()
{
    // After a cancelled shot some objects have not yet been shown by their tweens, so they are all
    // made visible here. After a full run this changes nothing for those already visible.
    for (const Ref<SceneObject>& object : hiddenObjects)
        if (object)
            object->SetActive(true);
    for (const Ref<SceneObject>& object : temporaryObjects)
        if (object)
            object->Destroy();
    BubbleGameLogic& session = *BubbleGameLogic::instance;
    if (!isNextShotLoaded) {
        if (wasPowerUp)
            BoardSurroundings::TurnPowerUpsOff();
        session.Shooter().SyncLoadedBulletBubbleViews();
    }
    // Replaces whatever value the meter had reached, which matters when the shot was cut short.
    BoardSurroundings::ShowTotalScore();
    session.Header().UpdateBubblesRemainingValue();
}

void BubbleBoardView::ShotPlayback::Complete()
{
    BoardSurroundings::UpdateCameraRigPosition();
    // The session may replace this playback, so its members aren't used after this call.
    BubbleGameLogic::instance->OnBubbleShotAnimationCompleted(wasPowerUp);
    // This is a static call, so it works even if this playback has been replaced.
    BoardSurroundings::UpdatePowerUpInteractivity();
}

// Called by the level session.

void BubbleBoardView::PerformBubbleShotAnimationSequence(const BoardActionList& actionList,
                                                         const BubbleBoard& prevBoardState)
{
    // Input is turned off before anything is scheduled, so no second shot can come in between.
    DisableInputForAnimation();
    shotPlayback = std::make_shared<ShotPlayback>(*this, actionList, prevBoardState);
    // A sequence that ends at once may already be replaced when StartSequence returns.
    const std::shared_ptr<ShotPlayback> playback = shotPlayback;
    // The sequence and the loose tweens are reached through the local pointer from here on, which
    // keeps this playback alive even if the member changes.
    shotSequence = playback->Sequence();
    shotSequence->StartSequence();
    // The loose tweens are handed to the board view's tracker before they start, so it knows of
    // them from the beginning.
    unsequencedTweenTracker.TrackOtherTracker(playback->LooseTweens());
    playback->LooseTweens()->StartAllTweens(true);
}

} // namespace vorpex
