/*
 * Holds the widgets of one message-box layout and writes the controller's settings into them.
 * Giving an optional part its content also switches it on, whereas an empty body text, link text
 * or check-box label leaves the part as it was. Clicks on the buttons and the text link are bound
 * to this class, which keeps their actions, so that Run can dismiss the box before an action runs.
 * Clicks on links inside the main text take another path, through OnPointerClick, and do not
 * dismiss the box themselves.
 */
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

VORPEX_COMPONENT(DOVMessageBoxElements);

static void ShowText(TextLabel& label, const std::string& text)
{
    label.Object().SetActive(true);
    label.SetText(text);
}

void DOVMessageBoxElements::Init()
{
    // SetImage switches the picture on again once there is one.
    mainImage->Object().SetActive(false);
}

void DOVMessageBoxElements::SetTitle(const std::string& text)
{
    titleText->SetText(text);
}

void DOVMessageBoxElements::SetMainText(const std::string& text)
{
    if (text.empty())
        return;
    ShowText(*mainText, text);
    PerformTextLayout();
}

void DOVMessageBoxElements::PerformTextLayout()
{
    if (!mainTextMaxHeightLayoutElement)
        return;
    mainTextMaxHeightLayoutElement->Object().SetActive(mainText->Object().IsSwitchedOn());
    const float height = mainText->PreferredSize(mainText->GetRectTransform().Size().x).y;
    // A limit of 1 or less means no limit. With a limit of 300, a text 420 high gets 300 and one
    // 120 high gets 120.
    mainTextMaxHeightLayoutElement->SetPreferredHeight(
        mainTextMaxHeight > 1 ? std::min(height, mainTextMaxHeight) : height);
}

SceneObject& DOVMessageBoxElements::GetMainTextObject() const
{
    return mainText->Object();
}

void DOVMessageBoxElements::SetSecondaryText(const std::string& boldText, const std::string& greyText)
{
    // The two texts go together: if either is empty, neither is changed.
    if (boldText.empty() || greyText.empty())
        return;
    ShowText(*secondaryTextBold, boldText);
    ShowText(*secondaryTextGrey, greyText);
    if (secondaryTextGroup)
        secondaryTextGroup->SetActive(true);
}

void DOVMessageBoxElements::SetImage(const std::shared_ptr<Sprite>& image)
{
    if (!image)
        return;
    mainImage->Object().SetActive(true);
    mainImage->SetSprite(image);
}

void DOVMessageBoxElements::SetCheckBox(const std::string& labelText, bool isChecked)
{
    if (labelText.empty())
        return;
    checkBoxToggle->Object().SetActive(true);
    checkBoxToggle->SetIsOn(isChecked);
    ShowText(*checkBoxText, labelText);
}

void DOVMessageBoxElements::SetCheckBoxChecked(bool isChecked)
{
    checkBoxToggle->SetIsOn(isChecked);
}

void DOVMessageBoxElements::SetTextLink(const std::string& linkText, Listener<> action)
{
    if (linkText.empty())
        return;
    textLinkGroup->SetActive(true);
    ShowText(*textLinkText, linkText);
    textLink.onClick = std::move(action);
    textLink.button->onClick.Set(Bind<&DOVMessageBoxElements::OnTextLinkClicked>(*this));
}

void DOVMessageBoxElements::SetButton(Slot slot, const std::string& labelText, Listener<> action,
                                      const DOVMessageBoxButtonStyle& style)
{
    Action& part = Of(slot);
    // Stored before the checks, so the action is replaced even when an empty label leaves the look
    // as it was.
    part.onClick = std::move(action);
    if (!part.button || labelText.empty())
        return;
    // A style without a sprite or a material leaves the button's own in place.
    if (auto* face = dynamic_cast<Image*>(part.button->targetGraphic.Get()); face && style.sprite)
        face->SetSprite(style.sprite);
    // The button may still be switched off at this point, so the search must include inactive
    // objects.
    if (auto* label =
            part.button->Object().GetComponentInChildren<TextLabel>(SceneObject::Inactive::Include)) {
        label->SetText(labelText);
        label->color = style.textColor;
        if (style.textMaterial)
            label->SetTextMaterial(style.textMaterial);
    }
    // Set replaces the earlier handler, so filling a button twice still runs one action per click.
    // A click carries no slot, hence a handler for each.
    if (slot == Slot::Button1)
        part.button->onClick.Set(Bind<&DOVMessageBoxElements::OnButton1Clicked>(*this));
    else
        part.button->onClick.Set(Bind<&DOVMessageBoxElements::OnButton2Clicked>(*this));
    part.button->Object().SetActive(true);
    // Told last, once the new sprite is in place and the button is on.
    if (auto* borders = part.button->Object().GetComponentInChildren<KESUISpriteScale>())
        borders->ImageChanged();
}

void DOVMessageBoxElements::SetButtonActive(Slot slot, bool isActive)
{
    if (const auto& button = Of(slot).button)
        button->Object().SetActive(isActive);
}

void DOVMessageBoxElements::SetButtonInteractable(Slot slot, bool isInteractable)
{
    if (const auto& button = Of(slot).button)
        button->SetInteractable(isInteractable);
}

void DOVMessageBoxElements::SetInputErrorText(const std::string& text)
{
    if (inputErrorText)
        ShowText(*inputErrorText, text);
}

void DOVMessageBoxElements::SetInputErrorTextActive(bool isActive)
{
    if (inputErrorText)
        inputErrorText->Object().SetActive(isActive);
}

void DOVMessageBoxElements::Dismiss()
{
    // With no controller above these elements in the scene, nothing happens.
    if (auto* controller = Object().GetComponentInParents<DOVMessageBoxController>())
        controller->Dismiss();
}

void DOVMessageBoxElements::Run(const Action& action)
{
    const Listener<> onClick = action.onClick; // outlives these elements
    // The parameter refers to a member of these elements, so it is read before Dismiss and not
    // after it.
    if (action.dismissesOnClick)
        Dismiss();
    onClick();
}

bool DOVMessageBoxElements::Handles(PointerEventKind kind) const
{
    // Clicks are wanted only while there are link actions to run.
    return kind == PointerEventKind::Click && !textLinkActions.empty();
}

void DOVMessageBoxElements::OnPointerClick(const PointerEvent& event)
{
    if (!event.camera)
        return;
    const auto point = ScreenPointToLocalPoint(mainText->GetRectTransform(), event.position, *event.camera);
    const std::string* link = point ? mainText->LinkAt(*point) : nullptr;
    const auto action = link ? textLinkActions.find(*link) : textLinkActions.end();
    // A click off a link, or on a link whose ID has no action, ends here. The listener is copied
    // before it is called, so it survives if the action changes the map or destroys the box.
    if (action != textLinkActions.end())
        Listener<>(action->second)();
}

void DOVMessageBoxElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, titleText, mainImage, mainText, secondaryTextBold, secondaryTextGrey,
                           checkBoxToggle, checkBoxText, textLinkGroup, textLinkText);
    fields.Required("textLinkButton", textLink.button);
    // Button 1 is required and button 2 is not, which is why the button setters check for a
    // missing one.
    fields.Required("button1", buttons[0].button);
    VORPEX_FIELDS(fields, mainTextMaxHeight, mainTextMaxHeightLayoutElement, secondaryTextGroup,
                  inputErrorText, inputField);
    fields("button2", buttons[1].button);
}

} // namespace vorpex
