/*
 * Names the references of a list line and of a selection dialog as required fields; the list view
 * sets their texts and attaches its listeners to their buttons after it instantiates each part.
 */
#include "tools/scenes/generator/phases/GeneratorPhaseListParts.h"

#include "platform/scene/Describe.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/InputField.h"

namespace vorpex
{

VORPEX_COMPONENT(GeneratorPhaseLineItem);
VORPEX_COMPONENT(GeneratorPhaseSelectionDialog);

void GeneratorPhaseLineItem::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, phaseKeyText, quantityInput, insertButton, deleteButton, addButton,
                           moveUpButton, moveDownButton, backgroundButton);
}

void GeneratorPhaseSelectionDialog::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, headerText, applyButton, cancelButton);
}

} // namespace vorpex
