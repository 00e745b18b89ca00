/*
 * Lets the designer pick one name from a list and hands it to the caller's listener. Show keeps
 * the listener and fills the dialog; applying and cancelling both end in Close, where an empty
 * name means that nothing was picked.
 */
#include "tools/scenes/generator/GeneratorSelectFromListPopup.h"

#include "platform/scene/Describe.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/DropDown.h"
#include "tools/scenes/widgets/ToolDialog.h"

#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(GeneratorSelectFromListPopup);

void GeneratorSelectFromListPopup::OnCreated()
{
    dialog->applyButton->onClick += Bind<&GeneratorSelectFromListPopup::OnApplyButtonClicked>(*this);
    dialog->cancelButton->onClick += {*this, [this] { Close({}); }};
}

void GeneratorSelectFromListPopup::Show(std::string titleText, std::string argLabelText,
                                        std::vector<std::string> dropDownItems,
                                        Listener<const std::string&> onSelectionMade)
{
    dialog->Show();
    onSegmentPickedAction = std::move(onSelectionMade);
    dialog->titleText->SetText(std::move(titleText));
    labelText->SetText(std::move(argLabelText));
    segmentsDropdown->SetOptions(std::move(dropDownItems));
    if (!segmentsDropdown->Options().empty())
        segmentsDropdown->Open();
}

void GeneratorSelectFromListPopup::OnApplyButtonClicked()
{
    const std::vector<std::string>& names = segmentsDropdown->Options();
    // The choice is a copy, so it stays valid if the listener fills the list anew. The check keeps
    // an empty list from being indexed.
    Close(names.empty() ? std::string() : names[segmentsDropdown->Value()]);
}

void GeneratorSelectFromListPopup::Close(const std::string& name)
{
    dialog->Hide();
    // The member is emptied before the call, so a listener may show the popup again without losing
    // the new one.
    std::exchange(onSegmentPickedAction, {})(name);
}

void GeneratorSelectFromListPopup::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, dialog, labelText, segmentsDropdown);
}

} // namespace vorpex
