/*
 * Compares what the player types with a code and hands the result to every layout alike. The
 * setters store the code and the actions; ViewWillBeShown fills in a missing code and gives the
 * layouts their listeners. Typing comes back through UpdateInputBoxes, while confirm and cancel go
 * through DismissAndRun.
 */
#include "framework/privacy/screens/DOVUserDataRightsConfirmationController.h"

#include "platform/base/Random.h"
#include "platform/base/Text.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVUserDataRightsConfirmationController);

void DOVUserDataRightsConfirmationController::SetConfirmationCode(const std::string& code)
{
    confirmationCode = code;
    // A code from a caller may hold letters, so the field isn't limited to digits.
    ForEachLayout(&Elements::SetConfirmationCode, code, false);
}

std::string DOVUserDataRightsConfirmationController::GenerateConfirmationCode()
{
    // The lower bound is the smallest number of eight digits, so no code comes out shorter.
    return std::to_string(Random::Shared().Range(10'000'000, 100'000'000));
}

void DOVUserDataRightsConfirmationController::SetCopyConfirmButton(Listener<> action)
{
    confirmAction = std::move(action);
    ForEachLayout(&Elements::ShowCopyButton);
}

void DOVUserDataRightsConfirmationController::SetDeleteConfirmButton(const std::string& label,
                                                                     Listener<> action)
{
    confirmAction = std::move(action);
    ForEachLayout(&Elements::ShowDeleteButton, label);
}

void DOVUserDataRightsConfirmationController::ViewWillBeShown()
{
    // This has to come before the first comparison below: an empty code would equal the empty
    // input and unlock the confirm buttons at once.
    if (confirmationCode.empty()) {
        confirmationCode = GenerateConfirmationCode();
        ForEachLayout(&Elements::SetConfirmationCode, confirmationCode, true);
    }
    // Both listeners read the stored action at the tap, so one that is set after this point is
    // still used.
    const Listener<> confirm(*this, [this] { DismissAndRun(confirmAction); });
    const Listener<> cancel(*this, [this] { DismissAndRun(cancelAction); });
    ForEachLayout(&Elements::SetActions,
                  Bind<&DOVUserDataRightsConfirmationController::UpdateInputBoxes>(*this), confirm, cancel);
    // Empties the fields and locks the confirm buttons, as the code can't be empty here.
    UpdateInputBoxes("");
}

void DOVUserDataRightsConfirmationController::UpdateInputBoxes(const std::string& text)
{
    ForEachLayout(&Elements::UpdateInputText, text, EqualsIgnoringCase(text, confirmationCode));
}

void DOVUserDataRightsConfirmationController::DismissAndRun(const Listener<>& action)
{
    // The action runs after the dismissal, and only if Dismiss reports success.
    if (Dismiss())
        action();
}

void DOVUserDataRightsConfirmationController::DoUpdate(const KESTimeVals& timeVals)
{
    KESPopup::DoUpdate(timeVals);
    // A phone's keyboard is up while the player types, and may cover the lower label.
    if (isKeyboardShowing == DisplayedLayout().IsTyping())
        return;
    // The two states differ here, so flipping the flag takes over the new one, and the labels are
    // touched only on a change.
    isKeyboardShowing = !isKeyboardShowing;
    ForEachLayout(&Elements::ShowCodeAboveInput, isKeyboardShowing);
}

} // namespace vorpex
