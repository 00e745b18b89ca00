#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class DOVUserDataRightsOptOutElements : public KESMultiLayoutElementBase
{
public:
    void Init(const Listener<>& argOnOptOutChange, const Listener<>& argOnDone, bool argOptOutStatus);
    void HandleOptOutStatus(bool argOptOut);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<Button> optOutButton;
    Ref<SceneObject> optOutButtonFill; // the check mark
    Ref<Button> doneButton;
};

} // namespace vorpex
