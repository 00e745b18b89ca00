#pragma once

#include "platform/base/Listener.h"
#include "platform/scene/Component.h"
#include "tools/scenes/Forward.h"

namespace vorpex
{

/// Asks for one name out of a list: a segment or a placement definition.
class GeneratorSelectFromListPopup : public Component
{
public:
    /// The callback gets an empty name when the designer cancels, or the list is empty.
    void Show(std::string titleText, std::string argLabelText, std::vector<std::string> dropDownItems,
              Listener<const std::string&> onSelectionMade);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    void OnApplyButtonClicked();
    void Close(const std::string& name);

    Ref<ToolDialog> dialog;
    Ref<TextLabel> labelText;
    Ref<DropDown> segmentsDropdown;
    Listener<const std::string&> onSegmentPickedAction;
};

} // namespace vorpex
