/*
 * Flips a state on a click and shows it by enabling one of two graphics. Clicks and setters meet
 * in Set, which has the group switch off the others before it stores the new state. A toggle is in
 * its group's list only while active, so hidden ones take no part in the choice.
 */
#include "platform/ui/controls/Toggle.h"

#include "platform/base/Ranges.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Graphic.h"

#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(Toggle);
VORPEX_COMPONENT(ToggleGroup);

void Toggle::SetIsOn(bool value)
{
    Set(value, Notify::Yes);
}

void Toggle::SetIsOnSilently(bool value)
{
    Set(value, Notify::No);
}

void Toggle::Set(bool value, Notify notify)
{
    if (isOn == value)
        return;
    // An inactive toggle changes freely; JoinGroup settles any conflict once it is enabled.
    if (group && IsActive()) {
        if (value)
            group->SwitchOthersOff(*this, notify);
        else if (!group->mayAllBeOff && group->ActiveToggle() == this)
            return; // a group that needs a choice keeps its last one
    }
    isOn = value;
    ShowValue();
    if (notify == Notify::Yes)
        onValueChanged(isOn);
}

void Toggle::SetGroup(ToggleGroup* argGroup)
{
    if (group.Get() == argGroup)
        return;
    // Must come before the assignment, since the old list is reached through the old group.
    if (group)
        std::erase(group->toggles, this);
    group = argGroup;
    if (IsActive())
        JoinGroup();
}

void Toggle::JoinGroup()
{
    if (!group)
        return;
    if (!Contains(group->toggles, this))
        group->toggles.emplace_back(*this);
    // The last to join wins: a toggle that arrives switched on turns off the one that was on
    // before.
    if (isOn)
        group->SwitchOthersOff(*this, Notify::Yes);
}

void Toggle::ShowValue()
{
    if (onGraphic)
        onGraphic->SetEnabled(isOn);
    if (offGraphic)
        offGraphic->SetEnabled(!isOn);
}

bool Toggle::Handles(PointerEventKind kind) const
{
    return kind == PointerEventKind::Click || Selectable::Handles(kind);
}

void Toggle::OnPointerClick(const PointerEvent&)
{
    if (IsInteractable())
        SetIsOn(!isOn);
}

void Toggle::OnEnabled()
{
    Selectable::OnEnabled();
    ShowValue();
    JoinGroup();
}

void Toggle::OnDisabled()
{
    Selectable::OnDisabled();
    if (group)
        std::erase(group->toggles, this);
}

void Toggle::Describe(FieldVisitor& fields)
{
    Selectable::Describe(fields);
    VORPEX_FIELDS(fields, isOn, group, onGraphic, offGraphic);
}

Toggle* ToggleGroup::ActiveToggle() const
{
    for (const Ref<Toggle>& toggle : toggles)
        if (toggle && toggle->IsOn())
            return toggle.Get();
    return nullptr;
}

void ToggleGroup::SwitchOthersOff(const Toggle& chosen, Toggle::Notify notify)
{
    // Iterates over a copy, because a callback may disable or regroup toggles and so change the
    // list.
    const auto members = toggles;
    for (const Ref<Toggle>& toggle : members) {
        if (!toggle || toggle == &chosen || !toggle->isOn)
            continue;
        // Written directly, as Set would refuse to switch off the only active choice of a group
        // that needs one.
        toggle->isOn = false;
        toggle->ShowValue();
        if (notify == Toggle::Notify::Yes)
            toggle->onValueChanged(false);
    }
}

void ToggleGroup::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, mayAllBeOff);
}

} // namespace vorpex
