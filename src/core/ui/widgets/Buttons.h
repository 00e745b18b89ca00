// Buttons with texts, long presses and separate presses and releases.
#pragma once

#include "core/time/KESTimers.h"
#include "platform/ui/controls/Button.h"

#include <memory>
#include <vector>

namespace vorpex
{

class KESButton : public Button
{
public:
    Ref<TextLabel> label;
    void Describe(FieldVisitor& fields) override;
};

/// A button that tints further graphics, besides its own, according to its state.
class KESTMPButton : public Button
{
public:
    struct TransitionTarget {
        Ref<Graphic> graphic;
        ColorBlock colors;
        void Describe(FieldVisitor& fields);
    };
    std::vector<TransitionTarget> additionalTransitionTargets;
    Ref<TextLabel> label;
    void Describe(FieldVisitor& fields) override;

protected:
    void ApplyState(State state, Fade fade) override;
};

/// Raises onLongPress when a finger rests on it. For `longPressTimeout` after that it ignores all touches, so
/// that lifting the finger is no click; a finger lifted later clicks as well.
template <class ButtonKind> class LongPressButton : public ButtonKind
{
public:
    ListenerList<> onLongPress;

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnDisabled() override;
    /// Whether leaving the button like this ends the press.
    virtual bool EndsPress(const PointerEvent& /*exit*/) const { return true; }

private:
    void StartTimer(float seconds, KESTimerBase::OnTimerCompleteCallback callback);
    void StopTimer();
    void HandleLongPress();
    void HandleTimeout() { timedOut = false; }

    float longPressTime = 0.75f;   // seconds
    float longPressTimeout = 0.1f; // seconds
    bool timedOut = false;
    std::shared_ptr<KESTimerBase> timer;
};

class KESLongPressButton : public LongPressButton<KESButton>
{
};

class KESLongPressTMPButton : public LongPressButton<KESTMPButton>
{
protected:
    /// An exit without pointer movement means that the button moved away, which doesn't end the press.
    bool EndsPress(const PointerEvent& exit) const override { return exit.delta != Vector2(); }
};

/// Each press is followed by exactly one release: when the finger lifts or slides off, or the button
/// vanishes.
class KESPressReleaseTMPButton : public KESTMPButton
{
public:
    ListenerList<> onPress;
    ListenerList<> onRelease;

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;

protected:
    void OnDisabled() override;

private:
    void Release();
    bool isPressed = false;
};

/// Makes a button look disabled while it goes on working.
class KESButtonVisualDisable : public Component
{
public:
    Button* targetButton() const { return _targetButton.Get(); }
    bool showDisabled() const { return _showDisabled; }
    void SetShowDisabled(bool showDisabled);
    void VisuallyDisableButton() { SetShowDisabled(true); }
    void VisuallyEnableButton() { SetShowDisabled(false); }
    void Describe(FieldVisitor& fields) override;

private:
    Ref<Button> _targetButton;
    ColorBlock colorsBefore;
    bool _showDisabled = false;
};

} // namespace vorpex
