#include "game/shooter/WorldSpaceButton2D.h"

#include "core/device/KESAppScreenManager.h"
#include "platform/draw/Camera.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/text/WorldText.h"
#include "platform/ui/BoxCollider.h"

namespace vorpex
{
namespace
{
VORPEX_COMPONENT(WorldSpaceButton2D);

Color ColorFor(const ColorBlock& block, WorldSpaceButton2D::ButtonState state)
{
    switch (state) {
    case WorldSpaceButton2D::ButtonState::Normal:
        break;
    case WorldSpaceButton2D::ButtonState::Highlighted:
        return block.ColorFor(ControlState::Highlighted);
    case WorldSpaceButton2D::ButtonState::Pressed:
        return block.ColorFor(ControlState::Pressed);
    case WorldSpaceButton2D::ButtonState::Disabled:
        return block.ColorFor(ControlState::Disabled);
    }
    return block.ColorFor(ControlState::Normal);
}
} // namespace

void WorldSpaceButton2D::TargetSprite::SetState(ButtonState argState)
{
    if (spriteRenderer)
        spriteRenderer->color = ColorFor(colorBlock, argState);
}

void WorldSpaceButton2D::TargetText::SetState(ButtonState argState)
{
    if (textMesh)
        textMesh->color = ColorFor(colorBlock, argState);
}

void WorldSpaceButton2D::OnCreated()
{
    if (!eventTrigger)
        eventTrigger = Object().GetOrAddComponent<PointerTrigger>();

    PointerTrigger& trigger = *eventTrigger;
    trigger.On(PointerEventKind::Down) += Bind<&WorldSpaceButton2D::OnPointerDown>(*this);
    trigger.On(PointerEventKind::Up) += Bind<&WorldSpaceButton2D::OnPointerUp>(*this);
    trigger.On(PointerEventKind::Enter) += Bind<&WorldSpaceButton2D::OnPointerEnter>(*this);
    trigger.On(PointerEventKind::Exit) += Bind<&WorldSpaceButton2D::OnPointerExit>(*this);
    trigger.On(PointerEventKind::Click) += Bind<&WorldSpaceButton2D::OnPointerClick>(*this);
    trigger.On(PointerEventKind::BeginDrag) += Bind<&WorldSpaceButton2D::OnPointerDragStarted>(*this);
    trigger.On(PointerEventKind::EndDrag) += Bind<&WorldSpaceButton2D::OnPointerDragEnded>(*this);
    trigger.On(PointerEventKind::Drag) += Bind<&WorldSpaceButton2D::OnPointerDrag>(*this);
}

void WorldSpaceButton2D::SetInteractable(bool argIsInteractable)
{
    isInteractable = argIsInteractable;
    onInteractiveStateChanged(isInteractable);
    triggeredPointerDown = false;
    triggeredPointerExit = false;
    SetButtonState(RestingState());
}

void WorldSpaceButton2D::SetButtonState(ButtonState argState)
{
    currentButtonState = argState;
    for (TargetSprite& target : targetSprites)
        target.SetState(argState);
    for (TargetText& target : targetTexts)
        target.SetState(argState);
}

void WorldSpaceButton2D::CancelButtonClick()
{
    cancelButtonClick = true;
    SetButtonState(RestingState());
}

void WorldSpaceButton2D::SetColorBlockForSprite(std::size_t argIndex, const ColorBlock& argBlock)
{
    if (argIndex < targetSprites.size())
        targetSprites[argIndex].colorBlock = argBlock;
}

void WorldSpaceButton2D::SetColorBlockForText(std::size_t argIndex, const ColorBlock& argBlock)
{
    if (argIndex < targetTexts.size())
        targetTexts[argIndex].colorBlock = argBlock;
}

bool WorldSpaceButton2D::ContainsWorldPoint(Vector2 argPoint) const
{
    const BoxCollider* collider = Object().GetComponent<BoxCollider>();
    return collider && collider->WorldBounds().Contains(argPoint);
}

bool WorldSpaceButton2D::ContainsScreenPoint(Vector2 argScreenPoint, const Camera& argCamera) const
{
    return ContainsWorldPoint(argCamera.ScreenToWorld(argScreenPoint).XY());
}

// Touches.

bool WorldSpaceButton2D::IsInputBlocked(Vector2 screenPoint)
{
    const Ref<KESAppScreenManager> screen = KESAppScreenManager::instance;
    return screen && !screen->GetSafeAreaRect().Contains(screenPoint);
}

void WorldSpaceButton2D::OnPointerDown(const PointerEvent& event)
{
    if (IsInputBlocked(event.position))
        return;
    if (isInteractable) {
        pointerEvents.onPointerDownEvent(event.position);
        SetButtonState(ButtonState::Pressed);
    } else {
        pointerEvents.onPointerDownWhileNotInteractable(event.position);
    }
    cancelButtonClick = false;
    triggeredPointerDown = true;
    triggeredPointerExit = false;
}

void WorldSpaceButton2D::OnPointerUp(const PointerEvent& event)
{
    if (IsInputBlocked(event.position))
        return;
    if (isInteractable) {
        pointerEvents.onPointerUpEvent(event.position);
        SetButtonState(ButtonState::Normal);
    } else {
        pointerEvents.onPointerUpWhileNotInteractable(event.position);
    }
    triggeredPointerDown = false;
}

void WorldSpaceButton2D::OnPointerClick(const PointerEvent& event)
{
    if (IsInputBlocked(event.position))
        return;
    if (isInteractable) {
        const bool isStillHeld = cancelOnPointerExit && triggeredPointerDown && !triggeredPointerExit;
        if (!cancelButtonClick && !isStillHeld)
            pointerEvents.onPointerClickEvent(event.position);
        SetButtonState(RestingState()); // a listener may have switched it off
    } else {
        pointerEvents.onPointerClickWhileNotInteractable();
    }
    cancelButtonClick = false;
    triggeredPointerDown = false;
    triggeredPointerExit = false;
}

void WorldSpaceButton2D::OnPointerEnter(const PointerEvent& event)
{
    if (IsInputBlocked(event.position))
        return;
    if (isInteractable && currentButtonState != ButtonState::Pressed)
        SetButtonState(ButtonState::Highlighted);
    isHighlighted = true;
}

void WorldSpaceButton2D::OnPointerExit(const PointerEvent& event)
{
    isHighlighted = false;
    if (IsInputBlocked(event.position))
        return;
    triggeredPointerExit = true;
    if (isInteractable)
        SetButtonState(ButtonState::Normal);
}

// Designers' data.

void WorldSpaceButton2D::TargetSprite::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, spriteRenderer, colorBlock);
}

void WorldSpaceButton2D::TargetText::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, textMesh, colorBlock);
}

void WorldSpaceButton2D::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, isInteractable, cancelOnPointerExit, eventTrigger, targetSprites, targetTexts);
}

} // namespace vorpex
