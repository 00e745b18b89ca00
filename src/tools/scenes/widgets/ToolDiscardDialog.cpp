#include "tools/scenes/widgets/ToolDiscardDialog.h"

#include "platform/scene/Describe.h"
#include "platform/ui/TextLabel.h"
#include "tools/scenes/widgets/ToolDialog.h"

#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(ToolDiscardDialog);

void ToolDiscardDialog::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, dialog, workText, discardButton);
}

void ToolDiscardDialog::OnCreated()
{
    const auto discard = [this] {
        dialog->Hide();
        std::exchange(onDiscard, {})();
    };
    dialog->cancelButton->onClick += Bind<&ToolDialog::Hide>(*dialog);
    discardButton->onClick += {*this, discard};
}

void ToolDiscardDialog::Ask(std::string work, Listener<> argOnDiscard)
{
    workText->SetText(std::move(work));
    onDiscard = std::move(argOnDiscard);
    dialog->Show();
}

} // namespace vorpex
