/*
 * Connects the colour switches and the two height controls to the generator's parameters. These
 * are the only state: a click or a finished edit changes them, brings the values that depend on
 * them into line, rewrites the controls from them and adds a history state. The rewriting is
 * silent, so it doesn't set off the handlers again.
 */
#include "tools/scenes/generator/GeneratorParameterPanel.h"

#include "platform/base/Numbers.h"
#include "platform/ui/Image.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/InputField.h"
#include "platform/ui/controls/Toggle.h"
#include "tools/generator/GeneratorPhases.h"
#include "tools/scenes/common/BubbleToolsDefinitions.h"
#include "tools/scenes/generator/GeneratorController.h"

namespace vorpex
{

VORPEX_COMPONENT(GeneratorParameterPanel);

void GeneratorParameterPanel::HeightControls::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, input, decreaseButton, increaseButton);
}

void GeneratorParameterPanel::OnCreated()
{
    SetupBubbleToggles();
    SetupLevelHeightUI(minHeight, generator->parameters.minHeight);
    SetupLevelHeightUI(maxHeight, generator->parameters.maxHeight);
}

void GeneratorParameterPanel::ResyncUIWithParameters()
{
    const GeneratorParams& parameters = generator->parameters;
    minHeight.input->SetTextSilently(std::to_string(parameters.minHeight));
    maxHeight.input->SetTextSilently(std::to_string(parameters.maxHeight));
    // Runs over the toggles that exist, so before SetupBubbleToggles has made them only the
    // heights are shown.
    for (std::size_t color = 0; color < bubbleToggles.size(); ++color)
        bubbleToggles[color]->SetIsOnSilently(parameters.basicColorsActive[color]);
}

void GeneratorParameterPanel::SetupBubbleToggles()
{
    for (const auto& sprite : BubbleToolsDefinitions::instance()->colorTextures) {
        // The number of toggles so far is the next colour: 0 for the first, 1 for the second. It
        // has to match the index in basicColorsActive.
        const int color = static_cast<int>(bubbleToggles.size());
        Toggle& toggle = *bubbleToggleTemplate->Instantiate<Toggle>(bubbleColoredContainer.Get());
        toggle.Object().SetName("Color " + std::to_string(color));
        for (Image* image : toggle.Object().GetComponentsInChildren<Image>(SceneObject::Inactive::Include))
            image->SetSprite(sprite);
        toggle.onValueChanged += {*this, [this, color](bool isOn) { OnColorToggled(color, isOn); }};
        bubbleToggles.emplace_back(toggle);
    }
}

void GeneratorParameterPanel::OnColorToggled(int color, bool isOn)
{
    generator->parameters.basicColorsActive[color] = isOn;
    // The colour just switched on wins over its rivals. Switching one off doesn't bring them back.
    if (isOn)
        for (const int rival : generator->definitions->GetColorsThatCantBeUsedWithColor(color))
            generator->parameters.basicColorsActive[rival] = false;
    ResyncUIWithParameters();
    GeneratorPhases::ChangeColor();
    generator->AddNewHistoryState();
}

// The listeners keep a reference to `height`, a field of the generator's parameters. Loading
// assigns to that object as a whole, so the reference stays good and sees the new value.
void GeneratorParameterPanel::SetupLevelHeightUI(const HeightControls& controls, int& height)
{
    constexpr int STEP = 2; // a long row and a short one
    // Not with each typed digit: the 4 of a maximum of 40 would be raised to the minimum at once.
    const auto takeText = [this, &height](const std::string& text) {
        // A text that isn't a number keeps the old height, and the field is rewritten with it.
        SetHeight(height, ParseInt(text).value_or(height));
    };
    controls.input->onEditingEnded += {*this, takeText};
    controls.decreaseButton->onClick += {*this, [this, &height] { SetHeight(height, height - STEP); }};
    controls.increaseButton->onClick += {*this, [this, &height] { SetHeight(height, height + STEP); }};
}

void GeneratorParameterPanel::SetHeight(int& height, int rows)
{
    height = std::clamp(rows, 1, HexGridBase::MAX_ROWS - 1);
    GeneratorParams& parameters = generator->parameters;
    // `height` is one of these two, so the new value is already seen here. The minimum never gives
    // way: with 20 and 20, raising the minimum to 22 lifts the maximum to 22, while lowering the
    // maximum to 18 puts it back to 20.
    parameters.maxHeight = std::max(parameters.maxHeight, parameters.minHeight);
    ResyncUIWithParameters();
    generator->AddNewHistoryState();
}

void GeneratorParameterPanel::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, generator, bubbleColoredContainer, bubbleToggleTemplate, minHeight,
                           maxHeight);
}

} // namespace vorpex
