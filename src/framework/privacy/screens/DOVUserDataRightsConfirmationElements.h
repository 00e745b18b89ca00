#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class DOVUserDataRightsConfirmationElements : public KESMultiLayoutElementBase
{
public:
    void SetTitleText(const std::string& text);
    void SetMainText(const std::string& text);
    /// The input field takes no more characters than the code has.
    void SetConfirmationCode(const std::string& code, bool takesDigitsOnly);
    void ShowCopyButton();
    void ShowDeleteButton(const std::string& label);
    void SetActions(const Listener<const std::string&>& onTyped, const Listener<>& onConfirm,
                    const Listener<>& onCancel);

    /// Shows the text, and unlocks or locks the confirm buttons.
    void UpdateInputText(const std::string& text, bool matchesCode);
    bool IsTyping() const;
    /// False shows it below the input field.
    void ShowCodeAboveInput(bool isAbove);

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
