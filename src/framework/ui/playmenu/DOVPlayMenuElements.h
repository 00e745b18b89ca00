#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "framework/ui/playmenu/DOVPlayMenuElementsButton.h"

namespace vorpex
{
class Template;

/// The play menu on one kind of screen. An id that no button has is logged, and changes nothing.
class DOVPlayMenuElements : public KESMultiLayoutElementBase
{
public:
    /// Reuses the buttons of earlier calls.
    void ConfigureWithButtons(const std::vector<DOVPlayButtonConfig>& argConfigs);
    DOVPlayMenuElementsButton* GetButton(PlayButtonId argId) const;
    void SetButtonCallback(const Listener<>& argCallback, PlayButtonId argId);
    void SetButtonSprite(const std::shared_ptr<Sprite>& argSprite, PlayButtonId argId);
    void SetButtonInteractability(bool argCanInteract, const std::vector<PlayButtonId>& argIds);
    void SetButtonVisibility(bool argIsVisible, const std::vector<PlayButtonId>& argIds);
    void SetCancelButtonCallback(const Listener<>& argCallback) { cancelButton->onClick.Set(argCallback); }
    void SetHeaderText(LocKey argKey);
    void Describe(FieldVisitor& fields) override;

private:
    std::shared_ptr<Template> buttonTemplate;
    Ref<LocalizeText> playMenuHeader;
    Ref<Transform> playMenuButtonParent;
    Ref<Button> cancelButton;
    std::vector<Ref<DOVPlayMenuElementsButton>> allButtons;
};

} // namespace vorpex
