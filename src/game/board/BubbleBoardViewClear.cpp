// The end of a won level: what is left drops, and every shot left over pops for points.
#include "game/board/BubbleBoardView.h"

#include "core/audio/KESMusicManager.h"
#include "core/tween/KESBezierCurvePositionTweener.h"
#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "engine/RandomPicks.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/board/BoardSurroundings.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubblePopupTextEffect.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/stage/SessionHeader.h"
#include "platform/base/Random.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"

#include <algorithm>

namespace vorpex
{

/// Screens without a score meter or shooter have no such tween.
static void AddIfAny(KESTweenSequencer& sequence, const TweenerPtr& tweener)
{
    if (tweener)
        sequence.AddTweener(tweener);
}

// The helpers below append their tweens to clearBoardSequence, so it has to exist before they run.
// Each answers with a time in seconds from the sequence's start, and that time feeds the next:
// drops, then saved shots, then the celebration. Nothing moves until StartSequence at the end.
void BubbleBoardView::PerformClearBoardAnimationSequence(Listener<> onBoardCleared)
{
    DisableInputForAnimation();
    clearBoardSequence = std::make_shared<KESTweenSequencer>();
    KESTweenSequencer& sequence = *clearBoardSequence;
    const BubbleGameLogic& session = *BubbleGameLogic::instance;

    // The session has added up everything; the meter has to get there.
    const int savedShots = session.CurrentNumOfBullets();
    // The score as it stands before the saved shots are counted. With a total of 10000 and 3 shots
    // worth 500 each, the drops end at 8500 and the shots bring the meter back to 10000.
    const int scoreBeforeShots =
        session.Score().currentTotalScore() - savedShots * session.ScoringParameters().savedBulletPointValue;
    const float countdownStart = DropRemainingBubbles(scoreBeforeShots);
    const float lastPop = FireSavedShots(countdownStart, scoreBeforeShots);

    // Both copies of this lambda share one listener through the pointer. The exchange empties it
    // before the call, so whichever copy runs second, even from within the listener, finds nothing
    // left to tell.
    const auto tellOnce = [listener = std::make_shared<Listener<>>(std::move(onBoardCleared))] {
        std::exchange(*listener, {})();
    };
    sequence.AddTweener(KESGenericTweener::CreateDelay(lastPop, tellOnce));
    // Without saved shots lastPop is 0, so the total duration also keeps the celebration from
    // starting while bubbles still drop.
    Celebrate(std::max(lastPop, sequence.CalculateTotalDuration())); // a late star flies first

    sequence.onSequenceStarted += [] {
        if (KESMusicManager::instance)
            KESMusicManager::instance->PauseMusic(true);
    };
    sequence.onSequenceCleanup += [](bool, bool) { BoardSurroundings::ShowTotalScore(); };
    sequence.onSequenceCompleted += [tellOnce](bool, bool) {
        tellOnce(); // a cancelled sequence may not have come to it
        BubbleGameLogic::instance->OnClearBoardAnimationCompleted();
        BubbleGameLogic::instance->Header().UpdateBubblesRemainingValue();
    };
    // Comes last, so that all tweens and handlers are in place when the sequence begins.
    sequence.StartSequence();
}

/// The lowest row first. Answers when the countdown of shots may begin.
float BubbleBoardView::DropRemainingBubbles(int scoreAfterDrops)
{
    const BubbleAnimationParameters& parameters = BubbleAnimationParams();
    const BubbleList bubbles = GameBoardModel()->GetAllBubbles();
    const int lowestRow = bubbles.empty() ? 0 : GameBoardModel()->bubbleGrid.GetLowestRow();
    // The time until row 0 begins to drop. With a chain delay of 0.1 and a lowest row of 8 that is
    // 0.8 seconds.
    const float rowsDuration = parameters.actionChainDelay * static_cast<float>(lowestRow);

    // A good player is paid for more shots than are left. The meter counts those now, or it would jump a
    // star.
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    // If 10 shots are paid and 7 are left to fire, the 3 extra ones are counted with the drops.
    // The clamp keeps the number from going below zero.
    const int extraShots =
        std::max(session.Score().currentScoreData.numSavedBullets - session.CurrentNumOfBullets(), 0);
    const BubbleScoreData gain = BubbleScore::GetScoreDataDeltasForBoardClear(extraShots, bubbles);
    AddIfAny(*clearBoardSequence, BoardSurroundings::GetScoreMeterTween(
                                      scoreAfterDrops - gain.GetScoreValue(session.ScoringParameters()),
                                      scoreAfterDrops, gain.totalNumDroppedBubbles(), 0, 0, rowsDuration));
    // Only after the meter tween, because extra shots can bring points even on an empty board. The
    // countdown then begins at once, without the start delay.
    if (bubbles.empty())
        return 0;

    float longestDelay = 0;
    Vector3 sumOfEnds;
    for (const BubblePtr& bubble : bubbles) {
        BubbleView* view = GetBubbleViewAt(bubble->position);
        if (!view)
            continue;
        // With a lowest row of 8, bubbles in row 8 drop at once and those in row 6 wait two chain
        // delays.
        const float delay =
            parameters.actionChainDelay * static_cast<float>(lowestRow - bubble->position.row);
        const BubbleView::Drop drop = view->GetDropAnimationTweener(delay, false, false);
        // Tied to the view's current use and not to the view itself, since a pooled view may serve
        // another bubble later.
        drop.tweener->onTweenCompleted +=
            Listener<>(view->CurrentUse(), [this, view] { RemoveBubbleView(view); });
        clearBoardSequence->AddTweener(drop.tweener);
        longestDelay = std::max(longestDelay, delay);
        sumOfEnds += BoardSurroundings::CameraBoundBubbleContainer().LocalToWorld(drop.endPosition);
    }

    const int count = static_cast<int>(bubbles.size());
    // Kept out of the sequence, so the text does not lengthen the total duration that the
    // celebration waits for.
    PlayUnsequencedTween(BubblePopupTextEffect::GetPopupTextTween(
        {sumOfEnds / static_cast<float>(count), count, longestDelay + parameters.maxDropDuration}, 0));
    // Counts from the moment row 0 starts to drop, not from its landing, so the countdown may
    // overlap the last falling bubbles.
    return rowsDuration + parameters.bulletCountdownStartDelay;
}

/// One after the other, faster and faster. Answers when the last one has popped.
float BubbleBoardView::FireSavedShots(float start, int score)
{
    const BubbleAnimationParameters& parameters = BubbleAnimationParams();
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    clearBoardSequence->AddTweener(
        KESGenericTweener::CreateDelay(start, &BoardSurroundings::CancelMovesLeftTextPulse));
    clearBoardSequence->AddTweener(
        KESGenericTweener::CreateDelay(start, [] { BubbleAudioHooks::instance().winLevelIntro.Play(); }));

    // Taken from the level's start state, because the board at this point may hold no bubbles to
    // take colours from. There must be at least one colour if shots are left.
    const std::vector<int> colors = session.CurrLevelStartState()->GetAllUniqueColorsOnBoard(false);
    const int points = session.ScoringParameters().savedBulletPointValue;
    // The sound index sits behind a shared pointer because every shot gets its own copy of this
    // function, and all of them must advance the same count. The parameters are held by reference
    // and read at the pop, so they must stay alive until then.
    const auto onPop = [this, &parameters,
                        popSoundIndex = std::make_shared<std::size_t>(0)](BubbleView& view) {
        std::vector<DOVAudioHook>& sounds = BubbleAudioHooks::instance().winLevelPopSounds.hooks;
        // Each pop plays the next sound and stays on the last: three sounds give 0, 1, 2, 2, 2.
        // The check for an empty list also keeps size() - 1 from wrapping around.
        if (!sounds.empty())
            sounds[std::min((*popSoundIndex)++, sounds.size() - 1)].Play();
        // The points rise from the view.
        PlayUnsequencedTween(
            KESGenericTweener::CreateDelay(parameters.popSwellDuration + parameters.scoreTextDuration,
                                           {view.CurrentUse(), [this, &view] { RemoveBubbleView(view); }}));
    };
    // The time given to one shot. With a maximum of 0.5, an acceleration of 0.1 and a minimum of
    // 0.2, the pulses last 0.5, 0.4, 0.3, 0.2, 0.2, and the shots' turns begin 0, 0.5, 0.9, 1.2
    // and 1.4 seconds after the countdown does.
    float pulse = parameters.bulletCountdownMaxPulseDuration;
    float lastPop = 0;
    for (int shotsLeft = session.CurrentNumOfBullets(); shotsLeft > 0; --shotsLeft) {
        AddIfAny(*clearBoardSequence,
                 BoardSurroundings::GetBulletCountPulseTween(
                     shotsLeft - 1, parameters.bulletCountdownTextPulseScaleFactor, start, pulse));
        // The shot leaves in the middle of its pulse and the meter fills during the second half,
        // so the meter tweens of two shots never overlap.
        const float launch = start + pulse / 2;
        AddIfAny(*clearBoardSequence,
                 BoardSurroundings::GetScoreMeterTween(score, score + points, 0, 0, launch, pulse / 2));
        score += points;

        const TweenerPtr shot = GetEndGameBubbleShotTween(SelectRandom(colors), launch, onPop);
        clearBoardSequence->AddTweener(shot);
        // Overwritten in each round. Launch times only rise, so the value of the last shot is the
        // latest.
        lastPop = shot->delay + shot->duration + parameters.popDuration;
        start += pulse;
        // The sign of the acceleration does not matter. The minimum must not exceed the maximum,
        // or the clamp is undefined.
        pulse = std::clamp(pulse - std::abs(parameters.bulletCountdownPulseAcceleration),
                           parameters.bulletCountdownMinPulseDuration,
                           parameters.bulletCountdownMaxPulseDuration);
    }
    return lastPop;
}

// Flight and pop form a small sequence of their own, whose times count from the launch; the outer
// tweener adds the delay. The cleanup handler goes to clearBoardSequence, which must therefore
// exist already.
TweenerPtr BubbleBoardView::GetEndGameBubbleShotTween(int colorIndex, float delay,
                                                      const std::function<void(BubbleView&)>& onPop)
{
    constexpr float FLIGHT_SECONDS = 0.5f;
    const Vector3 start = BoardSurroundings::ShooterPosition();
    const Rect board = BoardSurroundings::GameBoardRect();
    Random& random = Random::Shared();
    // Half a unit, a bubble's radius, is kept free at both sides: a board from -5 to 5 gives
    // targets from -4.5 to 4.5.
    const Vector3 target{random.Range(board.x + 0.5f, board.Max().x - 0.5f),
                         random.Range(board.y, board.Center().y), start.z};
    // A quarter of the way across but three quarters of the way in height, so the path starts
    // steep and then flattens. From (0, -8) to (4, 0) the control point is (1, -2).
    const Vector3 control{Lerp(start.x, target.x, 0.25f), Lerp(start.y, target.y, 0.75f), start.z};

    BubbleView* view = CreateUnattachedBubbleView(std::make_shared<BubbleBasic>(colorIndex));
    const Referable& use = view->CurrentUse();
    view->GetTransform().SetPosition(start);
    // All shots are built before the first one flies, so each view stays hidden at the shooter
    // until its flight begins.
    view->SetRootActive(false);
    view->SetDropShadowEnabled(false);
    // At the latest: whoever hears of the pop may return it earlier.
    clearBoardSequence->onSequenceCleanup +=
        Listener<bool, bool>(use, [this, view](bool, bool) { RemoveBubbleView(view); });

    const auto shot = std::make_shared<KESTweenSequencer>();
    const auto flight = KESBezierCurvePositionTweener::Create(
        {start, control, target}, view->GetTransform(), TweenIn::WorldSpace,
        {.duration = FLIGHT_SECONDS, .easing = TweenEasing::QuadOut});
    flight->onTweenBegan += Listener<>(use, [view] {
        view->SetRootActive(true);
        BubbleAudioHooks::instance().winLevelLaunchBullet.Play();
    });
    shot->AddTweener(flight);

    // Uses the same constant as the flight, so that the pop begins when the bubble arrives. Change
    // both together.
    const TweenerPtr pop =
        view->GetPopAnimationTweener(BubbleGameLogic::instance->ScoringParameters().savedBulletPointValue,
                                     FLIGHT_SECONDS, false, true, true, nullptr);
    pop->onTweenBegan += Listener<>(use, [view, onPop] { onPop(*view); });
    // Only hides the bubble. The view goes back to the pool later, when its points have finished
    // rising.
    pop->onTweenCompleted += Listener<>(use, [view] { view->SetRootActive(false); });
    shot->AddTweener(pop);
    return std::make_shared<KESSequenceTweener>(shot, delay);
}

void BubbleBoardView::Celebrate(float start)
{
    const BubbleAnimationParameters& parameters = BubbleAnimationParams();
    const float duration = parameters.youWonAndFireworksAnimationDuration;
    // Keeps the sequence running past the show, and is added before the check below so that it
    // holds without effects, too. A start of 6, a show of 3 and an end delay of 1 make it last at
    // least 10 seconds.
    clearBoardSequence->AddTweener(
        KESGenericTweener::CreateDelay(start + duration + parameters.clearBoardSequenceEndDelay));
    if (!parameters.youWonAnimation || !parameters.endGameFireworksAnimation)
        return;

    // Shared by the two handlers below: filled when the show begins, emptied of its objects at
    // cleanup. If the show never began, there is nothing to destroy.
    const auto effects = std::make_shared<std::vector<Ref<SceneObject>>>();
    // Animates nothing itself; it only provides the moments at which the effects appear and go.
    const TweenerPtr show =
        KESGenericTweener::Create(Listener<float>(), {.duration = duration, .delay = start});
    show->onTweenBegan += Listener<>(*this, [this, effects, &parameters] {
        for (const auto& prefab : {parameters.youWonAnimation, parameters.endGameFireworksAnimation}) {
            SceneObject& effect = prefab->Instantiate(&Object());
            // Centred on where the camera is when the show begins, while the prefab's own depth is
            // kept.
            effect.GetTransform().SetPosition(
                {BoardSurroundings::CameraRig().Position().XY(), effect.GetTransform().Position().z});
            effects->push_back(effect);
        }
        BubbleAudioHooks::instance().PlayWinLevelShowTextSoundForBoard(*GameBoardModel());
    });
    show->onTweenCleanup += [effects](KESTweenerBase&) {
        for (const Ref<SceneObject>& effect : *effects)
            if (effect)
                effect->Destroy();
    };
    clearBoardSequence->AddTweener(show);
}

} // namespace vorpex
