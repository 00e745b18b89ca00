/*
 * Puts the status, the claim code and the button actions of the request screen into the widgets of
 * one layout.
 */
#include "framework/privacy/screens/DOVUserDataRightsRequestStatusElements.h"

#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVUserDataRightsRequestStatusElements);

void DOVUserDataRightsRequestStatusElements::SetStatusText(const std::string& text)
{
    statusText->SetText(text);
}

void DOVUserDataRightsRequestStatusElements::SetClaimCodeText(const std::string& code)
{
    claimCodeText->SetText(code);
}

void DOVUserDataRightsRequestStatusElements::SetButtonActions(const Listener<>& onURL,
                                                              const Listener<>& onDone)
{
    // The controller brings its listeners at each showing, so they are given with Set and not
    // added to the earlier ones.
    urlButton->onClick.Set(onURL);
    doneButton->onClick.Set(onDone);
}

void DOVUserDataRightsRequestStatusElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    // All four are required, because the methods above use them without a check.
    VORPEX_REQUIRED_FIELDS(fields, statusText, claimCodeText, urlButton, doneButton);
}

} // namespace vorpex
