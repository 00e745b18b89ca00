#include "framework/privacy/screens/DOVUserDataRightsConfirmationElements.h"

#include "platform/base/Text.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/InputField.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVUserDataRightsConfirmationElements);

void DOVUserDataRightsConfirmationElements::SetTitleText(const std::string& argText)
{
    titleText->SetText(argText);
}

void DOVUserDataRightsConfirmationElements::SetMainText(const std::string& argText)
{
    mainText->SetText(argText);
}

void DOVUserDataRightsConfirmationElements::SetConfirmationCode(const std::string& argCode,
                                                                bool argTakesDigitsOnly)
{
    using enum InputField::ContentType;
    confirmationInputField->SetContentType(argTakesDigitsOnly ? IntegerNumber : Standard);
    confirmationInputField->SetCharacterLimit(static_cast<int>(LengthInUnits(argCode)));
    confirmationCodeTextTop->SetText(argCode);
    confirmationCodeTextBottom->SetText(argCode);
}

void DOVUserDataRightsConfirmationElements::ShowCopyButton()
{
    confirmCopyButton->Object().SetActive(true);
}

void DOVUserDataRightsConfirmationElements::ShowDeleteButton(const std::string& argLabel)
{
    confirmDeleteButton->Object().SetActive(true);
    confirmDeleteButtonText->SetText(argLabel);
}

void DOVUserDataRightsConfirmationElements::SetActions(const Listener<const std::string&>& argOnTyped,
                                                       const Listener<>& argOnConfirm,
                                                       const Listener<>& argOnCancel)
{
    confirmationInputField->onValueChanged.Set(argOnTyped);
    confirmCopyButton->onClick.Set(argOnConfirm);
    confirmDeleteButton->onClick.Set(argOnConfirm);
    cancelButton->onClick.Set(argOnCancel);
}

void DOVUserDataRightsConfirmationElements::UpdateInputText(const std::string& argText, bool argMatchesCode)
{
    if (confirmationInputField->Text() != argText)
        confirmationInputField->SetTextSilently(argText);
    confirmCopyButton->SetInteractable(argMatchesCode);
    confirmDeleteButton->SetInteractable(argMatchesCode);
}

bool DOVUserDataRightsConfirmationElements::IsTyping() const
{
    return confirmationInputField->IsEditing();
}

void DOVUserDataRightsConfirmationElements::ShowCodeAboveInput(bool argIsAbove)
{
    confirmationCodeTextTop->Object().SetActive(argIsAbove);
    confirmationCodeTextBottom->Object().SetActive(!argIsAbove);
}

void DOVUserDataRightsConfirmationElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, titleText, mainText, confirmationCodeTextTop, confirmationCodeTextBottom,
                           confirmationInputField, confirmCopyButton, confirmDeleteButton,
                           confirmDeleteButtonText, cancelButton);
}

} // namespace vorpex
