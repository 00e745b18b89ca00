/*
 * Lets a firefly wait beside the camera and then fly along a curve to the cell where its own later
 * phase of pops begins. Initialize searches the phases for that cell, the waiting time and the
 * choice of sounds. GetEffectTweener copies the waiting time into its tweens, so it must come
 * after Initialize, which in turn needs phases whose start times are already set. The tweens then
 * call TakeOff and Land.
 */
#include "game/board/playback/FireflyEffect.h"

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/TransformTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "engine/actions/BoardActions.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/board/BoardSurroundings.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubbleBoardView.h"
#include "game/board/playback/PhaseGridTriggerPropagation.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"

#include <algorithm>
#include <cmath>

namespace vorpex
{

VORPEX_COMPONENT(FireflyEffect);

void FireflyEffect::Initialize(const Origin& origin)
{
    BubbleViewSpecialEffectBase::Initialize(origin);
    if (!origin.processor || !origin.grid || !origin.group || !origin.bubbleView)
        return;
    const Vector3 place = GetTransform().Position();
    // The target gets the same depth, so the flight stays in one plane.
    GetTransform().SetPosition({place.x, place.y, FIREFLY_Z_OFFSET});
    FindTarget(origin);
}

/// Null for a phase that no firefly begins.
static const PhaseGridTriggerPropagation* AsFireflyCycle(const BoardActionPhaseGrid& phase)
{
    // The cast below is unchecked, so the kind has to be tested first.
    if (phase.kind != BoardActionPhaseGrid::Kind::TriggerPropagation)
        return nullptr;
    const auto& cycle = static_cast<const PhaseGridTriggerPropagation&>(phase);
    return cycle.IsBegunByFirefly() ? &cycle : nullptr;
}

// Walks the phases in playing order and stops at the first one after the pop that this firefly's
// own action begins. The phases it passes on the way set the sound index and the longest wait.
void FireflyEffect::FindTarget(const Origin& origin)
{
    const auto ownExecution = origin.group->actionList.FindFirstOfType<BoardActionBubbleExecuteAfterDrops>();
    // Group times count from the start of their phase; the sum can be compared with the start of
    // other phases.
    const float popTime = origin.grid->phaseStartTimeOffset + origin.group->actionTime;
    const float flightSeconds = AnimParams().fireflyExecuteMoveDuration;
    float longestWait = 0;
    bool isLater = false; // than the phase in which its bubble pops
    for (const PhaseGridPtr& phase : origin.processor->actionPhaseGrids) {
        if (const PhaseGridTriggerPropagation* cycle = AsFireflyCycle(*phase)) {
            // Chosen so that the landing meets the start of the phase. A pop at 1.0, a flight of
            // 0.5 and a phase at 2.5 give a wait of 1.0. If the phase starts too soon for that,
            // the firefly leaves at once and lands late.
            const float wait = std::max(cycle->phaseStartTimeOffset - popTime - flightSeconds, 0.0f);
            longestWait = std::max(longestWait, wait);
            if (isLater && cycle->instigatingAction == ownExecution &&
                cycle->propagationOrigin != RowCol::INVALID) {
                executionMoveDelay = wait;
                targetPosition =
                    BubbleBoardView::GetWorldPositionForGridCoordinates(cycle->propagationOrigin);
                targetPosition.z = FIREFLY_Z_OFFSET;
                hasTarget = true;
                return;
            }
            // Counts the firefly phases before the target, earlier ones than the pop included: the
            // third such phase gets index 2.
            ++fireflySequenceIndex;
        }
        // Updated after the test above, so the phase of the pop itself can't become the target.
        isLater |= phase.get() == origin.grid;
    }
    // Nothing to fly to: it leaves when all others have arrived.
    executionMoveDelay = longestWait + flightSeconds;
}

static void PlaySoundOf(int sequenceIndex, KESAudioHookArray& sounds)
{
    // Later fireflies repeat the last sound: with three hooks, index 5 plays hook 2. The check for
    // an empty list also keeps size() - 1 from wrapping around.
    if (!sounds.hooks.empty())
        sounds[std::min<std::size_t>(sequenceIndex, sounds.hooks.size() - 1)].Play();
}

void FireflyEffect::TakeOff()
{
    // Must come before the start position is read, which is where the waiting beside the camera
    // has brought the firefly.
    if (formerParent)
        Object().SetParent(formerParent.Get());
    const Vector3 start = GetTransform().Position();
    // With the midpoint as control point the way is a straight line.
    Vector3 control = (start + targetPosition) / 2;
    constexpr float LEVEL = 0.0001f;
    // On a level or upright way the corner would fall together with one of the ends, so there is
    // nothing to bend towards.
    if (std::abs(start.x - targetPosition.x) > LEVEL && std::abs(start.y - targetPosition.y) > LEVEL) {
        const Vector3 corner = targetPosition.y < start.y
                                   ? Vector3(start.x, targetPosition.y, targetPosition.z)
                                   : Vector3(targetPosition.x, start.y, start.z);
        // Both corners lie at the lower of the two heights. From (0, 0) to (4, 2) the midpoint is
        // (2, 1) and the corner (4, 0); a factor of 0.5 moves the control point to (3, 0.5).
        control = LerpUnclamped(control, corner, AnimParams().fireflyMoveCurvatureFactor);
    }
    way.emplace(start, control, targetPosition);
    PlaySoundOf(fireflySequenceIndex, BubbleAudioHooks::instance().fireflyStartMoveSounds);
}

void FireflyEffect::Land()
{
    Hide();
    if (!hasTarget)
        return;
    PlaySoundOf(fireflySequenceIndex, BubbleAudioHooks::instance().fireflyLandSounds);
    if (!landingEffect)
        return;
    SceneObject& object = landingEffect->Instantiate(Object().Parent());
    object.GetTransform().SetPosition(targetPosition);
    auto& burst = *object.GetComponent<BubbleViewSpecialEffectBase>();
    // The empty origin means that a burst which needs a bubble to get its colour would show
    // nothing here.
    burst.Initialize({});
    const TweenerPtr tweener = burst.GetEffectTweener(0);
    // The burst outlives the flight, so its object is destroyed by its own tween.
    tweener->onTweenCompleted += Listener<>(object, [&object] { object.Destroy(); });
    BubbleBoardView::PlayUnsequencedTween(tweener);
}

TweenerPtr FireflyEffect::GetEffectTweener(float delay)
{
    // The firefly waits beside the camera, which may follow the board meanwhile.
    formerParent = Object().Parent();
    Object().SetParent(&BoardSurroundings::CameraBoundBubbleContainer().Object());

    const BubbleAnimationParameters& parameters = AnimParams();
    const TweenerPtr flight =
        KESGenericTweener::Create(Listener<float>(*this,
                                                  [this](float factor) {
                                                      // There is no way before TakeOff has run; until then
                                                      // the firefly keeps its place.
                                                      if (way)
                                                          GetTransform().SetPosition((*way)[factor]);
                                                  }),
                                  {.duration = parameters.fireflyExecuteMoveDuration,
                                   .delay = executionMoveDelay,
                                   .easing = parameters.fireflyExecuteMoveTweenEasing});
    flight->onTweenBegan += Listener<>(*this, [this] { TakeOff(); });
    const float grown = parameters.fireflyMoveScaleFactor;
    const auto sequence = std::make_shared<KESTweenSequencer>();
    sequence->AddTweener(flight);
    // Half the flight time for each direction, so the firefly is largest in the middle of its
    // flight and back at its normal size on landing.
    sequence->AddTweener(
        KESScaleTweener::GetPooledTween({1, 1, 1}, {grown, grown, grown}, Ref(GetTransform()),
                                        {.duration = parameters.fireflyExecuteMoveDuration / 2,
                                         .delay = executionMoveDelay,
                                         .style = PlayStyle::PingPongOnce}));

    const auto whole = std::make_shared<KESSequenceTweener>(sequence, delay);
    // The firefly is visible from here on, through the whole wait and not just during the flight.
    whole->onTweenBegan += Listener<>(*this, [this] {
        Show();
        PlaySoundOf(fireflySequenceIndex, BubbleAudioHooks::instance().fireflyAppearSounds);
    });
    whole->onTweenCompleted += Listener<>(*this, [this] { Land(); });
    return whole;
}

void FireflyEffect::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, landingEffect);
}

} // namespace vorpex
