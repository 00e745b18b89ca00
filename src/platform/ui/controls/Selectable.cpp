/*
 * Keeps track of pointer, selection and interactability for a control and shows the resulting
 * state as a tint or a swapped sprite. Events and setters change their flag first and then call
 * ShowState, which derives the state anew through CurrentState and hands it to ApplyState; the
 * state itself isn't stored. Which control is selected is known to the EventSystem alone, so it is
 * asked each time.
 */
#include "platform/ui/controls/Selectable.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/Image.h"

namespace vorpex
{

VORPEX_COMPONENT(Selectable);

void ColorBlock::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, normalColor, highlightedColor, pressedColor, selectedColor, disabledColor,
                  colorMultiplier, fadeDuration);
}

Color ColorBlock::ColorFor(ControlState state) const
{
    switch (state) {
    case ControlState::Normal:
        return normalColor * colorMultiplier;
    case ControlState::Highlighted:
        return highlightedColor * colorMultiplier;
    case ControlState::Pressed:
        return pressedColor * colorMultiplier;
    case ControlState::Selected:
        return selectedColor * colorMultiplier;
    case ControlState::Disabled:
        return disabledColor * colorMultiplier;
    }
    // Reached only with a value outside the enumeration.
    return Color::Black();
}

void Selectable::SetInteractable(bool value)
{
    if (isInteractable == value)
        return;
    isInteractable = value;
    // IsSelected is true only if there is an event system, so Current() can be used unchecked.
    if (!isInteractable && IsSelected())
        EventSystem::Current()->Select(nullptr);
    ShowState();
}

// Needs the control's own switch, an active object and the consent of the canvas groups. A change
// in those groups doesn't call ShowState from here.
bool Selectable::IsInteractable() const
{
    return isInteractable && IsActive() && CanvasGroup::IsInteractableAt(Object());
}

void Selectable::SetColors(const ColorBlock& block)
{
    colors = block;
    ShowState();
}

void Selectable::Select()
{
    if (const Ref<EventSystem> system = EventSystem::Current())
        system->Select(this);
}

bool Selectable::IsSelected() const
{
    const Ref<EventSystem> system = EventSystem::Current();
    return system && system->Selected() == this;
}

// Doesn't select anything itself. The look is updated before the hook, so what a subclass changes
// there isn't painted over by this call.
void Selectable::ChangeSelection(bool isNowSelected)
{
    ShowState();
    if (isNowSelected)
        OnSelected();
    else
        OnDeselected();
}

// The order decides when several apply: a selected control under the pointer shows Selected, not
// Highlighted. A press that slides off the control loses Pressed, and gets it back if the pointer
// returns while still down.
Selectable::State Selectable::CurrentState() const
{
    if (!IsInteractable())
        return State::Disabled;
    if (isPointerDown && isPointerInside)
        return State::Pressed;
    if (IsSelected())
        return State::Selected;
    return isPointerInside ? State::Highlighted : State::Normal;
}

void Selectable::ShowState(Fade fade)
{
    // Changes on an inactive control aren't shown now; OnEnabled catches up on them.
    if (IsActive())
        ApplyState(CurrentState(), fade);
}

void Selectable::ApplyState(State state, Fade fade)
{
    if (!targetGraphic)
        return;
    if (transition == Transition::ColorTint) {
        targetGraphic->FadeTint(colors.ColorFor(state), fade == Fade::Instant ? 0 : colors.fadeDuration);
        return;
    }
    // Swapping needs an Image; with another kind of graphic, or another transition, the look stays
    // as it is.
    auto* image = dynamic_cast<Image*>(targetGraphic.Get());
    if (transition != Transition::SpriteSwap || !image)
        return;
    switch (state) {
    case State::Normal:
        // Normal has no sprite of its own; the override is removed.
        return image->SetOverrideSprite(nullptr);
    case State::Highlighted:
        return image->SetOverrideSprite(highlightedSprite);
    case State::Pressed:
        return image->SetOverrideSprite(pressedSprite);
    case State::Selected:
        return image->SetOverrideSprite(selectedSprite);
    case State::Disabled:
        return image->SetOverrideSprite(disabledSprite);
    }
}

bool Selectable::Handles(PointerEventKind kind) const
{
    return kind == PointerEventKind::Down || kind == PointerEventKind::Up ||
           kind == PointerEventKind::Enter || kind == PointerEventKind::Exit;
}

void Selectable::OnPointerDown(const PointerEvent&)
{
    // Noted even while not interactable, since CurrentState tests that first. Selecting comes
    // before ShowState, so the state shown already takes it into account.
    isPointerDown = true;
    if (IsInteractable())
        Select();
    ShowState();
}

void Selectable::OnPointerUp(const PointerEvent&)
{
    isPointerDown = false;
    ShowState();
}

void Selectable::OnPointerEnter(const PointerEvent&)
{
    isPointerInside = true;
    ShowState();
}

void Selectable::OnPointerExit(const PointerEvent&)
{
    isPointerInside = false;
    ShowState();
}

void Selectable::OnCreated()
{
    // A graphic named by the template goes first. If the object has none either, ApplyState does
    // nothing.
    if (!targetGraphic)
        targetGraphic = Object().GetComponent<Graphic>();
}

void Selectable::OnEnabled()
{
    // Without a fade, or the control would appear in its old look and change before the user's
    // eyes.
    ShowState(Fade::Instant);
}

void Selectable::OnDisabled()
{
    // The matching up and exit events may not arrive while disabled; with the flags left set, the
    // control would come back looking pressed or highlighted.
    isPointerInside = false;
    isPointerDown = false;
    if (IsSelected())
        EventSystem::Current()->Select(nullptr);
}

void Selectable::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, targetGraphic);
    // Named by hand, as here and for the navigation below the field names differ from those of the
    // members.
    fields("interactable", isInteractable);
    VORPEX_FIELDS(fields, transition, colors, highlightedSprite, pressedSprite, selectedSprite,
                  disabledSprite);
    fields("navigateUp", up);
    fields("navigateDown", down);
    fields("navigateLeft", left);
    fields("navigateRight", right);
}

} // namespace vorpex
