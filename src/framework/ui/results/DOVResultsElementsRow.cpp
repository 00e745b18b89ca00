#include "framework/ui/results/DOVResultsElementsRow.h"

#include "core/time/KESTimers.h"
#include "core/tween/MotionTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "framework/audio/DOVAudioManager.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{
namespace
{
VORPEX_COMPONENT(DOVResultsElementsRow);

// Times are seconds.
constexpr float CONGRATULATIONS_ANIMATION_DURATION = 0.55f; // counting waits for the screen to come in
constexpr float VALUE_COUNT_UP_DURATION = 1;
constexpr TweenEasing VALUE_COUNT_UP_EASING = TweenEasing::QuadOut;
constexpr float VALUE_COUNT_UP_END_BOUNCE_DURATION = 0.15f;
constexpr TweenEasing VALUE_COUNT_UP_END_BOUNCE_EASING = TweenEasing::QuadOut;
constexpr float VALUE_COUNT_UP_END_BOUNCE_SCALE_AMOUNT = 1.4f;
constexpr float SCORE_COUNT_UP_AUDIO_INTERVAL_TIME = 0.08f;
} // namespace

void DOVResultsElementsRow::Configure(const DOVResultsData::DOVResultDataRow& argRow, bool argPlayScoreAudio)
{
    const DOVAudioHooks& sounds = DOVAudioManager::Sounds();
    StopCountUpAudio();
    rowTitle->SetText(argRow.rowTitle);
    shouldPlayScoreAudio =
        argPlayScoreAudio && sounds.resultsScoreCountUp.clip() && sounds.resultsScoreCountUpDone.clip();
    SetCell(left, argRow.leftColumnValue);
    SetCell(right, argRow.rightColumnValue);
}

void DOVResultsElementsRow::SetVisible(bool argIsVisible)
{
    Object().SetActive(argIsVisible);
}

// The values.

void DOVResultsElementsRow::SetCell(Cell& argCell, const DOVIResultsValue& argValue)
{
    if (!argCell.label || std::holds_alternative<std::monostate>(argValue))
        return;
    StopAnimating(argCell);
    if (const auto* fixed = std::get_if<DOVResultsStaticValue>(&argValue))
        argCell.label->SetText(fixed->text);
    else
        CountUp(argCell, std::get<DOVResultsTweenedValue>(argValue));
}

void DOVResultsElementsRow::CountUp(Cell& argCell, const DOVResultsTweenedValue& argValue)
{
    Transform& place = argCell.label->GetTransform();
    argCell.bounce = KESScaleTweener::Create(
        place.LocalScale(), place.LocalScale() * VALUE_COUNT_UP_END_BOUNCE_SCALE_AMOUNT, place,
        {.duration = VALUE_COUNT_UP_END_BOUNCE_DURATION,
         .easing = VALUE_COUNT_UP_END_BOUNCE_EASING,
         .style = PlayStyle::PingPongOnce});
    const Listener<> arrive(*this, [this, &argCell] {
        if (StopCountUpAudio())
            DOVAudioManager::Sounds().resultsScoreCountUpDone.Play();
        argCell.bounce->Start();
    });
    argCell.label->SetText(argValue.valueFormatter(0));
    argCell.countUp =
        KESNumericLabelTweener::Create(0, argValue.targetValue, argCell.label, argValue.valueFormatter,
                                       {.duration = VALUE_COUNT_UP_DURATION,
                                        .delay = CONGRATULATIONS_ANIMATION_DURATION,
                                        .easing = VALUE_COUNT_UP_EASING,
                                        .onComplete = arrive});
    argCell.countUp->Start();

    if (shouldPlayScoreAudio && !scoreCountUpAudioTimer)
        scoreCountUpAudioTimer =
            std::make_shared<KESCountdownTimer>(CONGRATULATIONS_ANIMATION_DURATION,
                                                Bind<&DOVResultsElementsRow::BeginCountUpAudio>(*this))
                ->Start();
}

void DOVResultsElementsRow::StopAnimating(Cell& argCell)
{
    RemoveAndForget(argCell.countUp);
    if (const auto bouncing = std::exchange(argCell.bounce, nullptr)) {
        bouncing->Remove(false, false);
        argCell.label->GetTransform().SetLocalScale(bouncing->From());
    }
}

void DOVResultsElementsRow::BeginCountUpAudio()
{
    const Listener<> tick(*this, [] { DOVAudioManager::Sounds().resultsScoreCountUp.Play(); });
    tick();
    scoreCountUpAudioTimer =
        std::make_shared<KESIntervalTimer>(SCORE_COUNT_UP_AUDIO_INTERVAL_TIME, tick)->Start();
}

bool DOVResultsElementsRow::StopCountUpAudio()
{
    const auto timer = std::exchange(scoreCountUpAudioTimer, nullptr);
    if (timer)
        timer->Stop();
    return timer != nullptr;
}

// The star.

void DOVResultsElementsRow::StartStarRotation(float argDuration)
{
    if (!personalRecordStar)
        return;
    StopStarRotation();
    personalRecordStar->Object().SetActive(true);
    if (leaderboardRanking)
        leaderboardRanking->Object().SetActive(false);
    starRotationTweener = KESEngineAnimationTweener::Create(
        personalRecordStar, nullptr, {.onComplete = {*this, [this, argDuration] { SpinStar(argDuration); }}});
    starRotationTweener->Start();
}

void DOVResultsElementsRow::SpinStar(float argDuration)
{
    if (!personalRecordStar)
        return;
    starRotationTweener =
        KESRotationTweener::Create({0, 0, 0}, {0, 0, -360}, personalRecordStar->GetTransform(),
                                   TweenIn::LocalSpace, {.duration = argDuration, .style = PlayStyle::Loop});
    starRotationTweener->Start();
}

void DOVResultsElementsRow::StopStarRotation()
{
    RemoveAndForget(starRotationTweener, TweenedValue::JumpsToItsEnd);
}

void DOVResultsElementsRow::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, rowTitle);
    fields("leftColumnValue", left.label);
    fields("rightColumnValue", right.label);
    VORPEX_FIELDS(fields, personalRecordStar, leaderboardRanking);
}

} // namespace vorpex
