#include "framework/ui/DOVMessageBoxElements.h"

#include "core/ui/widgets/KESUISpriteScale.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "platform/ui/Image.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/Toggle.h"
#include "platform/ui/layout/LayoutElement.h"

#include <algorithm>

namespace vorpex
{
namespace
{
VORPEX_COMPONENT(DOVMessageBoxElements);

void ShowText(TextLabel& label, const std::string& text)
{
    label.Object().SetActive(true);
    label.SetText(text);
}

} // namespace

void DOVMessageBoxElements::Init()
{
    mainImage->Object().SetActive(false);
}

void DOVMessageBoxElements::SetTitle(const std::string& argText)
{
    titleText->SetText(argText);
}

void DOVMessageBoxElements::SetMainText(const std::string& argText)
{
    if (argText.empty())
        return;
    ShowText(*mainText, argText);
    PerformTextLayout();
}

void DOVMessageBoxElements::PerformTextLayout()
{
    if (!mainTextMaxHeightLayoutElement)
        return;
    mainTextMaxHeightLayoutElement->Object().SetActive(mainText->Object().IsSwitchedOn());
    const float height = mainText->PreferredSize(mainText->GetRectTransform().Size().x).y;
    mainTextMaxHeightLayoutElement->SetPreferredHeight(
        mainTextMaxHeight > 1 ? std::min(height, mainTextMaxHeight) : height);
}

SceneObject& DOVMessageBoxElements::GetMainTextObject() const
{
    return mainText->Object();
}

void DOVMessageBoxElements::SetSecondaryText(const std::string& argBoldText, const std::string& argGreyText)
{
    if (argBoldText.empty() || argGreyText.empty())
        return;
    ShowText(*secondaryTextBold, argBoldText);
    ShowText(*secondaryTextGrey, argGreyText);
    if (secondaryTextGroup)
        secondaryTextGroup->SetActive(true);
}

void DOVMessageBoxElements::SetImage(const std::shared_ptr<Sprite>& argImage)
{
    if (!argImage)
        return;
    mainImage->Object().SetActive(true);
    mainImage->SetSprite(argImage);
}

void DOVMessageBoxElements::SetCheckBox(const std::string& argLabelText, bool argIsChecked)
{
    if (argLabelText.empty())
        return;
    checkBoxToggle->Object().SetActive(true);
    checkBoxToggle->SetIsOn(argIsChecked);
    ShowText(*checkBoxText, argLabelText);
}

void DOVMessageBoxElements::SetCheckBoxChecked(bool argIsChecked)
{
    checkBoxToggle->SetIsOn(argIsChecked);
}

void DOVMessageBoxElements::SetTextLink(const std::string& argLinkText, Listener<> argAction)
{
    if (argLinkText.empty())
        return;
    textLinkGroup->SetActive(true);
    ShowText(*textLinkText, argLinkText);
    textLink.onClick = std::move(argAction);
    textLink.button->onClick.Set(Bind<&DOVMessageBoxElements::OnTextLinkClicked>(*this));
}

void DOVMessageBoxElements::SetButton(Slot argSlot, const std::string& argLabelText, Listener<> argAction,
                                      const DOVMessageBoxButtonStyle& argStyle)
{
    Action& slot = Of(argSlot);
    slot.onClick = std::move(argAction);
    if (!slot.button || argLabelText.empty())
        return;
    if (auto* face = dynamic_cast<Image*>(slot.button->targetGraphic.Get()); face && argStyle.sprite)
        face->SetSprite(argStyle.sprite);
    if (auto* label =
            slot.button->Object().GetComponentInChildren<TextLabel>(SceneObject::Inactive::Include)) {
        label->SetText(argLabelText);
        label->color = argStyle.textColor;
        if (argStyle.textMaterial)
            label->SetTextMaterial(argStyle.textMaterial);
    }
    if (argSlot == Slot::Button1)
        slot.button->onClick.Set(Bind<&DOVMessageBoxElements::OnButton1Clicked>(*this));
    else
        slot.button->onClick.Set(Bind<&DOVMessageBoxElements::OnButton2Clicked>(*this));
    slot.button->Object().SetActive(true);
    if (auto* borders = slot.button->Object().GetComponentInChildren<KESUISpriteScale>())
        borders->ImageChanged();
}

void DOVMessageBoxElements::SetButtonActive(Slot argSlot, bool argIsActive)
{
    if (const auto& button = Of(argSlot).button)
        button->Object().SetActive(argIsActive);
}

void DOVMessageBoxElements::SetButtonInteractable(Slot argSlot, bool argIsInteractable)
{
    if (const auto& button = Of(argSlot).button)
        button->SetInteractable(argIsInteractable);
}

void DOVMessageBoxElements::SetInputErrorText(const std::string& argText)
{
    if (inputErrorText)
        ShowText(*inputErrorText, argText);
}

void DOVMessageBoxElements::SetInputErrorTextActive(bool argIsActive)
{
    if (inputErrorText)
        inputErrorText->Object().SetActive(argIsActive);
}

void DOVMessageBoxElements::Dismiss()
{
    if (auto* controller = Object().GetComponentInParents<DOVMessageBoxController>())
        controller->Dismiss();
}

void DOVMessageBoxElements::Run(const Action& argAction)
{
    const Listener<> onClick = argAction.onClick; // outlives these elements
    if (argAction.dismissesOnClick)
        Dismiss();
    onClick();
}

bool DOVMessageBoxElements::Handles(PointerEventKind kind) const
{
    return kind == PointerEventKind::Click && !textLinkActions.empty();
}

void DOVMessageBoxElements::OnPointerClick(const PointerEvent& event)
{
    if (!event.camera)
        return;
    const auto point = ScreenPointToLocalPoint(mainText->GetRectTransform(), event.position, *event.camera);
    const std::string* link = point ? mainText->LinkAt(*point) : nullptr;
    const auto action = link ? textLinkActions.find(*link) : textLinkActions.end();
    if (action != textLinkActions.end())
        Listener<>(action->second)();
}

void DOVMessageBoxElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, titleText, mainImage, mainText, secondaryTextBold, secondaryTextGrey,
                           checkBoxToggle, checkBoxText, textLinkGroup, textLinkText);
    fields.Required("textLinkButton", textLink.button);
    fields.Required("button1", buttons[0].button);
    VORPEX_FIELDS(fields, mainTextMaxHeight, mainTextMaxHeightLayoutElement, secondaryTextGroup,
                  inputErrorText, inputField);
    fields("button2", buttons[1].button);
}

} // namespace vorpex
