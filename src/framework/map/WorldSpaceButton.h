#pragma once

#include "framework/map/WorldSpaceButtonEvents.h"
#include "platform/ui/PointerEvents.h"
#include "platform/ui/controls/Selectable.h"

#include <vector>

namespace vorpex
{

class SpriteRenderer;
class WorldText;

/// Base of the buttons that stand in a camera's world and not on a canvas. Touches hit the object's
/// BoxCollider. Touches outside of the device's safe area do nothing.
class WorldSpaceButton : public Component, public WorldSpaceButtonEvents
{
public:
    enum class ButtonState { Normal, Highlighted, Pressed, Disabled, Selected };

    /// Takes another colour with each state. The block's fade isn't used.
    struct TargetSprite {
        Ref<SpriteRenderer> spriteRenderer;
        ColorBlock colorBlock;
        void SetState(ButtonState state);
        void Describe(FieldVisitor& fields);
    };
    struct TargetText {
        Ref<WorldText> textMesh;
        ColorBlock colorBlock;
        void SetState(ButtonState state);
        void Describe(FieldVisitor& fields);
    };

    bool IsInteractable() const { return isInteractable; }
    void SetInteractable(bool argIsInteractable);
    virtual void SetButtonState(ButtonState state);
    /// When set, a click counts only after the pointer has been released or has left the button.
    void SetCancelOnDrag(bool cancels) { cancelOnPointerExit = cancels; }
    /// The running touch won't click: a list has begun to scroll with it.
    void CancelButtonClick();

    /// The new colours show from the next state on. Other indices are ignored.
    void SetColorBlockForSprite(std::size_t index, const ColorBlock& block);
    void SetColorBlockForText(std::size_t index, const ColorBlock& block);

    bool ContainsWorldPoint(Vector2 point) const;
    bool ContainsScreenPoint(Vector2 screenPoint, const Camera& camera) const;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    /// Called with the state to show after a touch, a cancelled click, or a change of SetInteractable.
    virtual void FollowInteraction(ButtonState) {}

private:
    static bool IsInputBlocked(Vector2 screenPoint);
    ButtonState RestingState() const { return isInteractable ? ButtonState::Normal : ButtonState::Disabled; }

    void OnPointerDown(const PointerEvent& event);
    void OnPointerUp(const PointerEvent& event);
    void OnPointerClick(const PointerEvent& event);
    void OnPointerEnter(const PointerEvent& event);
    void OnPointerExit(const PointerEvent& event);
    void OnPointerDragStarted(const PointerEvent& event)
    {
        pointerEvents.onPointerDragStarted(event.position);
    }
    void OnPointerDragEnded(const PointerEvent& event) { pointerEvents.onPointerDragEnded(event.position); }
    void OnPointerDrag(const PointerEvent& event) { pointerEvents.onPointerDrag(event.position); }

    bool isInteractable = true;
    bool cancelOnPointerExit = false;
    Ref<PointerTrigger> eventTrigger; // on this object unless set
    std::vector<TargetSprite> targetSprites;
    std::vector<TargetText> targetTexts;

    ButtonState currentButtonState = ButtonState::Normal;
    bool isHighlighted = false;
    // State of the running touch.
    bool triggeredPointerDown = false;
    bool triggeredPointerExit = false;
    bool cancelButtonClick = false;
};

} // namespace vorpex
