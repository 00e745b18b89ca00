#include "framework/privacy/screens/DOVUserDataRightsOptOutElements.h"

#include "platform/scene/SceneObject.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVUserDataRightsOptOutElements);

void DOVUserDataRightsOptOutElements::Init(const Listener<>& argOnOptOutChange, const Listener<>& argOnDone,
                                           bool argOptOutStatus)
{
    optOutButton->onClick.Set(argOnOptOutChange);
    doneButton->onClick.Set(argOnDone);
    HandleOptOutStatus(argOptOutStatus);
}

void DOVUserDataRightsOptOutElements::HandleOptOutStatus(bool argOptOut)
{
    optOutButtonFill->SetActive(argOptOut);
}

void DOVUserDataRightsOptOutElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, optOutButton, optOutButtonFill, doneButton);
}

} // namespace vorpex
