/*
 * Shows the points for a bubble as a pooled text that rises, swells once and fades.
 * GetScoreTextTween fetches the effect at once but leaves it inactive. ShowAt fills and places it
 * when the rise begins, and the cleanup of the sequence returns it to the pool. Two tweeners share
 * the text: one drives height and alpha, the other the scale.
 */
#include "game/board/BubbleScoreTextEffect.h"

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubbleView.h"
#include "game/data/BubbleDefinitions.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/scene/Describe.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleScoreTextEffect);

const Template* BubbleScoreTextEffect::GetEffectPrefab()
{
    return BubbleAnimationParameters::Current().scoreTextEffectPrefab.get();
}

TweenerPtr BubbleScoreTextEffect::GetScoreTextTween(BubbleView& originBubbleView, int numPoints, float delay)
{
    BubbleScoreTextEffect* effect = FetchEffectInstance();
    if (!effect)
        return nullptr;
    const BubbleAnimationParameters& parameters = BubbleAnimationParameters::Current();
    const auto sequence = std::make_shared<KESTweenSequencer>();
    const TweenerPtr rise = KESGenericTweener::Create(
        Listener<float>(*effect, [effect](float factor) { effect->Rise(factor); }),
        {.duration = parameters.scoreTextDuration, .easing = parameters.scoreTextMoveTweenEasing});
    // Placed when the rise begins and not when it is planned, so it appears where the bubble is by
    // then. If the bubble is gone, the text stays hidden.
    rise->onTweenBegan += Listener<>(*effect, [effect, origin = Ref(originBubbleView), numPoints] {
        if (origin)
            effect->ShowAt(*origin, numPoints);
    });
    sequence->AddTweener(rise);
    // Half the duration, since the tween runs there and back: 0.4 seconds are 0.2 of swelling and
    // 0.2 of shrinking.
    sequence->AddTweener(KESGenericTweener::Create(
        Listener<float>(*effect,
                        [effect, scale = parameters.scoreTextPulseScaleFactor](float factor) {
                            effect->scoreText->GetTransform().SetLocalScale(Lerp(1.0f, scale, factor));
                        }),
        {.duration = parameters.scoreTextPulseDuration / 2,
         .delay = parameters.scoreTextPulseStartDelay,
         .style = PlayStyle::PingPongOnce}));
    // Tied to the cleanup, whatever its two flags say, so that a cancelled text goes back too.
    sequence->onSequenceCleanup +=
        Listener<bool, bool>(*effect, [effect](bool, bool) { effect->ReturnToPool(); });
    return std::make_shared<KESSequenceTweener>(sequence, delay);
}

void BubbleScoreTextEffect::ShowAt(BubbleView& origin, int points)
{
    // Beside the bubble and not below it, so the text doesn't share the bubble's wobble or its
    // end.
    Object().SetParent(origin.Object().Parent());
    GetTransform().SetPosition(origin.BubbleRoot().Position());
    // Without a model the text keeps the material it has.
    if (const BubblePtr& bubble = origin.BubbleModel())
        scoreText->SetTextMaterial(
            BubbleGameLogic::instance->GetBubbleDefinitions().GetMaterialForScoreText(*bubble));
    scoreText->SetText(std::to_string(points));
    scoreText->GetTransform().SetLocalScale(1); // a cancelled text may have been swelling
    // Clears the height and alpha of the last use before the text becomes visible.
    Rise(0);
    Object().SetActive(true);
}

void BubbleScoreTextEffect::Rise(float factor)
{
    constexpr float SCORE_TEXT_Z_OFFSET = -5;
    const float height = factor * BubbleAnimationParameters::Current().scoreTextMoveDistance;
    scoreText->GetTransform().SetLocalPosition({0, height, SCORE_TEXT_Z_OFFSET});
    // At a factor of 0.25 alpha is 0.75. The clamp is for easings that overshoot.
    scoreText->color = Color::White().WithAlpha(Clamp01(1 - factor));
}

void BubbleScoreTextEffect::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, scoreText);
}

} // namespace vorpex
