#pragma once

#include "platform/scene/Template.h"
#include "tools/generator/Phase.h"
#include "tools/scenes/generator/Forward.h"

namespace vorpex
{

/// The buttons of all phases, by family, and the popup that describes the one under the pointer.
class GeneratorPhasePanel : public Component
{
public:
    /// Whether the placement buttons offer it.
    static bool IsBubbleTypeSupported(BubbleType type);

    void Describe(FieldVisitor& fields) override;

protected:
    /// Makes the buttons. In OnCreated, the generator might not have given the phases their colours yet.
    void OnStarted() override;
    void OnFrame(float seconds) override;

private:
    void AddPhaseLabel(const std::string& labelName);
    GeneratorPhaseButton& AddPhaseButton();
    void SetupPlacementPhaseButton(GeneratorPhaseButton& button, const std::string& typePrefix);
    void OnPhaseButtonClicked(const PhasePtr& phase);
    const GeneratorPhaseButton* FindButtonToDescribe() const;

    Ref<GeneratorController> generator;
    Ref<SceneObject> phaseLayoutGroup;
    std::shared_ptr<Template> labelTemplate;
    std::shared_ptr<Template> phaseButtonTemplate;
    Ref<GeneratorPhaseButton> placeSpecialsPhaseButton;
    Ref<GeneratorPhaseButton> placeObstaclesPhaseButton;
    Ref<Toggle> showTooltipsToggle;
    Ref<RectTransform> phaseInfoPopupTransform;
    Ref<TextLabel> phaseInfoPopupText;
    float phaseInfoPopupDelay = 0.6f; // seconds

    std::vector<Ref<GeneratorPhaseButton>> buttons;
};

} // namespace vorpex
