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

Color KESToggleColorTarget::*KESToggleColorTarget::FieldFor(ColorState argState) const
{
    switch (argState) {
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

Color KESToggleColorTarget::GetColor(ColorState argState) const
{
    if (const auto field = FieldFor(argState))
        return this->*field;
    KESLogger::LogErrorFormat("Unable to get the correct color for graphic. State {0} is unknown.",
                              static_cast<int>(argState));
    return activeOnColor;
}

bool KESToggleColorTarget::UpdateColors(ColorState argState, Color argColor)
{
    if (const auto field = FieldFor(argState)) {
        this->*field = argColor;
        return true;
    }
    KESLogger::LogErrorFormat("Unable to update colors for graphic. State {0} is unknown.",
                              static_cast<int>(argState));
    return false;
}

Color KESToggleColorTarget::GetColorForState(bool argInteractable, bool argIsOn) const
{
    if (argInteractable)
        return argIsOn ? activeOnColor : activeOffColor;
    return argIsOn ? inactiveOnColor : inactiveOffColor;
}

void KESToggleColorTarget::SetColorForState(bool argInteractable, bool argIsOn)
{
    if (graphic)
        graphic->color = GetColorForState(argInteractable, argIsOn);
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
    onToggleValueChanged(*this, argIsOn);
    UpdateColorTargets();
}

void KESToggle::SetIsOn(bool argIsOn)
{
    Toggle::SetIsOn(argIsOn);
    UpdateColorTargets();
}

void KESToggle::UpdateColorTargets()
{
    if (targetIcon && iconOff && iconOn)
        targetIcon->SetSprite(IsOn() ? iconOn : iconOff);
    for (KESToggleColorTarget& target : colorTargets)
        target.SetColorForState(IsSwitchedOn(), IsOn());
}

void KESToggle::InitializeDynamicToggle(const std::string& argText, std::shared_ptr<Sprite> argIconOn,
                                        std::shared_ptr<Sprite> argIconOff)
{
    if (label)
        label->SetText(argText);
    iconOn = std::move(argIconOn);
    iconOff = std::move(argIconOff);
    UpdateColorTargets();
}

void KESToggle::ApplyState(State state, Fade fade)
{
    Toggle::ApplyState(state, fade);
    UpdateColorTargets();
}

void KESToggle::Describe(FieldVisitor& fields)
{
    Toggle::Describe(fields);
    VORPEX_FIELDS(fields, targetIcon, iconOff, iconOn, label, colorTargets);
}

void KESToggleGroup::Populate(const std::vector<std::string>& argOptions, int argStartIndex,
                              int argMinWidthInToggles)
{
    const int count = static_cast<int>(argOptions.size());
    if (IsInitialized()) {
        KESLogger::LogError("Trying to populate a KESToggleGroup that has already been populated!");
        return;
    }
    if (count < 2) {
        KESLogger::LogError("Trying to populate a KESToggleGroup with less than two options!");
        return;
    }

    activeToggles.push_back(leftEndToggle);
    if (middleToggle && count == 2)
        middleToggle->Object().SetActive(false);
    for (int i = 1; middleToggle && i < count - 1; ++i) {
        if (i == 1) {
            activeToggles.push_back(middleToggle);
            continue;
        }
        SceneObject& copy = middleToggle->Object().Clone(middleToggle->Object().Parent());
        copy.SetSiblingIndex(i);
        activeToggles.emplace_back(copy.GetComponent<KESToggle>());
    }
    activeToggles.push_back(rightEndToggle);

    if (count < argMinWidthInToggles) {
        const float width = leftEndToggle->GetRectTransform().Size().x;
        for (const auto& toggle : activeToggles)
            toggle->GetRectTransform().SetSizeAlong(RectTransform::Axis::Horizontal,
                                                    width * static_cast<float>(argMinWidthInToggles) /
                                                        static_cast<float>(count));
    }
    SetToggleActive(argStartIndex);
    for (std::size_t i = 0; i < activeToggles.size(); ++i) {
        if (activeToggles[i]->label)
            activeToggles[i]->label->SetText(argOptions[i]);
        activeToggles[i]->onToggleValueChanged = Bind<&KESToggleGroup::HandleToggleChanged>(*this);
    }
}

void KESToggleGroup::PopulateDynamicTabs(int argTabCount, int argStartTabIndex)
{
    std::vector<std::string> options;
    for (int i = 0; i < argTabCount; ++i)
        options.push_back(Format("TempName{0}", i));
    Populate(options, argStartTabIndex);
}

void KESToggleGroup::SetToggleActive(int argIndex)
{
    if (!IsInitialized())
        return;
    const int chosen = std::clamp(argIndex, 0, static_cast<int>(activeToggles.size()) - 1);
    for (std::size_t i = 0; i < activeToggles.size(); ++i)
        activeToggles[i]->SetIsOn(static_cast<int>(i) == chosen);
    SetInteractable(true);
}

void KESToggleGroup::SetInteractable(bool argIsInteractable)
{
    for (const auto& toggle : activeToggles)
        toggle->SetInteractable(argIsInteractable && !toggle->IsOn());
}

KESToggle* KESToggleGroup::GetToggleAtIndex(int argIndex) const
{
    if (argIndex >= 0 && argIndex < static_cast<int>(activeToggles.size()))
        return activeToggles[argIndex].Get();
    KESLogger::LogErrorFormat("KESToggleGroup - Unable to access toggle at index {0}", argIndex);
    return nullptr;
}

void KESToggleGroup::HandleToggleChanged(KESToggle& argToggle, bool argIsOn)
{
    if (!argIsOn)
        return;
    int chosen = -1;
    for (std::size_t i = 0; i < activeToggles.size(); ++i) {
        if (activeToggles[i] == &argToggle)
            chosen = static_cast<int>(i);
        else
            activeToggles[i]->SetIsOn(false);
    }
    SetInteractable(true);
    onSelectionChanged(chosen);
}

void KESToggleGroup::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, leftEndToggle, middleToggle, rightEndToggle);
}

} // namespace vorpex
