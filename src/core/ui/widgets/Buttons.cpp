/*
 * Extends the platform's button with extra tinted graphics, long presses, paired press and release
 * events, and a disabled look. Pointer handlers pass events on to the base button and add their
 * own state around that call. The long press uses one timer for two phases: first the wait for the
 * press, then a short lock in which `timedOut` is set. Disabling a button ends whatever press is
 * in progress.
 */
#include "core/ui/widgets/Buttons.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(KESButton);
VORPEX_COMPONENT(KESTMPButton);
VORPEX_COMPONENT(KESLongPressButton);
VORPEX_COMPONENT(KESLongPressTMPButton);
VORPEX_COMPONENT(KESPressReleaseTMPButton);
VORPEX_COMPONENT(KESButtonVisualDisable);

void KESButton::Describe(FieldVisitor& fields)
{
    Button::Describe(fields);
    VORPEX_FIELDS(fields, label);
}

void KESTMPButton::TransitionTarget::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, graphic, colors);
}

void KESTMPButton::ApplyState(State state, Fade fade)
{
    Button::ApplyState(state, fade);
    // Entries without a graphic, or whose object is inactive in the scene, are skipped. Each entry
    // fades at the speed of its own colours.
    for (const TransitionTarget& target : additionalTransitionTargets)
        if (target.graphic && target.graphic->Object().IsActiveInScene())
            target.graphic->FadeTint(target.colors.ColorFor(state),
                                     fade == Fade::Instant ? 0 : target.colors.fadeDuration);
}

void KESTMPButton::Describe(FieldVisitor& fields)
{
    Button::Describe(fields);
    VORPEX_FIELDS(fields, additionalTransitionTargets, label);
}

template <class ButtonKind> void LongPressButton<ButtonKind>::OnPointerDown(const PointerEvent& event)
{
    // During the lock a new touch is dropped entirely, so it can't replace the timer that ends the
    // lock.
    if (timedOut)
        return;
    ButtonKind::OnPointerDown(event);
    StartTimer(longPressTime, Bind<&LongPressButton::HandleLongPress>(*this));
}

template <class ButtonKind> void LongPressButton<ButtonKind>::OnPointerUp(const PointerEvent& event)
{
    ButtonKind::OnPointerUp(event);
    // During the lock the timer is the one that clears `timedOut`; stopping it here would leave
    // the button deaf to touches.
    if (!timedOut)
        StopTimer();
}

template <class ButtonKind> void LongPressButton<ButtonKind>::OnPointerExit(const PointerEvent& event)
{
    ButtonKind::OnPointerExit(event);
    if (!timedOut && EndsPress(event))
        StopTimer();
}

template <class ButtonKind> void LongPressButton<ButtonKind>::OnPointerClick(const PointerEvent& event)
{
    if (!timedOut)
        ButtonKind::OnPointerClick(event);
}

template <class ButtonKind>
void LongPressButton<ButtonKind>::StartTimer(float seconds, KESTimerBase::OnTimerCompleteCallback callback)
{
    // Stopping the old timer first keeps a single one running per button.
    StopTimer();
    timer = std::make_shared<KESCountdownTimer>(seconds, std::move(callback));
    timer->Start();
}

template <class ButtonKind> void LongPressButton<ButtonKind>::StopTimer()
{
    if (timer)
        timer->Stop();
}

template <class ButtonKind> void LongPressButton<ButtonKind>::HandleLongPress()
{
    // The button may have become non-interactable during the wait; then no lock begins.
    if (!this->IsInteractable())
        return;
    // The lock and its timer are set up before the event, so a listener that disables the button
    // has both undone by OnDisabled. With the default times, the event comes at 0.75 seconds and
    // the lock ends at about 0.85.
    timedOut = true;
    StartTimer(longPressTimeout, Bind<&LongPressButton::HandleTimeout>(*this));
    onLongPress();
}

template <class ButtonKind> void LongPressButton<ButtonKind>::OnDisabled()
{
    ButtonKind::OnDisabled();
    StopTimer();
    // The stopped timer can no longer clear the flag, so it is cleared here.
    timedOut = false;
}

template <class ButtonKind> void LongPressButton<ButtonKind>::Describe(FieldVisitor& fields)
{
    ButtonKind::Describe(fields);
    VORPEX_FIELDS(fields, longPressTime, longPressTimeout);
}

// The member templates are defined in this source file, so every kind of button used as a base
// needs an instantiation here.
template class LongPressButton<KESButton>;
template class LongPressButton<KESTMPButton>;

void KESPressReleaseTMPButton::OnPointerDown(const PointerEvent& event)
{
    KESTMPButton::OnPointerDown(event);
    // Set before the event, so that a listener disabling the button still brings about the
    // release.
    isPressed = true;
    onPress();
}

void KESPressReleaseTMPButton::OnPointerUp(const PointerEvent& event)
{
    KESTMPButton::OnPointerUp(event);
    Release();
}

void KESPressReleaseTMPButton::OnPointerExit(const PointerEvent& event)
{
    KESTMPButton::OnPointerExit(event);
    Release();
}

void KESPressReleaseTMPButton::OnDisabled()
{
    KESTMPButton::OnDisabled();
    Release();
}

void KESPressReleaseTMPButton::Release()
{
    // The flag is cleared before the event, so a nested call from a listener raises nothing. A
    // pointer that merely passes over doesn't raise it either.
    if (std::exchange(isPressed, false))
        onRelease();
}

void KESButtonVisualDisable::SetShowDisabled(bool showDisabled)
{
    // Repeated calls must stop here: a second disabling would save the grey colours as the
    // originals.
    if (!_targetButton || _showDisabled == showDisabled)
        return;
    _showDisabled = showDisabled;
    ColorBlock colors = _targetButton->Colors();
    if (showDisabled)
        colorsBefore = colors;
    const auto colorOf = [&](Color before) { return showDisabled ? colors.disabledColor : before; };
    // Only these four colours are swapped; the rest of the block stays as the button has it now,
    // even if it changed in the meantime.
    colors.normalColor = colorOf(colorsBefore.normalColor);
    colors.pressedColor = colorOf(colorsBefore.pressedColor);
    colors.highlightedColor = colorOf(colorsBefore.highlightedColor);
    colors.selectedColor = colorOf(colorsBefore.selectedColor);
    _targetButton->SetColors(colors);
}

void KESButtonVisualDisable::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields("targetButton", _targetButton);
}

} // namespace vorpex
