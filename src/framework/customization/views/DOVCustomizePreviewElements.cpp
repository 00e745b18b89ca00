#include "framework/customization/views/DOVCustomizePreviewElements.h"

#include "platform/scene/SceneObject.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

void DOVCustomizePreviewElements::SetChoices(const CustomizationChoices& argChoices)
{
    CleanupResources();
    applyButton->Object().SetActive(true);
    LoadPreviewForChoices(argChoices);
}

void DOVCustomizePreviewElements::SetCancelButtonCB(const Listener<>& argCallback)
{
    cancelButton->onClick.Set(argCallback);
}

void DOVCustomizePreviewElements::SetApplyChangesButtonCB(const Listener<>& argCallback)
{
    applyButton->onClick.Set(argCallback);
}

void DOVCustomizePreviewElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, cancelButton, applyButton);
}

} // namespace vorpex
