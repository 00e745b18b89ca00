/*
 * Turns the pointer events of a scene object into listener calls and button states. OnCreated
 * binds the handlers. Those for down, up, click, enter and exit first test the safe area, while
 * drags are passed on untested. Down, up and click then call one of two sets of listeners,
 * depending on isInteractable. The state to show goes to FollowInteraction, which is empty here:
 * colours change only when a subclass or another caller passes a state to SetButtonState. Three
 * flags carry a touch from its down event to its click and decide whether the click is reported.
 */
#include "framework/map/WorldSpaceButton.h"

#include "core/device/KESAppScreenManager.h"
#include "platform/draw/Camera.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/text/WorldText.h"
#include "platform/ui/BoxCollider.h"

namespace vorpex
{

// Normal leaves the switch and shares the last return with values outside the enum, so a colour
// always comes back.
static Color ColorFor(const ColorBlock& block, WorldSpaceButton::ButtonState state)
{
    switch (state) {
    case WorldSpaceButton::ButtonState::Normal:
        break;
    case WorldSpaceButton::ButtonState::Highlighted:
        return block.ColorFor(ControlState::Highlighted);
    case WorldSpaceButton::ButtonState::Pressed:
        return block.ColorFor(ControlState::Pressed);
    case WorldSpaceButton::ButtonState::Disabled:
        return block.ColorFor(ControlState::Disabled);
    case WorldSpaceButton::ButtonState::Selected:
        return block.ColorFor(ControlState::Selected);
    }
    return block.ColorFor(ControlState::Normal);
}

void WorldSpaceButton::TargetSprite::SetState(ButtonState state)
{
    if (spriteRenderer)
        spriteRenderer->color = ColorFor(colorBlock, state);
}

void WorldSpaceButton::TargetText::SetState(ButtonState state)
{
    if (textMesh)
        textMesh->color = ColorFor(colorBlock, state);
}

void WorldSpaceButton::OnCreated()
{
    // A trigger set in the designers' data wins, so the touches can come from another object than
    // this one.
    if (!eventTrigger)
        eventTrigger = Object().GetOrAddComponent<PointerTrigger>();

    PointerTrigger& trigger = *eventTrigger;
    trigger.On(PointerEventKind::Down) += Bind<&WorldSpaceButton::OnPointerDown>(*this);
    trigger.On(PointerEventKind::Up) += Bind<&WorldSpaceButton::OnPointerUp>(*this);
    trigger.On(PointerEventKind::Enter) += Bind<&WorldSpaceButton::OnPointerEnter>(*this);
    trigger.On(PointerEventKind::Exit) += Bind<&WorldSpaceButton::OnPointerExit>(*this);
    trigger.On(PointerEventKind::Click) += Bind<&WorldSpaceButton::OnPointerClick>(*this);
    trigger.On(PointerEventKind::BeginDrag) += Bind<&WorldSpaceButton::OnPointerDragStarted>(*this);
    trigger.On(PointerEventKind::EndDrag) += Bind<&WorldSpaceButton::OnPointerDragEnded>(*this);
    trigger.On(PointerEventKind::Drag) += Bind<&WorldSpaceButton::OnPointerDrag>(*this);
}

// Does its full work even when the value stays the same, so listeners can be told the same state
// twice.
void WorldSpaceButton::SetInteractable(bool argIsInteractable)
{
    isInteractable = argIsInteractable;
    onInteractiveStateChanged(isInteractable);
    triggeredPointerDown = false;
    triggeredPointerExit = false;
    // RestingState is read after the listeners have run. If one of them calls SetInteractable
    // again, the state shown here still fits the latest value.
    FollowInteraction(RestingState());
}

void WorldSpaceButton::SetButtonState(ButtonState state)
{
    // OnPointerEnter reads this to leave a pressed button alone, so an override of SetButtonState
    // has to call this one to keep that working.
    currentButtonState = state;
    for (TargetSprite& target : targetSprites)
        target.SetState(state);
    for (TargetText& target : targetTexts)
        target.SetState(state);
}

void WorldSpaceButton::CancelButtonClick()
{
    // Stays set until the next accepted down event or the end of the next accepted click, so it
    // also covers a click that arrives after the finger is lifted.
    cancelButtonClick = true;
    FollowInteraction(RestingState());
}

void WorldSpaceButton::SetColorBlockForSprite(std::size_t index, const ColorBlock& block)
{
    if (index < targetSprites.size())
        targetSprites[index].colorBlock = block;
}

void WorldSpaceButton::SetColorBlockForText(std::size_t index, const ColorBlock& block)
{
    if (index < targetTexts.size())
        targetTexts[index].colorBlock = block;
}

bool WorldSpaceButton::ContainsWorldPoint(Vector2 point) const
{
    // An object without a BoxCollider contains no point.
    const BoxCollider* collider = Object().GetComponent<BoxCollider>();
    return collider && collider->WorldBounds().Contains(point);
}

bool WorldSpaceButton::ContainsScreenPoint(Vector2 screenPoint, const Camera& camera) const
{
    // The depth is dropped, as the bounds are tested in two dimensions.
    return ContainsWorldPoint(camera.ScreenToWorld(screenPoint).XY());
}

// Touches.

bool WorldSpaceButton::IsInputBlocked(Vector2 screenPoint)
{
    const Ref<KESAppScreenManager> screen = KESAppScreenManager::instance;
    // With no screen manager, no touch is blocked.
    return screen && !screen->GetSafeAreaRect().Contains(screenPoint);
}

void WorldSpaceButton::OnPointerDown(const PointerEvent& event)
{
    if (IsInputBlocked(event.position))
        return;
    if (isInteractable) {
        pointerEvents.onPointerDownEvent(event.position);
        FollowInteraction(ButtonState::Pressed);
    } else {
        pointerEvents.onPointerDownWhileNotInteractable(event.position);
    }
    // Reset after the listeners, so a CancelButtonClick made by a down listener doesn't outlast
    // this handler. A cancel has to come later in the touch, for example from a drag.
    cancelButtonClick = false;
    triggeredPointerDown = true;
    triggeredPointerExit = false;
}

void WorldSpaceButton::OnPointerUp(const PointerEvent& event)
{
    if (IsInputBlocked(event.position))
        return;
    if (isInteractable) {
        pointerEvents.onPointerUpEvent(event.position);
        FollowInteraction(ButtonState::Normal);
    } else {
        pointerEvents.onPointerUpWhileNotInteractable(event.position);
    }
    // Lets the click that follows count when cancelOnPointerExit is set. An up event outside the
    // safe area returns earlier and leaves the flag on.
    triggeredPointerDown = false;
}

void WorldSpaceButton::OnPointerClick(const PointerEvent& event)
{
    if (IsInputBlocked(event.position))
        return;
    if (isInteractable) {
        // With cancelOnPointerExit set, down then click gives true && true && !false, so the click
        // is held back. Down, up, click gives false for the second term, and down, exit, click
        // gives false for the third, so both of those count. Without cancelOnPointerExit this is
        // always false.
        const bool isStillHeld = cancelOnPointerExit && triggeredPointerDown && !triggeredPointerExit;
        if (!cancelButtonClick && !isStillHeld)
            pointerEvents.onPointerClickEvent(event.position);
        FollowInteraction(RestingState()); // a listener may have switched it off
    } else if (!cancelButtonClick) {
        pointerEvents.onPointerClickWhileNotInteractable();
    }
    // Cleared even when the click was held back, so one cancel costs one click.
    cancelButtonClick = false;
    triggeredPointerDown = false;
    triggeredPointerExit = false;
}

void WorldSpaceButton::OnPointerEnter(const PointerEvent& event)
{
    if (IsInputBlocked(event.position))
        return;
    // A pointer that comes back while the button shows Pressed doesn't weaken it to Highlighted.
    if (isInteractable && currentButtonState != ButtonState::Pressed)
        FollowInteraction(ButtonState::Highlighted);
    isHighlighted = true;
}

void WorldSpaceButton::OnPointerExit(const PointerEvent& event)
{
    // Done before the safe area test, since a pointer can leave the button by moving out of that
    // area.
    isHighlighted = false;
    if (IsInputBlocked(event.position))
        return;
    triggeredPointerExit = true;
    if (isInteractable)
        FollowInteraction(ButtonState::Normal);
}

// Designers' data.

void WorldSpaceButton::TargetSprite::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, spriteRenderer, colorBlock);
}

void WorldSpaceButton::TargetText::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, textMesh, colorBlock);
}

void WorldSpaceButton::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, isInteractable, cancelOnPointerExit, eventTrigger, targetSprites, targetTexts);
}

} // namespace vorpex
