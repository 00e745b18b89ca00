#include "framework/privacy/screens/DOVUserDataRightsRequestStatusElements.h"

#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVUserDataRightsRequestStatusElements);

void DOVUserDataRightsRequestStatusElements::SetStatusText(const std::string& argText)
{
    statusText->SetText(argText);
}

void DOVUserDataRightsRequestStatusElements::SetClaimCodeText(const std::string& argCode)
{
    claimCodeText->SetText(argCode);
}

void DOVUserDataRightsRequestStatusElements::SetButtonActions(const Listener<>& argOnURL,
                                                              const Listener<>& argOnDone)
{
    urlButton->onClick.Set(argOnURL);
    doneButton->onClick.Set(argOnDone);
}

void DOVUserDataRightsRequestStatusElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, statusText, claimCodeText, urlButton, doneButton);
}

} // namespace vorpex
