#include "tools/scenes/widgets/ToolDiscardDialog.h"

#include "platform/scene/Describe.h"
#include "platform/ui/TextLabel.h"
#include "tools/scenes/common/ToolFacts.h"
#include "tools/scenes/widgets/ToolDialog.h"

#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(ToolDiscardDialog);

void ToolDiscardDialog::OnCreated()
{
    const auto discard = [this] {
        dialog->Hide();
        std::exchange(onDiscard, {})();
    };
    dialog->cancelButton->onClick += Bind<&ToolDialog::Hide>(*dialog);
    discardButton->onClick += {*this, discard};
}

void ToolDiscardDialog::AskToDiscard(std::string work, Listener<> argOnDiscard)
{
    Ask("Discard unsaved work?", std::move(work), "Discard", std::move(argOnDiscard));
}

void ToolDiscardDialog::AskToReplace(const Path& file, Listener<> argOnDiscard)
{
    Ask("Replace this file?", BubbleToolsUtil::GetPathRelativeToProjectRoot(file) + " exists already.",
        "Replace", std::move(argOnDiscard));
}

void ToolDiscardDialog::Ask(std::string question, std::string work, std::string verb, Listener<> argOnDiscard)
{
    dialog->Show();
    dialog->titleText->SetText(std::move(question));
    workText->SetText(std::move(work));
    discardButton->Object().GetComponentInChildren<TextLabel>()->SetText(std::move(verb));
    onDiscard = std::move(argOnDiscard);
}

void ToolDiscardDialog::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, dialog, workText, discardButton);
}

} // namespace vorpex
