#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class DOVUserDataRightsConfirmationElements : public KESMultiLayoutElementBase
{
public:
    void SetTitleText(const std::string& argText);
    void SetMainText(const std::string& argText);
    /// The input field takes no more characters than the code has.
    void SetConfirmationCode(const std::string& argCode, bool argTakesDigitsOnly);
    void ShowCopyButton();
    void ShowDeleteButton(const std::string& argLabel);
    void SetActions(const Listener<const std::string&>& argOnTyped, const Listener<>& argOnConfirm,
                    const Listener<>& argOnCancel);

    /// Shows the text, and unlocks or locks the confirm buttons.
    void UpdateInputText(const std::string& argText, bool argMatchesCode);
    bool IsTyping() const;
    /// False shows it below the input field.
    void ShowCodeAboveInput(bool argIsAbove);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> titleText;
    Ref<TextLabel> mainText;
    Ref<TextLabel> confirmationCodeTextTop;
    Ref<TextLabel> confirmationCodeTextBottom;
    Ref<InputField> confirmationInputField;
    Ref<Button> confirmCopyButton;
    Ref<Button> confirmDeleteButton;
    Ref<TextLabel> confirmDeleteButtonText;
    Ref<Button> cancelButton;
};

} // namespace vorpex
