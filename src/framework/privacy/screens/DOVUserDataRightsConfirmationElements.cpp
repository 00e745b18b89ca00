/*
 * Holds the widgets of one layout of the confirmation screen and carries out the controller's
 * orders on them. The code, the result of the comparison and the actions all come from outside.
 * Both confirm buttons get the same action and the same lock, so they differ only in which of them
 * is activated.
 */
#include "framework/privacy/screens/DOVUserDataRightsConfirmationElements.h"

#include "platform/base/Text.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/InputField.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVUserDataRightsConfirmationElements);

void DOVUserDataRightsConfirmationElements::SetTitleText(const std::string& text)
{
    titleText->SetText(text);
}

void DOVUserDataRightsConfirmationElements::SetMainText(const std::string& text)
{
    mainText->SetText(text);
}

void DOVUserDataRightsConfirmationElements::SetConfirmationCode(const std::string& code, bool takesDigitsOnly)
{
    using enum InputField::ContentType;
    confirmationInputField->SetContentType(takesDigitsOnly ? IntegerNumber : Standard);
    // LengthInUnits is used because code.size() counts bytes, which are more than the characters
    // once a text goes beyond ASCII. A made-up code of eight digits gives a limit of 8.
    confirmationInputField->SetCharacterLimit(static_cast<int>(LengthInUnits(code)));
    // Both labels get the code, since ShowCodeAboveInput only switches between them.
    confirmationCodeTextTop->SetText(code);
    confirmationCodeTextBottom->SetText(code);
}

void DOVUserDataRightsConfirmationElements::ShowCopyButton()
{
    // This activates one button and doesn't hide the other, which is why a caller chooses just one
    // of the two methods.
    confirmCopyButton->Object().SetActive(true);
}

void DOVUserDataRightsConfirmationElements::ShowDeleteButton(const std::string& label)
{
    confirmDeleteButton->Object().SetActive(true);
    confirmDeleteButtonText->SetText(label);
}

void DOVUserDataRightsConfirmationElements::SetActions(const Listener<const std::string&>& onTyped,
                                                       const Listener<>& onConfirm,
                                                       const Listener<>& onCancel)
{
    // Each change of the text goes to the controller, which answers with UpdateInputText.
    confirmationInputField->onValueChanged.Set(onTyped);
    confirmCopyButton->onClick.Set(onConfirm);
    confirmDeleteButton->onClick.Set(onConfirm);
    cancelButton->onClick.Set(onCancel);
}

void DOVUserDataRightsConfirmationElements::UpdateInputText(const std::string& text, bool matchesCode)
{
    // The field being typed in already holds this text and is left alone, while the fields of
    // other layouts are brought up to date. Setting them silently keeps the change from being
    // reported to the controller again.
    if (confirmationInputField->Text() != text)
        confirmationInputField->SetTextSilently(text);
    confirmCopyButton->SetInteractable(matchesCode);
    confirmDeleteButton->SetInteractable(matchesCode);
}

bool DOVUserDataRightsConfirmationElements::IsTyping() const
{
    // The controller asks for this at each update, to notice when the code has to change places.
    return confirmationInputField->IsEditing();
}

void DOVUserDataRightsConfirmationElements::ShowCodeAboveInput(bool isAbove)
{
    // The two calls take opposite values, so exactly one of the labels is active afterwards.
    confirmationCodeTextTop->Object().SetActive(isAbove);
    confirmationCodeTextBottom->Object().SetActive(!isAbove);
}

void DOVUserDataRightsConfirmationElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, titleText, mainText, confirmationCodeTextTop, confirmationCodeTextBottom,
                           confirmationInputField, confirmCopyButton, confirmDeleteButton,
                           confirmDeleteButtonText, cancelButton);
}

} // namespace vorpex
