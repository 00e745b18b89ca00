// Switches, alone or as one choice of several.
#pragma once

#include "platform/ui/controls/Selectable.h"

#include <vector>

namespace vorpex
{

class Toggle : public Selectable
{
public:
    /// Only when the state really changes, by a tap or by code.
    ListenerList<bool> onValueChanged;

    bool IsOn() const { return isOn; }
    void SetIsOn(bool value);
    /// Raises no events, neither here nor on the group's other toggles that it switches off.
    void SetIsOnSilently(bool value);

    ToggleGroup* Group() const { return group.Get(); }
    void SetGroup(ToggleGroup* argGroup);

    bool Handles(PointerEventKind kind) const override;
    void OnPointerClick(const PointerEvent& event) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class ToggleGroup;
    enum class Notify { Yes, No };
    void Set(bool value, Notify notify);
    void JoinGroup();
    void ShowValue();

    bool isOn = false;
    Ref<ToggleGroup> group;
    Ref<Graphic> onGraphic;  // shown while on: a check mark
    Ref<Graphic> offGraphic; // shown while off
};

/// At most one of its toggles is on. The old one goes off, its callback included, before the new one's own
/// callback runs.
class ToggleGroup : public Component
{
public:
    bool mayAllBeOff = false; // false: a toggle goes off only when another goes on

    /// Null when none is on.
    Toggle* ActiveToggle() const;
    bool IsAnyOn() const { return ActiveToggle() != nullptr; }

    void Describe(FieldVisitor& fields) override;

private:
    friend class Toggle;
    void SwitchOthersOff(const Toggle& chosen, Toggle::Notify notify);
    std::vector<Ref<Toggle>> toggles; // active ones
};

} // namespace vorpex
