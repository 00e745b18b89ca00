#pragma once

#include "core/ui/KESPopup.h"
#include "framework/privacy/screens/DOVUserDataRightsConfirmationElements.h"

namespace vorpex
{

/// Has the player type a word before a request about their data is sent. The confirm button is locked until
/// the typed text equals the code, in any letter case.
class DOVUserDataRightsConfirmationController : public KESPopup<DOVUserDataRightsConfirmationElements>
{
public:
    void SetTitleText(const std::string& text) { ForEachLayout(&Elements::SetTitleText, text); }
    void SetMainText(const std::string& text) { ForEachLayout(&Elements::SetMainText, text); }
    /// Without one, the screen makes up a number.
    void SetConfirmationCode(const std::string& code);
    /// Eight digits.
    static std::string GenerateConfirmationCode();

    // Call one of these two: it chooses the confirm button.
    void SetCopyConfirmButton(Listener<> action);
    void SetDeleteConfirmButton(const std::string& label, Listener<> action);
    void SetCancelAction(Listener<> action) { cancelAction = std::move(action); }

    void ViewWillBeShown() override;
    void DoUpdate(const KESTimeVals& timeVals) override;

private:
    void UpdateInputBoxes(const std::string& text);
    void DismissAndRun(const Listener<>& action);

    std::string confirmationCode;
    Listener<> confirmAction;
    Listener<> cancelAction;
    bool isKeyboardShowing = false;
};

} // namespace vorpex
