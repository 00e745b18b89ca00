#include "framework/victory/views/DOVVictoryAnimation.h"

#include "platform/draw/Material.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVVictoryAnimation);

void DOVVictoryAnimation::SetHeaderText(const std::string& argText, VictoryColor argColor, int argMaxFontSize,
                                        int argMinFontSize)
{
    SetLine(header, argText, argColor, argMaxFontSize, argMinFontSize);
}

void DOVVictoryAnimation::SetSubheaderText(const std::string& argText, VictoryColor argColor,
                                           int argMaxFontSize, int argMinFontSize)
{
    SetLine(subheader, argText, argColor, argMaxFontSize, argMinFontSize);
}

void DOVVictoryAnimation::SetLine(const StackedLabels& argLine, const std::string& argText,
                                  VictoryColor argColor, int argMaxFontSize, int argMinFontSize)
{
    const auto set = [&](const Ref<TextLabel>& label, const std::shared_ptr<Material>& material) {
        if (!label)
            return;
        SetTextFontIfNeeded(*label, argMaxFontSize, argMinFontSize, material);
        label->SetText(argText);
    };
    const bool isGolden = argColor == VictoryColor::Golden;
    set(argLine.main, isGolden ? goldenMaterial : blueMaterial);
    set(argLine.back, isGolden ? goldenBackMaterial : blueBackMaterial);
    set(argLine.shadow, nullptr);
}

void DOVVictoryAnimation::SetTextFontIfNeeded(TextLabel& argLabel, int argMaxFontSize, int argMinFontSize,
                                              const std::shared_ptr<Material>& argMaterial)
{
    if (!shouldOverrideFontMaterialAndSize)
        return;
    TextStyle& style = argLabel.ChangeStyle();
    style.size = style.maximumSize = static_cast<float>(argMaxFontSize);
    style.minimumSize = static_cast<float>(argMinFontSize);
    if (argMaterial)
        argLabel.SetTextMaterial(argMaterial);
}

void DOVVictoryAnimation::ShowForFullAnimations()
{
    SetEffectsActive(true);
}

void DOVVictoryAnimation::ShowForReducedAnimations()
{
    _victoryAnimation->SetPlaysAutomatically(false);
    _victoryAnimation->Stop();
    SetEffectsActive(false);
    for (const Ref<TextLabel>& label : {header.main, subheader.main})
        if (label)
            label->GetTransform().Parent()->SetLocalScale(1);
}

void DOVVictoryAnimation::SetEffectsActive(bool argIsActive)
{
    for (const Ref<SceneObject>& effect : {shineCircle, particleParent, vignette})
        if (effect)
            effect->SetActive(argIsActive);
    for (const Ref<RectTransform>& star : quadStars)
        star->Object().SetActive(argIsActive);
}

void DOVVictoryAnimation::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields.Required("victoryAnimationClip", _victoryAnimationClip);
    fields.Required("victoryAnimation", _victoryAnimation);
    fields("iconAnimation", _iconAnimation);
    fields("headerLabel", header.main);
    fields("headerBackLabel", header.back);
    fields("headerShadowLabel", header.shadow);
    fields("subheaderLabel", subheader.main);
    fields("subheaderBackLabel", subheader.back);
    fields("subheaderShadowLabel", subheader.shadow);
    VORPEX_FIELDS(fields, shouldOverrideFontMaterialAndSize, goldenMaterial, goldenBackMaterial, blueMaterial,
                  blueBackMaterial, particleParent, shineCircle, vignette, quadStars);
}

} // namespace vorpex
