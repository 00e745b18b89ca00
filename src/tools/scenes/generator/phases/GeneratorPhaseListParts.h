// The parts that the phase list makes from templates. They decide nothing.
#pragma once

#include "platform/ui/controls/Button.h"
#include "tools/scenes/Forward.h"

namespace vorpex
{

class GeneratorPhaseLineItem : public Component
{
public:
    Ref<TextLabel> phaseKeyText;
    Ref<InputField> quantityInput;
    Ref<Button> insertButton, deleteButton, addButton, moveUpButton, moveDownButton, backgroundButton;

    void Describe(FieldVisitor& fields) override;
};

class GeneratorPhaseSelectionDialog : public Component
{
public:
    Ref<TextLabel> headerText;
    Ref<Button> applyButton, cancelButton;

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
