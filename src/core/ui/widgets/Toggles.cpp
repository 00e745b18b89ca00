/*
 * Keeps icons and colours of a switch in step with its state, and joins such switches into a bar
 * with one choice. A tap reaches the toggle's own handler, which tells its listener and then
 * repaints. In a bar that listener is the group: it switches the other toggles off, makes them
 * tappable again and reports the chosen index. A group must be populated, once, before its toggles
 * can be chosen or fetched.
 */
#include "core/ui/widgets/Toggles.h"

#include "core/containers/KESLogger.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(KESToggle);
VORPEX_COMPONENT(KESToggleGroup);

// The one place that maps a state to its colour, used for reading and for writing. A number
// outside the enumeration gives null, which both callers log.
Color KESToggleColorTarget::* KESToggleColorTarget::FieldFor(ColorState state) const
{
    switch (state) {
    case ColorState::ActiveOn:
        return &KESToggleColorTarget::activeOnColor;
    case ColorState::ActiveOff:
        return &KESToggleColorTarget::activeOffColor;
    case ColorState::InactiveOn:
        return &KESToggleColorTarget::inactiveOnColor;
    case ColorState::InactiveOff:
        return &KESToggleColorTarget::inactiveOffColor;
    }
    return nullptr;
}

Color KESToggleColorTarget::GetColor(ColorState state) const
{
    if (const auto field = FieldFor(state))
        return this->*field;
    KESLogger::LogErrorFormat("Unable to get the correct color for graphic. State {0} is unknown.",
                              static_cast<int>(state));
    return activeOnColor;
}

// Changes the stored colour only; the graphic shows it after the next SetColorForState.
bool KESToggleColorTarget::UpdateColors(ColorState state, Color color)
{
    if (const auto field = FieldFor(state)) {
        this->*field = color;
        return true;
    }
    KESLogger::LogErrorFormat("Unable to update colors for graphic. State {0} is unknown.",
                              static_cast<int>(state));
    return false;
}

Color KESToggleColorTarget::GetColorForState(bool interactable, bool isOn) const
{
    if (interactable)
        return isOn ? activeOnColor : activeOffColor;
    return isOn ? inactiveOnColor : inactiveOffColor;
}

void KESToggleColorTarget::SetColorForState(bool interactable, bool isOn)
{
    if (graphic)
        graphic->color = GetColorForState(interactable, isOn);
}

void KESToggleColorTarget::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, graphic, activeOnColor, activeOffColor, inactiveOnColor, inactiveOffColor);
}

void KESToggle::OnCreated()
{
    Toggle::OnCreated();
    onValueChanged += Bind<&KESToggle::HandleValueChanged>(*this);
}

void KESToggle::HandleValueChanged(bool argIsOn)
{
    // The listener goes first, so whatever it changes on this toggle is already seen by the
    // repaint.
    onToggleValueChanged(*this, argIsOn);
    UpdateColorTargets();
}

void KESToggle::SetIsOn(bool argIsOn)
{
    Toggle::SetIsOn(argIsOn);
    // Repaints directly instead of counting on the base to report the change.
    UpdateColorTargets();
}

void KESToggle::UpdateColorTargets()
{
    // Without both icons the image keeps the sprite it has.
    if (targetIcon && iconOff && iconOn)
        targetIcon->SetSprite(IsOn() ? iconOn : iconOff);
    // The first argument is the interactable flag and the second the on state, despite the similar
    // names.
    for (KESToggleColorTarget& target : colorTargets)
        target.SetColorForState(IsSwitchedOn(), IsOn());
}

void KESToggle::InitializeDynamicToggle(const std::string& text, std::shared_ptr<Sprite> argIconOn,
                                        std::shared_ptr<Sprite> argIconOff)
{
    if (label)
        label->SetText(text);
    // Icons left out of the call are null and replace earlier ones, after which the image's sprite
    // is no longer switched.
    iconOn = std::move(argIconOn);
    iconOff = std::move(argIconOff);
    UpdateColorTargets();
}

void KESToggle::ApplyState(State state, Fade fade)
{
    Toggle::ApplyState(state, fade);
    // After the base, so that these colours win where both paint the same graphic.
    UpdateColorTargets();
}

void KESToggle::Describe(FieldVisitor& fields)
{
    Toggle::Describe(fields);
    VORPEX_FIELDS(fields, targetIcon, iconOff, iconOn, label, colorTargets);
}

void KESToggleGroup::Populate(const std::vector<std::string>& options, int startIndex, int minWidthInToggles)
{
    const int count = static_cast<int>(options.size());
    if (IsInitialized()) {
        KESLogger::LogError("Trying to populate a KESToggleGroup that has already been populated!");
        return;
    }
    // Both end toggles are always used, so two is the smallest bar.
    if (count < 2) {
        KESLogger::LogError("Trying to populate a KESToggleGroup with less than two options!");
        return;
    }

    activeToggles.push_back(leftEndToggle);
    if (middleToggle && count == 2)
        middleToggle->Object().SetActive(false);
    // The template itself becomes the first middle tab and copies follow: four options give left,
    // middle, one copy and right, at indices 0 to 3.
    for (int i = 1; middleToggle && i < count - 1; ++i) {
        if (i == 1) {
            activeToggles.push_back(middleToggle);
            continue;
        }
        SceneObject& copy = middleToggle->Object().Clone(middleToggle->Object().Parent());
        // The tab index serves as the sibling index, which puts the copy in its place only if the
        // left end is the parent's first child.
        copy.SetSiblingIndex(i);
        activeToggles.emplace_back(copy.GetComponent<KESToggle>());
    }
    activeToggles.push_back(rightEndToggle);

    if (count < minWidthInToggles) {
        // Read before the loop, which resizes the left end as well. With a width of 100, two tabs
        // and a minimum of 4, each becomes 200 wide, 400 together.
        const float width = leftEndToggle->GetRectTransform().Size().x;
        for (const auto& toggle : activeToggles)
            toggle->GetRectTransform().SetSizeAlong(RectTransform::Axis::Horizontal,
                                                    width * static_cast<float>(minWidthInToggles) /
                                                        static_cast<float>(count));
    }
    // Done before the group listens to its toggles, so the starting choice isn't reported through
    // onSelectionChanged.
    SetToggleActive(startIndex);
    for (std::size_t i = 0; i < activeToggles.size(); ++i) {
        if (activeToggles[i]->label)
            activeToggles[i]->label->SetText(options[i]);
        // Assigned rather than added: a listener set on the toggle before this is replaced.
        activeToggles[i]->onToggleValueChanged = Bind<&KESToggleGroup::HandleToggleChanged>(*this);
    }
}

void KESToggleGroup::PopulateDynamicTabs(int tabCount, int startTabIndex)
{
    std::vector<std::string> options;
    for (int i = 0; i < tabCount; ++i)
        options.push_back(Format("TempName{0}", i));
    // Fewer than two tabs are refused there, with an error in the log.
    Populate(options, startTabIndex);
}

void KESToggleGroup::SetToggleActive(int index)
{
    if (!IsInitialized())
        return;
    // With three tabs, 7 chooses index 2 and -1 chooses index 0.
    const int chosen = std::clamp(index, 0, static_cast<int>(activeToggles.size()) - 1);
    for (std::size_t i = 0; i < activeToggles.size(); ++i)
        activeToggles[i]->SetIsOn(static_cast<int>(i) == chosen);
    // Comes after the switching because it reads IsOn(). It also unlocks a bar that was locked
    // with SetInteractable(false).
    SetInteractable(true);
}

void KESToggleGroup::SetInteractable(bool isInteractable)
{
    for (const auto& toggle : activeToggles)
        toggle->SetInteractable(isInteractable && !toggle->IsOn());
}

KESToggle* KESToggleGroup::GetToggleAtIndex(int index) const
{
    // Before Populate the list is empty, so every index ends in the error and null.
    if (index >= 0 && index < static_cast<int>(activeToggles.size()))
        return activeToggles[index].Get();
    KESLogger::LogErrorFormat("KESToggleGroup - Unable to access toggle at index {0}", index);
    return nullptr;
}

void KESToggleGroup::HandleToggleChanged(KESToggle& toggle, bool isOn)
{
    // Toggles that are switched off below may report back here; leaving at once keeps that from
    // starting another round.
    if (!isOn)
        return;
    int chosen = -1;
    for (std::size_t i = 0; i < activeToggles.size(); ++i) {
        if (activeToggles[i] == &toggle)
            chosen = static_cast<int>(i);
        else
            activeToggles[i]->SetIsOn(false);
    }
    SetInteractable(true);
    // Last, so the listener finds the whole bar settled and may change the choice itself.
    onSelectionChanged(chosen);
}

void KESToggleGroup::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, leftEndToggle, middleToggle, rightEndToggle);
}

} // namespace vorpex
