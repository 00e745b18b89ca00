#include "tools/scenes/widgets/ToolFileDialog.h"

#include "platform/device/Input.h"
#include "platform/scene/Describe.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/InputField.h"
#include "platform/ui/controls/ScrollView.h"
#include "tools/scenes/common/ToolFacts.h"
#include "tools/scenes/widgets/ToolDialog.h"

#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(ToolFileDialog);

void ToolFileDialog::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, dialog, folderText, list, entryTemplate, nameInput, noticeText);
}

void ToolFileDialog::OnCreated()
{
    dialog->applyButton->onClick += Bind<&ToolFileDialog::Apply>(*this);
    dialog->cancelButton->onClick += Bind<&ToolDialog::Hide>(*dialog);
    nameInput->onValueChanged += {*this, [this](const std::string&) { OnNameChanged(); }};
    nameInput->onEditingEnded += {*this, [this](const std::string&) { OnNameEntered(); }};
}

void ToolFileDialog::AskToOpen(std::string title, DesignFolder newFolder, Answer onChosen)
{
    Ask(std::move(title), newFolder, {}, std::move(onChosen));
    SetPurpose(Purpose::Open);
}

void ToolFileDialog::AskToSave(std::string title, DesignFolder newFolder, std::string_view suggestedName,
                               Answer onChosen)
{
    Ask(std::move(title), newFolder, suggestedName, std::move(onChosen));
    SetPurpose(Purpose::Save);
}

void ToolFileDialog::Ask(std::string title, DesignFolder newFolder, std::string_view name, Answer onChosen)
{
    folder = newFolder;
    answer = std::move(onChosen);
    dialog->Show();
    dialog->titleText->SetText(std::move(title));
    folderText->SetText(BubbleToolsUtil::GetPathRelativeToProjectRoot(DesignFolders::PathOf(folder)));

    list->content->Object().DestroyChildren();
    for (const std::string& file : DesignFolders::NamesIn(folder)) {
        SceneObject& entry = entryTemplate->Instantiate(&list->content->Object());
        entry.SetName(file);
        entry.GetComponentInChildren<TextLabel>()->SetText(file);
        entry.GetComponent<Button>()->onClick += {*this, [this, file] { nameInput->SetText(file); }};
    }
    list->SetNormalizedPosition(Axis::Vertical, 1);
    nameInput->SetTextSilently(name);
    nameInput->Activate();
}

void ToolFileDialog::SetPurpose(Purpose newPurpose, std::string notice)
{
    purpose = newPurpose;
    const char* verb = purpose == Purpose::Open ? "Open" : purpose == Purpose::Save ? "Save" : "Replace";
    dialog->applyButton->Object().GetComponentInChildren<TextLabel>()->SetText(verb);
    noticeText->SetText(std::move(notice));
}

void ToolFileDialog::OnNameChanged()
{
    SetPurpose(purpose == Purpose::Replace ? Purpose::Save : purpose);
}

void ToolFileDialog::OnNameEntered()
{
    if (Input::WentDown("Escape")) // the field has used the key, so the dialog doesn't see it
        dialog->Hide();
}

void ToolFileDialog::Apply()
{
    // If the name is refused, the designer can type another at once.
    nameInput->Activate();
    nameInput->SelectAll();
    std::string problem;
    const std::optional<Path> file = DesignFolders::FileFor(folder, nameInput->Text(), problem);
    if (!file)
        return SetPurpose(purpose, problem);
    std::error_code unreadable;
    const bool exists = std::filesystem::exists(*file, unreadable);
    if (purpose == Purpose::Open && !exists)
        return SetPurpose(purpose, "There is no such file.");
    if (purpose == Purpose::Save && exists)
        return SetPurpose(Purpose::Replace, "This file exists already.");
    dialog->Hide();
    std::exchange(answer, {})(*file);
}

} // namespace vorpex
