#include "framework/ui/playmenu/DOVPlayMenuElements.h"

#include "core/containers/KESLogger.h"
#include "core/localization/LocalizeText.h"
#include "platform/scene/Template.h"
#include "platform/ui/Image.h"

namespace vorpex
{
namespace
{
VORPEX_COMPONENT(DOVPlayMenuElements);

SimpleButtonType ShapeAt(std::size_t index, std::size_t count)
{
    if (count == 1)
        return SimpleButtonType::Single;
    if (index == 0)
        return SimpleButtonType::Top;
    return index + 1 == count ? SimpleButtonType::Bottom : SimpleButtonType::Middle;
}
} // namespace

void DOVPlayMenuElements::ConfigureWithButtons(const std::vector<DOVPlayButtonConfig>& argConfigs)
{
    while (allButtons.size() < argConfigs.size()) {
        auto* button =
            buttonTemplate->Instantiate<DOVPlayMenuElementsButton>(&playMenuButtonParent->Object());
        if (!button)
            return;
        allButtons.emplace_back(button);
    }
    for (std::size_t i = 0; i < allButtons.size(); ++i)
        allButtons[i]->Object().SetActive(i < argConfigs.size());
    for (std::size_t i = 0; i < argConfigs.size(); ++i) {
        allButtons[i]->LoadConfig(argConfigs[i]);
        if (auto* simple = dynamic_cast<DOVSimplePlayMenuButton*>(allButtons[i].Get()))
            simple->SetupSimpleButton(ShapeAt(i, argConfigs.size()));
    }
}

DOVPlayMenuElementsButton* DOVPlayMenuElements::GetButton(PlayButtonId argId) const
{
    for (const auto& button : allButtons)
        if (button->buttonId == argId)
            return button.Get();
    KESLogger::LogErrorFormat("Trying to access a button that does not exist. ID is:{0}", argId.value);
    return nullptr;
}

void DOVPlayMenuElements::SetButtonCallback(const Listener<>& argCallback, PlayButtonId argId)
{
    if (auto* button = GetButton(argId))
        button->onClick.Set(argCallback);
}

void DOVPlayMenuElements::SetButtonSprite(const std::shared_ptr<Sprite>& argSprite, PlayButtonId argId)
{
    if (auto* button = GetButton(argId))
        button->buttonIcon->SetSprite(argSprite);
}

void DOVPlayMenuElements::SetButtonInteractability(bool argCanInteract,
                                                   const std::vector<PlayButtonId>& argIds)
{
    for (const PlayButtonId id : argIds)
        if (auto* button = GetButton(id))
            button->SetInteractable(argCanInteract);
}

void DOVPlayMenuElements::SetButtonVisibility(bool argIsVisible, const std::vector<PlayButtonId>& argIds)
{
    for (const PlayButtonId id : argIds)
        if (auto* button = GetButton(id))
            button->Object().SetActive(argIsVisible);
}

void DOVPlayMenuElements::SetHeaderText(LocKey argKey)
{
    playMenuHeader->SetOverrideId(argKey);
}

void DOVPlayMenuElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, buttonTemplate, playMenuHeader, playMenuButtonParent, cancelButton);
}

} // namespace vorpex
