// Has the player type a word before a request about their data is sent.
#pragma once

#include "core/ui/KESPopup.h"
#include "framework/privacy/screens/DOVUserDataRightsConfirmationElements.h"

namespace vorpex
{

/// The confirm button is locked until the typed text equals the code, in any letter case.
class DOVUserDataRightsConfirmationController : public KESPopup<DOVUserDataRightsConfirmationElements>
{
public:
    void SetTitleText(const std::string& argText) { ForEachLayout(&Elements::SetTitleText, argText); }
    void SetMainText(const std::string& argText) { ForEachLayout(&Elements::SetMainText, argText); }
    /// Without one, the screen makes up a number.
    void SetConfirmationCode(const std::string& argCode);
    /// Eight digits.
    static std::string GenerateConfirmationCode();

    // Call one of these two: it chooses the confirm button.
    void SetCopyConfirmButton(Listener<> argAction);
    void SetDeleteConfirmButton(const std::string& argLabel, Listener<> argAction);
    void SetCancelAction(Listener<> argAction) { cancelAction = std::move(argAction); }

    void ViewWillBeShown() override;
    void DoUpdate(const KESTimeVals& timeVals) override;

private:
    void UpdateInputBoxes(const std::string& argText);
    void DismissAndRun(const Listener<>& argAction);

    std::string confirmationCode;
    Listener<> confirmAction;
    Listener<> cancelAction;
    bool isKeyboardShowing = false;
};

} // namespace vorpex
