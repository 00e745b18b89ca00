#pragma once

#include "platform/base/Listener.h"
#include "platform/scene/Template.h"
#include "tools/files/DesignFolders.h"
#include "tools/scenes/Forward.h"

namespace vorpex
{

/// Asks for a file of one design folder, picked from its list or typed. Cancelling calls nobody.
class ToolFileDialog : public Component
{
public:
    using Answer = Listener<const Path&>;
    void AskToOpen(std::string title, DesignFolder argFolder, Answer onChosen);
    /// Asks once more before a file is replaced.
    void AskToSave(std::string title, DesignFolder argFolder, std::string_view suggestedName,
                   Answer onChosen);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    enum class Purpose { Open, Save };
    void Ask(Purpose argPurpose, std::string title, DesignFolder argFolder, std::string_view name,
             Answer onChosen);
    void OnNameEntered(const std::string& name);
    void Apply();
    void Refuse(std::string problem);
    void Choose(const Path& file);

    Ref<ToolDialog> dialog;
    Ref<TextLabel> folderText;
    Ref<ScrollView> list;
    std::shared_ptr<Template> entryTemplate;
    Ref<InputField> nameInput;
    Ref<TextLabel> noticeText;

    DesignFolder folder{};
    Purpose purpose = Purpose::Open;
    Answer answer;
};

} // namespace vorpex
