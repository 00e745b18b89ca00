// The buttons of the play menu.
#pragma once

#include "core/ui/widgets/Buttons.h"
#include "framework/ui/playmenu/DOVPlayButtonConfig.h"
#include "framework/weekly/Forward.h"

namespace vorpex
{

class LocalizeText;

class DOVPlayMenuElementsButton : public KESTMPButton
{
public:
    PlayButtonId buttonId;
    Ref<Image> buttonIcon;
    Ref<LocalizeText> buttonText;

    void LoadConfig(const DOVPlayButtonConfig& config);
    /// Without a texture the badge keeps its picture. Does nothing on a button without a badge widget.
    void SetWeeklyEventsBadge(bool isEnabled, const std::shared_ptr<Texture>& texture,
                              const std::string& yearText);
    bool IsWeeklyEventBadgeShowing() const;
    void Describe(FieldVisitor& fields) override;

private:
    Ref<DOVEventBadgeWidget> weeklyEventBadgeWidget;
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
