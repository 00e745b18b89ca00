// The buttons of the play menu.
#pragma once

#include "core/ui/widgets/Buttons.h"
#include "framework/ui/playmenu/DOVPlayButtonConfig.h"

namespace vorpex
{
class LocalizeText;

class DOVPlayMenuElementsButton : public KESTMPButton
{
public:
    PlayButtonId buttonId;
    Ref<Image> buttonIcon;
    Ref<LocalizeText> buttonText;

    void LoadConfig(const DOVPlayButtonConfig& argConfig);
    void Describe(FieldVisitor& fields) override;
};

enum class SimpleButtonType { Top, Middle, Bottom, Single };

/// Such buttons join to one card: only its outer corners are round.
class DOVSimplePlayMenuButton : public DOVPlayMenuElementsButton
{
public:
    void SetupSimpleButton(SimpleButtonType argType);
    SimpleButtonType simpleButtonType() const { return type; }
    void Describe(FieldVisitor& fields) override;

private:
    std::shared_ptr<Sprite> simpleHalfCurveSprite; // round at the top; the last button turns it over
    std::shared_ptr<Sprite> simpleFullCurveSprite;
    std::shared_ptr<Sprite> simpleSquareSprite;
    Ref<Transform> buttonTransform;
    Ref<Image> buttonImage;
    Ref<SceneObject> buttonSeparator;
    SimpleButtonType type = SimpleButtonType::Top;
};

} // namespace vorpex
