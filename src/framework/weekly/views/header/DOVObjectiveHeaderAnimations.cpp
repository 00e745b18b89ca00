/*
 * Builds the tween sequences that bring an objective into the header and celebrate its completion.
 * SetElements must come first, while the parts stand at rest, because the other steps measure from
 * the positions it records. PrepareForObjectiveIntroAnimation must run before the intro is built,
 * since the first tween starts from where the container is then; the completion sequence does its
 * own preparing. All steps are added up front with delays counted from the sequence's start, and
 * the end of one step serves as the offset of later ones.
 */
#include "framework/weekly/views/header/DOVObjectiveHeaderAnimations.h"

#include "core/device/KESAppScreenManager.h"
#include "core/tween/TransformTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "core/ui/KESBackgroundDimmer.h"
#include "core/ui/KESUIManager.h"
#include "framework/audio/DOVAudioManager.h"
#include "platform/draw/Camera.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVObjectiveHeaderAnimations);

namespace
{

// The offset comes on top of the timing's own delay: a delay of 0.1 with an offset of 1.55 starts
// the step at 1.65 seconds.
TweenSettings SettingsOf(const DOVObjectiveHeaderAnimations::Timing& timing, float offset = 0)
{
    return {.duration = timing.duration, .delay = timing.delay + offset, .curve = timing.curve};
}

/// Adds the tween to the sequence, and answers the second at which it ends.
float Append(KESTweenSequenceController& sequence, const TweenGroup::Tweener& tweener)
{
    sequence.AddTweener(tweener);
    return tweener->delay + tweener->duration;
}

void ClearIfPresent(const Ref<KESBackgroundDimmer>& dimmer)
{
    if (dimmer)
        dimmer->Clear();
}

} // namespace

// Resting and starting places.

void DOVObjectiveHeaderAnimations::SetElements(Parts argParts)
{
    // The positions below are read through parts, because argParts has been moved from.
    parts = std::move(argParts);
    containerRestingPosition = parts.container->AnchoredPosition();
    messageRestingPosition = parts.completedMessage->AnchoredPosition();
    parts.completedMessage->Object().SetActive(false);
}

// Brings back what a sequence has moved, scaled or shown. A completion ends with the container in
// the middle of the screen and the message visible, and its cleanup moves neither.
void DOVObjectiveHeaderAnimations::ResetObjectiveContainerState()
{
    parts.container->SetAnchoredPosition(containerRestingPosition);
    parts.container->SetLocalScale(1);
    parts.bar->SetLocalScale(1);
    parts.completedMessage->SetAnchoredPosition(messageRestingPosition);
    parts.completedMessage->Object().SetActive(false);
    HideGleam();
}

void DOVObjectiveHeaderAnimations::HideGleam()
{
    parts.gleam->SetAnchoredPosition({});
    parts.gleam->Object().SetActive(false);
}

void DOVObjectiveHeaderAnimations::PrepareForObjectiveIntroAnimation()
{
    // The reset must come first: LocalToWorld below works from the container's own place and
    // scale, so a container left elsewhere would give a wrong start. From rest, it lands one
    // canvas width to the left, at the height of the screen's centre.
    ResetObjectiveContainerState();
    Vector3 start = GetScreenToWorldCenterPosition();
    start.x = parts.container->LocalToWorld({GetOffscreenPositionX(), 0, 0}).x;
    parts.container->SetPosition(start);
}

void DOVObjectiveHeaderAnimations::PrepareForObjectiveCompleteAnimation()
{
    parts.completedMessage->SetAnchoredPosition({GetOffscreenPositionX(), messageRestingPosition.y});
    parts.completedMessage->Object().SetActive(false);
}

Vector3 DOVObjectiveHeaderAnimations::GetScreenToWorldCenterPosition() const
{
    const Vector2 pixel = KESAppScreenManager::instance->GetSafeAreaRect().Center();
    const Vector3 center = KESUIManager::instance->GetUiCamera()->ScreenToWorld(pixel);
    // Taking z from the container's parent keeps the movement in the parent's plane instead of at
    // the depth the camera returns.
    return {center.x, center.y, parts.container->Parent()->Position().z};
}

Vector2 DOVObjectiveHeaderAnimations::GetCenterAnchoredPosition() const
{
    const RectTransform& container = *parts.container;
    // The distance to the centre is measured in the parent's space and added to the anchored
    // position, so the result holds wherever the container stands now. With local position (0,
    // 400), anchored position (0, -50) and the centre at (0, 0), the offset is (0, -400) and the
    // answer (0, -450).
    const Vector3 offset =
        container.Parent()->WorldToLocal(GetScreenToWorldCenterPosition()) - container.LocalPosition();
    return container.AnchoredPosition() + Vector2(offset.x, offset.y);
}

float DOVObjectiveHeaderAnimations::GetOffscreenPositionX()
{
    return -KESUIManager::instance->GetCanvasSize().x;
}

// The two sequences.

DOVObjectiveHeaderAnimations::Sequence
DOVObjectiveHeaderAnimations::GetIntroTweenSequenceController(const Ref<KESBackgroundDimmer>& dimmer)
{
    constexpr float DIMMER_LINGER_SECONDS = 0.5f;
    const auto sequence = std::make_shared<KESTweenSequenceController>();

    const Tweener enter =
        KESPositionTweener::Create(parts.container->Position(), GetScreenToWorldCenterPosition(),
                                   parts.container, TweenIn::WorldSpace, SettingsOf(objectiveTransitionIn));
    enter->onTweenBegan += [] { DOVAudioManager::Sounds().weeklyEventObjectiveHeaderIntroIn.Play(); };
    const float entered = Append(*sequence, enter);
    // With the default timings the container enters from 0.05 to 1.55 seconds, and this first
    // gleam sweeps from 1.65 to 2.15.
    Append(*sequence, GetGleamPositionTweener(entered));

    // The start is computed, as the container is still beside the screen while this is built. The
    // step takes no offset, so its delay must outlast the entrance: by default it runs from 2.5 to
    // 3.5 seconds, and a longer entrance would have two tweens moving the container at once.
    const Tweener rise =
        KESAnchoredPositionTweener::Create(GetCenterAnchoredPosition(), containerRestingPosition,
                                           parts.container, SettingsOf(objectiveRiseAnim));
    rise->onTweenBegan += [] { DOVAudioManager::Sounds().weeklyEventObjectiveHeaderIntroUp.Play(); };
    const float risen = Append(*sequence, rise);
    // By default the dimmer clears at 4 seconds, half a second after the rise ends.
    Append(*sequence, KESGenericTweener::CreateDelay(risen + DIMMER_LINGER_SECONDS,
                                                     [dimmer] { ClearIfPresent(dimmer); }));
    const float gleamed = Append(*sequence, GetGleamPositionTweener(risen));
    Append(*sequence, PlayScaleUpAnimation(gleamed));

    sequence->onSequenceCleanup = {*this, [this, dimmer](bool isCancelled, bool) {
                                       if (isCancelled)
                                           ClearIfPresent(dimmer);
                                       // Tweens that are ended early end from last to first, which would
                                       // leave the objective in the middle.
                                       parts.container->SetAnchoredPosition(containerRestingPosition);
                                   }};
    return sequence;
}

DOVObjectiveHeaderAnimations::Sequence
DOVObjectiveHeaderAnimations::GetObjectiveCompleteTweenSequenceController(
    const Ref<KESBackgroundDimmer>& dimmer)
{
    PrepareForObjectiveCompleteAnimation();
    const auto sequence = std::make_shared<KESTweenSequenceController>();

    const float swollen = Append(*sequence, PlayScaleUpAnimation(0));
    const Tweener descend =
        KESAnchoredPositionTweener::Create(containerRestingPosition, GetCenterAnchoredPosition(),
                                           parts.container, SettingsOf(objectiveCompleteAnim, swollen));
    // The dimmer comes on when the descent begins, not when the sequence is built, so the first
    // swell plays undimmed.
    descend->onTweenBegan += [dimmer] {
        if (dimmer)
            dimmer->Dim();
    };
    const float arrived = Append(*sequence, descend);
    const float announced = Append(*sequence, ShowCompletedMessage(arrived));
    const float gleamed = Append(*sequence, GetGleamPositionTweener(announced));
    const float swollenAgain = Append(*sequence, PlayScaleUpAnimation(gleamed));
    // The particles share their offset with the second swell, so they don't wait for it to finish.
    // Their end isn't needed, as the closing delay counts from the swell's.
    Append(*sequence, PlayCompletedParticles(gleamed));
    // A step that does nothing but keep the sequence running: by default the message stays for one
    // more second before the cleanup clears the dimmer.
    Append(*sequence, KESGenericTweener::CreateDelay(swollenAgain + extraDelayAtEnd));

    sequence->onSequenceCleanup = [dimmer](bool, bool) { ClearIfPresent(dimmer); };
    return sequence;
}

// Steps of the animations.

TweenGroup::Tweener DOVObjectiveHeaderAnimations::GetGleamPositionTweener(float offset)
{
    // This runs while the sequence is being built; the gleam becomes active only when its sweep
    // begins. On a canvas 1000 wide it travels from -1000 to 1000 and so ends out of sight, though
    // still active.
    HideGleam();
    const Tweener sweep =
        KESAnchoredPositionTweener::Create({GetOffscreenPositionX(), 0}, {-GetOffscreenPositionX(), 0},
                                           parts.gleam, SettingsOf(gleamAnimation, offset));
    sweep->onTweenBegan += {*this, [this] { parts.gleam->Object().SetActive(true); }};
    return sweep;
}

TweenGroup::Tweener DOVObjectiveHeaderAnimations::PlayScaleUpAnimation(float offset) const
{
    TweenSettings settings = SettingsOf(objectiveContainerScaleUpAnim, offset);
    settings.style = scaleUpPlayStyle;
    // The starting scale is read now, not when the tween begins, so both swells of a completion
    // start from the same scale.
    return KESScaleTweener::Create(parts.bar->LocalScale(),
                                   {objectiveContainerScaleUp.x, objectiveContainerScaleUp.y, 1}, parts.bar,
                                   settings);
}

TweenGroup::Tweener DOVObjectiveHeaderAnimations::ShowCompletedMessage(float offset)
{
    // Both ends have the resting height, so the message slides in sideways from the left.
    const Tweener slide = KESAnchoredPositionTweener::Create(
        {GetOffscreenPositionX(), messageRestingPosition.y}, messageRestingPosition, parts.completedMessage,
        SettingsOf(completedMessage, offset));
    slide->onTweenBegan += {*this, [this] { parts.completedMessage->Object().SetActive(true); }};
    return slide;
}

TweenGroup::Tweener DOVObjectiveHeaderAnimations::PlayCompletedParticles(float offset)
{
    return KESGenericTweener::CreateDelay(offset, {*this, [this] { parts.particles->Play(); }});
}

void DOVObjectiveHeaderAnimations::Timing::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, duration, delay, curve);
}

void DOVObjectiveHeaderAnimations::Describe(FieldVisitor& fields)
{
    // The parts and their resting places are not listed, since SetElements supplies them at run
    // time.
    VORPEX_FIELDS(fields, objectiveTransitionIn, objectiveRiseAnim, objectiveCompleteAnim, completedMessage,
                  gleamAnimation);
    VORPEX_FIELDS(fields, objectiveContainerScaleUpAnim, objectiveContainerScaleUp, scaleUpPlayStyle,
                  extraDelayAtEnd, fastForwardTimeScale);
}

} // namespace vorpex
