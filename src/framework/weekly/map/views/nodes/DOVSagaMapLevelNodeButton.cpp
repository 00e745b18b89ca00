/*
 * Draws one level of the event map in the look that fits its state, and plays its unlock clip and
 * its highlight effect. UpdateState compares the level and state with the stored ones and passes
 * changes to the virtual hooks UpdateLevelNumber and DrawState, which the derived buttons can
 * replace. Colours and font sizes come from the map controller found around the button. Playing
 * the unlock clip leaves the stored state alone, so a new look still needs UpdateState. A second
 * component starts particle bursts on an event of the unlock clip.
 */
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNodeButton.h"

#include "core/localization/GroupedNumber.h"
#include "core/time/KESTimers.h"
#include "framework/audio/DOVAudioManager.h"
#include "framework/weekly/map/DOVEventMapTheme.h"
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceController.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/SceneObject.h"
#include "platform/text/WorldText.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVWorldSpaceButton2D);
VORPEX_COMPONENT(DOVSagaMapLevelNodeButton);
VORPEX_COMPONENT(DOVSagaMapNodeUnlockAnimation);

// The new level is stored before DrawState runs, so an override can look things up by
// displayedLevelNumber. The members start at -1 and Default, so a first call with level 1 writes
// the number, but a first call with Default draws nothing unless it is forced.
void DOVSagaMapLevelNodeButton::UpdateState(int levelNumber, NodeState state, bool forceUpdateState)
{
    if (std::exchange(displayedLevelNumber, levelNumber) != levelNumber)
        UpdateLevelNumber(levelNumber);
    // The exchange must stay left of the ||: with the flag first, a forced call would skip it and
    // leave the old state stored.
    if (std::exchange(currentState, state) != state || forceUpdateState)
        DrawState(state);
}

void DOVSagaMapLevelNodeButton::UpdateLevelNumber(int levelNumber)
{
    if (!levelNumberText)
        return;
    const DOVSagaMapDefinitions& definitions =
        *DOVSagaMapWorldSpaceController::Around(*this).sagaMapConfigData()->sagaMapDefinitions;
    levelNumberText->SetText(GroupedNumber(levelNumber));
    levelNumberText->ChangeStyle().maximumSize = definitions.GetNodeFontSize(levelNumber);
}

// Without a theme the sprites keep their present colours, but face and lock still follow the
// state. Posing the lock closed undoes an earlier opening when a button is drawn as Locked again.
void DOVSagaMapLevelNodeButton::DrawState(NodeState state)
{
    if (const DOVEventMapTheme* theme = DOVSagaMapWorldSpaceController::Around(*this).GetSagaMapTheme())
        ApplyTheme(*theme, state);
    ShowFace(state);
    lockParent->SetActive(state == NodeState::Locked);
    if (state == NodeState::Locked)
        ShowLock(false);
}

void DOVSagaMapLevelNodeButton::ApplyTheme(const DOVEventMapTheme& theme, NodeState state)
{
    shadowSprite->color = theme.nodeDarkColor;
    baseSprite->color = theme.nodeBaseColor;
    ringSprite->color = theme.nodeOuterCircleColor;
    for (const Ref<SpriteRenderer>& piece : lockSprites)
        piece->color = theme.nodeDarkColor;
    // Default and Unlocked share the theme's StartColor.
    if (state == NodeState::Achieved)
        outlineSprite->color = theme.nodeOutlineFilledColor;
    else
        outlineSprite->color = state == NodeState::Locked ? theme.nodeOutlineColor : theme.StartColor;
}

// Locked hides all four parts. Default shows centre and number, Unlocked adds the ring, and
// Achieved shows centre, number and won mark.
void DOVSagaMapLevelNodeButton::ShowFace(NodeState state)
{
    ringSprite->Object().SetActive(state == NodeState::Unlocked);
    centerSprite->Object().SetActive(state != NodeState::Locked);
    achievedMarker->Object().SetActive(state == NodeState::Achieved);
    if (levelNumberText)
        levelNumberText->Object().SetActive(state != NodeState::Locked);
}

void DOVSagaMapLevelNodeButton::ShowLock(bool isOpen)
{
    // A clip still playing would move the lock on from the sampled pose, so it is stopped first.
    lockAnimation->Stop();
    lockAnimation->SampleAt(isOpen ? 1.0f : 0.0f);
}

void DOVSagaMapLevelNodeButton::PlayUnlockAnimation(float onCompleteDelay, const Listener<>& onComplete)
{
    lockAnimation->Play();
    DOVAudioManager::Sounds().sagaMapUnlockOpen.Play();
    // A clip of 1.5 seconds with a delay of 0.5 calls back after 2 seconds. The timer is not kept
    // in a member, so a later redraw does not stop it.
    std::make_shared<KESCountdownTimer>(lockAnimation->Length() + onCompleteDelay, onComplete)->Start();
}

void DOVSagaMapLevelNodeButton::ToggleHighestLevelEffect(bool showEffect, bool hideImmediately)
{
    if (!highestUnlockLevelEffect)
        return;
    // A hide still pending from an earlier call would otherwise switch off an effect that has just
    // been shown again.
    if (effectEnd)
        std::exchange(effectEnd, nullptr)->Stop();
    if (showEffect || hideImmediately)
        return highestUnlockLevelEffect->Object().SetActive(showEffect);
    const Listener<> hide(*this, [this] { ToggleHighestLevelEffect(false, true); });
    // With a duration of 2 seconds and playback at 0.5, the effect is hidden 1.5 seconds from now.
    // The callback passes hideImmediately, so it takes the early return above and starts no
    // further timer.
    effectEnd = std::make_shared<KESCountdownTimer>(
                    highestUnlockLevelEffect->duration - highestUnlockLevelEffect->PlaybackTime(), hide)
                    ->Start();
}

bool DOVSagaMapLevelNodeButton::DoesHighestLevelEffectRepeat() const
{
    return highestUnlockLevelEffect && highestUnlockLevelEffect->isLooping;
}

void DOVSagaMapLevelNodeButton::SetNodeButtonLocalScale(float scale)
{
    // Goes through the virtual getter, so a derived button can scale a part of itself instead of
    // the whole.
    GetNodeButtonScaleTweenTransform().SetLocalScale(scale);
}

void DOVSagaMapLevelNodeButton::Describe(FieldVisitor& fields)
{
    DOVWorldSpaceButton2D::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, markerPosition, outlineSprite, shadowSprite, baseSprite, ringSprite,
                           centerSprite, achievedMarker, lockParent, lockAnimation);
    VORPEX_FIELDS(fields, levelNumberText, lockSprites, highestUnlockLevelEffect, selectedNodeScale);
}

void DOVSagaMapNodeUnlockAnimation::OnCreated()
{
    // The listener is assigned, not added, so it takes the place of one set before. Events with
    // other names are ignored, and without a ClipPlayer the burst has to be called directly.
    if (ClipPlayer* player = Object().GetComponent<ClipPlayer>())
        player->onClipEvent = {*this, [this](const std::string& name) {
                                   if (name == "PlayParticleBurst")
                                       PlayParticleBurst();
                               }};
}

void DOVSagaMapNodeUnlockAnimation::PlayParticleBurst()
{
    for (const Ref<ParticleSystem>& particles : burstParticles)
        particles->Play();
}

void DOVSagaMapNodeUnlockAnimation::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, burstParticles);
}

} // namespace vorpex
