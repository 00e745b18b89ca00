/*
 * One layout of the opt-out screen: it passes taps on and shows the status it is given, while the
 * status itself stays with the controller.
 */
#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class DOVUserDataRightsOptOutElements : public KESMultiLayoutElementBase
{
public:
    void Init(const Listener<>& onOptOutChange, const Listener<>& onDone, bool optOutStatus);
    void HandleOptOutStatus(bool optOut);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<Button> optOutButton;
    Ref<SceneObject> optOutButtonFill; // the check mark
    Ref<Button> doneButton;
};

} // namespace vorpex
