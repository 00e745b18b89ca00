/*
 * Declares a scene component that edits the generator's parameters in place and keeps only its
 * controls, so whoever changes the parameters elsewhere has to call for a resync.
 */
#pragma once

#include "platform/scene/Template.h"
#include "tools/scenes/generator/Forward.h"

namespace vorpex
{

/// The generator's switches for the colours, and its two heights.
class GeneratorParameterPanel : public Component
{
public:
    void ResyncUIWithParameters();

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    struct HeightControls {
        Ref<InputField> input;
        Ref<Button> decreaseButton;
        Ref<Button> increaseButton;
        void Describe(FieldVisitor& fields);
    };

    void SetupBubbleToggles();
    void OnColorToggled(int color, bool isOn);
    // `height` has to live as long as the controls, whose listeners hold on to it.
    void SetupLevelHeightUI(const HeightControls& controls, int& height);
    void SetHeight(int& height, int rows);

    Ref<GeneratorController> generator;
    Ref<SceneObject> bubbleColoredContainer;
    std::shared_ptr<Template> bubbleToggleTemplate;
    HeightControls minHeight;
    HeightControls maxHeight;
    // Filled once by SetupBubbleToggles; the position is also the index in basicColorsActive.
    std::vector<Ref<Toggle>> bubbleToggles; // by colour
};

} // namespace vorpex
