#include "game/board/playback/BubbleSpecialEffects.h"

#include "core/foundation/ParticleSystemExtensions.h"
#include "core/tween/KESTweenSequencer.h"
#include "core/tween/TransformTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "engine/BoardActions.h"
#include "engine/Bubble.h"
#include "engine/BubbleChainPath.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/board/BoardSurroundings.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubbleBoardView.h"
#include "game/board/BubbleDefinitions.h"
#include "game/board/BubbleView.h"
#include "game/board/playback/PhaseGridTriggerPropagation.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>
#include <cmath>

namespace vorpex
{

const RegisterComponent<BubbleViewSpecialPopEffect> popEffect("BubbleViewSpecialPopEffect");
const RegisterComponent<PaintBombEffect> paintBombEffect("PaintBombEffect");
const RegisterComponent<SpongeMorphParticleEffect> spongeEffect("SpongeMorphParticleEffect");
const RegisterComponent<FireflyEffect> fireflyEffect("FireflyEffect");
const RegisterComponent<LightningPathEffect> lightningEffect("LightningPathEffect");

void BubbleViewSpecialEffectBase::Initialize(const Origin&)
{
    Hide();
}

void BubbleViewSpecialEffectBase::Show()
{
    Object().SetActive(true);
}

void BubbleViewSpecialEffectBase::Hide()
{
    Object().SetActive(false);
}

const BubbleAnimationParameters& BubbleViewSpecialEffectBase::AnimParams()
{
    return BubbleAnimationParameters::Current();
}

// Bursts.

TweenerPtr BubbleViewSpecialPopEffect::GetEffectTweener(float argDelay)
{
    const bool hasOwnDuration = useOverrideDuration && overrideDuration >= 0;
    const TweenerPtr tweener =
        KESGenericTweener::Create(Listener<float>(),
                                  {.duration = hasOwnDuration ? overrideDuration : AnimParams().popDuration,
                                   .delay = argDelay + AnimParams().popSwellDuration,
                                   .onComplete = Listener<>(*this, [this] { Hide(); })});
    tweener->onTweenBegan += Listener<>(*this, [this] { Show(); });
    return tweener;
}

void BubbleViewSpecialPopEffect::Describe(FieldVisitor& fields)
{
    fields("useOverrideDuration", useOverrideDuration);
    fields("overrideDuration", overrideDuration);
}

static Color ColorOf(const BubbleBasic& bubble)
{
    return BubbleGameLogic::instance->GetBubbleDefinitions().GetColorForIndex(bubble.colorIndex);
}

void PaintBombEffect::Initialize(const Origin& argOrigin)
{
    BubbleViewSpecialPopEffect::Initialize(argOrigin);
    if (!argOrigin.bubbleView || !argOrigin.group)
        return;
    const Bubble& model = *argOrigin.bubbleView->BubbleModel();
    const auto trigger = argOrigin.group->actionList.FindFirstOfType<BoardActionBubbleTrigger>(
        [&model](const BoardActionBubbleTrigger& candidate) { return candidate.bubbleTriggered->Equals(model); });
    const BubbleBasic* cause =
        trigger && trigger->bubbleTriggeredBy ? trigger->bubbleTriggeredBy->AsBasic() : nullptr;
    if (!cause)
        return;
    isValidTrigger = true;
    if (!splatParticleSystem)
        return;
    const auto material = splatParticleSystem->material ? splatParticleSystem->material : Material::Default();
    splatParticleSystem->material = material->Copy();
    splatParticleSystem->material->Set(shaderColorPropertyName, ColorOf(*cause));
}

TweenerPtr PaintBombEffect::GetEffectTweener(float argDelay)
{
    return isValidTrigger ? BubbleViewSpecialPopEffect::GetEffectTweener(argDelay)
                          : KESGenericTweener::CreateDelay(0);
}

void PaintBombEffect::Describe(FieldVisitor& fields)
{
    BubbleViewSpecialPopEffect::Describe(fields);
    fields("splatParticleSystem", splatParticleSystem);
    fields("shaderColorPropertyName", shaderColorPropertyName);
}

void SpongeMorphParticleEffect::Initialize(const Origin& argOrigin)
{
    BubbleViewSpecialPopEffect::Initialize(argOrigin);
    if (!argOrigin.bubbleView || !argOrigin.group)
        return;
    const RowCol cell = argOrigin.bubbleView->BubbleModel()->position;
    const auto morph = argOrigin.group->actionList.FindFirstOfType<BoardActionBubbleMorph>(
        [cell](const BoardActionBubbleMorph& candidate) { return candidate.bubbleBefore->position == cell; });
    const BubbleBasic* soaked = morph ? morph->bubbleAfter->AsBasic() : nullptr;
    if (!soaked)
        return;
    isValidTrigger = true;
    if (effectParticleSystem)
        ParticleSystemExtensions::SetColorOverLifeTime(*effectParticleSystem, ColorOf(*soaked));
}

TweenerPtr SpongeMorphParticleEffect::GetEffectTweener(float argDelay)
{
    return isValidTrigger ? BubbleViewSpecialPopEffect::GetEffectTweener(argDelay)
                          : KESGenericTweener::CreateDelay(0);
}

void SpongeMorphParticleEffect::Describe(FieldVisitor& fields)
{
    BubbleViewSpecialPopEffect::Describe(fields);
    fields("effectParticleSystem", effectParticleSystem);
}

// Fireflies.

void FireflyEffect::Initialize(const Origin& argOrigin)
{
    BubbleViewSpecialEffectBase::Initialize(argOrigin);
    if (!argOrigin.processor || !argOrigin.grid || !argOrigin.group || !argOrigin.bubbleView)
        return;
    const Vector3 place = GetTransform().Position();
    GetTransform().SetPosition({place.x, place.y, FIREFLY_Z_OFFSET});

    const auto ownExecution = argOrigin.group->actionList.FindFirstOfType<BoardActionBubbleExecuteAfterDrops>();
    const float flightSeconds = AnimParams().fireflyExecuteMoveDuration;
    float longestWait = 0;
    bool isLater = false; // behind the phase in which its bubble popped
    for (const PhaseGridPtr& phase : argOrigin.processor->actionPhaseGrids) {
        const bool isOwnPhase = phase.get() == argOrigin.grid;
        if (phase->kind == BoardActionPhaseGrid::Kind::TriggerPropagation) {
            const auto& cycle = static_cast<const PhaseGridTriggerPropagation&>(*phase);
            if (cycle.instigatingAction && cycle.instigatingAction->kind == BoardActionKind::ExecuteAfterDrops) {
                const float wait =
                    std::max(cycle.phaseStartTimeOffset - argOrigin.grid->phaseStartTimeOffset -
                                 argOrigin.group->actionTime - flightSeconds,
                             0.0f);
                longestWait = std::max(longestWait, wait);
                if (ownExecution && isLater && cycle.instigatingAction == ownExecution &&
                    cycle.propagationOrigin != RowCol::INVALID) {
                    const Vector3 target =
                        BubbleBoardView::GetWorldPositionForGridCoordinates(cycle.propagationOrigin);
                    executionMoveDelay = wait;
                    targetPosition = {target.x, target.y, FIREFLY_Z_OFFSET};
                    hasTarget = true;
                    return;
                }
                ++fireflySequenceIndex;
            }
        }
        isLater |= isOwnPhase;
    }
    // Nothing to fly to: it leaves when all others have arrived.
    executionMoveDelay = longestWait + flightSeconds;
}

static void PlaySoundOf(int sequenceIndex, KESAudioHookArray& sounds)
{
    if (!sounds.hooks.empty())
        sounds[std::min<std::size_t>(sequenceIndex, sounds.hooks.size() - 1)].Play();
}

void FireflyEffect::TakeOff()
{
    if (formerParent)
        Object().SetParent(formerParent.Get());
    const Vector3 start = GetTransform().Position();
    Vector3 control = (start + targetPosition) / 2;
    constexpr float LEVEL = 0.0001f;
    if (std::abs(start.x - targetPosition.x) > LEVEL && std::abs(start.y - targetPosition.y) > LEVEL) {
        const Vector3 corner = targetPosition.y < start.y ? Vector3(start.x, targetPosition.y, targetPosition.z)
                                                          : Vector3(targetPosition.x, start.y, start.z);
        control = LerpUnclamped(control, corner, AnimParams().fireflyMoveCurvatureFactor);
    }
    way.emplace(start, control, targetPosition);
    PlaySoundOf(fireflySequenceIndex, BubbleAudioHooks::instance().fireflyStartMoveSounds);
}

TweenerPtr FireflyEffect::GetEffectTweener(float argDelay)
{
    // It waits beside the camera, which may follow the board meanwhile.
    formerParent = Object().Parent();
    Object().SetParent(&BoardSurroundings::CameraBoundBubbleContainer().Object());

    const BubbleAnimationParameters& parameters = AnimParams();
    const TweenerPtr flight = KESGenericTweener::Create(Listener<float>(*this,
                                                                        [this](float factor) {
                                                                            if (way)
                                                                                GetTransform().SetPosition(
                                                                                    (*way)[factor]);
                                                                        }),
                                                        {.duration = parameters.fireflyExecuteMoveDuration,
                                                         .delay = executionMoveDelay,
                                                         .easing = parameters.fireflyExecuteMoveTweenEasing});
    flight->onTweenBegan += Listener<>(*this, [this] { TakeOff(); });
    const float grown = parameters.fireflyMoveScaleFactor;
    const auto sequence = std::make_shared<KESTweenSequencer>();
    sequence->AddTweener(flight);
    sequence->AddTweener(KESScaleTweener::GetPooledTween({1, 1, 1}, {grown, grown, grown}, Ref(GetTransform()),
                                                         {.duration = parameters.fireflyExecuteMoveDuration / 2,
                                                          .delay = executionMoveDelay,
                                                          .style = PlayStyle::PingPongOnce}));

    const auto whole = std::make_shared<KESSequenceTweener>(sequence, argDelay);
    whole->onTweenBegan += Listener<>(*this, [this] {
        Show();
        PlaySoundOf(fireflySequenceIndex, BubbleAudioHooks::instance().fireflyAppearSounds);
    });
    whole->onTweenCompleted += Listener<>(*this, [this] {
        Hide();
        if (hasTarget)
            PlaySoundOf(fireflySequenceIndex, BubbleAudioHooks::instance().fireflyLandSounds);
    });
    return whole;
}

// Lightning.

struct LightningPathEffect::Bolt {
    Ref<LineRenderer> line;
    std::shared_ptr<BubbleChainPath> chainPath;
    std::vector<Vector2> points;   // world
    std::vector<float> distances;  // of each point from the first
    std::size_t reachedPoints = 1; // which the tip has passed

    float TotalLength() const { return distances.back(); }
    /// The tip's place; notes how many points lie behind it.
    Vector2 Advance(float part)
    {
        const float distance = Clamp01(part) * TotalLength();
        while (reachedPoints + 1 < points.size() && distances[reachedPoints] <= distance)
            ++reachedPoints;
        if (points.size() < 2 || reachedPoints >= points.size())
            return points.back();
        const float segment = distances[reachedPoints] - distances[reachedPoints - 1];
        return segment <= 0 ? points[reachedPoints]
                            : Lerp(points[reachedPoints - 1], points[reachedPoints],
                                   (distance - distances[reachedPoints - 1]) / segment);
    }
};

void LightningPathEffect::Initialize(const Origin& argOrigin)
{
    BubbleViewSpecialEffectBase::Initialize(argOrigin);
    if (!argOrigin.bubbleView || !argOrigin.group || !templateLineRenderer)
        return;
    const Bubble& model = *argOrigin.bubbleView->BubbleModel();
    const auto lightning = argOrigin.group->actionList.FindFirstOfType<BoardActionBubbleChainPath>(
        [&model](const BoardActionBubbleChainPath& candidate) { return candidate.originBubble->Equals(model); });
    if (!lightning)
        return;
    for (const std::shared_ptr<BubbleChainPath>& chainPath : lightning->chainPaths) {
        if (chainPath->Count() == 0)
            continue;
        const auto bolt = std::make_shared<Bolt>();
        bolt->chainPath = chainPath;
        for (const RowCol cell : *chainPath)
            bolt->points.push_back(BubbleBoardView::GetWorldPositionForGridCoordinates(cell).XY());
        if (bolt->points.size() > 1) {
            constexpr float BEYOND_THE_LAST_BUBBLE = 0.4f;
            const Vector2 last = bolt->points.back() - bolt->points[bolt->points.size() - 2];
            bolt->points.back() += last.Normalized() * BEYOND_THE_LAST_BUBBLE;
        }
        bolt->distances.push_back(0);
        for (std::size_t i = 1; i < bolt->points.size(); ++i)
            bolt->distances.push_back(bolt->distances.back() + Distance(bolt->points[i - 1], bolt->points[i]));

        SceneObject& object = templateLineRenderer->Object().Clone(templateLineRenderer->Object().Parent());
        object.SetActive(false);
        bolt->line = object.GetComponent<LineRenderer>();
        bolt->line->useWorldSpace = true;
        if (!bolts.empty())
            bolt->line->numCapVertices = branchNumEndCapVertices;
        bolts.push_back(bolt);
    }
}

TweenerPtr LightningPathEffect::GetEffectTweener(float argDelay)
{
    const BubbleAnimationParameters& parameters = AnimParams();
    const auto sequence = std::make_shared<KESTweenSequencer>();
    int longest = 0;
    for (const auto& bolt : bolts)
        longest = std::max(longest, bolt->chainPath->Count());
    const float allDrawn = parameters.lightningTravelRate * static_cast<float>(longest);
    for (const auto& bolt : bolts) {
        sequence->AddTweener(GetLightningPathTween(bolt, parameters.lightningTravelRate));
        sequence->AddTweener(GetLightningFadeOutTween(bolt, parameters.lightningFadeOutDuration,
                                                      allDrawn + argDelay + parameters.lightningFadeDelay));
    }
    const auto whole = std::make_shared<KESSequenceTweener>(sequence, argDelay);
    whole->onTweenBegan += Listener<>(*this, [this] { Show(); });
    whole->onTweenCompleted += Listener<>(*this, [this] { Hide(); });
    return whole;
}

TweenerPtr LightningPathEffect::GetLightningPathTween(const std::shared_ptr<Bolt>& argBolt,
                                                      float argSecondsPerCell) const
{
    constexpr std::size_t TAPER_KEY = 1;
    constexpr std::size_t TIP_KEY = 2;
    LineRenderer& line = *argBolt->line;
    line.widthCurve.keys.resize(std::max(line.widthCurve.keys.size(), TIP_KEY + 1), {0, 1});
    line.widthCurve.keys[TIP_KEY].time = 1;
    line.widthCurve.keys[TIP_KEY].value = taperWidthFactor;
    line.positions = {argBolt->points.front(), argBolt->points.front()};

    const TweenerPtr tweener = KESGenericTweener::Create(
        Listener<float>(line,
                        [bolt = argBolt, taper = taperLength](float factor) {
                            LineRenderer& drawn = *bolt->line;
                            const Vector2 tip = bolt->Advance(factor);
                            drawn.positions.assign(bolt->points.begin(),
                                                   bolt->points.begin() +
                                                       std::min(bolt->reachedPoints, bolt->points.size()));
                            drawn.positions.push_back(tip);
                            if (drawn.Object().ChildCount() > 0)
                                drawn.Object().Child(0).GetTransform().SetPosition(tip);
                            // Full width except for a taper of fixed length behind the tip.
                            const float length = bolt->TotalLength() * factor;
                            Curve::Key& key = drawn.widthCurve.keys[TAPER_KEY];
                            key.time = taper >= length ? 0.01f : 1 - taper / length;
                            key.value = 1;
                        }),
        {.duration = static_cast<float>(argBolt->chainPath->Count()) * argSecondsPerCell,
         .delay = static_cast<float>(argBolt->chainPath->GetStartChainIndex()) * argSecondsPerCell});
    tweener->onTweenBegan += Listener<>(line, [&line] { line.Object().SetActive(true); });
    return tweener;
}

TweenerPtr LightningPathEffect::GetLightningFadeOutTween(const std::shared_ptr<Bolt>& argBolt, float argDuration,
                                                         float argDelay) const
{
    LineRenderer& line = *argBolt->line;
    return KESGenericTweener::Create(
        Listener<float>(line,
                        [&line, alpha = line.color.a](float factor) { line.color.a = alpha * (1 - Clamp01(factor)); }),
        {.duration = argDuration, .delay = argDelay});
}

void LightningPathEffect::Describe(FieldVisitor& fields)
{
    fields("templateLineRenderer", templateLineRenderer);
    fields("taperLength", taperLength);
    fields("taperWidthFactor", taperWidthFactor);
    fields("branchNumEndCapVertices", branchNumEndCapVertices);
}

} // namespace vorpex
