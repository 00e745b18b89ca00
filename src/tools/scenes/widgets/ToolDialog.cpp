/*
 * Shows and hides a dialog and turns the keys Return, Keypad Enter and Escape into clicks on its
 * buttons. OnFrame looks for them in each frame, but gives way while a field outside the dialog is
 * being edited or another dialog is in front.
 */
#include "tools/scenes/widgets/ToolDialog.h"

#include "platform/device/Input.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/InputField.h"
#include "tools/scenes/widgets/ToolWindow.h"

namespace vorpex
{

VORPEX_COMPONENT(ToolDialog);

void ToolDialog::SetShown(bool isShown)
{
    Object().SetActive(isShown);
    // Showing and hiding both change what lies under the pointer.
    Object().GetComponentInParents<ToolWindow>()->EndDoubleClick();
}

void ToolDialog::OnFrame(float)
{
    if (IsTypingBeside())
        return;
    const std::pair<const char*, Ref<Button>> shortcuts[] = {
        {"Return", applyButton}, {"Keypad Enter", applyButton}, {"Escape", cancelButton}};
    for (const auto& [key, button] : shortcuts) {
        if (Input::WentDown(key) && IsInFront()) {
            // Taken before the click, so that no other dialog answers the same press once this one
            // has been hidden.
            Input::Take(key);
            return button->Click();
        }
    }
}

bool ToolDialog::IsInFront() const
{
    // The last dialog found below the canvas counts as the one in front.
    return Canvas::Of(Object())->Object().GetComponentsInChildren<ToolDialog>().back() == this;
}

bool ToolDialog::IsTypingBeside() const
{
    const auto* field = dynamic_cast<const InputField*>(EventSystem::Current()->Selected());
    return field && field->IsEditing() && field->Object().GetComponentInParents<ToolDialog>() != this;
}

void ToolDialog::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, titleText, applyButton, cancelButton);
}

} // namespace vorpex
