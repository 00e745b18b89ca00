/*
 * Shows one row of the results, with values that count up, a ticking sound and a star that turns.
 * Configure ends the old sound, then sets fixed values at once and starts a tween for each
 * counting one, with one timer for the sound. Tween and timer wait equally long; the first value
 * to arrive stops the ticking and plays the closing sound. The star runs on its own: a clip brings
 * it in, and its end starts the spin.
 */
#include "framework/ui/results/DOVResultsElementsRow.h"

#include "core/time/KESTimers.h"
#include "core/tween/MotionTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "framework/audio/DOVAudioManager.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVResultsElementsRow);

namespace
{

// Times are seconds.
constexpr float CONGRATULATIONS_ANIMATION_DURATION = 0.55f; // counting waits for the screen to come in
constexpr float VALUE_COUNT_UP_DURATION = 1;
constexpr TweenEasing VALUE_COUNT_UP_EASING = TweenEasing::QuadOut;
constexpr float VALUE_COUNT_UP_END_BOUNCE_DURATION = 0.15f;
constexpr TweenEasing VALUE_COUNT_UP_END_BOUNCE_EASING = TweenEasing::QuadOut;
constexpr float VALUE_COUNT_UP_END_BOUNCE_SCALE_AMOUNT = 1.4f;
// Fits twelve times into the one second of counting.
constexpr float SCORE_COUNT_UP_AUDIO_INTERVAL_TIME = 0.08f;

} // namespace

void DOVResultsElementsRow::Configure(const DOVResultsData::DOVResultDataRow& row, bool playScoreAudio)
{
    const DOVAudioHooks& sounds = DOVAudioManager::Sounds();
    // Also clears the timer field, without which CountUp would not start a new sound.
    StopCountUpAudio();
    rowTitle->SetText(row.rowTitle);
    // Takes both clips; if either is missing, the row counts in silence.
    shouldPlayScoreAudio =
        playScoreAudio && sounds.resultsScoreCountUp.clip() && sounds.resultsScoreCountUpDone.clip();
    SetCell(left, row.leftColumnValue);
    SetCell(right, row.rightColumnValue);
}

void DOVResultsElementsRow::SetVisible(bool isVisible)
{
    Object().SetActive(isVisible);
}

// The values.

void DOVResultsElementsRow::SetCell(Cell& cell, const DOVIResultsValue& value)
{
    // Returns before StopAnimating, so an empty value does not interrupt a count that is running
    // in the cell.
    if (!cell.label || std::holds_alternative<std::monostate>(value))
        return;
    StopAnimating(cell);
    // The empty case is gone by now, so std::get below can't throw.
    if (const auto* fixed = std::get_if<DOVResultsStaticValue>(&value))
        cell.label->SetText(fixed->text);
    else
        CountUp(cell, std::get<DOVResultsTweenedValue>(value));
}

void DOVResultsElementsRow::CountUp(Cell& cell, const DOVResultsTweenedValue& value)
{
    Transform& place = cell.label->GetTransform();
    // Takes the current scale as the one to return to, which is why SetCell calls StopAnimating
    // first: a label caught at 1.4 would otherwise swell to 1.96. It is made before the count,
    // whose end starts it.
    cell.bounce = KESScaleTweener::Create(place.LocalScale(),
                                          place.LocalScale() * VALUE_COUNT_UP_END_BOUNCE_SCALE_AMOUNT, place,
                                          {.duration = VALUE_COUNT_UP_END_BOUNCE_DURATION,
                                           .easing = VALUE_COUNT_UP_END_BOUNCE_EASING,
                                           .style = PlayStyle::PingPongOnce});
    // Holding the cell by reference works because both cells are members of the row.
    const Listener<> arrive(*this, [this, &cell] {
        // True only for the first value to arrive, so two counting values give one closing sound,
        // while each does its own bounce.
        if (StopCountUpAudio())
            DOVAudioManager::Sounds().resultsScoreCountUpDone.Play();
        cell.bounce->Start();
    });
    // Replaces the old text now, as the tween waits 0.55 seconds before it counts.
    cell.label->SetText(value.valueFormatter(0));
    cell.countUp = KESNumericLabelTweener::Create(0, value.targetValue, cell.label, value.valueFormatter,
                                                  {.duration = VALUE_COUNT_UP_DURATION,
                                                   .delay = CONGRATULATIONS_ANIMATION_DURATION,
                                                   .easing = VALUE_COUNT_UP_EASING,
                                                   .onComplete = arrive});
    cell.countUp->Start();

    // The second counting cell finds the timer of the first and adds none. The delay is that of
    // the tween, so sound and numbers start together.
    if (shouldPlayScoreAudio && !scoreCountUpAudioTimer)
        scoreCountUpAudioTimer =
            std::make_shared<KESCountdownTimer>(CONGRATULATIONS_ANIMATION_DURATION,
                                                Bind<&DOVResultsElementsRow::BeginCountUpAudio>(*this))
                ->Start();
}

void DOVResultsElementsRow::StopAnimating(Cell& cell)
{
    RemoveAndForget(cell.countUp);
    // Puts back the scale from which the bounce set out, in case it was stopped halfway. Null if
    // the cell has not counted since the last stop.
    if (const auto bouncing = std::exchange(cell.bounce, nullptr)) {
        bouncing->Remove();
        cell.label->GetTransform().SetLocalScale(bouncing->From());
    }
}

void DOVResultsElementsRow::BeginCountUpAudio()
{
    const Listener<> tick(*this, [] { DOVAudioManager::Sounds().resultsScoreCountUp.Play(); });
    // The first tick sounds at once, together with the first change of the number.
    tick();
    // Takes over the field of the finished countdown, so StopCountUpAudio can end either phase.
    scoreCountUpAudioTimer =
        std::make_shared<KESIntervalTimer>(SCORE_COUNT_UP_AUDIO_INTERVAL_TIME, tick)->Start();
}

bool DOVResultsElementsRow::StopCountUpAudio()
{
    // Emptied here so that a second call returns false, on which the end of the count relies.
    const auto timer = std::exchange(scoreCountUpAudioTimer, nullptr);
    if (timer)
        timer->Stop();
    return timer != nullptr;
}

// The star.

void DOVResultsElementsRow::StartStarRotation(float duration)
{
    if (!personalRecordStar)
        return;
    StopStarRotation();
    personalRecordStar->Object().SetActive(true);
    if (leaderboardRanking)
        leaderboardRanking->Object().SetActive(false);
    starRotationTweener = KESEngineAnimationTweener::Create(
        personalRecordStar, nullptr, {.onComplete = {*this, [this, duration] { SpinStar(duration); }}});
    starRotationTweener->Start();
}

void DOVResultsElementsRow::SpinStar(float duration)
{
    // Tested again, because this runs only when the clip has ended and the star may be gone by
    // then.
    if (!personalRecordStar)
        return;
    // A full turn ends as it began, so the loop shows no jump.
    starRotationTweener =
        KESRotationTweener::Create({0, 0, 0}, {0, 0, -360}, personalRecordStar->GetTransform(),
                                   TweenIn::LocalSpace, {.duration = duration, .style = PlayStyle::Loop});
    starRotationTweener->Start();
}

void DOVResultsElementsRow::StopStarRotation()
{
    // Ends the entrance or the spin. A spin stopped halfway jumps to -360 degrees, which looks
    // like 0, so the star is not left tilted.
    RemoveAndForget(starRotationTweener, TweenedValue::JumpsToItsEnd);
}

void DOVResultsElementsRow::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, rowTitle);
    // Named by hand, because the labels are members of the cells and not of the row itself.
    fields("leftColumnValue", left.label);
    fields("rightColumnValue", right.label);
    VORPEX_FIELDS(fields, personalRecordStar, leaderboardRanking);
}

} // namespace vorpex
