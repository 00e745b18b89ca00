/*
 * Puts one phase, or the members of a sub-group, behind a button and tells which of them is
 * current. Both forms of Offer fill the phase list, and the first drop-down's value is the index
 * into it, so options and phases must keep the same order. Pointer events note whether and since
 * when the pointer is over the button; a caller reads this through SecondsHovered to decide when
 * to show the description.
 */
#include "tools/scenes/generator/phases/GeneratorPhaseButton.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/DropDown.h"

#include <cmath>

namespace vorpex
{

VORPEX_COMPONENT(GeneratorPhaseButton);

static double SecondsSinceStart()
{
    return World::Current().Time().sinceStart;
}

void GeneratorPhaseButton::OnCreated()
{
    const auto enter = [this](const PointerEvent&) {
        pointerIsWithin = true;
        pointerEnteredTime = SecondsSinceStart();
    };
    auto& trigger = Object().GetOrAddComponent<PointerTrigger>();
    trigger.On(PointerEventKind::Enter) += {*this, enter};
    trigger.On(PointerEventKind::Exit) += {*this, [this](const PointerEvent&) { pointerIsWithin = false; }};
    // A click counts as leaving, so SecondsHovered gives nothing until the pointer enters again or
    // rests on an entry of the list.
    button->onClick += {*this, [this] { pointerIsWithin = false; }};

    for (const Ref<DropDown>& dropdown : dropdowns) {
        const auto scroll = [this, dropdown](const PointerEvent& event) {
            OnMouseWheelScrolled(*dropdown, event.wheel);
        };
        dropdown->Object().GetOrAddComponent<PointerTrigger>().On(PointerEventKind::Scroll) +=
            {*this, scroll};
    }
}

void GeneratorPhaseButton::Offer(const PhasePtr& phase)
{
    phases = {phase};
    dropdowns.front()->Object().SetActive(false);
    ShowCaption(phase->buttonName);
}

void GeneratorPhaseButton::Offer(const PhaseSubGroup& subGroup)
{
    phases = subGroup.itemPhases;
    dropdowns.front()->SetOptions(subGroup.itemNames);
    ShowCaption(subGroup.baseText);
}

void GeneratorPhaseButton::ShowCaption(const std::string& caption)
{
    Object().SetName(caption);
    label->SetText(caption);
    backgroundImage->color = phases.front()->buttonBgColor;
}

PhasePtr GeneratorPhaseButton::CurrentPhase() const
{
    return phases.empty() ? nullptr : phases[dropdowns.front()->Value()];
}

std::optional<double> GeneratorPhaseButton::SecondsHovered() const
{
    if (!pointerIsWithin && dropdowns.front()->HoveredIndex() < 0)
        return std::nullopt;
    // Over the open list, the time still runs from when the pointer entered the button.
    return SecondsSinceStart() - pointerEnteredTime;
}

std::string GeneratorPhaseButton::GetCurrDescription() const
{
    if (phases.empty())
        return {};
    const int hovered = dropdowns.front()->HoveredIndex();
    const Phase& phase = hovered >= 0 ? *phases[hovered] : *CurrentPhase();
    return phase.GetLongDescription(phase.subGroupText.empty() ? "" : phase.subGroupText + " ");
}

void GeneratorPhaseButton::OnMouseWheelScrolled(DropDown& dropdown, float scrollDelta)
{
    // A touchpad sends many small steps.
    if (std::abs(scrollDelta) <= 0.3f || SecondsSinceStart() - lastTimeCycledFromMouseWheel <= 0.05)
        return;
    lastTimeCycledFromMouseWheel = SecondsSinceStart();
    const int count = static_cast<int>(dropdown.Options().size());
    // Adding count - 1 steps back by one without a negative remainder: with 4 options, a positive
    // delta turns 0 into (0 + 3) % 4 = 3, and a negative one turns 3 into 4 % 4 = 0.
    dropdown.SetValue((dropdown.Value() + (scrollDelta > 0 ? count - 1 : 1)) % count);
}

void GeneratorPhaseButton::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, backgroundImage, button, label, dropdowns);
}

} // namespace vorpex
