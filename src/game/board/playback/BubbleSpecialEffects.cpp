/*
 * Shows an object for the time of a bubble's pop and can push the surrounding bubbles away.
 * Initialize hides the object and must come first; the tweener then shows it when it begins and
 * hides it when it completes. The two coloured effects also search the pop's action group for the
 * bubble that gives them their colour. If they find none, they hand out an empty tweener and stay
 * hidden.
 */
#include "game/board/playback/BubbleSpecialEffects.h"

#include "core/scene/extensions/ParticleSystemExtensions.h"
#include "core/tween/ValueTweeners.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/Bubble.h"
#include "game/board/BoardSurroundings.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubbleBoardView.h"
#include "game/board/BubbleView.h"
#include "game/data/BubbleDefinitions.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/scene/SceneObject.h"

#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(BubbleViewSpecialPopEffect);
VORPEX_COMPONENT(PaintBombEffect);
VORPEX_COMPONENT(SpongeMorphParticleEffect);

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

TweenerPtr BubbleViewSpecialPopEffect::GetEffectTweener(float delay)
{
    // A negative override counts as none, and the common pop duration applies.
    const bool hasOwnDuration = useOverrideDuration && overrideDuration >= 0;
    const float swelling = AnimParams().popSwellDuration;
    // The lead is the part of the swelling that is shown. With 0.1 s of swelling, a 0.3 s pop and
    // no delay, the tween runs from 0.1 to 0.4 without the lead and from 0 to 0.4 with it, so both
    // end together.
    const float lead = showsSwelling ? swelling : 0;
    const float duration = lead + (hasOwnDuration ? overrideDuration : AnimParams().popDuration);
    const Listener<float> push(*this, [this, duration, lead](float part) {
        // Holds the push back until the swelling is over: a lead of 0.1 s in a tween of 0.4 s
        // means from a quarter of the way on.
        if (part * duration >= lead)
            PushBubblesAway();
    });
    const Listener<> hide(*this, [this] { Hide(); });
    const TweenerPtr tweener = KESGenericTweener::Create(
        push, {.duration = duration, .delay = delay + swelling - lead, .onComplete = hide});
    tweener->onTweenBegan += Listener<>(*this, [this] {
        Show();
        // Only x changes. It is set when the tween begins, so the board's place at that moment
        // counts.
        if (wallToWall)
            wallToWall->SetPosition({BoardSurroundings::GameBoardRect().Center().x, wallToWall->Position().y,
                                     wallToWall->Position().z});
    });
    return tweener;
}

void BubbleViewSpecialPopEffect::PushBubblesAway()
{
    // The field itself is spent, so a second tweener of the same effect would not push again.
    const float speed = std::exchange(pushSpeed, 0.0f); // only the first call pushes
    if (speed > 0)
        BubbleBoardView::instance->AddBlastForce(GetTransform().Position().XY(), speed, pushReach);
}

void BubbleViewSpecialPopEffect::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, useOverrideDuration, overrideDuration, showsSwelling, pushSpeed, pushReach,
                  wallToWall);
}

static Color ColorOf(const BubbleBasic& bubble)
{
    return BubbleGameLogic::instance->GetBubbleDefinitions().GetColorForIndex(bubble.colorIndex);
}

void PaintBombEffect::Initialize(const Origin& origin)
{
    BubbleViewSpecialPopEffect::Initialize(origin);
    // Without an origin the trigger stays invalid, and GetEffectTweener shows nothing.
    if (!origin.bubbleView || !origin.group)
        return;
    const Bubble& model = *origin.bubbleView->BubbleModel();
    const auto trigger = origin.group->actionList.FindFirstOfType<BoardActionBubbleTrigger>(
        [&model](const BoardActionBubbleTrigger& candidate) {
            return candidate.bubbleTriggered->Equals(model);
        });
    // Stays null if no action triggered this bubble, if the action names no cause, or if the cause
    // has no basic form to take a colour from.
    const BubbleBasic* cause =
        trigger && trigger->bubbleTriggeredBy ? trigger->bubbleTriggeredBy->AsBasic() : nullptr;
    if (!cause)
        return;
    // Set before the check for the particle system, because a bomb without a splat still plays its
    // burst.
    isValidTrigger = true;
    if (!splatParticleSystem)
        return;
    const auto material = splatParticleSystem->material ? splatParticleSystem->material : Material::Default();
    // The colour goes into a copy, so that other users of the same material keep theirs.
    splatParticleSystem->material = material->Copy();
    splatParticleSystem->material->Set(shaderColorPropertyName, ColorOf(*cause));
}

TweenerPtr PaintBombEffect::GetEffectTweener(float delay)
{
    // Callers get a tweener in either case; the empty one never calls Show.
    return isValidTrigger ? BubbleViewSpecialPopEffect::GetEffectTweener(delay)
                          : KESGenericTweener::CreateDelay(0);
}

void PaintBombEffect::Describe(FieldVisitor& fields)
{
    BubbleViewSpecialPopEffect::Describe(fields);
    VORPEX_FIELDS(fields, splatParticleSystem, shaderColorPropertyName);
}

void SpongeMorphParticleEffect::Initialize(const Origin& origin)
{
    BubbleViewSpecialPopEffect::Initialize(origin);
    if (!origin.bubbleView || !origin.group)
        return;
    // The morph is found by its cell, not by comparing bubbles as the paint bomb does.
    const RowCol cell = origin.bubbleView->BubbleModel()->position;
    const auto morph = origin.group->actionList.FindFirstOfType<BoardActionBubbleMorph>(
        [cell](const BoardActionBubbleMorph& candidate) { return candidate.bubbleBefore->position == cell; });
    // The colour comes from the bubble as it is after the morph.
    const BubbleBasic* soaked = morph ? morph->bubbleAfter->AsBasic() : nullptr;
    if (!soaked)
        return;
    isValidTrigger = true;
    if (effectParticleSystem)
        ParticleSystemExtensions::SetColorOverLifeTime(*effectParticleSystem, ColorOf(*soaked));
}

TweenerPtr SpongeMorphParticleEffect::GetEffectTweener(float delay)
{
    return isValidTrigger ? BubbleViewSpecialPopEffect::GetEffectTweener(delay)
                          : KESGenericTweener::CreateDelay(0);
}

void SpongeMorphParticleEffect::Describe(FieldVisitor& fields)
{
    BubbleViewSpecialPopEffect::Describe(fields);
    VORPEX_FIELDS(fields, effectParticleSystem);
}

} // namespace vorpex
