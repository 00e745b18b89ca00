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
    void ConfigureWithButtons(const std::vector<DOVPlayButtonConfig>& configs);
    DOVPlayMenuElementsButton* GetButton(PlayButtonId id) const;
    void SetButtonCallback(const Listener<>& callback, PlayButtonId id);
    void SetButtonSprite(const std::shared_ptr<Sprite>& sprite, PlayButtonId id);
    void SetButtonInteractability(bool canInteract, const std::vector<PlayButtonId>& ids);
    void SetButtonVisibility(bool isVisible, const std::vector<PlayButtonId>& ids);
    void SetCancelButtonCallback(const Listener<>& callback) { cancelButton->onClick.Set(callback); }
    void SetHeaderText(LocKey key);
    void Describe(FieldVisitor& fields) override;

private:
    std::shared_ptr<Template> buttonTemplate;
    Ref<LocalizeText> playMenuHeader;
    Ref<Transform> playMenuButtonParent;
    Ref<Button> cancelButton;
    std::vector<Ref<DOVPlayMenuElementsButton>> allButtons;
};

} // namespace vorpex
