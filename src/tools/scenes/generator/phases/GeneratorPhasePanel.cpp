/*
 * Makes a button for each phase or sub-group of the catalogue, sets up the two placement buttons,
 * and then on each frame shows or hides the popup that describes a button. A click on a phase
 * button runs the phase's own action if it has one, and otherwise hands the phase to the
 * generator. The placement buttons hold no phase: they pass the names chosen in their two
 * drop-downs on to the placement.
 */
#include "tools/scenes/generator/phases/GeneratorPhasePanel.h"

#include "platform/ui/ScreenPoints.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/DropDown.h"
#include "platform/ui/controls/Toggle.h"
#include "tools/generator/GeneratorPhases.h"
#include "tools/generator/PatternPlacement.h"
#include "tools/scenes/generator/GeneratorController.h"
#include "tools/scenes/generator/phases/GeneratorPhaseButton.h"

namespace vorpex
{

VORPEX_COMPONENT(GeneratorPhasePanel);

// The buttons.

void GeneratorPhasePanel::OnStarted()
{
    for (const PhaseGroup& group : GeneratorPhases::phaseGroups()) {
        AddPhaseLabel(group.title);
        // A child is either a single phase or a sub-group; the generic lambda lets its type choose
        // the form of Offer.
        for (const auto& child : group.children)
            std::visit([this](const auto& phases) { AddPhaseButton().Offer(phases); }, child);
    }
    SetupPlacementPhaseButton(*placeSpecialsPhaseButton, "Special");
    SetupPlacementPhaseButton(*placeObstaclesPhaseButton, "Obstacle");
    RequestFrames();
}

void GeneratorPhasePanel::AddPhaseLabel(const std::string& labelName)
{
    if (labelName == "Symmetry:")
        AddPhaseLabel({}); // a spacer
    labelTemplate->Instantiate<TextLabel>(phaseLayoutGroup.Get())->SetText(labelName);
}

GeneratorPhaseButton& GeneratorPhasePanel::AddPhaseButton()
{
    auto& added = *phaseButtonTemplate->Instantiate<GeneratorPhaseButton>(phaseLayoutGroup.Get());
    // The phase is asked for at the click, not now, so that the choice then made in the drop-down
    // counts.
    added.button->onClick += {*this, [this, &added] { OnPhaseButtonClicked(added.CurrentPhase()); }};
    // Only buttons in this list can get a description; the placement buttons are never added to
    // it.
    buttons.emplace_back(added);
    return added;
}

void GeneratorPhasePanel::OnPhaseButtonClicked(const PhasePtr& phase)
{
    if (phase->onClickAction)
        phase->onClickAction();
    else
        generator->RunSinglePhase(phase);
}

bool GeneratorPhasePanel::IsBubbleTypeSupported(BubbleType type)
{
    using enum BubbleType;
    return type != SpecialDownward && type != ObstacleCounter && type != ObstacleRandom;
}

void GeneratorPhasePanel::SetupPlacementPhaseButton(GeneratorPhaseButton& button,
                                                    const std::string& typePrefix)
{
    std::vector<std::string> typeNames;
    // The list shows the names without their prefix. The click puts it back, so both must use the
    // same one.
    for (const auto& [value, name] : EnumNames<BubbleType>::ROWS)
        if (name.starts_with(typePrefix) && IsBubbleTypeSupported(static_cast<BubbleType>(value)))
            typeNames.emplace_back(name.substr(typePrefix.size()));
    std::vector<std::string> windowNames;
    for (const auto& [value, name] : EnumNames<PlacementWindow>::ROWS)
        windowNames.emplace_back(name);

    // The first drop-down holds the types and the second the windows. With fewer than two, at()
    // throws.
    DropDown& types = *button.dropdowns.at(0);
    DropDown& windows = *button.dropdowns.at(1);
    types.SetOptions(std::move(typeNames));
    windows.SetOptions(std::move(windowNames));
    const auto place = [&types, &windows, typePrefix] {
        GeneratorPhases::PerformSpecialsObstaclesPlacement(typePrefix + types.Options()[types.Value()],
                                                           windows.Options()[windows.Value()]);
    };
    button.button->onClick += {button, place};
}

// The description.

void GeneratorPhasePanel::OnFrame(float)
{
    const GeneratorPhaseButton* hovered = FindButtonToDescribe();
    phaseInfoPopupTransform->Object().SetActive(hovered != nullptr);
    if (!hovered)
        return;
    phaseInfoPopupText->SetText(hovered->GetCurrDescription());
    const Rect button = WorldRectOf(hovered->GetRectTransform());
    const float width = WorldRectOf(*phaseInfoPopupTransform).width;
    // The popup's width sets its distance from the button: with button.x at 500 and a width of
    // 100, it goes to x = 500 - 104 = 396.
    phaseInfoPopupTransform->SetPosition(
        {button.x - 1.04f * width, button.Center().y, phaseInfoPopupTransform->Depth()});
}

const GeneratorPhaseButton* GeneratorPhasePanel::FindButtonToDescribe() const
{
    if (!showTooltipsToggle->IsOn())
        return nullptr;
    for (const Ref<GeneratorPhaseButton>& button : buttons)
        if (button->SecondsHovered().value_or(0) > phaseInfoPopupDelay)
            return button.Get();
    return nullptr;
}

void GeneratorPhasePanel::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, generator, phaseLayoutGroup, labelTemplate, phaseButtonTemplate,
                           placeSpecialsPhaseButton, placeObstaclesPhaseButton);
    VORPEX_REQUIRED_FIELDS(fields, showTooltipsToggle, phaseInfoPopupTransform, phaseInfoPopupText);
    VORPEX_FIELDS(fields, phaseInfoPopupDelay);
}

} // namespace vorpex
