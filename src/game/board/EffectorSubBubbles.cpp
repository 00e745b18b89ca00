/*
 * Shows a bubble's effector as an overlay, either chains of armour or a cage, and animates what
 * board actions do to it. State reaches an overlay by two paths: SyncWithEffectorData shows it at
 * once, while GetEffectorBoardActionTweener returns a tween whose callbacks play the change at its
 * turn in the move. An action without an animation of its own still yields a tween, so the
 * caller's onComplete has something to hang on. The two chains share one burst particle system,
 * which leaves the overlay during a drop and has to be put back on reset or destroyed by hand.
 */
#include "game/board/EffectorSubBubbles.h"

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "engine/actions/BoardActions.h"
#include "engine/level/BubbleBoard.h"
#include "game/audio/BubbleAudioManager.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubbleBoardView.h"
#include "game/board/BubbleView.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

VORPEX_COMPONENT(EffectorSubBubbleArmor);
VORPEX_COMPONENT(EffectorSubBubbleBoolean);

namespace
{

// The base can be used as a component by itself, for effectors that need no reaction to actions.
// Its registered name lacks the "Base" of the class name.
const RegisterComponent<EffectorSubBubbleBase> plainEffectorRegistration("EffectorSubBubble");

} // namespace

void EffectorSubBubbleBase::Initialize(BubbleView* owner)
{
    SubBubbleViewBase::Initialize(owner);
    // This call is virtual, so a derived overlay already takes on its state here, after the base
    // has recorded the default alphas.
    SyncWithEffectorData(TopEffector().get());
}

BubbleEffectorPtr EffectorSubBubbleBase::TopEffector() const
{
    // Without an owner, a model or an effector the result is null, which callers pass on to
    // SyncWithEffectorData as "change nothing".
    const BubblePtr bubble = ownerBubbleView ? ownerBubbleView->BubbleModel() : nullptr;
    return bubble ? bubble->GetTopEffector() : nullptr;
}

TweenerPtr EffectorSubBubbleBase::GetEffectorBoardActionTweener(const BoardActionPtr&, float delay,
                                                                Listener<> onComplete)
{
    return KESGenericTweener::CreateDelay(delay, std::move(onComplete));
}

// Armour.

EffectorSubBubbleArmor::Chain* EffectorSubBubbleArmor::ChainOf(const BubbleEffector& effector)
{
    // The result points at a member, so callers can tell the chains apart by comparing addresses.
    if (effector.GetEffectorType() == BubbleType::ObstacleArmor)
        return &rightChain;
    return effector.GetEffectorType() == BubbleType::ObstacleHeavyArmor ? &leftChain : nullptr;
}

void EffectorSubBubbleArmor::SyncWithEffectorData(const BubbleEffector* effector)
{
    // The right chain is shown for both kinds of armour and the left one for heavy armour alone.
    // Plain armour gives right on, left off; heavy armour gives both on. With no armour the method
    // returns early and leaves the chains as they are, so a chain that is still fading isn't
    // touched.
    const Chain* outer = effector ? ChainOf(*effector) : nullptr;
    if (!outer)
        return;
    rightChain.animation->Object().SetActive(true);
    leftChain.animation->Object().SetActive(outer == &leftChain);
}

void EffectorSubBubbleArmor::OnBubbleReset()
{
    SubBubbleViewBase::OnBubbleReset();
    // Puts both chains back into their resting pose, since BreakChain may have left one of them in
    // the "Break" clip.
    for (const Chain* chain : {&leftChain, &rightChain})
        chain->animation->SampleAt(0, "Idle");
    chainBreakParticleSystem->Stop(ParticleSystem::Living::Clear);
    // The exchange reads the stored place and empties it in one step. That marks the burst as
    // attached again, so the next drop can detach it once more.
    if (const auto place = std::exchange(detachedBurstPlace, std::nullopt)) {
        chainBreakParticleSystem->Object().SetParent(&Object());
        chainBreakParticleSystem->GetTransform().SetLocalPosition(*place);
    }
    // Brings the recorded alphas back after a fade of the whole overlay.
    SetAlpha(1);
    rightChainShineParticleSystem->Play();
}

void EffectorSubBubbleArmor::OnDropStarted()
{
    EffectorSubBubbleBase::OnDropStarted();
    // A second call must not get further: the burst has no parent by then, so its local position
    // would no longer be the place within the overlay that OnBubbleReset needs.
    if (detachedBurstPlace)
        return;
    detachedBurstPlace = chainBreakParticleSystem->GetTransform().LocalPosition();
    chainBreakParticleSystem->Object().SetParent(nullptr);
}

void EffectorSubBubbleArmor::OnDestroyed()
{
    // A detached burst is no child of the overlay and wouldn't go with it, so it is destroyed
    // here. While attached it needs no such care.
    if (detachedBurstPlace && chainBreakParticleSystem)
        chainBreakParticleSystem->Object().Destroy();
}

TweenerPtr EffectorSubBubbleArmor::GetEffectorBoardActionTweener(const BoardActionPtr& action, float delay,
                                                                 Listener<> onComplete)
{
    // Handles the removal of an armour effector itself and leaves the rest to the plain delay of
    // the base, including the removal of an effector that has no chain.
    if (action->kind == BoardActionKind::EffectorRemove) {
        // One shot may break both chains: the effector tells which one it is.
        const auto& removal = static_cast<const BoardActionBubbleEffectorRemove&>(*action);
        if (Chain* chain = ChainOf(*removal.effector)) {
            const TweenerPtr chainBreak = GetChainBreakTween(*chain, delay);
            chainBreak->onTweenCompleted += Bind<&EffectorSubBubbleArmor::OnChainBroken>(*this);
            chainBreak->onTweenCompleted += onComplete;
            return chainBreak;
        }
    }
    // The armour that a heavy one leaves shows when the heavy one is gone.
    if (action->kind == BoardActionKind::EffectorSpread)
        delay += chainBreakDuration + fadeOutDuration;
    return EffectorSubBubbleBase::GetEffectorBoardActionTweener(action, delay, std::move(onComplete));
}

/// The turn waits for one pop's time, while the broken chain fades beside it.
TweenerPtr EffectorSubBubbleArmor::GetChainBreakTween(Chain& chain, float delay)
{
    const auto sequence = std::make_shared<KESTweenSequencer>();
    // This tweener has no listener and moves nothing; it only gives the sequence its length.
    sequence->AddTweener(KESGenericTweener::Create(
        Listener<float>(), {.duration = BubbleAnimationParameters::Current().popDuration}));
    // The chain breaks when the sequence starts, not when it is built, so the delay also holds
    // back the clip and the burst. Capturing the chain by reference works because it is a member
    // of this overlay.
    sequence->onSequenceStarted += Listener<>(*this, [this, &chain] { BreakChain(chain); });
    // The fade runs outside the sequence and would go on after a cancel, so it has to be removed
    // separately. A normal end leaves it running.
    sequence->onSequenceCleanup += Listener<bool, bool>(*this, [this](bool isCancelled, bool) {
        if (isCancelled && fadeOutTweener)
            fadeOutTweener->Remove();
    });
    return std::make_shared<KESSequenceTweener>(sequence, delay);
}

void EffectorSubBubbleArmor::BreakChain(Chain& chain)
{
    chain.animation->Play("Break");
    chainBreakParticleSystem->Play();
    // When the left chain breaks, the right one is still there and keeps its shine.
    if (&chain == &rightChain)
        rightChainShineParticleSystem->Stop();

    // The fade scales the alphas found at this moment, so renderers that were partly transparent
    // don't jump to full. One that starts at 0.8 has 0.75 * 0.8 = 0.6 at factor 0.25.
    std::vector<float> alphas;
    for (const Ref<SpriteRenderer>& renderer : chain.renderers)
        alphas.push_back(renderer->color.a);
    // With the default durations the chain stays visible for 1 second while its clip plays, fades
    // for 0.5 and is then switched off as a whole.
    fadeOutTweener = KESGenericTweener::Create(
        Listener<float>(*this,
                        [&chain, alphas](float factor) {
                            for (std::size_t i = 0; i < alphas.size(); ++i)
                                chain.renderers[i]->color.a = Clamp01(1 - factor) * alphas[i];
                        }),
        {.duration = fadeOutDuration,
         .delay = chainBreakDuration,
         .onComplete = {*this, [&chain] { chain.animation->Object().SetActive(false); }}});
    BubbleBoardView::PlayUnsequencedTween(fadeOutTweener);
}

void EffectorSubBubbleArmor::OnChainBroken()
{
    if (!ownerBubbleView)
        return;
    // The effector is read from the model when the break completes, not when the tween was built.
    // Null means that nothing lies on top any more, and the sync below then changes nothing.
    const BubbleEffectorPtr below = TopEffector();
    if (below && !ChainOf(*below)) {
        ownerBubbleView->UpdateEffector(); // the chains hid it; this overlay goes
        return;
    }
    SyncWithEffectorData(below.get());
    ownerBubbleView->UpdateSymbolPlace();
}

void EffectorSubBubbleArmor::Chain::Describe(FieldVisitor& fields)
{
    // The animation is dereferenced without a check, so it is required. The renderers may be
    // empty, in which case the fade loop has nothing to do and just the object is hidden.
    VORPEX_REQUIRED_FIELDS(fields, animation);
    VORPEX_FIELDS(fields, renderers);
}

void EffectorSubBubbleArmor::Describe(FieldVisitor& fields)
{
    EffectorSubBubbleBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, rightChainShineParticleSystem, chainBreakParticleSystem);
    VORPEX_FIELDS(fields, chainBreakDuration, fadeOutDuration, leftChain, rightChain);
}

// The cage.

void EffectorSubBubbleBoolean::SyncWithEffectorData(const BubbleEffector* effector)
{
    // The cast gives null both for a null effector and for one of another kind, so a single test
    // covers the two.
    const auto* cage = dynamic_cast<const BubbleEffectorBoolean*>(effector);
    if (!cage)
        return;
    isOpen = cage->canBeMatched;
    SyncAnimator();
}

void EffectorSubBubbleBoolean::SyncAnimator()
{
    // Sets the pose of the clip directly instead of playing it. OnEnabled uses this too, so an
    // overlay that is switched on again shows the last known state.
    animator->SampleAt(1, StateClip());
}

void EffectorSubBubbleBoolean::Initialize(BubbleView* owner)
{
    // The base looks at the top effector alone. If that isn't the cage, its sync does nothing, and
    // the search through the bubble's effectors below finds the state.
    EffectorSubBubbleBase::Initialize(owner);
    // Another effector may lie above the cage.
    if (const BubblePtr bubble = owner ? owner->BubbleModel() : nullptr)
        SyncWithEffectorData(bubble->GetEffector<BubbleEffectorBoolean>().get());
}

void EffectorSubBubbleBoolean::OnBubbleReset()
{
    SyncWithEffectorData(TopEffector().get());
}

TweenerPtr EffectorSubBubbleBoolean::GetEffectorBoardActionTweener(const BoardActionPtr& action, float delay,
                                                                   Listener<> onComplete)
{
    // A change of state takes 0.15 seconds after the delay. The clip and sound start from
    // onTweenBegan, so they wait for the delay as well.
    if (action->kind != BoardActionKind::InternalStateChange)
        return EffectorSubBubbleBase::GetEffectorBoardActionTweener(action, delay, std::move(onComplete));
    constexpr float SECONDS = 0.15f;
    const TweenerPtr change = KESGenericTweener::Create(
        Listener<float>(), {.duration = SECONDS, .delay = delay, .onComplete = std::move(onComplete)});
    change->onTweenBegan += Bind<&EffectorSubBubbleBoolean::PlayStateChange>(*this);
    return change;
}

void EffectorSubBubbleBoolean::PlayStateChange()
{
    // Reads the state as the tween begins. If the top effector is no cage, isOpen keeps its value
    // and the clip for that value plays.
    if (const auto cage = std::dynamic_pointer_cast<BubbleEffectorBoolean>(TopEffector()))
        isOpen = cage->canBeMatched;
    animator->Play(StateClip());
    // The clip has started by now, so a cage outside the visible board still changes its look but
    // makes no sound.
    const BubbleBoard* board = BubbleBoardView::GameBoardModel();
    if (!board || !ownerBubbleView || !board->IsPositionVisible(ownerBubbleView->position))
        return;
    BubbleAudioHooks& sounds = BubbleAudioHooks::instance();
    if (const Ref<BubbleAudioManager> audio = BubbleAudioManager::gameInstance())
        audio->PlayUniqueAudioHook(isOpen ? sounds.booleanOpenSound : sounds.booleanCloseSound);
}

void EffectorSubBubbleBoolean::Describe(FieldVisitor& fields)
{
    EffectorSubBubbleBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, animator);
}

} // namespace vorpex
