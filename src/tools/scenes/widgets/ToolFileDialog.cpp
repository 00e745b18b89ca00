/*
 * Lets the designer pick or type the name of a file in one design folder and hands its path to the
 * caller's listener. Ask stores the purpose, the folder and the listener and fills the list; a
 * click on an entry only copies its name into the field. Apply then refuses the name with a
 * notice, chooses the file or, before a save replaces one, asks through the window's discard
 * dialog. Both ways to a chosen file end in Choose.
 */
#include "tools/scenes/widgets/ToolFileDialog.h"

#include "platform/base/Text.h"
#include "platform/device/Input.h"
#include "platform/scene/Describe.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/InputField.h"
#include "platform/ui/controls/ScrollView.h"
#include "tools/scenes/common/ToolFacts.h"
#include "tools/scenes/widgets/ToolDialog.h"
#include "tools/scenes/widgets/ToolDiscardDialog.h"
#include "tools/scenes/widgets/ToolWindow.h"

#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(ToolFileDialog);

void ToolFileDialog::OnCreated()
{
    dialog->applyButton->onClick += Bind<&ToolFileDialog::Apply>(*this);
    dialog->cancelButton->onClick += Bind<&ToolDialog::Hide>(*dialog);
    // A notice is about the name that was refused, so it goes when the name changes.
    nameInput->onValueChanged += {*this, [this](const std::string&) { noticeText->SetText({}); }};
    nameInput->onEditingEnded += Bind<&ToolFileDialog::OnNameEntered>(*this);
}

void ToolFileDialog::AskToOpen(std::string title, DesignFolder folder, Answer onChosen)
{
    Ask(Purpose::Open, std::move(title), folder, {}, std::move(onChosen));
}

void ToolFileDialog::AskToSave(std::string title, DesignFolder folder, std::string_view suggestedName,
                               Answer onChosen)
{
    Ask(Purpose::Save, std::move(title), folder, suggestedName, std::move(onChosen));
}

void ToolFileDialog::Ask(Purpose argPurpose, std::string title, DesignFolder argFolder, std::string_view name,
                         Answer onChosen)
{
    // Apply and Choose read these three later. Cancelling leaves them as they are, and the next
    // question overwrites them.
    purpose = argPurpose;
    folder = argFolder;
    answer = std::move(onChosen);
    dialog->Show();
    dialog->titleText->SetText(std::move(title));
    dialog->applyButton->Object().GetComponentInChildren<TextLabel>()->SetText(
        purpose == Purpose::Open ? "Open" : "Save");
    noticeText->SetText({});
    folderText->SetText(BubbleToolsUtil::GetPathRelativeToProjectRoot(DesignFolders::PathOf(folder)));

    // The list is made anew for each question, so it shows files that were saved since the last
    // one.
    list->content->Object().DestroyChildren();
    for (const std::string& file : DesignFolders::NamesIn(folder)) {
        SceneObject& entry = entryTemplate->Instantiate(&list->content->Object());
        entry.SetName(file);
        entry.GetComponentInChildren<TextLabel>()->SetText(file);
        // The name is copied into the listener, because the click comes long after this loop.
        entry.GetComponent<Button>()->onClick += {*this, [this, file] { nameInput->SetText(file); }};
    }
    list->SetNormalizedPosition(Axis::Vertical, 1);
    nameInput->SetTextSilently(name);
    nameInput->Activate();
}

void ToolFileDialog::OnNameEntered(const std::string& name)
{
    // " level 3 " becomes "level 3" before Apply looks for the file.
    nameInput->SetTextSilently(Trim(name));
    if (Input::WentDown("Escape")) // the field has used the key, so the dialog doesn't see it
        dialog->Hide();
}

void ToolFileDialog::Apply()
{
    // This has to come before the text is read, because OnNameEntered trims it when editing ends.
    nameInput->Deactivate(); // ends the name's editing
    std::string problem;
    const std::optional<Path> file = DesignFolders::FileFor(folder, nameInput->Text(), problem);
    if (!file)
        return Refuse(problem);
    // With an error code, exists() doesn't throw. A path that can't be examined counts as missing,
    // so Open refuses it.
    std::error_code unreadable;
    const bool exists = std::filesystem::exists(*file, unreadable);
    if (purpose == Purpose::Open && !exists)
        return Refuse("There is no such file.");
    if (purpose == Purpose::Open || !exists)
        return Choose(*file);
    // The listener owns a copy of the path, since the local one is gone when the question is
    // answered. This dialog stays open below the question.
    Object().GetComponentInParents<ToolWindow>()->discardDialog->AskToReplace(
        *file, *nameInput, {*this, [this, file = *file] { Choose(file); }});
}

void ToolFileDialog::Refuse(std::string problem)
{
    noticeText->SetText(std::move(problem));
    nameInput->Activate(); // the designer can type another name at once
}

void ToolFileDialog::Choose(const Path& file)
{
    dialog->Hide();
    // Emptied first, so that the listener can open this dialog again and its new answer isn't
    // wiped out.
    std::exchange(answer, {})(file);
}

void ToolFileDialog::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, dialog, folderText, list, entryTemplate, nameInput, noticeText);
}

} // namespace vorpex
