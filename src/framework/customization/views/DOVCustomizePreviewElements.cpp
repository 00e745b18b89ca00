/*
 * The shared part of one preview layout: it swaps the shown choices and wires the two buttons,
 * while the derived class loads and frees the pictures.
 */
#include "framework/customization/views/DOVCustomizePreviewElements.h"

#include "platform/scene/SceneObject.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

void DOVCustomizePreviewElements::SetChoices(const CustomizationChoices& choices)
{
    // Must come before the load: the other way round it would free what was just loaded.
    CleanupResources();
    applyButton->Object().SetActive(true);
    LoadPreviewForChoices(choices);
}

void DOVCustomizePreviewElements::SetCancelButtonCB(const Listener<>& callback)
{
    cancelButton->onClick.Set(callback);
}

void DOVCustomizePreviewElements::SetApplyChangesButtonCB(const Listener<>& callback)
{
    applyButton->onClick.Set(callback);
}

void DOVCustomizePreviewElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, cancelButton, applyButton);
}

} // namespace vorpex
