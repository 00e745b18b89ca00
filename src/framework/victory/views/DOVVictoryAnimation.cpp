/*
 * Puts two lines of text on a win banner and switches the banner between an animated and a still
 * form. Both text setters go through SetLine, which gives one string to up to three stacked labels
 * and picks their materials by colour. SetTextFontIfNeeded is virtual, so a subclass can change
 * the styling of both lines in one place. The labels, materials and effects are filled in through
 * Describe, and the two ShowFor methods act on the same objects.
 */
#include "framework/victory/views/DOVVictoryAnimation.h"

#include "platform/draw/Material.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVVictoryAnimation);

void DOVVictoryAnimation::SetHeaderText(const std::string& text, VictoryColor color, int maxFontSize,
                                        int minFontSize)
{
    SetLine(header, text, color, maxFontSize, minFontSize);
}

void DOVVictoryAnimation::SetSubheaderText(const std::string& text, VictoryColor color, int maxFontSize,
                                           int minFontSize)
{
    SetLine(subheader, text, color, maxFontSize, minFontSize);
}

void DOVVictoryAnimation::SetLine(const StackedLabels& line, const std::string& text, VictoryColor color,
                                  int maxFontSize, int minFontSize)
{
    // The text is set even when SetTextFontIfNeeded leaves the style alone, so a template with its
    // own fonts still shows the new words.
    const auto set = [&](const Ref<TextLabel>& label, const std::shared_ptr<Material>& material) {
        if (!label)
            return;
        SetTextFontIfNeeded(*label, maxFontSize, minFontSize, material);
        label->SetText(text);
    };
    // The shadow has no golden or blue variant: its null material means that it takes the sizes
    // and the text but keeps its look.
    const bool isGolden = color == VictoryColor::Golden;
    set(line.main, isGolden ? goldenMaterial : blueMaterial);
    set(line.back, isGolden ? goldenBackMaterial : blueBackMaterial);
    set(line.shadow, nullptr);
}

void DOVVictoryAnimation::SetTextFontIfNeeded(TextLabel& label, int maxFontSize, int minFontSize,
                                              const std::shared_ptr<Material>& material)
{
    if (!shouldOverrideFontMaterialAndSize)
        return;
    TextStyle& style = label.ChangeStyle();
    // The current size moves together with its upper limit. For 80 and 40 the label gets size 80
    // within 40 to 80, whatever an earlier call left there.
    style.size = style.maximumSize = static_cast<float>(maxFontSize);
    style.minimumSize = static_cast<float>(minFontSize);
    if (material)
        label.SetTextMaterial(material);
}

void DOVVictoryAnimation::ShowForFullAnimations()
{
    SetEffectsActive(true);
}

void DOVVictoryAnimation::ShowForReducedAnimations()
{
    // The banner is already active when the sequence calls this, so a clip that plays by itself
    // may have begun; hence both the flag and the stop.
    _victoryAnimation->SetPlaysAutomatically(false);
    _victoryAnimation->Stop();
    SetEffectsActive(false);
    // With the clip stopped, nothing here changes the scale of these parents later, so it is set
    // to full size at once.
    for (const Ref<TextLabel>& label : {header.main, subheader.main})
        if (label)
            label->GetTransform().Parent()->SetLocalScale(1);
}

void DOVVictoryAnimation::SetEffectsActive(bool isActive)
{
    for (const Ref<SceneObject>& effect : {shineCircle, particleParent, vignette})
        if (effect)
            effect->SetActive(isActive);
    for (const Ref<RectTransform>& star : quadStars)
        star->Object().SetActive(isActive);
}

void DOVVictoryAnimation::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields.Required("victoryAnimationClip", _victoryAnimationClip);
    // Required, since the still form and the sequence both use the player or the clip without a
    // null check.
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
