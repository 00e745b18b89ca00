/*
 * Puts a yes-or-no question into a ToolDialog and runs one of two stored listeners, depending on
 * the button. AskToDiscard and AskToReplace differ only in their texts and in what happens when
 * the work is kept; Ask does the rest. The buttons are connected once and look up the listener at
 * the click, so a new question only has to replace the two members.
 */
#include "tools/scenes/widgets/ToolDiscardDialog.h"

#include "platform/scene/Describe.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/InputField.h"
#include "tools/scenes/common/ToolFacts.h"
#include "tools/scenes/widgets/ToolDialog.h"

#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(ToolDiscardDialog);

void ToolDiscardDialog::OnCreated()
{
    // The member is emptied before its listener runs, so the listener can ask a new question
    // without losing that one's callbacks. AskToDiscard leaves onKeep empty, so calling an empty
    // listener has to be allowed.
    const auto answer = [this](Listener<> ToolDiscardDialog::* callback) {
        dialog->Hide();
        std::exchange(this->*callback, {})();
    };
    // Escape clicks this button too, and so keeps the work.
    dialog->cancelButton->onClick += {*this, [answer] { answer(&ToolDiscardDialog::onKeep); }};
    discardButton->onClick += {*this, [answer] { answer(&ToolDiscardDialog::onDiscard); }};
}

void ToolDiscardDialog::AskToDiscard(std::string work, Listener<> argOnDiscard)
{
    Ask("Discard unsaved work?", std::move(work), "Discard", std::move(argOnDiscard), {});
}

void ToolDiscardDialog::AskToReplace(const Path& file, InputField& nameInput, Listener<> argOnDiscard)
{
    nameInput.Deactivate(); // the keys belong to the question
    Ask("Replace this file?", BubbleToolsUtil::GetPathRelativeToProjectRoot(file) + " exists already.",
        "Replace", std::move(argOnDiscard), Bind<&InputField::Activate>(nameInput));
}

void ToolDiscardDialog::Ask(std::string question, std::string work, std::string verb, Listener<> argOnDiscard,
                            Listener<> argOnKeep)
{
    dialog->Show();
    dialog->titleText->SetText(std::move(question));
    workText->SetText(std::move(work));
    discardButton->Object().GetComponentInChildren<TextLabel>()->SetText(std::move(verb));
    onDiscard = std::move(argOnDiscard);
    onKeep = std::move(argOnKeep);
}

void ToolDiscardDialog::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, dialog, workText, discardButton);
}

} // namespace vorpex
