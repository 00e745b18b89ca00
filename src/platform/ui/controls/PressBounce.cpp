/*
 * Animates the scale of a control's face between its resting and its pressed size. Pointer events
 * set the direction, and a routine on the object advances the scale until the time is up.
 * Disabling stops the routine and puts the face back at scale 1.
 */
#include "platform/ui/controls/PressBounce.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "platform/ui/controls/Selectable.h"

#include <cmath>
#include <numbers>
#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(PressBounce);

/// From 0 to 1, a third of the way beyond it, and back.
static float OutAndBack(float t)
{
    return 1 - (1 - t) * std::cos(1.5f * std::numbers::pi_v<float> * t);
}

bool PressBounce::Handles(PointerEventKind kind) const
{
    return kind == PointerEventKind::Down || kind == PointerEventKind::Up;
}

void PressBounce::Follow(bool isNowPressed)
{
    const auto* control = Object().GetComponent<Selectable>();
    // Only a press asks whether the control is interactable, so one that is disabled while held
    // still springs back.
    if (!face || isPressed == isNowPressed || (isNowPressed && control && !control->IsInteractable()))
        return;
    isPressed = isNowPressed;
    // Starting from the present scale keeps a quick tap from jumping.
    startScale = face->GetTransform().LocalScale().x;
    elapsed = 0;
    // A routine that is still running takes up the new direction; a second one would advance the
    // time twice.
    if (!std::exchange(isMoving, true))
        Object().StartRoutine([this, life = Ref(*this)] { return life && (isMoving = isMoving && Step()); });
}

bool PressBounce::Step()
{
    if (!face)
        return false;
    elapsed += World::Current().Time().unscaledSeconds;
    const float part = Clamp01(elapsed / (isPressed ? pressSeconds : releaseSeconds));
    // Unclamped, or the bounce would be cut off: from 0.94, a factor of 1.33 gives about 1.02.
    face->GetTransform().SetLocalScale(isPressed ? Lerp(startScale, pressedScale, part)
                                                 : LerpUnclamped(startScale, 1.0f, OutAndBack(part)));
    return part < 1;
}

void PressBounce::OnDisabled()
{
    isPressed = false;
    isMoving = false;
    if (face)
        face->GetTransform().SetLocalScale(1);
}

void PressBounce::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, face, pressedScale, pressSeconds, releaseSeconds);
}

} // namespace vorpex
