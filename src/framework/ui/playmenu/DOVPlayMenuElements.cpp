/*
 * Fills the play menu with buttons made from one template, then lets callers change each of them
 * by its id. ConfigureWithButtons has to run before the setters for single buttons, since
 * GetButton searches only the buttons it made. The list of buttons never shrinks: surplus ones are
 * switched off and kept for a later, longer menu.
 */
#include "framework/ui/playmenu/DOVPlayMenuElements.h"

#include "core/containers/KESLogger.h"
#include "core/localization/LocalizeText.h"
#include "platform/scene/Template.h"
#include "platform/ui/Image.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVPlayMenuElements);

// Of three buttons, index 0 is Top, 1 is Middle and 2 is Bottom. The lone button is tested first,
// or it would come out as Top.
static SimpleButtonType ShapeAt(std::size_t index, std::size_t count)
{
    if (count == 1)
        return SimpleButtonType::Single;
    if (index == 0)
        return SimpleButtonType::Top;
    return index + 1 == count ? SimpleButtonType::Bottom : SimpleButtonType::Middle;
}

void DOVPlayMenuElements::ConfigureWithButtons(const std::vector<DOVPlayButtonConfig>& configs)
{
    while (allButtons.size() < configs.size()) {
        auto* button =
            buttonTemplate->Instantiate<DOVPlayMenuElementsButton>(&playMenuButtonParent->Object());
        // Leaves before any config is loaded, so the older buttons keep what they had.
        if (!button)
            return;
        allButtons.emplace_back(button);
    }
    // Goes over the whole list, so a button hidden by SetButtonVisibility or by a shorter menu
    // comes back when it is needed.
    for (std::size_t i = 0; i < allButtons.size(); ++i)
        allButtons[i]->Object().SetActive(i < configs.size());
    for (std::size_t i = 0; i < configs.size(); ++i) {
        allButtons[i]->LoadConfig(configs[i]);
        // The count is that of the configs and not of the list, so the last button in use closes
        // the card even if hidden ones follow it.
        if (auto* simple = dynamic_cast<DOVSimplePlayMenuButton*>(allButtons[i].Get()))
            simple->SetupSimpleButton(ShapeAt(i, configs.size()));
    }
}

DOVPlayMenuElementsButton* DOVPlayMenuElements::GetButton(PlayButtonId id) const
{
    // Switched-off buttons keep their last id and are searched too, but those in use stand at the
    // front and the first match wins.
    for (const auto& button : allButtons)
        if (button->buttonId == id)
            return button.Get();
    KESLogger::LogErrorFormat("Trying to access a button that does not exist. ID is:{0}", id.value);
    return nullptr;
}

void DOVPlayMenuElements::SetButtonCallback(const Listener<>& callback, PlayButtonId id)
{
    if (auto* button = GetButton(id))
        button->onClick.Set(callback);
}

void DOVPlayMenuElements::SetButtonSprite(const std::shared_ptr<Sprite>& sprite, PlayButtonId id)
{
    if (auto* button = GetButton(id))
        button->buttonIcon->SetSprite(sprite);
}

void DOVPlayMenuElements::SetButtonInteractability(bool canInteract, const std::vector<PlayButtonId>& ids)
{
    for (const PlayButtonId id : ids)
        if (auto* button = GetButton(id))
            button->SetInteractable(canInteract);
}

void DOVPlayMenuElements::SetButtonVisibility(bool isVisible, const std::vector<PlayButtonId>& ids)
{
    for (const PlayButtonId id : ids)
        if (auto* button = GetButton(id))
            button->Object().SetActive(isVisible);
}

void DOVPlayMenuElements::SetHeaderText(LocKey key)
{
    playMenuHeader->SetOverrideId(key);
}

void DOVPlayMenuElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, buttonTemplate, playMenuHeader, playMenuButtonParent, cancelButton);
}

} // namespace vorpex
