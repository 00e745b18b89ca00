/*
 * Connects the two buttons of one layout to the controller's listeners and shows the opt-out by
 * switching a fill on or off.
 */
#include "framework/privacy/screens/DOVUserDataRightsOptOutElements.h"

#include "platform/scene/SceneObject.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVUserDataRightsOptOutElements);

void DOVUserDataRightsOptOutElements::Init(const Listener<>& onOptOutChange, const Listener<>& onDone,
                                           bool optOutStatus)
{
    optOutButton->onClick.Set(onOptOutChange);
    doneButton->onClick.Set(onDone);
    // The mark is right from the start and doesn't wait for a first tap.
    HandleOptOutStatus(optOutStatus);
}

void DOVUserDataRightsOptOutElements::HandleOptOutStatus(bool optOut)
{
    // The value is given, not flipped here, so layouts can't drift apart.
    optOutButtonFill->SetActive(optOut);
}

void DOVUserDataRightsOptOutElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, optOutButton, optOutButtonFill, doneButton);
}

} // namespace vorpex
