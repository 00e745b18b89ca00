// Base of all controls: something that can be pressed, chosen and switched off.
#pragma once

#include "platform/draw/Texture.h"
#include "platform/ui/PointerEvents.h"

namespace vorpex
{

enum class ControlState { Normal, Highlighted, Pressed, Selected, Disabled };

/// A tint for each state of a control.
struct ColorBlock {
    Color normalColor = Color::White();
    Color highlightedColor{0.9607843f, 0.9607843f, 0.9607843f, 1};
    Color pressedColor{0.7843137f, 0.7843137f, 0.7843137f, 1};
    Color selectedColor{0.9607843f, 0.9607843f, 0.9607843f, 1};
    Color disabledColor{0.7843137f, 0.7843137f, 0.7843137f, 0.5019608f};
    float colorMultiplier = 1;
    float fadeDuration = 0.1f; // unscaled seconds
    bool operator==(const ColorBlock&) const = default;
    Color ColorFor(ControlState state) const;
    void Describe(FieldVisitor& fields);
};

class Selectable : public Component, public PointerHandler
{
public:
    using State = ControlState;
    enum class Transition { None, ColorTint, SpriteSwap };

    /// Takes the tint or the state's sprite; the graphic on the same object when the template names none.
    Ref<Graphic> targetGraphic;
    /// The controls that the arrow keys select from here.
    Ref<Selectable> up, down, left, right;

    /// The control's own flag, regardless of canvas groups above it.
    bool IsSwitchedOn() const { return isInteractable; }
    void SetInteractable(bool value);
    /// True when the control is active, its own flag is set and no canvas group above locks it.
    bool IsInteractable() const;

    const ColorBlock& Colors() const { return colors; }
    void SetColors(const ColorBlock& block);

    void Select();
    bool IsSelected() const;

    State CurrentState() const;
    /// Shows the present state, fading to it or at once.
    enum class Fade { Smooth, Instant };
    void ShowState(Fade fade = Fade::Smooth);

    bool Handles(PointerEventKind kind) const override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;

    void Describe(FieldVisitor& fields) override;

    /// Gets the back key while this control is selected. Returns true when it used the key, for example to
    /// close a list or end editing; otherwise the key goes on to the screen.
    virtual bool HandleBackKey() { return false; }
    /// While true, the arrow keys don't move the selection to a neighbouring control.
    virtual bool UsesArrowKeys() const { return false; }

protected:
    /// Override to make more graphics follow the state.
    virtual void ApplyState(State state, Fade fade);
    virtual void OnSelected() {}
    virtual void OnDeselected() {}
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class EventSystem;
    void ChangeSelection(bool isNowSelected);

    Transition transition = Transition::ColorTint;
    ColorBlock colors;
    std::shared_ptr<Sprite> highlightedSprite, pressedSprite, selectedSprite, disabledSprite;
    bool isInteractable = true;
    bool isPointerInside = false;
    bool isPointerDown = false;
};
VORPEX_ENUM_NAMES(Selectable::Transition, None, ColorTint, SpriteSwap);

} // namespace vorpex
